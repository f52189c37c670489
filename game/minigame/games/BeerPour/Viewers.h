// Who fills the boss's mug, and what he has to do.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::beerpour {

class BeerPourCutin : public VidezStartCutinViewer {
    Facts GetFacts() const override;
};

class BeerPourMonitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override;
};

}  // namespace game::beerpour
