// What opens a turn: the player as an angel, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::nanametower {

class NanameTowerStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2;  // body, and the hair over the face
};

class NanameTowerOperationMonitor : public MiniGamePictureMonitor {
public:
    void Init() override;

protected:
    Facts GetFacts() const override;
};

}  // namespace game::nanametower
