// How much a frame draws, on any machine: what its quads cover, in screens.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "engine/draw/DrawList.h"

// The part of the picture that a triangle covers.
inline double PartOfPicture(std::vector<engine::Vec4> corners) {
    // Cut off at the picture's edges, and at the nearest that the viewer sees.
    constexpr std::array<engine::Vec4, 5> EDGES{
        {{0, 0, 1, 1}, {1, 0, 0, 1}, {-1, 0, 0, 1}, {0, 1, 0, 1}, {0, -1, 0, 1}}};
    // Each edge is a plane, and `inside` is at least 0 on the side that stays: {1, 0, 0, 1} keeps
    // x >= -w. The next edge cuts what this one left, and an empty polygon stays empty.
    for (const engine::Vec4& edge : EDGES) {
        const auto inside = [&](const engine::Vec4& c) {
            return edge.x * c.x + edge.y * c.y + edge.z * c.z + edge.w * c.w;
        };
        std::vector<engine::Vec4> kept;
        for (size_t i = 0; i < corners.size(); ++i) {
            const engine::Vec4 &from = corners[i], &to = corners[(i + 1) % corners.size()];
            // `t` counts only where the signs differ, so that a - b isn't 0 there: a = 1 and b =
            // -3 cut a quarter of the way along.
            const float a = inside(from), b = inside(to), t = a / (a - b);
            if (a >= 0.0f) kept.push_back(from);
            if ((a >= 0.0f) != (b >= 0.0f))
                kept.push_back({from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t,
                                from.z + (to.z - from.z) * t, from.w + (to.w - from.w) * t});
        }
        corners = std::move(kept);
    }
    double twice = 0.0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const engine::Vec4 &a = corners[i], &b = corners[(i + 1) % corners.size()];
        if (a.w > 0.0f && b.w > 0.0f) twice += (a.x * b.y - a.y * b.x) / (a.w * b.w);
    }
    // Corners may run either way round. The whole picture is a square of area 4, for which `twice`
    // is 8, so it gives 1.
    return std::abs(twice) / 8.0;  // the picture reaches from -1 to 1
}

inline double FilledScreens(const engine::DrawList& list) {
    double pixels = 0.0;
    for (const engine::DrawPass& pass : list.passes) {
        // An image counts as one whole viewport.
        double covered = static_cast<double>(pass.images.size());
        for (const engine::DrawBatch& batch : pass.batches) {
            for (int quad = batch.firstQuad; quad < batch.firstQuad + batch.quadCount; ++quad) {
                std::array<engine::Vec4, 4> seen;
                for (size_t i = 0; i < 4; ++i) {
                    const engine::Vec3 at = list.vertices[static_cast<size_t>(quad) * 4 + i].position;
                    seen[i] = pass.matrix.Multiply({at.x, at.y, at.z, 1.0f});
                }
                // The corners go around the quad, which is split from 0 to 2. Overlapping quads
                // add up, so the result may exceed 1.
                covered +=
                    PartOfPicture({seen[0], seen[1], seen[2]}) + PartOfPicture({seen[0], seen[2], seen[3]});
            }
        }
        // A pass of half the width and half the height adds a quarter of its cover.
        pixels += covered * pass.viewport.width * pass.viewport.height;
    }
    return pixels / (static_cast<double>(list.width) * list.height);
}
