/*
 * Finds the animal for a day's point. Reply and save both go through SetAnimals, which keeps the
 * rows by id and also sorted by point; GetData relies on that sorting.
 */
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
    // The list rises by point, so the first row that reaches the point is its band. With tops of
    // 24, 49 and 99, a point of 24 gives the first row and 25 the second.
    for (const Row<Data>& data : m_sortList) {
        if (data->m_point >= point) return data;
    }
    return nullptr;
}

void ServerCheckZodadoAnimalMstData::SetAnimals(const NewRows<Data>& animals) {
    m_data = By(&Data::m_id, animals);
    m_sortList.assign(animals.begin(), animals.end());
    // Without this order GetData could stop at a higher band too early.
    std::stable_sort(m_sortList.begin(), m_sortList.end(),
                     [](const Row<Data>& a, const Row<Data>& b) { return a->m_point < b->m_point; });
    _exists = !m_data.Empty() && !m_sortList.empty();
}

void ServerCheckZodadoAnimalMstData::ReadResponseData(const MyJsonObject* responseData) {
    if (!responseData) return;
    LogInfo("ServerCheckZodadoAnimalMstData.ReadResponceData");
    SetAnimals(ReadRows<Data>(responseData));
}

void ServerCheckZodadoAnimalMstData::OnSetDefault() {
    m_data.Clear();
    m_sortList.clear();
    _exists = false;
}

// The sorted list is not saved; OnRead rebuilds it through SetAnimals.
void ServerCheckZodadoAnimalMstData::OnWrite(ByteWriter& w) { WriteRows(w, m_data); }

void ServerCheckZodadoAnimalMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    SetAnimals(LoadRows<Data>(r));
}

}  // namespace game
