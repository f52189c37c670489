// What stands in the avatar editor's scene from the start.
#pragma once
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace game {

class CreateAvatarController;

CreateAvatarController* MakeCreateAvatar(GameObject& sceneRoot);

}  // namespace game
