// The phone as a thing in the player's hand: what it is called, and what it does beyond the screen.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/kernel/Action.h"
#include "engine/kernel/Phone.h"

namespace engine {

// What the platform does for a phone. This one does nothing and says so; the program that shows the phone on
// a real device gives its own, tests give one that remembers.
class DeviceDriver {
public:
    virtual ~DeviceDriver() = default;
    // http, https and mailto; never through a shell.
    virtual bool OpenUrl(const std::string& url) { return false; }
    virtual bool ShareFile(const std::string& path) { return false; }  // the player chooses with whom
    virtual bool CanVibrate() { return false; }
    virtual void Vibrate() {}
    virtual void KeepAwake(bool awake) {}
    virtual bool IsFullScreen() { return true; }
    virtual void SetFullScreen(bool full) {}
    // "android.permission.CAMERA" and the like; a request may take a while and may be refused.
    virtual bool HasPermission(std::string_view permission) { return true; }
    virtual void RequestPermission(std::string_view permission) {}
    virtual bool IsAskingPermission(std::string_view permission) { return false; }  // no answer yet
    virtual void Quit() {}
    // Where the player looks for pictures; empty when there is no such place.
    virtual std::string PictureFolder() { return {}; }
};

class Device : public Singleton<Device> {
public:
    void SetDriver(std::shared_ptr<DeviceDriver> driver) { m_driver = std::move(driver); }

    // Random, made once for a data folder and kept in its preferences: 32 hexadecimal digits.
    std::string UniqueId();
    std::string Model() const;  // these three can be set: "device.model", "device.os", "app.version"
    std::string System() const;
    std::string Version() const;
    const std::string& DataFolder() const { return Phone::Current().Options().dataFolder; }

    bool OpenUrl(const std::string& url);  // addresses of other kinds are refused
    bool ShareFile(const std::string& path);
    // Nothing here opens this address or file, which may turn out only after a while.
    Action<const std::string&> onNotOpened;
    bool CanVibrate() const { return m_driver->CanVibrate(); }
    void Vibrate() { m_driver->Vibrate(); }
    void KeepAwake(bool awake) { m_driver->KeepAwake(awake); }
    bool IsFullScreen() const { return m_driver->IsFullScreen(); }
    void SetFullScreen(bool full) { m_driver->SetFullScreen(full); }
    bool HasPermission(std::string_view permission) const { return m_driver->HasPermission(permission); }
    void RequestPermission(std::string_view permission) { m_driver->RequestPermission(permission); }
    bool IsAskingPermission(std::string_view permission) const {
        return m_driver->IsAskingPermission(permission);
    }
    void Quit() { m_driver->Quit(); }
    std::string PictureFolder() const {  // the game's own where the device has none
        const std::string folder = m_driver->PictureFolder();
        return folder.empty() ? DataFolder() : folder;
    }

private:
    std::shared_ptr<DeviceDriver> m_driver = std::make_shared<DeviceDriver>();
    std::string m_id;
};

bool IsSharedDeviceId(std::string_view id);  // many phones give this one as their own

}  // namespace engine
