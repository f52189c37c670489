/*
 * Draws the picture through a material made once its look is found; until then each call looks
 * again and draws nothing.
 */
#include "game/effect/BaseOnRenderImage.h"

namespace game {

bool BaseOnRenderImage::FindMaterial() {
    if (!_material && FindLook(ShaderName())) _material = Material::Create(ShaderName());
    return _material != nullptr;
}

void BaseOnRenderImage::OnRenderImage(ImagePass& pass) {
    if (!FindMaterial()) return;
    SetShaderParam();
    pass.Draw(pass.source, pass.destination, _material);
}

}  // namespace game
