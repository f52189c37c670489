// How far the swing throws, and what a landing is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/BurankoFly/Jump.h"

using namespace game;
using namespace game::burankofly;

TEST(BurankoFly, TheNearerToTheLineTheBraver) {
    struct Row {
        float x;
        Eva grade;
        int32_t record, points, detail;
    };
    // For a line at 2500 the last good landing is 2625. The record is four times what is missing
    // to it, so 2575 gives 50 * 4 = 200, and it ends at 4000. The detail is 1000 less what is
    // missing, but not below 0. At 2606 the miss is small enough to count as none.
    const Row table[] = {
        {2625, Eva::CRAZY, 0, 1200, 1000},    {2606, Eva::CRAZY, 0, 1200, 1000},
        {2575, Eva::CRAZY, 200, 1080, 950},   {2525, Eva::CRAZY, 400, 960, 900},
        {2524, Eva::NICE, 404, 799, 899},     {2225, Eva::NICE, 1600, 500, 600},
        {2224, Eva::CHICKEN, 1604, 249, 599}, {700, Eva::CHICKEN, 4000, 125, 0},
        {2626, Eva::OVER, -1, 0, 9999},       {3005, Eva::OVER, -1, 0, 9999},
        {3006, Eva::OVER, -1, 0, 9998},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.x);
        Jump jump(LEAST_PULL, 2500);
        // The landing is set by hand, so the table tests the grading apart from the flight.
        jump.at = {row.x, GROUND_Y};
        const Score score = ScoreOf(jump);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
        EXPECT_EQ(score.inDetail, row.detail);
    }
}

// Wherever the line was drawn there is a pull for it, two degrees wide.
TEST(BurankoFly, EveryLineCanBeReached) {
    for (int32_t place = NEAREST; place <= FARTHEST; place += 100) {
        SCOPED_TRACE(place);
        const float pull = PullFor(50, place);
        // These offsets stay within a degree of the right pull, while the 4 below leaves the
        // window on either side.
        for (const float miss : {-0.5f, 0.0f, 0.4f})
            EXPECT_EQ(ScoreOf(Jump::Whole(pull + miss, place)).inEva, Eva::CRAZY) << miss;
        EXPECT_EQ(ScoreOf(Jump::Whole(pull + 4, place)).inEva, Eva::OVER);
        EXPECT_NE(ScoreOf(Jump::Whole(pull - 4, place)).inEva, Eva::CRAZY);
    }
    EXPECT_TRUE(Jump::Whole(MOST_PULL, NEAREST).hasHitWall);
}
