/*
 * Turns a mesh into the geometry that is drawn, and rebuilds it only when something it was made
 * from has changed. Light is worked out here for each vertex and multiplied into its colour, while
 * place and tint are handed over separately in Fill. That is why an unlit mesh can move without
 * being rebuilt, and a lit one can't.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/base/Changes.h"
#include "engine/draw/Light.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Members.h"

namespace engine {

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
    m_mesh = std::move(mesh);
    // Versions of meshes start at 1, so 0 forces a rebuild even if the new mesh has the same
    // version as the old one.
    m_meshVersion = 0;
}

void MeshRenderer::SetTexture(std::shared_ptr<const Texture> texture) {
    m_texture = std::move(texture);
    MarkChanged();
}

void MeshRenderer::SetColor(Color color) {
    if (Changes(m_color, color)) MarkChanged();
}

void MeshRenderer::Prepare() {
    const bool lit = GetMaterial() && GetMaterial()->GetLook().lit;
    // Without a mesh the version counts as 1, so the old geometry is cleared once and then left
    // alone.
    const uint32_t version = m_mesh ? m_mesh->Version() : 1;
    bool stale = version != m_meshVersion || lit != m_wasLit;
    const Lights& lights = Lights::instance();
    // Place and lights matter to lit meshes alone, because their light is fixed in the vertices.
    if (lit && (transform().Version() != m_placeVersion || lights.Version() != m_lightsVersion)) stale = true;
    if (!stale) return;
    m_meshVersion = version;
    m_wasLit = lit;
    m_placeVersion = transform().Version();
    m_lightsVersion = lights.Version();

    m_geometry.Clear();
    if (!m_mesh) return;
    const Mesh& mesh = *m_mesh;
    std::vector<Vertex> vertices(mesh.vertices.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        Color color = i < mesh.colors.size() ? mesh.colors[i] : Color();
        if (lit) {
            // A missing normal faces -z, as the normals of Mesh::Quad do.
            const Vec3 normal = i < mesh.normals.size() ? mesh.normals[i] : Vec3(0.0f, 0.0f, -1.0f);
            const Color light = lights.At(gameObject().Layer(), transform().ToWorld(mesh.vertices[i]),
                                          Normalized(transform().WorldMatrix().Direction(normal)));
            // Light leaves the alpha as it is.
            color = {color.r * light.r, color.g * light.g, color.b * light.b, color.a};
        }
        vertices[i] = {mesh.vertices[i], i < mesh.uv.size() ? mesh.uv[i] : Vec2(), Rgba(color)};
    }
    const int count = static_cast<int>(vertices.size());
    auto named = [&](size_t i) { return mesh.triangles[i] >= 0 && mesh.triangles[i] < count; };
    auto corner = [&](size_t i) -> const Vertex& { return vertices[static_cast<size_t>(mesh.triangles[i])]; };
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        if (!named(i) || !named(i + 1) || !named(i + 2)) continue;
        // a b c, a c d is a quad.
        if (i + 5 < mesh.triangles.size() && mesh.triangles[i + 3] == mesh.triangles[i] &&
            mesh.triangles[i + 4] == mesh.triangles[i + 2] && named(i + 5)) {
            m_geometry.AddQuad(corner(i), corner(i + 1), corner(i + 2), corner(i + 5));
            // Together with the loop's own step this passes all six indices: 0 1 2 0 2 3 becomes
            // the one quad 0 1 2 3.
            i += 3;
        } else {
            m_geometry.AddTriangle(corner(i), corner(i + 1), corner(i + 2));
        }
    }
}

void MeshRenderer::Fill(DrawItem& item) {
    item.Add(m_geometry, transform(), m_texture, GetMaterial(), Rgba(m_color));
}

void MeshRenderer::Members(MemberTable& table) const {
    Renderer::Members(table);
    table.Property("mesh", &MeshRenderer::GetMesh, &MeshRenderer::SetMesh);
    table.Property("color", &MeshRenderer::GetColor, &MeshRenderer::SetColor);
    table.Field("texture", &MeshRenderer::m_texture, &MeshRenderer::MarkChanged);
}

// Hashes the raw bytes of the tint, so Color has to remain plain numbers without gaps.
void MeshRenderer::AddToHash(StateHash& hash) const { hash.Add(&m_color, sizeof m_color); }

}  // namespace engine
