// What opens a turn: the player under a helmet, and the television that tells
// how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::skydiving {

class SkyDivingStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2,
        skin3;  // body, helmet, and the hand that salutes
};

class SkyDivingPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::skydiving
