/*
 * Turns the fingers of each step into drag, tap, flick and pinch. Refresh has to run once a step,
 * because time, movement and the one-step flags are counted by its calls. While a finger is down
 * it gathers movements and spreads; when the last one is lifted, LiftOff judges the gesture from
 * them.
 */
#include "game/minigame/legacy/TouchState.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/kernel/GameObject.h"
#include "game/minigame/legacy/Stage.h"

namespace game {
namespace {

constexpr float MOST_MOVED = 150.0f;  // in a step
constexpr float STRAYED = 200.0f;     // square of the way from which on a touch is no tap
constexpr float STEP = 1.0f / 60.0f;
constexpr float FLICK_SPEED[] = {50, 20, 10, 8, 6, 5, 4, 3, 2};  // by the steps that it is the mean of

float LengthOf(Vec2 v) { return std::sqrt(v.x * v.x + v.y * v.y); }

}  // namespace

bool TouchState::touchArea(Rect area) const {
    return at.x >= area.x && at.x <= area.x + area.width && at.y >= area.y && at.y <= area.y + area.height;
}

bool TouchState::touchObject(const GameObject& object, Vec2 size, Vec2 shift) const {
    const Vec3 place = object.transform().Position();
    // The object's place counts from the middle with y up, a touch from the upper left corner with
    // y down: an object at 100, 200 is looked for round 475, 467.
    return touchArea({Stage::WIDTH * 0.5f + place.x + shift.x - size.x * 0.5f,
                      Stage::HEIGHT * 0.5f - place.y + shift.y - size.y * 0.5f, size.x, size.y});
}

void TouchReader::Refresh(std::span<const Vec2> fingers) {
    const bool wasDown = m_state.isDown;
    const Vec2 before = m_state.at;
    m_state.hasDropped = fingers.size() > std::exchange(m_fingers, fingers.size());
    m_state.hasTapped = m_state.hasFlicked = false;
    m_state.moved = {};
    m_state.spread.reset();
    m_state.pinched = 0.0f;
    m_state.isDown = !fingers.empty();
    if (fingers.empty()) {
        m_spreadCount = 0;
        // The speed is left as the step before had it, and LiftOff judges the flick by that.
        if (wasDown) LiftOff();
        return;
    }

    m_state.at = fingers[0];
    if (fingers.size() > 1) {
        m_hadTwo = true;
        m_state.at = (fingers[0] + fingers[1]) * 0.5f;
        m_state.spread = LengthOf(fingers[0] - fingers[1]);
        std::rotate(m_spreads.begin(), m_spreads.begin() + 1, m_spreads.end());
        m_spreads.back() = *m_state.spread;
        // Four spreads span three steps, so there is no pinch before the fourth step in a row with
        // two fingers.
        if (++m_spreadCount >= m_spreads.size()) m_state.pinched = m_spreads.back() - m_spreads.front();
    } else {
        m_spreadCount = 0;
    }

    if (!wasDown) {
        m_state.time = 0.0f;
        m_strayed = {};
        m_hasStrayed = false;
    } else {
        m_state.moved = {std::clamp(m_state.at.x - before.x, -MOST_MOVED, MOST_MOVED),
                         std::clamp(m_state.at.y - before.y, -MOST_MOVED, MOST_MOVED)};
        m_strayed += m_state.moved;
        // Once set it stays for this touch: a finger that comes back to where it began makes no
        // tap.
        m_hasStrayed |= m_strayed.x * m_strayed.x + m_strayed.y * m_strayed.y >= STRAYED;
        std::rotate(m_steps.begin(), m_steps.begin() + 1, m_steps.end());
        m_steps.back() = m_state.moved;
        m_count = std::min(m_count + 1, SHOWN);
    }
    m_state.speed = Speed();
    m_state.time += STEP;
}

Vec2 TouchReader::Speed() const {
    Vec2 way;
    for (size_t i = SHOWN - m_count; i < SHOWN; ++i) way += m_steps[i];
    return m_count > 0 ? way / static_cast<float>(m_count) : way;
}

void TouchReader::LiftOff() {
    if (!m_hadTwo) {
        m_state.hasTapped = !m_hasStrayed;
        m_state.hasFlicked = m_count > 0 && std::max(std::abs(m_state.speed.x), std::abs(m_state.speed.y)) >=
                                                FLICK_SPEED[m_count];
    }
    m_hadTwo = false;
    m_count = 0;
}

}  // namespace game
