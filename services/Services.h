// Everything that phones talk to, on this machine: the game server behind a web address, and the room server.
// The program zuzubell_server is this with a command line; the game runs it in its own process unless it is
// told of another server.
#pragma once
#include <functional>
#include <memory>
#include <string>

namespace services {

class GameServer;

struct ServicesOptions {
    std::string folder;         // what is kept; see DefaultFolder()
    bool openToOthers = false;  // machines other than this one
    int webPort = 8480;
    int roomPort = 8481;
    std::string certificateFile;  // with these the web address is https
    std::string keyFile;
    std::function<void(const std::string&)> log;
};

class Services {
public:
    static std::string DefaultFolder();  // in the user's data folder

    explicit Services(ServicesOptions options);
    ~Services();

    // False when the web port is taken: another copy of the game serves this machine, and phones use that.
    bool Start();
    GameServer& game();

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace services
