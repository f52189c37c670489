// Who dares to cook for the gourmet, and what he has to do.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::noodlesstop {

class NoodlesStopCutin : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spCard, m_spFrame;
};

class NoodlesStopMonitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override;
};

}  // namespace game::noodlesstop
