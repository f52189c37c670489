// The settings of a password or friend room. They travel as text in a property of the room.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

struct FriendRoomData {
    int32_t m_createUserId = -1;
    int32_t m_gameRoundListIndex = 0;  // into Constants::GAME_ROUND_LIST
    ConstantsType::GameSelectType m_gameSelectType = ConstantsType::GameSelectType::RANDOM;
    std::vector<int32_t> m_minigameIds;
    int32_t m_joiunMaxNum = 0;
    int32_t m_torimakiIndex = 1;  // onlookers who tease: off, on, on and big

    std::string GetSerializeData() const;
    // An empty text changes nothing. False for a damaged one, or one with settings that no room has; nothing
    // changes then either.
    bool SetDesirialize(std::string_view data);

    bool CanTorimaki() const { return m_torimakiIndex > 0; }
    std::vector<Row<ServerMiniGameMstData::Data>> GetMiniGameList() const;  // only open games
    // Looks whether all games of this room are among the other's, not the other way round.
    bool IsEqual(const FriendRoomData& other, bool checkUserId) const;
    FriendRoomData Copy() const { return *this; }
};

}  // namespace game
