// The scene, the turn, the pull and the run. What the others say to it is in Endings.cpp.
#include "game/minigame/games/Tyorocar/Tyorocar.h"
#include "game/core/Chance.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/PowerArrow.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/Tyorocar/StartTxt.h"

namespace game::tyorocar {
namespace {

constexpr SoundManager::BgmType BGM = SoundManager::BgmType::CHOCO;
constexpr int32_t PLAY_TIME = 6;
constexpr float START_CAMERA_SIZE = 1.6f, CAMERA_TRACKING_OFFSET_X = 220.0f;
constexpr float PULL_MIN_LENGTH = 40.0f, CLICK_LENGTH = 22.0f, PAN_TIME = 1.7f, WHITE_TIME = 0.4f;
// Of those for whom the computer pulls: what is left
constexpr float DIFFERENCE_UPPER = 700.0f, DIFFERENCE_LOWER = 400.0f, PRACTICE_HIGHEST = 1.05f;
constexpr float SUBSTITUTE_LOWEST = 0.8f;
constexpr CommonMinigTempleteY::PullPace PACE{
    .ease = 0.1f, .substituteEase = 0.08f, .arrived = 0.002f, .lowest = -0.2f, .highest = 1.9f};

using Face = Classroom::SenpaiFace;

// The player with a haircut that means business.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {60, -120},
                           .angle = 1.5f,
                           .width = 620,
                           .layers = {{.picture = "cutin_player_01", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {0, 417}, .scale = 0.98f},
                                      {.picture = "cutin_player_02", .at = {28, 530}}},
                           .balloon = {.words = "お前らに本物の度胸\n見せてやんぜ！",
                                       .wordsSize = 36,
                                       .at = {-130, 170},
                                       .size = {400, 200},
                                       .arrowAt = {190, -10}}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_tyorocar01", "op_tyorocar02", "op_tyorocar03"},
                               .text = "チョロカーを後ろにドラッグ\n離してスタート！！",
                               .operation = ConstantsType::GameOperationType::DRAG,
                               .fingerPos = {32, -64},
                               .fingerAngle = 30.0f,
                               .changes = {{0.0f, 0, 0.2f}, {0.2848101f, 1, 0.6f}, {0.7341772f, 2, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void TTyorocarController::SetStateInit() {
    m_practiceEnabled = true;
    isTimeoutWithExp = false;  // who holds the car until the end lets it go then
    SetCourse(0);
    ResetScene();
}

// Has to come before InitUI, which hangs the power arrow in m_room. The grip takes the car from
// the room, so the room must be built first.
void TTyorocarController::InitObj() {
    mainCamera->SetClear(Camera::Clear::COLOR, Color::Rgb(0x2E1560));
    mainCamera->transform().SetLocalAngles({0, 0, -Classroom::DESK_ANGLE});
    m_room = Util::CreateObject<Classroom>(&panelMain->gameObject(), "Classroom");
    m_room->Build();
    m_grip = Grip(m_room->Car(), *mainCamera);
}

void TTyorocarController::InitUI() {
    GameObject& ui = AddPanel(panelUI->gameObject(), "PanelSchool", 2)->gameObject();
    Pictures pictures{ATLAS};
    telopFukidashiObj = Util::CreateGameObject(&ui, "FukidashiTelop");
    telopFukidashiObj->transform().SetLocalPosition({0, 300});
    pictures.Solid(*telopFukidashiObj, "frame", {0, 0, 0, 0.5f}, 2000, 100, {}, Pivot::CENTER);
    pictures.Text(*telopFukidashiObj, "label", 42, 3.0f, "手前に引いて離せ！");
    goalDistanceViewer = pictures.Solid(ui, "viewer", Color::Rgb(0x2B1740), 430, 110,
                                        screenPos(ScrPos::Top) - Vec3(0, 170), Pivot::CENTER);
    goalDistanceLabel = pictures.Text(goalDistanceViewer->gameObject(), "label", 60, 0.0f, "");
    goalDistanceLabel->SetParam(CommonLabel::ParamType::COLOR, Color::Rgb(0xFFD93B));
    arrow = Arrow::CreateObject(&ui, false);
    arrow->Init();
    powerArrow = PowerArrow::CreateObject(&m_room->gameObject(), "PowerArrow", false);
    powerArrow->Init(Classroom::PULL_MAX_LENGTH);
    // It hangs in the room and not in the UI panel, so it keeps its place beside the starting
    // point while the camera moves. Half a turn makes it point backwards, the way the car is
    // pulled.
    powerArrow->transform().SetLocalPosition({Classroom::START_X + 210.0f, Classroom::LANE_Y - 30.0f});
    powerArrow->transform().SetLocalAngles({0, 0, 180});
    startTxt = StartTxt::Create(ui, pictures);
    fukidashi_senpai = SpeechPlate::Create(ui, "SenpaiFukidashi", pictures, {430, 190});
    concentrationLine = ConcentrationLineObject::CreateObject(
        &panelUI->gameObject(), ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    concentrationLine->SetSimulationSpeed(3.0f);
    concentrationLine->SetSortingOrder(1);
    m_gang = Util::CreateObject<Gang>(&ui, "Gang");
    m_gang->Build(pictures);
    m_white = CreateBackdrop(ui, ATLAS);
    m_white->SetDepth(pictures.depth + 1);
    timeoutBomb->SetDepth(80);
    FinishUI(CUTIN, MONITOR);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::CENTI_METER_F1);
}

// The length of the course decides the highest record and the limits of the grades, so the result
// dialog has to be told whenever the course changes. m_course comes first, as the other values are
// worked out from it.
void TTyorocarController::SetCourse(int32_t playerIndex) {
    m_course = CourseOf(playerIndex);
    m_resultDialog->SetMaxRecord(m_course.RecordMax());
    m_resultDialog->evalThreshold = {1.0f, ConvertToFixedDecimal(m_course.Threshold(Course::DIFFERENCE_COOL)),
                                     ConvertToFixedDecimal(m_course.Threshold(Course::DIFFERENCE_GOOD)),
                                     0.0f};
}

void TTyorocarController::ResetParam() {
    SetCourse(m_turn.index);
    ResetScene();
    // The trace is removed here and not in ResetScene, because StartGame calls ResetScene between
    // the two runs and the mark of the practice pull has to stay for the run that counts.
    m_room->RemoveTrace();
    // The opening scene in Threaten puts the senior to sleep and reveals the goal itself, so both
    // are set back for it. Someone who reconnects doesn't get that scene and keeps the room as
    // ResetScene left it.
    if (!isFirstPlay() || m_state() == State::RECONNECTING) return;
    m_room->SwitchSenpai(Face::NORMAL);  // he hasn't lain down yet
    m_room->ShowGoal(false);
}

// Puts the stage back to the state before a run, with the camera at the far end of the row, where
// a turn opens. Callers who want it elsewhere have to move it afterwards, as StartGame does.
void TTyorocarController::ResetScene() {
    m_follows = false;
    // The course goes in before the room is reset and before EndCameraPos is asked for below.
    m_room->SetCourse(m_course);
    m_room->Reset();
    m_gang->Reset();
    startTxt->Hide();
    m_play.Stop();
    ShowHint(false);
    ShowPower(false);
    concentrationLine->gameObject().SetActive(false);
    fukidashi_senpai.object->transform().SetLocalScale({});
    goalDistanceViewer->gameObject().SetActive(false);
    // A fade or a camera move still under way would overwrite the values set next, so the tweens
    // are cleared first.
    m_white->ClearMyTween();
    m_white->SetColor({1, 1, 1, 0});
    Util::ClearMyTween(&mainCamera->gameObject());
    mainCamera->SetOrthographic(START_CAMERA_SIZE);
    mainCamera->transform().SetLocalPosition(m_room->EndCameraPos());
    m_carX = Classroom::START_X;
}

// Runs after the frame's other work. It makes the snoring louder the closer the camera is to the
// senior, and pulls the camera after the car during a run.
void TTyorocarController::OnLateStep() {
    const float start = Classroom::START_CAMERA_POS.x, end = m_room->EndCameraPos().x;
    const float near = (mainCamera->transform().LocalPosition().x - start) / (end - start);
    // Silent at the starting view, 0.725 halfway, 1.45 at the far end. The clamp matters for the
    // zoomed view, which may lie outside that stretch.
    SetVolumeSeControll(SNORE, 1.45f * std::clamp(near, 0.0f, 1.0f));
    if (!m_follows) return;
    constexpr float TRACKING_RATIO = 0.09f;
    const float wanted =
        std::clamp(m_carX + CAMERA_TRACKING_OFFSET_X, Classroom::ZOOM_CAMERA_POS.x, m_room->EndCameraPos().x);
    Vec3 pos = mainCamera->transform().LocalPosition();
    // The camera covers 9 percent of the gap at each step: a gap of 100 shrinks to 91, then to
    // 82.8. So it trails a fast car and settles gently when the car stops.
    pos.x += (wanted - pos.x) * TRACKING_RATIO;
    mainCamera->transform().SetLocalPosition(pos);
}

// Finger reads the telop's active state as the sign that the car may be grabbed, so the telop and
// the arrow are switched together.
void TTyorocarController::ShowHint(bool on) {
    telopFukidashiObj->SetActive(on);
    arrow->gameObject().SetActive(on);
    if (!on) return;
    // The car lives in the world and the arrow in the UI, each with its own camera, so the
    // position goes through the screen. The arrow then sits to the lower left of the car.
    const Vec3 car = WorldToScreenPoint(*mainCamera, *camera_UI, m_room->Car());
    arrow->transform().SetLocalPosition(CalInverseTransformPoint(arrow->gameObject(), car) - Vec3(150, 110));
    arrow->transform().SetLocalAngles({0, 0, 30});
    arrow->transform().SetLocalScale({0.9f, 0.9f, 1});
}

void TTyorocarController::ShowPower(bool on) {
    powerArrow->gameObject().SetActive(on);
    if (on) powerArrow->Exec(m_pulled / Classroom::PULL_MAX_LENGTH);
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void TTyorocarController::SetShareData() {
    // Draws for each player a course and two results the computer can play for him. The four
    // values go out as floats in a fixed order: desks, pads, practice, counting run. GetShareData
    // and CourseOf read them back by these indices, so the order must agree in all three.
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t desks = dice.Int(Course::DESKS_MIN, Course::DESKS_MAX + 1),
                      pads = dice.Int(0, Course::PAD_LISTS);
        const Course course(desks, pads);
        // Turns a remaining distance into progress. With a RecordMax of 2800, for example, 700
        // left gives 1 - 700 / 2800 = 0.75. Less distance left means more progress, so
        // DIFFERENCE_UPPER yields the lower bound.
        const auto left = [&course](float record) { return 1.0f - record / course.RecordMax(); };
        const float practice = dice.Float(left(DIFFERENCE_UPPER), PRACTICE_HIGHEST);
        constexpr float GOOD = Course::DIFFERENCE_GOOD, HAIR = 0.0001f;
        // The hair keeps this value just below the limit for GOOD, while the next draw starts
        // exactly on it. Both are drawn although one is used, so each player takes the same number
        // of draws from the dice.
        const float low = dice.Float(left(DIFFERENCE_UPPER), left(GOOD) - HAIR);
        const float high = dice.Float(left(GOOD), left(DIFFERENCE_LOWER) - HAIR);
        SharePlayerValues({static_cast<float>(desks), static_cast<float>(pads), practice,
                           dice.Float() < DISCONNECT_GOOD_RATIO ? high : low});
    }
}

void TTyorocarController::GetShareData() {
    disconnectProgPractice = PlayerValues(2, SUBSTITUTE_LOWEST, PRACTICE_HIGHEST);
    disconnectProg = PlayerValues(3, SUBSTITUTE_LOWEST, PROGRESS_MAX);
    // Practice results are drawn up to 1.05, so some of them run past the goal. How far past makes
    // no difference, and they are all folded into the one value PROGRESS_OVER. The counting run
    // needs no such step, as its upper bound is PROGRESS_MAX.
    for (float& over : disconnectProgPractice)
        if (over > PROGRESS_MAX) over = PROGRESS_OVER;
}

// The bounds here include their upper end, while the dice in SetShareData exclude theirs. That is
// why one says PAD_LISTS - 1 and the other PAD_LISTS.
Course TTyorocarController::CourseOf(int32_t playerIndex) const {
    return {ToInt(PlayerValue(playerIndex, 0, Course::DESKS_MIN, Course::DESKS_MAX)),
            ToInt(PlayerValue(playerIndex, 1, 0, Course::PAD_LISTS - 1))};
}

// The progress is left as it is. What has to change is the course, because records and grades in
// the dialog are measured against the course of the player in question.
void TTyorocarController::OverrideRecord(int32_t playerIndex, float progress_) { SetCourse(playerIndex); }

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine TTyorocarController::StartSetAnime() {
    co_await OpenTurn(BGM, true);
    // ResetScene left the camera at the far end. On the first play the senior speaks there before
    // the camera pans back and the cut-in follows. Later turns skip his scene and show the cut-in
    // before the pan.
    if (isFirstPlay()) {
        co_await Threaten();
        co_await PanToStart();
        co_await ShowPlayerCutin(true);
    } else {
        co_await Seconds(0.2f);
        co_await ShowPlayerCutin(true);
        co_await PanToStart();
    }
    ChangeState(State::START_GAME);
}

Routine TTyorocarController::Threaten() {
    co_await Seconds(0.35f);
    fukidashi_senpai.Write("お前ら、起こしたら\nぶっ殺すからな。", 36);
    fukidashi_senpai.object->transform().SetLocalPosition({-140, 470});
    fukidashi_senpai.PointAt(120);
    Sound(SeType::MINUT_RES_WORST);
    MyTween::Add(fukidashi_senpai.object.get(), 0.4f)->Scale(Scale(0.95f), &MyTween::EaseBackOut);
    co_await Seconds(2.1f);
    MyTween::Add(fukidashi_senpai.object.get(), 0.35f)->Scale({}, &MyTween::EaseSineIn);
    co_await Seconds(0.45f);
    m_room->SwitchSenpai(Face::SLEEPING);
    Snore();
    co_await Seconds(0.5f);
    // The goal blinks once and then stays: on for 0.2 seconds, off for 0.2, on for 1.2. The second
    // round skips the switching off, so the goal is still visible when the camera leaves.
    for (float time : {0.2f, 1.2f}) {
        m_room->ShowGoal(true);
        Sound(SeType::MINUT_WATCH);
        co_await Seconds(time);
        if (time < 1.0f) m_room->ShowGoal(false);
        if (time < 1.0f) co_await Seconds(0.2f);
    }
}

Routine TTyorocarController::PanToStart() {
    MyTween::Add(&mainCamera->gameObject(), PAN_TIME)
        ->Move(Classroom::START_CAMERA_POS, &MyTween::EaseCubicInOut);
    co_await Seconds(PAN_TIME + 0.3f);
}

// Starts the loop at volume zero, since OnLateStep sets the volume from the camera's position.
// Both Threaten and Play call this, and the check keeps a second loop from starting over the
// first.
void TTyorocarController::Snore() {
    if (!IsPlaySeControll(SNORE)) PlayLoopSeControll(SNORE, 0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// The runs: first the practice, then the one that counts

Routine TTyorocarController::StartGame() {
    progress = 0.0f;
    m_carX = Classroom::START_X;
    // The practice run ended with the screen fully white, and the counting run opens by fading
    // that away.
    if (!IsPractice()) m_white->Fade(0.0f, WHITE_TIME, &MyTween::EaseSineIn);
    MyTween::Add(&mainCamera->gameObject(), 0.38f)->Move(Classroom::ZOOM_CAMERA_POS, &MyTween::EaseQuadOut);
    StartRoutine(ChangeCameraSize(ZOOM_IN_CAMERA_SIZE, 0.38f));
    co_await m_room->CarComesIn();
    // Runs beside AnnounceRun instead of after it. It is started on startTxt itself, so that
    // StartTxt::Hide can stop it.
    if (!IsPractice()) ExecDelay(0.64f, Bind(this, [this] { startTxt->StartRoutine(startTxt->Show()); }));
    co_await AnnounceRun(1.4f);
    const Action<> stopPlay = Bind(this, [this] {
        ShowHint(false);
        ShowPower(false);
        m_play.Stop();
    });
    if (IsPractice()) {  // a bomb ends only the pull, and the run that counts follows
        // Devices that only watch count 8 seconds instead of 6, which leaves the active player's
        // pull two seconds to arrive.
        timeoutSec = isActivePlayer() ? PLAY_TIME : PLAY_TIME + 2;
        onInoperableAction = stopPlay;
        StartCountDown(false);
    } else {
        GiveTime(PLAY_TIME, stopPlay);
    }
    m_play = StartRoutine(Play());
    // stopPlay may have ended m_play early, so the code below can't take it that the car has run.
    // It asks isBombExp first.
    co_await m_play;
    onInoperableAction = {};
    if (!IsPractice()) {
        if (!isBombExp) ChangeState(State::EVALUATION_ANIME);
        co_return;
    }
    if (isBombExp) {
        co_await Until([this] { return !timeoutBomb->gameObject().ActiveSelf(); });
        m_eval = Evaluation::TIMEOUT;
    } else if (m_eval != Evaluation::OVER) {
        co_await LookBack();
    }
    co_await ShowPracticeResult();
    co_await WaitSyncForPractice();
    m_white->Fade(1.0f, WHITE_TIME, &MyTween::EaseSineIn);
    co_await Seconds(WHITE_TIME);
    // ResetScene clears the white and sends the camera to the far end. Both are put right in the
    // same frame, so the change stays hidden until the next StartGame fades the white out.
    ResetScene();
    m_white->SetAlpha(1.0f);
    mainCamera->transform().SetLocalPosition(Classroom::ZOOM_CAMERA_POS);
    mainCamera->SetOrthographic(ZOOM_IN_CAMERA_SIZE);
    StartProduction();
}

Routine TTyorocarController::Play() {
    m_grip.Reset();
    m_pulled = 0.0f;
    m_clickX = m_carX = Classroom::START_X;
    Snore();
    if (isOperable()) ShowHint(true);
    // A mere touch doesn't start the play: the car has to be pulled back a little as well.
    co_await AwaitPlayer([this] { return Pull() && m_pulled > 0.0f; });
    isOperated = true;
    ShowHint(false);
    while (true) {
        // A car that was hardly moved can be taken again. What is pulled when the time is over counts.
        const bool isHeld = Pull();
        // Letting go after a pull of 30 changes nothing, and the car can be grabbed again. From 40
        // on, letting go starts the car. When the time is up, the length doesn't matter.
        const bool hasEnded = (m_pulled >= PULL_MIN_LENGTH && !isHeld) || (isBombStart && isBombEnd);
        const float charge = m_pulled / Course::CHARGE_RATE_MAX;
        // The lower limit applies once the pull has ended. Before that, a short pull is shown as
        // it is, so the car doesn't jump back at the first touch.
        const float least = hasEnded ? Course::CHARGE_RATE_LOWER_LIMIT : 0.0f;
        if (RelayPlay(PACE, hasEnded, m_course.ProgressOf(std::max(charge, least)))) break;
        ShowPull(progress);
        if (isOperable() && MeasuresHere()) {
            ShowPower(isHeld);
            // The hint belongs on screen while nobody holds the car. Equal values mean that it is
            // out of step, so ShowHint is called just when something changes and not each frame.
            if (isHeld == arrow->gameObject().ActiveSelf()) ShowHint(!isHeld);
        }
        co_await NextFrame();
    }
    ShowHint(false);
    ShowPower(false);
    // The clock covers the pull alone, so it stops before the car sets off.
    StopCountDown();
    GradePlay(PROGRESS_MAX);
    co_await Run();
}

// Each grab goes on from where the car stands.
bool TTyorocarController::Pull() {
    const bool wasHeld = m_grip.IsHeld();
    if (!m_grip.Step(isOperable())) return false;
    // Measured in the space of the car's parent, because the car itself moves under the finger.
    const float finger = m_grip.Finger(*m_room->Car().Parent()).x;
    // With 30 already pulled and the finger landing at 100, the grab point becomes 130. A finger
    // at 80 then means 50 pulled, so the car doesn't jump when it is taken again.
    if (!wasHeld) m_grabX = finger + m_pulled;
    m_pulled = std::clamp(m_grabX - finger, 0.0f, Classroom::PULL_MAX_LENGTH);
    return true;
}

// Places the car by the progress and not by m_pulled, so a relayed or computer-played pull looks
// the same as one's own. ChargeOf undoes the ProgressOf in Play. The clamp holds the drawn car
// within the pulling range, while m_carX keeps the raw value.
void TTyorocarController::ShowPull(float progress_) {
    m_carX = Classroom::START_X - m_course.ChargeOf(progress_) * Course::CHARGE_RATE_MAX;
    m_room->PlaceCar(std::clamp(m_carX, Classroom::START_X - Classroom::PULL_MAX_LENGTH, Classroom::START_X));
    if (m_carX < m_clickX - CLICK_LENGTH) {  // its spring is wound up
        m_clickX = m_carX;
        Sound(SeType::CHOCO_PORI);
    }
    // The mark follows the car forward, so a spring let out has to be wound again. Clicked at 23
    // behind the start and eased forward to 10, the car clicks next beyond 32.
    m_clickX = std::max(m_clickX, m_carX);
}

Routine TTyorocarController::Run() {
    // No car runs less far, whatever it was told.
    const float farthest = std::max(progress, m_course.ProgressOf(Course::CHARGE_RATE_LOWER_LIMIT));
    const float charge = m_course.ChargeOf(farthest), goal = m_course.GoalPos();
    ShowWatching(false);  // it would lie on the car
    m_room->ShowHand(false);
    Sound(SeType::CHOROCAR_START, 0.9f);
    Sound(SeType::CHOROCAR_ACCELL);
    m_follows = true;
    const float beside = m_turn.isOwn ? 0.0f : 90.0f;  // the list of players
    goalDistanceViewer->transform().SetLocalPosition(screenPos(ScrPos::Top) + Vec3(beside, -170));
    goalDistanceViewer->gameObject().SetActive(true);
    // At this moment m_carX is still the pulled-back position, so the mark shows how far the car
    // was drawn in practice.
    if (IsPractice()) m_room->LeaveTrace(m_carX);
    CarRun run(m_carX, farthest * goal, charge);
    // These dice only shake the picture. They are separate from the GameRandom that SetShareData
    // draws from.
    Random& dice = Chance();
    bool isOnPad = false;
    float hop = 0.0f;  // onto a pad, and down from it
    // Ends when the car has run out, or as soon as it passes the goal if it was pulled too far.
    // Each frame advances the run by one step.
    for (int32_t step = 0; !run.IsOver() && run.x <= goal; ++step) {
        run.Step();
        m_carX = run.x;
        // The two differ in just the step where the car climbs onto a pad or leaves it. Going up
        // starts a hop of 30, which fades to 26.4, then 23.2. Coming down starts one of -20.
        if (isOnPad != m_course.HasPadAt(m_carX)) {
            isOnPad = !isOnPad;
            hop = isOnPad ? 30.0f : -20.0f;
        }
        hop *= 0.88f;
        m_room->PlaceCar(m_carX, hop + (run.IsSpeedingUp() ? dice.Float(0, 14) : dice.Float(0, 5)));
        if (step % (run.IsSpeedingUp() ? 4 : 12) == 0) m_room->Puff(run.IsSpeedingUp() ? 1.0f : 0.3f);
        // Capped at the goal, so a car that overshoots doesn't show a negative distance.
        goalDistanceLabel->SetParam(CommonLabel::ParamType::TEXT,
                                    "あと " + m_resultDialog->RecordOf(std::min(m_carX / goal, 1.0f)));
        co_await NextFrame();
    }
    SoundManager::instance().StopSe(0.3f);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine TTyorocarController::ReconnectingViewCutin() {
    mainCamera->transform().SetLocalPosition(Classroom::START_CAMERA_POS);
    return ReturnToCutin(BGM);
}

Routine TTyorocarController::ReconnectingPlayProduction() {
    mainCamera->transform().SetLocalPosition(Classroom::ZOOM_CAMERA_POS);
    return ReturnToPlay(BGM);
}

// Rebuilds the final picture from the stored progress alone, without running the car. Below zero
// the car stands at the start, above PROGRESS_MAX the senior is awake and the desk broken, and
// between them the car stands where it stopped.
Routine TTyorocarController::ReconnectingViewResult() {
    progress = ActivePlayerPlayData2(PlayMode::PRODUCTION).m_progress;
    if (progress < 0.0f) {  // he never pulled it
        m_room->PlaceCar(Classroom::START_X);
        mainCamera->transform().SetLocalPosition(Classroom::ZOOM_CAMERA_POS);
    } else if (progress > PROGRESS_MAX) {
        m_room->ShowAngrySenpai();
        m_room->BreakDesk();
        concentrationLine->gameObject().SetActive(true);
    } else {
        const float carX = progress * m_course.GoalPos();
        m_room->ShowHand(false);
        m_room->PlaceCar(carX);
        mainCamera->transform().SetLocalPosition({carX, Classroom::ZOOM_CAMERA_POS.y});
    }
    return FadeOutForReconnecting();
}

// Plays the pull by itself: gives the point where a finger should be now to reach the target
// progress, or nothing when no finger should be down. An empty answer at the end of the pull is
// what lets the car go.
std::optional<Vec2> TTyorocarController::Finger(float target) {
    auto* game = GetSceneController<TTyorocarController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable() || !game->MeasuresHere())
        return {};
    const bool isNew = !game->m_grip.HasHeld();
    // Before the first grab it waits for the hint, which Play shows when the car can be taken.
    if (isNew && !game->telopFukidashiObj->ActiveSelf()) return {};
    const float way = game->m_course.ChargeOf(target) * Course::CHARGE_RATE_MAX;
    // Taken from the car and not from the finger, so the finger stays at most 12 ahead of a car
    // that eases after it. Within 0.5 of the goal the finger lifts.
    const float pulled = Classroom::START_X - game->m_carX;
    if (!isNew && (!game->m_grip.IsHeld() || pulled >= way - 0.5f)) return {};
    // Down on the car, then steadily back along the row
    const float next = isNew ? 0.0f : std::min(pulled + 12.0f, way);
    const GameObject& car = game->m_room->Car();
    // The car stands at the start minus pulled, so this comes to the start minus next. With 50
    // pulled and 62 next, the finger goes 12 behind the car.
    const Vec3 wanted = car.transform().LocalPosition() + Vec3(pulled - next, 0.0f);
    return FingerOn(*game->mainCamera, car.Parent()->transform().ToWorld(wanted));
}

}  // namespace game::tyorocar

namespace game {

// A const object at namespace scope would be visible in its own source file alone without extern.
// The automatic finger aims at 0.95, a little short of the goal.
extern constinit const MiniGame TyorocarGame{{"Tyorocar", MakeMiniGame<tyorocar::TTyorocarController>},
                                             {},
                                             [] { return tyorocar::TTyorocarController::Finger(0.95f); }};

}  // namespace game
