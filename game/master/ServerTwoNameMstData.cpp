/*
 * Loads the title words from the server or the save, filters them by side and by how they are
 * obtained, and joins two of them into a title. The filters narrow a list made for the call, so
 * the table itself stays untouched. Titles are built through the lookup by side, so an unfit id is
 * replaced by a free word before the texts are joined.
 */
#include "game/master/ServerTwoNameMstData.h"

#include "engine/kernel/Log.h"

namespace game {

namespace {

struct PairRow {
    int32_t left, right;
};
constexpr PairRow m_initTwoNameIdSets[] = {{9001, 9002}, {9011, 9012}, {9021, 9022}, {9031, 9032}};

}  // namespace

int32_t ServerTwoNameMstData::GetInitSelectTwoName(int32_t, int32_t index, Data::Type side) {
    // The four pairs have the indexes 0 to 3: index 1 gives 9011 on the left and 9012 on the
    // right, while 4 and -1 give -1.
    if (index < 0 || static_cast<std::size_t>(index) >= std::size(m_initTwoNameIdSets)) return -1;
    const PairRow& pair = m_initTwoNameIdSets[index];
    return side == Data::Type::LEFT ? pair.left : pair.right;
}

Row<ServerTwoNameMstData::Data> ServerTwoNameMstData::GetData(Data::Type side, int32_t id) const {
    // A word found on the other side counts as not found, so a right word cannot end up on the
    // left of a title.
    if (const Row<Data> data = GetData(id); data && data->m_type == side) return data;
    const std::vector<Row<Data>> free = GetDataList(side, Data::GType::FREE);
    return free.empty() ? nullptr : free.front();
}

std::vector<Row<ServerTwoNameMstData::Data>> ServerTwoNameMstData::GetDataList(Data::Type side) const {
    std::vector<Row<Data>> list = GetDataList();
    std::erase_if(list, [&](const Row<Data>& data) { return data->m_type != side; });
    return list;
}

std::vector<Row<ServerTwoNameMstData::Data>> ServerTwoNameMstData::GetDataList(Data::GType getType) const {
    std::vector<Row<Data>> list = GetDataList();
    std::erase_if(list, [&](const Row<Data>& data) { return data->m_getType != getType; });
    return list;
}

std::vector<Row<ServerTwoNameMstData::Data>> ServerTwoNameMstData::GetDataList(Data::Type side,
                                                                               Data::GType getType) const {
    std::vector<Row<Data>> list = GetDataList(side);
    std::erase_if(list, [&](const Row<Data>& data) { return data->m_getType != getType; });
    return list;
}

std::vector<int32_t> ServerTwoNameMstData::GetDataGachaList() const {
    std::vector<int32_t> ids;
    // Takes the words of both sides, as the list is filtered by the way of getting them alone.
    for (const Row<Data>& data : GetDataList(Data::GType::GACHA)) ids.push_back(data->m_id);
    return ids;
}

std::string ServerTwoNameMstData::GetTwoNameString(int32_t leftId, int32_t rightId, bool withNewLine) const {
    const Row<Data> left = GetData(Data::Type::LEFT, leftId);
    const Row<Data> right = GetData(Data::Type::RIGHT, rightId);
    // Because of the replacement in GetData(), a word is missing here only if its side has no free
    // word either. The title is then empty rather than half a title.
    if (!left || !right) return {};
    return left->m_text + (withNewLine ? "\n" : "") + right->m_text;
}

void ServerTwoNameMstData::ReadResponseData(const MyJsonObject* responseData) {
    // Without a response the words loaded earlier remain in use.
    if (!responseData) return;
    LogInfo("ServerTwoNameMstData.ReadResponceData");
    m_data = UniqueBy(&Data::m_id, ReadRows<Data>(responseData));
    _exists = !m_data.Empty();
}

void ServerTwoNameMstData::OnSetDefault() {
    m_data.Clear();
    _exists = false;
}

void ServerTwoNameMstData::OnWrite(ByteWriter& w) { WriteRows(w, m_data); }

void ServerTwoNameMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_data = UniqueBy(&Data::m_id, LoadRows<Data>(r));
    // The flag is not saved but follows from the words, so a save with an empty table counts as no
    // data.
    _exists = !m_data.Empty();
}

}  // namespace game
