#include "game/master/ServerShopData.h"

namespace game {

std::vector<Row<ServerShopData::Data>> ServerShopData::GetShopDataFromItemType(
    Data::ItemType itemType) const {
    std::vector<Row<Data>> list = ValuesOf(m_datas);
    std::erase_if(list, [&](const Row<Data>& data) { return data->m_itemType != itemType; });
    return list;
}

void ServerShopData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_datas.Size()));
    for (const auto& [id, data] : m_datas) {
        w.Int32(data->m_articleId);
        w.Int32(static_cast<int32_t>(data->m_itemType));
        w.Int32(data->m_count);
        w.Int32(data->m_price);
    }
}

void ServerShopData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(16); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<Data>();
        data->m_articleId = r.Int32();
        data->m_itemType = EnumOr(r.Int32(), Data::ItemType::NONE);
        data->m_count = r.Int32();
        data->m_price = r.Int32();
        m_datas.Set(data->m_articleId, data);
    }
}

}  // namespace game
