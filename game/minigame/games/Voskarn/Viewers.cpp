/*
 * Fills in the tables of pictures, words and places from which the two base viewers build the
 * archer's cut-in and his how-to-play monitor.
 */
#include "game/minigame/games/Voskarn/Viewers.h"

namespace game::voskarn {
namespace {

constexpr std::string_view ATLAS = "AtlasVoskarn";

}  // namespace

// The player as an archer with a feather in his hat.
VidezStartCutinViewer::Facts VoskarnStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 110},
            .avatarAt = {0, 37},
            .avatarSize = 270,
            .front = "card_front",
            .frontAt = {0, 165},
            .width = 500,
            .words = "リンゴもあなたの\nハートも射止めて\nみせましょう",
            .wordsSize = 32,
            .balloonAt = {-180, 150}};
}

MiniGamePictureMonitor::Facts VoskarnPlayOperationMonitor::GetFacts() const {
    // The middle numbers of the changes, 0 to 2, are places in the list of pictures, so whoever
    // adds or removes a picture must adjust both.
    return {.atlas = ATLAS,
            .pictures = {"op_kanojo_01", "op_kanojo_02", "op_kanojo_03"},
            .text = "矢を後ろにドラッグ\n離してリンゴを射れ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {0, -100},
            .fingerAngle = -5,
            .changes = {{0.0f, 0, 0.0f}, {0.25f, 1, 1.04f}, {0.77f, 2, 0.0f}}};
}

}  // namespace game::voskarn
