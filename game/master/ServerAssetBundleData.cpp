#include "game/master/ServerAssetBundleData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

using UrlDatas = ServerAssetBundleData::UrlDatas;

bool ServerAssetBundleData::IsPackName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

UrlDatas ServerAssetBundleData::OfType(AssetBundleType type) const {
    UrlDatas list;
    for (const auto& [packId, data] : m_urlData) {
        if (data->m_mstData->m_type == type) list.push_back(data);
    }
    return list;
}

Row<ServerAssetBundleData::UrlData> ServerAssetBundleData::GetUrlDataFromTypeSound(
    std::string_view fileName) const {
    for (const Row<UrlData>& data : GetUrlDataFromTypeSound()) {
        if (data->m_mstData->m_assetName == fileName) return data;
    }
    return nullptr;
}

UrlDatas ServerAssetBundleData::GetUrlDatasFromGameId(int32_t minigameId) const {
    UrlDatas list;
    for (const auto& [id, link] : m_mstMiniGameAssetBundleData) {
        if (link->m_minigameId != minigameId) continue;
        if (const Row<UrlData> data = GetUrlData(link->m_assetbundleId)) list.push_back(data);
    }
    return list;
}

UrlDatas ServerAssetBundleData::GetUrlDataFromTypeMiniGame(int32_t minigameId) const {
    UrlDatas list;
    for (const Row<UrlData>& data : OfType(AssetBundleType::MINI_GAME)) {
        for (const auto& link : GetMstMiniGameAssetBundleDataFromAssetBundleId(data->m_mstData->m_id)) {
            if (link->m_minigameId != minigameId) continue;
            list.push_back(data);
            break;
        }
    }
    return list;
}

UrlDatas ServerAssetBundleData::GetUrlDataFromTypeMiniGame() const {
    UrlDatas list;
    for (const auto& game : ServerMiniGameMstData::instance().GetDataList()) {
        for (const Row<UrlData>& data : GetUrlDataFromTypeMiniGame(game->m_id)) list.push_back(data);
    }
    return list;
}

UrlDatas ServerAssetBundleData::GetUrlDatasFromAssetBundleIds(const std::vector<int32_t>* packIds) const {
    if (!packIds) return GetUrlDatas();
    UrlDatas list;
    for (const int32_t packId : *packIds) {
        if (const Row<UrlData> data = GetUrlData(packId)) list.push_back(data);
    }
    return list;
}

Row<ServerAssetBundleData::MstAssetBundleData> ServerAssetBundleData::GetMstAssetBundleDataFromFileName(
    std::string_view name) const {
    for (const auto& [id, data] : m_mstAssetBundleData) {
        if (data->m_assetName == name) return data;
    }
    return nullptr;
}

std::vector<Row<ServerAssetBundleData::MstMiniGameAssetBundleData>>
ServerAssetBundleData::GetMstMiniGameAssetBundleDataFromAssetBundleId(int32_t packId) const {
    std::vector<Row<MstMiniGameAssetBundleData>> links = ValuesOf(m_mstMiniGameAssetBundleData);
    std::erase_if(links, [&](const auto& link) { return link->m_assetbundleId != packId; });
    return links;
}

void ServerAssetBundleData::ClearUrlData() {
    m_resVer = 0;
    m_urlData.Clear();
    Save();
}

void ServerAssetBundleData::ReadResponseMstAssetBundle(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_mstAssetBundleData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id");
        AddUnique(m_mstAssetBundleData, id,
                  Row<MstAssetBundleData>(std::make_shared<MstAssetBundleData>(MstAssetBundleData{
                      id, EnumOr(row.GetFieldInt("assetbundle_type"), AssetBundleType::NONE),
                      row.GetFieldString("asset_name")})));
    });
    SetExists();
}

void ServerAssetBundleData::ReadResponseMstAssetBundleMiniGame(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_mstMiniGameAssetBundleData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id");
        AddUnique(m_mstMiniGameAssetBundleData, id,
                  Row<MstMiniGameAssetBundleData>(
                      std::make_shared<MstMiniGameAssetBundleData>(MstMiniGameAssetBundleData{
                          id, row.GetFieldInt("minigame_id"), row.GetFieldInt("assetbundle_id")})));
    });
    SetExists();
}

void ServerAssetBundleData::ReadResponseResourse(const MyJsonObject* responseData) {
    if (!responseData) return;
    const int32_t version = responseData->GetFieldInt("ver_res");
    bool complete = true;
    LogInfo("res ver:" + ToText(version));
    EachRow(responseData->GetField("list"), [&](const MyJsonObject& row) {
        auto data = std::make_shared<UrlData>();
        data->m_url = row.GetFieldUrl("name");
        data->m_size = row.GetFieldInt("size");
        const std::vector<std::string> segments = Split(data->m_url, "/");
        if (segments.size() >= 2) {
            data->m_version = ReadNumber(segments[segments.size() - 2]);
            data->m_fileName = segments.back();
        }
        data->m_mstData = GetMstAssetBundleDataFromFileName(data->m_fileName);
        if (data->m_mstData && IsPackName(data->m_fileName)) {
            LogInfo(Format("{0}/{1}/{2}", data->m_version, data->m_url, data->m_size));
            m_urlData.Set(data->m_mstData->m_id, data);
        } else {
            LogInfo("not found mst data fileName:" + data->m_fileName);
            complete = false;
        }
    });
    // With a pack still unknown the old version stays, so that the server offers the list again.
    if (complete) m_resVer = version;
    LogInfo("verUpdateFlg:" + ToText(complete));
    Save();
}

void ServerAssetBundleData::OnSetDefault() {
    m_mstAssetBundleData.Clear();
    m_mstMiniGameAssetBundleData.Clear();
    m_urlData.Clear();
    m_resVer = 0;
    _existsMst = false;
}

void ServerAssetBundleData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_mstAssetBundleData.Size()));
    for (const auto& [id, data] : m_mstAssetBundleData) {
        w.Int32(data->m_id);
        w.Int32(static_cast<int32_t>(data->m_type));
        w.Text(data->m_assetName);
    }
    w.Int32(static_cast<int32_t>(m_mstMiniGameAssetBundleData.Size()));
    for (const auto& [id, data] : m_mstMiniGameAssetBundleData) {
        w.Int32(data->m_id);
        w.Int32(data->m_minigameId);
        w.Int32(data->m_assetbundleId);
    }
    w.Int32(m_resVer);
    w.Int32(static_cast<int32_t>(m_urlData.Size()));
    for (const auto& [packId, data] : m_urlData) {
        w.Int32(data->m_version);
        w.Text(data->m_url);
        w.Text(data->m_fileName);
        w.Int32(data->m_size);
    }
}

void ServerAssetBundleData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(9); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<MstAssetBundleData>();
        data->m_id = r.Int32();
        data->m_type = EnumOr(r.Int32(), AssetBundleType::NONE);
        data->m_assetName = r.Text();
        AddUnique(m_mstAssetBundleData, data->m_id, Row<MstAssetBundleData>(data));
    }
    for (int32_t left = r.Count(12); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<MstMiniGameAssetBundleData>();
        data->m_id = r.Int32();
        data->m_minigameId = r.Int32();
        data->m_assetbundleId = r.Int32();
        AddUnique(m_mstMiniGameAssetBundleData, data->m_id, Row<MstMiniGameAssetBundleData>(data));
    }
    m_resVer = r.Int32();
    for (int32_t left = r.Count(10); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<UrlData>();
        data->m_version = r.Int32();
        data->m_url = r.Text();
        data->m_fileName = r.Text();
        data->m_size = r.Int32();
        data->m_mstData = GetMstAssetBundleDataFromFileName(data->m_fileName);
        if (data->m_mstData) m_urlData.Set(data->m_mstData->m_id, data);
    }
    SetExists();
}

}  // namespace game
