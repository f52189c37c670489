// Confirms a page.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

// Only supplies its Look, a right arrow at the right edge, and keeps the default click sound.
class MenuCommonOkButton : public MenuCommonButton {
protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"arrowbutton_right", Pivot::RIGHT, "ok", {-56, 23}, 0, 10, 5};
};

}  // namespace game
