// Who dares to cook for the gourmet, and what he has to do.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::noodlesstop {

class NoodlesStopCutin : public VidezStartCutinViewer {
    Facts GetFacts() const override;
};

class NoodlesStopMonitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override;
};

}  // namespace game::noodlesstop
