#include "services/room/RoomServer.h"

#include <algorithm>
#include <chrono>

#include "engine/net/RealtimeUdp.h"
#include "services/room/RoomHall.h"

namespace services {

RoomServer::RoomServer(RoomServerOptions options, std::unique_ptr<engine::RealtimeLinkHost> host)
    : m_options(std::move(options)), m_host(std::move(host)) {
    if (m_host) m_hall = std::make_unique<RoomHall>(*m_host, m_options.maxUsers, m_options.checkToken);
}

RoomServer::~RoomServer() { Stop(); }

bool RoomServer::Start() {
    if (m_running) return true;
    // Room for those who must be told that there is none, and for uneven threads.
    int peers = m_options.maxUsers / std::max(m_options.threads, 1) * 3 / 2 + 100;
    m_host = engine::OpenUdpHost({.port = m_options.port,
                                  .localOnly = m_options.localOnly,
                                  .threads = m_options.threads,
                                  .peersPerThread = std::min(peers, 4095)});
    if (!m_host) return false;
    m_hall = std::make_unique<RoomHall>(*m_host, m_options.maxUsers, m_options.checkToken);
    m_running = true;
    m_thread = std::thread([this] {
        while (m_running) {
            auto now = std::chrono::steady_clock::now().time_since_epoch();
            Step(std::chrono::duration<double>(now).count(), 0.05);
        }
    });
    return true;
}

void RoomServer::Stop() {
    if (!m_running.exchange(false)) return;
    m_thread.join();
    m_hall = nullptr;
    m_host = nullptr;
}

std::uint16_t RoomServer::Port() const { return m_host ? m_host->Port() : 0; }

void RoomServer::Step(double now, double wait) {
    if (!m_hall) return;
    for (const engine::RealtimeLinkEvent& event : m_host->Receive(wait)) m_hall->Handle(event, now);
    m_hall->Step(now);
    m_host->Flush();
}

}  // namespace services
