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
    if (index < 0 || static_cast<std::size_t>(index) >= std::size(m_initTwoNameIdSets)) return -1;
    const PairRow& pair = m_initTwoNameIdSets[index];
    return side == Data::Type::LEFT ? pair.left : pair.right;
}

Row<ServerTwoNameMstData::Data> ServerTwoNameMstData::GetData(Data::Type side, int32_t id) const {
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
    for (const Row<Data>& data : GetDataList(Data::GType::GACHA)) ids.push_back(data->m_id);
    return ids;
}

std::string ServerTwoNameMstData::GetTwoNameString(int32_t leftId, int32_t rightId, bool withNewLine) const {
    const Row<Data> left = GetData(Data::Type::LEFT, leftId);
    const Row<Data> right = GetData(Data::Type::RIGHT, rightId);
    if (!left || !right) return {};
    return left->m_text + (withNewLine ? "\n" : "") + right->m_text;
}

void ServerTwoNameMstData::Add(int32_t side, Data data) {
    const std::optional<Data::Type> type = EnumFrom<Data::Type>(side);
    if (!type) throw JsonFormatError("a title word is neither left nor right: " + data.m_text);
    data.m_type = *type;
    AddUnique(m_data, data.m_id, Row<Data>(std::make_shared<Data>(data)));
}

void ServerTwoNameMstData::ReadResponseData(const MyJsonObject* responseData) {
    if (!responseData) return;
    LogInfo("ServerTwoNameMstData.ReadResponceData");
    m_data.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        Data data;
        data.m_id = row.GetFieldInt("id");
        data.m_viewId = row.GetFieldInt("view_id");
        data.m_text = row.GetFieldString("text");
        data.m_getType = EnumOr(row.GetFieldInt("t_get_type"), Data::GType::FREE);
        data.m_getTypeParam = row.GetFieldInt("get_param");
        data.m_rare = EnumOr(row.GetFieldInt("rare"), Data::Rare::BRONZE);
        Add(row.GetFieldInt("param"), std::move(data));
    });
    _exists = !m_data.Empty();
}

void ServerTwoNameMstData::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void ServerTwoNameMstData::OnSetDefault() {
    m_data.Clear();
    _exists = false;
}

void ServerTwoNameMstData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_data.Size()));
    for (const auto& [id, data] : m_data) {
        w.Int32(data->m_id);
        w.Int32(data->m_viewId);
        w.Int32(static_cast<int32_t>(data->m_type));
        w.Text(data->m_text);
        w.Int32(static_cast<int32_t>(data->m_getType));
        w.Int32(data->m_getTypeParam);
        w.Int32(static_cast<int32_t>(data->m_rare));
    }
}

void ServerTwoNameMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_data.Clear();
    for (int32_t left = r.Count(25); left > 0 && r.Ok(); --left) {
        Data data;
        data.m_id = r.Int32();
        data.m_viewId = r.Int32();
        const int32_t side = r.Int32();
        data.m_text = r.Text();
        data.m_getType = EnumOr(r.Int32(), Data::GType::FREE);
        data.m_getTypeParam = r.Int32();
        data.m_rare = EnumOr(r.Int32(), Data::Rare::BRONZE);
        Add(side, std::move(data));
    }
    _exists = !m_data.Empty();
}

}  // namespace game
