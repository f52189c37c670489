#include "game/minigame/games/BeerPour/Viewers.h"

namespace game::beerpour {

void BeerPourCutin::Init() {
    MiniGameTalkCutinViewer::Init();
    m_charactorWidth = 780.0f;
    m_spCard = CommonSprite::Create(*m_rootCharactor, "AtlasBeerPour", "waiter", {0, 100});
    CreateAvatar(m_spCard->gameObject(), {70, 45}, 310.0f / AVATAR_SIZE);
    m_spHair = CommonSprite::Create(m_spCard->gameObject(), "AtlasBeerPour", "waiter_hair", {72, 148});
    CreateFukidashi({477, 318}, 40, "まあそういわずに！\nグイッと！グイッと！", {-110, 130}, 5.0f);
}

Order BeerPourCutin::SetDepthCharacter(Order depth) {
    depth = MiniGameTalkCutinViewer::SetDepthCharacter(m_spCard->SetDepth(depth));
    return m_spHair->SetDepth(depth);
}

MiniGamePictureMonitor::Facts BeerPourMonitor::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .pictures = {"op_beer01", "op_beer02"},
            .text = "ビールがあふれるギリギリで\nタップして止めろ！",
            .fingerPos = {40, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.39f, 1, 0.2f}}};
}

}  // namespace game::beerpour
