// Goes back to the screen before.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class MenuCommonBackButton : public MenuCommonButton {
public:
    // With the flag it can't be tapped from here until it has landed.
    void Show(int32_t screenWidth, float time, float delay, bool withHitFlgOn = false);
    void Hide(int32_t screenWidth, bool withHitFlgOff = false);  // with the flag it can't be tapped any more

protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"arrowbutton_left",   Pivot::LEFT, "back", {32, 15}, 0, 10, 20,
                               SeType::COMMON_CANCEL};
};

}  // namespace game
