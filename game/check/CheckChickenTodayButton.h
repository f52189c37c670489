// Begins today's check: a badge that flies in from the left and lands at the right edge.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class UIUneUneShadow;

class CheckChickenTodayButton : public MenuCommonButton {
public:
    using MenuCommonButton::Init;
    void Init() override;
    Order SetDepth(Order depth = 0) override;

protected:
    const Look& GetLook() const override { return LOOK; }
    GameObject* CaptionParent() override { return &gameObject(); }

private:
    static constexpr Look LOOK{"kyounocheck_base", Pivot::RIGHT, "kyounocheck", {0, -35}, 0, 10, 20};
    Ref<UIUneUneShadow> m_shadow;
};

}  // namespace game
