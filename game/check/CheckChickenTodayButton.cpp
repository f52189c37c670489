/*
 * Adds a shadow to the badge; it is created before the base Init and takes its depths first, so
 * the badge's follow.
 */
#include "game/check/CheckChickenTodayButton.h"

#include "game/ui/UIUneUneShadow.h"

namespace game {

void CheckChickenTodayButton::Init() {
    m_shadow = Util::CreateObject<UIUneUneShadow>(&gameObject(), "Shadow");
    m_shadow->transform().SetLocalPosition({-120, -40});
    m_shadow->Init();
    MenuCommonButton::Init();
}

Order CheckChickenTodayButton::SetDepth(Order depth) {
    return MenuCommonButton::SetDepth(m_shadow->SetDepth(depth));
}

}  // namespace game
