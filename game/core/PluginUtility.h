// The bridge to what only the phone's own system can do, and the id by which the server knows this phone.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/kernel/Action.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

using PluginValue = std::variant<std::monostate, std::string, int32_t, bool>;

// The system's side of the bridge, asked by the names of its methods. A method that it doesn't have gives
// nothing.
class UtilPlugin {
public:
    virtual ~UtilPlugin() = default;
    virtual PluginValue Call(std::string_view method, const std::vector<PluginValue>& arguments) = 0;
};

class PluginUtility : public Singleton<PluginUtility> {
public:
    static constexpr std::string_view ERROR_BUNDLE_VERSOIN = "0.0.0";
    static constexpr std::string_view FOLDER_SCREENSHOT = "zuzubell";  // the album

    PluginUtility();

    // The phone's own random id; a system that knows only a shared one is asked for others.
    std::string GetUniqueId() const;
    static bool checkInvalid(std::string_view identifier);  // known not to identify a phone

    std::string BundleVersion() const;
    std::string GetHardwareInfo() const { return Text("getHardwareInfo"); }
    std::string GetInstalledApp() const { return Text("getInstalledApp"); }
    bool CheckInstalledApp(std::string app) const { return Flag("checkInstalled", {std::move(app)}); }
    void LaunchApp(std::string app) const { Ask("launchApp", {std::move(app)}); }
    bool IsBatteryCharged() const { return Flag("getCurrentBatteryCharged"); }
    int32_t getCurrentBattery() const;
    std::string getIMEI() const { return Text("getIMEI"); }
    std::string getIMSI() const { return Text("getIMSI"); }
    std::string getMacAddress(std::string interface) const {
        return Text("getMacAddress", {std::move(interface)});
    }
    void Share(std::string text, std::string) const { Ask("startActivity", {std::move(text)}); }
    void CopyText(std::string text) const { Ask("CopyClipBoard", {std::move(text)}); }
    void SaveScreenShot(std::string filePath, Action<const std::string&> callback);  // told the result's code
    void OpenDatePicker(int32_t year, int32_t month, int32_t day) const {
        Ask("openDatePicker", {year, month, day});
    }
    void PluginVibration(int32_t milliseconds) const { Ask("PluginVibration", {milliseconds}); }

    // What the system calls.
    void CallBackFinishSaveScreenShot(const std::string& code) { screenShotEndAction(code); }
    void CallBackFinishDateSet(const std::string& date) const;
    void CallBackBatteryChanged(const std::string&) const {}

    // Other systems have these; here they do nothing.
    std::string GetVendorId() const { return {}; }
    void LaunchReview() const {}
    int32_t getConnectLevel() const { return -1; }
    void SetIdentifierKeychain(std::string_view, std::string_view) const {}
    std::string GetIdentifierKeychain(std::string_view) const { return {}; }
    void ClearNotifycationBadgeCount() const {}

private:
    PluginValue Ask(std::string_view method, const std::vector<PluginValue>& arguments = {}) const {
        return m_plugin->Call(method, arguments);
    }
    std::string Text(std::string_view method, const std::vector<PluginValue>& arguments = {}) const;
    bool Flag(std::string_view method, const std::vector<PluginValue>& arguments = {}) const;

    std::shared_ptr<UtilPlugin> m_plugin;
    Action<const std::string&> screenShotEndAction;
};

}  // namespace game
