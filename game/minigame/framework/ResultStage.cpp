#include "game/minigame/framework/ResultStage.h"

#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"
#include "game/minigame/framework/viewers/UINextPlayUserInfoViewer2.h"
#include "game/minigame/framework/viewers/UINowPlayUserInfoViewer.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr Vec3 ANIME_POS{0, 350, -15};
constexpr Vec3 RECORD_POS{0, 120};
constexpr int32_t PLATE_BOTTOM = 150;  // above the lower edge

}  // namespace

void ResultStage::Build(GameObject& parentOfPlates, GameObject& parentOfAnimes, std::string recordViewerName,
                        std::string nextPlateName) {
    for (GameResusltType type : EnumValues<GameResusltType>()) {
        std::string_view path = ConstantsResource::RES_PATH_GAME_RESULT.Get(type, {});
        if (path.empty()) continue;
        auto origin = BaseSceneController::LoadResPrefab(
            path, ConstantsResource::RES_FILE_NAME_GAME_RESULT.Get(type, {}));
        GameObject* anime =
            origin ? origin->Instantiate(&parentOfAnimes) : Util::CreateGameObject(&parentOfAnimes, "empty");
        anime->SetActive(false);
        anime->transform().SetLocalPosition(ANIME_POS);
        if (auto* effect = anime->GetComponent<GameResultParticleBase>())
            effect->SetParticleScale(BaseSceneController::UIRootScale().x);
        m_animes[type] = anime;
    }

    record =
        Util::CreateObject<MiniGamePlayerRecordViewer>(&parentOfPlates, std::move(recordViewerName), false);
    record->Init();
    record->transform().SetLocalPosition(RECORD_POS);
    Vec3 platePos{0.0f, static_cast<float>(PLATE_BOTTOM - BaseSceneController::ViewHeight() / 2)};
    now = Util::CreateObject<UINowPlayUserInfoViewer>(&parentOfPlates, "UINowPlayUserInfoViewer", false);
    now->Init();
    now->transform().SetLocalPosition(platePos);
    next = Util::CreateObject<UINextPlayUserInfoViewer2>(&parentOfPlates, std::move(nextPlateName), false);
    next->Init();
    next->transform().SetLocalPosition(platePos);
}

Order ResultStage::SetDepth(Order depth) { return next->SetDepth(now->SetDepth(record->SetDepth(depth))); }

Order ResultStage::SetSortingOrder(Order sortingOrder) {
    sortingOrder = next->SetSortingOrder(now->SetSortingOrder(record->SetSortingOrder(sortingOrder)));
    for (auto& [type, anime] : m_animes)
        if (auto* effect = anime->GetComponent<GameResultParticleBase>())
            sortingOrder = effect->SetBaseSortingOrder(sortingOrder);
    return sortingOrder;
}

void ResultStage::SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName,
                             int32_t playerUserId) {
    now->SetUserInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

void ResultStage::SetNextInfo(bool exists, std::shared_ptr<const Texture> texAvatar, std::string userName,
                              int32_t playerUserId) {
    existNext = exists;
    next->SetUserInfo(std::move(texAvatar), std::move(userName), playerUserId);
}

void ResultStage::SetResultSeLittleZuzubell() {
    if (auto* effect = m_animes[GameResusltType::CHICKEN]->GetComponent<GameResultParticleBase>())
        effect->m_otherSeType = SoundManager::SeType::RESULT_SE_ZUZUBELL_LITTLE;
}

void ResultStage::ShowNowPlate() {
    now->Show(true);
    next->Hide();
}

float ResultStage::ShowAnime(GameResusltType type) {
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

void ResultStage::PlayJingle(GameResusltType type) const {
    using JingleType = SoundManager::JingleType;
    SoundManager::instance().PlayJingle(type == GameResusltType::CRAZY  ? JingleType::ACHIRA_RESULT3
                                        : type == GameResusltType::NICE ? JingleType::ACHIRA_RESULT2
                                                                        : JingleType::ACHIRA_RESULT1);
}

void ResultStage::SlideNextIn() {
    if (!existNext) return;
    now->MoveLeft();
    next->Show(true, true);
}

void ResultStage::HidePlates() {
    now->Hide(true);
    next->Hide(true);
}

}  // namespace game
