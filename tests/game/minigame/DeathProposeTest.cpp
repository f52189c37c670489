// Where the truck stops, and what that is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/DeathPropose/Rules.h"

using namespace game;
using namespace game::deathpropose;

TEST(DeathPropose, TheLaterHeJumpsTheBraverUntilTheTruckHitsHim) {
    for (int32_t speed = SLOWEST; speed <= FASTEST; ++speed) {
        // Both the last safe step and the one before it are CRAZY, so the best grade has a step to
        // spare, while one step past it is OVER.
        const int32_t last = LastStep(speed);
        EXPECT_EQ(ScoreOf(speed, last).inEva, Eva::CRAZY) << speed;
        EXPECT_EQ(ScoreOf(speed, last - 1).inEva, Eva::CRAZY) << speed;
        EXPECT_EQ(ScoreOf(speed, last - 4).inEva, Eva::NICE) << speed;
        EXPECT_EQ(ScoreOf(speed, last - 20).inEva, Eva::CHICKEN) << speed;
        EXPECT_EQ(ScoreOf(speed, last + 1).inEva, Eva::OVER) << speed;
        // inRecord may tie but must not grow as the jump comes later. Counting starts at 2 because
        // each step is compared with the one before.
        for (int32_t step = 2; step <= last; ++step)
            EXPECT_LE(ScoreOf(speed, step).inRecord, ScoreOf(speed, step - 1).inRecord)
                << speed << ' ' << step;
    }
    EXPECT_EQ(ScoreOf(SLOWEST, -2).inEva, Eva::TIME);
    EXPECT_EQ(ScoreOf(SLOWEST, 1).inScore, 1);
}
