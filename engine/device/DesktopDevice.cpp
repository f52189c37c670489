#include "engine/device/DesktopDevice.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/draw/Display.h"

namespace engine {

bool DesktopDevice::OpenUrl(const std::string& url) { return Open(url, url); }

bool DesktopDevice::ShareFile(const std::string& path) {
    return Open("file://" + std::filesystem::absolute(path).string(), path);
}

bool DesktopDevice::Open(const std::string& url, const std::string& what) {
    std::string program = "xdg-open", address = url;
    char* const words[] = {program.data(), address.data(), nullptr};
    // A browser lives on, and would keep the port of this game's rooms from whoever goes on with them.
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    pid_t process = 0;
    const int error = posix_spawnp(&process, words[0], &actions, nullptr, words, environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) return false;
    m_openings.push_back({process, what, std::chrono::steady_clock::now()});
    return true;
}

std::string DesktopDevice::TakeNotOpened() {
    // Some browsers keep it waiting until they are closed, and what they say then is no concern of ours.
    constexpr std::chrono::seconds SEARCH{20};
    for (auto opening = m_openings.begin(); opening != m_openings.end(); ++opening) {
        int status = 0;
        if (waitpid(opening->process, &status, WNOHANG) == 0) continue;
        const Opening ended = *opening;
        m_openings.erase(opening);
        const bool isFound = status == 0 || std::chrono::steady_clock::now() - ended.start > SEARCH;
        return isFound ? std::string() : ended.what;
    }
    return {};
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
