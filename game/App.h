// The game as a whole: which scenes and components it has.
#pragma once
#include <span>
#include <string_view>

#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

std::span<const SceneEntry> AllScenes();

// Plays on the server at HOST, HOST:PORT or a whole web address; rooms are one port further.
void SetServer(PhoneOptions& options, std::string_view server);

// Adds the game's scenes, components and built-in assets to what the caller has set.
PhoneOptions MakeOptions(PhoneOptions options);

// Goes to the first scene. Call it once, inside the phone.
void Begin();

}  // namespace game
