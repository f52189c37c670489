// What a rub is worth. The voltage that the player saw last is what counts, in whole volts.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/Game.h"

namespace game::biribiricharge {

constexpr int32_t TARGET_VOLT_MIN = 85000, TARGET_VOLT_MAX = 114999, TARGET_VOLT_INTERVAL = 5000;
constexpr float CHARGE_VOLT_SPEED_MIN = 5.0f, CHARGE_VOLT_SPEED_MAX = 8.0f;  // volts a design pixel
constexpr int32_t VOLT_MIN_COUNT = 0, VOLT_MAX_COUNT = 999999;
constexpr float DRAG_RANGE_LEFT = 80.0f, DRAG_RANGE_RIGHT = 530.0f;  // of a screen 750 wide

constexpr int32_t TargetVolt(int32_t drawn) { return drawn / TARGET_VOLT_INTERVAL * TARGET_VOLT_INTERVAL; }

inline int32_t VoltOf(float progress, int32_t target) {
    return std::clamp(ToInt(std::ceil(static_cast<float>(target) * progress)), VOLT_MIN_COUNT,
                      VOLT_MAX_COUNT);
}

// Of a play that ended with this voltage: 1 is exactly the target.
inline float FinalProgress(int32_t volt, int32_t target) {
    const float progress = static_cast<float>(volt) / static_cast<float>(target);
    const float fixed = std::floor(progress * 100000.0f) / 100000.0f;
    if (volt == 0) return 0.0f;
    return VoltOf(fixed, target) == target ? 1.0f : fixed;
}

inline std::string VoltText(int32_t volt) {
    return Format("{0:#,0}", std::clamp(volt, VOLT_MIN_COUNT, VOLT_MAX_COUNT)) + "V";
}

}  // namespace game::biribiricharge
