/*
 * Lists the articles of one item type by filtering a list of all, and keeps the table in the save,
 * keyed by article id.
 */
#include "game/master/ServerShopData.h"

namespace game {

std::vector<Row<ServerShopData::Data>> ServerShopData::GetShopDataFromItemType(
    Data::ItemType itemType) const {
    std::vector<Row<Data>> list = ValuesOf(m_datas);
    std::erase_if(list, [&](const Row<Data>& data) { return data->m_itemType != itemType; });
    return list;
}

void ServerShopData::OnWrite(ByteWriter& w) { WriteRows(w, m_datas); }

void ServerShopData::OnRead(ByteReader& r, const std::string& readVersion) {
    // A save of an unreadable version leaves the present articles alone.
    if (!IsReadable(readVersion)) return;
    m_datas = By(&Data::m_articleId, LoadRows<Data>(r));
}

}  // namespace game
