// What waiting players see of each other, and that one clock starts them all.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "game/App.h"
#include "game/core/ConstantsType.h"
#include "game/match/lobby/MatchingLobbySeat.h"
#include "game/match/lobby/MatchingLobbySynchroTimer.h"
#include "game/match/lobby/MatchingViewer.h"
#include "game/net/RPCManager.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/Kigurumi.h"
#include "tests/harness/MatchWorld.h"

using namespace engine;
using namespace game;
using State = MatchWorld::State;

namespace {

// It lies below every time a clock can show, so it also serves as the starting value when the
// highest clock is searched for.
constexpr int HIDDEN = -1;

// The search runs in the current phone's scene, so this belongs inside Do. It gives null while
// that scene has no viewer.
GameObject* Viewer() { return Scenes::FindObject("UI Root/PanelDefault/MatchingViewer"); }

// "0:紙一重太郎 1:腰ぬけ丸": whose figure stands on which seat.
std::string Seen(World& world, int phone) {
    // Entries are "seat:name" with a space after each, the last one too, and expected strings must
    // have it as well. Stays empty while there is no viewer.
    std::string seen;
    world.Do(
        [&] {
            if (!Viewer()) return;
            int seat = 0;
            for (MatchingLobbySeat* one : Viewer()->GetComponentsBelow<MatchingLobbySeat>()) {
                // A seat without an active figure is left out but still counted. When the player
                // on seat 4 goes, "3:3 " is followed by "5:5 ".
                if (!one->gameObject().GetComponentsBelow<Kigurumi>().empty())  // active ones
                    seen += ToText(seat) + ":" +
                            one->gameObject()
                                .Find("RootName")
                                ->GetComponentsBelow<CommonLabel>()
                                .front()
                                ->GetText() +
                            " ";
                ++seat;
            }
        },
        phone);
    return seen;
}

// There is one colon for each taken seat, as long as no player's name contains one.
int Count(const std::string& seen) { return static_cast<int>(std::ranges::count(seen, ':')); }

// A phone that is switched off, has no viewer, or has its clock moved away gives HIDDEN, so
// callers can ask about any phone at any time.
int EggClock(MatchWorld& match, int phone) {
    int shown = HIDDEN;
    if (match.world().IsOn(phone))
        match.world().Do(
            [&] {
                if (!Viewer()) return;
                for (auto* clock : Viewer()->GetComponentsBelow<MatchingLobbySynchroTimer>()) {
                    // The clock waits below the screen while it isn't needed. Half of the height
                    // of 1334 is 667, so anything lower than -667 is past the bottom edge.
                    const bool isOut = clock->transform().LocalPosition().y < -667.0f;
                    if (isOut) continue;
                    shown = clock->gameObject().GetComponentsBelow<CommonNumberLabel>().front()->GetValue();
                }
            },
            phone);
    return shown;
}

// False as soon as two visible clocks differ by more than a second.
bool PassWithEqualClocks(MatchWorld& match, float seconds, const std::function<bool()>& until = {}) {
    // The condition is asked before each step of 0.1 seconds. The result is true both when it was
    // met and when time ran out, so a caller who needs the difference asks it once more
    // afterwards.
    for (float passed = 0.0f; passed < seconds && !(until && until()); passed += 0.1f) {
        match.world().Pass(0.1f);
        int lowest = INT32_MAX, highest = HIDDEN;
        std::string all;
        for (int phone = 0; phone < match.options.phones; ++phone) {
            const int clock = EggClock(match, phone);
            all += ToText(clock) + " ";
            // Hidden clocks take no part. With 12, 11 and HIDDEN the lowest is 11 and the highest
            // 12, which passes; 12 and 10 would fail.
            if (clock == HIDDEN) continue;
            lowest = std::min(lowest, clock);
            highest = std::max(highest, clock);
        }
        // Whole seconds are compared, and two phones may pass from one to the next at slightly
        // different moments, so a difference of one is allowed.
        if (highest == HIDDEN || highest - lowest <= 1) continue;
        ADD_FAILURE() << "clocks: " << all;
        return false;
    }
    return true;
}

bool Enter(MatchWorld& match, int phone) {
    match.Open(phone);
    return match.PassUntil([&] { return match.StateOf(phone) == State::WAIT_MATCHING; }, 20.0f);
}

}  // namespace

TEST(Lobby, EggsHatchAsPlayersComeAndOneClockStartsThemAll) {
    MatchWorld match(4);
    ASSERT_TRUE(Enter(match, 0));
    match.world().Pass(4.0f);
    EXPECT_EQ(Count(Seen(match.world(), 0)), 1);
    // One player alone has nobody to play with, so no clock runs for him.
    EXPECT_EQ(EggClock(match, 0), HIDDEN);

    ASSERT_TRUE(Enter(match, 1));
    ASSERT_TRUE(PassWithEqualClocks(match, 4.0f));
    EXPECT_EQ(Count(Seen(match.world(), 0)), 2);
    EXPECT_EQ(Seen(match.world(), 0), Seen(match.world(), 1));
    // The first player's wait alone must not have used up the clock. Four seconds after the second
    // came, at least 26 are left.
    EXPECT_GE(EggClock(match, 0), 26);

    // Who comes later sees the clock as it stands; who goes changes nothing of it.
    ASSERT_TRUE(PassWithEqualClocks(match, 8.0f));
    ASSERT_TRUE(Enter(match, 2));
    ASSERT_TRUE(PassWithEqualClocks(match, 4.0f));
    EXPECT_EQ(Count(Seen(match.world(), 0)), 3);
    const int before = EggClock(match, 0);
    ASSERT_TRUE(match.world().Tap("MenuCommonBackButton", 2));
    ASSERT_TRUE(PassWithEqualClocks(match, 2.0f));
    EXPECT_EQ(Count(Seen(match.world(), 0)), 2);
    // Three came and one went, and the time kept running down. A clock set anew by either would
    // show more than before.
    EXPECT_LT(EggClock(match, 0), before);

    // The phone has to be out of the lobby before it can enter a second time.
    ASSERT_TRUE(match.PassUntil([&] { return match.StateOf(2) == State::TO_MENU; }, 5.0f));
    ASSERT_TRUE(Enter(match, 2));
    ASSERT_TRUE(Enter(match, 3));
    match.world().Pass(0.2f);
    // With all four seats taken the clock must stand at 6 or less. The 0.2 seconds above let the
    // phones hear of the last player; those whose clock isn't visible are passed over.
    for (int phone = 0; phone < 4; ++phone)
        if (int clock = EggClock(match, phone); clock != HIDDEN) EXPECT_LE(clock, 6) << "phone " << phone;
    // This is asked at every step, so a dialog that comes up on the way fails the test too. It
    // stops at the first phone that isn't ready, and the phones after that one aren't looked at in
    // that step.
    auto isStarted = [&] {
        for (int phone = 0; phone < 4; ++phone) {
            EXPECT_EQ(match.Dialog(phone), "") << "phone " << phone;
            if (match.StateOf(phone) != State::SET_GAME) return false;
        }
        return true;
    };
    EXPECT_TRUE(PassWithEqualClocks(match, 15.0f, isStarted));
    // PassWithEqualClocks is also content when its 15 seconds run out, so the start itself is
    // checked here.
    EXPECT_TRUE(isStarted());
}

TEST(Lobby, TheWayBackStaysInTheWindowWhateverItsShape) {
    for (const Screen& shape : {Screen{750, 1334}, Screen{750, 1624}, Screen{1200, 900}}) {
        MatchWorld match(1);
        // The lobby is entered at a height of 1500, which none of the shapes has. Each of them is
        // therefore a real change of a page that is already laid out.
        match.world().Do([] { Phone::Current().Resize({750, 1500}); });
        ASSERT_TRUE(Enter(match, 0));
        match.world().Pass(2.0f);
        match.world().Do([&] { Phone::Current().Resize(shape); });
        match.world().Pass(1.0f);
        EXPECT_TRUE(match.world().Tap("MenuCommonBackButton")) << shape.width << "x" << shape.height;
        // Arriving in TO_MENU shows that the tap did reach the button's action.
        EXPECT_TRUE(match.PassUntil([&] { return match.StateOf(0) == State::TO_MENU; }, 5.0f));
    }
}

TEST(Lobby, TheNextMasterGoesOnWhereTheClockStood) {
    MatchWorld match(3);
    ASSERT_TRUE(match.EnterLobby());
    const int master = match.Master();
    ASSERT_TRUE(match.PassUntil([&] { return EggClock(match, master) == 12; }, 30.0f));
    match.Kill(master);
    // Master gives -1 while there is none, so both that and the old master have to be ruled out.
    ASSERT_TRUE(match.PassUntil([&] { return match.Master() != -1 && match.Master() != master; }, 30.0f));
    // Finding a new master takes a while, and that time must not be taken off the clock: it still
    // stands at 12, give or take one second.
    EXPECT_NEAR(EggClock(match, match.Master()), 12, 1);
    EXPECT_TRUE(PassWithEqualClocks(match, 3.0f));
    // Three seconds on, 12 has become 9, so the clock really runs again and doesn't just stand
    // where it was taken over.
    EXPECT_NEAR(EggClock(match, match.Master()), 9, 1);
    EXPECT_TRUE(match.PassUntil([&] { return match.StateOf(match.Master()) == State::SET_GAME; }, 20.0f));
}

namespace {

// What a master's phone could send instead of its clock.
class Liar : public RealtimeObserved {
public:
    // It reports under the stream name of the real clock, so the other phone takes its value for
    // the master's time. That value is all it writes.
    explicit Liar(float value) : m_value(value) {}

private:
    std::string_view StreamName() const override { return "MatchingLobbySynchroTimer"; }
    void OnRealtimeStream(RealtimeStream& stream) override { stream.Write(m_value); }
    float m_value;
};

}  // namespace

TEST(Lobby, AClockThatLiesStartsNothingForOthers) {
    MatchWorld match(2);
    ASSERT_TRUE(match.EnterLobby());
    match.world().Pass(3.0f);
    // With phones 0 and 1, one minus the master is the other one. The time shown is noted once, as
    // it must outlast the refused values unchanged.
    const int master = match.Master(), other = 1 - master, shown = EggClock(match, other);
    ASSERT_GT(shown, 20);
    // Zero has to come last. It is the one value that is accepted, and after it the other clock
    // shows 0, so a later round would no longer find the time noted above.
    for (float lie : {NAN, INFINITY, -1.0f, 31.0f, 0.0f}) {
        std::unique_ptr<Liar> liar;
        match.world().Do(
            [&] {
                // The real clocks are switched off so that they don't write the true time beside
                // the false one. In later rounds the search finds no active ones, and nothing is
                // left to do.
                for (auto* clock : Viewer()->GetComponentsBelow<MatchingLobbySynchroTimer>())
                    clock->gameObject().SetActive(false);
                liar = std::make_unique<Liar>(lie);
                Realtime::instance().Observe(*liar);
            },
            master);
        match.world().Pass(0.5f);
        // The liar was made and registered on the master's phone, so it is also destroyed there.
        match.world().Do([&] { liar.reset(); }, master);
        // NAN compares unequal to everything, so it expects the old time just as the infinite,
        // negative and too large values do.
        EXPECT_EQ(EggClock(match, other), lie == 0.0f ? 0 : shown) << lie;
    }
    // Even the accepted zero doesn't start the game for him: a clock at 0 isn't enough to leave
    // the lobby.
    EXPECT_EQ(match.StateOf(other), State::WAIT_MATCHING);
    EXPECT_EQ(match.Dialog(other), "");
}

namespace {

// A friends' lobby without the screens that lead to it.
class YardScene : public BaseSceneController {
protected:
    void OnAwake() override { StartRoutine(Enter()); }

private:
    Routine Enter() {
        using Connect = RealtimeConnectManager;
        // The viewer is there before the phone connects, so it can't miss players who come while
        // the room is being entered.
        auto* viewer = MatchingViewer::CreateObject(&GetUIPanel()->gameObject(), true);
        viewer->Init(ConstantsType::GameMode::FRIEND);
        Realtime::instance().SetLocalProperties(
            Connect::CreatePlayerCustomProperties(ConstantsType::GameMode::FRIEND));
        // This setting is what tells the phones apart. It becomes the nickname, which Seen reads
        // from the seats, and below it decides who makes the room.
        Realtime::instance().SetNickname(Phone::Current().Setting("player"));
        auto connect = RPCManager::instance().pcm;
        co_await connect->ConnectLobby("yard", {});
        // Phone 0 makes the room with ten places and the others join it by name, so phone 0 has to
        // go first.
        if (Phone::Current().Setting("player") == "0") {
            co_await connect->CreateRoom("yard", Connect::CreateRoomOption({}, 10), {});
        } else {
            co_await connect->JoinRoom("yard", {});
        }
        viewer->SetState(MatchingViewer::State::WAIT_MATCHING, 0.5f);
    }
};

// A phone knows the scene "Yard" if its options carry this list, which is why each phone gets it
// below.
constexpr SceneEntry YARD[] = {{"Yard", [](GameObject& root) { MakeScene<YardScene>(root); }}};

}  // namespace

TEST(Lobby, TenFriendsStandInOneYard) {
    auto options = [](int phone) {
        PhoneOptions one;
        one.settings["player"] = ToText(phone);
        one.scenes.push_back(YARD);
        return MakeOptions(std::move(one));
    };
    // The world begins with phone 0 and the others are added in order, so a phone's number equals
    // its "player" setting.
    ServedWorld served(options(0));
    for (int phone = 0; phone < 10; ++phone) {
        if (phone > 0) served.AddPhone(options(phone));
        served.LogIn(phone);
        served.world.Do([] { Scenes::Load("Yard"); }, phone);
        // One second between the phones lets them come in one after the other. The expected seats
        // depend on it: phone 3 has to sit on seat 3.
        served.world.Pass(1.0f);
    }
    served.world.Pass(4.0f);
    for (int phone = 0; phone < 10; ++phone)
        EXPECT_EQ(Seen(served.world, phone), "0:0 1:1 2:2 3:3 4:4 5:5 6:6 7:7 8:8 9:9 ") << "phone " << phone;

    served.Kill(4);
    // The room may keep a lost player for some time, hence up to 30 seconds.
    ASSERT_TRUE(served.world.StepUntil([&] { return Count(Seen(served.world, 0)) == 9; }, 30.0f));
    // Seat 4 stays empty, and nobody behind it moves up.
    EXPECT_EQ(Seen(served.world, 9), "0:0 1:1 2:2 3:3 5:5 6:6 7:7 8:8 9:9 ");

    // Another room doesn't begin with the last one's players.
    served.world.Do([] {
        auto* viewer = Viewer()->GetComponent<MatchingViewer>();
        // Both changes happen with no time passing, so Seen looks at the viewer before new figures
        // could arrive. Whatever it found would be left over from the last room.
        viewer->SetState(MatchingViewer::State::NONE, 0.0f);
        viewer->SetState(MatchingViewer::State::WAIT_MATCHING, 0.0f);
    });
    EXPECT_EQ(Seen(served.world, 0), "");
}
