// What falls, tumbles and is pushed: a heavy thing made of the BoxShapes on its object and below it. It moves
// in the picture's plane only, whatever the scale of its parents. For crumbs that touch nothing see
// FallingBody.
//
// Held, it follows its parent like any object, and others bounce off it. Free, it moves in the world even if
// its parent moves; whoever sets its place or angles moves it there.
#pragma once
#include "engine/kernel/Component.h"

namespace engine {

class Body : public Component {
public:
    static constexpr float GRAVITY = 9.81f;  // world units a second each second

    float mass = 1.0f, drag = 0.0f, spinDrag = 0.05f, gravityScale = 1.0f;  // may change at any time

    void SetHeld(bool held);  // a new one is free; held, it loses its speed
    bool IsHeld() const { return m_held; }
    void Push(Vec3 impulse);                         // at its centre: the speed changes by impulse / mass
    void Spin(float degrees) { m_spin += degrees; }  // a second more, anticlockwise
    Vec3 Speed() const { return m_speed; }

    void Members(MemberTable& table) const override;
    void AddToHash(StateHash& hash) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;

    bool m_held = false;
    Vec3 m_speed;  // of its centre of mass
    float m_spin = 0.0f;
};

// Pins a body to a point of the world round which it turns, with a motor if `torque` isn't 0.
class Hinge : public Component {
public:
    void Init(Body& body, Vec3 at, float motorSpeed = 0.0f, float torque = 0.0f);  // degrees a second

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;
    Ref<Body> m_body;
    Vec3 m_at;
    float m_motorSpeed = 0.0f, m_torque = 0.0f;
};

}  // namespace engine
