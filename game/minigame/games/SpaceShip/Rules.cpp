/*
 * Grades a shot from its final charge: a negative charge means time ran out, more than 100.9 is
 * over, and the rest is scored by what it lacks of 100 %, in tenths.
 */
#include "game/minigame/games/SpaceShip/Rules.h"

#include <algorithm>

namespace game::spaceship {

Score ScoreOf(float charge) {
    if (charge < 0.0f) return {.inEva = Eva::TIME};
    const auto measured = static_cast<int32_t>(charge * 10.0f);
    // 100.97 is cut to 1009 and still counts as 1000; 101.0 is over.
    if (measured > 1009) return {.inEva = Eva::OVER};
    const int32_t record = std::min(measured, 1000), missing = 1000 - record;
    static constexpr PointBand BANDS[] = {
        {20, 1080, 120, 20}, {50, 960, 120, 29}, {100, 500, 299, 49}, {1000, 1, 248, 899}};
    return {.inEva = record >= 950   ? Eva::CRAZY
                     : record >= 900 ? Eva::NICE
                                     : Eva::CHICKEN,
            .inRecord = record,
            .inScore = PointsOf(missing, BANDS),
            .inDetail = missing};
}

}  // namespace game::spaceship
