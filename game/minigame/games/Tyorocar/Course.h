// A row of school desks with pads between some of them, and how far a toy car runs on it. Plain numbers
// without a scene; x runs along the row.
#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "game/Game.h"

namespace game::tyorocar {

struct Course {
    static constexpr int32_t DESKS_MIN = 5, DESKS_MAX = 8, PAD_LISTS = 7;
    static constexpr float DESK_LENGTH = 1408.0f, PAD_LENGTH = 995.0f;
    static constexpr float CHARGE_RATE_MAX = 580.0f;  // the pull that gives charge 1
    static constexpr float CHARGE_RATE_LOWER_LIMIT = 0.2f;
    static constexpr int32_t DIFFERENCE_COOL = 160, DIFFERENCE_GOOD = 500;  // of the record, at most

    Course() : Course(DESKS_MIN, 0) {}
    Course(int32_t desks, int32_t padList);

    int32_t desks = DESKS_MIN, pads = 0;
    std::array<int32_t, 2> padAfter{};  // so many desks

    float DeskStart(int32_t desk) const;  // from 0, the pads before it included
    float PadStart(int32_t pad) const;
    float End() const { return Length(desks); }
    float GoalLine() const { return End() - 160.0f; }
    float GoalPos() const { return GoalLine() - 130.0f; }  // of the car, for progress 1
    bool HasPadAt(float carX) const;
    float RecordMax() const;
    float Threshold(int32_t difference) const;

    // The last fifth of the way takes half of the charges: near the edge a pull can be measured out.
    float ProgressOf(float charge) const;
    float ChargeOf(float progress) const;  // the other way round

private:
    float Length(int32_t count) const;
    float Raw(float charge) const;
};

// The car on its way from where it was let go: it gathers speed over the first half and loses it over the
// second.
class CarRun {
public:
    CarRun() = default;
    CarRun(float start, float stop, float charge);
    void Step();
    bool IsOver() const { return m_phase >= 1.0f; }
    bool IsSpeedingUp() const { return m_phase < 0.5f; }
    float x = 0.0f;

private:
    float m_start = 0.0f, m_stop = 0.0f, m_rate = 0.0f, m_brake = 0.0f, m_phase = 1.0f;
};

}  // namespace game::tyorocar
