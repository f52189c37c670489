// What is pulled and then let go: a glass, a sling, a bow. This phone's finger does it, or another phone
// tells, or the computer. Asked in each step of a run, it says what there is to do:
//
//     switch (m_pull.Next(*this, {340, 560, 300, 200}, {.thinking = 120, .following = 10})) {
//         case Pull::WAITS: return;
//         case Pull::TAKEN: return ShowHint(false);
//         case Pull::HELD: MoveTo(m_pull.At()); return m_pull.Show(*this, m_at);
//         case Pull::LIFTED: sndParam({m_at.x, m_at.y, PLAYED}); return LetGo();  // all know it now
//         case Pull::TOLD: return MoveTo(chuPos(m_at, ghostat(), 0.1f));
//         case Pull::LET_GO: return LetGo();
//         case Pull::TOO_LATE: return Perform(TimeIsUp());
//     }
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/Game.h"
#include "game/minigame/legacy/OneFinger.h"

namespace game {

class Videz1Controller;

class Pull {
public:
    enum State {
        WAITS,     // nobody has hold of it
        TAKEN,     // in one step: a finger has gone down in the box, or a play has come from elsewhere
        HELD,      // the finger is At()
        LIFTED,    // in one step: it has let go, or the time is up. Send the play, or all waits again
        TOLD,      // ghostat() is where it is pulled on another phone, or how the play has ended there
        LET_GO,    // and so it is let go here, too
        TOO_LATE,  // he hasn't in time
    };
    struct Pace {
        int32_t thinking;       // steps that a computer takes
        int32_t following = 0;  // from a play's coming to LET_GO; 0: the game itself sees when it is there
    };
    State Next(Videz1Controller& game, Rect box, Pace pace);
    void Show(Videz1Controller& game, Vec2 pull, int32_t every = 10) const;  // to the others, each ten steps

    bool IsHeld() const { return m_isHeld; }
    Vec2 At() const { return m_finger.At(); }
    const TouchState& Touch() const { return m_finger.Touch(); }

private:
    OneFinger m_finger;
    bool m_isHeld = false, m_hasCome = false;
    int32_t m_step = 0, m_followed = 0;
};

}  // namespace game
