/*
 * Routes queued messages to receivers by key. Dispatch reads a channel's queue through RPCManager,
 * looks up the row of each message, takes the message out, and calls the receiver if Holds accepts
 * the fields. Add and SetActive keep the rows; MessageText builds the texts that MessageFields
 * splits again.
 */
#include "game/net/MessageTable.h"

#include "engine/kernel/Log.h"
#include "game/net/RPCManager.h"

namespace game {
namespace {

// With numbers = 2 and senderField = 0, "7,3.5" from user 7 passes and "7" fails for want of field
// 1. "7,3.5" from user 8 fails, unless it is this phone's own.
bool Holds(const MessageCheck& check, const MessageFields& fields) {
    for (int32_t i = 0; i < check.numbers; ++i)
        if (static_cast<size_t>(i) >= fields.size() || !ParseFloat(fields[static_cast<size_t>(i)]))
            return false;
    return check.senderField < 0 || fields.IsFrom(fields.Get(static_cast<size_t>(check.senderField), -1));
}

}  // namespace

std::string MessageText(std::span<const MessageItem> fields) {
    std::vector<std::string> texts;
    for (const MessageItem& field : fields)
        if (field.Text()) texts.push_back(*field.Text());
    return Join(texts, MessageFields::DELIMITER);
}

void MessageTable::Add(MessageKey key, Receiver receiver, bool active, MessageCheck check) {
    if (receiver) m_rows.Set(key.number, {std::move(receiver), active, check});
}

void MessageTable::SetActive(MessageKey key, bool active) {
    if (Row* row = m_rows.Find(key.number)) row->active = active;
}

void MessageTable::SetAllActive(bool active) {
    for (auto& [key, row] : m_rows) row.active = active;
}

void MessageTable::Dispatch(int32_t channel) {
    Ref<RealtimeGameManager> pgm = RPCManager::instance().pgm;
    // The list is a copy, so the removal below doesn't disturb the loop, and what arrives
    // meanwhile waits for the next call.
    for (const RPCDataPtr& data : pgm->GetRPCDataList(channel, false)) {
        const Row* row = m_rows.Find(data->key);
        if (!row || !row->active) continue;
        // Out first: a receiver that fails must not meet the same message again in every frame.
        pgm->RemoveRPCData(channel, data);
        MessageFields fields(data->val);
        fields.senderUserId = data->senderUserId;
        fields.isOwn = data->isOwn;
        fields.isFromMaster = data->isFromMaster;
        if (Holds(row->check, fields)) {
            Receiver receiver = row->receiver;  // it may change the table
            receiver(fields);
        } else {
            LogWarning(std::string(DROPPED) + ToText(data->key));
        }
    }
}

}  // namespace game
