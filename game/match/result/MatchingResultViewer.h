// The end of a match: the newspaper, the loser's penalty, the rankings of the match and its games, and the
// choice between another match and the menu. The match uses it in this order:
//
//     viewer = MatchingResultViewer::CreateObject(panel, false);      // when the last game is over
//     viewer->Init(gameMode, userIds, seats);
//     viewer->m_onShowUserInfo = ...;                                 // what only the match can do
//     viewer->m_onShortOfLife = ...;
//     viewer->Show();
//     viewer->SetPlayGameData(games, results, seats);                 // totals and the final standing
//     viewer->ChangeState(MatchingResultViewer::State::VIEW_NEWS_FIRST);  // alone: VIEW_TOTAL_RESULT
//     viewer->Show();                                                 // again, once the match is reported
//     co_await Until([&] { return viewer->GetState() == MatchingResultViewer::State::END; });
//     if (viewer->m_rematchi) ...
//
//     state                its work                  ends when
//     VIEW_MONITOR         StartViewMonitor          the match says so
//     VIEW_NEWS_FIRST      StartViewNewsFirst        a tap, after the newspaper has come
//     VIEW_PUNISHMENT_AD   StartViewPunishmentAd     the last one has had his advertisements
//     VIEW_TOTAL_RESULT    StartViewResult           the player reads the newspaper again, or leaves
//     VIEW_NEWS            StartViewNews             a tap
#pragma once
#include <cstdint>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/match/result/MatchingResultScrollMonitor.h"

namespace game {

class CommonSceneBg2;
class MatchingLobbyLifeViewer;
class MatchingResultPunishmentAdDialog;
class MenuCharaDeskObject;
class MenuCommonLeaveButton;
class MenuCommonRematchButton;
class UIScreenTapObject;

class MatchingResultViewer : public Component {
public:
    ENUM(State, INIT = 0, VIEW_MONITOR = 1, VIEW_NEWS_FIRST = 2, VIEW_PUNISHMENT_AD = 3,
         VIEW_TOTAL_RESULT = 4, VIEW_NEWS = 5, END = 6);
    using TotalScore = MatchingResultNewsViewer::TotalScore;
    using SeatMap = MatchingResultNewsViewer::SeatMap;
    using GameRow = Row<ServerMiniGameMstData::Data>;

    static MatchingResultViewer* CreateObject(GameObject* parent, bool activeFlg);
    void Init(ConstantsType::GameMode gameMode, const std::vector<int32_t>& userIds, const SeatMap& seats);
    Order SetDepth(Order depth = 0);  // these two give the next free one
    Order SetSortingOrder(Order sortingOrder = 0);
    // From the penalty on, a second call changes nothing that the player already sees.
    void Show();

    void SetPlayGameData(std::vector<GameRow> games, std::vector<GameResults> results, const SeatMap& seats);
    void ChangeState(State state);
    State GetState() const { return m_state; }

    std::vector<TotalScore> GetTotalScores() const;  // in the order of the final standing
    int32_t GetMyTotalScore() const;
    int32_t GetMyTotalRank() const;
    int32_t GetTargetUserTotalScore(int32_t userId) const;                     // 0 for one it doesn't know
    int32_t GetTargetUserTotalRank(int32_t userId) const;                      // -1 for one it doesn't know
    OrderedMap<int32_t, std::vector<UserGameData>> GetMyUserGameData() const;  // by game

    // Each is told what to call when its dialog has closed.
    Action<int32_t, Action<>> m_onShowUserInfo;  // a player's card
    Action<Action<>> m_onShortOfLife;            // he wants another match and has no life left

    bool m_rematchi = false;  // what the player has chosen, in END

    // The last one; -1 when all are equal. Who shares the last place is the last one on his own phone.
    int32_t LoserUserId() const { return m_loserUserId; }
    bool IsTie() const { return m_isTie; }
    const MatchingResultNewsViewer& Newspaper() const { return *m_viewerNews; }
    const MatchingResultScrollMonitor& Monitor() const { return *m_monitorResult; }

private:
    using MoveType = MatchingResultScrollMonitor::MoveType;

    void OnLateFrame() override;
    void InitDesk();
    void InitOnCharacter(const std::vector<int32_t>& userIds, const SeatMap& seats);
    void SetHitEnable(bool enabled);
    Routine SetHitEnableDelay(bool enabled, float delay);

    void SetStanding();
    void SetNews(const SeatMap& seats);
    bool IsEverybodyEqual() const { return m_loserUserIds.size() == m_userIds.size(); }

    Routine StartViewMonitor();
    Routine StartViewNewsFirst();
    Routine StartViewPunishmentAd();
    Routine StartViewResult();
    Routine StartViewNews();
    void OnTapScreenFromViewNewsFirst();
    void OnTapScreenFromViewNews();
    void WaitForTap(Action<> onTap);
    void EndWaitForTap();
    Routine StartDialogInsertNews(State nextState, std::string serif);
    Routine HidePunishmentAdDialog();

    void TurnPage(int32_t step, MoveType moveType);
    Routine SetResultPage(MoveType moveType);
    void SetComment();
    void OnClickUser(int32_t userId);
    void OnClickRematch();
    void OnClickLeave();
    void OnExemption();

    Ref<CommonSceneBg2> m_bg;
    Ref<MatchingResultNewsViewer> m_viewerNews;
    Ref<MatchingResultPunishmentAdDialog> m_dialogPunishmentAd;
    Ref<MenuCommonRematchButton> m_buttonNext;
    Ref<MenuCommonLeaveButton> m_buttonLeave;
    Ref<MatchingLobbyLifeViewer> m_viewerLife;
    Ref<MatchingResultScrollMonitor> m_monitorResult;
    Ref<MenuCharaDeskObject> m_objCharaDesk;
    Ref<UIScreenTapObject> m_screenTap;
    Ref<UIPanel> m_panelOnCharacter;

    ConstantsType::GameMode m_gameMode = ConstantsType::GameMode::ONLINE;
    State m_state = State::INIT;
    std::vector<int32_t> m_userIds;  // in the order of the final standing
    OrderedMap<int32_t, TotalScore> m_userTotalScore;
    std::vector<GameRow> m_playMiniGameList;
    int32_t m_playGameTypeIndex = 0;  // the page: a game, then the newspaper, then the match
    std::vector<GameResults> m_playUserGameData;
    int32_t m_loserUserId = -1;
    std::vector<int32_t> m_loserUserIds;
    bool m_isTie = false;    // at the top or at the bottom
    bool m_flgFirst = true;  // the match's ranking hasn't been seen yet
};

}  // namespace game
