// Lobbies, rooms and players: the rules of the room server, without its threads and sockets.
#pragma once
#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/net/RealtimeLink.h"
#include "engine/net/RealtimeWire.h"
#include "services/game/TokenCheck.h"
#include "services/room/HouseGuest.h"

namespace services {

namespace wire = engine::wire;

struct RoomLobby;
struct Room;

// What a phone may use up: refilled steadily, full at first.
struct RoomBudget {
    double left;
    double perSecond;
    double most = left;
    bool Take(double amount, double passed);
};

struct RoomUser {
    std::uint64_t peer = 0;
    double openedAt = 0.0;
    double seenAt = 0.0;
    double silence = engine::REALTIME_SILENCE;  // after which his line ends
    RoomBudget bytes{2e6, 2.5e5};
    RoomBudget messages{2000, 400};
    RoomBudget requests{60, 10};  // for lobbies and rooms: these cost others something

    bool isWelcome = false;
    bool isOfTheHouse = false;  // nobody is behind him
    std::string gameVersion;
    std::int32_t userId = 0;
    RoomLobby* lobby = nullptr;
    Room* room = nullptr;
    int number = 0;
    std::string nickname;
    engine::RealtimeProperties properties;

    // The last random join, while it waits for an answer or others may wait for the room that it leads to.
    std::optional<wire::JoinRandom> search;
    bool isWaiting = false;
    int waits = 0;
    double searchUntil = 0.0;
};

struct Room {
    std::string name;
    RoomLobby* lobby = nullptr;
    engine::RealtimeRoomOptions options;
    std::vector<RoomUser*> players;  // ascending numbers; the first one is the master
    int lastNumber = 0;
    std::vector<std::string> buffer;  // packed calls for those who enter later
    std::size_t bufferBytes = 0;
    double changedAt = 0.0;  // players, or whether more may come

    bool IsFull() const { return static_cast<int>(players.size()) >= options.maxPlayers; }
};

// A lobby is there as long as somebody or some room is in it.
struct RoomLobby {
    std::string gameVersion;
    std::string name;
    std::set<RoomUser*> users;         // in the lobby itself, not in a room
    std::list<Room*> rooms;            // oldest first
    std::set<std::string> changed;     // rooms of which the users haven't heard yet
    std::vector<RoomUser*> searchers;  // in order of asking
    double toldAt = 0.0;
};

class RoomHall {
public:
    RoomHall(engine::RealtimeLinkHost& host, int maxUsers, TokenCheck checkToken,
             std::vector<HouseGuest> guests = {});
    ~RoomHall();

    void Handle(const engine::RealtimeLinkEvent& event, double now);
    void Step(double now);  // what is due by time
    int UserCount() const { return static_cast<int>(m_users.size()); }

private:
    using Key = std::pair<std::string, std::string>;  // game version and name

    void SendPacked(const RoomUser& user, std::string_view bytes, bool reliable = true);
    template <class Message>
    void Send(const RoomUser& user, const Message& message, bool reliable = true);
    template <class Message>
    void SendAll(const Room& room, const RoomUser* except, const Message& message, bool reliable = true);

    void Welcome(RoomUser& user, std::string gameVersion, std::int32_t userId);
    void WatchMaster(Room& room);
    void SetSilence(RoomUser& user, double seconds);
    void KeepCompany();                                 // sends guests to those who wait alone
    bool Read(RoomUser& user, std::string_view bytes);  // false: he breaks the rules
    template <class Message>
    bool Take(RoomUser& user, std::string_view bytes);
    void Dismiss(RoomUser& user, engine::RealtimeCause cause);  // `user` is gone afterwards
    void Forget(RoomUser& user);

    bool On(RoomUser& user, wire::Hello& hello);
    bool On(RoomUser& user, wire::JoinLobby& join);
    bool On(RoomUser& user, wire::CreateRoom& create);
    bool On(RoomUser& user, wire::JoinRoom& join);
    bool On(RoomUser& user, wire::JoinRandom& join);
    bool On(RoomUser& user, wire::LeaveRoom& leave);
    bool On(RoomUser& user, wire::ChangeRoom& change);
    bool On(RoomUser& user, wire::ChangePlayer& change);
    bool On(RoomUser& user, wire::Call& call);
    bool On(RoomUser& user, wire::ClearBuffer& clear);
    bool On(RoomUser& user, wire::Stream& stream);

    void EnterLobby(RoomUser& user, const std::string& name);
    void LeaveLobby(RoomUser& user);
    void EndSearch(RoomUser& user);
    void Enter(RoomUser& user, Room& room, wire::Visitor& visitor, bool created);
    void Fail(const RoomUser& user, engine::RealtimeCode code);
    bool DropGhost(const RoomUser& user, Room& room);  // true: there was one, and the room may be gone, too
    void LeaveRoom(RoomUser& user);
    void TellLobby(RoomLobby& lobby);
    void SendRooms(const std::set<RoomUser*>& users, std::vector<engine::RealtimeRoomInfo> rooms);
    void Search(RoomUser& user);
    void TryWaiting(RoomLobby& lobby);
    void DropIfEmpty(RoomLobby& lobby);
    Room* FindMatch(const RoomUser& user);
    engine::RealtimeRoomInfo Describe(const Room& room) const;
    void MarkChanged(const Room& room) { room.lobby->changed.insert(room.name); }

    engine::RealtimeLinkHost& m_host;
    int m_maxUsers;
    TokenCheck m_checkToken;
    std::vector<HouseGuest> m_guests;
    std::size_t m_guestsSent = 0;
    double m_now = 0.0;
    int m_welcome = 0;
    std::unordered_map<std::uint64_t, std::unique_ptr<RoomUser>> m_users;  // by peer
    std::multimap<std::int32_t, RoomUser*> m_usersById;
    std::map<Key, std::unique_ptr<RoomLobby>> m_lobbies;
    std::map<Key, std::unique_ptr<Room>> m_rooms;
    double m_lookedAt = 0.0;
};

}  // namespace services
