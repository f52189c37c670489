// A match against strangers: any waiting room of four, or a new one in which others will come.
#pragma once
#include "game/match/MatchingStates.h"

namespace game {

struct MatchingOnlineStates {
    // The numbers travel to the other phones.
    ENUM(State, INIT = 0, IN_LOBBY = 1, IN_ROOM = 2, WAIT_MATCHING = 3, SET_GAME = 4, START_GAME = 5,
         END_MINI_GAME = 6, END_GAME = 7, VIEW_RESULT = 8, RECONNECT = 9, WAIT_RE_MINIGAME = 10, TO_MENU = 11,
         TO_REMATCH = 12, DEB_SELECT_LOBY_TARGET = 13);
};

class MatchingOnlineController : public MatchingStates<MatchingOnlineStates::State> {
protected:
    void OnAwake() override;
    void StartState() override;

private:
    Routine SetStateInit();
    Routine SetStateInLobby();
    Routine JoinRoomRandom();
    Routine CreateRoom();
    void EnterRoom();  // if it has been let in
    void SetStateWaitMatching();
};

}  // namespace game
