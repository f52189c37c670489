/*
 * Adds to the common flight a way to refuse taps until the button has landed, or from the moment
 * it is hidden.
 */
#include "game/scene/MenuCommonBackButton.h"

namespace game {

void MenuCommonBackButton::Show(int32_t screenWidth, float time, float delay, bool withHitFlgOn) {
    MenuCommonButton::Show(screenWidth, time, delay);
    if (!withHitFlgOn) return;
    SetClickActionEnable(false);
    // The base Show() clears m_onLanded, so this must come after it.
    m_onLanded = Bind(this, [this] { SetClickActionEnable(true); });
}

void MenuCommonBackButton::Hide(int32_t screenWidth, bool withHitFlgOff) {
    if (withHitFlgOff) SetClickActionEnable(false);
    MenuCommonButton::Hide(screenWidth);
}

}  // namespace game
