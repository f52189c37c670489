/*
 * Draws a filled polygon as a fan of triangles round the object's origin. UpdateVertex only stores
 * a corner and raises a flag; OnFrame then rebuilds the mesh once, however many corners moved.
 * Init has to come before SetColor and SetSortingOrder.
 */
#include "game/ui/CommonMeshRenderer.h"

namespace game {

void CommonMeshRenderer::Init(std::vector<Vec3> vertices, std::string_view shaderName) {
    Init(std::move(vertices), Material::Create(shaderName));
}

void CommonMeshRenderer::Init(std::vector<Vec3> vertices, std::shared_ptr<Material> mat) {
    m_vertices = std::move(vertices);
    m_mesh = std::make_shared<Mesh>();
    BuildMesh();
    m_material = std::move(mat);
    m_renderer = gameObject().GetOrAddComponent<MeshRenderer>();
    m_renderer->SetMaterial(m_material);
    m_renderer->SetMesh(m_mesh);
}

void CommonMeshRenderer::BuildMesh() {
    auto count = static_cast<int>(m_vertices.size());
    // With too few corners the mesh stays as it was.
    if (count < SUPPORT_VERTEX_NUM) return;
    m_mesh->vertices.assign(1, Vec3());
    m_mesh->vertices.insert(m_mesh->vertices.end(), m_vertices.begin(), m_vertices.end());
    m_mesh->triangles.clear();
    // Vertex 0 is the centre, so the corners count from 1, and the remainder closes the ring: four
    // corners give (1,0,2), (2,0,3), (3,0,4), (4,0,1).
    for (int i = 1; i <= count; ++i) m_mesh->triangles.insert(m_mesh->triangles.end(), {i, 0, i % count + 1});
    m_mesh->RecalculateNormals();
    m_mesh->Changed();
}

void CommonMeshRenderer::UpdateVertex(int32_t vertexIndex, Vec3 v) {
    if (vertexIndex < 0 || vertexIndex >= static_cast<int32_t>(m_vertices.size())) return;
    m_vertices[static_cast<size_t>(vertexIndex)] = v;
    m_updateVertex = true;
}

void CommonMeshRenderer::OnFrame() {
    if (!m_updateVertex) return;
    m_updateVertex = false;
    BuildMesh();
}

Order CommonMeshRenderer::SetSortingOrder(Order sortingOreder) {
    return m_renderer->SetSortingOrder(sortingOreder);
}

// Colours the material itself, so anything else that shares it changes, too.
void CommonMeshRenderer::SetColor(Color color) { m_material->SetColor(color); }

}  // namespace game
