/*
 * Edits meshes and builds simple shapes from corners and index triples. Each change ends in
 * Changed(), by which MeshRenderer notices that its geometry is out of date. The shapes list their
 * triangles in pairs, a b c and a c d, which MeshRenderer joins into quads.
 */
#include "engine/draw/Mesh.h"

#include "engine/base/Numbers.h"

namespace engine {

void Mesh::Clear() {
    vertices.clear(), uv.clear(), colors.clear(), normals.clear(), triangles.clear();
    Changed();
}

// Adds each triangle's normal to its three corners and then brings the sums to length one. The
// cross product grows with the area, so large triangles count for more at a shared corner.
void Mesh::RecalculateNormals() {
    const int count = static_cast<int>(vertices.size());
    normals.assign(vertices.size(), {});
    // Written as i + 2 so that an empty list doesn't wrap around below zero; one or two leftover
    // indices are ignored.
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        if (a < 0 || b < 0 || c < 0 || a >= count || b >= count || c >= count) continue;
        const Vec3 normal = Cross(vertices[static_cast<size_t>(b)] - vertices[static_cast<size_t>(a)],
                                  vertices[static_cast<size_t>(c)] - vertices[static_cast<size_t>(a)]);
        for (int corner : {a, b, c}) normals[static_cast<size_t>(corner)] += normal;
    }
    for (Vec3& normal : normals) normal = Normalized(normal);
    Changed();
}

std::shared_ptr<Mesh> Mesh::Quad(Vec2 size) {
    auto mesh = std::make_shared<Mesh>();
    const float x = size.x * 0.5f, y = size.y * 0.5f;
    mesh->vertices = {{-x, -y}, {-x, y}, {x, y}, {x, -y}};
    mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->triangles = {0, 1, 2, 0, 2, 3};
    mesh->RecalculateNormals();
    return mesh;
}

std::shared_ptr<Mesh> Mesh::Cube(Vec3 size) {
    // Every side is the front one, turned.
    constexpr Vec3 TURNS[] = {{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}};
    auto mesh = std::make_shared<Mesh>();
    // Each side gets four corners of its own, 24 in all, so that normals aren't averaged across
    // the edges. The size is applied after the turn and therefore stretches along the cube's own
    // axes.
    for (Vec3 turn : TURNS) {
        const Mat4 turned = Mat4::Rotation(turn);
        const int first = static_cast<int>(mesh->vertices.size());
        for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}}) {
            mesh->vertices.push_back(turned.Direction({corner.x - 0.5f, corner.y - 0.5f, -0.5f}) * size);
            mesh->uv.push_back(corner);
        }
        for (int i : {0, 1, 2, 0, 2, 3}) mesh->triangles.push_back(first + i);
    }
    mesh->RecalculateNormals();
    return mesh;
}

// rings must be at least 1, since it is a divisor. The default of 12 gives 24 sectors and 13 x 25
// = 325 vertices.
std::shared_ptr<Mesh> Mesh::Ball(float radius, int rings) {
    auto mesh = std::make_shared<Mesh>();
    const int sectors = rings * 2;
    for (int ring = 0; ring <= rings; ++ring) {
        const float latitude = 180.0f * static_cast<float>(ring) / static_cast<float>(rings) - 90.0f;
        // The last column lies on the first, so that the texture can end at 1 where it began at 0.
        for (int sector = 0; sector <= sectors; ++sector) {
            const float longitude = 360.0f * static_cast<float>(sector) / static_cast<float>(sectors);
            const float across = CosDegrees(latitude);
            const Vec3 out(SinDegrees(longitude) * across, SinDegrees(latitude),
                           -CosDegrees(longitude) * across);
            mesh->vertices.push_back(out * radius);
            mesh->normals.push_back(out);
            mesh->uv.push_back({static_cast<float>(sector) / static_cast<float>(sectors),
                                static_cast<float>(ring) / static_cast<float>(rings)});
        }
    }
    for (int ring = 0; ring < rings; ++ring) {
        for (int sector = 0; sector < sectors; ++sector) {
            // b is the vertex one ring above a: with 24 sectors, a = 30 gives b = 55.
            const int a = ring * (sectors + 1) + sector, b = a + sectors + 1;
            for (int i : {a, b, b + 1, a, b + 1, a + 1}) mesh->triangles.push_back(i);
        }
    }
    mesh->Changed();
    return mesh;
}

}  // namespace engine
