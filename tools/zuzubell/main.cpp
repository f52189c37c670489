// The game on a computer. Unless it is told of another server it brings its own.
#include <fcntl.h>
#include <malloc.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>

#include "Build.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Phone.h"
#include "engine/net/HttpCurl.h"
#include "engine/store/WholeFile.h"
#include "game/App.h"
#include "services/Services.h"
#include "services/game/GameServer.h"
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

std::string DataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    std::string base = data && *data ? data : std::string(home ? home : ".") + "/.local/share";
    return base + "/zuzubell/phone";
}

// Where a player's records lie. Each copy of the game writes them whole, so that two in one folder would lose
// what the other has saved: whoever starts the game a second time is a second player.
class PlayerFolder {
public:
    explicit PlayerFolder(const std::string& wished) {
        const std::string first = wished.empty() ? DataFolder() : wished;
        for (int player = 1;; ++player) {
            path = first + (player > 1 ? std::to_string(player) : "");
            std::error_code problem;
            std::filesystem::create_directories(path, problem);
            if (problem)
                throw std::runtime_error("the game can't write to " + path + ": " + problem.message());
            m_file = open((path + "/running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
            if (m_file < 0 || flock(m_file, LOCK_EX | LOCK_NB) == 0) return;
            close(m_file);
            if (!wished.empty()) throw std::runtime_error("a running game has the folder " + wished);
        }
    }
    ~PlayerFolder() {
        if (m_file >= 0) close(m_file);
    }
    std::string path;

private:
    int m_file = -1;
};

Wishes Read(int count, char** words) {
    Wishes wishes;
    for (int i = 1; i < count; ++i) {
        std::string word = words[i];
        auto value = [&]() -> std::string {
            if (++i >= count) throw std::runtime_error(word + " needs a value");
            return words[i];
        };
        if (word == "--data") {
            wishes.phone.dataFolder = value();
        } else if (word == "--server") {
            wishes.server = value();
        } else if (word == "--size") {
            if (std::sscanf(value().c_str(), "%dx%d", &wishes.width, &wishes.height) != 2 ||
                wishes.width < 100 || wishes.height < 100 || wishes.width > 8000 || wishes.height > 8000)
                throw std::runtime_error("a size looks like 750x1334");
            wishes.sized = true;
        } else if (word == "--set") {
            std::string pair = value();
            std::size_t sign = pair.find('=');
            if (sign == std::string::npos) throw std::runtime_error("a setting looks like NAME=VALUE");
            wishes.phone.settings[pair.substr(0, sign)] = pair.substr(sign + 1);
        } else if (DEVELOPMENT && (word == "--game" || word == "--grade" || word == "--scene")) {
            wishes.phone.settings[word.substr(2)] = value();
        } else if (word == "--shot") {
            wishes.shot = value();
        } else if (word == "--time") {
            wishes.seconds = std::strtof(value().c_str(), nullptr);
        } else if (word == "--journal") {
            wishes.journal = value();
            wishes.phone.journal = std::make_shared<Journal>();
        } else if (word == "--replay") {
            const std::string path = value();
            const std::optional<Journal> journal = Journal::Parse(ReadFile(path).value_or(""));
            if (!journal) throw std::runtime_error(path + " is no journal");
            wishes.phone.journal = std::make_shared<Journal>(*journal);
        } else if (word != "--development") {
            std::fputs(USAGE, stderr);
            std::exit(word == "--help" ? 0 : 2);
        }
    }
    return wishes;
}

void Write(const std::string& path, std::string_view bytes) {
    std::ofstream file(path, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    if (!file.flush()) throw std::runtime_error("can't write " + path);
}

// The game for some seconds, at its own pace, into a picture.
void Shoot(const Wishes& wishes) {
    std::string problem;
    std::unique_ptr<Display> display = Display::Offscreen(wishes.width, wishes.height, &problem);
    if (!display) throw std::runtime_error("nothing to draw on: " + problem);
    Phone phone(wishes.phone);
    display->Attach(phone);
    phone.Do(game::Begin);
    double until = MakeSystemClock()->RealSeconds() + static_cast<double>(wishes.seconds);
    while (MakeSystemClock()->RealSeconds() < until) {
        if (phone.CatchUp() == 0) usleep(1000);
    }
    display->Draw();
    std::vector<uint8_t> png = EncodePng(display->TakePicture());
    Write(wishes.shot, {reinterpret_cast<const char*>(png.data()), png.size()});
    display->Detach();
}

// The server that the game brings along. Copies of the game on one machine share it: the first one has it,
// and when that is closed, one of the others goes on with it at the same ports.
class OwnServer {
public:
    // With `hasUser` a new phone has a user at once; otherwise it begins with the first run.
    OwnServer(std::string folder, bool hasUser)
        : m_services({.folder = std::move(folder), .webPort = 0, .roomPort = 0}) {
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
        if (!wishes.journal.empty()) Write(wishes.journal, wishes.phone.journal->Save());
        return 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "zuzubell: %s\n", problem.what());
        return 1;
    }
}
