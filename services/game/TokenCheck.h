// How the room server asks the game server who may come in.
#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

namespace services {

// Whether `token` is the one that the game server gave this user at the latest start of the game.
// The room server asks this before it lets a player in. May be called from any thread.
using TokenCheck = std::function<bool(std::int32_t userId, std::string_view token)>;

}  // namespace services
