/*
 * Runs a game in which a stopwatch must be stopped just before an ordered number of seconds while
 * a cat gets in the way. TurnGame either plays the serving scene or, if the result is already
 * there or the phone was away, jumps to its end; both lead to StartWatch, which lets Run work. Run
 * shows the time, reports the tap, and hands over to Judge once the watch has reached the stopped
 * time. Times are hundredths of a second, targets whole seconds, and the stop travels as the
 * second of three values.
 */
#include "game/minigame/games/NoodlesStop/NoodlesStop.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/minigame/games/NoodlesStop/Rules.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Stage.h"

namespace game::noodlesstop {
namespace {

constexpr Vec2 ARM_AT{375, 1117};
// Heights grow downwards here, so larger numbers lie lower.
constexpr float AWAY = 3667.0f;  // far below the screen
constexpr float CAT_Y = 1677.0f;
constexpr Vec3 MOUTH{375, 400};      // of the gourmet in heaven
constexpr Vec2 DISPLAY{-280, -233};  // the watch's, from its face
constexpr Vec2 DIGIT{42, 77};
constexpr float COLON_WIDTH = 22.0f, DIGIT_GAP = 2.0f;

// The critic sits behind the table, the cup before it, then the arm with its display; the cat is
// in front of them all, so it can cover the watch.
constexpr Order TABLE = 50, CUP = 55, ARM = 65, DISPLAY_ORDER = 75, STEAM = 75, BURST = 75, CAT = 85,
                CRITIC = 10;

class Steam : public Actor {
public:
    void Appear(Vec2 at) {
        m_at = at + Vec2{Chance().Float(-30, 30), Chance().Float(-20, 10)};
        m_drift = {Chance().Float(-2, 2), -3.0f - Chance().Float(0, 0.5f)};
        drawZoomImage(gameObject(), "AtlasBeerPour/steam", {.size = {130, 130}, .order = STEAM});
        setObjectPos(gameObject(), m_at);
    }
    void Run() override {
        m_at += m_drift;
        setObjectPos(gameObject(), m_at);
        m_life.Step(0.02f, 1.0f / 74.0f);
        // Leaves at once, so that no size is set on an actor that has ended.
        if (m_life.IsOver()) return End();
        transform().SetLocalScale({m_life.Size(), m_life.Size(), 1.0f});
    }

private:
    Vec2 m_at, m_drift;
    PuffLife m_life;
};

constexpr CutinFacts CUTIN{
    .atlas = "AtlasBeerPour",
    .at = {30, 100},
    .width = 650,
    .layers = {{.picture = "cook"},
               {.picture = CutinFacts::FACE, .at = {-50, 75}, .scale = 270 / CutinFacts::FACE_SIZE},
               {.picture = "cook_hat", .at = {-45, 190}}},
    .bubble = {.words = "本物のラーメンを\n見せてやるよ。", .at = {-150, 160}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasBeerPour",
                               .pictures = {"op_men01", "op_men02"},
                               .text = "完成時間ギリギリで\nタップして止めろ！",
                               .fingerPos = {40, -50},
                               .changes = {{0.0f, 0, 0.0f}, {0.33f, 1, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void NoodlesStop::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::TIME_SS_1_100, false);
}

// All players share one target, but each gets a stop of his own, between 2.5 and 1.2 seconds too
// early: for a target of 10 that is 750 to 880.
std::vector<NoodlesStop::FirstData> NoodlesStop::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    const int32_t target = random.Int(SHORTEST_TARGET, LONGEST_TARGET + 1);
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) data.push_back({target, target * 100 - 250 + random.Int(0, 131)});
    return data;
}

int32_t NoodlesStop::Target() const { return dataMinig(SHORTEST_TARGET, LONGEST_TARGET); }

// Makes only what is seen from the start. Cup, cat, kettle and arm depend on the order and wait
// for BuildPlay, which is why SetZoom has to manage without a cup.
void NoodlesStop::Build() {
    GameObject& game = m_stage->game();
    drawZoomImage(game, "AtlasBeerPour/noodles_hall", {.at = {375, 352}, .size = {1000, 1200}});
    m_table = &drawZoomImage(game, "AtlasBeerPour/noodles_table",
                             {.at = {375, 1167}, .size = {1000, 850.8f}, .order = TABLE})
                   ->gameObject();
    m_critic = makeModel(game, "NoodlesStop/ch_bisyokuka", {.at = {375, 667}, .order = CRITIC});
    m_isRunning = false;
    m_time = m_step = 0;
    m_score = {};
}

// Makes the things of the turn and puts them out of sight: the cup above the screen, the kettle to
// the right, cat and arm far below. Target() must be settled by now, because the cup carries its
// number.
void NoodlesStop::BuildPlay() {
    GameObject& game = m_stage->game();
    const Vec2 margins = m_stage->margins();
    m_cup = makeModel(game, "NoodlesStop/cupmen",
                      {.at = {375, -170 - margins.y}, .scale = {0.7f, 0.7f}, .order = CUP});
    // The cup has a child named after the seconds; only the ordered one is switched on.
    if (GameObject* target = m_cup->FindBelow(ToText(Target()))) target->SetActive(true);

    m_path = Chance().Int(0, PATHS);
    // The lower half of the paths comes from the left, the upper half mirrored from the right.
    // Path 0 and path PATHS / 2 thus use the same move.
    const bool isRight = m_path >= PATHS / 2;
    m_cat = makeModel(game, "NoodlesStop/cat",
                      {.at = {isRight ? 525.0f : 225.0f, AWAY},
                       .scale = {isRight ? -1.2f : 1.2f, 1.2f},
                       .angles = {0, 0, isRight ? 16.0f : -16.0f},
                       .order = CAT});
    auto* cat = m_cat->GetComponent<Animator>();
    cat->SetInteger("move", m_path % (PATHS / 2));
    // The move is set and stepped by zero before the animator stops; Run starts it at 1.50
    // seconds.
    cat->Advance(0.0f);
    cat->SetEnabled(false);  // until it comes

    m_kettle = &drawZoomImage(
                    game, "AtlasBeerPour/kettle",
                    {.at = {1335 + margins.x, 17}, .pivot = Pivot::RIGHT, .size = {550, 753}, .order = CUP})
                    ->gameObject();
    m_armAt = {ARM_AT.x, AWAY};
    m_arm = makeModel(game, "NoodlesStop/ude", {.at = m_armAt, .order = ARM});

    m_digits.clear();
    GameObject& face = *m_arm->Find("ude");  // the figure itself has this name, too
    // The row is 4 * 42 + 22 + 4 * 2 = 198 wide and starts at -280 - 99 = -379, which puts the
    // colon's centre exactly on DISPLAY.x.
    float x = DISPLAY.x - (4 * DIGIT.x + COLON_WIDTH + 4 * DIGIT_GAP) * 0.5f;
    for (int32_t i = 0; i < 5; ++i) {
        const float width = i == 2 ? COLON_WIDTH : DIGIT.x;
        m_digits.push_back(drawZoomImage(
            face, i == 2 ? "AtlasBeerPour/watch_dot" : "AtlasBeerPour/watch_0",
            {.at = {x + width * 0.5f, DISPLAY.y}, .size = {width, DIGIT.y}, .order = DISPLAY_ORDER}));
        x += width + DIGIT_GAP;
    }
    ShowTime(0);
}

// Also sets m_time, by which Run decides, so the play goes by just what the watch shows. It is
// capped at LONGEST_OVER past the target. 1234 becomes 1, 2, colon, 3, 4; the third place is the
// colon and keeps its picture.
void NoodlesStop::ShowTime(int32_t hundredths) {
    m_time = std::min(hundredths, Target() * 100 + LONGEST_OVER);
    const int32_t digits[] = {m_time / 1000, m_time / 100 % 10, 0, m_time / 10 % 10, m_time % 10};
    for (size_t i = 0; i < m_digits.size(); ++i)
        if (i != 2) swapSRSprite(*m_digits[i], "AtlasBeerPour/watch_" + ToText(digits[i]));
}

// Keeps the place as well, since Run and Judge move the arm on from where it last was.
void NoodlesStop::MoveArm(Vec2 at) {
    m_armAt = at;
    setObjectPos(*m_arm, at);
}

// 0 is the wide view, 1 the near one: the table doubles in size, and the cup grows from 0.7 to 1
// and rises from 807 to 507. It sets the cup's place outright, so it must not run together with
// another movement of the cup.
void NoodlesStop::SetZoom(float zoom) {
    m_table->transform().SetLocalScale({1.0f + zoom, 1.0f + zoom, 1.0f});
    setObjectPos(*m_table, {375, 1167 - 280 * zoom});
    setObjectPos(*m_critic, {375, 667 + 100 * zoom});
    if (!m_cup) return;
    const float scale = 0.7f + 0.3f * zoom;
    m_cup->transform().SetLocalScale({scale, scale, 1.0f});
    setObjectPos(*m_cup, {375, 807 - 300 * zoom});
}

// Puts everything where Serve would have left it. What is already built stays, so it may also be
// called halfway.
void NoodlesStop::SetPlayPositions() {
    if (!m_cup) BuildPlay();
    SetZoom(1.0f);
    MoveArm(ARM_AT);
    if (m_kettle) m_kettle->Destroy();
}

// A figure that is gone is passed over; one that is there must have an Animator.
void NoodlesStop::Trigger(GameObject* figure, std::string_view name) {
    if (figure) figure->GetComponent<Animator>()->SetTrigger(name);
}

// ---------------------------------------------------------------------------------------------------------
// From the order to the first second

Routine NoodlesStop::Odem() {
    if (hitorime()) {
        co_await Seconds(10 / 60.0f);
        m_fuki.migAllFuki(m_stage->ui(), "みせてもらおうか。\n究極のラーメンとやらを！",
                          {.at = {315, 317},
                           .frame = BalloonFrame::MARU_W,
                           .steps = 120,
                           .scale = 1.2f,
                           .size = 42,
                           .offset = {0, -50},
                           .isWide = true});
        // The cut-in must not start over the open speech bubble.
        co_await Until([this] { return !m_fuki.IsOpen(0); });
    }
    co_await waitCutin();
    co_await Seconds(0.5f);
}

void NoodlesStop::TurnGame() {
    if (!ContainPlayData() && !isSelfReconnected) {
        BuildPlay();
        return Perform(Serve());
    }
    // He has been quicker than this phone, or it was away: straight to the watch.
    SetPlayPositions();
    // Sets m_isRunning, so cup, cat and arm must exist before: Run uses them without asking.
    StartWatch();
}

// First the cup drops, bounces, and view and arm move in; then the kettle pours. Both loops count
// frames, and the watch starts only after the second.
Routine NoodlesStop::Serve() {
    const Vec2 margins = m_stage->margins();
    for (int32_t t = 0; t < 100; ++t) {
        if (t >= 9 && t <= 19)
            setObjectPos(*m_cup, {375, 807 - static_cast<float>(19 - t) * (margins.y + 977) / 10});
        if (t == 19) Sound(SeType::MINUT_CUP_TON);
        // One swing takes 10 frames, and its height shrinks from 19 to 0, so the cup rests at
        // exactly 807 before SetZoom takes it over at frame 59.
        if (t >= 20 && t <= 39)
            setObjectPos(*m_cup, {375, 807 + SinDegrees(static_cast<float>(t - 19) * 36) *
                                                 static_cast<float>(39 - t)});
        if (t >= 59 && t <= 79) SetZoom(Share(t, 59, 79));
        if (t >= 69 && t <= 89) MoveArm({ARM_AT.x, ARM_AT.y + 1500 * (1 - Share(t, 69, 89))});
        co_await NextFrame();
    }
    Trigger(m_cup.get(), "open");
    for (int32_t k = 1; k <= 100; ++k) {
        // The kettle comes in 20 frames, stays until frame 60 and is gone by 80. At 1 it is off to
        // the right and upright, at 0 over the cup and tilted by 30 degrees.
        const float away = k <= 60 ? 1 - Share(k, 0, 20) : Share(k, 60, 80);
        setObjectPos(*m_kettle, {1035 + away * (margins.x + 300), 17 - 200 * away});
        m_kettle->transform().SetLocalAngles({0, 0, 30 * (1 - away)});
        if (k == 25) {
            Sound(SeType::MINUT_CUP_BOIL);
            m_water =
                &drawZoomImage(m_stage->game(), "AtlasBeerPour/hot_water", {.at = {470, 112}, .order = CUP})
                     ->gameObject();
        }
        if (m_water)
            m_water->transform().SetLocalScale({1, k < 59 ? Share(k, 24, 30) : 1 - Share(k, 58, 62), 1});
        if (k >= 30 && k <= 60 && k % 10 == 0) makeAct<Steam>(m_stage->game(), "Steam")->Appear({435, 317});
        co_await NextFrame();
    }
    m_kettle->Destroy();
    Trigger(m_cup.get(), "open");
    StartWatch();
}

// From here on Run is at work. The step count starts anew with the watch, as the arm's dodging and
// the cat's cries go by it.
void NoodlesStop::StartWatch() {
    ShowWatching(false);  // it would lie on the watch
    Sound(SeType::MINUT_WATCH);
    Trigger(m_arm.get(), "open");
    m_stopwatch.Restart();
    m_isRunning = true;
    m_step = 0;
}

// ---------------------------------------------------------------------------------------------------------
// The play

void NoodlesStop::Run() {
    // The time comes from the stopwatch and not from counted frames, so a slow phone shows the
    // same time; only dodging and sounds go by m_step.
    if (!m_isRunning) return;
    ++m_step;
    const int32_t target = Target() * 100;
    const bool isLate = isSelfReconnected && ContainPlayData();  // all others have seen it
    // With the play long over, the watch jumps to its end, so the result follows without a second
    // wait.
    ShowTime(isLate ? target + LONGEST_OVER : static_cast<int32_t>(m_stopwatch.Milliseconds() / 10));

    if (m_time >= 150 && !m_cat->GetComponent<Animator>()->IsEnabled())
        m_cat->GetComponent<Animator>()->SetEnabled(true);
    // The cat rises between 1.50 and 2.00 seconds; at 1.75 it is halfway up.
    const float below = (m_stage->margins().y + 900) * (1 - Share(m_time, 150, 200));
    setObjectPos(*m_cat, {objectPos(*m_cat).x, CAT_Y + below});
    // The dodges add up in m_armAt, so the arm can wander off; Judge brings it back.
    MoveArm(m_armAt + DodgeOf(m_path, m_step));
    m_cat->FindBelow("grin")->SetActive(m_time >= target - 150);  // now it matters most
    if (m_step == 80) Sound(SeType::MINUT_CAT_1);
    if (m_step == 160 || m_step == 480) Sound(SeType::MINUT_CAT_2);

    // Only the phone that measures reports a tap, and none before FIRST_STOP.
    if (MeasuresHere() && touch().hasDropped && m_time >= FIRST_STOP)
        sndParam({0, static_cast<float>(Exactly(m_time, Target())), 0});
    if (!IsPlayed(m_time >= target + LONGEST_OVER)) return;
    const int32_t stopped = static_cast<int32_t>(ghostat()[1]);
    // The stop may be known before this phone's watch has got there. It then runs on until it is
    // within EXACT of it, and ShowTime sets the true value.
    if (m_time + EXACT < stopped) return;

    // Must be off before Judge, which destroys the cat and the arm that Run would go on moving.
    m_isRunning = false;
    m_stopwatch.Reset();
    ShowTime(stopped);
    m_score = Grade();
    Perform(Judge());
}

Score NoodlesStop::createScore() { return ScoreOf(static_cast<int32_t>(ghostat()[1]), Target()); }

NoodlesStop::Values NoodlesStop::ValuesFor(GameResusltType grade) const {
    const int32_t target = Target();
    // Takes what is left to the target; a negative number means too late. For a target of 10,
    // CRAZY gives 975, NICE 900, CHICKEN 650 and OVER 1050.
    const auto stop = [&](int32_t left) { return Values{0, static_cast<float>(target * 100 - left), 0}; };
    switch (grade) {
        case GameResusltType::NONE:
            return {0, static_cast<float>(picNPCData(target * 100 - 250, target * 100 - 120)), 0};
        case GameResusltType::CRAZY: return stop(25);
        case GameResusltType::NICE: return stop(10 * target);
        case GameResusltType::CHICKEN: return stop(350);
        case GameResusltType::OVER: return stop(-50);
        default: return stop(-LONGEST_OVER);
    }
}

// Forces a received stop into the range that can occur for any order and drops fractions; the two
// unused values become zero. The upper bound goes by the longest target, not by the present one.
NoodlesStop::Values NoodlesStop::Kept(Values received) const {
    return {0, std::floor(std::clamp(received[1], float{FIRST_STOP}, LONGEST_TARGET * 100.0f + LONGEST_OVER)),
            0};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine NoodlesStop::Judge() {
    // Clears the play away, holds the watch up beside the ordered number, goes back to the wide
    // view and only then lets the critic eat. The game closes after the chosen ending has run to
    // its end.
    HidePlates(0.0f, false);
    StopSe(true);
    Sound(SeType::MINUT_WATCH);
    Trigger(m_arm.get(), "open");
    m_cat->GetComponent<Animator>()->SetEnabled(false);

    Trigger(m_critic.get(), "compare");
    Sound(SeType::MINUT_ROLL, 1.0f, 1.0f);
    for (int32_t k = 1; k <= 90; ++k) {  // the cat goes, the watch comes back to the middle
        if (k < 60)
            setObjectPos(*m_cat,
                         {objectPos(*m_cat).x, CAT_Y + (m_stage->margins().y + 900) * Share(k, 0, 60)});
        if (k == 60) m_cat->Destroy();
        // A tenth of the remaining way each frame: after 22 frames about a tenth is left, after 90
        // practically nothing.
        MoveArm(m_armAt + (ARM_AT - m_armAt) * 0.1f);
        co_await NextFrame();
    }
    for (int32_t t = 0; t < 150; ++t) {  // it is held up to be read
        // Grows to 1.285 between frames 19 and 38, stays so until 100 and is back at 1 by 119.
        const float scale = 1 + 0.285f * (t < 100 ? Share(t, 19, 38) : 1 - Share(t, 100, 119));
        m_arm->transform().SetLocalScale({scale, scale, 1});
        ShowTarget(t);
        co_await NextFrame();
    }
    // The sine of 0 brings the number back to its plain size, at whatever point the beat broke
    // off.
    ShowTarget(0);
    Trigger(m_critic.get(), "wait");
    for (int32_t t = 0; t < 90; ++t) {
        MoveArm({ARM_AT.x, ARM_AT.y + 1500 * Share(t, 0, 20)});
        // Moves the cup too, back to its place on the table, where the endings expect it.
        SetZoom(1 - Share(t, 9, 29));
        if (t == 29) SoundManager::instance().StopBgm(4.0f);  // he chews to the last of it
        co_await NextFrame();
    }
    m_arm->Destroy();

    Sound(SeType::MINUT_CUP_PERI);
    Trigger(m_cup.get(), "haga");
    switch (m_score.inEva) {
        case Eva::CRAZY: co_await EatGood(true); break;
        case Eva::NICE: co_await EatGood(false); break;
        case Eva::CHICKEN: co_await EatBad(); break;
        // Whatever is none of the three grades above ends with the burst.
        default: co_await Burst();
    }
    closeGame();
}

// The ordered seconds beat on the cup, against those on the watch.
void NoodlesStop::ShowTarget(int32_t step) {
    GameObject* number = m_cup->FindBelow(ToText(Target()));
    if (!number) return;
    // One beat lasts 30 frames, with 1.22 as its height at the 15th.
    const float size = 1.0f + 0.22f * std::abs(SinDegrees(static_cast<float>(step) * 6));
    number->transform().SetLocalScale({size, size, 1});
}

Routine NoodlesStop::EatGood(bool isPerfect) {
    co_await Seconds(0.8f);
    Sound(SeType::MINUT_EAT_GOOD);
    Trigger(m_critic.get(), "high");
    co_await Seconds(1.8f);
    Trigger(m_critic.get(), isPerfect ? "high" : "mid");
    if (isPerfect) {
        PlayClimax(SeType::MINUT_RES_GOOD, SeType::CLIMAX_BLAST, 0.2f);
        co_await ShineWithJoy();
    } else {
        Sound(SeType::MINUT_RES_BAD, 1.0f, 0.3f);
        co_await Seconds(1.2f);
    }
}

// So good that light bursts from his mouth.
Routine NoodlesStop::ShineWithJoy() {
    // Frames: the beam appears at 12, is fully open at 18, begins to close after 92 and is shut at
    // 102, when the loop ends.
    constexpr int32_t BREATH = 12, BURSTS = 18, CLOSES = 92, STEPS = 102;
    Ref<SpriteRenderer> beam;
    for (int32_t n = 1; n <= STEPS; ++n) {
        if (n == BREATH) {
            beam = drawZoomImage(m_stage->game(), "AtlasBeerPour/beam", {.at = MOUTH, .order = BURST});
            Sound(SeType::GIRI2_CRAZY_APPLAUSE_1, 0.8f, 0.4f);
            DeviceVibration();
        }
        if (beam) {
            // Two frames narrow, two frames wide; only the width flickers.
            const float flicker = n % 4 < 2 ? 1.0f : 1.12f,
                        open = Share(n, BREATH - 1, BURSTS) - Share(n, CLOSES, STEPS);
            beam->transform().SetLocalScale({open * flicker * 1.8f, open * 2.2f, 1});
        }
        const float rest = n < BREATH ? 0.0f : 1 - Share(n, BREATH, 60);
        // The sine jumps between 0 and about 0.87 up and down, a tremor of three frames. It fades
        // out by frame 60, so the camera is left at rest.
        m_stage->setCamera({0, 24 * rest * SinDegrees(static_cast<float>(n) * 120)});
        co_await NextFrame();
    }
    beam->gameObject().Destroy();
}

Routine NoodlesStop::EatBad() {
    co_await Seconds(0.8f);
    Trigger(m_cup.get(), "kara");
    Trigger(m_critic.get(), "mid");
    Sound(SeType::MINUT_EAT_BAD, 1.0f, 0.2f);
    Sound(SeType::MINUT_RES_BAD, 1.0f, 1.4f);
    co_await Seconds(2.4f);
}

Routine NoodlesStop::Burst() {
    constexpr float SILENCE = 0.2f;
    // The 0.4 seconds are split so that the climax is called SILENCE ahead of the moment at which
    // the cup is swapped for its explosion.
    co_await Seconds(0.4f - SILENCE);
    PlayClimax(SeType::MINUT_CUP_BOMB, SeType::CLIMAX_BLAST, SILENCE);
    co_await Seconds(SILENCE);
    DeviceVibration();
    m_cup->SetActive(false);
    makeModel(m_stage->game(), "NoodlesStop/cup_bom", {.at = {375, 687}, .order = BURST});
    Trigger(m_critic.get(), "low");
    GameObject& ui = m_stage->ui();
    Ref<ConcentrationLineObject> lines =
        ConcentrationLineObject::CreateObject(&ui, ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    lines->SetLayer(ui.Layer());
    setObjectPos(lines->gameObject(), {Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f});
    for (int32_t left = 192; left > 0; --left) {
        if (left == 121) {
            Sound(SeType::MINUT_RES_WORST);
            lines->gameObject().SetActive(true);
            lines->SetSimulationSpeed(20.0f);
        }
        if (left == 61) {
            lines->gameObject().SetActive(false);
            Sound(SeType::MINUT_DRIPS);
        }
        // For 29 frames every second one is shifted, from nearly 60 units down to about 3; in
        // between, and after that, the camera is at zero.
        const bool isShaken = left <= 120 && left >= 92 && left % 2 == 0;
        m_stage->setCamera({0, isShaken ? SinDegrees(90 - static_cast<float>(121 - left) * 3) * 60 : 0});
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------

std::optional<Vec2> NoodlesStop::Finger() {
    // Offers a spot to tap only while the watch runs on the phone that measures, and only from 0.2
    // seconds before the target; otherwise nothing.
    auto* game = GetSceneController<NoodlesStop>();
    if (!game || !game->m_isRunning || !game->MeasuresHere() || game->m_time < game->Target() * 100 - 20)
        return {};
    return Vec2{375, 667};
}

}  // namespace game::noodlesstop

namespace game {

extern constinit const MiniGame NoodlesStopGame{
    .scene = {"NoodlesStop", MakeMiniGame<noodlesstop::NoodlesStop>},
    .finger = &noodlesstop::NoodlesStop::Finger};

}  // namespace game
