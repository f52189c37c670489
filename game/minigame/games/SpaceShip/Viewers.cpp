/*
 * Hands two shared viewers the fixed facts of this game: pictures, places, words and timings for
 * the opening cut-in and for the hint that shows how to play. Both classes answer a single
 * question from their base and keep no state, so the atlas name is all they share.
 */
#include "game/minigame/games/SpaceShip/Viewers.h"

namespace game::spaceship {
namespace {

constexpr std::string_view ATLAS = "AtlasSpaceShip";

}  // namespace

VidezStartCutinViewer::Facts SpaceShipCutin::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 70},
            .avatarAt = {0, 75},
            .avatarSize = 240,
            .front = "card_front",
            .frontAt = {0, 150},
            .width = 700,
            .words = "一発で破壊\nしてやります！",
            .balloonAt = {-190, -40}};
}

MiniGamePictureMonitor::Facts SpaceShipMonitor::GetFacts() const {
    return {
        .atlas = ATLAS,
        .pictures = {"op_zubato_01", "op_zubato_02", "op_zubato_03", "op_zubato_04", "op_zubato_05"},
        .text = "タップでビームを充填！\n離して撃て！",
        .operation = ConstantsType::GameOperationType::PRESS,
        .fingerPos = {30, -140},
        .changes = {{0.0f, 0, 0.1f}, {0.2f, 1, 0.1f}, {0.35f, 3, 0.1f}, {0.5f, 4, 0.1f}, {0.78f, 2, 0.05f}}};
}

}  // namespace game::spaceship
