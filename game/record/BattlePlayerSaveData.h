// Whom the player met last in matches, and whether mini-games show the list of players.
#pragma once
#include <vector>

#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/core/KeyedValues.h"

namespace game {

// Both values sit in one keyed map, which the record writes and reads as a whole. The getters
// return copies, so a change has to go through the Add and Set methods.
class BattlePlayerSaveData : public Record<BattlePlayerSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "BattlePlayerSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    // AddMostBattlePlayer makes room before it appends, so the list it stores doesn't grow beyond
    // this.
    static constexpr size_t MOST_BATTLE_PLAYER_SAVE_NUM = 20;
    ENUM(DataType, PLAYER_ID = 0, SHOW_TORIMAKI_LIST = 10);

    struct PlayerIdData {
        int32_t m_id = 0;
        ConstantsType::GameMode m_gameMode{};
        // Compares the id alone, so that a player met in another mode is found and replaced
        // instead of listed twice.
        friend bool operator==(const PlayerIdData& a, const PlayerIdData& b) { return a.m_id == b.m_id; }

        // The fields go out in the order in which OnRead takes them back; a change to one needs
        // the same change to the other.
        void OnWrite(ByteWriter& w) const {
            WriteValue(w, m_id);
            WriteValue(w, m_gameMode);
        }
        void OnRead(ByteReader& r) {
            ReadValue(r, m_id);
            ReadValue(r, m_gameMode);
        }
    };
    using PlayerIds = std::vector<PlayerIdData>;

    // The newest last.
    PlayerIds GetMostBattlePlayerIdDataList() const {
        return ValueAs<PlayerIds>(m_data, DataType::PLAYER_ID);
    }
    // Computer players and the player himself are left out.
    void AddMostBattlePlayer(ConstantsType::GameMode gameMode, int32_t userId, bool withSave);
    void AddMostBattlePlayer(ConstantsType::GameMode gameMode, const std::vector<int32_t>& userIds,
                             bool withSave);

    // The last argument is the fallback, so the list is shown when the key has no stored value.
    bool GetShowTorimakiListFlg() const { return ValueAs<bool>(m_data, DataType::SHOW_TORIMAKI_LIST, true); }
    void SetShowTorimakiListFlg(bool flg, bool withSave);

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    KeyedValues<DataType, PlayerIds, bool> m_data;
};

}  // namespace game
