/*
 * Packs a room's settings into text, reads them back and compares two sets of them. Writer and
 * reader go through the same six fields in the same order, and nothing in the text names a field,
 * so a change to one side needs the same change on the other. What was read replaces the current
 * settings only after the checks have passed.
 */
#include "game/net/FriendRoomData.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"

namespace game {

std::string FriendRoomData::GetSerializeData() const {
    return Util::Serialize([&](ByteWriter& w) {
        w.Int32(m_createUserId);
        w.Int32(m_gameRoundListIndex);
        w.Int32(static_cast<int32_t>(m_gameSelectType));
        WriteValue(w, m_minigameIds);
        w.Int32(m_joiunMaxNum);
        w.Int32(m_torimakiIndex);
    });
}

bool FriendRoomData::SetDesirialize(std::string_view data) {
    if (data.empty()) return true;
    // Filled in place of this object, so that a refusal halfway leaves no mix of old and new
    // settings.
    FriendRoomData read;
    int32_t selectType = 0;
    bool whole = Util::Desirialize(data, [&](ByteReader& r) {
        read.m_createUserId = r.Int32();
        read.m_gameRoundListIndex = r.Int32();
        selectType = r.Int32();
        ReadValue(r, read.m_minigameIds);
        read.m_joiunMaxNum = r.Int32();
        read.m_torimakiIndex = r.Int32();
    });
    auto isIndex = [](int32_t index, const auto& list) {
        return index >= 0 && index < static_cast<int32_t>(list.size());
    };
    // A plain cast would let any number through as a select type.
    std::optional<Constants::GameSelectType> known = EnumFrom<Constants::GameSelectType>(selectType);
    if (!whole || !known || !isIndex(read.m_gameRoundListIndex, Constants::GAME_ROUND_LIST) ||
        !isIndex(read.m_torimakiIndex, Constants::GAME_SELECT_TORIMAKI_MODE_STR) ||
        read.m_joiunMaxNum < Constants::REALTIME_MATCHING_FRIEND_NUM_LIST.front() ||
        read.m_joiunMaxNum > Constants::REALTIME_MATCHING_FRIEND_MAX) {
        LogWarning("Error SetDesirialize");
        return false;
    }
    read.m_gameSelectType = *known;
    *this = std::move(read);
    return true;
}

std::vector<Row<ServerMiniGameMstData::Data>> FriendRoomData::GetMiniGameList() const {
    std::vector<Row<ServerMiniGameMstData::Data>> games;
    // An id without a row is skipped, so the result can be shorter than m_minigameIds.
    for (int32_t id : m_minigameIds)
        if (auto game = ServerMiniGameMstData::instance().GetDataFromId(id)) games.push_back(std::move(game));
    return games;
}

bool FriendRoomData::IsEqual(const FriendRoomData& other, bool checkUserId) const {
    // With games {1, 2} here and {1, 2, 3} there the lists match, but not the other way round. An
    // empty list here matches any.
    return (!checkUserId || m_createUserId == other.m_createUserId) &&
           m_gameRoundListIndex == other.m_gameRoundListIndex && m_gameSelectType == other.m_gameSelectType &&
           std::ranges::all_of(m_minigameIds,
                               [&](int32_t id) { return std::ranges::count(other.m_minigameIds, id) > 0; }) &&
           m_joiunMaxNum == other.m_joiunMaxNum && m_torimakiIndex == other.m_torimakiIndex;
}

}  // namespace game
