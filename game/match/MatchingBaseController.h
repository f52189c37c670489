// The match that the three matching scenes share: a list of mini-games, played one after the other by a fixed
// list of players who sit in one room.
//
// The room's master decides and tells; every phone, his own included, acts only on what it has heard. Each
// scene has states of its own, but the match's have the same names everywhere (MatchState):
//
//     state             its work              ends when                                    file
//     WAIT_MATCHING     the lobby             the master's start has been heard            MatchingStart.cpp
//     SET_GAME          StartGameScene        the mini-game's scene stands                 MatchingGame.cpp
//     START_GAME        the mini-game         it calls OnFinishMiniGame()
//     END_MINI_GAME     StartFinishMiniGame   the master has sent the next game            MatchingGame.cpp
//     END_GAME          StartEndGame          the master has reported the match            MatchingEnd.cpp
//     VIEW_RESULT       StartViewResult       the player has chosen what comes next
//     TO_MENU           StartToMenu
//     TO_REMATCH        StartToRematch
//     RECONNECT         StartReconnect        this phone is in its old room again          MatchingReturn.cpp
//     WAIT_RE_MINIGAME  nothing               the master has sent what this phone missed
//
// What phones tell each other is in MatchingMessages.cpp, the screen in MatchingScene.cpp, its dialogs in
// MatchingDialogs.cpp.
//
// Who is away from the match, as computer players always are, stands in the UserInfoList. No barrier waits for
// him.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/net/RealtimeClient.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/match/lobby/MatchingViewer.h"
#include "game/match/result/MatchingResultTargetUserDialog.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/minigame/framework/GameHost.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/net/RealtimeGameManager.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneDialogs.h"
#include "game/scene/ScreenWipeEffect.h"

namespace engine {
class Camera;
struct LogMessage;
}  // namespace engine

namespace game {

class AdMovieDialog;
class CommonLabel;
class CommonSprite;
class MatchingLobbyBaseBg;
class MatchingDebugSelectGameDialog;
class MatchingLobbyLifeViewer;
class ShopScreenViewer;
class UIRealtimeErrorDialog;
class UIStartPlayMiniGameInfoViewer2;

class MatchingBaseController : public BaseSceneController, public MatchingLink, public RealtimeListener {
public:
    class WaitSyncScreenViewer;  // WaitSyncScreenViewer.h

    using GameRow = Row<ServerMiniGameMstData::Data>;
    using ConnectType = SceneDialogs::ConnectType;
    using Result = RealtimeConnectManager::ConnectResultType;
    using RPCData = RealtimeGameManager::RPCData;

    // Messages of the match, on a channel of their own. Fields are joined by "_", lists by ",".
    ENUM(RPCKey, GAME_START_READY = 0,  // nothing
         GAME_START = 1,                // games_players
         SET_NEXT_GAME = 2,             // game index_players_results of the last game
         UPDATE_MATCHING_STATE = 3,     // user id_state
         SEND_INIT_SHARE_DATA = 4,      // the mini-game's own text
         GO_TO_VIEW_RESULT = 5,         // the game server's number of the room
         RECONNECT_DATA = 6,            // see SendReconnectDataCoomon()
         ALL_ERROR_GAME_START = 7,      // nothing
         ALL_WAIT_RECONNECT_END = 8,    // nothing
         REMOVE_GAME_SCENE = 9,         // game index_scene
         MINIGAME_JAMMING_START = 100,  // seat_x_y, like the next two
         MINIGAME_JAMMING_DRAG = 101, MINIGAME_JAMMING_RELEASE = 102);
    ENUM(ReconnectType, PLAYING_MINIGAME = 0, NEXT_MINIGAME = 1);

    static constexpr std::string_view PANEL_NAME_ON_DEFAULT = "PanelOnDefault";
    static constexpr std::string_view ERROR_DIALOG_MESSAGE_COMMON = "通信エラーが発生しました。";
    static constexpr std::string_view ERROR_DIALOG_MESSAGE_OTHER_VERSION =
        "アプリとサーバのバージョンが\n異なるため、対戦できません。";
    static constexpr std::string_view ERROR_DILAOG_MESSAGE_ERROR_GAME_START =
        "ゲームの開始に失敗しました。\nメニューに戻ります。";
    static constexpr std::string_view ERROR_DIALOG_MESSAGE_END_GAME =
        "対戦は終了しました。\nメニューに戻ります。";
    static constexpr Vec2 MSG_SIZE{600.0f, 400.0f};
    static constexpr float START_GAME_SCENE_TIME_OUT = 20.0f;  // real seconds, of each wait before a game
    static constexpr float ROOM_CONNECT_TIME_OUT = 10.0f;

    ConstantsType::GameMode GameMode() const { return m_gameMode; }

    // --- For mini-games and their viewers ---

    ConstantsType::GameMode GetGameMode() const override { return m_gameMode; }
    int32_t GetPlayerIndexFromUserId(int32_t userId) const override;
    std::shared_ptr<const Texture> GetDunnyAvatar(int32_t userId) const override;
    void EntoryJammingListner(JammingListner* listner) override;
    void RemoveJammingListner(JammingListner* listner) override;
    void SendJammingDragStart(int32_t playerIndex, Vec3 pos) override;
    void SendJammingUpdateDrag(int32_t playerIndex, Vec3 pos) override;
    void SendJammingDragRelease(int32_t playerIndex, Vec3 pos) override;

    // --- The scene's dialogs ---

    // A tap takes the message away, and `next` follows.
    void Tell(std::string msg, Vec2 size, Action<> next, bool withFade = true, float delay = 0.0f);
    Routine ShowConnectErrorDialog(std::string msg, float time = 0.3f);
    Routine ShowConnectErrorDialog(float time = 0.3f);  // with the text that it has

    // --- For the result screen: MatchingPlayerCard.cpp ---

    Routine ShowUserInfoDialog(int32_t userId, Action<> onCloseEnd);
    void ShowShop(Action<> onClose);
    void ShowAdMovieDialog(Action<> onFinish);  // a life for a film

    Ref<Camera> m_cam;

protected:
    // --- The match's states. Each scene has them under numbers of its own, and further ones beside them:
    // MatchingStates.h ---

    ENUM(MatchState, WAIT_MATCHING = 0, SET_GAME = 1, START_GAME = 2, END_MINI_GAME = 3, END_GAME = 4,
         VIEW_RESULT = 5, TO_MENU = 6, TO_REMATCH = 7, RECONNECT = 8, WAIT_RE_MINIGAME = 9);

    virtual void ChangeState(MatchState nextState) = 0;
    virtual std::optional<MatchState> MatchStateOf(int32_t number) const = 0;  // none: the scene's own
    void StartMatchState();                                                    // the work of m_matchState

    bool IsWaitMatching() const { return m_matchState == MatchState::WAIT_MATCHING; }
    bool IsPlaingGame() const;  // from the loading of a game to its end
    bool IsReconeccting() const { return m_matchState == MatchState::RECONNECT; }
    bool IsWaitReMiniGame() const { return m_matchState == MatchState::WAIT_RE_MINIGAME; }
    bool IsEndMiniGame() const { return m_matchState == MatchState::END_MINI_GAME; }
    bool IsEndGame() const { return m_matchState == MatchState::END_GAME; }
    virtual bool CanReturnToLobby() const { return false; }  // to that of the same room

    // --- For the scenes: MatchingScene.cpp ---

    void OnAwake() override;  // overriders call it first and then enter their first state
    Routine Init();           // builds the screen; m_gameMode must be set
    Routine EndInit();        // uncovers it
    void InitJoinRoom();      // once this phone is in a room
    virtual void Refresh();   // back to an empty room's screen, whatever was under way
    bool IsInRoom() const;    // the others hear this phone
    void SendMatching(RPCKey key, const std::string& val, RealtimeTarget target);
    // Sends a request with the scene's one connector, after any that is under way, and waits for its end;
    // m_flgConnectError then tells how it went.
    Routine Connect(ConnectType type, ConnectForm fields, bool manualRetry = false, int32_t retryCnt = 0,
                    float timeOut = ROOM_CONNECT_TIME_OUT);
    // For one request to the room service: it puts the answer into m_result.
    Action<Result> TakeResult();
    void DisconnectSilently();               // another dialog already tells the player what to do
    void SetLoading(std::string_view text);  // an empty text hides the indicator
    void SetReconnectMsg(std::string_view text);
    void FadeSystem(float alpha, float time);
    // What the connection error dialog's quit button does: back to the menu, or out of the game.
    void SetErrorDialog(ConnectErrorDialog::ActionType type, bool quitsApp = false);
    static std::string ForDevelopers(std::string_view msg, std::string_view note);  // others see the message
    // A request to the room service has failed. Its quit button leads to the menu.
    void ShowError(std::string_view note, std::string_view msg = ERROR_DIALOG_MESSAGE_COMMON);
    // `./play --game NAME`: straight into this game, with computer players.
    static bool IsGameWished() { return DEVELOPMENT && !Phone::Current().Setting("game").empty(); }

    // --- The states' work ---

    Routine StartSendGameStart(bool debugFlg);  // the master's; WAIT_MATCHING
    Routine StartGameScene();
    Routine StartFinishMiniGame();
    Routine StartEndGame();
    Routine StartViewResult();
    Routine StartToMenu();
    Routine StartToRematch();
    Routine StartReconnect();
    Routine LeaveRoom(ScreenWipeEffect::WipeType wipeType);  // covers the screen first

    // --- The match ---

    ConstantsType::GameMode m_gameMode = ConstantsType::GameMode::ONLINE;
    std::vector<GameRow> m_playMiniGameDataList;  // in play order
    int32_t m_playGameIndex = 0;
    int32_t m_playGameNum = 3;           // how many the master chooses
    std::vector<int32_t> m_playUserIds;  // in the turn order of the game at hand
    std::optional<MatchState> m_matchState;
    OrderedMap<int32_t, std::optional<MatchState>> m_playerMatchingStateData;  // what each has reported last
    std::vector<GameResults> m_playUserGameData;  // of every game that is over, the best player first
    int32_t m_cntShowInterstitial = 1;            // advertisements on the way out
    bool m_flgBackScene = false;                  // the player has left the lobby by its back button

    // --- The screen ---

    Ref<SceneDialogs> m_dialogs;
    bool m_flgConnectError = false;
    Result m_result = Result::ERROR_COMMON;  // the room service's last answer
    Ref<CommonSprite> m_spDefaultFade;       // under the wait screen
    Ref<MatchingLobbyBaseBg> m_lobbyBg;
    Ref<MatchingViewer> m_viewerMatching;
    Ref<CommonSprite> m_spTitle;
    Ref<MatchingLobbyLifeViewer> m_viewerLife;
    Ref<UIStartPlayMiniGameInfoViewer2> m_viewerMiniGameInfo;
    Ref<WaitSyncScreenViewer> m_viewerWaitSyncScreen;
    Ref<CommonLabel> m_labelReconnectMsg;
    Ref<UIRealtimeErrorDialog> m_dialogRealtimeError;
    Ref<MatchingResultViewer> m_viewerResult;  // from the end of the last game on

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnPaused() override;

    // --- The screen: MatchingScene.cpp ---

    void InitLobby();
    void InitOnDefault();
    void PlaceTitle();
    void InitSystem();
    Routine Call(ConnectType type, ConnectForm fields, bool manualRetry, int32_t retryCnt, float timeOut);
    void OnStart(MatchingViewer::StartGameResType result, bool debugFlg);
    void OnLeave();

    // --- Players of the room ---

    void OnPlayerEnteredRoom(const RealtimePlayerPtr& player) override;
    void OnPlayerLeftRoom(const RealtimePlayerPtr& player) override;
    void OnMasterClientSwitched(const RealtimePlayerPtr& master) override;
    bool HasReported(int32_t userId, MatchState state) const;
    bool IsEverybody(MatchState state) const;  // of m_playUserIds who can still come
    bool CheckExistWaitReMiniGame() const;     // somebody waits to be let in again

    // --- Messages: MatchingMessages.cpp ---

    enum class Verdict { DONE, WAIT };  // a message that waits is looked at again in the next frame
    using Fields = std::vector<std::string>;

    void UpdateOnline();
    Verdict Take(const RPCData& data);
    Verdict TakeGameStart(const Fields& fields);
    Verdict TakeNextGame(const RPCData& data, const Fields& fields);
    Verdict TakeState(const RPCData& data, const Fields& fields);
    Verdict TakeViewResult(const Fields& fields);
    bool HasViewResultMessage() const;
    Verdict TakeReconnectData(const RPCData& data, const Fields& fields);
    bool ReadReconnectData(const Fields& fields);
    Verdict TakeWaitReconnectEnd();
    Verdict TakeRemoveScene(const Fields& fields);
    void TakeJamming(RPCKey key, const RPCData& data, const Fields& fields);
    void SendJamming(int32_t playerIndex, Vec3 pos, RPCKey key);
    void DropShareData(const RPCData& before);  // of games that are over
    std::string GamesText() const;
    std::string PlayersText() const;
    static std::string ResultsText(const GameResults& results);
    void ReadGameDataGameTypes(const std::vector<int32_t>& gameIds);
    // Those who were away before are in the match again only when they say so.
    void ReadGameDataUserIds(const std::vector<int32_t>& userIds, const std::vector<int32_t>& wereAway);
    std::vector<int32_t> AwayPlayers() const;

    // --- The start: MatchingStart.cpp ---

    Routine ConnectRoomStart(std::string games, std::string players);
    Routine GameStartAnime();
    Routine ShowVersus();
    void ChooseGames();
    void SortPlayerIdsMiniGamePlayNum();
    void SortGameTypesRandam(int32_t gameNum, bool withFill);
    void LeaveStartedMatch(std::string_view note = {});  // the others play without this phone
    void ShowStartError(std::string_view note = {});

    // --- What developers choose: MatchingDevelopment.cpp ---

    void InitDevelopment();
    std::vector<GameRow> DevelopmentGames() const;  // none: as for everybody
    ConstantsType::GameResusltType DevelopmentGrade(int32_t gameId) const;

    // --- Each game: MatchingGame.cpp ---

    Routine AnnounceGame();
    Routine StartTogether();
    Routine UncoverGame();
    void InitGameHost();
    const GameRow& CurrentGame() const;
    bool IsLastGame() const;
    void SetGameInfoViewer();
    Routine SetGameInfo();
    void SetGameCallbacks();
    void SendShareData();
    Routine RemoveMiniGameScene();
    void CreateResultViewer();
    MatchingViewer::SeatMap Seats() const;
    void RankResults();
    Routine SendResults();
    void PlayMenuMusic(float fadeTime);
    void SendNextMiniGame();
    void SortPlayerIdsPrevGameWinner();

    // --- The end: MatchingEnd.cpp ---

    void UpdateIcons();
    Routine ConnectGameResult();
    void SaveRecords();
    void ViewResultIfAlone();  // after a loss in END_GAME nobody will tell

    // --- Losses and returns: MatchingReturn.cpp ---

    void OnDisconnected(RealtimeCause cause) override;
    void OnConnectionLost();
    void DropConnection();
    void FailSync();  // this phone has lost step with the others: it leaves and comes back
    void HandleLog(const LogMessage& message);
    Routine ShowDisconnectDialog();
    void StartDisconnectTimer(float seconds);
    void StopDisconnectTimer() { m_disconnectTimer.Stop(); }
    Routine DisconnectAfter(float seconds);
    void StartTimeOutAppQuit(float seconds);
    void StopTimeOutAppQuit() { m_timeOutAppQuit.Stop(); }
    Routine QuitAfter(float seconds);
    void ShowQuitDialog(std::string msg);
    bool CanReturn() const;
    void EndReturn(ConnectErrorDialog::ActionType type = ConnectErrorDialog::ActionType::ONLY_QUIT,
                   std::string_view note = {});  // the match is over
    void FailReturn();
    void EndWaitWithoutPlayers();
    Routine ReturnAgain();
    void HideWaitTexts();
    void ShowMatchScreen();
    void OnSendReconnecting();
    void SendReconnectData2PlayMiniGame();
    void SendReconnectData2NextMiniGame();
    std::string SendReconnectDataCoomon() const;
    Routine SetReconnectGameInfo(std::string common, std::string own);
    Routine SkipGame();  // the others have finished it without this phone

    // --- A player's card: MatchingPlayerCard.cpp ---

    using CardData = std::shared_ptr<MatchingResultTargetUserDialog::UserInfoData>;
    CardData CreateCardData(int32_t userId);
    Routine AskPlayer(ConnectType type, int32_t userId, Action<> onCloseEnd);
    std::string_view TakeFriendOutcome(ConnectType type, int32_t userId);  // and what it is called
    Routine OfferMovie(Action<> onFinish);
    static std::string GetErrorMsg(ConnectWebRequestObject::ResponseCode code);

    // --- Messages, and waits that mini-games show: MatchingDialogs.cpp ---

    Routine ShowMsgDialog(std::string msg, Action<> onClick, bool withFade, float delay);
    Routine HideMsgDialog(Action<> onHideEnd, bool withFade);
    void OnShowWaitDialog();
    void OnHideWaitDialog();
    void OnShowWaitScreen();
    void OnHideWaitScreen();

    int32_t m_titleHeight = 0;    // of the view for which the title was placed
    bool m_flgSendStart = false;  // this phone starts the match
    RoutineHandle m_gameStart;    // shows the start
    Ref<MatchingResultTargetUserDialog> m_targetUserDialog;
    Ref<AdMovieDialog> m_dialogAdMovie;
    Ref<ShopScreenViewer> m_screenShop;          // once somebody was short of lives
    Order m_shopOrder = 0;                       // above the results
    OrderedMap<int32_t, CardData> prevUserData;  // by user id, as last shown

    GameHost m_host{*this};
    double m_waitSince = 0.0;              // in real time, before a game
    bool m_canRemoveController = false;    // its results have been taken
    bool m_flgWaitFinishMiniGame = false;  // all is done for the game, and the next one has not been heard of
    bool m_flgUpdateFriend = false;
    bool m_flgShowInterstitial = false;
    std::vector<JammingListner*> m_listnerJammings;  // each takes itself out when it is disabled

    bool m_rematching = false;                // what this phone missed is being applied
    bool m_flgError = false;                  // an error has ended the connection; the next dialog tells
    std::string m_logError;                   // what it was, for developers
    bool m_noneActionDisconeect = false;      // see DisconnectSilently()
    std::string m_strDialogRealtimeErrorMsg;  // for the next disconnection dialog, instead of its own text
    bool m_flgLostEndGame = false;            // the connection went in END_GAME
    bool m_flgFinishEndGame = false;          // all of END_GAME's work is done
    RoutineHandle m_disconnectTimer;
    RoutineHandle m_timeOutAppQuit;
    RoutineHandle m_showWaitDialog;
    bool m_flgWaitDialog = false;
    RoutineHandle m_call;  // the request under way
};

}  // namespace game
