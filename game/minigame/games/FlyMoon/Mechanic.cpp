#include "game/minigame/games/FlyMoon/Mechanic.h"

#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "game/sound/SoundManager.h"

namespace game::flymoon {
namespace {

using SeType = SoundManager::SeType;

constexpr Vec3 MOUTH_POS{-66, 144}, EYE_R_POS{-98, 200}, EYE_L_POS{-35, 200}, BALLOON_POS{170, 440};
constexpr float CHAR_TIME = 0.03f, MOUTH_TIME = 0.075f, SHUT_TIME = 0.1f;
constexpr std::string_view MOUTHS[] = {"", "mechanic_mouth_01", "mechanic_mouth_02", "mechanic_mouth_01"};

Random& Dice() { return Phone::Current().DecorationRandom(); }

}  // namespace

Mechanic* Mechanic::Create(GameObject& parent, Pictures& pictures) {
    CommonSprite* balloon = pictures.Add(parent, "fukidashi", "fukidashi_01");
    CommonLabel* label = pictures.Text(balloon->gameObject(), "label", 36, 0.0f, "");
    label->SetParam(CommonLabel::ParamType::PIVOT, Pivot::TOP_LEFT);

    CommonSprite* body = pictures.Add(parent, "mechanic", "mechanic_01");
    auto* self = body->gameObject().AddComponent<Mechanic>();
    self->mechanic = body, self->fukidashi = balloon, self->fukidashiLabel = label;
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
    fukidashi->transform().SetLocalPosition(pos + BALLOON_POS);
    fukidashi->transform().SetLocalScale({1, 0, 1});
}

void Mechanic::Reset() {
    gameObject().SetActive(true);
    mechanic->ClearMyTween();
    mechanic->transform().SetLocalPosition(mechanicInitPos);
    Push(false);
    StopMechanicEyes();
    StopMechanicMouth();
    fukidashi->ClearMyTween();
    fukidashi->transform().SetLocalScale({1, 0, 1});
}

Routine Mechanic::ShowFukidashi(std::string text, float time, Vec3 pos, float delay, bool close) {
    SoundManager& sound = SoundManager::instance();
    fukidashiLabel->transform().SetLocalPosition(pos);
    fukidashiLabel->SetParam(CommonLabel::ParamType::TEXT, "");
    co_await Seconds(delay);
    sound.PlaySe(SeType::COMMON_TALK, 1.2f);
    MyTween::Add(&fukidashi->gameObject(), 0.25f)->Scale({1, 1, 1}, &MyTween::EaseSineOut);
    co_await Seconds(0.24f);
    for (int32_t shown = 1; shown <= Utf16Length(text); ++shown) {
        if (shown == 1 || !sound.isSePlaying()) sound.PlaySe(SeType::FLYMOON_FUKIDASHI);
        fukidashiLabel->SetParam(CommonLabel::ParamType::TEXT, Utf16Prefix(text, shown));
        co_await Seconds(CHAR_TIME);
    }
    sound.StopSe(0.1f);
    co_await Seconds(time);
    if (!close) co_return;
    MyTween::Add(&fukidashi->gameObject(), 0.15f)->Scale({1, 0, 1}, &MyTween::EaseSineOut);
    co_await Seconds(0.25f);
}

void Mechanic::Push(bool push) { mechanic->SetImage(push ? "mechanic_02" : "mechanic_01"); }

Routine Mechanic::Leave() {
    MyTween::Add(&gameObject(), 0.6f)
        ->Move(transform().LocalPosition() - Vec3(700, 0), &MyTween::EaseCubicIn);
    co_await Seconds(0.6f);
    gameObject().SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// His face

void Mechanic::Blink(float delay) {
    switchMechanicEyes.Stop();
    switchMechanicEyes = StartRoutine(SwitchMechanicEyes(delay));
}
void Mechanic::Talk(float delay) {
    switchMechanicMouth.Stop();
    switchMechanicMouth = StartRoutine(SwitchMechanicMouth(delay));
}
void Mechanic::StopMechanicEyes() {
    switchMechanicEyes.Stop();
    SetEyes(0.0f);
}
void Mechanic::StopMechanicMouth() {
    switchMechanicMouth.Stop();
    SetMouth("");
}

Routine Mechanic::SwitchMechanicEyes(float delay) {
    co_await Seconds(delay);
    while (true) {
        co_await Seconds(Dice().Float(0.2f, 1.7f));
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
        half->SetAlpha(picture.empty() ? 0.0f : 1.0f);
        if (!picture.empty()) half->SetImage(picture);
    }
}

}  // namespace game::flymoon
