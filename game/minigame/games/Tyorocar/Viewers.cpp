/*
 * Builds what opens a turn: a cut-in whose player is put together from body, avatar and hair and
 * speaks from a balloon, and the facts for a monitor that teaches the drag. Init makes the parts
 * that SetDepthCharacter then puts in order, so it has to run first.
 */
#include "game/minigame/games/Tyorocar/Viewers.h"

#include "game/minigame/games/Tyorocar/Classroom.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::tyorocar {

void TTyorocarStartCutinViewer::Init() {
    constexpr Vec3 SP_SKIN_POS{60, -120};
    MiniGameTalkCutinViewer::Init();
    Pictures pictures{ATLAS};
    skin1 = pictures.Add(*m_rootCharactor, "player_body", "cutin_player_01", SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    // Avatar and hair hang on the body, so they take its tilt of 1.5 degrees with them.
    CreateAvatar(skin1->gameObject(), {0, 417}, 0.98f);
    skin2 = pictures.Add(skin1->gameObject(), "player_hair", "cutin_player_02", {28, 530});
    CreateFukidashi({400, 200}, 36, "お前らに本物の度胸\n見せてやんぜ！", {-130, 170}, 5.0f);
    m_fukidashi->SetArrowParam({190, -10}, 90.0f);
    m_charactorWidth = static_cast<int32_t>(SP_SKIN_POS.x) + skin1->width() + 40;
}

// The avatar lies between body and hair.
Order TTyorocarStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts TTyorocarPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_tyorocar01", "op_tyorocar02", "op_tyorocar03"},
            .text = "チョロカーを後ろにドラッグ\n離してスタート！！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {32, -64},
            .fingerAngle = 30.0f,
            .changes = {{0.0f, 0, 0.2f}, {0.2848101f, 1, 0.6f}, {0.7341772f, 2, 0.05f}}};
}

}  // namespace game::tyorocar
