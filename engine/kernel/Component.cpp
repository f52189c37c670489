/*
 * Carries a component through its life and calls its hooks. The flags m_created, m_shown,
 * m_started and m_gone record how far it has come, and HookCaller checks them so that a hook comes
 * only when it is due. Flags change before the hook they belong to is called, because a hook may
 * switch or destroy its own component.
 */
#include "engine/kernel/Component.h"

#include <algorithm>

#include "engine/base/Changes.h"
#include "engine/base/Numbers.h"
#include "engine/kernel/PhoneState.h"

namespace engine {

Component::~Component() = default;

Transform& Component::transform() const { return m_gameObject->transform(); }

bool Component::IsActiveAndEnabled() const { return m_enabled && !m_gone && m_gameObject->IsActive(); }

void Component::SetEnabled(bool enabled) {
    if (!Changes(m_enabled, enabled)) return;
    // On an inactive object only the switch changes; HookCaller::Start reads it when the object
    // becomes active.
    if (!m_gameObject || !m_gameObject->IsActive() || !m_created || m_gone) return;
    if (enabled) {
        HookCaller::Start(*this);
    } else if (m_shown) {
        m_shown = false;
        HookCaller::Call(*this, &Component::OnDisabled);
    }
}

void Component::Destroy() {
    if (m_gone) return;
    if (m_shown) {
        m_shown = false;
        HookCaller::Call(*this, &Component::OnDisabled);
    }
    State().routines.StopAll(*this);
    if (m_created) HookCaller::Call(*this, &Component::OnDestroyed);
    // A hook above may have led to the end of this component already; going on would put it into
    // the graves twice.
    if (m_gone) return;
    m_gone = true;
    EndLife();
    std::vector<Component*>& all = m_gameObject->m_components;
    all.erase(std::find(all.begin(), all.end(), this));
    State().componentGraves.push_back(this);
    ++State().treeVersion;  // others may know it as what stands above them
}

RoutineHandle Component::StartRoutine(Routine routine) {
    return State().routines.Start(*this, std::move(routine));
}

void Component::StopRoutines() { State().routines.StopAll(*this); }

void Component::Members(MemberTable& table) const {
    table.Property("enabled", &Component::IsEnabled, &Component::SetEnabled);
}

void Component::AddToHash(StateHash& hash) const {}

// An exception ends only the hook that threw it: it is logged under the object's name, and the
// caller goes on with the next component.
template <class F>
void HookCaller::Guard(Component& component, F call) {
    try {
        call();
    } catch (const std::exception& failure) {
        LogException(failure.what(), component.m_gameObject->Name());
    } catch (...) {
        LogException("unknown exception", component.m_gameObject->Name());
    }
}

void HookCaller::Call(Component& component, Hook hook) {
    Guard(component, [&] { (component.*hook)(); });
}

void HookCaller::Touch(GameObject& object, const Contact& contact) {
    // A copy, since OnContact may add or destroy components. The checks come right before each
    // call, so one that an earlier hook switched off is left out.
    const std::vector<Component*> components =
        object.Components();  // those destroyed live until the step ends
    for (Component* component : components)
        if (component->m_started && component->IsActiveAndEnabled())
            Guard(*component, [&] { component->OnContact(contact); });
}

// OnCreated and OnEnabled as far as they are due.
void HookCaller::Start(Component& component) {
    if (component.m_gone) return;
    if (!component.m_created) {
        component.m_created = true;
        Call(component, &Component::OnCreated);
    }
    // Checked after OnCreated, which may have disabled or destroyed the component, or shown it
    // through a nested Start.
    if (component.m_shown || !component.IsActiveAndEnabled()) return;
    component.m_shown = true;
    if (!component.m_started) State().starting.push_back(&component);
    Call(component, &Component::OnEnabled);
}

// `bit` is a single HookBit. A component with m_hooks 6 has the frame and late hooks, so
// HOOK_PHYSICS (6 & 1 = 0) returns at once.
void HookCaller::Step(Component& component, uint8_t bit) {
    if (!(component.m_hooks & bit) || !component.m_started || !component.m_enabled || component.m_gone ||
        !component.gameObject().IsActive())
        return;
    Hook hook = bit == HOOK_FRAME  ? &Component::OnFrame
                : bit == HOOK_LATE ? &Component::OnLateFrame
                                   : &Component::OnPhysicsStep;
    Call(component, hook);
}

}  // namespace engine
