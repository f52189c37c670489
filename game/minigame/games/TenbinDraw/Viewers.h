// What opens a turn: junior with the player's face, and the television that tells how to play. And what
// closes it.
#pragma once
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/games/TenbinDraw/Rules.h"
#include "game/record/UserGameData.h"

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

class TenbinDrawResult : public ResultStage {
public:
    void Init(MiniGameTurns& game);
    UserGameData SetRecord(const GamePlayData& play, float crazyScoreRate);  // what the host keeps of it
    Routine Show() { return ShowAll(m_resultType, 0.2f); }
    Routine Hide() { return HideAll(0.3f); }

    GameResusltType m_resultType = GameResusltType::OVER;
};

}  // namespace game::tenbindraw
