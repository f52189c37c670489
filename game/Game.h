// What every file of the game starts from.
#pragma once
#include "Build.h"
#include "engine/base/Enum.h"

namespace engine {}

namespace game {
using namespace engine;
}
