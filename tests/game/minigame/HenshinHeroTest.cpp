// How hard he has to be flicked, and what a kick is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/HenshinHero/Flight.h"

using namespace game;
using namespace game::henshinhero;

// Distances are added to the weak spot, so negative ones are past it. A little past is forgiven:
// -1.2 still counts as 0, while -1.5 is OVER. The other borders lie between whole units, with 60
// still CRAZY and 61 NICE, and 240 still NICE and 241 CHICKEN.
TEST(HenshinHero, TheNearerBelowItsChinTheBraver) {
    struct Row {
        float below;
        Eva grade;
        int32_t record, points;
    };
    const Row table[] = {
        {-1.5f, Eva::OVER, -1, 0},  {-1.2f, Eva::CRAZY, 0, 1200},  {9, Eva::CRAZY, 0, 1200},
        {20, Eva::CRAZY, 20, 1080}, {60, Eva::CRAZY, 60, 960},     {61, Eva::NICE, 61, 799},
        {240, Eva::NICE, 240, 500}, {241, Eva::CHICKEN, 241, 249}, {1001, Eva::CHICKEN, 1001, 1}};
    for (const Row& row : table) {
        SCOPED_TRACE(row.below);
        const Score score = ScoreAt(WEAK_SPOT + row.below);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
    }
}

// CRAZY is a narrow band of speeds: 12.3 and 13.5 are in it, 11.25 is too weak and 13.8 already
// too strong.
TEST(HenshinHero, AFlickIsTooWeakRightOrTooStrong) {
    const std::pair<float, Eva> table[] = {{2.0f, Eva::CHICKEN}, {8.5f, Eva::CHICKEN}, {11.25f, Eva::NICE},
                                           {12.3f, Eva::CRAZY},  {13.5f, Eva::CRAZY},  {13.8f, Eva::OVER},
                                           {50.0f, Eva::OVER}};
    for (const auto& [speed, grade] : table)
        EXPECT_EQ(ScoreOf(Flight::Whole(REST, speed)).inEva, grade) << speed;
    // A flick that doesn't get there is graded all the same, as CHICKEN.
    EXPECT_FALSE(Flight::Whole(REST, 2.0f).HasArrived());
}

// A finger on the tower finds the height at which he is seen.
TEST(HenshinHero, AFingerHoldsHimWhereHeIsSeen) {
    // Turns a height into the place on the screen and back, on both sides of the resting height;
    // the two must undo each other.
    for (const float height : {-150.0f, 0.0f, REST, 170.0f})
        EXPECT_NEAR(HeightAt(SeenOf(height, 0).at.y), height, 0.1f);
}
