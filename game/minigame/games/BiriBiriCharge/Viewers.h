// What opens a turn: the player as the heroine, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::biribiricharge {

class ZuzuCureStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> skin1, skin2;  // body and hair: the face is between them
};

class ZuzuCurePlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::biribiricharge
