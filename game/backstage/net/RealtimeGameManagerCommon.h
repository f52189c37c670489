// The messages and barriers of a mini-game (MessageTable.h, Barrier.h) for those who build their texts item
// by item.
//
//     common.AddSendData(userId);
//     common.AddSendData(place);
//     common.Send(STOP, RealtimeTarget::OTHERS);
//     common.Sync_Start(SyncCountType::START_GAME, playerNum, 10.0f);
//     co_await common.waitForSyncComplete;
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"
#include "game/core/ConstantTable.h"
#include "game/net/Barrier.h"
#include "game/net/MessageTable.h"
#include "game/net/RealtimeGameManager.h"

namespace game {

class RealtimeGameManagerCommon : public Component {
public:
    static constexpr std::string_view DELIMITER = ",";

    // The current mini-game's; made below `parent` when there is none.
    static RealtimeGameManagerCommon& Instance(GameObject* parent);

    int32_t send_MiniGameId = -1;     // the channel
    int32_t activePlayerUserId = -1;  // whose turn it is
    bool clearAfterSend = true;
    // Those of its game, which must outlive it, in place of its own.
    void Use(MessageTable& messages, BarrierSet& barriers);

    // --- Sending ---

    using Item = MessageItem;
    void ClearSendData() { _sendValue.clear(); }
    const std::string& GetSendData() const { return _sendValue; }
    const std::string& AddSendData(const Item& value);
    const std::string& AddSendData(const std::vector<Item>& values);  // as one item
    static std::string MakeSendValue(const std::vector<Item>& values) { return MessageText(values); }
    void Send(int32_t key, RealtimeTarget target);

    // --- Receiving ---

    using RecvCallBack = MessageTable::Receiver;

    void RecvCallBack_Add(int32_t key, RecvCallBack callback, bool active = true, MessageCheck check = {}) {
        _recvCallbackList->Add(key, std::move(callback), active, check);
    }
    void RecvCallBack_SetActive(int32_t key, bool active) { _recvCallbackList->SetActive(key, active); }
    void RecvCallBack_ListClear() { _recvCallbackList->Clear(); }
    void RecvUpdate() { _recvCallbackList->Dispatch(send_MiniGameId); }  // once a frame
    void ClearRPCData();
    void RemoveRPCData(int32_t key);
    void RemoveRPCDataExceptKey(const std::vector<int32_t>& keys);

    // --- Barriers ---

    using SyncCountType = game::SyncCountType;
    ENUM(SendKey, START_GAME = 10000, PRACTICE_FINISH = 10001, END_GAME = 10002, KEY_MAX = 10003);
    static constexpr auto SENDKEY_DICT = MakeTable<SyncCountType, SendKey>({
        {SyncCountType::START_GAME, SendKey::START_GAME},
        {SyncCountType::PRACTICE_FINISH, SendKey::PRACTICE_FINISH},
        {SyncCountType::END_GAME, SendKey::END_GAME},
    });

    class SyncReadyWait {
    public:
        explicit SyncReadyWait(RealtimeGameManagerCommon* manager) : m_manager(manager) {}
        bool IsOver() const { return !m_manager || !m_manager->_sync_Wait; }

    private:
        Ref<RealtimeGameManagerCommon> m_manager;
    };
    std::shared_ptr<SyncReadyWait> waitForSyncComplete;

    // Ends when everybody who can play has reported, or after `timeOut` seconds.
    void Sync_Start(SyncCountType type, int32_t playerNum, float timeOut);
    bool Sync_Complete() const { return _sync_Wait; }  // true while it still waits

    // Who has reported, by the player whose turn it was. The lists are shared.
    using SyncCountDict = Barrier::Reports;
    Barrier& GetBarrier(SyncCountType type) { return (*syncCount)[static_cast<size_t>(type)]; }
    void SetSyncCountList(SyncCountType type, int32_t activePlayerId, int32_t reporterId) {
        GetBarrier(type).Report(activePlayerId, reporterId);
    }
    SyncCountDict GetSyncCountDict(SyncCountType type) { return GetBarrier(type).GetReports(); }
    void ClearAllSyncCount() { *syncCount = {}; }

    // A text whose first item is its sender's user id.
    struct CommData {
        ENUM(SystemValueIndex, SEND_USER_ID = 0, SYSTEM_VALUE_MAX = 1);

        void ClearSendData() { sendValue.clear(); }
        const std::string& AddSendData(const Item& value);
        std::string MakeSendValue(const Item& value) const;
        CommData& SetRecvValue(int32_t key, std::string value);
        std::string GetSystemValue(SystemValueIndex index) const;
        std::string GetRecvData(int32_t index) const;  // below 0: the whole text

        int32_t userId = 0;
        std::string sendValue;
        int32_t recvKey = 0;
        std::string recvValue;
        std::vector<std::string> _recvData;
    };

private:
    static constexpr PerPhone<Ref<RealtimeGameManagerCommon>> s_instance;

    void OnDestroyed() override;
    Routine SyncWait(SyncCountType type, float timeOut);
    void OnReport(const MessageFields& items);

    std::string _sendValue;
    MessageTable m_ownMessages;
    BarrierSet m_ownBarriers;
    MessageTable* _recvCallbackList = &m_ownMessages;
    BarrierSet* syncCount = &m_ownBarriers;
    SyncCountType _syncCountType = SyncCountType::START_GAME;
    int32_t _sync_playerNum = 0;
    bool _sync_Wait = false;
};

}  // namespace game
