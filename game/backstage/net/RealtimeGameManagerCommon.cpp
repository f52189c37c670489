/*
 * Builds message texts item by item, sends them on the mini-game's channel and lets players wait
 * for one another. Items gather in _sendValue until Send passes them on under a key. Sync_Start
 * registers a receiver for the reports of the others and starts SyncWait, which reports this
 * player and waits at the barrier; both find the same Barrier by its type. CommData does the same
 * text work apart from the component, with the sender's id in front.
 */
#include "game/backstage/net/RealtimeGameManagerCommon.h"

#include <algorithm>

#include "engine/kernel/GameObject.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"

namespace game {

using Common = RealtimeGameManagerCommon;

Common& Common::Instance(GameObject* parent) {
    // The parent counts only when the object is made; later calls get the existing one, wherever
    // it hangs.
    if (!*s_instance)
        *s_instance = GameObject::Create("RealtimeGameManagerCommon", parent)->AddComponent<Common>();
    return **s_instance;
}

void Common::OnDestroyed() {
    // An older object that is destroyed late must not clear the entry of its successor.
    if (*s_instance == this) *s_instance = nullptr;
}

void Common::Use(MessageTable& messages, BarrierSet& barriers) {
    _recvCallbackList = &messages;
    syncCount = &barriers;
}

// ---------------------------------------------------------------------------------------------------------
// Sending

const std::string& Common::AddSendData(const Item& value) {
    // An item without text leaves no trace, not even a delimiter, so the items after it move up
    // one place.
    if (!value.Text()) return _sendValue;
    if (!_sendValue.empty()) _sendValue += DELIMITER;
    return _sendValue += *value.Text();
}

const std::string& Common::AddSendData(const std::vector<Item>& values) {
    return AddSendData(Item(MakeSendValue(values)));
}

void Common::Send(int32_t key, RealtimeTarget target) {
    RPCManager::instance().pgm->SendRPCData(
        send_MiniGameId, std::make_shared<RealtimeGameManager::RPCData>(key, _sendValue), target);
    // With clearAfterSend off the text stays, and the next Send carries it again along with
    // anything added since.
    if (clearAfterSend) ClearSendData();
}

// ---------------------------------------------------------------------------------------------------------
// Receiving

void Common::ClearRPCData() { RPCManager::instance().pgm->ClearRPCData(send_MiniGameId); }

void Common::RemoveRPCData(int32_t key) {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    std::vector<RPCDataPtr> list = pgm->GetRPCDataList(send_MiniGameId, false);
    // What is left in the list is what gets removed, so the messages with other keys are taken out
    // of it here.
    std::erase_if(list, [&](const RPCDataPtr& data) { return data->key != key; });
    pgm->RemoveRPCData(send_MiniGameId, list);
}

void Common::RemoveRPCDataExceptKey(const std::vector<int32_t>& keys) {
    // An empty list of keys removes nothing; without this line it would remove every message
    // listed for the channel.
    if (keys.empty()) return;
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    std::vector<RPCDataPtr> list = pgm->GetRPCDataList(send_MiniGameId, false);
    std::erase_if(list, [&](const RPCDataPtr& data) { return std::ranges::count(keys, data->key) > 0; });
    pgm->RemoveRPCData(send_MiniGameId, list);
}

// ---------------------------------------------------------------------------------------------------------
// BarrierSet

void Common::Sync_Start(SyncCountType type, int32_t playerNum, float timeOut) {
    // Kept for OnReport, because a report carries only two user ids and not the barrier it belongs
    // to.
    _syncCountType = type;
    _sync_playerNum = playerNum;
    // Set before the waiting object is handed out, or that would count as over straight away.
    _sync_Wait = true;
    waitForSyncComplete = std::make_shared<SyncReadyWait>(this);
    // The receiver is in place before SyncWait sends anything. A report has two numbers, the
    // player whose turn it is and the reporter, so field 1 names the sender.
    RecvCallBack_Add(static_cast<int32_t>(SENDKEY_DICT.Get(type, SendKey::START_GAME)),
                     Bind(this, &Common::OnReport), true, {.numbers = 2, .senderField = 1});
    StartRoutine(SyncWait(type, timeOut));
}

Routine Common::SyncWait(SyncCountType type, float timeOut) {
    // The same lookup as in Sync_Start, so that the report goes out under the key the receivers
    // listen to.
    int32_t key = static_cast<int32_t>(SENDKEY_DICT.Get(type, SendKey::START_GAME));
    int32_t userId = UserSaveData::instance().m_id();
    // This player's own report is entered directly, since the message below goes to the others
    // only.
    SetSyncCountList(type, activePlayerUserId, userId);
    RPCManager::instance().pgm->SendRPCData(send_MiniGameId, key, MakeSendValue({activePlayerUserId, userId}),
                                            RealtimeTarget::OTHERS);
    Wait allThere = GetBarrier(type).Meet(activePlayerUserId, _sync_playerNum, timeOut);
    // Even when everybody has reported already, the wait lasts into the next frame, so a caller of
    // Sync_Start still finds it running.
    co_await NextFrame();
    co_await std::move(allThere);
    _sync_Wait = false;
    // The receiver is only switched off; the next Sync_Start of this type adds it again as active.
    RecvCallBack_SetActive(key, false);
}

void Common::OnReport(const MessageFields& items) {
    SetSyncCountList(_syncCountType, items.Get(0, -1), items.Get(1, -1));
}

// ---------------------------------------------------------------------------------------------------------
// Texts with a sender

const std::string& Common::CommData::AddSendData(const Item& value) {
    // Unlike the AddSendData of the component, an item without text still takes up a place: 5,
    // nothing, 7 becomes "5,,7".
    if (!sendValue.empty()) sendValue += DELIMITER;
    return sendValue += value.Text().value_or("");
}

// Puts the sender in front and leaves sendValue as it is: user 12 with "3,4" and a value of 9
// gives "12,3,4,9". A value without text adds nothing.
std::string Common::CommData::MakeSendValue(const Item& value) const {
    std::string text = ToText(userId).append(DELIMITER) + sendValue;
    return value.Text() ? text.append(DELIMITER) + *value.Text() : text;
}

Common::CommData& Common::CommData::SetRecvValue(int32_t key, std::string value) {
    recvKey = key;
    recvValue = std::move(value);
    _recvData = Split(recvValue, DELIMITER);
    return *this;
}

std::string Common::CommData::GetSystemValue(SystemValueIndex index) const {
    bool exists = index == SystemValueIndex::SEND_USER_ID && !_recvData.empty();
    return exists ? _recvData[0] : std::string();
}

std::string Common::CommData::GetRecvData(int32_t index) const {
    if (index < 0) return recvValue;
    // Index 0 is the first item after the sender's id. In "12,3,4" index 0 gives "3", and index 2
    // would be place 3, past the end, which gives an empty text.
    std::size_t place =
        static_cast<std::size_t>(index) + static_cast<std::size_t>(SystemValueIndex::SYSTEM_VALUE_MAX);
    return place < _recvData.size() ? _recvData[place] : std::string();
}

}  // namespace game
