/*
 * Keeps a table of pack names and versions in step with the pack files in one folder, and opens
 * those files into AssetPacks. The download walks the list set beforehand and enters each stored
 * file in the table; loading then goes by the table, not by the list. Both routines reset and
 * share the done flag, the error flag and the log, so one has to be finished before the other
 * starts.
 */
#include "game/net/AssetBundleSaveDataManager.h"

#include <cstdio>
#include <filesystem>

#include "engine/AssetStore.h"
#include "engine/base/Bytes.h"
#include "engine/base/Fields.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/store/WholeFile.h"
#include "game/core/AssetPacks.h"
#include "game/core/PluginUtility.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"

namespace game {

namespace fs = std::filesystem;

bool AssetBundleSaveDataManager::NeedsDownload(const ServerAssetBundleData::UrlData& urlData) const {
    const int32_t* held = m_saveInfos.Find(urlData.m_mstData->m_assetName);
    std::error_code error;
    // A pack is fetched if it has no entry, an older version or no file: with 3 held, 4 is fetched
    // and 2 is not. If exists() fails it returns false, so that counts as no file.
    return !held || *held < urlData.m_version ||
           !fs::exists(GetAssetBundleSavePath() + urlData.m_mstData->m_assetName, error);
}

int32_t AssetBundleSaveDataManager::GetDownloadAssetBundlesSize() {
    int32_t size = 0;
    for (const auto& urlData : m_dlUrlDatas) {
        if (NeedsDownload(*urlData)) size += urlData->m_size;
    }
    return size;
}

float AssetBundleSaveDataManager::GetDownloadProgress() const {
    // Counts files, not bytes, and those skipped as up to date count too: at index 3 of 4 it is
    // 0.75. An empty list is complete, which also avoids dividing by zero.
    return m_dlUrlDatas.empty() ? 1.0f
                                : static_cast<float>(m_indexDl) / static_cast<float>(m_dlUrlDatas.size());
}

void AssetBundleSaveDataManager::AddError(std::string_view operation, std::string_view detail) {
    // The operation heads the log once; each further failure adds only its own line.
    if (m_logError.empty()) m_logError = std::string(operation) + "\n";
    m_logError += std::string(detail) + "\n";
    m_flgError = true;
}

bool AssetBundleSaveDataManager::KeepFile(const std::string& assetName, std::string_view bytes) const {
    return ReplaceFile(GetAssetBundleSavePath() + assetName, AsBytes(bytes));
}

Routine AssetBundleSaveDataManager::DownloadAssetBundles() {
    constexpr std::string_view OPERATION = "DownloadAssetBundles";
    m_flgDone = false;
    m_flgError = false;
    m_logError.clear();
    bool changed = false;
    // A copy, so that a change of the list during the waits below does not disturb this loop.
    const UrlDatas urlDatas = m_dlUrlDatas;
    for (m_indexDl = 0; static_cast<size_t>(m_indexDl) < urlDatas.size(); ++m_indexDl) {
        const auto urlData = urlDatas[static_cast<size_t>(m_indexDl)];
        if (!NeedsDownload(*urlData)) continue;
        const std::string url = ServerData::instance().resUrl + "/" + urlData->m_url;
        HttpRequest request;
        // The id is added only to the request; the log gets the url without it.
        request.url = url + "?termid=" + PluginUtility::instance().GetUniqueId();
        Util::SetUserAgent(request);
        std::shared_ptr<HttpCall> call = Http::instance().Send(std::move(request));
        co_await Answered(call, TIME_OUT);
        // No answer in time ends the whole run, while a failed reply below costs only its own
        // pack.
        if (!call->IsDone()) {
            AddError(OPERATION, "url:" + url);
            m_flgDone = true;
            co_return;
        }
        const std::string& assetName = urlData->m_mstData->m_assetName;
        const HttpReply& reply = call->Reply();
        // The name becomes part of a path, so it is checked before KeepFile() writes. The version
        // is entered only after that, so a pack that failed here still counts as needed next time.
        if (reply.HasFailed() || !ServerAssetBundleData::IsPackName(assetName) ||
            !KeepFile(assetName, reply.body)) {
            AddError(OPERATION, "url:" + url);
            continue;
        }
        m_saveInfos.Set(assetName, urlData->m_version);
        // LoadAssetBundles() passes over packs that are already open, so the old one has to go for
        // the new file to be opened.
        AssetPacks::instance().m_bundles.Erase(assetName);
        changed = true;
    }
    if (changed) Save();
    m_flgDone = true;
}

Routine AssetBundleSaveDataManager::LoadAssetBundles() {
    m_flgDone = false;
    m_flgError = false;
    m_logError.clear();
    std::vector<std::string> missing;
    for (const std::string& assetName : m_saveInfos.Keys()) {
        if (AssetPacks::instance().m_bundles.Contains(assetName)) continue;
        const std::string path = GetAssetBundleSavePath() + assetName;
        std::error_code error;
        if (!fs::exists(path, error)) {
            // Not an error: the entry is dropped after the loop, and NeedsDownload() then asks for
            // the pack again.
            missing.push_back(assetName);
            continue;
        }
        if (auto files = AssetFiles::OpenPack(path)) {
            AssetPacks::instance().m_bundles.Set(assetName, std::make_shared<AssetStore>(std::move(files)));
        } else {
            AddError("LoadAssetBundles", "assetName:" + assetName);
        }
        // Lets a frame pass after each pack it has tried to open, so that many packs do not hold
        // up a single frame.
        co_await NextFrame();
    }
    for (const std::string& assetName : missing) m_saveInfos.Erase(assetName);
    if (!missing.empty()) Save();
    m_flgDone = true;
}

void AssetBundleSaveDataManager::UnloadAssetBundle(const std::string& assetName) {
    if (m_saveInfos.Contains(assetName)) AssetPacks::instance().m_bundles.Erase(assetName);
}

void AssetBundleSaveDataManager::UnloadAssetBundles(const std::vector<std::string>* assetNames) {
    // Null also closes packs that have no entry in the table, which the call by name leaves alone;
    // an empty list closes nothing.
    if (!assetNames) return AssetPacks::instance().m_bundles.Clear();
    for (const std::string& assetName : *assetNames) UnloadAssetBundle(assetName);
}

void AssetBundleSaveDataManager::ClearSaveData() {
    for (const auto& [assetName, version_] : m_saveInfos) {
        std::error_code error;
        // An entry whose name fails the check is forgotten without touching a file. A file that is
        // already gone does not stop the loop.
        if (ServerAssetBundleData::IsPackName(assetName))
            fs::remove(GetAssetBundleSavePath() + assetName, error);
    }
    m_saveInfos.Clear();
    Save();
}

std::string AssetBundleSaveDataManager::GetAssetBundleSavePath() const {
    return Device::instance().DataFolder() + "/ab/";
}

void AssetBundleSaveDataManager::OnWrite(ByteWriter& w) { WriteValue(w, m_saveInfos); }

void AssetBundleSaveDataManager::OnRead(ByteReader& r, const std::string& readVersion) {
    // With an unreadable version the table stays as it was before the call.
    if (IsReadable(readVersion)) ReadValue(r, m_saveInfos);
}

}  // namespace game
