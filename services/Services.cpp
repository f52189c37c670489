#include "services/Services.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "services/game/GameServer.h"
#include "services/game/HttpFront.h"
#include "services/game/Neighbours.h"
#include "services/room/RoomServer.h"

namespace services {
namespace {

// Held by the process that serves the folder, and free as soon as that ends, whatever ended it. It holds the
// ports, so that others find them.
class FolderLock {
public:
    ~FolderLock() {
        if (m_file >= 0) close(m_file);
    }
    bool Take(const std::string& folder) {
        if (m_file < 0) {
            std::filesystem::create_directories(folder);
            m_file = open((folder + "/ports").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        }
        return m_file < 0 || flock(m_file, LOCK_EX | LOCK_NB) == 0;
    }
    void Read(int& webPort, int& roomPort) const {
        char text[32] = {};
        int web = 0, room = 0;
        if (pread(m_file, text, sizeof text - 1, 0) > 0 && std::sscanf(text, "%d %d", &web, &room) == 2)
            webPort = web, roomPort = room;
    }
    void Write(int webPort, int roomPort) const {
        char text[32] = {};  // always as long, so that it is never half of two
        std::snprintf(text, sizeof text, "%5d %5d\n", webPort, roomPort);
        if (m_file >= 0 && pwrite(m_file, text, 12, 0) != 12) std::perror("ports");
    }

private:
    int m_file = -1;
};

}  // namespace

struct Services::State {
    ServicesOptions options;
    FolderLock lock;
    int webPort = 0, roomPort = 0;
    // The doors close before what they lead to.
    std::unique_ptr<GameServer> game;
    std::unique_ptr<RoomServer> rooms;
    std::unique_ptr<HttpFront> front;
};

std::string Services::DefaultFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/zuzubell/server";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/zuzubell/server";
}

Services::Services(ServicesOptions options) : m_state(std::make_unique<State>()) {
    m_state->options = std::move(options);
}

Services::~Services() = default;

bool Services::Start() {
    State& state = *m_state;
    const ServicesOptions& options = state.options;
    const bool isFree = options.folder.empty() || state.lock.Take(options.folder);
    if (!options.folder.empty()) state.lock.Read(state.webPort, state.roomPort);
    if (!isFree) return false;
    HttpFrontOptions front;
    front.address = options.openToOthers ? "0.0.0.0" : "127.0.0.1";
    front.port = options.webPort > 0 ? options.webPort : state.webPort;
    front.certificateFile = options.certificateFile;
    front.keyFile = options.keyFile;
    front.biggestBody = GameServer::BIGGEST_BODY;
    const auto open = [&] {
        state.front = std::make_unique<HttpFront>(
            front, [&state](const engine::HttpRequest& request, std::string_view from) {
                return state.game->Answer(request, from);
            });
        return state.front->TakePort();
    };
    if (!open()) {
        if (options.webPort > 0)
            throw std::runtime_error("port " + std::to_string(options.webPort) + " is taken");
        front.port = 0;
        if (!open()) throw std::runtime_error("this machine has no free port");
    }

    const bool developerCalls = DEVELOPMENT || !options.openToOthers;
    state.game =
        std::make_unique<GameServer>(GameServerOptions{options.folder, nullptr, options.log, developerCalls});
    RoomServerOptions rooms;
    rooms.port = static_cast<std::uint16_t>(options.roomPort > 0 ? options.roomPort : state.roomPort);
    rooms.localOnly = !options.openToOthers;
    rooms.threads = options.openToOthers ? 4 : 1;
    rooms.checkToken = [&state](std::int32_t userId, std::string_view token) {
        return state.game->CheckToken(userId, token);
    };
    if (!options.openToOthers) rooms.guests = NeighboursAsGuests();
    state.rooms = std::make_unique<RoomServer>(rooms);
    if (!state.rooms->Start()) {
        if (options.roomPort > 0)
            throw std::runtime_error("UDP port " + std::to_string(options.roomPort) + " is taken");
        rooms.port = 0;
        state.rooms = std::make_unique<RoomServer>(rooms);
        if (!state.rooms->Start()) throw std::runtime_error("this machine has no free UDP port");
    }
    state.webPort = state.front->Port();
    state.roomPort = state.rooms->Port();
    state.lock.Write(state.webPort, state.roomPort);
    state.front->Open();
    return true;
}

int Services::WebPort() const { return m_state->webPort; }
int Services::RoomPort() const { return m_state->roomPort; }
int Services::PhoneCount() const { return m_state->rooms ? m_state->rooms->PhoneCount() : 0; }

GameServer& Services::game() { return *m_state->game; }

}  // namespace services
