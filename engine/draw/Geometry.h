// What a renderer shows, as quads in its own space. Kept from frame to frame and edited only on a change; the
// draw list notices by itself.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Vertex {
    Vec3 position;
    Vec2 uv;  // 0, 0 is the lower left corner of the texture
    Rgba color;
};

class Geometry {
public:
    Geometry() = default;
    Geometry(const Geometry& other) : m_vertices(other.m_vertices) {}
    Geometry& operator=(const Geometry& other) {
        Edit() = other.m_vertices;
        return *this;
    }

    // Four vertices a quad, round its edge. A triangle repeats its last one.
    const std::vector<Vertex>& Vertices() const { return m_vertices; }
    std::vector<Vertex>& Edit() {
        m_stamp = 0;
        return m_vertices;
    }
    void Clear() { Edit().clear(); }
    void AddQuad(Rect place, Rect uv, Rgba color = {});
    void AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    void AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c) { AddQuad(a, b, c, c); }
    bool IsEmpty() const { return m_vertices.empty(); }

private:
    friend class Drawing;
    std::vector<Vertex> m_vertices;
    mutable uint64_t m_stamp = 0;  // one that no other content of this phone has; 0: changed
};

}  // namespace engine
