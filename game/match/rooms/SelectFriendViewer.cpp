/*
 * Joins a scrolling list of friends to a title, a hint, a counter and buttons for all or none. The
 * list holds the selection and reports changes to this page, which then rewrites the counter. Init
 * makes both halves and must come before any other call.
 */
#include "game/match/rooms/SelectFriendViewer.h"

#include "engine/base/Text.h"
#include "game/match/rooms/MatchingFriendPlayerViewer.h"

namespace game {

using SelectFriendViewer = MathingFriendSettingRoomMonitor::SelectFriendViewer;

void SelectFriendViewer::Init(int32_t height, int32_t addHeight) {
    // The two callbacks reach m_viewer through this page when they are tapped, so it is no matter
    // that the list is made afterwards. Halves are whole numbers: heights of 802 and 803 both put
    // the title at 341.
    m_parts = SelectionParts::Create(
        gameObject(),
        {.title = "sankasyasentaku",
         .titleY = static_cast<float>(height / 2 - 60),
         .hint = "参加を許可するフレンドを選んでください",
         .hintY = static_cast<float>(height / 2 - 160),
         .hintHeight = 34,
         .countY = static_cast<float>((addHeight + MatchingFriendPlayerViewer::HEIGHT) / 2 - 60),
         .countWidth = 240,
         .countHeight = 70,
         .selectAllX = -120.0f},
        Bind(this, [this] { m_viewer->SelectAll(); }), Bind(this, [this] { m_viewer->DeselectAll(); }));
    m_viewer = Util::CreateObject<MatchingFriendPlayerViewer>(&gameObject(), "ScrollViewer");
    m_viewer->Init(0, addHeight / 2, this);
    m_viewer->transform().SetLocalPosition({0.0f, SCROLL_VIEWER_OFFSET_Y});
    // Comes last because it needs both the label from m_parts and the count from m_viewer.
    UpdateNumLabel();
}

// The parts take their depths first and the list starts where they end.
Order SelectFriendViewer::SetDepth(Order depth) { return m_viewer->SetDepth(m_parts.SetDepth(depth)); }
Order SelectFriendViewer::SetSortingOrder(Order sortingOrder) {
    return m_viewer->SetSortingOrder(sortingOrder);
}

void SelectFriendViewer::SetHitEnable(bool enabled) {
    m_parts.SetHitEnable(enabled);
    m_viewer->SetHitEnable(enabled);
}

void SelectFriendViewer::ResetPositionWithScroll() { m_viewer->ResetPositionWithScroll(); }
std::vector<int32_t> SelectFriendViewer::GetSelectList() const { return m_viewer->GetSelectUserId(); }

void SelectFriendViewer::UpdateNumLabel() {
    // Both numbers are asked of the list anew, so no count is kept here that could drift. 3 of 12
    // reads "3/12 匹".
    m_parts.count->SetParam(
        CommonLabel::ParamType::TEXT,
        Format(LABEL_SELECT_NUM_FORMAT, m_viewer->GetSelectNum(), m_viewer->GetSelectMaxNum()));
}

}  // namespace game
