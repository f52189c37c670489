// Flies back to the menu: a saucer over a restless shadow.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class UIUneUneShadow;

class MenuCommonMenuButton : public MenuCommonButton {
public:
    using MenuCommonButton::Init;
    void Init() override;
    Order SetDepth(Order depth = 0) override;
    using MenuCommonButton::SetColliderSize;
    void SetColliderSize() override;  // as wide as the caption

protected:
    const Look& GetLook() const override { return LOOK; }

private:
    static constexpr Look LOOK{"ufo_menu", Pivot::RIGHT, "menu", {5, -35}, 32, 22, 20};
    Ref<UIUneUneShadow> m_shadow;
};

}  // namespace game
