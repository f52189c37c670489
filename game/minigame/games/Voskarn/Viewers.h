// What the archer shows before a turn: his cut-in and his how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::voskarn {

class VoskarnStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class VoskarnPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::voskarn
