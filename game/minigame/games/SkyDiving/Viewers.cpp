/*
 * Builds the saluting recruit of the opening cut-in, and names the pictures and text of the
 * monitor that explains the play. Init makes the parts, SetDepthCharacter stacks them.
 */
#include "game/minigame/games/SkyDiving/Viewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SkyDiving/Names.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::skydiving {

void SkyDivingStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "body", "tyousensya", {-30, -120}, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    // Face, helmet and arm are children of the body, so they share its tilt of 1.5 degrees and
    // their places count from it.
    CreateAvatar(skin1->gameObject(), {70, 271}, 1.0f);
    skin2 = pictures.Add(skin1->gameObject(), "met", "tyousensya_met", {73, 361});
    skin3 = pictures.Add(skin1->gameObject(), "arm", "tyousensya_arm", {-150, 130});
    CreateFukidashi({360, 180}, 46, "サー!\nイエッサー!", {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

// Lists the parts in stacking order, body first and balloon last.
Order SkyDivingStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, skin1, m_texAvatar, skin2, skin3, m_fukidashi);
}

MiniGamePictureMonitor::Facts SkyDivingPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_parachute_01", "op_parachute_02"},
            .text = "赤いドクロ手前\nギリギリでタップしろ！"};
}

}  // namespace game::skydiving
