/*
 * Animates a GameObject's position, rotation, scale, colour, fill or a named member over time. Add
 * readies the object's one MyTween, and calls such as Move or Fade then hand it TweenInfo parts
 * through Tween, which enables it and so enters it in TweenRunner's list. In the TWEENS phase the
 * runner calls Advance, which uses up the delay, moves time on, passes the parts a progress v and
 * lets EndRun loop, turn back or finish. Callbacks may restart, stop or free the tween in the
 * middle of this, so m_running, m_dropped and the Ref checks keep what is in use alive or notice
 * that it is gone.
 */
#include "game/core/MyTween.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/TweenInfos.h"

namespace game {
namespace {

constexpr float HAIR = 0.001f * Time::STEP;  // a sum of steps misses its end by less

}  // namespace

// Advances the phone's tweens, in the order in which they began to run.
class TweenRunner : public Singleton<TweenRunner> {
public:
    void OnInit() { Phone::Current().On(Phase::TWEENS) += Bind(this, &TweenRunner::Run); }
    void Add(MyTween* tween) { m_tweens.push_back(tween); }
    // Leaves a null in place of the tween, since erasing would shift the entries under a Run in
    // progress.
    void Remove(MyTween* tween) {
        std::replace(m_tweens.begin(), m_tweens.end(), tween, static_cast<MyTween*>(nullptr));
    }

private:
    void Run() {
        // The count is taken beforehand, so tweens added by callbacks wait for the next run.
        // Indexes stay valid when the vector grows.
        for (std::size_t i = 0, count = m_tweens.size(); i < count; ++i) {
            MyTween* tween = m_tweens[i];
            // Each finished advance sets m_firstStep to the next step, so a tween isn't advanced
            // twice in one step.
            if (!tween || tween->m_firstStep > Time::StepCount()) continue;
            // Tells afterwards whether a callback has freed the tween.
            Ref<MyTween> held(tween);
            // A failing tween is logged, and the others still get their turn.
            try {
                tween->Advance(Time::Delta());
            } catch (const std::exception& failure) {
                LogException(failure.what(), held ? held->gameObject().Name() : "tween");
            }
            if (!held) continue;
            held->m_running = false;
            // Only now has Advance left the parts that were replaced during its run, so they can
            // be destroyed.
            held->m_dropped.clear();
            held->m_firstStep = Time::StepCount() + 1;  // also when it is started anew
        }
        std::erase(m_tweens, nullptr);
    }
    std::vector<MyTween*> m_tweens;
};

void MyTween::OnEnabled() { TweenRunner::instance().Add(this); }
void MyTween::OnDisabled() {
    // At the end the runner may be gone before the tweens are.
    if (TweenRunner* runner = TweenRunner::instanceOrNull()) runner->Remove(this);
}

// Waiting ends when the tween finishes, is stopped or cleared, or is freed. A looping tween keeps
// its waiter until then.
bool MyTween::TweenWait::keepWaiting() const { return outerClass && outerClass->m_playing; }

// An object has one MyTween to reuse, so a new tween replaces the one under way. Callbacks set
// earlier stay, and the tween isn't enabled until a part is added.
MyTween* MyTween::Add(GameObject* go, float duration, float delay, Loop loop) {
    MyTween* tween = go->GetOrAddComponent<MyTween>();
    tween->m_duration = duration;
    tween->m_delay = delay;
    tween->m_loop = loop;
    tween->time = 0.0f;
    tween->m_inverse = false;
    tween->m_playing = true;
    // When called from a callback, a part may still be at work further up the call stack. It is
    // parked in m_dropped instead of being destroyed.
    if (tween->m_running) {
        for (auto& info : tween->m_infos) tween->m_dropped.push_back(std::move(info));
    }
    tween->m_infos.clear();
    return tween;
}

// Parts added one after another run side by side on the same time and delay.
MyTween* MyTween::Tween(std::unique_ptr<TweenInfo> info) {
    m_infos.push_back(std::move(info));
    SetEnabled(true);
    return this;
}

void MyTween::Advance(float dt) {
    m_running = true;
    // A step spent on the delay updates no part; the movement begins with the next step.
    if (m_delay > HAIR) {
        m_delay -= dt;
        if (m_delay < -HAIR) time += m_delay;
        if (m_delay < HAIR) m_delay = 0.0f;
        return;
    }
    Ref<MyTween> self(this);
    // Fires once, after the first delay, and is then cleared so that loops don't repeat it. The
    // tween may be gone after the call.
    if (OnStart) {
        OnStart();
        if (!self) return;
        OnStart.Clear();
    }
    time += m_inverse ? -dt : dt;
    // Snapping to the exact ends cures rounding, so that EndRun's comparisons hold and the parts
    // get exactly 0 or 1.
    if (m_inverse && time < HAIR) time = 0.0f;
    if (!m_inverse && time > m_duration - HAIR) time = m_duration;
    // With a duration of 0.5, a time of 0.125 gives 0.25. A zero duration goes straight to 1 and
    // avoids the division.
    float v = m_duration > 0.0f ? time / m_duration : 1.0f;
    // The size is read anew each round, because an Update that leads to Add, Stop or Clear empties
    // m_infos.
    for (std::size_t i = 0; i < m_infos.size(); ++i) m_infos[i]->Update(v);
    OnUpdate();
    if (self) EndRun();
}

// Does nothing until time reaches the end it is heading for. Each callback is the last step of its
// branch, since it may free the tween.
void MyTween::EndRun() {
    if (m_inverse) {
        if (time > 0.0f) return;
        // A ping-pong runs time from 0 to m_duration and back to 0. The ONCE kind finishes there,
        // the LOOP kind sets out again after m_loopDelay.
        if (m_loop == Loop::PING_PONG_ONCE) {
            m_inverse = false;
            Finish();
        } else if (m_loop == Loop::PING_PONG_LOOP) {
            m_inverse = false;
            m_delay = m_loopDelay;
            OnLoop();
        }
        return;
    }
    if (time < m_duration) return;
    if (m_loop == Loop::LOOP) {
        time = 0.0f;
        m_delay = m_loopDelay;
        OnLoop();
    } else if (m_loop == Loop::PING_PONG_ONCE || m_loop == Loop::PING_PONG_LOOP) {
        // time stays at m_duration, and from here on Advance counts it down.
        m_inverse = true;
        m_delay = m_pingPongDelay;
        OnPingPong();
    } else {
        Finish();
    }
}

// OnFinish comes last: it may start this very tween again or free it.
void MyTween::Finish() {
    SetEnabled(false);
    m_delay = m_loopDelay = m_pingPongDelay = 0.0f;
    m_playing = false;
    // The handler is moved out first, so it runs once and may set a new OnFinish or free the tween
    // while it runs.
    Action<> finish = std::exchange(OnFinish, {});
    finish();
}

// Leaves the object where it is and still calls OnFinish, unlike Clear.
void MyTween::Stop() {
    if (m_running) std::move(m_infos.begin(), m_infos.end(), std::back_inserter(m_dropped));
    m_infos.clear();
    Finish();
}

// Ends the tween silently: the callbacks are dropped, not called, and a tween waited for counts as
// over.
void MyTween::Clear() {
    SetEnabled(false);
    m_loop = Loop::ONCE;
    for (Action<>* action : {&OnStart, &OnUpdate, &OnFinish, &OnLoop, &OnPingPong}) action->Clear();
    if (m_running) std::move(m_infos.begin(), m_infos.end(), std::back_inserter(m_dropped));
    m_infos.clear();
    m_playing = false;
}

// These static forms start a new tween through Add and give it a single part with the default
// easing.
MyTween* MyTween::Move(GameObject* go, Vec3 pos, float duration, float delay) {
    return Add(go, duration, delay)->Move(pos);
}
MyTween* MyTween::MoveBezier(GameObject* go, Vec3 end, Vec3 control, float duration, float delay) {
    return Add(go, duration, delay)->MoveBezier(end, control);
}
MyTween* MyTween::Rotate(GameObject* go, Vec3 rot, float duration, float delay) {
    return Add(go, duration, delay)->Rotate(rot);
}
MyTween* MyTween::Rotate(GameObject* go, float angle, float time) {
    // A single angle turns about the z axis.
    return Rotate(go, Vec3(0.0f, 0.0f, angle), time, 0.0f);
}
MyTween* MyTween::Color(GameObject* go, engine::Color start, engine::Color end, float time) {
    return Add(go, time)->Color(start, end);
}

namespace {

// An easing left unset falls back to the caller's choice: EaseExpoOut for plain moves, turns and
// scales, EaseLiner for the rest.
MyTween::Easing Or(MyTween::Easing easing, MyTween::Easing::Function otherwise) {
    return easing ? std::move(easing) : MyTween::Easing(otherwise);
}

template <class Info, class... Arguments>
std::unique_ptr<Info> Make(Arguments&&... arguments) {
    auto info = std::make_unique<Info>();
    info->Init(std::forward<Arguments>(arguments)...);
    return info;
}

}  // namespace

MyTween* MyTween::Move(Vec3 pos, Easing easing) {
    return Tween(Make<TweenInfoMove>(&gameObject(), pos, Or(std::move(easing), &EaseExpoOut)));
}
MyTween* MyTween::MoveBezier(Vec3 end, Vec3 control, Easing easing) {
    return Tween(Make<TweenInfoMoveBezier>(&gameObject(), end, control, Or(std::move(easing), &EaseLiner)));
}
MyTween* MyTween::Rotate(Vec3 rot, Easing easing) {
    return Tween(Make<TweenInfoRotate>(&gameObject(), rot, Or(std::move(easing), &EaseExpoOut)));
}
MyTween* MyTween::Scale(Vec3 scale, Easing easing) {
    return Tween(Make<TweenInfoScale>(&gameObject(), scale, Or(std::move(easing), &EaseExpoOut)));
}
MyTween* MyTween::ScaleBezier(Vec3 end, Vec3 control, Easing easing) {
    return Tween(Make<TweenInfoScaleBezier>(&gameObject(), end, control, Or(std::move(easing), &EaseLiner)));
}

MyTween* MyTween::Color(engine::Color start, engine::Color end, Easing easing) {
    return Tween(
        Make<TweenInfoColor>(GetComponent<SpriteRenderer>(), start, end, Or(std::move(easing), &EaseLiner)));
}
MyTween* MyTween::Fade(float end, Easing easing) {
    auto* target = GetComponent<SpriteRenderer>();
    // Without a SpriteRenderer no part is added and this call doesn't enable the tween, but the
    // chain can go on.
    return target ? Tween(Make<TweenInfoAlpha>(target, end, Or(std::move(easing), &EaseLiner))) : this;
}
MyTween* MyTween::Fade(float start, float end, Easing easing) {
    return Tween(
        Make<TweenInfoAlpha>(GetComponent<SpriteRenderer>(), start, end, Or(std::move(easing), &EaseLiner)));
}

MyTween* MyTween::ColorUIWidget(engine::Color start, engine::Color end, Easing easing) {
    return Tween(
        Make<TweenInfoColorUIWidget>(GetComponent<Widget>(), start, end, Or(std::move(easing), &EaseLiner)));
}
MyTween* MyTween::ColorUIWidget(engine::Color end, Easing easing) {
    auto* target = GetComponent<Widget>();
    // A missing Widget is passed over in the same way as in Fade.
    return target ? Tween(Make<TweenInfoColorUIWidget>(target, end, Or(std::move(easing), &EaseLiner)))
                  : this;
}
MyTween* MyTween::FadeUIWidget(float end, Easing easing) {
    auto* target = GetComponent<Widget>();
    return target ? Tween(Make<TweenInfoAlphaUIWidget>(target, end, Or(std::move(easing), &EaseLiner)))
                  : this;
}
MyTween* MyTween::FadeUIWidget(float start, float end, Easing easing) {
    return Tween(
        Make<TweenInfoAlphaUIWidget>(GetComponent<Widget>(), start, end, Or(std::move(easing), &EaseLiner)));
}
MyTween* MyTween::FillUISprite(float start, float end, Easing easing) {
    return Tween(Make<TweenInfoFillUISprite>(GetComponent<UIBasicSprite>(), start, end,
                                             Or(std::move(easing), &EaseLiner)));
}
MyTween* MyTween::FillUISprite(float end, Easing easing) {
    auto* target = GetComponent<UIBasicSprite>();
    return target ? Tween(Make<TweenInfoFillUISprite>(target, end, Or(std::move(easing), &EaseLiner))) : this;
}

MyTween* MyTween::Tween(Component* owner, std::string_view paramName, MemberEnd end, float delay,
                        Easing easing) {
    // Turns whichever kind of end value was given into the MemberValue that the part takes.
    MemberValue to = std::visit([](auto value) { return MemberValue(value); }, end);
    auto info = Make<TweenInfoCommon>(owner, paramName, std::move(to), Or(std::move(easing), &EaseLiner));
    // The delay belongs to the whole tween: it replaces the one given to Add and holds back the
    // other parts too.
    m_delay = delay;
    return Tween(std::move(info));
}

MyTween::Easing::Function MyTween::EaseOf(EaseType type) {
    // The order must match the numbers of EaseType: 1 picks EaseExpoIn. A number outside the
    // table, negative ones included, gives EaseLiner.
    static constexpr Easing::Function FUNCTIONS[] = {
        &EaseLiner,     &EaseExpoIn,    &EaseExpoOut,   &EaseExpoInOut, &EaseBackIn,
        &EaseBackOut,   &EaseBounceOut, &EaseCircIn,    &EaseCircOut,   &EaseCircInOut,
        &EaseSineIn,    &EaseSineOut,   &EaseSineInOut, &EaseQuadIn,    &EaseQuadOut,
        &EaseQuadInOut, &EaseCubicIn,   &EaseCubicOut,  &EaseCubicInOut};
    auto index = static_cast<std::size_t>(type);
    return index < std::size(FUNCTIONS) ? FUNCTIONS[index] : &EaseLiner;
}

namespace {

float Power2(float exponent) { return static_cast<float>(Pow(2.0, static_cast<double>(exponent))); }
constexpr float HALF_PI = 1.5707964f;

}  // namespace

// The only easing here that clamps v; the others rely on getting 0 to 1.
float MyTween::EaseLiner(float start, float end, float v) {
    return start + (end - start) * std::clamp(v, 0.0f, 1.0f);
}
float MyTween::EaseExpoIn(float start, float end, float v) {
    // At v = 0 this is already 2^-10, about a thousandth, of the way; at 1 it is exactly end.
    return (end - start) * Power2(10.0f * (v - 1.0f)) + start;
}
float MyTween::EaseExpoOut(float start, float end, float v) {
    // Mirrors EaseExpoIn: at v = 1 a run from 0 to 1024 gives 1023.
    return (end - start) * (1.0f - Power2(-10.0f * v)) + start;
}
float MyTween::EaseExpoInOut(float start, float end, float v) {
    float half = (end - start) / 2.0f, u = 2.0f * v;
    // Both halves meet at v = 0.5, where each gives the middle between start and end.
    return u < 1.0f ? half * Power2(10.0f * (u - 1.0f)) + start
                    : half * (2.0f - Power2(-10.0f * (u - 1.0f))) + start;
}
float MyTween::EaseBackIn(float start, float end, float v) {
    // Swings back behind start first: at v = 0.5 it is about 9% of the distance on the wrong side.
    return (end - start) * v * v * (2.70158f * v - 1.70158f) + start;
}
float MyTween::EaseBackOut(float start, float end, float v) {
    float u = v - 1.0f;
    // Overshoots and comes back: at v = 0.5 it is about 9% beyond end.
    return (end - start) * (u * u * (2.70158f * u + 1.70158f) + 1.0f) + start;
}
float MyTween::EaseBounceOut(float start, float end, float v) {
    float c = end - start;
    // One bounce: shift is where it dips lowest, height the share of the way it has there. 7.5625
    // is 2.75 squared, which makes the first fall reach end at v = 1 / 2.75.
    auto arc = [&](float shift, float height) {
        float u = v - shift;
        return c * (7.5625f * u * u + height) + start;
    };
    if (v < 1.0f / 2.75f) return c * (7.5625f * v * v) + start;
    if (v < 2.0f / 2.75f) return arc(1.5f / 2.75f, 0.75f);
    if (static_cast<double>(v) < 2.5 / 2.75) return arc(2.25f / 2.75f, 0.9375f);
    return arc(2.625f / 2.75f, 0.984375f);
}
float MyTween::EaseCircIn(float start, float end, float v) {
    // A v beyond 1 would put a negative number under the root.
    return -(end - start) * (std::sqrt(1.0f - v * v) - 1.0f) + start;
}
float MyTween::EaseCircOut(float start, float end, float v) {
    float u = v - 1.0f;
    return (end - start) * std::sqrt(1.0f - u * u) + start;
}
float MyTween::EaseCircInOut(float start, float end, float v) {
    float half = (end - start) / 2.0f, u = 2.0f * v;
    if (u < 1.0f) return -half * (std::sqrt(1.0f - u * u) - 1.0f) + start;
    // Brings the second half to -1 to 0, so the root grows from 0 to 1 and joins the first half.
    u -= 2.0f;
    return half * (std::sqrt(1.0f - u * u) + 1.0f) + start;
}
float MyTween::EaseSineIn(float start, float end, float v) {
    float c = end - start;
    // The cosine falls from 1 to 0 over a quarter turn, so the value goes from start to end.
    return -c * static_cast<float>(Cos(static_cast<double>(v * HALF_PI))) + c + start;
}
float MyTween::EaseSineOut(float start, float end, float v) {
    return (end - start) * static_cast<float>(Sin(static_cast<double>(v * HALF_PI))) + start;
}
float MyTween::EaseSineInOut(float start, float end, float v) {
    // Half a turn takes the cosine from 1 to -1, hence the halved distance.
    return -(end - start) / 2.0f * (static_cast<float>(Cos(static_cast<double>(PI * v))) - 1.0f) + start;
}
float MyTween::EaseQuadIn(float start, float end, float v) { return (end - start) * v * v + start; }
float MyTween::EaseQuadOut(float start, float end, float v) {
    // Fast first: at v = 0.5 three quarters of the way is done.
    return -(end - start) * v * (v - 2.0f) + start;
}
float MyTween::EaseQuadInOut(float start, float end, float v) {
    float half = (end - start) / 2.0f, u = 2.0f * v;
    if (u < 1.0f) return half * u * u + start;
    u -= 1.0f;
    // At v = 0.75, u is 0.5 here and the result is 0.875 of the way.
    return -half * (u * (u - 2.0f) - 1.0f) + start;
}
float MyTween::EaseCubicIn(float start, float end, float v) { return (end - start) * v * v * v + start; }
float MyTween::EaseCubicOut(float start, float end, float v) {
    float u = v - 1.0f;
    // u runs from -1 to 0, so its cube starts at -1 and fades out; v = 0.5 gives 0.875.
    return (end - start) * (u * u * u + 1.0f) + start;
}
float MyTween::EaseCubicInOut(float start, float end, float v) {
    float half = (end - start) / 2.0f, u = 2.0f * v;
    if (u < 1.0f) return half * u * u * u + start;
    u -= 2.0f;
    // At v = 0.75, u is -0.5 and 0.9375 of the way is done, mirroring 0.0625 at v = 0.25.
    return half * (u * u * u + 2.0f) + start;
}

}  // namespace game
