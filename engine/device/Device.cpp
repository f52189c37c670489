#include "engine/device/Device.h"

#include <sys/utsname.h>

#include <fstream>

#include "engine/base/Digest.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"

namespace engine {

// The account hangs on this id alone, so a copy of it lies beside the store, which a bad disk may damage.
std::string Device::UniqueId() {
    constexpr std::string_view KEY = "device.id";
    if (!m_id.empty()) return m_id;
    const std::string file = DataFolder() + "/device.id";
    const auto copy = [&] {
        std::string kept;
        if (!DataFolder().empty()) std::ifstream(file) >> kept;
        const bool isId =
            kept.size() == 32 && kept.find_first_not_of("0123456789abcdef") == std::string::npos;
        return isId ? kept : std::string();
    };
    m_id = Preferences::instance().Get(KEY);
    if (m_id.empty()) {
        m_id = Phone::Current().FromOutside("device.id", [&] {
            const std::string kept = copy();
            return kept.empty() ? ToHex(RandomBytes(16)) : kept;
        });
        Preferences::instance().Set(KEY, m_id);
        Preferences::instance().Flush();
    }
    const auto& journal = Phone::Current().Options().journal;
    const bool isReplay = journal && journal->IsReplaying();
    if (!isReplay && !DataFolder().empty() && copy() != m_id) std::ofstream(file) << m_id;
    return m_id;
}

std::string Device::Model() const { return Phone::Current().Setting("device.model", "PC"); }

std::string Device::System() const {
    std::string set = Phone::Current().Setting("device.os");
    if (!set.empty()) return set;
    utsname name{};
    return uname(&name) == 0 ? std::string(name.sysname) + " " + name.release : "unknown";
}

std::string Device::Version() const { return Phone::Current().Setting("app.version", "1.0.0"); }

bool Device::OpenUrl(const std::string& url) {
    for (std::string_view kind : {"https://", "http://", "mailto:"})
        if (url.starts_with(kind)) return m_driver->OpenUrl(url);
    LogWarning("an address of this kind is not opened: " + url.substr(0, url.find(':')));
    return false;
}

}  // namespace engine
