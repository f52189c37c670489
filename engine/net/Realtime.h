// The current phone's way into real-time rooms. Its callbacks come once a step, after finished web requests.
//
//     Realtime::instance().IsMaster()
#pragma once
#include <string>

#include "engine/kernel/Phone.h"
#include "engine/net/RealtimeClient.h"

namespace engine {

// Connects over UDP to the settings "rooms.host" and "rooms.port" unless SetDialer() says otherwise.
class Realtime : public Singleton<Realtime>, public RealtimeClient {
public:
    Realtime();

    // For display.
    std::string protocolName = "Udp";
    std::string fixedRegion;
};

}  // namespace engine
