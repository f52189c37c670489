// What happens when this phone loses the others, and how it comes back into the running match.
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/master/ServerData.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingLobbyBaseBg.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/net/RPCManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/net/dialogs/UIRealtimeErrorDialog.h"
#include "game/record/ReturnSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

using Pcm = RealtimeConnectManager;
using DataType = ReturnSaveData::ReturnDataType;

constexpr float DIALOG_TIME = 0.3f;
constexpr std::string_view MSG_RE_IN_ROOM = "部屋に再度入室中です。\n少々お待ち下さい。";
constexpr std::string_view MSG_WAIT_MINI_GAME = "復帰中です。\n少々お待ち下さい。";

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Losses

void MatchingBaseController::OnPaused() {
    // Counts pauses only while there is a match to come back to. The new count is stored before
    // anything is decided: with 2 saved, this pause stores 3 and compares 3 with the limit.
    ReturnSaveData& saved = ReturnSaveData::instance();
    if (!saved.m_flgReturn) return;
    int32_t pauses = saved.GetNumber(DataType::PAUSE_CNT) + 1;
    saved.SetReturnData(DataType::PAUSE_CNT, pauses, true);
    Ref<Pcm> pcm = RPCManager::instance().pcm;
    if (IsWaitReMiniGame()) {
        // First of all, so that neither the running return nor its timeout goes on behind the quit
        // dialog. Any later and it would also stop the two routines started below.
        StopRoutines();
        DisconnectSilently();
        StartRoutine(RemoveMiniGameScene());
        ShowQuitDialog("データの同期に失敗しました。\nアプリを再起動してください。");
    } else if (pauses >= Constants::PAUSE_DISCONNECT_CNT &&
               (pcm->state == Pcm::State::IN_ROOM || pcm->state == Pcm::State::IN_LOBBY)) {
        pcm->Disconnect();
    }
}

// Its only way on is a fresh start of the game, which then comes back to the match.
void MatchingBaseController::ShowQuitDialog(std::string msg) {
    HideWaitTexts();
    FadeSystem(Constants::FADE_SP_ALPHA, 0.1f);
    SetErrorDialog(ConnectErrorDialog::ActionType::QUIT, true);
    StartRoutine(ShowConnectErrorDialog(std::move(msg)));
}

void MatchingBaseController::DisconnectSilently() {
    // Set before the disconnect, because OnConnectionLost looks at this flag first and then does
    // nothing. Without it the reconnect dialog would come up beside the dialog the caller shows.
    m_noneActionDisconeect = true;
    RPCManager::instance().pcm->Disconnect();
}

void MatchingBaseController::OnDisconnected(RealtimeCause) { OnConnectionLost(); }

// Sorts a loss by the state of the match. After the end of the game the results can still be seen
// alone. While waiting for players or playing, or waiting to get back in with m_rematching set,
// everything is stopped and the player is asked. In other states the loss is ignored.
void MatchingBaseController::OnConnectionLost() {
    if (m_noneActionDisconeect) return;
    if (IsEndGame()) {
        m_flgLostEndGame = true;
        return ViewResultIfAlone();
    }
    if (!IsWaitMatching() && !IsPlaingGame() && !(IsWaitReMiniGame() && m_rematching)) return;
    RPCManager::instance().pcm->Disconnect();
    // Has to stand before the dialog's routine is started, or it would stop that one as well.
    StopRoutines();
    m_host.Silence();  // it runs on for a moment
    Refresh();
    StartRoutine(ShowDisconnectDialog());
}

// This phone leaves the room, and its player is asked to come back.
void MatchingBaseController::DropConnection() {
    Pcm::State state = RPCManager::instance().pcm->state;
    // With the connection down or already going down, the loss is handled here directly. Otherwise
    // Disconnect is called and OnDisconnected brings the flow to the same method.
    if (state == Pcm::State::DISCONNECT || state == Pcm::State::REQUEST_DISCONNECT) {
        OnConnectionLost();
    } else {
        RPCManager::instance().pcm->Disconnect();
    }
}

void MatchingBaseController::FailSync() {
    // Stored before the drop, since ShowDisconnectDialog picks it up when the loss is handled.
    m_strDialogRealtimeErrorMsg = "データの同期に失敗しました。\n再接続してください。";
    DropConnection();
}

// An error may have left the game in any state: it is safer to come back into it anew.
void MatchingBaseController::HandleLog(const LogMessage& message) {
    if (message.type != LogType::ERROR && message.type != LogType::EXCEPTION) return;
    // m_flgError lets only the first error through until the dialog has taken it; errors that
    // follow from the first would otherwise drop the connection again and again. Errors without a
    // stack, or with the realtime layer in it, do not count.
    if (!IsActiveAndEnabled() || m_flgError || message.stack.empty() ||
        message.stack.find("engine/net/Realtime") != std::string::npos)
        return;
    m_flgError = true;
    m_logError = message.text;
    DropConnection();
}

// Offers one of three ways on: back into the saved match, back to the lobby for a rematch, or to
// the menu. The rematch is not offered after an error. The dialog is shown first, and the game's
// scene is removed behind it.
Routine MatchingBaseController::ShowDisconnectDialog() {
    if (m_dialogRealtimeError->showFlg) co_return;
    // Text, flag and note are taken and emptied in one go, so that they do not turn up again at
    // the next loss. This comes after the check for an open dialog, so a second call leaves them
    // untouched.
    const std::string custom = std::exchange(m_strDialogRealtimeErrorMsg, {});
    const bool hasError = std::exchange(m_flgError, false);
    const std::string note = std::exchange(m_logError, {});
    UIRealtimeErrorDialog& dialog = *m_dialogRealtimeError;
    if (CanReturn()) {
        dialog.ChangeType(UIRealtimeErrorDialog::Type::RECONNECT);
        dialog.SetOnActionReconnect(Bind(this, [this] {
            // An error logged while the dialog stood open has set the flag again. Left set, it
            // would make HandleLog deaf during the return.
            m_flgError = false;
            m_dialogRealtimeError->Hide(DIALOG_TIME);
            ChangeState(MatchState::RECONNECT);
        }));
        if (!custom.empty()) {
            dialog.SetCustomMsg(custom);
        } else if (hasError) {
            dialog.SetCustomMsg(ForDevelopers("エラーが発生しました。\n再接続してください。", note));
        }
    } else if (CanReturnToLobby() && !hasError) {
        dialog.ChangeType(UIRealtimeErrorDialog::Type::RECONNECT);
        dialog.SetOnActionReconnect(Bind(this, [this] {
            m_dialogRealtimeError->Hide(DIALOG_TIME);
            ChangeState(MatchState::TO_REMATCH);
        }));
    } else {
        // No way back is left, so the saved match goes too, and CanReturn will not offer it later.
        ReturnSaveData::instance().Clear(true);
        dialog.ChangeType(UIRealtimeErrorDialog::Type::CONFIRM);
        dialog.SetOnActionConfirm(Bind(this, [this] {
            m_dialogRealtimeError->Hide(DIALOG_TIME);
            ChangeState(MatchState::TO_MENU);
        }));
        if (hasError) dialog.SetCustomMsg(ForDevelopers("エラーが発生しました。", note));
    }
    dialog.Show(DIALOG_TIME);
    OnHideWaitDialog();
    OnHideWaitScreen();
    m_lobbyBg->Show();

    // An empty name means that no game scene is loaded, and there is neither sound to reset nor a
    // scene to remove.
    if (!m_host.sceneName.empty()) {
        SoundManager::instance().ClearControllAudioBgm();
        SoundManager::instance().ClearControllAudioSe();
        PlayMenuMusic(0.0f);
        co_await RemoveMiniGameScene();
    }
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    // A wipe still in motion is allowed to finish before it is hidden.
    co_await Until([wipe] { return !wipe->m_animeFlg(); });
    co_await wipe->Hide();
}

void MatchingBaseController::StartDisconnectTimer(float seconds) {
    // The old timer goes first, so that at most one is running and a new call starts the time
    // afresh.
    StopDisconnectTimer();
    m_disconnectTimer = StartRoutine(DisconnectAfter(seconds));
}
Routine MatchingBaseController::DisconnectAfter(float seconds) {
    co_await Seconds(seconds);
    RPCManager::instance().pcm->Disconnect();
}

// ---------------------------------------------------------------------------------------------------------
// Into the old room

bool MatchingBaseController::CanReturn() const {
    const ReturnSaveData& saved = ReturnSaveData::instance();
    // The saved match must be of this controller's mode, and both names are needed: StartReconnect
    // goes into the lobby by the one and into the room by the other.
    return saved.m_flgReturn && saved.m_gamMode == m_gameMode &&
           !saved.GetText(DataType::LOBBY_NAME).empty() && !saved.GetText(DataType::ROOM_NAME).empty();
}

// Clears what is left of the old stay, then goes through lobby and room by their saved names. It
// ends in one of three ways: WAIT_RE_MINIGAME if it is the same running match, EndReturn if that
// match is gone, FailReturn if the connection failed and another try makes sense.
Routine MatchingBaseController::StartReconnect() {
    RPCManager& rpc = RPCManager::instance();
    m_rematching = false;
    m_flgWaitFinishMiniGame = false;
    // EndWaitWithoutPlayers later judges by this table who is playing, so entries from before the
    // loss must not remain.
    m_playerMatchingStateData.Clear();
    rpc.pgm->ClearRPCData();
    rpc.pgm->ClearRpcBuffer();
    m_viewerMatching->m_reMatching = true;
    m_viewerMatching->SetState(MatchingViewer::State::IN_ROOM, 0.5f);
    FadeSystem(0.0f, DIALOG_TIME);
    SetLoading("Matching...");
    co_await NextFrame();
    if (!CanReturn()) {
        ReturnSaveData::instance().Clear(true);
        SetLoading("");
        StartRoutine(ShowConnectErrorDialog());
        co_return;
    }

    const ReturnSaveData& saved = ReturnSaveData::instance();
    const std::string lobby = saved.GetText(DataType::LOBBY_NAME), room = saved.GetText(DataType::ROOM_NAME);
    const int32_t roomId = saved.GetNumber(DataType::ROOM_ID);
    SetReconnectMsg(MSG_RE_IN_ROOM);
    co_await rpc.pcm->ConnectLobby(lobby, TakeResult());
    // The room is tried only after the lobby let this phone in. m_result thus holds the last step
    // taken, and the checks below serve both.
    if (m_result == Result::SUCCESS) co_await rpc.pcm->JoinRoom(room, TakeResult());
    // A room that is full or still waits has begun anew without this phone. A server of another version has
    // been started anew, and no room outlasts that.
    if (m_result == Result::ERROR_DOES_NOT_EXIST || m_result == Result::ERROR_ROOM_NUM_MAX ||
        m_result == Result::ERROR_OTHER_VERSION)
        co_return EndReturn();
    const RealtimeRoom* joined = Realtime::instance().Room();
    if (m_result != Result::SUCCESS || !joined) co_return FailReturn();
    // The name alone does not prove that it is the old match. With 41 saved and 57 in the room's
    // properties it is another one, and the return ends; so it does if the game there has not
    // started.
    if (Pcm::GetRoomCustomProperetiesRoomId(joined->properties) != roomId ||
        Pcm::GetRoomCustomPropertiesGameStartState(joined->properties) != Pcm::GameStartState::START)
        co_return EndReturn();
    co_await ScreenWipeEffect::instance()->Hide();
    SetLoading("Waiting...");
    SetReconnectMsg(MSG_WAIT_MINI_GAME);
    InitJoinRoom();
    // The state has to change before the next call, which returns at once unless this phone is
    // waiting for a game.
    ChangeState(MatchState::WAIT_RE_MINIGAME);
    EndWaitWithoutPlayers();
}

// Unlike EndReturn, this keeps the saved match, so the dialog can offer RECONNECT again. The error
// flag gives that dialog its error text.
void MatchingBaseController::FailReturn() {
    RPCManager::instance().pcm->Disconnect();
    m_flgError = true;
    StartRoutine(ShowDisconnectDialog());
    HideWaitTexts();
}

void MatchingBaseController::EndReturn(ConnectErrorDialog::ActionType type, std::string_view note) {
    // Stopped first, or QuitAfter could still put its quit dialog over this one.
    StopTimeOutAppQuit();
    RPCManager::instance().pcm->Disconnect();
    ReturnSaveData::instance().Clear(true);
    HideWaitTexts();
    SetErrorDialog(type);
    StartRoutine(ShowConnectErrorDialog(ForDevelopers(ERROR_DIALOG_MESSAGE_END_GAME, note)));
}

// ---------------------------------------------------------------------------------------------------------
// Waiting for the master

void MatchingBaseController::StartTimeOutAppQuit(float seconds) {
    StopTimeOutAppQuit();
    m_timeOutAppQuit = StartRoutine(QuitAfter(seconds));
}
Routine MatchingBaseController::QuitAfter(float seconds) {
    co_await Seconds(seconds);
    // Silent, because the quit dialog below takes the place of the reconnect dialog that a normal
    // loss would open.
    DisconnectSilently();
    ShowQuitDialog("タイムアウトしました。\nアプリを再起動してください。");
}

// A room whose master waits himself: nobody will send him anything.
void MatchingBaseController::EndWaitWithoutPlayers() {
    if (!IsWaitReMiniGame() || m_rematching || !Realtime::instance().IsMaster()) return;
    // Counts only others who have an entry in the table and have not reported WAIT_RE_MINIGAME.
    // Say one other waits too, one has no entry and one has reported a different state: the last
    // alone makes this true.
    bool othersPlay =
        std::ranges::any_of(Realtime::instance().Players(), [&](const RealtimePlayerPtr& player) {
            const int32_t userId = Pcm::GetPlayerUserId(player);
            return !player->isLocal && m_playerMatchingStateData.Contains(userId) &&
                   !HasReported(userId, MatchState::WAIT_RE_MINIGAME);
        });
    if (othersPlay) {
        // They need a master who plays. This phone steps back and is let in by him.
        StopTimeOutAppQuit();
        // Leaving gives up the role of master, and RECONNECT then runs the whole return again. The
        // timeout was stopped above so that it cannot end the app in between.
        StartRoutine(ReturnAgain());
    } else {
        // Everyone known is waiting, so no game is running that could send its data. The message
        // goes to ALL, so it reaches this phone as well.
        SendMatching(RPCKey::ALL_WAIT_RECONNECT_END, "", RealtimeTarget::ALL);
    }
}

Routine MatchingBaseController::ReturnAgain() {
    co_await RPCManager::instance().pcm->DisconnectCoroutine({});
    ChangeState(MatchState::RECONNECT);
}

// ---------------------------------------------------------------------------------------------------------
// Letting others in

void MatchingBaseController::OnSendReconnecting() {
    // Only the master answers, so that those coming back do not get the same data from several
    // phones, and only if someone really waits.
    if (Realtime::instance().IsMaster() && CheckExistWaitReMiniGame()) SendReconnectData2PlayMiniGame();
}

void MatchingBaseController::SendReconnectData2PlayMiniGame() {
    // Without a loaded game there is no state to hand over.
    if (!m_host.game) return;
    SendMatching(
        RPCKey::RECONNECT_DATA,
        Join({SendReconnectDataCoomon(), ToText(static_cast<int32_t>(ReconnectType::PLAYING_MINIGAME)),
              m_host.game->OnGetReConnectDataCommon(), m_host.game->OnGetReConnectData(), ""},
             "_"),
        RealtimeTarget::OTHERS);
}

// Same head as the message for a running game, but the type tells the receiver that no game data
// follows. The empty last part makes the text end in a separator, as in \"a_b_\".
void MatchingBaseController::SendReconnectData2NextMiniGame() {
    SendMatching(
        RPCKey::RECONNECT_DATA,
        Join({SendReconnectDataCoomon(), ToText(static_cast<int32_t>(ReconnectType::NEXT_MINIGAME)), ""},
             "_"),
        RealtimeTarget::OTHERS);
}

// ---------------------------------------------------------------------------------------------------------
// Into the running game

// Nothing of the lobby, only what stands behind the games.
void MatchingBaseController::ShowMatchScreen() {
    HideWaitTexts();
    m_viewerMatching->gameObject().SetActive(false);
    m_lobbyBg->Show();
    if (m_spTitle) m_spTitle->gameObject().SetActive(false);
}

// Loads the current game and puts the master's data into it, first the part common to all games,
// then the game's own. The screen stays covered until the game reports itself ready.
Routine MatchingBaseController::SetReconnectGameInfo(std::string common, std::string own) {
    SetLoading("Loading...");
    co_await m_host.LoadPacks(CurrentGame()->m_id);
    co_await NextFrame();
    // Without its packs the game cannot be built, so the phone leaves the room without the
    // reconnect dialog.
    if (m_host.hasFailed) {
        HideWaitTexts();
        co_return DisconnectSilently();
    }
    SoundManager::instance().StopBgm();
    co_await SetGameInfo();
    // The packs were there but no game came out of them. FailSync takes the normal way of a loss,
    // with its own text.
    if (!m_host.game) co_return FailSync();
    SetLoading("");
    FadeSystem(1.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
    SetGameCallbacks();
    ChangeState(MatchState::START_GAME);
    // Started before the data is handed over, since the wait for m_flgReadyRecoonect below has no
    // limit of its own. If the game never gets ready, QuitAfter ends the wait.
    StartTimeOutAppQuit(ServerData::instance().realtimeReconnectWaitTimeMax);
    m_host.game->OnSetReConnectDataCommon(common);
    m_host.game->OnSetReConnectData(own);
    co_await Until([this] { return m_host.game->m_flgReadyRecoonect; });
    StopTimeOutAppQuit();
    m_host.game->OnStartReConnect();
    m_viewerMiniGameInfo->Hide();
    m_lobbyBg->Hide();
    // Leaves the fade to full cover its time, plus a short delay, before the cover is taken away.
    // The game has already been started and the lobby hidden beneath it.
    co_await Seconds(Constants::MATCHING_2_MINIGAME_FADE_TIME + Constants::MATCHING_2_MINIGAME_FADE_DELAY);
    FadeSystem(0.0f, Constants::MATCHING_2_MINIGAME_FADE_TIME);
    m_rematching = false;
}

// The others have finished this game. The master's message with its results and the next one is on its way.
Routine MatchingBaseController::SkipGame() {
    Refresh();
    ShowMatchScreen();
    m_rematching = false;
    co_await RemoveMiniGameScene();
    PlayMenuMusic(0.0f);
    // The index moves on first, and the list then gets one entry for each game before it. From
    // index 1 it goes to 2, and the list holds games 0 and 1; a game not seen here gets an empty
    // entry, and surplus ones are cut off.
    m_playUserGameData.resize(static_cast<size_t>(++m_playGameIndex));
    SetLoading("Waiting...");
    ChangeState(MatchState::WAIT_RE_MINIGAME);
}

}  // namespace game
