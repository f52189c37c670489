#include "game/devtest/DevelopmentScenes.h"

#include "game/core/ConstantsSceneName.h"
#include "game/devtest/NewsPaperGeneratorController.h"
#include "game/scene/SceneObjects.h"

namespace game {
namespace {

constexpr SceneEntry SCENES[] = {
    {ConstantsSceneName::NEWSGENERATOR,
     [](GameObject& root) { MakeScene<NewsPaperGeneratorController>(root); }},
};

}  // namespace

std::span<const SceneEntry> DevelopmentScenes() { return SCENES; }

}  // namespace game
