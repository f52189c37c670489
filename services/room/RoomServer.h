// Serves the rooms in which phones play together.
//
//     RoomServer rooms({.port = 5055, .checkToken = ...});   // UDP, on threads of its own
//     if (!rooms.Start()) ...                                // the port is taken
//     ... rooms.Port() ...
//     rooms.Stop();                                          // also done by the destructor
//
// A test runs it step by step over any line instead:
//
//     RoomServer rooms({}, net.OpenHost());
//     rooms.Step(now);                                       // as often as phones step
//
// `checkToken` is called on the server's threads, one at a time, and must not take long. Without it everybody
// is let in.
#pragma once
#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/RealtimeLink.h"
#include "services/game/TokenCheck.h"
#include "services/room/HouseGuest.h"

namespace services {

struct RoomServerOptions {
    std::uint16_t port = 0;  // 0: any free one
    bool localOnly = false;  // phones on this machine only
    int threads = 1;         // that serve sockets; two thousand players need four
    int maxUsers = 4000;
    TokenCheck checkToken;
    std::vector<HouseGuest> guests;  // keep those company who wait alone
};

class RoomServer {
public:
    explicit RoomServer(RoomServerOptions options, std::unique_ptr<engine::RealtimeLinkHost> host = nullptr);
    ~RoomServer();

    bool Start();
    void Stop();
    std::uint16_t Port() const;
    int PhoneCount();  // in rooms, lobbies, or on their way there

    void Step(double now, double wait = 0.0);  // seconds on any clock; waits that long for the first message

private:
    void Handle(const std::vector<engine::RealtimeLinkEvent>& events, double now);

    RoomServerOptions m_options;
    std::unique_ptr<engine::RealtimeLinkHost> m_host;
    std::unique_ptr<class RoomHall> m_hall;
    std::mutex m_mutex;  // over the hall and what is sent, once started
    bool m_running = false;
    std::condition_variable m_stopping;
    std::thread m_thread;
};

}  // namespace services
