// What work costs, however many others share the machine.
#pragma once
#include <ctime>

// Of this process on all cores, or of this thread only, without the time in which others had them.
inline double ProcessorMilliseconds(clockid_t whose = CLOCK_PROCESS_CPUTIME_ID) {
    timespec now{};
    clock_gettime(whose, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}
