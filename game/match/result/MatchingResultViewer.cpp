#include "game/match/result/MatchingResultViewer.h"

#include <algorithm>

#include "game/core/Util.h"
#include "game/record/UserSaveData.h"

namespace game {

MatchingResultViewer* MatchingResultViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<MatchingResultViewer>(parent, "MatchingResultViewer", activeFlg);
}

void MatchingResultViewer::Init(Constants::GameMode, std::vector<int32_t>, SeatMap) {}
Order MatchingResultViewer::SetDepth(Order depth) { return depth; }
Order MatchingResultViewer::SetSortingOrder(Order sortingOrder) { return sortingOrder; }
void MatchingResultViewer::Show() { gameObject().SetActive(true); }
void MatchingResultViewer::ChangeState(State state) { m_state = state; }

// Equal totals are decided by the places in the single games, and then by the order in which every phone has
// heard the results.
void MatchingResultViewer::SetPlayGameData(std::vector<GameRow> games, std::vector<GameResults> results,
                                           SeatMap) {
    m_playMiniGameList = std::move(games);
    m_playUserGameData = std::move(results);
    OrderedMap<int32_t, TotalScore> totals;
    OrderedMap<int32_t, int32_t> rankSums;
    for (const GameResults& game : m_playUserGameData)
        for (const auto& [userId, result] : game) {
            totals[userId].userId = userId;
            totals[userId].score += result.score;
            rankSums[userId] += result.rank;
        }
    std::vector<TotalScore> standing;
    for (const auto& [userId, total] : totals) standing.push_back(total);
    std::ranges::stable_sort(standing, [&](const TotalScore& a, const TotalScore& b) {
        return a.score != b.score ? a.score > b.score : rankSums.Get(a.userId) < rankSums.Get(b.userId);
    });

    m_userIds.clear();
    m_userRanks.Clear();
    m_userTotalScore.Clear();
    for (const TotalScore& total : standing) {
        bool isShared = !m_userIds.empty() && m_userTotalScore.Get(m_userIds.back()).score == total.score;
        int32_t rank =
            isShared ? m_userRanks.Get(m_userIds.back()) : static_cast<int32_t>(m_userIds.size()) + 1;
        m_userIds.push_back(total.userId);
        m_userRanks.Set(total.userId, rank);
        m_userTotalScore.Set(total.userId, total);
    }
}

std::vector<MatchingResultViewer::TotalScore> MatchingResultViewer::GetTotalScores() const {
    std::vector<TotalScore> scores;
    for (const auto& [userId, total] : m_userTotalScore) scores.push_back(total);
    return scores;
}
int32_t MatchingResultViewer::GetMyTotalScore() const {
    return GetTargetUserTotalScore(UserSaveData::instance().m_id());
}
int32_t MatchingResultViewer::GetMyTotalRank() const {
    return GetTargetUserTotalRank(UserSaveData::instance().m_id());
}
int32_t MatchingResultViewer::GetTargetUserTotalScore(int32_t userId) const {
    return m_userTotalScore.Get(userId).score;
}
int32_t MatchingResultViewer::GetTargetUserTotalRank(int32_t userId) const {
    return m_userRanks.Get(userId, -1);
}

OrderedMap<int32_t, std::vector<UserGameData>> MatchingResultViewer::GetMyUserGameData() const {
    OrderedMap<int32_t, std::vector<UserGameData>> mine;
    for (size_t i = 0; i < m_playMiniGameList.size() && i < m_playUserGameData.size(); ++i)
        if (const UserGameData* result = m_playUserGameData[i].Find(UserSaveData::instance().m_id()))
            mine[m_playMiniGameList[i]->m_id].push_back(*result);
    return mine;
}

}  // namespace game
