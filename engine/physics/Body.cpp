/*
 * Keeps the speed and spin of bodies, and enters bodies and hinges into the PhysicsWorld while
 * they are enabled. Pushes change only the stored speed here; the world, a friend of both classes,
 * has access to it.
 */
#include "engine/physics/Body.h"

#include "engine/kernel/Journal.h"
#include "engine/kernel/Members.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

void Body::SetHeld(bool held) {
    m_held = held;
    if (!held) return;
    m_speed = {};
    m_spin = 0.0f;
}

// Dropped while held, not saved up for the release. With mass 2, an impulse of 6 adds 3 to the
// speed.
void Body::Push(Vec3 impulse) {
    if (!m_held) m_speed += impulse / mass;
}

void Body::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("mass", &Body::mass);
    table.Field("drag", &Body::drag);
    table.Field("spinDrag", &Body::spinDrag);
    table.Field("gravityScale", &Body::gravityScale);
    table.Property("held", &Body::IsHeld, &Body::SetHeld);
}

void Body::AddToHash(StateHash& hash) const { hash.Add(m_speed.x), hash.Add(m_speed.y), hash.Add(m_spin); }

void Body::OnEnabled() { PhysicsWorld::instance().Add(*this); }

void Body::OnDisabled() {
    // The world may be gone before its bodies are; then there is nothing to leave.
    if (PhysicsWorld* world = PhysicsWorld::instanceOrNull()) world->Remove(*this);
}

void Hinge::Init(Body& body, Vec3 at, float motorSpeed, float torque) {
    m_body = &body;
    m_at = at;
    m_motorSpeed = motorSpeed;
    m_torque = torque;
    // While inactive it only keeps the values, and OnEnabled enters the world with them later.
    if (!IsActiveAndEnabled()) return;
    OnDisabled();  // a joint that stands is made anew
    OnEnabled();
}

void Hinge::OnEnabled() { PhysicsWorld::instance().Add(*this); }

void Hinge::OnDisabled() {
    if (PhysicsWorld* world = PhysicsWorld::instanceOrNull()) world->Remove(*this);
}

}  // namespace engine
