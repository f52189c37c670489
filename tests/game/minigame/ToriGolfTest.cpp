// Where a drive ends, and what that is worth.
#include <gtest/gtest.h>

#include <cmath>

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/ToriGolf/Ball.h"
#include "tests/harness/GameStage.h"

using namespace game;
using namespace game::torigolf;

// In the cup the distance doesn't matter: the record is 0, and the detail from 0 to 3 tells the
// ways in apart, best first. On the green, record and detail are a fifth of the distance, cut
// down: 21 gives 4, 761 gives 152. SHORT and OVER have record -1 and details that lie beyond those
// of the green.
TEST(ToriGolf, TheNearerToThePinTheBraver) {
    struct Row {
        Lie lie;
        float before;
        Eva grade;
        int32_t record, points, detail;
    };
    const Row table[] = {
        {Lie::CUP_FROM_FLAG, 0, Eva::CRAZY, 0, 1200, 0},
        {Lie::CUP_AT_ONCE, 12, Eva::CRAZY, 0, 1080, 1},
        {Lie::CUP_AFTER_BOUNCE, 0, Eva::CRAZY, 0, 1020, 2},
        {Lie::CUP_ROLLED, 20, Eva::CRAZY, 0, 960, 3},
        {Lie::GREEN, 21, Eva::NICE, 4, 791, 4},
        {Lie::GREEN, 100, Eva::NICE, 20, 761, 20},
        {Lie::GREEN, 761, Eva::NICE, 152, 514, 152},
        {Lie::SHORT, 900, Eva::CHICKEN, -1, 1, 9997},
        {Lie::OVER, -200, Eva::OVER, -1, 0, 9998},
    };
    const Course course(2500);
    for (const Row& row : table) {
        SCOPED_TRACE(row.before);
        Ball ball(0, course);
        // Lie and place are set by hand, so ScoreOf is tested without any flight.
        ball.lie = row.lie;
        ball.at.x = course.pin - row.before;
        const Score score = ScoreOf(ball, course);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
        EXPECT_EQ(score.inDetail, row.detail);
    }
}

// With every pin and every wind one can do everything, and a computer lands on the green.
TEST(ToriGolf, EveryPinCanBeReached) {
    int32_t courses = 0, nice = 0;
    for (int32_t pin = NEAREST; pin <= FARTHEST; pin += PIN_EVERY)
        for (int32_t wind = 0; wind < WINDS; ++wind) {
            SCOPED_TRACE(pin + wind);
            // Pin and wind travel in one number, the same kind as the 2500 above.
            const Course course(pin + wind);
            for (const Eva grade : {Eva::CRAZY, Eva::NICE, Eva::CHICKEN, Eva::OVER})
                EXPECT_TRUE(PowerFor(grade, course, 1));
            for (const float before : {350.0f, 425.0f, 500.0f}) {
                // Counts drives, three for each course.
                ++courses;
                const Eva grade = ScoreOf(Ball::Whole(ComputersPower(course, before), course), course).inEva;
                EXPECT_TRUE(grade == Eva::NICE || grade == Eva::CHICKEN);
                nice += grade == Eva::NICE;
            }
        }
    // More than nine tenths of the drives must be NICE, written without a division; the rest may
    // fall short, but none may be OVER or in the cup.
    EXPECT_GT(nice * 10, courses * 9);
}

// Who stops the gauge at a mark is in the cup, on every course; between two marks he isn't.
TEST(ToriGolf, TheGaugesMarksTellTheTruth) {
    for (int32_t pin = NEAREST; pin <= FARTHEST; pin += PIN_EVERY)
        for (int32_t wind = 0; wind < WINDS; ++wind) {
            SCOPED_TRACE(pin + wind);
            const Course course(pin + wind);
            const auto isIn = [&](float power) {
                return ScoreOf(Ball::Whole(static_cast<int32_t>(power), course), course).inEva == Eva::CRAZY;
            };
            const std::vector<float> marks = CupPowers(course);
            ASSERT_FALSE(marks.empty());
            // From the least power that PowerFor finds up to the first mark there must be no gap.
            for (int32_t power = PowerFor(Eva::CRAZY, course, 0).value(); power < marks.front(); ++power)
                EXPECT_TRUE(isIn(static_cast<float>(power))) << power;
            for (size_t i = 0; i < marks.size(); ++i) {
                // A mark may lie between two whole powers, say 41.5; then both 41 and 42 have to
                // be in the cup.
                EXPECT_TRUE(isIn(std::floor(marks[i])) && isIn(std::ceil(marks[i]))) << marks[i];
                if (i == 0) continue;
                // One miss between two neighbouring marks is enough. The marks have to ascend:
                // otherwise the loop doesn't run and the check fails.
                bool isOutBetween = false;
                for (float power = std::ceil(marks[i - 1]); power < marks[i]; ++power)
                    isOutBetween |= !isIn(power);
                EXPECT_TRUE(isOutBetween) << marks[i];
            }
        }
}

// The bird only gets in the way of balls that are lost already.
TEST(ToriGolf, TheBirdSavesNobody) {
    const Course course(2500);
    int32_t hits = 0;
    for (int32_t power = 0; power <= MOST_POWER; ++power) {
        SCOPED_TRACE(power);
        Ball ball(power, course, true);
        // Step does the work and returns false at the end of the flight. Unlike Whole, this leaves
        // the ball at hand, so that hasHitBird can be read.
        while (ball.Step()) {
        }
        hits += ball.hasHitBird;
        // The same power without the bird has to score the same, whether it was hit or not.
        EXPECT_EQ(ScoreOf(ball, course), ScoreOf(Ball::Whole(power, course), course));
    }
    // Makes sure that the bird was in the way at all; with no hits the comparison would prove
    // nothing.
    EXPECT_GT(hits, 5);
}

// Who holds the phone with a thumb on the glass plays with the other hand.
TEST(ToriGolf, AFingerThatRestsThereDoesNotKeepAnotherFromHitting) {
    const MiniGame& golf = *FindMiniGame("ToriGolf");
    GameStage stage(golf, 1);
    PlayingFinger thumb{1};
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int) {
        // The thumb is set before the playing finger is asked for, on each call, so it rests there
        // through the whole game.
        thumb.Move(Vec2{700, 1200});
        return golf.finger();
    }}));
    EXPECT_EQ(stage.Records(0).at(0).resusltType, ConstantsType::GameResusltType::CRAZY);
}
