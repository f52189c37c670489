/*
 * Builds the player's card from saved data: his figure with his face on it, his name, his friend
 * code and two buttons. The board sprite carries the labels and buttons, while the figure hangs
 * beside it on the card itself. The figure may be missing, so the methods that use it check
 * m_kigurumi first. Its drawing order is set through SetSortingOrder, apart from the depths of the
 * other parts.
 */
#include "game/social/SelfInfo.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"
#include "game/net/IconDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

constexpr std::string_view LABEL_PARAM_SELF_INFO_ID_FORMAT = "ID {0}";
constexpr auto LABEL_PARAM_SELF_INFO_NAME = CommonLabel::Look{32, 384, 32}
                                                .Outlined(WHITE, 2, CommonLabel::Effect::OUTLINE)
                                                .Heavy()
                                                .Italic()
                                                .Spaced(0)
                                                .Pinned(Pivot::LEFT);
// Takes outline, weight, slant and pivot from the name's look and changes only size and colour, so
// a change to the name's look shows here as well.
constexpr auto LABEL_PARAM_SELF_INFO_ID =
    LABEL_PARAM_SELF_INFO_NAME.Sized(28, 392, 28).Colored(Color::Rgb(0xD00028));

CommonLabel* CreateLabel(GameObject& board, const CommonLabel::Look& look, std::string_view text, Vec3 pos,
                         float angle) {
    CommonLabel* label = CommonLabel::Create(board, look, text);
    label->transform().SetLocalPosition(pos);
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return label;
}

}  // namespace

void SelfInfo::Init(Action<> onInvite, Action<> onSearch, Action<> onClickKigurumi) {
    m_spBg = CommonSprite::Create(gameObject(), "UI", "user_board");
    GameObject& board = m_spBg->gameObject();
    m_spBgFront = CommonSprite::Create(board, "UI", "user_board_pink", {48.0f, 1.5f});

    // The assignment is meant: when no figure can be made, the card goes on without it and
    // onClickKigurumi is never called.
    if ((m_kigurumi = Kigurumi::CreateObject(&gameObject()))) {
        m_kigurumi->Init();
        m_kigurumi->gameObject().SetName("kigurumi");
        std::shared_ptr<const Texture> face = AvatarSaveData::instance().GetAvatarTex();
        // Until there is an avatar picture, the loading icon stands in as the face.
        m_kigurumi->SetAvatar(face ? face : IconDataManager::instance().LoadingIcon());
        m_kigurumi->transform().SetLocalPosition({-240.0f, 0.0f});
        m_kigurumi->transform().SetLocalScale(Scale(0.4f));
        m_kigurumi->transform().SetLocalAngles({0.0f, 0.0f, 3.0f});
        // The box shrinks with the figure: 500 at a scale of 0.4 covers about 200 units on the
        // card.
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

// Both buttons share size, text size and scale; only text, place, angle and action differ. The
// button hangs on m_spBg, so the board must be made first.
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
    // The figure has no button of its own, so its touch is switched on its object instead of
    // through a click action.
    if (m_kigurumi) UtilZuzubell::SetHitEnable(&m_kigurumi->gameObject(), enabled);
    m_buttonInvite->SetClickActionEnable(enabled);
    m_buttonSearch->SetClickActionEnable(enabled);
}

Order SelfInfo::SetSortingOrder(Order sortingOrder) {
    // Without a figure no order is used up, and the caller gets his own value back to go on with.
    return m_kigurumi ? m_kigurumi->SetBaseSortingOrder(sortingOrder) : sortingOrder;
}

}  // namespace game
