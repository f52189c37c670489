// A body without a shape: it is pushed, falls and spins, and touches nothing. For puffs, crumbs and whatever
// else flies off. Speeds are those of the world, whatever its parents' scale: on a screen of widgets one unit
// is half the view's height.
#pragma once
#include "engine/kernel/Component.h"

namespace engine {

class FallingBody : public Component {
public:
    static constexpr Vec3 GRAVITY{0.0f, -9.81f, 0.0f};

    float gravityScale = 1.0f;  // 0 floats, below 0 it rises
    float drag = 0.0f;          // part of the speed that is lost in a second
    float spinDrag = 0.05f;

    void Push(Vec3 speed) { m_speed += speed; }     // units a second more
    void Spin(Vec3 degrees) { m_spin += degrees; }  // a second more, about the object's own axes
    void Spin(float degrees) { Spin({0.0f, 0.0f, degrees}); }
    void Halt() { m_speed = m_spin = {}; }
    Vec3 Speed() const { return m_speed; }

    void Members(MemberTable& table) const override;

protected:
    void OnPhysicsStep() override;

private:
    Vec3 m_speed, m_spin;
};

}  // namespace engine
