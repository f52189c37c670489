// What brings a player back into a match that was interrupted.
#pragma once
#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/core/KeyedValues.h"

namespace game {

class ReturnSaveData : public Record<ReturnSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ReturnSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    // Two texts, a number, names by user id, and a number; then, by user id as well, what the players told
    // about themselves. Who comes back after one of them has left can't ask him any more.
    ENUM(ReturnDataType, LOBBY_NAME = 0, ROOM_NAME = 1, ROOM_ID = 2, USER_ID_NAME = 3, PAUSE_CNT = 4,
         USER_ID_QUESTION = 5, USER_ID_RECORD = 6, USER_ID_TWO_NAME = 7);
    using Names = OrderedMap<int32_t, std::string>;
    using Value = std::variant<int32_t, std::string, Names>;

    void SetReturnData(ConstantsType::GameMode gameMode,
                       const OrderedMap<ReturnDataType, Value>& vals);  // saves
    void SetReturnData(ReturnDataType type, Value val, bool withSave);
    void SetReturnData(const OrderedMap<ReturnDataType, Value>& vals, bool withSave);
    std::string GetText(ReturnDataType type) const { return ValueAs<std::string>(m_returnData, type); }
    int32_t GetNumber(ReturnDataType type) const { return ValueAs<int32_t>(m_returnData, type); }
    Names GetNames(ReturnDataType type = ReturnDataType::USER_ID_NAME) const {
        return ValueAs<Names>(m_returnData, type);
    }
    const Value* GetReturnData(ReturnDataType type) const { return m_returnData.Find(type); }
    using BaseSaveData::Clear;
    void Clear(bool withSave);

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

    bool m_flgReturn = false;  // there is such a match
    ConstantsType::GameMode m_gamMode = ConstantsType::GameMode::CHIKIN;

private:
    KeyedValues<ReturnDataType, int32_t, std::string, Names> m_returnData;
};

}  // namespace game
