// How the time car gathers speed, and what its speed at the wire is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/TimeCar/Rules.h"

using namespace game;
using namespace game::timecar;

TEST(TimeCar, TheNearerBelowThePlateTheBraver) {
    struct Row {
        float speed;
        Eva grade;
        int32_t record, points;
    };
    const Row table[] = {
        {121.9f, Eva::CRAZY, 0, 1200},   {120.9f, Eva::CRAZY, 1, 1140}, {119, Eva::CRAZY, 2, 1080},
        {116, Eva::CRAZY, 5, 960},       {115.9f, Eva::NICE, 6, 799},   {102, Eva::NICE, 19, 500},
        {101.9f, Eva::CHICKEN, 20, 249}, {80, Eva::CHICKEN, 41, 115},   {40, Eva::CHICKEN, 81, 1},
        {122, Eva::OVER, -1, 0},         {TOO_LATE, Eva::TIME, -1, 0}};
    for (const Row& row : table) {
        SCOPED_TRACE(row.speed);
        const Score score = ScoreOf(121, row.speed);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
    }
}

// Whoever has pressed the pedal once arrives, and can still choose his speed on the way.
TEST(TimeCar, EveryDriveArrives) {
    for (const bool isNimble : {false, true}) {
        for (const bool isHeld : {false, true}) {
            SCOPED_TRACE(testing::Message() << isNimble << isHeld);
            Car car{.isNimble = isNimble};
            car.Pedal(false);
            EXPECT_EQ(car.speed, 0);
            car.Pedal(true);
            int32_t steps = 0;
            for (; car.distance < WIRE && steps < 3000; ++steps) {
                car.Pedal(isHeld);
                car.Roll();
            }
            EXPECT_EQ(car.speed, isHeld ? FASTEST : ROLLING);
            EXPECT_GT(steps, 500);
            EXPECT_LT(steps, 1300);
        }
    }
}
