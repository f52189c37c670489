// The player's own card, as others see it.
#pragma once
#include "game/social/ProfileCardDialog.h"

namespace game {

class FriendSelfUserDialog : public ProfileCardDialog {
public:
    void Init(bool createDefaultLabelFlg = true) override;
    void SetUserData();
    Order SetDepth(Order depth = 0) override {
        return ProfileCardDialog::SetDepth(SetDepths(depth, m_windowFriendRecord));
    }

    Action<> m_onClose;

private:
    Ref<CommonButton3::Ver2> m_buttonClose;
    Ref<FriendRecordWindow> m_windowFriendRecord;  // nobody plays against himself: it stays hidden
};

}  // namespace game
