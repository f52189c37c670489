// What opens a turn: junior with the player's face, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::tenbindraw {

class TenbinDrawStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spSkin, m_spSkinFront;
};

class TenbinDrawPlayOperationMonitor : public MiniGamePictureMonitor {
public:
    void Init() override;

protected:
    Facts GetFacts() const override;
};

}  // namespace game::tenbindraw
