// What the dialogs about the server have in common.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonDialog2.h"

namespace game {

// A button with its caption, below the dialog and known to it by the key.
CommonButton2* AddTextButton(CommonDialog2& dialog, std::string_view key, std::string_view text, Vec3 pos,
                             float angle, Action<> onClick);
// A title on a tape.
CommonLabel* AddTapeTitle(CommonDialog2& dialog, std::string_view text, float y, int32_t tapeWidth = 340);
void OpenSupportMail();
void QuitApplication();

}  // namespace game
