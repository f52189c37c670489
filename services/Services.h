// Everything that phones talk to, on this machine: the game server behind a web address, and the room server.
// The program zuzubell_server is this with a command line; the game runs it in its own process unless it is
// told of another server.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/net/Ports.h"

namespace services {

class GameServer;

struct ServicesOptions {
    std::string folder;         // what is kept; see DefaultFolder()
    bool openToOthers = false;  // machines other than this one
    // The rooms are at its engine::RoomPort(). 0: those of the folder's last server if they are free, else
    // any.
    int webPort = engine::WEB_PORT;
    std::string certificateFile;  // with these the web address is https
    std::string keyFile;
    std::function<void(const std::string&)> log;
};

class Services {
public:
    static std::string DefaultFolder();  // in the user's data folder

    explicit Services(ServicesOptions options);
    ~Services();

    // False when another process serves this folder: the ports are then that one's, and it may be tried again
    // when that has ended. Throws when a wished port is taken, or the folder can't be used.
    bool Start();
    int WebPort() const;
    int RoomPort() const;
    int PhoneCount() const;  // in this process's rooms and lobbies, which end with it
    GameServer& game();

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace services
