/*
 * Fills two of the framework's viewers with this game's pictures and words. Face and helmet front
 * are children of the body, so its tilt of 1.5 degrees carries them along.
 */
#include "game/minigame/games/ZazavuzOredu/Viewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/games/ZazavuzOredu/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::zazavuzoredu {

void ZazavuzOreduStartCutinViewer::Init() {
    // The base comes first, for the body is hung on its m_rootCharactor.
    MiniGameTalkCutinViewer::Init();
    skin = Put(*m_rootCharactor, "body", "cutin_samurai_01", {150, -120}, 0, Pivot::BOTTOM);
    skin->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin->gameObject(), {-112, 305.3f}, 0.75f);
    skin_front = Put(skin->gameObject(), "body_front", "cutin_samurai_02", {-112, 330}, 0);
    CreateFukidashi({360, 180}, 40, "あいわかった。", {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order ZazavuzOreduStartCutinViewer::SetDepthCharacter(Order depth) {
    // From back to front: the face lies between body and helmet front, and the balloon over them
    // all.
    return SetDepths(depth, skin, m_texAvatar, skin_front, m_fukidashi);
}

MiniGamePictureMonitor::Facts ZazavuzOreduPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_pillar_chop01", "op_pillar_chop02"},
            .text = "注文と同じ長さに\n柱を斬れ！！",
            .changes = {{0.0f, 0, 0.18f}, {0.37f, 1, 0.0f}}};
}

}  // namespace game::zazavuzoredu
