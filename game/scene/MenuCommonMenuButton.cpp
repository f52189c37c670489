/*
 * Adds a shadow to the common button, numbered before its other parts.
 */
#include "game/scene/MenuCommonMenuButton.h"

#include "game/ui/UIUneUneShadow.h"

namespace game {

void MenuCommonMenuButton::Init() {
    MenuCommonButton::Init();
    m_shadow = Util::CreateObject<UIUneUneShadow>(&gameObject(), "Shadow");
    m_shadow->Init();
    m_shadow->transform().SetLocalPosition({-86.0f, -40.0f});
    m_shadow->transform().SetLocalScale({0.85f, 0.85f, 0.85f});
    SetDepth(0);
}

Order MenuCommonMenuButton::SetDepth(Order depth) {
    // The base Init() calls this while m_shadow is still null; the depth then passes through
    // unchanged.
    return MenuCommonButton::SetDepth(m_shadow ? m_shadow->SetDepth(depth) : depth);
}

void MenuCommonMenuButton::SetColliderSize() { SetColliderSize(m_spText->width(), m_spBg->height()); }

}  // namespace game
