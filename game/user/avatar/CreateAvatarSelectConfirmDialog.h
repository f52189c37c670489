// Asks before all parts are taken off, and whether what chance has chosen may stay.
#pragma once
#include "game/ui/UISelectConfirmDialog.h"

namespace game {

class CreateAvatarSelectConfirmDialog : public UISelectConfirmDialog {
public:
    ENUM(Type, RESET = 0, RANDOM = 1);
    static constexpr std::string_view BUTTON_KEY_RANDOM = "random";

    using UISelectConfirmDialog::Init;
    void Init(std::string_view msg, Action<> onOk = {}, Action<> onCancel = {}) override;
    void ChangeType(Type type);
    void SetReset() { ChangeType(Type::RESET); }
    void SetRandom() { ChangeType(Type::RANDOM); }  // below the avatar, with a button for another try
    void OnClickRandom(Action<> action);
    void ButtonTextRandom(std::string_view text);

private:
    Ref<CommonButton2> m_buttonRandom;
};

}  // namespace game
