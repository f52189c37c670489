/*
 * Supplies what profile cards have in common: the title balloon, the record window, the profile
 * texts and the face. CreateTwoName has to run before SetTwoName, which writes into the label made
 * there. ShowFace puts up the loading picture and asks for the real one; OnFrame then looks on
 * each call until FindFace returns a texture, and m_flgUpdateIcon ends the search.
 */
#include "game/social/ProfileCardDialog.h"

#include "engine/base/Text.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserDataManager.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr auto TWO_NAME_LABEL_PARAM = CommonLabel::Look{26, 208, 52}.Heavy().Italic().Spaced(0);

}  // namespace

void ProfileCardDialog::ButtonWarning::SetColor(bool gray) {
    constexpr Color LIGHT{1.0f, 0.3254902f, 0.5593339f}, DEEP{1.0f, 0.0f, 0.253829f};
    Ver2::SetColor(gray);
    if (m_isNormal) return;
    m_spBg->SetGradientApply(true);
    // Gray only turns the gradient round here, so that its two ends change places.
    m_spBg->SetGradientionColor(gray ? DEEP : LIGHT, gray ? LIGHT : DEEP);
    m_spBg->SetColor(Color());
    m_spBgW->SetColor(Color());
}

std::string ProfileCardDialog::FriendCodeText(int32_t friendCode) {
    return friendCode > 0 ? "ID " + UserDataManager::FriendCodeText(friendCode) : std::string();
}

void ProfileCardDialog::CreateTwoName() {
    m_spTwoName = CommonSprite::Create(gameObject(), "UI", "futatuna_fukidasi", {-222.0f, 413.0f});
    m_spTwoName->gameObject().SetName("TwoName");
    m_spTwoName->transform().SetLocalAngles({0.0f, 0.0f, 2.5f});
    m_LabelTwoName = CommonLabel::Create(m_spTwoName->gameObject(), TWO_NAME_LABEL_PARAM);
    m_LabelTwoName->transform().SetLocalPosition({4.0f, 7.8f});
    m_LabelTwoName->transform().SetLocalAngles({0.0f, 0.0f, -3.19f});
    AddSprite("TwoName", m_spTwoName.get());
    AddLabel("TwoName", m_LabelTwoName.get(), false);
}

FriendRecordWindow* ProfileCardDialog::CreateRecordWindow() {
    auto* window = Util::CreateObject<FriendRecordWindow>(&gameObject(), "FriendRecordWindow", false);
    window->Init();
    window->transform().SetLocalPosition({0.0f, -485.0f});
    return window;
}

void ProfileCardDialog::SetTwoName(int32_t leftId, int32_t rightId) {
    const std::string title = ServerTwoNameMstData::instance().GetTwoNameString(leftId, rightId, true);
    // Without a title for this pair of ids the balloon shows UNKNOWN rather than staying blank.
    m_LabelTwoName->SetParam(ParamType::TEXT, title.empty() ? UNKNOWN : title);
}

void ProfileCardDialog::SetProfile(int32_t userId, std::string_view boardTop, std::string_view name,
                                   int32_t areaId) {
    const auto home =
        ServerQuestionMstData::instance().GetAnswerData(ServerQuestionMstData::ID::BIRTH_PLACE, areaId);
    // home may be null, so its name is read only behind the check.
    SetTexts(boardTop, name, home ? home->m_name : std::string());
    SetBattleRecord(userId);
}

void ProfileCardDialog::ShowFace(int32_t userId) {
    m_faceUserId = userId;
    // OnFrame uses m_kigurumi without a check of its own, so the search may start only if there is
    // a figure.
    m_flgUpdateIcon = m_kigurumi != nullptr;
    if (m_kigurumi) m_kigurumi->SetAvatar(IconDataManager::instance().LoadingIcon());
    IconDataManager::instance().AddConeectTargetUserId(userId);
    // Looks at once, so a face that is already loaded replaces the loading one without waiting a
    // frame. The qualified name runs this version even when a card overrides OnFrame.
    ProfileCardDialog::OnFrame();
}

std::shared_ptr<const Texture> ProfileCardDialog::FindFace(int32_t userId) const {
    return IconDataManager::instance().GetTexture(userId);
}

void ProfileCardDialog::OnFrame() {
    if (!m_flgUpdateIcon) return;
    const auto face = FindFace(m_faceUserId);
    if (!face) return;
    m_flgUpdateIcon = false;
    m_kigurumi->SetAvatar(face);
}

}  // namespace game
