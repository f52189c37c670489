#include "game/minigame/framework/toolbox/Grip.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/HitBox.h"

namespace game {

Grip::Grip(GameObject& thing, const Camera& camera) : m_thing(&thing), m_camera(&camera) {}

void Grip::Reset() {
    m_isHeld = m_hasHeld = false;
    m_start = m_finger = m_lastStep = {};
}

bool Grip::Step(bool mayAct) {
    if (!mayAct) return m_isHeld;
    const std::vector<Touch>& touches = Touches::All();
    if (!m_isHeld) {
        const HitBox* box = m_thing->GetComponent<HitBox>();
        const auto grab = std::ranges::find_if(touches, [&](const Touch& touch) {
            return touch.phase == TouchPhase::BEGAN && box && box->IsUnder(touch.position, *m_camera);
        });
        if (grab == touches.end()) return false;
        m_isHeld = true;
        m_touchId = grab->id;
        m_finger = grab->position;
        m_lastStep = {};
        if (!m_hasHeld) m_start = m_finger;
        m_hasHeld = true;
        return true;
    }
    const auto finger = std::ranges::find(touches, m_touchId, &Touch::id);
    m_isHeld = finger != touches.end() && finger->phase != TouchPhase::ENDED &&
               finger->phase != TouchPhase::CANCELLED;
    if (!m_isHeld) return false;
    m_lastStep = finger->delta;
    m_finger = finger->position;
    return true;
}

Vec3 Grip::PlaceIn(const GameObject& in, Vec2 screenPoint) const {
    const float distance = m_camera->WorldToScreen(m_thing->transform().Position()).z;
    return in.transform().ToLocal(m_camera->ScreenToWorld({screenPoint.x, screenPoint.y, distance}));
}

}  // namespace game
