/*
 * Fills in the pictures, places and words for the cut-in and the how-to-play monitor; both classes
 * only hand a Facts record to their base class and add no state of their own.
 */
#include "game/minigame/games/BurankoFly/Viewers.h"

namespace game::burankofly {
namespace {

constexpr std::string_view ATLAS = "AtlasBurankoFly";

}  // namespace

// The player as a boy who does others a favour.
VidezStartCutinViewer::Facts BurankoStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 110},
            .avatarAt = {-20, 85},
            .avatarSize = 270,
            .avatarAngle = 8,
            .front = "card_front",
            .frontAt = {-28, 187},
            .width = 500,
            .words = "しかたないなー\nviziくんは",
            .balloonAt = {-180, 150}};
}

MiniGamePictureMonitor::Facts BurankoPlayOperationMonitor::GetFacts() const {
    // The words ask for a drag and a release, and the operation is DRAG to match them; a change of
    // the control concerns both.
    return {.atlas = ATLAS,
            .pictures = {"op_buru_01", "op_buru_02", "op_buru_03"},
            .text = "ブランコを後ろにドラッグ\n離して飛ばせ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {-140, -120},
            .fingerAngle = -25,
            .changes = {{0.0f, 0, 0.0f}, {0.25f, 1, 1.04f}, {0.77f, 2, 0.0f}}};
}

}  // namespace game::burankofly
