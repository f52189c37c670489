#include "game/App.h"

#include "engine/asset/AssetStore.h"
#include "engine/draw/Camera.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/scene/TransitionController.h"

namespace game {
namespace {

void MakeTransition(GameObject& root) {
    Camera* camera = Util::CreateObject<Camera>(&root, "Camera");
    root.AddComponent<TransitionController>()->m_cam = camera;
}

constexpr SceneEntry SCENES[] = {
    {ConstantsSceneName::TRANSITION, MakeTransition},
};

}  // namespace

std::span<const SceneEntry> AllScenes() { return SCENES; }

PhoneOptions MakeOptions(PhoneOptions options) {
    options.scenes.push_back(AllScenes());
    if (!options.resources) options.resources = std::make_shared<AssetStore>(AssetStore::PackFolder());
    return options;
}

void Begin() { Scenes::Load(ConstantsSceneName::BOOT); }

}  // namespace game
