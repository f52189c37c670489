/*
 * Keeps one connection to the room server as a small state machine. Connecting, joining and
 * leaving check the state, note the request under way and send a message. Dispatch, which must be
 * called regularly, takes the link's events; RealtimeInbox turns the server's messages into
 * changes of state, room and players and tells the listeners. Dispatch also ends requests that
 * have waited too long and writes the master's stream. In offline mode there is no link: a room
 * with the local player alone stands in for the server, and the answers are queued with Later for
 * the next Dispatch.
 */
#include "engine/net/RealtimeClient.h"

#include <algorithm>
#include <exception>

#include "engine/kernel/Log.h"
#include "engine/net/RealtimeWire.h"

namespace engine {

static constexpr double REQUEST_LIMIT = 10.0;  // seconds
static constexpr double STREAM_INTERVAL = 0.1;
static constexpr std::string_view USER_ID = "0";  // the server's word
static constexpr std::string_view SEAT = "1";

using Type = RealtimeLinkEvent::Type;

// One listener's mistake costs neither the others nor the messages behind it.
static void Guard(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& error) {
        LogException(error.what());
    }
}

RealtimeListener::~RealtimeListener() {
    if (m_client) m_client->RemoveListener(*this);
}

RealtimeClient::RealtimeClient(RealtimeDialer dialer, std::function<double()> realTime, Gate gate)
    : m_dialer(std::move(dialer)),
      m_realTime(std::move(realTime)),
      m_gate(std::move(gate)),
      m_local(std::make_shared<RealtimePlayer>()) {
    m_local->isLocal = true;
}

RealtimeObserved::~RealtimeObserved() {
    if (m_client) m_client->StopObserving(*this);
}

// Clears the back pointers: a listener or component that outlives the client must not call into it
// from its own destructor.
RealtimeClient::~RealtimeClient() {
    for (RealtimeListener* listener : m_listeners) listener->m_client = nullptr;
    for (RealtimeObserved* component : m_observed) component->m_client = nullptr;
}

void RealtimeClient::AddListener(RealtimeListener& listener) {
    if (std::ranges::find(m_listeners, &listener) != m_listeners.end()) return;
    m_listeners.push_back(&listener);
    listener.m_client = this;
}

void RealtimeClient::RemoveListener(RealtimeListener& listener) {
    if (std::erase(m_listeners, &listener) > 0) listener.m_client = nullptr;
}

// Goes through a copy, as a listener may add or remove listeners while it is being told. One
// removed on the way, perhaps already destroyed, is no longer in m_listeners and is passed over;
// one added on the way misses this event.
void RealtimeClient::Tell(const std::function<void(RealtimeListener&)>& what) {
    for (RealtimeListener* listener : std::vector(m_listeners))
        if (std::ranges::find(m_listeners, listener) != m_listeners.end()) Guard([&] { what(*listener); });
}

// ---------------------------------------------------------------------------------------------------------
// Requests

template <class Message>
void RealtimeClient::Send(const Message& message, bool reliable) {
    if (!m_link) return;
    std::string bytes = wire::Pack(message);
    if (bytes.size() > REALTIME_MESSAGE_MAX) {
        LogWarning("a real-time message of " + std::to_string(bytes.size()) + " bytes is too long to send");
        return;
    }
    m_link->Send(std::move(bytes), reliable);
}

// One request runs at a time, and m_request is what its answer is matched with. The visitor data
// in a request to enter is as of now, so the record of later changes starts empty; On(RoomJoined)
// sends what has gathered in it.
void RealtimeClient::Begin(Request request) {
    m_request = request;
    m_requestedAt = m_realTime();
    m_changedOnTheWay.Clear();
}

// Only starts the connection: the link reports OPENED, Dispatch answers with Hello, and the
// server's Welcome makes the state CONNECTED. All of it falls under the one time limit that starts
// here.
bool RealtimeClient::Connect(RealtimeAccess access) {
    if (m_offline || m_state != State::DISCONNECTED) return false;
    m_access = std::move(access);
    m_state = State::CONNECTING;
    m_cause = RealtimeCause::LOST;
    Begin(Request::CONNECT);
    m_link = m_dialer();
    m_link->Open();
    return true;
}

bool RealtimeClient::JoinLobby(std::string name) {
    if (m_offline || m_state != State::CONNECTED || m_request != Request::NONE) return false;
    Begin(Request::LOBBY);
    m_arrivingRooms.clear();
    m_nextLobby = std::move(name);
    Send(wire::JoinLobby{.name = m_nextLobby});
    return true;
}

// Common to the three ways into a room. Online it needs a joined lobby and no request under way,
// else the matching failure is reported. That failure and the offline success both go through
// Later, so listeners hear of them in the next Dispatch and not from inside this call.
template <class Message>
void RealtimeClient::Enter(Request request, const Message& message) {
    if (m_offline) {
        if (request == Request::CREATE) Later([](RealtimeListener& to) { to.OnCreatedRoom(); });
        Later([](RealtimeListener& to) { to.OnJoinedRoom(); });
    } else if (m_state == State::CONNECTED && m_lobby && m_request == Request::NONE) {
        Begin(request);
        Send(message);
    } else if (request == Request::CREATE) {
        Later([](RealtimeListener& to) { to.OnCreateRoomFailed(RealtimeCode::REFUSED); });
    } else if (request == Request::JOIN) {
        Later([](RealtimeListener& to) { to.OnJoinRoomFailed(RealtimeCode::REFUSED); });
    } else {
        Later([](RealtimeListener& to) { to.OnJoinRandomFailed(); });
    }
}

void RealtimeClient::CreateRoom(std::string name, const RealtimeRoomOptions& options) {
    Enter(Request::CREATE, wire::CreateRoom{.name = std::move(name),
                                            .options = options,
                                            .visitor = {m_local->nickname, m_local->properties}});
}

void RealtimeClient::JoinRoom(std::string name) {
    Enter(Request::JOIN,
          wire::JoinRoom{.name = std::move(name), .visitor = {m_local->nickname, m_local->properties}});
}

void RealtimeClient::JoinRandomRoom(const RealtimeProperties& expected, int32_t maxPlayers) {
    Enter(Request::RANDOM, wire::JoinRandom{.maxPlayers = maxPlayers,
                                            .expected = expected,
                                            .visitor = {m_local->nickname, m_local->properties}});
}

bool RealtimeClient::LeaveRoom() {
    if (m_offline) {
        Later([](RealtimeListener& to) { to.OnLeftRoom(); });
        return true;
    }
    if (!IsPlaying()) return false;
    Begin(Request::LEAVE);
    Send(wire::LeaveRoom{});
    return true;
}

void RealtimeClient::Disconnect() {
    if (m_offline) {
        Later([](RealtimeListener& to) { to.OnDisconnected(RealtimeCause::ASKED); });
    } else {
        Break(RealtimeCause::ASKED);
    }
}

void RealtimeClient::SetOfflineMode(bool offline) {
    if (offline == m_offline) return;
    if (m_state != State::DISCONNECTED) {
        // Leaving offline mode isn't a lost connection, so only a real one is reported. The test
        // needs the old value of m_offline, which is why it is changed further down.
        if (!m_offline) Later([](RealtimeListener& to) { to.OnDisconnected(RealtimeCause::ASKED); });
        ForgetConnection();
    }
    m_offline = offline;
    if (offline) {
        // A room of one: the local player has number 1 and is the master, so code that looks at
        // the room, its players or its master finds them without a server.
        m_state = State::IN_ROOM;
        m_room = std::make_unique<RealtimeRoom>();
        m_local->number = m_master = 1;
        m_players = {m_local};
    }
}

// Only asks the link to close. Listeners hear of it from End, when the link's CLOSED event
// arrives; until then the state DISCONNECTING keeps Connect from starting anew and makes Dispatch
// skip messages. A second call changes nothing, so the first cause stands.
void RealtimeClient::Break(RealtimeCause cause) {
    if (m_state == State::DISCONNECTED || m_state == State::DISCONNECTING) return;
    m_cause = cause;
    m_state = State::DISCONNECTING;
    m_request = Request::NONE;
    m_link->Close();
}

void RealtimeClient::End() {
    if (m_cause != RealtimeCause::ASKED)
        LogWarning("the connection to the rooms is lost, cause " +
                   std::to_string(static_cast<int32_t>(m_cause)));
    // Forgets first and tells afterwards: the state is then DISCONNECTED, and a listener can call
    // Connect again from OnDisconnected.
    ForgetConnection();
    Tell([cause = m_cause](RealtimeListener& to) { to.OnDisconnected(cause); });
}

// ---------------------------------------------------------------------------------------------------------
// What the server says

struct RealtimeInbox {
    RealtimeClient& client;
    using Request = RealtimeClient::Request;
    using State = RealtimeClient::State;

    // False: not a message that the server sends, or a broken one.
    bool Handle(std::string_view bytes) {
        // The first type that unpacks ends the search. A message that On ignores because it
        // doesn't fit the state still counts as handled and causes no warning.
        return Try<wire::Welcome>(bytes) || Try<wire::Refused>(bytes) || Try<wire::RoomList>(bytes) ||
               Try<wire::LobbyJoined>(bytes) || Try<wire::RoomJoined>(bytes) ||
               Try<wire::RoomFailed>(bytes) || Try<wire::RoomLeft>(bytes) ||
               Try<wire::PlayerEntered>(bytes) || Try<wire::PlayerLeft>(bytes) ||
               Try<wire::RoomChanged>(bytes) || Try<wire::PlayerChanged>(bytes) || Try<wire::Called>(bytes) ||
               Try<wire::Stream>(bytes);
    }

    template <class Message>
    bool Try(std::string_view bytes) {
        std::optional<Message> message = wire::Unpack<Message>(bytes);
        if (message) On(*message);
        return message.has_value();
    }

    void On(wire::Welcome&) {
        if (client.m_state != State::CONNECTING) return;
        // State and request change before the listeners are told, so that JoinLobby already works
        // from inside OnConnected.
        client.m_state = State::CONNECTED;
        client.m_request = Request::NONE;
        client.Tell([](RealtimeListener& to) { to.OnConnected(); });
        client.Tell([](RealtimeListener& to) { to.OnConnectedToMaster(); });
    }

    void On(wire::Refused& refused) { client.Break(refused.cause); }

    void On(wire::RoomList& list) {
        if (client.m_request == Request::LOBBY) {
            client.m_requestedAt = client.m_realTime();  // a long list on a bad line is an answer, too
            std::ranges::move(list.rooms, std::back_inserter(client.m_arrivingRooms));
        } else if (client.m_state == State::CONNECTED) {
            Report(list.rooms);
        }
    }

    void On(wire::LobbyJoined&) {
        if (client.m_request != Request::LOBBY) return;
        client.m_request = Request::NONE;
        // A switch between lobbies: the old one's rooms are dropped without being reported as
        // removed. After a stay in a room m_lobby is empty, so this is passed over and
        // m_knownRooms serves the comparison below.
        if (client.m_lobby && *client.m_lobby != client.m_nextLobby) {
            client.m_knownRooms.clear();
            client.Tell([](RealtimeListener& to) { to.OnLeftLobby(); });
        }
        client.m_lobby = client.m_nextLobby;
        // Rooms that went while this phone was elsewhere are news, too.
        std::set<std::string> gone = client.m_knownRooms;
        std::vector<RealtimeRoomInfo> rooms = std::exchange(client.m_arrivingRooms, {});
        // With A and B known and B and C arriving, only A stays in gone; the report then holds B,
        // C and A, the last as removed.
        for (const RealtimeRoomInfo& room : rooms) gone.erase(room.name);
        for (const std::string& name : gone) rooms.push_back({.name = name, .isRemoved = true});
        Report(rooms);
        client.Tell([](RealtimeListener& to) { to.OnJoinedLobby(); });
    }

    void Report(const std::vector<RealtimeRoomInfo>& rooms) {
        for (const RealtimeRoomInfo& room : rooms) {
            if (room.isRemoved) {
                client.m_knownRooms.erase(room.name);
            } else {
                client.m_knownRooms.insert(room.name);
            }
        }
        client.Tell([&](RealtimeListener& to) { to.OnRoomListUpdate(rooms); });
    }

    void On(wire::RoomJoined& joined) {
        if (client.m_state != State::CONNECTED) return;
        client.m_room = std::make_unique<RealtimeRoom>(
            RealtimeRoom{joined.name, joined.options.maxPlayers, joined.options.isOpen,
                         joined.options.isVisible, std::move(joined.options.properties)});
        client.m_master = joined.master;
        client.m_players.clear();
        // Add overwrites the local player with the server's version, which can be older than what
        // was set since the request. Name and changes are therefore copied first and set again
        // below, once m_room exists; without a room SetLocalProperties would change them only
        // here.
        const std::string nickname = client.m_local->nickname;
        const RealtimeProperties changes = client.m_changedOnTheWay;
        for (wire::Player& player : joined.players) Add(player, joined.myNumber);
        client.m_streamed.clear();
        client.m_request = Request::NONE;
        client.m_state = State::IN_ROOM;
        // What was set since the request was sent is news to the server.
        if (changes.size() > 0) client.SetLocalProperties(changes);
        if (nickname != client.m_local->nickname) client.SetNickname(nickname);
        if (joined.created) client.Tell([](RealtimeListener& to) { to.OnCreatedRoom(); });
        client.Tell([](RealtimeListener& to) { to.OnJoinedRoom(); });
    }

    // The local player keeps his one object from room to room, so pointers to him stay good and
    // m_local is itself the entry in m_players.
    std::shared_ptr<RealtimePlayer> Add(wire::Player& from, int32_t myNumber) {
        bool isLocal = from.number == myNumber;
        auto player = isLocal ? client.m_local : std::make_shared<RealtimePlayer>();
        player->number = from.number;
        player->nickname = std::move(from.nickname);
        player->properties = std::move(from.properties);
        client.m_players.push_back(player);
        return player;
    }

    void On(wire::RoomFailed& failed) {
        // The kind of request decides on the callback. It is taken out first, so that a listener
        // can try another room from inside that callback.
        Request request = std::exchange(client.m_request, Request::NONE);
        client.Tell([&](RealtimeListener& to) {
            if (request == Request::CREATE) to.OnCreateRoomFailed(failed.code);
            if (request == Request::JOIN) to.OnJoinRoomFailed(failed.code);
            if (request == Request::RANDOM) to.OnJoinRandomFailed();
        });
    }

    void On(wire::RoomLeft&) {
        if (client.m_state != State::IN_ROOM) return;
        client.m_state = State::CONNECTED;
        client.m_request = Request::NONE;
        client.ForgetRoom();
        // Enter asks for a lobby, so one has to be joined again before the next room. m_knownRooms
        // stays: On(LobbyJoined) finds out with it which rooms have gone meanwhile.
        client.m_lobby.reset();
        client.Tell([](RealtimeListener& to) { to.OnLeftRoom(); });
        client.Tell([](RealtimeListener& to) { to.OnConnectedToMaster(); });
    }

    void On(wire::PlayerEntered& entered) {
        if (!client.m_room) return;
        RealtimePlayerPtr player = Add(entered.player, client.m_local->number);
        client.m_streamed.clear();  // he has seen none of it
        client.Tell([&](RealtimeListener& to) { to.OnPlayerEnteredRoom(player); });
    }

    void On(wire::PlayerLeft& left) {
        RealtimePlayerPtr player = client.FindPlayer(left.number);
        if (!player || player->isLocal) return;
        std::erase(client.m_players, player);
        bool newMaster = std::exchange(client.m_master, left.master) != left.master;
        client.Tell([&](RealtimeListener& to) { to.OnPlayerLeftRoom(player); });
        if (newMaster && client.m_room)
            client.Tell([&](RealtimeListener& to) { to.OnMasterClientSwitched(client.Master()); });
    }

    void On(wire::RoomChanged& changed) {
        if (!client.m_room) return;
        client.m_room->maxPlayers = changed.maxPlayers;
        client.m_room->isOpen = changed.isOpen;
        client.m_room->isVisible = changed.isVisible;
        client.m_room->properties.Merge(changed.changes);
        client.Tell([&](RealtimeListener& to) { to.OnRoomPropertiesUpdate(changed.changes); });
    }

    void On(wire::PlayerChanged& changed) {
        auto player = client.FindMutable(changed.number);
        if (!player) return;
        if (player->isLocal) {
            // An echo, and older than what was set since; but somebody else may have given him another seat.
            if (const RealtimeValue* seat = changed.changes.Find(SEAT)) player->properties.Set(SEAT, *seat);
        } else {
            player->nickname = changed.nickname;
            player->properties.Merge(changed.changes);
        }
        client.Tell([&](RealtimeListener& to) { to.OnPlayerPropertiesUpdate(player, changed.changes); });
    }

    void On(wire::Called& called) {
        if (!client.m_room) return;
        // The sender is null if he is no longer in the list. Whether the master called is decided
        // by number, so it doesn't depend on finding him.
        RealtimeCall call{called.channel, called.key, std::move(called.text),
                          client.FindPlayer(called.sender), called.sender == client.m_master};
        client.Tell([&](RealtimeListener& to) { to.OnRemoteCall(call); });
    }

    void On(wire::Stream& stream) {
        if (!client.m_room || client.IsMaster()) return;
        for (wire::Stream::Part& part : stream.parts)
            for (RealtimeObserved* component : std::vector(client.m_observed)) {
                if (component->StreamName() != part.name) continue;
                RealtimeStream values;
                values.m_writing = false;
                values.m_values = std::move(part.values);
                Guard([&] { component->OnRealtimeStream(values); });
                // The values have been moved out of the part, so it can go to one component only:
                // the first with that name.
                break;
            }
    }
};

void RealtimeClient::Dispatch() {
    // Taken out as a whole before the calls: what a listener queues during them waits for the next
    // Dispatch, and the loop ends.
    for (auto& event : std::exchange(m_later, {})) Tell(event);
    std::vector<RealtimeLinkEvent> events = Receive();
    const RealtimeLink* link = m_link.get();
    for (const RealtimeLinkEvent& event : events) {
        if (m_link.get() != link) break;  // a listener has dropped it, for offline mode
        // End drops the link, and a listener may already have dialled a new one; the events left
        // over are the old link's and must not be taken for the new one's.
        if (event.type == Type::CLOSED) {
            End();
            break;
        }
        if (m_state == State::DISCONNECTING) continue;
        if (event.type == Type::OPENED) {
            Send(wire::Hello{
                .gameVersion = m_access.gameVersion, .userId = m_access.userId, .token = m_access.token});
        } else if (!RealtimeInbox{*this}.Handle(event.data)) {
            LogWarning("a real-time message that can't be read was dropped");
        }
    }
    // An answer that sets m_request back to NONE stops the clock. Without one the whole connection
    // is closed after 10 seconds, not just the request given up.
    if (m_request != Request::NONE && m_realTime() - m_requestedAt > REQUEST_LIMIT)
        Break(RealtimeCause::TIMED_OUT);
    WriteStream();
}

std::vector<RealtimeLinkEvent> RealtimeClient::Receive() {
    if (!m_link) return {};
    if (!m_gate) return m_link->Receive();
    // Events cross the gate as bytes, and what it returns is used rather than what the link gave,
    // so a replay can hand out recorded ones. Bytes that can't be read count as no events.
    const std::string bytes = m_gate([this] {
        const std::vector<RealtimeLinkEvent> events = m_link->Receive();
        return events.empty() ? std::string() : ToBytes(events);
    });
    return FromBytes<std::vector<RealtimeLinkEvent>>(bytes).value_or(std::vector<RealtimeLinkEvent>());
}

// ---------------------------------------------------------------------------------------------------------
// In the room

RealtimePlayerPtr RealtimeClient::FindPlayer(int32_t number) const { return FindMutable(number); }

RealtimeClient::MutablePlayer RealtimeClient::FindMutable(int32_t number) const {
    // The list holds pointers to const players. The objects themselves are made non-const, in Add
    // and in the constructor, so casting the const away is allowed here.
    for (const RealtimePlayerPtr& player : m_players)
        if (player->number == number) return std::const_pointer_cast<RealtimePlayer>(player);
    return nullptr;
}

void RealtimeClient::ForgetConnection() {
    m_link = nullptr;
    m_state = State::DISCONNECTED;
    m_request = Request::NONE;
    m_lobby.reset();
    m_knownRooms.clear();
    ForgetRoom();
}

void RealtimeClient::ForgetRoom() {
    m_room = nullptr;
    m_players.clear();
    m_master = 0;
    m_local->number = 0;
}

void RealtimeClient::SetNickname(std::string nickname) {
    m_local->nickname = std::move(nickname);
    // Changes no property, but the message that goes out carries the nickname.
    SetLocalProperties({});
}

void RealtimeClient::SetLocalProperties(const RealtimeProperties& changes) {
    // Changes made while a request to enter is under way are noted as well, since the request left
    // without them.
    if (!m_room || m_offline) {
        m_local->properties.Merge(changes);
        if (IsEntering()) m_changedOnTheWay.Merge(changes);
    } else {
        SetPlayerProperties(m_local->number, changes);
    }
}

void RealtimeClient::ClearLocalProperties() {
    if (!m_room || m_offline) m_local->properties.Clear();
}

void RealtimeClient::SetPlayerProperties(int32_t number, const RealtimeProperties& changes) {
    MutablePlayer player = FindMutable(number);
    if (!player || (!player->isLocal && !IsMaster())) return;
    RealtimeProperties allowed;
    // For the keys "0", "1" and "2": on himself the local player may set "1" and "2", offline also
    // "0"; the master may set only "1" on another. What isn't allowed is left out without a word.
    for (const auto& [key, value] : changes)
        if (player->isLocal ? key != USER_ID || m_offline : key == SEAT) allowed.Set(key, value);
    // Taken over at once, without waiting for the server; its echo is dealt with in
    // On(PlayerChanged).
    player->properties.Merge(allowed);
    if (!m_offline && IsPlaying()) {
        wire::ChangePlayer change;
        change.number = number;
        change.nickname = player->nickname;
        change.changes = std::move(allowed);
        Send(change);
    }
}

void RealtimeClient::SetRoomProperties(const RealtimeProperties& changes) { ChangeRoom(changes); }

void RealtimeClient::SetRoomVisible(bool visible) {
    if (!IsMaster()) return;
    m_room->isVisible = visible;
    ChangeRoom({});
}

void RealtimeClient::SetRoomMaxPlayers(int32_t maxPlayers) {
    if (!IsMaster()) return;
    m_room->maxPlayers = maxPlayers;
    ChangeRoom({});
}

void RealtimeClient::ChangeRoom(const RealtimeProperties& changes) {
    if (!IsMaster()) return;
    m_room->properties.Merge(changes);
    if (m_offline || !IsPlaying()) return;
    wire::ChangeRoom change;
    // The three settings go out whole each time, the properties only as changes. That is why
    // SetRoomVisible can call this with none.
    change.maxPlayers = m_room->maxPlayers;
    change.isOpen = m_room->isOpen;
    change.isVisible = m_room->isVisible;
    change.changes = changes;
    Send(change);
}

// Online, a call to ALL is sent and also runs here at once; one to the master runs here unsent if
// this is the master, and is only sent otherwise. Offline nothing is sent, and everything but a
// call to the others runs here.
void RealtimeClient::SendCall(RealtimeTarget target, int32_t channel, int32_t key, const std::string& text) {
    if (!m_offline && !IsPlaying()) return;
    bool toAll = target == RealtimeTarget::ALL || target == RealtimeTarget::ALL_BUFFERED;
    bool toMaster = target == RealtimeTarget::MASTER_CLIENT && IsMaster();
    bool toOthers = target == RealtimeTarget::OTHERS || target == RealtimeTarget::OTHERS_BUFFERED;
    if (!m_offline && !toMaster)
        Send(wire::Call{.target = target, .channel = channel, .key = key, .text = text});
    if (toAll || toMaster || (m_offline && !toOthers)) {
        RealtimeCall call{channel, key, text, m_offline ? nullptr : m_local, IsMaster()};
        Tell([&](RealtimeListener& to) { to.OnRemoteCall(call); });
    }
}

void RealtimeClient::ClearCallBuffer() {
    if (!m_offline && IsPlaying()) Send(wire::ClearBuffer{});
}

void RealtimeClient::Observe(RealtimeObserved& component) {
    if (std::ranges::find(m_observed, &component) != m_observed.end()) return;
    m_observed.push_back(&component);
    component.m_client = this;
}

void RealtimeClient::StopObserving(RealtimeObserved& component) {
    if (std::erase(m_observed, &component) > 0) component.m_client = nullptr;
}

void RealtimeClient::WriteStream() {
    if (m_offline || !IsPlaying() || !IsMaster() || m_players.size() < 2) return;
    if (m_realTime() - m_streamAt < STREAM_INTERVAL) return;
    m_streamAt = m_realTime();
    wire::Stream stream;
    for (RealtimeObserved* component : std::vector(m_observed)) {
        RealtimeStream values;
        Guard([&] { component->OnRealtimeStream(values); });
        std::string name(component->StreamName());
        // Holds what was last sent under this name, and equal values are left out. The map is
        // cleared when a player enters, so that the next write has everything for him.
        std::vector<float>& last = m_streamed[name];
        if (values.m_values.empty() || values.m_values == last) continue;
        last = values.m_values;
        stream.parts.push_back({std::move(name), std::move(values.m_values)});
    }
    if (!stream.parts.empty()) Send(stream, false);
}

void RealtimeClient::EnterBackground() {
    // Told only to the link that exists at this moment; Connect doesn't pass the value on to a
    // later one.
    if (m_link) m_link->KeepAliveFor(m_keepAlive);
}

void RealtimeClient::LeaveBackground() {
    if (m_link) m_link->KeepAliveFor(std::nullopt);
}

}  // namespace engine
