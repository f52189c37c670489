// What opens a turn: the player as a contestant, and the television that tells how to play. And what closes
// it.
#pragma once
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/games/Giri2Chop/Rules.h"
#include "game/record/UserGameData.h"

namespace engine {
class SpriteMask;
}

namespace game {
class Kigurumi;
}

namespace game::giri2chop {

class Giri2ChopStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetSortingOrder(Order order = 0) override;
    void SetAvatar(std::shared_ptr<const Texture> avatar) override;

private:
    Ref<Kigurumi> m_kigurumi;
};

class Giri2ChopPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

class Giri2ChopResultDialog : public ResultStage {
public:
    void Init(MiniGameTurns& game);
    // Grades a record and gives what the host keeps of it.
    UserGameData SetRecord(const GamePlayData& play, float crazyScoreRate);
    Routine Show() { return ShowAll(m_resultType); }
    Routine Hide() { return HideAll(0.3f); }

    GameResusltType m_resultType = GameResusltType::OVER;
};

}  // namespace game::giri2chop
