#include "game/minigame/games/NoodlesStop/Viewers.h"

namespace game::noodlesstop {

void NoodlesStopCutin::Init() {
    MiniGameTalkCutinViewer::Init();
    m_charactorWidth = 650.0f;
    m_spCard = CommonSprite::Create(*m_rootCharactor, "AtlasBeerPour", "cook", {30, 100});
    CreateAvatar(m_spCard->gameObject(), {-50, 75}, 270.0f / AVATAR_SIZE);
    m_spFrame = CommonSprite::Create(m_spCard->gameObject(), "AtlasBeerPour", "cook_hat", {-45, 168});
    CreateFukidashi({477, 318}, 40, "本物のラーメンを\n見せてやるよ。", {-150, 160}, 5.0f);
}

Order NoodlesStopCutin::SetDepthCharacter(Order depth) {
    depth = MiniGameTalkCutinViewer::SetDepthCharacter(m_spCard->SetDepth(depth));
    return m_spFrame->SetDepth(depth);
}

MiniGamePictureMonitor::Facts NoodlesStopMonitor::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .pictures = {"op_men01", "op_men02"},
            .text = "完成時間ギリギリで\nタップして止めろ！",
            .fingerPos = {40, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.33f, 1, 0.05f}}};
}

}  // namespace game::noodlesstop
