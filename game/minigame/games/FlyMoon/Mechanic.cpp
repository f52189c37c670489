/*
 * Shows the mechanic: one body picture with halves of a mouth and two eyelids laid over it, and a
 * speech balloon beside him. Create builds the parts, SetInitPos stores his place, and Reset
 * brings him there, so they are needed in this order. Blink and Talk each run an endless routine,
 * kept in a handle, until the matching stop method ends it and restores the resting face.
 */
#include "game/minigame/games/FlyMoon/Mechanic.h"

#include "game/core/Chance.h"
#include "game/sound/SoundManager.h"

namespace game::flymoon {
namespace {

constexpr Vec3 MOUTH_POS{-66, 144}, EYE_R_POS{-98, 200}, EYE_L_POS{-35, 200}, BALLOON_POS{170, 440};
constexpr float MOUTH_TIME = 0.075f, SHUT_TIME = 0.1f;
// One round takes four steps of 0.075 seconds, 0.3 in all. The first mouth stands on both sides of
// the second, so it closes by the way it opened.
constexpr std::string_view MOUTHS[] = {"", "mechanic_mouth_01", "mechanic_mouth_02", "mechanic_mouth_01"};

}  // namespace

Mechanic* Mechanic::Create(GameObject& parent, Pictures& pictures) {
    // Made before the body, so it lies behind him. It is his sibling and not his child, so it does
    // not follow when he walks off.
    CommonSprite* balloon = pictures.Add(parent, "fukidashi", "fukidashi_01");
    CommonLabel* label = pictures.Text(balloon->gameObject(), "label", 36, 0.0f, "");
    label->SetParam(CommonLabel::ParamType::PIVOT, Pivot::TOP_LEFT);

    CommonSprite* body = pictures.Add(parent, "mechanic", "mechanic_01");
    auto* self = body->gameObject().AddComponent<Mechanic>();
    self->mechanic = body, self->fukidashi = balloon;
    self->m_talk = balloon->gameObject().AddComponent<TalkBalloon>();
    self->m_talk->Init(balloon->gameObject(), *label,
                       {.lineDown = 0,
                        .voiceEvery = 0,
                        .volume = 0.5f,
                        .voice = {SeType::FLYMOON_FUKIDASHI},
                        .popVolume = 1.2f,
                        .closedScale = {1, 0, 1}});
    GameObject& object = body->gameObject();
    CommonSprite* mouth = pictures.Add(object, "mechanicMouth1", MOUTHS[1], MOUTH_POS, Pivot::RIGHT);
    self->mechanicMouth[0] = mouth;
    self->mechanicMouth[1] = pictures.Mirror(*mouth, "mechanicMouth2", {-0.5f, 0});
    CommonSprite* eye = pictures.Add(object, "mechanicEyeR", "mechanic_eye_01", EYE_R_POS);
    self->mechanicEyes[0] = eye;
    self->mechanicEyes[1] = pictures.Mirror(*eye, "mechanicEyeL", EYE_L_POS - EYE_R_POS);
    self->SetEyes(0.0f);
    self->SetMouth("");
    return self;
}

void Mechanic::SetInitPos(Vec3 pos) {
    mechanicInitPos = pos;
    // Only the balloon moves at once; he himself waits for Reset.
    fukidashi->transform().SetLocalPosition(pos + BALLOON_POS);
}

void Mechanic::Reset() {
    // Leave switches him off, and its tween could still be pulling him aside; both are undone
    // before he is put back.
    gameObject().SetActive(true);
    mechanic->ClearMyTween();
    mechanic->transform().SetLocalPosition(mechanicInitPos);
    Push(false);
    StopMechanicEyes();
    StopMechanicMouth();
    m_talk->Reset();
}

Routine Mechanic::ShowFukidashi(std::string text, float time, Vec3 pos, float delay, bool close) {
    // The old words go before the delay, not after it, so they do not stand there through the
    // pause.
    m_talk->Clear();
    co_await Seconds(delay);
    co_await m_talk->Say(std::move(text), time, pos, close);
}

void Mechanic::Push(bool push) { mechanic->SetImage(push ? "mechanic_02" : "mechanic_01"); }

Routine Mechanic::Leave() {
    MyTween::Add(&gameObject(), 0.6f)
        ->Move(transform().LocalPosition() - Vec3(700, 0), &MyTween::EaseCubicIn);
    // As long as the tween: switched off sooner, he would vanish on the way.
    co_await Seconds(0.6f);
    gameObject().SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// His face

void Mechanic::Blink(float delay) {
    // A routine still running is stopped first, or two loops would work the same eyelids.
    switchMechanicEyes.Stop();
    switchMechanicEyes = StartRoutine(SwitchMechanicEyes(delay));
}
void Mechanic::Talk(float delay) {
    switchMechanicMouth.Stop();
    switchMechanicMouth = StartRoutine(SwitchMechanicMouth(delay));
}
void Mechanic::StopMechanicEyes() {
    switchMechanicEyes.Stop();
    // The loop may be stopped in the middle of a blink, so the eyes are opened by hand.
    SetEyes(0.0f);
}
void Mechanic::StopMechanicMouth() {
    switchMechanicMouth.Stop();
    SetMouth("");
}

Routine Mechanic::SwitchMechanicEyes(float delay) {
    co_await Seconds(delay);
    while (true) {
        // The sprites are closed lids: invisible for 0.2 to 1.7 seconds, then shown for 0.1.
        co_await Seconds(Chance().Float(0.2f, 1.7f));
        SetEyes(1.0f);
        co_await Seconds(SHUT_TIME);
        SetEyes(0.0f);
    }
}

Routine Mechanic::SwitchMechanicMouth(float delay) {
    co_await Seconds(delay);
    for (size_t step = 0;; ++step) {
        SetMouth(MOUTHS[step % std::size(MOUTHS)]);
        co_await Seconds(MOUTH_TIME);
    }
}

void Mechanic::SetEyes(float alpha) {
    for (const Ref<CommonSprite>& eye : mechanicEyes) eye->SetAlpha(alpha);
}
void Mechanic::SetMouth(std::string_view picture) {
    for (const Ref<CommonSprite>& half : mechanicMouth) {
        // Without a name both halves turn transparent and keep their last image, as there is none
        // to set.
        half->SetAlpha(picture.empty() ? 0.0f : 1.0f);
        if (!picture.empty()) half->SetImage(picture);
    }
}

}  // namespace game::flymoon
