// A phone's way into rooms where phones play together in real time.
//
//     client.Connect({.host = "...", ...});   // OnConnected, OnConnectedToMaster
//     client.JoinLobby("Online");             // OnRoomListUpdate, OnJoinedLobby
//     client.CreateRoom("", options);         // OnCreatedRoom, OnJoinedRoom
//     client.SendCall(RealtimeTarget::ALL, channel, key, text);
//
// All listeners are called from Dispatch(), once a frame and in the server's order; what a call itself causes
// is reported by the next Dispatch(). Only the own copy of a remote call comes inside the call. Every request
// ends: with its result, or with OnDisconnected after ten seconds.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/RealtimeData.h"
#include "engine/net/RealtimeLink.h"

namespace engine {

class RealtimeClient;
struct RealtimeInbox;

// One player of the room. A leaver's record can still be read by whoever holds it.
struct RealtimePlayer {
    int32_t number = 0;  // 1, 2, 3 ... in order of entering; never used twice in a room
    bool isLocal = false;
    std::string nickname;
    RealtimeProperties properties;
};
using RealtimePlayerPtr = std::shared_ptr<const RealtimePlayer>;

struct RealtimeRoom {
    std::string name;
    int32_t maxPlayers = 0;
    bool isOpen = true;
    bool isVisible = true;
    RealtimeProperties properties;
};

struct RealtimeCall {
    int32_t channel = 0;
    int32_t key = 0;
    std::string text;
    RealtimePlayerPtr sender;   // null when he has left, and in offline mode
    bool isFromMaster = false;  // he was, when the message arrived
};

// Forgets itself when it is destroyed.
class RealtimeListener {
public:
    RealtimeListener() = default;
    RealtimeListener(const RealtimeListener&) = delete;
    RealtimeListener& operator=(const RealtimeListener&) = delete;
    virtual ~RealtimeListener();

    virtual void OnConnected() {}
    virtual void OnConnectedToMaster() {}  // also after leaving a room: the time to join a lobby
    virtual void OnDisconnected(RealtimeCause cause) {}
    virtual void OnJoinedLobby() {}
    virtual void OnLeftLobby() {}  // for another one
    virtual void OnRoomListUpdate(const std::vector<RealtimeRoomInfo>& changes) {}
    virtual void OnCreatedRoom() {}
    virtual void OnCreateRoomFailed(RealtimeCode code) {}
    virtual void OnJoinedRoom() {}
    virtual void OnJoinRoomFailed(RealtimeCode code) {}
    virtual void OnJoinRandomFailed() {}
    virtual void OnLeftRoom() {}
    virtual void OnPlayerEnteredRoom(const RealtimePlayerPtr& player) {}
    virtual void OnPlayerLeftRoom(const RealtimePlayerPtr& player) {}
    virtual void OnMasterClientSwitched(const RealtimePlayerPtr& master) {}
    virtual void OnRoomPropertiesUpdate(const RealtimeProperties& changes) {}
    virtual void OnPlayerPropertiesUpdate(const RealtimePlayerPtr& player,
                                          const RealtimeProperties& changes) {}
    virtual void OnRemoteCall(const RealtimeCall& call) {}

private:
    friend class RealtimeClient;
    RealtimeClient* m_client = nullptr;
};

// What an observed component writes on the master's phone and reads on the others'.
class RealtimeStream {
public:
    bool IsWriting() const { return m_writing; }
    void Write(float value) { m_values.push_back(value); }
    float Read() { return m_next < m_values.size() ? m_values[m_next++] : 0.0f; }

private:
    friend class RealtimeClient;
    friend struct RealtimeInbox;
    bool m_writing = true;
    std::vector<float> m_values;
    std::size_t m_next = 0;
};

// About ten times a second the master's components may write values; those that changed go to the same
// components of the others, unreliably. Writing nothing sends nothing.
class RealtimeObserved {
public:
    RealtimeObserved() = default;
    RealtimeObserved(const RealtimeObserved&) = delete;
    RealtimeObserved& operator=(const RealtimeObserved&) = delete;
    virtual ~RealtimeObserved();
    virtual std::string_view StreamName() const = 0;  // the same on every phone
    virtual void OnRealtimeStream(RealtimeStream& stream) = 0;

private:
    friend class RealtimeClient;
    RealtimeClient* m_client = nullptr;
};

struct RealtimeAccess {
    std::string gameVersion;  // only equal ones meet
    int32_t userId = 0;
    std::string token;
};

class RealtimeClient {
public:
    enum class State { DISCONNECTED, CONNECTING, CONNECTED, IN_ROOM, DISCONNECTING };
    // What comes in passes through here, so that a journal can record and replay it.
    using Gate = std::function<std::string(const std::function<std::string()>& read)>;

    RealtimeClient(RealtimeDialer dialer, std::function<double()> realTime, Gate gate = {});
    ~RealtimeClient();

    void SetDialer(RealtimeDialer dialer) { m_dialer = std::move(dialer); }  // for the next connection
    void AddListener(RealtimeListener& listener);
    void RemoveListener(RealtimeListener& listener);
    void Dispatch();  // once a frame

    // False: this is not the state for it, nothing happens and nobody is called.
    bool Connect(RealtimeAccess access);  // only while disconnected
    bool JoinLobby(std::string name);     // only while connected and outside rooms
    bool LeaveRoom();                     // only in a room
    // These end in a room or in their failure callback.
    void CreateRoom(std::string name, const RealtimeRoomOptions& options);  // no name: a unique one
    void JoinRoom(std::string name);
    // Open and visible rooms of this lobby whose maximum and lobby-visible properties are these; oldest
    // first.
    void JoinRandomRoom(const RealtimeProperties& expected, int32_t maxPlayers);
    void Disconnect();  // OnDisconnected follows, unless there is nothing to end

    // No traffic; this phone is alone in a room and its master. Switching it on drops a live connection.
    void SetOfflineMode(bool offline);
    bool IsOffline() const { return m_offline; }

    State GetState() const { return m_state; }
    bool IsConnected() const { return m_offline || m_state == State::CONNECTED || m_state == State::IN_ROOM; }
    bool IsInRoom() const { return m_room != nullptr; }
    bool IsMaster() const { return m_room && m_master == m_local->number; }
    const std::optional<std::string>& Lobby() const { return m_lobby; }          // stays while in a room
    const RealtimeRoom* Room() const { return m_room.get(); }                    // null outside
    const std::vector<RealtimePlayerPtr>& Players() const { return m_players; }  // of the room, ascending
    RealtimePlayerPtr FindPlayer(int32_t number) const;                          // null when there is none
    RealtimePlayerPtr LocalPlayer() const { return m_local; }
    RealtimePlayerPtr Master() const { return FindPlayer(m_master); }

    // Merged key by key. Outside a room the own ones are kept and travel with the next way in.
    void SetNickname(std::string nickname);
    void SetLocalProperties(const RealtimeProperties& changes);
    void ClearLocalProperties();  // outside rooms
    // The master may set the seat ("1") of others; of other keys they hear nothing.
    void SetPlayerProperties(int32_t number, const RealtimeProperties& changes);
    // The master's right.
    void SetRoomProperties(const RealtimeProperties& changes);
    void SetRoomVisible(bool visible);
    void SetRoomMaxPlayers(int32_t maxPlayers);

    // Reliable and in order. Outside a room the message is lost silently.
    void SendCall(RealtimeTarget target, int32_t channel, int32_t key, const std::string& text);
    void ClearCallBuffer();
    void Observe(RealtimeObserved& component);
    void StopObserving(RealtimeObserved& component);

    // While the app is in the background the line keeps itself alive for this long.
    void SetKeepAliveInBackground(double seconds) { m_keepAlive = seconds; }
    double KeepAliveInBackground() const { return m_keepAlive; }
    void EnterBackground();
    void LeaveBackground();

private:
    using MutablePlayer = std::shared_ptr<RealtimePlayer>;
    enum class Request { NONE, CONNECT, LOBBY, CREATE, JOIN, RANDOM, LEAVE };

    friend struct RealtimeInbox;  // what each message from the server does

    template <class Message>
    void Send(const Message& message, bool reliable = true);
    template <class Message>
    void Enter(Request request, const Message& message);
    void Begin(Request request);
    void Tell(const std::function<void(RealtimeListener&)>& what);
    void Later(std::function<void(RealtimeListener&)> what) { m_later.push_back(std::move(what)); }
    std::vector<RealtimeLinkEvent> Receive();
    void Break(RealtimeCause cause);  // ends the line for a reason of our own
    void End();                       // the line is gone
    void ForgetConnection();
    void ForgetRoom();
    void ChangeRoom(const RealtimeProperties& changes);
    void WriteStream();
    MutablePlayer FindMutable(int32_t number) const;
    bool IsEntering() const {
        return m_request == Request::CREATE || m_request == Request::JOIN || m_request == Request::RANDOM;
    }
    bool IsPlaying() const { return m_state == State::IN_ROOM && m_request == Request::NONE; }

    RealtimeDialer m_dialer;
    std::function<double()> m_realTime;
    Gate m_gate;
    std::vector<RealtimeListener*> m_listeners;
    std::vector<std::function<void(RealtimeListener&)>> m_later;

    std::unique_ptr<RealtimeLink> m_link;
    State m_state = State::DISCONNECTED;
    RealtimeCause m_cause = RealtimeCause::LOST;  // of the end to come
    RealtimeAccess m_access;
    Request m_request = Request::NONE;
    double m_requestedAt = 0.0;
    double m_keepAlive = 60.0;
    bool m_offline = false;

    std::optional<std::string> m_lobby;
    std::string m_nextLobby;
    std::vector<RealtimeRoomInfo> m_arrivingRooms;  // the full list comes in parts
    std::set<std::string> m_knownRooms;             // listeners were told of them

    RealtimeProperties m_changedOnTheWay;  // own ones, since the way into a room began
    std::unique_ptr<RealtimeRoom> m_room;
    std::vector<RealtimePlayerPtr> m_players;
    MutablePlayer m_local;
    int32_t m_master = 0;

    std::vector<RealtimeObserved*> m_observed;
    std::map<std::string, std::vector<float>> m_streamed;
    double m_streamAt = 0.0;
};

}  // namespace engine
