// The free kick: what a flick is worth, and real ones on several phones.
#include <gtest/gtest.h>

#include <cmath>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/FreeKick/FreeKick.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::freekick;
using Grade = ConstantsType::GameResusltType;

TEST(FreeKick, AShotCrossesTheGoalLineWhereItIsAimed) {
    for (const Vec2 offset : {Vec2{-60, -50}, Vec2{10, -20}, Vec2{-25, -35}}) {
        const Vec3 ball = PlaceBall(offset.x, offset.y).kickPos;
        for (float progress : {0.0f, 0.13f, 0.51f, 0.89f, 0.97f, 1.0f, 1.02f, 1.2f})
            EXPECT_NEAR(CalProgress(ball, CalFlickDirFromProg(ball, progress)), progress, 0.0001f);
        // The foot of the left post is over the limit, whichever place the ball has.
        const float post = CalProgress(ball, Vec3(POST_X, 0, GOAL_LINE) - ball);
        EXPECT_GT(post, 1.0f);
        EXPECT_LT(post, THRESHOLD_OVER);
        const Flight netted = PlanFlight(ball, CalFlickDirFromProg(ball, 0.97f), 0.97f, false, 0.5f, {}, 0);
        EXPECT_NEAR(netted.target.x, -490.0f, 0.1f);  // where the side net must give way
    }
}

// Ten shots, one for each ending. The last one rests on the ball for too long.
TEST(FreeKick, TheNearerToThePostTheBetterAndEverybodySeesTheSame) {
    struct Row {
        float target;
        Grade grade;
        int32_t lowest, highest;  // points
        float speed = 35.0f;      // design pixels a step
    };
    const Row table[] = {
        {0.05f, Grade::CHICKEN, 1, 249},   {0.3f, Grade::CHICKEN, 1, 249},
        {0.6f, Grade::CHICKEN, 1, 249},    {0.8f, Grade::CHICKEN, 200, 249},
        {0.92f, Grade::NICE, 500, 800},    {0.97f, Grade::CRAZY, 960, 1199},
        {0.99f, Grade::CRAZY, 1200, 1200}, {1.01f, Grade::OVER, 0, 0},
        {1.05f, Grade::OVER, 0, 0},        {0.97f, Grade::CHICKEN, 0, 249, 4.0f},
    };
    for (size_t first = 0; first < std::size(table); first += 5) {
        GameStage stage(*FindMiniGame("FreeKick"), 5, {.weather = {.jitter = 0.3}});
        GameStage::Script script;
        script.finger = [&](int phone) {
            const Row& row = table[first + static_cast<size_t>(phone)];
            return FreeKickController::Finger(row.target, row.speed);
        };
        ASSERT_TRUE(stage.PlayToEnd(script));
        const std::vector<UserGameData> records = stage.Records(2);
        ASSERT_EQ(records.size(), 5u);
        for (size_t i = 0; i < records.size(); ++i) {
            const Row& row = table[first + i];
            SCOPED_TRACE(row.target);
            EXPECT_EQ(records[i].resusltType, row.grade);
            EXPECT_GE(records[i].score, row.lowest);
            EXPECT_LE(records[i].score, row.highest);
        }
        for (int phone : {0, 1, 3, 4}) EXPECT_EQ(stage.Results(phone), stage.Results(2));
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}
