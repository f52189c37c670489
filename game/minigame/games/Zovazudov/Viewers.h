// What opens a turn: the player in his fighting coat, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::zovazudov {

class FallText;

class Zovazudov_StartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;
    Routine ShowCutin() override;
    Routine Hide() override;

private:
    Ref<FallText> _fallText;  // what else one could play, behind him
    Ref<CommonSprite> skin1, skin2;
};

class Zovazudov_OperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::zovazudov
