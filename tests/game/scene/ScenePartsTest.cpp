// What screens share: monitors, buttons that fly in, backgrounds, developers' overlays.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/draw/SpriteMask.h"
#include "game/backstage/scene/CommonSceneBg.h"
#include "game/scene/CommonDebugInfoDialog.h"
#include "game/scene/MenuCommonLeaveButton.h"
#include "game/scene/MenuCommonMenuButton.h"
#include "game/scene/MenuCommonRematchButton.h"
#include "game/scene/MenuCommonStartButton.h"
#include "game/scene/MenuMonitorObject.h"
#include "game/scene/SceneDialogs.h"
#include "game/scene/TellAddress.h"
#include "tests/game/scene/SceneWorld.h"

using namespace engine;
using namespace game;

// Opening an address fails here, so the device calls onNotOpened and TellAddress shows a message
// instead. A web address is told whole; of a mail address only the part between "mailto:" and "?"
// may be read, without subject and body.
TEST(SceneParts, WithoutABrowserThePlayerLearnsTheAddress) {
    struct {
        const char *wished, *told;
    } cases[] = {{"https://bell.example/pages/help", "https://bell.example/pages/help"},
                 {"mailto:help@bell.example?subject=a&body=secret", "help@bell.example"}};
    SceneWorld world("Room");
    world.Do([] { Device::instance().onNotOpened = Bind(&TellAddress); });
    for (const auto& c : cases) {
        world.Do([&] { Device::instance().OpenUrl(c.wished); });
        world.Pass(1.0f);
        ASSERT_NE(world.Find("MessageDialog"), nullptr);
        const std::string text = world.Find("MessageDialog")->GetComponent<CommonDialog2>()->GetMessage();
        EXPECT_TRUE(text.ends_with(c.told)) << text;
        // A tap away from the text closes the message, and it must be gone before the next address
        // is tried.
        world.Tap({375, 100});
        world.Pass(1.0f);
        EXPECT_EQ(world.Find("MessageDialog"), nullptr);
    }
}

// The clip is the window and 2 units more each way: 1000 gives 1002. A height of 300 is raised to
// 476, hence 478. The earth lies 100 above the lower edge: 100 - 1000 / 2 = -400, 100 - 476 / 2 =
// -138, and for 901 the half is cut to 450, which gives -350.
TEST(SceneParts, TheFrameMonitorFitsItsWindow) {
    struct {
        Screen screen;
        int height;
        Vec2 clip;
        float earth;
    } cases[] = {{{750, 1334}, 1000, {752, 1002}, -400},
                 {{750, 1334}, 300, {752, 478}, -138},
                 {{1536, 2048}, 901, {1002, 903}, -350},
                 {{2000, 2000}, 1000, {1002, 1002}, -400}};  // no wider than the frame
    for (const auto& c : cases) {
        SceneWorld world("Game", c.screen);
        world.Do([&] {
            auto* monitor =
                Util::CreateObject<UISceneFrameMonitor>(SceneWorld::Current()->panel(), "Monitor");
            monitor->Init();
            monitor->SetMonitorHeight(c.height);
            EXPECT_EQ(monitor->PanelOnSpace()->ClipSize(), c.clip) << c.height;
            EXPECT_EQ(monitor->gameObject().Find("Root Earth/Earth")->transform().LocalPosition().y, c.earth);
            EXPECT_EQ(monitor->SetSortingOrder(0), 62);
            // The answer lies past the depth that was given, so a caller can go on from there with
            // what is to lie above.
            EXPECT_EQ(monitor->SetDepth(5), 8);
        });
        world.Pass(60.0f);  // its rings go round
        int rings = 0;
        world.Do([&] {
            GameObject* root = SceneWorld::Current()->panel()->Find("Monitor/Root Earth/Root Ring");
            for (GameObject* ring : root->Children()) rings += ring->IsActive();
        });
        // After a minute rings must be on their way, yet their number must stay bounded: rings
        // that are through may not pile up.
        EXPECT_GE(rings, 2);
        EXPECT_LT(rings, 15);
    }
}

TEST(SceneParts, LoudspeakersStartStopAndSpin) {
    SceneWorld world("Game");
    MenuMonitorObject* monitor = nullptr;
    GameObject* wheel = nullptr;
    world.Do([&] {
        monitor = Util::CreateObject<MenuMonitorObject>(SceneWorld::Current()->panel(), "Monitor");
        monitor->Init();
        EXPECT_EQ(monitor->SetDepth(0), 28);
        EXPECT_EQ(monitor->SetPanelDepth(3), 6);
        wheel = monitor->gameObject().FindBelow("Parts2Rot");
    });
    // Compares the wheel's angle before and after 0.7 seconds. The helper lets time pass itself,
    // so each call also moves the animation on.
    auto turned = [&] {
        const float before = wheel->transform().LocalAngles().z;
        world.Pass(0.7f);
        return wheel->transform().LocalAngles().z != before;
    };
    EXPECT_FALSE(turned());
    world.Do([&] {
        monitor->StartAnime();
        // Starting the animation is not enough to turn the wheel, and neither is a trigger without
        // a meaning; only the named trigger below sets it going.
        monitor->SetAnimeTrigger(static_cast<MenuMonitorObject::AnimeTrigger>(2));  // means nothing
    });
    EXPECT_FALSE(turned());
    world.Do([&] { monitor->SetAnimeTrigger(MenuMonitorObject::AnimeTrigger::SPEAKER_ROTATION_2); });
    EXPECT_TRUE(turned());
    world.Do([&] { monitor->StopAnime(); });
    EXPECT_FALSE(turned());
}

// Each button waits at one edge and comes to rest near the other. The back button goes from 375,
// the right edge of a view 750 wide, to -365, which is 10 inside the left edge. Its height follows
// from its own size: half of it plus the bottom margin, counted from -667, the lower edge.
TEST(SceneParts, ButtonsFlyInFromTheFarSide) {
    SceneWorld world("Game");
    // The button's type stands in no argument and can't be deduced, which is why the calls below
    // spell out operator().
    auto check = [&]<class Button>(float out, float in, int bottom) {
        SCOPED_TRACE(std::string(TypeName<Button>()));
        Button* button = nullptr;
        auto at = [&] { return button->transform().LocalPosition(); };
        world.Do([&] {
            button = CommonButtonBase::CreateObject<Button>(SceneWorld::Current()->panel());
            button->Init();
            button->Show(750, 0.3f, 0.2f);
        });
        const float y = static_cast<float>(button->height() / 2 + bottom) - 667.0f;
        // Show() was given a delay of 0.2 seconds, so after 0.15 the button has not moved. After
        // 0.4 it is 0.2 into a flight of 0.3 and must be at neither end.
        world.Pass(0.15f);
        EXPECT_EQ(at(), Vec3(out, y));
        world.Pass(0.25f);
        EXPECT_NE(at().x, out);
        EXPECT_NE(at().x, in);
        // Hiding in mid-flight must win over the flight that is under way and bring the button
        // back to its start.
        world.Do([&] { button->Hide(750); });
        world.Pass(1.0f);
        EXPECT_EQ(at(), Vec3(out, y));
        world.Do([&] { button->Show(750, 0.3f, 0.0f); });
        world.Pass(0.4f);
        // The flight of 0.3 seconds is over, but the button is still squeezed from landing; only
        // later is its scale exactly 1 again.
        EXPECT_LT(button->transform().LocalScale().x, 1.0f);
        world.Pass(0.4f);
        EXPECT_EQ(at(), Vec3(in, y));
        EXPECT_EQ(button->transform().LocalScale(), Vec3(1, 1, 1));
        // The next type starts with an empty panel.
        world.Do([&] { button->gameObject().Destroy(); });
        world.Step();
    };
    check.operator()<MenuCommonBackButton>(375, -365, 20);
    check.operator()<MenuCommonLeaveButton>(375, -365, 20);
    check.operator()<MenuCommonMenuButton>(-407, 353, 20);
    check.operator()<MenuCommonRematchButton>(-375, 365, 5);
    check.operator()<MenuCommonStartButton>(-375, 365, 5);
}

TEST(SceneParts, ABackButtonIsPressedAndSpringsBack) {
    SceneWorld world("Game");
    int clicks = 0;
    MenuCommonBackButton* button = nullptr;
    world.Do([&] {
        button = CommonButtonBase::CreateObject<MenuCommonBackButton>(SceneWorld::Current()->panel());
        button->Init();
        button->SetClickAction(Bind([&] { ++clicks; }));
        button->Show(750, 0.3f, 0.0f, true);
    });
    // Counted from the screen's lower left corner: the button rests 10 from the left and 20 from
    // the bottom, the same margins as in the table of the flying buttons.
    const Vec2 middle{10.0f + static_cast<float>(button->width()) * 0.5f,
                      20.0f + static_cast<float>(button->height()) * 0.5f};
    // The press scales the background sprite, not the button's own transform, which the landing
    // uses.
    auto scale = [&] { return button->m_spBg->transform().LocalScale().x; };
    world.Pass(0.5f);
    world.Tap(middle);
    EXPECT_EQ(clicks, 0);  // it is still landing
    world.Pass(1.0f);
    world.phone().Finger(0, TouchPhase::BEGAN, middle);
    // The finger stays down to see the button grown to 1.1. The click is counted only after the
    // finger is lifted.
    world.Step(2);
    EXPECT_FLOAT_EQ(scale(), 1.1f);
    world.phone().Finger(0, TouchPhase::ENDED, middle);
    world.Pass(0.3f);
    EXPECT_EQ(clicks, 1);
    EXPECT_FLOAT_EQ(scale(), 1.0f);
}

// A star beyond 425 is put back to -425 at a new height. It is set to -50 first, which is outside
// the allowed 0 to 867, so a star that merely kept its height would be noticed.
TEST(SceneParts, StarsComeBackOnTheLeft) {
    SceneWorld world("Game");
    CommonSceneBg2* background = nullptr;
    world.Do([&] {
        background = Util::CreateObject<CommonSceneBg2>(SceneWorld::Current()->panel(), "Bg");
        background->Init({0, -200});
        EXPECT_EQ(background->SetDepth(0), 6 + 4 + 49);
    });
    GameObject* stars = background->gameObject().Find("Root Star");
    Transform& star = stars->Child(10)->transform();
    world.Do([&] { star.SetLocalPosition({425.5f, -50}); });
    world.Step();
    EXPECT_EQ(star.LocalPosition().x, -425.0f);
    EXPECT_GE(star.LocalPosition().y, 0.0f);
    EXPECT_LE(star.LocalPosition().y, 867.0f);
    // In the step that puts it back the star stands exactly at -425; from the next one on it
    // drifts to the right again.
    world.Step();
    EXPECT_GT(star.LocalPosition().x, -425.0f);
}

TEST(SceneParts, TheStripedBackgroundFades) {
    SceneWorld world("Game");
    CommonSceneBg* background = nullptr;
    world.Do([&] {
        background = Util::CreateObject<CommonSceneBg>(SceneWorld::Current()->panel(), "Bg");
        background->Init(CommonSceneBg::ColorType::BLUE);
        background->Hide(0.5f);
        // While it fades out the background still counts as shown. Only at the end does the flag
        // fall and the object become inactive.
        EXPECT_TRUE(background->isShow);
    });
    world.Pass(0.6f);
    EXPECT_FALSE(background->isShow);
    EXPECT_FALSE(background->gameObject().IsActive());
    world.Do([&] {
        // With no time to fade it is hidden at once, even if it was hidden already, and the Show()
        // after it must begin at alpha 0.
        background->Hide(0.0f);
        background->Show(0.5f);
        EXPECT_EQ(background->GetComponent<Widget>()->Alpha(), 0.0f);
    });
    world.Pass(0.6f);
    EXPECT_TRUE(background->isShow);
    EXPECT_EQ(background->GetComponent<Widget>()->Alpha(), 1.0f);
}

TEST(SceneParts, DevelopersReadTheirRows) {
    SceneWorld world("Game");
    world.Do([] {
        auto* dialog =
            Util::CreateObject<CommonDebugInfoDialog>(SceneWorld::Current()->panel(), "Dialog", false);
        dialog->Init(Order{2});
        EXPECT_EQ(dialog->GetText(), "");
        dialog->SetText("os", "Linux");
        dialog->SetText("ram", "much");
        // A key used again replaces its value and keeps its row, so "os" stays above "ram". The
        // text holds the values only, each with a line break after it.
        dialog->SetText("os", "Linux 6");
        EXPECT_EQ(dialog->GetText(), "Linux 6\nmuch\n");
        dialog->ClearText();
        EXPECT_EQ(dialog->GetText(), "");
    });
}

// Two want to speak at once, and one of them leaves before he is heard.
TEST(SceneParts, EveryMessageIsReadAndTheScreenIsClearAgain) {
    SceneWorld world("Game");
    Ref<SceneDialogs> dialogs;
    RoutineHandle first;
    world.Do([&] {
        dialogs = SceneDialogs::Create(*SceneWorld::Current()->GetUIPanel());
        // Both messages are started in the same frame, so the second has to wait for the first.
        first = SceneWorld::Current()->StartRoutine(dialogs->Tell("one"));
        SceneWorld::Current()->StartRoutine(dialogs->Tell("two", {500, 300}));
    });
    // Waits, reads and taps the message away so that the next can come. The dialog object stays
    // when it is closed, so its text counts only while it is active; otherwise the answer is
    // empty.
    auto read = [&] {
        std::string text;
        world.Pass(1.0f);
        world.Do([&] {
            if (dialogs->m_message->gameObject().ActiveSelf()) text = dialogs->m_message->GetMessage();
        });
        world.Tap("MessageDialog");
        return text;
    };
    EXPECT_TRUE(first.IsRunning());
    // Stopping the routine of the one who spoke doesn't take his message back: it is still read
    // first, and the second must not be stuck behind it.
    world.Do([&] { first.Stop(); });
    EXPECT_EQ(read(), "one");
    EXPECT_EQ(read(), "two");
    EXPECT_EQ(read(), "");
    world.Do([&] {
        // The veil that lies behind the messages must be clear again after the last one.
        EXPECT_EQ(SceneWorld::Current()->panel()->Find("Veil")->GetComponent<CommonSprite>()->GetAlpha(), 0);
    });
}
