/*
 * Holds the room settings as keyed values of three possible types, gives them defaults, and writes
 * and reads them as one map.
 */
#include "game/record/FriendBattleSettingSaveData.h"

#include "game/core/Constants.h"

namespace game {

// Nothing here checks that the value has the type belonging to the key, so the caller must pass
// the right one.
void FriendBattleSettingSaveData::SetParam(SaveType key, Value value, bool withSave) {
    m_dicParam.Set(key, std::move(value));
    if (withSave) Save();
}

void FriendBattleSettingSaveData::OnSetDefault() {
    // The last place in the list of player numbers: four entries would give index 3.
    constexpr auto MOST_PLAYERS =
        static_cast<int32_t>(Constants::REALTIME_MATCHING_FRIEND_NUM_LIST.size()) - 1;
    m_dicParam = {{SaveType::PASSWORD, std::string()},
                  {SaveType::MODE_SELECT_GAME_ROUND_LIST_INDEX, 1},
                  {SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX, 1},
                  {SaveType::MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX, MOST_PLAYERS},
                  {SaveType::MODE_SELECT_TORIMAKI, Constants::GAME_SELECT_TORIMAKI_MODE_DEFAULT_INDEX},
                  {SaveType::SELECT_MINIGAME_ID_LIST, Ids()}};
}

void FriendBattleSettingSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_dicParam); }

void FriendBattleSettingSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (IsReadable(readVersion)) ReadKeyed(r, m_dicParam);
}

}  // namespace game
