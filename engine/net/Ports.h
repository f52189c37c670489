// Where phones look for a server of which they know only the name.
#pragma once

namespace engine {

inline constexpr int WEB_PORT = 8480;

constexpr int RoomPort(int webPort) { return webPort + 1; }  // over UDP

}  // namespace engine
