// For developers: four fingers show and hide three sliders. By them a push is reckoned that leaves a wished
// gap: those that are drawn for the computer from then on, and those of forced grades. The door itself keeps
// its own friction, so that all phones agree.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/minigame/games/SlideDoor/Rules.h"

namespace game::slidedoor {

class SlideDoorDebug : public Component {
public:
    Friction friction;

private:
    void OnFrame() override;
    void OnGui();

    bool isDebugOn = false, m_isDrawn = false;
};

}  // namespace game::slidedoor
