/*
 * Fetches the bundles a game needs, adds its scene on top of the home scene and takes it away
 * again, each as a routine for the caller to await in that order. LoadPacks leaves its outcome in
 * hasFailed, Open leaves its own in game, which is null when no controller came in time. Close
 * works from what Open left in game and sceneName.
 */
#include "game/minigame/framework/GameHost.h"

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Time.h"
#include "engine/widget/WidgetSystem.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/RPCManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"

namespace game {

Routine GameHost::LoadPacks(int32_t gameId) {
    AssetBundleSaveDataManager& packs = AssetBundleSaveDataManager::instance();
    hasFailed = false;
    packs.SetDlUrlDatas(ServerAssetBundleData::instance().GetUrlDatasFromGameId(gameId));
    if (packs.GetDownloadAssetBundlesSize() > 0) {
        co_await packs.DownloadAssetBundles();
        hasFailed = packs.m_flgError;
        // A failed download ends the routine before anything is loaded. The caller is told by
        // callback; the error log and the dialog below belong to failed loading alone.
        if (hasFailed) {
            m_onDownloadFailed();
            co_return;
        }
    }
    co_await packs.LoadAssetBundles();
    hasFailed = packs.m_flgError;
    if (!hasFailed) co_return;
    co_await SendErrorLog();
    ConnectErrorDialog& dialog = *m_home.m_dialogConnectError;
    dialog.SetActionType(ConnectErrorDialog::ActionType::RESOURSE_DL);
    dialog.SetMessage("読み込みに失敗しました。\nアプリを終了するかキャッシュの\nクリアを行ってください。");
    dialog.SetClickActionOnResReDl(Bind(&m_home, [this] {
        m_home.m_dialogConnectError->Hide();
        ServerAssetBundleData::instance().ClearUrlData();
        AssetBundleSaveDataManager::instance().ClearSaveData();
        m_onCacheCleared();
    }));
    m_onLoadFailed();
}

Routine GameHost::SendErrorLog() {
    Ref<ConnectWebRequestObject> request = ConnectWebRequestObject::CreateObject(&m_home.gameObject());
    request->Init(ConnectWebRequestObject::ConnectType::ERROR_LOG);
    request->SetTypeFormData("error", AssetBundleSaveDataManager::instance().ErrorLog());
    request->Connect(false, 0, 3.0f);
    // The request can be gone before it is done, so a null reference ends the wait too, and is
    // asked for again before the object is destroyed.
    co_await Until([request] { return !request || request->isDone; });
    if (request) request->gameObject().Destroy();
}

Routine GameHost::Open(std::string scene, int32_t gameId) {
    sceneName = scene;
    co_await m_home.AddScene(scene);
    if (Scene* added = Scenes::Find(scene)) Scenes::SetActive(*added);
    // The null test comes after the pause, so a controller has had 0.1 seconds since it was found
    // before it is given its id. When the time is up, game is left null.
    for (double since = Time::Real(); Time::Real() - since <= OPEN_TIME_OUT;) {
        game = BaseSceneController::GetGameSceneController();
        co_await Seconds(0.1f);
        if (!game) continue;
        game->SetMiniGameId(gameId);
        co_return;
    }
}

void GameHost::Silence() {
    if (!game) return;
    for (Action<>* callback :
         {&game->m_onSendReconnectiongData, &game->m_onFinishGame, &game->m_onShowWaitDialog,
          &game->m_onHideWaitDialog, &game->m_onShowWaitScreen, &game->m_onHideWaitScreen})
        callback->Clear();
}

Routine GameHost::Close() {
    // Both are copied first: game is set to null below, and sceneName could change while this
    // routine waits. For that reason the name is cleared at the end only if it is still this
    // scene's.
    const std::string scene = sceneName;
    const int32_t channel = game ? game->m_minigameId : -1;
    Silence();
    if (game) BaseSceneController::RemoveSceneController(game.get());
    game = nullptr;
    if (scene.empty()) co_return;
    if (Scene* home = m_home.gameObject().scene()) Scenes::SetActive(*home);
    co_await NextFrame();  // it may just be on its way in
    co_await m_home.RemoveScene(scene);
    BaseSceneController::ClearChacheAll();
    Resources::ReleaseUnused();
    WidgetSystem::instance().MarkAllChanged();
    if (sceneName == scene) sceneName.clear();
    RealtimeGameManager& messages = *RPCManager::instance().pgm;
    if (channel != -1) messages.ClearRPCData(channel);
    messages.ClearRpcBuffer();
}

}  // namespace game
