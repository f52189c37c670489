/*
 * Keeps which asset packs there are, which mini games use them and where each is fetched from, and
 * finds them by type, file name, game or id. Three tables work together: the master rows, the
 * links between packs and games, and the url rows, keyed by master id. The master rows have to be
 * read first, since a url row finds its master by file name and is left out without one.
 */
#include "game/master/ServerAssetBundleData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

using UrlDatas = ServerAssetBundleData::UrlDatas;

bool ServerAssetBundleData::IsPackName(std::string_view name) {
    // The length 3 is given because the set ends in a zero character, at which a plain C string
    // would stop. So "a/b" and ".." fail, while "a.b" passes.
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

UrlDatas ServerAssetBundleData::OfType(AssetBundleType type) const {
    UrlDatas list;
    for (const auto& [packId, data] : m_urlData) {
        // m_mstData needs no check here: both places that fill m_urlData leave out rows without a
        // master.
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
        // A link may name a pack that has no url row yet; it is passed over.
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
            // One link is enough, so a pack linked twice to the game comes once here, but twice
            // from GetUrlDatasFromGameId.
            break;
        }
    }
    return list;
}

UrlDatas ServerAssetBundleData::GetUrlDataFromTypeMiniGame() const {
    UrlDatas list;
    for (const auto& game : ServerMiniGameMstData::instance().GetDataList()) {
        // A pack that two games share comes once for each of them.
        for (const Row<UrlData>& data : GetUrlDataFromTypeMiniGame(game->m_id)) list.push_back(data);
    }
    return list;
}

UrlDatas ServerAssetBundleData::GetUrlDatasFromAssetBundleIds(const std::vector<int32_t>* packIds) const {
    // Null asks for all packs, an empty list for none.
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
    // This thins out a copy of the pointers; the table itself keeps its links.
    std::erase_if(links, [&](const auto& link) { return link->m_assetbundleId != packId; });
    return links;
}

void ServerAssetBundleData::ClearUrlData() {
    // Version and url rows go together, while the master rows and links stay.
    m_resVer = 0;
    m_urlData.Clear();
    Save();
}

void ServerAssetBundleData::ReadResponseMstAssetBundle(const MyJsonObject* responseData) {
    if (!responseData) return;
    // Url rows already held keep the master row they were given, until a resource list or the
    // store is read again.
    m_mstAssetBundleData = UniqueBy(&MstAssetBundleData::m_id, ReadRows<MstAssetBundleData>(responseData));
    SetExists();
}

void ServerAssetBundleData::ReadResponseMstAssetBundleMiniGame(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_mstMiniGameAssetBundleData =
        UniqueBy(&MstMiniGameAssetBundleData::m_id, ReadRows<MstMiniGameAssetBundleData>(responseData));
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
        // The last two parts are version and file name: "a/12/x" gives 12 and "x". With fewer
        // parts the name stays empty, and IsPackName turns the row down.
        if (segments.size() >= 2) {
            data->m_version = ReadNumber(segments[segments.size() - 2]);
            data->m_fileName = segments.back();
        }
        data->m_mstData = GetMstAssetBundleDataFromFileName(data->m_fileName);
        if (data->m_mstData && IsPackName(data->m_fileName)) {
            LogInfo(Format("{0}/{1}/{2}", data->m_version, data->m_url, data->m_size));
            // The list is merged in: a pack already known is replaced, and one that the list
            // doesn't name stays.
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
    // OnRead takes the values back in this same order, so a change here needs the same change
    // there.
    WriteRows(w, m_mstAssetBundleData);
    WriteRows(w, m_mstMiniGameAssetBundleData);
    w.Int32(m_resVer);
    WriteRows(w, m_urlData);
}

void ServerAssetBundleData::OnRead(ByteReader& r, const std::string& readVersion) {
    // Returning before OnSetDefault leaves the present contents as they were.
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    m_mstAssetBundleData = UniqueBy(&MstAssetBundleData::m_id, LoadRows<MstAssetBundleData>(r));
    m_mstMiniGameAssetBundleData =
        UniqueBy(&MstMiniGameAssetBundleData::m_id, LoadRows<MstMiniGameAssetBundleData>(r));
    m_resVer = r.Int32();
    for (const auto& data : LoadRows<UrlData>(r)) {
        // The master row is looked up afresh by file name, which works because the master rows
        // were loaded above.
        data->m_mstData = GetMstAssetBundleDataFromFileName(data->m_fileName);
        if (data->m_mstData) m_urlData.Set(data->m_mstData->m_id, data);
    }
    SetExists();
}

}  // namespace game
