#include "game/social/FriendController.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/base/Text.h"
#include "game/core/ConstantsSceneName.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

namespace {

using Box = FriendOtherInfoScrollViewer::OtherUserObject;
struct Relation {
    int32_t state = 0, block = 0;
    bool operator==(const Relation&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Relation& relation) {
    return out << relation.state << "/" << relation.block;
}

class FriendControllerTest : public testing::Test {
protected:
    void Enter(int phone) { served.Enter(ConstantsSceneName::FRIEND, phone); }
    Box* Find(int phone) {
        const int32_t other = served.UserId(1 - phone);
        Box* found = nullptr;
        GameObject* page = world.Find("Dialog Friend", phone);
        if (!page) page = world.Find("Dialog Search", phone)->Parent()->Find("Dialog Friend");
        world.Do(
            [&] {
                for (Box* box : page->GetComponentsBelow<Box>(true))
                    if (box->ViewFriendData()->m_id == other) found = box;
            },
            phone);
        return found;
    }
    Relation OnScreen(int phone) {
        const Box* box = Find(phone);
        if (!box) return {};
        return {static_cast<int32_t>(box->ViewFriendData()->m_friendStatus),
                static_cast<int32_t>(box->ViewFriendData()->m_friendBlock)};
    }
    Relation OnServer(int phone) {
        services::Database db = served.Data();
        const int me = served.UserId(phone), other = served.UserId(1 - phone);
        auto read = [&](const char* column) {
            return static_cast<int32_t>(
                db.Number("SELECT " + std::string(column) + " FROM relations WHERE user = ? AND other = ?",
                          me, other)
                    .value_or(0));
        };
        return {read("state"), read("block")};
    }
    std::string Message(int phone) {
        GameObject* dialog = world.Find("Dialog Msg", phone);
        std::string text;
        if (dialog)
            world.Do([&] { text = dialog->GetComponent<CommonDialog2::WithButton>()->GetMessage(); }, phone);
        return text;
    }
    void Search(int phone) {
        std::string code;
        world.Do([&] { code = ToText(UserSaveData::instance().m_friendCode()); }, 1 - phone);
        ASSERT_TRUE(served.Tap("Button 検索", phone));
        ASSERT_TRUE(served.Tap("CommonInputObject", phone));
        world.Type(code, phone);
        ASSERT_TRUE(served.Tap("Button Search Id", phone));
    }
    void OpenCard(int phone) {
        Vec3 at;
        Box* box = Find(phone);
        ASSERT_TRUE(box);
        if (!box->gameObject().IsActive()) served.Tap("Tab Block", phone);
        world.Do([&] { at = box->transform().Position(); }, phone);
        world.Tap({375 + at.x * 667, 667 + at.y * 667}, phone);
        world.Pass(1.5f);
    }

    SocialWorld served{2};
    World& world = served.world;
};

enum How { SEARCH, WALL, WAITING };
struct Step {
    int phone;
    How how;  // the way to the card
    const char* button;
    const char* message;
    Relation self, other;  // on the server
    int32_t held = 0;      // the state that only the acting player's screen knows
};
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
        if (step.how == SEARCH) Search(step.phone);
        if (step.how == WALL) OpenCard(step.phone);
        ASSERT_TRUE(served.Tap(step.button, step.phone));
        EXPECT_EQ(Message(step.phone), step.message);
        ASSERT_TRUE(served.Tap("Dialog Msg", step.phone));
        EXPECT_EQ(OnServer(step.phone), step.self);
        EXPECT_EQ(OnServer(1 - step.phone), step.other);
        EXPECT_EQ(OnScreen(step.phone), (Relation{step.held ? step.held : step.self.state, step.self.block}));
        Enter(1 - step.phone);
        EXPECT_EQ(OnScreen(1 - step.phone), step.other);
    }
}

// Another phone is quicker: what the server answers counts, not what this one expects.
TEST_F(FriendControllerTest, AnAnswerThatCameMeanwhileHolds) {
    services::Database db = served.Data();
    const int me = served.UserId(0), other = served.UserId(1);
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
        if (one.before == 0) Search(0);
        if (one.before == 5) OpenCard(0);
        relate(one.meanwhile, one.otherMeanwhile);
        ASSERT_TRUE(served.Tap(one.button));
        EXPECT_EQ(Message(0), one.message);
        EXPECT_EQ(OnScreen(0).state, one.after);
    }
}

TEST_F(FriendControllerTest, ASearchWithoutAPlayerShowsNone) {
    served.Data().Run("DELETE FROM relations");
    Enter(0);
    Search(0);
    ASSERT_TRUE(served.Tap("ButtonClose"));
    served.onReply = [](const HttpRequest& request, HttpReply& reply) {
        const size_t at = reply.body.find("\"target_user\"");
        if (request.url.ends_with("friend/search") && at != std::string::npos) reply.body[at + 1] = 'x';
    };
    ASSERT_TRUE(served.Tap("Button Search Id"));
    EXPECT_EQ(Message(0), "エラーが発生しました。");
}
