/*
 * Adds a mirrored, slightly tilted figure with an avatar and a speech balloon to the talk cut-in;
 * the base Init goes first because the figure hangs on m_rootCharactor.
 */
#include "game/minigame/framework/viewers/CommonStartCutinViewerY.h"

#include "game/core/ConstantsResource.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game {

void CommonStartCutinViewerY::Init() {
    MiniGameTalkCutinViewer::Init();
    m_spSkin = CommonSprite::Create(*m_rootCharactor, ConstantsResource::RES_ATLAS_NAME_PENGUIN,
                                    "cutin_player", SP_SKIN_POS);
    m_spSkin->SetPivot(Pivot::BOTTOM);
    m_spSkin->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    Tilt(*m_spSkin, 1.5f);
    CreateAvatar(m_spSkin->gameObject(), {-100, 105}, 0.7f);
    CreateFukidashi({400, 200}, 38, "待ってなお嬢さん!\n今行くぜ!", {-130, 170}, 5.0f);
    // Reaches from the root to 40 past the figure: a picture 300 wide gives 80 + 300 + 40 = 420.
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(m_spSkin->width()) + 40.0f;
}

Order CommonStartCutinViewerY::SetDepthCharacter(Order depth) {
    return MiniGameTalkCutinViewer::SetDepthCharacter(m_spSkin->SetDepth(depth));
}

}  // namespace game
