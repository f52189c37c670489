// Leaves a finished match.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

// Only supplies its Look, a left arrow resting 10 units inside the left edge; flight and landing
// come from the base.
class MenuCommonLeaveButton : public MenuCommonButton {
protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"arrowbutton_left",   Pivot::LEFT, "taisutu", {34, 21}, 0, 10, 20,
                               SeType::COMMON_CANCEL};
};

}  // namespace game
