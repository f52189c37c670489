// A round button with a picture and a caption.
#pragma once
#include "game/menu/MenuButtonLight.h"
#include "game/menu/MenuMainButtonBase.h"

namespace game {

class UIUneUneShadow;

class MenuMainButtonIcon : public MenuMainButtonBase {
public:
    class MenuMainButtonIconFriend;

    void Init(Type type, Action<Type> onAction) override;
    Order SetDepth(Order depth = 0) override;
    Order SetDepthShadow(Order depth = 0) override;
    void SetGray(bool gray) override;  // the caption keeps its colour
    Routine Show() override;           // it stands where it is; its shadow grows
    void Hide() override;
    void FitView() override;
    void Refresh() override;  // a film for a life is offered only while the player may earn one
    void SetHitEnable(bool enabled) override;

    // The menu itself leaves its buttons in place and still.
    Vec3 GetOutPos(int32_t width) const;
    void StartIconRotAnime();

protected:
    void OnButtonPress(GameObject* go, bool state) override;
    void OnButtonRelease(GameObject* go) override;

    Ref<CommonSprite> m_spIcon, m_spText;

private:
    struct Look;
    static const Look LOOKS[];  // by type, from OPTION on
    const Look& GetLook() const;

    Ref<UIUneUneShadow> m_shadow;
};

// A light goes on and off while somebody asks to be a friend.
class MenuMainButtonIcon::MenuMainButtonIconFriend : public MenuButtonLight<MenuMainButtonIcon> {
public:
    void Init(Type type, Action<Type> onAction) override;

protected:
    bool HasNews() const override;
};

}  // namespace game
