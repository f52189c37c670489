// Two cliffs over a sea of clouds: the golfer on the left one, the pin near the far edge of the other, and a
// bird that watches. Places are those of the stage's flat view.
#pragma once
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/ToriGolf/Ball.h"
#include "game/minigame/legacy/PlayerFigure.h"
#include "game/minigame/legacy/StageView.h"

namespace game::torigolf {

class Cliffs {
public:
    static constexpr float NORMAL = StageView::NORMAL, AT_TEE = 500.0f, CLOSE = 440.0f;
    static constexpr Vec2 TEE_VIEW{-155.0f, 1029.0f};

    void Build(Stage& stage, const Course& course, std::shared_ptr<const Texture> face);
    void Idle();  // each step: the camera, the wind, the bird

    StageView camera;

    // --- The golfer: "stand", "back", "hit", "end", "sad", "burnt" ---
    void PoseGolfer(std::string_view pose);

    // --- The ball ---
    void ShowBall(Vec2 at, float turn, bool withTrail);
    void HideBall(bool isHidden);
    void RemoveTrail();

    // --- The pin: "wave" moves by itself, "catch", "drop" ---
    void PoseFlag(std::string_view pose);

    // --- The bird; it hovers, glides and falls by itself ---
    void PoseBird(std::string_view pose, bool hasWings = true);
    void SendBird(Vec2 to, float part = 0.1f);  // so much of the way each step
    void PutBird(Vec2 at);
    void SizeBird(float size, bool atOnce = false);  // smoothly: from far away he would be a speck
    void FellBird();
    Vec2 Bird() const { return m_birdAt; }

    // --- The mole in the earth below the green; he follows the ball with his eyes ---
    void SendMole(float x);

    // --- A word or a picture that pops up, one at a time ---
    void Pop(std::string_view picture, Vec2 at, float scale = 1.0f);
    void RemovePop();

private:
    struct Layer {
        Ref<GameObject> clouds;
        float x, y, period, rate;
    };
    void DrawSky(GameObject& view);
    void DrawCliff(GameObject& view, float left, float right);
    void DrawFinds(GameObject& view);
    void MoveBird();

    Ref<Stage> m_stage;
    Ref<GameObject> m_bird;
    PlayerFigure m_golfer;
    Ref<SpriteRenderer> m_ball, m_ballShadow, m_flag, m_wings, m_birdBody, m_pop, m_mole, m_moleLook;
    std::vector<Ref<SpriteRenderer>> m_trail;
    std::vector<Layer> m_layers;
    Course m_course{NEAREST};
    Vec2 m_birdAt, m_birdGoal, m_birdSpeed;
    float m_birdPart = 0.1f, m_birdTurn = 0.0f, m_birdSize = 1.0f, m_birdScale = 1.0f, m_popScale = 1.0f;
    int32_t m_step = 0, m_popStep = 0;
    size_t m_nextDot = 0;
    bool m_isFlagWaving = true, m_isBirdFalling = false;
};

}  // namespace game::torigolf
