// A cut-in for games whose character is the player himself, ready to jump.
#pragma once
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game {

class CommonStartCutinViewerY : public MiniGameTalkCutinViewer {
public:
    void Init() override;
};

}  // namespace game
