// Corners and triangles, built and edited in code.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Mesh {
public:
    // Shorter lists than `vertices` are filled up: no uv is 0, no colour is white. Call Changed() after
    // editing; triangles that name a missing vertex are left out.
    std::vector<Vec3> vertices;
    std::vector<Vec2> uv;
    std::vector<Color> colors;
    std::vector<Vec3> normals;
    std::vector<int> triangles;  // three indices each; both sides are seen

    void Changed() { ++m_version; }
    void RecalculateNormals();
    void Clear();
    uint32_t Version() const { return m_version; }

    static std::shared_ptr<Mesh> Quad(Vec2 size);
    static std::shared_ptr<Mesh> Cube(Vec3 size);
    static std::shared_ptr<Mesh> Ball(float radius, int rings = 12);

private:
    uint32_t m_version = 1;
};

}  // namespace engine
