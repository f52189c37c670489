/*
 * Keeps two rows for each player, one for the match total and one for a single game, and shows one
 * kind at a time. Init() creates them all, and the setters then only fill, name and activate them.
 * The name is the rank, by which the grid sorts, so a setter must name the rows before it resets
 * the position. Touches on rows go to the callbacks and the swipe detector given to Init().
 */
#include "game/match/result/MatchingResultScrollViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/ViewArea.h"

namespace game {

void MatchingResultScrollViewer::Init(const std::vector<int32_t>& userIds, const SeatMap& matchingIndexMap,
                                      Order scrollPanelDepth, SwipeDetector* swipes,
                                      Action<int32_t> onContainerClick, int32_t adjustHeight) {
    // The size is set before the base class is initialised. With 100 units of added height the
    // list is 900 high and its scrollbar 840.
    width = 800;
    height = 800 + adjustHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_grid->sortByNumber = true;
    m_scrollbar->SetWH(20, height - 60);
    // The bar sits 25 units inside the right edge of the view: x = 335 for a width of 720.
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(ViewArea::ViewWidth() / 2 - 25), 0.0f});
    for (int32_t userId : userIds) {
        // An id of -1 stands for no player, so it gets no row and is never looked up in the seat
        // map.
        if (userId == -1) continue;
        const int32_t seat = matchingIndexMap.Get(userId);
        GameObject* parent = &m_grid->gameObject();
        auto* total = BaseScrollContainer::CreateObject<ScrollContainerResultTotal>(parent, false);
        total->Init(userId, seat, m_scrollView.get(), swipes, onContainerClick);
        m_totalContainers.Set(userId, total);
        auto* game = BaseScrollContainer::CreateObject<ScrollContainerResultMiniGame>(parent, false);
        game->Init(userId, seat, m_scrollView.get(), swipes, onContainerClick,
                   Bind(this, &MatchingResultScrollViewer::OnClickScore));
        m_minigameContainers.Set(userId, game);
    }
}

namespace {

// Fills the row before activating it. Players who share a rank get the same name, so the name
// doesn't settle the order between them.
template <class Row>
void Show(const Ref<Row>& row, int32_t rank, int32_t rankMax, int32_t point) {
    row->gameObject().SetName(ToText(rank));  // by which the list is sorted
    row->SetRank(rank, rankMax);
    row->SetPoint(point);
    row->gameObject().SetActive(true);
}

void HideAll(const auto& rows) {
    for (const auto& [userId, row] : rows) row->gameObject().SetActive(false);
}

}  // namespace

void MatchingResultScrollViewer::SetResultTotal(const Scores& userTotalScore, int32_t biriNum) {
    HideAll(m_minigameContainers);
    // The rank that the last players share: with four players of whom two are last, 4 - 2 + 1 = 3,
    // which is what RankOf() gives both.
    const int32_t rankMax = static_cast<int32_t>(userTotalScore.Size()) - biriNum + 1;
    for (const auto& [userId, total] : userTotalScore)
        if (const auto* row = m_totalContainers.Find(userId))
            Show(*row, RankOf(userTotalScore, total.score), rankMax, total.score);
    ResetPosition();
}

// Counts the better scores, so the order of `totals` doesn't matter: 100, 80, 80, 50 give the
// ranks 1, 2, 2, 4.
int32_t MatchingResultScrollViewer::RankOf(const Scores& totals, int32_t score) {
    return 1 + static_cast<int32_t>(std::ranges::count_if(
                   totals, [score](const auto& total) { return total.second.score > score; }));
}

void MatchingResultScrollViewer::SetResultMiniGame(const GameResults& playUserGameData) {
    HideAll(m_totalContainers);
    // Starts at 2 so that when all share rank 1, nobody's rank equals the last one.
    int32_t rankMax = 2;
    for (const auto& [userId, result] : playUserGameData) rankMax = std::max(rankMax, result.rank);
    for (const auto& [userId, result] : playUserGameData) {
        const auto* row = m_minigameContainers.Find(userId);
        if (!row) continue;
        Show(*row, result.rank, rankMax, result.score);
        (*row)->SetRecord(result.record);
    }
    ResetPosition();
}

// Hidden rows keep the setting they had, so this has to be called again once other rows are shown.
void MatchingResultScrollViewer::SetHiteEnable(bool enabled) {
    auto all = [enabled](const auto& rows) {
        for (const auto& [userId, row] : rows)
            if (row->gameObject().ActiveSelf()) row->SetHitEnable(enabled);
    };
    all(m_totalContainers);
    all(m_minigameContainers);
}

// A tap on one score switches every visible game row, so that the whole list shows the same kind
// of value.
void MatchingResultScrollViewer::OnClickScore() {
    for (const auto& [userId, row] : m_minigameContainers)
        if (row->gameObject().ActiveSelf()) row->ChangePointRecord();
}

// All rows start from the same order, as they lie beside each other and needn't be stacked. The
// highest order that any of them returns is passed on: rows ending at 8 and 9 give 9.
Order MatchingResultScrollViewer::SetSortingOrder(Order sortingOrder) {
    const Order first = BaseScrollOnlyViewer::SetSortingOrder(sortingOrder);
    SetScrollPanelDepth(sortingOrder);
    Order next = first;
    for (const auto& [userId, row] : m_totalContainers) next = std::max(next, row->SetSortingOrder(first));
    for (const auto& [userId, row] : m_minigameContainers) next = std::max(next, row->SetSortingOrder(first));
    return next;
}

}  // namespace game
