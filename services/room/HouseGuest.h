// A player of the house, for somebody who waits alone among strangers: he takes a seat, and goes when the
// match runs. Phones then play for him, as they do for everybody who goes.
#pragma once
#include <cstdint>
#include <string>

#include "engine/net/RealtimeLink.h"
#include "engine/net/RealtimeWire.h"

namespace services {

struct HouseGuest {
    std::int32_t userId = 0;
    engine::wire::Visitor visitor;
};

}  // namespace services
