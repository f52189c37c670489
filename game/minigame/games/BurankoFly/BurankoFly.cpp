/*
 * Runs the game in which a boy on a swing is pulled back, let go and sent flying towards a bulldog
 * and his ball. Run() moves the play through its phases step by step: PULL until the swing is
 * released, FALL while he still sits on it, FLY until he comes down, and SCENE, in which routines
 * tell the ending and close the game. What is played is one angle in ghostat(); the jump and the
 * score are both worked out from it and from Place(). Idle() swings the empty or waiting swing as
 * long as m_isFree is set, so whoever moves the swing himself has to clear that first.
 */
#include "game/minigame/games/BurankoFly/BurankoFly.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"

namespace game::burankofly {
namespace {

constexpr int32_t BOMB_SECONDS = 8;
constexpr Vec2 BOMB_AT{375, 534};
constexpr int32_t READ = 60;               // steps that "Watching" stands
constexpr Vec2 SWING_ON_SCREEN{575, 517};  // its upper end while the camera waits there
constexpr float BALL_Y = 1170.0f;
constexpr int32_t BEHIND_HIM = -130;  // so far past the bulldog that he has to run
constexpr Order HEART = 90;
constexpr float BLOWN_BACK = 120.0f;  // by the bulldog's breath
constexpr float CREAK = 3.0f;         // degrees from the middle
constexpr float NOTCH = 10.0f;        // degrees from creak to creak while it is pulled

// Slow at both ends: 10 of 40 steps gives 0.16, 20 gives 0.5 and 40 gives 1. Callers keep step
// between 0 and steps, because the curve turns back outside: 60 of 40 would be 0 again. steps must
// not be 0.
float Eased(int32_t step, int32_t steps) {
    const float part = static_cast<float>(step) / static_cast<float>(steps);
    return part * part * (3.0f - 2.0f * part);
}
// A hop each `steps`: 0, up to 1, and 0 again.
float Swung(int32_t step, int32_t steps) {
    return std::abs(std::sin(static_cast<float>(step) * PI / static_cast<float>(steps)));
}

// What lies before the line when a developer asks for a grade. OVER has three endings: beyond the dog, beside
// him, and at the wall.
constexpr float CRAZY_GOAL = 50.0f, NICE_GOAL = 250.0f, CHICKEN_GOAL = 700.0f;
float OverPull(int32_t drawn, int32_t place) {
    return drawn % 3 == 0 ? MOST_PULL : PullFor(drawn % 3 == 1 ? -520.0f : -170.0f, place);
}

// The player as a boy who does others a favour.
constexpr CutinFacts CUTIN{.atlas = "AtlasBurankoFly",
                           .at = {0, 110},
                           .width = 500,
                           .layers = {{.picture = "card"},
                                      {.picture = CutinFacts::FACE,
                                       .at = {-20, 85},
                                       .angles = {0, 0, 8},
                                       .scale = 270 / CutinFacts::FACE_SIZE},
                                      {.picture = "card_front", .at = {-28, 187}}},
                           .bubble = {.words = "しかたないなー\nviziくんは", .at = {-180, 150}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasBurankoFly",
                               .pictures = {"op_buru_01", "op_buru_02", "op_buru_03"},
                               .text = "ブランコを後ろにドラッグ\n離して飛ばせ！",
                               .operation = ConstantsType::GameOperationType::DRAG,
                               .fingerPos = {-140, -120},
                               .fingerAngle = -25,
                               .changes = {{0.0f, 0, 0.0f}, {0.25f, 1, 1.04f}, {0.77f, 2, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void BurankoFly::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::CENTI_METER_F1, false);
    CreateViewers(CUTIN, MONITOR);
}

std::vector<BurankoFly::FirstData> BurankoFly::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    // Turns a way into whole degrees of pull: 800 gives 0, and each further 40 gives one degree
    // more. The cast drops the fraction.
    const auto pull = [](int32_t way) {
        return static_cast<int32_t>((static_cast<float>(way) / 800.0f - 1.0f) * 20.0f);
    };
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        player.dataMinig = NEAREST + 10 * random.Int(0, 111);
        // NEAREST cancels out here, so the way lies between 2150 and 3660. That gives 33 to 71
        // degrees, the same limits that ValuesFor() passes to picNPCData() in the practice.
        player.substitute = pull(player.dataMinig - NEAREST + 2150 + random.Int(0, 400));
        player.productionSubstitute = pull(player.dataMinig + 80 + random.Int(0, 120));
    }
    return data;
}

void BurankoFly::Build() {
    // In SCENE Run() leaves swing and boy alone, so the opening can't be disturbed by a pull.
    // TurnGame() is what starts PULL.
    m_phase = Phase::SCENE;
    m_swing = {};
    m_isFree = true;
    m_creaks = false;
    m_yard.Build(*m_stage, Place(), PlayerHead());
    m_yard.Look(m_yard.DogX() - 200.0f);
}

void BurankoFly::Idle() {
    if (m_isFree) {
        // Hang() changes the angle, so the old one is kept to see whether 3 degrees was crossed in
        // this step. From 5 to 2 gives one creak and from -5 to -2 the other; from 2 to -5 he is
        // on his way out, and nothing is heard.
        const float before = m_swing.angle;
        m_swing.Hang();
        // It creaks in the middle, in each direction in its own way, as long as he sits on it.
        if (m_creaks && before > CREAK && m_swing.angle <= CREAK) Sound(SeType::BURA_SE01_2);
        if (m_creaks && before < -CREAK && m_swing.angle >= -CREAK) Sound(SeType::BURA_SE01_1);
        m_yard.ShowSwing(m_swing);
    }
    m_yard.Idle();
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine BurankoFly::Odem() {
    if (hitorime()) {
        co_await BallComes();
    } else {
        m_yard.ShowBall({m_yard.BallRest(), BALL_Y}, 0);
    }
    if (hitorime()) {  // only his nose has noticed
        m_yard.PoseDog("peek");
        Sound(SeType::TSUPPARI_SE02);
    }
    co_await Steps(30);
    m_yard.PoseDog("sleep");
    // A push to the free swing. Build() has set m_isFree, so Idle() carries the movement on while
    // the camera travels.
    m_swing.speed = -2.6f;
    co_await Sweep(200);
    if (hitorime())
        co_await BearSays(
            activePlayerInfo()->m_userName + "！^NPたのむよ、あの\nボールとって\nきてくれよー！", false);
    co_await waitCutin();
    OdemEnd();
}

// Both the opening and the return from the practice end here. It therefore sets creaking, ball and
// view outright instead of relying on what the scene before has left.
void BurankoFly::OdemEnd() {
    m_creaks = true;
    m_yard.RemoveBall();  // it may have been kicked away in the practice
    m_yard.ShowBall({m_yard.BallRest(), BALL_Y}, 0);
    m_yard.Look(Yard::SWING_VIEW);
}

Routine BurankoFly::BallComes() {
    Sound(SeType::TSUPPARI_SE01);
    // He isn't in the picture yet: it starts 793 to the left of the dog and high up, since y grows
    // downwards.
    Vec2 at{m_yard.DogX() - 793.0f, -533}, speed{5, 5};
    for (int32_t bounces = 0; bounces < 10;) {
        at += speed;
        speed.y += 0.4f;
        // Only a falling ball can bounce. Each bounce keeps 70% of the speed along the ground and
        // turns 30% of the fall upwards, so the hops soon get too small to see; only the first
        // five are heard.
        if (speed.y > 0.0f && at.y > BALL_Y) {
            at.y = BALL_Y;
            speed = {speed.x * 0.7f, speed.y * -0.3f};
            if (++bounces <= 5) Sound(SeType::GPIN_SE10);
        }
        m_yard.ShowBall(at, speed.x * -3.0f);
        co_await NextFrame();
    }
    // The loop ends on an exact comparison of floats. That works because a rest of less than 3 is
    // set to BallRest() itself instead of being stepped over. The direction comes from where the
    // bouncing ended, on either side of the nose.
    for (const float from = at.x; at.x != m_yard.BallRest();) {  // the last bit, up to his nose
        at.x = std::abs(m_yard.BallRest() - at.x) < 3.0f ? m_yard.BallRest()
                                                         : at.x + (m_yard.BallRest() > from ? 3.0f : -3.0f);
        m_yard.ShowBall(at, -4.0f);
        co_await NextFrame();
    }
}

// From the dog back to the swing, so that everybody sees how far it is.
Routine BurankoFly::Sweep(int32_t steps) {
    const float from = m_yard.ViewX();
    // With 200 steps the view widens during the first 40 and narrows during the last 40, while the
    // way itself runs from step 40 to step 180. At the last step size is 0 and way is 1, so it
    // ends at exactly SWING_VIEW and NORMAL.
    const int32_t zoom = steps / 5;
    for (int32_t step = 1; step <= steps; ++step) {
        const float size = Eased(std::min({step, steps - step, zoom}), zoom);
        const float way = Eased(std::clamp(step - zoom, 0, steps * 7 / 10), steps * 7 / 10);
        m_yard.Look(Lerp(from, Yard::SWING_VIEW, way), Lerp(Yard::NORMAL, Yard::WIDE, size));
        co_await NextFrame();
    }
}

// All phones have met after the practice: back to the swing, past the dog if he was out of sight.
Routine BurankoFly::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    // An exact comparison is enough, because Look() is given this very constant when the camera
    // waits at the swing. Where it still stands there, no way back has to be shown.
    if (const float from = m_yard.ViewX(); from != Yard::SWING_VIEW) {
        // After a landing this far from the line the camera first goes to the dog in 80 steps and
        // rests on him for 40; otherwise it sweeps back at once.
        if (m_jump.Left() < -804 || m_jump.Left() > 779) {
            for (int32_t step = 1; step <= 120; ++step) {
                m_yard.Look(Lerp(from, m_yard.DogX(), Eased(std::min(step, 80), 80)));
                co_await NextFrame();
            }
        }
        co_await Sweep(120);
    }
    // The boy who has landed goes before a new one is seated, and OdemEnd() then puts back ball
    // and view.
    m_yard.RemoveBoy();
    m_yard.SeatBoy(true);
    OdemEnd();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void BurankoFly::TurnGame() {
    m_yard.RemoveBoy();
    m_yard.SeatBoy(true);
    m_yard.Look(Yard::SWING_VIEW);
    // The swing hangs freely until somebody takes hold of it; PullSwing() decides about m_isFree
    // anew in each step from here on.
    m_isFree = m_creaks = true;
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    // Run(), the moving arrow and Finger() count their steps from here, so it has to start at 0
    // for each turn.
    m_step = 0;
    m_pull = {};
    m_phase = Phase::PULL;
    // Only the player whose turn it is, and who pulls himself, is told what to do.
    ShowHint(m_turn.isOwn && !PlaysSubstitute());
}

void BurankoFly::ShowHint(bool isShown) {
    // May be called in any state: an old hint goes first, so asking twice doesn't leave two. The
    // arrow is a child of the hint and goes with it, which is why Run() asks for m_hint before it
    // touches m_arrow.
    if (m_hint) m_hint->Destroy();
    m_hint = nullptr;
    if (!isShown) return;
    m_hint = makeGameObject(m_stage->ui(), "hint");
    mountText(*m_hint, "ブランコを引け！",
              {.at = {375, 400},
               .size = 64,
               .box = {700, 128},
               .color = Color::Rgb(0xFF4040),
               .outline = 6.0f,
               .order = 10});
    m_arrow = makeGameObject(*m_hint, "arrow");
    drawZoomImage(*m_arrow, "AtlasBurankoFly/arrow", {.at = {475, 997}, .angles = {0, 0, -20}, .order = 10});
}

void BurankoFly::Run() {
    if (++m_step == READ) ShowWatching(false);  // it lies on the boy
    if (m_hint) setObjectPos(*m_arrow, PullHint(m_step, {-113, -41}));
    switch (m_phase) {
        case Phase::PULL: return PullSwing();
        case Phase::FALL:
            // As long as Fall() says true he is still on the swing and only the swing has to be
            // drawn. The first false is the moment he leaves it.
            if (m_jump.Fall()) {
                m_yard.ShowSwing(m_jump.swing);
                return;
            }
            Sound(SeType::ZUJULI_FLY);
            m_creaks = false;
            // The empty swing goes on from the same angle with 30% of the speed. From here Idle()
            // moves it, while m_jump has only the boy to care for.
            m_swing = {m_jump.swing.angle, m_jump.swing.speed * 0.3f};
            m_isFree = true;
            m_yard.SeatBoy(false);
            m_yard.ShowBoy("fly", m_jump.at);
            m_yard.FadeBoy(IsPractice() ? 0.5f : 1.0f);
            m_phase = Phase::FLY;
            return;
        case Phase::FLY: {
            // The result is kept until the boy and the camera have been moved, so that the ending
            // starts from the picture of his last place in the air.
            const bool goesOn = m_jump.Fly();
            // He leans with his flight: falling at 10 a step gives -20 degrees, and from 20 a step
            // on it stays at 40 either way.
            m_yard.MoveBoy(m_jump.at, std::clamp(-m_jump.speed.y * 2.0f, -40.0f, 40.0f));
            m_yard.Follow(m_jump.at.x + 200.0f, Yard::WIDE);
            if (!goesOn) Land();
            return;
        }
        case Phase::SCENE: return;
    }
}

void BurankoFly::PullSwing() {
    // The area to be touched is a square of 300 around the seat. It is worked out in each step
    // because the seat swings.
    const Vec2 boy = m_yard.OnScreen(m_swing.Seat());
    // Angles are sent as 0 to 360, so a swing pushed forward to -20 goes out as 340. The TOLD case
    // turns this back.
    const auto angle = [this] { return std::fmod(m_swing.angle + 360.0f, 360.0f); };
    const Pull::State state = m_pull.Next(*this, {boy.x - 150, boy.y - 150, 300, 300}, {.thinking = 45});
    // Set before the switch, so that Idle() lets go of the swing in the same step in which it is
    // taken, and has it back after a pull that was given up.
    m_isFree = state == Pull::WAITS;
    switch (state) {
        case Pull::WAITS: return;
        case Pull::TAKEN: return ShowHint(false);
        case Pull::HELD: {
            // Only the direction from the swing's upper end to the finger counts, not how far away
            // the finger is. 180 stands for hanging straight down, which keeps the jump from 360
            // to 0 away from the middle; after the clamp it is taken off again.
            const float goal = std::fmod(setDIR(SWING_ON_SCREEN, m_pull.At()) + 90.0f, 360.0f);
            PullTo(std::clamp(goal, 180.0f + MOST_FORWARD, 180.0f + MOST_PULL) - 180.0f);
            return m_pull.Show(*this, {angle(), 0.0f});
        }
        case Pull::LIFTED:
            // What counts is how far the swing has come, not where the finger was. Below
            // LEAST_PULL it is no play: the others are told that he gave up, and the hint returns.
            // Otherwise the angle is sent before LetGo(), which reads it from ghostat().
            if (m_swing.angle >= LEAST_PULL) {
                sndParam({angle(), 0.0f, PLAYED});
                return LetGo();
            }
            sndParam({angle(), 0.0f, GIVEN_UP});
            return ShowHint(true);
        case Pull::TOLD:
            // The angle is turned back first: 340 becomes -20. PullTo() stands before && so that
            // the swing follows even when no play has come yet. With a play it still has to arrive
            // before it is let go, or it would jump to the angle.
            if (PullTo(ghostat()[0] > 180.0f ? ghostat()[0] - 360.0f : ghostat()[0]) && ContainPlayData())
                LetGo();
            return;
        case Pull::LET_GO: return LetGo();
        // The phase changes first, so that Run() doesn't ask for the pull again while the routine
        // shows the explosion.
        case Pull::TOO_LATE: m_phase = Phase::SCENE; return Perform(TimeIsUp());
    }
}

// True once it is there.
bool BurankoFly::PullTo(float angle) {
    // Within one degree the angle is taken over exactly. Without that the slow approach might stop
    // short, and a play that was told would wait for its release.
    const bool isThere = std::abs(angle - m_swing.angle) < 1.0f;
    // Counts whole tens of degrees, and reads m_swing anew at each call, so it serves for before
    // and after. From 29 to 31 it goes from 2 to 3 and note 2 is played; pushing forward counts as
    // 0, and going back is silent.
    const auto notch = [this] { return static_cast<int32_t>(std::max(m_swing.angle, 0.0f) / NOTCH); };
    const int32_t before = notch();
    m_swing = {isThere ? angle : chuPos(m_swing.angle, angle, 0.1f), 0.0f};
    // The chain tells how far, to him and to those who listen.
    if (notch() > before) PlayNote(SeType::BURA_SE01_1, 2 * notch() - 4);
    m_yard.ShowSwing(m_swing);
    return isThere;
}

void BurankoFly::LetGo() {
    closeTimeBomb();
    Sound(SeType::BURA_SE01_2);
    ShowWatching(false);
    // Built from the angle that was played and not from m_swing, with the same two values that
    // createScore() uses. So the flight that is shown and the distance that is graded belong
    // together.
    m_jump = Jump(ghostat()[0], Place());
    if (IsPractice()) m_yard.LeaveTrace(ghostat()[0]);
    m_phase = Phase::FALL;
}

void BurankoFly::Land() {
    // Ends the flight first: Run() would otherwise call Fly() and Land() again in the next step,
    // and the ending would start twice.
    m_phase = Phase::SCENE;
    m_yard.Shake();
    const Score score = Grade();
    if (!IsPractice()) StopMusic(1.5f);
    Perform(Landed(score.inEva));
}

Score BurankoFly::createScore() {
    const Values play = ghostat();
    // A negative angle means that time ran out. ValuesFor() and Kept() both write it as -2, and a
    // real play can't be negative because Kept() holds it at LEAST_PULL or more.
    if (play[0] < 0.0f) return {.inEva = Eva::TIME};
    return ScoreOf(Jump::Whole(play[0], Place()));
}

BurankoFly::Values BurankoFly::ValuesFor(GameResusltType grade) const {
    const int32_t place = Place();
    // Drawn for each grade, though only NONE takes it as an angle; OVER uses it to choose among
    // its endings, and the others ignore it.
    const int32_t drawn = picNPCData(IsPractice() ? 33 : 29, IsPractice() ? 71 : 59);
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(drawn), 0.0f, PLAYED};
        case GameResusltType::CRAZY: return {PullFor(CRAZY_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::NICE: return {PullFor(NICE_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::CHICKEN: return {PullFor(CHICKEN_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::OVER: return {OverPull(drawn, place), 0.0f, PLAYED};
        default: return {-2.0f, 0.0f, PLAYED};
    }
}

BurankoFly::Values BurankoFly::Kept(Values received) const {
    // Whatever arrives is brought into the range that the rest of the code expects. A play of -50
    // becomes -2, time up, and one of 500 becomes MOST_PULL.
    if (received[2] >= PLAYED) {
        if (received[0] < 0.0f) return {-2.0f, 0.0f, PLAYED};
        return {std::clamp(received[0], LEAST_PULL, MOST_PULL), 0.0f, PLAYED};
    }
    // No play yet, only the swing on its way. These angles keep the form of 0 to 360 in which
    // PullSwing() sends them, and the third value is reduced to one of the two marks.
    return {std::clamp(received[0], 0.0f, 360.0f), 0.0f, received[2] < 0.0f ? GIVEN_UP : GLIMPSE};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void BurankoFly::StopMusic(float fade) {
    LeaveMusicFor(SeType::ZUZUCURE_WIND, fade);
    HidePlates(0.5f, false);
}

Routine BurankoFly::Landed(Eva grade) {
    // A copy: sliding down the wall changes only this one, while the scenes go on reading m_jump.
    Vec2 at = m_jump.at;
    // He has to run when he hit the wall or came down more than 130 behind the line. Any other
    // OVER ends in the fight.
    const bool isChased = grade == Eva::OVER && (m_jump.hasHitWall || m_jump.Left() < BEHIND_HIM);
    if (m_jump.hasHitWall) {
        PlayClimax(SeType::DEATHP_KICK, SeType::CLIMAX_SLAM);
        m_yard.Shake();
        m_yard.ShowBoy("flat", at);
        if (at.y < Yard::WALL_TOP)
            m_yard.ShowCloud("barrier", at + Vec2{60, 0}, 1.0f);  // nobody flies over it
        float speed = m_jump.speed.y;
        // Runs for at least 20 steps, even if he is on the ground sooner, so that step 18 is
        // reached and the cloud is taken away. min() keeps him from sinking into the ground
        // meanwhile.
        for (int32_t step = 0; step < 20 || at.y < GROUND_Y; ++step) {  // down the wall
            at.y = std::min(at.y + speed, GROUND_Y);
            speed += GRAVITY;
            m_yard.MoveBoy(at);
            if (step == 18) m_yard.RemoveCloud();
            co_await NextFrame();
        }
        Sound(SeType::BURA_SE11);
        m_yard.Shake();
    } else {
        Sound(SeType::V3_SE04);
    }
    m_yard.ShowBoy("land", {at.x, GROUND_Y});
    if (!IsPractice()) {
        if (grade == Eva::NICE || isChased) {
            m_yard.PoseDog("peek");
            Sound(SeType::TSUPPARI_SE02);
        } else if (grade == Eva::OVER && m_jump.Left() >= 51) {
            m_yard.KickBall();
        }
    }
    // The dust grows from 0.5 to 1.55 in these 36 steps while the camera draws near.
    for (int32_t step = 0; step < 36; ++step) {
        m_yard.ShowCloud("dust", {at.x, 1165}, 0.5f + 0.03f * static_cast<float>(step));
        m_yard.Follow(at.x + 120.0f, Yard::NORMAL);
        co_await NextFrame();
    }
    m_yard.RemoveCloud();
    m_yard.PoseBoy("stand");

    // The practice tells the grade in words and plays none of the five scenes, so the dog stays
    // asleep for the real turn.
    if (IsPractice()) {
        const std::string_view words = grade == Eva::CRAZY     ? "そこなら\nCOOLだね！\n"
                                       : grade == Eva::NICE    ? "そこだと\nGOODかな？\n"
                                       : grade == Eva::CHICKEN ? "そこじゃあ\nZUZUBELLだよ\n"
                                                               : "そこは\nOVERだね\n";
        co_await Steps(39);
        co_await BearSays(std::string(words) + activePlayerInfo()->m_userName, true);
    } else if (grade == Eva::CRAZY) {
        co_await MakesFriends();
    } else if (grade == Eva::NICE) {
        co_await GetsBallBack();
    } else if (grade == Eva::CHICKEN) {
        co_await DogSleepsOn();
    } else if (isChased) {
        co_await Chase();
    } else {
        co_await Fight();
    }
    closeGame();
}

// Nose to nose with the bulldog, who only ever wanted somebody to play with.
Routine BurankoFly::MakesFriends() {
    // boy is already the place to which DogSniffs() will have blown him, 120 to the left of where
    // he landed; the ball's ways below are measured from it.
    const float dog = m_yard.DogX(), nose = dog - 215.0f, boy = m_jump.at.x - BLOWN_BACK;
    m_yard.Follow((m_jump.at.x + dog) * 0.5f - 90.0f, Yard::CLOSE + 70.0f);
    co_await Steps(69);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(20);
    m_yard.PoseBoy("ball");
    m_yard.RemoveBall();
    co_await Steps(15);
    Sound(SeType::GPIN_SE11);
    co_await Steps(5);
    Sound(SeType::BURA_SE02);
    // Runs beside this routine for 70 steps. The waits of 10 and 40 and the 21 frames of
    // RollBall() cover it, so it is over before HopDog() moves the dog too. Shorter waits would
    // let both pull at him.
    StartRoutine(DogSniffs());
    co_await Steps(10);
    m_yard.PoseBoy("scared");
    co_await Steps(40);
    Sound(SeType::BURA_SE03);
    co_await RollBall(boy + 70.0f, nose, 20);
    m_yard.PoseDog("happy");
    RoutineHandle gladness = StartRoutine(HopDog(6.0f, 11));
    co_await Steps(20);
    Sound(SeType::BURA_SE02);
    co_await Steps(16);
    m_yard.PoseBoy("stand");
    co_await Steps(34);
    Sound(SeType::BURA_SE03);
    co_await RollBall(nose, boy + 80.0f, 20);
    co_await Steps(10);
    Sound(SeType::BURA_SE04);
    m_yard.RemoveBall();
    m_yard.PoseBoy("ball");
    // HopDog() doesn't end by itself. The old one has to be stopped before the next starts, or two
    // of them would set the dog's height in each step.
    gladness.Stop();
    gladness = StartRoutine(HopDog(34.0f, 17));
    co_await Steps(10);
    m_yard.PoseBoy("stand");
    for (int32_t step = 0; step < 20; ++step) {  // a throw
        // The sine lifts the straight line to an arc: halfway the ball is at 980 - 120 = 860,
        // above both the hand at 910 and the end at 1050.
        const float part = static_cast<float>(step) / 20.0f;
        m_yard.ShowBall({Lerp(boy + 86.0f, dog - 90.0f, part),
                         Lerp(910.0f, 1050.0f, part) - 120.0f * std::sin(part * PI)},
                        -12.0f);
        co_await NextFrame();
    }
    Sound(SeType::BURA_SE05);
    m_yard.RemoveBall();
    m_yard.PoseDog("fetch");
    co_await Steps(10);
    Sound(SeType::BURA_SE06);
    co_await Steps(30);
    m_yard.PoseBoy("cheer");
    // The 111 steps are the sum of the waits that follow, 21 + 14 + 20 + 56, so he hops until the
    // scene is over.
    StartRoutine(HopBoy({boy, m_jump.at.y}, 60.0f, 24, 111));
    makeModel(m_stage->game(), "Legacy/effect_heart_1",
              {.at = {(boy + dog) * 0.5f - 50, 720}, .scale = {2, 2}, .order = HEART});
    co_await Steps(21);
    gladness.Stop();
    gladness = StartRoutine(HopDog(6.0f, 11));
    co_await Steps(14);
    Sound(SeType::BURA_SE07);
    co_await Steps(20);
    Sound(SeType::BURA_SE07);
    co_await Steps(56);
    gladness.Stop();
}

// His breath alone blows the boy back.
Routine BurankoFly::DogSniffs() {
    constexpr int32_t GOES = 50, STEPS = 70;
    // How far the dog stretches, to the left only. A boy 300 before him gives -60; a boy 200
    // before him is near enough, and min() makes it 0 instead of moving the dog away.
    const float reach = std::min(m_jump.at.x + 240.0f - m_yard.DogX(), 0.0f);
    for (int32_t step = 0; step < STEPS; ++step) {
        const bool isNear = step < GOES;
        // Near within 10 steps, there until step 50, then back during the last 20. Both formulas
        // give 1 at step 50, so nothing jumps.
        const float near = isNear ? Eased(std::min(step, 10), 10) : Eased(STEPS - step, STEPS - GOES);
        m_yard.MoveDog(reach * near + (step % 12 < 6 ? -5.0f : 5.0f));
        // Blown back between step 10 and step 50, and he stays there: the full 120 is what
        // MakesFriends() reckons with.
        const float blown = BLOWN_BACK * Eased(std::clamp(step - 10, 0, 40), 40);
        m_yard.MoveBoy(m_jump.at + Vec2{(step % 4 < 2 ? -3.0f : 3.0f) - blown, 0}, isNear ? 8.0f : 0.0f);
        co_await NextFrame();
    }
}

Routine BurankoFly::HopDog(float height, int32_t every) {
    // Goes on until the caller stops it through the handle, so the handle has to be kept.
    for (int32_t step = 0;; ++step) {
        m_yard.MoveDog(0, height * Swung(step, every));
        co_await NextFrame();
    }
}

Routine BurankoFly::HopBoy(Vec2 at, float height, int32_t every, int32_t steps) {
    for (int32_t step = 0; step < steps; ++step) {
        m_yard.MoveBoy(at - Vec2{0, height * Swung(step, every)});
        co_await NextFrame();
    }
}

Routine BurankoFly::RollBall(float from, float to, int32_t steps) {
    // Includes the last step, so the ball ends exactly at its goal, and the routine takes one
    // frame more than steps.
    for (int32_t step = 0; step <= steps; ++step) {
        // The turn has the opposite sign of the way, as in BallComes(): from 100 to 0 in 20 steps
        // gives 5.
        m_yard.ShowBall({Lerp(from, to, Eased(step, steps)), BALL_Y},
                        (from - to) / static_cast<float>(steps));
        co_await NextFrame();
    }
}

// The bulldog jumps at him, but the chain is too short. The ball isn't tied to anything.
Routine BurankoFly::GetsBallBack() {
    constexpr int32_t RUNS = 51;
    Vec2 boy = m_jump.at;
    m_yard.Follow((boy.x + m_yard.DogX()) * 0.5f, Yard::NORMAL);
    co_await Steps(9);
    m_yard.PoseDog("bark");
    m_yard.PoseBoy("scared");
    co_await Steps(20);
    Sound(SeType::BURA_SE02);
    co_await Steps(30);
    PlayLoopSeControll(SeType::BURA_SE08);
    // Takes 80 steps, as long as the waits of 40, 10 and 30 until he is "tired". The leap is from
    // step 34 to 44, so "snap" at step 40 falls into it.
    StartRoutine(DogLunges());
    co_await Steps(40);
    m_yard.PoseDog("snap");
    m_yard.Shake();
    Sound(SeType::BURA_SE03);
    co_await Steps(10);
    // Rolls on for 81 frames while the dog tires. RemoveBall() comes 145 steps later; if it came
    // before the end of the roll, the next ShowBall() would bring the ball back.
    StartRoutine(RollBall(m_yard.BallRest(), boy.x + 100.0f, 80));
    co_await Steps(30);
    StopSeControll(SeType::BURA_SE08);
    m_yard.PoseDog("tired");
    co_await Steps(10);
    m_yard.PoseBoy("stand");
    co_await Steps(5);
    Sound(SeType::BURA_SE03);
    co_await Steps(25);
    Sound(SeType::DEATHP_PICO);
    co_await Steps(30);
    Sound(SeType::BURA_SE03);
    co_await Steps(40);
    Sound(SeType::DIVING_DOGYU);
    co_await Steps(5);
    m_yard.RemoveBall();
    m_yard.PoseBoy("ball");
    co_await Steps(55);
    Sound(SeType::BURA_SE09);
    m_yard.PoseDog("bark");
    m_yard.PoseBoy("scared");
    co_await Steps(20);
    m_yard.PoseBoy("run");
    Sound(SeType::ZUJULI_FLY, 1.0f, 0.5f);
    for (int32_t step = 1; step <= RUNS; ++step) {
        // Half a unit faster in each step: after 51 steps he has run 663 to the left.
        boy.x -= 0.5f * static_cast<float>(step);
        m_yard.MoveBoy(boy - Vec2{0, 24.0f * Swung(step, 8)});
        co_await NextFrame();
    }
}

Routine BurankoFly::DogLunges() {
    constexpr int32_t STEPS = 80, LEAPS = 34, SOARS = 10;
    constexpr float LUNGE = -70.0f;
    for (int32_t step = 0; step < STEPS; ++step) {
        // The smaller of the time since the leap and the time left, held between 0 and 10: out
        // from step 34 to 44, at the end of the chain until 70, and back by 80.
        const float way = Eased(std::clamp(std::min(step - LEAPS, STEPS - step), 0, SOARS), SOARS);
        m_yard.MoveDog(LUNGE * way + (step % 6 < 3 ? -4.0f : 4.0f));
        co_await NextFrame();
    }
    // Takes away the last of the trembling, which would otherwise leave him 4 beside his place.
    m_yard.MoveDog(0);
}

// So far away that one bark is enough.
Routine BurankoFly::DogSleepsOn() {
    // Told by poses, camera and waits alone. Boy and dog keep their places, so no routine has to
    // run beside this one.
    co_await Steps(40);
    m_yard.Follow(m_yard.DogX(), Yard::CLOSE);
    co_await Steps(49);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(80);
    m_yard.PoseDog("bark");
    Sound(SeType::BURA_SE10);
    m_yard.Shake();
    co_await Steps(40);
    m_yard.PoseDog("yawn");
    co_await Steps(40);
    m_yard.PoseDog("sleep");
    co_await Steps(21);
    m_yard.Follow(m_jump.at.x, Yard::CLOSE);
    co_await Steps(9);
    m_yard.PoseBoy("sad");
    co_await Steps(30);
    Sound(SeType::SETTAI_NG);
    // A kitten has fetched it in the meantime, and doesn't even look at him.
    m_yard.SendKitten(m_jump.at.x + 420.0f);
    Sound(SeType::MINUT_CAT_1, 0.7f, 0.8f);
    co_await Steps(20);
    co_await BearSays("ピッチャー\nビビってる！\nヘイヘイヘイ！", true);
}

// Right beside the dog, and glad of it: a cloud of dust, a new star in the sky, and the trousers stay.
Routine BurankoFly::Fight() {
    constexpr int32_t FLIES = 30;
    const Vec2 cloud{m_yard.DogX() - 60.0f, 960};
    // Beyond the line he flies off to the right, otherwise to the left; the place of the star and
    // the second value for FreeSky() both follow this sign.
    const float side = m_jump.Left() < 0 ? 1.0f : -1.0f;
    const Vec2 star{m_yard.FreeSky(m_yard.DogX() + 230.0f * side, -5.0f * side), 180.0f};
    m_yard.PoseBoy("cheer");
    m_yard.Follow(cloud.x, Yard::NORMAL);
    // Lasts 79 steps, the sum of the waits of 19, 20 and 40 below. After that the trembling takes
    // over his place, and the two must not overlap.
    StartRoutine(HopBoy(m_jump.at, 50.0f, 20, 79));
    co_await Steps(19);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(20);
    m_yard.PoseDog("bark");
    PlayLoopSeControll(SeType::BURA_SE08);
    co_await Steps(40);
    m_yard.PoseBoy("scared");
    for (int32_t step = 0; step < 41; ++step) {
        m_yard.MoveBoy(m_jump.at + Vec2{step % 4 < 2 ? -5.0f : 5.0f, 0});
        co_await NextFrame();
    }
    RoutineHandle dust = StartRoutine(RaiseDust(cloud));
    co_await Steps(19);
    Sound(SeType::DEATHP_PICO);
    co_await Steps(41);
    m_yard.PoseDog("proud");
    co_await Steps(29);
    m_yard.LeaveFight();
    const Vec2 from = cloud - Vec2{0, 60};
    m_yard.ShowBoy("bare", from);
    for (int32_t step = 0; step < FLIES; ++step) {
        // On his way to the star he turns by 24 degrees a step and shrinks from 1 to about 0.18,
        // as if he went far away.
        const float part = static_cast<float>(step) / FLIES;
        m_yard.MoveBoy(Lerp(from, star, part), static_cast<float>(step) * 24.0f, 1.0f - 0.85f * part);
        co_await NextFrame();
    }
    // Before RemoveCloud(), because RaiseDust() has no end and would show the cloud again in its
    // next step. Twinkle() needs the cloud for the star, too.
    dust.Stop();
    StopSeControll(SeType::BURA_SE08);
    m_yard.RemoveBoy();
    m_yard.RemoveCloud();
    PlayClimax(SeType::BURA_SE13, SeType::CLIMAX_SLAM);
    DeviceVibration();
    m_yard.Shake();
    co_await Twinkle(star);
}

Routine BurankoFly::RaiseDust(Vec2 at) {
    for (int32_t step = 0;; ++step) {
        const auto now = static_cast<float>(step);
        // Full size after 7 steps; from then on only the sine makes it swell and shrink. The yard
        // shakes at steps 10, 40, 70 and so on, until the caller stops it.
        const float grown = std::min(1.0f, 0.3f + now * 0.1f);
        m_yard.ShowCloud("fight", at + Vec2{std::sin(now * 0.9f) * 22.0f, std::cos(now * 1.3f) * 18.0f},
                         grown + 0.06f * std::sin(now * 0.7f), std::sin(now * 0.5f) * 12.0f);
        if (step % 30 == 10) m_yard.Shake();
        co_await NextFrame();
    }
}

// It flashes, and again with each stroke of the gong.
Routine BurankoFly::Twinkle(Vec2 star) {
    constexpr int32_t GONG = 150, EVERY = 20, STROKES = 4, END = 261;
    for (int32_t step = 0; step < END; ++step) {
        // Negative before the gong. The strokes come at steps 150, 170, 190 and 210, and each sets
        // the flash to 1 and lets it fade within its 20 steps. Before the first stroke there is
        // just the flash of the beginning, gone after 40 steps.
        const int32_t rung = step - GONG;
        const bool rings = rung >= 0 && rung < STROKES * EVERY;
        if (rings && rung % EVERY == 0) Sound(SeType::MINIGAME_RESULT_GONG);
        const auto now = static_cast<float>(step);
        const float flash =
            rings ? 1.0f - static_cast<float>(rung % EVERY) / EVERY : std::max(1.0f - now / 40.0f, 0.0f);
        m_yard.ShowCloud("star", star, 1.7f + 1.0f * flash, 14.0f * std::sin(now * 0.08f));
        // His prey needs a good shake now and then.
        m_yard.PoseDog(step % 50 >= 32 ? "proud" : step % 8 < 4 ? "shake_1" : "shake_2");
        // The dog jumps once for each stroke: flash runs from 1 towards 0, and the sine is 0 at
        // both ends and 40 high in between. After the last stroke flash is 0 and he stands.
        if (rung >= 0) m_yard.MoveDog(0, 40.0f * std::sin(flash * PI));
        co_await NextFrame();
    }
}

// Far behind the dog, whose chain gives way.
Routine BurankoFly::Chase() {
    constexpr float DOG_SPEED = 12.0f, MOUTH = 225.0f, SHORTEST_WAY = 520.0f;
    // way is what the dog runs, x where he catches the boy. Landed 900 behind the dog, the boy is
    // caught there after 675. Landed 500 behind, the way would be only 275; it is raised to 520,
    // and the boy flees on to 745.
    const float from = m_jump.at.x, way = std::max(from - MOUTH - m_yard.DogX(), SHORTEST_WAY);
    const float x = m_yard.DogX() + way + MOUTH;
    m_yard.Follow(m_yard.DogX() + 130.0f, Yard::NORMAL);
    co_await Steps(30);
    m_yard.BreakLoose();
    m_yard.PoseDog("run");
    m_yard.PoseBoy("flee");
    PlayLoopSeControll(SeType::BURA_SE02);
    // shift grows by 12 and may stop short of way or pass it; the loop below therefore puts the
    // dog at exactly way.
    for (float shift = 0.0f; shift < way; shift += DOG_SPEED) {
        const float boy = Lerp(from, x, shift / way);
        m_yard.MoveDog(shift, 40.0f * std::abs(std::sin(shift * 0.02f)));
        m_yard.MoveBoy({boy, GROUND_Y - 30.0f * std::abs(std::sin(shift * 0.03f))});
        m_yard.Follow(m_yard.DogX() + shift + 170.0f, Yard::NORMAL);
        co_await NextFrame();
    }
    StopSeControll(SeType::BURA_SE02);
    Sound(SeType::DEATHP_PICO);
    m_yard.Shake();
    m_yard.Follow(x - 100.0f, Yard::CLOSE + 70.0f);
    for (int32_t now = 0; now < 150; ++now) {
        // The bite comes 9 steps after the run, and from then on all of it hangs on this one
        // counter: lifted from 94, shaken from 110, down at 131.
        if (now == 9) {
            m_yard.PoseDog("bite");
            m_yard.PoseBoy("bitten");
        }
        if (now == 110) Sound(SeType::BURA_SE12);
        // Lifted by the trousers, shaken, and put down hard.
        const float lift = now < 94    ? 0.0f
                           : now < 110 ? Eased(now - 94, 16)
                           : now < 131 ? 1.0f + 0.8f * std::sin(static_cast<float>(now - 110) / 21.0f * PI)
                                       : 0.4f;
        // The yard shakes with the drop: lift falls from about 1.1 to 0.4 between two steps, which
        // is some 50 units at once.
        if (now == 131) m_yard.Shake();
        m_yard.MoveDog(way, 0);
        m_yard.MoveBoy({x + 20.0f, GROUND_Y - 40.0f - 70.0f * lift},
                       14.0f * std::sin(static_cast<float>(now) * 0.35f));
        co_await NextFrame();
    }
    DeviceVibration();
    Sound(SeType::SETTAI_NG);
    const std::string& name = activePlayerInfo()->m_userName;
    // The beginning of his name, and then the whole of it, as if the bear stammered with fright.
    co_await BearSays(Utf16Prefix(name, 1) + "、\n" + name + "ー！", true);
    co_await Steps(40);
}

Routine BurankoFly::TimeIsUp() {
    ShowHint(false);
    if (!IsPractice()) StopMusic(0.5f);
    enableTimeBomb();
    // Either will do, so that the routine doesn't wait for a zero that the end of the bomb has
    // overtaken.
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    co_await Steps(14);
    m_yard.SeatBoy(false);
    m_yard.ShowBoy("burnt", {m_swing.Seat().x, GROUND_Y});
    // PullSwing() has held the swing still since time ran out. It is freed only after the boy has
    // been put under the seat, whose place is read from the angle it stopped at.
    m_isFree = true;
    co_await Steps(45);
    co_await Until([this] { return endTimeBomb(); });
    co_await Steps(30);
    // The grade isn't needed for the scene, unlike in Land(), but the turn has to be graded before
    // the game is closed.
    Grade();
    closeGame();
}

Routine BurankoFly::BearSays(std::string words, bool isAbove) {
    m_bear = BearStrip::cutinZovuve(
        m_stage->ui(),
        {.figure = "boy_zovuve", .at = {575, 92}, .scale = {0.8f, 0.8f}, .isAbove = isAbove, .isCut = true});
    co_await Steps(20);
    // In the practice the others still have their list in the upper left corner.
    const float above = IsPractice() && !m_turn.isOwn ? 590.0f : 367.0f;
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {205, isAbove ? above : 1267.0f},
                       .steps = 80,
                       .scale = 1.1f,
                       .size = 42,
                       .isTyped = true,
                       .voice = BalloonVoice::BEAR});
    // As many steps as the balloon is given above. Only then does it wait for the balloon to
    // close, and the bear leaves after his words.
    co_await Steps(80);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
    co_await Steps(21);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> BurankoFly::Finger() {
    constexpr int32_t REACTION = 30;
    constexpr float REACH = 430.0f;
    auto* game = GetSceneController<BurankoFly>();
    // No touch at all without the game, while it isn't measured here, and in the first 30 steps,
    // as a person would need a moment too.
    if (!game || !game->MeasuresHere() || game->m_step < REACTION) return {};
    // A finger is counted from the lower edge.
    const auto touch = [](Vec2 at) { return Vec2{at.x, Stage::HEIGHT - at.y}; };
    // First the seat, as PullSwing() accepts a touch only near it. Once the swing is held, the
    // finger goes to its goal.
    if (game->m_phase == Phase::PULL && !game->m_pull.IsHeld())
        return touch(game->m_yard.OnScreen(game->m_swing.Seat()));
    const float pull = PullFor(CRAZY_GOAL, game->Place());
    // No touch means that the finger is lifted, which is how the swing is let go. Half a degree
    // can be reached because PullTo() takes over the exact angle within one degree.
    if (game->m_phase != Phase::PULL || std::abs(game->m_swing.angle - pull) < 0.5f) return {};
    // The reverse of the HELD case: 0 degrees is straight below the upper end and 90 would be to
    // the left of it. REACH only has to give a direction.
    const float angle = pull * PI / 180.0f;
    return touch(SWING_ON_SCREEN + Vec2{-std::sin(angle), std::cos(angle)} * REACH);
}

}  // namespace game::burankofly

namespace game {
// A const object in a namespace is otherwise known in its own file alone; extern lets others refer
// to it.
extern constinit const MiniGame BurankoFlyGame{.scene = {"BurankoFly", MakeMiniGame<burankofly::BurankoFly>},
                                               .finger = &burankofly::BurankoFly::Finger};
}  // namespace game
