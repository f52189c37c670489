// What dialogs of several rooms have in common.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonDialog2.h"

namespace game {

// A title on a tape.
CommonLabel* AddTapeTitle(CommonDialog2& dialog, std::string_view text, float y, int32_t tapeWidth = 340);
CommonSprite* CreateCover(GameObject& panel, Color color);  // over the whole screen, whatever its shape
// So far above the dialog's lower edge that a button of the usual height ends there.
constexpr float AboveEdge(int32_t dialogHeight, float distance) {
    return distance - static_cast<float>(dialogHeight - CommonButton2::DEFAULT_HEIGHT) * 0.5f;
}
void OpenSupportMail();
void QuitApplication();

}  // namespace game
