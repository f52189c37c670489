// The course: the sling at its left end, the castle with Romeo's balcony far to the right. Places are those
// of the flight, with y up.
#pragma once
#include <array>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/Slingshot/Flight.h"
#include "game/minigame/legacy/PlayerFigure.h"
#include "game/minigame/legacy/StageView.h"

namespace game::slingshot {

// As the stage counts, and back.
constexpr Vec2 Paper(Vec2 at) { return {at.x + 375.0f, 667.0f - at.y}; }
constexpr Vec2 FromPaper(Vec2 at) { return {at.x - 375.0f, 667.0f - at.y}; }

class Course {
public:
    // What the camera sees while the sling is drawn: a long pull still ends above the small map.
    static constexpr Vec2 SLING_VIEW{887.0f, -90.0f};
    static constexpr float WIDE = 1000.5f, CLOSE = 480.0f;
    static constexpr float SOLES = 110.0f;  // below the middle of a figure

    void Build(Stage& stage, int32_t place, std::shared_ptr<const Texture> face);
    void Idle();  // each step: clouds, the camera, a pad that flies after the flyer

    // --- The camera ---
    void Look(Vec2 at, float size = WIDE) { m_camera.Look(Paper(at), size); }
    void Follow(Vec2 at, float size) { m_camera.Follow(Paper(at), size); }  // from now on, smoothly
    void Shake() { m_camera.Shake(30); }
    Vec2 View() const { return FromPaper(m_camera.At()); }
    float ViewSize() const { return m_camera.Size(); }
    Vec2 OnScreen(Vec2 place) const { return m_camera.OnScreen(Paper(place)); }
    Vec2 FromScreen(Vec2 touch) const { return FromPaper(m_camera.FromScreen(touch)); }

    // --- The figures; "stand", "fly" and so on are their pictures ---
    void SetFlyer(bool isButler) { m_isButler = isButler; }
    void ShowFlyer(std::string_view pose, Vec2 at, float angle = 0.0f);
    void MoveFlyer(Vec2 at, float angle = 0.0f);
    void OrderFlyer(bool isInFront);
    void Flap();  // each step in the air
    void RemoveFlyer();
    void PoseRomeo(std::string_view pose);
    void MoveRomeo(Vec2 at, float angle = 0.0f);
    Vec2 Romeo() const { return {m_place, ROMEO_Y}; }
    void RemoveRomeo();
    // Arms grow as long as love is, and still don't meet; 0 lets them snap back.
    void ReachOut(bool isRomeo, float part);
    void ShowHeart(Vec2 at, bool isBroken, float scale = 1.0f);
    void ShowCouple(Vec2 at, float scale);

    // --- The sling ---
    void DrawBands(Vec2 flyer);
    void LetGo(Vec2 speed);    // the bands hang, the pad flies
    void LeaveTrace(Vec2 at);  // of the practice's pull, for the next one: the butler's pale shape
    void ResetSling();

    // What somebody leaves behind: legs that stick out of the ground or, turned, of the wall.
    void ShowStuck(std::string_view who, Vec2 at, bool isInWall, float wriggle);
    void ShowShoe(Vec2 at, float angle);  // hers; from then on she sticks there with one
    void RemoveShoe();
    void ShowDust(Vec2 at, int32_t step);  // 0 to 40; then it is gone
    void ShowStar(Vec2 at, float scale, float angle);

    // --- The small map ---
    void ShowMap(bool isShown);
    void MarkFlyer(Vec2 at, float angle);
    void MarkLanding(Vec2 at);  // the practice's, for the next run
    void RemoveMarker();

private:
    void DrawScenery(GameObject& course);
    void DrawMap();
    const PlayerFigure::Facts& Flyer() const;
    void StretchArm(bool isRomeo);

    struct Cloud {
        Ref<SpriteRenderer> picture;
        Vec2 at;
        float speed = 0.0f;
    };
    struct Arm {
        Ref<SpriteRenderer> sleeve, hand;
        float part = 0.0f, goal = 0.0f;
    };
    Ref<Stage> m_stage;
    StageView m_camera;
    std::array<Cloud, 10> m_clouds;
    std::array<Ref<SpriteRenderer>, 2> m_bands;
    std::array<Arm, 2> m_arms;  // hers and Romeo's
    std::shared_ptr<const Texture> m_face;
    PlayerFigure m_flyer, m_couple, m_marker;
    Ref<SpriteRenderer> m_romeo, m_pad, m_hole, m_stuck, m_trace, m_dust, m_star, m_landing, m_wind, m_halo,
        m_heart, m_shoe;
    Ref<GameObject> m_map, m_land;
    Vec2 m_padAt, m_padSpeed;
    float m_place = 0.0f, m_padAngle = 0.0f;
    int32_t m_pulse = 0, m_step = 0;
    bool m_isButler = false, m_isPadLoose = false;
};

}  // namespace game::slingshot
