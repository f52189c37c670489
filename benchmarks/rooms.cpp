// Fills rooms of four whose players each send 20 messages of 200 bytes a second, more and more of them, and
// compares how long messages take to the others with a plain echo over the same sockets.
//
//     rooms.players            most players at which 99 of 100 messages come within 5 ms of the echo
//     rooms.p99_over_echo_ms   by how much, at 2,000 players (or where it ended before)
#include <enet/enet.h>
#include <poll.h>
#include <sched.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "benchmarks/Measure.h"
#include "engine/net/RealtimeWire.h"
#include "services/room/RoomServer.h"

namespace wire = engine::wire;

static constexpr int PLAYERS_PER_SOCKET = 20;
static constexpr int FIRST = 1000;
static constexpr int STEP = 500;
static constexpr int AIM = 2000;
static constexpr int MOST = 12000;  // as many as there are places
static constexpr double LIMIT_MS = 5.0;
static constexpr double SETTLE = 0.5;  // seconds
static constexpr double MEASURE = 2.0;
// Twenty messages a second from each player.
static constexpr double INTERVAL = 0.05;
static constexpr std::size_t MESSAGE = 200;

static double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The time of sending travels in the text.
static std::string Stamp() {
    // The first eight bytes hold the time and the rest is filling. Sender and receiver live in one
    // process, so both read the same steady clock. The bytes are copied, as a string's text
    // needn't be aligned for a double.
    std::string text(MESSAGE, 'x');
    double now = Now();
    std::memcpy(text.data(), &now, sizeof now);
    return text;
}
static double AgeMs(std::string_view text) {
    double sent = 0.0;
    std::memcpy(&sent, text.data(), sizeof sent);
    return (Now() - sent) * 1000.0;
}

static void Send(ENetPeer* peer, std::string_view bytes) {
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
    // ENet owns the packet once it is accepted. If sending fails, it is still ours to destroy.
    if (enet_peer_send(peer, 0, packet) < 0) enet_packet_destroy(packet);
}

struct Times {
    std::vector<float> relayed;
    std::vector<float> echoed;
};

// One socket: its players' connections, and one to the echo.
class Crowd {
public:
    Crowd(int firstUser, std::uint16_t rooms, std::uint16_t echo) {
        m_host = enet_host_create(nullptr, PLAYERS_PER_SOCKET + 1, 2, 0, 0);
        ENetAddress address{};
        enet_address_set_host_ip(&address, "127.0.0.1");
        // The last connection, at index PLAYERS_PER_SOCKET, goes to the echo. IsEcho relies on its
        // being last.
        for (int i = 0; i <= PLAYERS_PER_SOCKET; ++i) {
            address.port = i < PLAYERS_PER_SOCKET ? rooms : echo;
            m_players.push_back({enet_host_connect(m_host, &address, 2, 0), firstUser + i});
        }
    }
    ~Crowd() {
        for (Player& player : m_players) enet_peer_disconnect_now(player.peer, 0);
        enet_host_destroy(m_host);
    }

    void Step(bool measures, Times& times) {
        ENetEvent event;
        while (enet_host_service(m_host, &event, 0) > 0) {
            // A fresh host gives out its peers in order, so that peer i belongs to player i. This
            // holds as long as the constructor connects and adds them in the same order.
            Player& player = m_players[event.peer - m_host->peers];
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                if (IsEcho(player)) player.plays = true;
                Send(player.peer, wire::Pack(wire::Hello{.gameVersion = "bench", .userId = player.user}));
                Send(player.peer, wire::Pack(wire::JoinLobby{.name = "bench"}));
            } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
                std::string_view bytes(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
                Hear(player, bytes, measures, times);
                enet_packet_destroy(event.packet);
            }
        }
        double now = Now();
        // Without traffic the crowd still gets a step after 20 ms at the latest, as ENet resends
        // only while it is serviced. A player who sends sooner brings the moment forward below.
        m_dueAt = now + 0.02;  // resends are looked at now and then
        for (Player& player : m_players) {
            if (!player.plays) continue;
            if (now < player.sendsAt) {
                m_dueAt = std::min(m_dueAt, player.sendsAt);
                continue;
            }
            // Everybody has a moment of his own.
            if (player.sendsAt == 0.0)
                player.sendsAt = now + INTERVAL * (player.user % 97) / 97.0;
            else
                player.sendsAt += INTERVAL;
            // The echo gets the bare text, as it sends back whatever comes. The room server needs
            // it wrapped in a call to the others.
            Send(player.peer, IsEcho(player) ? Stamp()
                                             : wire::Pack(wire::Call{.target = engine::RealtimeTarget::OTHERS,
                                                                     .text = Stamp()}));
        }
        // Sends what was just queued. Otherwise it would wait for the next step, and that would
        // count as delay.
        enet_host_flush(m_host);
    }

    int Socket() const { return m_host->socket; }
    bool IsDue() const { return Now() >= m_dueAt; }
    // The one taken off is the echo's connection, which counts as playing as soon as it stands.
    int Playing() const { return static_cast<int>(std::ranges::count(m_players, true, &Player::plays)) - 1; }

private:
    struct Player {
        ENetPeer* peer;
        int user;
        bool plays = false;
        double sendsAt = 0.0;
    };
    bool IsEcho(const Player& player) const { return &player == &m_players.back(); }

    // A player's way into a room: once in the lobby, the first of four creates the room and the
    // others join it, and being joined lets Step send for him. After that, calls from the others
    // are timed.
    void Hear(Player& player, std::string_view bytes, bool measures, Times& times) {
        if (IsEcho(player)) {
            if (measures) times.echoed.push_back(static_cast<float>(AgeMs(bytes)));
            return;
        }
        wire::Type type = wire::TypeOf(bytes);
        // Users 40 to 43 share "table 10", which user 40 creates.
        std::string room = "table " + std::to_string(player.user / 4);
        if (type == wire::Type::LOBBY_JOINED && player.user % 4 == 0) {
            Send(player.peer, wire::Pack(wire::CreateRoom{.name = room,
                                                          .options = {.maxPlayers = 4, .isVisible = false}}));
        } else if (type == wire::Type::LOBBY_JOINED || type == wire::Type::ROOM_FAILED) {
            // The others may ask before the room exists. The failure brings them back here, and
            // they ask again until it does.
            Send(player.peer, wire::Pack(wire::JoinRoom{.name = room}));
        } else if (type == wire::Type::ROOM_JOINED) {
            player.plays = true;
        } else if (type == wire::Type::CALLED && measures) {
            if (auto call = wire::Unpack<wire::Called>(bytes))
                times.relayed.push_back(static_cast<float>(AgeMs(call->text)));
        }
    }

    ENetHost* m_host;
    double m_dueAt = 0.0;
    std::vector<Player> m_players;
};

// Several crowds on one thread.
class Street {
public:
    // The thread starts here and uses the other members at once, so m_thread has to stay declared
    // last.
    Street() : m_thread([this] { Run(); }) {}
    ~Street() {
        m_stop = true;
        m_thread.join();
    }
    void Add(std::unique_ptr<Crowd> crowd) {
        std::lock_guard lock(m_mutex);
        m_crowds.push_back(std::move(crowd));
    }
    void Measure(bool measures) { m_measures = measures; }
    Times Take() {
        std::lock_guard lock(m_mutex);
        // Leaves empty lists behind, so that the next round starts from nothing.
        return std::exchange(m_times, {});
    }
    int Playing() {
        std::lock_guard lock(m_mutex);
        int sum = 0;
        for (auto& crowd : m_crowds) sum += crowd->Playing();
        return sum;
    }

private:
    void Run() {
        std::vector<pollfd> sockets;
        while (!m_stop) {
            {
                // The main thread adds crowds and reads them meanwhile, and an ENet host bears
                // only one thread at a time.
                std::lock_guard lock(m_mutex);
                sockets.resize(m_crowds.size());
                for (std::size_t i = 0; i < m_crowds.size(); ++i) {
                    // What the last poll reported still stands in `sockets`. A crowd just added
                    // has a zeroed entry, but its m_dueAt of 0 makes it due at once.
                    if (sockets[i].revents != 0 || m_crowds[i]->IsDue())
                        m_crowds[i]->Step(m_measures, m_times);
                    sockets[i] = {m_crowds[i]->Socket(), POLLIN, 0};
                }
            }
            // Outside the lock, so that Add, Take and Playing get their turn. The wait is at most
            // 1 ms, since a moment for sending doesn't wake the socket.
            poll(sockets.data(), sockets.size(), 1);
        }
    }
    std::mutex m_mutex;
    std::vector<std::unique_ptr<Crowd>> m_crowds;
    Times m_times;
    std::atomic<bool> m_measures = false;
    std::atomic<bool> m_stop = false;
    std::thread m_thread;
};

class Echo {
public:
    Echo() {
        ENetAddress address{};
        enet_address_set_host_ip(&address, "127.0.0.1");
        // The port is left at 0, so the system picks a free one, which is read back from the
        // socket below. There is room for one connection from each of 600 crowds, and one more.
        m_host = enet_host_create(&address, MOST / PLAYERS_PER_SOCKET + 1, 2, 0, 0);
        enet_socket_get_address(m_host->socket, &address);
        m_port = address.port;
        m_thread = std::thread([this] { Run(); });
    }
    ~Echo() {
        m_stop = true;
        m_thread.join();
        enet_host_destroy(m_host);
    }
    std::uint16_t Port() const { return m_port; }

private:
    void Run() {
        ENetEvent event;
        while (!m_stop) {
            // Waits at most 5 ms, so that m_stop is noticed soon even when nothing comes.
            if (enet_host_service(m_host, &event, 5) <= 0 || event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            // The received packet itself goes back, and sending hands it over to ENet again.
            if (enet_peer_send(event.peer, 0, event.packet) < 0) enet_packet_destroy(event.packet);
            enet_host_flush(m_host);
        }
    }
    ENetHost* m_host;
    std::uint16_t m_port;
    std::atomic<bool> m_stop = false;
    std::thread m_thread;
};

static double Percentile99(std::vector<float>& values) {
    // No messages count as endlessly late, not as perfect.
    if (values.empty()) return 1e9;
    auto at = values.begin() + static_cast<std::ptrdiff_t>(values.size() * 99 / 100);
    // Puts the wanted value in its place without sorting the rest, and so reorders the caller's
    // list. Of 200 values it is the one at index 198.
    std::nth_element(values.begin(), at, values.end());
    return *at;
}

BENCHMARK(rooms) {
    // Before other work of this machine, if allowed: it would be measured, too.
    sched_param priority{.sched_priority = 1};
    // This comes before the server, the echo and the streets start their threads, which inherit
    // it. If it is refused, the benchmark runs at the usual priority.
    sched_setscheduler(0, SCHED_RR, &priority);

    services::RoomServer server({.localOnly = true, .threads = 4, .maxUsers = MOST});
    if (!server.Start()) return 1;
    Echo echo;
    std::vector<std::unique_ptr<Street>> streets;
    for (int i = 0; i < 3; ++i) streets.push_back(std::make_unique<Street>());

    int best = 0;
    double overEcho = 0.0;
    int sockets = 0;
    for (int players = FIRST; players <= MOST; players += STEP) {
        // Crowds of earlier rounds stay connected, and only the missing ones are added: 50 sockets
        // for the first 1000 players, then 25 more a round, dealt out to the streets in turn.
        for (; sockets * PLAYERS_PER_SOCKET < players; ++sockets)
            streets[sockets % streets.size()]->Add(
                std::make_unique<Crowd>(sockets * PLAYERS_PER_SOCKET, server.Port(), echo.Port()));
        int playing = 0;
        // Gives everybody five seconds to get into a room. Whoever is missing then makes the round
        // fail below.
        for (double end = Now() + 5.0; Now() < end && playing < players;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            playing = 0;
            for (auto& street : streets) playing += street->Playing();
        }
        std::this_thread::sleep_for(std::chrono::duration<double>(SETTLE));
        for (auto& street : streets) street->Measure(true);
        std::this_thread::sleep_for(std::chrono::duration<double>(MEASURE));
        Times all;
        for (auto& street : streets) {
            // Switched off before the times are taken. Take waits for the street's lock, and later
            // steps see the flag off, so nothing is left over for the next round.
            street->Measure(false);
            Times times = street->Take();
            all.relayed.insert(all.relayed.end(), times.relayed.begin(), times.relayed.end());
            all.echoed.insert(all.echoed.end(), times.echoed.begin(), times.echoed.end());
        }
        // Each message reaches three others: 1000 players make 120,000 in two seconds.
        double expected = players * 3 * MEASURE / INTERVAL;
        double relayed = Percentile99(all.relayed), echoed = Percentile99(all.echoed);
        std::fprintf(stderr, "%d players, %d playing: %.0f%% of messages, relayed %.2f ms, echoed %.2f ms\n",
                     players, playing, 100.0 * static_cast<double>(all.relayed.size()) / expected, relayed,
                     echoed);
        // Keeps the value of the last round up to AIM, even if that round is the one that fails.
        if (players <= AIM) overEcho = relayed - echoed;
        // The count is checked as well, because messages that didn't arrive have no age and would
        // leave the percentile looking good.
        bool holds = playing == players && relayed - echoed <= LIMIT_MS &&
                     static_cast<double>(all.relayed.size()) > 0.95 * expected;
        if (!holds) break;
        best = players;
    }
    std::printf("rooms.players %d players\n", best);
    std::printf("rooms.p99_over_echo_ms %.2f ms\n", overEcho);
    // Ends the streets' threads and disconnects their players while the echo and the server still
    // run.
    streets.clear();
    return 0;
}
