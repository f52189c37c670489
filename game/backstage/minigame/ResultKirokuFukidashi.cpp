/*
 * Fades a sprite in each time its object is enabled and moves it along a sine wave on physics
 * steps, around the place it had when it was created.
 */
#include "game/backstage/minigame/ResultKirokuFukidashi.h"

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Members.h"
#include "game/core/ConstantsColor.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"

namespace game {

void ResultKirokuFukidashi::OnCreated() {
    m_initPos = transform().LocalPosition();
    m_sprenderer = GetComponent<SpriteRenderer>();
}

void ResultKirokuFukidashi::OnEnabled() {
    if (!m_sprenderer) return;
    m_sprenderer->SetColor(ConstantsColor::COLOR_SKELETON);
    MyTween::Add(&gameObject(), 0.3f)->FadeIn(&MyTween::EaseLiner);
}

// Drops a fade that is still running, so that it does not meet the new one when the object is
// enabled again.
void ResultKirokuFukidashi::OnDisabled() { Util::ClearMyTween(&gameObject()); }

void ResultKirokuFukidashi::OnPhysicsStep() {
    // Reckoned from the first place, not the current one, so no error adds up: 25 degrees and a
    // pow of 5 give about 2.1 units.
    transform().SetLocalPosition(m_initPos + Vec3(0.0f, SinDegrees(static_cast<float>(deg)) * pow));
    // The added 360 keeps the angle from going negative for steps down to -360: 0 - 25 + 360 is
    // 335.
    deg = (deg + addDeg + 360) % 360;
}

void ResultKirokuFukidashi::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("pow", &ResultKirokuFukidashi::pow);
    table.Field("addDeg", &ResultKirokuFukidashi::addDeg);
}

}  // namespace game
