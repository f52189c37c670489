// The players in the order of a ranking, that of the match or of one of its games.
#pragma once
#include <vector>

#include "game/match/news/MatchingResultNewsViewer.h"
#include "game/match/result/MatchingResultScrollContainer.h"
#include "game/record/UserGameData.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

using GameResults = OrderedMap<int32_t, UserGameData>;  // of one game by user id, the best player first

class MatchingResultScrollViewer : public BaseScrollOnlyViewer {
public:
    using Scores = MatchingResultNewsViewer::Scores;  // the best player first
    using SeatMap = MatchingResultNewsViewer::SeatMap;

    static int32_t RankOf(const Scores& totals, int32_t score);  // equal scores share a place

    using BaseScrollOnlyViewer::Init;
    void Init(const std::vector<int32_t>& userIds, const SeatMap& matchingIndexMap, Order scrollPanelDepth,
              SwipeDetector* swipes, Action<int32_t> onContainerClick, int32_t adjustHeight);
    void SetResultTotal(const Scores& userTotalScore, int32_t biriNum);  // how many share the last place
    void SetResultMiniGame(const GameResults& playUserGameData);
    void SetHiteEnable(bool enabled);

    Order SetSortingOrder(Order sortingOrder = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(730, 188); }

    const auto& TotalRows() const { return m_totalContainers; }

private:
    void OnClickScore();  // all records turn into points, and back

    OrderedMap<int32_t, Ref<ScrollContainerResultTotal>> m_totalContainers;
    OrderedMap<int32_t, Ref<ScrollContainerResultMiniGame>> m_minigameContainers;
};

}  // namespace game
