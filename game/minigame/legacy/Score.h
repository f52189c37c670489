// What a turn of an older game was worth. Its rules are a plain function in the game's folder that returns a
// Score; points fall steadily within bands:
//
//     constexpr PointBand BANDS[] = {{39, 1080, 120, 39}, {99, 960, 120, 59}, {599, 500, 299, 499}};
//     if (distance < 0) return {.inEva = Eva::OVER, .inDetail = 9998};
//     return {.inEva = distance < 100 ? Eva::CRAZY : Eva::NICE,
//             .inRecord = distance,
//             .inScore = PointsOf(distance, BANDS),
//             .inDetail = distance};
#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "engine/base/Enum.h"
#include "game/core/ConstantsType.h"

namespace game {

ENUM(Eva, NONE = 0, CRAZY = 1, BRAVE = 2, NICE = 3, CHICKEN = 4, OVER = 5, TIME = 6);  // nobody gets BRAVE

struct Score {
    static constexpr int32_t RESULT_SE_ZUZUBELL_LITTLE = 33;

    Eva inEva = Eva::NONE;
    int32_t inRecord = -1;    // in the unit of the game's record; below 0 it can't be measured
    int32_t inScore = 0;      // before the match's factor for CRAZY
    int32_t inDetail = 9999;  // how far from the limit; 9996 to 9999 say what went wrong
    int32_t resoptmes = 0;    // the message in place of the grade's own
    int32_t resoptSE = 0;     // RESULT_SE_ZUZUBELL_LITTLE: a softer CHICKEN, as it is from 240 points

    std::array<int32_t, 6> Numbers() const;
    static Score Of(const std::array<int32_t, 6>& numbers);  // NONE for an unknown grade
    ConstantsType::GameResusltType ResultType() const;
    friend bool operator==(const Score&, const Score&) = default;
};

// Up to `until`, this and all smaller values get low + (until - value) * range / width.
struct PointBand {
    int32_t until, low, range, width;
};
// Of the first band that reaches so far. Beyond the last one: the low end of it.
int32_t PointsOf(int32_t value, std::span<const PointBand> bands);

}  // namespace game
