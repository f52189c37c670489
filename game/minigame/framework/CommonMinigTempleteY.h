// The second template: games that measure a progress. 1 is exactly at the limit, more is over it, 0 is
// nothing done.
//
// A game derives from it and writes the hooks below. They run in this order, on every phone; the active
// player's phone measures, the others show what it sends.
//
//     INIT              InitObj         the world: below panelMain, seen by mainCamera
//                       InitUI          what lies over it, below panelUI; FinishUI(CUTIN, MONITOR); the
//                                       borders and unit of m_resultDialog
//                       SetStateInit    m_practiceEnabled, when turns begin with one; the rest, such as
//                                       receivers of the game's own messages, RecvCallBack_Add(), off
//     (shared values)   SetShareData    the room's master draws: SharePlayerValues(), once a player; one of
//                                       them is DrawSubstitute()
//                       GetShareData    disconnectProg = PlayerValues() of the substitutes; the others are
//                                       read where they are needed, ActivePlayerValue()
//     START_GAME_WAIT   ResetParam      every turn, hidden: the scene as at the start. Then
//                                       _initStartGameWait, if the game has set it
//     START_SET_ANIME   StartSetAnime   co_await OpenTurn(music); the intro; co_await ShowPlayerCutin(true);
//                                       ChangeState(State::START_GAME)
//     START_GAME        StartGame       GiveTime(6), the play, see below; then GradePlay();
//                                       ChangeState(State::EVALUATION_ANIME)
//     EVALUATION_ANIME  CoolAnimation, GoodAnimation, ZuzubellAnimation, OverAnimation
//     VIEW_RESULT       (template)      the result panel; the next turn or the end
//     END_GAME_WAIT     (template)      all phones meet; the records are final
//
// A state changes only by ChangeState(), which stops the routine that calls it: nothing may follow the call.
// What moves in all states belongs into OnStep() or OnLateStep().
//
// The active player may be anywhere, away, or the computer; StartGame() cares for all of it with two calls:
//
//     co_await AwaitPlayer([this] { return isTouchDown(); });  // here, or by his message
//     StopCountDown();
//     co_await NextFrame();  // the touch that began it doesn't end it
//     while (MeasuresHere() ? !IsOver() : !FollowPlay()) {
//         progress = Measure();  // the others run the same clock, until they have caught up with him
//         co_await NextFrame();
//     }
//
// A play that doesn't run on a clock but follows his finger (a sword to push, a sheet to rub) is streamed:
//
//     co_await AwaitPlayer([this] { return m_grip.Step(isOperable()); });
//     while (!RelayPlay(PACE, HasLetGo(), Measure())) {  // both matter only where MeasuresHere()
//         ShowAt(progress);                              // on the others' phones it glides after his
//         co_await NextFrame();
//     }
//
// He may act while isOperable(), until the bomb takes the game from him.
//
// With a practice: StartGame() begins with co_await AnnounceRun(). After GradePlay() of the practice,
// co_await FinishPractice() in place of the change to EVALUATION_ANIME: all phones meet, and StartGame() runs
// again for the play that counts.
//
// A phone that was away comes back at a point of the turn at hand; the game rebuilds its scene for it in
// ReconnectingViewCutin (before the play), ReconnectingPlayProduction (the play is over: show its stored
// progress; ReconnectingPlayPractice and ReconnectingViewProduction do the same unless written) and
// ReconnectingViewResult (the grade's last picture). The first ends with ReturnToCutin(music), the last with
// FadeOutForReconnecting(), the others with ReturnToPlay(music).
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/kernel/Stopwatch.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/CommonMinigResultY.h"
#include "game/minigame/framework/MiniGamePlays.h"

namespace engine {
class Camera;
}  // namespace engine

namespace game {

class BasePlayingInfoViewer;
class CommonButton;
class CommonDialog;
class CommonLabel;
class MiniGameStartPlayerInfoViewer;
class TimeoutBomb;

// CommonMinigTempleteY::GamePlayData: how far somebody came.
struct ProgressPlay {
    using Fixed = ProgressGrading::Fixed;
    using GameResusltType = ConstantsType::GameResusltType;

    explicit ProgressPlay(int32_t userId = -1) : m_userId(userId) {}
    void SetParam(float progress_, GameResusltType gameResType, bool npcFlg);
    void SetAddData(const std::string& text);
    bool SetPlayData(const MessageFields& vals);  // false for too few fields
    std::string GetSendData() const;
    void WriteData(ByteWriter& w) const;
    static ProgressPlay ReadData(ByteReader& r);

    int32_t m_userId;
    float m_progress = 0.0f;
    bool m_npcFlg = false;  // the computer played for him
    GameResusltType m_gameResType = GameResusltType::NONE;
    MessageFields m_addDataVals;  // the game's own values, as received
    std::string m_sendAddData;    // the same where they were sent
};

class CommonMinigTempleteY : public MiniGamePlays<ProgressPlay> {
public:
    ENUM(State, INIT = 0, WAIT = 1, START_GAME_WAIT = 2, START_SET_ANIME = 3, START_GAME = 4,
         EVALUATION_ANIME = 5, VIEW_RESULT = 6, END_GAME_WAIT = 7, RECONNECTING = 8);
    // Of messages. AwaitPlayer() sends TAP, RelayPlay() PLAYING; TOUCH_PHASE is free for the games.
    ENUM(SendKey, READY = 0, TAP = 1, PLAYING = 2, TOUCH_PHASE = 3, PLAYDATA_PRACTICE = 4, PLAYDATA = 5,
         TIMEOUT = 6, END_GAME = 7, PRACTICE_FINISH = 8, PLAYER_RECONNECTED = 9);
    using Evaluation = CommonMinigResultY::Evaluation;

    static constexpr Order DEFAULT_CAMERA_DEPTH = 5, UI_CAMERA_DEPTH = 10;
    static constexpr Order PANEL_CUTIN_DEPTH = 860, CUTIN_SORTING_ORDER = 860;  // the game's cut-in
    static constexpr Order OPERATION_MONITOR_SORTING_ORDER = 880;               // the game's monitor
    static constexpr Order DEPTH_RESULT = 500, DEPTH_FADE_BG = 1000, DEPTH_DEBUG = 2147481547;
    static constexpr Order PANEL_FRONT_DEPTH = 900, PANEL_FRONT_SORTING_ORDER = 900;
    static constexpr Order VIEWER_SPECTATOR_SORTING_ORDER = 919;
    static constexpr Order VIEWER_MINIG_PLAY_INFO_LIST_SORTING_ORDER = 920;

    static constexpr float PROGRESS_MIN = 0.0f, PROGRESS_MAX = 1.0f;
    static constexpr float PROGRESS_OVER = 1.001f;    // kept for a play that went too far, or never came
    static constexpr float PROGRESS_TIMEOUT = -1.0f;  // and for one that ran out of time
    static constexpr float DEFAULT_ZERO_RECORD_PROGRESS_THRESHOLD = 0.999f;
    static constexpr int32_t COUNTDOWN_TIME = 5, DEFAULT_TIMEOUT_SEC = 6;
    static constexpr float FORCED_EXP_RESULT_TIME = 40.0f;

    CommonMinigTempleteY()
        : MiniGamePlays({.start = SendKey::READY,
                         .practice = SendKey::PRACTICE_FINISH,
                         .end = SendKey::END_GAME,
                         .returned = SendKey::PLAYER_RECONNECTED}) {}

    void ChangeState(State nextState);
    State m_state() const { return _m_state; }

    // --- Whose turn it is ---

    int32_t playNumIdx() const { return m_turn.index; }  // his place in userIds()
    int32_t activePlayerUserId() const { return m_turn.userId; }
    std::string activePlayerName() { return activePlayerInfo()->m_userName; }
    bool isActivePlayer() const { return m_turn.isOwn; }  // on this phone
    bool isFirstPlay() const override;
    bool isOnePlayer() const override;
    int32_t GameMasterUserId() const;  // the first player who is there, or -1
    static bool ContainsScene(std::string_view sceneName);

    // --- The play ---

    float progress = 0.0f;
    Evaluation m_eval = Evaluation::OVER;

    // The end of every play: cuts `progress` to five decimals, grades it, and sends it to the others. From
    // `zeroRecordThreshold` up to 1 it counts as exactly 1. Others can come back from here on.
    void GradePlay(float zeroRecordThreshold = DEFAULT_ZERO_RECORD_PROGRESS_THRESHOLD);
    Evaluation CalcEvaluation(float progress_) const;  // never COOL_PERFECT
    bool SetZeroRecordProgress(float threshold);
    static GameResusltType GetGameResultType(Evaluation eval) { return ProgressGrading::ResultType(eval); }

    // Until the active player begins, wherever he plays; also when his play has come already, or when the
    // computer plays for him. The condition is asked every frame, on his phone while isOperable().
    Routine AwaitPlayer(std::function<bool()> hasBegun);
    bool MeasuresHere() const { return isActivePlayer() && !isPlayerReconnected(); }
    // Every frame while this phone's `progress` runs after a play that it doesn't measure: true when it has
    // caught up. Shows the wait dialog while nothing comes, and takes the substitute of one who is away.
    bool FollowPlay() { return FollowPlay(progress > PROGRESS_MAX); }
    bool FollowPlay(bool isAtEnd);  // of what can be shown without his result
    // How a pull looks on the other phones.
    struct PullPace {
        int32_t sendEvery = 6;         // steps, once the value has changed; a resting one is sent each second
        float ease = 0.2f;             // of the gap, a step
        float substituteEase = 0.05f;  // the same when the computer plays
        float arrived = 0.001f;        // so near counts as there
        float lowest = PROGRESS_MIN;   // what is received is kept from here
        float highest = 1.2f;          // to here
    };
    // The same for a pull, every frame of it: true when it is over, and shown to its end. Where it is
    // measured `progress` becomes `value`, cut to five decimals, and `hasEnded` tells that he has let go or
    // went too far. Elsewhere `progress` glides after his, or to his substitute. Never true once the bomb has
    // gone off: it ends the turn.
    bool RelayPlay(const PullPace& pace, bool hasEnded, float value);
    // This phone came back when the turn's play was over: show where it ended, at once.
    bool isReconnectedPlayProduction() const {
        return isSelfReconnected && m_reconnectingPoint == ReConnectingPoint::PLAY_PRODUCTION;
    }
    Routine WaitSyncForPractice() override;

    // --- The count-down: a bomb shows its last five seconds ---

    int32_t timeoutSec = DEFAULT_TIMEOUT_SEC;  // mostly two more on the onlookers' phones; at least 5
    int32_t timeoutMiliSec() const { return timeoutSec * 1000; }
    // What mostly starts a play: he has so many seconds. When they are over the bomb ends the turn.
    void GiveTime(int32_t seconds, Action<> onTimeUp = {});
    // With `isViewResult` its explosion ends the turn as TIME_OVER; without, the game ends it.
    void StartCountDown(bool isViewResult);
    void StopCountDown();  // the player has acted in time
    void StartTimeoutWatch();
    void StopTimeoutWatch();
    bool isTimeout() const;   // the watch has passed timeoutSec
    bool isOperable() const;  // this phone's player may still act
    bool isBombStart = false, isBombEnd = false, isBombExp = false;
    // Off: who is at it when the time ends (isOperated) finishes without a bang.
    bool isTimeoutWithExp = true;
    bool isOperated = false;
    bool ForcedBombExp() const;
    void SetForcedBombExp(bool on);
    bool StartBombExp() const;
    void SetStartBombExp(bool on);
    Action<> onInoperableAction;  // the bomb has taken the game from the player

    // End the turn with this grade, without its animation. Each phone does so by itself.
    void ForcedResult(Evaluation evaluation);
    void ForcedResultTimeout();
    // For onInoperableAction: the play stops, or with `withToResult` ends after 10 s if nothing else does it.
    void EndStateStartGame(bool withToResult);

    // --- Plates and cut-ins ---

    // What opens every turn: plates, music, and the black goes away.
    Routine OpenTurn(SoundManager::BgmType bgm, bool showPractice = false);
    void SetPlayerInfo(bool showPractice = false);
    Routine ShowPlayerCutin(bool setReconnectingPoint);
    void ShowPlayerViewer(float delay) { ShowPlayerPlate(delay); }
    void HideViewer(float delay) { HidePlates(delay, true); }
    Routine GameStartFadeOut();
    Routine GameFinishFadeIn();

    // --- Messages; SendRPC() sends them ---

    using RecvCallBack = MessageTable::Receiver;
    void RecvCallBack_Add(SendKey key, RecvCallBack action, bool active = false, MessageCheck check = {}) {
        m_messages.Add(key, std::move(action), active, check);
    }
    void RecvCallBack_SetActive(SendKey key, bool active) { m_messages.SetActive(key, active); }
    void ClearRPCData();

    // --- What was played ---

    using GamePlayData = ProgressPlay;

    void SendPlayData(float progress_, PlayMode mode);  // only the active player's phone does it
    void SavePlayData(int32_t userId, float progress_, bool npcFlg, PlayMode mode);
    // Values of the game's own that go with the play, in an order of its own. Only the other phones can read
    // them back; the sender's gets `def`.
    template <class T>
    const std::string& SetPlayAddData(const T& value);
    void ClearPlayAddData() { _sendPlayAddData.clear(); }
    bool ContainAddData() const { return !ActivePlayerPlayData().m_addDataVals.empty(); }
    template <class T>
    T GetPlayDataAddValue(int32_t index, T def, PlayMode mode) const {
        return ActivePlayerPlayData2(mode).m_addDataVals.Get(static_cast<size_t>(index), def);
    }

    // Fractions among the shared values, which are whole numbers.
    using Fixed = ProgressPlay::Fixed;
    static int32_t FloatToInt(float val) { return Fixed::FloatToInt32(val); }
    static float IntToFloat(int64_t val) { return Fixed::IntToFloat(val); }
    static float ConvertToFixedDecimal(float val) { return Fixed::Fix(val); }

    // What a player gets whom the computer stands in for, by his place; the game fills the lists from the
    // shared values.
    std::vector<float> disconnectProg, disconnectProgPractice;
    bool m_leavingIsOver = false;  // set by the game: only for those who never came, see SubstitutePlay()
    float DrawSubstitute(float lowest, float highest) const;  // for the list: around the border of NICE
    float GetDisconnectProg(int32_t playerIndex) const;
    float GetDisconnectProgPractice(int32_t playerIndex) const;

    // --- Waiting ---

    void _StartResultWaitSync(bool startSync = true) { StartResultWait(startSync, SYNC_WAIT_START_DELAY); }
    static bool PassedSyncTime(float startSyncTime);
    bool receiveTimeout() const;  // the active player's phone says that he ran out of time

    // --- Tools that differ between the templates ---

    using MiniGameToolbox::ObjVibration;
    Routine ObjVibration(Transform& transform, float power = 1.0f, float time = 0.45f,
                         float attenuationRate = 0.0f) {
        return ShakeInPlace(&transform.gameObject(), time, power, 1.0f, attenuationRate);
    }
    Routine DuringAction(float duration, Action<float> action, float delay = 0.0f);
    RoutineHandle _DuringAction(float duration, Action<float> action, float delay = 0.0f) {
        return StartRoutine(DuringAction(duration, std::move(action), delay));
    }
    using MiniGameToolbox::SetAvatarTex;
    // The active player's.
    void SetAvatarTex(TextureWidget* avatar) { SetAvatarTex(avatar, m_turn.Info().get()); }

    // --- Developers ---

    bool isDebResultControll() const;  // the grade of this play is forced
    void DebReset() override;
    void ResetOnePlayer() override;
    bool _isDebugMode = false, debNoFirstPlay = false, adjustProgressToggle = false;
    bool m_debButtonActive = false, m_debButtonEnabled = false;
    float adjustProgress = 1.0f;

protected:
    // --- What a game overrides; see above. Those without a word there do nothing. ---

    virtual void InitObj() {}
    virtual void InitUI() {}
    virtual void SetStateInit() {}
    // The game's cut-in and how-to-play monitor, and a camera that draws panelUI over the game's own.
    void FinishUI(const CutinFacts& cutin, const MonitorFacts& monitor, float cameraDepth = 15.0f);
    virtual Routine StartSetAnime() { return OneFrame(); }
    virtual Routine StartGame() { return OneFrame(); }
    virtual Routine CoolAnimation() { return OneFrame(); }
    virtual Routine GoodAnimation() { return OneFrame(); }
    virtual Routine ZuzubellAnimation() { return OneFrame(); }
    virtual Routine OverAnimation() { return OneFrame(); }
    virtual Routine ViewResult();                                         // run the template's inside yours
    virtual void OverrideRecord(int32_t playerIndex, float progress_) {}  // before a record is shown
    // What RelayPlay() sends beside the value, fields joined by ",", and what arrives: from field 2 on.
    virtual std::string PlayingData() const { return {}; }
    virtual void OnPlaying(const MessageFields& fields) {}

    void OnAwake() override;
    void OnFrame() override;
    void OnLateFrame() override;

    Ref<UIPanel> panelMain, panelUI, panelFront;
    Ref<UIPanel> panelBehindMonitor;
    Ref<CommonMinigResultY> m_resultDialog;
    Ref<TimeoutBomb> timeoutBomb;
    Ref<MiniGameStartPlayerInfoViewer> m_viewerStartPlayerInfo;
    Ref<BasePlayingInfoViewer> _playStepInfos[2];  // announce the practice, and the play that counts
    Ref<CommonSprite> _spFade2;                    // the black over everything but the fade of the scene
    Ref<Camera> camera_UI;
    Ref<CommonLabel> debugText;
    bool m_useNorkoriStrRecord = false;  // the host's record text tells what was left

private:
    int32_t ToWhole(float value) const override { return FloatToInt(value); }
    float FromWhole(int32_t value) const override { return IntToFloat(value); }

    void Build();
    void BuildWorld();
    void BuildOverlays();
    Routine RoutineOf(State state);
    Routine StartGameWait();
    Routine EvalAnimation();
    void SetPlayReceivers();  // on where others play

    void SetRecord(int32_t playerIndex);
    void SetUserGameDatas(int32_t userId);

    void AddReceivers();
    static SendKey PlayKey(PlayMode mode) {
        return mode == PlayMode::PRACTICE ? SendKey::PLAYDATA_PRACTICE : SendKey::PLAYDATA;
    }
    PlayerFlags& TimeoutDict(PlayMode mode);
    void OnPlayData(const MessageFields& fields, PlayMode mode);
    void OnTimeout(const MessageFields& fields);
    void SendPlaying(const PullPace& pace);
    float Substitute() const;
    void UpdateSync();

    void ResetCountDown();
    Routine CountDown(bool isViewResult);
    bool IsQuietEnd() const;
    void ForceExplosion();
    void OnBombTimeout();
    void Explode();
    void ShowBomb();

    void DebInit();
    void DebUpdate();
    void DebCalcEvaluation();

    // What the common part asks.
    void Enter(Step step) override;
    void WriteRecord(int32_t playerIndex) override;
    void ResetForTurn() override;
    void ResetForProduction() override;
    Routine ShowCutinAgain() override { return ShowPlayerCutin(false); }
    void ReceiveLatePlays() override { RecvCallBack_SetActive(SendKey::PLAYDATA, true); }
    void OnTurnMissed() override;
    bool KnowsSubstitute() const override { return true; }
    void OnCantPlay() override { _isOperable = false; }
    void OnReEntry() override;
    std::vector<PlayerFlags*> ReEntryFlags() override;

    State _m_state = State::INIT;
    float startGameTime = 0.0f;  // when START_GAME began, in game time
    RoutineHandle m_delayedResult;
    Ref<CommonDialog> m_debDialog;
    Ref<CommonButton> m_debOpen;
    bool m_showPractice = false;  // the cut-ins tell of the practice

    std::string _sendPlayAddData;  // goes with the next play that is sent
    PlayerFlags receiveTimeoutDictPractice, receiveTimeoutDictProduction;
    bool m_hasHeard = false;  // that the active player has begun
    struct Pull {
        float last = 0.0f;                   // of the step before, where it is measured
        int32_t changed = 0, unchanged = 0;  // steps since it was sent
        float relayed = 0.0f;                // received last
        float silence = 0.0f;                // seconds since something was received
    } m_pull;

    RoutineHandle m_countDown;
    Stopwatch timeoutWatch;
    int32_t m_secondsLeft = 0;
    float m_bombStartTime = 0.0f;
    bool _isOperable = false;
};

template <class T>
const std::string& CommonMinigTempleteY::SetPlayAddData(const T& value) {
    if (!_sendPlayAddData.empty()) _sendPlayAddData += MessageFields::DELIMITER;
    if constexpr (std::is_arithmetic_v<T>) {
        _sendPlayAddData += ToText(value);
    } else {
        _sendPlayAddData += value;
    }
    return _sendPlayAddData;
}

}  // namespace game
