// One player's result in one mini-game.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include "game/core/ConstantsType.h"

namespace game {

struct UserGameData {
    int32_t userId = 0;
    int32_t score = 1;
    std::string record;                // the measured value as it is shown
    int32_t scoreDetail = 2147483647;  // decides between equal scores
    int32_t rank = 0;
    ConstantsType::GameResusltType resusltType = ConstantsType::GameResusltType::NONE;
    bool npcFlg = false;  // the computer played for him

    // One line of text, without ";" and "_", in which hosts embed it. Its last sign is a comma.
    std::string GetSendVal() const;
    static std::optional<UserGameData> SetSendVale(std::string_view text);
    std::string ToString() const;  // for developers
};

}  // namespace game
