// The quads of a band through points, for lines and trails.
#pragma once
#include <span>

#include "engine/draw/Camera.h"
#include "engine/draw/Geometry.h"

namespace engine {

struct BandPoint {
    Vec3 position;
    float width;
    Color color;
};

// The band turns its broad side to the eye. Corners are mitred; sharp ones are cut short.
void AddBand(Geometry& geometry, std::span<const BandPoint> points, bool loop, const Eye& eye);

}  // namespace engine
