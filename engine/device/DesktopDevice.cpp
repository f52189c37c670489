#include "engine/device/DesktopDevice.h"

#include <SDL.h>

#include "engine/draw/Display.h"

namespace engine {

bool DesktopDevice::OpenUrl(const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; }

void DesktopDevice::KeepAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

bool DesktopDevice::IsFullScreen() {
    auto* window = static_cast<SDL_Window*>(m_display.Window());
    return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0;
}

void DesktopDevice::SetFullScreen(bool full) {
    if (auto* window = static_cast<SDL_Window*>(m_display.Window()))
        SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

}  // namespace engine
