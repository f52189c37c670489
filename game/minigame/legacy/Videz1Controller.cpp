#include "game/minigame/legacy/Videz1Controller.h"

#include "game/minigame/legacy/Motion.h"
