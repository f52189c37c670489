/*
 * Sets up the opening cut-in, where the hero calls to the lady, and gives the play instructions
 * their pictures and text.
 */
#include "game/minigame/games/FirstPenguin/Viewers.h"

#include "game/minigame/games/FirstPenguin/Names.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::firstpenguin {

void FirstPenguinStartCutinViewer::Init() {
    constexpr Vec3 SP_SKIN_POS{80, -120};
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS_NAME};
    m_spSkin = pictures.Add(*m_rootCharactor, "Skin", "cutin_player", SP_SKIN_POS, Pivot::BOTTOM);
    // Flips the picture alone; a negative scale would mirror the avatar hung under it too.
    m_spSkin->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_spSkin->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(m_spSkin->gameObject(), {-100, 105}, 0.7f);
    CreateFukidashi({400, 200}, 38, "待ってなお嬢さん!\n今行くぜ!", {-130, 170}, 5.0f);
    // The offset of 80, the picture, and 40 to spare: a picture 300 wide gives 420.
    m_charactorWidth = static_cast<int32_t>(SP_SKIN_POS.x) + m_spSkin->width() + 40;
}

Order FirstPenguinStartCutinViewer::SetDepthCharacter(Order depth) {
    // The skin takes its depth first, and the base class goes on from what SetDepth returns.
    return MiniGameTalkCutinViewer::SetDepthCharacter(m_spSkin->SetDepth(depth));
}

MiniGamePictureMonitor::Facts FirstPenguinPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS_NAME,
            .pictures = {"op_penguin_jump01", "op_penguin_jump02"},
            .text = "ジャンプ台ギリギリで\nタップしてジャンプ！！"};
}

}  // namespace game::firstpenguin
