// Asset packs: asking the player, loading them from the server, and opening them.
#include "engine/base/Text.h"
#include "game/boot/BootController.h"
#include "game/boot/BootDownloadBar.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"

namespace game {
namespace {

// Moves to the next unit from 1000 on but divides by 1024, which keeps the number short: 1000
// bytes become 0.98KB, and 5000000 bytes go through 4882.8 KB to 4.77MB. The largest int32_t ends
// as 2GB.
std::string SizeText(int32_t bytes) {
    constexpr std::string_view UNITS[] = {"B", "KB", "MB", "GB"};
    auto value = static_cast<float>(bytes);
    std::size_t unit = 0;
    while (value >= 1000.0f && unit + 1 < std::size(UNITS)) {
        value /= 1024.0f;
        ++unit;
    }
    return Format("{0:0.##}{1}", value, UNITS[unit]);
}

}  // namespace

// Collects the offers of all three types anew and asks the player only if something is left to
// fetch. The list is cleared first, or a second call would add the same offers again.
void BootController::CheckDownLoadAssetBundle() {
    const ServerAssetBundleData& offers = ServerAssetBundleData::instance();
    AssetBundleSaveDataManager& packs = AssetBundleSaveDataManager::instance();
    packs.ClearDlUrlDatas();
    for (const auto& type : {offers.GetUrlDataFromTypeCommon(), offers.GetUrlDataFromTypeAvatar(),
                             offers.GetUrlDataFromTypeOther()})
        for (const auto& offer : type) packs.AddDlUrlData(offer);

    const int32_t size = packs.GetDownloadAssetBundlesSize();
    if (size < 1) {
        StartRoutine(LoadAssetBundle());
        return;
    }
    m_dialogDl->SetMessage("データのダウンロードがあります。\n開始してもよろしいでしょうか。\n約 " +
                           SizeText(size));
    m_dialogDl->Show();
}

// The download runs as a routine beside this one, which looks at its flags and progress once a
// frame. m_flgError is read only after m_flgDone has ended the loop.
Routine BootController::DownLoadAssetBundles() {
    AssetBundleSaveDataManager& packs = AssetBundleSaveDataManager::instance();
    m_dialogDl->Hide();
    m_downloadBar->SetProgress(0.0f);
    m_downloadBar->gameObject().SetActive(true);
    m_dialogs->SetLoading(LoadingObject2::TEXT_CONNECTING);
    StartRoutine(packs.DownloadAssetBundles());
    while (!packs.m_flgDone) {
        m_downloadBar->SetProgress(packs.GetDownloadProgress());
        co_await NextFrame();
    }
    // The last progress read in the loop may be short of 1, so the bar is filled by hand and stays
    // for a moment before it goes.
    m_downloadBar->SetProgress(1.0f);
    co_await Seconds(0.2f);
    m_dialogs->SetLoading("");

    if (packs.m_flgError) {
        // The report is awaited before the dialog appears, because that dialog announces the end
        // of the app.
        co_await SendErrorLog(packs.ErrorLog());
        m_downloadBar->gameObject().SetActive(false);
        m_dialogError->SetMessage("ダウンロードに失敗しました。\nアプリを終了します。");
        m_dialogError->Show();
        co_return;
    }
    m_downloadBar->gameObject().SetActive(false);
    StartRoutine(LoadAssetBundle());
}

// Reached after a download as well as straight from CheckDownLoadAssetBundle() when there is
// nothing to fetch.
Routine BootController::LoadAssetBundle() {
    AssetBundleSaveDataManager& packs = AssetBundleSaveDataManager::instance();
    m_dialogs->SetLoading(LoadingObject2::TEXT_LOADING);
    StartRoutine(packs.LoadAssetBundles());
    // Packs that are open by the time StartRoutine() returns need neither the wait nor the short
    // pause after it.
    if (!packs.m_flgDone) {
        co_await Until([&packs] { return packs.m_flgDone; });
        co_await Seconds(0.2f);
    }
    if (!packs.m_flgError) {
        m_dialogs->SetLoading("");
        StartRoutine(EndBoot());
        co_return;
    }
    co_await SendErrorLog(packs.ErrorLog());
    m_dialogs->SetLoading("");
    // Unlike a failed download, this failure lets the player clear the stored packs, which may be
    // what cannot be read.
    m_dialogError->SetActionType(ConnectErrorDialog::ActionType::RESOURSE_DL);
    m_dialogError->SetClickActionOnResReDl(Bind(this, [this] { StartRoutine(ClearAssetBundles()); }));
    m_dialogError->SetMessage(
        "読み込みに失敗しました。\nアプリを終了するかキャッシュの\nクリアを行ってください。");
    m_dialogError->Show();
}

// The next start loads everything anew.
Routine BootController::ClearAssetBundles() {
    // Offers and stored packs are both cleared before the message shows, so it makes no difference
    // how the player closes the app from there.
    co_await m_dialogError->HideCoroutine(0.3f);
    ServerAssetBundleData::instance().ClearUrlData();
    AssetBundleSaveDataManager::instance().ClearSaveData();
    co_await m_dialogs->TellAndQuit("キャッシュをクリアしました。\nアプリを再起動してください。");
}

}  // namespace game
