/*
 * Holds the grade, points and rounding of a stop against worked values on both sides of the
 * grades' borders.
 */
#include <gtest/gtest.h>

#include "game/minigame/games/NoodlesStop/Rules.h"

using namespace game;
using namespace game::noodlesstop;

TEST(NoodlesStop, GreedPaysUpToTheLastHundredth) {
    struct Row {
        int32_t stopped, target;
        Eva eva;
        int32_t points;
    };
    // The borders scale with the target and belong to the lower grade: 950 of 1000 and 665 of 700,
    // both 95%, are still NICE.
    const Row table[] = {
        {1001, 10, Eva::OVER, 0},    {1000, 10, Eva::CRAZY, 1200}, {951, 10, Eva::CRAZY, 960},
        {950, 10, Eva::NICE, 799},   {851, 10, Eva::NICE, 500},    {850, 10, Eva::CHICKEN, 249},
        {200, 10, Eva::CHICKEN, 1},  {700, 7, Eva::CRAZY, 1200},   {665, 7, Eva::NICE, 799},
        {595, 7, Eva::CHICKEN, 249}, {701, 7, Eva::OVER, 0}};
    for (const Row& row : table) {
        const Score score = ScoreOf(row.stopped, row.target);
        EXPECT_EQ(score.inEva, row.eva) << row.stopped << " of " << row.target;
        EXPECT_EQ(score.inScore, row.points) << row.stopped << " of " << row.target;
    }
    // 995 is rounded up to the full 1000, but 1001 isn't pulled back to it.
    EXPECT_EQ(Exactly(995, 10), 1000);
    EXPECT_EQ(Exactly(994, 10), 994);
    EXPECT_EQ(Exactly(1001, 10), 1001);
}
