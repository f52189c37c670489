/*
 * Checks that SetServer fills in what a given address lacks, http and port 8480, keeps its path,
 * and puts the rooms on the same host one port higher, so 9000 leads to 9001.
 */
#include "game/App.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(App, FindsTheServerAndItsRooms) {
    struct {
        const char *given, *server, *host, *port;
    } cases[] = {
        {"192.168.0.10", "http://192.168.0.10:8480", "192.168.0.10", "8481"},
        {"t", "http://t:8480", "t", "8481"},
        {"bell:9000", "http://bell:9000", "bell", "9001"},
        {"https://bell.example/game", "https://bell.example:8480/game", "bell.example", "8481"},
    };
    for (auto& c : cases) {
        PhoneOptions options;
        game::SetServer(options, c.given);
        EXPECT_EQ(options.settings["server"], c.server);
        EXPECT_EQ(options.settings["rooms.host"], c.host);
        EXPECT_EQ(options.settings["rooms.port"], c.port);
    }
}
