// The meadow: the archer on his pillar at the left end, far to the right the apple on a head, below an apple
// tree. Places are those of the stage's flat view.
#pragma once
#include <array>
#include <optional>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/Voskarn/Shot.h"
#include "game/minigame/legacy/StageView.h"

namespace game::voskarn {

class Meadow {
public:
    static constexpr Order BEHIND_CAST = 59, IN_FRONT = 107;  // what flies about
    static constexpr float ARCHER_VIEW = 375.0f, TARGET_VIEW = 2375.0f;
    static constexpr float TIP = 173.0f;  // from an arrow's middle
    static constexpr Vec2 BYSTANDER{2590.0f, 1272.0f};

    void Build(Stage& stage, const Course& course, std::shared_ptr<const Texture> face);
    void Idle();  // each step: clouds, and a tree that shakes

    void Look(float x);
    void Follow(float arrowX) { Look(ViewFor(arrowX)); }
    static float ViewFor(float arrowX);
    float ViewX() const { return m_view.At().x; }
    void LookCloser(bool isCloser);  // at the target's face, smoothly
    void DarkenSky();                // until the end of the turn: she is angry

    // --- The archer ---
    Vec2 Grip() const { return m_course.Shoulder() + Vec2{130.0f, 0.0f}; }
    void PoseBow(float draw, float angle);
    void Nock(bool hasArrow);
    Vec2 NockedArrow(float draw, Vec2 way) const;  // its middle
    void BlowUpArcher();                           // his boots stay, and his hat comes sailing down
    // The practice's arrow, pale, and in a lens at its tip how high it flew past the apple.
    void ShowTrack(Vec2 way);
    void RemoveTrack();

    // --- The arrow in flight, and where it sticks ---
    void ShowArrow(Vec2 at, Vec2 way);
    void StickArrow(Vec2 at, Vec2 way, float hidden);  // in wood or soil, which hides so much of its head
    void PierceWith(Vec2 at, Vec2 way, float x);       // beyond x it is behind the target
    void ShowHit(Vec2 at, float size = 1.0f);
    void KeepArrow();  // it stays for the rest of the turn
    void TagArrow();   // somebody's, for later
    void RemoveArrow();

    // --- The cast; "stand", "talk" and so on are their pictures ---
    void Cast(bool isPractice);  // in the practice the butler has the apple on his head
    bool IsPractice() const { return m_targetName == "butler_"; }
    void PoseTarget(std::string_view pose);
    void PoseBystander(std::string_view pose);
    void MoveTarget(Vec2 at, float alpha = 1.0f);
    void ShowDouble(Vec2 at, std::string_view pose, float alpha);  // a second butler
    void RemoveDouble();
    void Catch(Vec2 hand);
    void EndCatch();
    void RemoveApple();
    Vec2 Apple() const { return {TARGET_X + 2.0f, m_course.targetY - HEAD - 24.0f}; }
    void ShakeTree(int32_t steps) { m_shake = steps; }

private:
    void DrawScenery(GameObject& meadow);
    void DrawArcher(GameObject& meadow, std::shared_ptr<const Texture> face);
    void PlaceTree();
    void SailHat();
    void DrawArrow(Vec2 at, Vec2 way, float seen, Order order);

    struct Cloud {
        Ref<SpriteRenderer> picture;
        Vec2 at;
        float speed = 0.0f;
    };

    Ref<Stage> m_stage;
    Course m_course{NEAREST};
    Ref<GameObject> m_tree, m_archer, m_bow, m_track, m_arrow, m_kept, m_catch;
    Ref<SpriteRenderer> m_upperString, m_lowerString, m_nocked, m_fist, m_pullArm, m_wood;
    Ref<SpriteRenderer> m_target, m_bystander, m_double, m_apple, m_hit, m_night, m_tag, m_hat;
    std::array<Cloud, 10> m_clouds;
    std::string m_targetName, m_bystanderName;
    StageView m_view;
    float m_hitSize = 1.0f, m_dark = 0.0f;
    int32_t m_shake = 0, m_hitSteps = 0, m_swung = 0;
};

}  // namespace game::voskarn
