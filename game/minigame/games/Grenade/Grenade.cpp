// The scene, the set-up of a turn and the pull. What follows it is in Endings.cpp.
#include "game/minigame/games/Grenade/Grenade.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/ui/CommonSprite.h"

namespace game::grenade {
namespace {

constexpr SoundManager::BgmType BGM = SoundManager::BgmType::PPAP;
constexpr int32_t PLAY_TIME = 7;

// A recruit who salutes.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {-30, -120},
                           .angle = 1.5f,
                           .layers = {{.picture = CutinFacts::FACE, .at = {71, 471}, .scale = 1.1f},
                                      {.picture = "tyousensya", .pivot = Pivot::BOTTOM},
                                      {.picture = "tyousensya_met", .at = {71, 610}},
                                      {.picture = "tyousensya_arm",
                                       .at = {-225.6f, 223},
                                       .pivot = Pivot::LEFT,
                                       .angles = {0, 0, 58}}},
                           .balloon = {.words = "サー!\nイエッサー!", .wordsSize = 46}};
constexpr MonitorFacts MONITOR{
    .atlas = ATLAS,
    .pictures = {"op_pine_01", "op_pine_02"},
    .text = "ギリギリまでピンを引け！",
    .operation = ConstantsType::GameOperationType::DRAG,
    .fingerPos = {-68, -25},
    .fingerScale = {-1, 1, 1},  // to the right
    .changes = {{0.0f, 0, 0.1f}, {55.0f / 158.0f, 1, 0.6f}, {148.0f / 158.0f, 0, 0.1f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void GrenadeController::SetStateInit() {
    isTimeoutWithExp = false;  // who holds the ring until the end keeps what he has dared
    // Runs after Reset, which leaves stick, ring and lever where the last turn put them;
    // SetPinSize gives them their places again. The length is that of the player whose turn it is.
    _initStartGameWait = Bind(this, [this] { m_camp->SetPinSize(PinOf(playNumIdx())); });
    m_camp->Reset();
    _initStartGameWait();
}

void GrenadeController::InitObj() {
    mainCamera->transform().SetLocalPosition({});
    m_camp = Util::CreateObject<Camp>(&gameObject(), "Camp");
    m_camp->Build(panelMain->gameObject());
    // The grip watches the ring, which exists only once Build has run.
    m_grip = Grip(m_camp->pin_ring->gameObject(), *mainCamera);
}

void GrenadeController::InitUI() {
    timeoutBomb->SetDepth(40);
    timeoutBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    timeoutBomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    timeoutBomb->SetFuseLength(0.5f);
    FinishUI(CUTIN, MONITOR);
    m_resultDialog->evalThreshold = {1.0f, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::CENTI_METER_F2);
}

void GrenadeController::ResetParam() {
    // Stopped before the reset, or a routine still running could show a crack, make smoke or
    // change the sergeant's pose in the fresh scene. The camera goes back to zero in case a
    // vibration was cut short.
    StopRunning();
    mainCamera->transform().SetLocalPosition({});
    m_camp->Reset();
}

void GrenadeController::StopRunning() {
    for (RoutineHandle* one : {&showFukidashi, &smokeGenerate, &cracking, &m_glow}) one->Stop();
}

void GrenadeController::OnStep() {
    m_camp->StepSmoke();
    // While the turn is still being set up, a touch on the ring is answered with a slip instead of
    // a pull. The smoke above is moved in every state, since it outlasts the routine that makes
    // it.
    if (m_state() == State::START_SET_ANIME && isActivePlayer() && m_grip.IsTouched()) m_camp->RefuseFinger();
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void GrenadeController::SetShareData() {
    // Two values for each player, and their order matters: PinOf reads the length at index 0,
    // GetShareData the substitute for a lost connection at index 1.
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t length = Phone::Current().GameRandom().Int(0, Pin::LENGTHS);
        SharePlayerValues(
            {IntToFloat(length), DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void GrenadeController::GetShareData() {
    disconnectProg = PlayerValues(1, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

// A whole number among fractions.
Pin GrenadeController::PinOf(int32_t playerIndex) const {
    // The length was shared as a fraction. Should it come back a hair too small, as 2.9999998, the
    // tiny addition lifts it over 3 before the conversion to a whole number.
    return m_camp->MakePin(
        FloatToInt(PlayerValue(playerIndex, 0, 0.0f, IntToFloat(Pin::LENGTHS - 1)) + 0.000001f));
}

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine GrenadeController::StartSetAnime() {
    co_await OpenTurn(BGM);
    if (isFirstPlay()) {
        co_await m_camp->ShowFukidashi("新兵!\nお前の度胸を\n見せてみろ!", 1.5f);
        co_await m_camp->HideZadedFukidashi(0.4f);
    }
    co_await ShowPlayerCutin(true);
    co_await SetPinAnim();
    ChangeState(State::START_GAME);
}

// The whole pin, beside its hole, and then into it.
Routine GrenadeController::SetPinAnim() {
    const Ref<GameObject> pin = m_camp->pinContainer;
    // The stick reaches from pin.start to the left by its length, so this puts its middle at x =
    // -30. With a length of 400 and the hole at -200 the container goes to 370, and the stick
    // covers -230 to 170.
    const float beside = 0.5f * static_cast<float>(m_camp->pin.Length()) - m_camp->pin.start.x - 30.0f;
    pin->SetActive(true);
    pin->transform().SetLocalPosition({1600, 0});
    Sound(SeType::ACHIRA_KASHIKOMARI, 0.5f, 0.1f);
    co_await MyTween::Add(pin.get(), 0.65f)->Move({beside, 0}, &MyTween::EaseCubicOut)->waitForTweenFinish;
    ShowWatching(false);
    co_await m_camp->ShowFukidashi("ピンの長さを\n覚えておけ!", 2.2f);
    co_await m_camp->HideZadedFukidashi(0.4f);
    ShowWatching(true);
    Sound(SeType::PPAP_PIN3, 1.0f, 0.45f);
    // Back at zero the stick's end lies at pin.start, in the hole. The pull relies on it, as Drag
    // reckons in the coordinates of this container.
    co_await MyTween::Add(pin.get(), 0.5f, 0.1f)->Move({}, &MyTween::EaseBackIn)->waitForTweenFinish;
    co_await Seconds(0.1f);
    // Not awaited, so the player may already pull while the sergeant is speaking; HideWords then
    // cuts him short.
    showFukidashi = StartRoutine(m_camp->ShowFukidashi("さあ!\nギリギリまで\nピンを引け!", 1.2f));
}

// ---------------------------------------------------------------------------------------------------------
// The pull

Routine GrenadeController::StartGame() {
    // Grip, offset and release flag still hold what the last turn left in them and have to be
    // cleared before anybody grabs.
    m_grip.Reset();
    m_ringOffset.reset();
    _isEnabledRelease = false;
    const Pin& pin = m_camp->pin;
    progress = pin.StartPosProgress();
    m_camp->ShowArrow(isOperable());
    GiveTime(PLAY_TIME, Bind(this, [this] {
                 m_camp->ShowArrow(false);
                 HideWords();
             }));
    co_await AwaitPlayer([this] { return AwaitGrab(); });

    isOperated = true;
    m_camp->ShowArrow(false);
    HideWords();
    m_camp->ChangeZadedState(Camp::ZadedState::LOOK);
    const PullPace pace{.lowest = pin.StartPosProgress()};
    while (true) {
        const float value = Drag();
        // The picture below follows progress, not the value just dragged, so it comes after the
        // relay.
        if (RelayPlay(pace, HasEnded(value), value)) break;
        m_camp->SetPinPos(pin.GetPinPosFromProg(progress));
        // The share of this pin's own way, as pins begin at different progress. From 0.2 to a
        // maximum of 1, a progress of 0.6 is half of it.
        m_camp->Fear((progress - pin.StartPosProgress()) / (PROGRESS_MAX - pin.StartPosProgress()));
        m_camp->ShowArrow(isOperable() && !m_grip.IsHeld());  // he has let go too early
        co_await NextFrame();
    }
    m_camp->ShowArrow(false);
    GradePlay(ZERO_RECORD_THRESHOLD);
    // Leaving the loop skips its SetPinPos, so the pin is drawn once more. ShowInside later
    // measures the rest of the pin from where the stick stands.
    m_camp->SetPinPos(pin.GetPinPosFromProg(progress));
    ChangeState(State::EVALUATION_ANIME);
}

// A finger that was down too early, or is beside the ring, doesn't hold it.
bool GrenadeController::AwaitGrab() {
    if (m_grip.Step(true)) return true;
    if (!Touches::All().empty()) m_camp->RefuseFinger();
    return false;
}

void GrenadeController::HideWords() {
    // The text must be stopped before the balloon is closed, or both routines would work on it at
    // once. The closing takes over the same handle, so StopRunning reaches it too.
    showFukidashi.Stop();
    showFukidashi = StartRoutine(m_camp->HideZadedFukidashi(0.15f, &MyTween::EaseSineOut));
}

// The ring keeps its distance from the finger; taken far beside it, it jumps under it.
float GrenadeController::Drag() {
    m_grip.Step(isOperable());
    const Pin& pin = m_camp->pin;
    GameObject& container = *m_camp->pinContainer;
    const auto ring = static_cast<float>(m_camp->pin_ring->width());
    const float finger = m_grip.Finger(container).x, moved = m_grip.Moved(container).x;
    // Decided once in a turn, at the first drag after the grab; taking the ring again later
    // doesn't shift it.
    if (!m_ringOffset) {
        // The finger less its movement is the point of the grab. With a ring 100 wide, a grab 130
        // beside the hole gives 130 - 50 = 80, and the ring's middle comes under the finger. A
        // grab at 60 is on the ring and gives 0.
        const float aside = finger - moved - pin.start.x;  // where he took it
        m_ringOffset = aside >= ring - 10.0f ? aside - 0.5f * ring : 0.0f;
    }
    // The pin can't be pushed deeper than its start. It may go a little past EndX, because
    // HasEnded takes it for pulled out only above PROGRESS_MAX, not at it.
    return pin.CalcProgress(
        std::clamp(pin.start.x + moved + *m_ringOffset, pin.start.x, pin.EndX() + Pin::BEYOND));
}

bool GrenadeController::HasEnded(float value) {
    // Stays set once the pin has moved by PLAY_THRETHOLD, even if it is pushed back. Before that,
    // letting go doesn't end the pull and the ring can be taken again.
    _isEnabledRelease = _isEnabledRelease || value >= m_camp->pin.StartPosProgress() + PLAY_THRETHOLD;
    return (_isEnabledRelease && !m_grip.IsHeld()) || value > PROGRESS_MAX || (isBombStart && isBombEnd);
}

// Who never moved his pin gets a point for being there.
void GrenadeController::OverrideRecord(int32_t playerIndex, float progress_) {
    if (progress_ < PROGRESS_MIN || progress_ > PROGRESS_MAX) return;
    // The length differs from player to player, so the start has to come from the pin of the one
    // whose record this is, not from the one on show.
    const Pin pin = PinOf(playerIndex);
    if (pin.GetPinPosFromProg(progress_).x - pin.start.x < 0.1f) m_resultDialog->OverridePoint(1);
}

std::optional<Vec2> GrenadeController::Finger(float until) {
    const auto* game = GetSceneController<GrenadeController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable()) return {};
    // Down on the ring, then a little further in each step, and off once it is there.
    constexpr float STEP = 6.0f, INTO_RING = 40.0f;
    const Pin& pin = game->m_camp->pin;
    const Vec2 grab = Vec2{375.0f + INTO_RING, 667.0f} + pin.start.xy();
    // The same point until the ring has been held, 40 to the right of the pin's start.
    if (!game->m_grip.HasHeld()) return grab;
    if (game->progress >= until) return {};
    // Measured from where the pin is now, so the finger keeps 6 ahead of it.
    const float way = pin.GetPinPosFromProg(game->progress).x - pin.start.x + STEP;
    // The way to the wanted progress: with 0.94 and a WAY of 500 it ends 30 before EndX. The added
    // 0.01 keeps rounding from leaving progress just short of until, where the finger would stay
    // down.
    const float whole = pin.EndX() - (1.0f - until) * Pin::WAY - pin.start.x + 0.01f;
    return grab + Vec2{std::min(way, whole), 0.0f};
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine GrenadeController::ReconnectingViewCutin() {
    co_await ReturnToCutin(BGM);
    co_await SetPinAnim();
}

Routine GrenadeController::ReconnectingPlayProduction() {
    // Reset has hidden the pin, and SetPinAnim, which otherwise shows it, isn't run on this way
    // back.
    m_camp->pinContainer->SetActive(true);
    co_await ReturnToPlay(BGM);
}

Routine GrenadeController::ReconnectingViewResult() {
    progress = ContainPlayData() ? ActivePlayerPlayData().m_progress : 0.0f;
    m_eval = CalcEvaluation(progress);
    if (m_eval == Evaluation::OVER) {
        // The end of OverAnimation without its course: grenade gone, sergeant fallen and sooty,
        // all three cracks in place.
        m_camp->grenadeContainer->SetActive(false);
        m_camp->ChangeZadedState(Camp::ZadedState::OVER2);
        m_camp->Blacken(true);
        const Vec3 first = CrackPos(0, {});
        for (size_t i = 0; i < 3; ++i) m_camp->ShowCrack(i, CrackPos(i, first));
    } else {
        m_camp->pinContainer->SetActive(true);
        // The end of CommonAnimation, with times of 0. A negative progress leaves the grenade
        // closed and at its place, with the pin in it.
        if (progress >= 0.0f) {
            m_camp->grenadeContainer->transform().SetLocalPosition({m_camp->ToMiddle(), 0});
            m_camp->FadeGrenade(Camp::GRENADE_FADE_ALPHA, 0.0f);
            // Before ShowInside, which works out the rest of the pin from the position of the
            // stick.
            m_camp->SetPinPos(m_camp->pin.GetPinPosFromProg(progress));
            m_camp->ShowInside(0.0f, FaceOf(m_eval));
        }
        if (m_eval == Evaluation::COOL) m_camp->ChangeZadedState(Camp::ZadedState::CRAZY1);
    }
    co_await FadeOutForReconnecting();
}

}  // namespace game::grenade

namespace game {

// A const at namespace scope is visible only in its own source file unless it is declared extern.
extern constinit const MiniGame GrenadeGame{{"Grenade", MakeMiniGame<grenade::GrenadeController>}, {}, [] {
                                                return grenade::GrenadeController::Finger(0.94f);
                                            }};

}  // namespace game
