/*
 * Takes a screenshot in a routine that runs over several frames: permission, picture, PNG file,
 * then on request the album. TakeCaptureScreen sets `result` to INIT before it starts the routine,
 * and the routine leaves the outcome there.
 */
#include "game/core/CaptureScreen.h"

#include <filesystem>

#include "engine/asset/Image.h"
#include "engine/base/DateTime.h"
#include "engine/device/Device.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Scene.h"
#include "engine/kernel/Time.h"
#include "engine/store/WholeFile.h"
#include "game/core/PluginUtility.h"

namespace game {

namespace {

constexpr std::string_view PERMISSION = "android.permission.WRITE_EXTERNAL_STORAGE";
constexpr double TIME_OUT = 3.0;

}  // namespace

std::string CaptureScreen::SavePath() { return Device::instance().DataFolder() + "/"; }

void CaptureScreen::TakeCaptureScreen(std::string fileName, bool withScan) {
    result = Result::INIT;
    if (fileName.empty())
        fileName = "SS_" + DateTime{Time::ServerTicks()}.Format(FILE_NAME_DATETIME_FORMAT) + ".png";
    StartRoutine(Capture(std::move(fileName), withScan));
}

// Waits a fixed half second and does not read the answer; Capture asks HasPermission again
// afterwards.
Routine CaptureScreen::RequestUserPermission(std::string permission) {
    isRequesting = true;
    Device::instance().RequestPermission(permission);
    co_await Seconds(0.5f);
    isRequesting = false;
}

// The name is taken by value because the routine goes on after its caller has returned; a
// reference could dangle by then.
Routine CaptureScreen::Capture(std::string fileName, bool withScan) {
    if (!Device::instance().HasPermission(PERMISSION)) {
        co_await RequestUserPermission(std::string(PERMISSION));
        co_await NextFrame();
        if (!Device::instance().HasPermission(PERMISSION)) {
            result = Result::FAILD_PERMISSION;
            co_return;
        }
    }
    std::string path = SavePath() + fileName;
    LogInfo("path:" + path);
    std::error_code error;
    // Removes an older picture first, so that a failed capture is not mistaken for it. With the
    // error code given, a failure here does not throw.
    std::filesystem::remove(path, error);

    std::shared_ptr<Screenshot> shot = Drawing::instance().TakeScreenshot();
    double end = Time::Real() + TIME_OUT;
    // Real time bounds the wait, so it ends after about three seconds even if no picture comes.
    co_await Until([shot, end] { return shot->IsOver() || Time::Real() > end; });
    // An empty image, as after a time-out, fails before anything is encoded or written.
    bool written = !shot->image.empty() && ReplaceFile(path, EncodePng(shot->image, 3));
    if (!written) LogWarning("the picture of the screen could not be written");
    if (!written) {
        result = Result::FAILD_COMMON;
        co_return;
    }
    if (!withScan) {
        result = Result::SUCCESS;
        co_return;
    }
    co_await Seconds(0.3f);
    // `result` stays INIT until the plugin calls back.
    PluginUtility::instance().SaveScreenShot(path, Bind(this, [this](const std::string& code) {
                                                 result = code == "SUCCESS" ? Result::SUCCESS
                                                                            : Result::FAILD_COMMON;
                                             }));
}

}  // namespace game
