/*
 * Fills two ready-made viewers with this game's pictures and words: a cut-in where a costumed
 * figure wears the player's face and speaks, and a monitor that explains the drawing. Each Init
 * runs its base class first and then adds to or adjusts what that set up.
 */
#include "game/minigame/games/TenbinDraw/Viewers.h"

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/TenbinDraw/Balance.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::tenbindraw {

void TenbinDrawStartCutinViewer::Init() {
    constexpr Vec3 SP_SKIN_POS{0, -120};
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    m_spSkin = pictures.Add(*m_rootCharactor, "skin", "cutin_jones_01", SP_SKIN_POS, Pivot::BOTTOM);
    Tilt(*m_spSkin, 1.5f);
    // The face and the front picture hang under the skin, so they follow its place and tilt.
    CreateAvatar(m_spSkin->gameObject(), {0, 330}, 0.85f);
    m_spSkinFront = pictures.Add(m_spSkin->gameObject(), "skinFront", "cutin_jones_02", {0, 408});
    CreateFukidashi({400, 200}, 46, "僕をジュニアって\n呼ぶんじゃない！", {-130, 80}, 5.0f);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({0, 10});
    m_fukidashi->SetArrowParam({190, -10}, 78.0f);
    // Measured from the finished skin picture, so it has to come after pictures.Add: a skin 400
    // wide gives 0 + 400 + 40 = 440.
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(m_spSkin->width()) + 40.0f;
}

// The list runs from back to front: the face lies over the skin but under skinFront, and the
// bubble covers them all.
Order TenbinDrawStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_spSkin, m_texAvatar, m_spSkinFront, m_fukidashi);
}

// The hand is small, so that its drawing is seen.
void TenbinDrawPlayOperationMonitor::Init() {
    MiniGamePictureMonitor::Init();
    if (m_fingerMotion) m_fingerMotion->transform().SetLocalScale(Scale(0.6f));
}

MiniGamePictureMonitor::Facts TenbinDrawPlayOperationMonitor::GetFacts() const {
    return {.atlas = "tenbindraw",
            .pictures = {"qzv_jones_01", "qzv_jones_02", "qzv_jones_03"},
            .text = "同じ大きさの\nモノを指で描け！",
            .operation = ConstantsType::GameOperationType::DRAW,
            .fingerPos = {-136, -21},
            .changes = {{0.0f, 0, 0.1f}, {0.3f, 1, 0.3f}, {0.75f, 2, 0.15f}}};
}

}  // namespace game::tenbindraw
