// The animals of the daily check: each stands for a band of the day's scaredness point, 0 (brave) to 99.
#pragma once
#include "game/master/MasterTable.h"

namespace game {

class ServerCheckZodadoAnimalMstData : public Record<ServerCheckZodadoAnimalMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerCheckZodadoAnimalMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "4";

    struct Data {
        void Fields(auto& field) {
            field("id", m_id)("point_range", m_point)("img", m_img)("name", m_name)
                .PlainLines("text", m_text)
                .PlainLines("advice", m_advice);
        }
        std::string ToString() const;

        int32_t m_id = 0;
        int32_t m_point = 0;  // the highest of its band
        std::string m_img;
        std::string m_name;
        std::string m_text;
        std::string m_advice;
    };

    bool ExistsData() const { return _exists; }
    Row<Data> GetData(DateTime date, int32_t point) const;  // null above the highest band; any date is alike
    std::vector<Row<Data>> GetDataList() const { return ValuesOf(m_data); }

    void ReadResponseData(const MyJsonObject* responseData);  // "mst_zupperu_animal"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    void SetAnimals(const NewRows<Data>& animals);

    OrderedMap<int32_t, Row<Data>> m_data;
    std::vector<Row<Data>> m_sortList;
    bool _exists = false;
};

}  // namespace game
