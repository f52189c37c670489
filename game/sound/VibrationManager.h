// The phone's vibration.
#pragma once
#include "game/Game.h"

namespace game {

class VibrationManager {
public:
    static void Vibration();  // one pulse, unless the player has switched it off
};

}  // namespace game
