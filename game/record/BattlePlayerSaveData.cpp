/*
 * Keeps the recently met players as a list without repeats, oldest first, together with one
 * display flag. Adding copies the list out of m_data, changes the copy and puts it back, and the
 * record is stored only when withSave is set.
 */
#include "game/record/BattlePlayerSaveData.h"

#include <algorithm>

#include "game/core/ConstantsType.h"
#include "game/record/UserSaveData.h"

namespace game {

void BattlePlayerSaveData::AddMostBattlePlayer(ConstantsType::GameMode gameMode, int32_t userId,
                                               bool withSave) {
    if (userId <= 0 || userId == UserSaveData::instance().m_id()) return;
    PlayerIdData player{userId, gameMode};
    PlayerIds players = GetMostBattlePlayerIdDataList();
    auto known = std::find(players.begin(), players.end(), player);
    if (known != players.end()) {
        // A player met again moves to the end and takes the new game mode. Otherwise a full list
        // loses its oldest: with 20 stored, the first goes and the new one becomes the twentieth.
        players.erase(known);
    } else if (players.size() >= MOST_BATTLE_PLAYER_SAVE_NUM) {
        players.erase(players.begin());
    }
    players.push_back(player);
    m_data.Set(DataType::PLAYER_ID, std::move(players));
    if (withSave) Save();
}

void BattlePlayerSaveData::AddMostBattlePlayer(ConstantsType::GameMode gameMode,
                                               const std::vector<int32_t>& userIds, bool withSave) {
    // Saves once after the loop instead of once for each id. The last id given ends up newest.
    for (int32_t userId : userIds) AddMostBattlePlayer(gameMode, userId, false);
    if (withSave) Save();
}

void BattlePlayerSaveData::SetShowTorimakiListFlg(bool flg, bool withSave) {
    m_data.Set(DataType::SHOW_TORIMAKI_LIST, flg);
    if (withSave) Save();
}

void BattlePlayerSaveData::OnSetDefault() {
    m_data = {{DataType::PLAYER_ID, PlayerIds()}, {DataType::SHOW_TORIMAKI_LIST, true}};
}

void BattlePlayerSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_data); }

void BattlePlayerSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (IsReadable(readVersion)) ReadKeyed(r, m_data);
}

}  // namespace game
