// What a play on the second template is worth, and what its phones write to each other.
#include <gtest/gtest.h>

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
