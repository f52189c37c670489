/*
 * Builds a flat band of quads along a row of points, turned to the eye. AddBand measures the whole
 * way first, then moves from point to point, and each quad takes over the last two corners of the
 * one before. Fewer than two points add nothing.
 */
#include "engine/draw/Band.h"

#include <algorithm>

namespace engine {

void AddBand(Geometry& geometry, std::span<const BandPoint> points, bool loop, const Eye& eye) {
    const int count = static_cast<int>(points.size());
    if (count < 2) return;
    // Wraps round, so in a loop -1 is the last point and count is the first again.
    auto at = [&](int i) { return points[static_cast<size_t>((i + count) % count)].position; };
    // To the left of the way from a point to the next, as seen at one of them.
    auto side = [&](int from, int seen) {
        return Normalized(Cross(eye.Toward(at(seen)), at(from + 1) - at(from)));
    };
    float length = 0.0f, done = 0.0f;
    const int stretches = loop ? count : count - 1;
    for (int i = 0; i < stretches; ++i) length += Length(at(i + 1) - at(i));

    auto corners = [&](int i, Vertex& left, Vertex& right) {
        const BandPoint& point = points[static_cast<size_t>(i % count)];
        const bool first = !loop && i == 0, last = !loop && i == count - 1;
        const Vec3 before = first ? Vec3() : side(i - 1, i), after = last ? Vec3() : side(i, i);
        Vec3 out = Normalized(before + after);
        if (out == Vec3()) out = after != Vec3() ? after : before;
        // A mitred corner lies further out: at a right angle fit is 0.71, so the offset is 1.41
        // times the half width. The floor of 0.5 limits it to twice the half width.
        const float fit = std::max(Dot(out, first || after == Vec3() ? before + after : after), 0.5f);
        const Vec3 offset = out * (point.width * 0.5f / std::min(fit, 1.0f));
        const float u = length > 0.0f ? done / length : 0.0f;
        left = {point.position + offset, {u, 1.0f}, Rgba(point.color)};
        right = {point.position - offset, {u, 0.0f}, Rgba(point.color)};
    };
    Vertex left, right, nextLeft, nextRight;
    corners(0, left, right);
    for (int i = 0; i < stretches; ++i) {
        done += Length(at(i + 1) - at(i));
        corners(i + 1, nextLeft, nextRight);
        geometry.AddQuad(right, left, nextLeft, nextRight);
        left = nextLeft, right = nextRight;
    }
}

}  // namespace engine
