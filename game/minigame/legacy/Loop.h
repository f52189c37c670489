// A sound that goes on until StopSeControll(), which must come before closeGame().
#pragma once
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game {

inline void playLoop(MiniGameToolbox& game, SoundManager::SeType sound, float volume = 1.0f) {
    game.CreateSeControll(sound);
    game.SetLoopSeControll(sound);
    game.PlaySeControll(sound, volume);
}

}  // namespace game
