// How long a player waits for the title: from the start of the program, with a server of its own and nothing
// saved, less the time for which the maker's logo is shown anyway.
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "engine/draw/Display.h"
#include "engine/kernel/Phone.h"
#include "game/App.h"
#include "services/Services.h"

using namespace engine;

int main() {
    constexpr double LOGO_SECONDS = 3.5;
    constexpr double PATIENCE = 60.0;
    const std::shared_ptr<Clock> clock = MakeSystemClock();
    const double start = clock->RealSeconds();
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("zuzubell-bench-" + std::to_string(getpid()));
    std::string problem = "the title doesn't come";
    double seconds = 0.0;
    {
        services::Services services({.folder = folder / "server", .webPort = 18480, .roomPort = 18481});
        PhoneOptions options{.dataFolder = folder / "phone",
                             .settings = {{"quiet", "1"}},
                             .screen = {.width = 750, .height = 1334}};
        game::SetServer(options, "127.0.0.1:18480");
        const std::unique_ptr<Display> display = Display::Offscreen(750, 1334, &problem);
        if (services.Start() && display) {
            display->LimitPixels(1);
            Phone phone(game::MakeOptions(std::move(options)));
            display->Attach(phone);
            phone.Do(game::Begin);
            bool shown = false;
            while (!shown && clock->RealSeconds() < start + PATIENCE) {
                if (phone.CatchUp() == 0) {
                    usleep(1000);
                    continue;
                }
                display->Draw();
                phone.Do([&] {
                    const GameObject* title = Scenes::FindObject("UI Root/PanelDefault/BootTitle");
                    shown = title && title->IsActive();
                });
            }
            if (shown) seconds = clock->RealSeconds() - start - LOGO_SECONDS;
            display->Detach();
        }
    }
    std::filesystem::remove_all(folder);
    if (seconds <= 0.0) {
        std::fprintf(stderr, "game: %s\n", problem.c_str());
        return 1;
    }
    std::printf("game.to_title_s %.2f s\n", seconds);
    return 0;
}
