// The guillotine. A blade falls towards the player's own neck, slowly at first; one tap stops it.
#pragma once
#include <optional>

#include "game/minigame/framework/OwnTurns.h"
#include "game/minigame/games/Giri2Chop/Rules.h"
#include "game/minigame/games/Giri2Chop/Stage.h"

namespace game::giri2chop {

class Giri2ChopController : public OwnTurns<GamePlayData> {
public:
    ENUM(SendKey, STOP_GUILLOTINE = 0, READY_GAME = 1);  // of messages

    Giri2ChopController();
    // Of somebody who taps as soon as so little is left.
    static std::optional<Vec2> Finger(int32_t record);

protected:
    void Init() override;
    void SetShareData() override;
    void ResetParam() override;
    void OnStep() override;
    void ResetForProduction() override {}

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    void BuildUI();
    Routine SetStateStartSetAnime() override;
    Routine CallForTurn();
    Routine StartGame() override;
    Routine DropGuillotine();
    void Whistle();
    void Count(int32_t lamp);
    Routine WaitForResult();
    Routine ViewResult() override;
    Verdict VerdictOf(const GamePlayData& play) const override;

    int32_t Record() const { return GetRecord(m_stage->GetGuillotinePosY()); }
    GamePlayData PlayHere(bool npc) const;   // as the blade stands now
    std::optional<int32_t> StopsAt() const;  // somebody else than a finger stops the blade there
    bool IsBackAtStop() const {
        return isSelfReconnected && m_reconnectingPoint == ReConnectingPoint::PLAY_PRODUCTION;
    }

    Ref<Stage> m_stage;
    Ref<CommonSprite> m_spGameFade;
    bool m_isAwaited = false;    // the blade: it glints, or falls
    bool m_isGameStart = false;  // a tap stops it
};

}  // namespace game::giri2chop
