#include "game/minigame/framework/CommonMinigResultY.h"

#include "engine/base/Numbers.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGameTurns.h"
#include "game/minigame/framework/viewers/UINextPlayUserInfoViewer2.h"
#include "game/minigame/framework/viewers/UINowPlayUserInfoViewer.h"

namespace game {

CommonMinigResultY* CommonMinigResultY::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<CommonMinigResultY>(parent, "CommonResult", activeFlg);
}

void CommonMinigResultY::Init(MiniGameTurns* controller_) {
    controller = controller_;
    m_panelScore = Util::CreateObject<UIPanel>(&gameObject(), "PanelScore");
    GameObject* animes = Util::CreateGameObject(&gameObject(), "Evaluation");
    m_stage.Build(m_panelScore->gameObject(), *animes, "MiniGamePlayerRecordViewer",
                  "UINextPlayUserInfoViewer2");
    SetDepth(0);
    SetSortingOrder(0);
}

Order CommonMinigResultY::SetDepth(Order depth) { return m_stage.SetDepth(depth); }

Order CommonMinigResultY::SetSortingOrder(Order sortingOrder) {
    m_panelScore->SetDepth(sortingOrder);
    m_panelScore->SetSortingOrder(sortingOrder);
    return m_stage.SetSortingOrder(sortingOrder + 1);
}

// ---------------------------------------------------------------------------------------------------------
// The record

int32_t CommonMinigResultY::minigameId() const { return controller ? controller->m_minigameId : -1; }
float CommonMinigResultY::coolScoreRate() const { return controller ? controller->m_crazyScoreRate : 1.0f; }
int32_t CommonMinigResultY::WithRate(int32_t point) const {
    return RoundToInt(static_cast<double>(coolScoreRate() * static_cast<float>(point)));
}

void CommonMinigResultY::SetRecord(float progress) {
    m_eval = CalEvaluation(progress);
    m_resultType = ResultType(m_eval);
    if (!overrideRecordFlg) m_record = GetRecord(progress);
    if (!overridePointFlg) m_point = IsCool(m_eval) ? WithRate(CalcPoint(progress)) : CalcPoint(progress);
    overrideRecordFlg = overridePointFlg = false;

    using AddTextType = MiniGamePlayerRecordViewer::AddTextType;
    bool isMeasured = m_eval != Evaluation::OVER && m_eval != Evaluation::TIMEOUT;
    ValueType unit = isMeasured ? _unit : ValueType::KEISOKUFUNOU;
    AddTextType addText = isMeasured && viewNokori ? AddTextType::NOKORI : AddTextType::NONE;
    if (messageId > 0) {
        m_stage.record->SetParam(m_record, unit, m_point, minigameId(), m_resultType, messageId, addText);
    } else {
        m_stage.record->SetParam(m_record, unit, m_point, minigameId(), m_resultType, addText);
    }
}

void CommonMinigResultY::OverrideRecord(int32_t record, bool withOverridePoint) {
    m_record = record;
    overrideRecordFlg = true;
    if (!withOverridePoint) return;
    float progress = GetProgress(record);
    bool isCool = progress >= Threshold(Evaluation::COOL) && progress <= 1.0f;
    OverridePoint(CalcPoint(progress), isCool);
}

void CommonMinigResultY::OverridePoint(int32_t point, bool setCoolScoreRate) {
    m_point = setCoolScoreRate ? WithRate(point) : point;
    overridePointFlg = true;
}

void CommonMinigResultY::ResetParam() {
    messageId = 0;
    m_stage.record->Hide();
    m_eval = Evaluation::OVER;
    m_resultType = GameResusltType::OVER;
    m_record = m_point = 0;
}

std::string CommonMinigResultY::strRecord(bool withNokori) const {
    if (!m_stage.record) return {};
    return withNokori ? m_stage.record->StrRecordNokori() : m_stage.record->StrRecord();
}

// ---------------------------------------------------------------------------------------------------------
// The show

void CommonMinigResultY::SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName,
                                    int32_t playerUserId) {
    m_stage.SetNowInfo(std::move(texAvatar), std::move(userName), playerUserId);
}
void CommonMinigResultY::SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar,
                                     std::string userName, int32_t playerUserId) {
    m_stage.SetNextInfo(existNext, std::move(texAvatar), std::move(userName), playerUserId);
}

Routine CommonMinigResultY::StartShowAnime() {
    gameObject().SetActive(true);
    m_stage.ShowNowPlate();
    float length = m_stage.ShowAnime(m_resultType) + 0.2f;
    m_stage.record->ShowFade();
    m_stage.PlayJingle(m_resultType);
    if (controller) controller->SetReconnectingPoint(ConstantsType::ReConnectingPoint::VIEW_RESULT);
    co_await Seconds(length);
    co_await m_stage.record->Show();
    m_stage.SlideNextIn();
}

Routine CommonMinigResultY::Hide(float time) {
    m_stage.record->Hide();
    m_stage.HideAnimes();
    m_stage.HidePlates();
    co_await Seconds(time);
    gameObject().SetActive(false);
}

}  // namespace game
