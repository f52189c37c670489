// The seats of an online match: four eggs in a nest. Each shakes, bursts and lets a player in a costume out
// as he arrives; a lost one flies off, and his egg is back. With two players the count-down begins.
#pragma once
#include <array>

#include "game/match/lobby/PlayerInfoListner.h"

namespace game {

class MatchingLobbySynchroTimer;

class MatchingLobbyEggsObject : public MatchingViewer::PlayerInfoListner {
public:
    class PlayerInfo;  // a seat: MatchingLobbyEgg.h

    void Init(Action<> onStart);  // called when the count-down has ended, on the master's phone only
    Order SetDepth(Order depth = 0) override;

    void EntryUser(int32_t index, int32_t userId, const std::string& nickName) override;
    void Clear() override;
    bool IsFull() const;
    void CanStartGame(bool can);  // whether the count-down runs
    void SetActive(bool active) override;
    void HideTimer();

private:
    void OnLateFrame() override;
    Vec3 SynchroTimerPosIn() const;
    Vec3 SynchroTimerPosOut() const;

    Ref<CommonSprite> m_spNest, m_spNestFront;
    Ref<MatchingLobbySynchroTimer> m_synchroTimer;
    Ref<CommonLabel> m_labelAlone;  // what a lone player waits for
    bool m_flgCanStartGame = false;
    bool m_isTimerIn = false;
    Action<> m_onStart;
};

}  // namespace game
