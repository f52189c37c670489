// A match among people who have agreed on a password. Who looks for it first makes the room, under the
// password as its name; the others find it there.
#pragma once
#include "game/match/rooms/MatchingPrivateStates.h"

namespace game {

struct MatchingPasswordStates {
    // The numbers travel to the other phones.
    ENUM(State, INIT = 0, INPUT_PASS = 1, CREATE_ROOM_SELECT_MODE = 2, CREATE_ROOM_SELECT_MINIGAME = 3,
         CREATE_ROOM_CONFIRM = 4, CONFIRM_JOIN_ROOM = 5, IN_LOBBY = 6, CREATE_ROOM = 7, JOIN_ROOM = 8,
         WAIT_MATCHING = 9, REMATCHIG = 10, SET_GAME = 11, START_GAME = 12, END_MINI_GAME = 13, END_GAME = 14,
         VIEW_RESULT = 15, RECONNECT = 16, WAIT_RE_MINIGAME = 17, TO_MENU = 18, TO_REMATCH = 19,
         DEB_SELECT_LOBY_TARGET = 20);
};

class MatchingPasswordController : public MatchingPrivateStates<MatchingPasswordStates::State> {
protected:
    void StartState() override;

    const ErrorTexts& GetErrorTexts() const override;
    std::string GetRematchRoomName() const override { return *RematchingRoomName; }
    bool IsSelecting() const override {
        return m_state >= State::INPUT_PASS && m_state <= State::CONFIRM_JOIN_ROOM;
    }
    State StateBeforeGames() const override { return State::CREATE_ROOM_SELECT_MODE; }
    void ChangeStateFirstPage() override { ChangeState(State::INPUT_PASS); }

private:
    Routine SetStateInit();
    void ShowInputPassword();
    void OnSearchPassword();
    Routine SearchPassword(std::string pass);
    void OnModeOk();
};

}  // namespace game
