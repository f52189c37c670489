/*
 * Works out how far apart two claws must stand to touch a post and grades the gap that was left.
 * ScoreOf takes GapFor's distance off the gap, in tenths of a unit, and that remainder alone
 * decides grade, points and sound.
 */
#include "game/minigame/games/GattaiRobo/Rules.h"

namespace game::gattairobo {
namespace {

constexpr int32_t SQUEEZED = -9, EXACT = 4;  // so much too narrow still holds, and so much isn't seen
constexpr int32_t CRAZY_BELOW = 50, NICE_BELOW = 100, LOUD_POINTS = 239;
constexpr PointBand BANDS[] = {{9, 1080, 120, 9}, {49, 960, 120, 39}, {99, 500, 299, 49}, {599, 1, 248, 499}};

}  // namespace

float GapFor(int32_t thickness) { return static_cast<float>(thickness - THINNEST) * 0.42f + 40.0f; }

Score ScoreOf(float gap, int32_t thickness) {
    // The cast cuts towards zero, so -9.9 becomes -9 and still holds. A post of 40 with a gap of
    // 46 leaves 60, which is NICE.
    auto left = static_cast<int32_t>((gap - GapFor(thickness)) * 10.0f);
    if (left < SQUEEZED) return {.inEva = Eva::OVER};
    if (left <= EXACT) left = 0;
    Score score{.inEva = left < CRAZY_BELOW  ? Eva::CRAZY
                         : left < NICE_BELOW ? Eva::NICE
                                             : Eva::CHICKEN,
                .inRecord = left,
                .inScore = PointsOf(left, BANDS),
                .inDetail = left};
    if (score.inEva == Eva::CHICKEN && score.inScore > LOUD_POINTS)
        score.resoptSE = Score::RESULT_SE_ZUZUBELL_LITTLE;
    return score;
}

}  // namespace game::gattairobo
