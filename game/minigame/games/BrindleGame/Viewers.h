// What is shown before she bites: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::brindlegame {

class BrindleStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class BrindlePlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::brindlegame
