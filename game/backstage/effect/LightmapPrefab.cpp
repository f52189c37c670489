/*
 * Writes the stored lightmap index and offset to each renderer once at the start, passing over
 * entries without one, and in each frame rebuilds the list from the renderers' present values.
 */
#include "game/backstage/effect/LightmapPrefab.h"

namespace game {

void LightmapPrefab::OnStarted() {
    for (const LightmapParameter& light : lightmapParameters) {
        if (!light.renderer) continue;
        light.renderer->lightmapScaleOffset = light.scaleOffset;
        light.renderer->lightmapIndex = light.lightmapIndex;
    }
}

void LightmapPrefab::OnFrame() {
    lightmapParameters.clear();
    for (Renderer* renderer : gameObject().GetComponentsBelow<Renderer>(true))
        lightmapParameters.push_back({renderer->lightmapIndex, renderer->lightmapScaleOffset, renderer});
}

}  // namespace game
