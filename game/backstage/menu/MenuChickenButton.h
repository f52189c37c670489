// A balloon that leads to a page of the daily check. A tap tells its kind.
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class MenuChickenButton : public Component {
public:
    ENUM(Type, GAME = 0, CALENDAR = 1, GACHA = 2);  // one above the other at the left of the screen

    void Init(Type type, Action<Type> onAction);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetGray(bool gray);
    void SetHitEnable(bool enabled);
    Routine Show();
    void Hide();

private:
    void OnPress(bool pressed);
    void SetScale(float scale, float time);

    Type m_type = Type::GAME;
    Action<Type> m_onAction;
    Ref<CommonSprite> m_spBgShadow, m_spButton, m_spTitle;  // the caption takes the touches
    bool m_isInside = false;                                // a finger that came down on it is on it
};

}  // namespace game
