// A window on a computer as the player's phone.
#pragma once
#include <chrono>
#include <functional>
#include <string>
#include <vector>

#include "engine/device/Device.h"

namespace engine {

class Display;

class DesktopDevice : public DeviceDriver {
public:
    // `quit` is called when the game wants to end. The display must outlive this object.
    DesktopDevice(Display& display, std::function<void()> quit)
        : m_display(display), m_quit(std::move(quit)) {}

    bool OpenUrl(const std::string& url) override;
    bool ShareFile(const std::string& path) override;  // shows it; the viewer can send it on
    void KeepAwake(bool awake) override;
    bool IsFullScreen() override;
    void SetFullScreen(bool full) override;
    void Quit() override { m_quit(); }
    std::string PictureFolder() override;

    // An address or a file for which the desktop has found no program after all; empty when there is none.
    std::string TakeNotOpened();

private:
    struct Opening {
        int process;
        std::string what;
        std::chrono::steady_clock::time_point start;
    };
    bool Open(const std::string& url, const std::string& what);

    Display& m_display;
    std::function<void()> m_quit;
    std::vector<Opening> m_openings;
};

}  // namespace engine
