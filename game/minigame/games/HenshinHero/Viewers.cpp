/*
 * Fills in the facts for two viewers, the cut-in at the start and the monitor that shows how to
 * play, both with pictures from one atlas.
 */
#include "game/minigame/games/HenshinHero/Viewers.h"

namespace game::henshinhero {
namespace {

constexpr std::string_view ATLAS = "AtlasHenshinHero";

}  // namespace

// The player as a hero, before he changes.
VidezStartCutinViewer::Facts HenshinStartCutinViewer::GetFacts() const {
    // The face and card_front share the point {0, 40}, so move them together or the front no
    // longer frames the face. The card behind has a place of its own.
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {20, 109},
            .avatarAt = {0, 40},
            .avatarSize = 270,
            .front = "card_front",
            .frontAt = {0, 40},
            .width = 700,
            .words = "そこまでだ！\n怪獣！！",
            .balloonAt = {-190, 130},
            .balloonSize = {429, 286},
            .sound = SeType::ACHIRA_KASHIKOMARI};
}

MiniGamePictureMonitor::Facts HenshinPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_hero_01", "op_hero_02"},
            .text = "フリックでヒーローを\nジャンプさせて\n弱点の首を狙え！",
            .operation = ConstantsType::GameOperationType::FLICK,
            .fingerPos = {20, -100},
            .fingerAngle = -10,
            .changes = {{0.0f, 0, 0.0f}, {0.5f, 1, 0.0f}}};
}

}  // namespace game::henshinhero
