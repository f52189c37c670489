// Chance for what only decorates: stars, puffs, blinking. Every phone throws its own. What decides a play is
// drawn once for all: Phone::GameRandom() on the master, who tells the others.
//
//     star.SetScale(Chance().Float(0.5f, 1.0f));
#pragma once
#include "engine/base/Random.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

inline Random& Chance() { return Phone::Current().DecorationRandom(); }

}  // namespace game
