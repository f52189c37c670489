/*
 * Grades the distance at which she was stopped and turns the rest of the stick into record and
 * points.
 */
#include "game/minigame/games/BrindleGame/Rules.h"

namespace game::brindlegame {
namespace {

constexpr int32_t EXACT = 10;  // less isn't seen
constexpr int32_t CRAZY_BELOW = 14, NICE_BELOW = 26;
constexpr PointBand BANDS[] = {{8, 1080, 120, 8}, {13, 960, 120, 4}, {25, 500, 299, 11}, {350, 1, 248, 324}};

}  // namespace

Score ScoreOf(int32_t distance) {
    if (distance < NEAREST) return {.inEva = Eva::OVER};
    // 139 gives 0 and 140 gives 5, so 1 to 4 don't occur; 157 gives 13, still CRAZY, and 158 gives
    // 14, NICE.
    const int32_t left = distance - NEAREST < EXACT ? 0 : (distance - NEAREST) / 2;  // tenths of a centimetre
    return {.inEva = left < CRAZY_BELOW  ? Eva::CRAZY
                     : left < NICE_BELOW ? Eva::NICE
                                         : Eva::CHICKEN,
            .inRecord = left,
            .inScore = PointsOf(left, BANDS),
            .inDetail = left};
}

}  // namespace game::brindlegame
