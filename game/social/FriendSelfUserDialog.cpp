/*
 * Builds the card with a close button and fills it from the player's own save data, so
 * SetUserData() takes no argument and shows what is stored at the time of the call.
 */
#include "game/social/FriendSelfUserDialog.h"

#include "game/record/UserSaveData.h"

namespace game {

void FriendSelfUserDialog::Init(bool) {
    ProfileCardDialog::Init(true);
    CreateTwoName();
    m_buttonClose = AddCardButton<CommonButton3::Ver2>("ButtonClose", {0.0f, -280.0f},
                                                       Bind(this, [this] { m_onClose(); }));
    m_buttonClose->SetTextParam(CommonLabel::ParamType::TEXT, "閉じる");
    m_windowFriendRecord = CreateRecordWindow();
    // This comes after the record window has been made, because SetDepth() hands out a depth to
    // that window as well.
    SetDepth(0);
}

void FriendSelfUserDialog::SetUserData() {
    const UserSaveData& save = UserSaveData::instance();
    const auto user = save.GetUserData();
    SetTwoName(user->m_twoNameLeft, user->m_twoNameRight);
    SetProfile(user->m_id, "ID " + save.m_friendCodeStr(), user->m_name(), user->m_areaId);
    ShowFace(user->m_id);
}

}  // namespace game
