#include "game/match/result/MatchingResultTargetUserDialog.h"

#include "engine/base/Text.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/net/IconDataManager.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using ConnectType = ConnectWebRequestObject::ConnectType;

constexpr int32_t CAPTION_SIZE = 32;
constexpr Vec3 BUTTON_SCALE{0.75f, 0.75f, 0.75f};
constexpr Vec3 BUTTON_POS_APPLY{224.0f, 345.0f};
constexpr Vec3 BUTTON_POS_BLOCK{272.0f, 254.0f};
constexpr Vec3 BUTTON_POS_CLOSE{0.0f, -280.0f};
constexpr CommonLabel::Param TWO_NAME_LABEL_PARAM[] = {
    {ParamType::PIVOT, Pivot::CENTER},
    {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
    {ParamType::SIZE, 26},
    {ParamType::WIDTH, 208},
    {ParamType::HEIGHT, 52},
    {ParamType::SPACING_X, 0},
    {ParamType::SPACING_Y, 0},
    {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
    {ParamType::FONT_STYLE, TextWidget::FontStyle::ITALIC},
};

struct Choice {
    std::string_view caption;
    ConnectType request;
};

Choice FriendChoice(Constants::FriendState state) {
    switch (state) {
        case Constants::FriendState::APPLY: return {"申請取消", ConnectType::FRIEND_CANCEL};
        case Constants::FriendState::APPLIED:
        case Constants::FriendState::HOLD: return {"承認", ConnectType::FRIEND_APPLY};
        case Constants::FriendState::SUCCESS: return {"フレンド解除", ConnectType::FRIEND_REMOVE};
        default: return {"申請", ConnectType::FRIEND_APPLY};
    }
}

Choice BlockChoice(Constants::BlockState state) {
    const bool isBlocked =
        state == Constants::BlockState::BLOK || state == Constants::BlockState::BLOCK_EACHE_OTHER;
    return isBlocked ? Choice{"ブロック解除", ConnectType::BLOCK_REMOVE}
                     : Choice{"ブロック", ConnectType::BLOCK};
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Data

std::shared_ptr<MatchingResultTargetUserDialog::UserInfoData>
MatchingResultTargetUserDialog::UserInfoData::Create(const game::UserInfoData* info) {
    if (!info) return std::make_shared<UserInfoData>(-1, "Unknown", nullptr);
    auto data = std::make_shared<UserInfoData>(info->m_userId, info->m_userName, info->m_texAvatar);
    static_cast<game::UserInfoData&>(*data) = *info;
    return data;
}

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

std::string MatchingResultTargetUserDialog::FriendCodeText(int32_t friendCode) {
    std::string digits = ToText(friendCode);
    if (digits.size() < 6) return {};
    digits.insert(6, " ");
    digits.insert(3, " ");
    return "ID " + digits;
}

// ---------------------------------------------------------------------------------------------------------
// The card

void MatchingResultTargetUserDialog::ButtonWarning::SetColor(bool gray) {
    constexpr Color LIGHT{1.0f, 0.3254902f, 0.5593339f}, DEEP{1.0f, 0.0f, 0.253829f};
    Ver2::SetColor(gray);
    m_spBg->SetGradientApply(true);
    m_spBg->SetGradientionColor(gray ? DEEP : LIGHT, gray ? LIGHT : DEEP);
    m_spBg->SetColor(Color());
    m_spBgW->SetColor(Color());
}

void MatchingResultTargetUserDialog::Init(bool) {
    BaseTargetUserDialog::Init(true);
    m_spTwoName = CommonSprite::Create(gameObject(), "UI", "futatuna_fukidasi", {-222.0f, 413.0f});
    m_spTwoName->gameObject().SetName("TwoName");
    m_spTwoName->transform().SetLocalAngles({0.0f, 0.0f, 2.5f});
    m_LabelTwoName = CommonLabel::Create(m_spTwoName->gameObject(), TWO_NAME_LABEL_PARAM);
    m_LabelTwoName->transform().SetLocalPosition({4.0f, 7.8f});
    m_LabelTwoName->transform().SetLocalAngles({0.0f, 0.0f, -3.19f});
    AddSprite("TwoName", m_spTwoName.get());
    AddLabel("TwoName", m_LabelTwoName.get(), false);

    using This = MatchingResultTargetUserDialog;
    m_buttonApply = AddCardButton<CommonButton3::Ver2>("ButtonApply", BUTTON_POS_APPLY, &This::OnClickApply);
    m_buttonBlock = AddCardButton<ButtonWarning>("ButtonBlock", BUTTON_POS_BLOCK, &This::OnClickBlock);
    m_buttonClose = AddCardButton<CommonButton3::Ver2>("ButtonClose", BUTTON_POS_CLOSE, &This::OnClickClose);
    m_buttonBlock->SetColor(false);
    SetDepth(0);
}

template <class Button>
Ref<Button> MatchingResultTargetUserDialog::AddCardButton(std::string name, Vec3 pos,
                                                          void (MatchingResultTargetUserDialog::*onClick)()) {
    auto* button = CommonButtonBase::CreateObject<Button>(&gameObject());
    button->gameObject().SetName(name);
    button->Init();
    button->SetText("", CAPTION_SIZE, 0.0f, 0.0f);
    button->SetClickAction(Bind(this, onClick));
    button->transform().SetLocalScale(BUTTON_SCALE);
    button->transform().SetLocalPosition(pos);
    AddButton(name, button);
    return button;
}

void MatchingResultTargetUserDialog::SetUserData(std::shared_ptr<UserInfoData> userData) {
    m_userData = userData ? std::move(userData) : UserInfoData::Create(nullptr);
    const UserInfoData& user = *m_userData;
    const std::string title =
        ServerTwoNameMstData::instance().GetTwoNameString(user.m_twoNameLeftId, user.m_twoNameRightId, true);
    m_LabelTwoName->SetParam(ParamType::TEXT, title.empty() ? UNKNOWN : title);
    auto home = ServerQuestionMstData::instance().GetAnswerData(
        ServerQuestionMstData::QuestionData::ID::BIRTH_PLACE, user.m_areaId);
    SetTexts(FriendCodeText(user.m_friendCode), user.m_userName, home ? home->m_name : std::string());
    SetBattleRecord(user.m_userId);
    SetButtonLabel(user);
    m_flgUpdateIcon = true;
    if (m_kigurumi) m_kigurumi->SetAvatar(IconDataManager::instance().LoadingIcon());
    OnFrame();
}

void MatchingResultTargetUserDialog::SetButtonLabel(const UserInfoData& userData) {
    m_buttonApply->SetTextParam(ParamType::TEXT, FriendChoice(userData.m_friendStatus).caption);
    m_buttonBlock->SetTextParam(ParamType::TEXT, BlockChoice(userData.m_friendBlock).caption);
    m_buttonClose->SetTextParam(ParamType::TEXT, "閉じる");
}

void MatchingResultTargetUserDialog::SetActiveButton(bool active) {
    m_buttonApply->gameObject().SetActive(active);
    m_buttonBlock->gameObject().SetActive(active);
}

void MatchingResultTargetUserDialog::OnFrame() {
    if (!m_flgUpdateIcon || !m_kigurumi) return;
    const auto loading = IconDataManager::instance().LoadingIcon();
    if (!m_userData->m_texAvatar || m_userData->m_texAvatar == loading) {
        auto participant = UserInfoList::instance().GetUserInfoData(m_userData->m_userId);
        if (participant) m_userData->SetAvatar(participant->m_texAvatar);
    }
    if (!m_userData->m_texAvatar || m_userData->m_texAvatar == loading) return;
    m_flgUpdateIcon = false;
    m_kigurumi->SetAvatar(m_userData->m_texAvatar);
}

void MatchingResultTargetUserDialog::OnClickApply() {
    if (m_userData) m_onAction(FriendChoice(m_userData->m_friendStatus).request, m_userData->m_userId);
}

void MatchingResultTargetUserDialog::OnClickBlock() {
    if (m_userData) m_onAction(BlockChoice(m_userData->m_friendBlock).request, m_userData->m_userId);
}

}  // namespace game
