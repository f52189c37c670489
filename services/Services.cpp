#include "services/Services.h"

#include <cstdlib>
#include <stdexcept>

#include "services/game/GameServer.h"
#include "services/game/HttpFront.h"
#include "services/room/RoomServer.h"

namespace services {

struct Services::State {
    ServicesOptions options;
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
    HttpFrontOptions front;
    front.address = options.openToOthers ? "0.0.0.0" : "127.0.0.1";
    front.port = options.webPort;
    front.certificateFile = options.certificateFile;
    front.keyFile = options.keyFile;
    front.biggestBody = GameServer::BIGGEST_BODY;
    state.front = std::make_unique<HttpFront>(
        front, [&state](const engine::HttpRequest& request, std::string_view from) {
            return state.game->Answer(request, from);
        });
    if (!state.front->TakePort()) return false;

    const bool developerCalls = DEVELOPMENT || !options.openToOthers;
    state.game =
        std::make_unique<GameServer>(GameServerOptions{options.folder, nullptr, options.log, developerCalls});
    RoomServerOptions rooms;
    rooms.port = static_cast<std::uint16_t>(options.roomPort);
    rooms.localOnly = !options.openToOthers;
    rooms.threads = options.openToOthers ? 4 : 1;
    rooms.checkToken = [&state](std::int32_t userId, std::string_view token) {
        return state.game->CheckToken(userId, token);
    };
    state.rooms = std::make_unique<RoomServer>(rooms);
    if (!state.rooms->Start()) {
        throw std::runtime_error("UDP port " + std::to_string(options.roomPort) + " is taken");
    }
    state.front->Open();
    return true;
}

GameServer& Services::game() { return *m_state->game; }

}  // namespace services
