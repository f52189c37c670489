// Who fills the boss's mug, and what he has to do.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::beerpour {

class BeerPourCutin : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spCard, m_spHair;
};

class BeerPourMonitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override;
};

}  // namespace game::beerpour
