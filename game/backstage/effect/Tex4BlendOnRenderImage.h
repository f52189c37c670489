// Blends the picture with the last three.
#pragma once
#include <array>

#include "game/core/ConstantsResource.h"
#include "game/effect/BaseOnRenderImage.h"

namespace game {

// Names its shader for the base and replaces the base's drawing. m_next is the slot to write next
// and runs 0, 1, 2, 0.
class Tex4BlendOnRenderImage : public BaseOnRenderImage {
protected:
    std::string_view ShaderName() const override { return ConstantsResource::SHADER_NAME_ZUZU_TEX_4_BLEND; }
    void OnRenderImage(ImagePass& pass) override;

private:
    std::array<std::shared_ptr<Texture>, 3> m_pictures;
    size_t m_next = 0;
};

}  // namespace game
