// A filled shape: a fan of triangles round its own origin, through four corners or more.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/draw/MeshRenderer.h"
#include "game/Game.h"

namespace game {

class CommonMeshRenderer : public Component {
public:
    static constexpr int32_t SUPPORT_VERTEX_NUM = 4;  // the fewest

    virtual void Init(std::vector<Vec3> vertices, std::string_view shaderName = "UI/Default");
    virtual void Init(std::vector<Vec3> vertices, std::shared_ptr<Material> mat);
    void UpdateVertex(int32_t vertexIndex, Vec3 v);          // seen in the next frame
    virtual Order SetSortingOrder(Order sortingOreder = 0);  // gives the next free one
    virtual void SetColor(Color color);

    std::shared_ptr<Mesh> m_mesh;
    Ref<MeshRenderer> m_renderer;
    std::shared_ptr<Material> m_material;

protected:
    void OnFrame() override;

    std::vector<Vec3> m_vertices;
    bool m_updateVertex = false;

private:
    void BuildMesh();
};

}  // namespace game
