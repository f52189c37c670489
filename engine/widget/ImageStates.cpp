/*
 * Swaps a sprite's picture on press, release, drag out and cancel, with every change going through
 * Show.
 */
#include "engine/widget/ImageStates.h"

#include "engine/kernel/Members.h"
#include "engine/widget/UIBasicSprite.h"

namespace engine {

void ImageStates::OnCreated() {
    if (!m_target) m_target = gameObject().GetComponent<SpriteWidget>();
    // Must follow the search for the target, whose present picture becomes the normal one if none
    // was given.
    if (normalSprite.empty() && m_target) normalSprite = m_target->SpriteName();
    onPress += Bind(this, [this](GameObject*, bool down) { Show(down ? pressedSprite : normalSprite); });
    onDragOut += Bind(this, [this](GameObject*) { Show(normalSprite); });
    onCancel += Bind(this, [this](GameObject*) { Show(normalSprite); });
}

void ImageStates::SetTarget(SpriteWidget* target) { m_target = target; }

void ImageStates::Members(MemberTable& table) const {
    TouchListener::Members(table);
    table.Field("normalSprite", &ImageStates::normalSprite);
    table.Field("pressedSprite", &ImageStates::pressedSprite);
    table.Field("pixelPerfect", &ImageStates::pixelPerfect);
    table.Field("target", &ImageStates::m_target);
}

void ImageStates::OnDisabled() { Show(normalSprite); }

void ImageStates::Show(const std::string& name) {
    if (!m_target) return;
    // An object without a pressedSprite keeps its normal picture while it is held.
    m_target->SetSpriteName(name.empty() ? normalSprite : name);
    if (!pixelPerfect) return;
    // Kept across MakePixelPerfect, so that fitting the new picture doesn't undo a scale somebody
    // else has set.
    Vec3 scale = m_target->transform().LocalScale();
    m_target->MakePixelPerfect();
    m_target->transform().SetLocalScale(scale);
}

}  // namespace engine
