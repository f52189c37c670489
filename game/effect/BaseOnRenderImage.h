// The base of effects on the whole picture of a camera. A derived class names its look and sets its values.
#pragma once
#include <memory>
#include <string_view>

#include "engine/draw/ImagePass.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class BaseOnRenderImage : public Component {
protected:
    virtual std::string_view ShaderName() const { return {}; }
    // Draws the picture through the material. Without a look of that name the picture stays as it is.
    virtual void OnRenderImage(ImagePass& pass);
    virtual void SetShaderParam() {}

    bool FindMaterial();  // makes it at first use
    void OnImage(ImagePass& pass) final { OnRenderImage(pass); }

    std::shared_ptr<Material> _material;
};

}  // namespace game
