// The catalogue of asset packs: which exist, which mini-game needs which, and what the server offers to load.
// The packs on this phone are AssetBundleSaveDataManager's.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerAssetBundleData : public Record<ServerAssetBundleData> {
public:
    ENUM(AssetBundleType, NONE = 0, COMMON = 1, MINI_GAME = 2, AVATAR = 3, SOUND = 4, OTHER = 99);

    static constexpr std::string_view SAVE_DATA_LABEL = "ServerAssetBundleData";
    static constexpr std::string_view SAVE_DATA_VERSION = "7";

    struct MstAssetBundleData {
        void Fields(auto& field) { field("id", m_id)("assetbundle_type", m_type)("asset_name", m_assetName); }

        int32_t m_id = 0;
        AssetBundleType m_type = AssetBundleType::NONE;
        std::string m_assetName;  // also its file's name
    };
    struct MstMiniGameAssetBundleData {
        void Fields(auto& field) {
            field("id", m_id)("minigame_id", m_minigameId)("assetbundle_id", m_assetbundleId);
        }

        int32_t m_id = 0;
        int32_t m_minigameId = 0;
        int32_t m_assetbundleId = 0;
    };
    struct UrlData {                // one pack on offer
        void Fields(auto& field) {  // as stored; a reply has them all in its address
            field("version", m_version)("url", m_url)("file_name", m_fileName)("size", m_size);
        }

        Row<MstAssetBundleData> m_mstData;
        int32_t m_version = 0;
        std::string m_url;  // below ServerData's resUrl
        std::string m_fileName;
        int32_t m_size = 0;
    };
    using UrlDatas = std::vector<Row<UrlData>>;

    // A name that can be a file of the pack folder and nothing outside of it.
    static bool IsPackName(std::string_view name);

    bool ExistsMstData() const { return _existsMst; }
    int32_t m_resVer = 0;  // of the list of offers; sent with every request

    UrlDatas GetUrlDataFromTypeCommon() const { return OfType(AssetBundleType::COMMON); }
    UrlDatas GetUrlDataFromTypeAvatar() const { return OfType(AssetBundleType::AVATAR); }
    UrlDatas GetUrlDataFromTypeOther() const { return OfType(AssetBundleType::OTHER); }
    UrlDatas GetUrlDataFromTypeSound() const { return OfType(AssetBundleType::SOUND); }
    Row<UrlData> GetUrlDataFromTypeSound(std::string_view fileName) const;
    UrlDatas GetUrlDatasFromGameId(int32_t minigameId) const;
    UrlDatas GetUrlDataFromTypeMiniGame(int32_t minigameId) const;
    UrlDatas GetUrlDataFromTypeMiniGame() const;  // of every open mini-game
    Row<UrlData> GetUrlData(int32_t packId) const { return m_urlData.Get(packId); }
    UrlDatas GetUrlDatas() const { return ValuesOf(m_urlData); }
    UrlDatas GetUrlDatasFromAssetBundleIds(const std::vector<int32_t>* packIds) const;  // null: all
    std::vector<Row<MstAssetBundleData>> GetAssetBundleMasterDataList() const {
        return ValuesOf(m_mstAssetBundleData);
    }
    Row<MstAssetBundleData> GetMstAssetBundleDataFromFileName(std::string_view name) const;
    std::vector<Row<MstMiniGameAssetBundleData>> GetMstMiniGameAssetBundleDataFromAssetBundleId(
        int32_t packId) const;
    void ClearUrlData();  // the server then offers everything again

    void ReadResponseMstAssetBundle(const MyJsonObject* responseData);          // "mst_assetbundle"
    void ReadResponseMstAssetBundleMiniGame(const MyJsonObject* responseData);  // "mst_assetbundle_minigame"
    void ReadResponseResourse(const MyJsonObject* responseData);                // "resource"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    UrlDatas OfType(AssetBundleType type) const;
    void SetExists() { _existsMst = !m_mstAssetBundleData.Empty() && !m_mstMiniGameAssetBundleData.Empty(); }

    OrderedMap<int32_t, Row<MstAssetBundleData>> m_mstAssetBundleData;
    OrderedMap<int32_t, Row<MstMiniGameAssetBundleData>> m_mstMiniGameAssetBundleData;
    OrderedMap<int32_t, Row<UrlData>> m_urlData;  // by pack
    bool _existsMst = false;
};

}  // namespace game
