// All that the house knows of a mini-game. A game is one folder; when one comes, nothing else changes but the
// lists in which players find it (steps 6 and 7) and those of all sounds (step 8).
//
// Its controller stands on the base that suits its play:
//
//     MiniGameBaseTemplete.h  a value runs down, and one touch stops it before the limit: a braking car
//     CommonMinigTempleteY.h  a progress up to the limit, by a tap, a pull, a rub: a glass that fills
//     OwnTurns.h              neither: it measures something of its own, in states of its own
//     Videz1Controller.h      a small drawn scene, moved 60 times a second by one function (in legacy/)
//
// Adding a mini-game. Its folder is named like its scene: game/minigame/games/ChickenRace/.
//
//  1. ChickenRace.h/.cpp: the controller. The head of its base tells which hooks come in which order. Top to
//     bottom: constants, the grading rows, what is built, the state routines in playing order, share data,
//     re-entry. All of it in a namespace of its own, `game::chickenrace`, since two classes `Car` would be
//     merged silently by the linker. Over 400 lines, a part gets a file: Car.h/.cpp, Endings.cpp. At the end
//     of the controller's .cpp, back in `namespace game`:
//
//         extern constinit const MiniGame ChickenRaceGame{
//             {"ChickenRace", MakeMiniGame<chickenrace::ChickenRace>}};
//
//     The best beginning is a copy of the smallest game on its base, in tests/game/minigame: BrakeGame,
//     FillGame, StopGame, DragGame, in the order above. Cut-in and how-to-play monitor are two tables of
//     facts beside the grading rows, `constexpr CutinFacts CUTIN` and `constexpr MonitorFacts MONITOR`, which
//     the base takes; ViewerFacts.h has both with an example.
//  2. assets/atlas/AtlasChickenRace/sheet.txt with sizes first: marked boxes stand in until somebody draws.
//     Figures and templates of objects are JSON files in assets/figure/ChickenRace/ and
//     assets/template/ChickenRace/; beside sheet.txt nobody would find them.
//  3. Tell how it is played: `finger` below. Whoever tests or films the game plays it so.
//  4. Look at it: ./play --gallery game/ChickenRace, with /CRAZY or /OVER for an ending; --play for a finger
//     that plays.
//  5. ./test -R ChickenRace: the contract test plays it already. tests/game/minigame/ChickenRaceTest.cpp adds
//     what real taps are worth, a page with the help of TapAndStop.h, and what is special to this game.
//  6. Draw its picture for lists and televisions: game_N.svg in assets/atlas/MiniGameThumbnail and the same
//     without its shout in MiniGameThumbnailNoneText; both sheets know its size.
//  7. Give it a row in services/game/master/MiniGames.cpp (`false, false` until it is open), and its result
//     messages below.
//  8. A sound of its own: a patch in assets/sound, its name at the end of SeType in game/sound/SoundTable.h,
//     and a row at the end of the effects in SoundTable.cpp.
//
// Only minigame/framework and what is below it may be included. What two games share moves there. The looks
// of meshes and sprites ("Mesh/Lit") are rows of the table in engine/draw/Look.cpp.
#pragma once
#include <functional>
#include <optional>
#include <span>

#include "engine/kernel/Phone.h"
#include "game/scene/SceneObjects.h"

namespace engine {
class Camera;
}

namespace game {

struct MiniGame {
    SceneEntry scene;                                // the name that the master data give
    std::span<const ComponentType> components = {};  // that its object templates name
    // Where the finger of somebody who plays it well is now, in pixels of the design screen from its lower
    // left corner; nothing while it is up. Asked on his phone before each step, so it can look at the game.
    // Games without it are played by taps in the middle of the screen.
    std::optional<Vec2> (*finger)() = nullptr;
};

// What a `finger` answers to touch a place of the scene, or these pixels.
Vec2 FingerOn(const Camera& camera, Vec3 place);
Vec2 FingerOn(Vec2 pixels);

// Such a finger on a phone: Move() before each of its steps. Who pinches moves the second one, with the
// number 1, each time his `finger` is asked.
class PlayingFinger {
public:
    explicit PlayingFinger(int id = 0) : m_id(id) {}
    void Move(Phone& phone, const std::function<std::optional<Vec2>()>& finger);
    void Move(std::optional<Vec2> at);  // on the phone at work

private:
    void Put(Phone& phone, std::optional<Vec2> at);

    int m_id;
    std::optional<Vec2> m_at;  // on the glass
};

std::span<const MiniGame* const> MiniGames();         // CMake writes it from the folders
const MiniGame* FindMiniGame(std::string_view name);  // null when there is none

// The scene of a game whose controller builds the rest.
template <class Controller>
void MakeMiniGame(GameObject& root) {
    MakeScene<Controller>(root);
}

}  // namespace game
