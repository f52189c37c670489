// What is shown before the cut: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::zubayoushi {

class BarberStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class BarberPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::zubayoushi
