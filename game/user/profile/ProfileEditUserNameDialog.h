// The messages round a change of the player's name. Two of them ask; the others are closed by a tap.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class ProfileEditUserNameDialog : public CommonDialog2 {
public:
    ENUM(Type, CONFIRM_PREV = 0, CONFIRM_CHANGED = 1, COUNT_LIMIT = 2, PLEASE_ENTER = 3, OVER_CHAR = 4,
         SAME_NAME = 5);
    ENUM(ButtonType, OK = 0, CANCEL = 1);

    using CommonDialog2::Init;
    void Init(Action<> onCancel);
    void SetDialog(Type type, std::string userName);  // set what a tap does before it
    void SetClickActionButton(ButtonType type, Action<> onClick);
    void SetHitEnabledButton(ButtonType type, bool enabled);

    std::string m_userName;

private:
    CommonButton2* Button(ButtonType type) const {
        return (type == ButtonType::OK ? m_buttonOk : m_buttonCancel).get();
    }

    Ref<CommonButton2> m_buttonOk, m_buttonCancel;
};

}  // namespace game
