// Phones around one room server, in memory on a fast clock or over UDP on loopback.
#pragma once
#include <algorithm>
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "engine/net/RealtimeClient.h"
#include "engine/net/RealtimeMemory.h"
#include "engine/net/RealtimeUdp.h"
#include "services/room/RoomServer.h"

// Somebody who writes down what he is told.
class RoomPlayer : public engine::RealtimeListener {
public:
    RoomPlayer(int userId, engine::RealtimeDialer dialer, std::function<double()> clock)
        : client(std::move(dialer), std::move(clock)), m_userId(userId) {
        // The client calls back into this very object, so a player has to stay at one address. The
        // unique_ptr in RoomTable::players keeps it there when the vector grows.
        client.AddListener(*this);
        client.SetNickname("P" + std::to_string(userId));
    }

    void Connect(std::string lobby = "L", std::string version = "v") {
        m_lobby = std::move(lobby);
        client.Connect({.gameVersion = std::move(version), .userId = m_userId, .token = "token"});
    }
    // Events are compared as whole texts: "in" doesn't count "in 2:P2".
    int Count(const std::string& event) const { return static_cast<int>(std::ranges::count(events, event)); }
    bool Has(const std::string& event) const { return Count(event) > 0; }

    engine::RealtimeClient client;
    std::vector<std::string> events;
    std::map<std::string, engine::RealtimeRoomInfo> rooms;
    std::function<void(const std::string&)> onEvent;

private:
    void Note(std::string event) {
        // The event is in the list before onEvent runs, so a handler that asks Has or Count
        // already sees it.
        events.push_back(event);
        if (onEvent) onEvent(event);
    }
    static std::string Name(const engine::RealtimePlayerPtr& player) {
        return player ? std::to_string(player->number) + ":" + player->nickname : "nobody";
    }

    void OnConnected() override { Note("connected"); }
    void OnConnectedToMaster() override {
        Note("master server");
        client.JoinLobby(m_lobby);
    }
    void OnDisconnected(engine::RealtimeCause cause) override {
        rooms.clear();
        Note("disconnected " + std::to_string(static_cast<int>(cause)));
    }
    // The list arrives as changes: a named room is taken out and put back with its new data unless
    // it was removed, and rooms that aren't named stay as they were.
    void OnRoomListUpdate(const std::vector<engine::RealtimeRoomInfo>& changes) override {
        for (const engine::RealtimeRoomInfo& room : changes) {
            rooms.erase(room.name);
            if (!room.isRemoved) rooms[room.name] = room;
        }
        Note("room list");
    }
    void OnJoinedLobby() override { Note("lobby"); }
    void OnCreatedRoom() override { Note("created"); }
    void OnCreateRoomFailed(engine::RealtimeCode code) override { Note("create failed " + Text(code)); }
    void OnJoinedRoom() override { Note("joined"); }
    void OnJoinRoomFailed(engine::RealtimeCode code) override { Note("join failed " + Text(code)); }
    void OnJoinRandomFailed() override { Note("random failed"); }
    void OnLeftRoom() override { Note("left room"); }
    void OnPlayerEnteredRoom(const engine::RealtimePlayerPtr& player) override { Note("in " + Name(player)); }
    void OnPlayerLeftRoom(const engine::RealtimePlayerPtr& player) override {
        Note("out " + Name(player) + " master " + Name(client.Master()));
    }
    void OnMasterClientSwitched(const engine::RealtimePlayerPtr& master) override {
        Note("new master " + Name(master));
    }
    void OnRoomPropertiesUpdate(const engine::RealtimeProperties&) override { Note("room changed"); }
    // A text of up to 40 characters is written out, a longer one only as its size. "hi" on channel
    // 1 with key 7 from player 2, who is master, gives "call 1 7 hi from 2:P2 master"; 41
    // characters give "41 bytes" in place of the text.
    void OnRemoteCall(const engine::RealtimeCall& call) override {
        Note("call " + std::to_string(call.channel) + " " + std::to_string(call.key) + " " +
             (call.text.size() > 40 ? std::to_string(call.text.size()) + " bytes" : call.text) + " from " +
             Name(call.sender) + (call.isFromMaster ? " master" : ""));
    }
    static std::string Text(engine::RealtimeCode code) { return std::to_string(static_cast<int>(code)); }

    int m_userId;
    std::string m_lobby;
};

inline engine::RealtimeRoomOptions RoomFor(int players, engine::RealtimeProperties properties = {}) {
    engine::RealtimeRoomOptions options{.maxPlayers = players, .properties = std::move(properties)};
    // The loop reads options.properties, since the parameter has been moved from by now.
    for (const auto& [key, value] : options.properties) options.lobbyKeys.push_back(key);
    return options;
}

// Lets time pass for everybody at the table.
class RoomTable {
public:
    virtual ~RoomTable() = default;
    virtual void Step() = 0;
    virtual double Now() = 0;
    virtual RoomPlayer& Sit(int userId) = 0;
    virtual void Cut(int userId, bool cut) = 0;

    void Pass(double seconds) {
        for (double end = Now() + seconds; Now() < end;) Step();
    }
    // False when it hasn't come true in time.
    bool Until(const std::function<bool()>& condition, double limit = 15.0) {
        // The condition is asked before each step, so one that already holds costs no time. The
        // question after the loop catches what the last step brought about.
        for (double end = Now() + limit; Now() < end; Step())
            if (condition()) return true;
        return condition();
    }
    // Until's answer is dropped: after 15 seconds the player comes back even if he isn't in the
    // lobby, so a test that depends on it has to check.
    RoomPlayer& InLobby(int userId, const std::string& lobby = "L", const std::string& version = "v") {
        RoomPlayer& player = Sit(userId);
        player.Connect(lobby, version);
        Until([&] { return player.Has("lobby"); });
        return player;
    }
    // Players 1 to `count` in the room "den", which is the first one's.
    void Meet(int count, int places = 4) {
        for (int id = 1; id <= count; ++id) {
            engine::RealtimeClient& client = InLobby(id).client;
            id == 1 ? client.CreateRoom("den", RoomFor(places)) : client.JoinRoom("den");
            // The next player starts only when everybody at the table counts this many players, or
            // the wait runs out, which keeps the order of entry fixed. Somebody seated before Meet
            // is asked too, so it needs an empty table.
            Until([&] {
                return std::ranges::all_of(players, [&](auto& player) {
                    return static_cast<int>(player->client.Players().size()) == id;
                });
            });
        }
    }

    std::vector<std::unique_ptr<RoomPlayer>> players;
};

class MemoryTable : public RoomTable {
public:
    explicit MemoryTable(engine::RealtimeMemoryNet::Weather weather = {},
                         services::RoomServerOptions options = {})
        : net([this] { return m_now; }), server(std::move(options), net.OpenHost()) {
        net.SetWeather(weather);
    }
    // The list belongs to the base class, whose members are destroyed after m_now, net and server;
    // clearing it here makes the players go first.
    ~MemoryTable() override { players.clear(); }  // they look at the clock to the end
    // The clock moves first, so server and players work at the same moment, and the server has its
    // turn before the players. An onEvent handler mustn't seat anybody while Dispatch runs, as
    // that would grow the vector being walked.
    void Step() override {
        m_now += 1.0 / 60.0;
        server.Step(m_now);
        for (auto& player : players) player->client.Dispatch();
    }
    double Now() override { return m_now; }
    RoomPlayer& Sit(int userId) override {
        players.push_back(
            std::make_unique<RoomPlayer>(userId, net.Dial(std::to_string(userId)), [this] { return m_now; }));
        return *players.back();
    }
    void Cut(int userId, bool cut) override { net.Cut(std::to_string(userId), cut); }

private:
    // Members are built in this order: the clock before net, which reads it, and net before
    // server, which gets its host from it.
    double m_now = 100.0;

public:
    engine::RealtimeMemoryNet net;
    services::RoomServer server;
};

inline engine::RealtimeProperties Table(
    std::initializer_list<std::pair<std::string, engine::RealtimeValue>> entries) {
    engine::RealtimeProperties table;
    for (const auto& [key, value] : entries) table.Set(key, value);
    return table;
}
