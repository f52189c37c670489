#include "game/core/PluginUtility.h"

#include <algorithm>
#include <filesystem>

#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "game/core/Cipher.h"

namespace game {

namespace {

// What a computer offers: a version, and a folder for pictures.
class ComputerPlugin : public UtilPlugin {
public:
    PluginValue Call(std::string_view method, const std::vector<PluginValue>& arguments) override {
        if (method == "getVersionName") return Device::instance().Version();
        if (method == "saveScreenShot") {
            SavePicture(std::get<std::string>(arguments[0]), std::get<std::string>(arguments[1]));
        }
        return {};
    }

private:
    static void SavePicture(const std::string& file, const std::string& album) {
        namespace fs = std::filesystem;
        const fs::path folder = fs::path(Device::instance().PictureFolder()) / album;
        std::error_code problem;
        fs::create_directories(folder, problem);
        if (!problem)
            fs::copy_file(file, folder / fs::path(file).filename(), fs::copy_options::overwrite_existing,
                          problem);
        if (!problem) fs::remove(file, problem);
        if (problem) LogWarning("the picture could not be saved: " + problem.message());
        const std::string code = problem ? "ERROR" : "SUCCESS";
        Phone::Current().Post([code] { PluginUtility::instance().CallBackFinishSaveScreenShot(code); });
    }
};

}  // namespace

PluginUtility::PluginUtility() : m_plugin(std::make_shared<ComputerPlugin>()) {}

bool PluginUtility::checkInvalid(std::string_view identifier) { return IsSharedDeviceId(identifier); }

std::string PluginUtility::GetUniqueId() const {
    const std::string own = Device::instance().UniqueId();
    if (!checkInvalid(own)) return own;
    for (const std::string& source : {getIMEI(), getIMSI(), getMacAddress("wlan0")}) {
        const std::string id = Cipher::hash_md5(source);
        if (!source.empty() && !checkInvalid(id)) return id;
    }
    const std::string last = getMacAddress("eth0");
    return last.empty() ? last : Cipher::hash_md5(last);
}

std::string PluginUtility::BundleVersion() const {
    const std::string version = Text("getVersionName");
    return version.empty() ? std::string(ERROR_BUNDLE_VERSOIN) : version;
}

int32_t PluginUtility::getCurrentBattery() const {
    const PluginValue value = Ask("getCurrentBattery");
    const int32_t* level = std::get_if<int32_t>(&value);
    return level ? *level : 0;
}

void PluginUtility::SaveScreenShot(std::string filePath, Action<const std::string&> callback) {
    screenShotEndAction = std::move(callback);
    Ask("saveScreenShot", {std::move(filePath), std::string(FOLDER_SCREENSHOT)});
}

void PluginUtility::CallBackFinishDateSet(const std::string& date) const {
    LogInfo("CallBackFinishDateSet " + date);
}

std::string PluginUtility::Text(std::string_view method, const std::vector<PluginValue>& arguments) const {
    const PluginValue value = Ask(method, arguments);
    const std::string* text = std::get_if<std::string>(&value);
    return text ? *text : std::string();
}

bool PluginUtility::Flag(std::string_view method, const std::vector<PluginValue>& arguments) const {
    const PluginValue value = Ask(method, arguments);
    const bool* flag = std::get_if<bool>(&value);
    return flag && *flag;
}

}  // namespace game
