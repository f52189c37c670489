// Gives objects that are made at run time the baked light that their stage was drawn with.
#pragma once
#include <vector>

#include "engine/draw/Renderer.h"
#include "game/Game.h"

namespace game {

class LightmapPrefab : public Component {
public:
    struct LightmapParameter {
        int32_t lightmapIndex = 1;
        Vec4 scaleOffset{};
        Ref<Renderer> renderer;
    };
    std::vector<LightmapParameter> lightmapParameters;  // of the object and all below it

protected:
    void OnStarted() override;
    void OnFrame() override;  // notes what the renderers have now
};

}  // namespace game
