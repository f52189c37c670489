// What is shown before the truck comes: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::deathpropose {

class DeathProposeStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class DeathProposePlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::deathpropose
