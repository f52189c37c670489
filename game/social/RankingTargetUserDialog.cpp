/*
 * Adds a back button to the profile card and fills the card with a ranked player's data. Init
 * builds the button and SetUserData hands over the player.
 */
#include "game/social/RankingTargetUserDialog.h"

#include "game/master/ServerTwoNameMstData.h"

namespace game {

void RankingTargetUserDialog::Init(Action<> onBack) {
    ProfileCardDialog::Init(false);
    m_buttonBack =
        AddCardButton<CommonButton3::Ver2>("Back", FUKIDASHI_POS - Vec3{0.0f, 290.0f}, std::move(onBack));
    m_buttonBack->SetSize(180, 70);
    m_buttonBack->SetTextParam(CommonLabel::ParamType::TEXT, "戻る");
    m_buttonBack->transform().SetLocalAngles({0.0f, 0.0f, -5.0f});
    m_buttonBack->transform().SetLocalScale(Scale(1.0f));
    // Set once the button is there, so that the depths cover it too.
    SetDepth(0);
}

void RankingTargetUserDialog::SetUserData(const UserDataManager::UserData& userData) {
    // The player's record holds two name ids, left and right, which the master data joins into one
    // text.
    SetProfile(userData.m_id,
               ServerTwoNameMstData::instance().GetTwoNameString(userData.m_twoNameLeft,
                                                                 userData.m_twoNameRight, false),
               userData.m_name(), userData.m_areaId);
    ShowFace(userData.m_id);
}

}  // namespace game
