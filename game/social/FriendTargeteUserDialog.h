// The card of another player on the friend screen: his profile, what can be done about him, and for friends
// the results of common matches. Its owner does what the buttons ask for:
//
//     card->m_onAction = ...;  // send this request, about this player
//     card->SetViewData(user);
//     card->Show();
#pragma once
#include "game/net/ConnectWebRequestObject.h"
#include "game/social/ProfileCardDialog.h"
#include "game/social/ViewFriendData.h"

namespace game {

class FriendTargeteUserDialog : public ProfileCardDialog {
public:
    using ConnectType = ConnectWebRequestObject::ConnectType;

    void Init(bool createDefaultLabelFlg = true) override;
    void SetViewData(std::shared_ptr<ViewFriendData> viewData);
    Order SetDepth(Order depth = 0) override;

    Action<ConnectType> m_onAction;
    Action<> m_onHold, m_onDelete, m_onClose;

private:
    void ShowButtons();
    void OnClickCancel();

    Ref<CommonButton3::Ver2> m_buttonApply, m_buttonHold, m_buttonClose;
    Ref<ButtonWarning> m_buttonCancel, m_buttonBlock;
    Ref<FriendRecordWindow> m_windowFriendRecord;
    std::shared_ptr<ViewFriendData> m_viewData;
};

}  // namespace game
