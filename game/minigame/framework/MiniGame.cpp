#include "game/minigame/framework/MiniGame.h"

namespace game {

const MiniGame* FindMiniGame(std::string_view name) {
    for (const MiniGame* one : MiniGames())
        if (one->scene.name == name) return one;
    return nullptr;
}

}  // namespace game
