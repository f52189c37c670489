// A cut-in for games whose character is the player himself, ready to jump.
#pragma once
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game {

class CommonStartCutinViewerY : public MiniGameTalkCutinViewer {
public:
    static constexpr Vec3 SP_SKIN_POS{80, -120};

    Order SetDepthCharacter(Order depth = 0) override;
    void Init() override;

private:
    Ref<CommonSprite> m_spSkin;
};

}  // namespace game
