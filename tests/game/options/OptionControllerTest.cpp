// The options: what they change acts at once and outlasts a restart, and whatever a row leads to, also on a
// line that fails, ends with a list that can be touched.
#include <gtest/gtest.h>

#include "engine/base/Digest.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/App.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/ConstantsSceneName.h"
#include "game/options/OptionController.h"
#include "game/options/OptionScrollViewer.h"
#include "game/record/OptionSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonDialog2.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

using SaveType = OptionSaveData::SaveType;

class OptionTest : public testing::Test {
protected:
    // The data folder belongs to the fixture, not to the ServedWorld, so it is still there after a
    // restart within a test. The screen's height decides whether there is room for a banner.
    PhoneOptions Options(int height = 1334) const {
        PhoneOptions options{.dataFolder = folder + "/phone"};
        options.screen.height = height;
        return MakeOptions(std::move(options));
    }
    void Open(ServedWorld& served) {
        served.LogIn();
        served.world.Do([] { Scenes::Load(ConstantsSceneName::OPTION); });
        served.world.Pass(1.0f);
    }
    static OptionController* Controller() {
        return BaseSceneController::GetSceneController<OptionController>();
    }
    // The PROFILE row stands for the whole list. Without an option scene there is no such row, and
    // the answer is false.
    static bool CanTouch(World& world) {
        GameObject* row = world.Find("OptionList/ObjScroll/PanelScroll/PROFILE");
        return row && row->GetComponent<HitBox>()->IsActiveAndEnabled();
    }

    TempFolder folder;
};

}  // namespace

TEST_F(OptionTest, SwitchesActAtOnceAndOutlastARestart) {
    ServedWorld served(Options());
    Open(served);
    served.world.Do([] { EXPECT_TRUE(SoundManager::instance().isBgmPlaying()); });
    ASSERT_TRUE(served.world.Tap("SOUND/ButtonOff"));
    served.world.Do([] { EXPECT_FALSE(SoundManager::instance().isBgmPlaying()); });
    ASSERT_TRUE(served.world.Tap("VIBRATION/ButtonOff"));
    ASSERT_TRUE(served.world.Tap("BGM/ArrowL"));
    // A short pause, so that the second tap counts as a tap of its own.
    served.world.Pass(0.2f);
    ASSERT_TRUE(served.world.Tap("BGM/ArrowL"));
    int32_t level = 0;
    served.world.Do([&] {
        level = *OptionSaveData::instance().GetParam(SaveType::BGM);
        // The volume is the level in fifths: level 3 would be 0.6.
        EXPECT_FLOAT_EQ(SoundManager::instance().GetVolumeScaleBGM(), static_cast<float>(level) / 5.0f);
    });

    // The app is killed, not closed, so the settings must have been written when they were
    // changed.
    served.Kill(0);
    served.Restart(0);
    served.world.Do([&] {
        OptionSaveData& saved = OptionSaveData::instance();
        EXPECT_FALSE(saved.GetFlag(SaveType::SOUND));
        EXPECT_FALSE(saved.GetFlag(SaveType::VIBRATION));
        EXPECT_EQ(saved.GetParam(SaveType::BGM), level);
    });
    // After the restart the player logs in and opens the scene again. Sound starts off here, so
    // switching it on has to bring back music and effects.
    Open(served);
    ASSERT_TRUE(served.world.Tap("SOUND/ButtonOn"));
    served.world.Do([] {
        EXPECT_TRUE(SoundManager::instance().isBgmPlaying());
        EXPECT_TRUE(SoundManager::instance().isSePlaying());
    });
}

TEST_F(OptionTest, TheListLeavesRoomForTheBanner) {
    struct {
        int screen;
        bool withAds;
        float list;
        bool hasBunner;
    } cases[] = {{1334, true, 1000, false},  {1433, true, 1099, false}, {1434, true, 1000, true},
                 {1434, false, 1100, false}, {1624, true, 1190, true},  {1624, false, 1290, false}};
    for (const auto& c : cases) {
        ServedWorld served(Options(c.screen));
        // Set before the scene opens, so that the list is laid out with it.
        served.world.Do([&] { OptionSaveData::instance().SetParam(SaveType::AD_VIEW, c.withAds, true); });
        Open(served);
        auto* list = served.world.Find("OptionList")->GetComponent<OptionScrollViewer>();
        served.world.Do([&] {
            EXPECT_EQ(list->PANEL_CLIP_REGION().height, c.list) << c.screen << " " << c.withAds;
            EXPECT_EQ(AdManagerZuzubell::instance().GetVisibleBunner(), c.hasBunner) << c.screen;
        });
    }
}

// Every row that opens something, with a server that fails its first call, and then again with one that
// answers.
TEST_F(OptionTest, EveryRowLeadsBackToAListThatReacts) {
    ServedWorld served(Options());
    Open(served);
    bool fails = false;
    served.onReply = [&](const HttpRequest&, HttpReply& reply) {
        if (fails) reply = {};
    };
    auto answer = [&] {
        // Answers one open dialog a call. Cancel is tried first, so a question is declined where
        // it can be; a dialog with none of these buttons gets a tap on itself.
        for (const char* name : {"MessageDialog", "DebugDialog", "InheritDialog", "InfoDialog"}) {
            GameObject* object = served.world.Find(name);
            auto* dialog = object ? object->GetComponent<BaseCommonDialog>() : nullptr;
            if (!dialog || !dialog->showFlg) continue;
            return served.world.Do([&] {
                for (const char* button : {"cancel", "confirm", "close"})
                    if (CommonButtonBase* found = dialog->GetButton(button)) return found->OnButtonClick();
                dialog->OnDialogClick(nullptr);
            });
        }
    };
    for (OptionId id : EnumValues<OptionId>()) {
        if (id == OptionId::PROFILE) continue;  // has a page of its own
        for (bool isBad : {true, false}) {
            fails = isBad;
            served.world.Do([&] { Controller()->OnActionExec(id); });
            served.world.Pass(0.5f);
            if (isBad) served.world.Pass(3.0f);
            // The line works again from here, so the wait below only has to clear away what the
            // failure left behind.
            fails = false;
            bool canTouch = false;
            // One dialog may lead to another, so it answers and waits in turns, up to 40 seconds,
            // until the list reacts.
            for (int second = 0; second < 40 && !canTouch; ++second) {
                answer();
                served.world.Pass(1.0f);
                canTouch = CanTouch(served.world);
            }
            EXPECT_TRUE(canTouch) << EnumName(id) << (isBad ? " failing" : "");
            // With a dead list the remaining rows would fail for the same reason.
            if (!canTouch) return;
        }
    }
    ASSERT_TRUE(served.world.Tap("MenuCommonBackButton"));
    EXPECT_TRUE(served.world.StepUntil([] { return Scenes::Active()->Name() == ConstantsSceneName::MENU; }));
}

// A name is typed in place, and the tap that ends it does nothing else; whatever the server refuses is as it
// was before.
TEST_F(OptionTest, TheProfileKeepsWhatTheServerTook) {
    constexpr std::string_view BACK = "PanelSystem/MenuCommonBackButton";
    ServedWorld served(Options());
    Open(served);
    bool fails = false;
    served.onReply = [&](const HttpRequest&, HttpReply& reply) {
        if (fails) reply = {};
    };
    auto tap = [&](std::string_view name, float seconds = 1.0f) {
        EXPECT_TRUE(served.world.Tap(name)) << name;
        served.world.Pass(seconds);
    };
    auto user = [] { return UserSaveData::instance().GetUserData(); };
    std::string name;
    int32_t food = 0;
    served.world.Do([&] {
        name = user()->_m_name;
        food = user()->m_foodId;
    });

    tap("PROFILE/OptionButtonBase", 2.0f);
    EXPECT_FALSE(CanTouch(served.world));
    served.world.Do([&] {
        // Puts another food straight into the player's record, as if chosen on the page, without
        // telling the server yet.
        auto picked = user();
        picked->m_foodId = food + 1;
        UserSaveData::instance().SetUserData(picked);
    });
    for (bool isBad : {true, false}) {
        tap("InputNameContainer/Ver2");
        tap("DialogChangeUserName/ok");
        if (isBad) served.world.Type("ひよこ丸");  // still in the field at the second try
        // This tap ends the typing and must not leave the page: the dialog's ok is still there for
        // the next tap.
        tap(BACK);
        fails = isBad;
        // A failing request needs much longer to give up, hence 30 seconds instead of 2.
        tap("DialogChangeUserName/ok", isBad ? 30.0f : 2.0f);
        served.world.Do([&] {
            // The refused name is taken back, but the food picked on the page stays, as it hasn't
            // been sent.
            EXPECT_EQ(user()->_m_name, isBad ? name : "ひよこ丸");
            EXPECT_EQ(user()->m_foodId, food + 1);
        });
        tap("MessageDialog");
    }
    fails = true;
    // Leaving the page sends the food. The server refuses it, so the food goes back to the old
    // one, while the name accepted earlier stays.
    tap(BACK, 30.0f);
    EXPECT_FALSE(CanTouch(served.world));  // until the message is read
    tap("MessageDialog");
    EXPECT_TRUE(CanTouch(served.world));
    served.world.Do([&] {
        EXPECT_EQ(user()->_m_name, "ひよこ丸");
        EXPECT_EQ(user()->m_foodId, food);
    });
}
