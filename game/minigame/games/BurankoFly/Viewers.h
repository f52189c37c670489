// What the swing shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::burankofly {

class BurankoStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class BurankoPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::burankofly
