#include "game/minigame/games/CafeAuLait/CafeAuLaitViewers.h"

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/CafeAuLait/Customer.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::cafeaulait {

void CafeAuLaitStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "body", "cutin_clerk_01", SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {-8.2f, 283.9f}, 0.98f);
    m_texAvatar->transform().SetLocalAngles({2, -18, -2});
    skin2 = pictures.Add(skin1->gameObject(), "hair", "cutin_clerk_02", {0, 350});

    CreateFukidashi({360, 180}, 36, TXT_CUTIN, {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order CafeAuLaitStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts CafeAuLaitPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_manin_01", "op_manin_02", "op_manin_03"},
            .text = "目標の濃さギリギリまで\nボタンを押せ！",
            .operation = ConstantsType::GameOperationType::PRESS,
            .fingerPos = {28, -179},
            .changes = {{0.0f, 0, 0.15f}, {30.0f / 166.0f, 1, 0.15f}, {130.0f / 166.0f, 2, 0.15f}}};
}

}  // namespace game::cafeaulait
