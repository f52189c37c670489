#include "game/minigame/framework/ResultDialog.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"

namespace game {
namespace {

using ValueType = MiniGamePlayerRecordViewer::ValueType;
using AddTextType = MiniGamePlayerRecordViewer::AddTextType;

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
    controller = dynamic_cast<MiniGameBaseTemplete*>(BaseSceneController::GetGameSceneController());
    _panelScore = gameObject().AddComponent<UIPanel>();
    m_stage.Build(gameObject(), gameObject(), "MiniGameRecordViewer", "UINextPlayUserIntoViewer2");
    SetDepth();
    SetSortingOrder();
}

Order ResultDialog::SetDepth(Order depth) { return m_stage.SetDepth(depth); }

Order ResultDialog::SetSortingOrder(Order sortingOrder) {
    _panelScore->SetDepth(sortingOrder);
    _panelScore->SetSortingOrder(sortingOrder);
    return m_stage.SetSortingOrder(sortingOrder + 1);
}

void ResultDialog::SetRecord(Type resultType_, int32_t record_, int32_t point_) {
    bool isMeasured = resultType_ != Type::OVER && resultType_ != Type::TIMEOUT;
    resultType = resultType_;
    gameResultType = GAME_RESULT_TYPE.Get(resultType, ConstantsType::GameResusltType::OVER);
    record = isMeasured ? record_ : RECORD_OVER;
    point = isMeasured ? point_ : POINT_OVER;
    ValueType value =
        isMeasured ? _RecordUnitStatList.Get(_unitType, ValueType::KEISOKUFUNOU) : ValueType::KEISOKUFUNOU;
    AddTextType addText = isMeasured && viewNokori ? AddTextType::NOKORI : AddTextType::NONE;
    if (message_Id < 1) {
        m_stage.record->SetParam(record, value, point, minigameId(), gameResultType, addText);
    } else {
        m_stage.record->SetParam(record, value, point, minigameId(), gameResultType, message_Id, addText);
    }
    message_Id = 0;
}

void ResultDialog::SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName,
                              int32_t playerUserId) {
    m_stage.SetNowInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

void ResultDialog::SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar, std::string userName,
                               int32_t playerUserId) {
    m_stage.SetNextInfo(existNext, std::move(texAvatar), std::move(userName), playerUserId);
}

int32_t ResultDialog::minigameId() const { return controller ? controller->m_minigameId : -1; }

std::string ResultDialog::strRecord() const {
    return m_stage.record ? m_stage.record->StrRecord() : std::string();
}

void ResultDialog::StartShowAnime() {
    gameObject().SetActive(true);
    StartRoutine(ShowAnime());
}

Routine ResultDialog::ShowAnime() {
    _playing = true;
    m_stage.HideAnimes();
    m_stage.ShowNowPlate();
    m_stage.record->ShowFade();
    m_stage.PlayJingle(gameResultType);
    if (controller) controller->SetReconnectingPoint(ConstantsType::ReConnectingPoint::VIEW_RESULT);
    co_await Seconds(m_stage.ShowAnime(gameResultType));
    co_await m_stage.record->Show();
    m_stage.SlideNextIn();
    _playing = false;
}

void ResultDialog::Hide(float time) { StartRoutine(HideAnime(time)); }

Routine ResultDialog::HideAnime(float time) {
    _playing = true;
    m_stage.record->Hide();
    m_stage.HidePlates();
    m_stage.HideAnimes();
    co_await Seconds(time);
    _playing = false;
    gameObject().SetActive(false);
}

}  // namespace game
