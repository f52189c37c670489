// Inverts the colours of the whole picture for a moment.
#pragma once
#include "game/core/ConstantsResource.h"
#include "game/effect/BaseOnRenderImage.h"

namespace game {

class ReverseRGBOnRenderImage : public BaseOnRenderImage {
public:
    static constexpr float DEFAULT_SHOW_TIME = 0.02f;
    Routine ReverseMoment(float duration = DEFAULT_SHOW_TIME);

protected:
    void OnCreated() override { SetEnabled(false); }
    std::string_view ShaderName() const override { return ConstantsResource::SHADER_NAME_ZUZU_REVERSE_RGB; }
};

}  // namespace game
