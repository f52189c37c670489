// Fingers that do nothing are told so: what they should have taken wobbles. Whoever was on a button before it
// counted must let go first.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace engine {
class GameObject;
}

namespace game {

bool HasFingerOn(const GameObject& scene, Rect area);  // wherever it went down; `scene` is the game
float Wobble(int32_t step);                            // -1 to 1

}  // namespace game
