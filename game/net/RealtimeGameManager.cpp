/*
 * Sends messages to the phones of a room and queues what arrives, by channel, until somebody takes
 * it out. Received calls come in through OnRemoteCall; offline, SendRPCData makes a copy that
 * looks like a received one, and both go through OnReceiveRPCData into the queue. Readers get
 * shared pointers to the queued messages and use the same pointers to remove them.
 */
#include "game/net/RealtimeGameManager.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/record/UserSaveData.h"

namespace game {

// More than any match leaves lying about; a hostile phone could fill the memory otherwise. Each sender has
// his own share, so that he takes nothing from the others.
static constexpr std::size_t UNREAD_BYTES_OF_ONE_SENDER = 1 << 20;
// The flat 100 makes empty texts count too. At 100 each, 10485 of them fit into the 1048576 bytes
// of one sender, and the next is dropped.
static std::size_t SizeOf(const RPCDataPtr& data) { return data->val.size() + 100; }

void RealtimeGameManager::OnCreated() { Realtime::instance().AddListener(*this); }

void RealtimeGameManager::SendRPCData(int32_t channel, const RPCDataPtr& data, RealtimeTarget target) {
    if (!data) return;
    bool isOffline = Realtime::instance().IsOffline();
    if (isOffline && (target == RealtimeTarget::OTHERS || target == RealtimeTarget::OTHERS_BUFFERED)) return;
    // A text that is already there is sent as it is, so an object sent a second time doesn't
    // serialize its fields again.
    if (data->val.empty()) data->Serialize();
    if (!isOffline) {
        SendRPCData(channel, data->key, data->val, target);
        return;
    }
    // A plain RPCData with only key and text, as a remote call would give. The receiver gets no
    // derived type, and later changes to the sender's object don't reach the queue.
    auto copy = std::make_shared<RPCData>(data->key, data->val);
    copy->senderUserId = UserSaveData::instance().m_id();
    copy->isFromMaster = copy->isOwn = true;
    OnReceiveRPCData(channel, copy);
}

void RealtimeGameManager::SendRPCData(int32_t channel, int32_t key, const std::string& val,
                                      RealtimeTarget target) {
    if (Realtime::instance().IsOffline()) return;
    LogInfo("send " + ToText(channel) + " " + ToText(key) + " to " + ToText(static_cast<int32_t>(target)));
    Realtime::instance().SendCall(target, channel, key, val);
}

void RealtimeGameManager::OnRemoteCall(const RealtimeCall& call) {
    auto data = std::make_shared<RPCData>(call.key, call.text);
    // The id comes from the player the service names, not from the text; it is -1 when unknown.
    data->senderUserId = RealtimeConnectManager::GetPlayerUserId(call.sender);
    data->isFromMaster = call.isFromMaster;
    data->isOwn = call.sender && call.sender->isLocal;
    LogInfo("received " + ToText(call.channel) + " " + ToText(call.key) + " from " +
            (call.sender ? call.sender->nickname : "nobody") + ": " + call.text.substr(0, 200));
    OnReceiveRPCData(call.channel, data);
}

void RealtimeGameManager::OnReceiveRPCData(int32_t channel, const RPCDataPtr& data) {
    data->Deserialize();
    std::size_t unread = SizeOf(data);
    // Counts the sender's unread messages in all channels, so spreading them over many gains no
    // room. Senders with an unknown id share one allowance under -1.
    for (const auto& [other, queue] : m_queueRPCData)
        for (const RPCDataPtr& waiting : queue)
            if (waiting->senderUserId == data->senderUserId) unread += SizeOf(waiting);
    // A message over the limit is dropped without a log line; those already waiting stay.
    if (unread <= UNREAD_BYTES_OF_ONE_SENDER) m_queueRPCData[channel].push_back(data);
}

RPCDataPtr RealtimeGameManager::GetRPCData(int32_t channel, bool remove) {
    auto queue = m_queueRPCData.find(channel);
    if (queue == m_queueRPCData.end() || queue->second.empty()) return nullptr;
    RPCDataPtr oldest = queue->second.front();
    if (remove) queue->second.erase(queue->second.begin());
    return oldest;
}

std::vector<RPCDataPtr> RealtimeGameManager::GetRPCDataList(int32_t channel, bool remove) {
    auto queue = m_queueRPCData.find(channel);
    if (queue == m_queueRPCData.end()) return {};
    // With `remove` the queue is left empty but present. Without it the caller gets a copy of the
    // list, and may remove messages while going through it.
    return remove ? std::exchange(queue->second, {}) : queue->second;
}

int32_t RealtimeGameManager::GetRPCDataCnt(int32_t channel) const {
    auto queue = m_queueRPCData.find(channel);
    return queue == m_queueRPCData.end() ? 0 : static_cast<int32_t>(queue->second.size());
}

void RealtimeGameManager::RemoveRPCData(int32_t channel, const RPCDataPtr& data) {
    RemoveRPCData(channel, std::vector{data});
}

void RealtimeGameManager::RemoveRPCData(int32_t channel, const std::vector<RPCDataPtr>& list) {
    auto queue = m_queueRPCData.find(channel);
    if (queue == m_queueRPCData.end() || list.empty()) return;
    // Compares pointers, so of two messages with the same key and text only the one given goes.
    // The rest keep their order.
    std::erase_if(queue->second, [&](const RPCDataPtr& data) { return std::ranges::count(list, data) > 0; });
}

void RealtimeGameManager::ClearRPCData(int32_t channel) {
    auto queue = m_queueRPCData.find(channel);
    if (queue != m_queueRPCData.end()) queue->second.clear();
}

// Empties the queues on this phone only; what the service keeps for later players is cleared by
// ClearRpcBuffer.
void RealtimeGameManager::ClearRPCData() { m_queueRPCData.clear(); }

void RealtimeGameManager::ClearRpcBuffer() { Realtime::instance().ClearCallBuffer(); }

}  // namespace game
