// What opens a turn: a ninja with the player's face, and the television that tells how to play. And what
// closes it.
#pragma once
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/games/SlideDoor/Rules.h"
#include "game/record/UserGameData.h"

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

class SlideDoorResult : public ResultStage {
public:
    void Init(MiniGameTurns& game);
    UserGameData SetRecord(const GamePlayData& play, float crazyScoreRate);  // what the host keeps of it
    Routine Show() { return ShowAll(m_resultType, 0.2f); }
    Routine Hide() { return HideAll(0.3f); }

private:
    GameResusltType m_resultType = GameResusltType::OVER;
};

}  // namespace game::slidedoor
