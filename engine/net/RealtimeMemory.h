// Lines inside one process on a clock that is given from outside, with whatever weather a test wants.
// Everything runs on the caller's thread.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/net/RealtimeLink.h"

namespace engine {

class RealtimeMemoryNet {
public:
    struct Weather {
        double delay = 0.0;   // seconds one way
        double jitter = 0.0;  // up to this much more; unreliable messages overtake each other by it
        double loss = 0.0;    // share of packets; reliable ones come later instead
    };

    explicit RealtimeMemoryNet(std::function<double()> clock, uint32_t seed = 1);
    ~RealtimeMemoryNet();

    std::unique_ptr<RealtimeLinkHost> OpenHost();  // one; its owner may go before or after the phones
    RealtimeDialer Dial(std::string phone);        // the name is only for Cut()

    void SetWeather(Weather weather);
    // A phone that is cut off neither sends nor receives until it is let back in.
    void Cut(const std::string& phone, bool cut);

    struct State;

private:
    std::shared_ptr<State> m_state;
};

}  // namespace engine
