/*
 * Steps a 64-bit state and derives each number from one step, so the seed and the count of draws
 * decide every result.
 */
#include "engine/base/Random.h"

#include <algorithm>
#include <bit>

namespace engine {

void Random::Seed(uint64_t seed) {
    m_state = 0;
    Next();
    m_state += seed;
    Next();
}

uint32_t Random::Next() {
    uint64_t old = m_state;
    m_state = old * 6364136223846793005ULL + 1442695040888963407ULL;
    return std::rotr(static_cast<uint32_t>((old >> 18 ^ old) >> 27), static_cast<int>(old >> 59));
}

int32_t Random::Int(int32_t min, int32_t maxExclusive) {
    // Drawn before the check, so an empty range moves the state as well.
    uint64_t draw = Next();
    if (maxExclusive <= min) return min;
    uint64_t range = static_cast<uint64_t>(static_cast<int64_t>(maxExclusive) - min);
    // Scales instead of dividing: a draw of 0x80000000 with a range of 6 gives 3.
    return static_cast<int32_t>(min + static_cast<int64_t>(draw * range >> 32));
}

float Random::Float(float min, float max) {
    double part = Next() / 4294967295.0;
    double from = static_cast<double>(min), to = static_cast<double>(max);
    float value = static_cast<float>(from + (to - from) * part);
    return min <= max ? std::clamp(value, min, max) : std::clamp(value, max, min);
}

}  // namespace engine
