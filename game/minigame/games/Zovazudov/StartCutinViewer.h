// What opens a turn: the player in his fighting coat, and what else one could play falls behind him.
#pragma once
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::zovazudov {

class FallText;

class StartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;
    Routine ShowCutin() override;
    Routine Hide() override;

private:
    Ref<FallText> _fallText;
};

}  // namespace game::zovazudov
