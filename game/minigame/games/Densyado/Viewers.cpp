/*
 * Lays out the driver's cut-in and supplies the texts and pictures of the how-to-play monitor.
 * Init builds the cut-in on top of the base class, and SetDepthCharacter then layers the parts it
 * created.
 */
#include "game/minigame/games/Densyado/Viewers.h"

#include "game/minigame/games/Densyado/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::densyado {
namespace {

constexpr Vec3 SP_SKIN_POS{80.0f, -120.0f};

}  // namespace

void RavazuDu_StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_skin1 = CommonSprite::Create(*m_rootCharactor, ATLAS, "cutin_driver_01", SP_SKIN_POS);
    m_skin1->SetPivot(Pivot::BOTTOM);
    m_skin1->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_skin1->transform().SetLocalAngles({0.0f, 0.0f, 1.5f});
    // Avatar and second picture are children of the first, so they share its tilt of 1.5 degrees,
    // and their places are measured from it.
    GameObject& body = m_skin1->gameObject();
    CreateAvatar(body, {-76.0f, 416.0f}, 0.88f);
    m_skin2 = CommonSprite::Create(body, ATLAS, "cutin_driver_02", {-72.8f, 519.5f});
    CreateFukidashi({360.0f, 200.0f}, 46, "次は終点～\nおるばね～", {-146.0f, 154.0f}, 5.0f);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({0.0f, -6.0f});
    m_fukidashi->SetArrowParam({178.0f, -40.0f}, 90.0f);
    m_fukidashi->SetShadowPos({160.0f, -46.0f});
    // Left offset plus picture plus a margin of 40: a picture 300 wide would give 420.
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(m_skin1->width()) + 40.0f;
}

Order RavazuDu_StartCutinViewer::SetDepthCharacter(Order depth) {
    // The avatar stands between the two driver pictures, and the balloon comes last.
    return SetDepths(depth, m_skin1, m_texAvatar, m_skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts RavazuDu_PlayOperationMonitor::GetFacts() const {
    // The divisions turn frames into shares of the hand's run: about 0.13 and 0.42.
    return {.atlas = ATLAS,
            .pictures = {"op_densyado01", "op_densyado02"},
            .text = "タップでブレーキ！！\n停車位置ギリギリに止めろ！",
            .changes = {{16.0f / 120.0f, 0, 0.1f}, {50.0f / 120.0f, 1, 0.05f}}};  // of the hand's 120 frames
}

}  // namespace game::densyado
