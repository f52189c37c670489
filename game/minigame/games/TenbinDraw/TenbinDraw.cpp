/*
 * Runs a turn in which a player sees a statue and has eight seconds to draw something as heavy
 * with a finger. BeforeAnime leads to the sheet, StartGame lets the stone be drawn, and ViewResult
 * weighs it and plays the ending. Strokes reach the canvas from a finger here, from another
 * phone's messages or from a doodle made for a player who is gone. The phone that measures judges
 * the canvas and sends the record; the others wait for it. Statues and substitute records come
 * from values shared beforehand, and a phone that returns is put back at the step it had reached.
 */
#include "game/minigame/games/TenbinDraw/TenbinDraw.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game::tenbindraw {
namespace {

using State = ZovuveController::ZovuveState;

constexpr float DRAW_TIME = 8.0f, STEPS_A_SECOND = 60.0f;
constexpr float T = 0.3f;  // most things move for so long
constexpr Vec3 SKETCH_POS{-220, 430}, TIMER_POS{0, 580}, TIMER_WAY{0, 1000};
constexpr float SKETCH_SIZE = 0.5f;

// The computer's records: nearly a third of them are NICE.
constexpr int32_t GOOD_RECORD = 140, CHICKEN_RECORD = 200, LAST_RECORD = 270;

constexpr float CAMERA_DEPTH = 5.0f;
// The dark covers the bear, the eyes lie one above the dark, and the timer and captions stay over
// both.
constexpr Order ORDER_BEAR = 100, ORDER_DARK = 110, ORDER_GAME_UI = 120, ORDER_CAPTION = 130;

// The player as junior.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {0, -120},
                           .angle = 1.5f,
                           .width = 480,
                           .layers = {{.picture = "cutin_jones_01", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {0, 330}, .scale = 0.85f},
                                      {.picture = "cutin_jones_02", .at = {0, 408}}},
                           .balloon = {.words = "僕をジュニアって\n呼ぶんじゃない！",
                                       .wordsSize = 46,
                                       .at = {-130, 80},
                                       .size = {400, 200},
                                       .wordsAt = {0, 10},
                                       .arrowAt = {190, -10},
                                       .arrowAngle = 78}};
constexpr MonitorFacts MONITOR{.atlas = "tenbindraw",
                               .pictures = {"qzv_jones_01", "qzv_jones_02", "qzv_jones_03"},
                               .text = "同じ大きさの\nモノを指で描け！",
                               .operation = ConstantsType::GameOperationType::DRAW,
                               .fingerPos = {-136, -21},
                               .fingerScale = {0.6f, 0.6f, 1},
                               .changes = {{0.0f, 0, 0.1f}, {0.3f, 1, 0.3f}, {0.75f, 2, 0.15f}}};

}  // namespace

TenbinDrawController::TenbinDrawController()
    : OwnTurns({.readyGame = static_cast<int32_t>(SendKey::READY_GAME),
                .practiceFinish = static_cast<int32_t>(SendKey::PRACTICE_FINISH),
                .record = static_cast<int32_t>(SendKey::RECORD),
                .practiceRecord = static_cast<int32_t>(SendKey::PRACTICE_RECORD)}) {}

// ---------------------------------------------------------------------------------------------------------
// Build

void TenbinDrawController::Init() {
    m_practiceEnabled = true;
    cam = gameObject().Find("UI Root/Camera")->GetComponent<Camera>();
    cam->SetLayers(1u << ConstantsLayerName::L_DEFAULT_ID);
    cam->SetDepth(CAMERA_DEPTH);
    cam->SetClear(Camera::Clear::DEPTH);
    mainCamera = cam;
    GameObject& scene = GetUIPanel()->gameObject();
    // The temple's camera gets a depth one below this one. This camera clears only depth, so the
    // temple stays visible behind the scales.
    bg = BGController::Create(scene, CAMERA_DEPTH - 1.0f);
    m_balance = Balance::Create(scene);
    BuildUI();
    AddReceivers(GamePlayData::FIELDS);
    AddPointReceivers();
}

void TenbinDrawController::BuildUI() {
    GameObject& ui = BuildOverlay(CUTIN, MONITOR, {.atlas = ATLAS, .ui = 0});
    m_resultStage->viewNokori = false;
    zovuve = ZovuveController::Create(ui, ORDER_BEAR);
    zovuveFade = CreateBackdrop(AddPanel(ui, "ZovuveFade", ORDER_DARK)->gameObject(), ATLAS);
    m_darkEyes = AddFigure(ui, "TenbinDraw/Prefabs/", "dark_eyes", "dark_eyes", ORDER_DARK + 1, false);
    m_darkEyes->transform().SetLocalPosition({0, -370});

    Pictures pictures{ATLAS};
    GameObject& gameUI = AddPanel(ui, "PanelGameUI", ORDER_GAME_UI)->gameObject();
    m_instruction = Util::CreateGameObject(&gameUI, "Instruction");
    m_instruction->transform().SetLocalPosition({0, 450});
    pictures.Solid(*m_instruction, "InstructionBG", {0, 0, 0, 0.55f}, 3000, 100, {}, Pivot::CENTER);
    CommonLabel* text = pictures.Text(*m_instruction, "InstructionText", 46, 3, "同じ大きさのモノを描け！");
    text->SetParam(CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color{1, 0, 0});
    timer_frame = pictures.Add(gameUI, "TimerFrame", "timer_01");
    timerLabel =
        pictures.Digits(timer_frame->gameObject(), "TimeTxt", "n_1_42x77", Pivot::CENTER, {48, -2}, -3);
    jissoku = AddFigure(ui, "TenbinDraw/Prefabs/", "txt_jissoku", "txt_jissoku", ORDER_CAPTION, false);
    SetLayerChildren(ui, ConstantsLayerName::L_UI_ID);
}

// ---------------------------------------------------------------------------------------------------------
// States

void TenbinDrawController::ResetParam() {
    isDrawing = isInstructed = isForcedTimeUp = false;
    m_doodle.reset();
    bg->Refresh();
    // WeighPractice and TenbinExit run on m_balance itself and may still be under way. They are
    // stopped before Refresh, or they would go on moving what it has just put back.
    m_balance->StopRoutines();
    m_balance->Refresh();
    zovuve->Refresh();
    zovuveFade->ClearMyTween();
    zovuveFade->SetAlpha(0.0f);
    m_darkEyes->SetActive(false);
    jissoku->SetActive(false);
    cam->transform().SetLocalPosition({});
    cam->SetOrthographic(1.0f);
    timer_frame->ClearMyTween();
    timer_frame->transform().SetLocalPosition(TIMER_POS + TIMER_WAY);
    Util::ClearMyTween(m_instruction.get());
    m_instruction->transform().SetLocalScale(FOLDED);
    HidePlates(-1.0f, true);
    m_startCutin->SetInfo(m_turn.isOwn, activePlayerInfo()->m_userName, true);

    // Two values for each player, as SetShareData lays them out: index 1 reads its statue at 2 and
    // its scale at 3. The bounds here include the upper end, hence the - 1 against the dice there.
    const size_t place = static_cast<size_t>(m_turn.index) * 2;
    const int32_t statue = GetShareValue(place, 0, Balance::STATUES - 1);
    const Balance::ScaleRange scale = Balance::StatueScale(statue);
    targetWeight = m_balance->SetStatue(statue, GetShareValue(place + 1, scale.least, scale.end - 1));
}

void TenbinDrawController::ResetForProduction() {
    // The statue and targetWeight stay as they were in practice. The doodle goes, so that the next
    // one is made with this run's number instead of repeating the practice drawing.
    m_balance->canvas.Clear();
    m_doodle.reset();
    isInstructed = false;
}

Routine TenbinDrawController::BeforeAnime() {
    m_reEntryFade->SetAlpha(1.0f);
    m_reEntryFade->Fade(0.0f, T, &MyTween::EaseLiner);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::SPY);
    co_await Seconds(T);
    ShowPlayerPlate(0.0f);
    if (m_turn.isOwn) co_await Seconds(0.5f);
    // The bear explains only before the first play.
    if (isFirstPlay()) co_await zovuve->ZovuveAnime(State::before);
    co_await ShowStartCutin();
    // Set once the cut-in is over. A phone that returns at this point goes through
    // ReconnectingViewCutin, which shows the statue again.
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    ShowWatching(true);
    co_await LearnStatue();
    Enter(Step::PLAY);
}

Routine TenbinDrawController::LearnStatue() {
    // Leaves the camera at SKETCH_POS with SKETCH_SIZE and the parchment in place, which is where
    // StartGame expects them. Both a normal start and a return to the cut-in come through here.
    co_await m_balance->PointAtStatue(targetWeight);
    co_await CamMove(SKETCH_POS, 1.0f, SKETCH_SIZE);
    m_balance->BringParchment(T);
    co_await Seconds(T);
}

Routine TenbinDrawController::CamMove(Vec3 to, float time, float size) {
    const Vec3 from = cam->transform().LocalPosition();
    const float fromSize = cam->Size();
    for (float t = 0.0f; t < time; t += Time::Delta()) {
        // A quarter sine: at half time the camera has already made about 71 percent of the way,
        // then it slows down.
        const float part = static_cast<float>(Sin(t / time * PI * 0.5f));
        cam->transform().SetLocalPosition(from + (to - from) * part);
        cam->SetOrthographic(fromSize + (size - fromSize) * part);
        co_await NextFrame();
    }
    // The loop stops short of the end, so the exact values are set here. StartGame compares Size()
    // with SKETCH_SIZE by !=, and a value slightly off would make it move the camera again.
    cam->transform().SetLocalPosition(to);
    cam->SetOrthographic(size);
}

void TenbinDrawController::ShowTimer(bool on) {
    // The full time stands there before the timer comes in. On the way out it reads 00:00, since
    // the last frame of DrawStone may have left some hundredths on it.
    timerLabel->SetParam(CommonLabel::ParamType::TEXT, TimerStringConvert(on ? DRAW_TIME : 0.0f));
    MyTween::Add(&timer_frame->gameObject(), T, on ? 0.0f : 0.4f)
        ->Move(on ? TIMER_POS : TIMER_POS + TIMER_WAY, on ? &MyTween::EaseQuadOut : &MyTween::EaseQuadIn);
}

// In everybody else's upper left corner, where the small sheet hangs before and after the drawing.
void TenbinDrawController::ShowPlayers(bool on) {
    if (m_turn.isOwn) return;
    if (on) {
        m_plates.playInfoList->Show();
    } else {
        m_plates.playInfoList->Hide();
    }
}

void TenbinDrawController::ViewInstruction(bool isOpen) {
    // PaintNew calls this whenever something has been painted. Without the test each of those
    // calls would start the fold anew.
    if (isInstructed == isOpen) return;
    isInstructed = isOpen;
    MyTween::Add(m_instruction.get(), T * 0.5f)->Scale(isOpen ? Vec3(1, 1, 1) : FOLDED, &MyTween::EaseLiner);
}

// ---------------------------------------------------------------------------------------------------------
// The drawing

Routine TenbinDrawController::StartGame() {
    const bool isPractice = IsPractice(), isBack = IsBackAfterDrawing();
    // Practice is announced even to a phone that comes back after drawing; the real run only if it
    // is still to be drawn.
    if (isPractice || !isBack) co_await AnnounceRun(0.5f);
    ShowWatching(false);  // it would lie on the sheet
    m_balance->SetInk(isPractice);
    if (!isBack) {
        // LearnStatue has brought the camera here for the first run. JudgePractice moves it out to
        // the scales, so the run after it has to come back.
        if (cam->Size() != SKETCH_SIZE) co_await CamMove(SKETCH_POS, 1.0f, SKETCH_SIZE);
        ShowTimer(true);
        co_await Seconds(T * 0.5f);
        ViewInstruction(m_turn.isOwn);  // onlookers have their list there
        co_await Seconds(T * 0.5f);
        Sound(SeType::CAFE_PERI);
        ShowPlayers(true);
        m_balance->ShowStatue(false);
        co_await DrawStone();
        m_balance->ShowStatue(true);
        ShowPlayers(false);
        ShowTimer(false);
    }
    // Set only after DrawStone has settled the record. IsBackAfterDrawing asks for both this point
    // and the play data, and skips the drawing when it finds them.
    SetRunReconnectingPoint();
    if (isPractice) {
        co_await Seconds(0.7f);
        co_await JudgePractice();
        co_await FinishPractice();
    } else {
        SoundManager::instance().StopBgm(1.0f);
        // When the player has left, there is no finished drawing to look at, so the result follows
        // at once.
        if (!isForcedTimeUp) co_await Seconds(0.7f);
        Enter(Step::RESULT);
    }
}

bool TenbinDrawController::IsBackAfterDrawing() const {
    return isSelfReconnected && ContainPlayData() &&
           (m_reconnectingPoint == ReConnectingPoint::PLAY_PRACTICE ||
            m_reconnectingPoint == ReConnectingPoint::PLAY_PRODUCTION);
}

Routine TenbinDrawController::DrawStone() {
    const std::optional<GamePlayData> decided = Decided();
    // The number is made of shared values, so phones that replay the same turn ask for the same
    // doodle; practice adds 3 to get another one. A weight of 0, from a record of 1000, leaves the
    // sheet empty.
    if (decided && decided->m_endPlace > 0)
        m_doodle.emplace(targetWeight + m_turn.index + (IsPractice() ? 3 : 0), decided->m_endPlace);
    // Points are accepted from here until the record is settled below, so the wait for another
    // phone's record still takes in late strokes.
    m_messages.SetActive(PointKey(), true);
    for (SeType sound : {SeType::JONES_DRAWING, SeType::JONES_WATCH}) {
        CreateSeControll(sound);
        SetLoopSeControll(sound);
    }
    PlaySeControll(SeType::JONES_WATCH);
    isDrawing = true;
    size_t drawn = 0;  // of a doodle
    bool hasLeft = false;
    for (m_left = DRAW_TIME; m_left > 0.0f;) {
        timerLabel->SetParam(CommonLabel::ParamType::TEXT, TimerStringConvert(m_left));
        if (m_doodle && decided) {
            // Steps follow the clock and not the frames: with 6 s left, 120 are due. A slow frame
            // adds several at once, and the count never goes past the end of the doodle.
            const size_t due = static_cast<size_t>((DRAW_TIME - m_left) * STEPS_A_SECOND);
            for (; drawn < std::min(due, m_doodle->Steps().size()); ++drawn)
                m_balance->canvas.Add(m_doodle->Steps()[drawn]);
        } else if (!decided && MeasuresHere()) {
            TapUpdate();
        }
        PaintNew();
        co_await NextFrame();  // the strokes that came before the news come first
        hasLeft = !decided && HasLeft();
        if (hasLeft) break;
        const int32_t second = ToInt(m_left);
        m_left -= Time::Delta();
        // Sounds when the whole seconds change to 2, 1 and 0. The fourth and last comes after the
        // loop, unless the player has left.
        if (ToInt(m_left) != second && ToInt(m_left) <= 2) Sound(SeType::ACHIRA_BOMB_2);
    }
    isDrawing = false;
    if (!hasLeft) Sound(SeType::ACHIRA_BOMB_2);
    StopSeControll(SeType::JONES_WATCH);
    ViewInstruction(false);
    // A decided record is saved by each phone for itself, since all can work it out from the
    // shared values. Otherwise the phone that measures sends its own, and the rest wait.
    if (decided) {
        SaveRecord(*decided);
    } else if (MeasuresHere()) {
        SendRecord(Judge());
    } else {
        if (!hasLeft) co_await ResultWaitDialog();
        // What arrived during the wait has to be on the canvas before Judge counts its pixels.
        PaintNew();
        if (!ContainPlayData()) {
            // Makes StartGame skip its pause and, if nothing was drawn, lets the bear speak of the
            // disconnection in ShowVerdict.
            isForcedTimeUp = !IsPractice() && HasLeft();
            if (m_turn.isOwn) {  // who is back tells it to those who haven't seen him go
                SendRecord(Judge());
            } else {
                SaveRecord(Judge());
            }
        }
    }
    m_messages.SetActive(PointKey(), false);
    // A stroke may still be open when time runs out, and then PaintNew has left its sound looping.
    StopSeControll(SeType::JONES_DRAWING);
}

// His own phone knows what his stone weighs. Nobody waits for ever.
Routine TenbinDrawController::ResultWaitDialog() {
    StartResultWait(true, SYNC_WAIT_START_DELAY);
    // Ends when the record arrives, the player leaves or the time is up. The caller looks at
    // ContainPlayData again, because only the first of these brings a record.
    while (!ContainPlayData() && !HasLeft() && !isSyncTimeout()) {
        PaintNew();
        co_await NextFrame();
    }
    _EndResultWaitSync();
}

// One finger draws at a time, and keeps its stroke wherever it goes. What else lies on the glass, the thumb
// that holds the phone above all, doesn't matter.
void TenbinDrawController::TapUpdate() {
    const std::vector<Touch>& touches = Touches::All();
    // While a stroke is open, only the finger that began it counts, known by its id.
    if (m_balance->canvas.IsDrawing()) {
        const auto held = std::ranges::find(touches, m_finger, &Touch::id);
        if (held != touches.end() &&
            (held->phase == TouchPhase::MOVED || held->phase == TouchPhase::STATIONARY))
            return DrawTo(held->position);
        // The finger was lifted, cancelled or is gone from the list. The stroke is closed, and in
        // the same call another finger that has just touched may begin the next.
        AddPoint(Canvas::RELEASE);
    }
    const auto next = std::ranges::find(touches, TouchPhase::BEGAN, &Touch::phase);
    if (next == touches.end()) return;
    m_finger = next->id;
    DrawTo(next->position);
}

void TenbinDrawController::DrawTo(Vec2 finger) {
    const Vec3 place = m_balance->CanvasPlace(cam->ScreenToWorld(Vec3(finger.x, finger.y)));
    // Whole hundredths, so the canvas here and those on other phones get the same numbers: 1.23
    // becomes 123.
    const Canvas::Point point{ToInt(place.x * 100.0f), ToInt(place.y * 100.0f)};
    const Canvas& canvas = m_balance->canvas;
    // A finger that rests adds nothing and sends nothing. IsDrawing is asked first, since back()
    // may not be called on an empty list.
    if (!canvas.IsDrawing() || point != canvas.Strokes().back()) AddPoint(point);
}

void TenbinDrawController::AddPoint(Canvas::Point point) {
    // The stroke is on this canvas at once and goes out as user, x and y, the order in which
    // AddPointReceivers reads them.
    m_balance->canvas.Add(point);
    SendRPC(PointKey(), {m_turn.userId, point.x, point.y});
}

void TenbinDrawController::AddPointReceivers() {
    for (SendKey key : {SendKey::PRACTICE_DRAW_POINT, SendKey::DRAW_POINT})
        m_messages.Add(
            key,
            Bind(this,
                 [this](const MessageFields& fields) {
                     const Canvas::Point point{fields.Get(1, 0), fields.Get(2, 0)};
                     // Takes points only from the player whose turn it is. On that player's own
                     // phone they are already on the canvas, and points outside what Canvas allows
                     // are dropped.
                     if (fields.Get(0, -1) == m_turn.userId && !m_turn.isOwn && Canvas::CanBe(point))
                         m_balance->canvas.Add(point);
                 }),
            false, {.numbers = 3, .senderField = 0});
}

// And sounds like it.
void TenbinDrawController::PaintNew() {
    Canvas& canvas = m_balance->canvas;
    // The first paint folds the instruction away, whoever drew it.
    if (canvas.PaintNew()) ViewInstruction(false);
    // The sound is touched only when it disagrees with the canvas, so a long stroke doesn't start
    // it again in every frame.
    if (canvas.IsDrawing() == IsPlaySeControll(SeType::JONES_DRAWING)) return;
    if (canvas.IsDrawing()) {
        PlaySeControll(SeType::JONES_DRAWING);
    } else {
        StopSeControll(SeType::JONES_DRAWING);
    }
}

GamePlayData TenbinDrawController::Judge() const {
    const int32_t weight = CalcWeight(m_balance->canvas.CountPixel());
    const int32_t record = CalcRecord(weight, targetWeight);
    // A near miss that counts as exact also shows the statue's own weight: 999 against 1000 gives
    // record 0, and 1000 is stored, so the two weights agree on the screen.
    return GamePlayData(m_turn.userId, record, record == 0 ? targetWeight : weight, false);
}

std::optional<GamePlayData> TenbinDrawController::Decided() const {
    int32_t record = 0;
    // A development build can force a grade. Otherwise an empty answer means that the player draws
    // the stone, and a record means that it is made up for them.
    switch (DEVELOPMENT ? m_debResultControllType : GameResusltType::NONE) {
        case GameResusltType::CRAZY: record = 20; break;
        case GameResusltType::NICE: record = 120; break;
        case GameResusltType::CHICKEN: record = 450; break;
        case GameResusltType::OVER: record = -150; break;
        case GameResusltType::TIME_OVER: record = NO_DRAW_RECORD; break;
        default:
            if (!isDisconnectBeforeTime()) return {};
            // The records stand behind the pairs of statue and scale: with 4 players, index 1
            // reads value 8 + 1 = 9. The weight is then worked back from the record.
            record = GetShareValue(m_userIds.size() * 2 + static_cast<size_t>(m_turn.index), GOOD_RECORD,
                                   LAST_RECORD);
    }
    return GamePlayData(m_turn.userId, record, CalcDrawWeight(record, targetWeight), true);
}

// ---------------------------------------------------------------------------------------------------------
// The verdicts

Routine TenbinDrawController::JudgePractice() {
    const GamePlayData play = ActivePlayerPlayData();
    State says = State::practice_timeover;
    // An empty sheet isn't weighed: the camera stays where it is, and SwingBack below is skipped
    // too, as the beam hasn't moved.
    if (play.m_gameResType != GameResusltType::TIME_OVER) {
        co_await CamMove({}, 1.0f, 1.0f);
        co_await Seconds(0.5f);
        m_balance->ShowStatueWeight(targetWeight);
        m_balance->ShowDrawWeight(play.m_endPlace, Balance::SKETCH_POS);
        Sound(SeType::MINUT_WATCH);
        // Runs on the scales beside this routine, so that the beam can still swing while the bear
        // begins to speak.
        m_balance->StartRoutine(m_balance->WeighPractice(play.m_gameResType, play.m_endRecord));
        co_await Seconds(1.0f);
        says = play.m_gameResType == GameResusltType::CRAZY  ? State::practice_cool
               : play.m_gameResType == GameResusltType::NICE ? State::practice_good
               : play.m_gameResType == GameResusltType::OVER ? State::practice_over
                                                             : State::practice_zuzubell;
    }
    co_await zovuve->ZovuveAnime(says);
    m_balance->ShowStatueWeight(-1);
    m_balance->ShowDrawWeight(-1);
    if (says != State::practice_timeover) co_await m_balance->SwingBack();
}

Routine TenbinDrawController::ViewResult() {
    // ReconnectingViewResult has already put up the last picture, so the verdict isn't played
    // again; only the closing of the turn is left.
    const bool hasEnded = isSelfReconnected && m_reconnectingPoint == ReConnectingPoint::VIEW_RESULT;
    HidePlates(0.0f, true);
    FillResult();
    if (!hasEnded) co_await ShowVerdict();
    co_await CloseTurn(0.2f);
}

Routine TenbinDrawController::ShowVerdict() {
    const GamePlayData play = ActivePlayerPlayData();
    if (play.m_gameResType == GameResusltType::TIME_OVER) {
        // The bear speaks only if the player has gone; an empty sheet from one who is still there
        // gets a short pause.
        if (isForcedTimeUp) co_await zovuve->ZovuveAnime(State::disconnect);
        co_await Seconds(0.5f);
        co_return;
    }
    co_await m_balance->ChangeToStone();
    Draught();  // while it floats to the pan
    co_await CamMove({}, 1.0f, 1.0f);
    co_await m_balance->DropStone();
    Sound(SeType::JONES_JISSOKU);
    jissoku->SetActive(true);
    bg->face->Look({-1.0f, 0.0f});
    if (auto* animator = jissoku->GetComponent<Animator>()) co_await Seconds(animator->CurrentState().length);
    jissoku->SetActive(false);
    // WatchPans has no end of its own, so the handle is kept and stopped once Verdict has
    // returned. Otherwise the face would go on turning and spoil the looks that follow.
    RoutineHandle audience = StartRoutine(WatchPans());
    CreateSeControll(SeType::MINUT_ROLL);
    PlaySeControll(SeType::MINUT_ROLL);
    co_await m_balance->Verdict(play.m_gameResType, play.m_endRecord, play.m_endPlace, Bind(this, [this] {
                                    StartRoutine(ShakeScreen(&bg->camBG->gameObject(), 0.4f, 1.0f));
                                    Vibration(true);
                                }));
    audience.Stop();
    StopSeControll(SeType::MINUT_ROLL);  // the beam stands still
    if (play.m_gameResType == GameResusltType::CHICKEN) {
        bg->face->Yawn();
    } else {
        bg->face->Sweat(true);
    }
    co_await m_balance->CompareWeights(targetWeight, play.m_endPlace);
    co_await ViewBranchResultAnime(play.m_gameResType);
}

// To and fro, as at a tennis match.
Routine TenbinDrawController::WatchPans() {
    while (true) {
        // The pans are followed by the sign of the angle alone: below 0 the face looks to positive
        // x, otherwise, also when level, to negative x.
        bg->face->Look({m_balance->BalanceAngle() < 0.0f ? 1.0f : -1.0f, 0.0f});
        co_await NextFrame();
    }
}

Routine TenbinDrawController::ViewBranchResultAnime(GameResusltType type) {
    // Handed to the ending, which calls it first. The exit is started on m_balance, so the ending
    // doesn't wait for it and ResetParam can stop it there.
    const Action<> leave =
        Bind(this, [this] { m_balance->StartRoutine(m_balance->TenbinExit(&bg->camBG->gameObject())); });
    const Action<> shock = Bind(this, [this] { Vibration(true); });
    switch (type) {
        case GameResusltType::CRAZY:
            co_await bg->CoolAnime(leave, shock);
            co_await zovuve->ZovuveAnime(State::cool);
            break;
        case GameResusltType::NICE:
            co_await bg->GoodAnime(leave);
            ExecDelay(2.3f, Bind(this, [] { Draught(); }));  // nobody answers him
            co_await zovuve->ZovuveAnime(State::good);
            break;
        case GameResusltType::CHICKEN: co_await bg->ZuzuAnime(leave); break;
        case GameResusltType::OVER:
            co_await bg->OverAnime({.leave = leave,
                                    .speak = Bind(this,
                                                  [this] {
                                                      // Started on the bear and not awaited, because it
                                                      // has to speak while the rocks come down. OverAnime
                                                      // goes on at once after calling this.
                                                      zovuve->StartRoutine(zovuve->ZovuveAnime(State::over));
                                                      zovuve->Shake(2.5f);
                                                  }),
                                    .darken = Bind(this, [this] { Darken(T); }),
                                    .shock = shock,
                                    .speaker = &zovuve->gameObject()});
            break;
        default: break;
    }
}

void TenbinDrawController::Darken(float time) {
    // Takes T during the collapse, and 0 when a returning phone needs the dark at once.
    zovuveFade->Fade(1.0f, time, &MyTween::EaseLiner);
    m_darkEyes->SetActive(true);
    // All that is left of the treasure.
    Sound(SeType::JONES_COIN_BOUNCE, 0.8f, 0.5f);
    Sound(SeType::JONES_COIN_FALL, 0.8f, 0.9f);
}

Verdict TenbinDrawController::VerdictOf(const GamePlayData& play) const {
    // Record 25 gives 975, shown as 97.5 percent, with 9750 as detail. A stone that is too heavy
    // goes past the whole: -150 gives 1150.
    const int32_t hit = NO_DRAW_RECORD - play.m_endRecord;  // thousandths of the statue's weight
    return {.type = play.m_gameResType,
            .record = hit,
            .unit = ResultStage::ValueType::PERCENT_F1,
            .point = CalcPoint(play.m_endRecord, m_crazyScoreRate),
            .detail = hit * 10};
}

// ---------------------------------------------------------------------------------------------------------
// Shared values: for each player a statue and its scale, then for each what the computer would draw

void TenbinDrawController::SetShareData() {
    // ResetParam and Decided read these by place, so the layout must change in all three together.
    // For 3 players, 0 to 5 hold statue and scale in turn, and 6 to 8 the records. The upper ends
    // of the dice are left out, hence LAST_RECORD + 1.
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t statue = dice.Int(0, Balance::STATUES);
        const Balance::ScaleRange scale = Balance::StatueScale(statue);
        m_initShareDataList->push_back(statue);
        m_initShareDataList->push_back(dice.Int(scale.least, scale.end));
    }
    for (size_t i = 0; i < m_userIds.size(); ++i)
        m_initShareDataList->push_back(dice.Float() < DISCONNECT_GOOD_RATIO
                                           ? dice.Int(GOOD_RECORD, CHICKEN_RECORD)
                                           : dice.Int(CHICKEN_RECORD, LAST_RECORD + 1));
}

// ---------------------------------------------------------------------------------------------------------
// Coming back: what is drawn comes with the record

void TenbinDrawController::DesirializeForReconnect(ByteWriter& w) {
    // This overload writes, in spite of its name: the count, then x and y of each point, releases
    // included. The reader below must keep the same order.
    Util::WriteList(w, m_balance->canvas.Strokes(), [&](Canvas::Point point) {
        w.Int32(point.x);
        w.Int32(point.y);
    });
}

void TenbinDrawController::DesirializeForReconnect(ByteReader& r) {
    std::vector<Canvas::Point> strokes;
    // 8 is the size of one point, two numbers of 4 bytes.
    for (int32_t left = r.Count(8); left > 0 && r.Ok(); --left) {
        const int32_t x = r.Int32(), y = r.Int32();
        // A point that can't be on the sheet, or one more than MOST_POINTS, fails the whole
        // reading and ends the loop.
        if (!Canvas::CanBe({x, y}) || strokes.size() == Canvas::MOST_POINTS) r.Fail();
        strokes.push_back({x, y});
    }
    // Only a complete list is taken over. After a failure m_returnStrokes keeps what it had.
    if (r.Ok()) m_returnStrokes = std::move(strokes);
}

Routine TenbinDrawController::ReconnectingViewCutin() {
    co_await ReturnToCutin(SoundManager::BgmType::SPY);
    ShowWatching(true);
    co_await LearnStatue();
}

void TenbinDrawController::LookAtSheet() {
    // The end of LearnStatue without its movement. With exactly this size StartGame sees no need
    // to move the camera.
    cam->transform().SetLocalPosition(SKETCH_POS);
    cam->SetOrthographic(SKETCH_SIZE);
    m_balance->BringParchment(0.0f);
}

// The sheet lies there, and on it what he drew, if he has.
Routine TenbinDrawController::ReconnectingPlayProduction() {
    LookAtSheet();
    m_balance->SetInk(IsPractice());
    // With a record StartGame skips DrawStone, so the strokes have to be painted here, after the
    // ink has been chosen. Without one the sheet stays empty and the run is drawn from its
    // beginning.
    if (ContainPlayData()) m_balance->canvas.Paint(std::move(m_returnStrokes));
    return ReturnToPlay(SoundManager::BgmType::SPY);
}

Routine TenbinDrawController::ReconnectingViewResult() {
    const GameResusltType type = ActivePlayerPlayData().m_gameResType;
    if (type == GameResusltType::TIME_OVER) {
        LookAtSheet();
    } else {
        // The scales have left in each of these endings, so they are hidden before the last
        // picture. OVER has none in ShowEnd and gets its darkness here, without a fade.
        m_balance->gameObject().SetActive(false);
        if (type == GameResusltType::OVER) Darken(0.0f);
        bg->ShowEnd(type);
    }
    return FadeOutForReconnecting();
}

// ---------------------------------------------------------------------------------------------------------
// Whoever plays it well

std::optional<Vec2> TenbinDrawController::Finger(float part) {
    auto* game = GetSceneController<TenbinDrawController>();
    if (!game || !game->isDrawing || !game->MeasuresHere()) return {};
    const int32_t weight = ToInt(static_cast<float>(game->targetWeight) * part);
    // This doodle is not painted directly, as DrawStone does that only for a decided record. Its
    // steps become finger places and go through TapUpdate like a real touch.
    if (!game->m_doodle) game->m_doodle.emplace(game->targetWeight + (game->IsPractice() ? 3 : 0), weight);
    const std::vector<Canvas::Point>& steps = game->m_doodle->Steps();
    const size_t step = static_cast<size_t>((DRAW_TIME - game->m_left) * STEPS_A_SECOND);
    const bool isDone = CalcWeight(game->m_balance->canvas.CountPixel()) >= weight;
    // No place means a lifted finger: between two strokes, at the end of the steps, or as soon as
    // the canvas weighs enough.
    if (isDone || step >= steps.size() || steps[step] == Canvas::RELEASE) return {};
    const Vec2 place{static_cast<float>(steps[step].x) / 100.0f, static_cast<float>(steps[step].y) / 100.0f};
    return FingerOn(*game->cam, game->m_balance->CanvasWorld(place));
}

}  // namespace game::tenbindraw

namespace game {

// Aims at 97.5 percent: for a statue of 400 that is 390, a record of 25, which is CRAZY without
// the danger of being too heavy.
extern constinit const MiniGame TenbinDrawGame{
    .scene = {"TenbinDraw", MakeMiniGame<tenbindraw::TenbinDrawController>},
    .finger = [] { return tenbindraw::TenbinDrawController::Finger(0.975f); }};

}  // namespace game
