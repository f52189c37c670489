/*
 * Lays out a row of desks and pads in plain numbers and works out a run on it. The constructor
 * settles desks and pads, and positions, record and thresholds follow from them. ProgressOf turns
 * a charge into a share of the way to GoalPos, and ChargeOf turns it back. CarRun moves x from
 * start to stop and expects one Step per sixtieth of a second.
 */
#include "game/minigame/games/Tyorocar/Course.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::tyorocar {
namespace {

// A place counts only below the number of desks. With at most 8 desks, lists with an 8 or 9 always
// give one pad.
constexpr std::array<int32_t, 2> PADS[Course::PAD_LISTS] = {{3, 5}, {4, 7}, {3, 8}, {3, 9},
                                                            {4, 7}, {3, 9}, {4, 8}};
constexpr int32_t ALL_DESKS = 10;  // a pull goes as far on every course
// The 160 and 130 that GoalLine and GoalPos take off the end.
constexpr float BEFORE_GOAL = 290.0f;
constexpr float COARSE = 0.5f, FINE_WAY = 0.2f;  // part of the charges, and of the way that the others share
constexpr float ACCELERATION = 0.18f, BRAKING_POWER = 0.008f, SLOWEST = 0.38f, STEP = 1.0f / 60.0f;

}  // namespace

Course::Course(int32_t desks_, int32_t padList) : desks(std::clamp(desks_, DESKS_MIN, DESKS_MAX)) {
    for (int32_t place : PADS[std::clamp(padList, 0, PAD_LISTS - 1)])
        if (place < desks) padAfter[static_cast<size_t>(pads++)] = place;
}

float Course::Length(int32_t count) const {
    return DESK_LENGTH * static_cast<float>(count) + PAD_LENGTH * static_cast<float>(pads);
}

float Course::PadStart(int32_t pad) const {
    return DESK_LENGTH * static_cast<float>(padAfter[static_cast<size_t>(pad)]) +
           PAD_LENGTH * static_cast<float>(pad);
}

// A pad after three desks pushes the fourth, desk 3, from 4224 to 5219.
float Course::DeskStart(int32_t desk) const {
    int32_t before = 0;
    for (int32_t i = 0; i < pads; ++i) before += padAfter[static_cast<size_t>(i)] <= desk;
    return DESK_LENGTH * static_cast<float>(desk) + PAD_LENGTH * static_cast<float>(before);
}

bool Course::HasPadAt(float carX) const {
    // The front edge slants back by about 160 up to the lane, from 70 to -90.
    constexpr float LANE = -90.0f, BESIDE = 140.0f;
    for (int32_t pad = 0; pad < pads; ++pad) {
        const float start = PadStart(pad) + LANE;
        if (carX > start - BESIDE && carX < start + PAD_LENGTH + BESIDE) return true;
    }
    return false;
}

// A desk counts 1000, a pad 300. Five desks and one pad give about 5186, so Threshold(160) is
// about 0.969.
float Course::RecordMax() const {
    return 1000.0f * static_cast<float>(desks) + 300.0f * static_cast<float>(pads) -
           160.0f / DESK_LENGTH * 1000.0f;
}

float Course::Threshold(int32_t difference) const {
    return 1.0f - static_cast<float>(difference) / RecordMax();
}

float Course::Raw(float charge) const { return (Length(ALL_DESKS) * charge - BEFORE_GOAL) / GoalPos(); }

// Raw 0.5 becomes 0.8, raw 0.75 becomes 0.9. Beyond 1 nothing is bent, and a tiny charge gives a
// negative progress.
float Course::ProgressOf(float charge) const {
    const float raw = Raw(charge);
    if (raw > 1.0f) return raw;
    if (raw <= 1.0f - COARSE) return raw / (1.0f - COARSE) * (1.0f - FINE_WAY);
    return 1.0f - FINE_WAY + FINE_WAY * (raw - (1.0f - COARSE)) / COARSE;
}

float Course::ChargeOf(float progress) const {
    float raw = progress;
    if (progress <= 1.0f)
        raw = progress <= 1.0f - FINE_WAY
                  ? progress / (1.0f - FINE_WAY) * (1.0f - COARSE)
                  : 1.0f - COARSE + COARSE * (progress - (1.0f - FINE_WAY)) / FINE_WAY;
    return (raw * GoalPos() + BEFORE_GOAL) / Length(ALL_DESKS);
}

// A stronger pull runs longer: charge 1 gives rate 0.18, charge 0.2 gives 0.324. m_brake copies
// m_rate, which must stay declared before it.
CarRun::CarRun(float start, float stop, float charge)
    : x(start),
      m_start(start),
      m_stop(stop),
      m_rate(ACCELERATION * (2.0f - std::clamp(charge, Course::CHARGE_RATE_LOWER_LIMIT, 1.5f))),
      m_brake(m_rate),
      m_phase(0.0f) {}

void CarRun::Step() {
    if (IsSpeedingUp()) {
        m_phase += m_rate * STEP;
    } else {
        m_phase += m_brake * STEP;
        // Braking weakens step by step down to 0.38 of the rate, so the car creeps to its stop.
        m_brake = std::max(SLOWEST * m_rate, m_brake - m_rate * BRAKING_POWER);
    }
    m_phase = std::min(m_phase, 1.0f);
    const float half = (m_stop - m_start) * 0.5f;
    // Phase 0 gives the start, 0.5 the middle, 1 exactly the stop.
    x = m_stop - half - half * SinDegrees(90.0f - 180.0f * m_phase);
}

}  // namespace game::tyorocar
