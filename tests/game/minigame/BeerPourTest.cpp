/*
 * Checks the rules of the beer pour as plain functions, without a running game: how a poured
 * volume becomes a level in the mug, and which grade and points that level brings.
 */
#include <gtest/gtest.h>

#include "game/minigame/games/BeerPour/Rules.h"

using namespace game;
using namespace game::beerpour;

// A tap has to come in one of a few steps, whichever mug it is; the drawn plays of absent players never
// spill.
TEST(BeerPour, EveryMugCanBeFilledToTheBrim) {
    for (int32_t kind = 1; kind <= MUGS; ++kind) {
        const Mug mug(kind);
        int32_t crazy = 0;
        // Each pass is a step at which the player could stop. What still runs out afterwards is
        // added before grading, so crazy counts the steps that are right for a tap.
        for (int32_t poured = 0; poured < mug.Capacity(); poured += POUR)
            crazy += ScoreOf(mug.Level(poured + RUN_OUT * RUN_OUT_STEPS)).inEva == Eva::CRAZY;
        EXPECT_GE(crazy, 5) << kind;
        EXPECT_LE(crazy, 9) << kind;
        EXPECT_NEAR(mug.Level(mug.VolumeAt(930)), 930, 2) << kind;
        EXPECT_EQ(mug.Level(mug.Capacity()), 1000) << kind;
        EXPECT_GT(mug.Level(mug.Capacity() + 400), 1000) << kind;

        constexpr int32_t MOST[] = {820, 830, 720};  // thousandths of the capacity
        const int32_t substitute = mug.Capacity() / 1000 * MOST[kind - 1] + RUN_OUT * RUN_OUT_STEPS;
        const Eva eva = ScoreOf(mug.Level(substitute)).inEva;
        EXPECT_TRUE(eva == Eva::NICE || eva == Eva::CHICKEN) << kind << ": " << mug.Level(substitute);
    }
}

TEST(BeerPour, GradesFollowTheLevel) {
    // The rows sit on both sides of each border: 961 is the lowest CRAZY, and 960 drops to NICE
    // with 799 points.
    const std::tuple<int32_t, Eva, int32_t> table[] = {
        {1001, Eva::OVER, 0},  {997, Eva::CRAZY, 1200},  {961, Eva::CRAZY, 960}, {960, Eva::NICE, 799},
        {901, Eva::NICE, 500}, {900, Eva::CHICKEN, 249}, {1, Eva::CHICKEN, 1}};
    for (auto [level, eva, points] : table) {
        EXPECT_EQ(ScoreOf(level).inEva, eva) << level;
        EXPECT_EQ(ScoreOf(level).inScore, points) << level;
    }
}
