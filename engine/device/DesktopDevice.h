// A window on a computer as the player's phone.
#pragma once
#include <functional>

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

private:
    Display& m_display;
    std::function<void()> m_quit;
};

}  // namespace engine
