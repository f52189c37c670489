// The moon balloon with real holds.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/FlyMoon/FlyMoon.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using Grade = ConstantsType::GameResusltType;

namespace {

CommonMinigTempleteY* Game() { return BaseSceneController::GetSceneController<CommonMinigTempleteY>(); }

// Everybody holds the balloon's button until it has come so far.
auto Hold(std::vector<float> parts) {
    return
        [parts](int phone) { return flymoon::FlyMoonController::Finger(parts[static_cast<size_t>(phone)]); };
}

}  // namespace

TEST(FlyMoon, WhoDaresMoreFliesHigher) {
    GameStage stage(*FindMiniGame("FlyMoon"), 5, {.weather = {.jitter = 0.5}});
    ASSERT_TRUE(stage.PlayToEnd({.finger = Hold({0.3f, 0.7f, 0.93f, 0.985f, 1.2f})}));
    struct Row {
        Grade grade;
        int32_t lowest, highest;  // points
        std::string_view unit;
    } table[] = {
        {Grade::CHICKEN, 80, 90, "km"},   {Grade::CHICKEN, 195, 205, "km"}, {Grade::NICE, 650, 690, "m"},
        {Grade::CRAZY, 1200, 1200, "0m"}, {Grade::OVER, 0, 0, ""},
    };
    std::vector<UserGameData> records = stage.Records(2);
    ASSERT_EQ(records.size(), std::size(table));
    for (size_t i = 0; i < records.size(); ++i) {
        SCOPED_TRACE(records[i].record);
        EXPECT_EQ(records[i].resusltType, table[i].grade);
        EXPECT_GE(records[i].score, table[i].lowest);
        EXPECT_LE(records[i].score, table[i].highest);
        EXPECT_TRUE(records[i].record.ends_with(table[i].unit));
    }
    for (int phone : {0, 1, 3, 4}) EXPECT_EQ(stage.Results(phone), stage.Results(2));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}

// The phone rings after three seconds of five or six, and for longer than any balloon holds.
TEST(FlyMoon, ACallEndsTheHold) {
    GameStage stage(*FindMiniGame("FlyMoon"), 1);
    int held = 0;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        bool plays = false;
        stage.world.Do(
            [&] { plays = Game() && Game()->m_state() == CommonMinigTempleteY::State::START_GAME; });
        if (!plays && held < 180) return;
        if (++held == 180) stage.world.Sleep(0);
        if (held == 1000) stage.world.Wake(0);
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = Hold({2.0f})}));
    const UserGameData record = stage.Records(0).at(0);
    EXPECT_EQ(record.resusltType, Grade::CHICKEN) << record.record;
    EXPECT_GT(record.score, 100);
}

// One who hears nothing of a turn waits for his own bomb, then for the result, and ends it as out of time.
// What he then hears still counts in the end.
TEST(FlyMoon, LateResultsCount) {
    GameStage stage(*FindMiniGame("FlyMoon"), 2);
    Grade seen = Grade::NONE;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        stage.world.Do(
            [&] {
                CommonMinigTempleteY* game = Game();
                if (!game || game->userIds().empty() || game->playNumIdx() != 0) return;
                game->RecvCallBack_SetActive(CommonMinigTempleteY::SendKey::PLAYDATA, false);
                seen = game->GetUserGameData(game->userIds()[0])->resusltType;
            },
            1);
    };
    ASSERT_TRUE(stage.PlayToEnd({.finger = Hold({0.93f, 0.93f})}));
    EXPECT_EQ(seen, Grade::OVER);
    EXPECT_EQ(stage.Records(1)[0].resusltType, Grade::NICE);
    EXPECT_EQ(stage.Results(1), stage.Results(0));
}

// The contract's taps miss the button; here everybody plays, and one is away for a while.
TEST(FlyMoon, WhoComesBackKnowsAllResults) {
    using Point = GameStage::Point;
    for (int turn : {1, 2})
        for (Point point : {Point::END_PLAY, Point::VIEW_CUTIN, Point::PLAY_PRODUCTION, Point::VIEW_RESULT}) {
            SCOPED_TRACE(std::string(EnumName(point)) + " in turn " + std::to_string(turn));
            GameStage stage(*FindMiniGame("FlyMoon"), 3);
            ASSERT_TRUE(stage.PlayToEnd({.finger = Hold({0.7f, 0.93f, 0.985f}),
                                         .lost = 1,
                                         .lostAt = {0, Point::VIEW_CUTIN},
                                         .returnsAt = {turn, point}}));
            EXPECT_EQ(stage.Records(0)[0].resusltType, Grade::CHICKEN);
            EXPECT_EQ(stage.Records(0)[2].resusltType, Grade::CRAZY);
            EXPECT_EQ(stage.Results(2), stage.Results(0));
            if (!stage.IsWaiting(1)) EXPECT_EQ(stage.Results(1), stage.Results(0));
            EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
        }
}
