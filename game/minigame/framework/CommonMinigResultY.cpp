/*
 * Turns the progress of a play into a grade, a record and points, and shows them on a panel.
 * Init() builds the viewers and must come first. SetRecord() then does the grading and keeps its
 * outcome, which StartShowAnime() shows and callers may read. Overrides are held back until the
 * next SetRecord(), which uses them in place of its own values and forgets them, so they have to
 * be set before it. ResetParam() clears the outcome between turns.
 */
#include "game/minigame/framework/CommonMinigResultY.h"

#include "engine/base/Numbers.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameTurns.h"

namespace game {

CommonMinigResultY* CommonMinigResultY::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<CommonMinigResultY>(parent, "CommonResult", activeFlg);
}

void CommonMinigResultY::Init(MiniGameTurns* controller_) {
    auto* panel = Util::CreateObject<UIPanel>(&gameObject(), "PanelScore");
    GameObject* animes = Util::CreateGameObject(&gameObject(), "Evaluation");
    Build(controller_, *panel, *animes, "MiniGamePlayerRecordViewer", "UINextPlayUserInfoViewer2");
}

// ---------------------------------------------------------------------------------------------------------
// The record

float CommonMinigResultY::coolScoreRate() const { return controller ? controller->m_crazyScoreRate : 1.0f; }
// With a rate of 1.5, 24 points become 36.
int32_t CommonMinigResultY::WithRate(int32_t point) const {
    return RoundToInt(static_cast<double>(coolScoreRate() * static_cast<float>(point)));
}

void CommonMinigResultY::SetRecord(float progress) {
    m_eval = CalEvaluation(progress);
    m_resultType = ResultType(m_eval);
    if (!overrideRecordFlg) m_record = GetRecord(progress);
    if (!overridePointFlg) m_point = IsCool(m_eval) ? WithRate(CalcPoint(progress)) : CalcPoint(progress);
    // Dropped after one use, or the next player would get this one's record or points.
    overrideRecordFlg = overridePointFlg = false;
    WriteRecord(m_resultType, m_record, _unit, m_point, messageId);
}

void CommonMinigResultY::OverrideRecord(int32_t record, bool withOverridePoint) {
    m_record = record;
    overrideRecordFlg = true;
    if (!withOverridePoint) return;
    float progress = GetProgress(record);
    // The upper limit leaves out plays beyond the end: with COOL from 0.97, a progress of 0.98
    // earns the rate and 1.01 doesn't.
    bool isCool = progress >= Threshold(Evaluation::COOL) && progress <= 1.0f;
    OverridePoint(CalcPoint(progress), isCool);
}

void CommonMinigResultY::OverridePoint(int32_t point, bool setCoolScoreRate) {
    m_point = setCoolScoreRate ? WithRate(point) : point;
    overridePointFlg = true;
}

void CommonMinigResultY::ResetParam() {
    messageId = 0;
    m_recordViewer->Hide();
    m_eval = Evaluation::OVER;
    m_resultType = GameResusltType::OVER;
    m_record = m_point = 0;
}

std::string CommonMinigResultY::strRecord(bool withNokori) const {
    if (!m_recordViewer) return {};
    return withNokori ? m_recordViewer->StrRecordNokori() : m_recordViewer->StrRecord();
}

std::string CommonMinigResultY::RecordOf(float progress) const {
    return MiniGamePlayerRecordViewer::StrRecord(GetRecord(progress), _unit);
}

// ---------------------------------------------------------------------------------------------------------
// The show

Routine CommonMinigResultY::StartShowAnime() { return ShowAll(m_resultType, 0.2f); }
Routine CommonMinigResultY::Hide(float time) {
    // The object is switched off only when the fading is over.
    co_await HideAll(time);
    gameObject().SetActive(false);
}

}  // namespace game
