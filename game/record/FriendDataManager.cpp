/*
 * Holds the friend list as the server last sent it and answers questions about it by state.
 * ReadResponse builds a new map, swaps it in and passes each state on to the profiles that
 * UserDataManager already has. The list getters filter copies of the pointers, not of the entries,
 * so their callers share the FriendData objects with this class.
 */
#include "game/record/FriendDataManager.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/master/MasterTable.h"
#include "game/record/UserDataManager.h"

namespace game {

void FriendDataManager::FriendData::SetData(std::string name, int32_t friendCode,
                                            ConstantsType::NameState nameState, int32_t nameVer,
                                            FriendState friendStatus, BlockState friendBlock) {
    _m_name = std::move(name);
    m_friendCode = friendCode;
    m_nameState = nameState;
    m_nameVer = nameVer;
    SetFriendState(friendStatus, friendBlock);
}

void FriendDataManager::FriendData::SetFriendState(FriendState friendStatus, BlockState friendBlock) {
    m_friendStatus = friendStatus;
    m_friendBlock = friendBlock;
}

// The name for display depends on the name's state, so it goes through ShownName; _m_name stays as
// received.
std::string FriendDataManager::FriendData::m_name() const {
    return UserDataManager::ShownName(m_id, _m_name, m_nameState);
}

void FriendDataManager::ReadResponse(const MyJsonObject& responseData) {
    OrderedMap<int32_t, Entry> friends;
    std::string log = "FriendDataManager ----------------------------------";
    EachRow(&responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id", -1);
        // A row without an id is skipped, with -1 as the mark for a missing field.
        if (id == -1) return;
        Entry& entry = friends[id];
        // If an id comes twice, the second row overwrites the data of the first.
        if (!entry) entry = std::make_shared<FriendData>(id);
        entry->SetData(row.GetFieldString("name"), row.GetFieldInt("friend_id"),
                       EnumOr(row.GetFieldInt("name_status"), ConstantsType::NameState{}),
                       row.GetFieldInt("name_ver"), EnumOr(row.GetFieldInt("status"), FriendState::NONE),
                       EnumOr(row.GetFieldInt("block"), BlockState::NONE));
        log += Format("\n{0} {1} {2} {3}", id, entry->_m_name, EnumName(entry->m_friendStatus),
                      EnumName(entry->m_friendBlock));
    });
    // Replaces everything, so friends missing from the response are gone. Entries handed out
    // earlier stay alive for their holders but no longer get updates.
    m_friendDatas = std::move(friends);
    for (const auto& [id, entry] : m_friendDatas) {
        if (const auto profile = UserDataManager::instance().GetUserDataOther(id)) {
            profile->SetUserDataFriendState(entry->m_friendStatus, entry->m_friendBlock);
        }
    }
    LogInfo(std::move(log));
}

std::vector<FriendDataManager::Entry> FriendDataManager::GetFriendDataList() const {
    return ValuesOf(m_friendDatas);
}

std::vector<FriendDataManager::Entry> FriendDataManager::GetFriendDataList(FriendState friendState) const {
    std::vector<Entry> list = GetFriendDataList();
    std::erase_if(list, [&](const Entry& entry) { return entry->m_friendStatus != friendState; });
    return list;
}

std::vector<FriendDataManager::Entry> FriendDataManager::GetFriendDataListApplied() const {
    std::vector<Entry> list = GetFriendDataList(FriendState::APPLIED);
    // Blocked applicants are left out here, while GetFriendCntFromState(APPLIED) still counts
    // them, so the two numbers may differ.
    std::erase_if(list, [](const Entry& entry) { return entry->IsBlocking(); });
    return list;
}

void FriendDataManager::SetFriendDataHold(int32_t userId) {
    // Does nothing for an unknown id. The change is made in the shared entry, so lists fetched
    // earlier show it too.
    if (const Entry entry = GetFriendData(userId)) entry->SetFriendStateHold();
}

int32_t FriendDataManager::GetFriendCntFromState(FriendState friendState) const {
    return static_cast<int32_t>(GetFriendDataList(friendState).size());
}

}  // namespace game
