// The end of a match: the newspaper, the ranking, every game's results, and the choice between another match
// and the menu. The match uses it in this order:
//
//     viewer = MatchingResultViewer::CreateObject(panel, false);      // when the last game is over
//     viewer->Init(gameMode, userIds, seats);
//     viewer->Show();
//     viewer->SetPlayGameData(games, results, seats);                 // totals and the final standing
//     viewer->ChangeState(MatchingResultViewer::State::VIEW_NEWS_FIRST);
//     co_await Until([&] { return viewer->GetState() == MatchingResultViewer::State::END; });
//     if (viewer->m_rematchi) ...
#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/core/Constants.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/match/lobby/MatchingViewer.h"
#include "game/record/UserGameData.h"

namespace game {

using GameResults = OrderedMap<int32_t, UserGameData>;  // of one game by user id, the best player first

class MatchingResultViewer : public Component {
public:
    ENUM(State, INIT = 0, VIEW_MONITOR = 1, VIEW_NEWS_FIRST = 2, VIEW_PUNISHMENT_AD = 3,
         VIEW_TOTAL_RESULT = 4, VIEW_NEWS = 5, END = 6);
    struct TotalScore {
        int32_t userId = 0;
        int32_t score = 0;
    };
    using SeatMap = MatchingViewer::SeatMap;
    using GameRow = Row<ServerMiniGameMstData::Data>;

    static MatchingResultViewer* CreateObject(GameObject* parent, bool activeFlg);
    void Init(Constants::GameMode gameMode, std::vector<int32_t> userIds, SeatMap seats);
    Order SetDepth(Order depth = 0);  // these two give the next free one
    Order SetSortingOrder(Order sortingOrder = 0);
    void Show();

    void SetPlayGameData(std::vector<GameRow> games, std::vector<GameResults> results, SeatMap seats);
    void ChangeState(State state);
    State GetState() const { return m_state; }

    std::vector<TotalScore> GetTotalScores() const;  // in the order of the final standing
    int32_t GetMyTotalScore() const;
    int32_t GetMyTotalRank() const;
    int32_t GetTargetUserTotalScore(int32_t userId) const;                     // 0 for one it doesn't know
    int32_t GetTargetUserTotalRank(int32_t userId) const;                      // -1 for one it doesn't know
    OrderedMap<int32_t, std::vector<UserGameData>> GetMyUserGameData() const;  // by game

    bool m_rematchi = false;  // what the player has chosen, in END

private:
    State m_state = State::INIT;
    std::vector<int32_t> m_userIds;  // in the order of the final standing
    OrderedMap<int32_t, int32_t> m_userRanks;
    OrderedMap<int32_t, TotalScore> m_userTotalScore;
    std::vector<GameRow> m_playMiniGameList;
    std::vector<GameResults> m_playUserGameData;
};

}  // namespace game
