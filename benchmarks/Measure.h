// What all benchmarks measure with. Each is a file that ends in BENCHMARK(its name) { ... return 0; }, and
// all are one program: bench NAME.
#pragma once
#include <algorithm>
#include <ctime>
#include <functional>
#include <string_view>

// `word` is what follows the name, for one that starts itself again.
#define BENCHMARK(name) int Benchmark_##name([[maybe_unused]] std::string_view word)

// Of this process on all cores, or of this thread only, without the time in which others had them.
inline double ProcessorMilliseconds(clockid_t whose = CLOCK_PROCESS_CPUTIME_ID) {
    timespec now{};
    clock_gettime(whose, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

// What a frame costs: the best of many short runs, since the machine may be shared.
inline double FrameMilliseconds(const std::function<void()>& frame) {
    constexpr int RUNS = 40, FRAMES = 30;
    double best = 1e9;
    for (int run = 0; run < RUNS; ++run) {
        const double start = ProcessorMilliseconds();
        for (int i = 0; i < FRAMES; ++i) frame();
        best = std::min(best, (ProcessorMilliseconds() - start) / FRAMES);
    }
    return best;
}
