// What a play on the second template is worth, what its phones write to each other, and the moon balloon with
// real holds.
#include <gtest/gtest.h>

#include <map>

#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "tests/game/minigame/FillGame.h"
#include "tests/game/scene/SceneWorld.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using Play = CommonMinigTempleteY::GamePlayData;
using Grade = ConstantsType::GameResusltType;

TEST(SecondTemplete, PlaysTravelAsTextAndInRecords) {
    Play sent(12);
    sent.SetParam(0.971259f, Grade::CRAZY, false);
    EXPECT_EQ(sent.GetSendData(), "12,0.97125,False,1,,");
    sent.SetAddData("3,0.5");
    EXPECT_EQ(sent.GetSendData(), "12,0.97125,False,1,3,0.5,");

    Play got;
    ASSERT_TRUE(got.SetPlayData(MessageFields(sent.GetSendData())));
    EXPECT_EQ(got.m_userId, 12);
    EXPECT_EQ(got.m_progress, 0.97125f);
    EXPECT_EQ(got.m_addDataVals.Get(1, 0.0f), 0.5f);
    EXPECT_EQ(got.m_addDataVals.Get(2, 7), 7);  // behind the last comma is nothing

    std::string record = Util::Serialize([&](ByteWriter& w) { got.WriteData(w); });
    Play back;
    ASSERT_TRUE(Util::Desirialize(record, [&](ByteReader& r) { back = Play::ReadData(r); }));
    EXPECT_EQ(back.m_progress, got.m_progress);
    EXPECT_EQ(back.m_addDataVals.Get(0, 0), 3);

    EXPECT_FALSE(got.SetPlayData(MessageFields("12,0.5,True")));
    ASSERT_TRUE(got.SetPlayData(MessageFields("12,NaN,maybe,77")));
    EXPECT_EQ(got.m_progress, CommonMinigTempleteY::PROGRESS_OVER);
    EXPECT_EQ(got.m_gameResType, Grade::NONE);
}

// The record may be another than that of the play, with its own points; the grade stays the play's.
TEST(SecondTemplete, OverridesCountForTheNextPlayOnly) {
    SceneWorld world("Game");
    world.Do([&] {
        auto* panel = CommonMinigResultY::CreateObject(world.Current()->panel(), false);
        panel->Init(nullptr);
        panel->evalThreshold = {1.0f, 0.97f, 0.92f, 0.0f};
        panel->SetMaxRecord(1000);
        panel->OverrideRecord(25, true);
        panel->SetRecord(0.5f);
        EXPECT_EQ(panel->m_record, 25);
        EXPECT_EQ(panel->m_point, panel->CalcPoint(0.975f));
        EXPECT_EQ(panel->m_resultType, Grade::CHICKEN);
        EXPECT_EQ(panel->strRecord(false), "25m");
        panel->SetRecord(0.5f);
        EXPECT_EQ(panel->m_record, 500);
        EXPECT_EQ(panel->m_point, 135);
        panel->SetRecord(-1.0f);
        EXPECT_EQ(panel->m_resultType, Grade::TIME_OVER);
        EXPECT_EQ(panel->strRecord(false), "計測不能");
    });
}

// Two taps, 1.7 s apart, fill the glass by little more than half.
TEST(SecondTemplete, ThePlayCountsAndNotThePractice) {
    GameStage stage(FillGame::GAME, 2);
    ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
    for (const UserGameData& data : stage.Records(0)) {
        EXPECT_EQ(data.resusltType, Grade::CHICKEN);
        EXPECT_GT(data.score, 100);
        EXPECT_FALSE(data.npcFlg);
    }
    EXPECT_EQ(stage.Results(0), stage.Results(1));
}

namespace {

// Everybody holds the balloon's button for this part of the time that his balloon takes.
void Hold(GameStage& stage, std::vector<float> parts) {
    struct Finger {
        double pressed = 0.0;
        bool isDown = false;
    };
    auto fingers = std::make_shared<std::map<int, Finger>>();
    stage.world.onStep = [&stage, parts, fingers, others = stage.world.onStep] {
        others();
        for (int phone = 0; phone < static_cast<int>(parts.size()); ++phone) {
            if (!stage.world.IsOn(phone)) continue;
            bool plays = false;
            float target = 0.0f;
            stage.world.Do(
                [&] {
                    auto* game =
                        dynamic_cast<CommonMinigTempleteY*>(BaseSceneController::GetGameSceneController());
                    if (!game || game->m_state() != CommonMinigTempleteY::State::START_GAME) return;
                    plays = game->isOperable();
                    size_t place = 3 * static_cast<size_t>(game->playNumIdx());
                    if (plays)
                        target = CommonMinigTempleteY::IntToFloat(game->m_initShareDataList->at(place));
                },
                phone);
            Finger& finger = (*fingers)[phone];
            const double now = stage.world.clock().RealSeconds();
            const bool isOver = (now - finger.pressed) * 1000.0 >=
                                static_cast<double>(target * parts[static_cast<size_t>(phone)]);
            if (finger.isDown ? !isOver || !plays : !plays) continue;
            finger.isDown = !finger.isDown;
            finger.pressed = now;
            stage.world.phone(phone).Finger(0, finger.isDown ? TouchPhase::BEGAN : TouchPhase::ENDED,
                                            {375, 170});
        }
    };
}

}  // namespace

TEST(FlyMoon, WhoDaresMoreFliesHigher) {
    GameStage stage(*FindMiniGame("FlyMoon"), 5, {.weather = {.jitter = 0.5}});
    Hold(stage, {0.3f, 0.7f, 0.93f, 0.985f, 1.2f});
    ASSERT_TRUE(stage.PlayToEnd());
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
    Hold(stage, {2.0f});
    int held = 0;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        bool plays = false;
        stage.world.Do([&] {
            auto* game = dynamic_cast<CommonMinigTempleteY*>(BaseSceneController::GetGameSceneController());
            plays = game && game->m_state() == CommonMinigTempleteY::State::START_GAME;
        });
        if (!plays && held < 180) return;
        if (++held == 180) stage.world.Sleep(0);
        if (held == 1000) stage.world.Wake(0);
    };
    ASSERT_TRUE(stage.PlayToEnd());
    const UserGameData record = stage.Records(0).at(0);
    EXPECT_EQ(record.resusltType, Grade::CHICKEN) << record.record;
    EXPECT_GT(record.score, 100);
}

// One who hears nothing of a turn waits for his own bomb, then for the result, and ends it as out of time.
// What he then hears still counts in the end.
TEST(FlyMoon, LateResultsCount) {
    GameStage stage(*FindMiniGame("FlyMoon"), 2);
    Hold(stage, {0.93f, 0.93f});
    Grade seen = Grade::NONE;
    stage.world.onStep = [&, others = stage.world.onStep] {
        others();
        stage.world.Do(
            [&] {
                auto* game =
                    dynamic_cast<CommonMinigTempleteY*>(BaseSceneController::GetGameSceneController());
                if (!game || game->userIds().empty() || game->playNumIdx() != 0) return;
                game->RecvCallBack_SetActive(CommonMinigTempleteY::SendKey::PLAYDATA, false);
                seen = game->GetUserGameData(game->userIds()[0])->resusltType;
            },
            1);
    };
    ASSERT_TRUE(stage.PlayToEnd());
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
            Hold(stage, {0.7f, 0.93f, 0.985f});
            ASSERT_TRUE(
                stage.PlayToEnd({.lost = 1, .lostAt = {0, Point::VIEW_CUTIN}, .returnsAt = {turn, point}}));
            EXPECT_EQ(stage.Records(0)[0].resusltType, Grade::CHICKEN);
            EXPECT_EQ(stage.Records(0)[2].resusltType, Grade::CRAZY);
            EXPECT_EQ(stage.Results(2), stage.Results(0));
            if (!stage.IsWaiting(1)) EXPECT_EQ(stage.Results(1), stage.Results(0));
            EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
        }
}
