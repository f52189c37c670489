// What all mini-games have in common: the way from turn to turn, the plates and cut-ins around a play, the
// values that the master drew, the messages between the phones and where they meet, the wait for a result
// from another phone, and the way back in for a phone that was away. What was played is in MiniGamePlays.h.
//
// The players of `m_userIds` play one after the other, in this order, and every phone runs the same states;
// the active player's phone measures, the others show what they receive. The names of the states, the play
// itself and the grading are each template's own.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/net/RealtimeData.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/PlayTables.h"
#include "game/minigame/framework/ReEntryRecord.h"
#include "game/minigame/framework/StateRoutine.h"
#include "game/minigame/framework/TurnCursor.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/viewers/ViewerFacts.h"
#include "game/net/Barrier.h"
#include "game/net/MessageTable.h"

namespace game {

class BasePlayingInfoViewer;
class MiniGamePlayInfoListViewer;
class MiniGamePlayOperationMonitor;
class MiniGameStartCutinViewer;
class ResultStage;
class UIPlayStatusViewer;
class UIPracticeViewer;
class UIReconnectingCantPlayViewer;
class UISpectatorStatusViewer;

class MiniGameTurns : public BaseGameSceneController, public MiniGameToolbox {
public:
    using PlayMode = MiniGamePlayMode;
    using ReConnectingPoint = ConstantsType::ReConnectingPoint;
    using GameResusltType = ConstantsType::GameResusltType;
    using SyncCountType = game::SyncCountType;

    static constexpr PlayMode DEFAULT_PLAY_MODE = PlayMode::PRODUCTION;
    static constexpr float SYNC_WAIT_TIMEOUT = 10.0f;  // start of a turn, end of a practice, a missing result
    static constexpr float SYNC_WAIT_TIMEOUT_ENDGAME = 30.0f;
    static constexpr float SYNC_WAIT_START_DELAY = 0.2f;  // before the wait dialog
    static constexpr std::string_view TURN_MISSED = "the others have left this turn";  // a warning
    static constexpr float DISCONNECT_GOOD_RATIO = 0.3f;  // chance of a NICE substitute play
    static constexpr Color COLOR_RED{0.83f, 0.1f, 0.1f};
    static constexpr std::string_view COLOR_CODE_RED = "D41A1A";
    static constexpr float DEFAULT_TIME_SCALE = 1.0f;

    // --- Whose turn it is ---

    virtual void RenewActiveUserData(int32_t activePlayerIndex);  // kept within the list
    const std::vector<int32_t>& userIds() const { return m_userIds; }
    bool IsPlayer(int32_t userId) const;  // of this match
    int32_t PlayerCount() const;          // without those who can't play at the moment, of the whole match
    static int32_t myUserId();
    const UserInfoPtr& activePlayerInfo() { return m_turn.Info(); }  // "Unknown" when he isn't registered
    static UserInfoPtr dummyUserInfoData() { return TurnCursor::Unknown(); }
    static std::shared_ptr<const Texture> LoadingIcon();                      // where an avatar is missing
    static std::shared_ptr<const Texture> AvatarOf(const UserInfoPtr& user);  // or the loading face
    std::shared_ptr<const Texture> PlayerHead();  // the active player's, to stand freely in the scene
    // The active player is away.
    bool isDisconnect() const { return UserInfoList::instance().IsAway(m_turn.userId); }
    bool isDisconnectBeforeTime() const { return isDisconnectBeforeTimeDict.Get(m_turn.userId); }
    // He is, or he came back during this very run: the computer plays it for him, on every phone.
    bool PlaysSubstitute() const { return isPlayerReconnected() || isDisconnect(); }
    // What it plays, in games that tell when he left: who never came gets what was drawn for him, as
    // everybody does in a practice; who leaves the run that counts has gone too far.
    float SubstitutePlay(float drawn, float tooFar) const {
        return IsPractice() || isDisconnectBeforeTime() ? drawn : tooFar;
    }
    virtual bool isFirstPlay() const { return m_turn.index < 1; }
    virtual bool isOnePlayer() const { return controllerCount() < 2; }  // the scene runs without a host

    // --- The two passes of a turn: the practice, if the game has one, and the play that counts ---

    PlayMode m_playMode() const { return m_practiceEnabled ? _m_playMode : PlayMode::PRODUCTION; }
    bool IsPractice() const { return m_playMode() == PlayMode::PRACTICE; }
    bool m_practiceEnabled = false;  // set by the game when it builds its scene
    PlayMode _m_playMode = DEFAULT_PLAY_MODE;

    // --- Plates and cut-ins ---

    Routine ShowOperationMonitor();         // in the first turn only, and not for one who just came back
    void ShowSpectatorViewer(float delay);  // only on onlookers' phones
    void ShowWatching(bool on);  // there, too: their words leave the middle while something is to be read
    void ShowReconnectingCantPlay();  // "you can't play this turn"
    // The beginning of a run, in games with a practice: its mark at the upper right, or, for the run that
    // counts, the bear who shouts so.
    Routine AnnounceRun(float standing = 0.8f);
    // Marks the players before this one in the list with their grades.
    void SetTorimakiResult(int32_t activePlayerIndex, bool withSetDontPlaying = false);

    // After a practice all phones meet, and the play begins again, for the run that counts. It is these two,
    // for games that have something to show between them:
    Routine FinishPractice();
    virtual Routine WaitSyncForPractice();
    void StartProduction();
    void ResetPracticeFinishCantPlay();  // part of the second

    // --- Waiting for the active player's result ---

    // Ends the wait and hides the dialog. Started by each template's _StartResultWaitSync().
    void _EndResultWaitSync();
    void ResetWaitSync();
    bool resultWaitInSync() const { return resultWaitSyncStart && !resultWaitSyncEnd; }
    bool viewingWaitSyncDialog() const { return m_flgResultWaitSync; }
    bool isSyncTimeout() const;  // 10 s have passed
    bool resultWaitSyncStart = false, resultWaitSyncEnd = false, resultWaitSyncTimeout = false;

    // From a verdict until the next turn begins: the music of the turns, softly.
    void PlayInterlude();
    // The noise of the place, which goes on until the verdict or the next run; the second one ends the music.
    void PlayNoise(SeType noise, float volume = 0.5f);
    void LeaveMusicFor(SeType noise, float fade = 0.5f, float volume = 0.5f);
    void StopNoise();
    // The one great event of an ending, louder than all before it. Everything else falls silent for `silence`
    // seconds (0.1 to 0.3: call it that much before the blow is seen) and stays back until the blow is over.
    // `body` gives the event's own sound its weight and a tail: CLIMAX_BLAST explodes, CLIMAX_WRECK breaks
    // and rolls away, CLIMAX_SLAM is something huge that lands or shuts.
    void PlayClimax(SeType own, SeType body, float silence = 0.0f);

    // --- Coming back ---

    // Tells the host where a phone could enter now. Nothing without a host who cares, or for NONE.
    void SetReconnectingPoint(ReConnectingPoint reconnectingPoint);
    bool IsSetReconnectingPoint() const { return true; }
    ReConnectingPoint m_reconnectingPoint = ReConnectingPoint::NONE;
    bool isSelfReconnected = false;  // this phone came back during the turn at hand
    // The active player did, during this run.
    bool isPlayerReconnected() const { return isPlayerReconnected(m_turn.userId, m_playMode()); }
    bool isPlayerReconnected(int32_t userId, PlayMode mode) const;
    void ResetReconnected() { isSelfReconnected = false; }
    // Uncovers the scene that a re-entry routine has rebuilt. The second one also has the music and the
    // plates of a running play, the third one the cut-in before it.
    Routine FadeOutForReconnecting();
    Routine ReturnToPlay(SoundManager::BgmType bgm);
    Routine ReturnToCutin(SoundManager::BgmType bgm);

    // From the verdict's dusk to black, which the next turn lifts.
    void CoverScene();

    // --- Messages to the other phones, on the game's own channel ---

    void SendRPC(MessageKey key, const std::string& text, RealtimeTarget target = RealtimeTarget::OTHERS);
    void SendRPC(MessageKey key, std::initializer_list<MessageItem> fields);

    // --- For the host ---

    bool OnStartGame() override;
    void OnStartReConnect() override;

    // --- Developers ---

    virtual void DebReset();  // all switches off
    virtual void InitReset() {}
    virtual void ResetOnePlayer();  // without a host: the first turn again
    static void SetTimeScale(float timeScale);
    bool debWaitResult = false;  // without a host: the result stays
    bool debSpectator = false;   // this phone never plays
    float debTimeScale = DEFAULT_TIME_SCALE;

protected:
    // The template's numbers for the messages of the meetings, and for that of a player who missed his turn.
    // Start and end may share one; below 0 there is no such message.
    struct Keys {
        MessageKey start = -1, practice = -1, end = -1, returned = -1;
    };
    explicit MiniGameTurns(Keys keys) : m_keys(keys) {}

    // --- What a game overrides ---

    virtual void SetShareData() {}  // the master draws: SharePlayerValues(), once for each of m_userIds
    virtual void GetShareData() {}  // every phone has them now, in the first turn at the latest
    virtual void ResetParam() {}    // the scene as it is at the start of a turn
    virtual void OnStep() {}        // every frame, once all is built
    virtual void OnLateStep() {}    // the same after the routines and animators, for cameras that follow

    // Rebuilds the scene for one who comes back at this point. VIEW_CUTIN: the cut-in is over.
    virtual Routine ReconnectingViewCutin() { return OneFrame(); }
    virtual Routine ReconnectingPlayProduction() { return OneFrame(); }
    virtual Routine ReconnectingPlayPractice() { return ReconnectingPlayProduction(); }
    virtual Routine ReconnectingViewProduction() { return ReconnectingPlayProduction(); }
    virtual Routine ReconnectingViewResult() { return OneFrame(); }
    // The game's own part of the record for a returning phone. Read it whole, and apply it only when r.Ok():
    // it comes from another phone.
    virtual void DesirializeForReconnect(ByteWriter& w) {}
    virtual void DesirializeForReconnect(ByteReader& r) {}

    // --- Values that the master has drawn for every player, as many for each ---

    void SharePlayerValues(std::initializer_list<float> values);
    // The one at this place, kept within what is drawn for it; the lower end when there is none.
    float PlayerValue(int32_t playerIndex, size_t place, float lowest, float highest) const;
    float ActivePlayerValue(size_t place, float lowest, float highest) const {
        return PlayerValue(m_turn.index, place, lowest, highest);
    }
    std::vector<float> PlayerValues(size_t place, float lowest, float highest) const;  // everybody's

    // --- What a template supplies ---

    // The states that both have, each under names of its own. Nothing may follow a change.
    enum class Step { IDLE, TURN, OPENING, PLAY, RESULT, END, RE_ENTRY };
    virtual void Enter(Step step) = 0;

    virtual int32_t ToWhole(float value) const = 0;  // with as many decimals as it grades by
    virtual float FromWhole(int32_t value) const = 0;
    virtual GameResusltType ProductionResult(int32_t userId) const = 0;  // NONE when there is none
    virtual void ClearPlays() = 0;
    virtual void WriteRecord(int32_t playerIndex) = 0;  // to the result panel and into the host's list
    virtual void ResetForTurn() {}                      // before the game's ResetParam()
    virtual void ResetForProduction() = 0;              // between the practice and the play that counts
    virtual Routine ShowCutinAgain() = 0;               // for one who comes back; no new point to do so

    virtual void ReceiveLatePlays() = 0;                      // of runs that count, from now on
    virtual Routine Meet(SyncCountType type, float timeOut);  // until all phones have come to this point
    virtual int32_t MeetingOf(SyncCountType type, int32_t turn) const;  // what they report there
    virtual void OnTurnMissed() {}                                      // see FollowTheOthers()
    virtual bool KnowsSubstitute() const { return false; }              // it stores his play then
    virtual void OnCantPlay() {}  // he must not touch the game in this turn
    virtual void OnReEntry();     // the turn is reset, the returning phone's scene not yet rebuilt
    virtual std::vector<PlayerFlags*> ReEntryFlags();  // what a returning phone must know of everybody

    // After all have met: the player sees his turn begin first.
    virtual float TurnDelay() const { return m_turn.isOwn ? 0.2f : 1.7f; }

    Component& ToolOwner() override { return *this; }
    int32_t ToolMinigameId() const override { return m_minigameId; }
    bool ToolIsActivePlayer() const override { return m_turn.isOwn; }

    // --- What templates build their states from ---

    void OnAwake() override;
    void OnLateFrame() override {
        if (m_finishInit) OnLateStep();
    }
    void _OnDestroy() override;  // the time scale is 1 again
    void CreateInitShareData() override;
    void OnSetInitShareSendData() override;
    bool TakeShareData();  // once, when list and players are there; false when it was done before

    // The plates that both have. `overAll` is for the mark of a practice.
    void BuildPlates(GameObject& ui, GameObject& behindMonitor, GameObject& overAll, Order spectatorOrder,
                     Order playInfoListOrder);
    void AddCutin(GameObject& parent, const CutinFacts& facts, Order order);
    void AddMonitor(GameObject& parent, const MonitorFacts& facts, Order order);

    static Routine OneFrame();  // what a state does that the game doesn't write
    virtual Routine Wait();     // the WAIT state, until the host begins
    Routine BeginTurn();        // most of START_GAME_WAIT: meet, reset, uncover
    void ResetTurn();
    void FillPlayInfoList();
    Routine ShowStartCutin();                         // with avatar, monitor and the 1.5 s between
    void ShowPlayerPlate(float delay);                // only on the active player's phone
    void HidePlates(float delay, bool withPractice);  // below 0: at once and without animation
    // With `startSync` false only the dialog shows, after `dialogDelay` seconds.
    void StartResultWait(bool startSync, float dialogDelay);
    void SetRunReconnectingPoint();  // the run at hand is over: others can come back from here
    void OnPlayArrived(int32_t userId, PlayMode mode);
    void SetPlayerReconnected(int32_t userId, PlayMode mode);
    void StoreRecord(int32_t userId, UserGameData values);  // rank and id stay; nothing for a stranger
    void SetResultPlayerInfo();                             // who has played, and who comes next
    void FillResult();                                      // the same, and the record
    void EndTurn();                                         // on to the next player, or to the end
    Routine RefreshReconnecting();                          // the RECONNECTING state
    Routine EndGameWait();                                  // the END_GAME_WAIT state

    Barrier& BarrierOf(SyncCountType type) { return m_barriers[static_cast<size_t>(type)]; }
    const Barrier& BarrierOf(SyncCountType type) const { return m_barriers[static_cast<size_t>(type)]; }

    StateRoutine m_stateRoutine;
    TurnCursor m_turn;
    MessageTable m_messages;  // what arrives; the template hands it out
    BarrierSet m_barriers;
    bool m_finishInit = false;     // messages are handed out from now on
    bool _isReadyGame = false;     // the first turn has passed its start barrier
    bool _isGetShareData = false;  // the game has read the shared values
    Action<> _initStartGameWait;   // set by the game: every turn, after ResetParam()

    PlayerFlags isDisconnectBeforeTimeDict;
    PlayerFlags isPlayerReconnectedDictPractice, isPlayerReconnectedDictProduction;
    PlayerFlags isSetReconnectingPointPractice, isSetReconnectingPointProduction;

    struct StatusViewers {
        Ref<UIPlayStatusViewer> player;
        Ref<UISpectatorStatusViewer> spectator;
        Ref<MiniGamePlayInfoListViewer> playInfoList;
        Ref<UIReconnectingCantPlayViewer> cantPlay;
        Ref<UIPracticeViewer> practice;
        Order playInfoListOrder = 0;
    } m_plates;
    Ref<ResultStage> m_resultStage;
    Ref<BasePlayingInfoViewer> m_productionInfo;               // in games with a practice
    Ref<MiniGameStartCutinViewer> m_startCutin;                // of the game's facts
    Ref<MiniGamePlayOperationMonitor> m_playOperationMonitor;  // of the game's facts
    Ref<CommonSprite> m_reEntryFade;                           // covers the scene while it is rebuilt

    // Of the turns: what plays at their cut-in, or what the game says.
    SoundManager::BgmType m_music = SoundManager::BgmType::NONE;
    SeType m_noise = SeType::NONE;  // of PlayNoise()

private:
    Routine FollowTheOthers();
    bool IsTurnOver() const;
    bool IsLastTurn() const { return m_turn.index + 1 >= static_cast<int32_t>(m_userIds.size()); }
    MessageKey KeyOf(SyncCountType type) const;
    void AddCommonReceivers();

    const Keys m_keys;
    bool m_hasBegun = false;                  // the host has
    std::optional<double> m_resultWaitSince;  // in real time
    RoutineHandle m_delayedDialog;
    RoutineHandle m_followTheOthers;
};

}  // namespace game
