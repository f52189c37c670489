// The stage of the voltage charge, and how it looks when a turn begins.
#include "engine/draw/Camera.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/BiriBiriCharge/BiriBiriCharge.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

// PlaceHeroine pairs this place with ZUZUCURE_HIDE_SCALE: on a first play she starts 2500 up and
// at 1.8 times her size instead of at ZUZUCURE_SHOW_POS.
constexpr Vec3 ZUZUCURE_HIDE_POS(0, 2500);
constexpr float ZUZUCURE_HIDE_SCALE = 1.8f;
constexpr float BOSS_INIT_SCALE = 0.7f, BOSS_SHADOW_ALPHA = 0.6f;
// Added to the screen's bottom right corner, so the telops end 40 units in from both edges.
constexpr Vec3 TELOP_END_OFFSET(-40, 40);

// The player as the heroine.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {65, -135},
                           .angle = 1.5f,
                           .width = 525,
                           .layers = {{.picture = "ch_tyousensya", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {0, 340}, .scale = 0.9f},
                                      {.picture = "ch_tyousensya_hair", .at = {0, 352}}},
                           .balloon = {.words = "震えるハート\nキュアズズット！",
                                       .wordsSize = 38,
                                       .at = {-130, 170},
                                       .size = {400, 200},
                                       .arrowAt = {190, -10}}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_zubacure_01", "op_zubacure_02"},
                               .text = "コスってチャージしろ！！",
                               .operation = ConstantsType::GameOperationType::SWIPE,
                               .changes = {{25.0f / 271.0f, 1, 0.2f}, {260.0f / 271.0f, 0, 0.2f}}};

}  // namespace

// Needs what InitObj and InitUI make: ResetScene uses the landscape, the timer and the balloons
// without testing them. The sounds come first because ResetScene stops ZUZUCURE_SPARK.
void ZuzuCureController::SetStateInit() {
    for (SeType sound : {SeType::ZUZUCURE_SPARK, SeType::MINUT_CAT_2}) CreateSeControll(sound);
    SetLoopSeControll(SeType::ZUZUCURE_SPARK);
    ResetScene();
}

// Builds the figures that stay from turn to turn; ResetScene puts them back instead of making them
// anew. The StageOrder given to each panel or figure settles what covers what, so a new one needs
// a fitting place in that list.
void ZuzuCureController::InitObj() {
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

    m_flock = Flock::Create(stage);
    m_discoLights = AddFigure(stage, DIR_PATH_PREFAB, "26_disco", "disco", DISCO_LIGHTS, false);
    m_mirrorBall = AddFigure(stage, DIR_PATH_PREFAB, "26_mirror_ball", "mirror_ball", MIRROR_BALL, false);
    // Hangs from the screen's upper edge, so its height varies with the screen.
    m_mirrorBall->transform().SetLocalPosition({60, top});
    BuildHeroine(stage);
    BuildThunder(stage);
    BuildTelops(stage);
    m_caster = Caster::Create(stage, screenPos(ScrPos::Left).x);
}

void ZuzuCureController::BuildHeroine(GameObject& stage) {
    zuzucure_body = AddFigure(stage, DIR_PATH_PREFAB, "26_zuzucure", "zuzucure_body", HEROINE);
    // A figure without a head leaves m_face and m_wig unset. ShowPlayer then returns at once and
    // ResetScene skips the texture, so other code must test m_face too.
    if (GameObject* head = zuzucure_body->FindBelow("head")) {
        // Hung below the head, the face goes where the animation takes it. SWEAT lays it over her
        // body and her arms, which have the lower orders HEROINE and PAD.
        m_face = Util::CreateObject<TextureWidget>(&AddPanel(*head, "Player", SWEAT)->gameObject(), "face");
        m_face->transform().SetLocalPosition({0, 94});
        m_face->SetSize(250, 250);
        Pictures pictures{ATLAS};
        // A child of the face, so it is seen only while the face is, whatever its own state.
        m_wig = pictures.Add(m_face->gameObject(), "wig", "ch_tyousensya_hair", {0, 13});
        m_wig->transform().SetLocalScale(Scale(1.08f));
    }
    zuzucure_arms = AddFigure(stage, DIR_PATH_PREFAB, "26_zuzucure_arm", "zuzucure_arms", PAD, false);
    zuzucure_arms->transform().SetLocalPosition(ZUZUCURE_ARMS_POS);
    // At 1400 the box is wider than the 750 of the screen, so a rub doesn't have to start on the
    // picture of the arms.
    auto* pad = zuzucure_arms->AddComponent<HitBox>();
    pad->SetCenter({0, 120});
    pad->SetSize({1400, 500, 0});
    m_grip = Grip(*zuzucure_arms, *mainCamera);
    zuzucure_sweat = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_ase", "zuzucure_sweat", SWEAT, false);
    zuzucure_sweat->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(0, 230));

    // One hidden puff for each side of the heroine: index 0 has SMOKE_BEHIND (15) and index 1 has
    // SMOKE (25), with HEROINE (20) between them. The panels' names count the other way round.
    for (size_t i = 0; i < std::size(m_puff); ++i) {
        UIPanel* panel = AddPanel(stage, i ? "Smokes1" : "Smokes2", i ? SMOKE : SMOKE_BEHIND);
        Pictures pictures{ATLAS};
        CommonSprite* puff = pictures.Add(panel->gameObject(), "smoke", "smog_01");
        m_puff[i] = puff->gameObject().AddComponent<FlyMoonSmoke>();
        puff->gameObject().SetActive(false);
    }
}

// The first three figures hang below thunderContainer, apart from the rest, which are children of
// the stage and start inactive. ResetScene calls HideThunder before a turn.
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
    // HIT lies below BOSS, so this effect at the boss's own place shows behind him.
    effect_thunder_hit->transform().SetLocalPosition(BOSS_INIT_POS);
    effect_jet = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_jet_thunder", "jet_thunder", JET, false);
    effect_jet->transform().SetLocalPosition(ZUZUCURE_SHOW_POS);
    effect_heart = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_cool_heart", "effect_heart", SPARKLE, false);
    effect_kirari = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_kirakira", "kirakira", SPARKLE, false);
    // Heart and glitter share one spot: (-50, -400) + (-35, 245) is (-85, -155). Move them
    // together.
    effect_heart->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(-35, 245));
    effect_kirari->transform().SetLocalPosition(ZUZUCURE_SHOW_POS + Vec3(-35, 245));
    effect_explosion = AddFigure(stage, DIR_PATH_PREFAB, "26_effect_explosion", "exp", EXPLOSION, false);

    m_balls = ElecBallPool::Create(stage);
    m_balls->end = screenPos(ScrPos::Top) + Vec3(0, -200);
    // Each ball that arrives is passed on to the gauge with its side. m_gauge is read at that
    // moment, not when the callback is bound.
    m_balls->onArrival = Bind(this, [this](bool right) { m_gauge->OnSpark(right); });

    arrowsObj = Util::CreateGameObject(&stage, "Arrows");
    // Index 0 points right and index 1 left, on either side of the arms: with ZUZUCURE_ARMS_POS at
    // (-50, -250) they stand at (10, -55) and (-110, -55).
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
    // telop_end and the last piece of telop_continue both sit in this corner, so they would cover
    // each other if shown together.
    const Vec3 corner = screenPos(ScrPos::BottomRight) + TELOP_END_OFFSET;
    telop_end = pictures.Add(front, "telop_end", "txt_end", corner, Pivot::BOTTOM_RIGHT);
    Vec3 pos = corner;
    // Runs from the last piece to the first: the last stands in the corner, and each one before it
    // is moved left by the width of the piece just placed. The test i-- > 0 lets the unsigned
    // index reach 0 without wrapping inside the loop.
    for (size_t i = std::size(telop_continue); i-- > 0;) {
        const std::string picture = "txt_continue0" + ToText(static_cast<int32_t>(i) + 1);
        telop_continue[i] = pictures.Add(front, "txt" + ToText(static_cast<int32_t>(i) + 1), picture, pos,
                                         Pivot::BOTTOM_RIGHT);
        pos.x -= static_cast<float>(telop_continue[i]->width());
    }
    m_telopBalloon = Balloon::Create(front, "FukidashiTelop", {1, 1, 1});
}

void ZuzuCureController::InitUI() {
    BuildTimer();
    m_heroineBalloon = Balloon::Create(panelUI->gameObject(), "FukidashiZuzucure");
    // Comes before the lines on m_resultDialog below, which use the dialog without a test, unlike
    // m_fingerMotion.
    FinishUI(CUTIN, MONITOR);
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
    // One below the cut-in's depth, so the cut-in covers the clock.
    GameObject& panel = AddPanel(panelUI->gameObject(), "PanelTimer", PANEL_CUTIN_DEPTH - 1)->gameObject();
    Pictures pictures{ATLAS};
    timeLabal = pictures.Digits(panel, "timeLabal", "num_40x50", Pivot::TOP_RIGHT,
                                screenSafePos(ScrPos::TopRight) - Vec3(20, 20), -1);
    timeLabal->transform().SetLocalScale(Scale(0.8f));
    timerObj = Util::CreateGameObject(&panel, "Timer");
    pictures.Add(*timerObj, "timer_body", "timergauge");
    // Held at its right end, so a number with more digits grows to the left and its last digit
    // keeps its place.
    timer_num = pictures.Digits(*timerObj, "timer_num", "num_81x81", Pivot::RIGHT, {124, -4}, -15);
    timer_num->transform().SetLocalScale(Scale(0.43f));
}

void ZuzuCureController::ResetParam() { ResetScene(); }

// Brings back the look and the counters of a turn's beginning, after the first build as well as
// between turns. Whatever a turn moves, shows or counts has to be put back here, or the next turn
// starts with it.
void ZuzuCureController::ResetScene() {
    // Stopped before anything else, so that no routine of the last turn goes on moving what is
    // reset below.
    for (RoutineHandle* one : {&showCat, &smokeGenerate, &bossVibration, &fukidashiVibration}) one->Stop();
    ShowHints(false);
    mainCamera->transform().SetLocalPosition({});
    mainCamera->SetOrthographic(1.0f);
    m_landscape->ChangeSky(false, true);
    m_gauge->Reset(TargetVolt());
    timeLabal->SetParam(CommonLabel::ParamType::TEXT, "8:52");
    Util::ClearMyTween(timerObj.get());
    timerObj->SetActive(false);
    telop_end->gameObject().SetActive(false);
    for (const Ref<CommonSprite>& part : telop_continue) part->gameObject().SetActive(false);

    // On a first play she is still hidden; later turns start with her in place.
    PlaceHeroine(!isFirstPlay());
    // ChangeZuzucureState ignores a request for the state it already has. Another state is written
    // first, so that "wait" does reach the figure even if she was waiting.
    zuzucureState = ZuzucureState::ZUZUBELL;
    ChangeZuzucureState(ZuzucureState::WAIT);
    zuzucure_arms->SetActive(false);
    zuzucure_sweat->SetActive(false);
    Util::ClearMyTween(boss.get());
    boss->SetActive(false);  // back in its first state
    boss->SetActive(true);
    FrightenBoss(0.0f);
    boss->transform().SetLocalPosition(BOSS_INIT_POS);
    boss->transform().SetLocalAngles({});
    // Written directly, since the figure has just been restarted. With an old value left here, the
    // next ChangeBossState to that same state would be ignored.
    bossState = BossState::WAIT;
    // A fade that is still running would overwrite the alpha set after it.
    m_landscape->bossShadow->ClearMyTween();
    m_landscape->bossShadow->SetAlpha(BOSS_SHADOW_ALPHA);
    Util::ClearMyTween(cat.get());
    cat->SetActive(false);

    HideThunder();
    for (const Ref<GameObject>& effect : {effect_heart, effect_explosion, effect_kirari})
        effect->SetActive(false);
    BeginFever(false);
    m_flock->Reset();
    // Fetched again at each reset, then hidden until ShowPlayer turns it on.
    if (m_face) m_face->SetTexture(PlayerHead());
    ShowPlayer(false);
    m_balls->Stop();
    // The lists are emptied too, so that no handle to a destroyed puff stays behind for the next
    // turn.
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
    // Outside the drag range of 80 to 530, so it can't be mistaken for a finger's place in it.
    prevDragPosX = -1.0f;
    prevVolt = tmpShowCatVolt = 0;
    playerArmAngleZ = 0.0f;
    m_armStep = -ARMS_STEP;
    m_hasCharged = m_isCharging = false;
}

// It was he all the time.
void ZuzuCureController::ShowPlayer(bool on, bool withWig) {
    // The figure had no head to carry a face.
    if (!m_face) return;
    m_face->gameObject().SetActive(on);
    m_wig->gameObject().SetActive(withWig);
    // Wig and own hair take turns: her hair follows withWig alone, not on. Hiding the face with
    // withWig set would therefore leave her without hair.
    for (std::string_view part : {"hair", "fringe"})
        if (GameObject* hair = zuzucure_body->FindBelow(part)) hair->SetActive(!withWig);
}

// Running tweens are dropped first, as they would pull her away from the place set here.
void ZuzuCureController::PlaceHeroine(bool isThere) {
    Util::ClearMyTween(zuzucure_body.get());
    zuzucure_body->transform().SetLocalPosition(isThere ? ZUZUCURE_SHOW_POS : ZUZUCURE_HIDE_POS);
    zuzucure_body->transform().SetLocalScale(Scale(isThere ? 1.0f : ZUZUCURE_HIDE_SCALE));
}

void ZuzuCureController::ChangeZuzucureState(ZuzucureState state, float speed) {
    // Indexed by the value of ZuzucureState, so names and enumerators must keep the same order and
    // number.
    static constexpr std::string_view NAMES[] = {
        "wait", "introduction", "rub", "raise_arm", "attack", "attack_loop", "cool", "zuzubell", "over"};
    // A repeated request doesn't restart the animation. It also drops a new speed: the same state
    // at another speed changes nothing.
    if (state == zuzucureState) return;
    zuzucureState = state;
    AskFigure(*zuzucure_body, NAMES[static_cast<size_t>(state)], speed);
}

void ZuzuCureController::ChangeBossState(BossState state) {
    // Indexed by the value of BossState: a new state needs its name at the same position.
    static constexpr std::string_view NAMES[] = {"wait", "good", "good_exit", "biribiri"};
    if (state == bossState) return;
    bossState = state;
    AskFigure(*boss, NAMES[static_cast<size_t>(state)]);
}

}  // namespace game::biribiricharge
