/*
 * Builds the two screens around a turn out of parts shared with other mini-games: a cut-in with
 * its own words in the balloon, and a result with an animation by grade, a record panel and a card
 * for the next player. The result needs its calls in order: Init makes the parts that the rest
 * uses unchecked, ResultRegister fixes grade and record, SetNextInfo says whether somebody
 * follows, then Show plays it all and Hide puts it away. The grade kept by ResultRegister picks
 * the animation in both Show and Hide.
 */
#include "game/devtest/EtcCar/Viewers.h"

#include <cmath>

#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"
#include "game/minigame/framework/viewers/UINextPlayUserInfoViewer2.h"
#include "game/minigame/games/SlideDoor/Viewers.h"
#include "game/sound/SoundManager.h"

namespace game {

void EtcCarStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    // A copy, so the sliding door's cut-in keeps its own words.
    CutinFacts facts = slidedoor::CUTIN;
    facts.balloon.words = "ETCカード\n確認！";
    Fill(facts);
}

Routine EtcCarStartCutinViewer::ShowUserInfo() {
    // Set at the call itself, before the base routine is even made; that routine is handed on, not
    // awaited here.
    m_activePractice = true;
    return MiniGameTalkCutinViewer::ShowUserInfo();
}

EtcCarResult* EtcCarResult::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<EtcCarResult>(parent, "CommonResult", activeFlg);
}

void EtcCarResult::Init() {
    // A grade without a path or a prefab gets no entry. Show and Hide therefore check for null,
    // and such a grade is shown by its record and jingle alone.
    for (GameResusltType type : EnumValues<GameResusltType>()) {
        const std::string_view path = ConstantsResource::RES_PATH_GAME_RESULT.Get(type, {});
        if (path.empty()) continue;
        const auto source =
            Assets::LoadResPrefab(path, ConstantsResource::RES_FILE_NAME_GAME_RESULT.Get(type, {}));
        GameObject* anime = source ? source->Instantiate(&gameObject()) : nullptr;
        if (!anime) continue;
        anime->SetActive(false);
        if (auto* effect = anime->GetComponent<GameResultParticleBase>()) {
            effect->SetBaseSortingOrder(700);
            effect->SetParticleScale(ViewArea::UIRootScale().x);
        }
        objResultAnimes[type] = anime;
    }
    m_viewerPlayerRecord =
        Util::CreateObject<MiniGamePlayerRecordViewer>(&gameObject(), "MiniGamePlayerRecordViewer", false);
    m_viewerPlayerRecord->Init();
    m_viewerPlayerRecord->transform().SetLocalPosition({0, 120});
    // Above the particles at 700 and below the next player's card at 1100.
    m_viewerPlayerRecord->SetSortingOrder(1001);
    m_uiNextPlayer = Util::CreateObject<UINextPlayUserInfoViewer2>(&gameObject(), "NextPlayer", false);
    m_uiNextPlayer->Init();
    // Half the view down from the origin, then 150 up: a view 1136 high gives -418.
    m_uiNextPlayer->transform().SetLocalPosition(
        {0, 150 - static_cast<float>(ViewArea::ViewHeight()) * 0.5f});
    m_uiNextPlayer->SetSortingOrder(1100);
}

void EtcCarResult::ResultRegister(float point, int32_t record, GameResusltType resultType) {
    using ValueType = MiniGamePlayerRecordViewer::ValueType;
    using AddTextType = MiniGamePlayerRecordViewer::AddTextType;
    m_record = record;
    // Rounds to the nearest whole number; in the default rounding mode a half goes to the even
    // one, so 2.5 becomes 2.
    m_point = static_cast<int32_t>(std::nearbyint(point));
    m_resultType = resultType;
    const bool isMeasured = resultType != GameResusltType::OVER && resultType != GameResusltType::TIME_OVER;
    const auto* game = BaseSceneController::GetGameSceneController();
    // NONE leaves the record panel as it was. OVER and TIME_OVER do reach it, but as unmeasurable
    // and without the added word. With no game scene running, the game's id is -1.
    if (resultType != GameResusltType::NONE)
        m_viewerPlayerRecord->SetParam(
            record, isMeasured ? ValueType::CENTI_METER_F1 : ValueType::KEISOKUFUNOU, m_point,
            game ? game->m_minigameId : -1, resultType, static_cast<int32_t>(resultType),
            isMeasured ? AddTextType::NOKORI : AddTextType::NONE);
    strRecord = m_viewerPlayerRecord->StrRecord();
}

void EtcCarResult::SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar, std::string userName,
                               int32_t playerUserId) {
    m_existNextInfo = existNext;
    m_uiNextPlayer->SetUserInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

Routine EtcCarResult::Show() {
    using JingleType = SoundManager::JingleType;
    GameObject* anime = objResultAnimes.Get(m_resultType).get();
    // The wait before the record: 0.2 seconds, plus the animation's length if there is one. A clip
    // of 1.5 seconds makes it 1.7.
    float length = 0.2f;
    if (anime) {
        anime->transform().SetLocalPosition({0, static_cast<float>(ViewArea::ViewHeight()) * 0.25f});
        anime->SetActive(true);
        if (auto* animator = anime->GetComponent<Animator>()) length += animator->CurrentState().length;
    }
    m_viewerPlayerRecord->ShowFade();
    // Grades other than CRAZY and NICE share the first jingle, the failed ones too.
    SoundManager::instance().PlayJingle(m_resultType == GameResusltType::CRAZY  ? JingleType::ACHIRA_RESULT3
                                        : m_resultType == GameResusltType::NICE ? JingleType::ACHIRA_RESULT2
                                                                                : JingleType::ACHIRA_RESULT1);
    co_await Seconds(length);
    co_await m_viewerPlayerRecord->Show();
    if (!m_existNextInfo) co_return;
    m_uiNextPlayer->Show(true, false);
    co_await Seconds(0.3f);
}

void EtcCarResult::Hide() {
    m_viewerPlayerRecord->Hide();
    m_uiNextPlayer->Hide(true);
    // Finds the animation by the present grade, so a ResultRegister between Show and Hide with
    // another grade would leave the old one on the screen.
    if (GameObject* anime = objResultAnimes.Get(m_resultType).get()) anime->SetActive(false);
}

}  // namespace game
