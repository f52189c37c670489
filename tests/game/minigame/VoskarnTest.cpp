// Where an arrow arrives, and what it is worth.
#include <gtest/gtest.h>

#include "game/minigame/games/Voskarn/Voskarn.h"
#include "game/minigame/legacy/Motion.h"
#include "tests/harness/World.h"

using namespace game;
using namespace game::voskarn;

TEST(Voskarn, TheNearerToTheHeadTheBraver) {
    struct Row {
        float height;
        Hit hit;
        Eva grade;
        int32_t record, points, detail;
    };
    // The heights lie close to both sides of each border. From 406 upwards the record grows by two
    // per unit and drops its fraction: 455.9 gives 99.8 and so 99, still an apple, while 456.1
    // gives 100 and is a trunk. Below 406 and outside the picture there is no record, and the
    // detail tells which kind of miss it was.
    const Row table[] = {
        {406.0f, Hit::APPLE, Eva::CRAZY, 0, 1200, 0},   {431.1f, Hit::APPLE, Eva::CRAZY, 50, 1080, 50},
        {455.9f, Hit::APPLE, Eva::CRAZY, 99, 960, 99},  {456.1f, Hit::TRUNK, Eva::NICE, 100, 799, 100},
        {555.9f, Hit::TRUNK, Eva::NICE, 299, 500, 299}, {556.1f, Hit::CROWN, Eva::CHICKEN, 300, 249, 300},
        {405.9f, Hit::FACE, Eva::OVER, -1, 0, 9996},    {175.0f, Hit::DRESS, Eva::OVER, -1, 0, 9996},
        {-1.0f, Hit::PILLAR, Eva::OVER, -1, 0, 9998},   {907.0f, Hit::SKY, Eva::OVER, -1, 0, 9998},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.height);
        const Course course(2501);  // from the highest pillar to the lowest
        Shot shot(course, 180.0f);
        // Height and hit replace what the flight gave, so the score is checked for exact heights
        // that no angle needs to reach.
        shot.height = row.height;
        shot.hit = HitAt(row.height, 0.0f);
        EXPECT_EQ(shot.hit, row.hit);
        const Score score = ScoreOf(shot);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
        EXPECT_EQ(score.inDetail, row.detail);
    }
}

TEST(Voskarn, EveryAppleCanBeHit) {
    for (int32_t archer = 0; archer <= 25; ++archer)
        for (int32_t target = 1; target <= 25; ++target) {
            // Archer and target share one number: 2501 is archer 25 and target 1.
            const Course course(100 * archer + target);
            EXPECT_EQ(Shot(course, AngleFor(course, HEAD + 25.0f)).hit, Hit::APPLE)
                << archer << ' ' << target;
        }
}

TEST(Voskarn, WhoPullsAsTheHandDoesWins) {
    for (int32_t archer = 0; archer <= 25; ++archer)
        for (int32_t target = 1; target <= 25; ++target) {
            const Course course(100 * archer + target);
            const Vec2 pull = ShownPull(course);
            // The y of the pull changes its sign on the way to an angle. Trunk counts as a win
            // too, being NICE in the table above.
            const Hit hit = Shot(course, setDIR(pull.x, -pull.y)).hit;
            EXPECT_TRUE(hit == Hit::APPLE || hit == Hit::TRUNK) << archer << ' ' << target;
        }
}

// Whoever is away still has a fair turn: from any pillar, and his arrow flies over the princess.
TEST(Voskarn, TheComputerAimsAboveHerHead) {
    // Opens up members of Voskarn so that the test can call them from outside.
    struct Drawn : Voskarn {
        using Voskarn::FirstData, Voskarn::getFirstData;
    };
    World world;
    world.Do([] {
        int32_t highestArcher = 0, highestTarget = 0;
        // 2000 players are drawn so that the farthest pillar on both sides turns up, which the two
        // checks at the end demand.
        for (const Drawn::FirstData& player : World::MakePanel()->AddComponent<Drawn>()->getFirstData(2000)) {
            highestArcher = std::max(highestArcher, player.dataMinig / 100);
            highestTarget = std::max(highestTarget, player.dataMinig % 100);
            const Course course(player.dataMinig);
            // The substitute's angle is a whole number of tenths: 455 stands for 45.5.
            const Hit hit = Shot(course, static_cast<float>(player.productionSubstitute) / 10.0f).hit;
            EXPECT_TRUE(hit == Hit::TRUNK || hit == Hit::CROWN) << player.dataMinig;
        }
        EXPECT_EQ(highestArcher, FARTHEST / 100);
        EXPECT_EQ(highestTarget, FARTHEST % 100);
    });
}
