/*
 * Launches a ball on every second frame while active, and flies each one along a curve towards the
 * left or the right heart, where onArrival is told the side. A ball whose part has reached 1 is
 * free, and Launch takes such a one before it makes another. Clearing active alone lets the balls
 * in the air finish their flight; Stop takes them away without an arrival.
 */
#include "game/minigame/games/BiriBiriCharge/ElecBallPool.h"

#include <algorithm>

#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

constexpr int32_t UPDATE_FPS = 2;  // steps between two launches
constexpr float LARGE = 0.75f, SMALL = 0.2f;

}  // namespace

ElecBallPool* ElecBallPool::Create(GameObject& parent) {
    return AddPanel(parent, "EffectElecBalls", BALLS)->gameObject().AddComponent<ElecBallPool>();
}

void ElecBallPool::Stop() {
    active = false;
    m_steps = 0;
    for (Ball& ball : m_balls) {
        ball.part = 1.0f;
        ball.picture->gameObject().SetActive(false);
    }
}

void ElecBallPool::OnFrame() {
    if (active && m_steps++ % UPDATE_FPS == 0) Launch();
    for (Ball& ball : m_balls) {
        if (ball.part >= 1.0f) continue;
        ball.part = std::min(1.0f, ball.part + static_cast<float>(Time::Delta()) / ball.time);
        const float t = MyTween::EaseQuadOut(0.0f, 1.0f, ball.part), left = 1.0f - t;
        Transform& place = ball.picture->transform();
        // A quadratic Bézier curve: halfway in eased time, from and to weigh 0.25 each and bend
        // weighs 0.5.
        place.SetLocalPosition(ball.from * (left * left) + ball.bend * (2.0f * left * t) + ball.to * (t * t));
        place.SetLocalScale(Scale(LARGE + (SMALL - LARGE) * t));
        place.SetLocalAngles({0, 0, 900.0f * t});
        if (ball.part < 1.0f) continue;
        ball.picture->gameObject().SetActive(false);
        onArrival(ball.right);
    }
}

void ElecBallPool::Launch() {
    auto free = std::ranges::find_if(m_balls, [](const Ball& ball) { return ball.part >= 1.0f; });
    if (free == m_balls.end()) {
        Pictures pictures{ATLAS};
        m_balls.push_back({pictures.Add(gameObject(), "elecBall", "elec_ball")});
        // Looked up anew, because push_back may move the balls and leave older iterators invalid.
        free = m_balls.end() - 1;
    }
    Random& dice = Chance();
    free->right = dice.Float() > 0.5f;
    // With a spread of 300 the ball lands 210 to 270 to its side.
    const float side = dice.Float(0.7f, 0.9f) * (free->right ? 1.0f : -1.0f);
    free->from = start;
    free->to = end + Vec3(side * spread, 70.0f * dice.Float() - 60.0f);
    // The curve swings out by only half of these 300, because bend weighs 0.5 at the middle.
    free->bend = (free->from + free->to) * 0.5f + Vec3(free->right ? 300.0f : -300.0f, 0);
    free->time = 1.0f + 0.5f * dice.Float();
    free->part = 0.0f;
    free->picture->transform().SetLocalPosition(start);
    free->picture->gameObject().SetActive(true);
}

}  // namespace game::biribiricharge
