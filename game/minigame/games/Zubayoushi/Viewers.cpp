/*
 * Supplies the fixed pictures, words and places for the cut-in and for the how-to-play monitor,
 * both from one atlas; nothing here depends on the customer.
 */
#include "game/minigame/games/Zubayoushi/Viewers.h"

namespace game::zubayoushi {
namespace {

constexpr std::string_view ATLAS = "AtlasZubayoushi";

}  // namespace

// The words welcome the customer and ask how much is to come off today.
VidezStartCutinViewer::Facts BarberStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {20, 64},
            .avatarAt = {-18, 68},
            .avatarSize = 200,
            .front = "card_front",
            .frontAt = {-18, 150},
            .width = 850,
            .words = "いらっしゃい\n今日はいかほど\nお切りします？",
            .wordsSize = 34,
            .balloonAt = {-180, 30},
            .balloonSize = {525, 350},
            .sound = SeType::ACHIRA_KASHIKOMARI};
}

// The text says to pinch to cut and to aim for the very limit of the length, so it has to agree
// with the operation given below it.
MiniGamePictureMonitor::Facts BarberPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_haircut_01", "op_haircut_02"},
            .text = "ピンチしてカット！\n長さギリギリを狙え！",
            .operation = ConstantsType::GameOperationType::PINCH_IN,
            .fingerPos = {210, -50},
            .fingerAngle = -20,
            .changes = {{0.0f, 0, 0.0f}, {0.35f, 1, 0.15f}}};
}

}  // namespace game::zubayoushi
