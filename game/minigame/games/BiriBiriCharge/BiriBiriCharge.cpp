// The scene, the set-up of a turn and the play. What follows a play is in Endings.cpp.
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"

#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/BiriBiriCharge/Rules.h"
#include "game/minigame/games/BiriBiriCharge/StageOrder.h"
#include "game/minigame/games/BiriBiriCharge/Viewers.h"

namespace game::biribiricharge {
namespace {

constexpr int32_t PLAY_TIME = 10;
constexpr Vec3 ZUZUCURE_SHOW_POS(-50, -400), ZUZUCURE_HIDE_POS(0, 2500);
constexpr float ZUZUCURE_HIDE_SCALE = 1.8f;
constexpr Vec3 ZUZUCURE_ARMS_POS = ZUZUCURE_SHOW_POS + Vec3(0, 150);
constexpr Vec3 BOSS_INIT_POS(230, 320);
constexpr float BOSS_INIT_SCALE = 0.7f, BOSS_SHADOW_ALPHA = 0.6f;
constexpr Vec3 FUKIDASHI_BOSS_POS(-80, 510), FUKIDASHI_ZUZUCURE_POS(0, 250);
constexpr Vec3 TELOP_END_OFFSET(-40, 40);
constexpr float ARMS_ROT_MIN = -18.0f, ARMS_ROT_MAX = 22.0f, ARMS_STEP = 3.5f;
constexpr float THUNDER_SCALE_MIN = 0.6f, THUNDER_SCALE_MAX = 3.2f;
constexpr float JET_RATE_MIN = 60.0f, JET_RATE_MAX = 400.0f;
constexpr int32_t SHOW_CAT_VOLT1 = 1000;
constexpr float DESIGN_WIDTH = 750.0f;

using SeType = SoundManager::SeType;
void Se(SeType type, float volume = 1.0f) { SoundManager::instance().PlaySe(type, volume); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void ZuzuCureController::SetStateInit() {
    CommonMinigTempleteY::SetStateInit();
    for (SeType sound : {SeType::ZUZUCURE_SPARK, SeType::MINUT_CAT_2}) CreateSeControll(sound);
    SetLoopSeControll(SeType::ZUZUCURE_SPARK);
    ResetScene();
}

void ZuzuCureController::InitObj() {
    CommonMinigTempleteY::InitObj();
    GameObject& stage = panelMain->gameObject();
    const Vec2 view = screenSize();
    const float top = screenPos(ScrPos::Top).y;
    m_landscape = AddPanel(stage, "PanelBG", FIELD)->gameObject().AddComponent<Landscape>();
    m_landscape->Build(view, top);

    boss = AddFigure(stage, DIR_PATH_PREFAB, "26_enemy", "boss", BOSS);
    boss->transform().SetLocalScale(Scale(BOSS_INIT_SCALE));
    m_bossBalloon =
        Balloon::Create(AddPanel(stage, "PanelBossFront", BOSS_BALLOON)->gameObject(), "FukidashiBoss");
    m_bossBalloon->PointAt({120, -117.5f}, {0, 180, 0});
    cat = AddFigure(stage, DIR_PATH_PREFAB, "26_cat", "cat", CAT, false);
    m_gauge = Gauge::Create(AddPanel(stage, "PanelAnimeFront", GAUGE)->gameObject(), top);

    BuildHeroine(stage);
    BuildThunder(stage);
    BuildTelops(stage);
    m_caster = Caster::Create(stage, screenPos(ScrPos::Left).x);
}

void ZuzuCureController::BuildHeroine(GameObject& stage) {
    zuzucure_body = AddFigure(stage, DIR_PATH_PREFAB, "26_zuzucure", "zuzucure_body", HEROINE);
    zuzucure_arms = AddFigure(stage, DIR_PATH_PREFAB, "26_zuzucure_arm", "zuzucure_arms", PAD, false);
    zuzucure_arms->transform().SetLocalPosition(ZUZUCURE_ARMS_POS);
    auto* pad = zuzucure_arms->AddComponent<HitBox>();
    pad->SetCenter({0, 120});
    pad->SetSize({1400, 500, 0});
    m_grip = Grip(*zuzucure_arms, *mainCamera);
    zuzucure_sweat = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_ase", "zuzucure_sweat", SWEAT, false);
    zuzucure_sweat->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(0, 230));

    for (size_t i = 0; i < std::size(m_puff); ++i) {
        UIPanel* panel = AddPanel(stage, i ? "Smokes1" : "Smokes2", i ? SMOKE : SMOKE_BEHIND);
        Pictures pictures{ATLAS};
        CommonSprite* puff = pictures.Add(panel->gameObject(), "smoke", "smog_01");
        m_puff[i] = puff->gameObject().AddComponent<FlyMoonSmoke>();
        puff->gameObject().SetActive(false);
    }
}

void ZuzuCureController::BuildThunder(GameObject& stage) {
    thunderContainer = Util::CreateGameObject(&stage, "Thunder");
    effect_thunder_aura =
        AddFigure(*thunderContainer, DIR_PATH_PREFAB, "26_effect_aura_thunder", "effect_thunder_aura", AURA);
    effect_thunder_attack = AddFigure(*thunderContainer, DIR_PATH_PREFAB, "26_effect_lightning",
                                      "effect_thunder_attack", LIGHTNING);
    effect_thunder_pad = AddFigure(*thunderContainer, DIR_PATH_PREFAB, "26_effect_sitajiki_thunder",
                                   "effect_thunder_pad", PAD_THUNDER);
    effect_thunder_hit =
        AddFigure(stage, DIR_PATH_PREFAB, "26_effect_thunder_hit", "effect_thunder_hit", HIT, false);
    effect_thunder_hit->transform().SetLocalPosition(BOSS_INIT_POS);
    effect_jet = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_jet_thunder", "jet_thunder", JET, false);
    effect_jet->transform().SetLocalPosition(ZUZUCURE_SHOW_POS);
    effect_heart = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_cool_heart", "effect_heart", SPARKLE, false);
    effect_kirari = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_kirakira", "kirakira", SPARKLE, false);
    effect_heart->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(-35, 245));
    effect_kirari->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(-35, 245));
    effect_explosion = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_explosion", "exp", EXPLOSION, false);

    m_balls = ElecBallPool::Create(stage);
    m_balls->end = screenPos(ScrPos::Top) + Vec3(0, -200);
    m_balls->onArrival = Bind(this, [this](bool right) { m_gauge->OnSpark(right); });

    arrowsObj = Util::CreateGameObject(&stage, "Arrows");
    for (size_t i = 0; i < std::size(arrow); ++i) {
        arrow[i] = Arrow::CreateObject(arrowsObj.get(), false);
        arrow[i]->Init();
        arrow[i]->SetDirection(i ? Arrow::Dir::LEFT : Arrow::Dir::RIGHT, false);
        arrow[i]->SetSortingOrder(ARROWS);
        arrow[i]->SetSpeed(1.8f);
        arrow[i]->transform().SetLocalScale({0.55f, 0.9f, 1});
        arrow[i]->transform().SetLocalPosition(ZUZUCURE_ARMS_POS + Vec3(i ? -60 : 60, 195));
    }
}

void ZuzuCureController::BuildTelops(GameObject& stage) {
    GameObject& front = AddPanel(stage, "ZuzucureFront", TELOPS)->gameObject();
    Pictures pictures{ATLAS};
    const Vec3 corner = screenPos(ScrPos::BottomRight) + TELOP_END_OFFSET;
    telop_end = pictures.Add(front, "telop_end", "txt_end", corner, Pivot::BOTTOM_RIGHT);
    Vec3 pos = corner;
    for (size_t i = std::size(telop_continue); i-- > 0;) {
        const std::string picture = "txt_continue0" + ToText(static_cast<int32_t>(i) + 1);
        telop_continue[i] = pictures.Add(front, "txt" + ToText(static_cast<int32_t>(i) + 1), picture, pos,
                                         Pivot::BOTTOM_RIGHT);
        pos.x -= static_cast<float>(telop_continue[i]->width());
    }
    m_telopBalloon = Balloon::Create(front, "FukidashiTelop", {1, 1, 1});
}

void ZuzuCureController::InitUI() {
    CommonMinigTempleteY::InitUI();
    BuildTimer();
    m_heroineBalloon = Balloon::Create(panelUI->gameObject(), "FukidashiZuzucure");
    FinishUI<ZuzuCureStartCutinViewer, ZuzuCurePlayOperationMonitor>();
    m_fingerMotion = FingerMotionController::CreateObject(&panelUI->gameObject());
    if (m_fingerMotion) {
        m_fingerMotion->MaskMode(false);
        m_fingerMotion->SetOperationType(ConstantsType::GameOperationType::SWIPE, true);
        m_fingerMotion->SetBaseSortingOrder(OPERATION_MONITOR_SORTING_ORDER);
        m_fingerMotion->transform().SetLocalPosition({-30, -150});
        m_fingerMotion->transform().SetLocalAngles({0, 0, 2});
        SetLayerChildren(m_fingerMotion->gameObject(), LAYER_ID_UI);
    }
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(RECORD_MAX);
    m_resultDialog->viewNokori = false;  // what was reached, not what was left
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::PERCENT_F1);
}

// A clock like that of the morning programme, and below it the seconds that are left.
void ZuzuCureController::BuildTimer() {
    GameObject& panel = AddPanel(panelUI->gameObject(), "PanelTimer", PANEL_CUTIN_DEPTH - 1)->gameObject();
    Pictures pictures{ATLAS};
    timeLabal = pictures.Digits(panel, "timeLabal", "num_40x50", Pivot::TOP_RIGHT,
                                screenSafePos(ScrPos::TopRight) - Vec3(20, 20), -1);
    timeLabal->transform().SetLocalScale(Scale(0.8f));
    timerObj = Util::CreateGameObject(&panel, "Timer");
    pictures.Add(*timerObj, "timer_body", "timergauge");
    timer_num = pictures.Digits(*timerObj, "timer_num", "num_81x81", Pivot::RIGHT, {124, -4}, -15);
    timer_num->transform().SetLocalScale(Scale(0.43f));
}

void ZuzuCureController::ResetParam() {
    CommonMinigTempleteY::ResetParam();
    ResetScene();
}

void ZuzuCureController::ResetScene() {
    for (RoutineHandle* one : {&showCat, &smokeGenerate, &bossVibration, &fukidashiVibration}) one->Stop();
    ShowHints(false);
    m_landscape->ChangeSky(false, true);
    m_gauge->Reset(TargetVolt());
    timeLabal->SetParam(CommonLabel::ParamType::TEXT, "8:52");
    Util::ClearMyTween(timerObj.get());
    timerObj->SetActive(false);
    telop_end->gameObject().SetActive(false);
    for (const Ref<CommonSprite>& part : telop_continue) part->gameObject().SetActive(false);

    PlaceHeroine(!isFirstPlay());
    zuzucureState = ZuzucureState::ZUZUBELL;
    ChangeZuzucureState(ZuzucureState::WAIT);
    zuzucure_arms->SetActive(false);
    zuzucure_sweat->SetActive(false);
    Util::ClearMyTween(boss.get());
    boss->SetActive(false);  // back in its first state
    boss->SetActive(true);
    boss->transform().SetLocalPosition(BOSS_INIT_POS);
    boss->transform().SetLocalAngles({});
    bossState = BossState::WAIT;
    m_landscape->bossShadow->ClearMyTween();
    m_landscape->bossShadow->SetAlpha(BOSS_SHADOW_ALPHA);
    Util::ClearMyTween(cat.get());
    cat->SetActive(false);

    HideThunder();
    for (const Ref<GameObject>& effect : {effect_heart, effect_explosion, effect_kirari})
        effect->SetActive(false);
    m_balls->Stop();
    for (std::vector<Ref<FlyMoonSmoke>>& puffs : _smoke) {
        for (const Ref<FlyMoonSmoke>& puff : puffs) puff->Destroy();
        puffs.clear();
    }
    m_heroineBalloon->Reset(FUKIDASHI_ZUZUCURE_POS);
    m_bossBalloon->Reset(FUKIDASHI_BOSS_POS);
    m_telopBalloon->Reset({0, -345});
    m_caster->Reset(Caster::Place::MIDDLE);
    StopSeControll(SeType::ZUZUCURE_SPARK);

    totalDragAmount = 0.0f;
    prevDragPosX = -1.0f;
    prevVolt = tmpShowCatVolt = 0;
    playerArmAngleZ = 0.0f;
    m_armStep = -ARMS_STEP;
    m_hasCharged = m_isCharging = false;
}

void ZuzuCureController::PlaceHeroine(bool isThere) {
    Util::ClearMyTween(zuzucure_body.get());
    zuzucure_body->transform().SetLocalPosition(isThere ? ZUZUCURE_SHOW_POS : ZUZUCURE_HIDE_POS);
    zuzucure_body->transform().SetLocalScale(Scale(isThere ? 1.0f : ZUZUCURE_HIDE_SCALE));
}

void ZuzuCureController::ChangeZuzucureState(ZuzucureState state, float speed) {
    static constexpr std::string_view NAMES[] = {
        "wait", "introduction", "rub", "raise_arm", "attack", "attack_loop", "cool", "zuzubell", "over"};
    if (state == zuzucureState) return;
    zuzucureState = state;
    AskFigure(*zuzucure_body, NAMES[static_cast<size_t>(state)], speed);
}

void ZuzuCureController::ChangeBossState(BossState state) {
    static constexpr std::string_view NAMES[] = {"wait", "good", "good_exit", "biribiri"};
    if (state == bossState) return;
    bossState = state;
    AskFigure(*boss, NAMES[static_cast<size_t>(state)]);
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void ZuzuCureController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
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
    const float drawn = PlayerValue(playerIndex, 0, IntToFloat(TARGET_VOLT_MIN), IntToFloat(TARGET_VOLT_MAX));
    return biribiricharge::TargetVolt(RoundToInt(drawn * 100000.0f));
}

int32_t ZuzuCureController::CalVoltFromProg(float part) const { return VoltOf(part, TargetVolt()); }

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine ZuzuCureController::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::V3);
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
    Se(SeType::DIVING_PARACHUTE, 0.6f);
    ChangeZuzucureState(ZuzucureState::INTRODUCTION, 0.0f);
    MyTween::Add(zuzucure_body.get(), 0.4f)->Move({0, -600}, &MyTween::EaseSineInOut);
    co_await Seconds(0.4f);
    SetFigureSpeed(*zuzucure_body, 1.0f);
    constexpr float LANDING = 32.0f / 60.0f;
    MyTween::Add(zuzucure_body.get(), LANDING)
        ->Move(ZUZUCURE_SHOW_POS, &MyTween::EaseQuadInOut)
        ->Scale({1, 1, 1}, &MyTween::EaseQuadInOut);
    co_await Seconds(LANDING);
    effect_kirari->SetActive(true);
    ExecDelay(1.8f, Bind(this, [this] { effect_kirari->SetActive(false); }));
    Se(SeType::ZUZUCURE_MAGIC);
    co_await Seconds(1.1f);
    StartRoutine(BossSays("ぐぬぬ……\nおのれズズキュア", 0.0f));
    co_await Seconds(1.8f);
    m_bossBalloon->HideFukidashi(0.2f, &MyTween::EaseSineOut);
    co_await Seconds(0.3f);
}

Routine ZuzuCureController::CallTarget() {
    const std::string target = VoltText(TargetVolt());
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
    timeoutSec = PLAY_TIME;
    ShowPlay();
    co_await AwaitPlayer([this] { return m_grip.Step(true) || isTimeout(); });

    PullPace pace{.sendEvery = 10, .arrived = 30.0f / static_cast<float>(TargetVolt()), .highest = 10.0f};
    while (true) {
        // The computer needs nearly all of its time, too.
        pace.substituteEase = 1.0f / std::max(1.0f, StepsLeft() - 20.0f);
        const bool isShown = RelayPlay(pace, isTimeout(), CalcProgress());
        if (isReconnectedPlayProduction() || (isShown && isTimeout())) break;
        ShowCharge();
        co_await NextFrame();
    }

    EndPlay();
    if (MeasuresHere()) progress = FinalProgress(prevVolt, TargetVolt());
    GradePlay(PROGRESS_MAX);
    m_gauge->SetVoltLabel(CalVoltFromProg(progress));
    ChangeState(State::EVALUATION_ANIME);
}

float ZuzuCureController::StepsLeft() const {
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
    timerObj->transform().SetLocalPosition(shown + Vec3(DESIGN_WIDTH, 0));
    MyTween::Add(timerObj.get(), 0.25f)->Move(shown, &MyTween::EaseSineOut);
    StartTimeoutWatch();
    playWatch.Restart();
}

// In pixels of a screen 750 wide, however wide it is.
float ZuzuCureController::FingerX() const {
    const float width = -2.0f * screenPos(ScrPos::Left).x;
    const float x = (m_grip.Finger(panelMain->gameObject()).x / width + 0.5f) * DESIGN_WIDTH;
    return std::clamp(x, DRAG_RANGE_LEFT, DRAG_RANGE_RIGHT);
}

// A new stroke counts from where the last one ended.
float ZuzuCureController::CalcProgress() {
    if (!MeasuresHere()) return 0.0f;
    if (m_grip.Step(isOperable())) {
        const float x = FingerX();
        if (prevDragPosX >= 0.0f) totalDragAmount += std::abs(x - prevDragPosX);
        prevDragPosX = x;
    }
    const float speed = ActivePlayerValue(1, CHARGE_VOLT_SPEED_MIN, CHARGE_VOLT_SPEED_MAX);
    return totalDragAmount * speed / static_cast<float>(TargetVolt());
}

void ZuzuCureController::ShowCharge() {
    const int32_t volt = CalVoltFromProg(progress);
    const bool isRising = volt != prevVolt;
    if (isRising) m_gauge->SetVoltLabel(volt);
    prevVolt = volt;
    if (isRising && !m_hasCharged) BeginCharge();
    if (m_hasCharged) SetCharging(isRising);
    if (isRising) {
        MoveArms();
        ThunderChargeAnim();
    }
    if (isActivePlayer()) ShowHints(!m_grip.IsHeld() && isOperable());
}

void ZuzuCureController::BeginCharge() {
    m_hasCharged = true;
    showCat = StartRoutine(ShowCat());
    SetFigureSpeed(*zuzucure_body, 1.0f);
    zuzucure_sweat->SetActive(true);
    thunderContainer->SetActive(true);
    effect_thunder_pad->SetActive(true);
    effect_jet->SetActive(true);
    m_gauge->SetCharged(true);
    m_landscape->ChangeSky(true, false);
    PlaySeControll(SeType::ZUZUCURE_SPARK, 1.35f);
    m_telopBalloon->HideFukidashi();
}

// She moves and sparks only while the voltage rises.
void ZuzuCureController::SetCharging(bool on) {
    if (on == m_isCharging) return;
    m_isCharging = m_balls->active = on;
    effect_thunder_attack->SetActive(on);
    SetVolumeSeControll(SeType::ZUZUCURE_SPARK, on ? 1.35f : 0.0f);
}

// On the player's own phone they follow his finger, elsewhere they swing.
void ZuzuCureController::MoveArms() {
    float angle = playerArmAngleZ;
    if (MeasuresHere()) {
        const float part = (FingerX() - DRAG_RANGE_LEFT) / (DRAG_RANGE_RIGHT - DRAG_RANGE_LEFT);
        angle = ARMS_ROT_MAX + part * (ARMS_ROT_MIN - ARMS_ROT_MAX);
    } else {
        if (angle < ARMS_ROT_MIN || angle > ARMS_ROT_MAX) m_armStep = -m_armStep;
        angle += m_armStep;
    }
    playerArmAngleZ = angle;
    for (int child = 0; child < zuzucure_arms->ChildCount(); ++child)
        zuzucure_arms->Child(child)->transform().SetLocalAngles({0, 0, angle});
    m_balls->start = ZUZUCURE_ARMS_POS + Vec3(-angle * 8.0f, 190.0f - std::abs(angle) * 2.0f);
}

// The nearer to 114,999 volts, the larger everything that flashes, and the higher stands her hair.
void ZuzuCureController::ThunderChargeAnim() {
    const float part = std::min(1.0f, static_cast<float>(prevVolt) / static_cast<float>(TARGET_VOLT_MAX));
    const float scale = THUNDER_SCALE_MIN + part * (THUNDER_SCALE_MAX - THUNDER_SCALE_MIN);
    effect_thunder_attack->transform().SetLocalScale(Scale(scale * 0.4f));
    effect_thunder_pad->transform().SetLocalScale(Scale(scale));
    for (ParticleSystem* jet : effect_jet->GetComponentsBelow<ParticleSystem>())
        jet->settings.rate = JET_RATE_MIN + part * (JET_RATE_MAX - JET_RATE_MIN);
    RaiseHair(part);
}

void ZuzuCureController::RaiseHair(float part) {
    if (auto* animator = zuzucure_body->GetComponent<Animator>()) animator->SetLayerWeight(1, part);
}

// Two arrows take turns, until he holds the sheet.
void ZuzuCureController::ShowHints(bool on) {
    if (m_fingerMotion) m_fingerMotion->gameObject().SetActive(on);
    if (!on)
        for (const Ref<Arrow>& one : arrow) one->gameObject().SetActive(false);
    if (on && !m_isHinting) SwitchArrow();
    m_isHinting = on;
}

void ZuzuCureController::SwitchArrow() {
    const bool wasRight = arrow[0]->gameObject().ActiveSelf();
    arrow[0]->gameObject().SetActive(!wasRight);
    arrow[1]->gameObject().SetActive(wasRight);
}

void ZuzuCureController::EndPlay() {
    ShowWatching(true);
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
    Se(SeType::MINUT_CAT_1);
    tmpShowCatVolt = TargetVolt() / 2 + Phone::Current().DecorationRandom().Int(-2000, 2000);
    co_await Until([this] { return prevVolt >= tmpShowCatVolt; });
    MyTween::Add(cat.get(), 0.1f)->Move(hidden, &MyTween::EaseLiner);
    co_await Seconds(0.12f);
    AskFigure(*cat, "disturb");
    cat->transform().SetLocalPosition(top * 2.0f + Vec3(-95, 660));
    cat->transform().SetLocalAngles({0, 0, 180});
    MyTween::Add(cat.get(), 0.2f)->Move(top + Vec3(-95, -90), &MyTween::EaseLiner);
    PlaySeControll(SeType::MINUT_CAT_2);
}

void ZuzuCureController::OnFrame() {
    BaseUpdate();
    for (std::vector<Ref<FlyMoonSmoke>>& puffs : _smoke)
        for (const Ref<FlyMoonSmoke>& puff : puffs) puff->SmokeExec(false);
    if (timerObj && timerObj->ActiveSelf()) {
        const int64_t left = std::clamp<int64_t>(PLAY_TIME * 1000 - playWatch.Milliseconds(), 0, 59999);
        timer_num->SetParam(CommonLabel::ParamType::TEXT,
                            Format("{0:00}:{1:00}", left / 1000, left % 1000 / 10));
    }
    if (m_isHinting) {
        const Arrow& shown = *arrow[arrow[0]->gameObject().ActiveSelf() ? 0 : 1];
        if (shown.arrowAnim && shown.arrowAnim->CurrentState().normalizedTime >= 1.0f) SwitchArrow();
    }
}

std::optional<Vec2> ZuzuCureController::Finger(float until) {
    const auto* game = dynamic_cast<ZuzuCureController*>(BaseSceneController::GetGameSceneController());
    if (!game || game->m_state() != State::START_GAME || !game->isOperable()) return {};
    constexpr float FIRST = 140.0f, STROKE = 320.0f, FASTEST = 45.0f;
    const float speed = game->ActivePlayerValue(1, CHARGE_VOLT_SPEED_MIN, CHARGE_VOLT_SPEED_MAX);
    const float whole = until * static_cast<float>(game->TargetVolt()) / speed;
    const float step = std::clamp(whole - game->totalDragAmount, 0.0f, FASTEST);
    const bool goesBack = static_cast<int>(game->totalDragAmount / STROKE) % 2 == 1;
    const float x = game->prevDragPosX < 0.0f ? FIRST : game->prevDragPosX + (goesBack ? -step : step);
    const float width = -2.0f * screenPos(ScrPos::Left).x;
    return Vec2{DESIGN_WIDTH * 0.5f + (x / DESIGN_WIDTH - 0.5f) * width, 540.0f};
}

}  // namespace game::biribiricharge

namespace game {

extern constinit const MiniGame BiriBiriChargeGame{
    {"BiriBiriCharge", MakeMiniGame<biribiricharge::ZuzuCureController>}, {}, [] {
        return biribiricharge::ZuzuCureController::Finger(0.95f);
    }};

}  // namespace game
