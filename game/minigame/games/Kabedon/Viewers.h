// What is shown before the girls come: the cut-in and the how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::kabedon {

class KabedonStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class KabedonPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::kabedon
