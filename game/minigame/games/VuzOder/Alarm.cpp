/*
 * Builds a two-stage alarm scene under the room, hides it, and later plays it or jumps straight to
 * its end. LumpAnime brings in the warning pulse and the lamps; GunAnime opens the windows, slides
 * the guns in and fires them while WaveFlag runs beside it. The two gun routines share
 * m_isFlagWhole, which the second shot clears to end the waving. Lamps and guns are moved by
 * offsets from where they stand, so either the two animations or ShowAll must start from the built
 * positions. Reset restores flags, flag picture and visibility, but not those positions.
 */
#include "game/minigame/games/VuzOder/Alarm.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/minigame/games/VuzOder/Spy.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"

namespace game::vuzoder {
namespace {

constexpr Order PANEL = -9, FLAG = 1, OVERLAY = 935;
constexpr float WIDTH = 730.0f, WINDOW_HEIGHT = 600.0f, WINDOW_GROWTH = 25.0f;
// Lamps are built 420 from the middle, beyond the clip edge at 730 / 2 = 365, and a way of 100
// brings them to 320.
constexpr float LAMP_PANEL_HEIGHT = 60.0f, LAMP_OUT = 420.0f, LAMP_WAY = 100.0f;
constexpr float GUN_WAY = 600.0f;
constexpr Vec3 BARREL_PIVOT{-0.5f, 140}, BARREL{9, 126};
constexpr float ARM_REST = -90.0f, ARM_AIM = -60.0f;
// Relative to the arm, since the pivot hangs from it. With the body's own 90 degrees, an upper gun
// ends at -60 - 100 + 90 = -70 and a lower one at -60 - 115 + 90 = -85; at rest the sum is 0.
constexpr float SWIVEL_AIM[] = {-100, -100, -115, -115};
constexpr float FLASH_SCALE = 2.6f, JERK = 24.0f;  // of the room, at each shot
constexpr Vec3 POLE{-56, 0}, CLOTH{105, 0};        // in the hole; from the pole's foot
constexpr float POLE_HEIGHT = 340.0f;
constexpr float WARNING_MIN = 0.2f, WARNING_MAX = 0.8f;

Vec3 Turn(float degrees) { return {0, 0, degrees}; }

}  // namespace

Alarm* Alarm::Create(GameObject& room, GameObject& overAll) {
    auto* alarm = Util::CreateObject<Alarm>(&room, "Alarm");
    alarm->BuildLamps(alarm->gameObject());
    alarm->BuildGuns(alarm->gameObject());
    alarm->BuildFlag(alarm->gameObject());
    // Hangs from overAll instead of the alarm's own object, so it has to be shown and hidden
    // separately from the room's panels.
    alarm->panelWarningFade = AddPanel(overAll, "PanelWarningFade", OVERLAY);
    alarm->warning_fade = AddPlate(alarm->panelWarningFade->gameObject(), "warning", "over_layer_01", 0,
                                   {static_cast<float>(BaseSceneController::ViewWidth()),
                                    static_cast<float>(BaseSceneController::ViewHeight()) + 2 * JERK});
    // Must come last: it touches the panels, the flag and the warning plate, which have to exist
    // by then.
    alarm->Reset();
    return alarm;
}

void Alarm::BuildLamps(GameObject& room) {
    panelWarningLamp = AddPanel(room, "PanelWarningLamp", PANEL, {0, 600});
    panelWarningLamp->SetSoftClip({}, {WIDTH, LAMP_PANEL_HEIGHT * 2.0f});
    GameObject& panel = panelWarningLamp->gameObject();
    for (size_t i = 0; i < 2; ++i) {
        const float side = i == 0 ? -1.0f : 1.0f;
        Lamp& lamp = m_lamps[i];
        lamp.door =
            AddPlate(panel, "door", "common_solid", 0, {20, LAMP_PANEL_HEIGHT}, {side * WIDTH / 2, 0});
        lamp.door->SetColor(Color::Rgb(0x3E4954));
        lamp.body = Add(panel, "lamp", "redlamp_01", 1, {side * LAMP_OUT, 0});
        // The right-hand lamp is mirrored, and its light, being a child, is mirrored with it, so
        // the light's offset of 10 serves both sides.
        lamp.body->transform().SetLocalScale({-side, 1, 1});
        lamp.light = Add(lamp.body->gameObject(), "light", "redlamp_02", 2, {10, 0});
        lamp.light->SetAlpha(0.0f);
    }
}

void Alarm::BuildGuns(GameObject& room) {
    panelGun_U = AddPanel(room, "PanelGun_U", PANEL, {0, 400});
    panelGun_D = AddPanel(room, "PanelGun_D", PANEL);
    for (size_t i = 0; i < 4; ++i) {
        // Index order is upper left, upper right, lower left, lower right: i < 2 picks the panel
        // and i % 2 the side. The animations rely on the same order for directions, delays and
        // SWIVEL_AIM.
        GameObject& panel = (i < 2 ? panelGun_U : panelGun_D)->gameObject();
        const float side = i % 2 == 0 ? -1.0f : 1.0f;
        CommonSprite* window = Add(panel, "window", "gun_window_01", 0);
        MoveTo(*window, {side * (WIDTH - static_cast<float>(window->width())) / 2, 0});
        window->transform().SetLocalScale({-side, 1, 1});
        Gun& gun = m_guns[i];
        gun.base = Add(panel, "Gun" + ToText(static_cast<int32_t>(i) + 1), "gun_parts_01", 3);
        gun.base->transform().SetLocalScale({-side, 1, 1});
        // Starts GUN_WAY further out than its final place flush with the wall, so a slide of
        // exactly GUN_WAY inwards lands it there.
        MoveTo(*gun.base, {side * ((WIDTH - static_cast<float>(gun.base->width())) / 2 + GUN_WAY), 0});
        gun.arm = Add(gun.base->gameObject(), "GunArm", "gun_parts_02", 2, {}, Pivot::BOTTOM);
        gun.arm->transform().SetLocalAngles(Turn(ARM_REST));
        gun.pivot = Util::CreateGameObject(&gun.arm->gameObject(), "GunBodyPivot");
        gun.pivot->transform().SetLocalPosition(BARREL_PIVOT);
        gun.body = Add(*gun.pivot, "GunBody", "gun_parts_03", 1, BARREL);
        gun.body->transform().SetLocalAngles(Turn(90));
        gun.flash = Add(gun.body->gameObject(), "flash", "gun_flash_01", 4, {130, 8});
        gun.flash->transform().SetLocalScale({FLASH_SCALE, FLASH_SCALE, 1});
        gun.flash->SetAlpha(0.0f);
    }
}

// Whatever is below the floor is cut off.
void Alarm::BuildFlag(GameObject& room) {
    panelFlag = AddPanel(room, "PanelFlag", FLAG, Spy::FLOOR_POS);
    // A clip 600 high centred at 300 has its lower edge at 0, the floor, which hides the pole
    // until it rises.
    panelFlag->SetSoftClip({0, 300}, {WIDTH, 600});
    m_pole = Util::CreateGameObject(&panelFlag->gameObject(), "pole");
    m_flag = Add(*m_pole, "flag", "white_flag_01", 0, CLOTH, Pivot::BOTTOM);
}

void Alarm::Reset() {
    isPlayingWarning = false;
    m_isFlagWhole = true;
    m_flag->SetImage("white_flag_01");
    warning_fade->SetAlpha(0.0f);
    for (const Ref<UIPanel>& panel : {panelWarningLamp, panelGun_U, panelGun_D, panelWarningFade, panelFlag})
        panel->gameObject().SetActive(false);
}

void Alarm::OnFrame() {
    if (!isPlayingWarning) return;
    float alpha = warning_fade->GetAlpha() + m_warningStep;
    // The lower limit counts only while fading down; otherwise the first rise from 0 would jump at
    // once to 0.2. If the step is still negative after a Reset, the first frame does jump to 0.2
    // and turns upwards.
    if (alpha > WARNING_MAX || (m_warningStep < 0.0f && alpha < WARNING_MIN)) {
        alpha = m_warningStep < 0.0f ? WARNING_MIN : WARNING_MAX;
        m_warningStep = -m_warningStep;
    }
    warning_fade->SetAlpha(alpha);
}

Routine Alarm::LumpAnime() {
    panelWarningFade->gameObject().SetActive(true);
    panelWarningLamp->gameObject().SetActive(true);
    isPlayingWarning = true;
    for (const Lamp& lamp : m_lamps) {
        lamp.door->SetImageSize(lamp.door->width(), 0);
        lamp.door->TweenSize(0.25f, lamp.door->width(), static_cast<int32_t>(LAMP_PANEL_HEIGHT));
    }
    co_await Seconds(0.25f);
    for (size_t i = 0; i < 2; ++i) {
        const float way = i == 0 ? LAMP_WAY : -LAMP_WAY;
        MyTween::Add(&m_lamps[i].body->gameObject(), 0.3f)
            ->Move(Place(*m_lamps[i].body) + Vec3(way, 0), &MyTween::EaseLiner);
    }
    co_await Seconds(0.3f);
    // Five frames, 0.1 to 0.5. The bound lies halfway to the next step so that float rounding
    // can't add or drop one; ShowAll sets the same final 0.5.
    for (float alpha = 0.1f; alpha < 0.55f; alpha += 0.1f) {
        for (const Lamp& lamp : m_lamps) lamp.light->SetAlpha(alpha);
        co_await NextFrame();
    }
}

void Alarm::SetWindows(float height) {
    panelGun_U->SetSoftClip({}, {WIDTH, height});
    // The lower windows stay one growth step ahead, so they are already 25 open at height 0 and
    // end at 625 against 600 for the upper ones.
    panelGun_D->SetSoftClip({}, {WIDTH, height + WINDOW_GROWTH});
}

Routine Alarm::GunAnime() {
    // Runs alongside, not awaited, because it waits for the flag to be hit and that happens
    // further down in this routine.
    StartRoutine(WaveFlag());
    SetWindows(0.0f);
    for (const Ref<UIPanel>& panel : {panelGun_U, panelGun_D}) panel->gameObject().SetActive(true);
    // Opens by frames, not by time: 600 / 25 = 24 steps, with the last one setting exactly
    // WINDOW_HEIGHT.
    for (float height = 0.0f; height < WINDOW_HEIGHT; co_await NextFrame())
        SetWindows(height += WINDOW_GROWTH);
    for (size_t i = 0; i < 4; ++i) {
        const float way = i % 2 == 0 ? GUN_WAY : -GUN_WAY;
        MyTween::Add(&m_guns[i].base->gameObject(), 0.6f, 0.1f * static_cast<float>(i))
            ->Move(Place(*m_guns[i].base) + Vec3(way, 0), &MyTween::EaseSineOut);
    }
    co_await Seconds(0.2f);
    for (size_t i = 0; i < 4; ++i) {
        const float delay = 0.1f * static_cast<float>(i);
        MyTween::Add(m_guns[i].pivot.get(), 0.4f, delay)->Rotate(Turn(SWIVEL_AIM[i]), &MyTween::EaseSineOut);
        MyTween::Add(&m_guns[i].arm->gameObject(), 0.4f, delay)->Rotate(Turn(ARM_AIM), &MyTween::EaseSineOut);
    }
    // The last gun starts turning after 0.3 s and needs 0.4 s, so 0.7 s lets it finish. Its slide
    // ends at the same moment, 0.3 + 0.6 = 0.9 s after the slides began, 0.2 s of which were
    // waited above.
    co_await Seconds(0.7f);
    for (size_t i = 0; i < 4; ++i) {
        Shoot(m_guns[i]);
        // The second shot tears the flag; clearing m_isFlagWhole also moves WaveFlag from waving
        // to its final shudder.
        if (i == 1) {
            m_isFlagWhole = false;
            m_flag->SetImage("white_flag_02");
        }
        co_await Seconds(0.12f);
    }
}

void Alarm::Shoot(const Gun& gun) {
    Sound(SeType::DIVING_ENEMY_GUN);
    gun.flash->Fade(1.0f, 0.0f, 0.2f);
    MyTween::Add(&gun.body->gameObject(), 0.1f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Move(BARREL + Vec3(0, -22), &MyTween::EaseSineOut);
    GameObject* room = gameObject().Parent();
    // Shots follow every 0.12 s, so the room is put back to its origin first, or a jerk still
    // under way would shift the start of the next. This takes the origin as the room's resting
    // place.
    room->transform().SetLocalPosition({});
    MyTween::Add(room, 0.05f, 0.0f, MyTween::Loop::PING_PONG_ONCE)->Move({0, -JERK}, &MyTween::EaseSineOut);
}

// He gives up, as fast as he can.
Routine Alarm::WaveFlag() {
    panelFlag->gameObject().SetActive(true);
    m_pole->transform().SetLocalPosition(POLE - Vec3(0, POLE_HEIGHT));
    MyTween::Add(m_pole.get(), 0.4f, 0.2f)->Move(POLE, &MyTween::EaseBackOut);
    // Sways 16 degrees to either side, about twice a second, until the flag is hit. Without a
    // Reset since the last hit, the loop is skipped.
    for (float passed = 0.0f; m_isFlagWhole; passed += Time::Delta()) {
        m_pole->transform().SetLocalAngles(Turn(16.0f * std::sin(passed * 12.0f)));
        co_await NextFrame();
    }
    // The shrinking value is both the swing's size and its phase, so the shudder slows as it dies
    // down. From 24, losing a tenth each frame, it takes 31 frames to fall to 1 or less.
    for (float shock = 24.0f; shock > 1.0f; shock *= 0.9f) {
        m_pole->transform().SetLocalAngles(Turn(shock * std::sin(shock)));
        co_await NextFrame();
    }
}

// Sets the end state without waiting for anything. Guns and lamps are shifted from their present
// places, so calling this after the animations would move them twice, a left lamp from -320 on to
// -220.
void Alarm::ShowAll() {
    isPlayingWarning = true;
    for (const Ref<UIPanel>& panel : {panelWarningLamp, panelGun_U, panelGun_D, panelWarningFade, panelFlag})
        panel->gameObject().SetActive(true);
    m_pole->transform().SetLocalPosition(POLE);
    m_flag->SetImage("white_flag_02");
    SetWindows(WINDOW_HEIGHT);
    for (size_t i = 0; i < 4; ++i) {
        const float way = i % 2 == 0 ? GUN_WAY : -GUN_WAY;
        MoveTo(*m_guns[i].base, Place(*m_guns[i].base) + Vec3(way, 0));
        m_guns[i].pivot->transform().SetLocalAngles(Turn(SWIVEL_AIM[i]));
        m_guns[i].arm->transform().SetLocalAngles(Turn(ARM_AIM));
    }
    for (size_t i = 0; i < 2; ++i) {
        MoveTo(*m_lamps[i].body, Place(*m_lamps[i].body) + Vec3(i == 0 ? LAMP_WAY : -LAMP_WAY, 0));
        m_lamps[i].light->SetAlpha(0.5f);
    }
}

}  // namespace game::vuzoder
