// Connects this phone to the service where rooms are, joins lobbies and rooms, gives the players of a room
// their seats, and drops the connection after too long a stay in the background.
//
// Each request is a routine that ends when its answer is there; the callback, which may be empty, gets the
// result first:
//
//     co_await RPCManager::instance().pcm->ConnectLobby("Rel_Online_", Bind(this, &Scene::OnLobby));
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/net/RealtimeClient.h"
#include "game/Game.h"
#include "game/core/ConstantsType.h"
#include "game/net/FriendRoomData.h"

namespace game {

class RealtimeConnectManager : public Component, public RealtimeListener {
public:
    ENUM(State, DISCONNECT = 0, REQUEST_CONNECT_LOBBY = 1, IN_LOBBY = 2, REQUEST_CONNECT_ROOM = 3,
         IN_ROOM = 4, REQUEST_LEAVE_ROOM = 5, REQUEST_DISCONNECT = 6);
    ENUM(ConnectResultType, SUCCESS = 0, ERROR_COMMON = 1, ERROR_MAX_CCU_REACHED = 2, RANDOM_JOIN_FAILED = 3,
         ERROR_DOES_NOT_EXIST = 4, ERROR_EXISTS_ROOM = 5, ERROR_ROOM_NUM_MAX = 6, ERROR_PCM_STATE = 7,
         ERROR_OTHER_VERSION = 8);
    ENUM(PlayerState, NONE = 0, PLAYER_1 = 1, PLAYER_2 = 2, PLAYER_3 = 3, PLAYER_4 = 4, PLAYER_5 = 5,
         PLAYER_6 = 6, PLAYER_7 = 7, PLAYER_8 = 8, PLAYER_9 = 9, PLAYER_10 = 10);
    static constexpr PlayerState PLAYER_MAX = PlayerState::PLAYER_10;
    using FriendRoomData = game::FriendRoomData;
    using OnResult = Action<ConnectResultType>;

    State state = State::DISCONNECT;
    std::string lobbyName;
    bool flgUpdateRoomList = false;  // the room list has changed; whoever shows it clears this

    // --- Requests. One that is started in the wrong state ends with ERROR_PCM_STATE, and `state` is then
    // DISCONNECT, whatever the connection does. ---

    Routine ConnectLobby(std::string lobby, OnResult callback);                  // from DISCONNECT
    Routine JoinRoom(std::string roomName, OnResult callback);                   // from IN_LOBBY, like the
    Routine JoinRoomRandom(RealtimeRoomOptions roomOptions, OnResult callback);  // next two
    Routine CreateRoom(std::string roomName, RealtimeRoomOptions roomOptions, OnResult callback);
    Routine DisconnectCoroutine(OnResult callback);  // leaves the room first
    void Disconnect();

    void ForceUpdate();  // gives seats to those who have none, now
    std::vector<RealtimeRoomInfo> RoomInfoList() const;
    RealtimePlayerPtr GetRealtimePlayerFromPlayerId(int32_t actorNumber) const;
    RealtimePlayerPtr GetRealtimePlayerFromUserId(int32_t userId) const;
    void SetScreenSleep(bool enabled);

    // --- What a room tells everybody in it and in its lobby ---

    ENUM(RoomCustomPropertyKey, ROOM_ID = 0, FRIEND_GAME_PARAM = 1, PERMISSION_USER_ID = 2,
         GAME_START_STATE = 3);
    ENUM(GameStartState, READY = 0, START = 1);
    using Table = RealtimeProperties;

    static std::string GetRoomCustomPropertyKey(RoomCustomPropertyKey key);
    static Table CreateRoomCustomProperties();
    static void SetRoomCustomPropertiesRoomId(Table& table);  // the game server's number of the room
    static int32_t GetRoomCustomProperetiesRoomId(const Table& table);
    static void SetRoomCustomPropertiesFriendRoomData(Table& table, const FriendRoomData& data);
    static std::optional<FriendRoomData> GetRoomCustomPropertiesFriendRoomData(const Table& table);
    static void SetRoomCustomPropertiesPermitionUserId(Table& table, const std::vector<int32_t>& userIds);
    static std::vector<int32_t> GetRoomCustomPropertiesPermissonUserId(const Table& table);
    static void SetRoomCuustomPropertiesGameStartState(Table& table, GameStartState state);
    static GameStartState GetRoomCustomPropertiesGameStartState(const Table& table);
    static RealtimeRoomOptions CreateRoomOption(const Table& table, uint8_t maxPlayers);
    static std::vector<std::string> CreateRoomCustomPropertiesForLobby(const Table& table);

    // --- What a player tells everybody in his room ---

    ENUM(PlayerCustomPropertyKey, PLAYER_ID = 0, PLAYER_STATE = 1, PLAYER_QUESTION = 2,
         PLAYER_GAMEMODE_RECORD = 3, PLAYER_TWO_NAME = 4);

    static std::string GetPCPK(PlayerCustomPropertyKey key);
    static Table CreatePlayerCustomProperties(ConstantsType::GameMode gameMode);
    // `value` stays as it is when the property is missing.
    static void GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key, int32_t& value);
    static void GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key,
                                          PlayerState& value);
    static void GetPlayerCustomProperties(const Table& table, PlayerCustomPropertyKey key,
                                          std::string& value);
    static void GetPlayerCustomProperties(const RealtimePlayerPtr& player, PlayerCustomPropertyKey key,
                                          auto& value) {
        if (player) GetPlayerCustomProperties(player->properties, key, value);
    }
    static int32_t GetPlayerUserId(const RealtimePlayerPtr& player);  // -1 when unknown

private:
    Routine EnterRoom(std::function<void()> request, OnResult callback);
    void Finish(ConnectResultType result);
    void UpdatePlayerState();

    void OnCreated() override;
    void OnLateFrame() override;
    void OnPaused() override;
    void OnResumed() override;

    void OnConnected() override;
    void OnConnectedToMaster() override;
    void OnJoinedLobby() override;
    void OnLeftLobby() override;
    void OnRoomListUpdate(const std::vector<RealtimeRoomInfo>& changes) override;
    void OnCreatedRoom() override;
    void OnCreateRoomFailed(RealtimeCode code) override;
    void OnJoinedRoom() override;
    void OnJoinRoomFailed(RealtimeCode code) override;
    void OnJoinRandomFailed() override;
    void OnLeftRoom() override;
    void OnPlayerEnteredRoom(const RealtimePlayerPtr& player) override;
    void OnMasterClientSwitched(const RealtimePlayerPtr& master) override;
    void OnDisconnected(RealtimeCause cause) override;

    OnResult onFinish;
    OnResult onDisconnect;
    bool m_flgUpdatePlayerState = false;
    OrderedMap<std::string, RealtimeRoomInfo> m_rooms;
    std::optional<double> m_swPause;  // when the app went to the background
};

}  // namespace game
