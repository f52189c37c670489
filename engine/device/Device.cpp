#include "engine/device/Device.h"

#include <sys/utsname.h>

#include "engine/base/Digest.h"
#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"

namespace engine {

std::string Device::UniqueId() {
    constexpr std::string_view KEY = "device.id";
    if (m_id.empty()) m_id = Preferences::instance().Get(KEY);
    if (m_id.empty()) {
        m_id = Phone::Current().FromOutside("device.id", [] { return ToHex(RandomBytes(16)); });
        Preferences::instance().Set(KEY, m_id);
        Preferences::instance().Flush();
    }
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
