/*
 * Keeps the title words the player owns in m_datas, keyed by word id. Two sources fill it: the
 * free words of the master table and the rows of a server reply. The lists are built on HasData,
 * which calls AddFreeData first, so the free words are in before anything is read.
 */
#include "game/record/ServerUserTwoNameData.h"

#include <algorithm>

#include "game/core/MyJsonObject.h"
#include "game/master/ServerData.h"
#include "game/master/ServerTwoNameMstData.h"

namespace game {

ServerUserTwoNameData::Data::Data(int32_t twoId) : m_twoId(twoId), m_getDate(ServerData::Now()) {}

ServerUserTwoNameData::Data ServerUserTwoNameData::Data::ReadResponce(const MyJsonObject& responseData) {
    Data data(responseData.GetFieldInt("twoname_id", 0));
    data.m_getDate = DateTime::Parse(responseData.GetFieldString("get_date")).value_or(data.m_getDate);
    return data;
}

OrderedMap<int32_t, ServerUserTwoNameData::Data>& ServerUserTwoNameData::HasData() {
    AddFreeData();
    return m_datas;
}

std::vector<ServerUserTwoNameData::Data> ServerUserTwoNameData::GetList() {
    std::vector<Data> owned;
    for (const auto& [id, data] : HasData()) owned.push_back(data);
    return owned;
}

std::vector<int32_t> ServerUserTwoNameData::GetIdList() { return HasData().Keys(); }

// Strikes the owned ids from its own copy of the draw pool: with 3, 5, 9 in the pool and 5, 7
// owned, 3 and 9 remain.
std::vector<int32_t> ServerUserTwoNameData::GetCanGachaList() {
    std::vector<int32_t> ids = ServerTwoNameMstData::instance().GetDataGachaList();
    for (int32_t owned : GetIdList())
        if (auto found = std::find(ids.begin(), ids.end(), owned); found != ids.end()) ids.erase(found);
    return ids;
}

// The flag goes up on the first call, so the master table must have its free words by then.
void ServerUserTwoNameData::AddFreeData() {
    if (m_flgFreeAdd) return;
    m_flgFreeAdd = true;
    for (const auto& word :
         ServerTwoNameMstData::instance().GetDataList(ServerTwoNameMstData::Data::GType::FREE))
        m_datas.Set(word->m_id, Data(word->m_id));
}

void ServerUserTwoNameData::ReadResponce(const MyJsonObject& responseData) {
    // The free words go in first, dated now, so that a received row for the same word brings the
    // server's date; in the other order that date would be lost.
    AddFreeData();
    std::vector<Data> received;
    EachRow(&responseData, [&](const MyJsonObject& row) { received.push_back(Data::ReadResponce(row)); });
    for (const Data& data : received) m_datas.Set(data.m_twoId, data);
}

}  // namespace game
