#include "game/minigame/games/Zovazudov/Viewers.h"

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::zovazudov {

void Zovazudov_StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "body", "cutin_avater_back", {-30, -120}, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {17.8f, 534.5f}, 0.75f);
    m_texAvatar->transform().SetLocalAngles({7.6f, -22, -7});
    skin2 = pictures.Add(skin1->gameObject(), "hair", "cutin_avater_front", {39.7f, 600});
    CreateFukidashi({360, 180}, 40, "よろしくおねがい\nしまとりっくす！", {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order Zovazudov_StartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts Zovazudov_OperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_matrin_01", "op_matrin_02"},
            .text = "弾丸をギリギリの\n高さでよけろ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {96, 110},
            .fingerAngle = 140,
            .changes = {{0.0f, 0, 0.2f}, {40.0f / 158.0f, 1, 1.05f}, {148.0f / 158.0f, 0, 0.2f}}};
}

}  // namespace game::zovazudov
