// The first template: games that measure how far a player stayed from the limit, in a unit of their own.
// Below 0 he went over it.
//
// A game derives from it and writes the hooks below. They run in this order, on every phone; the active
// player's phone measures, the others show what it sends.
//
//     INIT                SetStateInit   _resultStatusList: the grades' rows; m_recordUnit;
//                                        m_practiceEnabled, when turns begin with one; the world; what lies
//                                        over it, below GetPanelUI(); CreateViewers(CUTIN, MONITOR)
//     (shared values)     SetShareData   the room's master draws: SharePlayerValues(), once a player; one of
//                                        them is DrawSubstitute()
//     START_GAME_WAIT     ResetParam     every turn, hidden: the scene as at the start. What is to be so
//                                        again between a practice and the run that counts belongs into
//                                        ResetParamForPractice, which runs before it and there
//     BRIEFING            Briefing       music; ShowStatusViewer(0.4f); the intro;
//                                        co_await ShowCutin(m_practiceEnabled, true);
//                                        ChangeState(State::PLAY)
//     PLAY                Play           the play, see below; ChangeState(State::RESULT)
//     RESULT              Result         ChangeState(GradeRun()), with what all grades share between the two
//     RESULT_PERFECT ...  Result_Perfect, Result_Success, Result_Miss, Result_Over: what the rows name;
//                                        ChangeState(State::RESULT_INFORMATION)
//     RESULT_INFORMATION  (template)     the result dialog; the next turn or the end
//     END_GAME_WAIT       (template)     all phones meet; the records are final
//
// A state changes only by ChangeState(), which stops the routine that calls it: nothing may follow the call.
// What moves in all states belongs into OnStep() or OnLateStep().
//
// The active player may be anywhere, away, or the computer; Play() cares for all of it with one call:
//
//     float left = START;
//     while (!IsPlayOver(isTouchDown(), left, ActivePlayerValue(0, 0.0f, LONGEST))) {
//         co_await NextFrame();
//         left = Measure();  // the others run the same clock, until it has come to his value
//     }
//
// Who lets the time pass: SendTimeout(), and on to State::TIMEOUT or to the result. When what acts comes to
// rest only later, as a car that brakes, the others must hear at once where he has acted: SetRunMessage().
//
// With a practice: Play() begins with co_await AnnounceRun(). After the practice no result is shown: all
// phones meet, and Play() runs again for the play that counts. What a game has to say about the practice
// stands in its Result_Information(), before co_await FinishPractice().
//
// A phone that was away comes back at a point of the turn at hand. The game rebuilds its scene for it in
// ReconnectingViewCutin (before the play), ReconnectingPlayProduction (the run is over;
// ReconnectingPlayPractice and ReconnectingViewProduction do the same unless written) and
// ReconnectingViewResult (the grade's last picture). The first ends with ReturnToCutin(music), the last with
// FadeOutForReconnecting(), the others with ReturnToPlay(music).
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "game/core/Util.h"
#include "game/minigame/framework/FixedPoint.h"
#include "game/minigame/framework/MiniGamePlays.h"
#include "game/minigame/framework/ResultDialog.h"

namespace engine {
class Camera;
}

namespace game {

// MiniGameBaseTemplete::GamePlayData: what was measured in a run.
struct DistancePlay {
    using Fixed = FixedPoint<1000000>;
    using GameResusltType = ConstantsType::GameResusltType;

    explicit DistancePlay(int32_t userId = -1) : m_userId(userId) {}
    static DistancePlay CopyGamePlayData(const DistancePlay& data) { return data; }
    void SetParam(float playData, GameResusltType gameResType, bool npcFlg);
    void SetAddData(std::string text) { m_addData = std::move(text); }  // fields joined by ","
    std::vector<std::string> GetAddData() const;
    void ClearAddData() { m_addData.clear(); }
    void WriteData(ByteWriter& w) const;
    static DistancePlay ReadData(ByteReader& r);

    int32_t m_userId;
    float m_playData = 0.0f;
    bool m_npcFlg = false;  // the computer played for him
    GameResusltType m_gameResType = GameResusltType::NONE;
    std::string m_addData;
};

class MiniGameBaseTemplete : public MiniGamePlays<DistancePlay> {
public:
    ENUM(State, NONE = 0, INIT = 1, WAIT = 2, START_GAME_WAIT = 3, BRIEFING = 4, PLAY = 5, TIMEOUT = 6,
         RESULT = 7, RESULT_PERFECT = 8, RESULT_SUCCESS = 9, RESULT_OVER = 10, RESULT_MISS = 11,
         RESULT_INFORMATION = 12, END_GAME_WAIT = 13, RECONNECTING = 14);
    ENUM(SendKeyCommon, PLAYDATA_PRACTICE = 5000, PLAYDATA_PRODUCTION = 5001, PLAYER_RECONNECTED = 5002,
         START_GAME = 10000, PRACTICE_FINISH = 10001, END_GAME = 10002);

    static constexpr Order DEPTH_RESULT_DIALOG = 500;
    static constexpr Order CUTIN_ORDER = 60;
    static constexpr Order DEPTH_OPERATION_MONITOR = 100;
    static constexpr Order SORTING_ORDER_FRONT_UI = 120;
    static constexpr Order VIEWER_MINIG_PLAY_INFO_LIST_SORTING_ORDER = 120;
    static constexpr Order VIEWER_SPECTATOR_SORTING_ORDER = 119;
    static constexpr std::string_view COMMON_SOLID = "common_solid";

    MiniGameBaseTemplete()
        : MiniGamePlays({.start = SendKeyCommon::START_GAME,
                         .practice = SendKeyCommon::PRACTICE_FINISH,
                         .end = SendKeyCommon::END_GAME,
                         .returned = SendKeyCommon::PLAYER_RECONNECTED}) {}

    void ChangeState(State nextState);
    State m_state() const { return _m_state; }

    // --- Grading. Values are cut to 6 decimals, toward minus infinity, so that all phones grade alike. ---

    static constexpr int32_t HOLD_DECIMAL = 6;
    static constexpr float THRESHOLD_ZERO = 0.0f;
    static constexpr float THRESHOLD_OVER = -0.01f;  // stands for a play over the limit or out of time

    // Row 0 is OVER; row 1 takes 0 and all up to its border, each following one what lies above the row
    // before. Between the borders the points fall from point_Upper to point_Lower.
    struct ResultStatus {
        float border = 0.0f;
        float point_Upper = 0.0f;
        float point_Lower = 0.0f;
        State nextState = State::RESULT_OVER;
        ResultDialog::Type grade = ResultDialog::Type::OVER;
    };
    ENUM(ResultStatusKey, OVER = 0, PERFECT_COOL = 1, COOL = 2, GOOD = 3, ZUZUBELL = 4, ZUZUBELL_1PT = 5);

    using Fixed = DistancePlay::Fixed;
    static int64_t FloatToInt(float value) { return Fixed::FloatToInt(value); }  // in millionths
    static float IntToFloat(int64_t value) { return Fixed::IntToFloat(value); }
    static float ConvertToFixedDecimal(float value) { return Fixed::Fix(value); }

    // Ends every run: grades it, closes its messages, and lets others come back from here. Gives the state
    // that shows the grade.
    State GradeRun();
    int32_t GetResultListIndex(float playData) const;
    ResultStatus GetResultStatus(float playData) const;
    State GetResult(float playData, bool isSaveGamePlayData = false);  // keeps grade and points, too
    int32_t GetPoint(float playData, ResultDialog::Type grade) const;
    static GameResusltType GetGameResultType(ResultDialog::Type grade);
    int32_t ConvertToRecord(float playData) const;  // what the result dialog shows: centimetres, mostly
    float ConvertToRecordFloat(float playData) const;
    void SetPlayData2RecordVal(float val) { _playData2RecordVal = val; }

    // --- What was played ---

    using GamePlayData = DistancePlay;

    // The active player's phone, once a run: stores the value and sends it to the others.
    void SendGamePlayData(int32_t userId, float playData, bool isTimeout);
    void SendTimeout();  // instead: he ran out of time
    void SaveGamePlayData(int32_t userId, float playData, PlayMode mode, bool isTimeout);
    void SaveGamePlayDataOver(int32_t userId, PlayMode mode);
    void SaveGamePlayDataTimeout(int32_t userId, PlayMode mode);
    void ForcedResultTimeout();  // the active player's, and on to the result
    GamePlayData* GetGamePlayData(int32_t userId, PlayMode mode) {  // the stored one, or null
        return GetGamePlayDataDict(mode).Find(userId);
    }
    // The active player's, of the run at hand; over the limit when nothing is known.
    float PlayedValue() const {
        return ContainPlayData() ? ActivePlayerPlayData().m_playData : THRESHOLD_OVER;
    }
    // For SetShareData(): what somebody gets who can't play himself, around the border of NICE. The parts of
    // that grade's width say how far before and behind it.
    float DrawSubstitute(float nearer, float farther) const;

    // --- What the others need to see a run, beside its value. It has a key for the practice and one for the
    //     run that counts; the first field is the player's id, `numbers` counts it. ---

    void SetRunMessage(MessageKey practice, MessageKey production, int32_t numbers,
                       MessageTable::Receiver receiver);
    void SendRunMessage(std::vector<MessageItem> values);
    void ReceiveRunMessage();  // in the run at hand, from now on; one that came before has waited

    // --- Around the play ---

    Routine ShowCutin(bool showPractice, bool setReconnectingPoint);
    void ShowStatusViewer(float delay) { ShowPlayerPlate(delay); }
    void HideStatusViewer(float delay) { HidePlates(delay, false); }
    int32_t GetGameMasterUserID() const;  // the first player who is there, or -1

    void _StartResultWaitSync(float dialogDelay) { StartResultWait(true, dialogDelay); }
    bool WaitResultSyncTimeout();  // true once, 10 s after the wait began
    bool MeasuresHere() const { return m_turn.isOwn && !PlaysSubstitute(); }
    // Every frame of a play whose value runs down. On the active player's phone true once he has acted or is
    // over the limit: the value is stored and sent. On the others true when theirs has come to his; until he
    // is heard of they wait below 0. Who doesn't play himself gets `substitute`, who is silent for too long
    // an OVER.
    bool IsPlayOver(bool hasActed, float value, float substitute);

    // --- Tools that differ between the templates ---

    using MiniGameToolbox::ObjVibration;
    Routine ObjVibration(Transform& transform, float time, float power = 1.0f) {
        return ShakeInPlace(&transform.gameObject(), time, power, 2.0f);
    }
    // Runs on to its end even when the routine that waits for it is stopped: `action` must use none of that
    // one's locals.
    Routine DuringAction(float duration, Action<float> action);

    // --- Developers ---

    // A grade is forced: the play ends by itself, with the value that DebPlayData() gives instead of the
    // measured one, or as a time-out.
    bool debSetResultControllType() const;
    bool debTimeout() const;
    float DebPlayData(float measured) const;

protected:
    // --- What a game overrides; see above ---

    virtual void SetStateInit() {}
    virtual Routine Briefing() { return OneFrame(); }
    virtual Routine Play() { return OneFrame(); }
    virtual Routine Timeout() { return OneFrame(); }
    virtual Routine Result() { return OneFrame(); }
    virtual Routine Result_Perfect() { return OneFrame(); }
    virtual Routine Result_Success() { return OneFrame(); }
    virtual Routine Result_Miss() { return OneFrame(); }
    virtual Routine Result_Over() { return OneFrame(); }
    virtual Routine Result_Information();
    virtual float SetZeroPlayData(float playdata);       // records below _smallestRecord count as 0
    virtual void SaveGamePlayDataAdd(int32_t userId) {}  // a value came from another phone
    virtual void ResetParamForPractice() {}

    void OnStarted() override;
    void OnFrame() override;

    GameObject* GetPanelUI();  // below it lies what the game shows over its world
    void CreateViewers(const CutinFacts& cutin, const MonitorFacts& monitor);

    std::span<const ResultStatus> _resultStatusList;              // a constant table of the game's
    OrderedMap<ResultStatusKey, ResultStatus> _resultStatusDict;  // the game's own use
    int32_t _result_Point = 0;                                    // of the last GetResult()
    ResultDialog::Type _result_Grade = ResultDialog::Type::OVER;
    // The result shows a play's value times this, in this unit: metres become hundredths, with two digits.
    float _playData2RecordVal = 100.0f;
    ResultDialog::RecordUnit m_recordUnit = ResultDialog::RecordUnit::M_F2;
    float _smallestRecord = 0.0f;

    Ref<ResultDialog> _resultDialog;
    Ref<UIPanel> _panelUI, _panelFront, _panelBehindMonitor;
    Ref<GameObject> _uiroot;

    // The names under which games on this template know the common parts.
    const int32_t& _activePlayer_UserId = m_turn.userId;
    const bool& _isActivePlayer = m_turn.isOwn;
    Ref<UIPracticeViewer>& _practiceViewer = m_plates.practice;

private:
    void Build();
    Routine RoutineOf(State state);
    bool EndPlay(bool hasActed, float value);
    bool FollowPlay(float value, float substitute);
    void BuildPanels();
    void BuildViewers();
    Routine StartGameWait();
    int32_t ToWhole(float value) const override { return Fixed::FloatToInt32(value); }
    float FromWhole(int32_t value) const override { return IntToFloat(value); }
    static MessageKey PlayKey(PlayMode mode) {
        return mode == PlayMode::PRACTICE ? SendKeyCommon::PLAYDATA_PRACTICE
                                          : SendKeyCommon::PLAYDATA_PRODUCTION;
    }
    MessageKey RunKey() const { return m_runKeys.at(IsPractice() ? 0 : 1); }
    void BindReceivers();
    void CloseRunMessages();
    void OnPlayData(const MessageFields& fields, PlayMode mode);
    void SetRecord(int32_t userId);
    void SetUserGameDatas(int32_t userId);

    // What the common part asks.
    void Enter(Step step) override;
    void WriteRecord(int32_t playerIndex) override;
    void ResetForTurn() override;
    void ResetForProduction() override;
    Routine ShowCutinAgain() override { return ShowCutin(m_practiceEnabled, false); }
    void ReceiveLatePlays() override;
    Routine Meet(SyncCountType type, float timeOut) override;

    State _m_state = State::NONE;
    std::vector<MessageKey> m_runKeys;  // of the practice, of the run that counts
};

}  // namespace game
