// The quads of a band through points, for lines and trails.
#pragma once
#include <span>

#include "engine/draw/Geometry.h"

namespace engine {

struct BandPoint {
    Vec3 position;
    float width;
    Color color;
};

// The band's width lies in the plane across `facing`. Corners are mitred; sharp ones are cut short.
void AddBand(Geometry& geometry, std::span<const BandPoint> points, bool loop, Vec3 facing);

}  // namespace engine
