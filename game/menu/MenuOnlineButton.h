// One way to play online: a balloon pinned to the earth, with a medal that turns at its end.
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "game/menu/MenuTouchButton.h"

namespace game {

class CommonSprite;

class MenuOnlineButton : public MenuTouchButton {
public:
    ENUM(Type, ONLINE = 0, PASSWORD = 1, FRIEND = 2);
    static constexpr float SP_BG_DEFAULT_SCALE = 0.9f;

    void Init(Type type, Action<Type> onAction, Action<bool> onPressAction);
    Order SetDepth(Order depth = 0);  // gives the next free one
    Routine Show();                   // pops out of the earth
    void Hide();                      // at once
    void SetHitEnable(bool enabled);
    void SetGray(bool gray);

protected:
    void OnButtonClick(GameObject* go) override;
    void OnButtonPress(GameObject* go, bool state) override;
    void OnButtonRelease(GameObject* go) override;
    void OnButtonCancel(GameObject* go) override;

private:
    struct Look;
    static const Look LOOKS[];  // by type
    const Look& GetLook() const { return *m_look; }
    void StartIconRotAnime();

    Type m_type = Type::ONLINE;
    const Look* m_look = nullptr;
    Action<Type> m_onAction;
    Action<bool> m_onPressAction;  // touched, let go
    Ref<CommonSprite> m_spButton;  // the balloon; takes the touches
    Ref<CommonSprite> m_spBgShadow, m_spTitle, m_spIcon, m_spIconBg;
    Ref<CommonSprite> m_spCursor;  // the pin
};

}  // namespace game
