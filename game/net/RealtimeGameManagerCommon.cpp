/*
 * Exchanges small texts between the players of a minigame and builds barriers on top of them.
 * Values are gathered in one delimited text, which Send passes to the RPC manager under a key, on
 * the channel send_MiniGameId. In the other direction RecvUpdate takes waiting messages out of
 * that channel and hands their split items to the callback of their key. A barrier is such an
 * exchange too: each side reports itself, and SyncWait counts the reports that OnReport has filed.
 * RecvUpdate therefore has to run while a barrier waits, or the others' reports are not counted
 * before the time is up.
 */
#include "game/net/RealtimeGameManagerCommon.h"

#include <algorithm>

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"
#include "game/record/UserSaveData.h"
#include "game/minigame/framework/UserInfoData.h"
#include "game/net/RPCManager.h"

namespace game {

using Common = RealtimeGameManagerCommon;

// The parent matters only for the call that creates the object; later calls return the existing
// one wherever it hangs.
Common& Common::Instance(GameObject* parent) {
    if (!*s_instance)
        *s_instance = GameObject::Create("RealtimeGameManagerCommon", parent)->AddComponent<Common>();
    return **s_instance;
}

// The comparison keeps an object that is destroyed late from clearing the entry of a newer one.
// Once cleared, the next Instance call makes a fresh object.
void Common::OnDestroyed() {
    if (*s_instance == this) *s_instance = nullptr;
}

// ---------------------------------------------------------------------------------------------------------
// Sending

const std::string& Common::AddSendData(const Item& value) {
    // A value without text leaves the collected text as it is, so the receiver sees no gap and
    // later items move up one place.
    if (!value.Text()) return _sendValue;
    if (!_sendValue.empty()) _sendValue += DELIMITER;
    return _sendValue += *value.Text();
}

// The values become ordinary items of the same list: after "5", adding 1 and 2 gives the three
// items 5, 1 and 2. The grouping isn't sent, so the receiver has to know how many items belong
// together.
const std::string& Common::AddSendData(const std::vector<Item>& values) {
    return AddSendData(Item(MakeSendValue(values)));
}

// Items are not escaped, so a text that contains DELIMITER itself arrives as more than one item.
std::string Common::MakeSendValue(const std::vector<Item>& values) {
    std::vector<std::string> texts;
    for (const Item& value : values)
        if (value.Text()) texts.push_back(*value.Text());
    return Join(texts, DELIMITER);
}

// With clearAfterSend off, the collected text stays, and the next Send carries it again together
// with whatever was added since.
void Common::Send(int32_t key, RealtimeTarget target) {
    RPCManager::instance().pgm->SendRPCData(
        send_MiniGameId, std::make_shared<RealtimeGameManager::RPCData>(key, _sendValue), target);
    if (clearAfterSend) ClearSendData();
}

// ---------------------------------------------------------------------------------------------------------
// Receiving

void Common::RecvCallBack_Add(int32_t key, RecvCallBack callback, bool active) {
    // An empty callback is ignored and leaves an earlier entry for the key in place.
    if (callback) _recvCallbackList.Set(key, {std::move(callback), active});
}

// Switches a callback without forgetting it; a key that was never registered is ignored.
void Common::RecvCallBack_SetActive(int32_t key, bool active) {
    if (RecvCallBackStat* stat = _recvCallbackList.Find(key)) stat->active = active;
}

void Common::RecvUpdate() {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    // Read once, so that a callback that changes send_MiniGameId doesn't redirect the removals of
    // this pass.
    int32_t channel = send_MiniGameId;
    for (const RPCDataPtr& data : pgm->GetRPCDataList(channel, false)) {
        const RecvCallBackStat* stat = _recvCallbackList.Find(data->key);
        // Messages nobody listens to yet stay in the list and are delivered once a callback for
        // their key is registered and active. The lookup is repeated for each message, so a change
        // made by one callback already counts for the next message.
        if (!stat || !stat->active) continue;
        // Out first: a callback that fails must not meet the same message again in every frame.
        pgm->RemoveRPCData(channel, data);
        // Lets a callback see who sent the message, which the split items alone don't prove;
        // OnReport depends on it. It is set only for the length of the call.
        m_receiving = data;
        // A copy, because the callback may register another one for its own key and so replace the
        // stored function while it runs.
        RecvCallBack action = stat->action;
        action(Split(data->val, DELIMITER));
        m_receiving = nullptr;
    }
}

void Common::ClearRPCData() { RPCManager::instance().pgm->ClearRPCData(send_MiniGameId); }

void Common::RemoveRPCData(int32_t key) {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    std::vector<RPCDataPtr> list = pgm->GetRPCDataList(send_MiniGameId, false);
    // What is left in the list is what gets removed, so the test drops the messages with other
    // keys.
    std::erase_if(list, [&](const RPCDataPtr& data) { return data->key != key; });
    pgm->RemoveRPCData(send_MiniGameId, list);
}

void Common::RemoveRPCDataExceptKey(const std::vector<int32_t>& keys) {
    // An empty list of keys changes nothing; it doesn't mean that everything goes. ClearRPCData is
    // the call for that.
    if (keys.empty()) return;
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    std::vector<RPCDataPtr> list = pgm->GetRPCDataList(send_MiniGameId, false);
    // Takes the messages to keep out of the removal list. With keys 3 and 5 and messages 3, 4, 5
    // and 6, the list ends as 4 and 6, and those are removed.
    std::erase_if(list, [&](const RPCDataPtr& data) { return std::ranges::count(keys, data->key) > 0; });
    pgm->RemoveRPCData(send_MiniGameId, list);
}

// ---------------------------------------------------------------------------------------------------------
// Barriers

void Common::Sync_Start(SyncCountType type, int32_t playerNum, float timeOut) {
    _syncCountType = type;
    _sync_playerNum = playerNum;
    _sync_Wait = true;
    waitForSyncComplete = std::make_shared<SyncReadyWait>(this);
    RecvCallBack_Add(static_cast<int32_t>(SENDKEY_DICT.Get(type, SendKey::START_GAME)),
                     Bind(this, &Common::OnReport));
    StartRoutine(SyncWait(type, timeOut));
}

// Ends when all have reported or when timeOut seconds have passed, and clears _sync_Wait in both
// cases, so the end of the wait alone doesn't tell that everybody arrived.
Routine Common::SyncWait(SyncCountType type, float timeOut) {
    int32_t key = static_cast<int32_t>(SENDKEY_DICT.Get(type, SendKey::START_GAME));
    int32_t userId = UserSaveData::instance().m_id();
    // The message below goes to the others only, so the player's own report has to be filed here.
    SetSyncCountList(type, activePlayerUserId, userId);
    RPCManager::instance().pgm->SendRPCData(
        send_MiniGameId,
        std::make_shared<RealtimeGameManager::RPCData>(key, MakeSendValue({activePlayerUserId, userId})),
        RealtimeTarget::OTHERS);
    double start = Time::Real();
    // At least one frame passes even if all reports are already in. Real time is measured from
    // after the sending.
    do {
        co_await NextFrame();
    } while (!HaveAllReported(type) && Time::Real() - start <= timeOut);
    _sync_Wait = false;
    RecvCallBack_SetActive(key, false);
}

// Absent players are neither waited for nor counted. With 4 players of whom 1 is absent, 3 reports
// are needed, and one the absent player sent before leaving doesn't count among them.
bool Common::HaveAllReported(SyncCountType type) const {
    std::vector<int32_t> absent = UserInfoList::instance().GetCantPlayingUserIdList(false);
    int32_t reports = 0;
    if (auto reporters = GetSyncCountDict(type).Get(activePlayerUserId))
        for (int32_t userId : *reporters) reports += std::ranges::count(absent, userId) == 0;
    return reports >= _sync_playerNum - static_cast<int32_t>(absent.size());
}

// Expects exactly two items, the active player and the reporter, in the order SyncWait sends them.
// It may only run from within RecvUpdate, because it reads m_receiving.
void Common::OnReport(const std::vector<std::string>& items) {
    std::optional<int32_t> activePlayer = !items.empty() ? ParseInt(items[0]) : std::nullopt;
    std::optional<int32_t> reporter = items.size() == 2 ? ParseInt(items[1]) : std::nullopt;
    // Nobody reports for others.
    bool isHonest = m_receiving->isOwn || m_receiving->senderUserId == reporter;
    if (!activePlayer || !reporter || !isHonest) {
        LogWarning("a report that can't be right was dropped");
        return;
    }
    SetSyncCountList(_syncCountType, *activePlayer, *reporter);
}

// Each reporter is listed once per type and active player, so a repeated report can't raise the
// count in HaveAllReported.
void Common::SetSyncCountList(SyncCountType type, int32_t activePlayerId, int32_t reporterId) {
    auto& reporters = syncCount[type][activePlayerId];
    if (!reporters) reporters = std::make_shared<std::vector<int32_t>>();
    if (std::ranges::count(*reporters, reporterId) == 0) reporters->push_back(reporterId);
}

// ---------------------------------------------------------------------------------------------------------
// Texts with a sender

const std::string& Common::CommData::AddSendData(const Item& value) {
    // Unlike the outer AddSendData, a value without text still adds an empty item once something
    // has been collected, so the items after it keep their places.
    if (!sendValue.empty()) sendValue += DELIMITER;
    return sendValue += value.Text().value_or("");
}

// The sender's user id comes first, where GetSystemValue looks for it, then the collected items,
// then the optional extra value. User 7 with the items 3 and 4 and the extra value 5 gives 7, 3,
// 4, 5. The collected text itself isn't changed.
std::string Common::CommData::MakeSendValue(const Item& value) const {
    std::string text = ToText(userId).append(DELIMITER) + sendValue;
    return value.Text() ? text.append(DELIMITER) + *value.Text() : text;
}

Common::CommData& Common::CommData::SetRecvValue(int32_t key, std::string value) {
    recvKey = key;
    recvValue = std::move(value);
    // Splits the member, as the parameter has been moved from by now.
    _recvData = Split(recvValue, DELIMITER);
    return *this;
}

// The sender's id is the only system value that can be asked for; any other index, or a call
// before anything was received, gives an empty text.
std::string Common::CommData::GetSystemValue(SystemValueIndex index) const {
    bool exists = index == SystemValueIndex::SEND_USER_ID && !_recvData.empty();
    return exists ? _recvData[0] : std::string();
}

// Index 0 is the first item behind the system values, so callers needn't know that the sender's id
// stands in front. A negative index returns the whole text, id included, and one past the end an
// empty text.
std::string Common::CommData::GetRecvData(int32_t index) const {
    if (index < 0) return recvValue;
    std::size_t place =
        static_cast<std::size_t>(index) + static_cast<std::size_t>(SystemValueIndex::SYSTEM_VALUE_MAX);
    return place < _recvData.size() ? _recvData[place] : std::string();
}

}  // namespace game
