/*
 * Dresses the two viewers that open a turn: a cut-in of a ninja who wears the player's avatar, and
 * a picture that teaches the flick. The latter calls HurryStroke each frame to set the pace of its
 * pointing hand.
 */
#include "game/minigame/games/SlideDoor/Viewers.h"

#include <cmath>

#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::slidedoor {

void HurryStroke(FingerMotionController& hand) {
    constexpr float START = 18.0f / 158.0f, END = 90.0f / 158.0f;  // of the hand's loop
    // The progress may count whole loops, so only its fraction is compared: 1.3 becomes 0.3, which
    // lies between 0.114 and 0.570 and doubles the speed.
    const float part = std::fmod(hand.GetLoopProgress(), 1.0f);
    hand.Speed(part >= START && part <= END ? 2.0f : 1.0f);
}

void SlideDoorStartCutinViewer::Init() {
    constexpr Vec3 SP_SKIN_POS{0, -120};
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    m_spSkin = pictures.Add(*m_rootCharactor, "skin", "cutin_ninja_01", SP_SKIN_POS, Pivot::BOTTOM);
    CreateAvatar(m_spSkin->gameObject(), {115, 400}, 0.9f);
    m_spSkinFront = pictures.Add(*m_rootCharactor, "skinFront", "cutin_ninja_02", SP_SKIN_POS + Vec3(105, 84),
                                 Pivot::BOTTOM);
    for (const Ref<CommonSprite>& layer : {m_spSkin, m_spSkinFront}) {
        layer->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
        Tilt(*layer, 1.5f);
    }
    CreateFukidashi({400, 200}, 55, "拙者に\nお任せくだされ!", {-130, 170}, 5.0f);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({0, 10, 0});
    m_fukidashi->SetArrowParam({190, -10}, 75.0f);
    // Measured from the skin's picture, so this has to come after its creation.
    m_charactorWidth = static_cast<float>(m_spSkin->width()) + 40.0f;
}

Order SlideDoorStartCutinViewer::SetDepthCharacter(Order depth) {
    // The avatar stands between the two layers of skin and the balloon comes last; another order
    // would change what covers what.
    return SetDepths(depth, m_spSkin, m_texAvatar, m_spSkinFront, m_fukidashi);
}

MiniGamePictureMonitor::Facts SlideDoorPlayOperationMonitor::GetFacts() const {
    return {.atlas = "slidedoor2",
            .pictures = {"op_slide_door01", "op_slide_door02"},
            .text = "ふすまをフリック！\nギリギリまで閉めろ！！",
            .operation = ConstantsType::GameOperationType::FLICK,
            .fingerPos = {-50, -60},
            .fingerAngle = -90.0f,
            .changes = {{0.0f, 0, 0.18f}, {0.42f, 1, 0.0f}}};
}

void SlideDoorPlayOperationMonitor::OnFrame() {
    MiniGamePictureMonitor::OnFrame();
    // There may be no hand to hurry, hence the check.
    if (m_fingerMotion) HurryStroke(*m_fingerMotion);
}

}  // namespace game::slidedoor
