/*
 * Slides a monitor with the shop's list down into view and up out of it again. The resting place
 * is the origin and the hidden one is Above(). Show and Hide are routines; a tap on the back
 * button starts Hide from here, and m_onHideEnd tells the owner when the monitor has gone.
 */
#include "game/backstage/shop/ShopMonitor.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ViewArea.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/ui/SetDepths.h"

namespace game {
namespace {

constexpr int32_t FRAME_HEIGHT = 334;  // what the view is higher than the window
constexpr float HIDE_TIME = 0.1f;

}  // namespace

void ShopMonitor::Init() {
    TitleMonitor::Init();
    const int32_t viewHeight = ViewArea::ViewHeightSafeArea(0.0f);
    m_viewer = Util::CreateObject<ShopScrollViewer>(&m_panelOnSpace->gameObject(), "Scroll Viewer");
    // The list grows by what the safe view has beyond the default screen; for a lower view the
    // number is negative and the list gets shorter.
    m_viewer->Init(m_panelOnSpace->Depth() + 1, viewHeight - Constants::SCREEN_DEFAULT_HEIGHT);
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(&m_panelFrame->gameObject());
    m_buttonBack->gameObject().SetName("ButtonBack");
    m_buttonBack->Init();
    m_buttonBack->Hide(ViewArea::ViewWidth());
    m_buttonBack->SetClickAction(Bind(this, [this] { StartRoutine(Hide(HIDE_TIME)); }));
    // A view of 1334 gives a monitor height of 1000.
    SetMonitorHeight(viewHeight - FRAME_HEIGHT);
    m_viewer->ResetPositionWithScroll();
}

Order ShopMonitor::SetDepth(Order depth) { return SetDepths(TitleMonitor::SetDepth(depth), m_buttonBack); }

Order ShopMonitor::SetSortingOrderOnSpace(Order order) {
    return m_viewer->SetSortingOrder(TitleMonitor::SetSortingOrderOnSpace(order));
}

const ShopMonitor::Title& ShopMonitor::GetTitle() const {
    // Static, so the reference stays valid after the return.
    static constexpr Title TITLE{"shop", {}, 1.0f, 150};
    return TITLE;
}

// Half the view plus half the frame brings the frame's lower edge to the view's upper edge, and 50
// more lifts it clear. A view of 1334 and a frame of 1000 give 1167 + 50 = 1217.
Vec3 ShopMonitor::Above() const {
    return {0.0f, static_cast<float>((ViewArea::ViewHeight() + m_spMonitorFrame->height()) / 2 + 50)};
}

Routine ShopMonitor::Show(float time) {
    // Needed because Hide leaves the object switched off.
    gameObject().SetActive(true);
    m_viewer->ResetPositionWithScroll();
    Util::ClearMyTween(&gameObject());
    m_buttonBack->Hide(ViewArea::ViewWidth(), true);
    if (time > 0.0f) {
        transform().SetLocalPosition(Above());
        MyTween::Move(&gameObject(), {}, time);
        co_await Seconds(time);
        Util::ClearMyTween(&gameObject());
        // The button comes in only after the monitor has landed.
        m_buttonBack->Show(ViewArea::ViewWidth(), MenuCommonBackButton::DEFAULT_SHOW_TIME, 0.0f);
    } else {
        m_buttonBack->transform().SetLocalPosition(m_buttonBack->GetInPos(ViewArea::ViewWidth()));
    }
    // Both branches meet here, so the monitor rests exactly at the origin wherever the tween's
    // last step left it.
    transform().SetLocalPosition({});
    m_buttonBack->SetClickActionEnable(true);
}

Routine ShopMonitor::Hide(float time) {
    m_buttonBack->Hide(ViewArea::ViewWidth(), true);
    Util::ClearMyTween(&gameObject());
    if (time > 0.0f) {
        transform().SetLocalPosition({});
        MyTween::Add(&gameObject(), time)->Move(Above(), &MyTween::EaseExpoIn);
        co_await Seconds(time);
        Util::ClearMyTween(&gameObject());
    }
    transform().SetLocalPosition(Above());
    // Called while the object is still active; it is switched off only afterwards.
    m_onHideEnd();
    gameObject().SetActive(false);
}

}  // namespace game
