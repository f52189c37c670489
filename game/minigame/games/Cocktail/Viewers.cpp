/*
 * Supplies the pictures, Japanese words, sound and layout for the cut-in and the how-to-play
 * monitor of the bar game. Both classes only fill in a Facts record for their base class, and both
 * take their pictures from the one atlas named here, so its name must suit both.
 */
#include "game/minigame/games/Cocktail/Viewers.h"

namespace game::cocktail {
namespace {

constexpr std::string_view CUTIN_ATLAS = "AtlasCocktail";

}  // namespace

// The player as a barman: at your service.
VidezStartCutinViewer::Facts CocktailStartCutinViewer::GetFacts() const {
    return {.atlas = CUTIN_ATLAS,
            .card = "card",
            .cardAt = {-50, 110},
            .avatarAt = {120, 66},
            .avatarSize = 290,
            .front = "card_front",
            .frontAt = {121, 186},
            .width = 550,
            .words = "かしこまり\nました。",
            .sound = SeType::ACHIRA_KASHIKOMARI};
}

MiniGamePictureMonitor::Facts CocktailPlayOperationMonitor::GetFacts() const {
    return {.atlas = CUTIN_ATLAS,
            .pictures = {"op_cocktail01", "op_cocktail02"},
            .text = "カクテルをフリックで\nすべらせろ！",
            .operation = ConstantsType::GameOperationType::FLICK,
            .fingerPos = {80, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.48f, 1, 0.1f}}};
}

}  // namespace game::cocktail
