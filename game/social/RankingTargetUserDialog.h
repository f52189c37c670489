// The card of a ranked player.
#pragma once
#include "game/record/UserDataManager.h"
#include "game/social/ProfileCardDialog.h"

namespace game {

class RankingTargetUserDialog : public ProfileCardDialog {
public:
    using ProfileCardDialog::Init;
    void Init(Action<> onBack);
    void SetUserData(const UserDataManager::UserData& userData);

private:
    Ref<CommonButton3::Ver2> m_buttonBack;
};

}  // namespace game
