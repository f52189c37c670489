// What a customer has ordered, and what is in the cup after so many seconds of pouring.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

#include "game/Game.h"

namespace game::cafeaulait {

struct Recipe {
    static constexpr float CONCENTRATION_VALUE_MIN = 0.5f, CONCENTRATION_VALUE_MAX = 0.83f;
    static constexpr float CONCENTRATION_VALUE_MIN_MILK = 0.45f, CONCENTRATION_VALUE_MAX_MILK = 0.75f;
    static constexpr float CONCENTRATION_LIMIT_COFFEE = 0.93f, CONCENTRATION_LIMIT_MILK = 0.8f;
    static constexpr float POUR_MILK_THRESHOLD = 0.75f;
    static constexpr float CONCENTRATION_MAX_TIME_LOWER = 4.5f, CONCENTRATION_MAX_TIME_UPPER = 5.5f;
    static constexpr float INIT_MILK_BULK_MIN = 60, INIT_MILK_BULK_MAX = 80;
    static constexpr float SPILLED_CAFE_BULK = 178, CAFE_BULK_MAX_TIME = 5.6f;

    bool isMilk = false;  // milk is poured into coffee
    float target = CONCENTRATION_VALUE_MIN;
    float maxTime = CONCENTRATION_MAX_TIME_LOWER;  // seconds until the limit
    float startBulk = INIT_MILK_BULK_MIN;          // what is in the cup already, in units of its height

    float Limit() const { return isMilk ? CONCENTRATION_LIMIT_MILK : CONCENTRATION_LIMIT_COFFEE; }
    float CalcConcentration(float seconds) const { return seconds / maxTime * Limit(); }
    float CalcProgress(float concentration) const { return concentration - target + 1.0f; }
    float CalcConcentrationFromProg(float progress) const { return target - (1.0f - progress); }
    float Bulk(float seconds) const {
        return std::clamp(seconds / CAFE_BULK_MAX_TIME * (SPILLED_CAFE_BULK - startBulk) + startBulk, 0.0f,
                          SPILLED_CAFE_BULK);
    }

    // As customers read it, in tenths of a per cent. Equal only when it is: the smallest difference shows.
    struct Percentage {
        float target, result;
    };
    Percentage CalcParcentage(float progress) const {
        const float ordered = target * 1000.0f, poured = CalcConcentrationFromProg(progress) * 1000.0f;
        const float shown = std::floor(ordered);
        float result = std::floor(poured);
        if (result == shown && poured < ordered)
            result = shown - 1.0f;
        else if (result == shown && poured > ordered)
            result = shown + 1.0f;
        return {shown, std::clamp(result, 1.0f, Limit() * 1000.0f)};
    }
};

}  // namespace game::cafeaulait
