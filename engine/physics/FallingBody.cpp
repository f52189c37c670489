/*
 * Moves an object by its own speed and spin: each step adds gravity, then takes off drag, and what
 * is left moves the transform.
 */
#include "engine/physics/FallingBody.h"

#include <algorithm>

#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"

namespace engine {

void FallingBody::OnPhysicsStep() {
    const float time = Time::Delta();
    m_speed += GRAVITY * (gravityScale * time);
    // Drag 0.5 over 0.02 seconds keeps 0.99 of the speed; the floor of 0 keeps a long step from
    // turning it round.
    m_speed = m_speed * std::max(1.0f - drag * time, 0.0f);
    m_spin = m_spin * std::max(1.0f - spinDrag * time, 0.0f);
    if (m_speed != Vec3()) transform().SetPosition(transform().Position() + m_speed * time);
    if (m_spin != Vec3()) transform().SetLocalAngles(transform().LocalAngles() + m_spin * time);
}

void FallingBody::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("gravityScale", &FallingBody::gravityScale);
    table.Field("drag", &FallingBody::drag);
    table.Field("spinDrag", &FallingBody::spinDrag);
}

}  // namespace engine
