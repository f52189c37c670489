/*
 * Runs the connection as a state machine over the realtime client. A request checks `state`,
 * stores its callback in onFinish, calls the client and sleeps until `state` changes; the listener
 * methods change it and call Finish with the result. A lost connection ends a pending request too,
 * through OnDisconnected. Apart from that, the room master hands out seats at the end of a frame,
 * and pausing and resuming measure the time in the background.
 */
#include "game/net/RealtimeConnectManager.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/master/ServerData.h"
#include "game/record/UserSaveData.h"

namespace game {

using ClientState = RealtimeClient::State;

void RealtimeConnectManager::OnCreated() { Realtime::instance().AddListener(*this); }

// ---------------------------------------------------------------------------------------------------------
// Requests

Routine RealtimeConnectManager::ConnectLobby(std::string lobby, OnResult callback) {
    // The wait lets OnDisconnected finish first: a connect started from its callback would
    // otherwise find the state not yet DISCONNECT and end in an error.
    co_await NextFrame();
    if (state != State::DISCONNECT) {
        state = State::DISCONNECT;
        callback(ConnectResultType::ERROR_PCM_STATE);
        co_return;
    }
    Realtime& client = Realtime::instance();
    if (!client.IsOffline() && client.GetState() != ClientState::DISCONNECTED) {
        // Left over from a request in the wrong state; it would never answer a new connection.
        state = State::REQUEST_DISCONNECT;
        client.Disconnect();
        co_await Until([] { return Realtime::instance().GetState() == ClientState::DISCONNECTED; });
    }
    m_rooms.Clear();
    lobbyName = std::move(lobby);
    state = State::REQUEST_CONNECT_LOBBY;
    // Stored only once the old connection is down, because OnDisconnected ends in Finish and would
    // hand its error to this callback.
    onFinish = std::move(callback);
    // Offline there is no service to answer, so the answer is given here. The state is then past
    // the request, and the wait at the end returns without delay.
    if (client.IsOffline()) {
        OnJoinedLobby();
    } else {
        // Never refused: nothing else connects.
        client.Connect({.gameVersion = std::string(Constants::REALTIME_CONNECT_VERSION),
                        .userId = UserSaveData::instance().m_id(),
                        .token = ServerData::instance().token});
    }
    co_await Until([this] { return state != State::REQUEST_CONNECT_LOBBY; });
}

Routine RealtimeConnectManager::JoinRoom(std::string roomName, OnResult callback) {
    // The name is captured by value because the routine can run on after this function has
    // returned.
    return EnterRoom([roomName] { Realtime::instance().JoinRoom(roomName); }, std::move(callback));
}

Routine RealtimeConnectManager::JoinRoomRandom(RealtimeRoomOptions roomOptions, OnResult callback) {
    return EnterRoom(
        [roomOptions] {
            // Only the properties and the player limit of the options choose the room. When no
            // room is found, OnJoinRandomFailed answers with RANDOM_JOIN_FAILED and the state is
            // IN_LOBBY again, so that CreateRoom can follow.
            Realtime::instance().JoinRandomRoom(roomOptions.properties, roomOptions.maxPlayers);
        },
        std::move(callback));
}

Routine RealtimeConnectManager::CreateRoom(std::string roomName, RealtimeRoomOptions roomOptions,
                                           OnResult callback) {
    return EnterRoom([roomName, roomOptions] { Realtime::instance().CreateRoom(roomName, roomOptions); },
                     std::move(callback));
}

Routine RealtimeConnectManager::EnterRoom(std::function<void()> request, OnResult callback) {
    if (state != State::IN_LOBBY) {
        state = State::DISCONNECT;
        callback(ConnectResultType::ERROR_PCM_STATE);
        co_return;
    }
    // State and callback are in place before the request goes out, so even an answer given inside
    // the call finds them.
    state = State::REQUEST_CONNECT_ROOM;
    onFinish = std::move(callback);
    request();
    co_await Until([this] { return state != State::REQUEST_CONNECT_ROOM; });
}

Routine RealtimeConnectManager::DisconnectCoroutine(OnResult callback) {
    Realtime& client = Realtime::instance();
    if (state == State::IN_ROOM && !client.IsOffline() && client.LeaveRoom()) {
        state = State::REQUEST_LEAVE_ROOM;
        // Online, leaving is over only when the lobby has been joined again, since OnLeftRoom does
        // nothing then. A connection lost meanwhile ends the wait as well, and the check below
        // counts that as success.
        co_await Until([this] { return state != State::REQUEST_LEAVE_ROOM; });
    }
    if (client.GetState() == ClientState::DISCONNECTED) {
        state = State::DISCONNECT;
        callback(ConnectResultType::SUCCESS);
        co_return;
    }
    state = State::REQUEST_DISCONNECT;
    // Added rather than assigned, so that a callback already waiting for the same disconnection is
    // kept; OnDisconnected calls them together.
    onDisconnect += callback;
    client.Disconnect();
    co_await Until([this] { return state != State::REQUEST_DISCONNECT; });
}

void RealtimeConnectManager::Disconnect() {
    Realtime& client = Realtime::instance();
    if (client.GetState() == ClientState::DISCONNECTED) {
        state = State::DISCONNECT;
        return;
    }
    if (state == State::IN_ROOM && client.IsOffline()) client.LeaveRoom();
    // Set after leaving the room, because offline OnLeftRoom puts the state to IN_LOBBY, and
    // OnDisconnected reports success only if it finds REQUEST_DISCONNECT.
    state = State::REQUEST_DISCONNECT;
    client.Disconnect();
}

// Answers a request once. Should OnCreatedRoom and OnJoinedRoom both come for one CreateRoom, the
// first takes the callback and the second calls an empty one, which does nothing.
void RealtimeConnectManager::Finish(ConnectResultType result) {
    // The callback may start the next request.
    OnResult callback = std::exchange(onFinish, nullptr);
    callback(result);
}

// ---------------------------------------------------------------------------------------------------------
// What the service says

void RealtimeConnectManager::OnConnected() { SetScreenSleep(false); }

void RealtimeConnectManager::OnConnectedToMaster() {
    // Second half of ConnectLobby: the service must be reached before a lobby can be joined, and
    // the request stays pending until OnJoinedLobby.
    if (!Realtime::instance().IsOffline()) Realtime::instance().JoinLobby(lobbyName);
}

void RealtimeConnectManager::OnJoinedLobby() {
    state = State::IN_LOBBY;
    Finish(ConnectResultType::SUCCESS);
}

void RealtimeConnectManager::OnLeftLobby() {
    m_rooms.Clear();
    flgUpdateRoomList = true;
}

void RealtimeConnectManager::OnRoomListUpdate(const std::vector<RealtimeRoomInfo>& changes) {
    // The service sends only what has changed, so the rooms not named here stay as they are.
    for (const RealtimeRoomInfo& room : changes) {
        if (room.isRemoved) {
            m_rooms.Erase(room.name);
        } else {
            m_rooms.Set(room.name, room);
        }
    }
    flgUpdateRoomList = true;
}

void RealtimeConnectManager::OnCreatedRoom() {
    state = State::IN_ROOM;
    Finish(ConnectResultType::SUCCESS);
}

void RealtimeConnectManager::OnCreateRoomFailed(RealtimeCode code) {
    // Back to the lobby, not to DISCONNECT: the connection still stands, and another room can be
    // tried without connecting again.
    state = State::IN_LOBBY;
    Finish(code == RealtimeCode::EXISTS ? ConnectResultType::ERROR_EXISTS_ROOM
                                        : ConnectResultType::ERROR_COMMON);
}

void RealtimeConnectManager::OnJoinedRoom() {
    Realtime& client = Realtime::instance();
    // The master takes seat 1 himself. The others have none until UpdatePlayerState on his phone
    // gives them one.
    if (client.IsMaster()) {
        Table seat;
        seat.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_STATE), static_cast<int32_t>(PlayerState::PLAYER_1));
        client.SetLocalProperties(seat);
    }
    state = State::IN_ROOM;
    Finish(ConnectResultType::SUCCESS);
}

void RealtimeConnectManager::OnJoinRoomFailed(RealtimeCode code) {
    state = State::IN_LOBBY;
    Finish(code == RealtimeCode::FULL      ? ConnectResultType::ERROR_ROOM_NUM_MAX
           : code == RealtimeCode::MISSING ? ConnectResultType::ERROR_DOES_NOT_EXIST
                                           : ConnectResultType::ERROR_COMMON);
}

void RealtimeConnectManager::OnJoinRandomFailed() {
    state = State::IN_LOBBY;
    Finish(ConnectResultType::RANDOM_JOIN_FAILED);
}

void RealtimeConnectManager::OnLeftRoom() {
    if (!Realtime::instance().IsOffline()) return;  // the lobby follows by itself
    state = State::IN_LOBBY;
    Finish(ConnectResultType::SUCCESS);
}

void RealtimeConnectManager::OnPlayerEnteredRoom(const RealtimePlayerPtr&) {
    // Only the master gives seats, or two phones could give the same one to different players. The
    // flag puts the work off to OnLateFrame, so several arrivals in one frame are seated together.
    if (Realtime::instance().IsMaster()) m_flgUpdatePlayerState = true;
}

// The old master may have gone before everybody had a seat.
void RealtimeConnectManager::OnMasterClientSwitched(const RealtimePlayerPtr&) {
    if (Realtime::instance().IsMaster()) m_flgUpdatePlayerState = true;
}

void RealtimeConnectManager::OnDisconnected(RealtimeCause cause) {
    // Read before the state is overwritten; it tells a requested end from a lost connection.
    bool wasAsked = state == State::REQUEST_DISCONNECT;
    OnResult callback = std::exchange(onDisconnect, nullptr);
    callback(wasAsked ? ConnectResultType::SUCCESS : ConnectResultType::ERROR_COMMON);
    SetScreenSleep(true);
    state = State::DISCONNECT;
    // A connect or room request still waiting gets the cause here. After a plain disconnection
    // onFinish is usually empty.
    Finish(cause == RealtimeCause::TOO_MANY_USERS   ? ConnectResultType::ERROR_MAX_CCU_REACHED
           : cause == RealtimeCause::OTHER_PROTOCOL ? ConnectResultType::ERROR_OTHER_VERSION
                                                    : ConnectResultType::ERROR_COMMON);
}

// ---------------------------------------------------------------------------------------------------------
// In the room

void RealtimeConnectManager::OnLateFrame() {
    if (m_flgUpdatePlayerState) UpdatePlayerState();
}

// Works at once on whichever phone calls it; the question who is master is asked only where the
// flag is set.
void RealtimeConnectManager::ForceUpdate() { UpdatePlayerState(); }

// Gives the lowest free seats to players without one, in the order of the player list. With seats
// 1 and 3 taken and two players standing, they get 2 and 4. Seats already held don't change, and
// whoever is left after seat 10 stays without.
void RealtimeConnectManager::UpdatePlayerState() {
    m_flgUpdatePlayerState = false;
    std::vector<int32_t> used;
    std::vector<RealtimePlayerPtr> standing;
    for (const RealtimePlayerPtr& player : Realtime::instance().Players()) {
        // Stays 0, which is NONE, when the player has no such property yet.
        int32_t seat = 0;
        GetPlayerCustomProperties(player, PlayerCustomPropertyKey::PLAYER_STATE, seat);
        if (seat != 0) {
            used.push_back(seat);
        } else {
            standing.push_back(player);
        }
    }
    auto next = standing.begin();
    for (int32_t seat = 1; seat <= static_cast<int32_t>(PLAYER_MAX) && next != standing.end(); ++seat) {
        if (std::ranges::count(used, seat) > 0) continue;
        Table table;
        table.Set(GetPCPK(PlayerCustomPropertyKey::PLAYER_STATE), seat);
        Realtime::instance().SetPlayerProperties((*next++)->number, table);
    }
}

std::vector<RealtimeRoomInfo> RealtimeConnectManager::RoomInfoList() const {
    std::vector<RealtimeRoomInfo> rooms;
    for (const auto& [name, room] : m_rooms) rooms.push_back(room);
    return rooms;
}

RealtimePlayerPtr RealtimeConnectManager::GetRealtimePlayerFromPlayerId(int32_t actorNumber) const {
    return Realtime::instance().FindPlayer(actorNumber);
}

RealtimePlayerPtr RealtimeConnectManager::GetRealtimePlayerFromUserId(int32_t userId) const {
    const auto& players = Realtime::instance().Players();
    // Null when nobody matches. Players whose user id is unknown count as -1, so a search for -1
    // can find one of them.
    auto found = std::ranges::find(players, userId, GetPlayerUserId);
    return found == players.end() ? nullptr : *found;
}

// ---------------------------------------------------------------------------------------------------------
// The device

void RealtimeConnectManager::SetScreenSleep(bool enabled) { Device::instance().KeepAwake(!enabled); }

void RealtimeConnectManager::OnPaused() {
    m_swPause = Time::Real();
    // The same limit serves twice: the client is told it before going to the background, and
    // OnResumed measures the absence against it.
    Realtime::instance().SetKeepAliveInBackground(ServerData::instance().realtimeKeepAliveInBackGround);
    Realtime::instance().EnterBackground();
}

void RealtimeConnectManager::OnResumed() {
    Realtime& client = Realtime::instance();
    client.LeaveBackground();
    // With a limit of 60, an absence of 75 disconnects and one of exactly 60 doesn't. A resume
    // without a pause before it counts as 0, and the reset keeps an old pause from being counted
    // twice.
    double away = m_swPause ? Time::Real() - *m_swPause : 0.0;
    m_swPause.reset();
    if (away > ServerData::instance().realtimeKeepAliveInBackGround && !client.IsOffline()) Disconnect();
}

}  // namespace game
