// The scene, the opening of a turn and the play. What the bear does then is in Endings.cpp.
#include "game/minigame/games/VezuHige/VezuHige.h"

#include <utility>

#include "engine/draw/Camera.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"

namespace game::vezuhige {
namespace {

constexpr SoundManager::BgmType BGM = SoundManager::BgmType::PPAP;
constexpr int32_t PLAY_TIME = 7;
// Seconds for which SwordAnim leaves the barrel transparent, so that the player can judge how deep
// the bear sits.
constexpr float SEE_THROUGH_TIME = 1.8f;

// The player as a pirate.
constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {-30, -120},
    .angle = 1.5f,
    .layers = {{.picture = "km_cutin_pirate_01", .pivot = Pivot::BOTTOM},
               {.picture = CutinFacts::FACE, .at = {48.7f, 203.3f}, .angles = {6, -6, 5}, .scale = 1.05f},
               {.picture = "km_cutin_pirate_02", .at = {27.5f, 222}}},
    .balloon = {.words = "俺が誰だか\nおわかり?", .wordsSize = 46}};
constexpr MonitorFacts MONITOR{
    .atlas = ATLAS,
    .pictures = {"op_kumahige_01", "op_kumahige_02", "op_kumahige_03", "op_kumahige_04", "op_kumahige_05"},
    .text = "vudに刺さるギリギリまで\nドラックで剣をブッ刺せ！",
    .operation = ConstantsType::GameOperationType::DRAG,
    .fingerPos = {-68, -25},
    .fingerAngle = -90.0f,
    .fingerScale = {0.4f, 0.4f, 1},
    // The sword goes with the hand that has it by the hilt.
    .changes = {{0.0f, 0, 0.2f},
                {0.34f, 1, 0.16f},
                {0.41f, 2, 0.16f},
                {0.485f, 3, 0.16f},
                {0.58f, 4, 0.16f},
                {148.0f / 158.0f, 0, 0.2f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void VezuHigeController::SetStateInit() {
    isTimeoutWithExp = false;  // who holds the sword until the end keeps what he has dared
    // The setup is kept as a callback and also run at once. It needs the beach from InitObj and
    // the player's shared values, since ThrustOf reads both.
    _initStartGameWait = Bind(this, [this] {
        m_thrust = ThrustOf(playNumIdx());
        m_beach->SetTurn(m_thrust);
    });
    _initStartGameWait();
}

void VezuHigeController::InitObj() {
    mainCamera->transform().SetLocalPosition({});
    // The beach is created and built first, because the balloon hangs on its front panel and the
    // grip takes hold of its sword.
    m_beach = Util::CreateObject<Beach>(&gameObject(), "Beach");
    const auto bear = LoadResPrefab("VezuHige/Prefabs/", "prefab_kumahige", "19_ch_zovuve_pirates");
    m_beach->Build(*panelMain, bear.get());
    Pictures pictures{ATLAS};
    m_balloon = Balloon::Create(m_beach->panelZadedFront->gameObject(), pictures);
    // The bear's face follows the balloon: it changes when the talk starts and goes back when it
    // falls silent, so routines that show words need not set it.
    m_balloon->talk->onTalk = Bind(this, [this] { m_beach->SetZaded(Beach::ZadedState::TALK); });
    m_balloon->talk->onSilent = Bind(this, [this] { m_beach->SetZaded(Beach::ZadedState::DEF); });
    m_grip = Grip(m_beach->sword->gameObject(), *mainCamera);
}

void VezuHigeController::InitUI() {
    timeoutBomb->SetDepth(80);
    FinishUI(CUTIN, MONITOR);
    // The bounds fall from 1 to 0. A progress of 0.95, for instance, lies between the second and
    // the third.
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD_UPPER);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::CENTI_METER_F1);
}

void VezuHigeController::ResetParam() {
    // The glide must end before the camera is put back below, or its next step would move the
    // camera away again.
    m_look.Stop();
    mainCamera->SetOrthographic(1.0f);
    mainCamera->transform().SetLocalPosition({});
    smokeGenerate.Stop();
    _playSeZodado.Stop();
    SoundManager::instance().StopSe();
    m_balloon->Reset();
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void VezuHigeController::SetShareData() {
    constexpr int32_t HANGINGS = 9;
    // Values that decide the game are drawn from GameRandom, one set for each player. Chance is
    // used for mere looks, such as the barrel's first stop in SwordAnim.
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t hanging = dice.Int(0, HANGINGS);
        const float sword = dice.Float(Thrust::SWORD_SIZE_VALUE_MIN, Thrust::SWORD_SIZE_VALUE_MAX);
        const float barrel = dice.Float(Thrust::BARREL_SIZE_VALUE_MIN, Thrust::BARREL_SIZE_VALUE_MAX);
        // The places in this list are fixed by the readers: ThrustOf takes 1, 2 and 3 as sword,
        // barrel and raise, and GetShareData takes 4. The raise is the step divided by HANGINGS -
        // 1, so step 4 gives 0.5 and thereby a hanging of 30.
        SharePlayerValues({IntToFloat(hanging), sword, barrel,
                           static_cast<float>(hanging) / static_cast<float>(HANGINGS - 1),
                           DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void VezuHigeController::GetShareData() {
    disconnectProg = PlayerValues(4, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

// The player is given by index because this serves more than the turn at hand: OverrideRecord
// judges a record by the sword and barrel that its own player drew.
Thrust VezuHigeController::ThrustOf(int32_t playerIndex) const {
    return m_beach->ThrustOf(
        {.sword = PlayerValue(playerIndex, 1, Thrust::SWORD_SIZE_VALUE_MIN, Thrust::SWORD_SIZE_VALUE_MAX),
         .barrel = PlayerValue(playerIndex, 2, Thrust::BARREL_SIZE_VALUE_MIN, Thrust::BARREL_SIZE_VALUE_MAX),
         .raise = PlayerValue(playerIndex, 3, Thrust::BARREL_POS_VALUE_MIN, Thrust::BARREL_POS_VALUE_MAX)});
}

// ---------------------------------------------------------------------------------------------------------
// The opening of a turn

Routine VezuHigeController::StartSetAnime() {
    co_await OpenTurn(BGM);
    if (isFirstPlay()) {
        co_await Threaten();
    } else {
        co_await Seconds(0.3f);
    }
    co_await ShowPlayerCutin(true);
    co_await Seconds(0.15f);
    co_await SwordAnim();
    // The play starts only now, with the sword at START_Y, the height from which Drag measures.
    ChangeState(State::START_GAME);
}

Routine VezuHigeController::Threaten() {
    co_await Seconds(0.2f);
    // These words come before SwordAnim pulls the barrel up, so the balloon is placed from the
    // base position and not from BarrelRaised, as it is in the endings.
    m_balloon->PlaceAbove(Beach::BARREL_BASE_POS + Vec3(0, m_thrust.BearY()));
    m_balloon->SetFukidashiSize(8);
    co_await m_balloon->ShowFukidashi("財宝の隠し場所は\n教えんぞ!!", 1.4f);
    m_balloon->PlaceAbove(Beach::BARREL_BASE_POS + Vec3(0, m_thrust.BearY()));  // a new, larger one
    m_balloon->SetFukidashiSize(9);
    co_await m_balloon->ShowFukidashi("でも、その剣を\nギリギリまで\n刺されたら\nしゃべっちゃうかも", 2.05f);
    co_await m_balloon->Hide();
    co_await Seconds(0.1f);
}

// The barrel is pulled up, the sword comes spinning, and for a moment one sees how deep the bear sits.
Routine VezuHigeController::SwordAnim() {
    const Ref<GameObject> barrel = m_beach->barrelContainer, sword = &m_beach->sword->gameObject();
    const Vec3 raised = m_beach->BarrelRaised();
    // The barrel first stops about 60 to 100 units below its final place and is pulled up the rest
    // only after the look inside. The player therefore sees how deep the bear sits, but not yet at
    // the height of the play.
    const Vec3 drop(0, Chance().Float(60.0f, 100.0f));
    Sound(SeType::ZUJULI_PULL);
    m_beach->TurnRopes(Beach::ROPE_TIGHT, 0.35f, &MyTween::EaseSineInOut);
    co_await Seconds(0.45f);
    // Between 0.48 for a hanging of 0 and 0.58 for the highest; a hanging of 30 takes 0.53. Ropes
    // and barrel share the time and the easing, so the barrel seems to hang on them all the way.
    const float time = m_thrust.hanging / Thrust::HIGHEST_HANGING * 0.1f + 0.48f;
    m_beach->TurnRopes(Beach::ROPE_RAISED_ANGLE, time, &MyTween::EaseQuadInOut);
    co_await MyTween::Add(barrel.get(), time)
        ->Move(raised - drop, &MyTween::EaseQuadInOut)
        ->waitForTweenFinish;
    SoundManager::instance().StopSe();
    co_await Seconds(0.2f);

    co_await MyTween::Add(sword.get(), 0.45f)
        ->Move({0, Thrust::START_Y}, &MyTween::EaseQuadOut)
        ->waitForTweenFinish;
    Sound(SeType::KUMAHIGE_KNIFE, 1.0f, 0.28f);
    co_await MyTween::Add(sword.get(), 0.9f)
        ->Rotate(Beach::SWORD_UPRIGHT, &MyTween::EaseCubicInOut)
        ->waitForTweenFinish;
    co_await Seconds(0.1f);

    ShowWatching(false);
    co_await m_beach->FadeBarrel(0.0f)->waitForTweenFinish;
    co_await Seconds(SEE_THROUGH_TIME);
    co_await m_beach->FadeBarrel(1.0f)->waitForTweenFinish;
    ShowWatching(true);
    Sound(SeType::ZUJULI_PULL, 1.0f, 0.25f);
    co_await MyTween::Add(barrel.get(), 0.4f, 0.25f)
        ->Move(raised, &MyTween::EaseSineInOut)
        ->waitForTweenFinish;
    SoundManager::instance().StopSe();
    co_await Seconds(0.05f);
    co_await Glint();
}

Routine VezuHigeController::Glint() {
    GameObject& kirari = *m_beach->kirari;
    // START_Y is the sword's middle, so half its length leads to the point, and the glint sits 30
    // below that. A sword of 400 would have it at -370 + 200 - 30 = -200.
    kirari.transform().SetLocalPosition({15, Thrust::START_Y + m_thrust.sword.y * 0.5f - 30});
    // Put back to zero, because the tween below turns the picture to -360 and a later glint has to
    // start from the same angle to make the full round again.
    m_beach->kirariPicture->transform().SetLocalAngles({});
    MyTween::Add(&kirari, 0.3f, 0.25f)->Scale(Scale(1.5f), &MyTween::EaseQuadOut);
    MyTween::Add(&m_beach->kirariPicture->gameObject(), 0.6f, 0.25f)
        ->Rotate({0, 0, -360}, &MyTween::EaseLiner);
    Sound(SeType::GIRI2_KIRAN, 1.0f, 0.1f);
    co_await Seconds(0.55f);
    MyTween::Add(m_beach->kirari.get(), 0.3f)->Scale({}, &MyTween::EaseQuadIn);
    co_await Seconds(0.3f);
}

// ---------------------------------------------------------------------------------------------------------
// The play

Routine VezuHigeController::StartGame() {
    m_grip.Reset();
    _isEnabledRelease = false;
    // The start is usually not 0, since progress is measured from the bear downwards. With a maxY
    // of 130 and a length of 600 it is 1 - 500 / 600, about 0.17.
    progress = m_thrust.MinPosProgress();
    m_beach->ShowArrow(isOperable());
    GiveTime(PLAY_TIME, Bind(this, [this] {
                 m_beach->ShowArrow(false);
                 _playSeZodado.Stop();  // somebody was lost with the sword in his hand
             }));
    co_await AwaitPlayer([this] { return m_grip.Await(); });

    // Reached only after the player's grip has been awaited, so the arrow shown above stays until
    // somebody takes the sword.
    isOperated = true;
    m_beach->ShowArrow(false);
    m_beach->SetZaded(Beach::ZadedState::ZODADO);
    _playSeZodado = StartRoutine(PlaySe(SeType::FLYMOON_SWIMMING, 0, 1.35f));
    const PullPace pace{.lowest = m_thrust.MinPosProgress()};
    bool hasArrow = false;
    while (!RelayPlay(pace, HasEnded(), Drag())) {
        // The sword is drawn from progress and not from the finger. HeightOf limits it to the
        // range from the start to the bear, so the picture stops at him even when the value goes
        // past 1.
        m_beach->SetSword(m_thrust.HeightOf(progress));
        m_beach->SetFear(progress);
        // Who has only touched it sees again what to do.
        const bool isIdle = isOperable() && !m_grip.IsHeld() && !_isEnabledRelease;
        // exchange hands back the former state, so ShowArrow is called only when the idle state
        // changes and not in each frame.
        if (std::exchange(hasArrow, isIdle) != isIdle) m_beach->ShowArrow(isIdle);
        co_await NextFrame();
    }
    m_beach->ShowArrow(false);
    GradePlay(ZERO_RECORD_THRESHOLD);
    // The loop ends before it draws its last value, so the sword is set once more, after
    // GradePlay, to the progress that counts.
    m_beach->SetSword(m_thrust.HeightOf(progress));
    ChangeState(State::EVALUATION_ANIME);
}

float VezuHigeController::Drag() {
    constexpr float BEYOND = 50.0f;  // so far past the bear
    m_grip.Step(isOperable());
    const float y = Thrust::START_Y + m_grip.Moved(m_beach->panelObj->gameObject()).y;
    // The way beyond maxY has to stay open, or progress could never pass 1 and the bear could not
    // be touched. With a length of 600 the most is 1 + 50 / 600, about 1.08.
    return m_thrust.CalcProgress(std::clamp(y, Thrust::START_Y, m_thrust.maxY + BEYOND));
}

// A sword that has hardly moved can be taken again. What he has dared when the time is over counts, too.
bool VezuHigeController::HasEnded() {
    const float value = Drag();
    // Once set it stays for the whole turn, even if the sword is drawn back down; StartGame clears
    // it. From a start of 0.17 it takes a progress of 0.19.
    _isEnabledRelease = _isEnabledRelease || value >= m_thrust.MinPosProgress() + PLAY_THRETHOLD;
    // Going past PROGRESS_MAX ends the play even while the sword is still held, whereas letting go
    // counts only after the distance above has been reached.
    return (_isEnabledRelease && !m_grip.IsHeld()) || value > PROGRESS_MAX || (isBombStart && isBombEnd);
}

void VezuHigeController::OnStep() {
    // The puffs are stepped here and not in SmokeGenerate, so those already made go on after that
    // routine has been stopped.
    for (const Ref<FlyMoonSmoke>& puff : _smoke)
        if (puff) puff->SmokeExec(false);
}

// Who never moved his sword gets a point for being there.
void VezuHigeController::OverrideRecord(int32_t playerIndex, float progress_) {
    // A progress outside the range is no case of an unmoved sword, so its record is left as it is.
    if (progress_ < PROGRESS_MIN || progress_ > PROGRESS_MAX) return;
    // Compared as a height, because the progress at the start differs with each player's sword and
    // barrel. The 0.1 allows for rounding on the way to progress and back.
    if (ThrustOf(playerIndex).HeightOf(progress_) - Thrust::START_Y < 0.1f) m_resultDialog->OverridePoint(1);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine VezuHigeController::ReconnectingViewCutin() {
    // Takes up the turn where StartSetAnime has shown the cutin, with the same pause and the same
    // SwordAnim, but without changing the state here.
    co_await ReturnToCutin(BGM);
    co_await Seconds(0.15f);
    co_await SwordAnim();
}

Routine VezuHigeController::ReconnectingPlayProduction() {
    // SwordAnim is not played on this way back, so SetRaised is called in its place.
    m_beach->SetRaised();
    co_await ReturnToPlay(BGM);
}

Routine VezuHigeController::ReconnectingViewResult() {
    m_beach->SetRaised();
    // Without play data the progress is 0, which HeightOf lifts to the lowest reachable value, so
    // the sword then stands at its start.
    progress = ContainPlayData() ? ActivePlayerPlayData().m_progress : 0.0f;
    m_eval = CalcEvaluation(progress);
    m_beach->SetSword(m_thrust.HeightOf(progress));
    // The ending is not played again; only what it leaves behind is put in place, by the
    // evaluation just worked out.
    if (m_eval == Evaluation::OVER) m_beach->SetFallen();
    if (m_eval == Evaluation::COOL) m_beach->ShowTreasure(true);
    co_await FadeOutForReconnecting();
}

std::optional<Vec2> VezuHigeController::Finger(float until) {
    const auto* game = GetSceneController<VezuHigeController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable()) return {};
    // Down on the sword, then a little higher in each step, and off once it is there.
    constexpr Vec2 MIDDLE{375.0f, 667.0f};
    constexpr float GRAB = -60.0f, STEP = 6.0f;
    // Heights in the scene count from its middle, so MIDDLE is added. The finger first goes to 375
    // and 667 - 370 - 60 = 237, which is 60 below the sword's middle.
    const Vec2 grab = MIDDLE + Vec2{0.0f, Thrust::START_Y + GRAB};
    if (!game->m_grip.HasHeld()) return grab;
    if (game->progress >= until) return {};
    // The same formula as in HeightOf, but without its limits.
    const float target = game->m_thrust.maxY - (1.0f - until) * game->m_thrust.length;
    const float now = game->m_thrust.maxY - (1.0f - game->progress) * game->m_thrust.length;
    // At most 6 units above the present height, and no further than the target: at 100 with a
    // target of 104 it asks for 104.01. The extra 0.01 carries progress up to the wanted value, so
    // that the check above lets go.
    return MIDDLE + Vec2{0.0f, std::min(now + STEP, target + 0.01f) + GRAB};
}

}  // namespace game::vezuhige

namespace game {

// 0.94 lies between THRESHOLD_GOOD and THRESHOLD_COOL, so this finger lets go clearly short of the
// bear.
extern constinit const MiniGame VezuHigeGame{{"VezuHige", MakeMiniGame<vezuhige::VezuHigeController>},
                                             {},
                                             [] { return vezuhige::VezuHigeController::Finger(0.94f); }};

}  // namespace game
