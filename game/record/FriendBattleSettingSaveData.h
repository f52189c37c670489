// How the player has last set up a room of his own, and the password he has last looked for. Password rooms
// and rooms among friends share it.
#pragma once
#include <string>
#include <vector>

#include "game/core/BaseSaveData.h"
#include "game/core/KeyedValues.h"

namespace game {

class FriendBattleSettingSaveData : public Record<FriendBattleSettingSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "FriendBattleSettingSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "5";
    ENUM(SaveType, PASSWORD = 0,
         // Places in lists of Constants.
         MODE_SELECT_GAME_ROUND_LIST_INDEX = 100, MODE_SELECT_GAME_SELECT_TYPE_INDEX = 101,
         MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX = 102, MODE_SELECT_TORIMAKI = 103,
         SELECT_MINIGAME_ID_LIST = 200);  // empty: all games
    using Ids = std::vector<int32_t>;
    using Value = std::variant<std::string, int32_t, Ids>;  // each key has one of them

    const Value* GetParam(SaveType key) const { return m_dicParam.Find(key); }
    bool ExistParam(SaveType key) const { return m_dicParam.Contains(key); }
    void SetParam(SaveType key, Value value, bool withSave);

    std::string GetPassword() const { return ValueAs<std::string>(m_dicParam, SaveType::PASSWORD); }
    int32_t GetIndex(SaveType key) const { return ValueAs<int32_t>(m_dicParam, key); }
    Ids GetMiniGameIds() const { return ValueAs<Ids>(m_dicParam, SaveType::SELECT_MINIGAME_ID_LIST); }

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    KeyedValues<SaveType, std::string, int32_t, Ids> m_dicParam;
};

}  // namespace game
