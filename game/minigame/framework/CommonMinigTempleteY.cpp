// The scene, the states and their order. The count-down is in CommonMinigCountDown.cpp, what phones tell each
// other in CommonMinigMessages.cpp.
#include "game/minigame/framework/CommonMinigTempleteY.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/minigame/framework/viewers/MiniGamePlayOperationMonitor.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartPlayerInfoViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/PracticePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/UIPlayStatusViewer.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/CommonButton.h"
#include "game/ui/CommonDialog.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

constexpr Vec3 PLAY_STEP_INFO_POS{0, -80};
constexpr float RESULT_TIME = 2.5f;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void CommonMinigTempleteY::OnAwake() {
    MiniGameTurns::OnAwake();
    // INIT builds the whole scene within this call.
    ChangeState(State::INIT);
}

// The world exists before InitObj() and the overlays before InitUI(), so a game can hang its own
// things on both. Receivers come after that, and the change to WAIT last, when everything a state
// may touch is there.
void CommonMinigTempleteY::Build() {
    DebReset();
    InitReset();
    BuildWorld();
    InitObj();
    BuildOverlays();
    InitUI();
    // The darkness behind the how-to-play monitor lies right below it, and doesn't shrink with it.
    if (m_playOperationMonitor) {
        GameObject& monitor = m_playOperationMonitor->gameObject();
        if (GameObject* dimming = monitor.Child(1)) {
            UIPanel* panel = CreateUIPanel("PanelDimming", &monitor);
            // The panel is made after InitUI(), so it has to take over the layer that the monitor
            // has by now.
            panel->gameObject().SetLayer(monitor.Layer());
            panel->SetSortingOrder(OPERATION_MONITOR_SORTING_ORDER);
            panel->SetDepth(OPERATION_MONITOR_SORTING_ORDER - 1);
            // Keeping the world placement stops the darkness from changing size under its new
            // parent; then it is centred on the whole UI instead of on the monitor.
            dimming->SetParent(&panel->gameObject(), Keep::WORLD);
            dimming->transform().SetPosition(panelUI->transform().Position());
        }
    }
    AddReceivers();
    SetStateInit();
    ChangeState(State::WAIT);
}

void CommonMinigTempleteY::BuildWorld() {
    panelMain = CreateUIPanel("Main");
    panelMain->gameObject().SetSiblingIndex(0);
    // The root's own camera goes, as the one created next draws the scene. That one sees the
    // default layer only; the UI layer is left to camera_UI from FinishUI().
    if (GameObject* camera = m_uiRoot->gameObject().Find("Camera")) camera->Destroy();
    mainCamera = UtilZuzubell::CreateCamera(&panelMain->gameObject(), DEFAULT_CAMERA_DEPTH, "MainCamera",
                                            UtilZuzubell::CreateCameraMask(LAYER_ID_DEFAULT));
    mainCamera->gameObject().SetTag("MainCamera");
    mainCamera->SetClear(Camera::Clear::COLOR);
    CalScreenPos();
}

void CommonMinigTempleteY::BuildOverlays() {
    panelUI = CreateUIPanel("UI");
    panelUI->SetDepth(UI_CAMERA_DEPTH);
    GameObject* ui = &panelUI->gameObject();
    ui->SetSiblingIndex(1);

    m_viewerStartPlayerInfo =
        Util::CreateObject<MiniGameStartPlayerInfoViewer>(ui, "MiniGameStartPlayerInfoViewer", false);
    m_viewerStartPlayerInfo->Init();
    m_resultDialog = CommonMinigResultY::CreateObject(ui, false);
    m_resultDialog->Init(this);
    m_resultDialog->SetDepth(DEPTH_RESULT);
    m_resultDialog->SetSortingOrder(890);
    m_resultStage = m_resultDialog;
    timeoutBomb = TimeoutBomb::CreateObject(ui);
    timeoutBomb->Init();
    // The same constant decides in CountDown() when the bomb appears, so the bomb's count and the
    // player's time run out together.
    timeoutBomb->SetCount(COUNTDOWN_TIME);
    _playStepInfos[0] = Util::CreateObject<PracticePlayingInfoViewer>(ui, "Info_Practice", false);
    _playStepInfos[1] = Util::CreateObject<PerformancePlayingInfoViewer>(ui, "Info_Performance", false);
    for (const Ref<BasePlayingInfoViewer>& info : _playStepInfos) {
        info->Init();
        info->transform().SetLocalPosition(PLAY_STEP_INFO_POS);
    }
    m_productionInfo = _playStepInfos[1];

    panelFront = CreateUIPanel("PanelFront", ui);
    panelFront->SetDepth(PANEL_FRONT_DEPTH);
    panelFront->SetSortingOrder(PANEL_FRONT_SORTING_ORDER);
    panelBehindMonitor = CreateUIPanel("PanelBehindMonitor", ui);
    panelBehindMonitor->SetDepth(OPERATION_MONITOR_SORTING_ORDER - 1);
    panelBehindMonitor->SetSortingOrder(OPERATION_MONITOR_SORTING_ORDER - 1);

    _spFade = m_spFade;
    _spFade->gameObject().SetName("spFade");
    _spFade->SetLayer(ConstantsLayerName::L_FADE_ID);
    _spFade->SetColor(Color{0.0f, 0.0f, 0.0f, 0.0f});
    // This camera may be missing, so each use of _cameraFade asks for it first.
    if (GameObject* camera = _spFade->gameObject().Find("../CameraFade"))
        _cameraFade = camera->GetComponent<Camera>();
    if (_cameraFade) _cameraFade->SetDepth(0.0f);
    _spFade2 = CreateBackdrop(panelFront->gameObject(), "UI");
    _spFade2->gameObject().SetName("spFade");
    _spFade2->SetColor(Color{0.0f, 0.0f, 0.0f});  // until the first turn begins
    m_reEntryFade = _spFade2;

    BuildPlates(*ui, panelBehindMonitor->gameObject(), panelFront->gameObject(),
                VIEWER_SPECTATOR_SORTING_ORDER, VIEWER_MINIG_PLAY_INFO_LIST_SORTING_ORDER);
    m_plates.player->SetDepth(980);
    m_plates.practice->SetDepth(990);
    if constexpr (DEVELOPMENT) DebInit();
}

// For the game to call once its own parts are in place. The layer is set last, so that all that
// hangs below panelUI by then, the cut-in and the monitor included, is moved to the layer that
// camera_UI draws.
void CommonMinigTempleteY::FinishUI(const CutinFacts& cutin, const MonitorFacts& monitor, float cameraDepth) {
    AddCutin(panelUI->gameObject(), cutin, CUTIN_SORTING_ORDER);
    AddMonitor(panelFront->gameObject(), monitor, OPERATION_MONITOR_SORTING_ORDER);
    camera_UI = UtilZuzubell::CreateCamera(&panelUI->gameObject(), cameraDepth, "camera_UI",
                                           UtilZuzubell::CreateCameraMask(LAYER_ID_UI));
    camera_UI->gameObject().SetSiblingIndex(0);
    SetLayerChildren(panelUI->gameObject(), LAYER_ID_UI);
}

// ---------------------------------------------------------------------------------------------------------
// States

void CommonMinigTempleteY::ChangeState(State nextState) {
    // The state is set before its routine starts, so code in the routine already sees the new one.
    // INIT has no routine: it stops the old one and builds at once, and Build() itself changes on
    // to WAIT. Other states replace the running routine, which is often the caller, so a routine
    // makes this call its last step.
    if constexpr (DEVELOPMENT)
        LogInfo("currentState:" + std::string(EnumName(_m_state)) +
                " nextState:" + std::string(EnumName(nextState)));
    if (nextState == State::START_GAME) startGameTime = static_cast<float>(Time::Game());
    _m_state = nextState;
    if (nextState == State::INIT) {
        m_stateRoutine.Stop();
        Build();
    } else {
        m_stateRoutine.Change(*this, RoutineOf(nextState));
    }
}

// Only makes the routine; ChangeState() runs it. States without one of their own, such as WAIT,
// get Wait().
Routine CommonMinigTempleteY::RoutineOf(State state) {
    switch (state) {
        case State::START_GAME_WAIT: return StartGameWait();
        case State::START_SET_ANIME: return StartSetAnime();
        case State::START_GAME: return StartGame();
        case State::EVALUATION_ANIME: return EvalAnimation();
        case State::VIEW_RESULT: return ViewResult();
        case State::END_GAME_WAIT: return EndGameWait();
        case State::RECONNECTING: return RefreshReconnecting();
        default: return Wait();
    }
}

// Translates the steps of the shared turn order into this template's states, so that both ways of
// moving on go through ChangeState().
void CommonMinigTempleteY::Enter(Step step) {
    switch (step) {
        case Step::IDLE: return ChangeState(State::WAIT);
        case Step::TURN: return ChangeState(State::START_GAME_WAIT);
        case Step::OPENING: return ChangeState(State::START_SET_ANIME);
        case Step::PLAY: return ChangeState(State::START_GAME);
        case Step::RESULT: return ChangeState(State::VIEW_RESULT);
        case Step::END: return ChangeState(State::END_GAME_WAIT);
        case Step::RE_ENTRY: return ChangeState(State::RECONNECTING);
    }
}

Routine CommonMinigTempleteY::StartGameWait() {
    co_await BeginTurn();
    // Comes after BeginTurn(), because it depends on whose turn it is, and because ResetForTurn()
    // switches all receivers off.
    SetPlayReceivers();
    co_await Seconds(0.3f);
    ChangeState(State::START_SET_ANIME);
}

// Leaves nothing of the last turn: values, result, count-down, additional data and receivers.
// After it no message is taken until SetPlayReceivers() opens the ones for the new player.
void CommonMinigTempleteY::ResetForTurn() {
    CalScreenPos();  // windows change their shape
    m_eval = Evaluation::OVER;
    progress = 0.0f;
    m_resultDialog->ResetParam();
    ResetCountDown();
    ClearPlayAddData();
    StopTimeoutWatch();
    m_messages.SetAllActive(false);
    // A result still pending from EndStateStartGame() would otherwise throw the new turn into
    // VIEW_RESULT.
    m_delayedResult.Stop();
    m_debButtonActive = m_debButtonEnabled;
    if (debugText) debugText->gameObject().SetActive(_isDebugMode);
}

// ---------------------------------------------------------------------------------------------------------
// The opening of a turn

Routine CommonMinigTempleteY::OpenTurn(SoundManager::BgmType bgm, bool showPractice) {
    // The player's details are filled in before his viewer appears, and the routine ends only when
    // the black has cleared.
    SetPlayerInfo(showPractice);
    ShowPlayerViewer(0.4f);
    SoundManager::instance().PlayBgm(bgm);
    co_await GameStartFadeOut();
}

void CommonMinigTempleteY::SetPlayerInfo(bool showPractice) {
    // Once true it stays true here, so OnReEntry() can pass false and not lose the practice mark.
    m_showPractice = m_showPractice || showPractice;
    m_viewerStartPlayerInfo->SetInfo(isActivePlayer(), activePlayerName(), false);
    SetResultPlayerInfo();
    if (m_startCutin) {
        m_startCutin->SetInfo(isActivePlayer(), activePlayerName(), m_showPractice);
        m_startCutin->SetAvatar(AvatarOf(activePlayerInfo()), MatchingLink::SeatOf(m_turn.userId));
    }
    m_plates.playInfoList->SetStatePlaying(m_turn.index);
}

Routine CommonMinigTempleteY::ShowPlayerCutin(bool setReconnectingPoint) {
    co_await ShowStartCutin();
    if (setReconnectingPoint) {
        SetPlayReceivers();
        // Messages are handed out in OnLateFrame(), so this frame gives the receivers just opened
        // one round before the reconnecting point is set.
        co_await NextFrame();
        SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    }
    ShowSpectatorViewer(0.0f);
}

Routine CommonMinigTempleteY::GameStartFadeOut() {
    // Nothing to clear means no waiting either; otherwise each turn would lose half a second.
    if (_spFade->GetAlpha() <= 0.0f) co_return;
    _spFade->Fade(0.0f, 0.5f, &MyTween::EaseLiner);
    co_await Seconds(0.5f);
}

Routine CommonMinigTempleteY::GameFinishFadeIn() {
    _spFade->Fade(0.0f, 1.0f, 0.5f, &MyTween::EaseLiner);
    co_await Seconds(0.5f);
}

// ---------------------------------------------------------------------------------------------------------
// The end of a play, and its result

void CommonMinigTempleteY::GradePlay(float zeroRecordThreshold) {
    // Rounded first, so that the grade, the record and the value sent all rest on the same number.
    // From here on no received play is taken and the wait for one ends. The grade then follows the
    // possible raise to a perfect result, and sending comes after every change of progress.
    progress = ConvertToFixedDecimal(progress);
    RecvCallBack_SetActive(PlayKey(m_playMode()), false);
    _EndResultWaitSync();
    SetZeroRecordProgress(zeroRecordThreshold);
    m_eval = CalcEvaluation(progress);
    // Before sending, so that the other phones get the forced value as well.
    if (isDebResultControll()) DebCalcEvaluation();
    SendPlayData(progress, m_playMode());
    SetRunReconnectingPoint();
}

// A perfect play is graded as an ordinary COOL, so games need only one animation for both.
CommonMinigTempleteY::Evaluation CommonMinigTempleteY::CalcEvaluation(float progress_) const {
    Evaluation eval = m_resultDialog->CalEvaluation(progress_);
    return eval == Evaluation::COOL_PERFECT ? Evaluation::COOL : eval;
}

// With a threshold of 0.99, a progress of 0.995 is raised to PROGRESS_MAX, while 0.98 stays, and
// so does a play that has gone past PROGRESS_MAX. Returns whether it was raised.
bool CommonMinigTempleteY::SetZeroRecordProgress(float threshold) {
    float fixed = ConvertToFixedDecimal(progress);
    if (fixed < threshold || fixed > PROGRESS_MAX) return false;
    progress = PROGRESS_MAX;
    return true;
}

float CommonMinigTempleteY::DrawSubstitute(float lowest, float highest) const {
    Random& dice = Phone::Current().GameRandom();
    const float border = m_resultDialog->Threshold(Evaluation::GOOD);
    const float chicken = dice.Float(lowest, border - 0.0001f);
    const float nice = dice.Float(border, highest - 0.0001f);
    return dice.Float() < DISCONNECT_GOOD_RATIO ? nice : chicken;
}

Routine CommonMinigTempleteY::EvalAnimation() {
    m_debButtonActive = false;
    HideViewer(0.0f);
    _EndResultWaitSync();
    // The grade is settled, so the bomb mustn't go off during the animation.
    StopCountDown();
    switch (m_eval) {
        case Evaluation::COOL: co_await CoolAnimation(); break;
        case Evaluation::GOOD: co_await GoodAnimation(); break;
        case Evaluation::ZUZUBELL: co_await ZuzubellAnimation(); break;
        case Evaluation::OVER: co_await OverAnimation(); break;
        case Evaluation::COOL_PERFECT:
        // Neither has an animation: CalcEvaluation() turns the first into COOL, and a time-out has
        // had its bomb. The result follows a frame later.
        case Evaluation::TIMEOUT: break;
    }
    co_await NextFrame();
    ChangeState(State::VIEW_RESULT);
}

// Reached from the animation, from a forced result or from the delayed change, so it stops sound,
// count-down and viewers itself and relies on none of these ways having done it.
Routine CommonMinigTempleteY::ViewResult() {
    SoundManager::instance().StopBgm(0.1f);
    StopSe(true, 0.0f);
    StopAllSeControll();
    StopCountDown();
    HideViewer(0.0f);
    // Otherwise the ten-second change could start this state a second time in the middle of the
    // show.
    m_delayedResult.Stop();
    FillResult();
    co_await m_resultDialog->StartShowAnime();
    co_await Seconds(RESULT_TIME);
    // The scene is covered while the result still stands in front of it, so it doesn't show again
    // when the result fades.
    CoverScene();
    co_await m_resultDialog->Hide(0.2f);
    // A player on his own goes to black here; ResetOnePlayer() starts his next round from that
    // black.
    if (isOnePlayer()) {
        co_await Until([this] { return !debWaitResult; });
        co_await GameFinishFadeIn();
    }
    EndTurn();
}

// Without a stored production play, or with an index outside the list, the record is that of
// PROGRESS_OVER. The game's override must come before the dialog's SetRecord(), which uses it up.
void CommonMinigTempleteY::SetRecord(int32_t playerIndex) {
    float played = PROGRESS_OVER;
    if (playerIndex >= 0 && static_cast<size_t>(playerIndex) < m_userIds.size()) {
        int32_t userId = m_userIds[static_cast<size_t>(playerIndex)];
        if (m_plays.Contains(userId, PlayMode::PRODUCTION))
            played = m_plays.Copy(userId, PlayMode::PRODUCTION).m_progress;
    }
    OverrideRecord(playerIndex, played);
    m_resultDialog->SetRecord(played);
}

// Takes points, record and grade from what the dialog graded last, so SetRecord() for the same
// player has to come right before it, as in WriteRecord().
void CommonMinigTempleteY::SetUserGameDatas(int32_t userId) {
    StoreRecord(userId, {.score = m_resultDialog->m_point,
                         .record = m_resultDialog->strRecord(m_useNorkoriStrRecord),
                         .scoreDetail = m_resultDialog->m_record,
                         .resusltType = m_resultDialog->m_resultType,
                         .npcFlg = m_plays.Copy(userId, PlayMode::PRODUCTION).m_npcFlg});
}

// The index is used on m_userIds directly here, so it must be that of an existing player.
void CommonMinigTempleteY::WriteRecord(int32_t playerIndex) {
    SetRecord(playerIndex);
    SetUserGameDatas(m_userIds[static_cast<size_t>(playerIndex)]);
}

// ---------------------------------------------------------------------------------------------------------
// Whose turn it is

bool CommonMinigTempleteY::isFirstPlay() const {
    return MiniGameTurns::isFirstPlay() && !(DEVELOPMENT && debNoFirstPlay);
}

bool CommonMinigTempleteY::isOnePlayer() const { return controllerCount() < 2 && m_userIds.size() < 2; }

// The first player in the turn list who is still connected. Phones with the same list and the same
// connection states therefore agree on him without a message; if nobody is left it is
// NONE_USER_ID.
int32_t CommonMinigTempleteY::GameMasterUserId() const {
    for (int32_t userId : m_userIds) {
        UserInfoPtr user = GetUserInfoData(userId);
        if (user && user->m_disconnectState == DisconnectState::NONE) return userId;
    }
    return NONE_USER_ID;
}

bool CommonMinigTempleteY::ContainsScene(std::string_view sceneName) {
    return Scenes::Find(sceneName) != nullptr;
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

void CommonMinigTempleteY::OnReEntry() {
    // The returning phone has missed the opening of the turn, where the names are set and the
    // receivers opened, so both are done again.
    SetPlayerInfo(false);
    SetPlayReceivers();
}

// ---------------------------------------------------------------------------------------------------------
// Developers

void CommonMinigTempleteY::OnFrame() {
    if (!m_finishInit) return;
    // Before the game's own step, so that a wait that has just ended or run out is already seen in
    // the same frame.
    UpdateSync();
    if constexpr (DEVELOPMENT) DebUpdate();
    OnStep();
}

void CommonMinigTempleteY::OnLateFrame() {
    // Messages are handed out after the frame's steps, and only once the scene is built, as the
    // receivers reach into its objects. The base class gets its late frame in any case.
    if (m_finishInit) m_messages.Dispatch(m_minigameId);
    MiniGameTurns::OnLateFrame();
}

void CommonMinigTempleteY::DebReset() {
    MiniGameTurns::DebReset();
    m_debButtonActive = m_debButtonEnabled = adjustProgressToggle = _isDebugMode = debNoFirstPlay = false;
    adjustProgress = PROGRESS_MAX;
}

void CommonMinigTempleteY::DebInit() {
    GameObject* root = Util::CreateGameObject(&panelFront->gameObject(), "Debug");
    debugText = CommonLabel::CreateObject(root, false);
    debugText->gameObject().SetName("debugText");
    debugText->Init();
    using ParamType = CommonLabel::ParamType;
    debugText->SetParam({
        {ParamType::FONT_TYPE, CommonLabel::FontType::MONOSPACED},
        {ParamType::PIVOT, Pivot::TOP_LEFT},
        {ParamType::SIZE, 26},
        {ParamType::WIDTH, 750},
        {ParamType::HEIGHT, 350},
        {ParamType::COLOR, Color{1.0f, 1.0f, 1.0f}},
        {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
        {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
        {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
        {ParamType::SPACING_X, 1},
        {ParamType::POS, screenSafePos(ScrPos::TopLeft) + Vec3(20, -50)},
    });
    debugText->SetDepth(DEPTH_DEBUG);

    m_debDialog = CommonDialog::CreateObject<CommonDialog>(root, false);
    m_debDialog->Init();
    m_debDialog->SetSize(600, 500);
    // The order that SetDepth() returns is passed on to the button that opens the dialog, and from
    // there to the one that closes it.
    Order depth = m_debDialog->SetDepth(DEPTH_DEBUG + 1);
    m_debOpen = CommonButtonBase::CreateObject<CommonButton>(root, false);
    m_debOpen->Init();
    m_debOpen->SetSize(220, 90);
    m_debOpen->SetText("Debug", 32, 0, 0);
    m_debOpen->transform().SetLocalScale({0.5f, 0.5f, 1.0f});
    m_debOpen->transform().SetLocalPosition(screenPos(ScrPos::BottomLeft) + Vec3(75, 42.5f));
    m_debOpen->SetClickAction(Bind(this, [this] {
        m_debDialog->Show();
        // Time stops while the dialog is open. DebUpdate() sets the scale from debTimeScale every
        // frame, so that value has to change too, and for closing it is enough to change it alone.
        SetTimeScale(0.0f);
        debTimeScale = 0.0f;
    }));
    depth = m_debOpen->SetDepth(depth);
    CommonButton* close = CommonButtonBase::CreateObject<CommonButton>(&m_debDialog->gameObject());
    close->Init();
    close->SetText("Close", 32, 0, 0);
    close->transform().SetLocalScale({0.7f, 0.7f, 1.0f});
    close->transform().SetLocalPosition({0, -190});
    close->SetClickAction(Bind(this, [this] {
        m_debDialog->Hide();
        debTimeScale = DEFAULT_TIME_SCALE;
    }));
    close->SetDepth(depth);
}

void CommonMinigTempleteY::DebUpdate() {
    SetTimeScale(debTimeScale);
    // Four touches switch the text at once. Five switch _isDebugMode, which ResetForTurn() applies
    // to the text when the next turn starts.
    if (isActivePlayer() && HaveTouched(4))
        debugText->gameObject().SetActive(!debugText->gameObject().ActiveSelf());
    if (isActivePlayer() && HaveTouched(5)) _isDebugMode = !_isDebugMode;
    if (debugText->gameObject().ActiveSelf())
        debugText->SetParam(CommonLabel::ParamType::TEXT,
                            "のこり  ->  " + m_resultDialog->RecordOf(progress));
    if (m_debButtonEnabled) m_debOpen->gameObject().SetActive(m_debButtonActive);
}

// Forced results are for the player's own phone only; the others receive them like any play.
bool CommonMinigTempleteY::isDebResultControll() const {
    return DEVELOPMENT && isActivePlayer() &&
           (adjustProgressToggle || m_debResultControllType != GameResusltType::NONE);
}

// Picks a progress inside the wanted grade: with COOL from 0.97, CRAZY gives 0.97001. The grade is
// then worked out from it as usual.
void CommonMinigTempleteY::DebCalcEvaluation() {
    constexpr float ABOVE_BORDER = 0.00001f;  // else a game of five decimals would just miss it
    switch (m_debResultControllType) {
        case GameResusltType::NONE: break;
        case GameResusltType::CRAZY:
            progress = m_resultDialog->Threshold(Evaluation::COOL) + ABOVE_BORDER;
            break;
        case GameResusltType::NICE:
            progress = m_resultDialog->Threshold(Evaluation::GOOD) + ABOVE_BORDER;
            break;
        case GameResusltType::CHICKEN: progress = m_resultDialog->Threshold(Evaluation::ZUZUBELL); break;
        case GameResusltType::OVER: progress = PROGRESS_OVER; break;
        case GameResusltType::TIME_OVER: progress = PROGRESS_TIMEOUT; break;
    }
    // Comes after the choice of grade, so a progress set by hand wins over it.
    if (adjustProgressToggle) progress = ConvertToFixedDecimal(adjustProgress);
    m_eval = CalcEvaluation(progress);
}

// A lone player starts again in the same scene under the same id. His old time-outs are cleared,
// or receiveTimeout() would still be true for him and set off the next bomb early.
void CommonMinigTempleteY::ResetOnePlayer() {
    if (!isOnePlayer()) return;
    _spFade->SetAlpha(1.0f);
    if (_cameraFade) _cameraFade->SetDepth(2147483520.0f);
    receiveTimeoutDictPractice.Clear();
    receiveTimeoutDictProduction.Clear();
    MiniGameTurns::ResetOnePlayer();
}

// The action isn't called during the delay, not even with a first value.
Routine CommonMinigTempleteY::DuringAction(float duration, Action<float> action, float delay) {
    co_await Seconds(delay);
    co_await Progress(duration, std::move(action));
}

}  // namespace game
