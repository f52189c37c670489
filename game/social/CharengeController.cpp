/*
 * Builds the challenge screen when the scene awakes: a monitor with the title and, on its panel,
 * the scrolling list. Both take in the extra height from CreateScreen. View starts last, when all
 * parts exist and have their depths and orders.
 */
#include "game/social/CharengeController.h"

#include "game/social/CharengeScrollViewer.h"
#include "game/social/TitleMonitor.h"

namespace game {

class CharengeController::CharengeMonitor : public TitleMonitor {
protected:
    const Title& GetTitle() const override {
        static constexpr Title TITLE{"challenge", {9.0f, 0.0f}, 1.0f, 150};
        return TITLE;
    }
};

void CharengeController::OnAwake() {
    const int32_t addHeight = CreateScreen();
    m_monitor = CreateMonitor<CharengeMonitor>(addHeight + UISceneFrameMonitor::DEFAULT_MONITOR_HEIGHT);
    m_scrollViewer =
        BaseScrollOnlyViewer::CreateObject<CharengeScrollViewer>(&m_monitor->PanelOnSpace()->gameObject());
    m_scrollViewer->Init(m_panelDefault->Depth() + 1, addHeight);

    SetSystemDepth(SetDepths(0, m_commonBg, m_monitor, m_scrollViewer));
    // Each call returns the next free order, so the list lies above the monitor's space and the
    // monitor's frame above the list.
    Order order = m_monitor->SetSortingOrderSpace(m_panelDefault->SetSortingOrder(0));
    order = m_monitor->SetSortingOrderOnSpace(order);
    order = m_scrollViewer->SetSortingOrder(order);
    m_monitor->SetSortingOrderFrame(order);
    StartRoutine(View());
}

Routine CharengeController::View() {
    co_await ShowScreen();
    ShowBackButton(0.2f);
}

}  // namespace game
