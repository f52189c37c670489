/*
 * Plays friend requests, blocks, refusals and invitations on several phones that share one server,
 * and compares each phone's screen with the server's table. The fixture enters the friend scene,
 * finds another player's box and reads relations from both sides. The tests reach a card through
 * the search, the list or the page as it opens, tap a button and check the message before the
 * state. Tests that need a known start empty the relations table first, since a new player already
 * has requests waiting. The invitation test swaps in a device driver that records the opened link.
 */
#include "game/core/ConstantsText.h"
#include "game/social/FriendController.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "game/core/ConstantsSceneName.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

namespace {

using Box = FriendOtherInfoScrollViewer::OtherUserObject;
// Joins both numbers of one direction between two players, so that a single comparison covers
// them.
struct Relation {
    int32_t state = 0, block = 0;
    bool operator==(const Relation&) const = default;
};
// GoogleTest prints a failed comparison through this operator: state 10 with block 3 reads 10/3.
std::ostream& operator<<(std::ostream& out, const Relation& relation) {
    return out << relation.state << "/" << relation.block;
}

class FriendControllerTest : public testing::Test {
protected:
    explicit FriendControllerTest(int phones = 2) : served(phones) {}

    void Enter(int phone) { served.Enter(ConstantsSceneName::FRIEND, phone); }
    // Needs the friend scene to be open on that phone. The box returned may be inactive, as on a
    // tab that isn't shown, and OpenCard() relies on that to know when to change tabs.
    Box* Find(int phone, int otherPhone) {
        const int32_t other = served.UserId(otherPhone);
        Box* found = nullptr;
        GameObject* page = world.Find("Dialog Friend", phone);
        // With the search dialog open the page may not be found directly, so it is reached through
        // the parent both share.
        if (!page) page = world.Find("Dialog Search", phone)->Parent()->Find("Dialog Friend");
        world.Do(
            [&] {
                for (Box* box : page->GetComponentsBelow<Box>(true))
                    if (box->ViewFriendData()->m_id == other) found = box;
            },
            phone);
        return found;
    }
    Relation OnScreen(int phone, int other) {
        const Box* box = Find(phone, other);
        // No box gives 0/0, the same as a missing row in OnServer(), so strangers compare equal on
        // both sides.
        if (!box) return {};
        return {static_cast<int32_t>(box->ViewFriendData()->m_friendStatus),
                static_cast<int32_t>(box->ViewFriendData()->m_friendBlock)};
    }
    // Reads one direction only: the row of this phone's user about the other. The opposite row has
    // its own state and block, so callers ask twice with the phones exchanged.
    Relation OnServer(int phone, int otherPhone) {
        services::Database db = served.Data();
        const int me = served.UserId(phone), other = served.UserId(otherPhone);
        auto read = [&](const char* column) {
            return static_cast<int32_t>(
                db.Number("SELECT " + std::string(column) + " FROM relations WHERE user = ? AND other = ?",
                          me, other)
                    .value_or(0));
        };
        return {read("state"), read("block")};
    }
    std::string Message(int phone) {
        GameObject* dialog = world.Find("MessageDialog", phone);
        std::string text;
        if (dialog)
            world.Do([&] { text = dialog->GetComponent<CommonDialog2::WithButton>()->GetMessage(); }, phone);
        return text;
    }
    // The code is taken from the other phone's save data and typed on this one. A failed assertion
    // leaves only this helper, not the test that called it.
    void Search(int phone, int other) {
        std::string code;
        world.Do([&] { code = ToText(UserSaveData::instance().m_friendCode()); }, other);
        ASSERT_TRUE(served.Tap("Button 検索", phone));
        ASSERT_TRUE(served.Tap("CommonInputObject", phone));
        world.Type(code, phone);
        ASSERT_TRUE(served.Tap("Button Search Id", phone));
    }
    // Works for two phones, as the other one is 1 - phone. The place is read after the tab has
    // changed, because a box on a hidden tab can't be tapped, and the tap goes to that place
    // rather than to a name.
    void OpenCard(int phone) {
        Vec3 at;
        Box* box = Find(phone, 1 - phone);
        ASSERT_TRUE(box);
        if (!box->gameObject().IsActive()) served.Tap("Tab Block", phone);
        world.Do([&] { at = box->transform().Position(); }, phone);
        world.TapPlace(at, phone);
        world.Pass(1.5f);
    }

    SocialWorld served;
    // Refers into `served`, so it has to be declared after it.
    World& world = served.world;
};

// WAITING needs no tap at all: the buttons for a request can be reached as soon as the scene is
// entered.
enum How { SEARCH, WALL, WAITING };
struct Step {
    int phone;
    How how;  // the way to the card
    const char* button;
    const char* message;
    Relation self, other;  // on the server
    int32_t held = 0;      // the state that only the acting player's screen knows
};
// Each step starts from what the one before has left, so the order can't change. State 5 is the
// side that asked, 6 the side that was asked, and 10 means friends. The block adds 1 for one's own
// and 2 for the other's: when phone 1 blocks, the sides hold 1 and 2, when phone 0 follows both
// hold 3, and when phone 1 lifts its block they hold 2 and 1.
constexpr Step STEPS[] = {
    {0, SEARCH, "ButtonApply", "申請しました。", {5, 0}, {6, 0}},
    {1, WAITING, "ButtonHold", "保留しました。", {6, 0}, {5, 0}, 80},
    {0, WALL, "ButtonCancel", "取り消しました。", {0, 0}, {0, 0}},
    {1, SEARCH, "ButtonApply", "申請しました。", {5, 0}, {6, 0}},  // what was put off is forgotten
    {0, WAITING, "ButtonApply", "フレンドになりました。", {10, 0}, {10, 0}},
    {1, WALL, "ButtonBlock", "ブロックしました。", {10, 1}, {10, 2}},
    {0, WALL, "ButtonBlock", "ブロックしました。", {10, 3}, {10, 3}},
    {1, WALL, "ButtonBlock", "解除しました。", {10, 2}, {10, 1}},
    {0, WALL, "ButtonBlock", "解除しました。", {10, 0}, {10, 0}},
    {0, WALL, "ButtonCancel", "解除しました。", {0, 0}, {0, 0}},
};

}  // namespace

TEST_F(FriendControllerTest, TwoPlayersSeeWhatTheServerKnows) {
    served.Data().Run("DELETE FROM relations");  // neighbours ask every new player
    for (const Step& step : STEPS) {
        SCOPED_TRACE(std::to_string(&step - STEPS) + " " + step.button);
        Enter(step.phone);
        if (step.how == SEARCH) Search(step.phone, 1 - step.phone);
        if (step.how == WALL) OpenCard(step.phone);
        ASSERT_TRUE(served.Tap(step.button, step.phone));
        EXPECT_EQ(Message(step.phone), step.message);
        ASSERT_TRUE(served.Tap("MessageDialog", step.phone));
        EXPECT_EQ(OnServer(step.phone, 1 - step.phone), step.self);
        EXPECT_EQ(OnServer(1 - step.phone, step.phone), step.other);
        // Putting a request off leaves 6 on the server while the acting phone shows 80, so a held
        // state takes the place of the server's here.
        EXPECT_EQ(OnScreen(step.phone, 1 - step.phone),
                  (Relation{step.held ? step.held : step.self.state, step.self.block}));
        // The other phone enters the scene again before its screen is compared, as it took no part
        // in the step.
        Enter(1 - step.phone);
        EXPECT_EQ(OnScreen(1 - step.phone, step.phone), step.other);
    }
}

// Another phone is quicker: what the server answers counts, not what this one expects.
TEST_F(FriendControllerTest, AnAnswerThatCameMeanwhileHolds) {
    services::Database db = served.Data();
    const int me = served.UserId(0), other = served.UserId(1);
    // Writes both directions without a block. State 0 is stored as a row too, which has to count
    // like having none.
    auto relate = [&](int mine, int theirs) {
        constexpr auto SQL = "INSERT OR REPLACE INTO relations VALUES (?, ?, ?, 0)";
        db.Run(SQL, me, other, mine);
        db.Run(SQL, other, me, theirs);
    };
    struct Case {
        int before, otherBefore, meanwhile, otherMeanwhile;
        const char* button;
        const char* message;
        int after;
    };
    // In the second case phone 0 finds a stranger, the other then asks (6 and 5), and the tap on
    // apply makes them friends with 10, where a plain request would have given 5.
    constexpr Case CASES[] = {
        {5, 6, 10, 10, "ButtonCancel", "フレンドになりました。", 10},  // withdrawn too late
        {0, 0, 6, 5, "ButtonApply", "フレンドになりました。", 10},     // both have asked
        {6, 5, 0, 0, "ButtonApply", "申請しました。", 5},              // the other has thought better of it
    };
    for (const Case& one : CASES) {
        SCOPED_TRACE(one.button);
        db.Run("DELETE FROM relations");
        relate(one.before, one.otherBefore);
        Enter(0);
        if (one.before == 0) Search(0, 1);
        // A request that was received, state 6, needs no card to be opened, so neither line
        // applies to the third case.
        if (one.before == 5) OpenCard(0);
        // Has to come after the card is open and before the tap: the phone then acts on a relation
        // that no longer holds.
        relate(one.meanwhile, one.otherMeanwhile);
        ASSERT_TRUE(served.Tap(one.button));
        EXPECT_EQ(Message(0), one.message);
        EXPECT_EQ(OnScreen(0, 1).state, one.after);
    }
}

TEST_F(FriendControllerTest, ASearchWithoutAPlayerShowsNone) {
    served.Data().Run("DELETE FROM relations");
    Enter(0);
    Search(0, 1);
    // The first search found the player. Closing the card leaves the code in place, so the next
    // tap repeats the same search without typing.
    ASSERT_TRUE(served.Tap("ButtonClose"));
    served.onReply = [](const HttpRequest& request, HttpReply& reply) {
        const size_t at = reply.body.find("\"target_user\"");
        // The position is that of the opening quote, so the letter after it changes and the key
        // becomes "xarget_user". The reply keeps its length and stays valid JSON, but the player
        // can't be found under the expected key.
        if (request.url.ends_with("friend/search") && at != std::string::npos) reply.body[at + 1] = 'x';
    };
    ASSERT_TRUE(served.Tap("Button Search Id"));
    EXPECT_EQ(Message(0), "エラーが発生しました。");
}

// Three players ask at once, and each gets another answer.
class FourPlayersTest : public FriendControllerTest {
protected:
    FourPlayersTest() : FriendControllerTest(4) {}
};

TEST_F(FourPlayersTest, EverybodySeesTheAnswerHeGot) {
    served.Data().Run("DELETE FROM relations");
    for (int phone : {1, 2, 3}) {
        Enter(phone);
        Search(phone, 0);
        ASSERT_TRUE(served.Tap("ButtonApply", phone));
    }
    Enter(0);
    constexpr std::pair<const char*, const char*> ANSWERS[] = {{"ButtonApply", "フレンドになりました。"},
                                                               {"ButtonHold", "保留しました。"},
                                                               {"ButtonCancel", "削除しました。"}};
    for (const auto& [button, message] : ANSWERS) {
        // No card is chosen here: each answer goes to the request that is in front, and the next
        // one moves up afterwards. The arrays below expect them in the order of phones 1, 2 and 3.
        ASSERT_TRUE(served.Tap(button)) << button;
        // Deleting asks for confirmation before its message comes. The comparison is one of
        // pointers, which holds because `message` refers to the array's own element.
        if (message == ANSWERS[2].second) ASSERT_TRUE(served.Tap("ButtonOk"));
        EXPECT_EQ(Message(0), message);
        ASSERT_TRUE(served.Tap("MessageDialog"));
    }
    // Phone 2 still sees 5, as if its request were merely open: being put off is known to phone 0
    // alone.
    constexpr int32_t HELD = 80, STATES[] = {10, 5, 0}, OWN[] = {10, HELD, 0};  // of the others, and phone 0
    for (int phone : {1, 2, 3}) {
        SCOPED_TRACE(phone);
        Enter(phone);
        EXPECT_EQ(OnServer(phone, 0).state, STATES[phone - 1]);
        EXPECT_EQ(OnScreen(phone, 0).state, STATES[phone - 1]);
        // Phone 0 doesn't enter the scene again in this loop, which is why its 80 can still be
        // seen.
        EXPECT_EQ(OnScreen(0, phone).state, OWN[phone - 1]);
    }
}

TEST(FriendInvitation, NamesThePlayerAndTheWayToTheGame) {
    // Keeps the last link instead of opening it, and reports success to the game.
    struct Remember : DeviceDriver {
        std::string url;
        bool OpenUrl(const std::string& opened) override {
            url = opened;
            return true;
        }
    };
    // The second one is the player's own machine, where no friend gets the game.
    for (const std::string page :
         {"http://192.168.0.10:8480/pages/download", "http://127.0.0.1:8480/pages/download"}) {
        const auto driver = std::make_shared<Remember>();
        PhoneOptions options;
        options.settings["page.download"] = page;
        SocialWorld served(1, options);
        served.Data().Run("DELETE FROM relations");
        std::string line, twitter, mail;
        // The expected links are built from the phone's own name and friend code, so this has to
        // run on the phone.
        served.world.Do([&] {
            Device::instance().SetDriver(driver);
            const UserSaveData& user = UserSaveData::instance();
            std::string body = "ユーザ名は「" + user._m_name() + "」です\r\nID「" +
                               ToText(user.m_friendCode()) + "」で検索してね\r\n";
            if (page.find("127.") == std::string::npos)
                body += "\r\nインストールはこちらから！\r\n=>" + page + "\r\n";
            const std::string title = "ビビリ度測定アプリ「ズズベル」で遊ぼう！";
            // The whole text is escaped as one piece, line breaks included. For mail, title and
            // body are escaped apart, so that the "&body=" between them remains a separator.
            const std::string text = Util::EscapeDataString(title + "\n\n" + body);
            line = "/R/msg/text/?" + text;
            twitter = "/intent/tweet?text=" + text;
            mail =
                "mailto:?subject=" + Util::EscapeDataString(title) + "&body=" + Util::EscapeDataString(body);
        });
        served.Enter(ConstantsSceneName::FRIEND);
        ASSERT_TRUE(served.Tap("Button 招待"));
        for (const auto& [button, link] :
             {std::pair{"Button line", line}, {"Button twitter", twitter}, {"Button mail", mail}}) {
            ASSERT_TRUE(served.Tap(button)) << button;  // the dialog stays open
            // Compares the end of the link, which leaves the address of the service open.
            EXPECT_TRUE(driver->url.ends_with(link)) << driver->url;
        }
        ASSERT_TRUE(served.Tap("close"));
        // The button behind can be reached again once the dialog has closed.
        EXPECT_TRUE(served.Tap("Button 検索"));
    }
}
