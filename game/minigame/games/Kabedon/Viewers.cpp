/*
 * Supplies the fixed pictures, words and positions for the start cut-in and the how-to-play
 * monitor. Each override only returns a Facts value to its base class, and both name the same
 * atlas.
 */
#include "game/minigame/games/Kabedon/Viewers.h"

namespace game::kabedon {
namespace {

constexpr std::string_view ATLAS = "AtlasKabedon";

}  // namespace

VidezStartCutinViewer::Facts KabedonStartCutinViewer::GetFacts() const {
    // The named fields have to stay in the order in which Facts declares them, here and below.
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {20, 70},
            .avatarAt = {0, 40},
            .avatarSize = 320,
            .front = "card_front",
            .frontAt = {0, -130},
            .width = 700,
            .words = "俺の壁ドンで\nイチコロさ！",
            .wordsSize = 36,
            .balloonAt = {-130, 170},
            .balloonSize = {400, 270}};
}

MiniGamePictureMonitor::Facts KabedonPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_koidon01", "op_koidon02"},
            .text = "あの娘の顔ギリギリに\nタップで壁ドンしろ！",
            .fingerPos = {130, -170},
            .changes = {{0.0f, 0, 0.0f}, {0.44f, 1, 0.0f}}};
}

}  // namespace game::kabedon
