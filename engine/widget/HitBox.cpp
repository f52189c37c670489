#include "engine/widget/HitBox.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/kernel/Members.h"
#include "engine/widget/TouchEvents.h"

namespace engine {

// The plane is that of the object's x and y, since many objects have no depth; one that is flattened along
// these has no inside.
bool HitBox::IsMetBy(const Ray& ray, Vec3& point) const {
    const Mat4& world = transform().WorldMatrix();
    Vec3 across = Normalized(Cross(Normalized(world.Direction({1.0f, 0.0f, 0.0f})),
                                   Normalized(world.Direction({0.0f, 1.0f, 0.0f}))));
    float slope = Dot(ray.direction, across);
    if (std::abs(slope) < 1e-6f) return false;
    float along = Dot(world.Point(m_center) - ray.origin, across) / slope;
    if (along < 0.0f) return false;  // behind the viewer
    point = ray.origin + ray.direction * along;
    Vec3 from = world.Inverse().Point(point) - m_center;
    return std::abs(from.x) <= m_size.x * 0.5f && std::abs(from.y) <= m_size.y * 0.5f;
}

bool HitBox::IsUnder(Vec2 screenPoint, const Camera& camera) const {
    Vec3 point;
    return IsActiveAndEnabled() && IsMetBy(camera.ScreenToRay(screenPoint), point);
}

void HitBox::OnEnabled() {
    TouchSystem& system = TouchSystem::instance();
    if (m_age == 0) m_age = system.m_nextAge++;
    system.m_boxes.push_back(this);
}
void HitBox::OnDisabled() {
    if (TouchSystem* system = TouchSystem::instanceOrNull()) std::erase(system->m_boxes, this);
}

void HitBox::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("size", &HitBox::Size, &HitBox::SetSize);
    table.Property("center", &HitBox::Center, &HitBox::SetCenter);
}

}  // namespace engine
