// The list of articles in a monitor that comes down from above.
#pragma once
#include "game/backstage/shop/ShopScrollViewer.h"
#include "game/social/TitleMonitor.h"

namespace game {

class MenuCommonBackButton;

class ShopMonitor : public TitleMonitor {
public:
    void Init() override;
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrderOnSpace(Order sortingOrder = 0) override;

    // Each ends when the monitor rests; without a time it is there, or gone, at once.
    Routine Show(float time);
    Routine Hide(float time);

    ShopScrollViewer& List() { return *m_viewer; }  // its taps are the owner's
    Action<> m_onHideEnd;

private:
    const Title& GetTitle() const override;
    Vec3 Above() const;

    Ref<ShopScrollViewer> m_viewer;
    Ref<MenuCommonBackButton> m_buttonBack;
};

}  // namespace game
