/*
 * Turns a cut height on the screen into hair left, hundredths of a centimetre and a grade, and
 * turns a wanted surplus back into a height. Heights grow downwards, so a lower cut leaves less
 * hair. The scoring path is UnitsLeft, Measured, then ScoreOf.
 */
#include "game/minigame/games/Zubayoushi/Rules.h"

#include <algorithm>
#include <cmath>

namespace game::zubayoushi {
namespace {

constexpr float ROOT = 1134.0f, BLADE = 10.0f;  // the blades meet a little below the scissors' joint
constexpr int32_t EXACT = 10;                   // less than that too much isn't seen
constexpr int32_t CRAZY_UNTIL = 200, NICE_UNTIL = 400, LOUD_POINTS = 239;
constexpr PointBand BANDS[] = {
    {100, 1080, 120, 100}, {200, 960, 120, 99}, {400, 500, 299, 199}, {2500, 1, 248, 2099}};

}  // namespace

// 3010 is read as 30 and 10. The clamps keep hair at 25 or more, so dividing by it holds for
// whatever number arrives.
Wish Wish::Of(int32_t data) {
    return {std::clamp(data / 100, SHORTEST_HAIR, LONGEST_HAIR),
            std::clamp(data % 100, LEAST_WANTED, MOST_WANTED)};
}

int32_t UnitsLeft(float cutAt) { return static_cast<int32_t>(std::floor(ROOT - BLADE - cutAt)); }

// With 30 cm of hair, 354 units measure 1062. A surplus of 1 to 9 counts as none; a shortfall
// isn't forgiven.
int32_t Measured(int32_t units, const Wish& wish) {
    const int32_t length = wish.hair * units / 10, wanted = wish.wanted * 100;
    return length > wanted && length < wanted + EXACT ? wanted : length;
}

// Units are rounded up, so rounding never turns a surplus into a shortfall: 60 over 10 cm of 30
// needs 353.3, takes 354 and cuts at 770.
float CutFor(int32_t over, const Wish& wish) {
    const int32_t length = (wish.wanted * 100 + over) * 10;
    const int32_t units = (length + wish.hair - 1) / wish.hair;
    return std::clamp(ROOT - BLADE - static_cast<float>(units), HIGHEST_CUT, LOWEST_CUT);
}

int32_t AbsentCut(int32_t chance, const Wish& wish) {
    return static_cast<int32_t>(ROOT) - (wish.wanted * 100 + 350 + chance * 10) * 10 / wish.hair;
}

Score ScoreOf(float cutAt, const Wish& wish) {
    const int32_t over = Measured(UnitsLeft(cutAt), wish) - wish.wanted * 100;
    if (over < 0) return {.inEva = Eva::OVER, .inDetail = 9998};
    Score score{.inEva = over <= CRAZY_UNTIL  ? Eva::CRAZY
                         : over <= NICE_UNTIL ? Eva::NICE
                                              : Eva::CHICKEN,
                .inRecord = over,
                .inScore = PointsOf(over, BANDS),
                .inDetail = over};
    if (score.inEva == Eva::CHICKEN && score.inScore > LOUD_POINTS)
        score.resoptSE = Score::RESULT_SE_ZUZUBELL_LITTLE;
    return score;
}

}  // namespace game::zubayoushi
