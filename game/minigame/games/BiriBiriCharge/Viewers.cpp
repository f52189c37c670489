/*
 * Builds the card that opens a turn, with the player's face between the heroine's body and hair,
 * and supplies the facts for the monitor that explains the rubbing.
 */
#include "game/minigame/games/BiriBiriCharge/Viewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::biribiricharge {

void ZuzuCureStartCutinViewer::Init() {
    constexpr Vec3 SP_SKIN_POS(65, -135);
    // Comes first: m_rootCharactor, used below, belongs to the base class.
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "body", "ch_tyousensya", SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {0, 340}, 0.9f);
    // Hair and avatar are children of the body and share its tilt of 1.5 degrees.
    skin2 = pictures.Add(skin1->gameObject(), "hair", "ch_tyousensya_hair", {0, 352});
    CreateFukidashi({400, 200}, 38, "震えるハート\nキュアズズット！", {-130, 170}, 5.0f);
    m_fukidashi->SetArrowParam({190, -10}, 90.0f);
    // Left offset, picture and a margin of 40: a body 400 wide gives 505.
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(skin1->width()) + 40.0f;
}

Order ZuzuCureStartCutinViewer::SetDepthCharacter(Order depth) {
    // Passed from back to front.
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts ZuzuCurePlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_zubacure_01", "op_zubacure_02"},
            .text = "コスってチャージしろ！！",
            .operation = ConstantsType::GameOperationType::SWIPE,
            .changes = {{25.0f / 271.0f, 1, 0.2f}, {260.0f / 271.0f, 0, 0.2f}}};
}

}  // namespace game::biribiricharge
