/*
 * Takes a game through its turns as a machine of states, each a routine that ChangeState starts in
 * place of the one before. OnStarted leads by way of INIT to WAIT; from there Enter turns the
 * steps of the turn into states. During play IsPlayOver decides the end: the phone that measures
 * sends its value through EndPlay, the others wait in FollowPlay for that value and run on until
 * their own picture reaches it. Grading picks the next state, and Result_Information shows the
 * dialog and ends the turn.
 */
#include "game/minigame/framework/MiniGameBaseTemplete.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr Order BEHIND_MONITOR_ORDER = 99;  // the how-to-play monitor stands at 100
constexpr float FADE_CAMERA_DEPTH = 990.0f;
constexpr float RESULT_TIME = 2.5f;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void MiniGameBaseTemplete::OnStarted() {
    DebReset();
    if constexpr (!DEVELOPMENT) m_debResultControllType = GameResusltType::NONE;
    InitReset();
    BindReceivers();
    // INIT builds at once and not in a routine, so the state is WAIT when this returns.
    ChangeState(State::INIT);
}

void MiniGameBaseTemplete::Build() {
    SetStateInit();
    BuildPanels();
    BuildViewers();
    ChangeState(State::WAIT);
}

GameObject* MiniGameBaseTemplete::GetPanelUI() {
    _uiroot = gameObject().Find("UI Root");
    // Looks for a panel before making one, so it can be called repeatedly and by CreateViewers as
    // well as BuildPanels, whichever comes first.
    if (!_panelUI) _panelUI = GetUIPanel("UI");
    if (!_panelUI) _panelUI = CreateUIPanel("UI", _uiroot.get());
    return &_panelUI->gameObject();
}

void MiniGameBaseTemplete::CreateViewers(const CutinFacts& cutin, const MonitorFacts& monitor) {
    AddCutin(*GetPanelUI(), cutin, CUTIN_ORDER);
    AddMonitor(*GetPanelUI(), monitor, DEPTH_OPERATION_MONITOR);
}

void MiniGameBaseTemplete::BuildPanels() {
    GameObject* ui = GetPanelUI();
    _panelFront = CreateUIPanel("PanelFront", ui);
    _panelFront->SetSortingOrder(SORTING_ORDER_FRONT_UI);
    _panelBehindMonitor = CreateUIPanel("PanelBehindMonitor", ui);
    _panelBehindMonitor->SetSortingOrder(BEHIND_MONITOR_ORDER);

    // Black until the first turn begins, or until a returning phone has rebuilt the scene.
    _spFade = m_spFade;
    _spFade->SetColor({0.0f, 0.0f, 0.0f});
    m_reEntryFade = _spFade;
    _cameraFade = _spFade->gameObject().Find("../CameraFade")->GetComponent<Camera>();
    _cameraFade->SetDepth(FADE_CAMERA_DEPTH);
}

// Needs the panels of BuildPanels, so it must run after it.
void MiniGameBaseTemplete::BuildViewers() {
    GameObject* ui = &_panelUI->gameObject();
    BuildPlates(*ui, _panelBehindMonitor->gameObject(), *ui, VIEWER_SPECTATOR_SORTING_ORDER,
                VIEWER_MINIG_PLAY_INFO_LIST_SORTING_ORDER);
    if (m_practiceEnabled) {
        m_productionInfo = Util::CreateObject<PerformancePlayingInfoViewer>(ui, "Info_Performance", false);
        m_productionInfo->Init();
    }

    _resultDialog = Util::CreateObject<ResultDialog>(ui, "ResultDialog", false);
    _resultDialog->Init(m_recordUnit);
    _resultDialog->SetDepth(DEPTH_RESULT_DIALOG);
    _resultDialog->SetSortingOrder(DEPTH_RESULT_DIALOG);
    m_resultStage = _resultDialog;
    // Comes last, so that everything built under the panel above gets the layer too.
    SetLayerChildren(*ui, "UI");
}

// ---------------------------------------------------------------------------------------------------------
// States

void MiniGameBaseTemplete::ChangeState(State nextState) {
    if constexpr (DEVELOPMENT)
        LogInfo("state:" + std::string(EnumName(_m_state)) +
                " nextState:" + std::string(EnumName(nextState)));
    if (nextState == State::RESULT) _EndResultWaitSync();
    _m_state = nextState;
    if (nextState == State::INIT) {
        // Build ends with a ChangeState of its own, to WAIT. The old routine therefore has to be
        // stopped before it; stopping afterwards would end the new one.
        m_stateRoutine.Stop();
        Build();
    } else {
        m_stateRoutine.Change(*this, RoutineOf(nextState));
    }
}

Routine MiniGameBaseTemplete::RoutineOf(State state) {
    switch (state) {
        case State::WAIT: return Wait();
        case State::START_GAME_WAIT: return StartGameWait();
        case State::BRIEFING: return Briefing();
        case State::PLAY: return Play();
        case State::TIMEOUT: return Timeout();
        case State::RESULT: return Result();
        case State::RESULT_PERFECT: return Result_Perfect();
        case State::RESULT_SUCCESS: return Result_Success();
        case State::RESULT_OVER: return Result_Over();
        case State::RESULT_MISS: return Result_Miss();
        case State::END_GAME_WAIT: return EndGameWait();
        case State::RECONNECTING: return RefreshReconnecting();
        // RESULT_INFORMATION comes here. INIT doesn't, since ChangeState builds for it without a
        // routine.
        default: return Result_Information();
    }
}

void MiniGameBaseTemplete::Enter(Step step) {
    switch (step) {
        case Step::IDLE: return ChangeState(State::WAIT);
        case Step::TURN: return ChangeState(State::START_GAME_WAIT);
        // Passes over the start barrier, which StartGameWait would await before it goes to the
        // same state.
        case Step::OPENING: return ChangeState(State::BRIEFING);
        case Step::PLAY: return ChangeState(State::PLAY);
        case Step::RESULT: return ChangeState(State::RESULT_INFORMATION);
        case Step::END: return ChangeState(State::END_GAME_WAIT);
        case Step::RE_ENTRY: return ChangeState(State::RECONNECTING);
    }
}

void MiniGameBaseTemplete::OnFrame() {
    // Until the game is set up, messages are not handed out and no step is made.
    if (!m_finishInit) return;
    if (DEVELOPMENT && debTimeScale != DEFAULT_TIME_SCALE) SetTimeScale(debTimeScale);
    // Messages come before the step, so a play that arrived is stored when the step asks for it.
    m_messages.Dispatch(m_minigameId);
    OnStep();
}

// ---------------------------------------------------------------------------------------------------------
// A turn, from the start barrier to the briefing

Routine MiniGameBaseTemplete::StartGameWait() {
    co_await BeginTurn();
    ChangeState(State::BRIEFING);
}

// The scenes of these games are timed with two steps more.
Routine MiniGameBaseTemplete::Meet(SyncCountType type, float timeOut) {
    co_await MiniGameTurns::Meet(type, timeOut);
    co_await NextFrame();
    co_await NextFrame();
}

void MiniGameBaseTemplete::ResetForTurn() { ResetForProduction(); }

Routine MiniGameBaseTemplete::ShowCutin(bool showPractice, bool setReconnectingPoint) {
    if (m_startCutin) m_startCutin->SetInfo(m_turn.isOwn, activePlayerInfo()->m_userName, showPractice);
    co_await ShowStartCutin();
    ShowSpectatorViewer(0.0f);
    // Set only when the cut-in is over, so a phone returning during it isn't taken for one that
    // has seen it.
    if (setReconnectingPoint) SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
}

int32_t MiniGameBaseTemplete::GetGameMasterUserID() const {
    // The first player in the list who isn't away. With everybody away there is no master, and
    // NONE_USER_ID comes back.
    for (int32_t userId : m_userIds)
        if (!UserInfoList::instance().IsAway(userId)) return userId;
    return NONE_USER_ID;
}

// ---------------------------------------------------------------------------------------------------------
// Its end

Routine MiniGameBaseTemplete::Result_Information() {
    // Practice has an ending of its own, without the result dialog or a record filled in here.
    if (IsPractice()) {
        co_await FinishPractice();
        co_return;
    }
    SoundManager::instance().StopBgm(0.2f);
    HidePlates(0.0f, true);
    FillResult();
    _resultDialog->StartShowAnime();
    co_await _resultDialog->waitForResultFinish;
    co_await Seconds(RESULT_TIME);
    // The scene is covered while the dialog still stands, so it doesn't reappear as the dialog
    // fades. The wait after Hide is for that fading.
    CoverScene();
    _resultDialog->Hide(0.3f);
    co_await _resultDialog->waitForResultFinish;
    if (DEVELOPMENT && isOnePlayer()) co_await Until([this] { return !debWaitResult; });
    EndTurn();
}

// ---------------------------------------------------------------------------------------------------------
// The play

bool MiniGameBaseTemplete::WaitResultSyncTimeout() {
    // A timeout counts only while a wait is running. Ending the wait here means that the next call
    // returns false unless a new one was begun.
    if (!resultWaitInSync() || !isSyncTimeout()) return false;
    resultWaitSyncTimeout = true;
    _EndResultWaitSync();
    return true;
}

bool MiniGameBaseTemplete::IsPlayOver(bool hasActed, float value, float substitute) {
    return MeasuresHere() ? EndPlay(hasActed, value) : FollowPlay(value, substitute);
}

bool MiniGameBaseTemplete::EndPlay(bool hasActed, float value) {
    const float end = DebPlayData(value);
    // Without a forced result the play ends by the touch or once the value is below
    // THRESHOLD_ZERO; exactly there it still runs. A forced one ignores the touch and waits until
    // the value has come down to the wanted end.
    if (debSetResultControllType() ? value > end : !hasActed && value >= THRESHOLD_ZERO) return false;
    if (debTimeout()) {
        SendTimeout();
    } else {
        SendGamePlayData(m_turn.userId, end, false);
    }
    return true;
}

bool MiniGameBaseTemplete::FollowPlay(float value, float substitute) {
    // As long as no play has come there are three ways: a substitute is stored at once, a wait
    // that ran out is stored as over the limit, and otherwise the game runs on.
    if (!IsReceivePlayData()) {
        if (PlaysSubstitute()) {
            SaveGamePlayData(m_turn.userId, substitute, m_playMode(), false);
        } else if (WaitResultSyncTimeout()) {
            SaveGamePlayDataOver(m_turn.userId, m_playMode());
        } else {
            // The wait begins when the value here has passed zero without news, and just once, as
            // it is asked whether one is running.
            if (value < 0.0f && !resultWaitInSync()) _StartResultWaitSync(SYNC_WAIT_START_DELAY);
            return false;
        }
    }
    _EndResultWaitSync();
    // A play that arrives early doesn't stop the picture at once: if 0.3 comes while the value
    // here is 0.8, it runs on to 0.3. If the value is already lower, the play is over in this
    // step.
    return value <= ActivePlayerPlayData().m_playData;
}

Routine MiniGameBaseTemplete::DuringAction(float duration, Action<float> action) {
    co_await StartRoutine(Progress(duration, std::move(action)));
}

// ---------------------------------------------------------------------------------------------------------
// Developers

bool MiniGameBaseTemplete::debSetResultControllType() const {
    return DEVELOPMENT && m_debResultControllType != GameResusltType::NONE;
}

bool MiniGameBaseTemplete::debTimeout() const {
    return debSetResultControllType() && m_debResultControllType == GameResusltType::TIME_OVER;
}

float MiniGameBaseTemplete::DebPlayData(float measured) const {
    if (!debSetResultControllType()) return measured;
    // Takes the middle of the first row with the wanted type, well away from both borders: between
    // 0.5 and 1.0 that is 0.75. A type without such a row gives THRESHOLD_OVER.
    for (size_t i = 1; i < _resultStatusList.size(); ++i)
        if (GetGameResultType(_resultStatusList[i].grade) == m_debResultControllType)
            return (_resultStatusList[i - 1].border + _resultStatusList[i].border) * 0.5f;
    return THRESHOLD_OVER;
}

}  // namespace game
