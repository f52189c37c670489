#include "game/GameComponents.h"

#include "engine/kernel/GameObject.h"
#include "game/core/AnimationEvent_Common.h"
#include "game/core/BlurScreen.h"
#include "game/core/LensFlareRender.h"
#include "game/core/PixelOnRenderImage.h"
#include "game/core/PostEffect.h"
#include "game/core/RadialBluarOnRenderImage.h"
#include "game/core/ReverseRGBOnRenderImage.h"
#include "game/core/Tex4BlendOnRenderImage.h"

namespace game {

namespace {

constexpr ComponentType TYPES[] = {
    {"AnimationEvent_Common", &MakeComponent<AnimationEvent_Common>},
    {"BlurScreen", &MakeComponent<BlurScreen>},
    {"LensFlareRender", &MakeComponent<LensFlareRender>},
    {"PixelOnRenderImage", &MakeComponent<PixelOnRenderImage>},
    {"PostEffect", &MakeComponent<PostEffect>},
    {"RadialBluarOnRenderImage", &MakeComponent<RadialBluarOnRenderImage>},
    {"ReverseRGBOnRenderImage", &MakeComponent<ReverseRGBOnRenderImage>},
    {"Tex4BlendOnRenderImage", &MakeComponent<Tex4BlendOnRenderImage>},
};

}  // namespace

std::span<const ComponentType> GameComponents() { return TYPES; }

}  // namespace game
