// Takes a picture of the whole screen into the game's folder, and `withScan` into the player's album, too.
// Callers look at `result` until it leaves INIT.
#pragma once
#include <string>

#include "game/core/PersistentComponent.h"

namespace game {

class CaptureScreen : public PersistentComponent<CaptureScreen> {
public:
    ENUM(Result, INIT = 0, SUCCESS = 1, FAILD_COMMON = 2, FAILD_PERMISSION = 3, FAILD_SCAN_ANDROID = 4);
    static constexpr std::string_view FILE_NAME_DATETIME_FORMAT = "yyyy-MM-dd-HH-mm-ss";

    static constexpr std::string_view OBJECT_NAME = "CaptureScreen";
    static std::string SavePath();  // ends with "/"

    // Without a name: "SS_", the server's time, ".png". A file of the same name is replaced.
    void TakeCaptureScreen(std::string fileName = {}, bool withScan = true);
    Routine RequestUserPermission(std::string permission);

    Result result = Result::INIT;
    bool isRequesting = false;  // the player is being asked

private:
    Routine Capture(std::string fileName, bool withScan);
};

}  // namespace game
