// What all benchmarks measure with. Each is a file that ends in BENCHMARK(its name) { ... return 0; }, and
// all are one program: bench NAME.
#pragma once
#include <algorithm>
#include <functional>
#include <string_view>

#include "tests/harness/ProcessorTime.h"

// `word` is what follows the name, for one that starts itself again.
#define BENCHMARK(name) int Benchmark_##name([[maybe_unused]] std::string_view word)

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
