// The game on a computer. Unless it is told of another server it brings its own.
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <string>
#include <thread>
#include <tuple>

#include "Build.h"
#include "engine/base/CommandLine.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Phone.h"
#include "engine/net/HttpCurl.h"
#include "engine/store/FolderLock.h"
#include "engine/store/WholeFile.h"
#include "game/App.h"
#include "services/Services.h"
#include "services/game/GameServer.h"
#include "tools/zuzubell/Picture.h"
#include "tools/zuzubell/Window.h"

using namespace engine;

namespace {

constexpr const char* USAGE =
    "./play [options]\n"
    "  --data DIR        where this player's game keeps what it remembers\n"
    "  --server HOST     play on the server of another machine; HOST:PORT, or https://HOST:PORT\n"
    "  --size WxH        the window's size (540x960, or what the screen has room for)\n"
    "  --set NAME=VALUE  a setting\n"
    "The mouse is a finger. Two fingers: hold its button and turn the wheel, or hold Ctrl, too.\n"
    "For developers:\n"
    "  --development     the build with what only developers get; the next three choose it by themselves\n"
    "  --game NAME,...   a match of one player and three of the computer's, with these mini-games\n"
    "  --grade GRADE     what each play of yours gets: CRAZY, NICE, CHICKEN, OVER or TIME_OVER\n"
    "                    (games in which a bomb ticks still want your touch)\n"
    "  --scene NAME      begins with this scene, one of those that no player reaches included\n"
    "  --gallery [PAGE]  everything that can be seen, a page at a time\n"
    "  --shot FILE       draws the game into a PNG instead of a window, after --time SECONDS\n"
    "  --journal FILE    writes down what comes in from outside; --replay FILE plays it again\n";

struct Wishes {
    PhoneOptions phone;
    int width = 540, height = 960;
    bool sized = false;
    std::string server, shot, journal;
    float seconds = 10.0f;
};

// Where a player's records lie. Each copy of the game writes them whole, so that two in one folder would lose
// what the other has saved: whoever starts the game a second time is a second player.
class PlayerFolder {
public:
    explicit PlayerFolder(const std::string& wished)
        : path(wished.empty() ? FolderLock::InHome("phone") : wished) {
        const std::string first = path;
        for (int player = 2; !m_lock.Take(path, "running"); ++player) {
            if (!wished.empty()) throw std::runtime_error("a running game has the folder " + wished);
            path = first + std::to_string(player);
        }
    }
    std::string path;

private:
    FolderLock m_lock;
};

Wishes Read(int count, char** words) {
    Wishes wishes;
    for (CommandLine line(count, words, USAGE); line.Next();) {
        if (line.Is("--data")) {
            wishes.phone.dataFolder = line.Value();
        } else if (line.Is("--server")) {
            wishes.server = line.Value();
        } else if (line.Is("--size")) {
            std::tie(wishes.width, wishes.height) = line.Size();
            wishes.sized = true;
        } else if (line.Is("--set")) {
            const std::string pair = line.Value();
            const std::size_t sign = pair.find('=');
            if (sign == std::string::npos) line.Refuse("is no setting like NAME=VALUE");
            wishes.phone.settings[pair.substr(0, sign)] = pair.substr(sign + 1);
        } else if (DEVELOPMENT && (line.Is("--game") || line.Is("--grade") || line.Is("--scene"))) {
            const std::string name = line.Word().substr(2);
            wishes.phone.settings[name] = line.Value();
        } else if (line.Is("--shot")) {
            wishes.shot = line.Value();
        } else if (line.Is("--time")) {
            wishes.seconds = std::strtof(line.Value().c_str(), nullptr);
        } else if (line.Is("--journal")) {
            wishes.journal = line.Value();
            wishes.phone.journal = std::make_shared<Journal>();
        } else if (line.Is("--replay")) {
            const std::optional<Journal> journal = Journal::Parse(ReadFile(line.Value()).value_or(""));
            if (!journal) line.Refuse("is no journal");
            wishes.phone.journal = std::make_shared<Journal>(*journal);
        } else if (!line.Is("--development")) {
            line.Refuse();
        }
    }
    return wishes;
}

// The game for some seconds, at its own pace, into a picture.
void Shoot(const Wishes& wishes) {
    const std::unique_ptr<Display> display = zuzubell::OpenPicture(wishes.width, wishes.height);
    Phone phone(wishes.phone);
    display->Attach(phone);
    phone.Do(game::Begin);
    double until = MakeSystemClock()->RealSeconds() + static_cast<double>(wishes.seconds);
    while (MakeSystemClock()->RealSeconds() < until) {
        if (phone.CatchUp() == 0) usleep(1000);
    }
    zuzubell::Save(*display, wishes.shot);
    display->Detach();
}

// The server that the game brings along. Copies of the game on one machine share it: the first one has it,
// and when that is closed, one of the others goes on with it at the same ports.
class OwnServer {
public:
    // With `hasUser` a new phone has a user at once; otherwise it begins with the first run.
    OwnServer(std::string folder, bool hasUser) : m_services({.folder = std::move(folder), .webPort = 0}) {
        if (m_services.Start()) {
            m_services.game().SetSetting("finished_users", hasUser ? "1" : "0");
            return;
        }
        m_watch = std::jthread([this](const std::stop_token& end) {
            while (!end.stop_requested()) {
                usleep(200'000);
                try {
                    if (m_services.Start()) return;
                } catch (const std::exception& problem) {
                    std::fprintf(stderr, "zuzubell: %s\n", problem.what());
                    return;
                }
            }
        });
    }
    void Tell(PhoneOptions& phone) const {
        game::SetServer(phone, "127.0.0.1:" + std::to_string(m_services.WebPort()));
        phone.settings["rooms.port"] = std::to_string(m_services.RoomPort());
    }

    // Another copy can't go on with the rooms: who plays in them would lose his match.
    void LetOthersFinish() {
        m_watch = {};
        if (m_services.PhoneCount() > 0) std::fputs("others still play in the rooms of this copy\n", stderr);
        while (m_services.PhoneCount() > 0) usleep(200'000);
    }

private:
    services::Services m_services;
    std::jthread m_watch;
};

// Says so when nobody answers there: on the screen a mistyped name looks like a server that is off.
std::jthread AskForAnswer(std::string address) {
    return std::jthread([address = std::move(address)](const std::stop_token& end) {
        HttpCurl line;
        line.Start(0, {.url = address});
        HttpReply reply;
        while (!end.stop_requested()) {
            line.Step();
            if (line.TakeReply(0, reply)) {
                if (!reply.error.empty())
                    std::fprintf(stderr, "zuzubell: no answer from %s: %s\n", address.c_str(),
                                 reply.error.c_str());
                return;
            }
            usleep(50'000);
        }
    });
}

void Play(const Wishes& wishes) {
    zuzubell::Window window("ズズベル", wishes.width, wishes.height, !wishes.sized);
    Phone phone(wishes.phone);
    window.Attach(phone);
    phone.Do(game::Begin);
    window.Run();
}

}  // namespace

int main(int count, char** words) {
    // A picture's memory goes back to the system when the picture goes. Left alone, the limit climbs with the
    // largest that went, and what came after the smaller ones keeps their place.
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
    if (DEVELOPMENT && count > 1 && std::string_view(words[1]) == "--gallery") {
        std::string program = std::filesystem::path(words[0]).replace_filename("gallery");
        words[1] = words[0];
        execv(program.c_str(), words + 1);
        std::fprintf(stderr, "there is no gallery beside the game\n");
        return 1;
    }
    try {
        Wishes wishes = Read(count, words);
        std::unique_ptr<OwnServer> server;
        std::jthread question;
        auto folder = std::make_unique<PlayerFolder>(wishes.phone.dataFolder);
        wishes.phone.dataFolder = folder->path;
        try {
            if (wishes.server.empty()) {
                // A match with chosen games is for one player, and nobody else's concern.
                const bool isAlone = wishes.phone.settings.contains("game");
                server = std::make_unique<OwnServer>(
                    isAlone ? wishes.phone.dataFolder + "/server" : services::Services::DefaultFolder(),
                    isAlone || !wishes.shot.empty());
                server->Tell(wishes.phone);
            }
        } catch (const std::exception& problem) {
            throw std::runtime_error("the game's own server doesn't start. Is there room below " +
                                     folder->path + "? (" + problem.what() + ")");
        }
        if (!server) {
            game::SetServer(wishes.phone, wishes.server);
            question = AskForAnswer(wishes.phone.settings["server"]);
        }
        wishes.phone.settings.emplace("sound", "device");
        wishes.phone.screen = {.width = wishes.width, .height = wishes.height};
        wishes.phone = game::MakeOptions(std::move(wishes.phone));
        if (wishes.shot.empty()) {
            Play(wishes);
            folder.reset();
            if (server) server->LetOthersFinish();
        } else {
            Shoot(wishes);
        }
        if (!wishes.journal.empty()) zuzubell::Save(wishes.journal, wishes.phone.journal->Save());
        return 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "zuzubell: %s\n", problem.what());
        return 1;
    }
}
