/*
 * Builds a round menu button from the table row that belongs to its type. Init comes first, since
 * the other methods work on the sprites it creates. Show and Hide touch just the shadow, which
 * some rows go without. The spin and the press effect share the button's tweens, so each clears
 * them before it begins.
 */
#include "game/menu/MenuMainButtonIcon.h"

#include <algorithm>

#include "engine/widget/HitBox.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerData.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserLifeData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/UIUneUneShadow.h"

namespace game {
namespace {

constexpr float SHADOW_TIME = 0.3f;
constexpr float RELEASE_TIME = 0.2f;
constexpr float SPIN_TIME = 10.0f;
constexpr float PRESS_SCALE = 1.05f;
constexpr float PRESS_SCALE_ICON = 1.1f;
constexpr Vec3 FRIEND_LIGHT_POS{0, -15};
constexpr float FRIEND_LIGHT_SCALE = 0.95f;

}  // namespace

struct MenuMainButtonIcon::Look {
    std::string_view background, icon, text;
    Vec3 pos, iconPos, textPos;  // the last two on the button
    bool isAtEdge;               // the place counts from the left edge of the screen; with a spiky shadow
};

constexpr MenuMainButtonIcon::Look MenuMainButtonIcon::LOOKS[] = {
    {"option_button", "menu_button_option", "option", {115, -550}, {0, 5}, {18, -65}, true},
    {"frend_button", "menu_button_friend", "friend", {95, -375}, {0, 15}, {-2, -50}, true},
    {"shop_button", "menu_button_shop", "shop", {-290, 277}, {0, 10}, {0, -45}, false},
    {"shop_button", "menu_button_present", "present", {-135, 250}, {0, 10}, {5, -45}, false},
};

const MenuMainButtonIcon::Look& MenuMainButtonIcon::GetLook() const {
    // The row is the distance from OPTION, so the rows must follow the order of the enum. The
    // subtraction is unsigned: a type below OPTION would wrap round to a huge index.
    return LOOKS[static_cast<std::size_t>(m_type) - static_cast<std::size_t>(Type::OPTION)];
}

Vec3 MenuMainButtonIcon::GetOutPos(int32_t width) const {
    // One and a half widths to the left of the table's place, at the same height. At width 640 the
    // option button goes to -960 + 115 = -845.
    return Vec3{static_cast<float>(-(width + width / 2)), 0.0f} + GetLook().pos;
}

void MenuMainButtonIcon::Init(Type type, Action<Type> onAction) {
    MenuMainButtonBase::Init(type, std::move(onAction));
    const Look& look = GetLook();
    auto atlas = BaseSceneController::LoadResAtlas("AtlasMenuMain");
    m_spButton->Init(atlas, look.background);
    m_spIcon = CommonSprite::Create(m_spButton->gameObject(), atlas, look.icon);
    m_spIcon->transform().SetLocalPosition(look.iconPos);
    m_spText = CommonSprite::Create(m_spButton->gameObject(), atlas, look.text);
    m_spText->transform().SetLocalPosition(look.textPos);

    FitView();
    if (look.isAtEdge) {
        m_shadow = Util::CreateObject<UIUneUneShadow>(&gameObject(), "Shadow", false);
        m_shadow->Init();
        // At scale zero nothing of the shadow is seen before Show.
        m_shadow->transform().SetLocalScale(Scale(0.0f));
    }
    m_spButton->gameObject().AddComponent<HitBox>()->SetSize(
        {static_cast<float>(m_spButton->width()), static_cast<float>(m_spButton->height())});
}

void MenuMainButtonIcon::FitView() {
    const Look& look = GetLook();
    // At a view width of 640 the option button lands at -320 + 115 = -205; a button that isn't at
    // the edge keeps its table place at any width.
    const float edge = look.isAtEdge ? static_cast<float>(-(BaseSceneController::ViewWidth() / 2)) : 0.0f;
    transform().SetLocalPosition(Vec3{edge, 0.0f} + look.pos);
}

Order MenuMainButtonIcon::SetDepth(Order depth) { return SetDepths(depth, m_spButton, m_spIcon, m_spText); }
// Without a shadow the depth comes back unchanged, so the caller's count goes on without a gap.
Order MenuMainButtonIcon::SetDepthShadow(Order depth) { return m_shadow ? m_shadow->SetDepth(depth) : depth; }

void MenuMainButtonIcon::SetGray(bool gray) {
    MenuMainButtonBase::SetGray(gray);
    // The icon copies the button's colour, so the base class has to set that first.
    m_spIcon->SetColor(m_spButton->GetColor(), false);
}

void MenuMainButtonIcon::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spButton->gameObject(), enabled);
}

Routine MenuMainButtonIcon::Show() {
    co_await NextFrame();
    if (m_shadow) m_shadow->Show(SHADOW_TIME, 1.0f);
}

void MenuMainButtonIcon::Hide() {
    if (!m_shadow) return;
    m_shadow->Hide();
    m_shadow->transform().SetLocalScale(Scale(0.0f));
}

void MenuMainButtonIcon::Refresh() {
    if (m_type == Type::SHOP) {
        // Ends the spin of StartIconRotAnime and sets the button upright.
        m_spButton->ClearMyTween();
        m_spButton->transform().SetLocalAngles({});
    } else if (m_type == Type::AD_MOVIE) {
        // With a limit of 5 the button is there at 4 lives and gone at 5.
        gameObject().SetActive(UserLifeData::instance().GetHasLifeNum() < ServerData::instance().life_limit);
    }
}

void MenuMainButtonIcon::StartIconRotAnime() {
    // Keeps two spins from running on one sprite, and lets each begin at angle zero.
    m_spButton->ClearMyTween();
    m_spButton->transform().SetLocalAngles({});
    MyTween::Add(&m_spButton->gameObject(), SPIN_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, 359.0f}, &MyTween::EaseLiner);
}

void MenuMainButtonIcon::OnButtonPress(GameObject* go, bool state) {
    MenuMainButtonBase::OnButtonPress(go, state);
    if (!state) return;
    // A release still under way would pull the scales back to 1. The icon hangs on the button and
    // takes both scales: 1.05 * 1.1 = 1.155.
    m_spButton->ClearMyTween();
    m_spIcon->ClearMyTween();
    m_spButton->transform().SetLocalScale(Scale(PRESS_SCALE));
    m_spIcon->transform().SetLocalScale(Scale(PRESS_SCALE_ICON));
}

void MenuMainButtonIcon::OnButtonRelease(GameObject*) {
    for (const auto& sprite : {m_spButton, m_spIcon})
        MyTween::Add(&sprite->gameObject(), RELEASE_TIME)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
}

void MenuMainButtonIcon::MenuMainButtonIconFriend::Init(Type type, Action<Type> onAction) {
    MenuMainButtonIcon::Init(type, std::move(onAction));
    // As a child of the icon the light grows with it on a press.
    m_spEffect = CommonSprite::Create(m_spIcon->gameObject(), "UIAdd", "button_icon_light", FRIEND_LIGHT_POS);
    m_spEffect->transform().SetLocalScale(Scale(FRIEND_LIGHT_SCALE));
    m_spEffect->SetAlpha(0.0f);
}

bool MenuMainButtonIcon::MenuMainButtonIconFriend::HasNews() const {
    return !FriendDataManager::instance().GetFriendDataListApplied().empty();
}

}  // namespace game
