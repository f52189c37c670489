// What the sling shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::slingshot {

class SlingshotStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class SlingshotPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::slingshot
