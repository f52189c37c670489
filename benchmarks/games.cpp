// Every mini-game, played by one phone with a computer's turn after its own: what its busiest second costs,
// how many screens of pixels a frame of its fullest second draws, and how much more memory than the menu the
// game needs. Times are those of the game and its draw lists, without a graphics driver. GAMES=A,B,C chooses
// them.
#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <numeric>
#include <vector>

#include "benchmarks/Fill.h"
#include "benchmarks/Measure.h"
#include "engine/base/Text.h"
#include "engine/draw/Display.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Scene.h"
#include "tests/harness/GameStage.h"

using namespace engine;

namespace {

constexpr std::ptrdiff_t SECOND = 60;  // frames
constexpr int RUNS = 3;                // the best counts: the machine may be shared

double HeapMegabytes() {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

struct Costs {
    double milliseconds = 0.0, calls = 0.0, fill = 0.0;  // of a frame in the busiest second
    double menu = 0.0, highest = 0.0, left = 0.0;        // megabytes
};

double Busiest(const std::vector<double>& frames) {
    double most = 0.0;
    for (auto from = frames.begin(); frames.end() - from >= SECOND; ++from)
        most = std::max(most, std::accumulate(from, from + SECOND, 0.0));
    return most / static_cast<double>(SECOND);
}

// Seen, it tells the textures' memory; unseen, everything else.
bool Play(const game::MiniGame& game, bool isSeen, Costs& costs) {
    const std::unique_ptr<Display> display = isSeen ? Display::Offscreen(750, 1334) : nullptr;
    if (isSeen && !display) return false;
    GameStage stage(game, 1, {.computers = 1});
    if (display) {
        display->LimitPixels(1);
        display->Attach(stage.world.phone());
    }
    std::vector<double> times, calls, fills;
    double highest = 0.0;
    const auto memory = [&] {
        return display ? static_cast<double>(display->TextureBytes()) / 1e6 : HeapMegabytes();
    };
    stage.world.stepPhone = [&](Phone& phone) {
        const double before = ProcessorMilliseconds();
        phone.Step();
        if (display)
            display->Draw();
        else
            phone.Do([&] { Drawing::instance().MakeList(); });
        times.push_back(ProcessorMilliseconds() - before);
        if (display) {
            calls.push_back(display->Statistics().calls);
            phone.Do([&] { fills.push_back(FilledScreens(Drawing::instance().MakeList())); });
        }
        if (times.size() % SECOND == 0) highest = std::max(highest, memory());
    };
    stage.LogIn();
    stage.world.Do([] { Scenes::Load("Menu"); });
    stage.world.Pass(5.0f);
    costs.menu += memory();
    highest = 0.0;
    times.clear();
    calls.clear();
    fills.clear();
    const bool isOver{stage.PlayToEnd({.tapEvery = 1.7f})};
    if (display) {
        costs.calls = Busiest(calls);
        costs.fill = Busiest(fills);
    } else {
        // The first seconds load the game.
        costs.milliseconds =
            Busiest({times.begin() + std::min<std::ptrdiff_t>(2 * SECOND, std::ssize(times)), times.end()});
    }
    stage.world.Do([] { Scenes::Load("Menu"); });
    stage.world.Pass(5.0f);
    costs.left += memory();
    costs.highest += highest;
    if (display) display->Detach();
    return isOver;
}

}  // namespace

BENCHMARK(games) {
    const char* names = std::getenv("GAMES");
    const std::vector<std::string> wanted = names ? Split(names, ",") : std::vector<std::string>();
    int status = 0;
    for (const game::MiniGame* game : game::MiniGames()) {
        const std::string name(game->scene.name);
        if (!wanted.empty() && std::ranges::count(wanted, name) == 0) continue;
        Costs costs;
        double best = 1e9;
        bool isSound = true;
        for (int run = 0; run < RUNS; ++run) {
            costs = {};
            isSound = isSound && Play(*game, false, costs);
            best = std::min(best, costs.milliseconds);
        }
        isSound = isSound && Play(*game, true, costs);
        if (!isSound) {
            std::fprintf(stderr, "games: %s doesn't come to its end\n", name.c_str());
            status = 1;
        }
        auto print = [&](const char* what, double value, const char* unit) {
            std::printf("games.%s_%s %.2f %s\n", name.c_str(), what, value, unit);
        };
        print("ms", best, "ms");
        print("calls", costs.calls, "calls");
        print("fill", costs.fill, "screens");
        print("mb", costs.highest - costs.menu, "MB");
        if (costs.left > costs.menu + 2.0)
            std::fprintf(stderr, "games: %s leaves %.1f MB behind\n", name.c_str(), costs.left - costs.menu);
    }
    return status;
}
