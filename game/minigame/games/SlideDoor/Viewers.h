// What opens a turn: a ninja with the player's face, and the television that tells how to play.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::slidedoor {

inline constexpr std::string_view ATLAS = "AtlasSlideDoor";

void HurryStroke(FingerMotionController& hand);  // every frame: a push is quick, the way back isn't

class SlideDoorStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spSkin, m_spSkinFront;
};

class SlideDoorPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
    void OnFrame() override;
};

}  // namespace game::slidedoor
