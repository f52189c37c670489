// What the player and each friend have done in the matches they played together.
#pragma once
#include <memory>

#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/MyJsonObject.h"

namespace game {

// Holds shared records, so a change made through GetData reaches the stored one at once but isn't
// saved until Save or SetData with withSave runs.
class UserRecordFriendData : public Record<UserRecordFriendData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "UserRecordFriendData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";

    class RecordData {
    public:
        // The numbers are the JSON keys of the backup, such as "100" for POINT_TOTAL_SELF, so they
        // must not change.
        ENUM(SaveType, PLAY_NUM = 0, POINT_TOTAL_SELF = 100, RANK_TOTAL_SELF = 101, POINT_TOTAL_FRIEND = 200,
             RANK_TOTAL_FRIEND = 201);
        static constexpr std::string_view JSON_KEY_USER_ID = "id";
        static constexpr int32_t INIT_VAL = 0;

        explicit RecordData(int32_t userId = -1) : m_userId(userId) {}

        void SetDefault();
        void AddValue(SaveType saveType, int32_t addVal) { m_data[saveType] += addVal; }
        // A total that was never set reads as 0, and no entry is made for it.
        int32_t GetValue(SaveType saveType) const { return m_data.Get(saveType, INIT_VAL); }
        void OnWrite(ByteWriter& w) const;
        void OnRead(ByteReader& r);
        MyJsonObject GetSendJsonData() const;
        static std::shared_ptr<RecordData> ReadResponse(const MyJsonObject& responseData);

        int32_t m_userId;

    private:
        OrderedMap<SaveType, int32_t> m_data;
    };

    bool ExistData() const { return !m_recordData.Empty(); }
    std::shared_ptr<RecordData> GetData(int32_t userId) const { return m_recordData.Get(userId); }
    void SetData(std::shared_ptr<RecordData> data, bool withSave);

    MyJsonObject GetSendJsonData() const;
    void ReadResponse(const MyJsonObject& responseData);  // the backup's "fp"; others stay

    void OnSetDefault() override { m_recordData.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    // By user id. SetData, OnRead and ReadResponse each take the key from the record, so changing
    // m_userId of a stored record would break the match.
    OrderedMap<int32_t, std::shared_ptr<RecordData>> m_recordData;
};

}  // namespace game
