// The scene, the turn and the slide. What follows it is in Endings.cpp.
#include "game/minigame/games/FirstPenguin/FirstPenguin.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/FirstPenguin/Hero.h"

namespace game::firstpenguin {
namespace {

constexpr Color SKY = Color::Rgb(0x4FB4F5);
constexpr float BASE_FOV = 72.04f, PRACTICE_PENGUIN_ALPHA = 0.5f;
// The span for the progress drawn for a player whom the computer plays for; the practice draw
// starts at the same lower bound but reaches up to PRACTICE_HIGHEST.
constexpr float DISCONNECT_THRESHOLD_LOWER = 0.86f, DISCONNECT_THRESHOLD_UPPER = 0.905f;
constexpr float PRACTICE_HIGHEST = 1.1f;  // whom the computer plays for may fall in the practice
constexpr float WAITS_FROM = 0.95f;       // an onlooker's penguin, for the player's result
constexpr float WHITE_TIME = 0.5f;

constexpr CutinFacts CUTIN{.atlas = ATLAS_NAME,
                           .at = {80, -120},
                           .angle = 1.5f,
                           .width = 680,
                           .layers = {{.picture = "cutin_player", .pivot = Pivot::BOTTOM, .isMirrored = true},
                                      {.picture = CutinFacts::FACE, .at = {-100, 105}, .scale = 0.7f}},
                           .balloon = {.words = "待ってなお嬢さん!\n今行くぜ!",
                                       .wordsSize = 38,
                                       .at = {-130, 170},
                                       .size = {400, 200},
                                       .arrowAt = {120, -88},
                                       .arrowAngle = 28}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS_NAME,
                               .pictures = {"op_penguin_jump01", "op_penguin_jump02"},
                               .text = "ジャンプ台ギリギリで\nタップしてジャンプ！！"};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void FirstPenguinController::SetStateInit() {
    m_practiceEnabled = true;
    m_leavingIsOver = true;  // he falls
    _initStartGameWait = Bind(this, [this] {
        // The cliff is placed on the turn with index 0, or while _isReadyGame is false. On other
        // turns it stays where it is and the rest of the scene is reset around it. Its place is
        // shared value 0, as drawn in SetShareData.
        if (m_turn.index == 0 || !_isReadyGame)
            m_side->PlaceCliff(static_cast<size_t>(ActivePlayerValue(0, 0.0f, SideView::COURSE_NUM - 1)));
        ResetScene();
    });
    ResetScene();
}

void FirstPenguinController::InitObj() {
    mainCamera->SetClear(Camera::Clear::COLOR, SKY);
    m_side = Util::CreateObject<SideView>(&panelMain->gameObject(), "Side");
    m_side->Build();
    m_ramp = Util::CreateObject<RampView>(&gameObject(), "3D Obj");
    m_ramp->Build(CalFieldOfView(BASE_FOV));
}

void FirstPenguinController::InitUI() {
    GameObject& ui = AddPanel(panelUI->gameObject(), "PanelVerdict", 2)->gameObject();
    Pictures pictures{ATLAS_NAME};
    // A white sheet at alpha 0. StartGame raises it to hide the reset between the practice and the
    // slide that counts. The balloon's pictures take their depth from what its SetDepth returns.
    m_white = CreateBackdrop(ui, ATLAS_NAME);
    m_white->SetColor({1, 1, 1, 0});
    pictures.depth = m_white->SetDepth(1);
    fukidashiEval3d = SpeechPlate::Create(ui, "fukidashiEval", pictures, BALLOON_SIZE);
    FinishUI(CUTIN, MONITOR, 25.0f);
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::METER_F2);
}

void FirstPenguinController::ResetParam() { ResetScene(); }

// Brings both views back to the start of a slide. Running tweens are cleared before the values are
// set, or they would go on to overwrite them. It also drops isReconnectedPlay, so a return to play
// must set that flag after the last reset.
void FirstPenguinController::ResetScene() {
    isChaseCam = isReconnectedPlay = false;
    m_slidden = 0.0f;
    // On the first play the ramp's camera goes behind, so that the side view with its call for
    // help is seen first.
    m_ramp->Reset(isFirstPlay());
    m_side->Reset();
    for (GameObject* hero : {&m_ramp->Hero(), m_side->penguinRotObj.get()}) SetFace(*hero, PlayerHead());
    Util::ClearMyTween(&mainCamera->gameObject());
    mainCamera->transform().SetLocalPosition(SideView::CAMERA_HELP);
    mainCamera->SetOrthographic(1.0f);
    Util::ClearMyTween(fukidashiEval3d.object.get());
    fukidashiEval3d.object->transform().SetLocalScale({});
    m_white->ClearMyTween();
    m_white->SetAlpha(0.0f);
}

void FirstPenguinController::OnLateStep() {
    if (isChaseCam) FollowPenguin();
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void FirstPenguinController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const auto course = static_cast<float>(dice.Int(0, SideView::COURSE_NUM));
        const float practice = dice.Float(DISCONNECT_THRESHOLD_LOWER, PRACTICE_HIGHEST);
        // The order is the contract with the readers: 0 is the course, 1 the practice, 2 the slide
        // that counts.
        SharePlayerValues(
            {course, practice, DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void FirstPenguinController::GetShareData() {
    disconnectProgPractice = PlayerValues(1, DISCONNECT_THRESHOLD_LOWER, PRACTICE_HIGHEST);
    disconnectProg = PlayerValues(2, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
    // A practice draw above PROGRESS_MAX means a fall, however far above it lies, so it becomes
    // the one value PROGRESS_OVER.
    for (float& fall : disconnectProgPractice)
        if (fall > PROGRESS_MAX) fall = PROGRESS_OVER;
}

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine FirstPenguinController::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::PENGUIN, true);
    if (isFirstPlay()) {
        Ref<GameObject> help = m_side->help.object;
        co_await Seconds(0.2f);
        Sound(SeType::PENGUIN_GIRL, 1.5f);
        MyTween::Add(help.get(), 0.2f)->Scale(Scale(1.0f), &MyTween::EaseSineOut);
        // As long as the growing tween above, so that the pulse begins from the full-sized
        // balloon.
        co_await Seconds(0.2f);
        MyTween::Add(help.get(), 0.12f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Scale(Scale(0.85f), &MyTween::EaseSineOut);
        Sound(SeType::PENGUIN_GIRL, 1.5f, 0.5f);
        co_await Seconds(1.4f);
        // The cut from the side view to the ramp. Until now its camera lay behind, because
        // ResetScene asked for the help to be shown.
        m_ramp->SetInFront(true);
        co_await Seconds(0.8f);
        m_ramp->FadeHelp(0.0f, 0.3f);
    }
    co_await ShowPlayerCutin(true);
    ChangeState(State::START_GAME);
}

// ---------------------------------------------------------------------------------------------------------
// The slides: first the practice, then the one that counts

Routine FirstPenguinController::StartGame() {
    progress = m_slidden = 0.0f;
    m_side->help.object->SetActive(false);
    // The practice ended with the sheet fully white, so the slide that counts begins by fading it
    // away.
    if (!IsPractice()) m_white->Fade(0.0f, WHITE_TIME, &MyTween::EaseLiner);
    co_await AnnounceRun();
    co_await Play3D();
    GradePlay();
    SoundManager::instance().StopSe();
    if (IsPractice()) {
        co_await PracticeAnimation();
        co_await WaitSyncForPractice();
        m_white->Fade(1.0f, WHITE_TIME, &MyTween::EaseLiner);
        // The reset must wait until the sheet is opaque, or the jump back to the start would be
        // seen.
        co_await Seconds(WHITE_TIME);
        ResetScene();
        // On a first play the reset has put the ramp behind and shown its balloon again; both are
        // undone here. The sheet, which the reset cleared, is made white again too. No wait lies
        // between these steps, so no frame shows the state between.
        m_ramp->SetInFront(true);
        m_ramp->FadeHelp(0.0f, 0.0f);
        m_white->SetAlpha(1.0f);
        StartProduction();
        co_return;
    }
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.3f);
    ChangeState(State::EVALUATION_ANIME);
}

bool FirstPenguinController::IsDecided() const {
    // Before he has slid far enough a tap decides nothing and merely makes him flap. After that a
    // tap ends the slide, and so does passing PROGRESS_MAX without one.
    return m_slidden >= PROGRESS_ENABLE_TAP_THRESHOLD && (progress > PROGRESS_MAX || isTouchDown());
}

Routine FirstPenguinController::Play3D() {
    const float alpha = IsPractice() ? PRACTICE_PENGUIN_ALPHA : 1.0f;
    m_ramp->PointAtTheLip();
    // The exchange uses the flag up, so that one slide after a return skips the pause and the
    // drop, and later ones have them again.
    if (std::exchange(isReconnectedPlay, false)) {
        m_ramp->PlaceAtStart(alpha);
    } else {
        co_await Seconds(1.0f);
        co_await m_ramp->DropIn(alpha);
    }
    // The start varies, so the number of steps to the jump does too. That is why the arches are
    // timed by counting down toJump and not by where he is.
    Slide slide(Phone::Current().GameRandom().Float(0.0f, Slide::LATEST_START));
    int32_t toJump = slide.StepsToJump();
    m_ramp->ShowSmoke(true);
    Sound(SeType::PENGUIN_SLIDING);
    // On the phone that measures, the loop ends by IsDecided, which reads the progress and
    // m_slidden set below. On the others it ends when FollowPlay says so.
    while (MeasuresHere() ? !IsDecided() : !FollowPlay()) {
        // An onlooker's penguin stops short of the lip while the real result is unknown, since it
        // must not jump or fall before the player has. The countdown to the arches stands still
        // with it.
        const bool waits =
            !MeasuresHere() && progress > WAITS_FROM && !ContainPlayData() && !PlaysSubstitute();
        if (waits) {
            if (!resultWaitSyncStart) _StartResultWaitSync();
        } else {
            slide.Step();
            progress = slide.Progress();
            m_slidden = slide.SlopeRatio();
            m_ramp->ShowSlide(slide);
            if (MeasuresHere() && isTouchDown()) {
                m_ramp->Flap();
                Sound(SeType::PENGUIN_BOY, 0.7f);
            }
            // In the last ARCHES beats an arch is due whenever a whole number of beats is left: at
            // 2 * BEAT steps it is arch 2, at BEAT steps arch 1. At 0 there is none, for that is
            // the jump itself.
            if (--toJump > 0 && toJump % BEAT == 0 && toJump <= ARCHES * BEAT) PassArch(toJump / BEAT);
        }
        co_await NextFrame();
    }
    m_ramp->ShowSmoke(false);
    // The onlooker's own slide may have run a little apart from the player's, so he is put where
    // the jump really took place. Past PROGRESS_MAX he has fallen and is left as he is.
    if (!MeasuresHere() && progress <= PROGRESS_MAX) m_ramp->ShowSlide(Slide::At(progress));
}

// A tone higher each time, so that one hears when the jump is due.
void FirstPenguinController::PassArch(int32_t left) {
    // The first arch passed has left equal to ARCHES and gives note 0; the following ones give 2,
    // 4 and so on.
    PlayNote(SeType::PENGUIN_DRUM, 2 * (ARCHES - left));
    m_ramp->PassArch(left);
}

void FirstPenguinController::OverrideRecord(int32_t playerIndex, float progress_) {
    if (IsAtTheEdge(progress_)) m_resultDialog->OverrideRecord(0);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine FirstPenguinController::ReconnectingViewCutin() {
    // The opening that would bring the ramp forward and fade its balloon is skipped on a return,
    // so both are done at once.
    m_ramp->SetInFront(true);
    m_ramp->FadeHelp(0.0f, 0.0f);
    return ReturnToCutin(SoundManager::BgmType::PENGUIN);
}

Routine FirstPenguinController::ReconnectingPlayProduction() {
    m_ramp->SetInFront(true);
    m_ramp->FadeHelp(0.0f, 0.0f);
    // Lets Play3D set him on the slope at once instead of dropping him in.
    isReconnectedPlay = true;
    return ReturnToPlay(SoundManager::BgmType::PENGUIN);
}

Routine FirstPenguinController::ReconnectingViewProduction() {
    m_ramp->SetInFront(true);
    m_ramp->FadeHelp(0.0f, 0.0f);
    return ReturnToPlay(SoundManager::BgmType::PENGUIN);
}

std::optional<Vec2> FirstPenguinController::Finger(float at) {
    const auto* game = GetSceneController<FirstPenguinController>();
    // Gives no finger outside the slide, nor before he has moved. After that it answers from the
    // moment the progress reaches at.
    if (!game || game->m_state() != State::START_GAME || game->m_slidden <= 0.0f || game->progress < at)
        return {};
    return Vec2{375.0f, 500.0f};
}

}  // namespace game::firstpenguin

namespace game {

extern constinit const MiniGame FirstPenguinGame{
    {"FirstPenguin", MakeMiniGame<firstpenguin::FirstPenguinController>}, {}, [] {
        return firstpenguin::FirstPenguinController::Finger(0.9f);
    }};

}  // namespace game
