// One state's routine at a time: the next one stops the last, also from inside it.
//
//     m_stateRoutine.Change(*this, Play());
//
// After a change from inside, the old routine's step still runs on to its next wait: let nothing follow it.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class StateRoutine {
public:
    void Stop() {
        ++m_changes;
        m_running.Stop();
    }
    void Change(Component& owner, Routine next) {
        Stop();
        int32_t change = m_changes;
        RoutineHandle started = owner.StartRoutine(std::move(next));
        // Its first step may have gone on to another state already.
        if (change == m_changes) {
            m_running = started;
        } else {
            started.Stop();
        }
    }

private:
    RoutineHandle m_running;
    int32_t m_changes = 0;
};

}  // namespace game
