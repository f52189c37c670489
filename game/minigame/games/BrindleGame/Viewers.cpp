/*
 * Fills in the fixed data of the cut-in and of the how-to-play monitor; both take their pictures
 * from the same atlas.
 */
#include "game/minigame/games/BrindleGame/Viewers.h"

namespace game::brindlegame {
namespace {

constexpr std::string_view ATLAS = "AtlasBrindleGame";

}  // namespace

VidezStartCutinViewer::Facts BrindleStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 130},
            .avatarAt = {-50, -10},
            .avatarSize = 300,
            .avatarAngle = 5,
            .front = "card_front",
            .frontAt = {-44, 107},
            .width = 560,
            .words = "えええ！？",
            .wordsSize = 60,
            .balloonAt = {-200, 20},
            .balloonSize = {429, 286}};
}

MiniGamePictureMonitor::Facts BrindlePlayOperationMonitor::GetFacts() const {
    // The middle value of each change is an index into the pictures, 0 and then 1, so the order of
    // the two names matters.
    return {.atlas = ATLAS,
            .pictures = {"op_brindy_game01", "op_brindy_game02"},
            .text = "キッスギリギリで\nタップして止めろ！",
            .fingerPos = {40, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.41f, 1, 0.0f}}};
}

}  // namespace game::brindlegame
