/*
 * Takes one phone from the start into an online match: set up, lobby, room, then the wait for
 * others. StartState turns the current state into its coroutine or method, and each step ends with
 * the choice of the next state or with an error dialog. The network steps hand TakeResult() to the
 * connection and read m_result once the co_await is over, so every check must follow its own await
 * directly. A saved match turns the path off to RECONNECT, and states not handled here go to
 * StartMatchState.
 */
#include "game/match/MatchingOnlineController.h"

#include "game/core/Constants.h"
#include "game/net/RPCManager.h"
#include "game/record/ReturnSaveData.h"

namespace game {

using Pcm = RealtimeConnectManager;

void MatchingOnlineController::OnAwake() {
    MatchingStates::OnAwake();
    ChangeState(State::INIT);
}

void MatchingOnlineController::StartState() {
    switch (m_state) {
        case State::INIT: StartRoutine(SetStateInit()); break;
        case State::IN_LOBBY: StartRoutine(SetStateInLobby()); break;
        // A match with chosen games is for one player: several may be started at once on one server.
        case State::IN_ROOM: StartRoutine(IsGameWished() ? CreateRoom() : JoinRoomRandom()); break;
        case State::WAIT_MATCHING: SetStateWaitMatching(); break;
        default: StartMatchState(); break;
    }
}

Routine MatchingOnlineController::SetStateInit() {
    m_gameMode = Constants::GameMode::ONLINE;
    co_await Init();
    // Must come before the flag is read below, or a record left over could send a match with
    // chosen games to RECONNECT.
    if (IsGameWished()) ReturnSaveData::instance().Clear(true);  // of the last try, perhaps
    ChangeState(ReturnSaveData::instance().m_flgReturn ? State::RECONNECT : State::IN_LOBBY);
}

Routine MatchingOnlineController::SetStateInLobby() {
    RPCManager::instance().pgm->ClearRPCData();
    RPCManager::instance().pgm->ClearRpcBuffer();
    m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    SetLoading("Matching...");
    co_await RPCManager::instance().pcm->ConnectLobby(std::string(Constants::LOBBY_NAME.Get(m_gameMode, "")),
                                                      TakeResult());
    SetLoading("");
    if (m_result != Result::SUCCESS) co_return ShowError(EnumName(m_result));
    ChangeState(State::IN_ROOM);
}

// Only into rooms that still wait.
Routine MatchingOnlineController::JoinRoomRandom() {
    co_await RPCManager::instance().pcm->JoinRoomRandom(
        Pcm::CreateRoomOption(Pcm::CreateRoomCustomProperties(), Constants::REALTIME_MATCHING_ONLINE_MAX),
        TakeResult());
    // Finding no room is no error here: this phone then opens its own. Success and all other
    // failures go to EnterRoom, which tells them apart.
    if (m_result == Result::RANDOM_JOIN_FAILED) {
        co_await CreateRoom();
    } else {
        EnterRoom();
    }
}

Routine MatchingOnlineController::CreateRoom() {
    co_await Connect(ConnectType::ROOM_CREATE,
                     {{"gametype", Constants::CONNECT_SEND_GAME_TYPE.Get(m_gameMode, 0)}}, true, 1);
    // The id has to be there before the room is made, as it goes into the room's properties. A
    // returning phone compares it with its saved ROOM_ID.
    if (RPCManager::instance().pgm->roomId == RealtimeGameManager::NONE_SET_ROOM_ID)
        co_return ShowError("[Error Create RoomId]");
    Pcm::Table properties = Pcm::CreateRoomCustomProperties();
    Pcm::SetRoomCustomPropertiesRoomId(properties);
    co_await RPCManager::instance().pcm->CreateRoom(
        "", Pcm::CreateRoomOption(properties, Constants::REALTIME_MATCHING_ONLINE_MAX), TakeResult());
    EnterRoom();
}

void MatchingOnlineController::EnterRoom() {
    if (m_result != Result::SUCCESS) return ShowError(EnumName(m_result));
    InitJoinRoom();
    ChangeState(State::WAIT_MATCHING);
}

void MatchingOnlineController::SetStateWaitMatching() {
    if (m_spTitle) m_spTitle->gameObject().SetActive(true);
    m_viewerMatching->SetState(MatchingViewer::State::WAIT_MATCHING, 0.5f);
    StartRoutine(EndInit());
    if (IsGameWished()) StartRoutine(StartSendGameStart(false));
}

}  // namespace game
