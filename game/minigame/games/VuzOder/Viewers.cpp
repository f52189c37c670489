/*
 * Puts together what opens a turn: the agent's cut-in, built from body, player's face, hat and
 * balloon, and the facts for the monitor with the instructions. Both classes only supply content
 * to their framework bases.
 */
#include "game/minigame/games/VuzOder/Viewers.h"

#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/VuzOder/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::vuzoder {
namespace {

constexpr Vec3 SP_SKIN_POS{30, -120};
constexpr Vec3 FACE_POS{0, 338}, HAT_POS{0, 418};

}  // namespace

void VuzOderStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_spSkin = Add(*m_rootCharactor, "skin", "cutin_bolvetta_01", 0, SP_SKIN_POS, Pivot::BOTTOM);
    Tilt(*m_spSkin, 1.5f);
    // Face and hat are children of the body, so its tilt and place carry them along and their
    // positions count from its lower edge.
    CreateAvatar(m_spSkin->gameObject(), FACE_POS, 0.85f);
    m_spSkinFront = Add(m_spSkin->gameObject(), "hat", "cutin_bolv_hat_glass_01", 0, HAT_POS);
    CreateFukidashi({400, 200}, 55, "了解だ。\n任せておけ。", {-130, 170}, 5.0f);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({16, 6});
    m_fukidashi->SetArrowParam({190, -10}, 78.0f);
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(m_spSkin->width()) + 40.0f;
}

Order VuzOderStartCutinViewer::SetDepthCharacter(Order depth) {
    // Listed from back to front: the face has to come between body and hat.
    return SetDepths(depth, m_spSkin, m_texAvatar, m_spSkinFront, m_fukidashi);
}

MiniGamePictureMonitor::Facts VuzOderPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_spy_fall01", "op_spy_fall02"},
            .text = "床ギリギリでタップ！\nロープを止めろ！！",
            .fingerPos = {27, -65},
            .changes = {{0.0f, 0, 0.18f}, {0.37f, 1, 0.0f}}};
}

}  // namespace game::vuzoder
