// A round in which every phone's finger goes as far as its row says: what each is worth, and that all phones
// know it. For games in which somebody goes up to a limit and lets go.
//
//     ExpectFingersAreWorth("Grenade", GrenadeController::Finger, {{0.9f, Grade::NICE, 500, 799}, ...});
#pragma once
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "game/core/ConstantsType.h"
#include "game/record/UserGameData.h"

struct FingerRow {
    float until;  // as the game's own finger takes it
    game::ConstantsType::GameResusltType grade;
    int32_t lowest = 0, highest = 1200;  // points
};

// Gives the records back, in the rows' order.
std::vector<game::UserGameData> ExpectFingersAreWorth(
    std::string_view game, const std::function<std::optional<engine::Vec2>(float until)>& finger,
    const std::vector<FingerRow>& rows);
