// The server for phones on several machines. Without arguments it serves this machine only.
#include <csignal>
#include <cstdio>
#include <exception>
#include <string>

#include "engine/base/CommandLine.h"
#include "engine/base/Text.h"
#include "services/Services.h"

namespace {

constexpr const char* USAGE =
    "zuzubell_server [options]\n"
    "  --open                 let other machines in\n"
    "  --folder DIR           where accounts and packs are kept\n"
    "  --port N               web port (8480); the rooms use the next one, over UDP\n"
    "  --certificate FILE     serve https, with --key; it must be one that the phones' systems trust\n"
    "  --key FILE\n"
    "  --quiet                no line for every call\n";

// Text that is no number becomes 0 and falls under the same check as a port out of range. The top
// is 65534 because the rooms take the port after this one, and 65535 is the last there is.
int Port(engine::CommandLine& line) {
    const int port = engine::ParseInt(line.Value()).value_or(0);
    if (port < 1 || port > 65534) line.Refuse("is no port; these are numbers from 1 to 65534");
    return port;
}

// A script's empty variable must not serve less than was asked for.
std::string Name(engine::CommandLine& line) {
    std::string name = line.Value();
    if (name.empty()) line.Refuse("is no name");
    return name;
}

}  // namespace

int main(int count, char** words) {
    services::ServicesOptions options;
    // Set before the options are read, so that --folder replaces it. Of an option given twice, the
    // last value counts.
    options.folder = services::Services::DefaultFolder();
    bool quiet = false;
    for (engine::CommandLine line(count, words, USAGE); line.Next();) {
        if (line.Is("--open")) {
            options.openToOthers = true;
        } else if (line.Is("--folder")) {
            options.folder = Name(line);
        } else if (line.Is("--port")) {
            options.webPort = Port(line);
        } else if (line.Is("--certificate")) {
            options.certificateFile = Name(line);
        } else if (line.Is("--key")) {
            options.keyFile = Name(line);
        } else if (line.Is("--quiet")) {
            quiet = true;
        } else {
            line.Refuse();
        }
    }
    // True if just one of the two is given; both or neither pass.
    if (options.certificateFile.empty() != options.keyFile.empty()) {
        std::fputs("--certificate and --key need each other\n", stderr);
        return 2;
    }
    if (!quiet) options.log = [](const std::string& line) { std::printf("%s\n", line.c_str()); };
    // Into a file or a pipe the C library would otherwise hold lines back until its buffer is
    // full, and the log would lag.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);

    // Every thread inherits this, so that the signals wait for sigwait() below.
    sigset_t signals;
    sigemptyset(&signals);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&signals, signal);
    // A signal that comes during the start stays pending, and sigwait() then returns at once, so
    // an early Ctrl+C still ends the server in order.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    // Writing to a connection that the other side has closed raises SIGPIPE, which by default ends
    // the process. Ignored, it leaves just a failed write.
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
        // The main thread sleeps here until SIGINT or SIGTERM comes. The end of the block then
        // destroys the server before main() returns 0.
        sigwait(&signals, &signal);
    } catch (const std::exception& error) {
        // The server is gone by now, but the options stand outside the block and can still be
        // read.
        std::fprintf(stderr, "The server doesn't start: %s (its folder is %s)\n", error.what(),
                     options.folder.c_str());
        return 1;
    }
    return 0;
}
