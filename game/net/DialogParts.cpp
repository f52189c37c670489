/*
 * Builds captioned buttons for dialogs, and has two functions without arguments that fit as click
 * actions: one opens a mail to support, the other quits the application.
 */
#include "game/net/DialogParts.h"

#include "engine/device/Device.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"

namespace game {

CommonButton2* AddTextButton(CommonDialog2& dialog, std::string_view key, std::string_view text, Vec3 pos,
                             float angle, Action<> onClick) {
    constexpr int32_t FONT_SIZE = 32;
    auto* button = CommonButtonBase::CreateObject<CommonButton2>(&dialog.gameObject());
    button->Init();
    button->SetText(text, FONT_SIZE, 0.0f, 0.0f);
    button->transform().SetLocalPosition(pos);
    // Only z turns, so the button tilts within the plane of the dialog.
    button->transform().SetLocalAngles({0.0f, 0.0f, angle});
    button->SetClickAction(std::move(onClick));
    dialog.AddButton(std::string(key), button);
    return button;
}

void OpenSupportMail() {
    Util::MailTo(Constants::SUPPORT_MAIL_ADDRESS(), Constants::SUPPORT_MAIL_SUBJECT,
                 Constants::SUPPORT_MAIL_BODY());
}

void QuitApplication() { Device::instance().Quit(); }

}  // namespace game
