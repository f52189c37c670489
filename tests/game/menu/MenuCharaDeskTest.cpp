// The hosts' speech balloon: which line stands in it, and what taps and owners do to it.
#include <gtest/gtest.h>

#include "game/ui/MenuCharaDeskObject.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;

namespace {

using Who = SerifData::Who;

// Each test gets a fresh world with one desk in it. Calls to the desk go through world.Do, and the
// time between them is spent with Pass, Step or StepUntil, so a test decides how far a line has
// come before it acts.
class MenuCharaDesk : public testing::Test {
protected:
    MenuCharaDesk() : world("Game") {
        world.Do([&] {
            desk = Util::CreateObject<MenuCharaDeskObject>(SceneWorld::Current()->panel(), "Desk");
            desk->Init(MenuCharaDeskObject::PosType::RIGHT);
            desk->SetMessagePos({-100, 400});
        });
        balloon = desk->gameObject().FindBelow("Fukidashi");
        // The last label below the balloon is the one whose text the tests read.
        label = balloon->GetComponentsBelow<CommonLabel>().back();
    }
    void Say(std::vector<SerifData> lines) {
        world.Do([&] {
            desk->SetMessage(std::move(lines));
            desk->Show();
            desk->ShowMessage(0.3f);
        });
    }
    std::string Text() const { return label->GetText(); }
    // A balloon that is still growing or shrinking does not count as shown until its scale has
    // passed 0.9.
    bool IsShown() const { return balloon->transform().LocalScale().x > 0.9f; }
    // Waits for an exact text on a shown balloon. A line types itself, so Reads("なが") returns in
    // the middle of a longer line, and the test goes on from that moment.
    bool Reads(const std::string& text, float seconds = 5.0f) {
        return world.StepUntil([&] { return IsShown() && Text() == text; }, seconds);
    }
    void TapBalloon() {
        Vec2 at;
        world.Do([&] {
            Vec3 point = Scenes::FindObject("UI Root/Camera")
                             ->GetComponent<Camera>()
                             ->WorldToScreen(balloon->transform().Position());
            at = {point.x, point.y};
        });
        world.Tap(at);
    }

    SceneWorld world;
    MenuCharaDeskObject* desk = nullptr;
    GameObject* balloon = nullptr;
    CommonLabel* label = nullptr;
};

}  // namespace

TEST_F(MenuCharaDesk, LinesFollowEachOtherForEver) {
    Say({{Who::DIROVU, "いち"}, {Who::ZOVUVE, "に"}, {Who::BOTH, "さん"}});
    for (const char* text : {"いち", "に", "さん", "いち"}) {
        ASSERT_TRUE(Reads(text)) << text;
        // Counted from the moment the line is complete: still there at 1.9 s, gone at 2.5 s, and
        // nothing new at 4.1 s. The fourth round expects the first line again.
        world.Pass(1.9f);
        EXPECT_EQ(Text(), text);  // it can be read for two seconds
        world.Pass(0.6f);
        EXPECT_FALSE(IsShown());
        world.Pass(1.6f);
        EXPECT_FALSE(IsShown());  // and two seconds pass before the next
    }
    // A list of several lines starts over, so this flag stays false; a single line sets it.
    EXPECT_FALSE(desk->m_flggOneSerifEnd);
}

TEST_F(MenuCharaDesk, ATapSendsAwayWhatWasRead) {
    Say({{Who::DIROVU, "ながいながいせりふだぞ"}, {Who::DIROVU, "つぎ"}});
    ASSERT_TRUE(Reads("なが"));
    TapBalloon();  // too early
    ASSERT_TRUE(Reads("ながいながいせりふだぞ"));
    world.Pass(0.1f);
    TapBalloon();
    world.Pass(0.4f);
    EXPECT_FALSE(IsShown());
    // The limit is shorter than usual: the tap must lead to the next line after the normal pause,
    // not after the first line's full reading time.
    EXPECT_TRUE(Reads("つぎ", 2.5f));
}

TEST_F(MenuCharaDesk, TheOnlyLineStays) {
    Say({{Who::ZOVUVE, "ひとつだけ"}});
    ASSERT_TRUE(Reads("ひと"));
    EXPECT_FALSE(desk->m_flggOneSerifEnd);
    world.Pass(5.0f);
    EXPECT_TRUE(desk->m_flggOneSerifEnd);
    TapBalloon();
    world.Pass(1.0f);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Text(), "ひとつだけ");
    // A new message takes the flag back at once, before its balloon is shown.
    world.Do([&] { desk->SetMessage(Who::DIROVU, "もうひとつ"); });
    EXPECT_FALSE(desk->m_flggOneSerifEnd);
    world.Do([&] { desk->ShowMessage(0.3f); });
    // Five steps leave the balloon partly grown. SkipMessage must then finish everything in one
    // call, because flag, scale and text are checked without another step.
    world.Step(5);
    world.Do([&] { desk->SkipMessage(); });  // its balloon is still coming in
    EXPECT_TRUE(desk->m_flggOneSerifEnd);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Text(), "もうひとつ");
}

TEST_F(MenuCharaDesk, HidingEndsALineThatTypesItself) {
    Say({{Who::DIROVU, "ながいながいせりふだぞ"}, {Who::DIROVU, "つぎ"}});
    ASSERT_TRUE(Reads("なが"));
    world.Do([&] { desk->HideMessege(0.3f); });
    // Long enough for the rest of the line, its reading time and the pause, so a line that went on
    // behind the hidden balloon would leave its text here.
    world.Pass(8.0f);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Text(), "");
    world.Do([&] { desk->ShowMessage(0.3f); });
    EXPECT_TRUE(Reads("ながいながいせりふだぞ"));
    world.Do([&] { desk->Hide(); });
    world.Pass(1.0f);
    // Show brings back the desk alone; the balloon needs its own ShowMessage.
    world.Do([&] { desk->Show(); });
    world.Pass(3.0f);
    EXPECT_FALSE(IsShown());
}

// The wanted x is the speaker's x less the balloon's x, less another 90: 112 + 100 - 90 = 122 and
// 290 + 100 - 90 = 300. Two speakers, or none in particular, get the middle, (122 + 300) / 2 =
// 211.
TEST_F(MenuCharaDesk, TheArrowPointsToTheSpeaker) {
    // 430 x 200, its middle at (-100, 400): the hostess sits at (112, 153), the bear at (290, 200).
    struct {
        Who who;
        Vec3 arrow;
        float alpha;
    } cases[] = {{Who::DIROVU, {122, -80}, 1},
                 {Who::ZOVUVE, {300, -80}, 1},
                 {Who::BOTH, {211, -80}, 1},
                 {Who::NONE_CONT, {211, -80}, 1},
                 {Who::UNKNOWN, {0, 0}, 0}};
    // Found by its picture's name, and looked up once because the same sprite is moved and faded
    // for every case.
    auto* arrow = [&]() -> CommonSprite* {
        for (CommonSprite* sprite : balloon->GetComponentsBelow<CommonSprite>())
            if (sprite->GetSpName() == "fukidashi_arrow") return sprite;
        return nullptr;
    }();
    for (const auto& c : cases) {
        world.Do([&] { desk->SetMessage(c.who, "？"); });
        EXPECT_EQ(desk->GetMessageArrowPos(), c.arrow) << EnumName(c.who);
        EXPECT_EQ(arrow->GetAlpha(), c.alpha) << EnumName(c.who);
    }
    world.Do([&] {
        // The balloon's place is set before the message, so the new arrow is reckoned from it: 112
        // - 0 - 90 = 22, now at the upper edge.
        desk->SetMessagePos({0, 0});
        desk->SetMessage(Who::DIROVU, "？");
    });
    EXPECT_EQ(desk->GetMessageArrowPos(), Vec3(22, 80));  // she sits above it
}
