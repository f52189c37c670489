// A match among friends: a player enters a room that was made for him, or makes one and says who may come.
#pragma once
#include "game/match/rooms/MatchingPrivateStates.h"

namespace game {

struct MatchingFriendStates {
    // The numbers travel to the other phones.
    ENUM(State, INIT = 0, SELECT_ROOM = 1, CREATE_ROOM_SELECT_MODE = 2, CREATE_ROOM_SELECT_FRIEND = 3,
         CREATE_ROOM_SELECT_MINIGAME = 4, CREATE_ROOM_CONFIRM = 5, CONFIRM_JOIN_ROOM = 6, IN_LOBBY = 7,
         CREATE_ROOM = 8, IN_ROOM = 9, WAIT_MATCHING = 10, REMATCHIG = 11, SET_GAME = 12, START_GAME = 13,
         END_MINI_GAME = 14, END_GAME = 15, VIEW_RESULT = 16, RECONNECT = 17, WAIT_RE_MINIGAME = 18,
         TO_MENU = 19, TO_FRIEND = 20, TO_REMATCH = 21);
};

class MatchingFriendController : public MatchingPrivateStates<MatchingFriendStates::State> {
protected:
    static constexpr std::string_view REMATCHING_ROOM_NAME_ID_SEP = "-";

    void StartState() override;

    const ErrorTexts& GetErrorTexts() const override;
    std::string GetRematchRoomName() const override;
    bool IsSelecting() const override {
        return m_state >= State::SELECT_ROOM && m_state <= State::CONFIRM_JOIN_ROOM;
    }
    State StateBeforeGames() const override { return State::CREATE_ROOM_SELECT_FRIEND; }
    void ChangeStateFirstPage() override { ChangeState(State::SELECT_ROOM); }

private:
    Routine SetStateInit();
    void ShowNoFriendDialog();
    void ShowSelectRoom();
    void OnJoinRoom(std::string roomName, const FriendRoomData& data);  // the button of a room in the list
    void HideSelectRoom(State next);
    void OnFriendOk();
    std::vector<int32_t> GetPermitionUserIds() const;
    Routine StartToFriend();

    std::string m_targetRoomName;
};

}  // namespace game
