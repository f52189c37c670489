// A step of a busy phone, and how much faster than real time an idle one runs.
#include <chrono>
#include <cstdio>

#include "benchmarks/Measure.h"
#include "engine/kernel/Phone.h"

using namespace engine;

namespace {

class Busy : public Component {
public:
    Routine Wait() {
        // The count starts at 0 and goes up, so the condition doesn't come true and the routine
        // keeps waiting.
        for (;;) co_await Until([this] { return m_frames < 0; });
    }
    Routine Sleep() {
        // Wakes every 30 steps of a sixtieth of a second.
        for (;;) co_await Seconds(0.5f);
    }

private:
    void OnFrame() override {
        ++m_frames;
        // A new place in every frame, so that the transform really changes.
        transform().SetLocalPosition({static_cast<float>(m_frames % 100), 0.0f, 0.0f});
    }
    int m_frames = 0;
};

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The best of five runs: the machine may be shared.
double SecondsPerStep(Phone& phone, SteppedClock& clock, int steps) {
    double best = 1e9;
    for (int run = 0; run < 5; ++run) {
        // Real time is measured here, while the phone's own clock is moved by hand.
        double start = Now();
        for (int i = 0; i < steps; ++i) {
            clock.Pass(1.0 / 60.0);
            phone.Step();
        }
        best = std::min(best, (Now() - start) / steps);
    }
    return best;
}

}  // namespace

BENCHMARK(kernel) {
    auto clock = std::make_shared<SteppedClock>();
    Phone busy({.clock = clock});
    busy.Do([] {
        // Every tenth parent gets a child, which makes 2200 objects. The first 300 rounds add a
        // Busy, half of them waiting and half sleeping.
        for (int i = 0; i < 2000; ++i) {
            GameObject* parent = GameObject::Create("parent");
            GameObject* object = i % 10 ? parent : GameObject::Create("child", parent);
            if (i >= 300) continue;
            Busy* component = object->AddComponent<Busy>();
            component->StartRoutine(i % 2 ? component->Wait() : component->Sleep());
        }
    });
    std::printf("kernel.step_us %.1f us\n", SecondsPerStep(busy, *clock, 2000) * 1e6);
    Phone idle({.clock = clock});
    // A step stands for a sixtieth of a second: at 1 us each, that is about 16,667 times real
    // time.
    std::printf("kernel.idle_speedup %.0f times\n", 1.0 / 60.0 / SecondsPerStep(idle, *clock, 20000));
    return 0;
}
