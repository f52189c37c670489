// One of the main page's nine buttons.
//
//     auto* button = MenuMainButtonBase::CreateObject(panel, MenuMainButtonBase::Type::SHOP);
//     button->Init(MenuMainButtonBase::Type::SHOP, onClick);
//     depth = button->SetDepthShadow(depth);  // those of all buttons lie under all buttons
//     depth = button->SetDepth(depth);
//     co_await button->Show();
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "game/menu/MenuTouchButton.h"

namespace game {

class CommonSprite;

class MenuMainButtonBase : public MenuTouchButton {
public:
    ENUM(Type, ONLINE = 0, CHIKIN = 1, CHARENGE = 2, ZUZUTV = 3, AVATAR = 4, OPTION = 5, FRIEND = 6, SHOP = 7,
         AD_MOVIE = 8);
    ENUM(ButtonType, MAIN = 0, ICON = 1);
    static constexpr ButtonType BUTTON_TYPE(Type type) {
        return type <= Type::AVATAR ? ButtonType::MAIN : ButtonType::ICON;
    }

    static MenuMainButtonBase* CreateObject(GameObject* parent, Type type, bool activeFlg = true);
    virtual void Init(Type type, Action<Type> onAction);

    virtual Order SetDepth(Order depth = 0) { return depth; }  // each gives the next free one
    virtual Order SetDepthShadow(Order depth = 0) { return depth; }
    virtual void SetGray(bool gray);
    virtual Routine Show();
    virtual void Hide() {}
    virtual void FitView() {}  // the window may have changed its width
    virtual void Refresh() {}  // the player's records may have changed
    virtual void SetHitEnable(bool enabled) {}

    Type m_type = Type::ONLINE;

protected:
    void OnButtonClick(GameObject* go) override;

    Ref<CommonSprite> m_spButton;  // takes the touches

private:
    Action<Type> m_onAction;
};

}  // namespace game
