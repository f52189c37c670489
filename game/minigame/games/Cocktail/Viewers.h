// What the bar shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::cocktail {

class CocktailStartCutinViewer : public VidezStartCutinViewer {
protected:
    Facts GetFacts() const override;
};

class CocktailPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::cocktail
