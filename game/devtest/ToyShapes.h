// The plain solid and flat shapes of which the test scenes are made.
#pragma once
#include "engine/draw/Light.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace game::toys {

// The size goes into the mesh and leaves the transform's scale alone, so objects put under the
// cube aren't stretched. The material is a lit one, so a scene of cubes needs a light such as Sun
// makes.
inline GameObject* Cube(GameObject& parent, std::string name, Vec3 pos, Vec3 size, Color color) {
    auto* cube = Util::CreateObject<MeshRenderer>(&parent, std::move(name));
    cube->SetMesh(Mesh::Cube(size));
    cube->SetMaterial(Material::Create("Mesh/Lit"));
    cube->SetColor(color);
    cube->transform().SetLocalPosition(pos);
    return &cube->gameObject();
}

inline void Sun(GameObject& parent) {
    Util::CreateObject<Light>(&parent, "Sun")->transform().SetLocalAngles({55.0f, 35.0f, 0.0f});
}

// On the panel above it.
inline GameObject* Plate(GameObject& parent, std::string name, Vec3 pos, int32_t width, int32_t height,
                         Color color, Order depth = 0) {
    CommonSprite* plate = CommonSprite::Create(parent, "UI", "common_solid", pos);
    plate->gameObject().SetName(std::move(name));
    // Takes the parent's layer as it is now; a scene that changes the layer later must set it on
    // the plates as well, with Util::SetLayer.
    plate->SetLayer(parent.Layer());
    plate->SetImageSize(width, height);
    plate->SetColor(color);
    plate->SetDepth(depth);
    return &plate->gameObject();
}

}  // namespace game::toys
