/*
 * Builds the profile page as a framed monitor that holds the list and a back button, and slides it
 * in from above and out again. Init creates the parts and leaves the button hidden until Show has
 * brought the page in. Show and Hide are coroutines that move the whole object between its centre
 * position and a parked place above the view, and switch it on before the first move and off after
 * the last.
 */
#include "game/user/profile/ProfileMonitor.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ViewArea.h"
#include "game/scene/MenuCommonBackButton.h"

namespace game {

void ProfileMonitor::Init(Action<> onClickBack, Action<std::string> onChangeUserName,
                          Action<> onChangeTwoName,
                          Action<ProfileEditScrollViewer::QuestionId> onQuestionSelect) {
    UISceneFrameMonitor::Init();
    m_viewer = BaseScrollOnlyViewer::CreateObject<ProfileEditScrollViewer>(&PanelOnSpace()->gameObject());
    m_viewer->Init(-1, std::move(onChangeUserName), std::move(onChangeTwoName), std::move(onQuestionSelect),
                   1000, ViewArea::AddedHeight(0.0f));
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(&PanelFrame()->gameObject());
    m_buttonBack->gameObject().SetName("ButtonBack");
    m_buttonBack->Init();
    m_buttonBack->SetClickAction(std::move(onClickBack));
    m_buttonBack->Hide(ViewArea::ViewWidth());
    SetMonitorHeight(ViewArea::AddedHeight(0.0f) + DEFAULT_MONITOR_HEIGHT);
    m_viewer->ResetPositionWithScroll();
}

Order ProfileMonitor::SetDepth(Order depth) {
    return SetDepths(UISceneFrameMonitor::SetDepth(depth), m_viewer, m_buttonBack);
}

// The list sorts at the number the base gives back and its scroll panel lies one above: from 10
// they get 10 and 11, and the caller goes on with 12.
Order ProfileMonitor::SetSortingOrderOnSpace(Order order) {
    order = UISceneFrameMonitor::SetSortingOrderOnSpace(order);
    m_viewer->SetSortingOrder(order);
    m_viewer->SetScrollPanelDepth(order + 1);
    return order + 2;
}

// Half the view plus half the frame brings the lower edge of a centred frame to the upper edge of
// the view, and 50 more clears it. A view of 1334 and a frame of 1000 give 1217.
Vec3 ProfileMonitor::ParkedPos() const {
    return {0, static_cast<float>((ViewArea::ViewHeight() + m_spMonitorFrame->height()) / 2 + 50)};
}

Routine ProfileMonitor::Show(float time) {
    gameObject().SetActive(true);
    m_viewer->ResetPositionWithScroll();
    m_buttonBack->Hide(ViewArea::ViewWidth(), true);
    transform().SetLocalPosition(ParkedPos());
    MyTween::Add(&gameObject(), time)->Move({}, &MyTween::EaseExpoOut);
    co_await Seconds(time);
    Util::ClearMyTween(&gameObject());
    // The wait and the tween run for the same time but may not end on the same frame, so the tween
    // is removed and the end position set exactly.
    transform().SetLocalPosition({});
    m_buttonBack->Show(ViewArea::ViewWidth(), MenuCommonBackButton::DEFAULT_SHOW_TIME, 0.0f);
    m_buttonBack->SetClickActionEnable(true);
}

Routine ProfileMonitor::Hide(float time) {
    m_buttonBack->Hide(ViewArea::ViewWidth(), true);
    MyTween::Add(&gameObject(), time)->Move(ParkedPos(), &MyTween::EaseExpoIn);
    co_await Seconds(time);
    Util::ClearMyTween(&gameObject());
    gameObject().SetActive(false);
}

}  // namespace game
