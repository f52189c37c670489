/*
 * Keeps running totals of the matches played with each friend, one record per friend's user id,
 * and converts them to save data and to the backup's JSON. UserRecordCommonData drives the JSON
 * side: it puts GetSendJsonData into its own backup, hands the same part back to ReadResponse and
 * then saves. A record carries its own user id, and that id decides where it is stored.
 */
#include "game/record/UserRecordFriendData.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"

namespace game {

// Sets each total to 0 and leaves the user id alone.
void UserRecordFriendData::RecordData::SetDefault() {
    for (SaveType type : EnumValues<SaveType>()) m_data.Set(type, INIT_VAL);
}

void UserRecordFriendData::RecordData::OnWrite(ByteWriter& w) const {
    w.Int32(m_userId);
    WriteValue(w, m_data);
}

void UserRecordFriendData::RecordData::OnRead(ByteReader& r) {
    m_userId = r.Int32();
    ReadValue(r, m_data);
}

MyJsonObject UserRecordFriendData::RecordData::GetSendJsonData() const {
    MyJsonObject json;
    json.AddField(JSON_KEY_USER_ID, m_userId);
    // Totals that were never set are left out. ReadResponse fills them in as INIT_VAL, so GetValue
    // gives the same after a round trip.
    for (SaveType type : EnumValues<SaveType>())
        if (const int32_t* value = m_data.Find(type))
            json.AddField(ToText(static_cast<int32_t>(type)), *value);
    return json;
}

std::shared_ptr<UserRecordFriendData::RecordData> UserRecordFriendData::RecordData::ReadResponse(
    const MyJsonObject& responseData) {
    auto record = std::make_shared<RecordData>(responseData.GetFieldInt(JSON_KEY_USER_ID, -1));
    for (SaveType type : EnumValues<SaveType>())
        record->m_data.Set(type, responseData.GetFieldInt(ToText(static_cast<int32_t>(type)), INIT_VAL));
    return record;
}

void UserRecordFriendData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_recordData.Size()));
    for (const auto& [userId, record] : m_recordData) {
        // The id is written here and again by the record, so it takes up eight bytes; OnRead has
        // to read both.
        w.Int32(userId);
        record->OnWrite(w);
    }
}

void UserRecordFriendData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_recordData.Clear();
    for (int32_t left = r.Count(12); left > 0; --left) {
        auto record = std::make_shared<RecordData>(r.Int32());
        // Replaces the id just passed to the constructor by the record's own, which then serves as
        // the key.
        record->OnRead(r);
        m_recordData.Set(record->m_userId, record);
    }
}

void UserRecordFriendData::SetData(std::shared_ptr<RecordData> data, bool withSave) {
    // A negative id marks a record that belongs to nobody, such as a default one with -1, and is
    // not stored.
    if (!data || data->m_userId < 0) return;
    m_recordData.Set(data->m_userId, data);
    if (withSave) Save();
}

MyJsonObject UserRecordFriendData::GetSendJsonData() const {
    MyJsonObject json;
    for (const auto& [userId, record] : m_recordData)
        json.AddField(ToText(userId), record->GetSendJsonData());
    return json;
}

// Reads each record before storing the first, so an exception halfway leaves the stored ones
// untouched. Saving is left to the caller.
void UserRecordFriendData::ReadResponse(const MyJsonObject& responseData) {
    std::vector<std::shared_ptr<RecordData>> records;
    for (const std::string& key : responseData.keys)
        records.push_back(RecordData::ReadResponse(*responseData[key]));
    for (const auto& record : records) m_recordData.Set(record->m_userId, record);
}

}  // namespace game
