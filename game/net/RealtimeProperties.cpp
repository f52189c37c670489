// The tables that rooms and players carry.
#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/net/RPCManager.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/record/UserSaveData.h"

namespace game {

using Manager = RealtimeConnectManager;

// Keys are the enum's numbers as decimal text. Renumbering the enum would make a game with other
// numbers look under the wrong key.
std::string Manager::GetRoomCustomPropertyKey(RoomCustomPropertyKey key) {
    return ToText(static_cast<int32_t>(key));
}

// A new room starts with its start state only; the other entries are added by their own setters
// before the options are made.
Manager::Table Manager::CreateRoomCustomProperties() {
    Table table;
    SetRoomCuustomPropertiesGameStartState(table, GameStartState::READY);
    return table;
}

void Manager::SetRoomCustomPropertiesRoomId(Table& table) {
    table.Set(GetRoomCustomPropertyKey(RoomCustomPropertyKey::ROOM_ID), RPCManager::instance().pgm->roomId);
}

// Gives -1 when the table holds no number under the key.
int32_t Manager::GetRoomCustomProperetiesRoomId(const Table& table) {
    return table.Number(GetRoomCustomPropertyKey(RoomCustomPropertyKey::ROOM_ID)).value_or(-1);
}

void Manager::SetRoomCustomPropertiesFriendRoomData(Table& table, const FriendRoomData& data) {
    table.Set(GetRoomCustomPropertyKey(RoomCustomPropertyKey::FRIEND_GAME_PARAM), data.GetSerializeData());
}

// An entry that is missing, empty or unreadable gives no data at all, so callers never see a
// half-filled FriendRoomData.
std::optional<FriendRoomData> Manager::GetRoomCustomPropertiesFriendRoomData(const Table& table) {
    auto text = table.Text(GetRoomCustomPropertyKey(RoomCustomPropertyKey::FRIEND_GAME_PARAM));
    FriendRoomData data;
    if (!text || text->empty() || !data.SetDesirialize(*text)) return std::nullopt;
    return data;
}

// The list travels as one serialized text. The getter reads it back with the matching ReadValue,
// so the two have to change together.
void Manager::SetRoomCustomPropertiesPermitionUserId(Table& table, const std::vector<int32_t>& userIds) {
    table.Set(GetRoomCustomPropertyKey(RoomCustomPropertyKey::PERMISSION_USER_ID),
              Util::Serialize([&](ByteWriter& w) { WriteValue(w, userIds); }));
}

std::vector<int32_t> Manager::GetRoomCustomPropertiesPermissonUserId(const Table& table) {
    auto text = table.Text(GetRoomCustomPropertyKey(RoomCustomPropertyKey::PERMISSION_USER_ID));
    std::vector<int32_t> userIds;
    if (!text || text->empty()) return userIds;
    if (!Util::Desirialize(*text, [&](ByteReader& r) { ReadValue(r, userIds); })) {
        LogWarning("a room's list of invited users can't be read");
        // Drops what was read before the failure: the caller gets the full list or an empty one,
        // and an unreadable list looks the same as one without users.
        userIds.clear();
    }
    return userIds;
}

void Manager::SetRoomCuustomPropertiesGameStartState(Table& table, GameStartState state) {
    table.Set(GetRoomCustomPropertyKey(RoomCustomPropertyKey::GAME_START_STATE), static_cast<int32_t>(state));
}

Manager::GameStartState Manager::GetRoomCustomPropertiesGameStartState(const Table& table) {
    auto number = table.Number(GetRoomCustomPropertyKey(RoomCustomPropertyKey::GAME_START_STATE));
    // A missing entry counts as 0, and a number that matches no state becomes READY.
    return EnumFrom<GameStartState>(number.value_or(0)).value_or(GameStartState::READY);
}

// The lobby keys are taken from the table as it is now, so it has to be filled before this call;
// an entry added to it afterwards is not among them.
RealtimeRoomOptions Manager::CreateRoomOption(const Table& table, uint8_t maxPlayers) {
    return {.maxPlayers = maxPlayers,
            .properties = table,
            .lobbyKeys = CreateRoomCustomPropertiesForLobby(table)};
}

// Names every key in the table, with no selection: whatever is put into the room's table is also
// listed for the lobby.
std::vector<std::string> Manager::CreateRoomCustomPropertiesForLobby(const Table& table) {
    std::vector<std::string> keys;
    for (const auto& [key, value] : table) keys.push_back(key);
    return keys;
}

std::string Manager::GetPCPK(PlayerCustomPropertyKey key) { return ToText(static_cast<int32_t>(key)); }

// What a player brings along when joining. The id stored here is the one GetPlayerUserId reads
// back, and the state starts as NONE.
Manager::Table Manager::CreatePlayerCustomProperties(ConstantsType::GameMode) {
    const UserSaveData& user = UserSaveData::instance();
    Table table;
    table.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_ID), user.m_id());
    table.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_STATE), static_cast<int32_t>(PlayerState::NONE));
    table.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_QUESTION), user.GetQuestionData2PlayerPropertie());
    table.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_TWO_NAME), user.GetTwoNameData2PlayerPropertie());
    return table;
}

// The value passed in is also the default: it stays as it is when the table has no number for the
// key.
void Manager::GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key, int32_t& value) {
    value = table.Number(GetPCPK(key)).value_or(value);
}

void Manager::GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key, PlayerState& value) {
    // Keeps the caller's value in two cases: when the entry is missing and when its number is no
    // known PlayerState.
    if (auto number = table.Number(GetPCPK(key))) value = EnumFrom<PlayerState>(*number).value_or(value);
}

void Manager::GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key, std::string& value) {
    value = table.Text(GetPCPK(key)).value_or(value);
}

int32_t Manager::GetPlayerUserId(const RealtimePlayerPtr& player) {
    // Stays -1 when the player's properties carry no id, so callers can tell an unknown player by
    // it.
    int32_t userId = -1;
    GetPlayerCustomProperties(player, PlayerCustomPropertyKey::PLAYER_ID, userId);
    return userId;
}

}  // namespace game
