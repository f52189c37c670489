// A large button that reaches in from the right edge of the screen, with a medal that turns at its end.
#pragma once
#include "game/menu/MenuButtonLight.h"
#include "game/menu/MenuMainButtonBase.h"

namespace game {

class MenuMainButtonMain : public MenuMainButtonBase {
public:
    class MenuMainButtonMainZodadoCheck;

    void Init(Type type, Action<Type> onAction) override;
    Order SetDepth(Order depth = 0) override;
    Order SetDepthShadow(Order depth = 0) override;
    void SetGray(bool gray) override;
    Routine Show() override;  // slides in
    void Hide() override;     // beside the screen, at once
    void FitView() override;
    void SetHitEnable(bool enabled) override;

    Vec3 GetInPos(int32_t width) const;  // by the width of the screen
    Vec3 GetOutPos(int32_t width) const;

protected:
    void OnButtonPress(GameObject* go, bool state) override;
    void OnButtonRelease(GameObject* go) override;
    void StartIconRotAnime();

    Ref<CommonSprite> m_spTitle, m_spShadow, m_spIcon, m_spIconBg;
    bool m_isShown = false;

private:
    struct Look;
    static const Look LOOKS[];  // by type
    const Look& GetLook() const;
};

// The daily check. A light goes on and off as long as today's games are not all played.
class MenuMainButtonMain::MenuMainButtonMainZodadoCheck : public MenuButtonLight<MenuMainButtonMain> {
public:
    void Init(Type type, Action<Type> onAction) override;

protected:
    bool HasNews() const override;
};

}  // namespace game
