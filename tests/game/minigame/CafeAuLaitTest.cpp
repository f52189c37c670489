// The coffee pour with real holds.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/CafeAuLait/CafeAuLait.h"
#include "tests/game/minigame/FingerRows.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::cafeaulait;
using Grade = ConstantsType::GameResusltType;

// What the customer reads is equal only when it is; the smallest difference shows on its own side.
TEST(CafeAuLait, TheLabelsTellTheSmallestDifference) {
    // The table keeps references to these two, so they have to outlive it. The labels are in
    // thousandths: 0.95 is 0.05 short of the order and reads 650 - 50 = 600. Both ends are
    // bounded: 0.35 reads 1 instead of 0, and 1.5 reads 930 for coffee and 800 for milk, not 1150
    // and 950.
    const Recipe coffee{.target = 0.6501f}, milk{.isMilk = true, .target = 0.4501f};
    struct Row {
        const Recipe& recipe;
        float progress, target, result;
    } table[] = {
        {coffee, 0.95f, 650, 600},   {coffee, 1.0f, 650, 650}, {coffee, 0.99999f, 650, 649},
        {coffee, 1.0001f, 650, 651}, {coffee, 0.35f, 650, 1},  {coffee, 1.5f, 650, 930},
        {milk, 1.0f, 450, 450},      {milk, 1.5f, 450, 800},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.progress);
        const Recipe::Percentage shown = row.recipe.CalcParcentage(row.progress);
        EXPECT_EQ(shown.target, row.target);
        EXPECT_EQ(shown.result, row.result);
    }
}

// No cup runs over before it was too strong.
TEST(CafeAuLait, AFullCupIsAlwaysTooStrong) {
    for (bool isMilk : {false, true}) {
        const float highest = isMilk ? Recipe::CONCENTRATION_VALUE_MAX_MILK : Recipe::CONCENTRATION_VALUE_MAX;
        // The hardest case: the highest order, the longest time and the most milk at the start. If
        // even this one is past 1.0 when the cup is full, the player has gone wrong before it
        // spills.
        const Recipe slow{isMilk, highest, Recipe::CONCENTRATION_MAX_TIME_UPPER, Recipe::INIT_MILK_BULK_MAX};
        EXPECT_EQ(slow.Bulk(Recipe::CAFE_BULK_MAX_TIME), Recipe::SPILLED_CAFE_BULK);
        EXPECT_GT(slow.CalcProgress(slow.CalcConcentration(Recipe::CAFE_BULK_MAX_TIME)), 1.0f);
    }
}

TEST(CafeAuLait, TheStrongerTheBetterUntilItIsTooStrong) {
    ExpectFingersAreWorth("CafeAuLait", CafeAuLaitController::Finger,
                          {{0.6f, Grade::CHICKEN, 1, 249},
                           {0.93f, Grade::NICE, 500, 799},
                           {0.975f, Grade::CRAZY, 960, 1200},
                           {1.02f, Grade::OVER, 0, 0},
                           {9.0f, Grade::OVER, 0, 0}});  // never lets go
}

TEST(CafeAuLait, WhoComesBackKnowsAllResults) {
    using Point = GameStage::Point;
    for (Point point : {Point::VIEW_CUTIN, Point::PLAY_PRODUCTION, Point::VIEW_RESULT}) {
        SCOPED_TRACE(std::string(EnumName(point)));
        GameStage stage(*FindMiniGame("CafeAuLait"), 3);
        // Three different parts give the phones different plays, so results that were mixed up
        // between players would show.
        const float parts[] = {0.6f, 0.95f, 0.98f};
        ASSERT_TRUE(
            stage.PlayToEnd({.finger = [&](int phone) { return CafeAuLaitController::Finger(parts[phone]); },
                             .lost = 1,
                             .lostAt = {0, Point::VIEW_CUTIN},
                             .returnsAt = {1, point}}));
        EXPECT_EQ(stage.Results(2), stage.Results(0));
        // Who came back too late to join is still waiting and has no results to compare.
        if (!stage.IsWaiting(1)) EXPECT_EQ(stage.Results(1), stage.Results(0));
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}

// The phone rings two seconds after he has begun: what is in the cup counts.
TEST(CafeAuLait, ACallEndsThePour) {
    GameStage stage(*FindMiniGame("CafeAuLait"), 1);
    int poured = 0;
    // The stage already has a handler here. It is kept in others and called first, since replacing
    // it would take away what the stage does at each step.
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        bool pours = false;
        stage.world.Do([&] {
            auto* game = BaseSceneController::GetSceneController<CommonMinigTempleteY>();
            pours =
                game && game->m_state() == CommonMinigTempleteY::State::START_GAME && game->progress > 0.0f;
        });
        // Once 120 is reached the count goes on although nobody pours any more; otherwise the
        // sleeping phone would never come to 900 and wake.
        if (!pours && poured < 120) return;
        if (++poured == 120) stage.world.Sleep(0);
        if (poured == 900) stage.world.Wake(0);
    };
    // This finger never lets go, so the pour can't have ended by a lift.
    ASSERT_TRUE(stage.PlayToEnd({.finger = [](int) { return CafeAuLaitController::Finger(9.0f); }}));
    const UserGameData record = stage.Records(0).at(0);
    EXPECT_EQ(record.resusltType, Grade::CHICKEN) << record.record;
    // More than a single point shows that the coffee already poured was graded.
    EXPECT_GT(record.score, 1);
}

// Past the order it is funniest: nothing may lie over the cup before it has run over.
TEST(CafeAuLait, OnlookersSeeTheCupRunOver) {
    GameStage stage(*FindMiniGame("CafeAuLait"), 2);
    int pastTheOrder = 0, hidden = 0;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        stage.world.Do(
            [&] {
                auto* game = BaseSceneController::GetSceneController<CommonMinigTempleteY>();
                // Looks at the second phone while the other one plays, and just between 1.01 and
                // 1.09: past the order, but with the cup not yet run over.
                if (!game || game->isActivePlayer() || game->progress < 1.01f || game->progress > 1.09f ||
                    game->m_state() != CommonMinigTempleteY::State::START_GAME)
                    return;
                ++pastTheOrder;
                hidden += game->resultWaitInSync();
            },
            1);
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = [](int) { return CafeAuLaitController::Finger(9.0f); }}));
    // Without this, a run in which the moment was never seen would pass as well.
    EXPECT_GT(pastTheOrder, 10);
    EXPECT_EQ(hidden, 0);
}
