// Who has won and who has lost, and what of it the newspaper reports.
#include <algorithm>
#include <array>

#include "game/match/result/MatchingResultViewer.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

// A player's best and worst game; of equal ones the earlier.
struct Extremes {
    // Indices into the list of games; both stay 0 for a player who is in none of them.
    int32_t best = 0, worst = 0;
};

// The strict comparisons keep the earlier of equal games: scores of 30, 50, 50, 10, 10 give best 1
// and worst 3. A game without the player is skipped but still counts in the index.
Extremes ExtremesOf(const std::vector<GameResults>& games, int32_t userId) {
    Extremes extremes;
    const UserGameData *best = nullptr, *worst = nullptr;
    for (size_t i = 0; i < games.size(); ++i) {
        const UserGameData* result = games[i].Find(userId);
        if (!result) continue;
        if (!best || result->score > best->score) best = result, extremes.best = static_cast<int32_t>(i);
        if (!worst || result->score < worst->score) worst = result, extremes.worst = static_cast<int32_t>(i);
    }
    return extremes;
}

}  // namespace

// SetStanding() must run before SetNews(), which reads the ranking, the tie flag and the loser it
// leaves behind. If everybody is equal, no single loser is named afterwards, though
// `m_loserUserIds` still holds them all.
void MatchingResultViewer::SetPlayGameData(std::vector<GameRow> games, std::vector<GameResults> results,
                                           const SeatMap& seats) {
    m_playMiniGameList = std::move(games);
    m_playUserGameData = std::move(results);
    SetStanding();
    SetNews(seats);
    if (IsEverybodyEqual()) m_loserUserId = -1;
}

// Equal totals are listed by the places in the single games, and then in the order in which every phone has
// heard the results. They share a rank all the same.
void MatchingResultViewer::SetStanding() {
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
    // The smaller sum of ranks wins among equal totals: with 120 points each, a player with ranks
    // 1 and 2 comes before one with 2 and 3. The sort must be stable, or players equal in both
    // could be listed differently from phone to phone.
    std::ranges::stable_sort(standing, [&](const TotalScore& a, const TotalScore& b) {
        return a.score != b.score ? a.score > b.score : rankSums.Get(a.userId) < rankSums.Get(b.userId);
    });

    m_userTotalScore.Clear();
    // Filled from best to worst, because `m_userIds` is taken from the keys and SetNews() reads
    // the places from it by index.
    for (const TotalScore& total : standing) m_userTotalScore.Set(total.userId, total);
    m_userIds = m_userTotalScore.Keys();

    // Somebody shares one of the first four places, or the last one.
    constexpr size_t TIE_PLACES = 3;
    m_isTie = false;
    // Compares neighbours, so three pairs cover four places: 90, 70, 60, 60, 40 is a tie through
    // the third pair. In 90, 80, 70, 60, 60 no pair checked here is equal, and the count of losers
    // below finds the tie.
    for (size_t i = 0; i < TIE_PLACES && i + 1 < standing.size(); ++i)
        m_isTie = m_isTie || standing[i].score == standing[i + 1].score;
    m_loserUserId = -1;
    m_loserUserIds.clear();
    // Walks up from the end while the score equals the last one. Testing `i > 0` first also keeps
    // an empty standing from being read; the loser then stays -1.
    for (size_t i = standing.size(); i > 0 && standing[i - 1].score == standing.back().score; --i)
        m_loserUserIds.push_back(standing[i - 1].userId);
    if (m_loserUserIds.empty()) return;
    m_isTie = m_isTie || m_loserUserIds.size() > 1;
    const int32_t me = UserSaveData::instance().m_id();
    // Among several losers each phone names its own player if he is one of them, and otherwise the
    // one listed last. `m_loserUserId` can therefore differ between phones, while the list of
    // losers doesn't.
    m_loserUserId = std::ranges::count(m_loserUserIds, me) ? me : m_loserUserIds.front();
}

void MatchingResultViewer::SetNews(const SeatMap& seats) {
    const size_t players = m_userIds.size();
    // The report compares a winner with somebody else, so it needs two players. As players come
    // only from results, there is also at least one game from here on, which the use of the last
    // game below relies on.
    if (players < 2) return;
    const int32_t winner = m_userIds[0], second = m_userIds[1];
    if (m_isTie) {
        const int32_t me = UserSaveData::instance().m_id();
        // In a tie a local player who shares first place is reported as the winner on his own
        // phone; other phones name the first in the list.
        const bool isMine = m_userTotalScore.Contains(me) && GetMyTotalRank() == 1;
        m_viewerNews->SetPlayerInfoSomeRank(isMine ? me : winner, m_userTotalScore, seats);
        return;
    }
    const bool all1st = std::ranges::all_of(
        m_playUserGameData, [&](const GameResults& game) { return game.Get(winner).rank == 1; });
    // The total without the last game. If the winner has 100 with 40 from the last game, and the
    // second 90 with 10, they stood at 60 and 80 before it, so `lastRev` is true: the lead changed
    // at the end.
    auto before = [&](int32_t userId) {
        return GetTargetUserTotalScore(userId) - m_playUserGameData.back().Get(userId).score;
    };
    auto lead = [&](int32_t userId) {
        return GetTargetUserTotalScore(winner) - GetTargetUserTotalScore(userId);
    };
    const Extremes first = ExtremesOf(m_playUserGameData, winner);
    const Extremes last = ExtremesOf(m_playUserGameData, m_loserUserId);
    // Nobody is reported twice. With two players the other one is only `last`; with three,
    // `second` is added and `third` stays -1; from four on all are set. Ties have returned above,
    // so there is a single loser here.
    m_viewerNews->SetPlayerInfo({.first = winner,
                                 .second = players > 2 ? second : -1,
                                 .third = players > 3 ? m_userIds[2] : -1,
                                 .last = m_loserUserId,
                                 .all1st = all1st,
                                 .lastRev = before(winner) < before(second),
                                 .numbers = {.dif1_2 = lead(second),
                                             .dif1_w = lead(m_loserUserId),
                                             .hs_index_1 = first.best,
                                             .ls_index_1 = first.worst,
                                             .hs_index_biri = last.best,
                                             .ls_index_biri = last.worst}},
                                m_userTotalScore, seats);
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
// Uses the same ranking as the list, so both show the same places. A player without a total gets
// -1.
int32_t MatchingResultViewer::GetTargetUserTotalRank(int32_t userId) const {
    const TotalScore* total = m_userTotalScore.Find(userId);
    return total ? MatchingResultScrollViewer::RankOf(m_userTotalScore, total->score) : -1;
}

OrderedMap<int32_t, std::vector<UserGameData>> MatchingResultViewer::GetMyUserGameData() const {
    OrderedMap<int32_t, std::vector<UserGameData>> mine;
    // Games and results are paired by index, up to the end of the shorter list. A game played
    // twice collects both results under its id, in the order played, and games without the local
    // player are left out.
    for (size_t i = 0; i < m_playMiniGameList.size() && i < m_playUserGameData.size(); ++i)
        if (const UserGameData* result = m_playUserGameData[i].Find(UserSaveData::instance().m_id()))
            mine[m_playMiniGameList[i]->m_id].push_back(*result);
    return mine;
}

}  // namespace game
