// What the avatar editor costs the processor, with every set that there is: entering it, and then a frame.
// Only one pixel is drawn, so that a driver without a graphics chip isn't measured.
#include <cstdio>
#include <filesystem>

#include "benchmarks/Measure.h"
#include "engine/draw/Display.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "tests/harness/ServedWorld.h"
#include "tools/gallery/Press.h"

using namespace engine;
using namespace game;

namespace {

constexpr int WIDTH = 750, HEIGHT = 1334;

}  // namespace

BENCHMARK(avatar) {
    const std::string folder = (std::filesystem::temp_directory_path() / "zuzubell-bench-avatar").string();
    std::string problem;
    const std::unique_ptr<Display> display = Display::Offscreen(WIDTH, HEIGHT, &problem);
    if (!display) {
        std::fprintf(stderr, "avatar: %s\n", problem.c_str());
        return 1;
    }
    {
        ServedWorld served(MakeOptions({.dataFolder = folder, .screen = {.width = WIDTH, .height = HEIGHT}}));
        World& world = served.world;
        served.LogIn();
        display->Attach(world.phone());
        display->LimitPixels(1);
        const auto frame = [&] {
            world.Step(1);
            display->Draw();
            display->Finish();
        };
        frame();
        // Pictures are unpacked by other threads meanwhile, as long as the wipe covers the screen.
        const double start = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        world.Do([] { Scenes::Load(ConstantsSceneName::CREATEAVATAR); });
        world.Step(3);
        std::printf("avatar.enter_ms %.1f ms\n", ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - start);

        for (const std::string_view button : {"SelectButton ava", "no"}) {
            for (int i = 0; i < 120; ++i) frame();
            world.Do([&] { gallery::Press(button); });
        }
        for (int i = 0; i < 60; ++i) frame();
        std::printf("avatar.frame_ms %.3f ms\n", FrameMilliseconds(frame));
        display->Detach();
    }
    std::filesystem::remove_all(folder);
    return 0;
}
