// Where a glass stops along the bar, who gets it, and what that is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/Cocktail/Slide.h"

using namespace game;
using namespace game::cocktail;

TEST(Cocktail, EachGuestHasHisPartOfTheBar) {
    struct Row {
        int32_t left, guest, points;
        Eva grade;
        int32_t message;
    };
    const Row table[] = {
        {0, 5, 1200, Eva::CRAZY, 0},    {14, 5, 1200, Eva::CRAZY, 0},   {30, 5, 1080, Eva::CRAZY, 0},
        {100, 5, 799, Eva::CRAZY, 0},   {101, 4, 796, Eva::NICE, 0},    {247, 4, 500, Eva::NICE, 0},
        {248, 3, 249, Eva::CHICKEN, 3}, {434, 2, 146, Eva::CHICKEN, 6}, {568, 1, 73, Eva::CHICKEN, 7},
        {634, 0, 37, Eva::CHICKEN, 8},  {700, 0, 1, Eva::CHICKEN, 8},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.left);
        const float z = GOAL_Z - (static_cast<float>(row.left) + 0.5f) * (GOAL_Z - LINE_Z) / 700.0f;
        EXPECT_EQ(GuestAt(LeftOf(z)), row.guest);
        const Score score = ScoreOf({z, 0.0f});
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inScore, row.points);
        EXPECT_EQ(score.resoptmes, row.message);
    }
}

// A flick of 28.1 to 30.3 units a step is right when the glass is let go at the line.
TEST(Cocktail, AFlickReachesHerOrFliesPast) {
    const std::pair<float, Eva> table[] = {{20.0f, Eva::CHICKEN},
                                           {27.0f, Eva::NICE},
                                           {28.3f, Eva::CRAZY},
                                           {30.2f, Eva::CRAZY},
                                           {30.6f, Eva::OVER}};
    for (auto [flick, grade] : table)
        EXPECT_EQ(ScoreOf(Slide::Whole(LINE_Z, flick / 3.0f)).inEva, grade) << flick;
}
