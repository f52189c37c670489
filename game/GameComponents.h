// The game's classes that object templates may name, for PhoneOptions::components.
#pragma once
#include <span>

#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

std::span<const ComponentType> GameComponents();

}  // namespace game
