// Lines over UDP. Every socket is served by a thread of its own, so a busy main loop costs no connection.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/net/RealtimeLink.h"

namespace engine {

RealtimeDialer DialUdp(std::string host, uint16_t port, double silence = REALTIME_SILENCE);

struct RealtimeUdpHostOptions {
    uint16_t port = 0;  // 0: any free one
    bool localOnly = false;
    int threads = 1;                    // phones are spread over them by their address
    int peersPerThread = 1000;          // at most 4,095
    double silence = REALTIME_SILENCE;  // seconds
};

// Null when the port is taken.
std::unique_ptr<RealtimeLinkHost> OpenUdpHost(const RealtimeUdpHostOptions& options);

}  // namespace engine
