// The player as the ship's gunner, and what he has to do.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::spaceship {

class SpaceShipCutin : public VidezStartCutinViewer {
    Facts GetFacts() const override;
};

class SpaceShipMonitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override;
};

}  // namespace game::spaceship
