#include "game/record/BattlePlayerSaveData.h"

#include <algorithm>

#include "game/core/ConstantsType.h"
#include "game/record/UserSaveData.h"

namespace game {

void BattlePlayerSaveData::AddMostBattlePlayer(ConstantsType::GameMode gameMode, int32_t userId,
                                               bool withSave) {
    if (userId <= 0 || userId == UserSaveData::instance().m_id()) return;
    PlayerIdData player{userId, gameMode};
    auto known = std::find(m_playerIds.begin(), m_playerIds.end(), player);
    if (known != m_playerIds.end()) {
        m_playerIds.erase(known);
    } else if (m_playerIds.size() >= MOST_BATTLE_PLAYER_SAVE_NUM) {
        m_playerIds.erase(m_playerIds.begin());
    }
    m_playerIds.push_back(player);
    if (withSave) Save();
}

void BattlePlayerSaveData::AddMostBattlePlayer(ConstantsType::GameMode gameMode,
                                               const std::vector<int32_t>& userIds, bool withSave) {
    for (int32_t userId : userIds) AddMostBattlePlayer(gameMode, userId, false);
    if (withSave) Save();
}

void BattlePlayerSaveData::SetShowTorimakiListFlg(bool flg, bool withSave) {
    m_showTorimakiList = flg;
    if (withSave) Save();
}

void BattlePlayerSaveData::OnSetDefault() {
    m_playerIds.clear();
    m_showTorimakiList = true;
}

void BattlePlayerSaveData::OnWrite(ByteWriter& w) {
    w.Int32(2);
    w.Int32(static_cast<int32_t>(DataType::PLAYER_ID));
    w.Int32(static_cast<int32_t>(m_playerIds.size()));
    for (const PlayerIdData& player : m_playerIds)
        w.Int32(player.m_id), w.Int32(static_cast<int32_t>(player.m_gameMode));
    w.Int32(static_cast<int32_t>(DataType::SHOW_TORIMAKI_LIST));
    w.Bool(m_showTorimakiList);
}

void BattlePlayerSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(5); left > 0; --left) {
        auto type = EnumFrom<DataType>(r.Int32());
        if (type == DataType::PLAYER_ID) {
            for (int32_t players = r.Count(8); players > 0; --players) {
                int32_t id = r.Int32();
                auto gameMode = EnumFrom<ConstantsType::GameMode>(r.Int32());
                if (gameMode) m_playerIds.push_back({id, *gameMode});
            }
        } else if (type == DataType::SHOW_TORIMAKI_LIST) {
            m_showTorimakiList = r.Bool();
        } else {
            r.Fail();
        }
    }
}

}  // namespace game
