/*
 * Dresses the shared talk cutin and the picture monitor for this game. Both Init methods let their
 * base build first and then add to what it has made or turn it round; the other two overrides hand
 * over the layers and the facts.
 */
#include "game/minigame/games/Grenade/Viewers.h"

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/Grenade/Camp.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::grenade {

void GrenadeStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    // Helmet and arm are children of the body, and the avatar is made on it too, so its tilt of
    // 1.5 degrees carries over to them.
    skin1 = pictures.Add(*m_rootCharactor, "body", "tyousensya", SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    GameObject& body = skin1->gameObject();
    CreateAvatar(body, {71, 471}, 1.1f);
    skin2 = pictures.Add(body, "met", "tyousensya_met", {71, 610});
    skin3 = pictures.Add(body, "arm", "tyousensya_arm", {-225.6f, 223}, Pivot::LEFT);
    skin3->transform().SetLocalAngles({0, 0, 58});
    CreateFukidashi({360, 180}, 46, TXT_CUTIN, {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order GrenadeStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_texAvatar, skin1, skin2, skin3, m_fukidashi);
}

// The hand drags to the right here.
void GrenadePlayOperationMonitor::Init() {
    MiniGamePictureMonitor::Init();
    if (m_fingerMotion) m_fingerMotion->transform().SetLocalScale({-1, 1, 1});
}

MiniGamePictureMonitor::Facts GrenadePlayOperationMonitor::GetFacts() const {
    // The middle number of a change picks from the pictures: op_pine_01 first, op_pine_02 from
    // 55/158, about 0.35, and op_pine_01 again from 148/158, about 0.94.
    return {.atlas = ATLAS,
            .pictures = {"op_pine_01", "op_pine_02"},
            .text = "ギリギリまでピンを引け！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {-68, -25},
            .changes = {{0.0f, 0, 0.1f}, {55.0f / 158.0f, 1, 0.6f}, {148.0f / 158.0f, 0, 0.1f}}};
}

}  // namespace game::grenade
