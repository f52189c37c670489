/*
 * Runs a turn of the archer's game, from the opening pan to the ending that the shot has earned.
 * Run goes by m_phase: in PULL, DrawBow turns the finger into a draw and an angle; in FLY the
 * arrow moves; in SCENE the routines alone carry on. Shoot, Fly, createScore and the endings each
 * build the same Shot from the angle in ghostat(), so picture and grade agree. A negative draw
 * there stands for a turn without a shot. TurnGame has to come before a pull, as it resets the bow
 * and sets the phase.
 */
#include "game/minigame/games/Voskarn/Voskarn.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/RestingFinger.h"

namespace game::voskarn {
namespace {

constexpr int32_t BOMB_SECONDS = 9;
constexpr Vec2 BOMB_AT{375, 534};
constexpr int32_t READ = 50;  // steps that "Watching" stands
constexpr Pull::Pace PACE{.thinking = 150, .following = 30};
constexpr float HIGHEST_BALLOON = 450.0f;
constexpr float COMPUTER_DRAW = 90.0f;
constexpr float IN_TRUNK_X = 2440.0f;  // the middle of an arrow that sticks in the tree
// Finger has to use the same length as DrawBow, or the angle it aims for isn't the one that
// DrawBow reads.
constexpr float LEVER = 170.0f;        // the least length of a pull that an angle is taken from

// Above the target's soles, when a developer asks for a grade. OVER has five endings.
constexpr float CRAZY_GOAL = HEAD + 22.0f, NICE_GOAL = HEAD + 100.0f, CHICKEN_GOAL = HEAD + 230.0f;
// In this order: face, dress, pillar, ground, sky. The last two lie beyond what AngleFor allows
// and end at its limits. At 200 degrees the line has dropped about 733 at TIP_LINE, so even from
// the shoulder at 539 it comes to 1272, below FLOOR_Y.
constexpr float OVER_GOALS[] = {300.0f, 100.0f, -60.0f, -2000.0f, 2000.0f};

// The picture's name. The place of the apple on the head is m_meadow.Apple(), and both are used
// side by side below.
std::string Apple() { return "AtlasVoskarn/apple"; }

// The player as an archer with a feather in his hat.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasVoskarn",
    .at = {0, 110},
    .width = 500,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 37}, .scale = 270 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, 165}}},
    .bubble = {
        .words = "リンゴもあなたの\nハートも射止めて\nみせましょう", .wordsSize = 32, .at = {-180, 150}}};
constexpr MonitorFacts MONITOR{
    .atlas = "AtlasVoskarn",
    .pictures = {"op_pull_0", "op_pull_1", "op_pull_2", "op_pull_3", "op_hit"},
    .text = "矢を後ろにドラッグ\n離してリンゴを射れ！",
    .operation = ConstantsType::GameOperationType::PRESS,
    .fingerPos = {129, -157},
    .act = &Voskarn::ActPull,
    .changes = {{0.0f, 0, 0.0f}, {0.34f, 1, 0.08f}, {0.39f, 2, 0.08f}, {0.45f, 3, 0.08f}, {0.78f, 4, 0.0f}}};

// How far the hand that shows the pull has come, by loops of its pressing.
float PulledAt(float loops) {
    // Parts of one loop: the hand rests until 0.25, pulls until 0.56, stays there until 0.85 and
    // is back at 1. At 0.405 it is half way. The clamp makes both the rest and the stay.
    constexpr float PULLS = 0.25f, PULLED = 0.56f, RETURNS = 0.85f;
    const float part = loops - std::floor(loops);
    return part < RETURNS
               ? MyTween::EaseSineInOut(0, 1, std::clamp((part - PULLS) / (PULLED - PULLS), 0.0f, 1.0f))
               : MyTween::EaseSineInOut(1, 0, (part - RETURNS) / (1.0f - RETURNS));
}
// The string goes before the hand returns at 0.85, so for a moment the hand stands pulled back
// beside a slack bow.
constexpr float RELEASES = 0.77f;
constexpr Vec3 HAND{44, -152};  // its tip on the string

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void Voskarn::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::CENTI_METER_F1, false);
    CreateViewers(CUTIN, MONITOR);
}

// Draws a course for each player, and two aims that suit it. The hundreds set the archer's pillar
// and the last two digits the target's; these start at 1, as Course would lift a 0 to 1 anyway.
std::vector<Voskarn::FirstData> Voskarn::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        player.dataMinig = 100 * random.Int(0, 26) + random.Int(0, 25) + 1;
        const Course course(player.dataMinig);
        const auto aim = [&course](int32_t above) {
            // Tenths of a degree, cut off: 176.19 becomes 1761. The lost part makes the arrow fly
            // a little higher, by less than 4 units at the target.
            return static_cast<int32_t>(AngleFor(course, HEAD + static_cast<float>(above)) * 10.0f);
        };
        // Both aims begin more than 50 above the head, where the apple ends. So these shots go
        // over it into the tree.
        player.substitute = aim(64 + random.Int(0, 240));
        player.productionSubstitute = aim(84 + random.Int(0, 140));
    }
    return data;
}

// Sets up the scene with the course of this turn. The phase stays SCENE, so Run neither reads a
// finger nor moves an arrow until TurnGame. The practice's line is forgotten here and not in
// TurnGame, which still has to show it.
void Voskarn::Build() {
    m_phase = Phase::SCENE;
    m_draw = 0.0f;
    m_angle = 180.0f;
    m_hint = nullptr;
    m_practiceWay.reset();
    m_meadow.Build(*m_stage, TheCourse(), PlayerHead());
}

void Voskarn::Idle() { m_meadow.Idle(); }

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine Voskarn::Odem() {
    if (hitorime())
        co_await TargetSays("あなたの愛が本物ならば\nこの頭の上のリンゴを\n射抜けて？", "talk", 90);
    else
        co_await Steps(40);
    co_await Pan(Meadow::ARCHER_VIEW, 90);
    co_await Steps(30);
    co_await waitCutin();
    OdemEnd();
}

// The same place where the pan in Odem ends, set at once. After a full pan nothing jumps.
void Voskarn::OdemEnd() { m_meadow.Look(Meadow::ARCHER_VIEW); }

// Moves the view with a soft start and end: after a quarter of the steps it has come 16 hundredths
// of the way, after half of them one half. Counting from 1 makes the last step land on the goal.
// With no steps the view stays where it is.
Routine Voskarn::Pan(float to, int32_t steps) {
    const float from = m_meadow.ViewX();
    for (int32_t step = 1; step <= steps; ++step) {
        const float part = static_cast<float>(step) / static_cast<float>(steps);
        m_meadow.Look(from + (to - from) * part * part * (3.0f - 2.0f * part));
        co_await NextFrame();
    }
}

// All phones have met after the practice: back to the archer.
Routine Voskarn::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    // Where the view already stands on the archer there is nothing to wait for.
    if (m_meadow.ViewX() != Meadow::ARCHER_VIEW) co_await Pan(Meadow::ARCHER_VIEW, 30);
}

// ---------------------------------------------------------------------------------------------------------
// The play

void Voskarn::TurnGame() {
    // What the turn before has left goes first: its arrow, its cast and its view. Then the bow is
    // set to rest, before ShowHint, which poses it again from these values.
    m_meadow.RemoveArrow();
    m_meadow.Cast(IsPractice());
    m_meadow.Look(Meadow::ARCHER_VIEW);
    m_draw = 0.0f;
    m_angle = 180.0f;
    m_meadow.Nock(true);
    m_meadow.PoseBow(m_draw, m_angle);
    // Shoot fills this in the practice, so the pale arrow appears in a turn that follows one.
    if (m_practiceWay) m_meadow.ShowTrack(*m_practiceWay);
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    // Counts the steps of this turn. Run takes the notice away by it, and Finger waits by it.
    m_step = 0;
    m_pull = {};
    m_phase = Phase::PULL;
    ShowHint(m_turn.isOwn && !PlaysSubstitute());
}

// Shows or removes the hand that demonstrates the pull. An old hint goes in either case, so
// calling it twice doesn't leave two. While a hint is there MoveHint bends the bow, so on removal
// the bow has to go back to the player's own draw and angle.
void Voskarn::ShowHint(bool isShown) {
    if (m_hint) {
        m_hint->Destroy();
        m_meadow.PoseBow(m_draw, m_angle);
    }
    m_hint = nullptr;
    if (!isShown) return;
    const float angle = setDIR(Vec2{}, ShownPull(TheCourse()));
    m_hint = makeGameObject(m_stage->game(), "hint", Vec3(m_meadow.Grip()));
    drawZoomImage(
        *m_hint, "AtlasVoskarn/hint",
        {.at = {185, 150}, .scale = {0.62f, 0.62f}, .angles = {0, 0, angle - 180.0f}, .order = 120});
    m_hand = FingerMotionController::CreateObject(m_hint.get());
    // Without a hand the picture still stands, and MoveHint leaves the bow alone.
    if (!m_hand) return;
    Util::SetLayer(&m_hand->gameObject(), m_hint->Layer());
    // One above the hint's picture, which has 120.
    m_hand->SetBaseSortingOrder(121);
    m_hand->SetOperationType(ConstantsType::GameOperationType::PRESS, true);
}

// Gives the monitor's finger the same pull as the hint, from the same two functions, so both show
// what suits this course. Without a running game the finger stays where it is.
MonitorFacts::Act Voskarn::ActPull(float loops) {
    auto* game = GetSceneController<Voskarn>();
    return {game ? Vec3(ShownPull(game->TheCourse()) * PulledAt(loops)) : Vec3(), {}};
}

// The bow comes along with the hand.
void Voskarn::MoveHint() {
    // m_hint is asked as well, because ShowHint clears that one and leaves m_hand as it was.
    if (!m_hint || !m_hand) return;
    const float loops = m_hand->GetLoopProgress();
    const Vec2 pull = ShownPull(TheCourse()) * PulledAt(loops);
    // As soon as a finger touches the screen anywhere the hint wobbles up and down, to draw the
    // eye to the right place.
    const float shake = Touches::All().empty() ? 0.0f : 22.0f * Wobble(m_step);
    setObjectPos(*m_hint, Vec3(m_meadow.Grip() + Vec2{0, shake}));
    m_hand->transform().SetLocalPosition(HAND + Vec3(pull));
    const bool isHeld = loops - std::floor(loops) < RELEASES;
    // The shown pull is 180 long, more than a bow takes, so it is cut to MOST_DRAW. Its y points
    // up while the bow's angle counts y down, hence the minus: on course 1 a pull of (-179, -15)
    // gives about 175 degrees. Near zero length there is no direction to take, so the bow stays
    // level.
    m_meadow.PoseBow(isHeld ? std::min(Length(pull), MOST_DRAW) : 0.0f,
                     isHeld && Length(pull) > 1.0f ? setDIR(Vec2{}, {pull.x, -pull.y}) : 180.0f);
}

// One step of the turn. The hint moves before the phase is handled: if the finger takes the arrow
// in this very step, ShowHint(false) has the last word on the bow.
void Voskarn::Run() {
    if (++m_step == READ) ShowWatching(false);  // it lies on the archer, and later on the target's face
    MoveHint();
    switch (m_phase) {
        case Phase::PULL: return DrawBow();
        case Phase::FLY: return Fly();
        case Phase::SCENE: return;
    }
}

void Voskarn::DrawBow() {
    const Vec2 grip = m_meadow.Grip();
    // The arrow can be taken from the shoulder, 130 left of the grip, to 220 right of it, and 90
    // above or below.
    switch (m_pull.Next(*this, {grip.x - 130, grip.y - 90, 350, 180}, PACE)) {
        case Pull::WAITS: return StopSeControll(SeType::ZUJULI_PULL);
        case Pull::TAKEN:
            PlayLoopSeControll(SeType::ZUJULI_PULL);
            ShowHint(false);
            // How far beside the grip the finger came down. Added to each later place, it makes
            // the pull begin at zero: a touch 40 right of the grip gives -40, and the string
            // doesn't jump.
            m_grab = grip - m_pull.At();
            return;
        case Pull::HELD: {
            Vec2 pulled = m_pull.At() + m_grab;
            // A push forward is no pull. The place is set 5 left of the grip and level, which the
            // 5 taken off below turn into a draw of 0 at 180 degrees.
            if (pulled.x > grip.x - 5.0f) pulled = {grip.x - 5.0f, grip.y};
            // For a short pull the angle is taken from a point farther right, so that a trembling
            // finger doesn't swing the bow. Pulled 30 left and 10 down, the angle is measured over
            // 170 instead of 30 and is 3.4 degrees off level, not 18. From 170 on it is measured
            // from the grip itself.
            const Vec2 from{std::max(pulled.x + LEVER, grip.x), grip.y};
            EaseBow(std::clamp(std::hypot(pulled.x - grip.x, pulled.y - grip.y) - 5.0f, 0.0f, MOST_DRAW),
                    std::clamp(setDIR(from, pulled), LEAST_ANGLE, MOST_ANGLE), 0.3f);
            return m_pull.Show(*this, {m_draw, m_angle});
        }
        // Even a finger lifted without a pull shoots, with at least LEAST_DRAW. A draw below zero
        // would be graded as time run out.
        case Pull::LIFTED: sndParam({std::max(m_draw, LEAST_DRAW), m_angle, PLAYED}); return Shoot();
        // Here the bow follows ghostat() and not a finger of this phone, more slowly than the 0.3
        // above, so that values which come in jumps look like a hand.
        case Pull::TOLD: return EaseBow(ghostat()[0], ghostat()[1], ContainPlayData() ? 0.15f : 0.05f);
        case Pull::LET_GO: return Shoot();
        // The phase changes first. Left in PULL, the next step would come here again and start the
        // ending a second time.
        case Pull::TOO_LATE: m_phase = Phase::SCENE; return Perform(TimeIsUp());
    }
}

// Goes the given part of the way to the wanted draw and angle, so the bow trails behind them. The
// pitch follows the draw that is shown: 1.4 at 80, and 1.8 at the full 160.
void Voskarn::EaseBow(float draw, float angle, float part) {
    m_draw = chuPos(m_draw, draw, part);
    m_angle = chuPos(m_angle, angle, part);
    m_meadow.PoseBow(m_draw, m_angle);
    SetPitchSeControll(SeType::ZUJULI_PULL, 1.0f + 0.8f * m_draw / MOST_DRAW);  // it creaks higher
}

// Lets the arrow go. It takes draw and angle from ghostat() and not from m_draw and m_angle, which
// lag behind because they are eased. The nocked arrow is replaced by a flying one at the same
// place.
void Voskarn::Shoot() {
    closeTimeBomb();
    StopSeControll(SeType::ZUJULI_PULL);
    Sound(SeType::ZUJULI_GO);
    ShowWatching(false);
    const Shot shot(TheCourse(), ghostat()[1]);
    if (IsPractice()) m_practiceWay = shot.way;
    m_meadow.RemoveTrack();
    m_arrow = m_meadow.NockedArrow(ghostat()[0], shot.way);
    m_meadow.Nock(false);
    m_meadow.PoseBow(0.0f, ghostat()[1]);
    m_meadow.ShowArrow(m_arrow, shot.way);
    m_phase = Phase::FLY;
}

// Moves the arrow one step along its line and ends the flight where the hit wants it. The hit is
// known from the start: the draw sets only the speed, between 52 and 110 a step, and has no part
// in the grade.
void Voskarn::Fly() {
    const Shot shot(TheCourse(), ghostat()[1]);
    m_arrow += shot.way * SpeedOf(ghostat()[0]);
    m_meadow.ShowArrow(m_arrow, shot.way);
    m_meadow.Follow(m_arrow.x);
    const Vec2 tip = m_arrow + shot.way * Meadow::TIP;
    // m_arrow is the middle, so most tests look at the tip. The ground is judged by height, the
    // sky by a place far behind the tree, and her face ends the flight early, at 2275, since she
    // catches the arrow before it arrives. A fast arrow may overshoot by a step, which is why most
    // endings place it anew.
    const bool isThere = shot.hit == Hit::GROUND                  ? tip.y > FLOOR_Y
                         : shot.hit == Hit::SKY                   ? m_arrow.x > 3325.0f
                         : shot.hit == Hit::PILLAR                ? tip.x > TARGET_X - 100.0f
                         : shot.hit == Hit::FACE && !IsPractice() ? tip.x > TARGET_X - 85.0f
                                                                  : tip.x > TIP_LINE;
    if (!isThere) return;
    // Before the ending starts, or Fly would land again in the next step.
    m_phase = Phase::SCENE;
    Grade();
    if (!IsPractice()) StopMusic();
    Perform(Landed());
}

// A negative draw means that no arrow flew, and the angle beside it counts for nothing. Otherwise
// the angle alone decides.
Score Voskarn::createScore() {
    const Values play = ghostat();
    if (play[0] < 0.0f) return {.inEva = Eva::TIME};
    return ScoreOf(Shot(TheCourse(), play[1]));
}

// Finds a pull that earns the wanted grade on this course, by aiming at a height which belongs to
// it. Without a wish the angle is anything between 160 and 200 degrees, in tenths. A grade without
// a case here gives the negative draw of a turn without a shot.
Voskarn::Values Voskarn::ValuesFor(GameResusltType grade) const {
    const auto aimed = [this](float height) {
        return Values{COMPUTER_DRAW, AngleFor(TheCourse(), height), PLAYED};
    };
    const int32_t drawn = picNPCData(1600, 2000);
    switch (grade) {
        case GameResusltType::NONE: return {COMPUTER_DRAW, static_cast<float>(drawn) / 10.0f, PLAYED};
        case GameResusltType::CRAZY: return aimed(CRAZY_GOAL);
        case GameResusltType::NICE: return aimed(NICE_GOAL);
        case GameResusltType::CHICKEN: return aimed(CHICKEN_GOAL);
        case GameResusltType::OVER: {
            // The same drawn number picks one of the five goals by its remainder. The result is
            // graded again, as the clamp in AngleFor can spoil it: with the archer at 1094 and the
            // target at 844, the steepest arrow passes only about 784 above the soles, which is
            // still the crown.
            const Values play = aimed(OVER_GOALS[static_cast<size_t>(drawn) % std::size(OVER_GOALS)]);
            // From a low pillar nobody shoots as high as that.
            return ScoreOf(Shot(TheCourse(), play[1])).inEva == Eva::OVER ? play : aimed(OVER_GOALS[0]);
        }
        default: return {-1.0f, 180.0f, PLAYED};
    }
}

// Brings received values into the ranges that the rest counts on. A finished turn with a negative
// draw keeps this mark, in one fixed form, so that createScore still finds it. Any other finished
// turn has at least LEAST_DRAW, while a glimpse of the bow may show it undrawn. The third value
// comes out as one of two.
Voskarn::Values Voskarn::Kept(Values received) const {
    const bool isPlayed = received[2] >= PLAYED;
    if (isPlayed && received[0] < 0.0f) return {-1.0f, 180.0f, PLAYED};
    return {std::clamp(received[0], isPlayed ? LEAST_DRAW : 0.0f, MOST_DRAW),
            std::clamp(received[1], LEAST_ANGLE, MOST_ANGLE), isPlayed ? PLAYED : GLIMPSE};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void Voskarn::StopMusic() {
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    HidePlates(0.5f, false);
}

// Plays the ending for what was hit and then closes the game. Ground, pillar and sky share Missed.
// In the practice face and dress are one ending, because there the butler is the target. Each
// ending has to return, or closeGame isn't reached.
Routine Voskarn::Landed() {
    const Shot shot(TheCourse(), ghostat()[1]);
    if (shot.hit != Hit::SKY) DeviceVibration();
    switch (shot.hit) {
        case Hit::APPLE: co_await HitsApple(); break;
        case Hit::TRUNK: co_await HitsTree(false); break;
        case Hit::CROWN: co_await HitsTree(true); break;
        case Hit::FACE:
        case Hit::DRESS:
            if (IsPractice())
                co_await WasAnAfterimage();
            else if (shot.hit == Hit::FACE)
                co_await IsCaught();
            else
                co_await TearsGown();
            break;
        default: co_await Missed();
    }
    if (!IsPractice()) co_await Steps(60);
    closeGame();
}

// Right through it. She eats it, arrow and all, and pigeons rise.
Routine Voskarn::HitsApple() {
    const Shot shot(TheCourse(), ghostat()[1]);
    const Vec2 apple = m_meadow.Apple();
    m_meadow.Look(Meadow::TARGET_VIEW);
    // The line passes through the apple, and all beyond 4 behind its middle is hidden, so the
    // arrow seems to stick in it.
    m_meadow.PierceWith({TARGET_X, shot.YAt(TARGET_X)}, shot.way, TARGET_X + 4.0f);
    m_meadow.ShowHit({apple.x, shot.YAt(apple.x)});
    Sound(SeType::NERA_SE01);
    m_meadow.PoseTarget(IsPractice() ? "hit" : "scared");
    co_await Steps(60);
    if (IsPractice()) {
        m_meadow.PoseBystander("clap");
        co_await TargetSays("これはなかなかよろしい\nのではと思います。", "happy", 90);
        co_return;
    }
    m_meadow.PoseTarget("stand");
    m_meadow.LookCloser(true);
    for (int32_t step = 1; step <= 120; ++step) {
        // Arrow and apple vanish in the same step in which her picture changes to eating. From
        // step 40 on two pictures take turns every 10 steps, beginning with "chew".
        if (step == 12) {
            m_meadow.RemoveArrow();
            m_meadow.RemoveApple();
            m_meadow.PoseTarget("eat");
        }
        if (step == 40) Sound(SeType::NERA_SE02);
        if (step == 60 || step == 80 || step == 100) Sound(SeType::NERA_SE03);
        if (step >= 40) m_meadow.PoseTarget(step / 10 % 2 == 0 ? "chew" : "eat");
        co_await NextFrame();
    }
    m_meadow.LookCloser(false);
    m_meadow.PoseTarget("love");
    for (const Vec2 at : {Vec2{2150, 520}, Vec2{2600, 380}, Vec2{2480, 620}}) {
        Throw("AtlasVoskarn/pigeon", at, {{at.x < TARGET_X ? -1.6f : 1.8f, -2.0f}, -0.05f});
        Leaves(at, 4);
    }
    Random& random = Chance();
    for (int32_t heart = 0; heart < 9; ++heart) {  // beside what she says
        const float size = random.Float(0.5f, 1.1f);
        // Nine hearts, 27 apart, starting 130 right of her. Small ones rise faster: size 0.5
        // starts with 1.7 a step, size 1.1 with 1.1.
        Throw("Legacy/heart",
              {TARGET_X + 130 + 27.0f * static_cast<float>(heart), apple.y + random.Float(-70, 120)},
              {{0.1f, -2.2f + size}, -0.03f}, size);
    }
    co_await Steps(30);
    Sound(SeType::KDON_SE02);
    Sound(SeType::NERA_SE04, 1.0f, 10.0f / 60.0f);
    co_await TargetSays("なんて甘い'愛'なの\nかしら！", "love", 120);
    co_await Steps(40);
    co_await BystanderSays("それはリンゴの味で\nございます。お嬢様", "talk");
    co_await Steps(20);
}

// Over the apple into the tree. Whoever aims that high sets another apple free.
Routine Voskarn::HitsTree(bool isHigh) {
    const Shot shot(TheCourse(), ghostat()[1]);
    const Vec2 at{IN_TRUNK_X, shot.YAt(IN_TRUNK_X)};
    m_meadow.Look(Meadow::TARGET_VIEW);
    // With 60 of the head hidden, 113 of the front half can be seen. The hit is shown at 120,
    // about where the wood begins.
    m_meadow.StickArrow(at, shot.way, 60.0f);
    m_meadow.ShowHit(at + shot.way * 120.0f);
    m_meadow.ShakeTree(isHigh ? 90 : 80);
    m_meadow.PoseTarget(IsPractice() ? "hit" : "scared");
    Sound(SeType::NERA_SE05);
    Leaves({2450, 300}, 10);
    co_await Steps(50);
    m_meadow.PoseTarget("stand");
    // This ending has its own words and its own close, so nothing below may follow it.
    if (isHigh && !IsPractice()) co_return co_await ApplesFall();
    co_await Steps(isHigh ? 70 : 40);
    if (IsPractice()) {
        co_await TargetSays(
            isHigh ? "これは、びびったので\nございますか？" : "惜しいですな。\nGOODでございます", "talk", 90);
        // It may stay in the tree for the rest of the turn, beside what comes later.
        m_meadow.KeepArrow();
        co_return;
    }
    co_await TargetSays("惜しいわね", "talk", 60);
    m_meadow.TagArrow();
    Sound(SeType::NERA_SE03);
    co_await BystanderSays("キープ君あたりが\nよろしいかと", "talk");
}

// Everybody but her sees it coming.
Routine Voskarn::ApplesFall() {
    constexpr int32_t HANGS = 92;
    const Vec2 apple = m_meadow.Apple();
    Vec2 falling{TARGET_X, 250};
    GameObject* second = makeGameObject(m_stage->game(), "falling", Vec3(falling));
    drawZoomImage(*second, Apple(), {.at = {0, 40}, .scale = {1.6f, 1.6f}, .order = 106});
    Sound(SeType::ZUJULI_PULL, 0.6f);
    for (int32_t step = 0; step < HANGS; ++step) {
        const auto now = static_cast<float>(step);
        // The swing grows with time, up to about 23 degrees, as a warning before the apple drops.
        second->transform().SetLocalAngles({0, 0, 0.25f * now * std::sin(now * 0.3f)});
        if (step == 30) m_meadow.PoseBystander("hit");
        co_await NextFrame();
    }
    // Speeds up from 3 to at most 14 a step and stops 90 above the apple on her head. Even on the
    // highest pillar that is at 324, below the start at 250, so there is always a fall to see.
    for (float speed = 3.0f; falling.y < apple.y - 90.0f; speed = std::min(speed + 0.5f, 14.0f)) {
        falling.y += speed;
        setObjectPos(*second, Vec3(falling));
        co_await NextFrame();
    }
    second->Destroy();
    m_meadow.RemoveApple();
    PlayClimax(SeType::NERA_SE06, SeType::CLIMAX_SLAM);
    m_meadow.LookCloser(true);
    DeviceVibration();
    m_meadow.ShowHit(apple);
    // Both apples have just been removed, and these two pieces take their places. The first keeps
    // the size of 1.6 that the falling one had.
    Throw(Apple(), falling, {{-4, -9}, 0.5f, 6}, 1.6f);
    Throw(Apple(), apple, {{6, -8}, 0.5f, -6});
    m_meadow.PoseTarget("ko");
    for (int32_t step = 0; step < 180; ++step) {
        const auto now = static_cast<float>(step);
        // She reels 16 to each side, once in about 39 steps.
        m_meadow.MoveTarget({TARGET_X + 16.0f * std::sin(now * 0.16f), TheCourse().targetY});
        if (step == 30) Sound(SeType::MINUT_SE13_2);
        if (step == 140) m_meadow.LookCloser(false);
        co_await NextFrame();
    }
    co_await BystanderSays("万有引力の法則で\nございます。お嬢様", "talk");
}

// A princess catches what flies at her face.
Routine Voskarn::IsCaught() {
    const Shot shot(TheCourse(), ghostat()[1]);
    constexpr float TIP_X = TARGET_X - 88.0f;
    // Counts back from the tip, which has to be at TIP_X, to the middle that ShowArrow wants. A
    // level arrow gets its middle at 2099 and her hand at 2194. So the catch looks the same
    // however far the last step of the flight went.
    const Vec2 at{TIP_X - shot.way.x * Meadow::TIP, shot.YAt(TIP_X - shot.way.x * Meadow::TIP)};
    const Vec2 hand = at + shot.way * 95.0f;
    m_meadow.Look(Meadow::TARGET_VIEW);
    m_meadow.ShowArrow(at, shot.way);
    m_meadow.Catch(hand);
    m_meadow.ShowHit(hand);
    m_meadow.PoseTarget("cool");
    m_meadow.LookCloser(true);
    PlayClimax(SeType::DIVING_DOGYU, SeType::CLIMAX_SLAM);
    co_await Steps(40);
    m_meadow.LookCloser(false);
    m_meadow.PoseBystander("hit");
    co_await Steps(40);
    co_await BystanderSays("危ないところでしたな。\nお見事です、お嬢様。", "happy");
    m_meadow.EndCatch();
    m_meadow.RemoveArrow();
    // Starts at the same place from which the held arrow has just been removed, so it seems to be
    // tossed away.
    Throw("AtlasVoskarn/arrow", at, {{-3, -7}, 0.5f, 9});
    co_await OrdersExecution();
}

Routine Voskarn::TearsGown() {
    const Shot shot(TheCourse(), ghostat()[1]);
    m_meadow.Look(Meadow::TARGET_VIEW);
    m_meadow.PierceWith({TARGET_X - 40, shot.YAt(TARGET_X - 40)}, shot.way, TARGET_X);
    m_meadow.ShowHit({TARGET_X, shot.YAt(TARGET_X)});
    m_meadow.PoseTarget("scared");
    Sound(SeType::NERA_SE01);
    co_await Steps(40);
    // The arrow goes together with the change of picture, so that the hole appears where it was.
    m_meadow.RemoveArrow();
    m_meadow.PoseTarget("hole");
    co_await BystanderSays("お嬢様、\nお召し物に穴が（笑）", "happy", 90);
    co_await OrdersExecution();
}

// The common end of IsCaught and TearsGown. The sky stays dark until the turn is over.
Routine Voskarn::OrdersExecution() {
    Portray("wanted");
    Sound(SeType::KDON_SE06, 1.0f, 80.0f / 60.0f);
    m_meadow.DarkenSky();
    m_meadow.PoseBystander("hit");
    co_await TargetSays("あの者をとらえなさい。\n明日、公開処刑を\n行います。", "order", 60);
}

// The butler was never there: he parts in two, and stands beside the pillar.
Routine Voskarn::WasAnAfterimage() {
    const Shot shot(TheCourse(), ghostat()[1]);
    const Vec2 home{TARGET_X, TheCourse().targetY};
    constexpr Vec2 BESIDE{2150.0f, 1272.0f};
    constexpr int32_t APART = 50;
    m_meadow.Look(Meadow::TARGET_VIEW);
    m_meadow.PierceWith({TARGET_X + 15, shot.YAt(TARGET_X + 15)}, shot.way, TARGET_X);
    m_meadow.ShowHit({TARGET_X, shot.YAt(TARGET_X)});
    m_meadow.PoseTarget("hit");
    m_meadow.PoseBystander("scared");
    Sound(SeType::NERA_SE07);
    co_await Steps(10);
    Sound(SeType::CHOROCAR_SHUBA);
    for (int32_t step = 1; step <= APART; ++step) {
        const float part = static_cast<float>(step) / static_cast<float>(APART);
        // He and his double slide 90 to either side and fade from 0.8 to nothing, so by the last
        // step neither can be seen.
        m_meadow.MoveTarget(home - Vec2{90.0f * part, 0}, 0.8f * (1.0f - part));
        m_meadow.ShowDouble(home + Vec2{90.0f * part, 0}, "hit", 0.8f * (1.0f - part));
        if (step == 30) {
            // The falling apple begins where the fixed one is, without any speed, and bounces on
            // the floor. The fixed one goes in the same step, or there would be two.
            Throw(Apple(), m_meadow.Apple(), {{}, 0.5f})->BounceAt(FLOOR_Y);
            m_meadow.RemoveApple();
        }
        co_await NextFrame();
    }
    // What went through him has found the tree.
    m_meadow.StickArrow({IN_TRUNK_X, shot.YAt(IN_TRUNK_X)}, shot.way, 60.0f);
    m_meadow.PoseTarget("ninja");
    for (int32_t step = 1; step <= APART; ++step) {
        // Nothing is seen for the first 20 steps. Then both halves come from 90 on either side and
        // meet: at step 35 they are 45 away and half there. At the end they cover each other, so
        // the double can be removed without a jump.
        const float part = std::max(static_cast<float>(step - 20) / static_cast<float>(APART - 20), 0.0f);
        if (step == 20) Sound(SeType::CHOROCAR_SHUBA);
        m_meadow.MoveTarget(BESIDE - Vec2{90.0f * (1.0f - part), 0}, part);
        m_meadow.ShowDouble(BESIDE + Vec2{90.0f * (1.0f - part), 0}, "ninja", 0.8f * part);
        co_await NextFrame();
    }
    m_meadow.RemoveDouble();
    m_meadow.PoseBystander("clap");
    co_await Says("それは残像。\nOVERでございます。", {260, 840}, 90, true);
    co_await Steps(20);
}

// Into the ground, the pillar, or the blue.
Routine Voskarn::Missed() {
    const Shot shot(TheCourse(), ghostat()[1]);
    if (shot.hit != Hit::SKY) {
        // The pillar has a fixed place for the tip. In the ground it stays where the flight ended,
        // which depends on the angle and the speed.
        const float x = shot.hit == Hit::PILLAR ? TARGET_X - 105.0f : m_arrow.x + shot.way.x * Meadow::TIP;
        const Vec2 tip{x, shot.YAt(x)};
        // The middle lies 123 behind the point of impact, so 50 of the head are past it, just as
        // much as is hidden.
        m_meadow.StickArrow(tip - shot.way * (Meadow::TIP - 50.0f), shot.way, 50.0f);
        m_meadow.ShowHit(tip);
        Sound(SeType::NERA_SE07);
        co_await Steps(20);
        IsPractice() ? m_meadow.PoseTarget("down") : m_meadow.PoseBystander("down");
        co_await Steps(40);
    } else {
        m_meadow.ShowHit({TARGET_X - 230.0f, 130.0f}, 0.35f);  // a last twinkle
    }
    // An arrow that went into the ground may have stopped the view far from the target, and the
    // words that follow belong there.
    if (m_meadow.ViewX() != Meadow::TARGET_VIEW) co_await Pan(Meadow::TARGET_VIEW, 60);
    if (IsPractice()) {
        co_await Steps(60);
        co_await TargetSays("それだと OVERで\nございますな", "talk", 90);
        m_meadow.KeepArrow();
        co_return;
    }
    // She has his photo, and a stamp.
    Ref<Piece> photo = Portray("photo");
    Sound(SeType::NERA_SE03);
    co_await Steps(40);
    // Drawn on the photo itself, one order above the face that Portray puts at IN_FRONT + 1. So
    // face and stamp fly off with the photo when it is pushed.
    drawZoomImage(photo->gameObject(), "AtlasVoskarn/rejected",
                  {.at = {0, 62}, .order = Meadow::IN_FRONT + 2});
    Sound(SeType::NERA_SE05);
    DeviceVibration();
    co_await Steps(20);
    co_await TargetSays("不合格。爺や、次よ", "order", 60);
    photo->Push({{7, -11}, 0.5f, -7});
    const int32_t number = 20 + Chance().Int(0, 80);
    co_await BystanderSays("次！\n" + std::to_string(number) + "番の方、どうぞ！", "happy");
    co_await Steps(20);
}

// The ending without a shot. It waits for the bomb in two stages: the archer is blown up soon
// after the count is at zero, but grade and close come after the bomb has ended. In the practice
// he is spared, as he is still needed.
Routine Voskarn::TimeIsUp() {
    ShowHint(false);
    if (!IsPractice()) StopMusic();
    enableTimeBomb();
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    co_await Steps(30);
    m_meadow.RemoveTrack();
    if (!IsPractice()) m_meadow.BlowUpArcher();
    co_await Steps(30);
    co_await Until([this] { return endTimeBomb(); });
    Grade();
    if (!IsPractice()) co_await Steps(60);
    closeGame();
}

Routine Voskarn::TargetSays(std::string words, std::string pose, int32_t steps) {
    m_meadow.PoseTarget(pose);
    // In the practice the others have their list in the upper left corner.
    const float y = std::max(TheCourse().targetY - 460.0f, HIGHEST_BALLOON);
    const bool isRight = m_meadow.IsPractice();
    co_await Says(std::move(words), {isRight ? 510.0f : 240.0f, y}, steps, isRight, isRight);
    // Other poses, such as "love" or "order", stay after the words until somebody changes them.
    if (pose == "talk") m_meadow.PoseTarget("stand");
}

// From below, so that she stays in sight.
Routine Voskarn::BystanderSays(std::string words, std::string pose, int32_t steps) {
    m_meadow.PoseBystander(pose);
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {276, 1312},
                       .frame = BalloonFrame::PICTURE,
                       .steps = steps,
                       .size = 40,
                       .offset = {-24, 0},
                       .isTyped = true,
                       .voice = BalloonVoice::BEAR,
                       .picture = "AtlasVoskarn/balloon",
                       .lift = 103});
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    // Whatever the pose was, he stands again afterwards. A caller who wants another picture has to
    // set it after this.
    m_meadow.PoseBystander("stand");
}

Routine Voskarn::Says(std::string words, Vec2 at, int32_t steps, bool isButler, bool isFlipped) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = at,
                       .steps = steps,
                       .scale = 1.35f,
                       .offset = {0, -63},
                       .isTyped = true,
                       .isFlipped = isFlipped,
                       .voice = isButler ? BalloonVoice::BEAR : BalloonVoice::ZUZU});
    // Returns when the balloon has closed, so that callers can put one speech after another.
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// Puts a loose picture on the stage and sends it on its way. One that moves left is mirrored;
// without sideways speed it stays as drawn.
Piece* Voskarn::Throw(std::string_view picture, Vec2 at, const Piece::Way& way, float size, Order order) {
    auto* piece = makeAct<Piece>(m_stage->game(), "piece");
    const float side = way.speed.x < 0.0f ? -1.0f : 1.0f;
    piece->Init(picture, {.at = Vec3(at), .scale = {side * size, size}, .order = order}, way);
    return piece;
}

// His face beside hers.
Piece* Voskarn::Portray(std::string_view frame) {
    constexpr float LARGE = 1.35f;
    Piece* portrait =
        Throw("AtlasVoskarn/" + std::string(frame), {TARGET_X + 218, TheCourse().targetY - 430}, {});
    portrait->PopUp(LARGE);
    drawFace(portrait->gameObject(), PlayerHead(),
             {.at = {0, 0}, .size = {112, 112}, .order = Meadow::IN_FRONT + 1});
    return portrait;
}

// Scatters leaves up to 200 beside and 120 above or below the place. They drift sideways by at
// most 1.5 a step, fall by 1.5 to 3.5, and are drawn behind the cast.
void Voskarn::Leaves(Vec2 at, int32_t count) {
    Random& random = Chance();
    for (int32_t leaf = 0; leaf < count; ++leaf)
        Throw(
            "Legacy/leaf",
            at + Vec2{static_cast<float>(random.Int(-200, 200)), static_cast<float>(random.Int(-120, 120))},
            {{static_cast<float>(random.Int(-15, 15)) * 0.1f, static_cast<float>(random.Int(15, 35)) * 0.1f},
             0.0f,
             static_cast<float>(random.Int(-6, 6))},
            0.6f, Meadow::BEHIND_CAST);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> Voskarn::Finger() {
    constexpr int32_t REACTION = 30;
    constexpr float PULL = 110.0f;
    auto* game = GetSceneController<Voskarn>();
    // No place means no finger on the screen. The same answer further down is what lets the arrow
    // go.
    if (!game || !game->MeasuresHere() || game->m_step < REACTION) return {};
    // A finger is counted from the lower edge.
    const auto touch = [](Vec2 at) { return Vec2{at.x, Stage::HEIGHT - at.y}; };
    const Vec2 grip = game->m_meadow.Grip();
    // First a touch right at the grip, so that m_grab is zero, and the pull only after m_pull has
    // taken it.
    if (game->m_phase == Phase::PULL && !game->m_pull.IsHeld()) return touch(grip);
    const float angle = AngleFor(game->TheCourse(), CRAZY_GOAL);
    if (game->m_phase != Phase::PULL ||
        (std::abs(game->m_angle - angle) < 0.1f && game->m_draw > PULL * 0.8f))
        return {};
    // The height is reckoned over LEVER and not over PULL, since DrawBow measures a pull of 110
    // over 170. On course 1 the angle is 176.2, and the finger goes about 11 below the grip.
    return touch(grip - Vec2{PULL, std::tan((angle - 180.0f) * PI / 180.0f) * LEVER});
}

}  // namespace game::voskarn

namespace game {
// What the framework gets of this game: how to make its scene, and the finger that plays it in
// tests.
extern constinit const MiniGame VoskarnGame{.scene = {"Voskarn", MakeMiniGame<voskarn::Voskarn>},
                                            .finger = &voskarn::Voskarn::Finger};
}  // namespace game
