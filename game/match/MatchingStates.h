// Ties a matching scene's own states to the match. Their numbers are the scene's, and the other phones of the
// room hear them; the match's states must have the names that are used here.
//
//     struct MatchingOnlineStates {
//         ENUM(State, INIT = 0, ..., WAIT_MATCHING = 3, SET_GAME = 4, ...);
//     };
//     class MatchingOnlineController : public MatchingStates<MatchingOnlineStates::State> {
//         void StartState() override {
//             switch (m_state) {
//                 case State::INIT: StartRoutine(SetStateInit()); break;
//                 ...
//                 default: StartMatchState(); break;
//             }
//         }
//     };
//
// Scenes with more in common put that into a class between MatchingBaseController and this one.
//
// A change of state stops nothing: what the last one has started goes on to its end.
#pragma once
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/match/MatchingBaseController.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserSaveData.h"

namespace game {

template <Enumeration OwnState, class Base = MatchingBaseController>
class MatchingStates : public Base {
public:
    using State = OwnState;

    State GetState() const { return m_state; }
    void ChangeState(State nextState) {
        LogInfo("matching state " + std::string(EnumName(m_state)) + " -> " +
                std::string(EnumName(nextState)));
        m_state = nextState;
        StartState();
        if (m_state != nextState || !this->IsInRoom()) return;
        this->SendMatching(
            MatchingBaseController::RPCKey::UPDATE_MATCHING_STATE,
            ToText(UserSaveData::instance().m_id()) + "_" + ToText(static_cast<int32_t>(nextState)),
            RealtimeTarget::ALL);
    }

protected:
    virtual void StartState() = 0;  // the work of m_state
    void StartMatchState() {
        switch (m_state) {
            case State::SET_GAME: this->StartRoutine(this->StartGameScene()); break;
            case State::END_MINI_GAME: this->StartRoutine(this->StartFinishMiniGame()); break;
            case State::END_GAME: this->StartRoutine(this->StartEndGame()); break;
            case State::VIEW_RESULT: this->StartRoutine(this->StartViewResult()); break;
            case State::RECONNECT: this->StartRoutine(this->StartReconnect()); break;
            case State::TO_MENU: this->StartRoutine(this->StartToMenu()); break;
            case State::TO_REMATCH: this->StartRoutine(this->StartToRematch()); break;
            default: break;
        }
    }

    void ChangeStateSetGame() override { ChangeState(State::SET_GAME); }
    void ChangeStateStartGame() override { ChangeState(State::START_GAME); }
    void ChangeStateEndGame() override { ChangeState(State::END_GAME); }
    void ChangeStateViewResult() override { ChangeState(State::VIEW_RESULT); }
    void ChangeStateToMenu() override { ChangeState(State::TO_MENU); }
    void ChangeStateToRematch() override { ChangeState(State::TO_REMATCH); }
    void ChangeStateReconnect() override { ChangeState(State::RECONNECT); }
    void ChangeStateWaitReMatching() override {
        Base::ChangeStateWaitReMatching();
        ChangeState(State::WAIT_RE_MINIGAME);
    }
    void OnFinishMiniGame() override { ChangeState(State::END_MINI_GAME); }

    bool IsWaitMatching() const override { return m_state == State::WAIT_MATCHING; }
    bool IsPlaingGame() const override {
        return m_state == State::SET_GAME || m_state == State::START_GAME || m_state == State::END_MINI_GAME;
    }
    bool IsReconeccting() const override { return m_state == State::RECONNECT; }
    bool IsWaitReMiniGame() const override { return m_state == State::WAIT_RE_MINIGAME; }
    bool IsEndMiniGame() const override { return m_state == State::END_MINI_GAME; }
    bool IsEndGame() const override { return m_state == State::END_GAME; }
    bool IsWaitNextGame() const override { return IsEndMiniGame() || IsWaitReMiniGame(); }
    bool IsDisconnectState() const override { return IsWaitMatching() || IsPlaingGame(); }

    int32_t GetNumPlayerStateStartGame() const override { return CountPlayers(State::START_GAME); }
    int32_t GetNumPlayerStateEndMiniGame() const override { return CountPlayers(State::END_MINI_GAME); }
    bool CheckExistWaitReMiniGame() const override {
        return std::ranges::any_of(this->m_disconnectPlayerUserIds,
                                   [&](int32_t userId) { return Reported(userId, State::WAIT_RE_MINIGAME); });
    }
    void ChangeBeforeTime() override {
        for (int32_t userId : this->m_disconnectPlayerUserIds)
            if (this->m_playerMatchingStateData.Contains(userId) &&
                !Reported(userId, State::WAIT_RE_MINIGAME))
                UserInfoList::instance().SetDissconectUserInfoData(
                    userId, UserInfoData::DisconnectState::BEFORE_TIME);
    }
    bool CheckSuccessReMiniGame(int32_t userId, int32_t state) const override {
        return std::ranges::count(this->m_disconnectPlayerUserIds, userId) > 0 &&
               (Is(state, State::SET_GAME) || Is(state, State::START_GAME) || Is(state, State::END_GAME));
    }
    bool IsWaitReMiniGameState(int32_t state) const override { return Is(state, State::WAIT_RE_MINIGAME); }

    State m_state = State::INIT;

private:
    static bool Is(int32_t number, State state) { return number == static_cast<int32_t>(state); }
    bool Reported(int32_t userId, State state) const {
        const int32_t* reported = this->m_playerMatchingStateData.Find(userId);
        return reported && Is(*reported, state);
    }
    int32_t CountPlayers(State state) const {
        return static_cast<int32_t>(std::ranges::count_if(this->m_playUserIds, [&](int32_t userId) {
            return Reported(userId, state) || std::ranges::count(this->m_disconnectPlayerUserIds, userId) > 0;
        }));
    }
};

}  // namespace game
