// Where an object stands: local position, angles and scale, and what its parents make of them.
#pragma once
#include "engine/base/Vector.h"

namespace engine {

class GameObject;

class Transform {
public:
    explicit Transform(GameObject& owner) : m_owner(owner) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    Vec3 LocalPosition() const { return m_position; }
    Vec3 LocalAngles() const;  // degrees, each in [0, 360), otherwise as written
    Vec3 LocalScale() const { return m_scale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalAngles(Vec3 degrees);  // applied z, x, y
    void SetLocalScale(Vec3 scale);     // 0 and -1 on an axis are ordinary values

    Vec3 Position() const;  // in the world
    Vec3 Angles() const;
    Vec3 LossyScale() const;
    void SetPosition(Vec3 position);
    void SetAngles(Vec3 degrees);

    const Mat4& WorldMatrix() const;
    Vec3 ToWorld(Vec3 localPoint) const { return WorldMatrix().Point(localPoint); }
    Vec3 ToLocal(Vec3 worldPoint) const;  // a flattened axis gives 0
    Vec3 Forward() const;                 // the world direction of local z
    Vec3 Right() const;
    Vec3 Up() const;

    // Position() - origin, exact also where both are large and single precision knows no half pixels.
    Vec3 PositionFrom(Vec3 origin) const;

    // Changes whenever the place in the world does; for what is drawn from a cache.
    uint32_t Version() const;

    GameObject& gameObject() const { return m_owner; }

private:
    friend class GameObject;
    void MarkMoved();
    void Place(const Mat4& world);  // local values from a place in the world

    GameObject& m_owner;
    Vec3 m_position;
    Vec3 m_angles;
    Vec3 m_scale{1.0f, 1.0f, 1.0f};
    mutable Mat4 m_world;
    mutable double m_place[3] = {};  // its translation in full
    mutable uint32_t m_version = 1;
    mutable bool m_moved = true;
};

}  // namespace engine
