// What is shown before the car starts: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::timecar {

class TimeCarStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class TimeCarPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::timecar
