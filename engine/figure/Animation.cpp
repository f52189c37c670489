/*
 * Gives every active Animated its turn in the ANIMATORS phase. Objects enter and leave the
 * runner's list as they are enabled and disabled, with m_listed guarding against a second entry.
 */
#include "engine/figure/Animation.h"

#include <algorithm>
#include <exception>

#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"

namespace engine {

Animated::~Animated() = default;

void Animated::OnEnabled() {
    AnimationRunner* runner = AnimationRunner::instanceOrNull();
    if (!runner || m_listed) return;
    m_listed = true;
    runner->m_list.push_back(this);
}

void Animated::OnDisabled() {
    AnimationRunner* runner = AnimationRunner::instanceOrNull();
    if (!m_listed || !runner) return;
    m_listed = false;
    // The entry is emptied, not erased, because Run may be walking the list by index; it erases
    // empty ones after its loop.
    for (Ref<Animated>& entry : runner->m_list)
        if (entry == this) entry = nullptr;
}

void AnimationRunner::OnInit() {
    Phone::Current().On(Phase::ANIMATORS) += Bind(this, [this] { Run(); });
}

void AnimationRunner::Run() {
    // Events make and hide others meanwhile; what is new has its turn in the next step.
    const size_t count = m_list.size();
    // An index survives when an event enables another object and the list moves in memory.
    for (size_t i = 0; i < count; ++i) {
        Animated* animated = m_list[i].get();
        if (!animated || !animated->IsActiveAndEnabled()) continue;
        // One object's exception is logged and the others still get their turn.
        try {
            animated->Animate(Time::Delta());
        } catch (const std::exception& failure) {
            LogException(failure.what());
        }
    }
    std::erase_if(m_list, [](const Ref<Animated>& entry) { return !entry; });
}

}  // namespace engine
