// What a cut along the one hair is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/Zubayoushi/Rules.h"

using namespace game;

TEST(Zubayoushi, TheLessIsLeftTheBraverButNotLessThanWanted) {
    const zubayoushi::Wish wish{.hair = 25, .wanted = 10};  // a unit is 0.025 cm
    struct Row {
        float cutAt;
        int32_t over;
        Eva grade;
        int32_t points;
    };
    // Both sides of each grade's border are tried. From 724 down, a step of cutAt leaves 2.5 units
    // more: 724 - 684 = 40 steps give 100, and 81 steps give 202.5, expected as 202. Up to 200 is
    // still CRAZY, up to 400 still NICE. 720.5 works out at 8.75 yet expects 0, while 720 expects
    // 10.
    const Row table[] = {{725, -1, Eva::OVER, 0},       {724, 0, Eva::CRAZY, 1200},
                         {720.5f, 0, Eva::CRAZY, 1200}, {720, 10, Eva::CRAZY, 1188},
                         {684, 100, Eva::CRAZY, 1080},  {644, 200, Eva::CRAZY, 960},
                         {643, 202, Eva::NICE, 797},    {564, 400, Eva::NICE, 500},
                         {563, 402, Eva::CHICKEN, 248}, {150, 1435, Eva::CHICKEN, 126}};
    for (const Row& row : table) {
        const Score score = zubayoushi::ScoreOf(row.cutAt, wish);
        EXPECT_EQ(score.inRecord, row.over) << row.cutAt;
        EXPECT_EQ(score.inEva, row.grade) << row.cutAt;
        EXPECT_EQ(score.inScore, row.points) << row.cutAt;
    }
}

TEST(Zubayoushi, EveryCustomerCanBeServedAtEveryGrade) {
    for (int32_t hair = zubayoushi::SHORTEST_HAIR; hair <= zubayoushi::LONGEST_HAIR; ++hair) {
        for (int32_t wanted = zubayoushi::LEAST_WANTED; wanted <= zubayoushi::MOST_WANTED; ++wanted) {
            const auto grade = [wish = zubayoushi::Wish{hair, wanted}](int32_t over) {
                // CutFor turns a wanted remainder into a cut and ScoreOf turns it back, so the two
                // must agree for each pair of hair and wish, even the shortest hair with the
                // largest wish.
                return zubayoushi::ScoreOf(zubayoushi::CutFor(over, wish), wish).inEva;
            };
            EXPECT_EQ(grade(-150), Eva::OVER) << hair << " " << wanted;
            EXPECT_EQ(grade(60), Eva::CRAZY) << hair << " " << wanted;
            EXPECT_EQ(grade(300), Eva::NICE) << hair << " " << wanted;
            EXPECT_EQ(grade(1000), Eva::CHICKEN) << hair << " " << wanted;
        }
    }
}
