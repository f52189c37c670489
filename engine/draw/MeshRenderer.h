// Shows a mesh.
#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Holds a mesh with a tint and a texture of its own, and keeps the geometry built from them
// between frames. The mesh is shared: editing it shows in each renderer that holds it.
class MeshRenderer : public Renderer {
public:
    void SetMesh(std::shared_ptr<Mesh> mesh);
    const std::shared_ptr<Mesh>& GetMesh() const { return m_mesh; }
    void SetTexture(std::shared_ptr<const Texture> texture);  // unless the material has one
    void SetColor(Color color);
    Color GetColor() const { return m_color; }

    void Members(MemberTable& table) const override;
    void AddToHash(StateHash& hash) const override;

protected:
    void Prepare() override;
    void Fill(DrawItem& item) override;

private:
    std::shared_ptr<Mesh> m_mesh;
    std::shared_ptr<const Texture> m_texture;
    Color m_color;
    // What m_geometry was last built from; a difference in Prepare means a rebuild.
    uint32_t m_meshVersion = 0, m_placeVersion = 0;
    uint64_t m_lightsVersion = 0;
    bool m_wasLit = false;
    Geometry m_geometry;
};

}  // namespace engine
