// Measured values as whole numbers, so that every phone grades and compares the same: a value is cut off
// (toward minus infinity) at so many decimals before anybody grades, keeps or sends it.
//
//     using Fixed = FixedPoint<100000>;   // five decimals
//     progress = Fixed::Fix(progress);
#pragma once
#include <cmath>
#include <cstdint>
#include <limits>

namespace game {

template <int32_t SCALE>
struct FixedPoint {
    // The product is rounded to single precision first. Beyond 64 bits it stays at the end; not a number is
    // 0.
    static int64_t FloatToInt(float value) {
        float scaled = std::floor(value * static_cast<float>(SCALE));
        if (std::isnan(scaled)) return 0;
        if (scaled >= 9223372036854775808.0f) return std::numeric_limits<int64_t>::max();
        if (scaled <= -9223372036854775808.0f) return std::numeric_limits<int64_t>::min();
        return static_cast<int64_t>(scaled);
    }
    static float IntToFloat(int64_t value) { return static_cast<float>(value) / static_cast<float>(SCALE); }
    static float Fix(float value) { return IntToFloat(FloatToInt(value)); }

    // For fields of 32 bits: share data, play records. Larger values stay at the end of the range.
    static int32_t FloatToInt32(float value) {
        constexpr int64_t LOWEST = std::numeric_limits<int32_t>::min();
        constexpr int64_t HIGHEST = std::numeric_limits<int32_t>::max();
        int64_t whole = FloatToInt(value);
        return static_cast<int32_t>(whole < LOWEST ? LOWEST : whole > HIGHEST ? HIGHEST : whole);
    }
};

}  // namespace game
