// How far the sling throws, where that ends, and what it is worth.
#include <gtest/gtest.h>

#include <cmath>

#include "game/minigame/games/Slingshot/Flight.h"

using namespace game;
using namespace game::slingshot;

// The record fits (left - 100) / 10 on the balcony, cut down: 299 gives 19 and 840 gives 74, but
// below 150 it is 0. On the ground it fits (left + 300) / 10, so 2701 gives 300.
TEST(Slingshot, TheNearerToRomeoTheBraver) {
    struct Row {
        Landing landing;
        float left;
        Eva grade;
        int32_t record, points, message;
    };
    const Row table[] = {
        {Landing::BALCONY, 40, Eva::CRAZY, 0, 1200, 0},  {Landing::BALCONY, 149, Eva::CRAZY, 0, 1200, 0},
        {Landing::BALCONY, 150, Eva::CRAZY, 5, 1139, 0}, {Landing::BALCONY, 299, Eva::CRAZY, 19, 960, 0},
        {Landing::BALCONY, 300, Eva::NICE, 20, 799, 0},  {Landing::BALCONY, 840, Eva::NICE, 74, 500, 0},
        {Landing::GROUND, 0, Eva::CHICKEN, 30, 249, 3},  {Landing::GROUND, 2701, Eva::CHICKEN, 300, 1, 3},
        {Landing::GROUND, -1, Eva::OVER, -1, 0, 0},      {Landing::ROMEO, 0, Eva::OVER, -1, 0, 0},
        {Landing::WALL, 0, Eva::OVER, -1, 0, 4},         {Landing::OUT, -1900, Eva::OVER, -1, 0, 6},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.left);
        // The flight isn't flown; its end is put in by hand, so that just the scoring is tested.
        // With -1 left it ends at 6001, one behind the place, and that is OVER.
        Flight flight(REST, 6000);
        flight.landing = row.landing;
        flight.at = {6000 - row.left, 100};
        const Score score = ScoreOf(flight);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
        EXPECT_EQ(score.resoptmes, row.message);
    }
}

// Wherever Romeo stands there is a pull that ends beside him, one that ends on him, and one too short.
TEST(Slingshot, EveryBalconyCanBeReached) {
    for (int32_t place = NEAREST; place <= FARTHEST; place += 250) {
        SCOPED_TRACE(place);
        const Vec2 best = PullFor(Eva::CRAZY, Landing::BALCONY, place);
        // REST as an answer means that no pull was found, and the lengths below would be
        // worthless.
        ASSERT_NE(best, REST);
        for (const float miss : {-3.0f, 3.0f}) {
            // Three units more or less must still be CRAZY, so the best pull can't sit on the very
            // edge of its range.
            const float length = std::hypot(best.x - REST.x, best.y - REST.y) + miss;
            EXPECT_EQ(ScoreOf(Flight::Whole(PullOf(length), place)).inEva, Eva::CRAZY) << miss;
        }
        EXPECT_NE(PullFor(Eva::NICE, Landing::BALCONY, place), REST);
        EXPECT_NE(PullFor(Eva::CHICKEN, Landing::GROUND, place), REST);
        EXPECT_NE(PullFor(Eva::OVER, Landing::ROMEO, place), REST);
    }
}

TEST(Slingshot, TheRubberKeepsThePull) {
    // A pull forwards is taken back to the resting place, while the height stays.
    EXPECT_EQ(KeptPull(REST + Vec2{80, -50}), (REST + Vec2{0, -50}));
    // This pull is 5000 long and is shortened to 600 in the same direction: 360 and 480.
    const Vec2 far = KeptPull(REST + Vec2{-3000, -4000});
    EXPECT_NEAR(far.x, REST.x - 360, 0.1f);
    EXPECT_NEAR(far.y, REST.y - 480, 0.1f);
    const Flight dropped = Flight::Whole(REST, 6000);  // let go where it hangs
    EXPECT_EQ(dropped.landing, Landing::GROUND);
    EXPECT_EQ(ScoreOf(dropped).inScore, 1);
}
