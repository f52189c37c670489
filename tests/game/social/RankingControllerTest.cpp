#include "game/social/RankingController.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/MyJsonObject.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

namespace {

class RankingControllerTest : public testing::Test {
protected:
    using Data = ServerRankingDataManager;

    bool IsOn(std::string_view tab) {
        GameObject* button = world.Find(tab);
        return button && button->GetComponent<RankingSelectButton>()->IsOn();
    }
    int Calls(std::string_view path) {
        return static_cast<int>(std::ranges::count_if(
            served.log, [&](const std::string& line) { return line.find(path) != std::string::npos; }));
    }
    // The first places, and the player's own.
    void Know(int32_t ownRank, int32_t listed, Data::GetNumType rnum) {
        std::string rows;
        for (int32_t i = 1; i <= listed; ++i)
            rows += Format(R"({0}{"user_id":{1},"user_name":"a","rank":{2},"score":{3}})", i > 1 ? "," : "",
                           i == ownRank ? served.UserId(0) : 5000 + i, i, 1234567890 - i);
        const std::string json = Format(
            R"({"self_rank":{0},"self_score":10,"area":1,"exec_date":"2024-01-05 00:00:00","list":[{1}]})",
            ownRank, rows);
        world.Do([&] {
            const MyJsonObject reply(json);
            Data::instance().ReadResponseData(&reply, Data::RankingType::ONLINE, Data::RankingCategory::SCORE,
                                              Data::RankingViewType::ALL, rnum);
        });
    }

    SocialWorld served;
    World& world = served.world;
};

}  // namespace

TEST_F(RankingControllerTest, AListThatDoesNotComeCanBeAskedForAgain) {
    served.Enter(ConstantsSceneName::RANKING);
    ASSERT_TRUE(served.Tap("no"));  // the season's question
    EXPECT_TRUE(IsOn("ZENKOKU"));
    served.line().SetConnected(false);
    ASSERT_TRUE(served.Tap("AREA"));
    world.Pass(30.0f);
    EXPECT_TRUE(IsOn("ZENKOKU"));
    ASSERT_TRUE(served.Tap("Dialog Msg"));
    served.line().SetConnected(true);
    for (std::string_view tab : {"AREA", "ZENKOKU", "AREA"}) {
        ASSERT_TRUE(served.Tap(tab));
        EXPECT_TRUE(IsOn(tab));
    }
    EXPECT_EQ(Calls("ranking/get"), 2);  // what has come stays for the visit
}

TEST_F(RankingControllerTest, AGroupIsChosenOnceASeason) {
    served.Enter(ConstantsSceneName::RANKING);
    ASSERT_TRUE(served.Tap("yes"));
    world.Pass(1.0f);
    EXPECT_TRUE(IsOn("SEPCIAL"));
    served.Enter(ConstantsSceneName::CHARENGE);
    served.Enter(ConstantsSceneName::RANKING);
    EXPECT_FALSE(world.Find("SelectScrollDialog"));
    ASSERT_TRUE(served.Tap("SEPCIAL"));
    EXPECT_TRUE(IsOn("SEPCIAL"));
}

// A gap stands before the player's own place, but not when it is the next one.
TEST_F(RankingControllerTest, TheGapStandsBeforeAFarPlace) {
    struct Case {
        int32_t ownRank, listed;
        bool gap, more;
    };
    for (const Case& one :
         {Case{5, 5, false, true}, {6, 5, false, true}, {7, 5, true, true}, {-1, 4, false, false}}) {
        SCOPED_TRACE(one.ownRank);
        served.Enter(ConstantsSceneName::CHARENGE);
        Know(one.ownRank, one.listed, Data::GetNumType::GET_5);
        served.Enter(ConstantsSceneName::RANKING);
        bool gap = false, more = false;
        GameObject* viewer = world.Find("MainViewer");
        world.Do([&] {
            gap = !viewer->GetComponentsBelow<RankingMiddleContainer>().empty();
            more = !viewer->GetComponentsBelow<RankingButtonContainer>().empty();
        });
        EXPECT_EQ(gap, one.gap);
        EXPECT_EQ(more, one.more);
    }
}
