// What all benchmarks measure with.
#pragma once
#include <ctime>

// Of this process on all cores, without the time in which others had them.
inline double ProcessorMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}
