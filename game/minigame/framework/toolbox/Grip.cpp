/*
 * Follows one finger by its id from the touch that begins on the thing until it ends, and turns
 * its screen place into a local one when asked. Await() runs Step() and adds a shake while fingers
 * are down without a grab. Both share the hold, so a grab made in Await() goes on in Step().
 */
#include "game/minigame/framework/toolbox/Grip.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/HitBox.h"
#include "game/core/MyTween.h"

namespace game {

Grip::Grip(GameObject& thing, const Camera& camera) : m_thing(&thing), m_camera(&camera) {}

void Grip::Reset() {
    m_isHeld = m_hasHeld = false;
    m_shakesAt.reset();
    m_start = m_finger = m_lastStep = {};
}

const Touch* Grip::Grab() const {
    const HitBox* box = m_thing->GetComponent<HitBox>();
    for (const Touch& touch : Touches::All())
        if (touch.phase == TouchPhase::BEGAN && box && box->IsUnder(touch.position, *m_camera)) return &touch;
    return nullptr;
}

bool Grip::Step(bool mayAct) {
    if (!mayAct) return m_isHeld;
    if (!m_isHeld) {
        const Touch* grab = Grab();
        if (!grab) return false;
        m_isHeld = true;
        m_touchId = grab->id;
        m_finger = grab->position;
        m_lastStep = {};
        if (!m_hasHeld) m_start = m_finger;
        m_hasHeld = true;
        return true;
    }
    const std::vector<Touch>& touches = Touches::All();
    const auto finger = std::ranges::find(touches, m_touchId, &Touch::id);
    // A touch that is missing from the list counts as let go. m_finger and m_lastStep then keep
    // their last values.
    m_isHeld = finger != touches.end() && finger->phase != TouchPhase::ENDED &&
               finger->phase != TouchPhase::CANCELLED;
    if (!m_isHeld) return false;
    m_lastStep = finger->delta;
    m_finger = finger->position;
    return true;
}

bool Grip::Await() {
    MyTween* tween = m_thing->GetComponent<MyTween>();
    const bool isMoving = tween && tween->IsPlaying();
    if (!isMoving) m_shakesAt.reset();
    if (Step(true)) {
        // Taken in mid-shake, the thing goes back to rest first, or it would keep the shake's
        // offset. A filled m_shakesAt means that the tween is playing, so it isn't null here.
        if (m_shakesAt) {
            tween->Finish();
            m_thing->transform().SetLocalPosition(*m_shakesAt);
        }
        return true;
    }
    if (isMoving || Touches::All().empty()) return false;
    constexpr auto toAndFro = [](float start, float end, float part) {
        // Three full swings that die away: the first peak is about 18 of the 20 units, and at part
        // 1 the thing is back at start.
        return start + (end - start) * std::sin(part * 6.0f * PI) * (1.0f - part);
    };
    m_shakesAt = m_thing->transform().LocalPosition();
    MyTween::Add(m_thing.get(), 0.4f)->Move(*m_shakesAt + Vec3(20, 0), +toAndFro);
    return false;
}

Vec3 Grip::PlaceIn(const GameObject& in, Vec2 screenPoint) const {
    const float distance = m_camera->WorldToScreen(m_thing->transform().Position()).z;
    return in.transform().ToLocal(m_camera->ScreenToWorld({screenPoint.x, screenPoint.y, distance}));
}

}  // namespace game
