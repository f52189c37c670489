#include "engine/device/DesktopDevice.h"

#include <SDL.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/draw/Display.h"

namespace engine {

bool DesktopDevice::OpenUrl(const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; }

bool DesktopDevice::ShareFile(const std::string& path) {
    return OpenUrl("file://" + std::filesystem::absolute(path).string());
}

void DesktopDevice::KeepAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

bool DesktopDevice::IsFullScreen() {
    auto* window = static_cast<SDL_Window*>(m_display.Window());
    return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0;
}

void DesktopDevice::SetFullScreen(bool full) {
    if (auto* window = static_cast<SDL_Window*>(m_display.Window()))
        SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

// Desktops call it by a word of the user's language and write down which.
std::string DesktopDevice::PictureFolder() {
    const char* home = std::getenv("HOME");
    if (!home) return {};
    const std::string base = home;
    std::string folder = base + "/Pictures", line;
    constexpr std::string_view KEY = "XDG_PICTURES_DIR=\"$HOME/";
    std::ifstream names(base + "/.config/user-dirs.dirs");
    while (std::getline(names, line))
        if (line.starts_with(KEY) && line.ends_with('"'))
            folder = base + "/" + line.substr(KEY.size(), line.size() - KEY.size() - 1);
    return std::filesystem::is_directory(folder) ? folder : base;
}

}  // namespace engine
