// Gifts that wait for the player. Held until the menu has shown them; the server sends them again otherwise.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/master/MasterTable.h"

namespace game {

class ServerGiftData : public Singleton<ServerGiftData> {
public:
    struct Data {
        int32_t m_id = 0;
        DateTime m_date;
        std::string m_body;
        std::string m_param;                      // "1=3,2=10"
        OrderedMap<int32_t, int32_t> m_dicParam;  // the same, amounts of a kind added up
    };

    static ServerGiftData& instanse() { return instance(); }

    void ReadResponse(const MyJsonObject* responseData);  // "gift"
    std::vector<Row<Data>> GetDataList() const { return ValuesOf(m_datas); }
    bool HasGift() const { return !m_datas.Empty(); }
    void RemoveData(int32_t id) { m_datas.Erase(id); }
    void ClearData() { m_datas.Clear(); }

private:
    OrderedMap<int32_t, Row<Data>> m_datas;
};

}  // namespace game
