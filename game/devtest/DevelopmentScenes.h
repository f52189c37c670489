// Scenes that no player reaches. Development builds have them, and start with one that the setting "scene"
// names: `./play --scene NewsGenerator`.
#pragma once
#include <span>

#include "engine/kernel/Scene.h"
#include "game/Game.h"

namespace game {

std::span<const SceneEntry> DevelopmentScenes();

}  // namespace game
