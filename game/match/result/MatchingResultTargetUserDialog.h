// The card of another player of the match, with buttons for friendship and for blocking him. What a button
// asks for is done by the owner:
//
//     auto data = MatchingResultTargetUserDialog::UserInfoData::Create(participant);
//     data->SetData(profile);
//     card->Init();
//     card->SetUserData(data);
//     card->m_onAction = ...;  // the request to send, and for whom
//     card->m_onClose = ...;
//     card->SetActiveButton(userId >= -1);  // computer players make no friends
//     card->Show();
#pragma once
#include "game/core/ConstantsType.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/record/UserDataManager.h"
#include "game/record/UserInfoData.h"
#include "game/social/ProfileCardDialog.h"

namespace game {

class MatchingResultTargetUserDialog : public ProfileCardDialog {
public:
    using ConnectType = ConnectWebRequestObject::ConnectType;

    // What the card shows: a player of the match, and what the server knows of him.
    struct UserInfoData : game::UserInfoData {
        UserInfoData(int32_t userId, std::string userName, std::shared_ptr<const Texture> texAvatar)
            : game::UserInfoData(userId, std::move(userName), std::move(texAvatar)) {}

        static std::shared_ptr<UserInfoData> Create(const game::UserInfoData* info);  // "Unknown" for null
        void SetData(const UserDataManager::UserDataOther* data);                     // nothing for null
        void SetFriendStatus(ConstantsType::FriendState state) { m_friendStatus = state; }
        void SetFriendBlock(ConstantsType::BlockState state) { m_friendBlock = state; }

        int32_t m_areaId = 0;
        int32_t m_genderId = 0;
        int32_t m_friendCode = 0;
        int32_t m_twoNameLeftId = 0;
        int32_t m_twoNameRightId = 0;
        ConstantsType::FriendState m_friendStatus = ConstantsType::FriendState::NONE;
        ConstantsType::BlockState m_friendBlock = ConstantsType::BlockState::NONE;
    };

    void Init(bool createDefaultLabelFlg = true) override;

    // A face that comes later is put on as soon as the data has it.
    void SetUserData(std::shared_ptr<UserInfoData> userData);
    void SetButtonLabel(const UserInfoData& userData);  // after a change of friendship
    void SetActiveButton(bool active);                  // all but the one that closes

    Action<ConnectType, int32_t> m_onAction;
    Action<> m_onClose;

private:
    std::shared_ptr<const Texture> FindFace(int32_t userId) const override;
    void OnClickApply();
    void OnClickBlock();
    void OnClickClose() { m_onClose(); }

    Ref<CommonButton3::Ver2> m_buttonApply;
    Ref<ButtonWarning> m_buttonBlock;
    Ref<CommonButton3::Ver2> m_buttonClose;
    std::shared_ptr<UserInfoData> m_userData;
};

}  // namespace game
