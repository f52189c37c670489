/*
 * Runs the game server, its HTTP front and the room server in one process, with a folder lock that
 * keeps two processes from serving the same folder. Start claims the folder, takes the web port,
 * creates the game server, starts the rooms, writes both ports into the lock's note and only then
 * opens the front. The note serves two readers: a process that finds the folder taken learns the
 * ports in use, and a later server tries the same ports again.
 */
#include "services/Services.h"

#include <cstdio>
#include <stdexcept>

#include "engine/store/FolderLock.h"
#include "services/game/GameServer.h"
#include "services/game/HttpFront.h"
#include "services/game/Neighbours.h"
#include "services/room/RoomServer.h"

namespace services {
struct Services::State {
    ServicesOptions options;
    // Members are destroyed in reverse order, so the lock, declared before the servers, outlives
    // them and the folder stays claimed until they are gone.
    engine::FolderLock lock;  // whose note tells others the ports
    int webPort = 0, roomPort = 0;
    // The doors close before what they lead to.
    std::unique_ptr<GameServer> game;
    std::unique_ptr<RoomServer> rooms;
    std::unique_ptr<HttpFront> front;
};

std::string Services::DefaultFolder() { return engine::FolderLock::InHome("server"); }

Services::Services(ServicesOptions options) : m_state(std::make_unique<State>()) {
    m_state->options = std::move(options);
}

Services::~Services() = default;

bool Services::Start() {
    State& state = *m_state;
    const ServicesOptions& options = state.options;
    // Without a folder there is nothing to claim, and the start goes ahead without the lock.
    const bool isFree = options.folder.empty() || state.lock.Take(options.folder, "ports");
    // Read before the early return, so that WebPort() and RoomPort() answer with the other
    // process's ports. A note without numbers leaves both at 0, which below means any free port.
    std::sscanf(state.lock.Note().c_str(), "%d %d", &state.webPort, &state.roomPort);
    if (!isFree) return false;
    HttpFrontOptions front;
    front.address = options.openToOthers ? "0.0.0.0" : "127.0.0.1";
    front.port = options.webPort > 0 ? options.webPort : state.webPort;
    front.certificateFile = options.certificateFile;
    front.keyFile = options.keyFile;
    front.biggestBody = GameServer::BIGGEST_BODY;
    const auto open = [&] {
        // The handler looks up state.game at each request, and that is still null here. The port
        // is therefore only taken now, and Open() waits until everything behind it exists.
        state.front = std::make_unique<HttpFront>(
            front, [&state](const engine::HttpRequest& request, std::string_view from) {
                return state.game->Answer(request, from);
            });
        return state.front->TakePort();
    };
    // A port the caller asked for must be had or the start fails; one remembered from the note is
    // only a preference and gives way to any free port.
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
    const int roomPort = options.webPort > 0 ? engine::RoomPort(options.webPort) : state.roomPort;
    rooms.port = static_cast<std::uint16_t>(roomPort);
    rooms.localOnly = !options.openToOthers;
    rooms.threads = options.openToOthers ? 4 : 1;
    rooms.checkToken = [&state](std::int32_t userId, std::string_view token) {
        return state.game->CheckToken(userId, token);
    };
    if (!options.openToOthers) rooms.guests = NeighboursAsGuests();
    state.rooms = std::make_unique<RoomServer>(rooms);
    if (!state.rooms->Start()) {
        if (options.webPort > 0)
            throw std::runtime_error("UDP port " + std::to_string(roomPort) + " is taken");
        rooms.port = 0;
        // The options are handed over at construction, so trying another port takes a new
        // RoomServer.
        state.rooms = std::make_unique<RoomServer>(rooms);
        if (!state.rooms->Start()) throw std::runtime_error("this machine has no free UDP port");
    }
    state.webPort = state.front->Port();
    state.roomPort = state.rooms->Port();
    // Ports have at most five digits, so the note is always 12 characters and fits with its end
    // mark: 8080 and 9000 become " 8080  9000" and a line break. sscanf skips the padding when it
    // reads them back.
    char note[16];
    std::snprintf(note, sizeof note, "%5d %5d\n", state.webPort, state.roomPort);
    state.lock.SetNote(note);
    state.front->Open();
    return true;
}

int Services::WebPort() const { return m_state->webPort; }
int Services::RoomPort() const { return m_state->roomPort; }
int Services::PhoneCount() const { return m_state->rooms ? m_state->rooms->PhoneCount() : 0; }

// Needs a Start() that returned true; before that, or after false, there is no game server to
// refer to.
GameServer& Services::game() { return *m_state->game; }

}  // namespace services
