// Phones with a game server and a room server in the same process, on one clock:
//
//     ServedWorld served;
//     served.world.Do([&] { ... });              // phone 0 talks to served.server
//     served.line(0).SetConnected(false);        // until its network is gone
//     served.roomNet.Cut("0", true);             // or only its way to the rooms
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/net/HttpDirect.h"
#include "engine/net/RealtimeMemory.h"
#include "services/game/GameServer.h"
#include "services/room/RoomServer.h"
#include "tests/harness/World.h"

// "boot/top svflg=1": what is called, with the fields that are the call's own.
std::string Describe(const engine::HttpRequest& request);
// Advertisements come and go by themselves; tests that count calls leave them out.
bool IsAboutAds(const engine::HttpRequest& request);

class ServedWorld {
public:
    // The server keeps its database in `serverFolder`, or nowhere.
    explicit ServedWorld(engine::PhoneOptions options = {}, std::string serverFolder = {});

    int AddPhone(engine::PhoneOptions options = {});
    bool LogIn(int phone = 0);  // as the start of the game does
    // The same for any phone; `until` lets its time pass.
    static bool LogIn(engine::Phone& phone, const std::function<bool(const std::function<bool()>&)>& until);
    // After game::Begin(): the title has come to rest, and a tap leads on from it.
    bool WaitForTitle(int phone = 0);
    void TapTitle(int phone = 0);
    // As when a phone dies: nobody is told, and the rooms keep its place for a while.
    void Kill(int phone);
    void Restart(int phone);
    void CutRooms(int phone, bool cut);  // only its way to the rooms
    engine::HttpDirect& line(int phone = 0) { return *m_lines[static_cast<std::size_t>(phone)]; }

    // Changes or replaces what the server answers from now on.
    std::function<void(const engine::HttpRequest&, engine::HttpReply&)> onReply;
    std::vector<std::string> log;  // a line a call

    World world;
    services::GameServer server;
    engine::RealtimeMemoryNet roomNet;
    services::RoomServer rooms;

private:
    void Connect(int phone);
    std::string RoomLine(int phone) const;
    std::vector<std::shared_ptr<engine::HttpDirect>> m_lines;
    std::map<int, int> m_starts;
};
