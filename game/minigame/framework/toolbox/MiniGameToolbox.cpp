// Waits, fades, shakes and motion; the screen, sounds and objects have files of their own.
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/core/Chance.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/sound/VibrationManager.h"
#include "game/ui/CommonSprite.h"

namespace game {

namespace {

constexpr float FADE_CAMERA_DEPTH = 2147483520.0f;  // over every other camera
constexpr float SHAKE_STEP = 0.025f;
constexpr float SHAKE_PLACE = 55.0f, SHAKE_ANGLE = 13.0f, SHAKE_ALONG = 50.0f;
constexpr float BALLOON_TIME = 0.5f, BALLOON_WOBBLE = 30.0f;

// The two overloads let FadeTo() serve both kinds of target, each of which has a tween call of its
// own.
MyTween* FadeTween(SpriteRenderer& target, MyTween* tween, float alpha, MyTween::Easing easing) {
    return tween->Fade(alpha, easing);
}
MyTween* FadeTween(Widget& target, MyTween* tween, float alpha, MyTween::Easing easing) {
    return tween->FadeUIWidget(alpha, easing);
}

void Show(GameObject& object) {
    if (!object.ActiveSelf()) object.SetActive(true);
}

// Red, green and blue change at once, but the alpha stays, so that the fade starts from what is
// seen now. The last line sets the exact end, since the wait counts its own time and can be over
// before the tween is.
template <class Target>
Routine FadeTo(Ref<Target> target, Color color, float alpha, float time, MyTween::EaseType easing) {
    Show(target->gameObject());
    target->SetColor({color.r, color.g, color.b, target->GetColor().a});
    MyTween* tween = MyTween::Add(&target->gameObject(), time);
    co_await MiniGameToolbox::WaitForTweenFinish(FadeTween(*target, tween, alpha, MyTween::EaseOf(easing)));
    target->SetColor({color.r, color.g, color.b, alpha});
}

MyTween* FadeSprite(CommonSprite& sp, float alpha, float time, MyTween::EaseType ease) {
    Show(sp.gameObject());
    MyTween* tween = MyTween::Add(&sp.gameObject(), time)->FadeUIWidget(alpha, MyTween::EaseOf(ease));
    // Pins the exact end value. Whoever gives the returned tween another OnFinish, as
    // WaitForTweenFinish() does, takes this one away.
    tween->OnFinish = Bind(&sp, [&sp, alpha] { sp.SetAlpha(alpha); });
    return tween;
}

MyTween* PopBalloon(GameObject& balloon, float wait, Action<> callback, bool staysActive) {
    // Shrunk to nothing before it is switched on, or it would be seen for a moment at its former
    // size.
    balloon.transform().SetLocalScale({});
    balloon.SetActive(true);
    const auto wobble = [](float, float, float v) {
        // Begins at 30 degrees, passes -15 at v 0.5 and ends at 0. The start and end that the
        // tween hands in aren't used.
        return (1.0f - v) * BALLOON_WOBBLE * CosDegrees(360.0f * v);
    };
    MyTween* tween = MyTween::Add(&balloon, BALLOON_TIME)
                         ->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseBackOut)
                         ->Rotate(Vec3(), +wobble);
    tween->OnFinish = Bind(&balloon, [&balloon, wait, callback = std::move(callback), staysActive] {
        if (staysActive) balloon.transform().SetLocalAngles({});
        // A balloon that stays has no second tween, and so its callback isn't called.
        if (wait <= 0.0f) return;
        // With a wait of 2 the callback comes about 3 seconds after the start: 0.5 to grow, 2 to
        // stand and 0.5 to shrink.
        MyTween* away = MyTween::Add(&balloon, BALLOON_TIME, wait)->Scale({}, &MyTween::EaseBackIn);
        away->OnFinish = Bind(&balloon, [&balloon, callback, staysActive] {
            callback();
            if (!staysActive) balloon.SetActive(false);
        });
    });
    // This is the tween that pops up. Its OnFinish starts the one that goes away, so a caller that
    // replaces it leaves the balloon standing.
    return tween;
}

}  // namespace

RoutineHandle MiniGameToolbox::ExecDelay(float delay, Action<> callback) {
    return ToolOwner().StartRoutine(_ExecDelay(delay, std::move(callback)));
}

Routine MiniGameToolbox::_ExecDelay(float delay, Action<> callback) {
    co_await Seconds(delay);
    callback();
}

Routine MiniGameToolbox::Progress(float duration, Action<float> action) {
    // A duration of 0 or less skips the loop, and with it the division, and leaves just the
    // closing 1. One second in steps of 0.4 gives 0, 0.4, 0.8 and 1.
    for (float elapsed = 0.0f; duration > 0.0f && elapsed <= duration; elapsed += Time::Delta()) {
        action(elapsed / duration);
        co_await NextFrame();
    }
    action(1.0f);
}

MyTween* MiniGameToolbox::FadeIn(CommonSprite* sp, float time, EaseType ease) {
    return FadeSprite(*sp, 1.0f, time, ease);
}
MyTween* MiniGameToolbox::FadeOut(CommonSprite* sp, float time, EaseType ease) {
    return FadeSprite(*sp, 0.0f, time, ease);
}

MyTween* MiniGameToolbox::FadeIn(Color color, float time, EaseType ease) {
    return FadeScreen(color, time, ease, 1.0f);
}
MyTween* MiniGameToolbox::FadeOut(Color color, float time, EaseType ease) {
    return FadeScreen(color, time, ease, 0.0f);
}
MyTween* MiniGameToolbox::FadeScreen(Color color, float time, EaseType ease, float alpha) {
    _cameraFade->SetDepth(FADE_CAMERA_DEPTH);
    // The alpha is kept, so a fade that begins while the screen is half covered goes on from
    // there.
    _spFade->SetColor({color.r, color.g, color.b, _spFade->GetAlpha()});
    return FadeSprite(*_spFade, alpha, time, ease);
}

Routine MiniGameToolbox::FadeIn(Ref<SpriteRenderer> spr, Color color, float time, EaseType easing) {
    co_await FadeTo(spr, color, 1.0f, time, easing);
    co_await NextFrame();
}
Routine MiniGameToolbox::FadeOut(Ref<SpriteRenderer> spr, Color color, float time, EaseType easing) {
    return FadeTo(std::move(spr), color, 0.0f, time, easing);
}
Routine MiniGameToolbox::FadeIn(Ref<Widget> sp, Color color, float time, EaseType easing) {
    return FadeTo(std::move(sp), color, 1.0f, time, easing);
}
Routine MiniGameToolbox::FadeOut(Ref<Widget> sp, Color color, float time, EaseType easing) {
    return FadeTo(std::move(sp), color, 0.0f, time, easing);
}

void MiniGameToolbox::DeviceVibration(bool playerOnly) {
    if (!playerOnly || ToolIsActivePlayer()) VibrationManager::Vibration();
}

Routine MiniGameToolbox::ObjVibration(Ref<GameObject> obj, Vec3 dir, float time, float power, float speed) {
    // A higher speed shortens the step, not the way: speed 2 turns round every 0.0125 seconds.
    // Zero and less count as 1.
    const float step = SHAKE_STEP / (speed <= 0.0f ? 1.0f : speed);
    const Vec3 rest = obj->transform().LocalPosition();
    Vec3 along = Normalized(dir);
    // Time is counted in steps, not measured, so the number of swings depends on time and speed
    // alone. A time shorter than one step gives no swing.
    for (float elapsed = step; elapsed <= time; elapsed += step) {
        along = -along;
        // A quarter of a cosine, which falls slowly at first: halfway 0.71 is left, about 35 units
        // at power 1.
        const float left = CosDegrees(90.0f * std::clamp(elapsed / time, 0.0f, 1.0f));
        obj->transform().SetLocalPosition(rest + along * (left * power * SHAKE_ALONG));
        co_await Seconds(step);
    }
    obj->transform().SetLocalPosition(rest);
}

Routine MiniGameToolbox::ObjVibration(Ref<GameObject> obj, float time, float power, float speed,
                                      bool verticality) {
    return ObjVibration(std::move(obj), verticality ? Vec3(0.0f, 1.0f) : Vec3(1.0f, 0.0f), time, power,
                        speed);
}

Routine MiniGameToolbox::CameraVibration(float time, float power, float speed, bool verticality) {
    return ObjVibration(&mainCamera->gameObject(), time, power, speed, verticality);
}

Routine MiniGameToolbox::ShakeInPlace(Ref<GameObject> obj, float time, float power, float swing,
                                      float damping) {
    const Vec3 place = obj->transform().LocalPosition(), angles = obj->transform().LocalAngles();
    damping = std::clamp(damping, 0.0f, 1.0f);
    float axis = 1.0f;
    for (float elapsed = SHAKE_STEP; elapsed <= time; elapsed += SHAKE_STEP) {
        const float left = CosDegrees(90.0f * elapsed / time);
        // Halfway, left is 0.71. Damping 0 keeps that, and damping 1 multiplies it by itself,
        // which makes 0.5.
        const float strength = left * power * (1.0f - (1.0f - left) * damping);
        const float x = Chance().Float(-0.5f, 0.5f), y = Chance().Float(-0.5f, 0.5f), turn = Chance().Float();
        // Each place is reckoned from the resting one, not from the last, so that the random
        // offsets don't add up to a drift.
        obj->transform().SetLocalPosition(place + Vec3(x, y) * (strength * SHAKE_PLACE * swing));
        obj->transform().SetLocalAngles(angles + Vec3(0.0f, 0.0f, axis * turn * strength * SHAKE_ANGLE));
        axis = -axis;
        co_await Seconds(SHAKE_STEP);
    }
    obj->transform().SetLocalPosition(place);
    obj->transform().SetLocalAngles(angles);
}

float MiniGameToolbox::GetAnimNormalizedTime(const Animator& animator, int32_t animLayer) {
    return animator.CurrentState(animLayer).normalizedTime;
}
bool MiniGameToolbox::IsFinishedAnimator(const Animator& animator, int32_t animLayer) {
    return GetAnimNormalizedTime(animator, animLayer) >= 1.0f;
}

Routine MiniGameToolbox::WaitFinishAnimator(Ref<Animator> animator, Action<> OnFinish, int32_t animLayer,
                                            float timeout) {
    // PlayPosAnimator() starts its state a step late, so a look taken at once could still measure
    // what played before.
    co_await NextFrame();
    co_await NextFrame();
    if (animator->Speed() < 0.001f) co_return;
    // The end of the loop at hand: 0.2 gives 1, and 1.3 gives 2.
    const float loopEnd = std::ceil(GetAnimNormalizedTime(*animator, animLayer));
    float last = 0.0f;
    // Running out of time is an end like the others, and OnFinish is called then, too.
    for (float elapsed = Time::Delta(); elapsed <= timeout; elapsed += Time::Delta()) {
        const float now = GetAnimNormalizedTime(*animator, animLayer);
        // A time that runs backwards means that the state was started anew or another has taken
        // over, so the awaited loop is gone.
        if (now > loopEnd || now < last) break;
        last = now;
        co_await NextFrame();
    }
    OnFinish();
}

void MiniGameToolbox::PlayPosAnimator(Ref<Animator> animator, float normalizedTime, int32_t animLayer) {
    ToolOwner().StartRoutine(_PlayPosAnimator(std::move(animator), normalizedTime, animLayer));
}
Routine MiniGameToolbox::_PlayPosAnimator(Ref<Animator> animator, float normalizedTime, int32_t animLayer) {
    co_await NextFrame();
    // Asked after the wait, because the object may have been switched off in between.
    if (animator->gameObject().ActiveSelf()) animator->Play({}, animLayer, std::max(normalizedTime, 0.0f));
}

Routine MiniGameToolbox::WaitForTweenFinish(Ref<MyTween> tween, Action<> onFinish) {
    if (!tween) co_return;
    // onFinish hangs on the tween and isn't called from here. On an object that isn't active it is
    // dropped, though the wait below still takes place.
    tween->OnFinish = tween->gameObject().IsActive() ? onFinish : Action<>();
    const float duration = tween->Duration();
    // The tween isn't asked again once its duration is known. The count starts with one step
    // already over: 1 second in steps of 0.25 waits three times.
    for (float elapsed = Time::Delta(); elapsed < duration; elapsed += Time::Delta()) co_await NextFrame();
}

MyTween* MiniGameToolbox::Common_BalloonControl(GameObject* gameObj, float wait, Action<> callback) {
    return PopBalloon(*gameObj, wait, std::move(callback), true);
}
MyTween* MiniGameToolbox::Common_FukidashiControl(GameObject* gameObj, float wait, Action<> callback) {
    return PopBalloon(*gameObj, wait, std::move(callback), false);
}

Routine MiniGameToolbox::ParabolicMove(Ref<GameObject> obj, Vec3 target, float deg, float time) {
    const Vec3 start = obj->transform().LocalPosition(), way = target - start;
    // The curve is y = bend * x * x + slope * x, with bend chosen so that it meets the target. For
    // a way of 100 to the right at 45 degrees slope is 1 and bend -0.01, so the top is 25 at x 50.
    // To the left x is negative, so a rising start needs an angle over 90, such as 135.
    const float slope = SinDegrees(deg) / CosDegrees(deg);
    // A target straight above or below has no such curve: the way there is a line.
    const float bend = way.x == 0.0f ? 0.0f : (way.y - slope * way.x) / (way.x * way.x);
    for (float elapsed = Time::Delta(); elapsed <= time; elapsed += Time::Delta()) {
        const float part = elapsed / time, x = part * way.x;
        const float y = way.x == 0.0f ? part * way.y : (bend * x + slope) * x;
        // The curve has no z: the object keeps that of its start until the last line puts it on
        // the target.
        obj->transform().SetLocalPosition(start + Vec3(x, y));
        co_await NextFrame();
    }
    obj->transform().SetLocalPosition(target);
}

}  // namespace game
