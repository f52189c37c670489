#include "game/social/SelfInfo.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"
#include "game/net/IconDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr std::string_view LABEL_PARAM_SELF_INFO_ID_FORMAT = "ID {0}";
constexpr CommonLabel::Param LABEL_PARAM_SELF_INFO_BASE[] = {
    {ParamType::PIVOT, Pivot::LEFT},
    {ParamType::FONT_STYLE, TextWidget::FontStyle::ITALIC},
    {ParamType::SPACING_Y, 0},
    {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE},
    {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
    {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
    {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
};
constexpr CommonLabel::Param LABEL_PARAM_SELF_INFO_NAME[] = {
    {ParamType::SIZE, 32},
    {ParamType::WIDTH, 384},
    {ParamType::HEIGHT, 32},
    {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
};
constexpr CommonLabel::Param LABEL_PARAM_SELF_INFO_ID[] = {
    {ParamType::SIZE, 28},
    {ParamType::WIDTH, 392},
    {ParamType::HEIGHT, 28},
    {ParamType::COLOR, Color::Rgb(0xD00028)},
};

CommonLabel* CreateLabel(GameObject& board, std::span<const CommonLabel::Param> look, std::string_view text,
                         Vec3 pos, float angle) {
    CommonLabel* label = CommonLabel::Create(board, LABEL_PARAM_SELF_INFO_BASE);
    label->SetParam(look);
    label->SetParam(ParamType::TEXT, text);
    label->transform().SetLocalPosition(pos);
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return label;
}

}  // namespace

void SelfInfo::Init(Action<> onInvite, Action<> onSearch, Action<> onClickKigurumi) {
    m_spBg = CommonSprite::Create(gameObject(), "UI", "user_board");
    GameObject& board = m_spBg->gameObject();
    m_spBgFront = CommonSprite::Create(board, "UI", "user_board_pink", {48.0f, 1.5f});

    if ((m_kigurumi = Kigurumi::CreateObject(&gameObject()))) {
        m_kigurumi->Init();
        m_kigurumi->gameObject().SetName("kigurumi");
        std::shared_ptr<const Texture> face = AvatarSaveData::instance().GetAvatarTex();
        m_kigurumi->SetAvatar(face ? face : IconDataManager::instance().LoadingIcon());
        m_kigurumi->transform().SetLocalPosition({-240.0f, 0.0f});
        m_kigurumi->transform().SetLocalScale(Scale(0.4f));
        m_kigurumi->transform().SetLocalAngles({0.0f, 0.0f, 3.0f});
        m_kigurumi->gameObject().AddComponent<HitBox>()->SetSize({500.0f, 500.0f});
        TouchListener::Get(m_kigurumi->gameObject())->onClick =
            Bind(this, [onClick = std::move(onClickKigurumi)](GameObject*) { onClick(); });
    }

    const UserSaveData& user = UserSaveData::instance();
    m_labelName = CreateLabel(board, LABEL_PARAM_SELF_INFO_NAME, user._m_name(), {-132.0f, -33.0f}, 1.0f);
    m_labelName->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_labelId =
        CreateLabel(board, LABEL_PARAM_SELF_INFO_ID,
                    Format(LABEL_PARAM_SELF_INFO_ID_FORMAT, user.m_friendCodeStr()), {-132.0f, 7.0f}, 1.7f);
    m_buttonInvite = CreateButton("招待", {210.0f, 45.0f}, 8.5f, std::move(onInvite));
    m_buttonSearch = CreateButton("検索", {258.0f, -40.0f}, -3.0f, std::move(onSearch));
    SetDepth(0);
}

CommonButton3::Ver2* SelfInfo::CreateButton(std::string_view text, Vec3 pos, float angle, Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&m_spBg->gameObject());
    button->gameObject().SetName("Button " + std::string(text));
    button->Init();
    button->SetSize(180, 80);
    button->SetText(text, 32, 0.0f, 0.0f);
    button->SetClickAction(std::move(onClick));
    button->transform().SetLocalPosition(pos);
    button->transform().SetLocalScale(Scale(0.8f));
    button->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return button;
}

void SelfInfo::SetHitEnable(bool enabled) {
    if (m_kigurumi) UtilZuzubell::SetHitEnable(&m_kigurumi->gameObject(), enabled);
    m_buttonInvite->SetClickActionEnable(enabled);
    m_buttonSearch->SetClickActionEnable(enabled);
}

Order SelfInfo::SetSortingOrder(Order sortingOrder) {
    return m_kigurumi ? m_kigurumi->SetBaseSortingOrder(sortingOrder) : sortingOrder;
}

}  // namespace game
