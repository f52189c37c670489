// A scene that the first run puts on top of itself, as the avatar editor: its controller derives from this.
#pragma once
#include "engine/kernel/Action.h"
#include "game/Game.h"

namespace game {

class FirstRunGuest {
public:
    virtual ~FirstRunGuest() = default;
    virtual bool IsReady() const = 0;  // its screen stands
    // There is no way back and no profile here. Once the player has finished, the screen is covered by the
    // wipe and the action runs in the place of a scene change.
    virtual void ServeFirstRun(Action<> onFinished) = 0;
};

}  // namespace game
