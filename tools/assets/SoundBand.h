// A band of General MIDI instruments that plays into a buffer.
#pragma once
#include <cstdint>
#include <vector>

#include "tools/assets/SoundBuffer.h"

namespace workshop {

struct BandEvent {
    enum Kind : uint8_t { PROGRAM, DRUMS, CONTROL, BEND, BEND_RANGE, OFF, ON };  // at one time in this order
    int64_t at = 0;                                                              // in samples
    Kind kind = ON;
    int channel = 0;  // 0 to 31
    int a = 0, b = 0;
};

struct BandRoom {
    double size = 0.35, damping = 0.4, level = 0.5;
};

SoundBuffer PlayBand(std::vector<BandEvent> events, int64_t samples, const BandRoom& room = {});

}  // namespace workshop
