// Plays with the same people again.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class MenuCommonRematchButton : public MenuCommonButton {
protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"arrowbutton_right", Pivot::RIGHT, "saisen", {-79, 16}, 0, 10, 5};
};

}  // namespace game
