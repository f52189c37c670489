// The yard: the swing at its left end, the bulldog with the ball far to the right, a wall behind him. Places
// are those of the stage's flat view.
#pragma once
#include <array>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/BurankoFly/Jump.h"
#include "game/minigame/legacy/PlayerFigure.h"
#include "game/minigame/legacy/StageView.h"

namespace game::burankofly {

class Yard {
public:
    static constexpr float SWING_VIEW = 175.0f;  // where the camera waits with the swing
    static constexpr float WALL_TOP = 450.0f;
    static constexpr float CLOSE = 466.9f, NORMAL = StageView::NORMAL, WIDE = 1334.0f;

    void Build(Stage& stage, int32_t place, std::shared_ptr<const Texture> face);
    void Idle();  // each step: the camera, its shaking, a ball that was kicked away

    // --- The camera ---
    void Look(float x, float size = NORMAL);  // at once; it stays there
    void Follow(float x, float size);         // from now on, smoothly
    void Shake() { m_camera.Shake(40); }
    float ViewX() const { return m_camera.At().x; }
    Vec2 OnScreen(Vec2 place) const { return m_camera.OnScreen(place); }

    // --- The swing and the boy; "fly", "land" and so on are his pictures ---
    void ShowSwing(const Swing& swing);
    void SeatBoy(bool isSeated);
    void LeaveTrace(float pull);  // of the practice, for the next one: both as pale as a ghost
    void ShowBoy(std::string_view pose, Vec2 at, float angle = 0.0f);
    void PoseBoy(std::string_view pose);
    void MoveBoy(Vec2 at, float angle = 0.0f, float scale = 1.0f);
    void FadeBoy(float alpha);
    void RemoveBoy();

    // --- The bulldog ---
    float DogX() const { return m_place + static_cast<float>(DOG); }
    void PoseDog(std::string_view pose);
    void MoveDog(float shift, float lift = 0.0f);  // from his place
    void BreakLoose();                             // he turns round, and the chain hangs from him

    // --- The ball ---
    float BallRest() const { return m_place + 263.0f; }
    void ShowBall(Vec2 at, float turn);
    void KickBall();
    void RemoveBall();
    void SendKitten(float from);  // who has simply fetched it, and walks home

    // Dust with arms and legs in it, the small one of a landing, a star: one at a time.
    void ShowCloud(std::string_view cloud, Vec2 at, float scale, float angle = 0.0f);
    void LeaveFight();  // the boy is out of the dust, the dog still in it
    void RemoveCloud();
    float FreeSky(float x, float way) const;  // the first place from x on without a balloon

private:
    void DrawScenery(GameObject& yard);
    void DrawPlayground(GameObject& yard);
    void DrawChain();
    void WalkKitten();
    void PlaceShadow(Ref<SpriteRenderer>& shadow, float x, float height, float width);

    Ref<Stage> m_stage;
    StageView m_camera;
    Ref<GameObject> m_swing, m_trace, m_fighter;
    std::shared_ptr<const Texture> m_face;
    PlayerFigure m_seated, m_boy, m_reflection;
    Ref<SpriteRenderer> m_boyShadow, m_dog, m_chain, m_ball, m_ballShadow, m_cloud, m_kitten;
    std::array<Ref<SpriteRenderer>, 3> m_cats;
    float m_place = 0.0f, m_dogShift = 0.0f, m_dogLift = 0.0f;
    Vec2 m_ballAt, m_ballSpeed;
    float m_ballTurn = 0.0f;
    bool m_isLoose = false, m_isBallKicked = false;
};

}  // namespace game::burankofly
