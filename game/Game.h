// What every file of the game starts from.
#pragma once
#include "Build.h"

namespace engine {}

namespace game {
using namespace engine;
}
