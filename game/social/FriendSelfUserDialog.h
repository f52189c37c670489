// The player's own card, as others see it.
#pragma once
#include "game/social/ProfileCardDialog.h"

namespace game {

class FriendSelfUserDialog : public ProfileCardDialog {
public:
    void Init(bool createDefaultLabelFlg = true) override;
    void SetUserData();

    Action<> m_onClose;

private:
    Ref<CommonButton3::Ver2> m_buttonClose;
};

}  // namespace game
