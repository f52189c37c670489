/*
 * Maps the first template's grades and units onto those of ResultStage, which builds and moves the
 * parts. SetRecord() has to come before StartShowAnime(), because the show uses the grade stored
 * there. The flag _playing spans both routines and is what waitForResultFinish looks at.
 */
#include "game/minigame/framework/ResultDialog.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MiniGameTurns.h"

namespace game {
namespace {

using ValueType = ResultStage::ValueType;

constexpr auto _RecordUnitStatList = MakeTable<ResultDialog::RecordUnit, ValueType>({
    {ResultDialog::RecordUnit::M, ValueType::METER},
    {ResultDialog::RecordUnit::M_F1, ValueType::METER_F1},
    {ResultDialog::RecordUnit::M_F2, ValueType::METER_F2},
    {ResultDialog::RecordUnit::CM, ValueType::CENTI_METER},
    {ResultDialog::RecordUnit::CM_F1, ValueType::CENTI_METER_F1},
    {ResultDialog::RecordUnit::CM_F2, ValueType::CENTI_METER_F2},
});

}  // namespace

void ResultDialog::Init(RecordUnit unitType) {
    _unitType = unitType;
    Build(BaseSceneController::GetSceneController<MiniGameTurns>(), *gameObject().AddComponent<UIPanel>(),
          gameObject(), "MiniGameRecordViewer", "UINextPlayUserIntoViewer2");
}

void ResultDialog::SetRecord(Type resultType_, int32_t record_, int32_t point_) {
    bool isMeasured = resultType_ != Type::OVER && resultType_ != Type::TIMEOUT;
    resultType = resultType_;
    gameResultType = GAME_RESULT_TYPE.Get(resultType, ConstantsType::GameResusltType::OVER);
    record = isMeasured ? record_ : RECORD_OVER;
    point = isMeasured ? point_ : POINT_OVER;
    WriteRecord(gameResultType, record, _RecordUnitStatList.Get(_unitType, ValueType::KEISOKUFUNOU), point,
                message_Id);
    // Used up by this record, so the next turn shows its grade's own message unless message_Id is
    // set again.
    message_Id = 0;
}

// Empty until Init() has built the viewer.
std::string ResultDialog::strRecord() const {
    return m_recordViewer ? m_recordViewer->StrRecord() : std::string();
}

void ResultDialog::StartShowAnime() {
    // HideAnime() leaves the object inactive, so it is switched on before the routine starts.
    gameObject().SetActive(true);
    StartRoutine(ShowAnime());
}

Routine ResultDialog::ShowAnime() {
    _playing = true;
    co_await ShowAll(gameResultType);
    _playing = false;
}

void ResultDialog::Hide(float time) { StartRoutine(HideAnime(time)); }

Routine ResultDialog::HideAnime(float time) {
    _playing = true;
    co_await HideAll(time);
    // Has to be cleared before the object is switched off: that ends the routine, and a flag still
    // set would keep waiters waiting.
    _playing = false;
    gameObject().SetActive(false);  // ends this routine
}

}  // namespace game
