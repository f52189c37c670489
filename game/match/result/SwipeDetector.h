// Notices a quick swipe to the side on any of the objects that it watches, whatever else these do with drags.
#pragma once
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/Stopwatch.h"
#include "game/Game.h"

namespace game {

class SwipeDetector : public Component {
public:
    static constexpr double FLICK_BORDER_TIME = 0.2;   // seconds that it may take
    static constexpr float FLICK_BORDER_POW = 100.0f;  // design pixels that it must cover

    void Watch(GameObject& object);

    Action<bool> onSwipe;  // whether to the right

private:
    void OnDragStart(GameObject*);
    void OnDrag(GameObject*, Vec2 delta) { m_dragPow += delta; }
    void OnDragEnd(GameObject*);

    Stopwatch m_sw;
    Vec2 m_dragPow;  // screen pixels
};

}  // namespace game
