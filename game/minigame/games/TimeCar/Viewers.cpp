/*
 * Supplies fixed data for the two things shown before the car starts: the cut-in card with its
 * balloon, and the two-picture monitor that explains the press. The base classes do the showing,
 * and neither class here keeps any state.
 */
#include "game/minigame/games/TimeCar/Viewers.h"

namespace game::timecar {
namespace {

// Both viewers draw from this one atlas, so a picture named below has to lie in it.
constexpr std::string_view ATLAS = "AtlasTimeCar";

}  // namespace

VidezStartCutinViewer::Facts TimeCarStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 112},
            .avatarAt = {0, 90},
            .avatarSize = 240,
            .front = "card_front",
            .frontAt = {0, 120},
            .width = 600,
            .words = "誰にも\nチキン野郎とは\n呼ばせない！",
            .balloonAt = {-190, -30}};
}

MiniGamePictureMonitor::Facts TimeCarPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_tokikake01", "op_tokikake02"},
            .text = "タップでアクセルオン！\n速度のギリギリを狙え！",
            .operation = ConstantsType::GameOperationType::PRESS,
            .fingerPos = {180, -160},
            .changes = {{0.12f, 1, 0.05f}, {0.77f, 0, 0.05f}}};
}

}  // namespace game::timecar
