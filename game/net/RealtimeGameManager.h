// Messages between the phones of a room. Each has a channel (a mini-game's id, or the match's own), a key and
// a text. What arrives waits in its channel's queue, whatever scene is loaded, until somebody takes it out:
//
//     std::vector<RPCDataPtr> handled;
//     for (const RPCDataPtr& data : pgm->GetRPCDataList(channel, false))
//         if (data->key == MY_KEY) Handle(data->val), handled.push_back(data);
//     pgm->RemoveRPCData(channel, handled);
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/kernel/Component.h"
#include "engine/net/RealtimeClient.h"
#include "game/Game.h"

namespace game {

class RealtimeGameManager : public Component, public RealtimeListener {
public:
    static constexpr int32_t NONE_SET_ROOM_ID = -1;
    static constexpr int32_t RPC_DATA_KEY_COMMON = -1;  // channels that are no mini-game's
    static constexpr int32_t RPC_DATA_KEY_MATCHING = -2;
    static constexpr char RPC_SEP_CHAR_TYPE = '_';   // between the parts of a text
    static constexpr char RPC_SEP_CHAR_VALUE = ',';  // between the items of a part

    class RPCData {
    public:
        RPCData() = default;
        RPCData(int32_t messageKey, std::string value) : key(messageKey), val(std::move(value)) {}
        virtual ~RPCData() = default;
        virtual void Serialize() {}    // fills `val` before sending
        virtual void Deserialize() {}  // the other way round

        int32_t key = 0;
        std::string val;

        // Of a received one, as the room server vouches for it. The text may claim something else.
        int32_t senderUserId = -1;
        bool isFromMaster = false;
        bool isOwn = false;
    };
    using RPCDataPtr = std::shared_ptr<RPCData>;

    // Offline, the others get nothing and the own copy is queued. Not connected, all is lost silently.
    void SendRPCData(int32_t channel, const RPCDataPtr& data, RealtimeTarget target);
    void SendRPCData(int32_t channel, int32_t key, const std::string& val, RealtimeTarget target);  // online

    // Both in order of arrival. `remove` takes them out of the queue.
    RPCDataPtr GetRPCData(int32_t channel, bool remove);  // the oldest, or null
    std::vector<RPCDataPtr> GetRPCDataList(int32_t channel, bool remove);
    int32_t GetRPCDataCnt(int32_t channel) const;
    void RemoveRPCData(int32_t channel, const RPCDataPtr& data);  // this very message, not an equal one
    void RemoveRPCData(int32_t channel, const std::vector<RPCDataPtr>& list);
    void ClearRPCData(int32_t channel);
    void ClearRPCData();
    void ClearRpcBuffer();  // what the service keeps for players who come later

    int32_t roomId = NONE_SET_ROOM_ID;  // the game server's number of this room

private:
    void OnCreated() override;
    void OnRemoteCall(const RealtimeCall& call) override;
    void OnReceiveRPCData(int32_t channel, const RPCDataPtr& data);

    std::map<int32_t, std::vector<RPCDataPtr>> m_queueRPCData;
};
using RPCDataPtr = RealtimeGameManager::RPCDataPtr;

}  // namespace game
