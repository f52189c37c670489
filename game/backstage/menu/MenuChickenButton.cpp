/*
 * A menu button made of a tilted balloon with a shadow and a title, which reports its type when
 * tapped. Init picks the look by type and puts the touch area on the title. Presses and drags
 * share m_isInside to tell a tap from a finger that slid off. Show and Hide put the parts into
 * known states, so they can be called in the middle of an animation.
 */
#include "game/backstage/menu/MenuChickenButton.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr float PRESSED = 1.05f;
constexpr float RELEASE_TIME = 0.2f, SHOW_TIME = 0.3f;
constexpr float SP_X = -285.0f;

struct Look {
    std::string_view balloon, shadow, title;
    Vec3 balloonPos, shadowPos, titlePos;
    float tilt, y;
};
// Indexed by the value of Type, so the rows must stand in that order.
constexpr Look LOOKS[] = {
    {"chickin_fukidashi_chickendosinsdan",
     "chickin_fukidashi_chickendosinsdan_shadow",
     "txt_chickindosindan",
     {-5, 57},
     {4, -17},
     {95, -2},
     15,
     72},
    {"chickin_fukidashi_kakonosindan",
     "chickin_fukidashi_kakonosindan_shadow",
     "txt_calendar",
     {26, 50},
     {9, -21},
     {137, -15},
     3,
     -40},
    {"chickin_fukidashi_gacha",
     "chickin_fukidashi_gacha_shadow",
     "txt_gacha",
     {31, 1},
     {9, -21},
     {111, -9},
     -8,
     -145},
};

CommonSprite* Add(GameObject& parent, std::string_view name, Vec3 pos) {
    CommonSprite* sprite = CommonSprite::Create(parent, "AtlasMenuChicken", name);
    sprite->SetPivot(Pivot::LEFT);
    sprite->transform().SetLocalPosition(pos);
    return sprite;
}

}  // namespace

void MenuChickenButton::Init(Type type, Action<Type> onAction) {
    const Look& look = LOOKS[static_cast<size_t>(type)];
    m_type = type;
    m_onAction = std::move(onAction);
    transform().SetLocalPosition({SP_X, look.y});
    m_spButton = Add(gameObject(), look.balloon, look.balloonPos);
    m_spButton->transform().SetLocalAngles({0, 0, look.tilt});
    m_spBgShadow = Add(m_spButton->gameObject(), look.shadow, look.shadowPos);
    // As children of the balloon, shadow and title tilt, move and grow with it.
    m_spTitle = Add(m_spButton->gameObject(), look.title, look.titlePos);

    GameObject& title = m_spTitle->gameObject();
    const auto width = static_cast<float>(m_spTitle->width());
    auto* box = title.AddComponent<HitBox>();
    // The area reaches 100 past the title on both sides. A title 200 wide gets a box of 400 around
    // its middle at 100, thus from -100 to 300. The centre is shifted because the pivot is at the
    // left edge.
    box->SetSize({width + 200.0f, static_cast<float>(m_spTitle->height())});
    box->SetCenter({width * 0.5f, 0.0f});
    TouchListener* touches = TouchListener::Get(title);
    touches->onPress = Bind(this, [this](GameObject*, bool pressed) { OnPress(pressed); });
    // The release that follows a drag out then no longer counts as a tap.
    touches->onDragOut = Bind(this, [this](GameObject*) {
        m_isInside = false;
        SetScale(1.0f, RELEASE_TIME);
    });
    SetDepth(0);
}

// The shadow comes first to lie under the balloon, though it is the balloon's child.
Order MenuChickenButton::SetDepth(Order depth) {
    return SetDepths(depth, m_spBgShadow, m_spButton, m_spTitle);
}

void MenuChickenButton::SetGray(bool gray) {
    const Color color = gray ? Color{0.5f, 0.5f, 0.5f} : Color();
    for (const auto& part : {m_spButton, m_spTitle}) part->SetColor(color);
}

void MenuChickenButton::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spTitle->gameObject(), enabled);
}

// The title also inherits the balloon's scale, so at 1.05 it appears at 1.05 * 1.05, about 1.10.
void MenuChickenButton::SetScale(float scale, float time) {
    for (const auto& part : {m_spButton, m_spTitle}) {
        if (time > 0.0f) {
            MyTween::Add(&part->gameObject(), time)->Scale(Scale(scale), &MyTween::EaseBackOut);
        } else {
            part->transform().SetLocalScale(Scale(scale));
        }
    }
}

void MenuChickenButton::OnPress(bool pressed) {
    // Must be read before the next line overwrites m_isInside, which a release sets to false.
    const bool isTap = !pressed && m_isInside;
    m_isInside = pressed;
    SetScale(pressed ? PRESSED : 1.0f, pressed ? 0.0f : RELEASE_TIME);
    if (!isTap) return;
    Sound(SeType::COMMON_DECIDE);
    m_onAction(m_type);
}

Routine MenuChickenButton::Show() {
    // Ends running tweens and restores the resting state, so that each Show begins alike.
    Hide();
    GameObject& balloon = m_spButton->gameObject();
    balloon.transform().SetLocalScale(Scale(0.3f));
    MyTween::Add(&balloon, SHOW_TIME)->FadeInUIWidget()->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    const Vec3 pos = LOOKS[static_cast<size_t>(m_type)].titlePos;
    // The title starts its own width to the left and slides into place: with x at 95 and a width
    // of 100 it comes from -5.
    m_spTitle->transform().SetLocalPosition(pos - Vec3{static_cast<float>(m_spTitle->width()), 0.0f});
    MyTween::Add(&m_spTitle->gameObject(), SHOW_TIME)->Move(pos, &MyTween::EaseBackOut);
    // Waits as long as the tweens run, so that a caller awaiting Show goes on when the button is
    // in place.
    co_await Seconds(SHOW_TIME);
}

void MenuChickenButton::Hide() {
    for (const auto& part : {m_spButton, m_spTitle}) {
        // Tweens go first, or they would keep writing over the values set below.
        Util::ClearMyTween(&part->gameObject());
        part->transform().SetLocalScale(Scale(1.0f));
    }
    m_spButton->SetAlpha(0.0f);
    m_spTitle->transform().SetLocalPosition(LOOKS[static_cast<size_t>(m_type)].titlePos);
}

}  // namespace game
