#include "engine/kernel/Routine.h"

#include <algorithm>

#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

// A wait of 60 steps must not last 61 because of rounding.
constexpr double TOLERANCE = 0.001 / 60.0;

std::string WhatOf(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "unknown exception";
    }
}

}  // namespace

Wait NextFrame() { return {}; }

// Begun with a tween it ends just after it: when tweens run, both count from the next step.
Wait Seconds(float seconds) {
    double from = Time::Game();
    if (Phone::Current().CurrentPhase() >= Phase::TWEENS) from += static_cast<double>(Time::Delta());
    return {.kind = Wait::Kind::TIME, .time = from + static_cast<double>(seconds)};
}

Wait Until(std::function<bool()> condition) {
    return {.kind = Wait::Kind::CONDITION, .isOver = std::move(condition)};
}

bool RoutineHandle::IsRunning() const { return m_task && !m_task->ended && !m_task->stopped; }

void RoutineHandle::Stop() {
    if (IsRunning()) State().routines.Stop(*m_task);
}

void RoutineHandle::Pause() {
    if (!IsRunning() || m_task->paused) return;
    m_task->paused = true;
    m_task->pausedAt = Time::Game();
}

void RoutineHandle::Resume() {
    if (!IsRunning() || !m_task->paused) return;
    m_task->paused = false;
    m_task->wait.time += Time::Game() - m_task->pausedAt;
}

void Routine::promise_type::WaitAwaiter::await_suspend(std::coroutine_handle<>) {
    task->wait = std::move(wait);
    task->waitsSince = Time::StepCount();
}

void Routine::promise_type::ChildAwaiter::await_suspend(std::coroutine_handle<>) {
    Frame frame = child.Release();
    frame.promise().task = task;
    task->frames.push_back(frame);  // the scheduler goes on with it
}

void Routine::promise_type::ChildAwaiter::await_resume() const {
    if (task->failure) std::rethrow_exception(std::exchange(task->failure, nullptr));
}

void Routine::promise_type::HandleAwaiter::await_suspend(std::coroutine_handle<>) {
    task->waitsForTask = true;
    handle.task()->waiters.push_back(task->shared_from_this());
}

RoutineTask::~RoutineTask() { FreeFrames(); }

void RoutineTask::FreeFrames() {
    while (!frames.empty()) {
        Routine::Frame frame = frames.back();
        frames.pop_back();
        frame.destroy();
    }
}

RoutineHandle RoutineScheduler::Start(Component& owner, Routine routine) {
    if (!owner.m_gameObject || !owner.m_gameObject->IsActive() || owner.m_gone) {
        LogWarning("a routine can't start on the inactive object \"" +
                   (owner.m_gameObject ? owner.m_gameObject->Name() : std::string()) + "\"");
        return {};
    }
    auto task = std::make_shared<RoutineTask>();
    Routine::Frame frame = routine.Release();
    frame.promise().task = task.get();
    task->frames.push_back(frame);
    std::erase_if(owner.m_routines, [](const auto& old) { return old->ended || old->stopped; });
    owner.m_routines.push_back(task);
    m_tasks.push_back(task);
    Run(task);
    return RoutineHandle(task);
}

// Runs the innermost coroutine to its next wait; when it ends, the one that awaits it goes on at once.
void RoutineScheduler::Run(const std::shared_ptr<RoutineTask>& task) {
    task->running = true;
    while (!task->stopped && !task->frames.empty()) {
        Routine::Frame frame = task->frames.back();
        const LifeRef& host = frame.promise().host;
        if (!host.empty() && !host.alive()) {
            Stop(*task);
            break;
        }
        frame.resume();
        if (frame.done()) {
            std::exception_ptr failure = frame.promise().failure;
            task->frames.pop_back();
            frame.destroy();
            if (!failure) continue;
            if (task->frames.empty()) {
                LogException(WhatOf(failure), "routine");
            } else {
                task->failure = failure;
            }
        } else if (task->frames.back() == frame) {
            break;  // it waits
        }
    }
    task->running = false;
    if (task->stopped) {
        task->FreeFrames();
    } else if (task->frames.empty()) {
        End(task);
    }
}

// Those who wait for a routine that came to its end go on in the same step.
void RoutineScheduler::End(const std::shared_ptr<RoutineTask>& task) {
    task->ended = true;
    std::vector<std::shared_ptr<RoutineTask>> waiters = std::move(task->waiters);
    for (const std::shared_ptr<RoutineTask>& waiter : waiters) {
        if (waiter->stopped || !waiter->waitsForTask) continue;
        waiter->waitsForTask = false;
        if (waiter->paused || waiter->running) {
            waiter->wait = NextFrame();
        } else {
            Run(waiter);
        }
    }
}

// Only marks it: control may be inside the routine. Its frames are freed when control is back here.
void RoutineScheduler::Stop(RoutineTask& task) {
    if (task.stopped || task.ended) return;
    task.stopped = true;
    m_stopped.push_back(task.shared_from_this());
}

void RoutineScheduler::StopAll(Component& owner) {
    std::vector<std::shared_ptr<RoutineTask>> mine = std::move(owner.m_routines);
    owner.m_routines.clear();
    for (const std::shared_ptr<RoutineTask>& task : mine) Stop(*task);
}

void RoutineScheduler::FreeAll() {
    // Who waits for another and who is waited for hold each other.
    for (const auto& tasks : {std::exchange(m_tasks, {}), std::exchange(m_stopped, {})})
        for (const std::shared_ptr<RoutineTask>& task : tasks) task->waiters.clear();
}

bool RoutineScheduler::IsReady(const RoutineTask& task) const {
    if (task.paused || task.waitsForTask || task.waitsSince >= Time::StepCount()) return false;
    switch (task.wait.kind) {
        case Wait::Kind::STEP: return true;
        case Wait::Kind::TIME: return Time::Game() + TOLERANCE >= task.wait.time;
        case Wait::Kind::CONDITION: return task.wait.isOver();
    }
    return true;
}

void RoutineScheduler::RunPhase() {
    // A stopped routine counts as ended for those who wait for it: they go on now.
    for (const std::shared_ptr<RoutineTask>& task : std::exchange(m_stopped, {})) {
        for (const std::shared_ptr<RoutineTask>& waiter : task->waiters) {
            if (!waiter->waitsForTask) continue;
            waiter->waitsForTask = false;
            waiter->wait = NextFrame();
            waiter->waitsSince = Time::StepCount() - 1;
        }
        task->waiters.clear();
        task->FreeFrames();
    }
    for (std::size_t i = 0, count = m_tasks.size(); i < count; ++i) {
        std::shared_ptr<RoutineTask> task = m_tasks[i];
        if (task->stopped || task->ended) continue;
        bool ready = false;
        try {
            ready = IsReady(*task);
        } catch (const std::exception& failure) {  // a condition that throws ends its routine
            LogException(failure.what(), "routine");
            Stop(*task);
        }
        if (ready) Run(task);
    }
    for (std::size_t i = 0; i < m_stopped.size(); ++i) {  // freeing one may stop another
        std::shared_ptr<RoutineTask> task = m_stopped[i];
        if (!task->running) task->FreeFrames();
    }
    std::erase_if(m_tasks, [](const auto& task) { return task->ended || (task->stopped && !task->running); });
}

}  // namespace engine
