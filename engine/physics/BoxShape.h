// A box that bodies hit, rays find, and code can measure distances to. Alone it stands wherever its object
// stands; below a Body it is a part of that. Switch the component off and it is air.
#pragma once
#include <optional>

#include "engine/kernel/Component.h"

namespace engine {

class BoxShape : public Component {
public:
    Vec3 size{1.0f, 1.0f, 1.0f}, center;  // in the object's own units; may change at any time

    // The point of the box's surface that is nearest to a point of the world. A ball touches the box when
    // `distance` is below its radius.
    struct Surface {
        Vec3 point;
        Vec3 normal;     // out of the box
        float distance;  // below 0 inside
    };
    Surface Nearest(Vec3 worldPoint) const;
    // Where a ray enters: its length up to there.
    std::optional<float> Enters(const Ray& ray, float length, Vec3* normal = nullptr) const;

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

struct RayHit {
    BoxShape* box;
    Vec3 point;
    Vec3 normal;
    float distance;
};
// The first box that the ray meets within `length` world units, among those on the layers of the mask. One
// that it starts in doesn't count.
std::optional<RayHit> CastRay(const Ray& ray, float length, uint32_t layers = ~0u);

}  // namespace engine
