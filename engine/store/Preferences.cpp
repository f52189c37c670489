#include "engine/store/Preferences.h"

#include <filesystem>

#include "engine/kernel/Log.h"

namespace engine {

namespace {

std::string PathOf(const std::string& folder) {
    if (folder.empty()) return {};
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return (std::filesystem::path(folder) / Preferences::FILE_NAME).string();
}

}  // namespace

Preferences::Preferences() : m_store(PathOf(Phone::Current().Options().dataFolder)) {
    if (!m_store.Problem().empty()) LogWarning("preferences: " + m_store.Problem());
}

std::string Preferences::Get(std::string_view key) {
    return Phone::Current().FromOutside("preferences", [&] { return m_store.Get(key); });
}

void Preferences::Flush() { Report(m_store.Flush()); }

void Preferences::Together(const std::function<void()>& work) { Report(m_store.Together(work)); }

void Preferences::Report(bool written) {
    if (!written) LogWarning("preferences were not written: " + m_store.Problem());
}

}  // namespace engine
