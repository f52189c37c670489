// Shows everything that can be seen, a page at a time, in a window or as a picture.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <tuple>

#include "engine/AssetStore.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/sound/AudioSource.h"
#include "game/App.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/ConstantsSceneName.h"
#include "game/minigame/framework/MiniGame.h"
#include "services/Services.h"
#include "services/game/GameServer.h"
#include "tools/gallery/Fingers.h"
#include "tools/gallery/Pages.h"
#include "tools/zuzubell/Picture.h"
#include "tools/zuzubell/Window.h"

using namespace engine;

namespace {

// Read hands this text to CommandLine. Read also takes --assets, --seconds (the same as --time),
// --check and --list, which are not named here.
constexpr const char* USAGE =
    "gallery [PAGE] [options]             without a page they are all listed\n"
    "  draw/masks                         a page; figure/ui_dirovu: every state of a figure\n"
    "  game/ChickenRace                   a mini-game without a match; /CRAZY gives each play this grade,\n"
    "                                     /watch is the phone of somebody who looks on\n"
    "  Menu                               a scene of the game, with a server of its own\n"
    "  --size WxH                         the screen's pixels (750x1334)\n"
    "  --insets L,B,R,T                   pixels left, below, right, above that something covers\n"
    "  --turn 12,1000x1000                the screen gets another shape at second 12\n"
    "  --cameras FILE                     pictures in the place of the computer's cameras\n"
    "Without a window:\n"
    "  --shot FILE                        a PNG after --time SECONDS; --every SECONDS: all on the way, too\n"
    "  --sound FILE                       what is heard meanwhile, as a WAV\n"
    "  --play                             with the finger of somebody who knows the game\n"
    "  --touch 30-35.8,375,1160           a finger from second 30 to 35.8, in pixels from the upper left\n"
    "  --touch 30-31,600,900,200,900      one that glides; more points make a longer way\n"
    "  --try FINGER ...                   a table of what a game gives for each of many fingers (A+B: two\n"
    "                                     at once), on every --size that is named:\n"
    "    gallery game/ChickenRace --size 375x667 --size 1125x2001 --try 32.{0..9}-33,187,333\n";

// Filled by Read and only read afterwards. An empty string means that the option was not given,
// and main picks its mode by that: neither page nor check lists the names, no shot opens a window.
struct Wishes {
    std::string page, shot, sound, check, cameras, assets = AssetStore::PackFolder();
    gallery::Fingers fingers;
    std::vector<std::string> tries;
    bool plays = false;
    std::vector<Screen> screens;
    float turnsAt = 0.0f;  // when the screen gets another shape
    // Zero means no turn. Read refuses sides below 1, so Shoot can tell a wished turn by the width
    // alone.
    int turnedWidth = 0, turnedHeight = 0;
    // Both are game time, which Shoot turns into steps of a 60th of a second. With every at 0 only
    // the last picture is kept.
    float seconds = 1.0f, every = 0.0f;
};

// Every page with each of its subjects.
std::vector<std::string> PageNames(const std::string& assets) {
    const std::shared_ptr<const AssetFiles> files = AssetFiles::Open(assets);
    std::vector<std::string> names;
    for (const auto& list : gallery::AllPages()) {
        for (const SceneEntry& entry : list) {
            const std::string page(entry.name);
            const std::size_t before = names.size();
            // Assets of a figure have the kind "object"; elsewhere the kind is the page's name
            // without its slash, so "atlas/" looks for "atlas". Names without a slash lose a
            // letter here, but the test for the slash below keeps them from matching an asset.
            const std::string kind = page == "figure/" ? "object" : page.substr(0, page.size() - 1);
            for (const AssetFiles::Entry& asset : files->Entries()) {
                if (page.ends_with('/') && asset.kind == kind) names.push_back(page + asset.path);
            }
            for (const gallery::Subjects& subjects : gallery::SUBJECTS) {
                if (subjects.page != page) continue;
                for (const std::string& name : Split(subjects.names, " ")) names.push_back(page + name);
            }
            for (const game::MiniGame* one : game::MiniGames()) {
                if (page == "game/") names.push_back(page + std::string(one->scene.name));
            }
            // Nothing was added since before was taken, so the page has no subjects and stands in
            // the list by itself.
            if (names.size() == before) names.push_back(page);
        }
    }
    return names;
}

// The game's scenes are added here and not in PageNames, because Check walks PageNames and is
// meant for pages of the gallery.
void ListPages(const std::string& assets) {
    for (const std::string& name : PageNames(assets)) std::printf("%s\n", name.c_str());
    for (const SceneEntry& entry : game::AllScenes()) std::printf("%s\n", std::string(entry.name).c_str());
}

// Options may come in any order. Whatever depends on several of them is settled after the loop.
Wishes Read(int count, char** words) {
    Wishes wishes;
    Vec4 insets;
    for (CommandLine line(count, words, USAGE); line.Next();) {
        if (line.Is("--shot")) {
            wishes.shot = line.Value();
        } else if (line.Is("--sound")) {
            wishes.sound = line.Value();
        } else if (line.Is("--touch")) {
            // One value can hold several fingers, and each further --touch adds to those already
            // there.
            for (gallery::Finger& finger : gallery::ReadFingers(line.Value()))
                wishes.fingers.push_back(finger);
        } else if (line.Is("--try")) {
            while (line.HasValue()) wishes.tries.push_back(line.Value());
        } else if (line.Is("--play")) {
            wishes.plays = true;
        } else if (line.Is("--cameras")) {
            wishes.cameras = line.Value();
        } else if (line.Is("--assets")) {
            wishes.assets = line.Value();
        } else if (line.Is("--time") || line.Is("--seconds")) {
            // Text that is no number becomes 0, with which Shoot still makes its two extra steps.
            wishes.seconds = std::strtof(line.Value().c_str(), nullptr);
        } else if (line.Is("--every")) {
            wishes.every = std::strtof(line.Value().c_str(), nullptr);
        } else if (line.Is("--size")) {
            // Each --size adds a screen. Only --try goes through all of them; a window or a
            // picture takes the first, and --check has a fixed size of its own.
            Screen& screen = wishes.screens.emplace_back();
            std::tie(screen.width, screen.height) = line.Size();
        } else if (line.Is("--turn")) {
            // All three numbers must be found: "12,1000x1000" gives 3, while "12,1000" gives 2 and
            // is refused.
            if (std::sscanf(line.Value().c_str(), "%f,%dx%d", &wishes.turnsAt, &wishes.turnedWidth,
                            &wishes.turnedHeight) != 3 ||
                wishes.turnedWidth < 1 || wishes.turnedHeight < 1)
                line.Refuse("is no turn like 12,1000x1000");
        } else if (line.Is("--insets")) {
            if (std::sscanf(line.Value().c_str(), "%f,%f,%f,%f", &insets.x, &insets.y, &insets.z,
                            &insets.w) != 4)
                line.Refuse("are no insets like 0,102,0,132: left, bottom, right, top");
        } else if (line.Is("--check")) {
            // Without a value the only share is the whole list.
            wishes.check = line.HasValue() ? line.Value() : "1/1";
        } else if (line.Word().starts_with("--") && !line.Is("--list")) {
            line.Refuse();
        } else if (!line.Is("--list")) {
            // --list passes both branches and sets nothing, so main finds no page and lists them
            // all. Of several page names the last one counts.
            wishes.page = line.Word();
        }
    }
    // main takes the front of this list, so it must never be empty.
    if (wishes.screens.empty()) wishes.screens.emplace_back();
    // Done after the loop so that --insets reaches every screen, whether it stands before or after
    // --size.
    for (Screen& screen : wishes.screens) screen.safeInsets = insets;
    return wishes;
}

// Loads the page inside phone.Do and throws only after it, so the error rises through the caller
// to main. The lambda sets known by reference, so it must have run when Do returns. Pass live only
// for a scene of the game that has its server; the ads are started for no other.
void Open(Phone& phone, const std::string& page, bool live) {
    bool known = false;
    phone.Do([&] {
        known = Scenes::Exists(page);
        if (known) Scenes::Load(page);
        game::AdManagerZuzubell* ads = live ? game::AdManagerZuzubell::instanceOrNull() : nullptr;
        if (!ads || page == game::ConstantsSceneName::BOOT) return;
        ads->StartRoutine(ads->Init());  // as the start of the game does, and then the menu
        ads->SetVisibleBunner(true);
    });
    if (!known) throw std::runtime_error("no page \"" + page + "\"; without a name they are all listed");
}

// "figure/ui_dirovu" is the page "figure/" with the rest as its subject.
std::string Choose(PhoneOptions& options, const std::string& wish) {
    std::string page = wish;
    // Only the first slash divides: "game/ChickenRace/CRAZY" becomes the page "game/" with the
    // subject "ChickenRace/CRAZY". A wish without a slash, or with an unknown page before it, is
    // returned as it is, and Open then decides whether it exists.
    const size_t slash = wish.find('/');
    for (const auto& pages : gallery::AllPages()) {
        for (const SceneEntry& entry : pages) {
            if (slash == std::string::npos || entry.name != wish.substr(0, slash + 1)) continue;
            options.settings["subject"] = wish.substr(slash + 1);
            page = entry.name;
        }
        // Every list is added, not just the one that matched. Call Choose once for each set of
        // options and before a Phone is made from them.
        options.scenes.push_back(pages);
    }
    return page;
}

// Writes 16-bit stereo with the samples of left and right taking turns, after a header of 44
// bytes.
void SaveSound(const std::string& name, std::span<const int16_t> stereo) {
    const auto size = static_cast<uint32_t>(stereo.size_bytes());
    constexpr uint32_t RATE = Mixer::SAMPLE_RATE;
    constexpr uint16_t PLAIN = 1, CHANNELS = 2;
    // The types set the width of each field: four bytes for the block's length of 16 and the two
    // rates, two for the others. RATE * 4 is bytes per second, as one moment has two channels of
    // two bytes each; the same 4 follows as the size of that moment.
    const std::string format =
        ToBytes(uint32_t{16}, PLAIN, CHANNELS, RATE, RATE * 4, uint16_t{4}, uint16_t{16});
    const std::string_view sound(reinterpret_cast<const char*>(stereo.data()), size);
    // The length after RIFF leaves out its own 8 bytes: 4 for "WAVE", 24 for the format block with
    // its head and 8 for the head of the data make 36, and the samples come on top.
    zuzubell::Save(name, "RIFF" + ToBytes(size + 36) + "WAVEfmt " + format + "data" + ToBytes(size) +
                             std::string(sound));
}

// The game of the page "game/FlyMoon/CRAZY", if it tells how it is played.
const game::MiniGame* PlayedGame(const Wishes& wishes) {
    const std::vector<std::string> words = Split(wishes.page, "/");
    // Needs --play and a second word, here "FlyMoon"; the grade behind it does not matter. Null
    // means that nobody plays, and callers must expect it.
    const game::MiniGame* played = wishes.plays && words.size() > 1 ? game::FindMiniGame(words[1]) : nullptr;
    return played && played->finger ? played : nullptr;
}

// Game time passes as fast as it can, unless there is a server that needs its time, too. With --every, all
// pictures on the way are kept, too: shot.png-0150.png is the 150th step's.
void Shoot(PhoneOptions options, const Wishes& wishes, const std::string& page, bool live) {
    const std::unique_ptr<Display> display =
        zuzubell::OpenPicture(options.screen.width, options.screen.height);
    // The phone shares this clock, which moves on only when the loop below calls Pass.
    const auto clock = std::make_shared<SteppedClock>();
    options.clock = clock;
    // A fixed seed keeps chance from differing between two runs.
    options.seed = 1;
    // Stands outside the block because the recorder writes into it as long as the phone lives, and
    // SaveSound reads it after the phone is gone.
    std::vector<int16_t> heard;
    {
        Phone phone(options);
        display->Attach(phone);
        if (!wishes.sound.empty())
            phone.Do([&] {
                // Set before Open so that sounds from the page's very start are heard, too.
                PhoneSound::instance().mixer().SetRecorder([&heard](std::span<const float> stereo) {
                    // Mixed sounds can go beyond 1, which would not fit into 16 bits. A level of
                    // 1.5 is cut to 1 and becomes 32767.
                    for (float level : stereo)
                        heard.push_back(static_cast<int16_t>(std::clamp(level, -1.0f, 1.0f) * 32767.0f));
                });
            });
        Open(phone, page, live);
        const game::MiniGame* played = PlayedGame(wishes);
        game::PlayingFinger finger;
        // Seconds become whole steps: 2.5 gives 150. Less than a 60th of a second gives 0, the
        // same as no --every.
        const int every = static_cast<int>(wishes.every * 60.0f);
        // One second makes 62 steps, 0 to 61, so step 60 is still among them when --every 1 asks
        // for it.
        for (int step = 0; step < static_cast<int>(wishes.seconds * 60.0f) + 2; ++step) {
            clock->Pass(1.0 / 60.0);
            // True for one step only: second 12 is step 720. Display and phone each keep a size
            // and must change together. The phone's new screen is given just width and height, not
            // the --insets.
            if (wishes.turnedWidth > 0 && step == static_cast<int>(wishes.turnsAt * 60.0f)) {
                display->Resize(wishes.turnedWidth, wishes.turnedHeight);
                phone.Resize({.width = wishes.turnedWidth, .height = wishes.turnedHeight});
            }
            // Fingers are placed after the clock has moved and before Step, so this step already
            // works with them.
            gallery::Touch(phone, wishes.fingers, step);
            if (played) finger.Move(phone, played->finger);
            phone.Step();
            if (live) usleep(1000000 / 60);
            // The test for 0 must come first, as it guards the division. Step 0 is a multiple of
            // everything and would otherwise be kept, too.
            if (every == 0 || step == 0 || step % every != 0) continue;
            char number[16];
            // The longest int has ten digits; with "-", ".png" and the closing zero that fills the
            // 16 characters exactly.
            std::snprintf(number, sizeof number, "-%04d.png", step);
            zuzubell::Save(*display, wishes.shot + number);
        }
        zuzubell::Save(*display, wishes.shot);
        // The display was made before the phone and outlives it, so it lets go while the phone
        // still exists.
        display->Detach();
    }
    if (!wishes.sound.empty()) SaveSound(wishes.sound, heard);
}

// What is wrong with a page: an error or a warning in its log, or a picture of one colour. Nothing when all
// is well.
std::string Complaint(PhoneOptions options, const std::string& name) {
    const std::unique_ptr<Display> display = zuzubell::OpenPicture(375, 667);
    const auto clock = std::make_shared<SteppedClock>();
    options.clock = clock;
    options.seed = 1;
    // Replaces the size from the options to match the picture opened above, so --size has no
    // effect on a check.
    options.screen = {.width = 375, .height = 667};
    const std::string page = Choose(options, name);
    std::string complaint;
    Phone phone(options);
    display->Attach(phone);
    phone.Do([&] {
        // Listens before Open so that trouble while loading counts as well. Only the first message
        // is kept, since later ones often follow from it.
        LogListeners() += Bind([&complaint](const LogMessage& message) {
            if (message.type != LogType::LOG && complaint.empty()) complaint = message.text;
        });
    });
    Open(phone, page, false);
    bool isBlank = true;
    int step = 0;
    // Steps counted from the start, not pauses: 15, then 45 more, 60 more and 140 more. The first
    // picture with something on it ends the loop, so a good page mostly costs few steps, and its
    // log is not followed any further.
    for (const int moment : {15, 60, 120, 260}) {  // some flash by, some begin with a covered screen
        if (!isBlank) break;
        // The comma makes both calls the body of the loop: time passes, then the phone steps.
        for (; step < moment; ++step) clock->Pass(1.0 / 60.0), phone.Step();
        display->Draw();
        const Image picture = display->TakePicture();
        // Compares each value with the same channel of the first pixel, such as value 6 with value
        // 2, so a picture of any single colour counts as blank. It starts at 4, the second pixel.
        for (size_t i = 4; i < picture.pixels.size(); ++i)
            isBlank &= picture.pixels[i] == picture.pixels[i % 4];
    }
    display->Detach();
    // A message in the log goes before an empty picture, as it says more about the cause.
    return !complaint.empty() ? complaint : isBlank ? "an empty picture" : "";
}

// Goes on after a bad page and prints one line for each, then returns the exit status for main: 1
// if any page failed.
int Check(const PhoneOptions& options, const Wishes& wishes) {
    int share = 1, shares = 1, failed = 0;
    if (std::sscanf(wishes.check.c_str(), "%d/%d", &share, &shares) != 2 || shares < 1)
        throw std::runtime_error("a share looks like 1/4");
    const std::vector<std::string> names = PageNames(wishes.assets);
    // Shares take turns through the list: 2/4 checks the entries 1, 5, 9 and so on, counted from
    // 0. The shares 1/4 to 4/4 together reach each name once.
    for (size_t i = static_cast<size_t>(share - 1); i < names.size(); i += static_cast<size_t>(shares)) {
        if (names[i].starts_with("sound/")) continue;  // hundreds, all alike
        const std::string_view filledByCode[] = {"figure/earth_con", "figure/character_con",
                                                 "atlas/ButtonAdd"};
        if (std::ranges::count(filledByCode, names[i]) > 0) continue;
        const std::string complaint = Complaint(options, names[i]);
        if (complaint.empty()) continue;
        std::printf("%s: %s\n", names[i].c_str(), complaint.c_str());
        ++failed;
    }
    return failed ? 1 : 0;
}

// Uses nothing of the wishes but the page's name as the title, so --touch, --turn, --play and
// --time do nothing in a window. The window is declared before the phone and therefore outlives
// it.
void Show(PhoneOptions options, const Wishes& wishes, const std::string& page, bool live) {
    options.settings["sound"] = "device";
    zuzubell::Window window(wishes.page, options.screen.width, options.screen.height);
    Phone phone(options);
    window.Attach(phone);
    Open(phone, page, live);
    window.Run();
}

}  // namespace

// Reads the wishes, prepares the options and then follows one mode, in this order: list, --check,
// --try, window, picture. All that the phone and the server store lies in a folder of this
// process, named by its number so that two galleries do not meet, and it is deleted at the end.
int main(int count, char** words) {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("zuzubell-gallery-" + std::to_string(getpid()));
    int result = 0;
    try {
        const Wishes wishes = Read(count, words);
        // Returns before the folder is created, so there is nothing to delete.
        if (wishes.page.empty() && wishes.check.empty()) {
            ListPages(wishes.assets);
            return 0;
        }
        std::filesystem::create_directories(folder);
        PhoneOptions options;
        options.dataFolder = folder / "phone";
        options.resources = std::make_shared<AssetStore>(wishes.assets);
        options.screen = wishes.screens.front();
        if (!wishes.cameras.empty()) options.settings["camera.pictures"] = wishes.cameras;
        bool isGameScene = false;
        for (const SceneEntry& entry : game::AllScenes()) isGameScene |= entry.name == wishes.page;
        // Declared here so that the server outlives the phones, which live inside the calls below,
        // and is gone before the folder is deleted at the end.
        std::unique_ptr<services::Services> services;
        if (isGameScene) {
            // Port 0 lets the system choose a free one, so the ports can be asked for only after
            // Start.
            services = std::make_unique<services::Services>(
                services::ServicesOptions{.folder = folder / "server", .webPort = 0});
            services->Start();  // nobody else knows the folder
            services->game().SetSetting("finished_users", "1");
            game::SetServer(options, "127.0.0.1:" + std::to_string(services->WebPort()));
            options.settings["rooms.port"] = std::to_string(services->RoomPort());
        }
        // Takes over what has been set so far and gives back the finished options, which Choose
        // then extends with the gallery's pages.
        options = game::MakeOptions(std::move(options));

        if (!wishes.check.empty()) {
            result = Check(options, wishes);
            std::error_code error;
            std::filesystem::remove_all(folder, error);
            return result;
        }

        const std::string page = Choose(options, wishes.page);
        if (!wishes.tries.empty()) {
            const game::MiniGame* played = PlayedGame(wishes);
            // The one mode that gets all the screens. It opens the page through the callback,
            // without the ads even for a scene of the game.
            gallery::PrintResults({.fingers = wishes.tries,
                                   .screens = wishes.screens,
                                   .options = options,
                                   .open = [&](Phone& phone) { Open(phone, page, false); },
                                   .player = played ? played->finger : nullptr});
        } else if (wishes.shot.empty()) {
            Show(options, wishes, page, isGameScene);
        } else {
            Shoot(options, wishes, page, isGameScene);
        }
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        result = 1;
    }
    // With an error code remove_all reports trouble there instead of throwing, which matters here
    // outside the try. A folder that was never created is no error.
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    return result;
}
