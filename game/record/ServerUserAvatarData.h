// The avatar sets that the player owns.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class MyJsonObject;

class ServerUserAvatarData : public Singleton<ServerUserAvatarData> {
public:
    struct Data {
        Data() = default;
        explicit Data(int32_t avatarSetId);  // obtained now
        static Data ReadResponce(const MyJsonObject& responseData);
        int32_t m_avatarSetId = 0;
        DateTime m_getDate;
    };

    OrderedMap<int32_t, Data> HasData();  // by set id, all dated now
    bool HasSetData(int32_t id);
    void AddFreeData();                                   // what everybody owns; once
    void ReadResponce(const MyJsonObject& responseData);  // "user_avatar"; adds to what is there
    void DebSwitchAvatarView();                           // development: all sets, or back

private:
    bool m_flgFreeAdd = false;
    OrderedMap<int32_t, Data> m_datas;
    OrderedMap<int32_t, Data> m_tmpDatas;  // the server's, while all sets are shown
    bool m_datasClearFlg = false;
};

}  // namespace game
