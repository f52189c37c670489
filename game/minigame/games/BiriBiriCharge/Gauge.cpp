/*
 * Builds the voltage display and animates it on two levels: the component's own object slides in
 * and out, while its child picture pulses in scale and carries the hearts, labels and effect
 * along. Create runs Build at once, so the other methods can count on their pictures. Reset leaves
 * the display inactive until Show, and SetCharged puts out whatever OnSpark has lit.
 */
#include "game/minigame/games/BiriBiriCharge/Gauge.h"

#include <algorithm>

#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Rules.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"
#include "game/sound/SoundManager.h"

namespace game::biribiricharge {
namespace {

// Both are added to m_top: with 667 the gauge rests at y 467 and waits out of sight at y 847.
constexpr Vec3 SHOWN(0, -200), HIDDEN(0, 180);  // from the screen's upper edge
constexpr float GAUGE_SCALE = 0.96f;

}  // namespace

Gauge* Gauge::Create(GameObject& parent, float top) {
    auto* gauge = Util::CreateObject<Gauge>(&parent, "Gauge");
    gauge->Build(top);
    return gauge;
}

void Gauge::Build(float top) {
    m_top = top;
    Pictures pictures{ATLAS};
    gauge = pictures.Add(gameObject(), "gauge", "gauge");
    GameObject& body = gauge->gameObject();
    side[0] = pictures.Add(body, "side_l", "gauge_side_heart", {-324, 22.2f});
    side[1] = pictures.Add(body, "side_r", "gauge_side_heart", {324, 22.2f});
    gauge_thunder = pictures.Add(body, "mark", "gauge_thunder", {-231.5f, 10});
    voltLabal = pictures.Digits(body, "voltCurrentLabal", "num_81x81", Pivot::RIGHT, {270, 10}, -15);
    voltLabal->transform().SetLocalScale(Scale(0.835f));
    targetVoltNum = pictures.Digits(body, "voltTargetLabel", "num_81x81", Pivot::RIGHT, {180, -126}, -15);
    targetVoltNum->transform().SetLocalScale({0.45f, 0.5f, 1});
    effect_thunder_gauge =
        AddFigure(body, DIR_PATH_PREFAB, "26_effect_gauge_thunder", "thunder_gauge", GAUGE_THUNDER, false);
}

void Gauge::Reset(int32_t target) {
    // Running tweens are cleared before the scale is set, as a pulse still under way would write
    // over it. Slide and pulse sit on different objects, so both have to be cleared.
    Util::ClearMyTween(&gameObject());
    Util::ClearMyTween(&gauge->gameObject());
    gauge->transform().SetLocalScale(Scale(GAUGE_SCALE));
    gameObject().SetActive(false);
    SetCharged(false);
    SetVoltLabel(0);
    targetVoltNum->SetParam(CommonLabel::ParamType::TEXT, VoltText(target));
}

void Gauge::Show(bool atOnce) {
    gameObject().SetActive(true);
    transform().SetLocalPosition(Vec3(0, m_top) + (atOnce ? SHOWN : HIDDEN));
    if (!atOnce) MyTween::Add(&gameObject(), 0.25f)->Move(Vec3(0, m_top) + SHOWN, &MyTween::EaseSineOut);
}

// Only moves the object, which stays active above the edge until Reset switches it off.
void Gauge::Hide() {
    MyTween::Add(&gameObject(), 0.3f)->Move(Vec3(0, m_top) + HIDDEN, &MyTween::EaseQuadOut);
}

void Gauge::SetVoltLabel(int32_t volt) { voltLabal->SetParam(CommonLabel::ParamType::TEXT, VoltText(volt)); }

// Runs as a coroutine, one step a frame, and fixes the digits from the last to the first. With
// three digits they settle at steps 36, 53 and 70. A text without digits ends the loop before the
// label is written.
Routine Gauge::Reveal(int32_t volt) {
    constexpr int FIRST = 36, EVERY = 17, ROLL = 3;  // steps
    const std::string text = VoltText(volt);
    const auto isDigit = [](char one) { return one >= '0' && one <= '9'; };
    const int digits = static_cast<int>(std::ranges::count_if(text, isDigit));
    for (int step = 0, known = 0; known < digits; ++step) {
        if (step >= FIRST + EVERY * known) {
            ++known;
            // The digit that completes the number sounds at 1.4 instead of 0.9.
            Sound(SeType::MINUT_WATCH, known == digits ? 1.4f : 0.9f);
        }
        // Rolling digits change on every third step only, but the complete number is written at
        // once, so the label ends on the exact text.
        if (step % ROLL == 0 || known == digits) {
            std::string shown = text;
            int hidden = digits - known;
            // The leading digits are the ones replaced. For 120 with one digit known, two random
            // digits stand before the 0. The digit test comes first, so other characters keep
            // their place and don't use up the hidden count.
            for (char& one : shown)
                if (isDigit(one) && hidden-- > 0) one = static_cast<char>('0' + Chance().Int(0, 10));
            voltLabal->SetParam(CommonLabel::ParamType::TEXT, shown);
        }
        co_await NextFrame();
    }
}

void Gauge::SetCharged(bool charged) {
    // Both states start from the same dark rest: fades are stopped, scales are back at 1 and the
    // hearts are out. Only then does the mark begin its endless glow.
    for (const Ref<CommonSprite>& glowing : {gauge_thunder, side[0], side[1]}) {
        glowing->ClearMyTween();
        glowing->transform().SetLocalScale({1, 1, 1});
        glowing->SetAlpha(0.0f);
    }
    effect_thunder_gauge->SetActive(false);
    if (charged)
        MyTween::Add(&gauge_thunder->gameObject(), 0.55f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseCubicInOut);
}

void Gauge::OnSpark(bool right) {
    constexpr float TIME = 0.12f;
    CommonSprite& heart = *side[right ? 1 : 0];
    // The scale tweens name only their target, so the starting scale is set by hand here and for
    // the gauge below. Otherwise a spark that comes during a pulse could start from an enlarged
    // size.
    heart.transform().SetLocalScale({1, 1, 1});
    MyTween::Add(&heart.gameObject(), TIME, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseSineOut)
        ->Scale(Scale(1.3f), &MyTween::EaseSineOut);
    gauge->transform().SetLocalScale(Scale(GAUGE_SCALE));
    MyTween::Add(&gauge->gameObject(), TIME, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(GAUGE_SCALE * 1.05f), &MyTween::EaseSineOut);
    // Stays on after the pulse, until SetCharged switches it off.
    effect_thunder_gauge->SetActive(true);
}

}  // namespace game::biribiricharge
