// Depths and sorting orders. 64 bits, so that chains may go on past any 32-bit value.
#pragma once
#include <cstdint>

namespace engine {

using Order = int64_t;

}  // namespace engine
