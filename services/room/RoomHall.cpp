/*
 * Keeps the users, lobbies and rooms of the realtime server in memory and passes messages between
 * the phones in a room. Events come in through Handle(), which has Read() pick the On() for the
 * message; what depends on time runs from Step(). Both set m_now, the clock for the rest, and
 * nothing here locks, so they must not run at the same time. A user is in a lobby or in a room,
 * not in both, and the first player of a room is its master. An On() that returns false costs the
 * user his connection.
 */
#include "services/room/RoomHall.h"

#include <algorithm>
#include <limits>
#include <random>

#include "engine/base/Bytes.h"
#include "engine/base/Digest.h"

namespace services {

using engine::RealtimeCause;
using engine::RealtimeCode;
using engine::RealtimeProperties;
using engine::RealtimeTarget;

static constexpr double LOOK_INTERVAL = 0.02;  // seconds between two looks at what is due
// Changes to a lobby's rooms are gathered for at least this long between two messages.
static constexpr double LIST_INTERVAL = 0.5;
static constexpr double HELLO_LIMIT = engine::REALTIME_SILENCE;  // a phone that loads is slow to say it
// Used twice: so long a phone waits for somebody else's room, and so long a phone that was told to
// make one counts as making it.
static constexpr double SEARCH_WAIT = 2.0;
// Phones wait for one after the other if they make no room, but give up themselves after ten seconds.
static constexpr int SEARCH_WAITS = 3;
// Of the one who counts down while all others wait; his phone pings every second.
static constexpr double MASTER_SILENCE = 4.0;
static constexpr double ALONE = 6.0;        // before a guest of the house comes
static constexpr double GUEST_STAYS = 8.0;  // after the room has closed: by then every phone knows who plays
static constexpr int CONNECTIONS_PER_USER = 2;  // the one that died and the one that returns
// So many players with so much to tell still fit into the message that welcomes the next one.
static constexpr int PLAYERS_MAX = 16;
// Sixteen players at this limit make 192 KiB.
static constexpr std::size_t PLAYER_BYTES = 12 * 1024;
// All settings, and 99 friends who may come. The lobby may get them twice a second.
static constexpr std::size_t ROOM_BYTES = 1280;
// Longer names of rooms and lobbies and longer game versions are turned down; nicknames are cut.
static constexpr std::size_t NAME_BYTES = 256;
static constexpr std::size_t KEYS_MAX = 32;
static constexpr std::size_t LIST_BYTES = 16 * 1024;  // of one part of a room list
static constexpr std::size_t BUFFER_BYTES = 256 * 1024;
static constexpr std::size_t BUFFER_CALLS = 64;

// The server sets this one itself; what a phone sends under this key is left out.
static constexpr std::string_view USER_ID = "0";
static constexpr std::string_view SEAT = "1";         // of a player
static constexpr std::string_view FRIEND_ROOM = "1";  // of a room: its settings
static constexpr std::string_view MAY_ENTER = "2";    // of a room: the only users who may come in

// Reckons the size without packing: an entry counts its key, its text or 4 for any other value,
// and 9 more. A number under the key "1" makes 1 + 4 + 9 = 14.
static std::size_t SizeOf(const RealtimeProperties& properties) {
    std::size_t size = 0;
    for (const auto& [key, value] : properties) {
        const auto* text = std::get_if<std::string>(&value);
        size += key.size() + (text ? text->size() : 4) + 9;
    }
    return size;
}

static bool Fits(const RealtimeProperties& properties, std::size_t bytes) {
    return properties.size() <= KEYS_MAX && SizeOf(properties) <= bytes;
}

// Rooms without a list are open to all.
static bool MayEnter(const Room& room, std::int32_t userId) {
    const engine::RealtimeValue* list = room.options.properties.Find(MAY_ENTER);
    if (!list) return true;
    const auto* text = std::get_if<std::string>(list);
    const std::optional<engine::Bytes> bytes = text ? engine::Base64Decode(*text) : std::nullopt;
    // A list that is no text or no Base64 admits nobody, unlike a missing one.
    if (!bytes) return false;
    engine::ByteReader reader(*bytes);
    // The list is a count and then that many ids of 32 bits; an empty one keeps everybody out.
    for (std::int32_t left = reader.Count(sizeof userId); left > 0; --left)
        if (reader.Int32() == userId) return true;
    return false;
}

// A budget that refills with time up to a ceiling. With most 10, perSecond 5 and left 2, one
// second later there are 7, and taking 3 leaves 4. The amount comes off even if there isn't
// enough, so overspending stays as a debt.
bool RoomBudget::Take(double amount, double passed) {
    left = std::min(most, left + passed * perSecond) - amount;
    return left >= 0.0;
}

RoomHall::RoomHall(engine::RealtimeLinkHost& host, int maxUsers, TokenCheck checkToken,
                   std::vector<HouseGuest> guests)
    : m_host(host), m_maxUsers(maxUsers), m_checkToken(std::move(checkToken)), m_guests(std::move(guests)) {}

RoomHall::~RoomHall() = default;

// Guests of the house have no connection. Leaving them out here lets the rest of the code treat
// them like other players.
void RoomHall::SendPacked(const RoomUser& user, std::string_view bytes, bool reliable) {
    if (!user.isOfTheHouse) m_host.Send(user.peer, bytes, reliable);
}

template <class Message>
void RoomHall::Send(const RoomUser& user, const Message& message, bool reliable) {
    SendPacked(user, wire::Pack(message), reliable);
}

template <class Message>
void RoomHall::SendAll(const Room& room, const RoomUser* except, const Message& message, bool reliable) {
    // Packed once, as all players get the same bytes.
    std::string bytes = wire::Pack(message);
    for (const RoomUser* player : room.players)
        if (player != except) SendPacked(*player, bytes, reliable);
}

// ---------------------------------------------------------------------------------------------------------
// Who is there

void RoomHall::Handle(const engine::RealtimeLinkEvent& event, double now) {
    using Type = engine::RealtimeLinkEvent::Type;
    m_now = now;
    // From here the user exists, but he counts and can do things only after his Hello.
    if (event.type == Type::OPENED) {
        auto user = std::make_unique<RoomUser>();
        user->peer = event.peer;
        user->openedAt = user->seenAt = now;
        m_users[event.peer] = std::move(user);
        return;
    }
    auto found = m_users.find(event.peer);
    // Somebody dismissed is already forgotten, so events still under way for his connection find
    // nobody.
    if (found == m_users.end()) return;
    if (event.type == Type::CLOSED) {
        Forget(*found->second);
    } else if (!Read(*found->second, event.data)) {
        Dismiss(*found->second, RealtimeCause::BROKE_THE_RULES);
    }
}

void RoomHall::Step(double now) {
    m_now = now;
    if (now - m_lookedAt < LOOK_INTERVAL) return;
    m_lookedAt = now;
    std::vector<RoomLobby*> lobbies;
    for (auto& [key, lobby] : m_lobbies) lobbies.push_back(lobby.get());
    for (RoomLobby* lobby : lobbies) {
        // The first change after a quiet time goes out at the next look; those that follow soon
        // after are gathered.
        if (!lobby->changed.empty() && now - lobby->toldAt >= LIST_INTERVAL) TellLobby(*lobby);
        if (!lobby->searchers.empty()) TryWaiting(*lobby);
    }
    // Collected first, because Dismiss() erases from m_users and would break a loop over it.
    std::vector<RoomUser*> strangers;
    for (auto& [peer, user] : m_users)
        if (!user->isWelcome && now - user->openedAt > HELLO_LIMIT) strangers.push_back(user.get());
    for (RoomUser* user : strangers) Dismiss(*user, RealtimeCause::BROKE_THE_RULES);
    if (!m_guests.empty()) KeepCompany();
}

// Whoever comes first can enter, and a count-down begins the match.
static bool IsForAll(const Room& room) {
    const engine::RealtimeRoomOptions& options = room.options;
    return options.isOpen && options.isVisible && !options.properties.Find(FRIEND_ROOM) &&
           !options.properties.Find(MAY_ENTER);
}

// Nobody should wait long for a master whose phone is off. In a match, players on bad lines have more time.
void RoomHall::WatchMaster(Room& room) {
    // The room must have at least one player.
    RoomUser& master = *room.players.front();
    // Guests of the house don't count as waiting: a master who sits with just a guest keeps the
    // longer limit.
    const bool isAwaited =
        IsForAll(room) && std::ranges::count(room.players, false, &RoomUser::isOfTheHouse) > 1;
    SetSilence(master, isAwaited ? MASTER_SILENCE : engine::REALTIME_SILENCE);
}

// Remembers the last value, so that the host hears of changes only and callers may repeat
// themselves.
void RoomHall::SetSilence(RoomUser& user, double seconds) {
    if (!user.isOfTheHouse && std::exchange(user.silence, seconds) != seconds)
        m_host.SetSilence(user.peer, seconds);
}

// Sends one guest to a player who has been alone in an open room for too long, and takes him away
// after the room has closed. A guest enters when one player sits there, so he is second, and
// LeaveRoom() removes him before he could become the first. His going therefore doesn't empty the
// room or disturb this loop.
void RoomHall::KeepCompany() {
    for (auto& [key, room] : m_rooms) {
        const engine::RealtimeRoomOptions& options = room->options;
        // Entering, leaving and a change of visibility start this time again.
        const double quiet = m_now - room->changedAt;
        auto guest = std::ranges::find(room->players, true, &RoomUser::isOfTheHouse);
        if (guest != room->players.end()) {
            if (!options.isVisible && quiet > GUEST_STAYS) Forget(**guest);
        } else if (IsForAll(*room) && room->players.size() == 1 && !room->IsFull() && quiet > ALONE) {
            // In turn: with three guests the rooms get 0, 1, 2, 0 and so on, and the same guest
            // may sit in several rooms.
            const HouseGuest& next = m_guests[m_guestsSent++ % m_guests.size()];
            auto user = std::make_unique<RoomUser>();
            user->peer = std::numeric_limits<std::uint64_t>::max() - m_guestsSent;  // no line has it
            user->isOfTheHouse = true;
            // Guests count among the welcome users, too, but no limit is checked for them here.
            Welcome(*user, key.first, next.userId);
            wire::Visitor visitor = next.visitor;
            // std::move() is a mere cast, so user->peer can still be read before the map takes the
            // user over.
            Enter(*(m_users[user->peer] = std::move(user)), *room, visitor, false);
        }
    }
}

// Frees the user, so callers must not touch him afterwards. The cause has to go out before the
// connection is closed.
void RoomHall::Dismiss(RoomUser& user, RealtimeCause cause) {
    Send(user, wire::Refused{.cause = cause});
    m_host.Close(user.peer);
    Forget(user);
}

void RoomHall::Forget(RoomUser& user) {
    // Room and lobby hold plain pointers to the user, so he must be out of both before the last
    // line frees him.
    LeaveRoom(user);
    LeaveLobby(user);
    if (user.isWelcome) {
        --m_welcome;
        // Connections of the same user share this key, so just the entry of this one may go.
        auto [first, last] = m_usersById.equal_range(user.userId);
        m_usersById.erase(
            std::find_if(first, last, [&](const auto& entry) { return entry.second == &user; }));
    }
    m_users.erase(user.peer);
}

bool RoomHall::Read(RoomUser& user, std::string_view bytes) {
    double passed = m_now - user.seenAt;
    user.seenAt = m_now;
    bool inBudget = user.bytes.Take(static_cast<double>(bytes.size()), passed);
    // With &= each budget is charged even if an earlier one has run out.
    inBudget &= user.messages.Take(1.0, passed);
    wire::Type type = wire::TypeOf(bytes);
    // Rests on the order of wire::Type: whatever stands between these two counts as a request.
    bool isRequest = type >= wire::Type::JOIN_LOBBY && type <= wire::Type::LEAVE_ROOM;
    // Other messages take 0, which still refills the budget for the time that passed.
    inBudget &= user.requests.Take(isRequest ? 1.0 : 0.0, passed);
    // Refuses a second Hello from a welcome user as well as anything but a Hello from a stranger.
    if (!inBudget || user.isWelcome == (type == wire::Type::HELLO)) return false;
    switch (type) {
        case wire::Type::HELLO: return Take<wire::Hello>(user, bytes);
        case wire::Type::JOIN_LOBBY: return Take<wire::JoinLobby>(user, bytes);
        case wire::Type::CREATE_ROOM: return Take<wire::CreateRoom>(user, bytes);
        case wire::Type::JOIN_ROOM: return Take<wire::JoinRoom>(user, bytes);
        case wire::Type::JOIN_RANDOM: return Take<wire::JoinRandom>(user, bytes);
        case wire::Type::LEAVE_ROOM: return Take<wire::LeaveRoom>(user, bytes);
        case wire::Type::CHANGE_ROOM: return Take<wire::ChangeRoom>(user, bytes);
        case wire::Type::CHANGE_PLAYER: return Take<wire::ChangePlayer>(user, bytes);
        case wire::Type::CALL: return Take<wire::Call>(user, bytes);
        case wire::Type::CLEAR_BUFFER: return Take<wire::ClearBuffer>(user, bytes);
        case wire::Type::STREAM: return Take<wire::Stream>(user, bytes);
        default: return false;
    }
}

template <class Message>
bool RoomHall::Take(RoomUser& user, std::string_view bytes) {
    // A message that can't be unpacked ends the connection like any other broken rule.
    std::optional<Message> message = wire::Unpack<Message>(bytes);
    return message && On(user, *message);
}

bool RoomHall::On(RoomUser& user, wire::Hello& hello) {
    if (hello.protocol != wire::PROTOCOL) {
        Dismiss(user, RealtimeCause::OTHER_PROTOCOL);
        // True although he was refused: he is already freed, and false would make Handle() dismiss
        // him a second time.
        return true;
    }
    if (hello.gameVersion.size() > NAME_BYTES || (m_checkToken && !m_checkToken(hello.userId, hello.token))) {
        Dismiss(user, RealtimeCause::NOT_WELCOME);
        return true;
    }
    // Comes before the check for a full server, so that the place of the dropped connection is
    // free for the new one.
    if (m_usersById.count(hello.userId) >= CONNECTIONS_PER_USER)
        Dismiss(*m_usersById.find(hello.userId)->second, RealtimeCause::LOST);  // the oldest
    if (m_welcome >= m_maxUsers) {
        Dismiss(user, RealtimeCause::TOO_MANY_USERS);
        return true;
    }
    Welcome(user, hello.gameVersion, hello.userId);
    Send(user, wire::Welcome{});
    return true;
}

// The count and the entry by id made here are undone in Forget(), which relies on isWelcome to
// know that they exist.
void RoomHall::Welcome(RoomUser& user, std::string gameVersion, std::int32_t userId) {
    ++m_welcome;
    user.isWelcome = true;
    user.gameVersion = std::move(gameVersion);
    user.userId = userId;
    m_usersById.emplace(userId, &user);
}

// ---------------------------------------------------------------------------------------------------------
// Lobbies

bool RoomHall::On(RoomUser& user, wire::JoinLobby& join) {
    if (join.name.size() > NAME_BYTES) return false;
    // A player in a room stays there; the request is passed over without an answer.
    if (user.room) return true;
    EnterLobby(user, join.name);
    return true;
}

void RoomHall::EnterLobby(RoomUser& user, const std::string& name) {
    LeaveLobby(user);
    // Makes an empty entry if there is none. The game version is part of the key, so phones with
    // different versions don't see each other's rooms.
    std::unique_ptr<RoomLobby>& lobby = m_lobbies[{user.gameVersion, name}];
    if (!lobby) {
        lobby = std::make_unique<RoomLobby>();
        lobby->gameVersion = user.gameVersion;
        lobby->name = name;
    }
    user.lobby = lobby.get();
    lobby->users.insert(&user);
    std::vector<engine::RealtimeRoomInfo> rooms;
    for (const Room* room : lobby->rooms)
        if (room->options.isVisible) rooms.push_back(Describe(*room));
    // Sends nothing if there are no rooms; the phone learns from LobbyJoined that the list is
    // complete.
    SendRooms({&user}, std::move(rooms));
    Send(user, wire::LobbyJoined{});
}

void RoomHall::LeaveLobby(RoomUser& user) {
    // Must come before the lobby is cleared, as EndSearch() takes the user off that lobby's
    // searchers.
    EndSearch(user);
    RoomLobby* lobby = std::exchange(user.lobby, nullptr);
    if (!lobby) return;
    lobby->users.erase(&user);
    DropIfEmpty(*lobby);
}

// May free the lobby, so the reference is not to be used after this call.
void RoomHall::DropIfEmpty(RoomLobby& lobby) {
    if (lobby.users.empty() && lobby.rooms.empty()) m_lobbies.erase({lobby.gameVersion, lobby.name});
}

engine::RealtimeRoomInfo RoomHall::Describe(const Room& room) const {
    engine::RealtimeRoomInfo info{.name = room.name,
                                  .playerCount = static_cast<std::int32_t>(room.players.size()),
                                  .maxPlayers = room.options.maxPlayers,
                                  .isOpen = room.options.isOpen,
                                  .isVisible = room.options.isVisible};
    // Only settings that the room names as lobby keys show in the list.
    for (const std::string& key : room.options.lobbyKeys)
        if (const engine::RealtimeValue* value = room.options.properties.Find(key))
            info.properties.Set(key, *value);
    return info;
}

void RoomHall::TellLobby(RoomLobby& lobby) {
    lobby.toldAt = m_now;
    std::vector<engine::RealtimeRoomInfo> rooms;
    for (const std::string& name : std::exchange(lobby.changed, {})) {
        auto room = m_rooms.find({lobby.gameVersion, name});
        // Names are unique for a game version, not for a lobby, so the name may by now belong to a
        // room elsewhere. For this lobby such a room is as good as removed, and so is a hidden
        // one.
        if (room != m_rooms.end() && room->second->lobby == &lobby && room->second->options.isVisible) {
            rooms.push_back(Describe(*room->second));
        } else {
            rooms.push_back({.name = name, .isRemoved = true});
        }
    }
    SendRooms(lobby.users, std::move(rooms));
}

// In parts, so that a long list holds up nothing else on a bad line.
void RoomHall::SendRooms(const std::set<RoomUser*>& users, std::vector<engine::RealtimeRoomInfo> rooms) {
    wire::RoomList part;
    std::size_t bytes = 0;
    for (engine::RealtimeRoomInfo& room : rooms) {
        bytes += SizeOf(room.properties) + room.name.size() + 32;
        part.rooms.push_back(std::move(room));
        // A part goes out when it reaches the limit or with the last room. Rooms of 6 KiB go three
        // at a time, since two make only 12 of the 16.
        if (bytes < LIST_BYTES && &room != &rooms.back()) continue;
        const std::string packed = wire::Pack(part);
        for (const RoomUser* user : users) SendPacked(*user, packed);
        part.rooms.clear();
        bytes = 0;
    }
}

// ---------------------------------------------------------------------------------------------------------
// Ways into a room

void RoomHall::Fail(const RoomUser& user, RealtimeCode code) { Send(user, wire::RoomFailed{.code = code}); }

bool RoomHall::On(RoomUser& user, wire::CreateRoom& create) {
    EndSearch(user);
    engine::RealtimeRoomOptions& options = create.options;
    // Having no lobby also covers a user who already sits in a room, because Enter() takes him out
    // of his lobby.
    if (!user.lobby || create.name.size() > NAME_BYTES || options.lobbyKeys.size() > KEYS_MAX ||
        !Fits(options.properties, ROOM_BYTES)) {
        Fail(user, RealtimeCode::REFUSED);
        return true;
    }
    auto existing = m_rooms.find({user.gameVersion, create.name});
    if (!create.name.empty() && existing != m_rooms.end()) {
        // Two phones that set up the same room again: the second is to look for the first one's.
        const engine::RealtimeValue* theirs = existing->second->options.properties.Find(FRIEND_ROOM);
        const engine::RealtimeValue* mine = options.properties.Find(FRIEND_ROOM);
        Fail(user, theirs && mine && *theirs == *mine ? RealtimeCode::REFUSED : RealtimeCode::EXISTS);
        return true;
    }
    std::random_device random;
    // An empty name gets a random one, drawn again while it is taken. A name that was given is
    // free at this point and stays.
    while (create.name.empty() || m_rooms.contains({user.gameVersion, create.name}))
        create.name = "room-" + std::to_string(random()) + "-" + std::to_string(random());
    auto room = std::make_unique<Room>();
    room->name = create.name;
    room->lobby = user.lobby;
    room->options = std::move(options);
    // A request for 0 places becomes 1, and one for 40 becomes 16.
    room->options.maxPlayers = std::clamp(room->options.maxPlayers, 1, PLAYERS_MAX);
    Room& made = *(m_rooms[{user.gameVersion, create.name}] = std::move(room));
    // Must happen before Enter(): the maker leaves the lobby there, and without a room an
    // otherwise empty lobby would be freed.
    made.lobby->rooms.push_back(&made);
    Enter(user, made, create.visitor, true);
    return true;
}

// Somebody who returns before his old connection has died takes its place.
bool RoomHall::DropGhost(const RoomUser& user, Room& room) {
    auto ghost = std::ranges::find(room.players, user.userId, &RoomUser::userId);
    if (ghost == room.players.end()) return false;
    // If the ghost was the only player, the room is freed with him. Callers must look it up again
    // after true.
    Dismiss(**ghost, RealtimeCause::LOST);
    return true;
}

bool RoomHall::On(RoomUser& user, wire::JoinRoom& join) {
    EndSearch(user);
    Key key{user.gameVersion, join.name};
    auto room = m_rooms.find(key);
    // Somebody already in this room would otherwise be found as his own ghost and be dismissed.
    if (!user.room && room != m_rooms.end() && DropGhost(user, *room->second)) room = m_rooms.find(key);
    if (user.room || !user.lobby) {
        Fail(user, RealtimeCode::REFUSED);
    } else if (room == m_rooms.end() || !MayEnter(*room->second, user.userId)) {
        Fail(user, RealtimeCode::MISSING);
    } else if (room->second->IsFull()) {
        Fail(user, RealtimeCode::FULL);
    } else if (!room->second->options.isOpen) {
        Fail(user, RealtimeCode::REFUSED);
    } else {
        Enter(user, *room->second, join.visitor, false);
    }
    return true;
}

bool RoomHall::On(RoomUser& user, wire::JoinRandom& join) {
    EndSearch(user);
    if (!user.lobby) {
        Fail(user, RealtimeCode::NO_MATCH);
        return true;
    }
    user.search = std::move(join);
    user.waits = 0;
    // He must be listed before the search, which may end at once and take him off again.
    user.lobby->searchers.push_back(&user);
    Search(user);
    return true;
}

Room* RoomHall::FindMatch(const RoomUser& user) {
    const wire::JoinRandom& join = *user.search;
    // Rooms are in the order they were made, so the oldest that fits fills up first.
    for (Room* room : user.lobby->rooms) {
        const engine::RealtimeRoomOptions& options = room->options;
        // His own dead connection may hold the last seat.
        const bool isFull = room->IsFull() && std::ranges::find(room->players, user.userId,
                                                                &RoomUser::userId) == room->players.end();
        // The size must be the same as asked for; a larger room doesn't do.
        if (!options.isOpen || !options.isVisible || isFull || options.maxPlayers != join.maxPlayers)
            continue;
        // Each expected setting must be there, be equal and be among the lobby keys. Without
        // expectations any settings fit.
        bool equal = std::ranges::all_of(join.expected, [&](const auto& entry) {
            const engine::RealtimeValue* value = options.properties.Find(entry.first);
            return value && *value == entry.second && std::ranges::count(options.lobbyKeys, entry.first) > 0;
        });
        if (equal && MayEnter(*room, user.userId)) return room;
    }
    return nullptr;
}

// Enters a room that fits. Without one the phone is told to make its own, unless somebody was told so a
// moment ago: then it waits for his, or two who start together would each sit alone.
void RoomHall::Search(RoomUser& user) {
    Room* room = FindMatch(user);
    // Dropping the ghost may have freed the room, so it is searched again.
    if (room && DropGhost(user, *room)) room = FindMatch(user);
    if (room) {
        // Taken out first, because Enter() ends the search and would destroy the visitor while
        // using him.
        wire::Visitor visitor = std::move(user.search->visitor);
        Enter(user, *room, visitor, false);
        return;
    }
    bool somebodyMakesOne = std::ranges::any_of(user.lobby->searchers, [&](const RoomUser* other) {
        return other != &user && !other->isWaiting && other->searchUntil > m_now &&
               other->search->maxPlayers == user.search->maxPlayers &&
               other->search->expected == user.search->expected;
    });
    // The counter moves only if somebody else makes a room: with 0, 1 and 2 he waits, and the
    // fourth time he is told to make his own.
    user.isWaiting = somebodyMakesOne && user.waits++ < SEARCH_WAITS;
    // For one who waits this ends the wait; for one who was told to make a room it ends the time
    // in which others wait for him.
    user.searchUntil = m_now + SEARCH_WAIT;
    if (!user.isWaiting) Fail(user, RealtimeCode::NO_MATCH);
}

void RoomHall::TryWaiting(RoomLobby& lobby) {
    // Goes over a copy, since Search() and EndSearch() take users off the list.
    for (RoomUser* user : std::vector(lobby.searchers)) {
        bool isOver = m_now >= user->searchUntil;
        if (user->isWaiting && (isOver || FindMatch(*user))) {
            Search(*user);
        } else if (isOver) {
            // He was told long ago that there is no match, so he is dropped from the list without
            // another message.
            EndSearch(*user);
        }
    }
}

void RoomHall::EndSearch(RoomUser& user) {
    if (!user.search) return;
    user.search.reset();
    user.isWaiting = false;
    std::erase(user.lobby->searchers, &user);
}

void RoomHall::Enter(RoomUser& user, Room& room, wire::Visitor& visitor, bool created) {
    user.room = &room;
    LeaveLobby(user);  // the room keeps the lobby alive
    // Numbers only go up, so one that belonged to a player who left isn't given out again in this
    // room.
    user.number = ++room.lastNumber;
    user.nickname = visitor.nickname.substr(0, NAME_BYTES);
    user.properties.Clear();
    user.properties.Set(USER_ID, user.userId);
    for (const auto& [key, value] : visitor.properties)
        if (key != USER_ID) user.properties.Set(key, value);
    // Too much to tell doesn't keep him out: he enters with nothing but his id.
    if (!Fits(user.properties, PLAYER_BYTES)) {
        user.properties.Clear();
        user.properties.Set(USER_ID, user.userId);
    }
    wire::Player player{user.number, user.nickname, user.properties};
    // Sent before he is on the list, so that only the others get it. He learns about himself from
    // RoomJoined.
    SendAll(room, nullptr, wire::PlayerEntered{.player = player});
    room.players.push_back(&user);
    room.changedAt = m_now;
    MarkChanged(room);
    WatchMaster(room);

    wire::RoomJoined joined{.created = created,
                            .name = room.name,
                            .options = room.options,
                            .myNumber = user.number,
                            .master = room.players.front()->number};
    for (const RoomUser* other : room.players)
        joined.players.push_back({other->number, other->nickname, other->properties});
    Send(user, joined);
    // After RoomJoined and in their old order, so that he knows the room and its players before
    // the calls made in it.
    for (const std::string& call : room.buffer) SendPacked(user, call);
}

// ---------------------------------------------------------------------------------------------------------
// In a room

bool RoomHall::On(RoomUser& user, wire::LeaveRoom&) {
    // Leaves him without a room and without a lobby, so he has to join a lobby before he can
    // search or create again.
    LeaveRoom(user);
    Send(user, wire::RoomLeft{});
    return true;
}

void RoomHall::LeaveRoom(RoomUser& user) {
    // Cleared at once, so that a second call, as from Forget() after a LeaveRoom message, does
    // nothing.
    Room* room = std::exchange(user.room, nullptr);
    if (!room) return;
    // A guest of the house can't lead a match.
    if (room->players.front() == &user && room->players.size() > 1 && room->players[1]->isOfTheHouse)
        Forget(*room->players[1]);
    std::erase(room->players, &user);
    // He may have been a master with the short limit, which must not follow him out of the room.
    SetSilence(user, engine::REALTIME_SILENCE);
    room->changedAt = m_now;
    MarkChanged(*room);
    if (!room->players.empty()) {
        WatchMaster(*room);
        // The next in order of entry is now the first and so the master, which this message tells
        // the others.
        SendAll(*room, nullptr,
                wire::PlayerLeft{.number = user.number, .master = room->players.front()->number});
        return;
    }
    RoomLobby& lobby = *room->lobby;
    // The lobby's pointer must go before the room is freed, and the lobby may go only after both,
    // once nothing holds it.
    lobby.rooms.remove(room);
    m_rooms.erase({lobby.gameVersion, room->name});
    DropIfEmpty(lobby);
}

bool RoomHall::On(RoomUser& user, wire::ChangeRoom& change) {
    Room* room = user.room;
    if (!room || room->players.front() != &user) return true;  // he was the master when he sent it, perhaps
    // Merged into a copy, so that a change that is too large leaves the room as it was.
    RealtimeProperties properties = room->options.properties;
    properties.Merge(change.changes);
    if (!Fits(properties, ROOM_BYTES)) return false;
    room->options.properties = std::move(properties);
    // The limited value goes back into the message, too, so that the others hear what really
    // holds.
    room->options.maxPlayers = change.maxPlayers = std::clamp(change.maxPlayers, 1, PLAYERS_MAX);
    // Other settings don't count as a change here: the time until a guest leaves runs from the
    // moment the room was hidden.
    if (room->options.isVisible != change.isVisible) room->changedAt = m_now;
    room->options.isOpen = change.isOpen;
    room->options.isVisible = change.isVisible;
    MarkChanged(*room);
    // The change may have closed or opened the room to all, which decides how long the master may
    // be silent.
    WatchMaster(*room);
    wire::RoomChanged changed;
    static_cast<wire::RoomSettings&>(changed) = change;
    SendAll(*room, &user, changed);
    return true;
}

bool RoomHall::On(RoomUser& user, wire::ChangePlayer& change) {
    Room* room = user.room;
    if (!room) return true;
    auto found = std::ranges::find(room->players, change.number, &RoomUser::number);
    // The player may have left while the message was on its way, so this is no broken rule.
    if (found == room->players.end()) return true;
    RoomUser& player = **found;
    bool isOwn = &player == &user;
    if (!isOwn && room->players.front() != &user) return true;
    wire::PlayerChanged changed;
    changed.number = player.number;
    // About himself a player may change all but his user id; the master may change only the seat
    // of others.
    for (const auto& [key, value] : change.changes)
        if (isOwn ? key != USER_ID : key == SEAT) changed.changes.Set(key, value);
    RealtimeProperties properties = player.properties;
    properties.Merge(changed.changes);
    if (!Fits(properties, PLAYER_BYTES)) return false;
    player.properties = std::move(properties);
    // Nobody else can rename him, but the message to the room carries the current name in any
    // case.
    if (isOwn) player.nickname = change.nickname.substr(0, NAME_BYTES);
    changed.nickname = player.nickname;
    // The sender hears it, too: two who change the same seat at once must end with the same one.
    SendAll(*room, nullptr, changed);
    return true;
}

bool RoomHall::On(RoomUser& user, wire::Call& call) {
    if (call.target < RealtimeTarget::ALL || call.target > RealtimeTarget::ALL_BUFFERED_VIA_SERVER)
        return false;
    Room* room = user.room;
    if (!room) return true;
    wire::Called called{
        .sender = user.number, .channel = call.channel, .key = call.key, .text = std::move(call.text)};
    // Goes to the first player alone, even if he is the sender, and is not buffered.
    if (call.target == RealtimeTarget::MASTER_CLIENT) {
        Send(*room->players.front(), called);
        return true;
    }
    // For the other targets the sender gets nothing back from here.
    bool toSender = call.target == RealtimeTarget::ALL_VIA_SERVER ||
                    call.target == RealtimeTarget::ALL_BUFFERED_VIA_SERVER;
    SendAll(*room, toSender ? nullptr : &user, called);
    bool isBuffered = call.target == RealtimeTarget::ALL_BUFFERED ||
                      call.target == RealtimeTarget::OTHERS_BUFFERED ||
                      call.target == RealtimeTarget::ALL_BUFFERED_VIA_SERVER;
    std::size_t size = room->bufferBytes + called.text.size();
    // A call beyond either limit still reached those present; it just isn't kept for players who
    // enter later.
    if (isBuffered && size <= BUFFER_BYTES && room->buffer.size() < BUFFER_CALLS) {
        room->bufferBytes = size;
        room->buffer.push_back(wire::Pack(called));
    }
    return true;
}

bool RoomHall::On(RoomUser& user, wire::ClearBuffer&) {
    if (!user.room) return true;
    user.room->buffer.clear();
    // Must go back together with the calls, or an empty buffer would still count as full.
    user.room->bufferBytes = 0;
    return true;
}

bool RoomHall::On(RoomUser& user, wire::Stream& stream) {
    // Sent unreliably, so a part may get lost. A stream from anybody but the master is passed
    // over, as he may have been the master when he sent it.
    if (user.room && user.room->players.front() == &user) SendAll(*user.room, &user, stream, false);
    return true;
}

}  // namespace services
