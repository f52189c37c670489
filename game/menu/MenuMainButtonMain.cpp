/*
 * Builds the menu's large buttons from one table row per type and moves them between a place at
 * the right edge and one beyond it. The root object carries the place and the tilt, the sprites
 * below it the press effects, so a slide and a press run on separate tweens. Init leaves the
 * button hidden. Show sets m_isShown, by which FitView knows which of the two places to work out
 * again for a new width. SpinMedal is started by Show, stopped by a press or Hide, and started
 * again after a release.
 */
#include "game/menu/MenuMainButtonMain.h"

#include "engine/widget/HitBox.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerData.h"
#include "game/menu/MenuButtonMedal.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr float BUTTON_SCALE = 0.95f;
constexpr float SLIDE_TIME = 0.3f;
constexpr float PRESS_TIME = 0.1f;
constexpr float RELEASE_TIME = 0.2f;
constexpr float PRESS_SCALE = 1.05f;
constexpr float PRESS_SCALE_ICON = 1.15f;
constexpr Vec3 PRESS_MOVE_ICON{-15, 0};
constexpr int32_t HIT_CUT_Y = 30;

CommonSprite* CreateSprite(CommonSprite& parent, std::string_view name, Vec3 pos,
                           Pivot pivot = Pivot::CENTER) {
    CommonSprite* sprite = CommonSprite::Create(parent.gameObject(), "AtlasMenuMain", name, pos);
    sprite->SetPivot(pivot);
    return sprite;
}

}  // namespace

struct MenuMainButtonMain::Look {
    std::string_view background, title, shadow, icon, iconFrame;
    Vec3 pos, titlePos, shadowPos, iconPos;  // the last three on the button
    float tilt;                              // degrees
    float rowY;
};

constexpr MenuMainButtonMain::Look MenuMainButtonMain::LOOKS[] = {
    {"menu_button_battle",
     "menu_button_text_battle",
     "menu_button_battle_shadow",
     "button_icon_battle",
     "button_icon_frame_battle",
     {40, 0},
     {-80, -5},
     {2, -15},
     {-687, -10},
     0.0f,
     70},
    {"menu_button_shindan",
     "menu_button_text_shindan",
     "menu_button_shindan_shadow",
     "button_icon_sindan",
     "button_icon_frame_sindan",
     {25, 0},
     {-50, -7},
     {2, -15},
     {-635, 5},
     10.0f,
     -35},
    {"menu_button_challenge",
     "menu_button_text_challenge",
     "menu_button_challenge_shadow",
     "button_icon_challenge",
     "button_icon_frame_challenge",
     {30, 0},
     {-56, 2},
     {2, -15},
     {-567, 1},
     18.0f,
     -160},
    {"menu_button_ranking",
     "menu_button_text_ranking",
     "menu_button_ranking_shadow",
     "button_icon_ranking",
     "button_icon_frame_ranking",
     {30, 0},
     {-34, -5},
     {2, -15},
     {-513, -9},
     25.5f,
     -270},
    {"menu_button_avatar",
     "menu_button_text_avatar",
     "menu_button_avatar_shadow",
     "button_icon_avatar",
     "button_icon_frame_avatar",
     {36, 0},
     {-38, -3},
     {2, -10},
     {-420, -14},
     31.0f,
     -395},
};

const MenuMainButtonMain::Look& MenuMainButtonMain::GetLook() const {
    // The type's number is the index itself, so the rows must follow the enum from 0, and a type
    // without a row would read past the table.
    return LOOKS[static_cast<std::size_t>(m_type)];
}

Vec3 MenuMainButtonMain::GetInPos(int32_t width) const {
    // At width 640 the root stands at x = 320, and the image reaches left from there because its
    // pivot is on the right.
    return {static_cast<float>(width / 2), GetLook().rowY};
}
Vec3 MenuMainButtonMain::GetOutPos(int32_t width) const {
    // All types wait at the height of row 0. At width 640 the avatar button therefore slides in
    // slantwise, from (960, 70) to (320, -395).
    return {static_cast<float>(width + width / 2), LOOKS[0].rowY};
}

void MenuMainButtonMain::Init(Type type, Action<Type> onAction) {
    MenuMainButtonBase::Init(type, std::move(onAction));
    const Look& look = GetLook();
    transform().SetLocalScale(Scale(BUTTON_SCALE));
    m_spButton->Init(BaseSceneController::LoadResAtlas("AtlasMenuMain"), look.background);
    m_spButton->SetPivot(Pivot::RIGHT);
    m_spButton->transform().SetLocalPosition(look.pos);
    m_spTitle = CreateSprite(*m_spButton, look.title, look.titlePos, Pivot::RIGHT);
    m_spShadow = CreateSprite(*m_spButton, look.shadow, look.shadowPos, Pivot::RIGHT);
    m_spIcon = CreateSprite(*m_spButton, look.icon, look.iconPos);
    // Hangs on the icon, so it turns and moves with it.
    m_spIconBg = CreateSprite(*m_spIcon, look.iconFrame, {});
    transform().SetLocalAngles({0.0f, 0.0f, look.tilt});
    // Has to follow the sprites, as it resets their tweens and scales.
    Hide();

    auto* hitBox = m_spButton->gameObject().AddComponent<HitBox>();
    auto width = static_cast<float>(m_spButton->width());
    hitBox->SetSize({width, static_cast<float>(m_spButton->height() - HIT_CUT_Y)});
    // With the pivot on the right the image lies at negative x, so the box moves half a width
    // left. An image of 700 by 120 gets a box of 700 by 90 around x = -350.
    hitBox->SetCenter({-width * 0.5f, 0.0f});
}

Order MenuMainButtonMain::SetDepth(Order depth) {
    // The frame comes before the icon, its parent. The shadow is numbered apart, by
    // SetDepthShadow.
    return SetDepths(depth, m_spButton, m_spTitle, m_spIconBg, m_spIcon);
}
Order MenuMainButtonMain::SetDepthShadow(Order depth) { return m_spShadow->SetDepth(depth); }

void MenuMainButtonMain::SetGray(bool gray) {
    MenuMainButtonBase::SetGray(gray);
    for (const auto& sprite : {m_spTitle, m_spShadow, m_spIcon})
        sprite->SetColor(m_spButton->GetColor(), false);
}

void MenuMainButtonMain::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spButton->gameObject(), enabled);
}

void MenuMainButtonMain::FitView() {
    if (!m_isShown) return Hide();
    // A slide still running would go on to the place for the old width.
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(GetInPos(BaseSceneController::ViewWidth()));
}

Routine MenuMainButtonMain::Show() {
    // Puts the button at the start of the slide and drops earlier tweens. It also clears
    // m_isShown, so the flag has to be set after it.
    Hide();
    m_isShown = true;
    MyTween::Add(&gameObject(), SLIDE_TIME)
        ->Move(GetInPos(BaseSceneController::ViewWidth()), &MyTween::EaseExpoOut);
    StartIconRotAnime();
    Vec3 titlePos = GetLook().titlePos;
    // The title starts its own width further right and catches up: at 200 wide the battle title
    // runs from 120 to -80.
    m_spTitle->transform().SetLocalPosition(titlePos + Vec3{static_cast<float>(m_spTitle->width()), 0.0f});
    MyTween::Add(&m_spTitle->gameObject(), SLIDE_TIME)->Move(titlePos, &MyTween::EaseBackOut);
    co_await Seconds(SLIDE_TIME);
}

void MenuMainButtonMain::Hide() {
    m_isShown = false;
    Util::ClearMyTween(&gameObject());
    // A press may have left these enlarged or in the middle of a tween.
    for (const auto& sprite : {m_spButton, m_spTitle, m_spIcon}) {
        sprite->ClearMyTween();
        sprite->transform().SetLocalScale(Scale(1.0f));
    }
    transform().SetLocalPosition(GetOutPos(BaseSceneController::ViewWidth()));
    m_spTitle->transform().SetLocalPosition(GetLook().titlePos);
}

void MenuMainButtonMain::StartIconRotAnime() { SpinMedal(*m_spIcon, GetLook().iconPos, GetLook().tilt); }

void MenuMainButtonMain::OnButtonPress(GameObject* go, bool state) {
    MenuMainButtonBase::OnButtonPress(go, state);
    if (!state) return;
    m_spButton->ClearMyTween();
    m_spTitle->ClearMyTween();  // it may still be sliding in
    m_spTitle->transform().SetLocalPosition(GetLook().titlePos);
    m_spButton->transform().SetLocalScale(Scale(PRESS_SCALE));
    m_spTitle->transform().SetLocalScale(Scale(PRESS_SCALE));
    // The turning has to stop before the press tween takes over the icon.
    m_spIcon->ClearMyTween();
    // The move follows the tilted button's own axis, for battle from -687 to -702. The icon's
    // scale multiplies with the button's: 1.05 * 1.15 = 1.2075, before the root's 0.95.
    MyTween::Add(&m_spIcon->gameObject(), PRESS_TIME)
        ->Move(GetLook().iconPos + PRESS_MOVE_ICON, &MyTween::EaseExpoOut)
        ->Rotate({0.0f, 0.0f, UprightMedalAngle(*m_spIcon, GetLook().tilt)}, &MyTween::EaseLiner)
        ->Scale(Scale(PRESS_SCALE_ICON), &MyTween::EaseExpoOut);
}

void MenuMainButtonMain::OnButtonRelease(GameObject*) {
    for (const auto& sprite : {m_spButton, m_spTitle})
        MyTween::Add(&sprite->gameObject(), RELEASE_TIME)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    MyTween* tween = MyTween::Add(&m_spIcon->gameObject(), RELEASE_TIME);
    tween->Move(GetLook().iconPos, &MyTween::EaseExpoOut)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    // The turning waits until the icon is back in place, as both tweens work on the same sprite.
    tween->OnFinish = Bind(this, &MenuMainButtonMain::StartIconRotAnime);
}

void MenuMainButtonMain::MenuMainButtonMainZodadoCheck::Init(Type type, Action<Type> onAction) {
    MenuMainButtonMain::Init(type, std::move(onAction));
    m_spEffect = CommonSprite::Create(m_spIcon->gameObject(), "UIAdd", "button_icon_sindan_light");
    m_spEffect->SetAlpha(0.0f);
}

bool MenuMainButtonMain::MenuMainButtonMainZodadoCheck::HasNews() const {
    auto today = ServerUserCheckZodadoData::instance().GetData(ServerData::Now());
    // No entry for today counts as news, and testing for it first guards the access behind it.
    // With 3 games, index 2 is still news and 3 isn't.
    return !today || today->GetGameIndex() < Constants::CEHCK_CHICKEN_GAME_NUM;
}

}  // namespace game
