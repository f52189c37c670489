// The television of the daily check: the calendar and a day's card take each other's place in it, with titles
// above and the buttons below. It decides nothing; each button calls the action that it was given last.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/kernel/Action.h"
#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class CheckChickenCalendarSelectViewer;
class CheckChickenCalendarViewer;
class CheckChickenTodayButton;
class CommonButton3;
class CommonLabel;
class MenuCommonBackButton;
class MenuCommonMenuButton;

class CheckChickenFrameMonitor : public UISceneFrameMonitor {
public:
    static constexpr std::string_view ZODADO_DATE_TIME_FORMAT = "yyyy/MM/dd";

    using UISceneFrameMonitor::Init;
    void Init(DateTime today);
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrderOnSpace(Order sortingOrder = 0) override;

    // Pages come from the right and leave to the left, with `reverse` the other way round; at once when the
    // time is 0.
    void ShowCarender(float time, bool reverse = false);
    void HideCarender(float time, bool reverse = false);
    void ShowSelect(float time, bool reverse = false);
    void HideSelect(float time, bool reverse = false);
    void SetDateSelect(DateTime date);  // of the card

    void ShowButtonBack();
    void HideButtonBack();
    void ShowButtonMenu();
    void HideButtonMenu();
    void ShowButtonToDayCheck();
    void HideButtonToDayCheck();
    void ShowButtonRetry(bool leftPos);
    void HideButtonRetry();
    void ShowButtonShare(bool leftPos);
    void HideButtonShare();
    void SetHitEnable(bool enabled, bool withSetCalendarButton = true);

    Action<> m_onActionBack, m_onActionMenu, m_onActionToDayCheck, m_onActionRetry, m_onActionShare;
    Ref<CheckChickenCalendarViewer> m_viewerCalendar;

private:
    void OnFrame() override;
    void CreateTitles();
    void CreateButtons();
    void Place();  // what keeps to the screen's edges
    void PlaceBelow(CommonButton3& button, float fromEdge, float above, bool leftPos);
    void ShowViewer(GameObject& page, float time, bool reverse);
    void HideViewer(GameObject& page, float time, bool reverse);

    Ref<CheckChickenCalendarSelectViewer> m_viewerSelect;
    Ref<CommonSprite> m_spZodadoCheckLogo, m_spTitleBg, m_spTitle, m_spZodadoDateBg;
    Ref<CommonLabel> m_labelZodadoDate;
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<MenuCommonMenuButton> m_buttonMenu;
    Ref<CheckChickenTodayButton> m_buttonToday;
    Ref<CommonButton3> m_buttonRetry, m_buttonShare;
    bool m_isRetryLeft = true, m_isShareLeft = true;
    Vec2 m_view;  // the one for which all is placed
};

}  // namespace game
