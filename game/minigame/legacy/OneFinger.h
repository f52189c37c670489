// The finger that takes hold of something and keeps it, wherever it slides. Others may rest on the glass.
//
//     if (m_finger.Takes(gameObject(), {340, 560, 300, 200})) m_isPulling = true;  // `this` is the game
//     if (m_isPulling && !m_finger.Holds(gameObject())) LetGo(m_finger.At());
//     if (m_finger.Touch().hasFlicked) Throw();  // in the step in which it lets go
#pragma once
#include <optional>

#include "engine/base/Vector.h"
#include "game/Game.h"
#include "game/minigame/legacy/TouchState.h"

namespace game {

class OneFinger {
public:
    bool Takes(const GameObject& scene, Rect area);  // one has gone down there in this step
    bool Holds(const GameObject& scene);             // asked each step; once up it holds nothing more
    Vec2 At() const { return Touch().at; }           // where it was last
    const TouchState& Touch() const { return m_reader.State(); }  // as if there were no other

private:
    std::optional<int> m_id;
    TouchReader m_reader;
};

}  // namespace game
