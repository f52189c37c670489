// How well the claws of one half fit the other one.
#include <gtest/gtest.h>

#include "game/minigame/games/GattaiRobo/Rules.h"

using namespace game;

TEST(GattaiRobo, TheTighterTheClawsTheBraver) {
    struct Row {
        float gap;
        int32_t left;
        Eva grade;
        int32_t points;
    };
    const Row table[] = {
        {39.0f, -1, Eva::OVER, 0},      {39.125f, 0, Eva::CRAZY, 1200},  {40.25f, 0, Eva::CRAZY, 1200},
        {40.5f, 5, Eva::CRAZY, 1133},   {44.9375f, 49, Eva::CRAZY, 960}, {45.0f, 50, Eva::NICE, 799},
        {49.9375f, 99, Eva::NICE, 500}, {50.0f, 100, Eva::CHICKEN, 249}, {96.0f, 560, Eva::CHICKEN, 20}};
    for (const Row& row : table) {
        const Score score = gattairobo::ScoreOf(row.gap, gattairobo::THINNEST);
        EXPECT_EQ(score.inRecord, row.left) << row.gap;
        EXPECT_EQ(score.inEva, row.grade) << row.gap;
        EXPECT_EQ(score.inScore, row.points) << row.gap;
    }
    EXPECT_EQ(gattairobo::ScoreOf(74, gattairobo::THICKEST).inRecord, 0);  // it is the post that counts
}
