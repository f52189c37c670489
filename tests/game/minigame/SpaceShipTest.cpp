#include <gtest/gtest.h>

#include "game/minigame/games/SpaceShip/Rules.h"

using namespace game;
using namespace game::spaceship;

TEST(SpaceShip, TheNearerToFullTheBraverUntilItBursts) {
    const std::tuple<float, Eva, int32_t, int32_t> table[] = {
        {TOO_LATE, Eva::TIME, -1, 0},   {1.0f, Eva::CHICKEN, 10, 3},       {89.9f, Eva::CHICKEN, 899, 249},
        {90.0f, Eva::NICE, 900, 500},   {94.95f, Eva::NICE, 949, 799},     {95.0f, Eva::CRAZY, 950, 960},
        {98.0f, Eva::CRAZY, 980, 1080}, {100.95f, Eva::CRAZY, 1000, 1200}, {101.0f, Eva::OVER, -1, 0}};
    for (const auto& [charge, eva, record, points] : table) {
        EXPECT_EQ(ScoreOf(charge).inEva, eva) << charge;
        EXPECT_EQ(ScoreOf(charge).inRecord, record) << charge;
        EXPECT_EQ(ScoreOf(charge).inScore, points) << charge;
    }
}

// Who presses within a few seconds can charge it fully before the comet is there, however slow his cannon is.
TEST(SpaceShip, TheSlowestCannonIsFullInTime) {
    constexpr float STORY = 700, PRESS = 240;  // steps
    const float steps = (FIRST_DISTANCE - ARRIVED) / DRIFT - STORY - PRESS;
    EXPECT_GT(steps * SLOWEST / 200, FULL);
}
