// Animates values of an object over time: its place, colour, fill, or any member that data may name. One
// tween an object; all values appended to it run on one clock.
//
//     MyTween::Add(&gameObject(), 0.3f)->Move({0, 100, 0})->Scale({1, 1, 1}, &MyTween::EaseBackOut);
//     tween->OnFinish += Bind(this, &Screen::Hide);
//     co_await tween->waitForTweenFinish;
//
// Tweens advance after everything else of a step; one started that late makes its first step in the next.
#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class SpriteRenderer;
class UIBasicSprite;
class Widget;
}  // namespace engine

namespace game {

class MyTween : public Component {
public:
    ENUM(Loop, ONCE = 0, LOOP = 1, PING_PONG_ONCE = 2, PING_PONG_LOOP = 3);
    ENUM(EaseType, Liner = 0, ExpoIn = 1, ExpoOut = 2, ExpoInOut = 3, BackIn = 4, BackOut = 5, BounceOut = 6,
         CircIn = 7, CircOut = 8, CircInOut = 9, SineIn = 10, SineOut = 11, SineInOut = 12, QuadIn = 13,
         QuadOut = 14, QuadInOut = 15, CubicIn = 16, CubicOut = 17, CubicInOut = 18);

    // The value between start and end at progress v. Empty stands for the default of whoever takes it.
    class Easing {
    public:
        using Function = float (*)(float start, float end, float v);
        Easing() {}
        Easing(std::nullptr_t) {}
        Easing(Function function) : m_plain(function) {}
        template <class F>
        requires(std::is_invocable_r_v<float, F, float, float, float> && !std::is_convertible_v<F, Function>)
            Easing(F function)
            : m_other(std::move(function)) {}
        float operator()(float start, float end, float v) const {
            return m_plain ? m_plain(start, end, v) : m_other(start, end, v);
        }
        explicit operator bool() const { return m_plain || m_other; }
        bool Is(Function function) const { return m_plain == function; }

    private:
        Function m_plain = nullptr;
        std::function<float(float, float, float)> m_other;
    };

    // One animated value.
    class TweenInfo {
    public:
        virtual ~TweenInfo() = default;
        virtual void Update(float v) = 0;
    };

    // Keeps a routine waiting while the tween plays.
    class TweenWait {
    public:
        explicit TweenWait(MyTween* tween) : outerClass(tween) {}
        bool keepWaiting() const;
        bool IsOver() const { return !keepWaiting(); }
        Ref<MyTween> outerClass;
    };

    // Restarts the object's tween. Values are appended next; callbacks and loop delays set before stay.
    static MyTween* Add(GameObject* go, float duration, float delay = 0.0f, Loop loop = Loop::ONCE);
    static MyTween* Move(GameObject* go, Vec3 pos, float duration, float delay = 0.0f);
    static MyTween* MoveBezier(GameObject* go, Vec3 end, Vec3 control, float duration, float delay = 0.0f);
    static MyTween* Rotate(GameObject* go, Vec3 rot, float duration, float delay);
    static MyTween* Rotate(GameObject* go, float angle, float time);
    static MyTween* Color(GameObject* go, engine::Color start, engine::Color end, float time);

    // Each appends one value, which begins at what it is now unless a start is given.
    MyTween* Move(Vec3 pos, Easing easing = {});
    MyTween* MoveBezier(Vec3 end, Vec3 control, Easing easing = {});
    MyTween* Rotate(Vec3 rot, Easing easing = {});
    MyTween* Rotate(float angle) { return Rotate(Vec3(0.0f, 0.0f, angle)); }
    MyTween* Scale(Vec3 scale, Easing easing = {});
    MyTween* ScaleBezier(Vec3 end, Vec3 control, Easing easing = {});
    // of the object's sprite renderer
    MyTween* Color(engine::Color start, engine::Color end, Easing easing = {});
    MyTween* Fade(float end, Easing easing = {});
    MyTween* Fade(float start, float end, Easing easing = {});
    MyTween* FadeOut(Easing easing = {}) { return Fade(0.0f, easing); }
    MyTween* FadeIn(Easing easing = {}) { return Fade(1.0f, easing); }
    // of its widget
    MyTween* ColorUIWidget(engine::Color start, engine::Color end, Easing easing = {});
    MyTween* ColorUIWidget(engine::Color end, Easing easing = {});
    MyTween* FadeUIWidget(float end, Easing easing = {});
    MyTween* FadeUIWidget(float start, float end, Easing easing = {});
    MyTween* FadeOutUIWidget(Easing easing = {}) { return FadeUIWidget(0.0f, easing); }
    MyTween* FadeInUIWidget(Easing easing = {}) { return FadeUIWidget(1.0f, easing); }
    MyTween* FillUISprite(float start, float end, Easing easing = {});
    MyTween* FillUISprite(float end, Easing easing = {});
    // Any member that `owner` lists; throws when it has none of this name or kind. Replaces the start delay.
    using MemberEnd = std::variant<int32_t, float, Vec2, Vec3, Vec4, engine::Color>;
    MyTween* Tween(Component* owner, std::string_view paramName, MemberEnd end, float delay = 0.0f,
                   Easing easing = {});
    MyTween* Tween(std::unique_ptr<TweenInfo> info);

    void Finish();  // ends it now; OnFinish runs
    void Stop();    // the same, without values
    void Clear();   // silently, callbacks included
    void ChangeLoopState(Loop loop) { m_loop = loop; }

    float Duration() const { return m_duration; }
    void SetDuration(float seconds) { m_duration = seconds; }
    float Delay() const { return m_delay; }
    void SetDelay(float seconds) { m_delay = seconds; }
    void SetLoopDelay(float seconds) { m_loopDelay = seconds; }
    void SetPingPongDelay(float seconds) { m_pingPongDelay = seconds; }
    bool IsPlaying() const { return m_playing; }

    Action<> OnStart;     // once, in the first step after the start delay
    Action<> OnUpdate;    // after every step
    Action<> OnFinish;    // once
    Action<> OnLoop;      // at every restart of a loop
    Action<> OnPingPong;  // when a run turns back
    float time = 0.0f;    // of the run; may be set after Add to start part-way
    std::shared_ptr<TweenWait> waitForTweenFinish = std::make_shared<TweenWait>(this);

    static Easing::Function EaseOf(EaseType type);
    static float EaseLiner(float start, float end, float v);
    static float EaseExpoIn(float start, float end, float v);
    static float EaseExpoOut(float start, float end, float v);
    static float EaseExpoInOut(float start, float end, float v);
    static float EaseBackIn(float start, float end, float v);
    static float EaseBackOut(float start, float end, float v);
    static float EaseBounceOut(float start, float end, float v);
    static float EaseCircIn(float start, float end, float v);
    static float EaseCircOut(float start, float end, float v);
    static float EaseCircInOut(float start, float end, float v);
    static float EaseSineIn(float start, float end, float v);
    static float EaseSineOut(float start, float end, float v);
    static float EaseSineInOut(float start, float end, float v);
    static float EaseQuadIn(float start, float end, float v);
    static float EaseQuadOut(float start, float end, float v);
    static float EaseQuadInOut(float start, float end, float v);
    static float EaseCubicIn(float start, float end, float v);
    static float EaseCubicOut(float start, float end, float v);
    static float EaseCubicInOut(float start, float end, float v);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class TweenRunner;
    void Advance(float dt);
    void EndRun();

    float m_duration = 0.0f;
    float m_delay = 0.0f;
    float m_loopDelay = 0.0f;
    float m_pingPongDelay = 0.0f;
    std::vector<std::unique_ptr<TweenInfo>> m_infos;
    std::vector<std::unique_ptr<TweenInfo>> m_dropped;  // replaced while the list was being run
    Loop m_loop = Loop::ONCE;
    bool m_playing = false;
    bool m_inverse = false;
    bool m_running = false;
    int64_t m_firstStep = 0;
};

}  // namespace game
