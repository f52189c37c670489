/*
 * Builds the rows of the profile list and fills them from the saved record and the master data.
 * The name, title and answer rows create their widgets in Init and end it with UpdateData, which
 * can be called again after the record has changed. Title and answer rows share one board, a
 * button with a label beside it, while the name row joins an input field to a button and shifts
 * taps between the two.
 */
#include "game/user/profile/ProfileEditScrollContainer.h"

#include "engine/base/Text.h"
#include "game/core/Chance.h"
#include "game/core/UtilZuzubell.h"
#include "game/record/UserSaveData.h"
#include "game/user/profile/ProfileAnswers.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Side = ServerTwoNameMstData::Data::Type;

constexpr int32_t STR_MAX = 10;  // of a title on one line
constexpr int32_t TEXT_SIZE = 32;
constexpr float BUTTON_OFFSET_X = -30.0f;
constexpr float TITLE_ANGLE_MAX = 4.0f;
constexpr auto LABEL_PARAM_TITLE =
    CommonLabel::Look{36, 288, 36, WHITE}.Outlined(BLACK, 2).Heavy().Spaced(0, 1);

}  // namespace

void ProfileEditScrollContainer::ShowHeading() {
    m_spBg->gameObject().SetName("profile");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_spBg->SetImage("profile");
    m_spBg->transform().SetLocalPosition({0, 18});
}

void ProfileEditScrollContainer::CreateTitle(std::string_view text, float x, float angle) {
    m_labelTitle = CommonLabel::Create(gameObject(), LABEL_PARAM_TITLE, text);
    m_labelTitle->transform().SetLocalPosition({x, 0});
    m_labelTitle->transform().SetLocalAngles({0, 0, angle});
}

// --- Name ---

void ProfileEditScrollContainer::InputNameContainer::Init(ScrollView* scrollView,
                                                          Action<std::string> action) {
    Init(scrollView);
    m_spBg->SetImage("");
    m_buttonChange = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    m_buttonChange->Init(true);
    m_buttonChange->SetSize(160, 64);
    m_buttonChange->SetText("変更", 34, 0, 0);
    m_buttonChange->transform().SetLocalPosition({240, 0});
    // The text is read at the tap, so the action gets what stands in the field then, saved or not.
    m_buttonChange->SetClickAction(
        Bind(this, [this, action = std::move(action)] { action(m_input->InputText()); }));

    m_input = CommonInputObject2::CreateObject(&gameObject());
    m_input->gameObject().SetName("Input");
    m_input->Init(198, TEXT_SIZE);
    m_input->SetTextParam(ParamType::SIZE, TEXT_SIZE);
    m_input->SetTextParam(ParamType::SPACING_X, 1);
    m_input->SetImageBg("settei_base_1");
    m_input->spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_input->spBg->SetImageSize(278, 82);
    m_input->spBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_input->SetMultiLine(false);
    m_input->SetColliderSize({278, 100, 0});
    CreateTitle("ユーザー名", -260, 2.5f);
    m_labelTitle->SetParam(ParamType::WIDTH, 190);
    // Needs both the button and the field, so it comes after they are made; the row starts with
    // typing off.
    SetHitEnabledInput(false);
    UpdateData();
}

void ProfileEditScrollContainer::InputNameContainer::SetHitEnabledInput(bool enabled) {
    // Kept for SetHitEnable, which must know whether the field may be touched at all.
    m_flgInputEnable = enabled;
    m_input->SetHitEnable(enabled);
    // The centre counts from the button, which sits at x 240: with typing off its area runs from
    // 240 - 145 - 250 = -155 to 345 and covers the field, with typing on from 160 to 320.
    m_buttonChange->SetColliderSize(enabled ? Vec3{160, 64} : Vec3{500, 100});
    m_buttonChange->SetColliderCenter(enabled ? Vec3() : Vec3{-145, 0});
}

void ProfileEditScrollContainer::InputNameContainer::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    m_buttonChange->SetClickActionEnable(enabled);
    // With typing off the field is left alone, or enabling the row would let taps reach it instead
    // of the widened button.
    if (m_flgInputEnable) m_input->SetHitEnable(enabled);
}

void ProfileEditScrollContainer::InputNameContainer::UpdateData() {
    // Replaces text that was typed but not saved.
    m_input->SetTextParam(ParamType::TEXT, UserSaveData::instance()._m_name());
}

Order ProfileEditScrollContainer::InputNameContainer::SetDepth(Order depth) {
    return SetDepths(BaseScrollContainer::SetDepth(depth), m_buttonChange, m_input, m_labelTitle);
}

// --- Title ---

void ProfileEditScrollContainer::InputTwoNameContainer::CreateBoard(ScrollView* scrollView, int32_t index,
                                                                    Action<> onAction) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("");
    m_button = CommonButtonBase::CreateObject<OptionButtonBase>(&gameObject());
    m_button->Init(index);
    // Stands until UpdateData, which each Init calls last, puts the real text here.
    m_button->SetText("------", TEXT_SIZE, 0, 0);
    m_button->SetTextParam(ParamType::WIDTH, 320);
    // Half of the free width puts the button at the right edge, and the offset pulls it back by
    // 30: in the 680 wide row a background of 400 gives (680 - 400) / 2 - 30 = 110.
    m_button->transform().SetLocalPosition(
        {static_cast<float>((width() - m_button->m_spBg->width()) / 2) + BUTTON_OFFSET_X, 0});
    m_button->SetClickAction(std::move(onAction));
}

void ProfileEditScrollContainer::InputTwoNameContainer::Init(ScrollView* scrollView, int32_t index,
                                                             Action<> onAction) {
    CreateBoard(scrollView, index, std::move(onAction));
    CreateTitle("二つ名", -250, 0);
    UpdateData();
}

void ProfileEditScrollContainer::InputTwoNameContainer::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    m_button->SetClickActionEnable(enabled);
}

void ProfileEditScrollContainer::InputTwoNameContainer::UpdateData() {
    const UserSaveData& user = UserSaveData::instance();
    const int32_t left = user.GetTwoNameId(Side::LEFT), right = user.GetTwoNameId(Side::RIGHT);
    const ServerTwoNameMstData& master = ServerTwoNameMstData::instance();
    const std::string title = master.GetTwoNameString(left, right, false);
    // Counted in UTF-16 units, not bytes: a title of 10 still takes the plain form, one of 11 the
    // other.
    m_button->SetTextParam(ParamType::TEXT,
                           Utf16Length(title) > STR_MAX ? master.GetTwoNameString(left, right, true) : title);
}

Order ProfileEditScrollContainer::InputTwoNameContainer::SetDepth(Order depth) {
    return SetDepths(BaseScrollContainer::SetDepth(depth), m_button, m_labelTitle);
}

// --- An answer ---

void ProfileEditScrollContainer::QuestionContainer::Init(ScrollView* scrollView, int32_t index,
                                                         const QuestionData& data,
                                                         Action<QuestionData::ID> action) {
    // Set before UpdateData, which looks the answer up by it; the tap reads it as well.
    m_question = data.m_id;
    CreateBoard(scrollView, index, Bind(this, [this, action = std::move(action)] { action(m_question); }));
    // Each row gets a tilt of its own, from -4 to 4 degrees, drawn anew whenever the row is built.
    CreateTitle(data.m_name, -250, Chance().Float(-TITLE_ANGLE_MAX, TITLE_ANGLE_MAX));
    UpdateData();
}

void ProfileEditScrollContainer::QuestionContainer::UpdateData() {
    const auto answer = ServerQuestionMstData::instance().GetAnswerData(
        m_question, GetProfileAnswer(*UserSaveData::instance().GetUserData(), m_question));
    // Where the master finds no answer, the button goes blank rather than keep an old text.
    m_button->SetTextParam(ParamType::TEXT, answer ? answer->m_name : std::string());
}

}  // namespace game
