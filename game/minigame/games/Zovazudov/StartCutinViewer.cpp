/*
 * Puts a tilted layer of falling game titles behind the base viewer's cut-in. Init must run first,
 * since it creates the layer that the other methods use without a check. ShowCutin refills the
 * layer and Hide empties it, both before the base's routine is handed back.
 */
#include "game/minigame/games/Zovazudov/StartCutinViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/games/Zovazudov/FallText.h"
#include "game/scene/BaseSceneController.h"

namespace game::zovazudov {
namespace {

constexpr int32_t FALL_TEXTS = 11;
constexpr float FALL_ANGLE = -9.5f, FALL_TEXTS_LAST = 0.8f;

}  // namespace

void StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    _fallText = Util::CreateObject<FallText>(&m_panelOnBg->gameObject(), "Char");
    _fallText->transform().SetLocalAngles({0, 0, FALL_ANGLE});
}

Order StartCutinViewer::SetDepthCharacter(Order depth) {
    // The titles take the first depths, and the base goes on from the one SetDepth returns.
    return MiniGameTalkCutinViewer::SetDepthCharacter(_fallText->SetDepth(depth));
}

// Columns of games' names, from the upper edge down to the band.
Routine StartCutinViewer::ShowCutin() {
    _fallText->Clear();
    Random& dice = Chance();
    const auto games = ServerMiniGameMstData::instance().GetDataList();
    const auto width = static_cast<float>(BaseSceneController::ViewWidth());
    const float top = 0.5f * static_cast<float>(BaseSceneController::ViewHeight());
    for (int32_t i = 0; i < FALL_TEXTS && !games.empty(); ++i) {
        const auto& game = games[static_cast<size_t>(dice.Int(0, static_cast<int32_t>(games.size())))];
        // Middle of the i-th of 11 equal columns: i = 0 gives -0.45 of the width, 5 the centre, 10
        // +0.45.
        const float x = width * ((static_cast<float>(i) + 0.5f) / FALL_TEXTS - 0.5f);
        _fallText->Set(game->m_title, {x, top - dice.Float(0.0f, 140.0f)}, dice.Float(0.3f, FALL_TEXTS_LAST));
    }
    return MiniGameTalkCutinViewer::ShowCutin();
}

Routine StartCutinViewer::Hide() {
    _fallText->Clear();
    return MiniGameTalkCutinViewer::Hide();
}

}  // namespace game::zovazudov
