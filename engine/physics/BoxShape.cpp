/*
 * Measures boxes against points and rays in world space. Nearest and Enters both turn the shape
 * into a WorldBox first and then work one axis at a time, skipping flattened ones. CastRay asks
 * each box that PhysicsWorld lists, which are those that OnEnabled has added and OnDisabled has
 * not yet removed.
 */
#include "engine/physics/BoxShape.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/kernel/Members.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

// A box as it stands in the world. An axis that a parent has flattened has no direction: the box then
// reaches on for ever along it.
struct WorldBox {
    Vec3 center;
    std::array<Vec3, 3> axes;
    std::array<float, 3> half;

    // Built anew for each query, so a changed size or transform counts at once. The length of a
    // matrix axis is its scale: size 2 under scale 3 gives a half of 3. The absolute value keeps
    // half from going below 0, which std::clamp in Nearest relies on.
    explicit WorldBox(const BoxShape& box) {
        const Mat4& world = box.transform().WorldMatrix();
        center = world.Point(box.center);
        const std::array<float, 3> size{box.size.x, box.size.y, box.size.z};
        for (int i = 0; i < 3; ++i) {
            const Vec3 axis{world.m[i][0], world.m[i][1], world.m[i][2]};
            axes[i] = Normalized(axis);
            half[i] = Length(axis) * std::abs(size[i]) * 0.5f;
        }
    }
};

}  // namespace

BoxShape::Surface BoxShape::Nearest(Vec3 worldPoint) const {
    const WorldBox box(*this);
    const Vec3 from = worldPoint - box.center;
    Vec3 outside, deepest;
    float depth = -1.0f;  // to the nearest side, from inside
    for (int i = 0; i < 3; ++i) {
        if (box.axes[i] == Vec3()) continue;
        const float along = Dot(from, box.axes[i]);
        // Adds only what reaches past the side: with half 1, along 3 adds 2 and along 0.5 adds
        // nothing. From inside, the sum stays zero.
        outside += box.axes[i] * (along - std::clamp(along, -box.half[i], box.half[i]));
        const float left = box.half[i] - std::abs(along);
        // Keeps the axis with the least way left to a side; the initial -1 lets the first usable
        // axis in.
        if (depth >= 0.0f && left >= depth) continue;
        depth = std::max(left, 0.0f);
        deepest = box.axes[i] * (along < 0.0f ? -1.0f : 1.0f);
    }
    if (const float distance = Length(outside); distance > 0.0f)
        return {worldPoint - outside, outside / distance, distance};
    return {worldPoint + deepest * depth, deepest, -depth};
}

// Cuts the ray to the stretch between each pair of opposite sides; what remains after all axes
// lies in the box. From -5 towards +x at speed 1, with half 1, it enters at 4 and leaves at 6.
// Lengths count in multiples of ray.direction.
std::optional<float> BoxShape::Enters(const Ray& ray, float length, Vec3* normal) const {
    const WorldBox box(*this);
    const Vec3 from = ray.origin - box.center;
    float enters = -1.0f, leaves = length;
    for (int i = 0; i < 3; ++i) {
        if (box.axes[i] == Vec3()) continue;
        const float start = Dot(from, box.axes[i]), speed = Dot(ray.direction, box.axes[i]);
        if (speed == 0.0f) {
            // Parallel to this pair of sides, the ray is either between them all the way or never;
            // dividing by its speed would fail.
            if (std::abs(start) > box.half[i]) return std::nullopt;
            continue;
        }
        const float side = speed < 0.0f ? 1.0f : -1.0f;  // the one that is met first
        const float in = (side * box.half[i] - start) / speed;
        leaves = std::min(leaves, (-side * box.half[i] - start) / speed);
        if (in <= enters) continue;
        enters = in;
        // Written before the hit is certain, so it means something only when a length is returned.
        if (normal) *normal = box.axes[i] * side;
    }
    // Starting inside, every entry lies behind the origin and enters stays below 0. The second
    // test catches a miss as well as a box beyond length.
    if (enters < 0.0f || enters > leaves) return std::nullopt;
    return enters;
}

void BoxShape::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("size", &BoxShape::size);
    table.Field("center", &BoxShape::center);
}

void BoxShape::OnEnabled() { PhysicsWorld::instance().Add(*this); }

void BoxShape::OnDisabled() {
    if (PhysicsWorld* world = PhysicsWorld::instanceOrNull()) world->Remove(*this);
}

std::optional<RayHit> CastRay(const Ray& ray, float length, uint32_t layers) {
    std::optional<RayHit> first;
    for (const auto& entry : PhysicsWorld::instance().Boxes()) {
        BoxShape& box = *entry.box;
        if (!(layers >> box.gameObject().Layer() & 1)) continue;
        Vec3 normal;
        const std::optional<float> distance = box.Enters(ray, length, &normal);
        // At equal distances the box listed earlier stays.
        if (!distance || (first && *distance >= first->distance)) continue;
        first.emplace(RayHit{&box, ray.origin + ray.direction * *distance, normal, *distance});
    }
    return first;
}

}  // namespace engine
