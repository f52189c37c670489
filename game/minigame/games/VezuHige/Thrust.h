// How far a player's sword can go. Barrels hang at different heights and are of different sizes, swords are
// of different lengths, but progress 1 is always the point at the bear, and a unit of it is as long for
// everybody. Heights are those of the sword's middle.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::vezuhige {

struct Thrust {
    static constexpr float SWORD_SIZE_VALUE_MIN = 1.0f, SWORD_SIZE_VALUE_MAX = 1.13f;
    static constexpr float BARREL_SIZE_VALUE_MIN = 1.0f, BARREL_SIZE_VALUE_MAX = 1.145f;
    static constexpr float BARREL_POS_VALUE_MIN = 0.0f, BARREL_POS_VALUE_MAX = 1.0f;
    static constexpr float HIGHEST_HANGING = 60.0f;
    static constexpr float BEAR_PART = 0.96f;  // of the barrel's height: where the bear's middle is
    static constexpr float ZADED_HALF_H = 116.0f;
    static constexpr float START_Y = -370.0f;

    // What was drawn for a player.
    struct Draw {
        float sword = SWORD_SIZE_VALUE_MIN, barrel = BARREL_SIZE_VALUE_MIN, raise = BARREL_POS_VALUE_MIN;
    };
    // Sizes are those of the pictures, for factors of 1.
    Thrust() = default;
    Thrust(Vec2 barrelSize, Vec2 swordSize, Draw draw)
        : barrel{barrelSize.x, std::nearbyint(barrelSize.y * draw.barrel)},
          sword{swordSize.x, std::nearbyint(swordSize.y * draw.sword)},
          hanging(HIGHEST_HANGING * draw.raise),
          maxY(MaxY(hanging, barrel.y, sword.y)) {
        const float highest = MaxY(HIGHEST_HANGING, std::nearbyint(barrelSize.y * BARREL_SIZE_VALUE_MAX),
                                   std::nearbyint(swordSize.y));
        length = highest - START_Y;
    }

    float BearY() const { return barrel.y * BEAR_PART; }  // in the barrel
    float CalcProgress(float y) const { return 1.0f - (maxY - y) / length; }
    float MinPosProgress() const { return std::clamp(CalcProgress(START_Y), 0.0f, 1.0f); }
    float HeightOf(float progress) const {
        return maxY - (1.0f - std::clamp(progress, MinPosProgress(), 1.0f)) * length;
    }

    Vec2 barrel, sword;
    float hanging = 0.0f;  // the barrel's foot during the play
    float maxY = 0.0f;     // of progress 1
    float length = 1.0f;   // from progress 0 to 1

private:
    static float MaxY(float hanging, float barrel, float sword) {
        return hanging + BEAR_PART * barrel - (sword * 0.5f + ZADED_HALF_H);
    }
};

}  // namespace game::vezuhige
