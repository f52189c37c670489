// Logs a reply of the server as a record reads it.
#pragma once
#include <string_view>

#include "game/Game.h"

namespace game {

class MyJsonObject;

// Development builds: writes what a reply's block says to the log, a line a key. Of ids, codes and passwords
// only the length.
void LogReply(std::string_view heading, const MyJsonObject& block);

}  // namespace game
