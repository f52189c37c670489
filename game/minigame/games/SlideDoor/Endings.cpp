// How the lord sleeps on, shivers, or wakes.
#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/SlideDoor/Room.h"
#include "game/sound/SoundManager.h"

namespace game::slidedoor {
namespace {

// What he snores and says for one result. A snore has at most four UTF-16 units, because
// RisingLetter gives each unit a label of its own and the second snore begins at label 4 of 8.
struct Line {
    GameResusltType type;
    const char *snore, *laterSnore, *says;
};
constexpr Line LINES[] = {
    {GameResusltType::CRAZY, "スヤ～…", "スヤ～…", "あぁ～最高の寝心地じゃ～…"},
    {GameResusltType::NICE, "ぐー…", "ぐー…", "今日は少し冷えるのぅ…"},
    {GameResusltType::CHICKEN, "ぐー…", "ぐ…", "…て、寒いわ！バカタレがァ！"},
    {GameResusltType::OVER, "", "", "やかましいわァ！\n起きちゃっただろうがー！"},
};

// Null for a result without a line, such as TIME_OVER. EndingOf asks this first and then plays
// nothing.
const Line* LineOf(GameResusltType type) {
    const auto line = std::ranges::find(LINES, type, &Line::type);
    return line == std::end(LINES) ? nullptr : line;
}

constexpr Vec3 Scale(float scale) { return {scale, scale, 1.0f}; }

}  // namespace

// The whole ending, awaited by ViewResult. Snores run beside this routine, while the slash, the
// waking and the speech are awaited one after the other.
Routine Room::EndingOf(GameResusltType type) {
    const Line* line = LineOf(type);
    if (!line) co_return;
    ShowDream(type);
    if (type == GameResusltType::OVER) {
        co_await Slash();
    } else {
        Sound(SeType::TSUPPARI_SE01);
        // Labels 0 to 3 belong to this snore and 4 to 7 to the next, so the two may overlap in
        // time without taking each other's letters.
        ShowSnore(line->snore, 0, 0.7f);  // when the close-up has gone
        ShowSnore(line->laterSnore, 4, 1.75f);
        // Outlasts the longest snore: the fourth letter starts at 1.75 + 3 * 0.16 = 2.23 seconds
        // and rises for 0.95, so it is gone at 3.18, before he speaks.
        co_await Seconds(3.2f);
    }
    if (type == GameResusltType::CHICKEN) co_await WakeUp();
    co_await Says(type);
}

// While he sleeps, one sees of what.
void Room::ShowDream(GameResusltType type) {
    const bool isWarm = type == GameResusltType::CRAZY;
    // A slam wakes him, so there is no dream to show and the figure stays as it is.
    if (type == GameResusltType::OVER) return;
    m_dream->SetActive(true);
    AskFigure(*m_dream, isWarm ? "warm" : "cold");
}

void Room::ShowSnore(std::string text, size_t first, float delay) {
    constexpr float BETWEEN = 0.16f;
    for (int i = 0; i < Utf16Length(text); ++i) {
        // The longer prefix without the shorter one leaves the bytes of just one letter. For "ぐー…"
        // and i = 1 that is "ぐー" without "ぐ", hence "ー".
        const std::string letter = Utf16Prefix(text, i + 1).substr(Utf16Prefix(text, i).size());
        StartRoutine(RisingLetter(first + static_cast<size_t>(i), letter, delay + BETWEEN * i));
    }
}

// From his shadow's nose towards the dream, larger and larger.
Routine Room::RisingLetter(size_t number, std::string letter, float delay) {
    // The label is reused, so its text is set only after the delay, when its turn comes.
    constexpr Vec3 FROM{-270, -570}, TO{-100, 80};
    constexpr float TIME = 0.95f, GROWS = 0.12f;
    co_await Seconds(delay);
    GameObject* label = &m_snores[number]->gameObject();
    m_snores[number]->SetParam(CommonLabel::ParamType::TEXT, letter);
    for (float time = 0.0f; time < TIME; time += Time::Delta()) {
        // The number shifts the phase, so that neighbouring letters don't sway in step.
        const float part = time / TIME, sway = std::sin(part * 7.0f + static_cast<float>(number));
        label->transform().SetLocalPosition(FROM + (TO - FROM) * part + Vec3(-sway, sway) * 20.0f);
        label->transform().SetLocalAngles({0, 0, 22.0f * sway - 12.0f});
        // The letter grows from 0.5 to 1.4 on its way, times a factor that opens it in the first
        // 0.12 seconds and closes it in the last. Halfway, the factor is 1 and the scale 0.95.
        label->transform().SetLocalScale(
            Scale((0.5f + 0.9f * part) * std::min({1.0f, time / GROWS, (TIME - time) / GROWS})));
        co_await NextFrame();
    }
    // The loop stops at the first time past TIME, without drawing the exact end, so the label is
    // folded away here.
    label->transform().SetLocalScale({});
}

// The dream goes first, then he stirs, and one second in all passes before his last pose.
// ShowLastPicture sets that same pose at once.
Routine Room::WakeUp() {
    m_dream->SetActive(false);
    Sound(SeType::TSUPPARI_SE02);
    doors->Fade(1, 0.3f, 0.5f);
    AskFigure(*tobemaru, "Zuzubell1");
    co_await Seconds(0.3f);
    Sound(SeType::FUSUMA_SHOGUNGETUP);
    co_await Seconds(0.7f);
    AskFigure(*tobemaru, "Zuzubell2");
}

// Needs a type that has a line, since LineOf is dereferenced below. EndingOf has made sure of
// that.
Routine Room::Says(GameResusltType type) {
    constexpr float CHAR_TIME = 0.03f, STANDING = 1.5f;
    const bool isAngry = type == GameResusltType::CHICKEN || type == GameResusltType::OVER;
    const Balloon balloon = isAngry ? m_spiky : m_calm;
    const Ref<GameObject> plate = &balloon.plate->gameObject();
    Sound(type == GameResusltType::CHICKEN ? SeType::SAMURAI_VO01
          : isAngry                        ? SeType::MINUT_RES_WORST
                                           : SeType::COMMON_TALK);
    if (type == GameResusltType::OVER) plate->transform().SetLocalPosition({-130, 640});
    MyTween::Add(plate.get(), 0.2f)->Scale(Scale(1.0f), &MyTween::EaseSineOut);
    co_await Seconds(0.2f);
    // Starts when the plate has reached its full size, so that the throbbing swings between 1.0
    // and 1.06 and doesn't meet the opening tween.
    if (isAngry)
        MyTween::Add(plate.get(), 0.03f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Scale(Scale(1.06f), &MyTween::EaseSineOut);
    if (type == GameResusltType::NICE)  // he shivers
        MyTween::Add(plate.get(), 0.04f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Move(plate->transform().LocalPosition() + Vec3(9, 0), &MyTween::EaseLiner);
    const std::string text = LineOf(type)->says;
    // Shows one more UTF-16 unit each 0.03 seconds: the eleven of the NICE line take 0.33 seconds,
    // and then the whole line stands for 1.5.
    for (int shown = 1; shown <= Utf16Length(text); ++shown) {
        balloon.text->SetParam(CommonLabel::ParamType::TEXT, Utf16Prefix(text, shown));
        co_await Seconds(CHAR_TIME);
    }
    co_await Seconds(STANDING);
    // Emptied before the plate shrinks, so that no writing shrinks along with it.
    balloon.text->SetParam(CommonLabel::ParamType::TEXT, "");
    MyTween::Add(plate.get(), 0.3f)->Scale({}, &MyTween::EaseSineOut);
    co_await Seconds(0.3f);
}

// It gets dark, a blade crosses the screen, and then he is awake.
Routine Room::Slash() {
    // Dark after one second, and it stays so for another half before the flash.
    slashBG->Fade(1.0f, 1.0f, &MyTween::EaseLiner);
    co_await Seconds(1.5f);
    slashFlash->Fade(1.0f, 0.03f, &MyTween::EaseLiner);
    co_await Seconds(0.05f);
    slashFlash->Fade(0.0f, 0.03f, &MyTween::EaseLiner);
    slash->SetAlpha(1.0f);
    slashHead->SetAlpha(1.0f);
    // The move runs along the turned parent's own x axis, from 3200 to 230, and so follows the
    // slant of the blade.
    const Vec3 from = slash->transform().LocalPosition();
    MyTween::Add(&slash->gameObject(), 0.07f)->Move(from - Vec3(2970, 0), &MyTween::EaseCircIn);
    Sound(SeType::SAMURAI_SLASH);
    co_await Seconds(0.03f);
    // The letters run by themselves: each needs 0.7 seconds, a little more than what is left of
    // this routine.
    for (size_t i = 0; i < std::size(m_letters); ++i) StartRoutine(Letter(i));
    co_await Seconds(0.04f);
    MyTween::Add(&slashHead->gameObject(), 0.07f)->Move({-3400, 0}, &MyTween::EaseLiner);
    // The room changes while slashBG still covers it. Were the fade below to start first, one
    // would see the figures swap.
    ShowAnger();
    for (const Ref<CommonSprite>& part : {slash, slashHead, slashBG})
        part->Fade(0.0f, 0.5f, &MyTween::EaseLiner);
    co_await Seconds(0.6f);
}

Routine Room::Letter(size_t number) {
    GameObject* letter = &m_letters[number]->gameObject();
    letter->transform().SetLocalScale(Scale(1.0f));
    MyTween::Add(letter, 0.05f)->Scale(Scale(2.0f), &MyTween::EaseBackOut);
    co_await Seconds(0.45f);
    m_letters[number]->Fade(0.0f, 0.25f, &MyTween::EaseLiner);
}

// Sets everything at once, so that both the slash and a return to the result can use it. Reset has
// the rewinder restore the room afterwards.
void Room::ShowAnger() {
    hat->SetAlpha(0.0f);
    tobemaru->SetActive(false);
    tobemaru_anger->SetAlpha(1.0f);
    kurayamiFade->SetAlpha(0.0f);
    doors->Hide();
}

// Takes the gap in centimetres. A unit is half a centimetre, hence the factor 2: a gap of 10
// leaves the door at 135 - 20 = 115. TIME_OVER and OVER leave before that, as their records aren't
// gaps.
void Room::ShowLastPicture(GameResusltType type, float gap) {
    if (type == GameResusltType::TIME_OVER) return doors->SetX(0.0f);
    if (type == GameResusltType::OVER) return ShowAnger();
    doors->SetX(FUSUMA_RANGE - 2.0f * gap);
    if (type != GameResusltType::CHICKEN) return ShowDream(type);
    doors->Fade(1, 0.3f, 0.0f);
    AskFigure(*tobemaru, "Zuzubell2");
}

// The camera jumps about and comes back.
Routine Room::Shake(float time) {
    // Read once, so that the jumps start from the same place and don't add up. Each turn of the
    // loop puts the camera back before it can end.
    const Vec3 rest = cam3D->transform().LocalPosition();
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        const float angle = Chance().Float(0.0f, 6.2831853f);
        cam3D->transform().SetLocalPosition(rest + Vec3(10.0f * std::sin(angle), 10.0f * std::cos(angle)));
        co_await NextFrame();
        cam3D->transform().SetLocalPosition(rest);
        co_await NextFrame();
    }
}

}  // namespace game::slidedoor
