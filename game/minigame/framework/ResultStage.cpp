/*
 * Builds and runs the result after a turn: one animation object per grade, the record viewer and
 * the plates of the current and the next player. Build() must come first, since the other methods
 * use its objects. The texts and the next player are then set, and ShowAll() plays jingle,
 * animation, record and next plate in that order. HideAll() ends the show with a wait, Close() at
 * once. The controller may be null, in which case its noise, interlude and reconnecting point are
 * skipped.
 */
#include "game/minigame/framework/ResultStage.h"

#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameTurns.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/viewers/UINextPlayUserInfoViewer2.h"
#include "game/minigame/framework/viewers/UINowPlayUserInfoViewer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr Vec3 ANIME_POS{0, 350, -15};
constexpr Vec3 RECORD_POS{0, 120};
constexpr int32_t PLATE_BOTTOM = 150;  // above the lower edge

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void ResultStage::Build(MiniGameTurns* game, UIPanel& panel, GameObject& parentOfAnimes,
                        std::string recordViewerName, std::string nextPlateName) {
    controller = game;
    m_panelScore = &panel;
    for (GameResusltType type : EnumValues<GameResusltType>()) {
        std::string_view path = ConstantsResource::RES_PATH_GAME_RESULT.Get(type, {});
        // A type without a path gets no entry in m_animes; ShowAnime() then counts one second for
        // it.
        if (path.empty()) continue;
        auto origin = BaseSceneController::LoadResPrefab(
            path, ConstantsResource::RES_FILE_NAME_GAME_RESULT.Get(type, {}));
        // An empty object stands in when the prefab can't be loaded, so the loops over m_animes
        // can use every entry without a check.
        GameObject* anime =
            origin ? origin->Instantiate(&parentOfAnimes) : Util::CreateGameObject(&parentOfAnimes, "empty");
        anime->SetActive(false);
        anime->transform().SetLocalPosition(ANIME_POS);
        if (auto* effect = anime->GetComponent<GameResultParticleBase>())
            effect->SetParticleScale(BaseSceneController::UIRootScale().x);
        m_animes[type] = anime;
    }

    GameObject* plates = &panel.gameObject();
    m_recordViewer =
        Util::CreateObject<MiniGamePlayerRecordViewer>(plates, std::move(recordViewerName), false);
    m_recordViewer->Init();
    m_recordViewer->transform().SetLocalPosition(RECORD_POS);
    // Heights are measured from the middle of the view: at a view height of 1000 the plates sit at
    // 150 - 500 = -350. Both plates start at this same place.
    Vec3 platePos{0.0f, static_cast<float>(PLATE_BOTTOM - BaseSceneController::ViewHeight() / 2)};
    m_nowPlate = Util::CreateObject<UINowPlayUserInfoViewer>(plates, "UINowPlayUserInfoViewer", false);
    m_nowPlate->Init();
    m_nowPlate->transform().SetLocalPosition(platePos);
    m_nextPlate = Util::CreateObject<UINextPlayUserInfoViewer2>(plates, std::move(nextPlateName), false);
    m_nextPlate->Init();
    m_nextPlate->transform().SetLocalPosition(platePos);
    // Both walk through all the parts, so they come after the last one is built.
    SetDepth();
    SetSortingOrder();
}

Order ResultStage::SetDepth(Order depth) {
    // Read from the inside out: record viewer, current plate, next plate. Each starts from the
    // value the one before it returned.
    return m_nextPlate->SetDepth(m_nowPlate->SetDepth(m_recordViewer->SetDepth(depth)));
}

Order ResultStage::SetSortingOrder(Order sortingOrder) {
    m_panelScore->SetOrder(sortingOrder);
    // The panel itself takes the given order and its parts begin one above it. The grade effects
    // follow after the plates, and the final value goes back to the caller.
    sortingOrder = m_nextPlate->SetSortingOrder(
        m_nowPlate->SetSortingOrder(m_recordViewer->SetSortingOrder(sortingOrder + 1)));
    for (auto& [type, anime] : m_animes)
        if (auto* effect = anime->GetComponent<GameResultParticleBase>())
            sortingOrder = effect->SetBaseSortingOrder(sortingOrder);
    return sortingOrder;
}

// ---------------------------------------------------------------------------------------------------------
// What it tells

int32_t ResultStage::minigameId() const { return controller ? controller->m_minigameId : -1; }

void ResultStage::SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName,
                             int32_t playerUserId) {
    m_nowPlate->SetUserInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

void ResultStage::SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar, std::string userName,
                              int32_t playerUserId) {
    // Read by ShowAll() only after the record has been shown; without a next player the show ends
    // there.
    m_existNext = existNext;
    m_nextPlate->SetUserInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

void ResultStage::SetResultSeLittleZuzubell() {
    if (auto* effect = m_animes[GameResusltType::CHICKEN]->GetComponent<GameResultParticleBase>())
        effect->m_otherSeType = SeType::RESULT_SE_ZUZUBELL_LITTLE;
}

void ResultStage::WriteRecord(GameResusltType type, int32_t record, ValueType unit, int32_t point,
                              int32_t message) {
    using AddTextType = MiniGamePlayerRecordViewer::AddTextType;
    const bool isMeasured = type != GameResusltType::OVER && type != GameResusltType::TIME_OVER;
    // OVER and TIME_OVER replace the caller's unit with KEISOKUFUNOU and never get the NOKORI
    // text. A message of 0 or less means the grade's own number is used as the message.
    m_recordViewer->SetParam(record, isMeasured ? unit : ValueType::KEISOKUFUNOU, point, minigameId(), type,
                             message > 0 ? message : static_cast<int32_t>(type),
                             isMeasured && viewNokori ? AddTextType::NOKORI : AddTextType::NONE);
}

// ---------------------------------------------------------------------------------------------------------
// The show

Routine ResultStage::ShowAll(GameResusltType type, float afterAnime) {
    gameObject().SetActive(true);
    m_nowPlate->Show(true);
    m_nextPlate->Hide();
    m_recordViewer->ShowFade();
    using JingleType = SoundManager::JingleType;
    // Every grade other than CRAZY and NICE, including OVER and TIME_OVER, gets the first jingle.
    SoundManager::instance().PlayJingle(type == GameResusltType::CRAZY  ? JingleType::ACHIRA_RESULT3
                                        : type == GameResusltType::NICE ? JingleType::ACHIRA_RESULT2
                                                                        : JingleType::ACHIRA_RESULT1);
    if (controller) {
        controller->StopNoise();
        // Set before the first wait, so it already holds while the animation is still to come.
        controller->SetReconnectingPoint(ConstantsType::ReConnectingPoint::VIEW_RESULT);
    }
    if (m_pace.untilAnime > 0.0f) co_await Seconds(m_pace.untilAnime);
    const float length = ShowAnime(type) + afterAnime;
    // Both pace values count from the start of the show: with untilAnime 0.5 and untilRecord 2,
    // this waits the remaining 1.5 s and ignores the animation's length and afterAnime. Without
    // untilRecord it waits for the animation plus afterAnime.
    co_await Seconds(m_pace.untilRecord > 0.0f ? m_pace.untilRecord - m_pace.untilAnime : length);
    co_await m_recordViewer->Show();
    if (controller) controller->PlayInterlude();
    if (!m_existNext) co_return;
    if (m_pace.untilNext > 0.0f) co_await Seconds(m_pace.untilNext);
    // The two plates share one position, so the current one moves aside before the next appears.
    m_nowPlate->MoveLeft();
    m_nextPlate->Show(true, true);
}

Routine ResultStage::HideAll(float time) {
    HideParts(true);
    // The time is only how long the caller is held up while the parts go; it isn't passed on to
    // them.
    co_await Seconds(time);
}

void ResultStage::HideParts(bool slowly) {
    m_recordViewer->Hide();
    HideAnimes();
    m_nowPlate->Hide(slowly);
    m_nextPlate->Hide(slowly);
}

void ResultStage::Close() {
    // Stopped first, so that a show running on this object can't bring parts back after they have
    // been hidden.
    StopRoutines();
    HideParts(false);
    gameObject().SetActive(false);
}

float ResultStage::ShowAnime(GameResusltType type) {
    // At most one grade's animation is visible, so the previous one goes first. The result is the
    // length in seconds, or 1 where there is no object or no animator to ask.
    HideAnimes();
    GameObject* anime = m_animes.Get(type).get();
    if (!anime) return 1.0f;
    anime->SetActive(true);
    auto* animator = anime->GetComponent<Animator>();
    return animator ? animator->CurrentState().length : 1.0f;
}

void ResultStage::HideAnimes() {
    for (auto& [type, anime] : m_animes) anime->SetActive(false);
}

}  // namespace game
