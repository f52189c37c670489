// A phone and a room server of different versions can't play together. Its player is told so, and finds his
// menu.
#include <gtest/gtest.h>

#include "engine/net/Realtime.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/menu/MenuController.h"
#include "game/record/FriendBattleSettingSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/ui/CommonDialog2.h"
#include "tests/harness/MatchWorld.h"

using namespace game;

namespace {

// Says in its first message that it speaks another protocol.
class OtherLink : public RealtimeLink {
public:
    // The wrapper owns the real link. Opening, closing, receiving and keeping alive pass straight
    // through, so what differs from an ordinary phone is a single byte.
    explicit OtherLink(std::unique_ptr<RealtimeLink> link) : m_link(std::move(link)) {}
    void Open() override { m_link->Open(); }
    void Send(std::string data, bool reliable) override {
        // std::exchange hands back the old flag: false for the first message and true from then
        // on, so just one message is altered. Raising data[1] needs a first message of at least
        // two bytes.
        if (!std::exchange(m_hasSpoken, true)) ++data[1];
        m_link->Send(std::move(data), reliable);
    }
    void Close() override { m_link->Close(); }
    std::vector<RealtimeLinkEvent> Receive() override { return m_link->Receive(); }
    void KeepAliveFor(std::optional<double> seconds) override { m_link->KeepAliveFor(seconds); }

private:
    std::unique_ptr<RealtimeLink> m_link;
    // This belongs to one link, not to the phone. The dialer makes a new OtherLink for each
    // connection, so a reconnect begins with an altered message again.
    bool m_hasSpoken = false;
};

// The dialer is set inside Do, so that it is this phone's Realtime that gets it. It takes effect
// when the phone dials, which is why the tests call this before a scene connects, or disconnect
// right after it.
void ChangeVersion(MatchWorld& match, int phone) {
    match.world().Do(
        [&] {
            Realtime::instance().SetDialer(
                [dial = match.served.roomNet.Dial("other")] { return std::make_unique<OtherLink>(dial()); });
        },
        phone);
}

// The dialog must be on screen already, as the result of Find is used at once. The button is
// looked up within its dialog and tapped by position, so a button of the same name elsewhere can't
// be hit instead.
void Press(MatchWorld& match, int phone, std::string_view dialog, std::string_view button) {
    match.world().Pass(0.6f);
    const auto* shown = match.world().Find(dialog, phone)->GetComponent<CommonDialog2>();
    Vec3 place;
    match.world().Do([&] { place = shown->GetButton(button)->transform().Position(); }, phone);
    match.world().TapPlace(place, phone);
}

// A failed ASSERT leaves this helper but not the test that called it. The text is compared by its
// beginning, so more may follow it in the dialog.
void ExpectTheWayToTheMenu(MatchWorld& match, int phone, std::string_view text) {
    ASSERT_TRUE(match.PassUntil([&] { return match.Dialog(phone).starts_with(text); }, 20.0f))
        << match.Dialog(phone);
    Press(match, phone, "Dialog ConnectError", "quit");
    const auto isThere = [] { return BaseSceneController::GetSceneController<MenuController>() != nullptr; };
    EXPECT_TRUE(match.PassUntil([&] { return match.Ask<bool>(phone, false, isThere); }, 20.0f));
    // Nothing of it comes along.
    match.world().Pass(5.0f);
    EXPECT_EQ(match.Dialog(phone), "");
    // Five seconds give a late message time to show up. A request to update the app would be a
    // second dialog on top of the one just answered.
    EXPECT_EQ(match.world().Find("ForceUpdateAppDialog", phone), nullptr);
}

}  // namespace

TEST(OtherVersion, NoBattleButTheMenu) {
    for (std::string_view scene :
         {ConstantsSceneName::MATCHINGONLINE, ConstantsSceneName::MATCHINGPASSWORD}) {
        MatchWorld match(1);
        // The version changes before the scene loads, so that its very first connection is the odd
        // one.
        ChangeVersion(match, 0);
        match.world().Do([&] { Scenes::Load(std::string(scene)); });
        ExpectTheWayToTheMenu(match, 0, MatchingBaseController::ERROR_DIALOG_MESSAGE_OTHER_VERSION);
    }
}

// The server has been exchanged while he chose a room, or set one up.
TEST(OtherVersion, PagesStayQuietUntilTheirPlayerGoesOn) {
    // The first round stops at the search page, the second goes on to the first page of making a
    // room.
    for (bool makesRoom : {false, true}) {
        MatchWorld match(1);
        match.world().Do([] {
            using SaveType = FriendBattleSettingSaveData::SaveType;
            FriendBattleSettingSaveData& saved = FriendBattleSettingSaveData::instance();
            saved.SetParam(SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX,
                           static_cast<int32_t>(ConstantsType::GameSelectType::RANDOM), false);
            // The last argument is true just for the last call, and that stores all values set so
            // far. The page then starts with this password, and nobody has to type it.
            saved.SetParam(SaveType::PASSWORD, "ひみつ", true);
            Scenes::Load(std::string(ConstantsSceneName::MATCHINGPASSWORD));
        });
        ASSERT_TRUE(match.PassUntil([&] { return match.world().Find("Button Search") != nullptr; }, 20.0f));
        if (makesRoom) {
            match.world().Pass(1.0f);
            ASSERT_TRUE(match.world().Tap("Button Search"));
            match.world().Pass(3.0f);
            // Nobody has made this room, so the search ends with the message that there is none
            // yet. Tapping the middle of the 750 by 1334 screen, {375, 667}, closes it and leads
            // to the mode page.
            ASSERT_NE(match.Dialog(0).find("まだありません"), std::string::npos);
            match.world().Tap({375, 667});
            match.world().Pass(3.0f);
            ASSERT_TRUE(match.world().Tap("Button Ok"));  // the mode
            match.world().Pass(3.0f);
        }
        ChangeVersion(match, 0);
        // The dialer comes first and the disconnect second. The other way round, the page could
        // reconnect with its own version before the change.
        match.world().Do([] { Realtime::instance().Disconnect(); });
        match.world().Pass(10.0f);
        // Ten seconds without a connection must not bring up a dialog. It is the tap below that
        // makes the page need the server, and then the message is due.
        EXPECT_EQ(match.Dialog(0), "");
        EXPECT_TRUE(match.world().Tap(makesRoom ? "Button Ok" : "Button Search"));
        ExpectTheWayToTheMenu(match, 0, MatchingBaseController::ERROR_DIALOG_MESSAGE_OTHER_VERSION);
    }
}

TEST(OtherVersion, AnInterruptedMatchIsOver) {
    MatchWorld match({.phones = 2, .turnSeconds = 6.0f});
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(1) == MatchWorld::State::START_GAME; }, 30.0f));
    match.Kill(1);
    match.served.Restart(1);
    // The restarted phone gets its dialer before Begin runs the app, so no connection of the new
    // run can slip through with the right version.
    ChangeVersion(match, 1);
    match.world().Do([] { Begin(); }, 1);
    ASSERT_TRUE(match.served.WaitForTitle(1));
    match.served.TapTitle(1);
    ASSERT_TRUE(match.PassUntil([&] { return match.world().Find("Dialog Return", 1) != nullptr; }, 20.0f));
    Press(match, 1, "Dialog Return", "confirm");
    // Here the player reads that his match has ended, not that versions differ as in the tests
    // above.
    ExpectTheWayToTheMenu(match, 1, MatchingBaseController::ERROR_DIALOG_MESSAGE_END_GAME);
    // With the flag down, the next start has no match to offer him again.
    match.world().Do([] { EXPECT_FALSE(ReturnSaveData::instance().m_flgReturn); }, 1);
}
