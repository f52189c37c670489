// What is left of the chocolate stick, and what that is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/BrindleGame/Rules.h"

using namespace game;

TEST(BrindleGame, TheShorterTheStickTheBraver) {
    struct Row {
        int32_t distance, left;
        Eva grade;
        int32_t points;
    };
    // From 130 on, what is left is half of the distance beyond it, rounded down: 157 gives 27 / 2
    // = 13. Less than 5 counts as 0, so 139 still earns 1200, while 129 is over and reads -1.
    const Row table[] = {
        {129, -1, Eva::OVER, 0},    {130, 0, Eva::CRAZY, 1200},   {139, 0, Eva::CRAZY, 1200},
        {140, 5, Eva::CRAZY, 1125}, {157, 13, Eva::CRAZY, 960},   {158, 14, Eva::NICE, 799},
        {181, 25, Eva::NICE, 500},  {182, 26, Eva::CHICKEN, 249}, {419, 144, Eva::CHICKEN, 158}};
    for (const Row& row : table) {
        const Score score = brindlegame::ScoreOf(row.distance);
        EXPECT_EQ(score.inRecord, row.left) << row.distance;
        EXPECT_EQ(score.inEva, row.grade) << row.distance;
        EXPECT_EQ(score.inScore, row.points) << row.distance;
    }
}
