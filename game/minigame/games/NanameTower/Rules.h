// What a tilt is worth. A tilt is in degrees from upright, clockwise; players are told the angle to the
// ground, 90 minus it.
#pragma once
#include <cstdint>

#include "game/Game.h"

namespace game::nanametower {

inline constexpr int32_t TAGERT_TOWER_ANGLE_LIST[] = {28, 29, 31, 32, 33, 34, 35, 36, 37, 38,
                                                      39, 40, 41, 42, 43, 47, 48, 49, 50};
inline constexpr float TOWER_ANGLE_MAX = 60.0f;
inline constexpr float DIFFERENCE_COOL = 2.5f, DIFFERENCE_GOOD = 6.0f;  // degrees short of the target
// The same for a player whom the computer stands in for: never a CRAZY, never a collapse.
inline constexpr float DISCONNECT_DIFFERENCE_UPPER = 8.0f, DISCONNECT_DIFFERENCE_LOWER = 4.5f;

class Target {
public:
    explicit Target(int32_t listIndex);  // one that isn't in the list is the first

    int32_t Tilt() const { return m_tilt; }
    int32_t GroundAngle() const { return 90 - m_tilt; }
    float CalcProgress(float towerAngle) const;  // 1 is exactly at the target
    float CalcTowerAngle(float progress) const;  // 0 to TOWER_ANGLE_MAX
    // The progress so many degrees short of it, cut so that this very tilt belongs to the better grade.
    float GetThreshold(float difference) const;

    struct Record {
        int32_t record;        // tenths of a degree that were missing
        int32_t lower, upper;  // the same at the borders of its grade
    };
    Record GetRecord(float progress) const;

private:
    int32_t m_tilt;
};

}  // namespace game::nanametower
