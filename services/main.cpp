// The server for phones on several machines. Without arguments it serves this machine only.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>
#include <string_view>

#include "services/Services.h"

namespace {

constexpr const char* USAGE =
    "zuzubell_server [options]\n"
    "  --open                 let other machines in\n"
    "  --folder DIR           where accounts and packs are kept\n"
    "  --port N               web port (8480); rooms use --room-port (8481, UDP)\n"
    "  --room-port N\n"
    "  --certificate FILE     serve https, with --key\n"
    "  --key FILE\n"
    "  --quiet                no line for every call\n";

// A port, or an end with a sentence.
int Port(const std::string& text) {
    char* end = nullptr;
    const long port = std::strtol(text.c_str(), &end, 10);
    if (text.empty() || *end != '\0' || port < 1 || port > 65535) {
        std::fprintf(stderr, "a port is a number from 1 to 65535, not \"%s\"\n", text.c_str());
        std::exit(2);
    }
    return static_cast<int>(port);
}

}  // namespace

int main(int count, char** arguments) {
    services::ServicesOptions options;
    options.folder = services::Services::DefaultFolder();
    bool quiet = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        const auto value = [&]() -> std::string { return i + 1 < count ? arguments[++i] : ""; };
        if (name == "--open") {
            options.openToOthers = true;
        } else if (name == "--folder") {
            options.folder = value();
        } else if (name == "--port") {
            options.webPort = Port(value());
        } else if (name == "--room-port") {
            options.roomPort = Port(value());
        } else if (name == "--certificate") {
            options.certificateFile = value();
        } else if (name == "--key") {
            options.keyFile = value();
        } else if (name == "--quiet") {
            quiet = true;
        } else {
            std::fputs(USAGE, stderr);
            return name == "--help" ? 0 : 2;
        }
    }
    if (!quiet) options.log = [](const std::string& line) { std::printf("%s\n", line.c_str()); };
    std::setvbuf(stdout, nullptr, _IOLBF, 0);

    // Every thread inherits this, so that the signals wait for sigwait() below.
    sigset_t signals;
    sigemptyset(&signals);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&signals, signal);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    std::signal(SIGPIPE, SIG_IGN);

    try {
        services::Services server(options);
        if (!server.Start()) {
            std::fprintf(stderr,
                         "The game or another server uses the folder %s.\n"
                         "Close it first, or name another folder with --folder.\n",
                         options.folder.c_str());
            return 1;
        }
        const bool secure = !options.certificateFile.empty();
        std::printf("serving %s on %s://%s:%d, rooms on UDP %d\n", options.folder.c_str(),
                    secure ? "https" : "http", options.openToOthers ? "0.0.0.0" : "127.0.0.1",
                    server.WebPort(), server.RoomPort());
        if (options.openToOthers && !secure) {
            std::puts(
                "WARNING: open to other machines without a certificate. Whoever listens on the way can take\n"
                "         over accounts. Give --certificate and --key unless this is your own network.");
        }
        int signal = 0;
        sigwait(&signals, &signal);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The server doesn't start: %s (its folder is %s)\n", error.what(),
                     options.folder.c_str());
        return 1;
    }
    return 0;
}
