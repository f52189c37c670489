/*
 * Checks the realtime error dialog's two types, reconnect and confirm. The first test lets time
 * pass over a shown dialog and counts the callbacks, the second switches types and looks at the
 * visible button and the message. A dialog must have had Init before its callbacks are set and it
 * is shown.
 */
#include <gtest/gtest.h>

#include "engine/kernel/GameObject.h"
#include "game/net/dialogs/UIRealtimeErrorDialog.h"
#include "tests/harness/World.h"

using namespace game;
using Type = UIRealtimeErrorDialog::Type;

TEST(RealtimeErrorDialog, PressesReconnectOnceAndConfirmNever) {
    World world;
    Ref<UIRealtimeErrorDialog> dialog;
    int returned = 0, confirmed = 0;
    world.Do([&] {
        dialog = Util::CreateObject<UIRealtimeErrorDialog>(nullptr, "Dialog RealtimeError", false);
        dialog->Init();
        dialog->SetOnActionReconnect(Bind([&] { ++returned; }));
        dialog->SetOnActionConfirm(Bind([&] { ++confirmed; }));
        dialog->Show();
    });
    world.Pass(2.9f);
    EXPECT_EQ(returned, 0);
    // 2.9 + 0.2 = 3.1 seconds: the dialog presses its own button after three.
    world.Pass(0.2f);
    EXPECT_EQ(returned, 1);
    world.Pass(5.0f);
    EXPECT_EQ(returned, 1);
    // Showing it again starts a new countdown, which may press once more.
    world.Do([&] { dialog->Show(); });
    world.Pass(3.1f);
    EXPECT_EQ(returned, 2);
    world.Do([&] {
        dialog->ChangeType(Type::CONFIRM);
        dialog->Show();
    });
    world.Pass(5.0f);
    // Two returns from before and no confirmation: a CONFIRM dialog waits for the player, however
    // long.
    EXPECT_EQ(returned + confirmed, 2);
}

TEST(RealtimeErrorDialog, EachTypeHasItsButtonAndMessage) {
    World world;
    world.Do([&] {
        auto* dialog = Util::CreateObject<UIRealtimeErrorDialog>(nullptr, "Dialog RealtimeError", false);
        dialog->Init();
        auto shown = [&] {
            // Joins the keys of the visible buttons, so two at once would give "reconnectconfirm"
            // and fail.
            std::string keys;
            for (auto key :
                 {UIRealtimeErrorDialog::BUTTON_KEY_RECONNECT, UIRealtimeErrorDialog::BUTTON_KEY_CONFIRM})
                if (dialog->GetButton(key)->gameObject().ActiveSelf()) keys += key;
            return keys;
        };
        EXPECT_EQ(shown(), "reconnect");
        dialog->ChangeType(Type::CONFIRM);
        EXPECT_EQ(shown(), "confirm");
        std::string message = dialog->GetMessage();
        dialog->SetCustomMsg("custom");
        EXPECT_EQ(dialog->GetMessage(), "custom");
        dialog->ChangeType(Type::RECONNECT);
        EXPECT_EQ(shown(), "reconnect");
        // Changing the type throws the custom text away: CONFIRM has its first message again.
        dialog->ChangeType(Type::CONFIRM);
        EXPECT_EQ(dialog->GetMessage(), message);
    });
}
