// A how-to-play monitor with pictures of the game that change with the hand: what every game has. It is all
// in its facts, see ViewerFacts.h.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePlayOperationMonitor.h"
#include "game/minigame/framework/viewers/ViewerFacts.h"

namespace game {

class MiniGamePictureMonitor : public MiniGamePlayOperationMonitor {
public:
    void Fill(const MonitorFacts& facts);  // once, after Init()
    Routine Show() override;
    void ChangeThumbnail(int32_t index, float tweenTime);  // the old picture fades away over the new one

protected:
    void OnFrame() override;

private:
    void MoveHand();

    MonitorFacts m_facts;
    Ref<CommonSprite> m_spThumbnail1, m_spThumbnail2, m_thing;
    int32_t prevThumbnailIdx = 0, currentThumbnailIdx = 0;
};

}  // namespace game
