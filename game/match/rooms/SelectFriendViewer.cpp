#include "game/match/rooms/SelectFriendViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/match/rooms/MatchingFriendPlayerViewer.h"
#include "game/match/rooms/SelectionParts.h"

namespace game {

using SelectFriendViewer = MathingFriendSettingRoomMonitor::SelectFriendViewer;

void SelectFriendViewer::Init(int32_t height, int32_t addHeight) {
    SelectionParts parts = SelectionParts::Create(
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
    m_spTitle = parts.title;
    m_labelMsg = parts.hint;
    m_spSelectBg = parts.countBg;
    m_labelSelectNum = parts.count;
    m_buttonAllSelect = parts.selectAll;
    m_buttonAllDeselect = parts.deselectAll;

    m_viewer = Util::CreateObject<MatchingFriendPlayerViewer>(&gameObject(), "ScrollViewer");
    m_viewer->Init(0, addHeight / 2, this);
    m_viewer->transform().SetLocalPosition({0.0f, SCROLL_VIEWER_OFFSET_Y});
    m_selectNum = m_viewer->GetSelectNum();
    m_selectMax = m_viewer->GetSelectMaxNum();
    UpdateNumLabel();
}

Order SelectFriendViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spTitle, m_spSelectBg, m_labelSelectNum, m_labelMsg, m_buttonAllSelect,
                     m_buttonAllDeselect, m_viewer);
}
Order SelectFriendViewer::SetSortingOrder(Order sortingOrder) {
    return m_viewer->SetSortingOrder(sortingOrder);
}

void SelectFriendViewer::SetHitEnable(bool enabled) {
    m_buttonAllSelect->SetClickActionEnable(enabled);
    m_buttonAllDeselect->SetClickActionEnable(enabled);
    m_viewer->SetHitEnable(enabled);
}

void SelectFriendViewer::ResetPositionWithScroll() { m_viewer->ResetPositionWithScroll(); }
std::vector<int32_t> SelectFriendViewer::GetSelectList() const { return m_viewer->GetSelectUserId(); }

void SelectFriendViewer::AddSelect() {
    m_selectNum = std::min(m_selectNum + 1, m_selectMax);
    UpdateNumLabel();
}
void SelectFriendViewer::SubSelect() {
    m_selectNum = std::max(m_selectNum - 1, 0);
    UpdateNumLabel();
}
void SelectFriendViewer::UpdateNumLabel() {
    m_labelSelectNum->SetParam(CommonLabel::ParamType::TEXT,
                               Format(LABEL_SELECT_NUM_FORMAT, m_selectNum, m_selectMax));
}

}  // namespace game
