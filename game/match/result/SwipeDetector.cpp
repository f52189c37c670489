/*
 * Turns a drag on a watched object into one onSwipe call, made when the drag ends, if it was
 * quick, long and mostly sideways.
 */
#include "game/match/result/SwipeDetector.h"

#include <cmath>

#include "engine/widget/TouchEvents.h"
#include "game/core/ViewArea.h"

namespace game {

void SwipeDetector::Watch(GameObject& object) {
    TouchListener* listener = TouchListener::Get(object);
    listener->onDragStart += Bind(this, &SwipeDetector::OnDragStart);
    listener->onDrag += Bind(this, &SwipeDetector::OnDrag);
    listener->onDragEnd += Bind(this, &SwipeDetector::OnDragEnd);
}

void SwipeDetector::OnDragStart(GameObject*) {
    m_sw.Restart();
    m_dragPow = {};
}

void SwipeDetector::OnDragEnd(GameObject*) {
    m_sw.Stop();
    const Vec2 way = ViewArea::ToDesignPixels(m_dragPow);
    // (-120, 40) in 0.15 seconds reports a swipe to the left; (120, 120) fails, as a tie isn't
    // sideways.
    if (m_sw.Seconds() > FLICK_BORDER_TIME || std::abs(way.x) < FLICK_BORDER_POW ||
        std::abs(way.x) <= std::abs(way.y))
        return;
    onSwipe(way.x > 0.0f);
}

}  // namespace game
