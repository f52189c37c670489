// Work that goes on over many steps, as a coroutine.
//
//     Routine Screen::Open() {
//         m_plate->FadeIn(0.3f);
//         co_await Seconds(0.3f);                       // game time
//         co_await ShowRows();                          // another routine, as part of this one
//         co_await Until([this] { return m_loaded; });
//         RoutineHandle music = StartRoutine(Music());  // on its own
//         co_await music;
//     }
//
// Calling a routine only makes it; a component's StartRoutine() runs it at once up to its first wait and owns
// it. It ends for good when the component's object or a parent of it is deactivated or destroyed. Parameters
// are values; objects among them, and in locals that live across a wait, are Ref<T>.
#pragma once
#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/kernel/Ref.h"

namespace engine {

class Component;
class GameObject;
struct RoutineTask;  // one started routine with all that it awaits

// What a routine waits for. Made by the functions below.
struct Wait {
    enum class Kind : uint8_t { STEP, TIME, CONDITION } kind = Kind::STEP;
    double time = 0.0;
    std::function<bool()> isOver;
};

Wait NextFrame();
Wait Seconds(float seconds);  // lasts 60 * seconds steps at time scale 1, rounded up, at least one
Wait Until(std::function<bool()> condition);  // one that already holds doesn't wait

// A started routine, to wait for or to stop. Harmless on one that has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineTask> task) : m_task(std::move(task)) {}

    bool IsRunning() const;  // neither ended nor stopped
    void Stop();             // the step at hand still runs on to its next wait
    void Pause();            // holds its clock too
    void Resume();

    const std::shared_ptr<RoutineTask>& task() const { return m_task; }

private:
    std::shared_ptr<RoutineTask> m_task;
};

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : m_frame(std::exchange(other.m_frame, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (m_frame) m_frame.destroy();
    }
    Frame Release() { return std::exchange(m_frame, nullptr); }

private:
    explicit Routine(Frame frame) : m_frame(frame) {}
    Frame m_frame;
};

// Anything with `bool IsOver() const` can be waited for through a shared pointer or a Ref; one that is gone
// is over.
template <class T>
concept WaitObject = requires(const T& object) {
    { object.IsOver() } -> std::convertible_to<bool>;
};

struct Routine::promise_type {
    LifeRef host;  // the component whose member this routine is
    RoutineTask* task = nullptr;
    std::exception_ptr failure;

    promise_type() = default;
    template <class Host, class... Arguments>
    explicit promise_type(Host& owner, Arguments&...) {
        if constexpr (std::is_base_of_v<Object, Host>) host = LifeRef(&owner);
    }

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    struct WaitAwaiter {
        RoutineTask* task;
        Wait wait;
        bool await_ready() const { return wait.kind == Wait::Kind::CONDITION && wait.isOver(); }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const {}
    };
    struct ChildAwaiter {
        RoutineTask* task;
        Routine child;
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const;  // throws what the child threw
    };
    struct HandleAwaiter {
        RoutineTask* task;
        RoutineHandle handle;
        bool await_ready() const { return !handle.IsRunning(); }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const {}
    };
    WaitAwaiter await_transform(Wait wait) { return {task, std::move(wait)}; }
    ChildAwaiter await_transform(Routine child) { return {task, std::move(child)}; }
    HandleAwaiter await_transform(RoutineHandle handle) { return {task, std::move(handle)}; }
    template <class T>
    WaitAwaiter await_transform(std::shared_ptr<T> object) {
        return {task, Until([object] { return !object || object->IsOver(); })};
    }
    template <class T>
    WaitAwaiter await_transform(Ref<T> object) {
        return {task, Until([object] { return !object || object->IsOver(); })};
    }
    template <WaitObject T>
        requires std::is_base_of_v<Object, T>
    WaitAwaiter await_transform(T* object) {
        return await_transform(Ref<T>(object));
    }
};

template <class T>
inline constexpr bool isView = false;
template <class C, class Traits>
inline constexpr bool isView<std::basic_string_view<C, Traits>> = true;
template <class T, std::size_t N>
inline constexpr bool isView<std::span<T, N>> = true;

// What may be a routine's parameter: nothing that another's life ends.
template <class T>
inline constexpr bool isRoutineParameter =
    !std::is_reference_v<T> && !isView<std::remove_cv_t<T>> &&
    (!std::is_pointer_v<T> || std::is_function_v<std::remove_pointer_t<T>>);

// The object whose member the routine is comes first, as a reference; a lambda without captures does, too.
template <class T>
inline constexpr bool isRoutineHost =
    std::is_lvalue_reference_v<T> && !std::is_same_v<std::remove_cvref_t<T>, GameObject> &&
    std::disjunction_v<std::is_base_of<Object, std::remove_cvref_t<T>>,
                       std::is_empty<std::remove_cvref_t<T>>>;

}  // namespace engine

template <class First, class... Rest>
struct std::coroutine_traits<engine::Routine, First, Rest...> {
    static_assert(engine::isRoutineHost<First> || engine::isRoutineParameter<First>,
                  "a routine takes values and Ref<T>, no references, pointers or views");
    static_assert((engine::isRoutineParameter<Rest> && ...),
                  "a routine takes values and Ref<T>, no references, pointers or views");
    using promise_type = engine::Routine::promise_type;
};
