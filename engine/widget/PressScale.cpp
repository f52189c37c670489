/*
 * Turns presses into a short change of scale: the handlers set start, goal and clock, and OnFrame
 * carries the change out.
 */
#include "engine/widget/PressScale.h"

#include <algorithm>

#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"

namespace engine {

void PressScale::OnCreated() {
    if (!m_target) m_target = &gameObject();
    m_normal = m_target->transform().LocalScale();
    onPress += Bind(this, [this](GameObject*, bool down) {
        if (!m_target || down == m_down) return;
        // Read only at rest, since in the middle of a change the present scale isn't the normal
        // one.
        if (down && m_time < 0.0f) m_normal = m_target->transform().LocalScale();
        m_down = down;
        m_from = m_target->transform().LocalScale();
        // The goal comes from the scale at rest: 2 with a factor of 0.85 gives 1.7.
        m_to = down ? m_normal * pressed : m_normal;
        m_time = 0.0f;
    });
    onCancel += Bind(this, [this](GameObject* object) { onPress(object, false); });
}

void PressScale::Members(MemberTable& table) const {
    TouchListener::Members(table);
    table.Field("pressed", &PressScale::pressed);
    table.Field("duration", &PressScale::duration);
    table.Field("target", &PressScale::m_target);
}

void PressScale::OnFrame() {
    if (m_time < 0.0f || !m_target) return;
    m_time += Time::Delta();
    float part = duration > 0.0f ? std::min(m_time / duration, 1.0f) : 1.0f;
    m_target->transform().SetLocalScale(Lerp(m_from, m_to, part));
    if (part >= 1.0f) m_time = -1.0f;
}

void PressScale::OnDisabled() {
    // OnFrame no longer finishes a change after the clock is reset below, so a held object gets
    // its scale back here.
    if (m_down && m_target) m_target->transform().SetLocalScale(m_normal);
    m_down = false;
    m_time = -1.0f;
}

}  // namespace engine
