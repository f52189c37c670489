/*
 * Builds the computer's sprites under the room and animates its typing noise, its download and its
 * alarm. A download runs in steps that the caller awaits in turn: StartDownload shows the caption
 * and the bar, a fill routine widens the bar through SetBar, and DownloadFinish stamps a finished
 * one. Clatter switches one flag that OnFrame, Letters and KeyPos share, so the shaking keys, the
 * flying words and the beating hands start and stop together. ShowDownload and ShowWarning set
 * their pictures at once, with no waiting.
 */
#include "game/minigame/games/VuzOder/Computer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"

namespace game::vuzoder {
namespace {

constexpr Vec3 SERVER_POS{0, -200}, MONITOR_POS{0, 171}, SCREEN_POS{0, 187};
constexpr int32_t MONITOR_WIDTH = 475, WARNING_WIDTH = 444, GAGE_WIDTH = 350, GAGE_START = 4;
constexpr Vec3 CAPTION_UP{0, 40}, GAGE_POS{0, 107};
constexpr Order MONITOR = -11, WARNING = -10, THINGS = -9, FRAME = -8, BAR = -7;
constexpr float TYPING = 24.0f;  // radians a second
constexpr float KEY_WAY = 14.0f;

}  // namespace

Computer* Computer::Create(GameObject& room) {
    auto* computer = Util::CreateObject<Computer>(&room, "Computer");
    GameObject& root = computer->gameObject();
    CommonSprite* center = Add(root, "server_center", "server_parts_01", THINGS, SERVER_POS);
    for (float side : {-1.0f, 1.0f}) {
        CommonSprite* wing = Add(root, side < 0 ? "server_l" : "server_r", "server_parts_02", THINGS);
        // Each wing overlaps the middle by 6 units and sits lower by half the difference in
        // height, so all three stand on one line. One picture serves both sides: the scale is 1 on
        // the left and -1, mirrored, on the right.
        const auto width = static_cast<float>((center->width() + wing->width()) / 2 - 6);
        const auto down = static_cast<float>((center->height() - wing->height()) / 2);
        MoveTo(*wing, SERVER_POS + Vec3(side * width, -down));
        wing->transform().SetLocalScale({-side, 1, 1});
    }
    Add(root, "server_r_shadow", "server_parts_03", THINGS, SERVER_POS + Vec3(150, -20));

    computer->monitor_normal = Add(root, "monitor", "monitor_01", MONITOR, MONITOR_POS);
    computer->monitor_normal->SetImageSize(MONITOR_WIDTH, computer->monitor_normal->height());
    computer->monitor_warning =
        Add(root, "monitor_warning", "monitor_02", WARNING, MONITOR_POS + Vec3(1, 16));
    computer->monitor_warning->SetImageSize(WARNING_WIDTH, computer->monitor_warning->height());
    computer->monitor_warning->gameObject().SetActive(false);
    computer->monitor_text = Add(root, "monitor_text", "txt_gokuhi_01", THINGS, SCREEN_POS);
    computer->monitor_gage_2 = AddPlate(root, "gage", "gage_02", FRAME, {GAGE_WIDTH, 44}, GAGE_POS);
    computer->monitor_gage_1 = AddPlate(root, "bar", "gage_01", BAR, {GAGE_START, 32}, GAGE_POS);
    // Both plates have to exist by now, since SetBar takes the full range from the frame's width.
    computer->SetBar(GAGE_START);
    for (const Ref<CommonSprite>& part : {computer->monitor_gage_1, computer->monitor_gage_2})
        part->gameObject().SetActive(false);

    computer->keyboard = Add(root, "keyboard", "keyboard_01", THINGS, KEYBOARD_POS);
    for (int32_t i = 0; i < 3; ++i) {
        Ref<CommonSprite>& word = computer->m_letters[i];
        word = Add(root, "katakata", "katakata_0" + ToText(i + 1), BAR, KEYBOARD_POS);
        word->gameObject().SetActive(false);
    }
    return computer;
}

void Computer::Reset() {
    Clatter(false);
    m_isFlying = false;
    SetBar(GAGE_START);
}

// ---------------------------------------------------------------------------------------------------------
// Typing

void Computer::Clatter(bool on) {
    // Asking for noise twice starts no second loop. Raising the flag after the start is early
    // enough, as Letters first reads it after its 0.16 s wait.
    if (on && !isKeyboardShake) StartRoutine(Letters());
    isKeyboardShake = on;
    if (on) return;
    keyboard->transform().SetLocalAngles({});
    for (const Ref<CommonSprite>& word : m_letters) word->gameObject().SetActive(false);
}

Vec3 Computer::KeyPos(int32_t hand) const {
    const float side = hand == 0 ? -1.0f : 1.0f;
    // The two phases lie half a turn apart and the lower half of the sine is cut off, so one hand
    // rises, by 14 at most, while the other stays down. Without noise m_typed stands still, and so
    // do the hands.
    const float beat = isKeyboardShake ? std::max(0.0f, std::sin(m_typed * TYPING + 1.57f * side)) : 0.0f;
    return KEYBOARD_POS +
           Vec3(side * 46.0f + 16.0f * std::sin(m_typed * 5.0f + side), 22.0f + KEY_WAY * beat);
}

void Computer::OnFrame() {
    if (isKeyboardShake) {
        m_typed += Time::Delta();
        const int32_t angle = Chance().Int(-5, 6);
        keyboard->transform().SetLocalAngles({0, 0, static_cast<float>(angle)});
    } else if (m_isFlying) {
        // A quarter turn each frame, so four frames make a full one. It goes on until Reset lowers
        // the flag.
        keyboard->transform().SetLocalAngles(keyboard->transform().LocalAngles() + Vec3(0, 0, 90));
    }
}

// The noise, written round the keys: each word pops up, flies off and is gone.
Routine Computer::Letters() {
    float side = 1.0f;
    // A word is used again after 3 * 0.16 = 0.48 s, longer than its 0.42 s tween, so it has flown
    // off before it is placed anew. The side flips before its first use: the first word goes left.
    for (size_t next = 0;; next = (next + 1) % 3) {
        GameObject* word = &m_letters[next]->gameObject();
        Random& dice = Chance();
        side = -side;
        word->SetActive(true);
        word->transform().SetLocalPosition(KEYBOARD_POS + Vec3(side * dice.Float(170, 210), 10));
        word->transform().SetLocalScale({0.4f, 0.4f, 1});
        word->transform().SetLocalAngles({0, 0, dice.Float(-16, 16)});
        m_letters[next]->SetAlpha(1.0f);
        MyTween::Add(word, 0.42f)
            ->Move(KEYBOARD_POS + Vec3(side * dice.Float(230, 280), dice.Float(60, 120)),
                   &MyTween::EaseSineOut)
            ->Scale({1, 1, 1}, &MyTween::EaseBackOut)
            ->FadeUIWidget(1.0f, 0.0f, &MyTween::EaseExpoIn);
        co_await Seconds(0.16f);
        if (!isKeyboardShake) co_return;
    }
}

// ---------------------------------------------------------------------------------------------------------
// Download

// The bar grows from the frame's left end.
void Computer::SetBar(int32_t width) {
    // The sprite widens about its middle, so it is shifted by half of what is still missing. A
    // frame of 350 gives a range of 338: at width 4 the bar lies 167 to the left, at 338 not at
    // all, and its left edge is at -169 both times.
    monitor_gage_1->SetImageSize(width, monitor_gage_1->height());
    MoveTo(*monitor_gage_1, GAGE_POS - Vec3(static_cast<float>(BarRange() - width) * 0.5f, 0));
}

Routine Computer::StartDownload() {
    monitor_text->SetImage("txt_Download_01");
    MoveTo(*monitor_text, SCREEN_POS + CAPTION_UP);
    co_await Seconds(0.3f);
    for (const Ref<CommonSprite>& part : {monitor_gage_1, monitor_gage_2}) part->gameObject().SetActive(true);
}

Routine Computer::FastFill() {
    // It goes on from the present width. From 4 the range is 334, so after 0.75 s the width is 4 +
    // 167 = 171. The call after the loop sets the exact end, whatever the last frame's length.
    const int32_t first = monitor_gage_1->width(), range = BarRange() - first;
    for (float passed = 0.0f; passed < 1.5f; passed += Time::Delta()) {
        SetBar(first + ToInt(passed / 1.5f * static_cast<float>(range)));
        co_await NextFrame();
    }
    SetBar(BarRange());
}

Routine Computer::SlowFill(float part) {
    // For 0.22 of a 350 wide frame the target is 77 - 12 = 65, reached from 4 in 61 steps of three
    // frames each; the speed follows the frames, not the clock. A bar that is already wide enough
    // is left as it is.
    const int32_t target = ToInt(static_cast<float>(monitor_gage_2->width()) * part) - 12;
    while (monitor_gage_1->width() < target) {
        SetBar(monitor_gage_1->width() + 1);
        for (int32_t step = 0; step < 3; ++step) co_await NextFrame();
    }
}

Routine Computer::DownloadFinish() {
    monitor_text->SetImage("txt_Complete_01");
    monitor_text->transform().SetLocalScale({});
    Sound(SeType::SPY_COMPLETE);
    GameObject* text = &monitor_text->gameObject();
    // It swells from nothing to a little over its size and settles at 1. Each wait is as long as
    // its tween, so the two don't pull at the scale together.
    MyTween::Add(text, 0.5f)->Scale({1.1f, 1.1f, 1.1f}, &MyTween::EaseSineInOut);
    co_await Seconds(0.5f);
    MyTween::Add(text, 0.1f)->Scale({1, 1, 1}, &MyTween::EaseSineIn);
    co_await Seconds(0.1f);
}

void Computer::ShowDownload(std::string_view caption, float part) {
    monitor_text->SetImage(caption);
    MoveTo(*monitor_text, SCREEN_POS + CAPTION_UP);
    for (const Ref<CommonSprite>& sprite : {monitor_gage_1, monitor_gage_2})
        sprite->gameObject().SetActive(true);
    SetBar(part < 1.0f ? ToInt(static_cast<float>(monitor_gage_2->width()) * part) - 12 : BarRange());
}

// ---------------------------------------------------------------------------------------------------------
// Alarm

void Computer::ShowWarning() {
    monitor_warning->gameObject().SetActive(true);
    monitor_text->SetImage("txt_shinnyuusha_01");
}

void Computer::KeyboardFlies() {
    m_isFlying = true;
    const auto side = static_cast<float>(BaseSceneController::ViewWidth());
    MyTween::Add(&keyboard->gameObject(), 0.5f)
        ->Move(Place(*keyboard) + Vec3(side, side), &MyTween::EaseLiner);
}

}  // namespace game::vuzoder
