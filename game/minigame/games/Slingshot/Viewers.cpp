/*
 * Supplies fixed facts to two base viewers: the cut-in that shows Juliet setting out, and the
 * monitor that teaches the drag and release. Neither override reads or changes any state.
 */
#include "game/minigame/games/Slingshot/Viewers.h"

namespace game::slingshot {
namespace {

// Both viewers pass this one atlas, so the card, the avatar's front and the three operation
// pictures are looked up in it together.
constexpr std::string_view ATLAS = "AtlasSlingshot";

}  // namespace

// The player as Juliet, on her way.
VidezStartCutinViewer::Facts SlingshotStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 110},
            .avatarAt = {-20, 85},
            .avatarSize = 270,
            .front = "card_front",
            .frontAt = {-20, 203},
            .width = 500,
            .words = "おおロミオ！\n今会いに行きますわ！",
            .wordsSize = 36,
            .balloonAt = {-150, 150}};
}

MiniGamePictureMonitor::Facts SlingshotPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_juliet01", "op_juliet02", "op_juliet03"},
            .text = "パチンコを後ろにドラッグ\n離して飛ばせ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {30, -70},
            .fingerAngle = 33,
            .changes = {{0.0f, 0, 0.0f}, {0.25f, 1, 1.04f}, {0.77f, 2, 0.0f}}};
}

}  // namespace game::slingshot
