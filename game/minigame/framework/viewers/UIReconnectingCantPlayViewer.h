// Tells a player who has just come back that he can't take part in this turn.
#pragma once
#include "game/minigame/framework/viewers/BlinkingBanner.h"

namespace game {

class UIReconnectingCantPlayViewer : public BlinkingBanner {
public:
    static constexpr Vec3 SHOW_POS{0, 200};
    void Init();  // on an inactive object
    void Show();
};

}  // namespace game
