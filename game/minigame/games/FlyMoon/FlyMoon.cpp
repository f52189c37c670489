// The scene, the set-up of a turn and the play. What follows a play is in Endings.cpp.
#include "game/minigame/games/FlyMoon/FlyMoon.h"

#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"

namespace game::flymoon {
namespace {

// The channels are parts of 255: 14, 14 and 98, so 14 / 255 gives 0.0549.
constexpr Color SPACE{0.05490196f, 0.05490196f, 0.3843138f};
// Used twice in BuildImpact, for the camera's mask and for the objects below "Particle". Both must
// name the same layer, or the camera does not see the smoke.
constexpr int32_t EFFECT_LAYER = 4;
// Milliseconds, as CalProgress divides the watch's milliseconds by them. They match the span that
// SetShareData draws from, so change both together.
constexpr float SHORTEST_TARGET = 5000.0f, LONGEST_TARGET = 6000.0f;
constexpr float LATER_SCALE_RATE = 0.6f;  // from the second turn on the demonstration starts so large

// In each row the mouth stops before the words go: talking is shorter than standing, and the
// callers time the two separately.
struct Sentence {
    std::string_view text;
    Vec3 pos;
    float talking, standing;  // seconds that his mouth moves, and that the words stay
};
// Rows are picked by index: Explain speaks 0 and 1 in the first play, ShowBalloonSizeAnim speaks 2
// in every demonstration. A row put in between would shift the words.
constexpr Sentence fukidashiLabel_Sentence[] = {
    {"月に行くためには\n風船をパンパンに\n膨らませる必要が\nあります。", {-160, 85}, 1.82f, 2.2f},
    {"破裂ギリギリの\n大きさを覚えて\nください。", {-125, 66}, 1.52f, 2.0f},
    {"パイロットは搭乗を\nお願いします。", {-160, 45}, 1.35f, 1.9f},
};

constexpr std::string_view ATLAS = "AtlasFlyMoon";

// The player's face in an astronaut's helmet. Of the suit, only one half is drawn.
constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {20, -120},
    .angle = 1.5f,
    .layers = {{.picture = "cutin_astronaut_02", .at = {0, 300}, .pivot = Pivot::LEFT},
               {.picture = "cutin_astronaut_02", .at = {1, 300}, .pivot = Pivot::LEFT, .angles = {0, 180, 0}},
               {.picture = CutinFacts::FACE, .at = {0, 300}, .scale = 1.07f},
               {.picture = "cutin_astronaut_01", .pivot = Pivot::BOTTOM_LEFT},
               {.picture = "cutin_astronaut_01",
                .at = {0.25f, 0},
                .pivot = Pivot::BOTTOM_LEFT,
                .angles = {0, 180, 0}},
               {.picture = "cutin_highlight_01", .at = {67, 347}},
               {.picture = "cutin_machine_01", .pivot = Pivot::BOTTOM},
               {.picture = "cutin_flag_01", .at = {220, 276}}},
    .balloon = {.words = "人類にとって\n大きい一歩を\n踏んできます!", .wordsSize = 36}};
constexpr MonitorFacts MONITOR{
    .atlas = ATLAS,
    .pictures = {"op_flyme_01", "op_flyme_02", "op_flyme_03"},
    .text = "目標の大きさギリギリまで\nボタンを押せ！",
    .operation = ConstantsType::GameOperationType::PRESS,
    .fingerPos = {28, -179},
    .changes = {{0.0f, 0, 0.15f}, {30.0f / 166.0f, 1, 0.15f}, {130.0f / 166.0f, 2, 0.15f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void FlyMoonController::SetStateInit() {
    // Kept as a callable so that the same set-up can run again later. It reads
    // startBalloonScaleRate when it runs, not when it is bound, so ResetScene has to set that
    // first, as it does below.
    _initStartGameWait = Bind(this, [this] {
        m_balloon->SetBalloonSize(BalloonSize(), isFirstPlay());
        m_balloon->SetBalloonScale(startBalloonScaleRate);
    });
    ResetScene();
    _initStartGameWait();
}

// The world is built first, because the hit box, the grip, the balloon's depth and the parents of
// the later objects are all taken from it.
void FlyMoonController::InitObj() {
    mainCamera->SetClear(Camera::Clear::COLOR, SPACE);
    Pictures pictures{ATLAS};
    m_world = Util::CreateObject<World>(&gameObject(), "World");
    m_world->Build(*panelMain, pictures);
    m_world->button->gameObject().AddComponent<HitBox>()->SetSize(
        {static_cast<float>(m_world->button->width()), static_cast<float>(m_world->button->height()), 0});
    m_grip = Grip(m_world->button->gameObject(), *mainCamera);

    GameObject& obj = m_world->panelObj->gameObject();
    // One step below the table's own depth, which lets the balloon put things behind the table.
    const Order behindTable = m_world->table->GetDepth() - 1;
    m_balloon = Balloon::Create(obj, pictures, m_world->panelObj->Depth() + 2, behindTable);
    // A child of the balloon's object, so the words move along with it.
    m_balloon->thisSizeTxt =
        pictures.Text(m_balloon->gameObject(), "thisSise_txt", 62, 4.0f, "この大きさを\n覚えてね");
    stopThinkingTxt = pictures.Text(obj, "stopThinking_txt", 60, 4.0f, "");
    stopThinkingTxt->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_mechanic = Mechanic::Create(obj, pictures);
    arrowObj = Util::CreateGameObject(&obj, "arrow");
    // The arrow is one half picture and its mirror image. The left half ends at x = 0 and the
    // mirrored one starts at -0.5, so they overlap by half a unit and no gap shows in the middle.
    CommonSprite* arrow = pictures.Add(*arrowObj, "arrow01", "arrows_01", {}, Pivot::RIGHT);
    pictures.Mirror(*arrow, "arrow02", {-0.5f, 0});
    BuildImpact();
}

// Outside the panels, one unit a pixel, seen by a camera of its own.
void FlyMoonController::BuildImpact() {
    GameObject* particle = Util::CreateGameObject(&gameObject(), "Particle");
    cameraParticle =
        UtilZuzubell::CreateCamera(particle, 6, "Camera", UtilZuzubell::CreateCameraMask(EFFECT_LAYER));
    cameraParticle->SetOrthographic(CalOrthographicSize());
    auto smoke = LoadResPrefab("Slingshot/mg_9/Prefabs/", "prefab_slingshot", "hit_smoke_mg_9");
    // If the prefab can't be loaded, an empty object takes its place. ResetScene can then switch
    // effect_collision on and off without a null check.
    effect_collision = smoke ? smoke->Instantiate(particle) : Util::CreateGameObject(particle, "");
    effect_collision->SetName("effect_collision");
    effect_collision->SetActive(false);
    // Must come after the smoke is attached, since it also has to reach the children.
    SetLayerChildren(*particle, EFFECT_LAYER);
}

void FlyMoonController::InitUI() {
    timeoutBomb->SetDepth(0);
    FinishUI(CUTIN, MONITOR);
    // The bounds of the grades in falling order, from the best down to 0, which catches every low
    // play.
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD);
}

void FlyMoonController::ResetParam() { ResetScene(); }

// Brings everything back to the start of a turn, both for SetStateInit and for ResetParam. The
// running routines are stopped before anything is put back, or they would go on moving the camera
// and the figures afterwards.
void FlyMoonController::ResetScene() {
    const Vec3 bottom = screenPos(ScrPos::Bottom);
    m_world->SetInitPos(bottom);
    // Counted from the lower edge of the screen, so he keeps his distance from it whatever the
    // screen's height.
    m_mechanic->SetInitPos(World::CAMERA_INIT_POS + bottom + Vec3(-170, 180));
    for (RoutineHandle* one : {&cameraAnimation, &astrAni, &astrRotate, &asteroidCollision, &_playSeFlag})
        one->Stop();
    isCameraTracking = false;
    balloonWatch.Reset();
    mainCamera->SetOrthographic(1.0f);
    mainCamera->transform().SetLocalAngles({});
    mainCamera->transform().SetLocalPosition(World::CAMERA_INIT_POS);
    effect_collision->SetActive(false);

    m_mechanic->Reset();
    m_balloon->Reset();
    m_balloon->SetFace(PlayerHead());
    // Set before SetBalloonScale reads it here and before _initStartGameWait reads it again in
    // SetStateInit.
    startBalloonScaleRate = isFirstPlay() ? Balloon::BALLOON_MIN_SCALE_RATE : LATER_SCALE_RATE;
    m_balloon->SetBalloonScale(startBalloonScaleRate);
    m_world->Reset();
    m_world->ShowMoon(false);
    m_world->ShowSpace(false);
    // The tween goes before the object is hidden; otherwise it could carry on from its old place
    // when the object is next shown. The same holds for the arrow below.
    Util::ClearMyTween(&m_world->zaded->gameObject());
    m_world->zaded->gameObject().SetActive(false);
    SetButton(false);
    Util::ClearMyTween(arrowObj.get());
    arrowObj->SetActive(false);
    stopThinkingTxt->SetAlpha(0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void FlyMoonController::SetShareData() {
    // One set of values is drawn for each player. Their order is fixed, because they are read back
    // by index: 0 in TargetTime, 1 in BalloonSize, 2 in GetShareData.
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        // Five seconds and a fraction, in milliseconds: a draw of 0.25 gives (0.25 + 5) * 1000 =
        // 5250.
        const float time = (dice.Float() + 5.0f) * 1000.0f;
        const float size = dice.Float(Balloon::BALLOON_SIZE_VALUE_MIN, Balloon::BALLOON_SIZE_VALUE_MAX);
        SharePlayerValues(
            {time, size, DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void FlyMoonController::GetShareData() {
    disconnectProg = PlayerValues(2, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

// The demonstration and the play both divide by this value, so the balloon grows at the pace the
// player has just been shown.
float FlyMoonController::TargetTime() const { return ActivePlayerValue(0, SHORTEST_TARGET, LONGEST_TARGET); }
float FlyMoonController::BalloonSize() const {
    return ActivePlayerValue(1, Balloon::BALLOON_SIZE_VALUE_MIN, Balloon::BALLOON_SIZE_VALUE_MAX);
}

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine FlyMoonController::StartSetAnime() {
    // The long explanation belongs to the first play only; later turns wait a moment instead. The
    // state changes last, once the pilot is aboard.
    co_await OpenTurn(SoundManager::BgmType::SETTAI);
    if (isFirstPlay()) {
        co_await Explain();
    } else {
        co_await Seconds(0.25f);
    }
    co_await ShowPlayerCutin(true);
    co_await Seconds(0.05f);
    co_await Demonstrate();
    ChangeState(State::START_GAME);
}

Routine FlyMoonController::Explain() {
    co_await Seconds(0.4f);
    m_mechanic->Blink(0.2f);
    for (int i = 0; i < 2; ++i) {
        const Sentence& sentence = fukidashiLabel_Sentence[i];
        m_mechanic->Talk(0.3f);
        // The mouth is stopped by a timer, because the routine itself waits below until the words
        // are gone, which is later.
        ExecDelay(sentence.talking, Bind(this, [this] { m_mechanic->StopMechanicMouth(); }));
        co_await m_mechanic->ShowFukidashi(std::string(sentence.text), sentence.standing, sentence.pos, 0.0f,
                                           i == 1);
    }
    co_await Seconds(0.15f);
}

// Kept apart from StartSetAnime because ReconnectingViewCutin plays it again without the
// explanation.
Routine FlyMoonController::Demonstrate() {
    co_await Seconds(0.1f);
    co_await MemorizeBalloonAnim();
    co_await Seconds(0.1f);
    co_await ShowBalloonSizeAnim();
    co_await m_balloon->EmbarkAnim(0.2f, 0.3f, true);
}

// Pumped up until it bursts, just when the player's own will. Later turns start with a larger one.
Routine FlyMoonController::MemorizeBalloonAnim() {
    const float start = isFirstPlay() ? 0.0f : LATER_SCALE_RATE;
    m_mechanic->Push(true);
    m_mechanic->StopMechanicMouth();
    // Explain leaves the eyes blinking, so they are stopped here.
    m_mechanic->StopMechanicEyes();
    SetButton(true);
    Sound(SeType::FLYMOON_BALLOON);
    Sound(SeType::FLYMOON_BUTTON, 1.2f);
    m_balloon->ShowBalloon(true);
    ShowWatching(false);  // it would lie on the balloon
    balloonWatch.Restart();
    constexpr float RISE_TIME = 0.85f;
    float risen = 0.0f;  // seconds since it tugs at the pump
    // The ratio runs from 0 to 1 over the part still to be pumped. Starting at 0.6, it reaches 1
    // when CalProgress is 0.4; with a target of 5000 ms that is after 2000 ms. The scale is then
    // 0.6 + 1 * 0.4 = 1. Dividing by the remainder keeps the growth as fast as in a full run.
    for (float ratio = 0.0f; ratio <= 1.0f; ratio = CalProgress() / (1.0f - start)) {
        if (isFirstPlay()) {
            m_balloon->SetBalloonScale01(ratio);
        } else {
            m_balloon->SetBalloonScale(start + ratio * (1.0f - start));
        }
        // A risen of 0 means that the rise has not begun. The time is added only after this test,
        // so the tweens are started once and not in each frame.
        if (ratio > 0.95f && risen == 0.0f) {
            constexpr Vec3 RISE(0, 35);
            MyTween::Add(&m_balloon->gameObject(), RISE_TIME)
                ->Move(m_balloon->transform().LocalPosition() + RISE, &MyTween::EaseSineOut);
            // The mouth moves down by as much as the balloon moves up, so it stays at the pump
            // while the balloon pulls away.
            MyTween::Add(m_balloon->balloonMouthObj.get(), RISE_TIME)->Move(-RISE, &MyTween::EaseSineOut);
        }
        if (ratio > 0.95f) risen += Time::Delta();
        co_await NextFrame();
    }
    m_balloon->CommonBalloonAnim();
    // Waits for the rest of the rise. If 0.25 s of it passed inside the loop, 0.6 s are left.
    co_await Seconds(RISE_TIME - risen);
}

Routine FlyMoonController::ShowBalloonSizeAnim() {
    m_balloon->thisSizeTxt->SetAlpha(isActivePlayer() ? 1.0f : 0.0f);
    // The border flashes twice for 0.3 s with gaps of 0.3 s, then stands for 1.95 s. Only the
    // short times are followed by a gap.
    for (float time : {0.3f, 0.3f, 1.95f}) {
        m_balloon->ShowBorder(true);
        Sound(SeType::MINUT_WATCH);
        co_await Seconds(time);
        m_balloon->ShowBorder(false);
        if (time < 1.0f) co_await Seconds(0.3f);
    }
    m_balloon->thisSizeTxt->SetAlpha(0.0f);
    co_await Seconds(0.3f);

    m_mechanic->Push(false);
    SetButton(false);
    m_mechanic->Talk(0.3f);
    m_mechanic->Blink(0.2f);
    ShowWatching(false);
    const Sentence& sentence = fukidashiLabel_Sentence[2];
    // The words run as a routine of their own, so that the mouth can be stopped while they still
    // stand. Awaiting the handle afterwards keeps him from leaving before they are gone.
    RoutineHandle words = StartRoutine(
        m_mechanic->ShowFukidashi(std::string(sentence.text), sentence.standing, sentence.pos, 0.3f, true));
    co_await Seconds(sentence.talking);
    m_mechanic->StopMechanicMouth();
    co_await words;
    co_await Seconds(0.05f);
    m_mechanic->StopMechanicEyes();
    ShowWatching(true);
    co_await m_mechanic->Leave();
}

// Changes the picture only. Whether the button is held is read from m_grip.
void FlyMoonController::SetButton(bool pressed) {
    m_world->button->SetImage(pressed ? "button_on" : "button_off");
}

void FlyMoonController::ShowArrow() {
    // The arrow swings between 230 and 180 above the button. StartGame merely hides it; ResetScene
    // ends the tween.
    const Vec3 pos = m_world->button->transform().LocalPosition() + Vec3(0, 230);
    arrowObj->SetActive(true);
    arrowObj->transform().SetLocalPosition(pos);
    MyTween::Add(arrowObj.get(), 0.6f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move(pos - Vec3(0, 50), &MyTween::EaseSineOut);
}

// ---------------------------------------------------------------------------------------------------------
// The play

Routine FlyMoonController::StartGame() {
    // Forgets any earlier hold, so the wait below begins afresh.
    m_grip.Reset();
    if (isOperable()) ShowArrow();
    GiveTime(6, Bind(this, [this] {
                 SetButton(false);
                 arrowObj->SetActive(false);
             }));
    co_await AwaitPlayer([this] { return m_grip.Await(); });

    StopCountDown();
    // A device that doesn't measure the hold itself starts its balloon 0.3 s later.
    if (!MeasuresHere()) co_await Seconds(0.3f);
    SetButton(true);
    arrowObj->SetActive(false);
    ShowWatching(false);
    Sound(SeType::FLYMOON_BALLOON);
    Sound(SeType::FLYMOON_BUTTON, 1.2f);
    m_balloon->StartSwing();
    // The demonstration leaves the watch running, so it has to start anew for progress to count
    // from this press.
    balloonWatch.Restart();
    while (true) {
        const bool isHeld = m_grip.Step(isOperable());
        // Where the hold is measured, letting go or passing PROGRESS_MAX ends the play; elsewhere
        // FollowPlay decides. The test comes before progress is renewed, so letting go keeps the
        // value of the last frame drawn, which is the size the player saw.
        if (MeasuresHere() ? !isHeld || progress > PROGRESS_MAX : FollowPlay()) break;
        progress = CalProgress();
        m_balloon->SetBalloonScale01(progress);
        co_await NextFrame();
    }

    SetButton(false);
    balloonWatch.Stop();
    GradePlay();
    // Drawn once more, so that the balloon shows progress as it stands after GradePlay.
    m_balloon->SetBalloonScale01(progress);
    ChangeState(State::EVALUATION_ANIME);
}

float FlyMoonController::CalProgress() const {
    // The share of the target time that has passed: 4400 ms of 5500 ms give 0.8. It isn't capped,
    // so holding on takes it beyond 1.
    return static_cast<float>(balloonWatch.Milliseconds()) / TargetTime();
}

void FlyMoonController::OnStep() { m_balloon->StepPuffs(); }

void FlyMoonController::OnLateStep() {
    if (!isCameraTracking) return;
    // The balloon's place as seen from the camera, added to tmpCameraCenter. Only height and depth
    // are used; x stays 0, so the balloon's swaying doesn't pull the picture sideways.
    Vec3 pos = tmpCameraCenter +
               CalInverseTransformPoint(mainCamera->gameObject(), m_balloon->balloon->gameObject());
    mainCamera->transform().SetLocalPosition({0, pos.y, pos.z});
}

// ---------------------------------------------------------------------------------------------------------
// The result

// The last steps are metres. Who dared that much has reached the moon: nothing is left, and it counts as a
// perfect play.
void FlyMoonController::OverrideRecord(int32_t playerIndex, float progress_) {
    using ValueType = CommonMinigResultY::ValueType;
    // The upper bound matters as well: a play beyond PROGRESS_MAX also exceeds THRESHOLD_COOL, and
    // without the bound it would be given the record 0.
    const bool isNear = progress_ >= THRESHOLD_GOOD && progress_ <= PROGRESS_MAX;
    m_resultDialog->SetUnit(isNear ? ValueType::METER : ValueType::KIRO_METER);
    if (isNear && progress_ >= THRESHOLD_COOL) m_resultDialog->OverrideRecord(0);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine FlyMoonController::ReconnectingViewCutin() {
    // The demonstration is shown again from its start, since the player has to see the size before
    // playing.
    co_await ReturnToCutin(SoundManager::BgmType::SETTAI);
    co_await Demonstrate();
}

Routine FlyMoonController::ReconnectingPlayProduction() {
    m_mechanic->gameObject().SetActive(false);  // he has left before the play
    // Demonstrate, which otherwise brings the pilot aboard, isn't played here, so he boards now,
    // and faster than usual.
    co_await m_balloon->EmbarkAnim(0.0f, 0.1f, false);
    co_await ReturnToPlay(SoundManager::BgmType::SETTAI);
}

std::optional<Vec2> FlyMoonController::Finger(float until) {
    // Finger is static and looks the running scene up by itself. It gives no position when there
    // is no such scene, outside the play, when this player can't operate, or once progress has
    // reached the limit.
    const auto* game = GetSceneController<FlyMoonController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable() || game->progress >= until)
        return {};
    // With the lower edge at -667, y becomes 667 - 667 + 170 = 170. On a taller screen the edge
    // lies lower and the point moves down with it.
    return Vec2{375.0f, 667.0f + game->bottom().y + 170.0f};  // the button keeps to the lower edge
}

}  // namespace game::flymoon

namespace game {

// A const object at namespace scope is private to its source file unless declared extern. With
// constinit it is ready before any code runs, so the order of start-up doesn't matter. The finger
// is lifted at 0.93 of the target time, which is 4650 ms for a target of 5000 ms.
extern constinit const MiniGame FlyMoonGame{{"FlyMoon", MakeMiniGame<flymoon::FlyMoonController>}, {}, [] {
                                                return flymoon::FlyMoonController::Finger(0.93f);
                                            }};

}  // namespace game
