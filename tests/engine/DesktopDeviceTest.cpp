#include "engine/device/DesktopDevice.h"

#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/draw/Display.h"
#include "tests/harness/TempFolder.h"

using namespace engine;

// The desktop's program finds nothing that opens the page, except when it has been given the game's port.
TEST(DesktopDevice, WhatItOpensGetsNoPortOfTheGame) {
    const std::unique_ptr<Display> display = Display::Offscreen(8, 8);
    ASSERT_TRUE(display);
    const TempFolder folder;
    std::filesystem::create_directories(std::string(folder));
    const int port = socket(AF_INET, SOCK_DGRAM, 0);
    const std::string program = folder + "/xdg-open";
    // The script ends with 0 if the socket's number is open in its own shell and with 3 if not, so
    // getting the address back from TakeNotOpened shows the socket was not passed on.
    std::ofstream(program) << "#!/bin/sh\n[ -e /proc/$$/fd/" << port << " ] || exit 3\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder + ":" + path).c_str(), 1);

    DesktopDevice device(*display, [] {});
    EXPECT_TRUE(device.OpenUrl("http://bell.example"));
    std::string notOpened;
    // The outcome comes later than OpenUrl's return, so this polls up to 1000 times 10 ms, about
    // ten seconds.
    for (int tries = 0; notOpened.empty() && tries < 1000; ++tries) {
        usleep(10'000);
        notOpened = device.TakeNotOpened();
    }
    EXPECT_EQ(notOpened, "http://bell.example");
    setenv("PATH", path.c_str(), 1);
    close(port);
}
