// A PNG's size, read from its first block: a huge picture from outside is refused before it is unpacked.
#pragma once
#include <algorithm>
#include <cstdint>
#include <span>

namespace engine {

inline bool IsPngWithin(std::span<const uint8_t> png, int maxSide) {
    if (png.size() < 24) return false;
    const auto side = [&](size_t at) {
        return static_cast<uint32_t>(png[at]) << 24 | static_cast<uint32_t>(png[at + 1]) << 16 |
               static_cast<uint32_t>(png[at + 2]) << 8 | png[at + 3];
    };
    return std::max(side(16), side(20)) <= static_cast<uint32_t>(maxSide);
}

}  // namespace engine
