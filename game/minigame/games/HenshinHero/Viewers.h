// What the hero's game shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::henshinhero {

class HenshinStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class HenshinPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::henshinhero
