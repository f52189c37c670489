// The asset packs on this phone: which versions lie here, loading new ones from the server, and opening them,
// so that AssetPacks finds what is in them.
//
//     packs.SetDlUrlDatas(ServerAssetBundleData::instance().GetUrlDataFromTypeCommon());
//     if (packs.GetDownloadAssetBundlesSize() > 0) {        // ask the player first
//         StartRoutine(packs.DownloadAssetBundles());
//         co_await Until([&packs] { return packs.m_flgDone; });
//     }
//     StartRoutine(packs.LoadAssetBundles());               // then the same wait; m_flgError, ErrorLog()
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/master/ServerAssetBundleData.h"

namespace game {

class AssetBundleSaveDataManager : public Record<AssetBundleSaveDataManager> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "AssetBundleSaveDataManager";
    static constexpr std::string_view SAVE_DATA_VERSION = "2";
    static constexpr float TIME_OUT = 30.0f;  // seconds a file

    using UrlDatas = ServerAssetBundleData::UrlDatas;

    // The list that the next size check and download are about.
    void SetDlUrlDatas(UrlDatas urlDatas) { m_dlUrlDatas = std::move(urlDatas); }
    void AddDlUrlData(Row<ServerAssetBundleData::UrlData> urlData) {
        m_dlUrlDatas.push_back(std::move(urlData));
    }
    void ClearDlUrlDatas() { m_dlUrlDatas.clear(); }
    int32_t GetDownloadAssetBundlesSize();  // bytes

    Routine DownloadAssetBundles();  // one after the other
    Routine LoadAssetBundles();      // all that are here, not only the list's
    float GetDownloadProgress() const;
    bool m_flgDone = false;
    bool m_flgError = false;
    const std::string& ErrorLog() const { return m_logError; }

    void UnloadAssetBundle(const std::string& assetName);  // what was taken from it lives on
    void UnloadAssetBundles(const std::vector<std::string>* assetNames = nullptr);  // null: all
    void ClearSaveData();                                                           // deletes the files, too

    std::string GetAssetBundleSavePath() const;

    void OnSetDefault() override { m_saveInfos.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    bool NeedsDownload(const ServerAssetBundleData::UrlData& urlData) const;
    bool KeepFile(const std::string& assetName, std::string_view bytes) const;
    void AddError(std::string_view operation, std::string_view detail);

    OrderedMap<std::string, int32_t> m_saveInfos;  // the version of each pack here
    UrlDatas m_dlUrlDatas;
    int32_t m_indexDl = 0;
    std::string m_logError;
};

}  // namespace game
