// What both worlds of the penguin are made of.
#pragma once
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/SpeechPlate.h"

namespace game::firstpenguin {

inline constexpr std::string_view ATLAS_NAME = "AtlasFirstPenguin", DIR_PATH = "FirstPenguin/Prefabs/";
inline constexpr Vec2 BALLOON_SIZE{360, 180};

}  // namespace game::firstpenguin
