// Goes on to the next page.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class MenuCommonNextButton : public MenuCommonButton {
protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"arrowbutton_right", Pivot::RIGHT, "next", {-25, 18}, 0, 10, 5};
};

}  // namespace game
