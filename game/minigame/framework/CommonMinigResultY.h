// The second template's grading and its result after a turn: a big grade, the record and its points, who has
// just played and who comes next. A game sets it up once, in InitUI():
//
//     m_resultDialog->evalThreshold = {1.0f, 0.97f, 0.88f, 0.0f};  // CRAZY from 0.97, NICE from 0.88
//     m_resultDialog->SetMaxRecord(500);                           // what progress 0 is far from the limit
//     m_resultDialog->SetUnit(ValueType::KIRO_METER);
//
// and may change a record or its points before they are shown, in its template's OverrideRecord().
#pragma once
#include <memory>
#include <string>

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/ProgressGrading.h"
#include "game/minigame/framework/ResultStage.h"

namespace game {

class CommonMinigResultY : public ResultStage, public ProgressGrading {
public:
    static CommonMinigResultY* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(MiniGameTurns* controller_);  // null: no game's id and no crazy score rate

    void SetMaxRecord(float val) { recordMax = val; }
    void SetUnit(ValueType unit) { _unit = unit; }

    // Grades a play and writes it on the record panel. CRAZY points are multiplied by the match's rate.
    void SetRecord(float progress);
    // For the next SetRecord() only: another record, with the points that belong to it or without; or other
    // points. The grade stays that of the progress.
    void OverrideRecord(int32_t record, bool withOverridePoint = true);
    void OverridePoint(int32_t point, bool setCoolScoreRate = false);
    void ResetParam();

    Routine StartShowAnime();
    Routine Hide(float time);

    std::string strRecord(bool withNokori) const;
    std::string RecordOf(float progress) const;  // as it would read on the panel
    float coolScoreRate() const;

    int32_t messageId = 0;  // above 0: a message of the game's own in place of the grade's

    // Of the last graded play.
    int32_t m_record = 0;
    int32_t m_point = 0;
    GameResusltType m_resultType = GameResusltType::NONE;
    Evaluation m_eval = Evaluation::OVER;

private:
    int32_t WithRate(int32_t point) const;

    ValueType _unit = ValueType::METER;
    bool overrideRecordFlg = false;
    bool overridePointFlg = false;
};

}  // namespace game
