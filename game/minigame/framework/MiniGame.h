// All that the house knows of a mini-game. A game is one folder; nothing else changes when one comes.
//
// Adding a mini-game. Its folder is named like its scene: game/minigame/games/ChickenRace/.
//
//  1. ChickenRace.h/.cpp: the controller on one of the two templates (MiniGameBaseTemplete.h,
//     CommonMinigTempleteY.h; their heads tell which hooks come in which order). Top to bottom: constants,
//     the grading rows, InitObj/InitUI or SetStateInit (build), the state routines in playing order, share
//     data, re-entry. All of it in a namespace of its own, `game::chickenrace`, since two classes `Car` would
//     be merged silently by the linker. Over 400 lines, a part gets a file: Car.h/.cpp, Endings.cpp. At the
//     end of the controller's .cpp, back in `namespace game`:
//
//         extern constinit const MiniGame ChickenRaceGame{
//             {"ChickenRace", MakeMiniGame<chickenrace::ChickenRace>}};
//
//  2. assets/atlas/AtlasChickenRace/sheet.txt with sizes first: marked boxes stand in until somebody draws.
//     Figures and templates beside it, as JSON.
//  3. Look at it: ./play --gallery game/ChickenRace, with /CRAZY or /OVER for an ending.
//  4. ./test -R ChickenRace: the contract test plays it already. tests/game/minigame/ChickenRaceTest.cpp adds
//     what real taps are worth, a page with the help of TapAndStop.h, and what is special to this game.
//  5. Open it: one word in the server's list of games (services/game/master).
//
// Only minigame/framework and what is below it may be included. What two games share moves there.
#pragma once
#include <span>

#include "engine/kernel/Phone.h"
#include "game/scene/SceneObjects.h"

namespace game {

struct MiniGame {
    SceneEntry scene;                                // the name that the master data give
    std::span<const ComponentType> components = {};  // that its object templates name
};

std::span<const MiniGame* const> MiniGames();         // CMake writes it from the folders
const MiniGame* FindMiniGame(std::string_view name);  // null when there is none

// The scene of a game whose controller builds the rest.
template <class Controller>
void MakeMiniGame(GameObject& root) {
    MakeScene<Controller>(root);
}

}  // namespace game
