// One player's result in one mini-game.
#pragma once
#include <cstdint>
#include <string>

#include "game/core/Constants.h"

namespace game {

struct UserGameData {
    int32_t userId = 0;
    int32_t score = 1;
    std::string record;                // the measured value as it is shown
    int32_t scoreDetail = 2147483647;  // decides between equal scores
    int32_t rank = 0;
    Constants::GameResusltType resusltType = Constants::GameResusltType::NONE;
    bool npcFlg = false;
};

}  // namespace game
