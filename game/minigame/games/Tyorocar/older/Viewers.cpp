/*
 * Builds another opening of a turn: a cut-in of a player made of back, front, helmet and avatar,
 * and the facts for a monitor that shows the drag. Init makes the parts that SetDepthCharacter
 * then puts in order.
 */
#include "game/minigame/games/Tyorocar/older/Viewers.h"

#include "game/minigame/framework/race/Course.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::tyorocarolder {

void StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{race::Course::ATLAS};
    m_back = pictures.Add(*m_rootCharactor, "body", "player_b", {40, -120}, Pivot::BOTTOM);
    // The other parts are children of the back, so their places count from it and they move with
    // it.
    GameObject& body = m_back->gameObject();
    m_front = pictures.Add(body, "front", "player_f", {49, 291});
    m_helmet = pictures.Add(body, "helmet", "playe_b_avater_base", {-4.5f, 246.6f});
    CreateAvatar(body, {-4.8f, 260}, 1.0f);
    CreateFukidashi({360, 200}, 40, "爆走兄貴！\n勝負だ！！", {-146, 80}, 5.0f);
    m_fukidashi->SetArrowParam({178, -40}, 90.0f);
    m_charactorWidth = 460;
}

Order StartCutinViewer::SetDepthCharacter(Order depth) {
    // Not the order of creation: helmet and avatar come before the back.
    return SetDepths(depth, m_helmet, m_texAvatar, m_back, m_front, m_fukidashi);
}

MiniGamePictureMonitor::Facts OperationMonitor::GetFacts() const {
    return {.atlas = "AtlasTTyorocar",
            .pictures = {"op_tyorocar01", "op_tyorocar02", "op_tyorocar03"},
            .text = "チョロカーを後ろにドラッグ\n離してスタート！！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {32, -64},
            .fingerAngle = 30.0f,
            .changes = {{0.0f, 0, 0.2f}, {0.2848101f, 1, 0.6f}, {0.7341772f, 2, 0.05f}}};
}

}  // namespace game::tyorocarolder
