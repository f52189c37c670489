/*
 * Runs the dialog that announces rewards and notes what it shows, one text with its picture names
 * for each time it comes up. RewardScreen builds the screen once, and its Announce() starts the
 * show, answers each dialog by a tap or by the skip flag and collects the texts. The cases share
 * one dialog, so each also checks that nothing is left over from the one before. A second test
 * reads the framed parts of an avatar set from the same dialog.
 */
#include "game/social/MenuGetRewardDialog.h"

#include <gtest/gtest.h>

#include "engine/AssetStore.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/social/CharengeScrollContainer.h"
#include "tests/harness/World.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace {

using Texts = std::vector<std::string>;
constexpr std::string_view GOGGLES = "アバター\n「おでこにゴーグル」\nを獲得しました。";
constexpr std::string_view CHEEKS = "アバター\n「ビンタのあと」\nを獲得しました。";

// The server's challenges and some more: 50 without a reward, 51 and 52 with rewards that don't exist.
struct RewardScreen {
    World world{{.resources = std::make_shared<AssetStore>(AssetStore::PackFolder())}};
    MenuGetRewardDialog* dialog = nullptr;
    int behind = 0;

    RewardScreen() {
        world.Do([&] {
            // The extra rows are added before the dialog exists, since it looks its rewards up by
            // challenge.
            gallery::ReadTables(R"({"id":50,"charenge_type":11,"param_1":3},)"
                                R"({"id":51,"charenge_type":11,"param_1":3,"reword_type":1,"reword_id":1},)"
                                R"({"id":52,"charenge_type":11,"param_1":3,"reword_type":2,"reword_id":1},)");

            auto* root = Util::CreateObject<UIRoot>(nullptr, "UI Root");
            auto* camera = Util::CreateObject<Camera>(&root->gameObject(), "Camera");
            camera->gameObject().AddComponent<EventCamera>();
            GameObject* panel = &Util::CreateObject<UIPanel>(&root->gameObject(), "Panel")->gameObject();
            auto* area = Util::CreateObject<HitBox>(panel, "Behind");
            // Covers the whole screen at a depth below the panel's other parts, so `behind` counts
            // just the touches that the dialog lets through.
            area->SetSize({750, 1334});
            area->gameObject().AddComponent<Widget>()->SetDepth(-1);
            TouchListener::Get(area->gameObject())->onClick = Bind([this] { ++behind; });
            dialog = Util::CreateObject<MenuGetRewardDialog>(panel, "Dialog", false);
            dialog->Init();
            dialog->SetDepth(10);
        });
    }

    // Runs Show() and taps whatever comes; after the first one, `skip` sets the flag instead. The text of
    // each, with the names of the pictures that are to be seen beside it.
    Texts Announce(std::vector<int32_t> ids, bool skip) {
        Texts seen;
        RoutineHandle show;
        world.Do([&] {
            // The routine runs on the panel above, not on the dialog: the dialog is hidden at the
            // end, and a routine ends with the object that runs it.
            show = dialog->gameObject().Parent()->GetComponent<UIPanel>()->StartRoutine(dialog->Show(ids));
        });
        // Twenty rounds are more than any case needs; the bound keeps a show that doesn't end from
        // hanging the test.
        for (int i = 0; i < 20 && show.IsRunning(); ++i) {
            world.Pass(0.8f);
            // Rounds in which the dialog isn't up are passed over, so a reward that isn't
            // announced leaves no text.
            if (!show.IsRunning() || !dialog->showFlg) continue;
            seen.push_back(dialog->GetLabel("REWARD_DIALOG_LABEL_2")->GetText() + Pictures());
            if (skip) {
                // The flag takes the place of the tap, and the remaining rewards are then left
                // out: 6, 4, 8 shows the text for 6 alone.
                dialog->flgSkip = true;
            } else {
                world.Tap({375 - 152, 667 - 35});  // the reward's picture takes no touch
            }
        }
        // Leaves time for the last dialog to go away before its object is checked.
        world.Pass(0.5f);
        EXPECT_FALSE(show.IsRunning());
        EXPECT_FALSE(dialog->gameObject().ActiveSelf());
        return seen;
    }
    // Lists the pictures in the order of the rows' components, with a bar before each. A part that
    // is worn twice appears twice, as the red cheeks do.
    std::string Pictures() {
        std::string names;
        for (auto* row : dialog->gameObject().GetComponentsBelow<CharengeScrollContainer>())
            for (auto* sprite : row->gameObject().GetComponentsBelow<CommonSprite>())
                names += "|" + sprite->GetSpName();
        return names;
    }
};

}  // namespace

TEST(MenuGetRewardDialog, AnnouncesEachRewardOnce) {
    const std::string board = "|avatar_display_board_1";
    const std::string goggles = std::string(GOGGLES) + board + "|goggles";
    const std::string cheeks = std::string(CHEEKS) + board + "|blush_red|blush_red";
    RewardScreen screen;
    std::string word;
    // The title's word comes from the table, so the expected text follows the data.
    screen.world.Do([&] { word = ServerTwoNameMstData::instance().GetData(121)->m_text; });
    const std::string title = "二つ名\n「" + word + "」\nを獲得しました。" + board + "|futatuna_icon";
    struct Case {
        std::vector<int32_t> ids;
        bool skip;
        Texts shown;
        std::string idsText;
    };
    // The order counts: the empty list expects the ids text of the case before it. An unknown
    // challenge such as 99 is dropped from the ids text, while 51, whose reward is unknown, stays
    // in it although nothing is shown.
    const Case cases[] = {
        {{4, 6}, false, {goggles, cheeks}, "4,6"},
        {{8}, false, {title}, "8"},
        {{4, 99}, false, {goggles}, "4"},           // an unknown challenge
        {{51, 52, 6}, false, {cheeks}, "51,52,6"},  // unknown rewards
        {{51}, false, {}, "51"},                    // nothing comes up, and nothing stays
        {{6, 4, 8}, true, {cheeks}, "6,4,8"},
        {{}, false, {}, "6,4,8"},   // as before
        {{50}, false, {""}, "50"},  // honour alone
        {{99}, false, {}, ""},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(screen.Announce(c.ids, c.skip), c.shown) << c.idsText;
        EXPECT_EQ(screen.dialog->IdsText(), c.idsText);
    }
    screen.world.Tap({375, 200});
    // Exactly one touch has come through in all: the one just made, and none of those that
    // answered a dialog.
    EXPECT_EQ(screen.behind, 1);
}

// Only what can still be got, each part as large as its share of the frame.
TEST(MenuGetRewardDialog, FramesAnAvatarSet) {
    RewardScreen screen;
    // Sets an avatar set and describes each part inside a blue frame by name, size and horizontal
    // scale.
    auto parts = [&](int32_t setId) {
        std::string text;
        screen.world.Do([&] {
            screen.dialog->SetAvatarSetData(ServerAvatarMstData::instance().GetAvatarSetDataFromId(setId));
            // Inactive sprites are searched as well, because the dialog itself may be hidden; a
            // part that is switched off is sorted out below by its own flag.
            for (auto* sprite : screen.dialog->gameObject().GetComponentsBelow<CommonSprite>(true)) {
                auto* frame = sprite->gameObject().Parent()->GetComponent<CommonSprite>();
                if (!frame || frame->GetSpName() != "waku_blue" || !sprite->gameObject().ActiveSelf())
                    continue;
                text += Format("{0} {1}x{2} {3}; ", sprite->GetSpName(), sprite->width(), sprite->height(),
                               sprite->transform().LocalScale().x);
            }
        });
        return text;
    };
    // The scale of -1 is the second cheek, mirrored from the first.
    const std::string pair = "blush_red 80x52 1; blush_red 80x52 -1; ", one = "goggles 160x66 1; ";
    EXPECT_EQ(parts(7005), pair);
    EXPECT_EQ(parts(8005), one);
    EXPECT_EQ(parts(7002), one);  // free
    EXPECT_EQ(parts(1), one);     // unknown
    // Asking for the first set again shows that the frames can go from one part back to two.
    EXPECT_EQ(parts(7005), pair);
}
