/*
 * Eases the stage's flat camera toward a goal, step by step, with a dying shake on top of it.
 */
#include "game/minigame/legacy/StageView.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "game/minigame/legacy/Motion.h"

namespace game {

void StageView::Look(Vec2 at, float size) {
    m_at = at;
    m_size = size;
    // An earlier Follow would otherwise pull the view away in the next Step.
    m_part = 0.0f;
    Place();
}

void StageView::Follow(Vec2 at, float size, float part) {
    m_goal = at;
    m_goalSize = size;
    m_part = part;
}

void StageView::Shake(int32_t steps, float width) {
    m_shake = steps;
    m_shakeWidth = width;
}

void StageView::Step() {
    m_at = {chuPos(m_at.x, m_goal.x, m_part), chuPos(m_at.y, m_goal.y, m_part)};
    m_size = chuPos(m_size, m_goalSize, m_part);
    if (m_shake > 0) --m_shake;
    Place();
}

void StageView::Place() {
    const auto left = static_cast<float>(m_shake);
    m_stage->setOrtho(m_size);
    // With 2 steps left and width 1 the shift is about 1.7, with none left 0.
    m_stage->setCamera(m_at - MIDDLE + Vec2{0.0f, std::sin(left * PI / 3.0f) * left * m_shakeWidth});
}

}  // namespace game
