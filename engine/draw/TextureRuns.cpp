/*
 * Cuts a batch into draw calls, weighing an extra call against an extra texture lookup.
 * Neighbouring quads with the same texture form a stretch, Cover estimates how much of the picture
 * it fills, and small stretches are put into the run before them. Only neighbours are merged, so
 * the drawing order stays.
 */
#include "engine/draw/TextureRuns.h"

#include <algorithm>

namespace engine {
namespace {

// A call costs about as much as a second texture in this part of the picture.
constexpr float CALL_PART = 0.02f;

// The part of the picture that the rectangle around a quad covers.
float Cover(const StreamVertex* corners, const Mat4& matrix) {
    // Starts inside out, so that the corners set the bounds; a quad wholly outside still comes to
    // 0.
    Vec2 low{1.0f, 1.0f}, high{-1.0f, -1.0f};
    int behind = 0;  // the viewer
    for (int i = 0; i < 4; ++i) {
        const Vec3 place = corners[i].position;
        const Vec4 seen = matrix.Multiply({place.x, place.y, place.z, 1.0f});
        if (seen.w <= 0.0f) {
            ++behind;
            continue;
        }
        low = {std::min(low.x, seen.x / seen.w), std::min(low.y, seen.y / seen.w)};
        high = {std::max(high.x, seen.x / seen.w), std::max(high.y, seen.y / seen.w)};
    }
    // Corners behind the viewer have no usable place in the picture. A quad that is partly there
    // counts as filling all of it, one wholly there as nothing.
    if (behind > 0) return behind < 4 ? 1.0f : 0.0f;
    auto part = [](float from, float to) {
        // The picture is 2 wide, from -1 to 1: a quad from -0.1 to 0.1 both ways covers 0.1 * 0.1
        // = 0.01.
        return std::max(std::min(to, 1.0f) - std::max(from, -1.0f), 0.0f) * 0.5f;
    };
    return part(low.x, high.x) * part(low.y, high.y);
}

}  // namespace

void SplitByTexture(const DrawList& list, const DrawBatch& batch, const Mat4& matrix,
                    std::vector<TextureRun>& runs) {
    runs.clear();
    if (batch.textureCount == 1) {
        runs.push_back({batch.firstQuad, batch.quadCount});
        return;
    }
    const int end = batch.firstQuad + batch.quadCount;
    float lastCovered = 0.0f;  // by the last run's first texture
    for (int from = batch.firstQuad, to = from; from < end; from = to) {
        const StreamVertex* corners = &list.vertices[static_cast<size_t>(from) * 4];
        const int texture = corners->texture;
        // Summing stops at CALL_PART, as only being below it matters.
        float covered = 0.0f;
        for (; to < end && corners->texture == texture; ++to, corners += 4)
            if (covered < CALL_PART) covered += Cover(corners, matrix);

        TextureRun* last = runs.empty() ? nullptr : &runs.back();
        // Stretches of 0.008 and 0.009 share a run, 0.015 and 0.009 don't. Later small stretches
        // of either texture join; a third texture begins a new run.
        const bool pairs = last && last->second < 0 && lastCovered + covered < CALL_PART;
        const bool joins =
            last && (texture == last->texture || texture == last->second) && covered < CALL_PART;
        if (pairs) last->second = texture;
        if (pairs || joins) {
            last->quadCount += to - from;
        } else {
            runs.push_back({from, to - from, texture});
            lastCovered = covered;
        }
    }
}

}  // namespace engine
