// Where a finger hits an object. Size and centre are free of what the object shows.
#pragma once
#include "engine/kernel/Component.h"

namespace engine {

class Camera;

class HitBox : public Component {
public:
    void SetSize(Vec3 size) { m_size = size; }
    Vec3 Size() const { return m_size; }
    void SetCenter(Vec3 center) { m_center = center; }
    Vec3 Center() const { return m_center; }

    // The camera shows it at this point of its target, in pixels from the lower left corner. What else is
    // there doesn't count; the topmost box is TouchSystem's affair.
    bool IsUnder(Vec2 screenPoint, const Camera& camera) const;

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class TouchSystem;
    // Where a ray meets the box's plane, if inside the box.
    bool IsMetBy(const Ray& ray, Vec3& point) const;

    Vec3 m_size{1.0f, 1.0f, 0.0f};
    Vec3 m_center;
    uint64_t m_age = 0;
};

}  // namespace engine
