// Shows everything that can be seen, a page at a time, in a window or as a picture:
//     gallery --list
//     gallery draw/masks
//     gallery draw/masks --shot masks.png --size 1125x2436 --time 2
//     gallery figure/ui_dirovu                    every state of a figure
//     gallery sound/BGM/BGM_menu                  to listen to
#include <SDL2/SDL.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>

#include "engine/asset/AssetStore.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Phone.h"
#include "tools/gallery/Pages.h"

using namespace engine;

namespace {

int Fail(const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    return 1;
}

int ListPages(const std::string& assets) {
    const std::shared_ptr<const AssetFiles> files = AssetFiles::Open(assets);
    for (const auto& pages : gallery::AllPages()) {
        for (const SceneEntry& entry : pages) {
            if (!entry.name.ends_with('/')) {
                std::printf("%s\n", std::string(entry.name).c_str());
                continue;
            }
            for (const AssetFiles::Entry& asset : files->Entries())
                if (asset.kind ==
                    (entry.name == "figure/" ? "object" : entry.name.substr(0, entry.name.size() - 1)))
                    std::printf("%s%s\n", std::string(entry.name).c_str(), asset.path.c_str());
        }
    }
    return 0;
}

void PassEvents(Phone& phone, const Display& display, bool& open) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        const float height = static_cast<float>(display.Height());
        const Vec2 at{static_cast<float>(event.button.x), height - static_cast<float>(event.button.y)};
        if (event.type == SDL_QUIT) open = false;
        if (event.type == SDL_MOUSEBUTTONDOWN) phone.Finger(0, TouchPhase::BEGAN, at);
        if (event.type == SDL_MOUSEBUTTONUP) phone.Finger(0, TouchPhase::ENDED, at);
        if (event.type == SDL_MOUSEMOTION && event.motion.state)
            phone.Finger(0, TouchPhase::MOVED,
                         {static_cast<float>(event.motion.x), height - static_cast<float>(event.motion.y)});
    }
}

}  // namespace

int main(int count, char** words) {
    std::string page, shot, assets = AssetStore::PackFolder();
    int width = 750, height = 1334;
    float seconds = 1.0f;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const bool more = i + 1 < count;
        if (word == "--list") {
            return ListPages(assets);
        } else if (word == "--shot" && more) {
            shot = words[++i];
        } else if (word == "--assets" && more) {
            assets = words[++i];
        } else if ((word == "--time" || word == "--seconds") && more) {
            seconds = std::strtof(words[++i], nullptr);
        } else if (word == "--size" && more) {
            if (std::sscanf(words[++i], "%dx%d", &width, &height) != 2)
                return Fail("a size looks like 750x1334");
        } else {
            page = word;
        }
    }
    if (page.empty()) return ListPages(assets);

    std::string problem;
    std::unique_ptr<Display> display = shot.empty() ? Display::OpenWindow(page, width, height, &problem)
                                                    : Display::Offscreen(width, height, &problem);
    if (!display) return Fail("nothing to draw on: " + problem);

    PhoneOptions options;
    options.scenes = gallery::AllPages();
    options.resources = std::make_shared<AssetStore>(assets);
    options.screen = {.width = display->Width(), .height = display->Height()};
    const auto stepped = std::make_shared<SteppedClock>();
    if (shot.empty()) {
        options.settings["sound"] = "device";
    } else {
        options.clock = stepped, options.seed = 1;
    }
    // "figure/ui_dirovu" is the page "figure/" with the rest as its subject.
    const size_t slash = page.find('/');
    const std::string family = slash == std::string::npos ? page : page.substr(0, slash + 1);
    for (const auto& pages : options.scenes)
        for (const SceneEntry& entry : pages)
            if (entry.name == family && page != family) {
                options.settings["subject"] = page.substr(slash + 1);
                page = family;
            }
    Phone phone(options);
    display->Attach(phone);
    bool known = false;
    phone.Do([&] {
        known = Scenes::Exists(page);
        if (known) Scenes::Load(page);
    });
    if (!known) return Fail("no page \"" + page + "\"; --list names them all");

    if (!shot.empty()) {
        for (int step = 0; step < static_cast<int>(seconds * 60.0f) + 2; ++step) {
            stepped->Pass(1.0 / 60.0);
            phone.Step();
        }
        display->Draw();
        const std::vector<uint8_t> png = EncodePng(display->TakePicture());
        std::ofstream file(shot, std::ios::binary);
        file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
        return file ? 0 : Fail("can't write " + shot);
    }
    for (bool open = true; open;) {
        PassEvents(phone, *display, open);
        if (display->Width() != options.screen.width || display->Height() != options.screen.height) {
            options.screen.width = display->Width(), options.screen.height = display->Height();
            phone.Resize(options.screen);
        }
        if (phone.CatchUp() > 0) {
            display->Draw();
        } else {
            SDL_Delay(1);
        }
    }
}
