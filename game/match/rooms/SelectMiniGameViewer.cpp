/*
 * Joins the list of mini-game tiles to a title, a hint, a counter and buttons for all or none, and
 * brings back the choice saved earlier. A change to a tile comes back through AddSelect or
 * SubSelect, and UpdateNumLabel then counts again from the tiles. Init must run first, since the
 * list and the counter are made there.
 */
#include "game/match/rooms/SelectMiniGameViewer.h"

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/match/rooms/MatchingSelectGameScrollViewer.h"
#include "game/record/FriendBattleSettingSaveData.h"

namespace game {
namespace {

constexpr Color COLOR_COMPLETE{1.0f, 1.0f, 1.0f};
constexpr Color COLOR_NOT_COMPLETE{1.0f, 0.9215686f, 0.01568628f};

}  // namespace

using SelectMiniGameViewer = MathingFriendSettingRoomMonitor::SelectMiniGameViewer;

void SelectMiniGameViewer::Init(int32_t height, int32_t addHeight) {
    m_parts = SelectionParts::Create(
        gameObject(),
        {.title = "gamesentaku",
         .titleY = static_cast<float>(height / 2 - 60),
         .hint = "プレイするミニゲームを選んでください\n選択可能数を超えて選択した場合\n"
                 "選択したミニゲームからランダムで選ばれます",
         .hintY = static_cast<float>(height / 2 - 180),
         .hintHeight = 111,
         .countY = static_cast<float>((addHeight + MatchingSelectGameScrollViewer::HEIGHT) / 2 - 110),
         .countWidth = 200,
         .countHeight = 60,
         .selectAllX = -125.0f},
        Bind(this, &SelectMiniGameViewer::SelectAll), Bind(this, &SelectMiniGameViewer::UnSelectAll));
    m_viewer = Util::CreateObject<MatchingSelectGameScrollViewer>(&gameObject(), "Viewer");
    m_viewer->Init(addHeight, this);
    m_viewer->transform().SetLocalPosition({0.0f, SCROLL_VIEWER_OFFSET_Y});
    // Filled before the saved choice is brought back: if no saved id matches a tile, no AddSelect
    // follows and the label would be left without its text.
    UpdateNumLabel();
    SelectSaved();
}

// Needs the tiles, so it runs after the list's Init. An empty saved list means everything is
// chosen, also when the player had saved an empty choice. Ids without a tile are passed over, so a
// list of nothing but such ids leaves none chosen.
void SelectMiniGameViewer::SelectSaved() {
    std::vector<int32_t> ids = FriendBattleSettingSaveData::instance().GetMiniGameIds();
    if (ids.empty()) return SelectAll();
    for (int32_t id : ids) m_viewer->SetSelect(id, true);
}

Order SelectMiniGameViewer::SetDepth(Order depth) { return m_viewer->SetDepth(m_parts.SetDepth(depth)); }

Order SelectMiniGameViewer::SetSortingOrder(Order sortingOrder) {
    // The list and its scroll panel share one order, so the page uses up exactly one.
    m_viewer->SetSortingOrder(sortingOrder);
    m_viewer->SetScrollPanelDepth(sortingOrder);
    return sortingOrder + 1;
}

void SelectMiniGameViewer::SetHitEnable(bool enabled) {
    m_parts.SetHitEnable(enabled);
    m_viewer->SetHitEnable(enabled);
}

void SelectMiniGameViewer::ResetPositionWithScroll() { m_viewer->ResetPositionWithScroll(); }

// --- The choice ---

void SelectMiniGameViewer::SetSelectMax(int32_t count) {
    // Changes the target and the label but no tile.
    m_selectMax = count;
    UpdateNumLabel();
}

void SelectMiniGameViewer::UpdateNumLabel() {
    m_parts.count->SetParam(
        {{CommonLabel::ParamType::TEXT, Format(LABEL_SELECT_NUM_FORMAT, GetSelectNum(), m_selectMax)},
         {CommonLabel::ParamType::COLOR, IsSelectComplete() ? COLOR_COMPLETE : COLOR_NOT_COMPLETE}});
}

std::vector<int32_t> SelectMiniGameViewer::GetSelectMiniGameList() const {
    return m_viewer->GetSelectMiniGameList();
}
void SelectMiniGameViewer::SelectAll() { m_viewer->SelectAll(); }
void SelectMiniGameViewer::UnSelectAll() { m_viewer->DeselectAll(); }

// Stores what the tiles show at this moment.
void SelectMiniGameViewer::SaveSelectMiniGame() {
    FriendBattleSettingSaveData::instance().SetParam(
        FriendBattleSettingSaveData::SaveType::SELECT_MINIGAME_ID_LIST, GetSelectMiniGameList(), true);
}

}  // namespace game
