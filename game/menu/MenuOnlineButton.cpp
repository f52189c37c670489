/*
 * Draws one button made of a speech balloon, a title, a round icon and a map pin, and animates it
 * as it appears, is pressed and is let go. Init picks a row of LOOKS by type, and the other
 * methods go back to that row for resting places, so it has to run first. Show and Hide bring the
 * balloon in and out. A press stops whatever is still moving and sets the parts to a known state,
 * from which the release springs back and sets the icon spinning again. The owner hears of clicks
 * and presses through two callbacks.
 */
#include "game/menu/MenuOnlineButton.h"

#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"
#include "game/menu/MenuButtonMedal.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr float BUTTON_X = 210.0f;
constexpr float SHOW_TIME = 0.3f;
constexpr float SHOW_SCALE = 0.3f;  // from here
constexpr float PRESS_TIME = 0.1f;
constexpr float RELEASE_TIME = 0.2f;
constexpr float PRESS_SCALE = 1.05f;
constexpr float PRESS_SCALE_ICON = 1.15f;
constexpr float PRESS_SCALE_PIN = 1.2f;
constexpr Vec3 PRESS_MOVE_ICON{0, 10};
constexpr int32_t HIT_ADD_X = 200, HIT_CUT_Y = 50;

CommonSprite* CreateSprite(GameObject& parent, std::string_view name, Vec3 pos, Pivot pivot = Pivot::CENTER) {
    CommonSprite* sprite = CommonSprite::Create(parent, "AtlasMenuOnline", name, pos);
    sprite->SetPivot(pivot);
    return sprite;
}

}  // namespace

// Everything that differs between the buttons. pos and pinPos are relative to the button, and y is
// where the button itself sits.
struct MenuOnlineButton::Look {
    std::string_view balloon, shadow, title, icon, iconFrame, pin;
    Vec3 pos, shadowPos, titlePos, iconPos;  // the last three on the balloon
    Vec3 pinPos;
    float tilt;  // degrees
    float y;
};

// Init uses the value of the type as the index, so the rows have to stand in the order of the enum
// and each type needs one.
constexpr MenuOnlineButton::Look MenuOnlineButton::LOOKS[] = {
    {"battle_fukidashi_zenkoku",
     "battle_fukidashi_zenkoku_shadow",
     "battle_text_zenkoku",
     "battle_icon_zenkoku",
     "battle_icon_frame_zenkoku",
     "battle_map_pin_zenkoku",
     {52, 76},
     {4, -17},
     {-89, -7},
     {-637, 39},
     {57, -18},
     -12.0f,
     -30},
    {"battle_fukidashi_password",
     "battle_fukidashi_password_shadow",
     "battle_text_password",
     "battle_icon_password",
     "battle_icon_frame_passward",
     "battle_map_pin_password",
     {45, 78},
     {9, -25},
     {-86, -2},
     {-625, 49},
     {79, -14},
     -1.0f,
     -110},
    {"battle_fukidashi_friend",
     "battle_fukidashi_friend_shadow",
     "battle_text_friend",
     "battle_icon_friend",
     "battle_icon_frame_friend",
     "battle_map_pin_friend",
     {40, 89},
     {7, -19},
     {-73, -12},
     {-621, 40},
     {73, -16},
     11.0f,
     -200},
};

void MenuOnlineButton::Init(Type type, Action<Type> onAction, Action<bool> onPressAction) {
    m_type = type;
    m_onAction = std::move(onAction);
    m_onPressAction = std::move(onPressAction);
    m_look = &LOOKS[static_cast<std::size_t>(type)];
    const Look& look = GetLook();

    m_spButton = CreateSprite(gameObject(), look.balloon, look.pos, Pivot::RIGHT);
    m_spButton->transform().SetLocalScale(Scale(SP_BG_DEFAULT_SCALE));
    m_spButton->transform().SetLocalAngles({0.0f, 0.0f, look.tilt});
    GameObject& balloon = m_spButton->gameObject();
    m_spBgShadow = CreateSprite(balloon, look.shadow, look.shadowPos, Pivot::RIGHT);
    m_spTitle = CreateSprite(balloon, look.title, look.titlePos, Pivot::RIGHT);
    m_spIcon = CreateSprite(balloon, look.icon, look.iconPos);
    // Turns the icon against its parent so that it stands upright: a balloon at -12 degrees gets
    // an icon at +12.
    m_spIcon->transform().SetLocalAngles({0.0f, 0.0f, -look.tilt});
    // A child of the icon, so it turns, grows and moves along without tweens of its own.
    m_spIconBg = CreateSprite(m_spIcon->gameObject(), look.iconFrame, {});
    m_spCursor = CreateSprite(gameObject(), look.pin, look.pinPos, Pivot::BOTTOM);
    transform().SetLocalPosition({BUTTON_X, look.y});

    auto* hitBox = balloon.AddComponent<HitBox>();
    hitBox->SetSize({static_cast<float>(m_spButton->width() + HIT_ADD_X),
                     static_cast<float>(m_spButton->height() - HIT_CUT_Y)});
    // The origin is the middle of the balloon's right edge. A balloon of 600 by 200 gets a box
    // from -700 to 100 across and from -100 to 50 upwards: 100 more on either side, and the 50
    // taken from the top alone. The box sits on the balloon and so shares its tilt and scale.
    hitBox->SetCenter({static_cast<float>(m_spButton->width()) * -0.5f, HIT_CUT_Y * -0.5f});
    Listen(balloon);
}

Order MenuOnlineButton::SetDepth(Order depth) {
    return SetDepths(depth, m_spCursor, m_spBgShadow, m_spButton, m_spTitle, m_spIconBg, m_spIcon);
}

void MenuOnlineButton::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spButton->gameObject(), enabled);
}

void MenuOnlineButton::SetGray(bool gray) {
    Color color = gray ? Color{0.5f, 0.5f, 0.5f} : Color();
    for (const auto& sprite : {m_spButton, m_spTitle, m_spIcon, m_spIconBg}) {
        // Each sprite keeps its own alpha, so changing the colour doesn't make a hidden balloon
        // appear or break off a fade.
        color.a = sprite->GetAlpha();
        sprite->SetColor(color, false);
    }
}

Routine MenuOnlineButton::Show() {
    // Has to come before the spin is started, because it clears the icon's tweens as well.
    Hide();
    StartIconRotAnime();
    m_spButton->transform().SetLocalScale(Scale(SHOW_SCALE));
    MyTween::Add(&m_spButton->gameObject(), SHOW_TIME)
        ->FadeUIWidget(1.0f, &MyTween::EaseLiner)
        ->Scale(Scale(SP_BG_DEFAULT_SCALE), &MyTween::EaseBackOut);
    Vec3 titlePos = GetLook().titlePos;
    // The title starts its own width to the right of its place and slides in while the balloon
    // grows.
    m_spTitle->transform().SetLocalPosition(titlePos + Vec3{static_cast<float>(m_spTitle->width()), 0.0f});
    MyTween::Add(&m_spTitle->gameObject(), SHOW_TIME)->Move(titlePos, &MyTween::EaseBackOut);
    co_await Seconds(SHOW_TIME);
}

// Tweens are cleared before the values are set, or a running one would overwrite them. Only the
// balloon is made transparent; the pin just gets its scale back.
void MenuOnlineButton::Hide() {
    for (const auto& sprite : {m_spButton, m_spCursor, m_spTitle, m_spIcon}) {
        sprite->ClearMyTween();
        sprite->transform().SetLocalScale(Scale(1.0f));
    }
    m_spButton->SetAlpha(0.0f);
    m_spButton->transform().SetLocalScale(Scale(SP_BG_DEFAULT_SCALE));
    m_spTitle->transform().SetLocalPosition(GetLook().titlePos);
}

void MenuOnlineButton::StartIconRotAnime() { SpinMedal(*m_spIcon, GetLook().iconPos, GetLook().tilt); }

void MenuOnlineButton::OnButtonClick(GameObject* go) {
    // A click counts only for the object that is currently selected; others are dropped without a
    // sound.
    if (!go || m_selectedObj != go) return;
    Sound(SeType::COMMON_DECIDE);
    m_onAction(m_type);
}

void MenuOnlineButton::OnButtonPress(GameObject* go, bool state) {
    // A press can come in the middle of Show, so alpha, title place and scales are first set to
    // where Show would have ended. Only the icon moves smoothly: its spin is stopped and it turns
    // upright, grows to 1.15 and rises by 10.
    if (state) {
        m_spButton->ClearMyTween();  // it may still be coming up
        m_spButton->SetAlpha(1.0f);
        m_spTitle->ClearMyTween();
        m_spTitle->transform().SetLocalPosition(GetLook().titlePos);
        m_spCursor->ClearMyTween();
        m_spButton->transform().SetLocalScale(Scale(SP_BG_DEFAULT_SCALE * PRESS_SCALE));
        m_spTitle->transform().SetLocalScale(Scale(PRESS_SCALE));
        m_spCursor->transform().SetLocalScale(Scale(PRESS_SCALE_PIN));
        m_spIcon->ClearMyTween();
        MyTween::Add(&m_spIcon->gameObject(), PRESS_TIME)
            ->Rotate({0.0f, 0.0f, UprightMedalAngle(*m_spIcon, GetLook().tilt)}, &MyTween::EaseLiner)
            ->Scale(Scale(PRESS_SCALE_ICON), &MyTween::EaseExpoOut)
            ->Move(GetLook().iconPos + PRESS_MOVE_ICON, &MyTween::EaseExpoOut);
    }
    // The base class's handler may lead to the end of this button, so the callback is used only if
    // the button is still there.
    Ref<MenuOnlineButton> self(this);
    MenuTouchButton::OnButtonPress(go, state);
    if (self) m_onPressAction(state);
}

void MenuOnlineButton::OnButtonRelease(GameObject*) {
    auto spring = [](CommonSprite& sprite, float scale) {
        MyTween::Add(&sprite.gameObject(), RELEASE_TIME)->Scale(Scale(scale), &MyTween::EaseBackOut);
    };
    spring(*m_spButton, SP_BG_DEFAULT_SCALE);
    spring(*m_spTitle, 1.0f);
    spring(*m_spCursor, 1.0f);
    MyTween* tween = MyTween::Add(&m_spIcon->gameObject(), RELEASE_TIME);
    tween->Scale(Scale(1.0f), &MyTween::EaseBackOut)->Move(GetLook().iconPos, &MyTween::EaseBackOut);
    // The spin starts only after the icon is back in place; both move it and would otherwise work
    // against each other.
    tween->OnFinish = Bind(this, &MenuOnlineButton::StartIconRotAnime);
}

// A cancelled press reports false too, so an owner that has heard true also learns that the press
// is over.
void MenuOnlineButton::OnButtonCancel(GameObject* go) {
    MenuTouchButton::OnButtonCancel(go);
    m_onPressAction(false);
}

}  // namespace game
