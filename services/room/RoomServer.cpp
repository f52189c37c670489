/*
 * Runs a room hall over a link host, either on threads of its own or step by step in the caller's.
 * Once started, received batches and a 20 ms tick both end in Handle, and one mutex keeps them
 * from using the hall at once. Stopping clears the running flag first, so that late batches are
 * dropped.
 */
#include "services/room/RoomServer.h"

#include <algorithm>
#include <chrono>

#include "engine/net/RealtimeUdp.h"
#include "services/room/RoomHall.h"

namespace services {

static double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

RoomServer::RoomServer(RoomServerOptions options, std::unique_ptr<engine::RealtimeLinkHost> host)
    : m_options(std::move(options)), m_host(std::move(host)) {
    if (m_host)
        m_hall =
            std::make_unique<RoomHall>(*m_host, m_options.maxUsers, m_options.checkToken, m_options.guests);
}

RoomServer::~RoomServer() { Stop(); }

bool RoomServer::Start() {
    if (m_running) return true;
    // Room for those who must be told that there is none, and for uneven threads.
    int peers = m_options.maxUsers / std::max(m_options.threads, 1) * 3 / 2 + 100;
    // The share per thread is divided first: 4000 users on four threads give 1000 * 3 / 2 + 100 =
    // 1600 peers each, while on one thread 6100 is cut to 4095.
    m_host = engine::OpenUdpHost({.port = m_options.port,
                                  .localOnly = m_options.localOnly,
                                  .threads = m_options.threads,
                                  .peersPerThread = std::min(peers, 4095)});
    if (!m_host) return false;
    m_hall = std::make_unique<RoomHall>(*m_host, m_options.maxUsers, m_options.checkToken, m_options.guests);
    m_running = true;
    // Messages are relayed by the thread that receives them: every hop to another one costs time.
    m_host->Serve([this](const std::vector<engine::RealtimeLinkEvent>& events) {
        std::lock_guard lock(m_mutex);
        if (m_running) Handle(events, Now());
    });
    m_thread = std::thread([this] {
        std::unique_lock lock(m_mutex);
        // The wait gives up the mutex while it sleeps; a timeout returns false and handles an
        // empty batch, so timed work goes on without messages.
        while (!m_stopping.wait_for(lock, std::chrono::milliseconds(20), [this] { return !m_running; }))
            Handle({}, Now());
    });
    return true;
}

void RoomServer::Stop() {
    {
        std::lock_guard lock(m_mutex);
        // A second stop, or one without a start, ends here: joining a thread that never ran would
        // throw.
        if (!std::exchange(m_running, false)) return;
    }
    m_stopping.notify_all();
    m_thread.join();
    m_host = nullptr;
    m_hall = nullptr;
}

std::uint16_t RoomServer::Port() const { return m_host ? m_host->Port() : 0; }

int RoomServer::PhoneCount() {
    std::lock_guard lock(m_mutex);
    return m_hall ? m_hall->UserCount() : 0;
}

void RoomServer::Step(double now, double wait) {
    if (m_host) Handle(m_host->Receive(wait), now);
}

void RoomServer::Handle(const std::vector<engine::RealtimeLinkEvent>& events, double now) {
    for (const engine::RealtimeLinkEvent& event : events) m_hall->Handle(event, now);
    m_hall->Step(now);
    m_host->Flush();
}

}  // namespace services
