// Plays two animations of a scene over and over, for looking at them while they are made.
#pragma once
#include "engine/figure/ClipPlayer.h"
#include "game/Game.h"

namespace game {

class UITest : public Component {
protected:
    void OnStarted() override;

private:
    Routine Play(Ref<ClipPlayer> first, Ref<ClipPlayer> second);
};

}  // namespace game
