// Ties a matching scene's own states to those of the match, which have the same names. Their numbers are the
// scene's, and the other phones of the room hear them.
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
#include "game/record/UserSaveData.h"

namespace game {

template <Enumeration OwnState, class Base = MatchingBaseController>
class MatchingStates : public Base {
    using MatchState = MatchingBaseController::MatchState;

public:
    using State = OwnState;

    State GetState() const { return m_state; }
    void ChangeState(State nextState) {
        LogInfo("matching state " + std::string(EnumName(m_state)) + " -> " +
                std::string(EnumName(nextState)));
        m_state = nextState;
        this->m_matchState = EnumParse<MatchState>(EnumName(nextState));
        StartState();
        if (m_state != nextState || !this->IsInRoom()) return;
        this->SendMatching(
            MatchingBaseController::RPCKey::UPDATE_MATCHING_STATE,
            ToText(UserSaveData::instance().m_id()) + "_" + ToText(static_cast<int32_t>(nextState)),
            RealtimeTarget::ALL);
    }

protected:
    virtual void StartState() = 0;  // the work of m_state

    void ChangeState(MatchState nextState) override { ChangeState(*EnumParse<State>(EnumName(nextState))); }
    std::optional<MatchState> MatchStateOf(int32_t number) const override {
        return EnumParse<MatchState>(EnumName(static_cast<State>(number)));
    }

    State m_state = State::INIT;

private:
    static_assert(std::ranges::all_of(EnumValues<MatchState>(), [](MatchState state) {
        return EnumParse<State>(EnumName(state)).has_value();
    }));
};

}  // namespace game
