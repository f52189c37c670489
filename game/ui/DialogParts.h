// What dialogs of several rooms have in common.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonDialog2.h"

namespace game {

// A title on a tape.
CommonLabel* AddTapeTitle(CommonDialog2& dialog, std::string_view text, float y, int32_t tapeWidth = 340);
void OpenSupportMail();
void QuitApplication();

}  // namespace game
