// The player's friend list as the server last sent it: friends, open requests both ways, and blocks. Lives in
// memory only; every "friend" block replaces it.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/core/ConstantsType.h"

namespace game {

class MyJsonObject;

class FriendDataManager : public Singleton<FriendDataManager> {
public:
    using FriendState = ConstantsType::FriendState;
    using BlockState = ConstantsType::BlockState;

    struct FriendData {
        explicit FriendData(int32_t id) : m_id(id) {}
        void SetData(std::string name, int32_t friendCode, ConstantsType::NameState nameState,
                     int32_t nameVer, FriendState friendStatus, BlockState friendBlock);
        void SetFriendState(FriendState friendStatus, BlockState friendBlock);
        void SetFriendStateHold() { m_friendStatus = FriendState::HOLD; }
        std::string m_name() const;  // what is shown
        // This player blocks the other one.
        static bool IsBlocking(BlockState state) { return (static_cast<int32_t>(state) & 1) != 0; }
        bool IsBlocking() const { return IsBlocking(m_friendBlock); }

        int32_t m_id;
        std::string _m_name;
        int32_t m_friendCode = 0;
        ConstantsType::NameState m_nameState{};
        int32_t m_nameVer = 0;
        FriendState m_friendStatus = FriendState::NONE;
        BlockState m_friendBlock = BlockState::NONE;
    };
    // Whoever holds one sees its changes until the list comes anew.
    using Entry = std::shared_ptr<FriendData>;

    static FriendDataManager& instanse() { return instance(); }

    void ReadResponse(const MyJsonObject& responseData);  // "friend"

    std::vector<Entry> GetFriendDataList() const;
    std::vector<Entry> GetFriendDataList(FriendState friendState) const;
    std::vector<Entry> GetFriendDataListApplied() const;  // requests that wait for an answer
    Entry GetFriendData(int32_t userId) const { return m_friendDatas.Get(userId); }
    void SetFriendDataHold(int32_t userId);  // put off until the next start
    int32_t GetFriendCntFromState(FriendState friendState) const;

private:
    OrderedMap<int32_t, Entry> m_friendDatas;
};

}  // namespace game
