// What the chicken race shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game::chickenrace {

class ChickenRaceStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_baseAvatar, m_skin1, m_skin2;
};

class ChickenRacePlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::chickenrace
