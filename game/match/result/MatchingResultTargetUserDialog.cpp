/*
 * Fills a profile card for another player and turns its buttons into requests. The friendship and
 * block states decide both the caption and the request of a button, through one function for each
 * pair. SetUserData() keeps a shared pointer to the data, and the click handlers and the search
 * for a face read it afresh each time. The card sends nothing itself: it hands the request and the
 * user id to `m_onAction`, and the owner updates the data and then calls SetButtonLabel().
 */
#include "game/match/result/MatchingResultTargetUserDialog.h"

#include "game/core/Constants.h"
#include "game/core/ConstantsType.h"
#include "game/net/IconDataManager.h"
#include "game/social/ViewFriendData.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using ConnectType = ConnectWebRequestObject::ConnectType;

constexpr Vec3 BUTTON_POS_APPLY{224.0f, 345.0f};
constexpr Vec3 BUTTON_POS_BLOCK{272.0f, 254.0f};
constexpr Vec3 BUTTON_POS_CLOSE{0.0f, -280.0f};

// Caption and request are chosen together, so that a button can't say one thing and ask for
// another.
struct Choice {
    std::string_view caption;
    ConnectType request;
};

Choice FriendChoice(ConstantsType::FriendState state) {
    switch (state) {
        case ConstantsType::FriendState::APPLY: return {"申請取消", ConnectType::FRIEND_CANCEL};
        case ConstantsType::FriendState::APPLIED:
        // Accepting is sent as the same request as applying; only the caption differs from the
        // default case.
        case ConstantsType::FriendState::HOLD: return {"承認", ConnectType::FRIEND_APPLY};
        case ConstantsType::FriendState::SUCCESS: return {"フレンド解除", ConnectType::FRIEND_REMOVE};
        default: return {"申請", ConnectType::FRIEND_APPLY};
    }
}

Choice BlockChoice(ConstantsType::BlockState state) {
    return ViewFriendData::IsBlocking(state) ? Choice{"ブロック解除", ConnectType::BLOCK_REMOVE}
                                             : Choice{"ブロック", ConnectType::BLOCK};
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Data

std::shared_ptr<MatchingResultTargetUserDialog::UserInfoData>
MatchingResultTargetUserDialog::UserInfoData::Create(const game::UserInfoData* info) {
    if (!info)
        return std::make_shared<UserInfoData>(Constants::NONE_SET_USER_ID,
                                              std::string(Constants::NONE_SET_USER_NAME), nullptr);
    auto data = std::make_shared<UserInfoData>(info->m_userId, info->m_userName, info->m_texAvatar);
    // The constructor takes only id, name and picture, so this copies the remaining fields of the
    // base part. The card's own fields keep their defaults until SetData().
    static_cast<game::UserInfoData&>(*data) = *info;
    return data;
}

// Id, name and picture are left alone, so what the match shows of the player remains on the card.
void MatchingResultTargetUserDialog::UserInfoData::SetData(const UserDataManager::UserDataOther* data) {
    if (!data) return;
    m_areaId = data->m_areaId;
    m_genderId = data->m_genderId;
    m_friendCode = data->m_friendCode;
    m_twoNameLeftId = data->m_twoNameLeft;
    m_twoNameRightId = data->m_twoNameRight;
    m_friendStatus = data->m_friendStatus;
    m_friendBlock = data->m_friendBlock;
}

// ---------------------------------------------------------------------------------------------------------
// The card

void MatchingResultTargetUserDialog::Init(bool) {
    // The argument is ignored and the base class always gets true. The buttons are made before
    // SetDepth(), and SetUserData() may be called only after this, as it writes their captions.
    ProfileCardDialog::Init(true);
    CreateTwoName();
    using This = MatchingResultTargetUserDialog;
    m_buttonApply =
        AddCardButton<CommonButton3::Ver2>("ButtonApply", BUTTON_POS_APPLY, Bind(this, &This::OnClickApply));
    m_buttonBlock =
        AddCardButton<ButtonWarning>("ButtonBlock", BUTTON_POS_BLOCK, Bind(this, &This::OnClickBlock));
    m_buttonClose =
        AddCardButton<CommonButton3::Ver2>("ButtonClose", BUTTON_POS_CLOSE, Bind(this, &This::OnClickClose));
    SetDepth(0);
}

void MatchingResultTargetUserDialog::SetUserData(std::shared_ptr<UserInfoData> userData) {
    // Null is replaced by the placeholder player, so `m_userData` is set from here on. It must be
    // stored before ShowFace(), because FindFace() reads the picture from it.
    m_userData = userData ? std::move(userData) : UserInfoData::Create(nullptr);
    const UserInfoData& user = *m_userData;
    SetTwoName(user.m_twoNameLeftId, user.m_twoNameRightId);
    SetProfile(user.m_userId, FriendCodeText(user.m_friendCode), user.m_userName, user.m_areaId);
    SetButtonLabel(user);
    ShowFace(user.m_userId);
}

// The captions come from the argument but a click reads `m_userData`, so pass the same data, or
// caption and request may disagree.
void MatchingResultTargetUserDialog::SetButtonLabel(const UserInfoData& userData) {
    m_buttonApply->SetTextParam(ParamType::TEXT, FriendChoice(userData.m_friendStatus).caption);
    m_buttonBlock->SetTextParam(ParamType::TEXT, BlockChoice(userData.m_friendBlock).caption);
    m_buttonClose->SetTextParam(ParamType::TEXT, "閉じる");
}

void MatchingResultTargetUserDialog::SetActiveButton(bool active) {
    m_buttonApply->gameObject().SetActive(active);
    m_buttonBlock->gameObject().SetActive(active);
}

// As the match shows him: computer players have one, too.
std::shared_ptr<const Texture> MatchingResultTargetUserDialog::FindFace(int32_t userId) const {
    // The loading icon doesn't count as a face. The card's own picture comes first, then that of
    // the match's player list, and null says that there is none yet. SetUserData() must have run
    // before.
    const auto loading = IconDataManager::instance().LoadingIcon();
    if (m_userData->m_texAvatar && m_userData->m_texAvatar != loading) return m_userData->m_texAvatar;
    const auto participant = UserInfoList::instance().GetUserInfoData(userId);
    return participant && participant->m_texAvatar != loading ? participant->m_texAvatar : nullptr;
}

// The request is worked out at the moment of the click, from the state the shared data has then.
// Before SetUserData() a click does nothing.
void MatchingResultTargetUserDialog::OnClickApply() {
    if (m_userData) m_onAction(FriendChoice(m_userData->m_friendStatus).request, m_userData->m_userId);
}

void MatchingResultTargetUserDialog::OnClickBlock() {
    if (m_userData) m_onAction(BlockChoice(m_userData->m_friendBlock).request, m_userData->m_userId);
}

}  // namespace game
