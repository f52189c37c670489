/*
 * Translates between the strength of a pull and the place where the car stops, and moves a car
 * there step by step. StopOf and PullOf are inverses, so a change to one needs the same change in
 * the other.
 */
#include "game/backstage/Tyorocar/Pull.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::tyorocarolder {
namespace {

constexpr float LONGEST_ROAD = 60.0f * Pull::PARTS_LENGTH;  // a pull goes as far on every road
constexpr float COARSE = 0.5f, FINE_WAY = 0.1f;  // part of the pulls, and of the way that the others share
constexpr float ACCELERATION_WAY = 0.25f, ACCELERATION = 0.15f, BRAKING_POWER = 0.001f, SLOWEST = 0.25f;
constexpr float STEP = 1.0f / 60.0f;

}  // namespace

// Stretches the pulls near the goal so that they can be aimed finely. With raw / goal at 0.5 the
// car already gets to 0.9 of the way, at 0.75 to 0.95 and at 1 exactly to the goal; beyond it,
// nothing is bent.
float Pull::StopOf(float pull) const {
    const float raw = LONGEST_ROAD * pull / RANGE_MAX;
    if (raw > goal) return raw;
    const float part = raw / goal;
    if (part <= 1.0f - COARSE) return part / (1.0f - COARSE) * goal * (1.0f - FINE_WAY);
    return goal * (1.0f - FINE_WAY + FINE_WAY * (part - (1.0f - COARSE)) / COARSE);
}

float Pull::PullOf(float stop) const {
    float part = stop / goal;
    if (part <= 1.0f)
        part = part <= 1.0f - FINE_WAY ? part / (1.0f - FINE_WAY) * (1.0f - COARSE)
                                       : 1.0f - COARSE + COARSE * (part - (1.0f - FINE_WAY)) / FINE_WAY;
    return part * goal / LONGEST_ROAD * RANGE_MAX;
}

// A full pull halves m_rate from 0.3 to 0.15. m_brake starts at a third of it because the braking
// way is three times as long, so the speed is the same on both sides of the change.
Run::Run(float start, float stop, float pull)
    : z(start),
      m_start(start),
      m_stop(stop),
      m_rate(ACCELERATION * (2.0f - pull / Pull::RANGE_MAX)),
      m_brake(m_rate * ACCELERATION_WAY / (1.0f - ACCELERATION_WAY)),
      m_phase(0.0f) {}

void Run::Step() {
    const float way = m_stop - m_start, gathering = ACCELERATION_WAY * way, losing = way - gathering;
    if (IsAccelerating()) {
        m_phase += m_rate * STEP;
        // It goes on without a jump.
        if (!IsAccelerating()) m_phase = 0.5f + (m_phase - 0.5f) * gathering / std::max(losing, 1.0f);
    } else {
        m_phase += m_brake * STEP;
        // The floor of a quarter of m_rate keeps the phase growing, so the car does reach its
        // stop.
        m_brake = std::max(SLOWEST * m_rate, m_brake - m_rate * BRAKING_POWER);
    }
    m_phase = std::min(m_phase, 1.0f);
    // The sine runs from 1 through 0 to -1: at phase 0, z is m_start, at 0.5 it is m_stop -
    // losing, and at 1 it is m_stop.
    const float swing = SinDegrees(90.0f - 180.0f * m_phase);
    z = m_stop - losing - swing * (IsAccelerating() ? gathering : losing);
}

}  // namespace game::tyorocarolder
