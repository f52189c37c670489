#include "game/master/ServerCheckZodadoAnimalMstData.h"

#include <algorithm>

#include "engine/kernel/Log.h"

namespace game {

std::string ServerCheckZodadoAnimalMstData::Data::ToString() const {
    return std::to_string(m_id) + ":" + std::to_string(m_point) + ":" + m_name + "\n" + m_img + "\n" +
           m_text + "\n" + m_advice;
}

Row<ServerCheckZodadoAnimalMstData::Data> ServerCheckZodadoAnimalMstData::GetData(DateTime,
                                                                                  int32_t point) const {
    for (const Row<Data>& data : m_sortList) {
        if (data->m_point >= point) return data;
    }
    return nullptr;
}

void ServerCheckZodadoAnimalMstData::Add(Row<Data> data) {
    m_data.Set(data->m_id, data);
    m_sortList.push_back(std::move(data));
}

void ServerCheckZodadoAnimalMstData::SortAndSetExists() {
    std::stable_sort(m_sortList.begin(), m_sortList.end(),
                     [](const Row<Data>& a, const Row<Data>& b) { return a->m_point < b->m_point; });
    _exists = !m_data.Empty() && !m_sortList.empty();
}

void ServerCheckZodadoAnimalMstData::ReadResponseData(const MyJsonObject* responseData) {
    if (!responseData) return;
    LogInfo("ServerCheckZodadoAnimalMstData.ReadResponceData");
    OnSetDefault();
    EachRow(responseData, [&](const MyJsonObject& row) {
        Add(std::make_shared<Data>(Data{row.GetFieldInt("id"), row.GetFieldInt("point_range"),
                                        row.GetFieldString("img"), row.GetFieldString("name"),
                                        ReadPlainLines(row, "text"), ReadPlainLines(row, "advice")}));
    });
    SortAndSetExists();
}

void ServerCheckZodadoAnimalMstData::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void ServerCheckZodadoAnimalMstData::OnSetDefault() {
    m_data.Clear();
    m_sortList.clear();
    _exists = false;
}

void ServerCheckZodadoAnimalMstData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_data.Size()));
    for (const auto& [id, data] : m_data) {
        w.Int32(data->m_id);
        w.Int32(data->m_point);
        w.Text(data->m_img);
        w.Text(data->m_name);
        w.Text(data->m_text);
        w.Text(data->m_advice);
    }
}

void ServerCheckZodadoAnimalMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(12); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<Data>();
        data->m_id = r.Int32();
        data->m_point = r.Int32();
        data->m_img = r.Text();
        data->m_name = r.Text();
        data->m_text = r.Text();
        data->m_advice = r.Text();
        Add(std::move(data));
    }
    SortAndSetExists();
}

}  // namespace game
