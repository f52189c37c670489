// Password rooms and rooms among friends, as players go through them: tap by tap, on phones of their own.
#include <gtest/gtest.h>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/match/rooms/MatchingFriendController.h"
#include "game/match/rooms/MatchingPasswordController.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/RPCManager.h"
#include "game/record/FriendBattleSettingSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/MatchWorld.h"

using namespace engine;
using namespace game;

namespace {

// The two kinds of rooms share everything but their scene and the pages on the way into a room.
// Those pages are in the two classes derived from this one.
template <class RoomScene>
class RoomWorld : public MatchWorld {
public:
    explicit RoomWorld(int phones) : MatchWorld(Options{.phones = phones}) {}

    void Open(int phone) {
        world().Do(
            [] {
                // Anything but the friends' controller opens the password scene, so a third kind
                // of room would need its own case here.
                Scenes::Load(std::is_same_v<RoomScene, MatchingFriendController>
                                 ? ConstantsSceneName::MATCHINGFRIEND
                                 : ConstantsSceneName::MATCHINGPASSWORD);
            },
            phone);
    }
    // Empty in other scenes.
    std::string At(int phone) {
        std::string state;
        world().Do(
            [&] {
                // States are handed on by name, so that the helpers can compare them without
                // knowing either controller's enum.
                if (auto* scene = BaseSceneController::GetSceneController<RoomScene>())
                    state = EnumName(scene->GetState());
            },
            phone);
        return state;
    }
    // A failure is recorded here, with the state and the dialog the phone was stuck in. The result
    // lets a chain of && stop at that page instead of running through all the later waits.
    bool Reach(int phone, std::string_view state, float seconds = 20.0f) {
        const bool reached = PassUntil([&] { return At(phone) == state; }, seconds);
        EXPECT_TRUE(reached) << "phone " << phone << " is in " << At(phone) << ", not in " << state << "; "
                             << Dialog(phone);
        return reached;
    }
    // As soon as it can be reached. Buttons don't count a second tap that comes too soon.
    bool Touch(int phone, std::string_view name) {
        world().Pass(0.6f);
        // Tap is tried again until it hits or five seconds are over. PassUntil ends with the first
        // success, so the button gets a single tap.
        const bool touched = PassUntil([&] { return world().Tap(name, phone); }, 5.0f);
        EXPECT_TRUE(touched) << "phone " << phone << " in " << At(phone) << " has no " << name;
        return touched;
    }
    bool Read(int phone, std::string_view text) {  // a message, and taps it away
        // Part of the message is enough, wherever it stands in the dialog.
        const bool isThere = PassUntil([&] { return Dialog(phone).find(text) != std::string::npos; }, 15.0f);
        EXPECT_TRUE(isThere) << "phone " << phone << " in " << At(phone) << " says " << Dialog(phone);
        // Half a second passes before the tap, as a dialog that has only just appeared may not
        // take it yet. The tap comes even if the text was wrong.
        world().Pass(0.5f);
        world().Tap({375, 667}, phone);
        return isThere;
    }
    // Fills in what the pages of making a room start with, so that a test can get through them
    // with "Button Ok" alone. It has to come before the scene is opened.
    void Choose(int phone, ConstantsType::GameSelectType games, int32_t players) {
        using SaveType = FriendBattleSettingSaveData::SaveType;
        world().Do(
            [&] {
                FriendBattleSettingSaveData& saved = FriendBattleSettingSaveData::instance();
                saved.SetParam(SaveType::MODE_SELECT_GAME_ROUND_LIST_INDEX, 0, false);
                saved.SetParam(SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX, static_cast<int32_t>(games),
                               false);
                // The list of player numbers begins with two: 2 players are index 0 and 10 players
                // index 8. This last call passes true and so stores all three values.
                saved.SetParam(SaveType::MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX, players - 2, true);
            },
            phone);
    }
    bool AllReach(std::string_view state, float seconds = 200.0f) {
        bool all = true;
        for (int phone = 0; phone < options.phones; ++phone)
            if (world().IsOn(phone)) all = Reach(phone, state, seconds) && all;
        return all;
    }
    // Plays from the full lobby to the results. All phones must be on, since the standings of all
    // are compared.
    bool PlayMatch() {
        world().Pass(1.0f);
        if (!RequestStart() || !AllReach("VIEW_RESULT")) return false;
        world().Pass(2.0f);
        for (int phone = 1; phone < options.phones; ++phone) EXPECT_EQ(Standing(phone), Standing(0));
        // Equal standings could also be equally empty, so the first one has to hold something.
        return !Standing(0).empty();
    }
    void Again(int phone) {
        world().Do(
            [] {
                auto* results = Scenes::FindObject("UI Root/PanelDefault/MatchingResultViewer")
                                    ->GetComponent<MatchingResultViewer>();
                // The wish for another match is set before the change to END, so that it is there
                // when the viewer ends.
                results->m_rematchi = true;
                results->ChangeState(MatchingResultViewer::State::END);
            },
            phone);
    }
    int32_t UserOf(int phone) {
        int32_t userId = -1;
        world().Do([&] { userId = UserSaveData::instance().m_id(); }, phone);
        return userId;
    }
    // This is the count as that phone knows it. Two phones can differ for a moment after somebody
    // has come or gone, so tests wait for the number or let some time pass.
    int PlayersIn(int phone) {
        int players = 0;
        world().Do([&] { players = static_cast<int>(Realtime::instance().Players().size()); }, phone);
        return players;
    }
};

class PasswordWorld : public RoomWorld<MatchingPasswordController> {
public:
    using RoomWorld::RoomWorld;

    // The password is stored before the scene opens, because the page shows the stored one. As
    // Open loads the scene anew, this works from any page, and also a second time.
    bool Search(int phone, const std::string& password) {
        using SaveType = FriendBattleSettingSaveData::SaveType;
        world().Do(
            [&] { FriendBattleSettingSaveData::instance().SetParam(SaveType::PASSWORD, password, true); },
            phone);
        Open(phone);
        return Reach(phone, "INPUT_PASS") && Touch(phone, "Button Search");
    }
    // The first step is the search, as players have it: a room can be made once the message says
    // that none exists. The two "Button Ok" are those of the mode page and of the confirmation.
    bool Make(int phone, const std::string& password) {
        return Search(phone, password) && Read(phone, "まだありません") &&
               Reach(phone, "CREATE_ROOM_SELECT_MODE") && Touch(phone, "Button Ok") &&
               Reach(phone, "CREATE_ROOM_CONFIRM") && Touch(phone, "Button Ok") &&
               Reach(phone, "WAIT_MATCHING");
    }
    bool Join(int phone, const std::string& password) {
        world().Pass(1.0f);  // until the lobby knows
        return Search(phone, password) && Read(phone, "見つかりました") &&
               Reach(phone, "CONFIRM_JOIN_ROOM") && Touch(phone, "Button Ok") &&
               Reach(phone, "WAIT_MATCHING");
    }
};

class FriendWorld : public RoomWorld<MatchingFriendController> {
public:
    using RoomWorld::RoomWorld;

    // Friendship takes a request from both sides, and the second one answers the first. With (0,
    // 1), phone 0 applies to the user of phone 1, then phone 1 to that of phone 0.
    void Befriend(int a, int b) {
        using Type = ConnectWebRequestObject::ConnectType;
        for (auto [from, to] : {std::pair(a, b), std::pair(b, a)}) {
            // The number comes from the other phone, so it is fetched before Do switches to the
            // one that sends.
            const int32_t target = UserOf(to);
            Ref<ConnectWebRequestObject> call;
            world().Do(
                [&] {
                    call = ConnectWebRequestObject::CreateObject();
                    call->Init(Type::FRIEND_APPLY);
                    call->SetTypeFormData({{"targetid", target}});
                    call->Connect(false, 0, 10.0f);
                },
                from);
            // Each request is finished before the next begins, so that the second finds the first
            // one already known to the server.
            world().StepUntil([&] { return call->isDone; }, 10.0f, from);
        }
    }
    // The player needs a friend beforehand, or the page shows a dialog instead of SELECT_ROOM.
    // "Button SelectAll" invites all of his friends at once.
    bool Make(int phone) {
        Open(phone);
        return Reach(phone, "SELECT_ROOM") && Touch(phone, "Button CreateRoom") &&
               Reach(phone, "CREATE_ROOM_SELECT_MODE") && Touch(phone, "Button Ok") &&
               Reach(phone, "CREATE_ROOM_SELECT_FRIEND") && Touch(phone, "Button SelectAll") &&
               Touch(phone, "Button Ok") && Reach(phone, "CREATE_ROOM_CONFIRM") &&
               Touch(phone, "Button Ok") && Reach(phone, "WAIT_MATCHING");
    }
    bool Join(int phone) {
        // As with passwords, the lobby needs a moment to know of the new room.
        world().Pass(1.0f);
        Open(phone);
        return Reach(phone, "SELECT_ROOM") && Touch(phone, "Button InRoom") &&
               Reach(phone, "CONFIRM_JOIN_ROOM") && Touch(phone, "Button Ok") &&
               Reach(phone, "WAIT_MATCHING");
    }
};

constexpr auto RANDOM = ConstantsType::GameSelectType::RANDOM;

}  // namespace

TEST(PasswordRoom, TenPlayersMeetPlayAndMeetAgain) {
    // Two players are the first entry of the list of numbers and ten the ninth.
    for (int players : {2, 10}) {
        PasswordWorld rooms(players);
        // The maker's settings count for the room, so nobody else has to choose.
        rooms.Choose(0, RANDOM, players);
        ASSERT_TRUE(rooms.Make(0, "ひみつ"));
        for (int phone = 1; phone < players; ++phone) ASSERT_TRUE(rooms.Join(phone, "ひみつ"));
        EXPECT_EQ(rooms.PlayersIn(0), players);
        ASSERT_TRUE(rooms.PlayMatch());
        for (int phone = 0; phone < players; ++phone) rooms.Again(phone);
        ASSERT_TRUE(rooms.AllReach("WAIT_MATCHING", 40.0f));
        // A phone can be waiting in the new room before it has heard of everybody there, so the
        // number gets a few seconds more.
        EXPECT_TRUE(rooms.PassUntil([&] { return rooms.PlayersIn(0) == players; }, 5.0f));
        ASSERT_TRUE(rooms.PlayMatch());
    }
}

TEST(FriendRoom, FriendsMeetPlayAndMeetAgain) {
    FriendWorld rooms(3);
    // Phones 1 and 2 are friends of phone 0 but not of each other, and still all three must meet
    // in his room.
    for (int phone : {1, 2}) rooms.Befriend(0, phone);
    rooms.Choose(0, RANDOM, 3);
    ASSERT_TRUE(rooms.Make(0));
    for (int phone : {1, 2}) ASSERT_TRUE(rooms.Join(phone));
    ASSERT_TRUE(rooms.PlayMatch());
    // The maker of the room is neither the first nor the last to go on, so the new room can't
    // depend on his being there first.
    for (int phone : {2, 0, 1}) rooms.Again(phone);
    ASSERT_TRUE(rooms.AllReach("WAIT_MATCHING", 40.0f));
    EXPECT_TRUE(rooms.PassUntil([&] { return rooms.PlayersIn(0) == 3; }, 5.0f));
    EXPECT_TRUE(rooms.PlayMatch());
}

// From the results' list: a card, a request, and what has come of it.
TEST(PasswordRoom, StrangersCanBecomeFriendsInTheResults) {
    PasswordWorld rooms(2);
    rooms.Choose(0, RANDOM, 2);
    ASSERT_TRUE(rooms.Make(0, "かな"));
    ASSERT_TRUE(rooms.Join(1, "かな"));
    ASSERT_TRUE(rooms.PlayMatch());
    // The card opens through the base controller, as both kinds of rooms share it. The same
    // "ButtonApply" applies, accepts or ends a friendship, depending on how the two stand.
    auto openCard = [&](int phone, int other) {
        const int32_t userId = rooms.UserOf(other);
        rooms.world().Do(
            [&] {
                auto* match = BaseSceneController::GetSceneController<MatchingBaseController>();
                match->StartRoutine(match->ShowUserInfoDialog(userId, {}));
            },
            phone);
        return rooms.Touch(phone, "ButtonApply");
    };
    // The first request waits for an answer. The second, from the other side, makes them friends,
    // and the third tap ends that again, as each message confirms.
    ASSERT_TRUE(openCard(0, 1));
    EXPECT_TRUE(rooms.Read(0, "申請しました。"));
    ASSERT_TRUE(openCard(1, 0));
    EXPECT_TRUE(rooms.Read(1, "フレンドになりました。"));
    rooms.world().Pass(1.0f);
    ASSERT_TRUE(openCard(1, 0));
    EXPECT_TRUE(rooms.Read(1, "解除しました。"));
}

// With every phone that a match has lost or that its player has closed.
TEST(PasswordRoom, WhoReturnsIsLetInAndAllMeetAgain) {
    PasswordWorld rooms(3);
    rooms.Choose(0, RANDOM, 3);
    ASSERT_TRUE(rooms.Make(0, "かえる"));
    for (int phone : {1, 2}) ASSERT_TRUE(rooms.Join(phone, "かえる"));
    rooms.world().Pass(1.0f);
    ASSERT_TRUE(rooms.RequestStart());
    // The phone is lost when the match is really under way, and not while it is being set up.
    ASSERT_TRUE(rooms.Reach(1, "START_GAME", 60.0f));
    rooms.Kill(1);
    rooms.world().Pass(2.0f);
    rooms.served.Restart(1);
    rooms.LogIn(1);
    // He opens the page for passwords but enters none: his match is still going on, and the page
    // has to bring him back into it.
    rooms.Open(1);
    ASSERT_TRUE(rooms.AllReach("VIEW_RESULT"));
    rooms.world().Pass(2.0f);
    // The phone that was away must arrive at the same standing as the one that stayed.
    for (int phone : {1, 2}) EXPECT_EQ(rooms.Standing(phone), rooms.Standing(0));

    rooms.Kill(2);  // the room's list has him for a while
    for (int phone : {1, 0}) rooms.Again(phone);
    ASSERT_TRUE(rooms.Reach(0, "WAIT_MATCHING", 40.0f));
    ASSERT_TRUE(rooms.Reach(1, "WAIT_MATCHING", 40.0f));
    // Both have to see two players, so the lost third one must be gone from the new room before it
    // starts.
    EXPECT_TRUE(rooms.PassUntil([&] { return rooms.PlayersIn(0) == 2 && rooms.PlayersIn(1) == 2; }, 5.0f));
    ASSERT_TRUE(rooms.RequestStart());
    EXPECT_TRUE(rooms.Reach(1, "START_GAME", 60.0f));
}

// The others play on, whenever somebody goes, and be it the one who has made the room.
TEST(FriendRoom, WhoeverLeavesTheOthersPlayOn) {
    // Each state is a moment at which the maker vanishes, from the lobby to the end of the match.
    // Each gets a world of its own, as the phone stays switched off.
    for (std::string_view state : {"WAIT_MATCHING", "SET_GAME", "START_GAME", "END_MINI_GAME", "END_GAME"}) {
        SCOPED_TRACE(state);
        FriendWorld rooms(3);
        for (int phone : {1, 2}) rooms.Befriend(0, phone);
        rooms.Choose(0, RANDOM, 3);
        ASSERT_TRUE(rooms.Make(0));
        for (int phone : {1, 2}) ASSERT_TRUE(rooms.Join(phone));
        rooms.world().Pass(1.0f);
        if (state != "WAIT_MATCHING") {
            ASSERT_TRUE(rooms.RequestStart());
            ASSERT_TRUE(rooms.Reach(0, state, 100.0f));
        }
        rooms.Kill(0);
        if (state == "WAIT_MATCHING") {
            ASSERT_TRUE(
                rooms.PassUntil([&] { return rooms.PlayersIn(1) == 2 && rooms.Master() > 0; }, 30.0f));
            ASSERT_TRUE(rooms.RequestStart());
        }
        // AllReach leaves out phones that are off, so it waits for 1 and 2 alone.
        ASSERT_TRUE(rooms.AllReach("VIEW_RESULT"));
        rooms.world().Pass(1.0f);
        EXPECT_FALSE(rooms.Standing(1).empty());
        EXPECT_EQ(rooms.Standing(1), rooms.Standing(2));
        for (int phone : {1, 2}) rooms.Again(phone);
        EXPECT_TRUE(rooms.AllReach("WAIT_MATCHING", 40.0f));
    }
}

// One is quick to want another match while somebody still sits in the old room.
TEST(FriendRoom, ARematchWaitsUntilTheOldRoomIsEmpty) {
    FriendWorld rooms(2);
    rooms.Befriend(0, 1);
    rooms.Choose(0, RANDOM, 2);
    ASSERT_TRUE(rooms.Make(0));
    ASSERT_TRUE(rooms.Join(1));
    ASSERT_TRUE(rooms.PlayMatch());
    // The first rematch goes the usual way, with both phones leaving. Only the second one meets an
    // old room that isn't empty.
    for (int phone : {0, 1}) rooms.Again(phone);
    ASSERT_TRUE(rooms.AllReach("WAIT_MATCHING", 40.0f));
    rooms.world().Pass(1.0f);
    ASSERT_TRUE(rooms.RequestStart());
    ASSERT_TRUE(rooms.Reach(1, "END_GAME", 100.0f));
    // Phone 1 loses its connection at the end of the match and can't leave the room properly, so
    // the server may still count him there.
    rooms.served.CutRooms(1, true);
    ASSERT_TRUE(rooms.Reach(0, "VIEW_RESULT", 60.0f));
    rooms.world().Pass(1.0f);
    rooms.Again(0);
    // Phone 0 must not wait for him forever: the new room has to be open within 40 seconds.
    EXPECT_TRUE(rooms.Reach(0, "WAIT_MATCHING", 40.0f));
}

namespace {

// As one who tells his friends the password in another app.
void BeAway(auto& rooms, int phone) {
    // Thirty seconds asleep are long enough for the phone to lose its room.
    rooms.world().Sleep(phone);
    rooms.world().Pass(30.0f);
    rooms.world().Wake(phone);
    // After waking, the page still shows its old state for a moment. It has to be seen leaving
    // WAIT_MATCHING first, or the next line would be content with that old state.
    EXPECT_TRUE(rooms.PassUntil([&] { return rooms.At(phone) != "WAIT_MATCHING"; }, 10.0f));
    EXPECT_TRUE(rooms.Reach(phone, "WAIT_MATCHING"));
    rooms.world().Pass(1.0f);
}

}  // namespace

TEST(PasswordRoom, WhoWasAwayIsInHisRoomAgain) {
    PasswordWorld rooms(3);
    rooms.Choose(0, RANDOM, 3);
    ASSERT_TRUE(rooms.Make(0, "るす"));
    // He is alone in the room, so nobody keeps it while he is away. The join that follows shows
    // that the same password leads to him again.
    BeAway(rooms, 0);
    ASSERT_TRUE(rooms.Join(1, "るす"));
    BeAway(rooms, 0);
    EXPECT_EQ(rooms.PlayersIn(0), 2);
    rooms.Kill(1);
    // With phone 1 gone and phone 0 asleep, nobody holds the room any more, and phone 2 can make
    // one with the same password.
    rooms.world().Sleep(0);
    rooms.world().Pass(30.0f);
    rooms.Choose(2, RANDOM, 2);
    ASSERT_TRUE(rooms.Make(2, "るす"));  // a friend has found nobody there
    // The maker of the first room comes back and finds the password taken by phone 2. He must join
    // that room instead of failing to make his own, and so they are two.
    BeAway(rooms, 0);
    EXPECT_EQ(rooms.PlayersIn(0), 2);
}

TEST(FriendRoom, WhoWasAwayIsInHisRoomAgain) {
    FriendWorld rooms(2);
    rooms.Befriend(0, 1);
    rooms.Choose(0, RANDOM, 2);
    ASSERT_TRUE(rooms.Make(0));
    BeAway(rooms, 0);
    ASSERT_TRUE(rooms.Join(1));
    // They are away one after the other, so that somebody is in the room all the time. That is the
    // other case than above, where the maker was alone.
    for (int phone : {0, 1}) BeAway(rooms, phone);
    EXPECT_EQ(rooms.PlayersIn(0), 2);
    EXPECT_TRUE(rooms.PlayMatch());
}

// Everybody was told that there is no such room yet.
TEST(PasswordRoom, TwoWhoMakeTheSameRoomMeetAndTheThirdIsToldWhyNot) {
    PasswordWorld rooms(3);
    for (int phone : {0, 1}) rooms.Choose(phone, RANDOM, 2);
    // Both come as far as the confirmation before either makes the room. That is what lets the
    // second one run into a room that wasn't there when he searched.
    for (int phone : {0, 1}) {
        ASSERT_TRUE(rooms.Search(phone, "おなじ") && rooms.Read(phone, "まだありません"));
        ASSERT_TRUE(rooms.Touch(phone, "Button Ok") && rooms.Reach(phone, "CREATE_ROOM_CONFIRM"));
    }
    ASSERT_TRUE(rooms.Touch(0, "Button Ok") && rooms.Reach(0, "WAIT_MATCHING"));
    ASSERT_TRUE(rooms.Touch(1, "Button Ok") && rooms.Read(1, "既に存在するため"));
    // He is led back to the password, which is still filled in, and a new search finds the room of
    // the first.
    ASSERT_TRUE(rooms.Reach(1, "INPUT_PASS") && rooms.Touch(1, "Button Search"));
    ASSERT_TRUE(rooms.Read(1, "見つかりました") && rooms.Reach(1, "CONFIRM_JOIN_ROOM"));

    // Phone 2 searches while one of the two places is free, so he is let through to the settings.
    // Phone 1 then takes that place, and the refusal comes at his "Button Ok".
    ASSERT_TRUE(rooms.Search(2, "おなじ") && rooms.Read(2, "見つかりました"));
    ASSERT_TRUE(rooms.Touch(1, "Button Ok") && rooms.Reach(1, "WAIT_MATCHING"));
    ASSERT_TRUE(rooms.Touch(2, "Button Ok") && rooms.Read(2, "満員の為"));
    ASSERT_TRUE(rooms.Reach(2, "INPUT_PASS") && rooms.Touch(2, "Button Search"));
    // Now the room is full at the search already, and he is told at once, without seeing the
    // settings.
    EXPECT_TRUE(rooms.Read(2, "満員の為"));
    EXPECT_TRUE(rooms.Reach(2, "INPUT_PASS"));
}

// Whoever steps back or stays away too long finds the page as it was.
TEST(PasswordRoom, EveryPageHasAWayBackAndOneOn) {
    PasswordWorld rooms(2);
    // With SELECT there is a page for the mini games between mode and confirmation, which RANDOM
    // would leave out.
    rooms.Choose(0, ConstantsType::GameSelectType::SELECT, 2);
    ASSERT_TRUE(rooms.Search(0, ""));
    EXPECT_TRUE(rooms.Read(0, "合言葉が入力されていません"));
    ASSERT_TRUE(rooms.Search(0, "みち"));
    ASSERT_TRUE(rooms.Read(0, "まだありません"));
    rooms.world().Sleep(0);
    // He is away for 90 seconds on the mode page, which needs no room yet. The loop below starts
    // from this page and fails if it is gone.
    rooms.world().Pass(90.0f);
    rooms.world().Wake(0);
    const std::vector<std::string> way = {"CREATE_ROOM_SELECT_MODE", "CREATE_ROOM_SELECT_MINIGAME",
                                          "CREATE_ROOM_CONFIRM"};
    // Each page is entered, left and entered again. For page 1 that is on to the mini games, back
    // to the mode and on once more, so page 2 starts from the mini games.
    for (size_t page = 1; page < way.size(); ++page) {
        ASSERT_TRUE(rooms.Touch(0, "Button Ok") && rooms.Reach(0, way[page]));
        ASSERT_TRUE(rooms.Touch(0, "Button Back") && rooms.Reach(0, way[page - 1]));
        ASSERT_TRUE(rooms.Touch(0, "Button Ok") && rooms.Reach(0, way[page]));
    }
    ASSERT_TRUE(rooms.Touch(0, "Button Ok") && rooms.Reach(0, "WAIT_MATCHING"));

    rooms.world().Pass(1.0f);
    ASSERT_TRUE(rooms.Search(1, "みち") && rooms.Read(1, "見つかりました"));
    ASSERT_TRUE(rooms.Reach(1, "CONFIRM_JOIN_ROOM"));
    rooms.Kill(0);  // its maker has gone while the other reads the settings
    // The server needs time to give up the lost maker and his room. The settings on the other
    // phone stay as they were and promise a room that has ended.
    rooms.world().Pass(30.0f);
    ASSERT_TRUE(rooms.Touch(1, "Button Ok") && rooms.Read(1, "部屋は終了しました"));
    ASSERT_TRUE(rooms.Reach(1, "INPUT_PASS") && rooms.Touch(1, "Button Back"));
    // At is empty once another controller is in charge, so this waits until he has left the
    // password scene. Which scene he has come to is checked below.
    EXPECT_TRUE(rooms.Reach(1, "", 20.0f));
    rooms.world().Do([] { EXPECT_EQ(Scenes::Active()->Name(), ConstantsSceneName::MENU); }, 1);
}

TEST(FriendRoom, WithoutFriendsTheOnlyWayIsToFindSome) {
    FriendWorld rooms(1);
    rooms.Open(0);
    // Without friends the dialog comes in place of the first page, so SELECT_ROOM can't be waited
    // for here.
    ASSERT_TRUE(rooms.PassUntil([&] { return rooms.world().Find("Dialog", 0) != nullptr; }, 10.0f));
    ASSERT_TRUE(rooms.Touch(0, "CommonButton2"));
    // The button must lead out of the friends' room scene, which an empty state shows.
    EXPECT_TRUE(rooms.Reach(0, "", 20.0f));
}

TEST(FriendBattleSetting, KeepsItsFormAndForgetsOldOnes) {
    MatchWorld match(1);
    match.world().Do([] {
        FriendBattleSettingSaveData& saved = FriendBattleSettingSaveData::instance();
        // Gives the bytes as they would be stored, so that two states of the settings can be
        // compared whole.
        auto body = [&] {
            ByteWriter w;
            saved.OnWrite(w);
            return w.Take();
        };
        // These are the settings before anything is set. Their stored form is fixed byte by byte,
        // so that a changed order, width or default is noticed before it meets data saved on
        // phones.
        EXPECT_EQ(ToHex(body()),
                  "060000000000000000640000000100000065000000010000006600000008000000670000000100000"
                  "0c800000000000000");
        using SaveType = FriendBattleSettingSaveData::SaveType;
        saved.SetParam(SaveType::PASSWORD, std::string("ひみつ"), false);
        // This call stores the password too, although that was set with false: storing takes the
        // whole object.
        saved.SetParam(SaveType::SELECT_MINIGAME_ID_LIST, std::vector<int32_t>{8, 99}, true);
        const Bytes changed = body();
        // Clear empties the object in memory, so whatever Load brings back must have been stored.
        saved.Clear();
        saved.Load();
        EXPECT_EQ(body(), changed);
        EXPECT_EQ(saved.GetPassword(), "ひみつ");
        ByteReader old(changed);
        // The bytes are good, but they come with another version, "4", so they must be dropped.
        // What is left has 49 bytes, the length of the first form above, without password and
        // list.
        saved.OnRead(old, "4");
        EXPECT_EQ(body().size(), 49u);
    });
}
