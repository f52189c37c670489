// From the start of the program to the menu, with a server of its own and nothing saved: how long a player
// waits for the title, less the time for which the maker's logo is shown anyway, and what the menu costs.
// Only one pixel is drawn, so that a driver without a graphics chip isn't measured.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string_view>

#include "benchmarks/Fill.h"
#include "benchmarks/Measure.h"
#include "engine/draw/Display.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Phone.h"
#include "game/App.h"
#include "game/boot/BootTitle.h"
#include "game/menu/MenuController.h"
#include "services/Services.h"
#include "services/game/GameServer.h"

using namespace engine;

namespace {

// Taken off the time to the title, since no speed-up could shorten it.
constexpr double LOGO_SECONDS = 3.5;
constexpr double PATIENCE = 60.0;
constexpr int WIDTH = 750, HEIGHT = 1334;
constexpr std::string_view ONLY_MEMORY = "--memory";

// The file counts in pages, and its second number is what is resident: 25,000 pages of 4096 bytes
// are 102.4 MB. If it can't be read, the result is 0, which the first program takes for a failure.
double ResidentMegabytes() {
    std::ifstream file("/proc/self/statm");
    double total = 0.0, resident = 0.0;
    file >> total >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

// The order of the members matters. `start` is taken before the services and the phone are made,
// so that their making counts as waiting, and `folder` has to exist before `services` is built
// from it. The process number in its name keeps the second program's files apart from the first
// one's.
struct Run {
    std::shared_ptr<Clock> clock = MakeSystemClock();
    double start = clock->RealSeconds();
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("zuzubell-bench-" + std::to_string(getpid()));
    services::Services services{{.folder = folder / "server", .webPort = 18480}};
    std::unique_ptr<Phone> phone;
    std::unique_ptr<Display> display;  // none: a phone that nobody looks at

    ~Run() {
        // The display lets go while the phone still exists, and the phone is gone before its
        // folder is removed.
        if (display) display->Detach();
        phone.reset();
        std::filesystem::remove_all(folder);
    }
    // After false there may be no phone, so that none of the methods below may be called. Callers
    // chain them with || for this reason.
    bool Start(bool isSeen) {
        std::string problem;
        if (isSeen) display = Display::Offscreen(WIDTH, HEIGHT, &problem);
        // The server has to be up before the phone begins, as the phone is pointed at it below.
        if (!services.Start() || (isSeen && !display)) return false;
        services.game().SetSetting("finished_users", "1");
        PhoneOptions options{.dataFolder = folder / "phone",
                             .settings = {{"quiet", "1"}},
                             .screen = {.width = WIDTH, .height = HEIGHT}};
        game::SetServer(options, "127.0.0.1:18480");
        phone = std::make_unique<Phone>(game::MakeOptions(std::move(options)));
        if (display) {
            display->LimitPixels(1);
            display->Attach(*phone);
        }
        phone->Do(game::Begin);
        return true;
    }
    // The processor time of the next frame.
    double Frame() {
        // The phone follows the real clock, so there may be nothing to do yet. `before` is taken
        // anew at each try, which leaves the waiting and the sleep out of the result.
        for (;;) {
            double before = ProcessorMilliseconds();
            if (phone->CatchUp() > 0) {
                if (display) {
                    display->Draw();
                    display->Finish();
                }
                return ProcessorMilliseconds() - before;
            }
            usleep(1000);
        }
    }
    double Fill() {
        double screens = 0.0;
        // The list is made inside Do, as it belongs to this phone's instance of Drawing. The
        // number comes out by reference.
        phone->Do([&] { screens = FilledScreens(Drawing::instance().MakeList()); });
        return screens;
    }
    void Pass(int frames) {
        for (int i = 0; i < frames; ++i) Frame();
    }
    bool Await(const std::function<bool()>& condition) {
        bool holds = false;
        // The condition is looked at after each frame, inside the phone. Patience is measured in
        // real seconds and checked between frames, so one slow frame can overrun it.
        for (double end = clock->RealSeconds() + PATIENCE; !holds && clock->RealSeconds() < end;) {
            Frame();
            phone->Do([&] { holds = condition(); });
        }
        return holds;
    }
    bool AwaitTitle() {
        return Await([] {
            const GameObject* title = Scenes::FindObject("UI Root/PanelDefault/BootTitle");
            return title && title->IsActive();
        });
    }
    // Through the title, until the menu's page stands and its notices are through.
    bool GoToMenu() {
        // Every frame gets a whole tap, down and up at the same place, until the menu's controller
        // exists. One tap might come before the title listens.
        const bool isThere = Await([this] {
            phone->Finger(0, TouchPhase::BEGAN, {375, 300});
            phone->Finger(0, TouchPhase::ENDED, {375, 300});
            return game::BaseSceneController::GetSceneController<game::MenuController>() != nullptr;
        });
        Pass(240);
        return isThere;
    }
};

int Fail(const char* problem) {
    std::fprintf(stderr, "game: %s\n", problem);
    return 1;
}

// What a second program needs that has no graphics driver in it.
double MemoryWithoutDriver() {
    // The link leads to the running program, which is started again with `--memory` as the word
    // after the benchmark's name.
    const std::string command =
        std::filesystem::read_symlink("/proc/self/exe").string() + " game " + std::string(ONLY_MEMORY);
    double megabytes = 0.0;
    if (FILE* output = popen(command.c_str(), "r")) {
        // If the second program fails, it prints no number, and 0 tells the caller so.
        if (std::fscanf(output, "%lf", &megabytes) != 1) megabytes = 0.0;
        pclose(output);
    }
    return megabytes;
}

}  // namespace

BENCHMARK(game) {
    // This is the second program. It prints the bare number and nothing else to standard output,
    // since the first one reads it from there.
    if (!word.empty() && word == ONLY_MEMORY) {
        Run run;
        if (!run.Start(false) || !run.AwaitTitle() || !run.GoToMenu()) return Fail("the menu doesn't come");
        std::printf("%f\n", ResidentMegabytes());
        return 0;
    }
    // It outlives the block below, whose Run has to end before the second program starts: both
    // serve on the same port.
    double textures = 0.0;
    {
        Run run;
        if (!run.Start(true) || !run.AwaitTitle()) return Fail("the title doesn't come");
        std::printf("game.to_title_s %.2f s\n", run.clock->RealSeconds() - run.start - LOGO_SECONDS);
        run.Pass(60);
        std::printf("game.title_fill %.2f screens\n", run.Fill());
        if (!run.GoToMenu()) return Fail("the menu doesn't come");
        // The best of several short runs: the machine may be shared.
        constexpr int FRAMES = 30;
        double best = 1e9;
        int calls = 0;
        // Ten runs of 30 frames: the lowest average is the time, while `calls` is the highest of
        // all 300 frames.
        for (int i = 0; i < 10; ++i) {
            double total = 0.0;
            for (int frame = 0; frame < FRAMES; ++frame) {
                total += run.Frame();
                calls = std::max(calls, run.display->Statistics().calls);
            }
            best = std::min(best, total / FRAMES);
        }
        textures = static_cast<double>(run.display->TextureBytes()) / 1e6;
        std::printf("game.menu_ms %.2f ms\ngame.menu_calls %d calls\ngame.menu_fill %.2f screens\n", best,
                    calls, run.Fill());
    }
    const double memory = MemoryWithoutDriver();
    if (memory <= 0.0) return Fail("the menu doesn't come without a display");
    // Memory comes from the program without a driver and textures from the one with a display, so
    // that the driver's own memory isn't counted.
    std::printf("game.memory_mb %.0f MB\n", memory + textures);
    return 0;
}
