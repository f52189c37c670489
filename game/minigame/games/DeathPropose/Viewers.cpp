/*
 * Supplies the fixed layout, pictures and Japanese words of the cut-in and the how-to-play
 * monitor; both classes override only GetFacts and leave the showing to their bases.
 */
#include "game/minigame/games/DeathPropose/Viewers.h"

namespace game::deathpropose {
namespace {

// Both screens name their sprites from this one atlas, so a sprite renamed there must be renamed
// here.
constexpr std::string_view ATLAS = "AtlasDeathPropose";

}  // namespace

VidezStartCutinViewer::Facts DeathProposeStartCutinViewer::GetFacts() const {
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {20, 109},
            .avatarAt = {0, 40},
            .avatarSize = 320,
            .front = "card_front",
            .frontAt = {1, 60},
            .width = 700,
            .words = "ボクの愛の前では\nあのトラックも\n止まります！",
            .wordsSize = 32,
            .balloonAt = {-130, 140},
            .balloonSize = {422, 298}};
}

MiniGamePictureMonitor::Facts DeathProposePlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_death01", "op_death02"},
            .text = "トラックが止まるギリギリで\nタップでとびだせ！",
            .fingerPos = {110, 50},
            .changes = {{0.0f, 0, 0.0f}, {0.4f, 1, 0.0f}}};
}

}  // namespace game::deathpropose
