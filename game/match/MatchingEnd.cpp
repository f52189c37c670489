// The end of a match: its records, the result screens, and the ways out.
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "engine/store/Preferences.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/net/IconDataManager.h"
#include "game/net/MatchReportSaveData.h"
#include "game/net/RPCManager.h"
#include "game/net/ResumeConnector.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/FriendDataManager.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserRecordFriendData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"

namespace game {

using WipeType = ScreenWipeEffect::WipeType;

// ---------------------------------------------------------------------------------------------------------
// END_GAME

Routine MatchingBaseController::StartEndGame() {
    using State = MatchingResultViewer::State;
    SetLoading("Connecting...");
    m_flgUpdateFriend = true;
    m_flgShowInterstitial = true;
    UpdateIcons();
    // StartFinishMiniGame() creates the viewer after the last game. A phone that gets here without
    // having done so needs one now, because everything below reads from it.
    if (!m_viewerResult) CreateResultViewer();
    m_viewerResult->SetPlayGameData(m_playMiniGameDataList, m_playUserGameData, Seats());
    // With a single player left in the list there is nothing to compare, so the viewer goes
    // straight to the totals and the menu music starts here.
    const bool isAlone = m_playUserIds.size() == 1;
    if (isAlone) {
        SoundManager::instance().ClearControllAudioBgm();
        PlayMenuMusic(0.3f);
    }
    m_viewerResult->ChangeState(isAlone ? State::VIEW_TOTAL_RESULT : State::VIEW_NEWS_FIRST);
    // The master's report comes before his own records. The other phones skip it and save at once.
    if (Realtime::instance().IsMaster()) co_await ConnectGameResult();
    SaveRecords();
    // Set only after SaveRecords(), because ViewResultIfAlone() takes this flag as leave to go on
    // to the results.
    m_flgFinishEndGame = true;
    ViewResultIfAlone();
}

// Faces that have come since the start of the match.
void MatchingBaseController::UpdateIcons() {
    IconDataManager& icons = IconDataManager::instance();
    for (int32_t userId : m_playUserIds) {
        auto info = UserInfoList::instance().GetUserInfoData(userId);
        // Only players who still carry the loading icon are looked up again; a face that is
        // already there stays. FaceOf() puts that same icon in when a face is missing.
        if (info && info->m_texAvatar == icons.LoadingIcon()) info->SetAvatar(icons.GetTexture(userId));
    }
}

// The master reports; everybody goes on when he says so. What the server hasn't got by then is sent at the
// next start of the game.
Routine MatchingBaseController::ConnectGameResult() {
    // Each entry is user, place and total, where the place is the position in GetTotalScores().
    // Totals of 30 for user 7 and 12 for user 9 become "7_1_30,9_2_12".
    std::vector<std::string> entries;
    for (const MatchingResultViewer::TotalScore& total : m_viewerResult->GetTotalScores())
        entries.push_back(ToText(total.userId) + "_" + ToText(static_cast<int32_t>(entries.size()) + 1) +
                          "_" + ToText(total.score));
    const int32_t roomId = RPCManager::instance().pgm->roomId;
    const std::string result = Join(entries, ",");
    // Kept before the request goes out, so the report is on record while the answer is still open.
    // Take() gets the answer's code afterwards.
    MatchReportSaveData::instance().Keep(roomId, result);
    co_await Connect(ConnectType::ROOM_END, {{"roomid", roomId}, {"result", result}});
    MatchReportSaveData::instance().Take(roomId, m_dialogs->Code());
    // Sent whatever the answer was, so a failed report doesn't hold the others up. The master is
    // among the receivers and moves on through TakeViewResult() like everybody else.
    SendMatching(RPCKey::GO_TO_VIEW_RESULT, ToText(roomId), RealtimeTarget::ALL);
}

void MatchingBaseController::SaveRecords() {
    using SaveType = UserRecordFriendData::RecordData::SaveType;
    // Both values come from the viewer, so SetPlayGameData() must have run before this method.
    const int32_t score = m_viewerResult->GetMyTotalScore(), rank = m_viewerResult->GetMyTotalRank();
    UserRecordCommonData::instance().AddRecordData(m_gameMode, score, rank,
                                                   static_cast<int32_t>(m_playUserIds.size()),
                                                   m_viewerResult->GetMyUserGameData());
    bool hasFriends = false;
    for (int32_t userId : m_playUserIds) {
        // Matches in ONLINE mode add nothing to the friend records, and the player himself is
        // never his own friend.
        if (m_gameMode == ConstantsType::GameMode::ONLINE || userId == UserSaveData::instance().m_id())
            continue;
        auto friendData = FriendDataManager::instance().GetFriendData(userId);
        if (!friendData || friendData->m_friendStatus != ConstantsType::FriendState::SUCCESS) continue;
        auto record = UserRecordFriendData::instance().GetData(userId);
        // The first match with this friend starts a new record.
        if (!record) record = std::make_shared<UserRecordFriendData::RecordData>(userId);
        record->AddValue(SaveType::PLAY_NUM, 1);
        // The own score and place are the same for each friend in the match; the two values after
        // them are looked up by the friend's id.
        record->AddValue(SaveType::POINT_TOTAL_SELF, score);
        record->AddValue(SaveType::RANK_TOTAL_SELF, rank);
        record->AddValue(SaveType::POINT_TOTAL_FRIEND, m_viewerResult->GetTargetUserTotalScore(userId));
        record->AddValue(SaveType::RANK_TOTAL_FRIEND, m_viewerResult->GetTargetUserTotalRank(userId));
        UserRecordFriendData::instance().SetData(record, false);
        hasFriends = true;
    }
    // In one go: a match that is over counts once, and nobody is led back into it.
    Preferences::instance().Together([&] {
        UserRecordCommonData::instance().Save();
        // Skipped when no friend took part, since no friend record has changed then.
        if (hasFriends) UserRecordFriendData::instance().Save();
        ReturnSaveData::instance().Clear(true);
        BattlePlayerSaveData::instance().AddMostBattlePlayer(m_gameMode, m_playUserIds, true);
    });
}

void MatchingBaseController::ViewResultIfAlone() {
    // All three must hold, whichever comes last. The call at the end of StartEndGame() catches the
    // case that m_flgLostEndGame was set while that routine was still reporting or saving.
    if (IsEndGame() && m_flgLostEndGame && m_flgFinishEndGame) ChangeState(MatchState::VIEW_RESULT);
}

// ---------------------------------------------------------------------------------------------------------
// VIEW_RESULT

Routine MatchingBaseController::StartViewResult() {
    // The room is left here already; from now on the viewer works with the results it was given in
    // StartEndGame(). LeaveRoom() therefore checks the connection before it disconnects.
    RPCManager::instance().pcm->Disconnect();
    m_viewerResult->gameObject().SetActive(true);
    co_await Connect(ConnectType::RESUME, {}, true, 1);
    if (m_flgConnectError) {
        // This routine changes no state after the error, so the way on is the button of the
        // dialog.
        StartRoutine(ShowConnectErrorDialog(std::string(ERROR_DIALOG_MESSAGE_COMMON)));
        co_return;
    }
    ResumeConnector::instance()->UpdateConnectTime();
    SetLoading("");
    co_await NextFrame();
    m_lobbyBg->Hide();
    m_viewerResult->Show();
    // m_rematchi is read only once the viewer has reached END, when the player's choice is made.
    co_await Until([this] { return m_viewerResult->GetState() == MatchingResultViewer::State::END; });
    if (m_viewerResult->m_rematchi) {
        ChangeState(MatchState::TO_REMATCH);
    } else {
        ChangeState(MatchState::TO_MENU);
    }
}

// ---------------------------------------------------------------------------------------------------------
// The ways out

Routine MatchingBaseController::StartToMenu() {
    // The screen is covered and the room left before the requests, the ads and the scene change
    // below.
    co_await LeaveRoom(m_flgBackScene ? WipeType::ROCKET_DOWN : WipeType::ROCKET_UP);
    // StartEndGame() sets this flag, so a player who comes from a finished match gets a fresh
    // friend list for the menu.
    if (m_flgUpdateFriend) {
        m_dialogs->m_connector->m_flgDontThrowExcecption = true;
        co_await Connect(ConnectType::FRIEND_GET_LIST, {}, false, 1);
        if (m_flgConnectError) m_flgShowInterstitial = false;  // without a network none would come
    }
    if (m_flgShowInterstitial) co_await AdManagerZuzubell::ShowInterstitials(m_cntShowInterstitial);
    AdManagerZuzubell::instance().SetVisibleBunner(true);
    LoadScene(std::string(ConstantsSceneName::MENU));
}

Routine MatchingBaseController::StartToRematch() {
    co_await LeaveRoom(WipeType::ROCKET_UP);
    // Unlike StartToMenu(), this way fetches no friend list and goes from the ads straight to the
    // scene.
    if (m_flgShowInterstitial) co_await AdManagerZuzubell::ShowInterstitials(m_cntShowInterstitial);
    // Each of the three matching modes goes back to its own scene; a mode without one ends in the
    // menu.
    LoadScene(std::string(m_gameMode == ConstantsType::GameMode::ONLINE ? ConstantsSceneName::MATCHINGONLINE
                          : m_gameMode == ConstantsType::GameMode::PASSWORD
                              ? ConstantsSceneName::MATCHINGPASSWORD
                          : m_gameMode == ConstantsType::GameMode::FRIEND ? ConstantsSceneName::MATCHINGFRIEND
                                                                          : ConstantsSceneName::MENU));
}

Routine MatchingBaseController::LeaveRoom(WipeType wipeType) {
    // Names and faces of the players are gone from here on, so nothing after this may look them
    // up.
    UserInfoList::instance().ClearUserInfoData();
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    co_await wipe->Show(wipeType, false);
    Ref<RealtimeConnectManager> pcm = RPCManager::instance().pcm;
    // After the result screen the phone is usually disconnected already, because StartViewResult()
    // does that first.
    if (Realtime::instance().IsConnected()) co_await pcm->DisconnectCoroutine({});
    Realtime::instance().ClearLocalProperties();
    // The caller changes the scene next, so the wipe must report itself as shown before this
    // routine ends. The instance is fetched anew for each check.
    co_await Until([] { return ScreenWipeEffect::instance()->m_showFlg(); });
}

}  // namespace game
