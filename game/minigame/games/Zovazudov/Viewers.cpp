/*
 * Builds the opening cut-in, an avatar between a back and a front picture with a balloon and with
 * titles falling behind, and supplies the facts for the operation monitor. Init must come first,
 * because the other cut-in methods use _fallText without a check. Each ShowCutin clears the old
 * titles and sets new ones before the base's routine is handed back.
 */
#include "game/minigame/games/Zovazudov/Viewers.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/Zovazudov/FallText.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::zovazudov {
namespace {

constexpr int32_t FALL_TEXTS = 11;
constexpr float FALL_ANGLE = -9.5f, FALL_TEXTS_LAST = 0.8f;

}  // namespace

void Zovazudov_StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    _fallText = Util::CreateObject<FallText>(&m_panelOnBg->gameObject(), "Char");
    _fallText->transform().SetLocalAngles({0, 0, FALL_ANGLE});
    Pictures pictures{ATLAS};
    // The avatar and the hair hang from skin1, so its tilt of 1.5 degrees carries them along.
    skin1 = pictures.Add(*m_rootCharactor, "body", "cutin_avater_back", {-30, -120}, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {17.8f, 534.5f}, 0.75f);
    m_texAvatar->transform().SetLocalAngles({7.6f, -22, -7});
    skin2 = pictures.Add(skin1->gameObject(), "hair", "cutin_avater_front", {39.7f, 600});
    CreateFukidashi({360, 180}, 40, "よろしくおねがい\nしまとりっくす！", {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order Zovazudov_StartCutinViewer::SetDepthCharacter(Order depth) {
    // Depths are handed out in this order, titles first and balloon last. The base's version is
    // not called, so a new layer has to be added here.
    return SetDepths(depth, _fallText, skin1, m_texAvatar, skin2, m_fukidashi);
}

// Columns of games' names, from the upper edge down to the band.
Routine Zovazudov_StartCutinViewer::ShowCutin() {
    _fallText->Clear();
    Random& dice = Chance();
    const auto games = ServerMiniGameMstData::instance().GetDataList();
    const auto width = static_cast<float>(BaseSceneController::ViewWidth());
    const float top = 0.5f * static_cast<float>(BaseSceneController::ViewHeight());
    // With an empty list the loop ends at once and the cut-in runs without titles. A title may
    // come twice, since each draw is independent.
    for (int32_t i = 0; i < FALL_TEXTS && !games.empty(); ++i) {
        const auto& game = games[static_cast<size_t>(dice.Int(0, static_cast<int32_t>(games.size())))];
        const float x = width * ((static_cast<float>(i) + 0.5f) / FALL_TEXTS - 0.5f);
        _fallText->Set(game->m_title, {x, top - dice.Float(0.0f, 140.0f)}, dice.Float(0.3f, FALL_TEXTS_LAST));
    }
    return MiniGameTalkCutinViewer::ShowCutin();
}

Routine Zovazudov_StartCutinViewer::Hide() {
    _fallText->Clear();
    return MiniGameTalkCutinViewer::Hide();
}

MiniGamePictureMonitor::Facts Zovazudov_OperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_matrin_01", "op_matrin_02"},
            .text = "弾丸をギリギリの\n高さでよけろ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {96, 110},
            .fingerAngle = 140,
            .changes = {{0.0f, 0, 0.2f}, {40.0f / 158.0f, 1, 1.05f}, {148.0f / 158.0f, 0, 0.2f}}};
}

}  // namespace game::zovazudov
