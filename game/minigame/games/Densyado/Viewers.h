// What the train stop shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::densyado {

class RavazuDu_StartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_skin1, m_skin2;
};

class RavazuDu_PlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::densyado
