/*
 * Builds the shared result stage for a game and writes one verdict to it, keeping the grade so
 * that the later Show plays the matching animation.
 */
#include "game/minigame/framework/VerdictPanel.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameTurns.h"

namespace game {

void VerdictPanel::Init(MiniGameTurns& game) {
    auto* panel = Util::CreateObject<UIPanel>(&gameObject(), "PanelResult");
    Build(&game, *panel, *Util::CreateGameObject(&gameObject(), "Evaluation"), "MiniGamePlayerRecordViewer",
          "NextPlayer");
}

UserGameData VerdictPanel::Write(const Verdict& verdict) {
    m_type = verdict.type;
    WriteRecord(m_type, verdict.record, verdict.unit, verdict.point, 0);
    // The record's text is read back from the viewer, so WriteRecord has to come first.
    return {.score = verdict.point,
            .record = m_recordViewer->StrRecord(),
            .scoreDetail = verdict.detail,
            .resusltType = m_type};
}

}  // namespace game
