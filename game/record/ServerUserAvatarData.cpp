/*
 * Keeps the avatar sets the player owns, merged from the free sets of the master data and the rows
 * of the server. The free sets are put in at the first query. In development the owned sets can be
 * swapped for all sets and back, with m_tmpDatas holding what to restore.
 */
#include "game/record/ServerUserAvatarData.h"

#include "engine/kernel/Log.h"
#include "game/core/DebugSaveData.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/master/ServerData.h"

namespace game {

ServerUserAvatarData::Data::Data(int32_t avatarSetId)
    : m_avatarSetId(avatarSetId), m_getDate(ServerData::Now()) {}

ServerUserAvatarData::Data ServerUserAvatarData::Data::ReadResponce(const MyJsonObject& responseData) {
    Data data(responseData.GetFieldInt("avatar_id", 0));
    // A date that can't be parsed leaves the time the constructor took from ServerData::Now().
    data.m_getDate = DateTime::Parse(responseData.GetFieldString("get_date")).value_or(data.m_getDate);
    return data;
}

OrderedMap<int32_t, ServerUserAvatarData::Data> ServerUserAvatarData::HasData() {
    AddFreeData();
    OrderedMap<int32_t, Data> owned;
    for (const auto& [id, data] : m_datas) owned.Set(id, Data(id));
    return owned;
}

bool ServerUserAvatarData::HasSetData(int32_t id) {
    AddFreeData();
    return m_datas.Contains(id);
}

void ServerUserAvatarData::AddFreeData() {
    if (m_flgFreeAdd) return;
    m_flgFreeAdd = true;
    for (int32_t id :
         ServerAvatarMstData::instance().GetAvatarSetDataIdList(ServerAvatarMstData::SET_GET_TYPE::FREE))
        m_datas.Set(id, Data(id));
}

void ServerUserAvatarData::ReadResponce(const MyJsonObject& responseData) {
    std::vector<Data> received;
    EachRow(&responseData, [&](const MyJsonObject& row) { received.push_back(Data::ReadResponce(row)); });
    for (const Data& data : received) {
        m_datas.Set(data.m_avatarSetId, data);
        // Goes into the copy as well, so that a set received while all sets are shown is still
        // there after switching back.
        m_tmpDatas.Set(data.m_avatarSetId, data);
    }
}

void ServerUserAvatarData::DebSwitchAvatarView() {
    if constexpr (!DEVELOPMENT) return;
    // Must come before the copy below. The free sets are added once, so if that happened while all
    // sets are shown, they would be lost on the way back.
    AddFreeData();
    bool showAll = DebugSaveData::instance().debShowAvatarAll();
    // Acts on a change of the setting alone. A second pass with showAll set would copy all sets
    // over the player's own.
    if (showAll == m_datasClearFlg) return;
    m_datasClearFlg = showAll;
    if (showAll) {
        for (const auto& [id, data] : m_datas) m_tmpDatas.Set(id, Data(id));
        m_datas.Clear();
        for (auto type : EnumValues<ServerAvatarMstData::SET_GET_TYPE>())
            for (int32_t id : ServerAvatarMstData::instance().GetAvatarSetDataIdList(type))
                m_datas.Set(id, Data(id));
        LogInfo("show all avatar");
    } else {
        m_datas.Clear();
        for (const auto& [id, data] : m_tmpDatas) m_datas.Set(id, Data(id));
        m_tmpDatas.Clear();
        LogInfo("undo avatar");
    }
}

}  // namespace game
