/*
 * Gives the game a lasting id for the phone, its names from the settings, and a way to open links
 * and files through the driver. UniqueId looks in memory, then in the preferences, then at a copy
 * in the data folder, and makes a random id last. OpenUrl and ShareFile raise onNotOpened when the
 * driver refuses at once.
 */
#include "engine/device/Device.h"

#include <sys/utsname.h>

#include <algorithm>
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
    // Gives the copy only when it has exactly 32 lowercase hexadecimal digits, the length that 16
    // random bytes come to. A missing or cut file counts as no copy.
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
    // Renews a missing or differing copy even if the id came from the preferences. A replay leaves
    // the file as it is.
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
    for (std::string_view kind : {"https://", "http://", "mailto:"}) {
        if (!url.starts_with(kind)) continue;
        const bool isOpened = m_driver->OpenUrl(url);
        if (!isOpened) onNotOpened(url);
        return isOpened;
    }
    // Only the part before the colon is logged, not the address; without a colon it is the whole
    // text.
    LogWarning("an address of this kind is not opened: " + url.substr(0, url.find(':')));
    return false;
}

bool Device::ShareFile(const std::string& path) {
    const bool isOpened = m_driver->ShareFile(path);
    if (!isOpened) onNotOpened(path);
    return isOpened;
}

bool IsSharedDeviceId(std::string_view id) {
    constexpr std::string_view SHARED[] = {
        "cd9e459ea708a948d5c2f5a6ca8838cf", "a739e25e1b02fac2c9d8f5d10fbc8856",
        "bed4f26ac0edaf9a3583d0b25eed9668", "21371d265b5711b289344b479f583909",
        "89eecc29efc05b54401842cb0b93466d", "5c1329565a23732695e07684dffe80a8",
    };
    return std::ranges::find(SHARED, id) != std::end(SHARED);
}

}  // namespace engine
