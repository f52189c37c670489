/*
 * Gives the engine the table by which an object template's component name becomes a C++ object.
 * Each row pairs a class name as text with an instance of MakeComponent for that class, so all the
 * classes must be complete here, hence the long list of includes. GameComponents hands the table
 * out as a view, for the caller to put into PhoneOptions::components before the phone starts.
 */
#include "game/GameComponents.h"

#include "engine/kernel/GameObject.h"
#include "game/backstage/effect/LensFlareRender.h"
#include "game/backstage/effect/PixelOnRenderImage.h"
#include "game/backstage/effect/Tex4BlendOnRenderImage.h"
#include "game/backstage/minigame/AnimationEvent_Common.h"
#include "game/backstage/minigame/ChallengerCutin_Common.h"
#include "game/backstage/minigame/ChallengerIntro.h"
#include "game/backstage/minigame/CommonAnimeEvent.h"
#include "game/backstage/minigame/CutinBgCommon.h"
#include "game/backstage/minigame/ResultKirokuFukidashi.h"
#include "game/effect/BlurScreen.h"
#include "game/effect/PostEffect.h"
#include "game/effect/RadialBluarOnRenderImage.h"
#include "game/effect/ReverseRGBOnRenderImage.h"
#include "game/minigame/framework/effects/CommonAnimationEventY.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/effects/GameResultParticleGood.h"

namespace game {

namespace {

// The text is matched to nothing by the compiler: renaming a class leaves its row's name as it
// was, and templates that use the old name depend on that. A new component needs its header above
// and a row here, which keeps the alphabetical order.
constexpr ComponentType TYPES[] = {
    {"AnimationEvent_Common", &MakeComponent<AnimationEvent_Common>},
    {"BlurScreen", &MakeComponent<BlurScreen>},
    {"ChallengerCutin_Common", &MakeComponent<ChallengerCutin_Common>},
    {"ChallengerIntro", &MakeComponent<ChallengerIntro>},
    {"CommonAnimationEventY", &MakeComponent<CommonAnimationEventY>},
    {"CommonAnimeEvent", &MakeComponent<CommonAnimeEvent>},
    {"CutinBgCommon", &MakeComponent<CutinBgCommon>},
    {"GameResultParticleBase", &MakeComponent<GameResultParticleBase>},
    {"GameResultParticleGood", &MakeComponent<GameResultParticleGood>},
    {"LensFlareRender", &MakeComponent<LensFlareRender>},
    {"PixelOnRenderImage", &MakeComponent<PixelOnRenderImage>},
    {"PostEffect", &MakeComponent<PostEffect>},
    {"RadialBluarOnRenderImage", &MakeComponent<RadialBluarOnRenderImage>},
    {"ResultKirokuFukidashi", &MakeComponent<ResultKirokuFukidashi>},
    {"ReverseRGBOnRenderImage", &MakeComponent<ReverseRGBOnRenderImage>},
    {"Tex4BlendOnRenderImage", &MakeComponent<Tex4BlendOnRenderImage>},
};

}  // namespace

// The span points into a constant with static storage, so it stays valid for the whole run and
// nobody has to free it.
std::span<const ComponentType> GameComponents() { return TYPES; }

}  // namespace game
