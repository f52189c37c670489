/*
 * Converts between a tower's tilt and progress towards the target, and cuts progress into grades.
 * GetRecord builds on GetThreshold and CalcTowerAngle to express a result and its grade's borders
 * in tenths of a degree.
 */
#include "game/minigame/games/NanameTower/Rules.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/Numbers.h"
#include "game/minigame/framework/ProgressGrading.h"

namespace game::nanametower {

Target::Target(int32_t listIndex)
    : m_tilt(TAGERT_TOWER_ANGLE_LIST[listIndex >= 0 && listIndex < std::ssize(TAGERT_TOWER_ANGLE_LIST)
                                         ? listIndex
                                         : 0]) {}

// Has no upper limit: 30 degrees at a target of 28 give about 1.07.
float Target::CalcProgress(float towerAngle) const {
    return std::max(towerAngle / static_cast<float>(m_tilt), 0.0f);
}

float Target::CalcTowerAngle(float progress) const {
    return std::clamp(static_cast<float>(m_tilt) * progress, 0.0f, TOWER_ANGLE_MAX);
}

// For a target of 28 and a difference of 2.5, 25.5 / 28 gives about 0.911 before Fix.
float Target::GetThreshold(float difference) const {
    const float tilt = static_cast<float>(m_tilt);
    return ProgressGrading::Fixed::Fix(std::floor((tilt - difference) * 10.0f) / 10.0f / tilt);
}

Target::Record Target::GetRecord(float progress) const {
    // Turns negative once the tower is past the target: one degree too much is -10.
    const auto missing = [this](float at) {
        return ToInt(std::floor((static_cast<float>(m_tilt) - CalcTowerAngle(at)) * 10.0f));
    };
    const float cool = GetThreshold(DIFFERENCE_COOL), good = GetThreshold(DIFFERENCE_GOOD);
    const float lower = progress >= cool ? cool : progress >= good ? good : 0.0f;
    const float upper = progress >= cool ? 1.0f : progress >= good ? cool : good;
    return {missing(progress), missing(lower), missing(upper)};
}

}  // namespace game::nanametower
