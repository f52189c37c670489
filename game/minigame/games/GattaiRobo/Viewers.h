// What is shown before the halves meet: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::gattairobo {

class GattaiStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class GattaiPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::gattairobo
