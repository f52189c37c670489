// The scene, the order and the pour. What the customer makes of it is in Endings.cpp.
#include "game/minigame/games/CafeAuLait/CafeAuLait.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/effect/PostEffect.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/toolbox/CoversView.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"

namespace game::cafeaulait {
namespace {

constexpr SoundManager::BgmType BGM = SoundManager::BgmType::ACHIRA;
constexpr int32_t PLAY_TIME = 6;
constexpr Vec3 FUKIDASHI_POS{70, 450}, FUKIDASHI_POS_ZOOM{-140, 515};
constexpr int32_t FUKIDASHI_WIDTH = 340, FUKIDASHI_HEIGHT = 190, FUKIDASHI_TOGE_HEIGHT = 220;
constexpr float FUKIDASHI_ARROW_OFFSET_X1 = -90, FUKIDASHI_ARROW_OFFSET_X2 = 80;
constexpr float FUKIDASHI_ARROW_OFFSET_Y = FUKIDASHI_HEIGHT * -0.5f + 10;  // into the outline

// The player as a clerk.
constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {40, -120},
    .angle = 1.5f,
    .layers = {{.picture = "cutin_clerk_01", .pivot = Pivot::BOTTOM},
               {.picture = CutinFacts::FACE, .at = {-8.2f, 283.9f}, .angles = {2, -18, -2}, .scale = 0.98f},
               {.picture = "cutin_clerk_02", .at = {0, 350}}},
    .balloon = {.words = "かしこまりました", .wordsSize = 36}};
constexpr MonitorFacts MONITOR{
    .atlas = ATLAS,
    .pictures = {"op_manin_01", "op_manin_02", "op_manin_03"},
    .text = "目標の濃さギリギリまで\nボタンを押せ！",
    .operation = ConstantsType::GameOperationType::PRESS,
    .fingerPos = {28, -179},
    .changes = {{0.0f, 0, 0.15f}, {30.0f / 166.0f, 1, 0.15f}, {130.0f / 166.0f, 2, 0.15f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void CafeAuLaitController::SetStateInit() { ResetScene(); }

void CafeAuLaitController::InitObj() {
    m_cafe = Util::CreateObject<Cafe>(&gameObject(), "Cafe");
    const auto splash = LoadResPrefab("CafeAuLait/Prefabs/", "prefab_cafeaulait", "23_emit_coffee");
    m_cafe->Build(*panelMain, splash.get());
    m_grip = Grip(m_cafe->button_pour->gameObject(), *mainCamera);
    BuildFukidashi();

    postEffectRaster = mainCamera->gameObject().AddComponent<PostEffect>();
    postEffectRaster->mat = Material::Create("Zuzubell/Raster");
    postEffectRaster->mat->SetFloat("_Width", 0.008f);
    postEffectRaster->mat->SetFloat("_Lines", 6.0f);
    postEffectRaster->mat->SetFloat("_Speed", 3.0f);
    postEffectRaster->SetEnabled(false);
}

void CafeAuLaitController::BuildFukidashi() {
    Pictures pictures{ATLAS, 100};
    GameObject* balloon = Util::CreateGameObject(&m_cafe->panelObj->gameObject(), "Fukidashi");
    fukidashiNormal = pictures.Add(*balloon, "fukidashiNormal", "fukidashi_01");
    fukidashiNormal->SetSpriteType(UIBasicSprite::Type::SLICED);
    fukidashiNormal->SetImageSize(FUKIDASHI_WIDTH, FUKIDASHI_HEIGHT);
    fukidashiNormalArrow =
        pictures.Add(fukidashiNormal->gameObject(), "arrow", "fukidashi_arrow_01", {}, Pivot::TOP);
    fukidashiToge = pictures.Add(*balloon, "fukidashiToge", "fukidashi_02");
    fukidashiToge->SetImageSize(FUKIDASHI_WIDTH, FUKIDASHI_TOGE_HEIGHT);
    fukidashiTogeArrow = pictures.Add(fukidashiToge->gameObject(), "arrow", "fukidashi_arrow_02", {55, -93});
    CommonLabel* label = pictures.Text(*balloon, "fukidashiTxt", 30, 0.0f, "");
    label->SetParam({{CommonLabel::ParamType::PIVOT, Pivot::LEFT}, {CommonLabel::ParamType::SPACING_Y, 6}});
    m_talk = balloon->AddComponent<TalkBalloon>();
    m_talk->Init(*balloon, *label,
                 {.textSize = 30, .lineDown = 18, .lineChars = 20, .voice = {}, .popVolume = 1.0f});
}

void CafeAuLaitController::InitUI() {
    timeoutBomb->SetDepth(80);
    timeoutBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    timeoutBomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    timeoutBomb->SetFuseLength(0.5f);
    FinishUI(CUTIN, MONITOR);
    spFade = Pictures{ATLAS}.Add(panelFront->gameObject(), "fade_over", "common_solid");
    spFade->SetImageSize(screenSize());
    spFade->gameObject().AddComponent<CoversView>();
    spFade->gameObject().SetActive(false);
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(RECORD_MAX);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::PERCENT_F1);
}

void CafeAuLaitController::ResetParam() { ResetScene(); }

void CafeAuLaitController::ResetScene() {
    m_recipe = RecipeOf(playNumIdx());
    _isTap = false;
    playerCafeBulk = m_recipe.startBulk;
    ShowWholeCafe();
    postEffectRaster->SetEnabled(false);
    spFade->ClearMyTween();
    spFade->gameObject().SetActive(false);
    m_cafe->Reset(m_recipe.isMilk, m_recipe.startBulk);
    m_cafe->customer->Reset(!isFirstPlay());
    const std::shared_ptr<const Texture> head = PlayerHead();
    m_cafe->customer->SetClerk(head);
    m_cafe->clerk->Reset(head);
    m_cafe->SetOrder(m_recipe.target);
    m_talk->Reset();
    m_talk->transform().SetLocalPosition(FUKIDASHI_POS);
    fukidashiNormalArrow->transform().SetLocalPosition({FUKIDASHI_ARROW_OFFSET_X1, FUKIDASHI_ARROW_OFFSET_Y});
    SwitchFukidashi(FukidashiType::NORMAL);
}

// Who looks on has the list of players at the left edge: customer and order stand beside it.
void CafeAuLaitController::ShowWholeCafe() {
    constexpr float LIST_WIDTH = 235, CUSTOMER_LEFT = -305, MACHINE_RIGHT = 330;
    const Vec2 half = Vec2(screenSize()) * 0.5f;
    float size = 1.0f, middle = 0.0f;
    if (!isActivePlayer()) {
        size = std::max((MACHINE_RIGHT - CUSTOMER_LEFT) / (2 * half.x - LIST_WIDTH), 1.0f);
        middle = std::min(CUSTOMER_LEFT + (half.x - LIST_WIDTH) * size, 0.0f);
    }
    mainCamera->transform().SetLocalPosition({middle, (1 - size) * half.y});  // the wall ends where it did
    mainCamera->SetOrthographic(size);
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void CafeAuLaitController::SetShareData() {
    constexpr float ABOVE = 0.0001f;  // so that nobody meets the order by its rounded number
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t bulk = dice.Int(ToInt(Recipe::INIT_MILK_BULK_MIN), ToInt(Recipe::INIT_MILK_BULK_MAX));
        const float milk = dice.Float();
        const bool isMilk = FloatToInt(milk) >= FloatToInt(Recipe::POUR_MILK_THRESHOLD);
        const float target =
            isMilk ? dice.Float(Recipe::CONCENTRATION_VALUE_MIN_MILK, Recipe::CONCENTRATION_VALUE_MAX_MILK)
                   : dice.Float(Recipe::CONCENTRATION_VALUE_MIN, Recipe::CONCENTRATION_VALUE_MAX);
        const float time =
            dice.Float(Recipe::CONCENTRATION_MAX_TIME_LOWER, Recipe::CONCENTRATION_MAX_TIME_UPPER);
        SharePlayerValues({static_cast<float>(bulk), milk, std::floor(target * 100.0f) / 100.0f + ABOVE, time,
                           DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void CafeAuLaitController::GetShareData() {
    disconnectProg = PlayerValues(4, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

Recipe CafeAuLaitController::RecipeOf(int32_t playerIndex) const {
    Recipe recipe;
    recipe.startBulk = PlayerValue(playerIndex, 0, Recipe::INIT_MILK_BULK_MIN, Recipe::INIT_MILK_BULK_MAX);
    recipe.isMilk = PlayerValue(playerIndex, 1, 0.0f, 1.0f) >= Recipe::POUR_MILK_THRESHOLD;
    recipe.target = PlayerValue(playerIndex, 2, Recipe::CONCENTRATION_VALUE_MIN_MILK,
                                Recipe::CONCENTRATION_VALUE_MAX + 0.001f);
    recipe.maxTime = PlayerValue(playerIndex, 3, Recipe::CONCENTRATION_MAX_TIME_LOWER,
                                 Recipe::CONCENTRATION_MAX_TIME_UPPER);
    return recipe;
}

// ---------------------------------------------------------------------------------------------------------
// The order

Routine CafeAuLaitController::StartSetAnime() {
    co_await OpenTurn(BGM);
    co_await TakeOrder();
    co_await ShowPlayerCutin(true);
    ChangeState(State::START_GAME);
}

Routine CafeAuLaitController::TakeOrder() {
    const Ref<Customer> customer = m_cafe->customer;
    if (isFirstPlay()) {
        co_await MyTween::Add(&customer->gameObject(), 0.55f)
            ->Move(Customer::CUSTOMER_SHOW_POS, &MyTween::EaseSineOut)
            ->waitForTweenFinish;
        co_await Seconds(0.3f);
        Sound(SeType::CAFE_PERI);
        co_await customer->SwitchCustomerState(Customer::CustomerState::SKETCHBOOK);
        co_await Seconds(0.4f);
        co_await Say("[000000]この濃さの\nカフェオレを一杯頼む[-]", 1.2f);
    } else {
        co_await Seconds(0.5f);
    }
    co_await Say(m_recipe.isMilk
                     ? "[000000]これより\n[-][3D8CD4]ミルク[-][000000]が濃いと\n飲めないからな[-]"
                     : "[000000]これより\n[-][D41A1A]コーヒー[-][000000]が濃いと\n飲めないからな[-]",
                 1.5f);
    co_await Close();
}

// ---------------------------------------------------------------------------------------------------------
// The pour

Routine CafeAuLaitController::StartGame() {
    _isTap = false;
    progress = 0.0f;
    m_grip.Reset();
    m_cafe->ShowArrow(isOperable());
    GiveTime(PLAY_TIME, Bind(this, [this] { m_cafe->ShowArrow(false); }));
    co_await AwaitPlayer([this] { return AwaitPress(); });

    _isTap = true;
    if (!MeasuresHere()) co_await Seconds(0.1f);
    StopCountDown();
    m_cafe->ShowArrow(false);
    m_cafe->SetPouring(true);
    Sound(SeType::FLYMOON_BUTTON, 0.9f);
    _PlaySe(SeType::CAFE_POUR, 0);
    const double start = Time::Game();
    while (true) {
        _isTap = _isTap && m_grip.Step(isOperable());
        const bool isFull = m_cafe->CafeBulk() >= Recipe::SPILLED_CAFE_BULK;
        if (MeasuresHere() ? !_isTap || isFull : FollowPlay(isFull)) break;
        Pour(static_cast<float>(Time::Game() - start));
        co_await NextFrame();
    }

    m_cafe->SetPouring(false);
    if (m_cafe->CafeBulk() < Recipe::SPILLED_CAFE_BULK) m_cafe->customer->SetFace(STONE);
    StopSe(SeType::CAFE_POUR, true);
    if (MeasuresHere()) SetPlayAddData(ToInt(m_cafe->CafeBulk()));
    GradePlay(ZERO_RECORD_THRESHOLD);
    ShowPoured();
    ChangeState(State::EVALUATION_ANIME);
}

// A finger that was down too early, or is beside the button, doesn't pour.
bool CafeAuLaitController::AwaitPress() {
    if (m_grip.Step(true)) return true;
    if (!Touches::All().empty()) m_cafe->RefuseFinger();
    return false;
}

void CafeAuLaitController::OnStep() {
    if (m_state() == State::START_SET_ANIME && isActivePlayer() && m_grip.IsTouched()) m_cafe->RefuseFinger();
}

void CafeAuLaitController::Pour(float seconds) {
    const float concentration = m_recipe.CalcConcentration(seconds);
    progress = m_recipe.CalcProgress(concentration);
    m_cafe->SetCafeBulk(m_recipe.Bulk(seconds));
    m_cafe->SetConcentration(concentration);
    m_cafe->customer->WatchPour(progress);
}

// On his own phone the cup shows it already; the others take his level.
void CafeAuLaitController::ShowPoured() {
    if (progress > 0.0f) m_cafe->SetConcentration(m_recipe.CalcConcentrationFromProg(progress));
    const int32_t here = isReconnectedPlayProduction() || m_state() == State::RECONNECTING
                             ? ToInt((m_recipe.startBulk + Recipe::SPILLED_CAFE_BULK) * 0.5f)
                             : ToInt(m_cafe->CafeBulk());
    playerCafeBulk = static_cast<float>(GetPlayDataAddValue(0, here, PlayMode::PRODUCTION));
    m_cafe->SetCafeBulk(playerCafeBulk);
}

// A call ends the hold with what is in the cup.
void CafeAuLaitController::OnPaused() {
    if (MeasuresHere() && m_state() == State::START_GAME) _isTap = false;
}

void CafeAuLaitController::OverrideRecord(int32_t playerIndex, float progress_) {
    if (progress_ < PROGRESS_MIN || progress_ > PROGRESS_MAX) return;
    const Recipe::Percentage shown = RecipeOf(playerIndex).CalcParcentage(progress_);
    m_resultDialog->OverrideRecord(ToInt(std::floor(shown.target - shown.result + 0.000001f)), false);
}

// ---------------------------------------------------------------------------------------------------------
// The balloon

void CafeAuLaitController::SwitchFukidashi(FukidashiType type) {
    fukidashiNormal->gameObject().SetActive(type == FukidashiType::NORMAL);
    fukidashiToge->gameObject().SetActive(type == FukidashiType::TOGE);
}

void CafeAuLaitController::SetFukidashiPosAfterZoom() {
    m_talk->transform().SetLocalPosition(FUKIDASHI_POS_ZOOM);
    fukidashiNormalArrow->transform().SetLocalPosition({FUKIDASHI_ARROW_OFFSET_X2, FUKIDASHI_ARROW_OFFSET_Y});
}

Routine CafeAuLaitController::Say(std::string_view text, float standing) {
    constexpr Vec3 TXT_POS{-302, -3.5f};
    return m_talk->Say(std::string(text), standing, TXT_POS, false);
}

Routine CafeAuLaitController::Close() { return m_talk->Close(); }

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine CafeAuLaitController::ReconnectingViewCutin() {
    m_cafe->customer->Reset(true);
    co_await ReturnToCutin(BGM);
}

Routine CafeAuLaitController::ReconnectingPlayProduction() {
    m_cafe->customer->Reset(true);
    co_await ReturnToPlay(BGM);
}

Routine CafeAuLaitController::ReconnectingViewResult() {
    progress = ContainPlayData() ? ActivePlayerPlayData().m_progress : 0.0f;
    m_eval = CalcEvaluation(progress);
    ShowPoured();
    const Ref<Customer> customer = m_cafe->customer;
    customer->Reset(true);
    switch (m_eval) {
        case Evaluation::COOL:
            customer->SetState(Customer::CustomerState::COOL2);
            customer->SetTrophyDown();
            customer->ThumbsUp(0.0f);
            customer->StartTears();
            break;
        case Evaluation::OVER:
            customer->SetState(Customer::CustomerState::OVER3);
            postEffectRaster->SetEnabled(true);
            break;
        default: customer->SetState(Customer::CustomerState::GOOD);
    }
    if (m_eval == Evaluation::ZUZUBELL && m_recipe.isMilk) m_resultDialog->messageId = MILK_MESSAGE;
    if (m_eval != Evaluation::TIMEOUT) co_await CameraZoomAnim(0.2f);
    if (playerCafeBulk >= Recipe::SPILLED_CAFE_BULK) co_await m_cafe->SpilledCafeAnim(5.0f);
    co_await FadeOutForReconnecting();
}

std::optional<Vec2> CafeAuLaitController::Finger(float until) {
    const auto* game = GetSceneController<CafeAuLaitController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable() || game->progress >= until)
        return {};
    return Vec2{375.0f, 667.0f + Cafe::BUTTON_POUR_POS.y};
}

}  // namespace game::cafeaulait

namespace game {

extern constinit const MiniGame CafeAuLaitGame{
    {"CafeAuLait", MakeMiniGame<cafeaulait::CafeAuLaitController>}, {}, [] {
        return cafeaulait::CafeAuLaitController::Finger(0.95f);
    }};

}  // namespace game
