// Cuts the figures of a list off at its window, as its panel does with everything else.
#pragma once
#include <cstdint>

#include "engine/draw/SpriteMask.h"
#include "game/Game.h"

namespace game {

// It acts on the orders between those that its owner gives it.
SpriteMask* CreateListMask(GameObject& parent, int32_t width, int32_t height);

}  // namespace game
