/*
 * Ties a PreferenceStore to the current phone: Get goes through FromOutside, and the result of
 * each Flush or Together through Report. After a failure m_nextTry holds the time from which the
 * handler at Phase::END tries again; a success clears it.
 */
#include "engine/store/Preferences.h"

#include <filesystem>

#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"

namespace engine {

namespace {

constexpr double TRY_AGAIN = 5.0;  // seconds

// A replay reads what the journal says, and must not write over what the player has.
std::string PathOf(const PhoneOptions& options) {
    const std::string& folder = options.dataFolder;
    if (folder.empty() || (options.journal && options.journal->IsReplaying())) return {};
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return (std::filesystem::path(folder) / Preferences::FILE_NAME).string();
}

}  // namespace

Preferences::Preferences() : m_store(PathOf(Phone::Current().Options())) {
    if (!m_store.Problem().empty()) LogWarning("preferences: " + m_store.Problem());
    Phone::Current().On(Phase::END) += Bind(this, [this] {
        if (m_nextTry && Time::Real() >= *m_nextTry) Flush();
    });
}

Preferences::~Preferences() {
    // Set only while a failed write is waiting, which gets one last attempt here.
    if (m_nextTry) m_store.Flush();
}

std::string Preferences::Get(std::string_view key) {
    return Phone::Current().FromOutside("preferences", [&] { return m_store.Get(key); });
}

void Preferences::Flush() { Report(m_store.Flush()); }

void Preferences::Together(const std::function<void()>& work) { Report(m_store.Together(work)); }

void Preferences::Report(bool written) {
    if (written) return m_nextTry.reset();
    // Warns only at the first failure in a row. Each further one just moves the time on: failed at
    // 10.0, tried again from 15.0.
    if (!m_nextTry) LogWarning("preferences were not written: " + m_store.Problem());
    m_nextTry = Time::Real() + TRY_AGAIN;
}

}  // namespace engine
