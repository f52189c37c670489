// The rules of the grenade's pin: everybody has one of his own length, and what counts is how much of the
// longest one's way is left when he lets go.
#pragma once
#include <algorithm>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::grenade {

struct Pin {
    static constexpr int32_t LENGTHS = 9;
    static constexpr float SHORTEST = 350.0f, LONGER = 15.0f;
    static constexpr float LOOSE = 5.6f;  // so much of it still is inside when it comes out
    static constexpr float WAY = SHORTEST + LONGER * (LENGTHS - 1) - LOOSE;  // of the longest one
    static constexpr float BEYOND = 10.0f;                                   // a hand can't stop at once

    int32_t index = 0;
    Vec3 start;  // of the end with the ring, when the pin is in

    int32_t Length() const { return static_cast<int32_t>(SHORTEST + LONGER * static_cast<float>(index)); }
    float EndX() const { return start.x + static_cast<float>(Length()) - LOOSE; }
    float CalcProgress(float x) const { return 1.0f - (EndX() - x) / WAY; }
    float StartPosProgress() const { return std::clamp(CalcProgress(start.x), 0.0f, 1.0f); }
    // Where its end shows a progress; out of it, it hangs on the last bit.
    Vec3 GetPinPosFromProg(float progress) const {
        if (progress < 0.0f) return start;
        const float x = EndX() - (1.0f - std::clamp(progress, StartPosProgress(), 1.0f)) * WAY;
        return {x, start.y, start.z};
    }
};

}  // namespace game::grenade
