/*
 * Runs lines over UDP with the ENet library, one thread for each socket. While a Pump runs, only
 * its own thread touches its ENet host; other threads queue orders under a mutex and wake it
 * through an eventfd, and events come back through the deliver callback. A phone has one pump with
 * one peer. A server has one or more pumps on the same port, and the number of a peer says which
 * pump and which slot it belongs to. The server's orders wait for Flush() to wake their pump or
 * for the end of its nap, whichever comes first.
 */
#include "engine/net/RealtimeUdp.h"

#include <enet/enet.h>
#include <enet/time.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine {

namespace {

constexpr int RELIABLE = 0;
constexpr int UNRELIABLE = 1;
constexpr int CHANNELS = 2;
constexpr uint32_t RESEND_MS = 500;  // a lost message is never sent again later than this (or 2 round trips)
constexpr uint32_t GREETING_MS = 5000;         // strangers who never finish it must not keep others out
constexpr uint32_t GOODBYE_MS = 1000;          // how long a line that closes waits for what is under way
constexpr uint32_t CARE_MS = 100;              // between two looks at all lines
constexpr std::size_t WAITING_MOST = 1 << 20;  // bytes for one phone
constexpr int NAP_MS = 10;                     // the longest wait for the socket: resends are due meanwhile

int64_t NowMs() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

// The number behind a host's name. Asking may take half a minute and can't be stopped, so it has a thread
// that nobody waits for.
class NameLookup {
public:
    explicit NameLookup(std::string name) {
        std::thread([name = std::move(name), answer = m_answer] {
            ENetAddress address{};
            const bool isKnown = enet_address_set_host(&address, name.c_str()) == 0;
            answer->host = address.host;
            // The state is stored after the host, so a reader that sees KNOWN through the atomic
            // also sees the number. The shared Answer outlives a NameLookup that is dropped while
            // the thread still asks.
            answer->state = isKnown ? State::KNOWN : State::UNKNOWN;
        }).detach();
    }
    bool IsDone() const { return m_answer->state != State::ASKING; }
    std::optional<enet_uint32> Host() const {
        return m_answer->state == State::KNOWN ? std::optional(m_answer->host) : std::nullopt;
    }

private:
    enum class State { ASKING, KNOWN, UNKNOWN };
    struct Answer {
        enet_uint32 host = 0;
        std::atomic<State> state = State::ASKING;
    };
    std::shared_ptr<Answer> m_answer = std::make_shared<Answer>();
};

// One socket with its thread. Everybody else leaves orders and is given events.
class Pump {
public:
    using Deliver = std::function<void(std::vector<RealtimeLinkEvent>)>;
    struct Order {
        enum class Type : uint8_t { CONNECT, SEND, CLOSE, SILENCE } type;
        bool reliable = true;
        uint16_t port = 0;
        uint64_t peer = 0;
        std::string data;  // the address of a CONNECT
        uint32_t silenceMs = 0;
    };

    enum class Kind { PHONE, SERVER };

    // `shard` tells pumps of one server apart in peer numbers.
    Pump(Kind kind, ENetHost* host, uint64_t shard, double silence, Deliver deliver)
        : m_kind(kind),
          m_host(host),
          m_shard(shard),
          m_silenceMs(static_cast<uint32_t>(silence * 1000)),
          m_deliver(std::move(deliver)),
          m_lines(host->peerCount),
          m_waiting(host->peerCount) {
        m_host->maximumPacketSize = REALTIME_MESSAGE_MAX;
        m_host->maximumWaitingData = 2 * REALTIME_MESSAGE_MAX;
        m_wake = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    }
    // The destructor joins the thread, so a pump that was made must also be started. UdpHost does
    // that only after its list of pumps is complete.
    void Start() {
        m_thread = std::thread([this] { Run(); });
    }

    ~Pump() {
        m_stop = true;
        Wake();
        m_thread.join();
        for (std::size_t i = 0; i < m_host->peerCount; ++i)
            if (m_host->peers[i].state != ENET_PEER_STATE_DISCONNECTED)
                enet_peer_disconnect_now(&m_host->peers[i], 0);
        // The thread has ended, so the host may be used from here. Destroying it frees packets
        // that still wait, and their callbacks write into m_waiting, which lives until after this
        // body.
        enet_host_destroy(m_host);
        close(m_wake);
    }

    // Only queues. A caller can add many orders and then call Wake() once; without that, a pump
    // that isn't quiet finds them after its nap.
    void Add(Order order) {
        std::lock_guard lock(m_mutex);
        m_orders.push_back(std::move(order));
    }

    void Wake() {
        if (std::this_thread::get_id() == m_thread.get_id()) return;  // looks for orders itself
        uint64_t one = 1;
        [[maybe_unused]] auto written = write(m_wake, &one, sizeof one);
    }

    void QuietFrom(int64_t ms) { m_quietFrom = ms; }

private:
    struct Line {
        uint64_t id = 0;                  // 0: nobody, or nobody any more
        int64_t closesAt = 0;             // when a goodbye, or a greeting, has taken long enough
        uint32_t silenceMs = UINT32_MAX;  // if less than for all
    };

    void Run() {
        int64_t careAt = 0;
        while (!m_stop) {
            // While quiet the socket is left alone entirely: no pings, no acknowledgements and no
            // orders, so the other end hears nothing. Only m_stop and a new m_quietFrom are
            // noticed, within about one nap.
            if (NowMs() >= m_quietFrom) {
                std::this_thread::sleep_for(std::chrono::milliseconds(NAP_MS));
                continue;
            }
            TakeOrders();
            if (m_lookup && m_lookup->IsDone()) Connect();
            bool fine = Serve();
            if (NowMs() >= careAt) {
                Care();
                careAt = NowMs() + CARE_MS;
            }
            if (!m_events.empty()) {
                m_deliver(std::exchange(m_events, {}));
                if (TakeOrders()) enet_host_flush(m_host);  // the answers to these events
            }
            if (!fine) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            pollfd waits[] = {{m_host->socket, POLLIN, 0}, {m_wake, POLLIN, 0}};
            poll(waits, 2, NAP_MS);
            uint64_t count = 0;
            // Reading sets the eventfd's counter back to zero. Otherwise poll() would return at
            // once in each round after the first Wake().
            if (waits[1].revents && read(m_wake, &count, sizeof count) < 0) continue;
        }
        // Last words, such as why somebody is sent away.
        TakeOrders();
        enet_host_flush(m_host);
    }

    bool TakeOrders() {
        std::vector<Order> orders;
        {
            std::lock_guard lock(m_mutex);
            orders.swap(m_orders);
        }
        for (Order& order : orders) {
            if (order.type == Order::Type::CONNECT) {
                m_lookup.emplace(order.data);
                m_asked = std::move(order);
                continue;
            }
            // While the name is being looked up there is no peer to disconnect, so the end is
            // reported here. The thread that asks runs on, and its answer is ignored.
            if (m_lookup && order.type == Order::Type::CLOSE) {
                m_lookup.reset();
                m_events.push_back({RealtimeLinkEvent::Type::CLOSED, order.peer, {}});
                continue;
            }
            ENetPeer* peer = Find(order.peer);
            if (!peer) continue;
            if (order.type == Order::Type::SEND) {
                ENetPacket* packet = enet_packet_create(
                    order.data.data(), order.data.size(),
                    order.reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT);
                // Counts the bytes from here until ENet frees the packet, which for a reliable one
                // is after its acknowledgement. The packet carries the counter's address, so
                // m_waiting must never be resized.
                std::size_t& waiting = m_waiting[peer - m_host->peers];
                waiting += order.data.size();
                packet->userData = &waiting;
                packet->freeCallback = [](ENetPacket* sent) {
                    *static_cast<std::size_t*>(sent->userData) -= sent->dataLength;
                };
                // ENet takes a packet only for a connected peer and up to maximumPacketSize, so a
                // message sent before OPENED is lost. A refused packet is still ours, and
                // destroying it runs the callback that takes its bytes off the count again.
                if (enet_peer_send(peer, order.reliable ? RELIABLE : UNRELIABLE, packet) < 0)
                    enet_packet_destroy(packet);
                // Four messages of 262144 bytes make exactly 1048576 and still pass; one byte more
                // ends the line. Disconnecting at once raises no event here, so End() reports it,
                // and later orders of the same batch no longer find the peer.
                if (m_kind == Kind::SERVER && waiting > WAITING_MOST) {
                    enet_peer_disconnect_now(peer, 0);
                    End(peer);
                }
            } else if (order.type == Order::Type::SILENCE) {
                LineOf(peer).silenceMs = order.silenceMs;
            } else if (LineOf(peer).closesAt == 0) {
                // The deadline is set only once, so a second CLOSE can't prolong the goodbye. The
                // id stays, and CLOSED is reported when ENet says that the peer is gone or when
                // Care() finds the time used up.
                enet_peer_disconnect_later(peer, 0);
                LineOf(peer).closesAt = NowMs() + GOODBYE_MS;
            }
        }
        return !orders.empty();
    }

    void Connect() {
        const std::optional<enet_uint32> host = m_lookup->Host();
        m_lookup.reset();
        ENetAddress address{host.value_or(0), m_asked.port};
        ENetPeer* peer = host ? enet_host_connect(m_host, &address, CHANNELS, 0) : nullptr;
        if (peer) {
            LineOf(peer) = {.id = m_asked.peer};
            Settle(peer);
        } else {
            m_events.push_back({RealtimeLinkEvent::Type::CLOSED, m_asked.peer, {}});
        }
    }

    bool Serve() {
        ENetEvent event;
        int result = 0;
        while ((result = enet_host_service(m_host, &event, 0)) > 0) {
            Line& line = LineOf(event.peer);
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                if (line.id == 0 && m_kind == Kind::PHONE) {
                    enet_peer_reset(event.peer);  // nobody calls a phone
                    continue;
                }
                if (line.id == 0) {
                    uint64_t index = event.peer - m_host->peers;
                    // The serial makes the number differ from those of earlier users of the slot,
                    // so late orders for them miss. The first phone of shard 2, in slot 5, gets
                    // 1048576 + 8192 + 5 = 1056773. The fresh Line also clears the deadline of the
                    // greeting.
                    line = {.id = ++m_serial << 20 | m_shard << 12 | index};
                }
                Settle(event.peer);
                event.peer->packetThrottleDeceleration = 0;  // unreliable messages are few; none is held back
                m_events.push_back({RealtimeLinkEvent::Type::OPENED, line.id, {}});
            } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
                // A received packet belongs to the receiver, so it is freed here once its bytes
                // are copied. A peer whose line End() has cleared may still deliver something;
                // that is dropped.
                std::string data(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
                enet_packet_destroy(event.packet);
                if (line.id != 0)
                    m_events.push_back({RealtimeLinkEvent::Type::MESSAGE, line.id, std::move(data)});
            } else {
                End(event.peer);
            }
        }
        return result == 0;
    }

    void Settle(ENetPeer* peer) {
        // A ping each second gives an idle line something to hear, so that lastReceiveTime grows
        // old only when nothing gets through.
        enet_peer_ping_interval(peer, 1000);
        // Silence is judged in Care(); this only ends peers that answer without ever taking what they are
        // sent.
        enet_peer_timeout(peer, 1, m_silenceMs * 2, m_silenceMs * 2);
    }

    // The library doubles the time to the next attempt without limit and judges silence only then.
    void Care() {
        // Milliseconds in 32 bits, which start again at 0 after about 49 days; the ENET_TIME
        // macros compare across that. It is the same steady clock as NowMs(), by the function at
        // the end of the file.
        uint32_t now = enet_time_get();
        for (std::size_t i = 0; i < m_host->peerCount; ++i) {
            ENetPeer* peer = &m_host->peers[i];
            if (peer->state == ENET_PEER_STATE_DISCONNECTED) {
                End(peer);  // one that closed before it was open says nothing itself
                continue;
            }
            // With a round trip of 100 ms a message is due again after 500 ms, with 400 ms after
            // 800. A timeout that ENet has doubled beyond that is cut back.
            uint32_t most = std::max(RESEND_MS, 2 * peer->roundTripTime);
            for (ENetListIterator at = enet_list_begin(&peer->sentReliableCommands);
                 at != enet_list_end(&peer->sentReliableCommands); at = enet_list_next(at)) {
                auto* command = reinterpret_cast<ENetOutgoingCommand*>(at);
                if (command->roundTripTimeout <= most) continue;
                command->roundTripTimeout = most;
                uint32_t due = command->sentTime + most;
                // ENet doesn't look at its resends before nextTimeout, so a shorter timeout takes
                // effect only when that is brought nearer too.
                if (ENET_TIME_LESS(due, peer->nextTimeout)) peer->nextTimeout = due;
            }
            // Only open lines are judged by silence; those still greeting or closing count as 0
            // and are ended by closesAt or by ENet.
            uint32_t silence = peer->state == ENET_PEER_STATE_CONNECTED && peer->lastReceiveTime != 0
                                   ? ENET_TIME_DIFFERENCE(now, peer->lastReceiveTime)
                                   : 0;
            bool silent = silence >= m_silenceMs;
            if (!silent && silence >= m_lines[i].silenceMs) {
                // End() comes first because it clears the whole Line: a closesAt set before it
                // would be lost. With the id at 0 and closesAt not 0, the peer isn't taken for a
                // stranger, and its later events are not reported.
                End(peer);
                enet_peer_disconnect(peer, 0);  // again and again, in case that it comes back
                m_lines[i].closesAt = NowMs() + m_silenceMs;
                continue;
            }
            int64_t& closesAt = m_lines[i].closesAt;
            // A slot in use with neither id nor deadline is taken for a stranger in the middle of
            // the handshake. His time starts when Care() first sees him, and Serve() clears it
            // when he is through.
            if (m_kind == Kind::SERVER && m_lines[i].id == 0 && closesAt == 0)
                closesAt = NowMs() + GREETING_MS;
            if (silent || (closesAt != 0 && NowMs() >= closesAt)) {
                enet_peer_disconnect_now(peer, 0);
                End(peer);
            }
        }
    }

    // May be called again for the same peer: the id is reported once and then cleared. m_waiting
    // is left alone, since packets that ENet still holds take their bytes off when they are freed.
    void End(ENetPeer* peer) {
        Line& line = LineOf(peer);
        if (line.id != 0) m_events.push_back({RealtimeLinkEvent::Type::CLOSED, line.id, {}});
        line = {};
    }

    Line& LineOf(ENetPeer* peer) { return m_lines[peer - m_host->peers]; }
    ENetPeer* Find(uint64_t id) {
        if (id == 0) return nullptr;
        // The low 12 bits are the slot, but the whole number must match, so that an old phone's
        // number doesn't reach whoever has the slot now.
        std::size_t index = id & 0xfff;
        return index < m_lines.size() && m_lines[index].id == id ? &m_host->peers[index] : nullptr;
    }

    Kind m_kind;
    ENetHost* m_host;
    uint64_t m_shard;
    uint32_t m_silenceMs;
    Deliver m_deliver;
    std::vector<Line> m_lines;
    std::vector<std::size_t> m_waiting;  // bytes that each line has yet to deliver
    std::vector<RealtimeLinkEvent> m_events;
    std::optional<NameLookup> m_lookup;
    Order m_asked{};  // the CONNECT that waits for it
    uint64_t m_serial = 0;
    std::mutex m_mutex;
    std::vector<Order> m_orders;
    std::atomic<bool> m_stop = false;
    std::atomic<int64_t> m_quietFrom = INT64_MAX;
    int m_wake = -1;
    std::thread m_thread;
};

// A phone's one line is peer 0 of its socket; its number there must not be 0, which means nobody.
constexpr uint64_t PHONE_LINE = uint64_t{1} << 20;

class UdpLink : public RealtimeLink {
public:
    UdpLink(std::string host, uint16_t port, double silence)
        : m_address(std::move(host)), m_port(port), m_silence(silence) {}

    void Open() override {
        ENetHost* host = enet_host_create(nullptr, 1, CHANNELS, 0, 0);
        if (!host) {
            m_events.push_back({RealtimeLinkEvent::Type::CLOSED, 0, {}});
            return;
        }
        m_pump = std::make_unique<Pump>(Pump::Kind::PHONE, host, 0, m_silence,
                                        [this](std::vector<RealtimeLinkEvent> events) {
                                            std::lock_guard lock(m_mutex);
                                            for (RealtimeLinkEvent& event : events) {
                                                event.peer = 0;
                                                m_events.push_back(std::move(event));
                                            }
                                        });
        m_pump->Start();
        Order({.type = Pump::Order::Type::CONNECT, .port = m_port, .peer = PHONE_LINE, .data = m_address});
    }

    void Send(std::string data, bool reliable) override {
        Order({.type = Pump::Order::Type::SEND,
               .reliable = reliable,
               .peer = PHONE_LINE,
               .data = std::move(data)});
    }

    void Close() override {
        // A quiet pump takes no orders, so its silence has to be lifted before the CLOSE can be
        // carried out.
        KeepAliveFor(std::nullopt);
        Order({.type = Pump::Order::Type::CLOSE, .peer = PHONE_LINE});
    }

    std::vector<RealtimeLinkEvent> Receive() override {
        std::lock_guard lock(m_mutex);
        return std::exchange(m_events, {});
    }

    void KeepAliveFor(std::optional<double> seconds) override {
        if (m_pump) m_pump->QuietFrom(seconds ? NowMs() + static_cast<int64_t>(*seconds * 1000) : INT64_MAX);
    }

private:
    void Order(Pump::Order order) {
        if (!m_pump) return;
        m_pump->Add(std::move(order));
        m_pump->Wake();
    }

    std::string m_address;
    uint16_t m_port;
    double m_silence;
    std::mutex m_mutex;
    std::vector<RealtimeLinkEvent> m_events;
    std::unique_ptr<Pump> m_pump;  // its thread uses the fields above
};

class UdpHost : public RealtimeLinkHost {
public:
    static std::unique_ptr<UdpHost> Make(const RealtimeUdpHostOptions& options) {
        ENetAddress address{options.localOnly ? htonl(INADDR_LOOPBACK) : ENET_HOST_ANY, options.port};
        int threads = std::clamp(options.threads, 1, 64);
        if (threads > 1 && options.port != 0) {
            // Sockets that share a port would also share it with another server, so ask for it alone first.
            ENetHost* probe = enet_host_create(&address, 1, 1, 0, 0);
            if (!probe) return nullptr;
            enet_host_destroy(probe);
        }
        std::vector<ENetHost*> hosts;
        for (int i = 0; i < threads; ++i) {
            ENetHost* host =
                enet_host_create(nullptr, std::clamp(options.peersPerThread, 1, 4095), CHANNELS, 0, 0);
            if (host) {
                // Added before it is bound, so that the clean-up below also destroys the one whose
                // bind failed.
                hosts.push_back(host);
                // One machine that only knocks must not keep all others out.
                if (!options.localOnly) host->duplicatePeers = host->peerCount * 3 / 4;
                int yes = 1;
                // Must be set before the bind, which is why the hosts are made without an address
                // and bound by hand.
                if (threads > 1) setsockopt(host->socket, SOL_SOCKET, SO_REUSEPORT, &yes, sizeof yes);
                int room = 4 * 1024 * 1024;
                setsockopt(host->socket, SOL_SOCKET, SO_RCVBUF, &room, sizeof room);
                setsockopt(host->socket, SOL_SOCKET, SO_SNDBUF, &room, sizeof room);
            }
            if (!host || enet_socket_bind(host->socket, &address) < 0 ||
                enet_socket_get_address(host->socket, &host->address) < 0) {
                for (ENetHost* made : hosts) enet_host_destroy(made);
                return nullptr;
            }
            // With port 0 the system chooses one for the first socket, and the others then bind to
            // the same.
            address.port = host->address.port;
        }
        return std::unique_ptr<UdpHost>(new UdpHost(hosts, options.silence));
    }

    uint16_t Port() const override { return m_port; }

    void Send(uint64_t peer, std::string_view data, bool reliable) override {
        Order(
            {.type = Pump::Order::Type::SEND, .reliable = reliable, .peer = peer, .data = std::string(data)});
    }

    void Close(uint64_t peer) override { Order({.type = Pump::Order::Type::CLOSE, .peer = peer}); }

    void SetSilence(uint64_t peer, double seconds) override {
        Order({.type = Pump::Order::Type::SILENCE,
               .peer = peer,
               .silenceMs = static_cast<uint32_t>(seconds * 1000)});
    }

    void Flush() override {
        for (std::size_t i = 0; i < m_pumps.size(); ++i)
            if (std::exchange(m_hasOrders[i], 0)) m_pumps[i]->Wake();
    }

    std::vector<RealtimeLinkEvent> Receive(double wait) override {
        std::unique_lock lock(m_mutex);
        m_arrived.wait_for(lock, std::chrono::duration<double>(wait), [this] { return !m_events.empty(); });
        return std::exchange(m_events, {});
    }

    void Serve(Handler handler) override {
        std::lock_guard lock(m_mutex);
        m_handler = std::move(handler);
        // The lock is held during this call, so pumps with newer events wait until the older ones
        // are handled. The handler must not call Receive() or Serve() here, as the mutex would be
        // taken twice.
        if (!m_events.empty()) m_handler(std::exchange(m_events, {}));  // phones that were faster
    }

private:
    UdpHost(const std::vector<ENetHost*>& hosts, double silence)
        : m_port(hosts.front()->address.port), m_hasOrders(hosts.size()) {
        auto deliver = [this](std::vector<RealtimeLinkEvent> events) { Deliver(std::move(events)); };
        for (ENetHost* host : hosts)
            m_pumps.push_back(
                std::make_unique<Pump>(Pump::Kind::SERVER, host, m_pumps.size(), silence, deliver));
        for (auto& pump : m_pumps) pump->Start();
    }

    void Deliver(std::vector<RealtimeLinkEvent> events) {
        std::unique_lock lock(m_mutex);
        if (m_handler) {
            // Without the lock, handlers can run on several pump threads at once. Using m_handler
            // after this relies on its being set only once.
            lock.unlock();
            m_handler(std::move(events));
        } else {
            std::move(events.begin(), events.end(), std::back_inserter(m_events));
            m_arrived.notify_one();
        }
    }

    void Order(Pump::Order order) {
        // The shard is the 8 bits above the slot: 1056773 >> 12 is 258, and 258 & 0xff is 2. An
        // order for a shard that has no pump is dropped.
        std::size_t shard = order.peer >> 12 & 0xff;
        if (shard >= m_pumps.size()) return;
        m_pumps[shard]->Add(std::move(order));
        m_hasOrders[shard] = true;
    }

    uint16_t m_port;
    std::mutex m_mutex;
    std::condition_variable m_arrived;
    Handler m_handler;  // set once
    std::vector<RealtimeLinkEvent> m_events;
    std::vector<char> m_hasOrders;
    std::vector<std::unique_ptr<Pump>> m_pumps;  // their threads use the fields above
};

}  // namespace

RealtimeDialer DialUdp(std::string host, uint16_t port, double silence) {
    return [host = std::move(host), port, silence] { return std::make_unique<UdpLink>(host, port, silence); };
}

std::unique_ptr<RealtimeLinkHost> OpenUdpHost(const RealtimeUdpHostOptions& options) {
    return UdpHost::Make(options);
}

}  // namespace engine

// The library's own clock is the wall's: when that is set, every line would seem to have been silent for long.
// A program's function comes before a library's of the same name.
extern "C" enet_uint32 enet_time_get() { return static_cast<enet_uint32>(engine::NowMs()); }
