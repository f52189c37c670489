// The set-up of a turn and the play. The scene is built in Scene.cpp; what follows a play is in Endings.cpp.
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Chance.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/BiriBiriCharge/Rules.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

constexpr int32_t PLAY_TIME = 10;
constexpr float ARMS_ROT_MIN = -18.0f, ARMS_ROT_MAX = 22.0f;
constexpr float THUNDER_SCALE_MIN = 0.6f, THUNDER_SCALE_MAX = 3.2f;
constexpr float JET_RATE_MIN = 60.0f, JET_RATE_MAX = 400.0f;
constexpr int32_t SHOW_CAT_VOLT1 = 1000;
constexpr float DESIGN_WIDTH = UIRoot::DESIGN_WIDTH;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Shared values

void ZuzuCureController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    // Three values for each player, in this order: target, speed, substitute. They are read back
    // by position, as 0, 1 and 2, so a new value belongs at the end of the three.
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t target = biribiricharge::TargetVolt(dice.Int(TARGET_VOLT_MIN, TARGET_VOLT_MAX));
        const float speed = dice.Float(CHARGE_VOLT_SPEED_MIN, CHARGE_VOLT_SPEED_MAX);
        const float substitute = DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
        for (int32_t value : {target, FloatToInt(speed), FloatToInt(substitute)})
            m_initShareDataList->push_back(value);
    }
}

void ZuzuCureController::GetShareData() {
    disconnectProg = PlayerValues(2, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

// A whole number among fractions.
int32_t ZuzuCureController::TargetVolt(int32_t playerIndex) const {
    // The value comes back as a fraction, and times 100000 it is a whole number of volts again. It
    // is rounded because a float may lie a hair below that number, and cutting it off would lose a
    // volt.
    const float drawn = PlayerValue(playerIndex, 0, IntToFloat(TARGET_VOLT_MIN), IntToFloat(TARGET_VOLT_MAX));
    return biribiricharge::TargetVolt(RoundToInt(drawn * 100000.0f));
}

int32_t ZuzuCureController::CalVoltFromProg(float part) const { return VoltOf(part, TargetVolt()); }

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine ZuzuCureController::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::V3);
    // The landing is shown before the first play only; later turns make do with a short pause.
    if (isFirstPlay()) {
        co_await Appear();
    } else {
        co_await Seconds(0.3f);
    }
    co_await ShowPlayerCutin(true);
    co_await Seconds(0.2f);
    co_await CallTarget();
    SetRubMotion();
    ChangeState(State::START_GAME);
}

Routine ZuzuCureController::Appear() {
    co_await Seconds(0.1f);
    Sound(SeType::DIVING_PARACHUTE, 0.6f);
    ChangeZuzucureState(ZuzucureState::INTRODUCTION, 0.0f);
    MyTween::Add(zuzucure_body.get(), 0.4f)->Move({0, -600}, &MyTween::EaseSineInOut);
    co_await Seconds(0.4f);
    SetFigureSpeed(*zuzucure_body, 1.0f);
    // The tween and the wait below share this time, so the sparkle starts just as she has landed.
    constexpr float LANDING = 32.0f / 60.0f;
    MyTween::Add(zuzucure_body.get(), LANDING)
        ->Move(ZUZUCURE_SHOW_POS, &MyTween::EaseQuadInOut)
        ->Scale({1, 1, 1}, &MyTween::EaseQuadInOut);
    co_await Seconds(LANDING);
    effect_kirari->SetActive(true);
    // Runs beside this routine: it ends the sparkle 0.7 seconds into the boss' words, after the
    // 1.1 seconds of waiting before them.
    ExecDelay(1.8f, Bind(this, [this] { effect_kirari->SetActive(false); }));
    Sound(SeType::ZUZUCURE_MAGIC);
    co_await Seconds(1.1f);
    // Not awaited, so the 1.8 seconds below decide how long his words stay, and the balloon is
    // hidden from here.
    StartRoutine(BossSays("ぐぬぬ……\nおのれズズキュア", 0.0f));
    co_await Seconds(1.8f);
    m_bossBalloon->HideFukidashi(0.2f, &MyTween::EaseSineOut);
    co_await Seconds(0.3f);
}

Routine ZuzuCureController::CallTarget() {
    const std::string target = VoltText(TargetVolt());
    // The watching display makes room for her comment and returns after it; ShowPlay takes it away
    // again.
    ShowWatching(false);
    co_await m_caster->ShowZadedComment(
        "いいぞ、ズズキュア！\nサンダーエナジーを\n[D41A1A]" + target + "[-]までチャージよ！", 1.3f, 0.9f,
        {-14, 0});
    co_await m_caster->HideZadedComment();
    ShowWatching(true);
    co_await Seconds(0.2f);
}

void ZuzuCureController::SetRubMotion() {
    ChangeZuzucureState(ZuzucureState::RUB, 0.0f);
    zuzucure_arms->SetActive(true);
}

// ---------------------------------------------------------------------------------------------------------
// The play

Routine ZuzuCureController::StartGame() {
    m_grip.Reset();
    m_vainSteps = 0;
    timeoutSec = PLAY_TIME;
    ShowPlay();
    // The clock has been running since ShowPlay, so time before the first touch is lost to the
    // player. Without any touch, the timeout leads on into the loop.
    co_await AwaitPlayer([this] { return m_grip.Step(true) || isTimeout(); });

    // Progress is a share of the target, so the 30 volts for arrived are divided by it: 0.0003 at
    // a target of 100,000.
    PullPace pace{.sendEvery = 10, .arrived = 30.0f / static_cast<float>(TargetVolt()), .highest = 10.0f};
    while (true) {
        // The computer needs nearly all of its time, too.
        pace.substituteEase = 1.0f / std::max(1.0f, StepsLeft() - 20.0f);
        const bool isShown = RelayPlay(pace, isTimeout(), CalcProgress());
        // Time being up is not enough: the relayed play must have been shown to its end as well,
        // or a watcher would miss the last volts. A play that is picked up again after a reconnect
        // leaves at once.
        if (isReconnectedPlayProduction() || (isShown && isTimeout())) break;
        ShowCharge();
        co_await NextFrame();
    }

    EndPlay();
    // Worked out from the volts last shown rather than from the raw progress, and before
    // GradePlay, which grades what progress then holds. The label is written once more below
    // because progress may have changed here.
    if (MeasuresHere()) progress = FinalProgress(prevVolt, TargetVolt());
    GradePlay(PROGRESS_MAX);
    m_gauge->SetVoltLabel(CalVoltFromProg(progress));
    ChangeState(State::EVALUATION_ANIME);
}

float ZuzuCureController::StepsLeft() const {
    // Sixty steps a second: 600 at the start, and below zero once the time is over, which the
    // caller's max catches. With 600 left the substitute's ease is 1/580, and from 21 left it is
    // 1.
    return static_cast<float>(PLAY_TIME * 1000 - playWatch.Milliseconds()) * 0.06f;
}

void ZuzuCureController::ShowPlay() {
    ShowWatching(false);  // it would lie on her face
    if (isActivePlayer()) {
        ShowHints(true);
        m_telopBalloon->ShowAtOnce("下敷きをコスれ！！", 52);
    }
    m_gauge->Show(isReconnectedPlayProduction());
    const Vec3 shown = screenPos(ScrPos::Top) + Vec3(0, -460);
    timerObj->SetActive(true);
    // Starts one design width to the right of its place and slides in.
    timerObj->transform().SetLocalPosition(shown + Vec3(DESIGN_WIDTH, 0));
    MyTween::Add(timerObj.get(), 0.25f)->Move(shown, &MyTween::EaseSineOut);
    StartTimeoutWatch();
    playWatch.Restart();
}

// In pixels of a screen 750 wide, however wide it is.
float ZuzuCureController::FingerX() const {
    // The left edge lies at minus half the width, as x is counted from the middle. A finger in the
    // middle gives (0 + 0.5) * 750 = 375. Because of the clamp, moving beyond the sheet adds no
    // distance.
    const float width = -2.0f * screenPos(ScrPos::Left).x;
    const float x = (m_grip.Finger(panelMain->gameObject()).x / width + 0.5f) * DESIGN_WIDTH;
    return std::clamp(x, DRAG_RANGE_LEFT, DRAG_RANGE_RIGHT);
}

// A new stroke counts from where the last one ended.
float ZuzuCureController::CalcProgress() {
    // Other phones measure nothing; their progress comes from RelayPlay.
    if (!MeasuresHere()) return 0.0f;
    if (m_grip.Step(isOperable())) {
        const float x = FingerX();
        // A negative prevDragPosX means that nobody has touched the sheet yet, so the first touch
        // sets the starting place and adds nothing. Both directions count alike.
        if (prevDragPosX >= 0.0f) totalDragAmount += std::abs(x - prevDragPosX);
        prevDragPosX = x;
    }
    const float speed = ActivePlayerValue(1, CHARGE_VOLT_SPEED_MIN, CHARGE_VOLT_SPEED_MAX);
    // Speed is volts for a pixel: 1000 pixels at a speed of 20 make 0.2 of a target of 100,000.
    return totalDragAmount * speed / static_cast<float>(TargetVolt());
}

void ZuzuCureController::ShowCharge() {
    const int32_t volt = CalVoltFromProg(progress);
    const bool isRising = volt != prevVolt;
    if (isRising) m_gauge->SetVoltLabel(volt);
    prevVolt = volt;
    // Has to come before SetCharging, so that the first rise sets up the effects and switches them
    // on in the same step.
    if (isRising && !m_hasCharged) BeginCharge();
    if (m_hasCharged) SetCharging(isRising);
    if (isRising) {
        MoveArms();
        ThunderChargeAnim();
        // Nothing up to 0.4 of the target, then evenly up to 1; FrightenBoss squares it, so at 0.7
        // the part is 0.5 and the weight 0.25. His fear comes late and grows fast.
        FrightenBoss(std::clamp((progress - 0.4f) / 0.6f, 0.0f, 1.0f));
    }
    if (isActivePlayer()) ShowHints(isOperable() && (!m_grip.IsHeld() || RubsInVain(isRising)));
}

// Up and down, or beside the sheet: she is charged from left to right.
bool ZuzuCureController::RubsInVain(bool isRising) {
    constexpr float MOVES = 2.0f;  // pixels
    constexpr int32_t PATIENCE = 15;
    const Vec2 step = m_grip.LastStep();
    const float across = std::abs(step.x), along = std::abs(step.y);
    // Steps of two pixels or less leave the count alone, so a resting finger is not blamed. A step
    // of 3 across and 10 along counts as vain, as 3 is not above 5. The count stops at 15, and a
    // single good step clears it and the hint with it.
    if (across + along > MOVES)
        m_vainSteps = isRising && across > along * 0.5f ? 0 : std::min(m_vainSteps + 1, PATIENCE);
    return m_vainSteps == PATIENCE;
}

void ZuzuCureController::BeginCharge() {
    m_hasCharged = true;
    // Runs beside the play and watches prevVolt, which ShowCharge keeps up to date.
    showCat = StartRoutine(ShowCat());
    SetFigureSpeed(*zuzucure_body, 1.0f);
    zuzucure_sweat->SetActive(true);
    thunderContainer->SetActive(true);
    effect_thunder_pad->SetActive(true);
    effect_jet->SetActive(true);
    m_gauge->SetCharged(true);
    m_landscape->ChangeSky(true, false);
    PlaySeControll(SeType::ZUZUCURE_SPARK, SPARK_VOLUME);
    m_telopBalloon->HideFukidashi();
}

// She moves and sparks only while the voltage rises.
void ZuzuCureController::SetCharging(bool on) {
    // Called in every step of the charge, so without a change nothing is touched. The spark sound
    // is muted rather than stopped, and can come back at once.
    if (on == m_isCharging) return;
    m_isCharging = m_balls->active = on;
    effect_thunder_attack->SetActive(on);
    SetVolumeSeControll(SeType::ZUZUCURE_SPARK, on ? SPARK_VOLUME : 0.0f);
}

// On the player's own phone they follow his finger, elsewhere they swing.
void ZuzuCureController::MoveArms() {
    float angle = playerArmAngleZ;
    if (MeasuresHere()) {
        // Left edge 22 degrees, right edge -18, the middle 2.
        const float part = (FingerX() - DRAG_RANGE_LEFT) / (DRAG_RANGE_RIGHT - DRAG_RANGE_LEFT);
        angle = ARMS_ROT_MAX + part * (ARMS_ROT_MIN - ARMS_ROT_MAX);
    } else {
        // Beyond a limit the step turns round before it is added, which leads the angle back. As
        // this runs only while the voltage rises, the swing rests with it.
        if (angle < ARMS_ROT_MIN || angle > ARMS_ROT_MAX) m_armStep = -m_armStep;
        angle += m_armStep;
    }
    playerArmAngleZ = angle;
    for (int child = 0; child < zuzucure_arms->ChildCount(); ++child)
        zuzucure_arms->Child(child)->transform().SetLocalAngles({0, 0, angle});
    // The balls start where the hands are: at 22 degrees 176 to the left of the arms' place and
    // 146 above it.
    m_balls->start = ZUZUCURE_ARMS_POS + Vec3(-angle * 8.0f, 190.0f - std::abs(angle) * 2.0f);
}

// The nearer to 114,999 volts, the larger everything that flashes, and the higher stands her hair.
void ZuzuCureController::ThunderChargeAnim() {
    // Measured against the highest possible target, not this player's, so a low target is reached
    // with weaker effects. At half of it the scale is 1.9 and the jets' rate 230.
    const float part = std::min(1.0f, static_cast<float>(prevVolt) / static_cast<float>(TARGET_VOLT_MAX));
    const float scale = THUNDER_SCALE_MIN + part * (THUNDER_SCALE_MAX - THUNDER_SCALE_MIN);
    effect_thunder_attack->transform().SetLocalScale(Scale(scale * 0.4f));
    effect_thunder_pad->transform().SetLocalScale(Scale(scale));
    for (ParticleSystem* jet : effect_jet->GetComponentsBelow<ParticleSystem>())
        jet->settings.rate = JET_RATE_MIN + part * (JET_RATE_MAX - JET_RATE_MIN);
    RaiseHair(part);
}

void ZuzuCureController::RaiseHair(float part) {
    // The flock gets its charge even if the body has no Animator.
    if (auto* animator = zuzucure_body->GetComponent<Animator>()) animator->SetLayerWeight(1, part);
    m_flock->SetCharge(part);
}

// He knows best what she still lacks, also when the cat hides the number.
void ZuzuCureController::FrightenBoss(float part) {
    if (auto* animator = boss->GetComponent<Animator>()) animator->SetLayerWeight(1, part * part);
}

// Two arrows take turns, until he holds the sheet.
void ZuzuCureController::ShowHints(bool on) {
    if (m_fingerMotion) m_fingerMotion->gameObject().SetActive(on);
    if (!on)
        for (const Ref<Arrow>& one : arrow) one->gameObject().SetActive(false);
    // ShowCharge calls this in each step, so the arrows are set going only when the hints come on.
    // Both were off until then, and SwitchArrow therefore begins with arrow[0]; later changes come
    // from OnStep.
    if (on && !m_isHinting) SwitchArrow();
    m_isHinting = on;
}

void ZuzuCureController::SwitchArrow() {
    const bool wasRight = arrow[0]->gameObject().ActiveSelf();
    arrow[0]->gameObject().SetActive(!wasRight);
    arrow[1]->gameObject().SetActive(wasRight);
}

void ZuzuCureController::EndPlay() {
    StopTimeoutWatch();
    ShowHints(false);
    SetCharging(false);
    m_telopBalloon->HideFukidashi();
    m_balls->Stop();
}

// It looks in from above, and comes down to the gauge about half-way: then nobody can read it.
Routine ZuzuCureController::ShowCat() {
    const Vec3 top = screenPos(ScrPos::Top);
    const Vec3 hidden = top + Vec3(-450, 550);
    cat->transform().SetLocalPosition(hidden);
    co_await Until([this] { return prevVolt >= SHOW_CAT_VOLT1; });
    cat->SetActive(true);
    cat->transform().SetLocalAngles({0, 0, -160});
    MyTween::Add(cat.get(), 0.1f)->Move(top + Vec3(-320, -50), &MyTween::EaseSineOut);
    Sound(SeType::MINUT_CAT_1);
    // About half the target, give or take 2000 volts: for 100,000 somewhere from 48,000 to 52,000.
    tmpShowCatVolt = TargetVolt() / 2 + Chance().Int(-2000, 2000);
    co_await Until([this] { return prevVolt >= tmpShowCatVolt; });
    MyTween::Add(cat.get(), 0.1f)->Move(hidden, &MyTween::EaseLiner);
    // A little longer than the tween, so that it has ended before the cat is put at its new place;
    // a running one would drag it back.
    co_await Seconds(0.12f);
    AskFigure(*cat, "disturb");
    cat->transform().SetLocalPosition(top * 2.0f + Vec3(-95, 660));
    cat->transform().SetLocalAngles({0, 0, 180});
    MyTween::Add(cat.get(), 0.2f)->Move(top + Vec3(-95, -90), &MyTween::EaseLiner);
    PlaySeControll(SeType::MINUT_CAT_2);
}

void ZuzuCureController::OnStep() {
    for (std::vector<Ref<FlyMoonSmoke>>& puffs : _smoke)
        for (const Ref<FlyMoonSmoke>& puff : puffs) puff->SmokeExec(false);
    if (timerObj && timerObj->ActiveSelf()) {
        // The watch runs on after the ten seconds, so the rest is kept from going below zero. 9876
        // milliseconds left show as 09:87, seconds and hundredths.
        const int64_t left = std::clamp<int64_t>(PLAY_TIME * 1000 - playWatch.Milliseconds(), 0, 59999);
        timer_num->SetParam(CommonLabel::ParamType::TEXT,
                            Format("{0:00}:{1:00}", left / 1000, left % 1000 / 10));
    }
    if (m_isHinting) {
        const Arrow& shown = *arrow[arrow[0]->gameObject().ActiveSelf() ? 0 : 1];
        // An arrow has played through once at 1.0, and then the other takes over.
        if (shown.arrowAnim && shown.arrowAnim->CurrentState().normalizedTime >= 1.0f) SwitchArrow();
    }
}

std::optional<Vec2> ZuzuCureController::Finger(float until) {
    const auto* game = GetSceneController<ZuzuCureController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable()) return {};
    constexpr float FIRST = 140.0f, STROKE = 320.0f, FASTEST = 45.0f;
    const float speed = game->ActivePlayerValue(1, CHARGE_VOLT_SPEED_MIN, CHARGE_VOLT_SPEED_MAX);
    // CalcProgress turned round: the pixels that this share of the target takes. Once they are
    // rubbed, step is 0 and the finger rests where it is.
    const float whole = until * static_cast<float>(game->TargetVolt()) / speed;
    const float step = std::clamp(whole - game->totalDragAmount, 0.0f, FASTEST);
    // Turns after every 320 pixels rubbed: up to 319 to the right, from 320 to 639 to the left,
    // and so on.
    const bool goesBack = static_cast<int>(game->totalDragAmount / STROKE) % 2 == 1;
    const float x = game->prevDragPosX < 0.0f ? FIRST : game->prevDragPosX + (goesBack ? -step : step);
    const float width = -2.0f * screenPos(ScrPos::Left).x;
    // Undoes the scaling of FingerX, from the 750 design pixels back to the real width.
    return Vec2{DESIGN_WIDTH * 0.5f + (x / DESIGN_WIDTH - 0.5f) * width, 540.0f};
}

}  // namespace game::biribiricharge

namespace game {

extern constinit const MiniGame BiriBiriChargeGame{
    {"BiriBiriCharge", MakeMiniGame<biribiricharge::ZuzuCureController>}, {}, [] {
        // Stops rubbing at 95 percent of the target.
        return biribiricharge::ZuzuCureController::Finger(0.95f);
    }};

}  // namespace game
