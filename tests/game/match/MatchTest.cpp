// Four phones play a whole match against each other, and whatever happens to one of them, the others get
// their results.
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "game/App.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/net/RPCManager.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/CommonDialog2.h"
#include "tests/harness/Evening.h"
#include "tests/harness/Limit.h"
#include "tests/harness/MatchStorm.h"
#include "tests/harness/MatchWorld.h"
#include "tests/harness/TestGame.h"

using namespace game;
using State = MatchWorld::State;
using Key = MatchingBaseController::RPCKey;

namespace {

// Lets the match run for at most 300 seconds until every phone is over, then compares each phone
// with phone 0. The expectations note a phone that differs without stopping the test; the returned
// value only tells whether the wait succeeded and phone 0 has a standing. An empty one counts as
// failure, since empty standings would all be equal.
bool AllHaveResults(MatchWorld& match) {
    bool all = match.PassUntil(
        [&] {
            for (int phone = 0; phone < match.options.phones; ++phone)
                if (!match.IsOver(phone)) return false;
            return true;
        },
        300.0f);
    // Being over isn't taken as proof of results, so the state is checked as well.
    for (int phone = 0; phone < match.options.phones; ++phone) {
        EXPECT_EQ(match.StateOf(phone), State::VIEW_RESULT) << "phone " << phone;
        EXPECT_EQ(match.Standing(phone), match.Standing(0)) << "phone " << phone;
    }
    return all && !match.Standing(0).empty();
}

// Sends a raw matching message from the given phone, past the controller that would normally write
// it. So a test can send texts that the game wouldn't, and send them from a phone that has no
// right to.
void Send(MatchWorld& match, int phone, Key key, const std::string& text, RealtimeTarget target) {
    match.world().Do(
        [&] {
            RPCManager::instance().pgm->SendRPCData(
                RealtimeGameManager::RPC_DATA_KEY_MATCHING,
                std::make_shared<RealtimeGameManager::RPCData>(static_cast<int32_t>(key), text), target);
        },
        phone);
}

// Asks the phone itself, so it has to be called while that phone is running.
int32_t UserOf(MatchWorld& match, int phone) {
    int32_t userId = -1;
    match.world().Do([&] { userId = UserSaveData::instance().m_id(); }, phone);
    return userId;
}

}  // namespace

TEST(Match, FourPlayersSeeTheSameStanding) {
    MatchWorld match(4);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    EXPECT_TRUE(AllHaveResults(match));
}

// In a few matches, one after the other on the same phones.
TEST(Match, EveryMiniGameLeadsToTheNext) {
    const EveningReport evening = PlayEvening({.phones = 2});
    // At least ten matches must have been played, or a short evening without problems would pass.
    EXPECT_GT(evening.matches, 9);
    EXPECT_EQ(Join(evening.problems, "\n"), "");
}

// The restarted phone has only what it stored before it was killed. A count of 0 would mean that
// the match was lost, and 2 that it was counted twice.
TEST(Match, WhoClosesTheGameAtTheResultsKeepsHisRecords) {
    MatchWorld match(2);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(AllHaveResults(match));
    match.served.Kill(0);
    match.served.Restart(0);
    match.world().Do([] {
        const UserRecordCommonData& records = UserRecordCommonData::instance();
        EXPECT_EQ(records.GetGameModeRecordData(ConstantsType::GameMode::ONLINE)->m_playNum, 1);
    });
}

// The server can't be reached as the match ends. Its rankings get the match when the master's phone starts
// again.
TEST(Match, AReportThatFailsIsSentLater) {
    MatchWorld match(2);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    // Kept from the running match, because the same phone has to be restarted later, whoever is
    // the master by then.
    const int master = match.Master();
    bool fails = true;
    std::vector<std::string> reports;
    // The hook gets the server's finished answer and can change it before the phone sees it.
    // Emptying it makes the report fail for the phone, which must then keep it.
    match.served.onReply = [&](const HttpRequest& request, HttpReply& reply) {
        if (request.url.find("room/end") == std::string::npos) return;
        reports.push_back(Describe(request));
        if (fails) reply = {};
    };
    ASSERT_TRUE(AllHaveResults(match));
    ASSERT_EQ(reports.size(), 1u);
    fails = false;
    // The first start sends the kept report again. The second must send nothing, which is why two
    // reports are expected below and not three.
    for (int start = 0; start < 2; ++start) {
        match.served.Kill(master);
        match.served.Restart(master);
        match.world().Do([] { Begin(); }, master);
        ASSERT_TRUE(match.served.WaitForTitle(master));
    }
    ASSERT_EQ(reports.size(), 2u);
    // The repeated request has to be the same as the first, not one put together anew after the
    // restart.
    EXPECT_EQ(reports[1], reports[0]);
}

// Some play again, some go home.
TEST(Match, AfterTheResultsThereIsAWayOn) {
    MatchWorld match(3);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(AllHaveResults(match));
    // Phones 0 and 1 want another match and phone 2 goes home. Setting the choice and going
    // straight to END skips the buttons.
    for (int phone = 0; phone < 3; ++phone)
        match.world().Do(
            [&] {
                auto* results = Scenes::FindObject("UI Root/PanelDefault/MatchingResultViewer")
                                    ->GetComponent<MatchingResultViewer>();
                results->m_rematchi = phone != 2;
                results->ChangeState(MatchingResultViewer::State::END);
            },
            phone);
    // Those who stay must be back in a lobby, while phone 2 must have reached the online menu.
    EXPECT_TRUE(match.PassUntil(
        [&] {
            return match.StateOf(0) == State::WAIT_MATCHING && match.StateOf(1) == State::WAIT_MATCHING &&
                   match.world().Find("MenuOnlineViewer", 2) != nullptr;
        },
        30.0f));
    match.world().Pass(3.0f);
    // A screen wipe that stayed up would cover the next scene, so each phone is asked after three
    // more seconds.
    for (int phone = 0; phone < 3; ++phone)
        match.world().Do([] { EXPECT_FALSE(ScreenWipeEffect::instance()->m_showFlg()); }, phone);
    // The second match runs with the two who stayed, and shows that nothing left over from the
    // first one hinders it.
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::VIEW_RESULT; }, 200.0f));
    EXPECT_EQ(match.Standing(0), match.Standing(1));
}

// Nobody has to press anything. Whoever does is no faster than the clock, and nothing happens twice.
TEST(Match, AFullLobbyStartsByItself) {
    MatchWorld match(4);
    ASSERT_TRUE(match.EnterLobby());
    int calls = 0;
    // Counts the start requests that the server has answered, from whichever phone they come.
    match.served.onReply = [&](const HttpRequest& request, HttpReply&) {
        if (request.url.find("room/start") != std::string::npos) ++calls;
    };
    // Nobody calls Start here. The condition has a side effect: from the first counted request on,
    // every look asks for a start again, and none of these may reach the server as a second
    // request.
    ASSERT_TRUE(match.PassUntil(
        [&] {
            if (calls > 0) match.RequestStart();
            return match.StateOf(3) == State::SET_GAME;
        },
        20.0f));
    EXPECT_EQ(calls, 1);
}

TEST(Match, OnlyTheMasterDecides) {
    struct Row {
        Key key;
        std::string text;
    };
    MatchWorld match(4);
    ASSERT_TRUE(match.EnterLobby());
    // A seating with phone 3's own user and three ids that belong to none of the other phones. If
    // it were believed, the others would drop out of the match.
    const std::string players = ToText(UserOf(match, 3)) + ",-2,-3,-4";
    // 9999 points for phone 3, a number that can be searched for in the standing at the end.
    const std::string result = ToText(UserOf(match, 3)) + ",9999,9999m,0,1,1,0,";
    const int32_t victim = UserOf(match, 1);
    // One or two messages for each step that only the master may order: starting, the next game,
    // players' states, shared data, coming back and removing a scene. The texts are filled in like
    // real ones, so that they are refused for their sender and not for their form.
    const std::vector<Row> forged = {
        {Key::GAME_START_READY, ""},
        {Key::GAME_START, "901_" + players},
        {Key::SET_NEXT_GAME, "1_" + players + "_" + result},
        {Key::SET_NEXT_GAME, "3_" + players + "_" + result},
        {Key::UPDATE_MATCHING_STATE, ToText(victim) + "_10"},
        {Key::SEND_INIT_SHARE_DATA, "AAAAAA=="},
        {Key::RECONNECT_DATA, "901_" + players + "_0___1_"},
        {Key::ALL_ERROR_GAME_START, ""},
        {Key::ALL_WAIT_RECONNECT_END, ""},
        {Key::REMOVE_GAME_SCENE, "0_TestGame1"},
    };
    auto cheat = [&] {
        // If phone 3 were the master, its messages would be lawful and the test would prove
        // nothing.
        ASSERT_NE(match.Master(), 3);
        // The sender leaves itself out, so phone 3 goes on playing an ordinary match.
        for (const Row& row : forged) Send(match, 3, row.key, row.text, RealtimeTarget::OTHERS);
        match.world().Pass(0.2f);
    };
    cheat();
    EXPECT_EQ(match.StateOf(1), State::WAIT_MATCHING);
    ASSERT_TRUE(match.Start());
    // The same messages come again at each stage, as a phone may treat them differently in another
    // state.
    for (State state : {State::SET_GAME, State::START_GAME, State::END_MINI_GAME}) {
        ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == state; }, 60.0f));
        cheat();
    }
    EXPECT_TRUE(AllHaveResults(match));
    // The phones could also agree on a forged standing, so equality alone isn't enough.
    EXPECT_EQ(match.Standing(0).find("9999"), std::string::npos);
}

// The server has taken a start of which the others never heard, and nobody is left of those who began.
TEST(Match, NewcomersPlayInARoomThatOthersHadStarted) {
    MatchWorld match(4);
    // Opens one phone and waits until it stands in the lobby. Joined with &&, two calls run one
    // after the other, so the first phone is in the room before the second one comes.
    const auto enter = [&](int phone) {
        match.Open(phone);
        return match.PassUntil([&] { return match.StateOf(phone) == State::WAIT_MATCHING; }, 20.0f);
    };
    std::vector<int32_t> codes;
    // Notes the response code in each answer to a start or an end, in the order in which the
    // server gave them.
    match.served.onReply = [&](const HttpRequest& request, HttpReply& reply) {
        if (request.url.find("room/start") == std::string::npos &&
            request.url.find("room/end") == std::string::npos)
            return;
        codes.push_back(MyJsonObject(reply.body)["system"]->GetFieldInt("response"));
    };
    ASSERT_TRUE(enter(0) && enter(1));
    // Phone 0 loses its line to the room but can still reach the server. So the server takes the
    // start while phone 1 hears nothing of it.
    match.served.CutRooms(0, true);
    ASSERT_TRUE(match.RequestStart());
    ASSERT_TRUE(match.PassUntil([&] { return !codes.empty(); }, 5.0f));
    // The order matters: phone 1 keeps the room alive until phones 2 and 3 are inside, and only
    // then goes as well.
    match.Kill(0);
    ASSERT_TRUE(enter(2) && enter(3));
    match.Kill(1);
    // No start is requested for the newcomers; they have to get going by themselves.
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(3) == State::VIEW_RESULT; }, 200.0f));
    EXPECT_EQ(match.Standing(2), match.Standing(3));
    // The first 200 answers phone 0's start. The 400 is a request that the server refused, and the
    // newcomers must not get stuck on it: two more requests succeed after it.
    EXPECT_EQ(codes, (std::vector<int32_t>{200, 400, 200, 200}));
}

// Whatever the master sends in a text that can't be right is dropped whole.
TEST(Match, MessagesThatCantBeReadChangeNothing) {
    MatchWorld match(3);
    ASSERT_TRUE(match.EnterLobby());
    // Here the sender is the master and the target is everyone, himself included, so a phone can't
    // turn the messages down for their sender. Only the text can give them away.
    auto babble = [&] {
        for (Key key : EnumValues<Key>()) {
            if (key == Key::GAME_START_READY || key == Key::ALL_ERROR_GAME_START) continue;  // need no text
            // Nothing at all, a separator alone, letters for numbers, missing parts, a number too
            // large for 32 bits, and a list with a gap in it.
            for (const char* text : {"", "_", "x_y_z", "1_", "99999999999_1_1", "0_1,,2_3"})
                Send(match, match.Master(), key, text, RealtimeTarget::ALL);
        }
        match.world().Pass(0.2f);
    };
    babble();
    ASSERT_TRUE(match.Start());
    // Repeated in a game and after one, when other messages are expected than in the lobby.
    for (State state : {State::START_GAME, State::END_MINI_GAME}) {
        ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == state; }, 60.0f));
        babble();
    }
    EXPECT_TRUE(AllHaveResults(match));
}

TEST(Match, ALifeThatCantBeSpentStopsNobodyElse) {
    MatchWorld match(3);
    ASSERT_TRUE(match.EnterLobby());
    // Cut after the lobby and before the start, so phone 2 is counted as a player but can't reach
    // the server when its life is due.
    match.served.line(2).SetConnected(false);
    ASSERT_TRUE(match.Start());
    // The others must get into the game within 20 seconds instead of waiting for phone 2.
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(0) == State::START_GAME; }, 20.0f));
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(0) == State::VIEW_RESULT; }, 120.0f));
    EXPECT_EQ(match.StateOf(1), State::VIEW_RESULT);
    EXPECT_EQ(match.Standing(0), match.Standing(1));
    // The text says that the game couldn't be started and that the player returns to the menu.
    EXPECT_EQ(match.Dialog(2), "ゲームの開始に失敗しました。\nメニューに戻ります。");
}

// Through logo, title and the dialog that offers it, as a player does.
TEST(Match, AfterARestartTheGameOffersTheWayBack) {
    // Turns of six seconds keep the match going long enough for a phone to restart and come back.
    MatchWorld match({.phones = 4, .turnSeconds = 6.0f});
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(2) == State::START_GAME; }, 30.0f));
    match.Kill(2);
    match.world().Pass(1.0f);
    match.served.Restart(2);
    // The restart alone shows nothing yet; Begin sends the phone through logo and title like any
    // start of the game.
    match.world().Do([] { Begin(); }, 2);
    ASSERT_TRUE(match.PassUntil([&] { return match.world().Find("BootTitle", 2) != nullptr; }, 10.0f));
    match.KnowGames(2);
    // Every look taps the screen once, as it isn't known when the title will take a tap. It stops
    // as soon as the dialog is there.
    ASSERT_TRUE(match.PassUntil(
        [&] {
            match.world().Tap({375, 300}, 2);
            return match.world().Find("Dialog Return", 2) != nullptr;
        },
        20.0f));
    match.world().Pass(0.5f);
    Vec3 button;
    const auto* dialog = match.world().Find("Dialog Return", 2)->GetComponent<CommonDialog2>();
    // Finds where the button stands and taps that place, so the dialog is answered through a touch
    // and not by a direct call.
    match.world().Do([&] { button = dialog->GetButton("confirm")->transform().Position(); }, 2);
    match.world().TapPlace(button, 2);
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(2) == State::START_GAME; }, 40.0f));
    EXPECT_TRUE(AllHaveResults(match));
}

// Its records can be read, so it finds its match, and the match's end is written once there is room.
TEST(Match, APhoneWithAFullDiskComesBackIntoItsMatch) {
    MatchWorld match({.phones = 3, .turnSeconds = 6.0f});
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(2) == State::START_GAME; }, 30.0f));
    match.Kill(2);
    {
        // The limit on file size makes writing fail much as a full disk does, while reading still
        // works. It holds for the whole process, and so for the other phones too, until the end of
        // this block.
        Limit fullDisk(RLIMIT_FSIZE);
        match.Restart(2);
        ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(2) == State::START_GAME; }, 40.0f));
        EXPECT_TRUE(AllHaveResults(match));
    }
    // Gives the phone time to write the end of the match now that it can. The kill that follows
    // leaves only what has reached the disk.
    match.world().Pass(10.0f);
    match.Kill(2);
    match.served.Restart(2);
    match.world().Do(
        [] {
            const UserRecordCommonData& records = UserRecordCommonData::instance();
            // Exactly one match: the failed attempts to write have neither lost it nor added
            // another.
            EXPECT_EQ(records.GetGameModeRecordData(ConstantsType::GameMode::ONLINE)->m_playNum, 1);
        },
        2);
}

// Who left in the last game never came to this one, also for a phone that had just come back when he left.
TEST(Match, WhoComesBackKnowsWhoNeverCame) {
    MatchWorld match({.phones = 4, .turnSeconds = 6.0f});
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::START_GAME; }, 30.0f));
    // Asked now, since phone 2 can't tell its user id any more once it has been killed.
    const int32_t left = UserOf(match, 2);
    // Phone 1 goes and returns while phone 2 is still playing. So it has to learn of phone 2's
    // leaving after its own return, on top of what it was told when it came back.
    match.Kill(1);
    match.Restart(1);
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::START_GAME; }, 40.0f));
    match.Kill(2);
    // Phone 1 is still in START_GAME from the old game. Waiting for SET_GAME first makes sure that
    // the next START_GAME belongs to the new one.
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::SET_GAME; }, 60.0f));
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::START_GAME; }, 30.0f));
    // All who remain must agree that the missing player was gone before this game's time began.
    for (int phone : {0, 1, 3})
        match.world().Do(
            [&] {
                EXPECT_EQ(UserInfoList::instance().GetUserInfoData(left)->m_disconnectState,
                          UserInfoData::DisconnectState::BEFORE_TIME);
            },
            phone);
}

// The master hears at once that somebody begins the game and that he has gone.
TEST(Match, WhoHasLeftIsAwayWhateverHeSaidBefore) {
    MatchWorld match(3);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    bool isStalled = true;
    // Phone 0 stands still while the flag is set, and the others go on. What is sent to it piles
    // up and meets it all at once when it is let go.
    match.world().stepPhone = [&](Phone& phone) {
        if (!isStalled || &phone != &match.world().phone(0)) phone.Step();
    };
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::START_GAME; }, 30.0f));
    match.world().Pass(0.5f);
    // Half a second after phone 1 began the game, its line goes down. Both pieces of news are then
    // waiting for phone 0, the beginning before the leaving.
    match.world().Do([] { Realtime::instance().Disconnect(); }, 1);
    match.world().Pass(0.5f);
    match.Kill(1);
    isStalled = false;
    // If phone 0 went by the older message and still counted on phone 1, it would wait for
    // somebody who never answers, and phone 2 with it.
    EXPECT_TRUE(match.PassUntil([&] { return match.IsOver(0) && match.IsOver(2); }, 300.0f));
    EXPECT_EQ(match.StateOf(0), State::VIEW_RESULT);
    EXPECT_EQ(match.StateOf(2), State::VIEW_RESULT);
}

// Steps of a drag reach those who look on, once, and nobody outside a game. Nobody moves another's figure.
TEST(Match, OnlookersTeaseTheOthers) {
    struct Listener : MatchingLink::JammingListner {
        // Writes each call with all three coordinates into one string, so that a missing, repeated
        // or misplaced call shows in the comparison.
        void Note(const char* what, int32_t index, Vec3 pos) {
            heard +=
                what + ToText(index) + " " + ToText(pos.x) + " " + ToText(pos.y) + " " + ToText(pos.z) + ",";
        }
        void ReceiveJammingStart(int32_t index, Vec3 pos) override { Note("start ", index, pos); }
        void ReceiveJammingDrag(int32_t index, Vec3 pos) override { Note("drag ", index, pos); }
        void ReceiveJammingRelease(int32_t index, Vec3 pos) override { Note("release ", index, pos); }
        std::string heard;
    };
    MatchWorld match(2);
    Listener listeners[2];
    // The first phone sends a whole drag for each of four figures: its own is 0, the other
    // player's is 1, and -1 and 2 don't exist.
    auto tease = [&] {
        match.world().Do([] {
            MatchingLink* link = MatchingLink::Current();
            for (int32_t index : {-1, 0, 1, 2}) {
                link->SendJammingDragStart(index, {12.5f, -3.5f, 7.0f});
                link->SendJammingUpdateDrag(index, {13.5f, 0.4f});
                link->SendJammingDragRelease(index, {0.0f, 600.0f});
            }
        });
        match.world().Pass(0.2f);
    };
    ASSERT_TRUE(match.EnterLobby());
    // Phone 1's listener is registered twice on purpose. It must still hear each step once.
    for (int phone : {0, 1, 1})
        match.world().Do([&] { MatchingLink::Current()->EntoryJammingListner(&listeners[phone]); }, phone);
    // In the lobby there is no game to look on at, so nothing may arrive.
    tease();
    EXPECT_EQ(listeners[1].heard, "");
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == State::START_GAME; }, 20.0f));
    tease();
    // Only figure 0 comes through. Coordinates are rounded to whole numbers, halves to the even
    // side: 12.5 gives 12, 13.5 gives 14 and -3.5 gives -4. The height of 7 is dropped.
    EXPECT_EQ(listeners[1].heard, "start 0 12 -4 0,drag 0 14 0 0,release 0 0 600 0,");
    // The sender isn't told of his own drag.
    EXPECT_EQ(listeners[0].heard, "");
}

TEST(Match, BadWeatherLeavesNobodyStuck) {
    std::vector<uint64_t> seeds{5246};  // the master's line dies as he starts the match
    // Twelve more storms follow the one picked by hand, thirteen in all. The seeds are fixed, so
    // every run plays the same ones.
    for (uint64_t seed = 1; seed <= 12; ++seed) seeds.push_back(seed);
    for (const uint64_t seed : seeds) {
        StormReport report = PlayStorm(seed);
        // Nobody may be stuck or robbed, and the phones may not disagree. Seed and story are
        // printed so that a bad storm can be played again alone.
        EXPECT_TRUE(report.stuck == 0 && !report.disagree && report.robbed == 0) << "seed " << seed << "\n"
                                                                                 << report.story;
    }
}

TEST(Match, ADeveloperStartsRightAtAGame) {
    // The settings name the game and the grade, so there is no lobby and no start request.
    MatchWorld match({.phones = 1, .settings = {{"game", "TestGame2"}, {"grade", "CRAZY"}}});
    match.Open(0);
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(0) == State::START_GAME; }, 5.0f));
    match.world().Do([] {
        const BaseGameSceneController* game = BaseSceneController::GetGameSceneController();
        EXPECT_EQ(game->gameObject().scene()->Name(), "TestGame2");
        // One phone plays, but the game still has four seats; the other three are filled without
        // phones.
        EXPECT_EQ(game->GetUserIds().size(), 4u);
        EXPECT_EQ(game->m_debResultControllType, ConstantsType::GameResusltType::CRAZY);
        // The grade from the settings must also reach the scoring, where it doubles the points.
        EXPECT_EQ(game->m_crazyScoreRate, 2.0f);
    });
    EXPECT_TRUE(AllHaveResults(match));
}
