// The title words that the player owns.
#pragma once
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class MyJsonObject;

class ServerUserTwoNameData : public Singleton<ServerUserTwoNameData> {
public:
    struct Data {
        Data() = default;
        explicit Data(int32_t twoId);  // obtained now
        static Data ReadResponce(const MyJsonObject& responseData);
        int32_t m_twoId = 0;
        DateTime m_getDate;
    };

    OrderedMap<int32_t, Data>& HasData();  // by word id
    std::vector<Data> GetList();
    std::vector<int32_t> GetIdList();
    std::vector<int32_t> GetCanGachaList();               // what a draw can still give
    void AddFreeData();                                   // what everybody owns; once
    void ReadResponce(const MyJsonObject& responseData);  // "user_twoname"; adds to what is there

private:
    bool m_flgFreeAdd = false;
    OrderedMap<int32_t, Data> m_datas;
};

}  // namespace game
