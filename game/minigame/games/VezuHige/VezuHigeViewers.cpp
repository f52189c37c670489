/*
 * Dresses the player as a pirate for the cutin and supplies the pictures, words and finger path
 * that explain the drag. Init stacks the figure with the player's face between the two pirate
 * pictures, and SetDepthCharacter hands out the depths in that same order, with the speech balloon
 * last.
 */
#include "game/minigame/games/VezuHige/VezuHigeViewers.h"

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/VezuHige/Beach.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::vezuhige {

void VezuHigeStartCutinViewer::Init() {
    // The base class goes first, as the pictures below are added to its m_rootCharactor.
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "body", "km_cutin_pirate_01", SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {48.7f, 203.3f}, 1.05f);
    m_texAvatar->transform().SetLocalAngles({6, -6, 5});
    // A child of the body, like the face, so both tilt with its 1.5 degrees.
    skin2 = pictures.Add(skin1->gameObject(), "hair", "km_cutin_pirate_02", {27.5f, 222});

    CreateFukidashi({360, 180}, 46, TXT_CUTIN, {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order VezuHigeStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts VezuHigeOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_kumahige_01", "op_kumahige_02"},
            .text = "vudに刺さるギリギリまで\nドラックで剣をブッ刺せ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {-68, -25},
            .fingerAngle = -90.0f,
            .changes = {{0.0f, 0, 0.2f}, {45.0f / 158.0f, 1, 1.05f}, {148.0f / 158.0f, 0, 0.2f}}};
}

}  // namespace game::vezuhige
