/*
 * Builds a monitor with two pages, their titles and the buttons, and moves the pages in and out by
 * tweens. Init makes the titles, pages and buttons before it calls Place, which needs the titles
 * and two of the buttons to exist. After that the caller picks what is seen through the Show and
 * Hide methods, which also switch the title that belongs to a page. OnFrame compares the current
 * view with the one last laid out and calls Place again when they differ.
 */
#include "game/check/CheckChickenFrameMonitor.h"

#include "engine/widget/UIPanel.h"
#include "game/check/CheckChickenCalendarSelectViewer.h"
#include "game/check/CheckChickenCalendarViewer.h"
#include "game/check/CheckChickenTodayButton.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/MenuCommonMenuButton.h"
#include "game/ui/CommonButton3.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr std::string_view ATLAS = "AtlasMenuChicken";
// A safe height of 1334 leaves 1000 for the window.
constexpr int32_t AROUND_MONITOR = 334;  // of the safe height, above and below the window
constexpr float BUTTON_TIME = 0.3f;
constexpr float TILT_LEFT = -4.0f, TILT_RIGHT = 2.0f;

constexpr auto LABEL_PARAM_DATE = CommonLabel::Look{32, 320, 32, Color{0.04705883f, 0.1921569f, 0.4078432f}}
                                      .Outlined(WHITE, 1)
                                      .Heavy()
                                      .Italic()
                                      .Spaced(0, -2)
                                      .At({0, -5});

Vec2 View() {
    return {static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeightSafeArea(0))};
}

}  // namespace

// --- Building ---

void CheckChickenFrameMonitor::Init(DateTime today) {
    UISceneFrameMonitor::Init();
    CreateTitles();
    GameObject* space = &m_panelOnSpace->gameObject();
    m_viewerCalendar = Util::CreateObject<CheckChickenCalendarViewer>(space, "Calendar Viewer", false);
    m_viewerCalendar->Init(today);
    m_viewerSelect = Util::CreateObject<CheckChickenCalendarSelectViewer>(space, "Select Viewer", false);
    m_viewerSelect->Init();
    CreateButtons();
    Place();
}

void CheckChickenFrameMonitor::CreateTitles() {
    GameObject& frame = m_panelFrame->gameObject();
    m_spZodadoCheckLogo = CommonSprite::Create(frame, ATLAS, "title_zuzuricheck");
    m_spTitleBg = CommonSprite::Create(frame, ATLAS, "midasi_board_3");
    // The title and the date board hang under this plate, so hiding or moving the plate takes them
    // with it.
    GameObject& plate = m_spTitleBg->gameObject();
    m_spTitle = CommonSprite::Create(plate, ATLAS, "checkkekka", {5, 10});
    m_spZodadoDateBg = CommonSprite::Create(plate, ATLAS, "hiduke_board", {138, -68});
    m_labelZodadoDate = CommonLabel::Create(m_spZodadoDateBg->gameObject(), LABEL_PARAM_DATE);
    // Both titles start hidden; ShowCarender and ShowSelect each turn on their own.
    m_spZodadoCheckLogo->gameObject().SetActive(false);
    plate.SetActive(false);
}

void CheckChickenFrameMonitor::CreateButtons() {
    GameObject* frame = &m_panelFrame->gameObject();
    auto textButton = [&](std::string name, std::string_view text, int32_t width, int32_t height,
                          Action<> onClick) {
        CommonButton3* button = Util::CreateObject<CommonButton3::Ver2>(frame, std::move(name), false);
        button->Init();
        button->SetSize(width, height);
        button->SetText(text, 32, 0, 0);
        button->SetClickAction(std::move(onClick));
        return button;
    };
    // The action is looked up when the button is tapped, since each page has its own.
    auto call = [this](Action<> CheckChickenFrameMonitor::* action) {
        // The action is copied before it is called. It may set the page's actions anew while it
        // runs, and without the copy it would overwrite itself in the middle of the call.
        return Bind(this, [this, action] { Action<>(this->*action)(); });
    };
    m_buttonRetry =
        textButton("Button Retry", "再挑戦", 290, 100, call(&CheckChickenFrameMonitor::m_onActionRetry));
    m_buttonShare =
        textButton("Button Share", "共有", 180, 80, call(&CheckChickenFrameMonitor::m_onActionShare));

    // Shared by three buttons of different classes. Each is hidden straight after its Init and
    // waits for its Show method.
    auto flying = [&]<class Button>(Ref<Button>& button, std::string name, Action<> onClick) {
        button = Util::CreateObject<Button>(frame, std::move(name), false);
        button->Init();
        button->Hide(ViewArea::ViewWidth());
        button->SetClickAction(std::move(onClick));
    };
    flying(m_buttonToday, "Button Today", call(&CheckChickenFrameMonitor::m_onActionToDayCheck));
    flying(m_buttonBack, "Button Back", call(&CheckChickenFrameMonitor::m_onActionBack));
    flying(m_buttonMenu, "Button Menu", call(&CheckChickenFrameMonitor::m_onActionMenu));
}

void CheckChickenFrameMonitor::OnFrame() {
    UISceneFrameMonitor::OnFrame();
    // The layout is redone only when the width or the safe height has changed, not in every frame.
    if (m_view != View()) Place();
}

// Lays out everything that depends on the view, and can be called at any time after Init. It
// records the view first, so that OnFrame doesn't ask for the same layout again.
void CheckChickenFrameMonitor::Place() {
    m_view = View();
    const int32_t safeHeight = ViewArea::ViewHeightSafeArea(0), extra = ViewArea::AddedHeight(0);
    SetMonitorHeight(safeHeight - AROUND_MONITOR);
    m_panelOnSpace->SetNoClip();
    // Half of the added height moves the titles up with the top edge: with 100 added, the logo
    // stands at 620 and the title plate at 625.
    m_spZodadoCheckLogo->transform().SetLocalPosition({0.0f, static_cast<float>(extra / 2 + 570)});
    m_spTitleBg->transform().SetLocalPosition({0.0f, static_cast<float>(extra / 2 + 575)});
    // The sides come from the last Show call, so a new layout leaves the buttons where they were.
    PlaceBelow(*m_buttonRetry, 160.0f, 85.0f, m_isRetryLeft);
    PlaceBelow(*m_buttonShare, 415.0f, 90.0f, m_isShareLeft);
}

// Depths are handed out in the order of the arguments: the effects, the two pages, the monitor's
// frame, the titles, then the buttons. Moving an argument changes what covers what.
Order CheckChickenFrameMonitor::SetDepth(Order depth) {
    return SetDepths(depth, m_spMonitorNoizeEffect, m_spMonitorAddEffect, m_viewerSelect, m_viewerCalendar,
                     m_spMonitorFrame, m_spZodadoCheckLogo, m_spTitleBg, m_spTitle, m_spZodadoDateBg,
                     m_labelZodadoDate, m_buttonRetry, m_buttonShare, m_buttonBack, m_buttonToday,
                     m_buttonMenu);
}

Order CheckChickenFrameMonitor::SetSortingOrderOnSpace(Order sortingOrder) {
    // The select page continues from the order that the base class returns, and its own result
    // goes back to the caller.
    return m_viewerSelect->SetSortingOrder(UISceneFrameMonitor::SetSortingOrderOnSpace(sortingOrder));
}

// --- Pages ---

void CheckChickenFrameMonitor::ShowViewer(GameObject& page, float time, bool reverse) {
    page.SetActive(true);
    // Drops a move that is still under way. A hide that went on would pull the page back out and
    // switch it off at its end.
    Util::ClearMyTween(&page);
    const auto width = static_cast<float>(ViewArea::ViewWidth());
    // At a width of 750 the page starts at 750, or at -750 with reverse, and slides to 0. Without
    // a time it is put at 0 at once and no tween is made.
    page.transform().SetLocalPosition({time > 0.0f ? (reverse ? -width : width) : 0.0f, 0.0f});
    if (time > 0.0f) MyTween::Add(&page, time)->Move(Vec3());
}

void CheckChickenFrameMonitor::HideViewer(GameObject& page, float time, bool reverse) {
    Util::ClearMyTween(&page);
    const auto width = static_cast<float>(ViewArea::ViewWidth());
    // The signs are opposite to those in ShowViewer. Hiding one page and showing the other with
    // the same reverse therefore moves both in one direction.
    const Vec3 outside{reverse ? width : -width, 0.0f};
    // Without a time, or for a page that is already off, there is nothing to slide. The page is
    // still put outside, so its position is the same as after a tween.
    if (time <= 0.0f || !page.IsActive()) {
        page.transform().SetLocalPosition(outside);
        return page.SetActive(false);
    }
    MyTween* tween = MyTween::Add(&page, time);
    tween->Move(outside);
    // The page has to stay active to be seen sliding, so it is switched off only when the tween
    // ends.
    tween->OnFinish = Bind(this, [object = Ref<GameObject>(&page)] { object->SetActive(false); });
}

void CheckChickenFrameMonitor::ShowCarender(float time, bool reverse) {
    // The logo appears at once, while the page slides; the same goes for the title plate of the
    // select page.
    m_spZodadoCheckLogo->gameObject().SetActive(true);
    ShowViewer(m_viewerCalendar->gameObject(), time, reverse);
}
void CheckChickenFrameMonitor::HideCarender(float time, bool reverse) {
    m_spZodadoCheckLogo->gameObject().SetActive(false);
    HideViewer(m_viewerCalendar->gameObject(), time, reverse);
}
void CheckChickenFrameMonitor::ShowSelect(float time, bool reverse) {
    m_spTitleBg->gameObject().SetActive(true);
    ShowViewer(m_viewerSelect->gameObject(), time, reverse);
}
void CheckChickenFrameMonitor::HideSelect(float time, bool reverse) {
    m_spTitleBg->gameObject().SetActive(false);
    HideViewer(m_viewerSelect->gameObject(), time, reverse);
}

// Gives the card and the date on the title plate the same day. It doesn't bring up the page, which
// is left to ShowSelect.
void CheckChickenFrameMonitor::SetDateSelect(DateTime date) {
    m_viewerSelect->SetDate(date);
    m_labelZodadoDate->SetParam(ParamType::TEXT, date.Format(ZODADO_DATE_TIME_FORMAT));
}

// --- Buttons ---

void CheckChickenFrameMonitor::ShowButtonBack() {
    // The width is read at each call, so a view that has changed since the last one is taken into
    // account.
    m_buttonBack->Show(ViewArea::ViewWidth(), BUTTON_TIME, 0.0f);
}
void CheckChickenFrameMonitor::HideButtonBack() { m_buttonBack->Hide(ViewArea::ViewWidth()); }
void CheckChickenFrameMonitor::ShowButtonMenu() {
    m_buttonMenu->Show(ViewArea::ViewWidth(), BUTTON_TIME, 0.0f);
}
void CheckChickenFrameMonitor::HideButtonMenu() { m_buttonMenu->Hide(ViewArea::ViewWidth()); }
void CheckChickenFrameMonitor::ShowButtonToDayCheck() {
    m_buttonToday->Show(ViewArea::ViewWidth(), BUTTON_TIME, 0.0f);
}
void CheckChickenFrameMonitor::HideButtonToDayCheck() { m_buttonToday->Hide(ViewArea::ViewWidth()); }

// Places a button by its distance from a side edge. At a width of 750, a fromEdge of 160 gives 375
// - 160 = 215, so x is -215 on the left and 215 on the right. The height above the bottom is
// lowered by the safe area's bottom part, and tilt and flip follow the side.
void CheckChickenFrameMonitor::PlaceBelow(CommonButton3& button, float fromEdge, float above, bool leftPos) {
    const float x = static_cast<float>(ViewArea::ViewWidth() / 2) - fromEdge;
    button.transform().SetLocalPosition({leftPos ? -x : x, above - ViewArea::SafeAreaBottomHeight(1)});
    button.transform().SetLocalAngles({0, 0, leftPos ? TILT_LEFT : TILT_RIGHT});
    button.SetFlipBg(leftPos ? UIBasicSprite::Flip::NOTHING : UIBasicSprite::Flip::HORIZONTALLY);
}

void CheckChickenFrameMonitor::ShowButtonRetry(bool leftPos) {
    // The side has to be stored before Place runs, since Place reads it from the member.
    m_isRetryLeft = leftPos;
    Place();
    m_buttonRetry->gameObject().SetActive(true);
}
void CheckChickenFrameMonitor::HideButtonRetry() { m_buttonRetry->gameObject().SetActive(false); }
void CheckChickenFrameMonitor::ShowButtonShare(bool leftPos) {
    m_isShareLeft = leftPos;
    Place();
    m_buttonShare->gameObject().SetActive(true);
}
void CheckChickenFrameMonitor::HideButtonShare() { m_buttonShare->gameObject().SetActive(false); }

// Turns input on or off without changing what is visible. With withSetCalendarButton false the
// calendar's own buttons keep their state, while its hits and the five buttons here still follow
// enabled.
void CheckChickenFrameMonitor::SetHitEnable(bool enabled, bool withSetCalendarButton) {
    m_viewerCalendar->SetHitEnable(enabled);
    if (withSetCalendarButton) m_viewerCalendar->SetButtonEnable(enabled);
    // The list names the base type because the five references are of different classes.
    for (CommonButtonBase* button :
         std::initializer_list<CommonButtonBase*>{m_buttonBack.get(), m_buttonMenu.get(), m_buttonRetry.get(),
                                                  m_buttonToday.get(), m_buttonShare.get()})
        button->SetClickActionEnable(enabled);
}

}  // namespace game
