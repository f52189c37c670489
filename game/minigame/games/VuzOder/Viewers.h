// What opens a turn: the agent with the player's face under his hat, and the television that tells how to
// play. And what closes it.
#pragma once
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/games/VuzOder/Rules.h"
#include "game/record/UserGameData.h"

namespace game::vuzoder {

class VuzOderStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;

private:
    Ref<CommonSprite> m_spSkin, m_spSkinFront;
};

class VuzOderPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

class VuzOderResult : public ResultStage {
public:
    void Init(MiniGameTurns& game);
    // Grades a record and gives what the host keeps of it.
    UserGameData SetRecord(const GamePlayData& play, float crazyScoreRate);
    Routine Show() { return ShowAll(m_resultType); }
    Routine Hide() { return HideAll(0.3f); }

    Result m_result = Result::OVER;
    GameResusltType m_resultType = GameResusltType::OVER;
};

}  // namespace game::vuzoder
