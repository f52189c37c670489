/*
 * Opens the ranking scene on a phone and checks its tabs, the season's question, the list's rows
 * and the title on the board. The answers come from the server, except in the test of the gap,
 * where Know() feeds made-up replies to the data manager before the scene is entered. Tests go to
 * another scene and back when the page has to be built anew. The question about the season lies
 * over the page on the first visit, so it is answered before a tab is tapped.
 */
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
        // A tab that isn't there counts as off.
        GameObject* button = world.Find(tab);
        return button && button->GetComponent<RankingSelectButton>()->IsOn();
    }
    // Counts the requests that reached the server, by its log; a call made while the line is down
    // leaves no entry.
    int Calls(std::string_view path) {
        return static_cast<int>(std::ranges::count_if(
            served.log, [&](const std::string& line) { return line.find(path) != std::string::npos; }));
    }
    // The first places, and the player's own.
    void Know(int32_t ownRank, int32_t listed, Data::GetNumType rnum) {
        std::string rows;
        // Scores fall by one from place to place, so they agree with the ranks. The player's own
        // id stands in the list only if its rank is within `listed`; with rank 7 and five rows it
        // is known from self_rank alone.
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
    // Long enough for the call to fail. The old tab must stay on, as there is no list to show for
    // the new one.
    world.Pass(30.0f);
    EXPECT_TRUE(IsOn("ZENKOKU"));
    ASSERT_TRUE(served.Tap("MessageDialog"));
    served.line().SetConnected(true);
    for (std::string_view tab : {"AREA", "ZENKOKU", "AREA"}) {
        ASSERT_TRUE(served.Tap(tab));
        EXPECT_TRUE(IsOn(tab));
    }
    // One call is for the first list on entering and one for the area's after the line is back.
    // The failed call didn't arrive, and the later changes of tab need none.
    EXPECT_EQ(Calls("ranking/get"), 2);  // what has come stays for the visit
}

TEST_F(RankingControllerTest, AGroupIsChosenOnceASeason) {
    served.Enter(ConstantsSceneName::RANKING);
    ASSERT_TRUE(served.Tap("yes"));
    world.Pass(1.0f);
    EXPECT_TRUE(IsOn("SEPCIAL"));
    // Leaving and coming back makes a new page, which must remember the chosen group and not ask
    // again.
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
    // With five places listed, rank 6 follows directly and has no gap, while rank 7 leaves one
    // place out. The same holds for 101 and 102 after a hundred. The button for more is missing
    // when fewer than five are listed or when the hundred are already shown.
    constexpr Case CASES[] = {{5, 5, false, true},    {6, 5, false, true},   {7, 5, true, true},
                              {-1, 4, false, false},  {-1, 0, false, false}, {101, 100, false, false},
                              {102, 100, true, false}};
    for (const Case& one : CASES) {
        SCOPED_TRACE(one.ownRank);
        served.Enter(ConstantsSceneName::CHARENGE);
        // The short list is cut at five and the long one is whole, as two replies of the server
        // would be. Both are set while another scene is open.
        Know(one.ownRank, std::min(one.listed, 5), Data::GetNumType::GET_5);
        Know(one.ownRank, one.listed, Data::GetNumType::GET_100);
        served.Enter(ConstantsSceneName::RANKING);
        if (one.listed == 100) {
            // Not asserted, because the question need not come up again on a later visit.
            served.Tap("no");  // the season's question
            // Moves the list so that the button at its end can be reached.
            world.Drag({375, 400}, {375, 1100}, 20);
            world.Pass(1.0f);
            ASSERT_TRUE(served.Tap("Button More"));
        }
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

// On the last two days of a month its season is over; the next one begins with its first second.
TEST_F(RankingControllerTest, TheBoardNamesTheSeason) {
    // January has 31 days, so its season ends on the 29th and is over on the 30th and 31st.
    // February 2024 has 29 days, which gives the 27th.
    const std::pair<DateTime, std::string_view> cases[] = {
        {DateTime::Of(2024, 1, 29, 23, 0), "1月シーズン1  1/1～1/29"},
        {DateTime::Of(2024, 1, 31, 23, 0), "1月シーズン1  終了"},
        {DateTime::Of(2024, 2, 1, 0, 0, 1), "2月シーズン1  2/1～2/27"},
        {DateTime::Of(2024, 12, 31, 23, 0), "12月シーズン1  終了"},
    };
    for (const auto& [time, title] : cases) {
        world.clock().SetWall(time.ticks);
        // The login follows the change of the clock and comes before the scene, so the page is
        // built for the new date.
        served.LogIn();
        served.Enter(ConstantsSceneName::RANKING);
        // The question is expected just when the title doesn't say that the season has ended.
        EXPECT_EQ(world.Find("SelectScrollDialog") != nullptr, title.find("終了") == std::string_view::npos);
        std::string shown;
        GameObject* viewer = world.Find("MainViewer");
        world.Do([&] {
            for (const CommonLabel* label : viewer->GetComponentsBelow<CommonLabel>())
                if (label->GetText().find("シーズン") != std::string::npos) shown = label->GetText();
        });
        EXPECT_EQ(shown, title);
        served.Enter(ConstantsSceneName::CHARENGE);
    }
}
