/*
 * Appends quads to a geometry, four vertices each, going through Edit() so that the stamp drops to
 * 0 and marks the content as changed.
 */
#include "engine/draw/Geometry.h"

namespace engine {

void Geometry::AddQuad(Rect place, Rect uv, Rgba color) {
    const float right = place.x + place.width, top = place.y + place.height;
    const float uvRight = uv.x + uv.width, uvTop = uv.y + uv.height;
    // The corners run lower left, upper left, upper right, lower right.
    AddQuad({{place.x, place.y}, {uv.x, uv.y}, color}, {{place.x, top}, {uv.x, uvTop}, color},
            {{right, top}, {uvRight, uvTop}, color}, {{right, place.y}, {uvRight, uv.y}, color});
}

void Geometry::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    std::vector<Vertex>& all = Edit();
    all.push_back(a);
    all.push_back(b);
    all.push_back(c);
    all.push_back(d);
}

}  // namespace engine
