// What players read after a match.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/AssetStore.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/net/Realtime.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/net/RPCManager.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "tests/harness/MatchWorld.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace {

using State = MatchingResultViewer::State;

// Player number i has the id 1001 + i, so the tables below can speak of players by number.
constexpr int32_t FIRST_ID = 1001;

// Joins every text of the newspaper into one string. The bars keep the fields apart, so that words
// which moved from one field to the next would show as a difference.
std::string Dump(const MatchingNews& news) {
    return Join(std::vector{news.winnerCopy, news.headline[0], news.headline[1], news.winnerText,
                            news.runnersCaption, news.runnersText, news.loserCopy[0], news.loserCopy[1],
                            news.loserCaption, news.loserText},
                "|");
}

// A phone in front of its results. `games` holds every player's points, game by game.
struct ResultScreen {
    // Uses the real packed assets, as the viewer is built from them.
    World world{{.resources = std::make_shared<AssetStore>(AssetStore::PackFolder())}};
    MatchingResultViewer* viewer = nullptr;

    // Builds the viewer for one player, whose number is `me`. `dice` seeds this phone's own random
    // numbers and `first` is the state in which the screen opens. The number of players is taken
    // from the first game, so `games` may not be empty.
    ResultScreen(const std::vector<std::vector<int32_t>>& games, int32_t me, int32_t dice = 0,
                 State first = State::VIEW_TOTAL_RESULT) {
        world.Do([&] {
            gallery::ReadTables();
            // Makes the phone belong to player `me` by feeding it an answer like the server's. The
            // viewer treats its own player differently in places.
            UserSaveData::instance().ReadResponse(MyJsonObject("{\"id\":" + ToText(FIRST_ID + me) + "}"));
            // The same room on every screen, while the dice may differ from phone to phone.
            RPCManager::instance().pgm->roomId = 77;
            Phone::Current().GameRandom().Seed(static_cast<uint64_t>(dice));

            std::vector<int32_t> ids;
            MatchingResultViewer::SeatMap seats;
            for (int32_t i = 0; i < static_cast<int32_t>(games[0].size()); ++i) {
                ids.push_back(FIRST_ID + i);
                seats.Set(ids.back(), i);
                UserInfoList::instance().AddUserInfoData(
                    std::make_shared<UserInfoData>(ids.back(), "選手" + ToText(i), nullptr));
            }
            std::vector<GameResults> results;
            for (const std::vector<int32_t>& points : games) {
                GameResults ranking;
                for (size_t i = 0; i < points.size(); ++i) {
                    // A rank is one more than the number of better players, so equal points share
                    // a rank and the next one is skipped: 30, 30, 20, 10 gives 1, 1, 3, 4.
                    const auto better =
                        std::ranges::count_if(points, [&](int32_t p) { return p > points[i]; });
                    ranking.Set(
                        ids[i],
                        {.userId = ids[i], .score = points[i], .rank = static_cast<int32_t>(better) + 1});
                }
                results.push_back(ranking);
            }
            const auto row = std::make_shared<ServerMiniGameMstData::Data>();
            // The least that a viewer needs to be drawn and tapped: a root, a camera that passes
            // on touches, and a panel.
            auto* root = Util::CreateObject<UIRoot>(nullptr, "UI Root");
            Util::CreateObject<Camera>(&root->gameObject(), "Camera")
                ->gameObject()
                .AddComponent<EventCamera>();
            auto* panel = Util::CreateObject<UIPanel>(&root->gameObject(), "Panel");
            viewer = MatchingResultViewer::CreateObject(&panel->gameObject(), true);
            viewer->Init(ConstantsType::GameMode::ONLINE, ids, seats);
            viewer->SetDepth(1201);
            viewer->SetSortingOrder(1201);
            // Players come first, then the games with their results, and only then the state,
            // which shows what has been set.
            viewer->SetPlayGameData(std::vector<MatchingResultViewer::GameRow>(games.size(), row), results,
                                    seats);
            viewer->ChangeState(first);
        });
        // Lets the opening run before a test looks at the screen or taps it.
        world.Pass(2.0f);
    }

    // Of every player: his rank, and the sign on his row, with a star for the crown.
    std::string Standing() {
        // One entry for each player, such as "1:1*" for a crowned winner or "4:biri" for a fourth
        // who is last.
        std::string text;
        for (const auto& [userId, row] : viewer->Monitor().List().TotalRows())
            text += (text.empty() ? "" : " ") + ToText(viewer->GetTargetUserTotalRank(userId)) + ":" +
                    row->RankSign() + (row->HasCrown() ? "*" : "");
        return text;
    }
};

}  // namespace

TEST(MatchResults, RanksSignsAndTheLoserFollowTheTotals) {
    struct Case {
        std::vector<int32_t> totals;
        int32_t me;
        std::string standing;
        int32_t loser;  // a player's number; -1 for none
        bool isTie;
    };
    // The rules in numbers: equal totals share rank and sign, and everybody on the first rank has
    // a crown. The last rank shows "biri" instead of its number, even when two share it. When all
    // are equal, or one plays alone, everybody is first and nobody loses. A tie anywhere counts,
    // also at the bottom.
    const Case cases[] = {
        {{30, 30, 20, 10}, 0, "1:1* 1:1* 3:3 4:biri", 3, true},
        {{40, 30, 20, 20}, 0, "1:1* 2:2 3:biri 3:biri", 3, true},
        {{40, 30, 20, 20}, 2, "1:1* 2:2 3:biri 3:biri", 2, true},  // on his own phone he is the last one
        {{20, 20, 20, 20}, 1, "1:1* 1:1* 1:1* 1:1*", -1, true},
        {{50, 40, 30, 20}, 0, "1:1* 2:2 3:3 4:biri", 3, false},
        {{30, 20, 10}, 0, "1:1* 2:2 3:biri", 2, false},
        {{10, 20}, 0, "2:biri 1:1*", 0, false},
        {{10}, 0, "1:1*", -1, false},
        {{60, 50, 40, 30, 20, 10}, 0, "1:1* 2:2 3:3 4:4 5:5 6:biri", 5, false},
    };
    for (const Case& one : cases) {
        ResultScreen screen({one.totals}, one.me);
        screen.world.Do([&] {
            SCOPED_TRACE(one.standing);
            EXPECT_EQ(screen.Standing(), one.standing);
            // The -1 has to be kept apart, because adding it to the first id would give 1000.
            EXPECT_EQ(screen.viewer->LoserUserId(), one.loser < 0 ? -1 : FIRST_ID + one.loser);
            EXPECT_EQ(screen.viewer->IsTie(), one.isTie);
        });
    }
}

// The others' phones have thrown their dice differently before.
TEST(MatchResults, EveryPhonePrintsTheSameNewspaper) {
    // The totals are 50, 45, 16 and 4, so player 0 wins and player 3 comes last. The two screens
    // below belong to these two.
    const std::vector<std::vector<int32_t>> games = {{10, 20, 5, 1}, {10, 20, 9, 3}, {30, 5, 2, 0}};
    ResultScreen winner(games, 0, 1), loser(games, 3, 999);
    const std::string news = Dump(winner.viewer->Newspaper().News());
    EXPECT_EQ(news, Dump(loser.viewer->Newspaper().News()));
    EXPECT_NE(news.find("選手0"), news.npos);
    // A brace left in the text would be a placeholder that nobody filled in.
    EXPECT_EQ(news.find("{"), news.npos) << news;
}

// Everything that comes by chance after a match would else follow from a number that many phones share.
TEST(MatchResults, TheNewspaperLeavesThePhonesDiceAlone) {
    World world;
    world.Do([] {
        gallery::ReadTables();
        // The state is compared before and after. Both ways of writing the news must draw from the
        // number they are given, here 5, and not from the phone's own dice.
        const uint64_t dice = Phone::Current().GameRandom().State();
        EXPECT_FALSE(MatchingNews::Write({.first = 1, .last = 2}, 5).winnerText.empty());
        EXPECT_FALSE(MatchingNews::WriteTie(5).winnerText.empty());
        EXPECT_EQ(Phone::Current().GameRandom().State(), dice);
    });
}

namespace {

// Gives an empty string when the phone shows no results. Callers check the length too, or two
// phones without a newspaper would count as equal.
std::string NewsOf(MatchWorld& match, int phone) {
    return match.Ask<std::string>(phone, {}, [&] {
        GameObject* viewer = match.world().Find("MatchingResultViewer", phone);
        return viewer ? Dump(viewer->GetComponent<MatchingResultViewer>()->Newspaper().News())
                      : std::string();
    });
}

}  // namespace

TEST(MatchResults, FourPhonesOfOneMatchPrintTheSameNewspaper) {
    MatchWorld match(4);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil(
        [&] { return match.IsOver(0) && match.IsOver(1) && match.IsOver(2) && match.IsOver(3); }, 300.0f));
    const std::string first = NewsOf(match, 0);
    // A real newspaper is longer than 100 bytes, so the comparison below can't succeed on empty
    // texts.
    EXPECT_GT(first.size(), 100u);
    for (int phone = 1; phone < 4; ++phone) EXPECT_EQ(NewsOf(match, phone), first) << "phone " << phone;
}

// The paper writes about earlier matches, too. Phone 1 can't ask those who have left in the meantime.
TEST(MatchResults, WhoComesBackPrintsTheSameNewspaperAboutThoseWhoHaveLeft) {
    MatchWorld match({.phones = 4, .turnSeconds = 6.0f});
    // Gives every player a past to write about, with earlier wins and streaks of four. It is set
    // before the lobby and saved, so that phone 1 still has it after its restart.
    for (int phone = 0; phone < 4; ++phone)
        match.world().Do(
            [] {
                auto record =
                    UserRecordCommonData::instance().GetGameModeRecordData(ConstantsType::GameMode::ONLINE);
                record->m_first_1 = record->m_first_w = true;
                record->m_conWin = record->m_conLose = 4;
                UserRecordCommonData::instance().Save();
            },
            phone);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == MatchWorld::State::START_GAME; }, 30.0f));
    for (int phone : {1, 2, 3}) match.Kill(phone);
    // Phone 1 may come back only when phone 0 sees itself alone in the room. Otherwise it might
    // still find one of the others there.
    ASSERT_TRUE(match.PassUntil(
        [&] { return match.Ask<size_t>(0, 0, [] { return Realtime::instance().Players().size(); }) == 1; },
        30.0f));
    match.Restart(1);
    ASSERT_TRUE(match.PassUntil([&] { return match.IsOver(0) && match.IsOver(1); }, 300.0f));
    EXPECT_GT(NewsOf(match, 0).size(), 100u);
    // Phone 1 can have the others' past only from the match itself, and must print the same words
    // as phone 0, which was there throughout.
    EXPECT_EQ(NewsOf(match, 1), NewsOf(match, 0));
}

// There are no advertisements to be had, so he is let off.
TEST(MatchResults, TheLastOnePaysBeforeHeReadsTheRanking) {
    // Player 2 has the fewest points and looks at his own phone, so he is the one who must pay.
    ResultScreen screen({{30, 20, 10}}, 2, 5, State::VIEW_NEWS_FIRST);
    World& world = screen.world;
    auto reaches = [&](State state) {
        return world.StepUntil([&] { return screen.viewer->GetState() == state; }, 20.0f);
    };
    ASSERT_TRUE(world.Tap("CommonScreenTap"));
    ASSERT_TRUE(reaches(State::VIEW_PUNISHMENT_AD));
    // A late call to show the results may not carry him past the punishment.
    world.Do([&] { screen.viewer->Show(); });  // the match has been reported at last
    EXPECT_EQ(screen.viewer->GetState(), State::VIEW_PUNISHMENT_AD);
    world.Pass(1.0f);
    // The button leads on to the ranking although no advertisement has played.
    ASSERT_TRUE(world.Tap("CommonButton3"));
    ASSERT_TRUE(reaches(State::VIEW_TOTAL_RESULT));
    world.Pass(2.0f);

    // To the newspaper's page, into the newspaper and back, and out.
    ASSERT_TRUE(world.Tap("CommonButtonCursor"));
    // Each page gets a second to settle before the next tap.
    world.Pass(1.0f);
    ASSERT_TRUE(world.Tap("NewsObj"));
    ASSERT_TRUE(reaches(State::VIEW_NEWS));
    world.Pass(1.0f);
    ASSERT_TRUE(world.Tap("CommonScreenTap"));
    ASSERT_TRUE(reaches(State::VIEW_TOTAL_RESULT));
    world.Pass(1.0f);
    ASSERT_TRUE(world.Tap("MenuCommonLeaveButton"));
    ASSERT_TRUE(reaches(State::END));
    // Leaving by this button must not count as a wish for another match.
    EXPECT_FALSE(screen.viewer->m_rematchi);
}

// The advertisements' strip needs a view of 1454.
TEST(MatchResults, TheNewspaperFitsTheScreen) {
    // A scene with nothing but the newspaper, so that its layout depends on the screen's height
    // alone.
    struct Page : BaseSceneController {
        void OnAwake() override {
            auto* paper = Util::CreateObject<MatchingResultNewsViewer>(&GetUIPanel()->gameObject(), "News");
            paper->Init(ConstantsType::GameMode::ONLINE);
        }
    };
    static constexpr SceneEntry SCENES[] = {{"Page", [](GameObject& root) { MakeScene<Page>(root); }}};
    // The two heights on either side of the limit, at the same width of 750.
    for (int height : {1453, 1454}) {
        World world{{.scenes = {SCENES},
                     .resources = std::make_shared<AssetStore>(AssetStore::PackFolder()),
                     .screen = {750, height}}};
        world.Do([] { Scenes::Load("Page"); });
        world.Step(3);
        // Shows that the paper was built at all; without it, a missing strip at 1453 would prove
        // nothing.
        EXPECT_NE(world.Find("RootRank1"), nullptr);
        EXPECT_EQ(world.Find("RootAd") != nullptr, height == 1454);
    }
}
