// The articles of the shop. No server sends any, so the shop shows what costs nothing.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerShopData : public Record<ServerShopData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerShopData";
    static constexpr std::string_view SAVE_DATA_VERSION = "3";

    struct Data {
        ENUM(ItemType, NONE = 0, LIFE_PAID = 1, LIFE_CASE = 3);

        void Fields(auto& field) {
            field("article_id", m_articleId)("item_type", m_itemType)("count", m_count)("price", m_price);
        }

        int32_t m_articleId = 0;
        ItemType m_itemType = ItemType::NONE;
        int32_t m_count = 0;  // lives in the pack
        int32_t m_price = 0;  // yen
    };

    static ServerShopData& instantce() { return instance(); }

    std::vector<Row<Data>> GetShopDataFromItemType(Data::ItemType itemType) const;

    void OnSetDefault() override { m_datas.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    OrderedMap<int32_t, Row<Data>> m_datas;
};

}  // namespace game
