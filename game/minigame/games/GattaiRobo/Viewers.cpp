/*
 * Supplies the pictures, words and layout numbers of the cut-in and the how-to-play monitor; the
 * base classes do the showing. Both name their pictures within the one ATLAS, so a picture renamed
 * there has to be renamed here as well.
 */
#include "game/minigame/games/GattaiRobo/Viewers.h"

namespace game::gattairobo {
namespace {

constexpr std::string_view ATLAS = "AtlasGattaiRobo";

}  // namespace

VidezStartCutinViewer::Facts GattaiStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {20, 64},
            .avatarAt = {-18, 68},
            .avatarSize = 200,
            .front = "card_front",
            .frontAt = {-24, 158},
            .width = 890,
            .words = "よし！\n合体フォーメー\nションだ！",
            .wordsSize = 36,
            .balloonAt = {-180, 80},
            .balloonSize = {400, 267}};
}

MiniGamePictureMonitor::Facts GattaiPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_zubattaisar_01", "op_zubattaisar_02"},
            .text = "ピンチして合体パーツの\nサイズを合わせろ！",
            .operation = ConstantsType::GameOperationType::PINCH_IN,
            .fingerPos = {180, -10},
            .changes = {{0.0f, 0, 0.0f}, {0.35f, 1, 0.15f}}};
}

}  // namespace game::gattairobo
