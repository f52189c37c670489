/*
 * Runs a turn of the golf game, from the opening to the ending. Build and Odem set the scene, and
 * TurnGame starts the phases that Run steps through: AIM until a power is known, STOP until the
 * gauge shows it, SWING until the club hits, FLY until the ball lies. Then the phase goes to
 * SCENE, where Run does nothing, and a routine plays the ending. The power in the second of the
 * play's values is what counts: the ball flown on the screen and the score are both worked out
 * from it, and a value below zero means that time ran out.
 */
#include "game/minigame/games/ToriGolf/ToriGolf.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Piece.h"

namespace game::torigolf {
namespace {

constexpr int32_t BOMB_SECONDS = 9;
constexpr Vec2 BOMB_AT{317, 393};
constexpr int32_t THINKING = 45;    // steps that a computer takes
constexpr int32_t BIRD_MEETS = 65;  // and above, of 100
// The widest view that is used. Glide also takes it as the sign that no further step back is
// needed.
constexpr float WIDEST = 3.0f * Cliffs::NORMAL;
constexpr float FARTHEST_VIEW = 3200.0f;
constexpr float FLIGHT_Y = 881.0f;  // of the view's middle, from near by
constexpr float BELOW_CLOUDS = 1380.0f;
constexpr int32_t GAUGE_PARTS = 100;

void WindBlows() { Sound(SeType::CHOCO_KAZE2, 0.4f); }
// Also with another finger that has been resting there.
bool HasTouched() {
    return std::ranges::any_of(Touches::All(),
                               [](const Touch& finger) { return finger.phase == TouchPhase::BEGAN; });
}
float Part(int32_t step, int32_t steps) { return static_cast<float>(step) / static_cast<float>(steps); }
float Eased(int32_t step, int32_t steps) {
    const float part = Part(step, steps);
    // Slow at both ends: a quarter of the steps makes 0.16 of the way, half of them makes half.
    return part * part * (3.0f - 2.0f * part);
}

// Takes the first three UTF-16 units of the name, so a long one still fits on the card and in the
// balloon.
std::string Nickname(std::string_view userName) { return std::string(Utf16Prefix(userName, 3)) + "タイガー"; }

// The player as a tiger of the greens.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasToriGolf",
    .at = {0, 110},
    .width = 500,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 60}, .scale = 270 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, 165}}},
    .bubble = {.wordsOf = [](std::string_view player) { return "おれはトラ！\n" + Nickname(player) + "！"; },
               .wordsSize = 36,
               .at = {-170, 150},
               .sound = SeType::GPIN_SE01}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasToriGolf",
                               .pictures = {"op_giripin_01", "op_giripin_02"},
                               .text = "タップでパワーを決定！\nカップを狙え！",
                               .fingerPos = {150, -120},
                               .changes = {{0.0f, 0, 0.0f}, {0.4f, 1, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void ToriGolf::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::METER_F2, true);
    CreateViewers(CUTIN, MONITOR);
}

std::vector<ToriGolf::FirstData> ToriGolf::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        const int32_t pins = (FARTHEST - NEAREST) / PIN_EVERY + 1;
        // Packs distance and wind into one number, the way Course takes them apart: 2000 + 25 * 20
        // + 10 is distance 2500 with wind code 10. The wind code must stay below PIN_EVERY, or it
        // would move the pin.
        player.dataMinig = NEAREST + PIN_EVERY * random.Int(0, pins) + random.Int(0, WINDS);
        const Course course(player.dataMinig);
        // The two computer powers differ in where they aim: the first from 100 beyond the pin to
        // 350 before it, the second from 350 to 500 before it.
        player.substitute = ComputersPower(course, random.Float(-100.0f, 350.0f));
        player.productionSubstitute = ComputersPower(course, random.Float(350.0f, 500.0f));
    }
    return data;
}

void ToriGolf::Build() {
    m_phase = Phase::SCENE;
    // Drawn once for the turn and kept, because Swing needs it much later. It changes what is seen
    // of a ball that goes too far, not its grade.
    m_meetsBird = dice().makeRandomIntSR(100) >= BIRD_MEETS;
    const Course course = TheCourse();
    m_cliffs.Build(*m_stage, course, PlayerHead());
    // The tee lies at -225 and the pin at the distance less 225, so this is the middle between
    // them, seen from farthest away.
    m_cliffs.camera.Look({static_cast<float>(course.distance) * 0.5f - 225.0f, 200.0f}, WIDEST);
    concuField(m_stage->ui(), "Legacy/leaf", 14, course.wind, -10);
    // Forgets the objects of an earlier build, so that ShowGauge and DrawInfo do not try to
    // destroy them when they draw new ones.
    m_gauge = m_info = m_title = nullptr;
    // The mark of the practice ball belongs to the old course and must not appear on the new
    // gauge.
    m_practicePower.reset();
}

void ToriGolf::Idle() {
    m_cliffs.Idle();
    if (!m_windArrow) return;
    const float wind = TheCourse().wind;
    // Steps for each of the arrow's three places: 8 in wind 1, 4 in wind 9. It cannot reach zero
    // with the winds of a course, and the division below relies on that.
    const int32_t every = 8 - static_cast<int32_t>(std::abs(wind)) / 2;  // the stronger, the faster
    const auto frame = static_cast<float>(m_step / every % 3);
    setObjectPos(*m_windArrow, {(frame - 1.0f) * (wind > 0.0f ? 7.0f : -7.0f), 0, 0});
}

// How far the pin is, and the wind.
void ToriGolf::DrawInfo() {
    // May be called again: the old panel goes first, or two would lie on top of each other.
    if (m_info) m_info->Destroy();
    const Course course = TheCourse();
    const Vec2 margins = m_stage->margins();
    m_info =
        makeGameObject(m_stage->ui(), "info", {653.0f + margins.x, 245.0f - std::min(margins.y, 60.0f), 0});
    drawZoomImage(*m_info, "AtlasToriGolf/info", {.order = 1});
    mountText(*m_info, std::to_string(course.distance / 25) + "Y",
              {.at = {14, -62}, .size = 46, .box = {130, 60}, .outline = 5, .order = 3});
    m_windArrow = makeGameObject(*m_info, "arrow");
    drawZoomImage(*m_windArrow, "AtlasToriGolf/wind",
                  {.at = {0, 18}, .scale = {course.FlagSide(), 1}, .order = 2});
    mountText(*m_info, std::to_string(static_cast<int32_t>(std::abs(course.wind))) + "m",
              {.at = {0, 74}, .size = 40, .box = {130, 60}, .outline = 5, .order = 3});
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine ToriGolf::Odem() {
    const Course course = TheCourse();
    co_await HatFlies();
    // The long opening shows the pin and lets the bird speak; the other goes straight to the tee
    // in 45 steps. Both end in the same view.
    if (hitorime()) {
        co_await LookAtPin(course.bird);
        co_await BirdSays("この崖ギリギリのピンを\nはたしてキミはどこまで\n攻められるかな？", 100);
        co_await Glide(Cliffs::TEE_VIEW, Cliffs::AT_TEE, 120);
        co_await Steps(30);
    } else {
        co_await Glide(Cliffs::TEE_VIEW, Cliffs::AT_TEE, 45);
        co_await Steps(15);
    }
    co_await waitCutin();
    OdemEnd();
}

// How deep it goes down there one learns from a hat. He dives after it, and comes back in style.
Routine ToriGolf::HatFlies() {
    // Steps in the order they must come: the hat is made at GUST and used again at HAS_IT. In the
    // 40 steps of the dive the bird covers about 87 percent of the way down.
    constexpr int32_t GUST = 24, DIVES = 44, HAS_IT = 84, END = 120;
    constexpr float LARGE = 2.2f;
    const Course course = TheCourse();
    const Vec2 chasm{(TEE_END + course.green) * 0.5f, 560.0f};
    // At once and large, because the whole chasm is in view here. From HAS_IT on it shrinks
    // smoothly to its normal size while it flies back to the pin.
    m_cliffs.SizeBird(LARGE, true);
    m_cliffs.PutBird(chasm + Vec2{180, 0});
    Ref<Piece> hat;
    for (int32_t step = 1; step <= END; ++step) {
        if (step == GUST) {
            WindBlows();
            m_cliffs.PoseBird("bare");
            hat = makeAct<Piece>(m_stage->game(), "hat");
            hat->Init("AtlasToriGolf/hat",
                      {.at = Vec3(chasm + Vec2{180, -240}), .scale = {LARGE, LARGE}, .order = 79},
                      {{-7, -13}, 0.75f, 7});
        }
        if (step == DIVES) {
            Sound(SeType::GPIN_SE06);
            m_cliffs.SendBird(chasm + Vec2{-200, 1500}, 0.05f);
        }
        if (step == HAS_IT) {
            hat->End();
            m_cliffs.PoseBird("watch");
            m_cliffs.SendBird(course.bird, 0.07f);
            m_cliffs.SizeBird(1.0f);
        }
        co_await NextFrame();
    }
}

void ToriGolf::OdemEnd() {
    // Sets the view outright, so it is right even if the glide before has not brought the camera
    // here.
    m_cliffs.camera.Look(Cliffs::TEE_VIEW, Cliffs::AT_TEE);
    DrawInfo();
}

// Across the chasm from so far away that one sees how wide it is.
Routine ToriGolf::Glide(Vec2 to, float size, int32_t steps) {
    constexpr float FAR = 1200.0f, AWAY = 1100.0f, UP = 0.54f;
    const Vec2 from = m_cliffs.camera.At();
    const float before = m_cliffs.camera.Size();
    // Between two near views that lie more than 1200 apart, the camera draws back by up to 1100 on
    // its way. If one of them is the widest already, or the way is short, it goes straight.
    const float most = std::max(before, size) < WIDEST && std::abs(to.x - from.x) > FAR ? AWAY : 0.0f;
    for (int32_t step = 1; step <= steps; ++step) {
        // The sine is zero at the end, so the last step stands on the place and size asked for.
        // Halfway the view is 1100 larger and 594 higher.
        const float way = Eased(step, steps), away = most * std::sin(way * PI);
        m_cliffs.camera.Look({Lerp(from.x, to.x, way), Lerp(from.y, to.y, way) - away * UP},
                             Lerp(before, size, way) + away);
        co_await NextFrame();
    }
}

// The flag and the bird, whole.
Routine ToriGolf::LookAtPin(Vec2 bird) { return Glide(bird + Vec2{90, 98}, 580.0f, 60); }

// All phones have met after the practice: back to the tee.
Routine ToriGolf::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    // Whoever saw a ball fly is still over the far cliff and gets the long way back. At the tee,
    // 20 steps are enough.
    const bool isFar = m_cliffs.camera.At().x > TEE_END;  // not after a time-out
    co_await Glide(Cliffs::TEE_VIEW, Cliffs::AT_TEE, isFar ? 120 : 20);
    // Comes after the glide, since it sets the camera and puts the ball, the bird and the flag
    // back at once, which would show as a jump.
    Tidy();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void ToriGolf::Tidy() {
    const Course course = TheCourse();
    m_cliffs.camera.Look(Cliffs::TEE_VIEW, Cliffs::AT_TEE);
    m_cliffs.RemovePop();
    m_cliffs.RemoveTrail();
    m_cliffs.PoseGolfer("stand");
    m_cliffs.PoseFlag("wave");
    m_cliffs.PoseBird("watch");
    // The size is set before PutBird, which writes it to the bird on the screen in the same call.
    m_cliffs.SizeBird(1.0f, true);
    m_cliffs.PutBird(course.bird);
    m_cliffs.HideBall(false);
    m_cliffs.ShowBall(TEE, 0.0f, false);
}

void ToriGolf::TurnGame() {
    Tidy();
    m_power = 0;
    // Going down from 0 makes the first MoveGauge turn round at the bottom, with its sound, just
    // as on later rounds. ShowGauge makes that call, so both values must be set before it.
    m_way = -1;
    m_step = 0;
    ShowGauge(true);
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    m_phase = Phase::AIM;
}

void ToriGolf::ShowGauge(bool isShown) {
    if (m_gauge) m_gauge->Destroy();
    m_gauge = nullptr;
    if (!isShown) return;
    m_gauge = makeGameObject(m_stage->ui(), "gauge", {375, 905, 0});
    drawZoomImage(*m_gauge, "AtlasToriGolf/gauge", {});
    m_fill = drawZaku(*m_gauge, "AtlasToriGolf/gauge_fill", GAUGE_PARTS, true, {.at = {95, -10}, .order = 2});
    // In the practice the gauge stays bare; the marks are the reward for having played it.
    if (!IsPractice()) MarkGauge();
    MoveGauge();
}

// The practice has told how hard one must hit it today: where the green begins, the pin, what else goes in,
// and his own ball.
void ToriGolf::MarkGauge() {
    // Turns a power into a place on the gauge: 0 lies at -118.5 and 100 at 308.5. The marks below
    // use the same scale and so stay in line with each other.
    const auto at = [](float power) { return -118.5f + 4.27f * power; };
    const Course course = TheCourse();
    // The bar runs from the weakest power that stays on the green to the first one that goes in.
    // If no power does either, it takes 0 and 100 instead. These searches fly the ball for each
    // power, so they belong here and not in a step.
    const float green = at(static_cast<float>(PowerFor(Eva::NICE, course, 0).value_or(0)));
    const std::vector<float> cups = CupPowers(course);
    const float pin = at(cups.empty() ? static_cast<float>(MOST_POWER) : cups.front());
    drawZoomMono(*m_gauge, {.at = {green, 58},
                            .pivot = Pivot::BOTTOM_LEFT,
                            .size = {pin - green, 20 + (green + 118.5f) * 0.28f},
                            .color = Color::Rgb(0x3CCB6C),
                            .order = 1});
    // The first place is the pin and gets its own picture; a place further on, where the ball goes
    // in directly or by the flag, gets a small cup.
    for (const float cup : cups)
        if (at(cup) > pin)
            drawZoomImage(*m_gauge, "AtlasToriGolf/gauge_cup", {.at = {at(cup), 74}, .order = 3});
    drawZoomImage(*m_gauge, "AtlasToriGolf/gauge_pin", {.at = {pin, 76}, .order = 4});
    if (m_practicePower)
        drawZoomImage(*m_gauge, "AtlasToriGolf/ball",
                      {.at = {at(static_cast<float>(*m_practicePower)), 74}, .order = 5});
}

void ToriGolf::MoveGauge() {
    m_power += m_way;
    // Turns only when it was going down. Stop may set the power to -1 with the way up, and this
    // step must then end at 0 without turning or sounding again.
    if (m_power < 1 && m_way < 0) {
        m_power = 0;
        m_way = 1;
        Sound(SeType::GPIN_SE02);
    } else if (m_power >= MOST_POWER) {
        // From 0 to 100 and back takes 200 steps. Stopping exactly on the ends keeps the power
        // within what Ball and the fill can take.
        m_power = MOST_POWER;
        m_way = -1;
    }
    if (!m_fill) return;
    // Shows the parts up to the power and hides the rest. At power 0 the first part is hidden as
    // well, or a sliver would remain.
    for (int32_t part = 0; part <= GAUGE_PARTS; ++part)
        m_fill->sections[static_cast<size_t>(part)].color = {1, 1, 1,
                                                             part <= m_power && m_power > 0 ? 1.0f : 0.0f};
    m_fill->Changed();
}

void ToriGolf::Run() {
    // Counts before the phase runs. Stop and Swing set it back to zero, so the next phase sees 1
    // in its first step.
    ++m_step;
    switch (m_phase) {
        case Phase::AIM: return Aim();
        case Phase::STOP: return Stop();
        case Phase::SWING: return Swing();
        case Phase::FLY: return Fly();
        case Phase::SCENE: return;
    }
}

void ToriGolf::Aim() {
    // Sends the power before MoveGauge changes it, so it is the one the player saw when he
    // touched. The game goes on from the value that ghostat returns, here as on the other phones.
    if (MeasuresHere() && HasTouched()) sndParam({0.0f, static_cast<float>(m_power), 1.0f});
    if (!IsPlayed(zeroTimeBomb(), THINKING)) return MoveGauge();
    // A negative power means nobody stopped the gauge. The phase changes first, so that Run does
    // not aim again while the routine plays.
    if (ghostat()[1] < 0.0f) {
        m_phase = Phase::SCENE;
        return Perform(TimeIsUp());
    }
    closeTimeBomb();
    m_phase = Phase::STOP;
    // Called at once and not in the next step, or the gauge would show one power more after the
    // touch.
    Stop();
}

// The gauge of another phone runs on until it is there.
void ToriGolf::Stop() {
    constexpr int32_t NEAR = 3;
    const auto power = static_cast<int32_t>(ghostat()[1]);
    // The gauge changes by 1 a step and passes every power from 0 to 100, so it gets near whatever
    // was sent. On the phone that was touched it is near already and stops at once.
    if (std::abs(power - m_power) >= NEAR) return MoveGauge();
    // One step back, so that the MoveGauge below lands on the power and repaints the fill. For 60
    // on the way up it sets 59, and the step makes it 60.
    m_power = power - m_way;
    MoveGauge();
    if (IsPractice()) m_practicePower = m_power;
    Sound(SeType::GPIN_SE04);
    m_step = 0;
    m_phase = Phase::SWING;
}

void ToriGolf::Swing() {
    constexpr int32_t BACK = 44, HIT = 85;
    if (m_step == BACK) m_cliffs.PoseGolfer("back");
    // The swing is over at step 85. Everything after this line runs once, since the phase changes
    // at its end.
    if (m_step < HIT) return;
    ShowGauge(false);
    ShowWatching(false);  // it would lie on the ball
    m_cliffs.PoseGolfer("hit");
    m_cliffs.Pop("impact", TEE + Vec2{20, 0}, 1.2f);
    m_cliffs.camera.Shake(30, 0.6f);
    Sound(SeType::GPIN_SE05);
    // The ball takes the power of the gauge, which Stop has made equal to the one sent. In the
    // practice no bird is in the way, so it shows the plain flight.
    m_ball = Ball(m_power, TheCourse(), m_meetsBird && !IsPractice());
    // Set for a ball that will fall short, and for one that meets him beyond the edge. If it
    // should come down on the green, he stays at the pin.
    if (!IsPractice() && m_ball.bird) {
        m_cliffs.SendBird(*m_ball.bird, 0.03f);
        m_cliffs.PoseBird("talk");
    }
    // FollowBall carries these on from step to step, so they must start anew with each shot, at
    // the size of the tee's view.
    m_viewSize = Cliffs::AT_TEE;
    m_isNearGreen = false;
    m_ahead = 0.0f;
    m_step = 0;
    m_phase = Phase::FLY;
}

void ToriGolf::Fly() {
    constexpr int32_t FOLLOWS_THROUGH = 5, IMPACT_GOES = 12;
    if (m_step == FOLLOWS_THROUGH) m_cliffs.PoseGolfer("end");
    if (m_step == IMPACT_GOES) m_cliffs.RemovePop();
    const Course course = TheCourse();
    // Kept for later: the last step also has an event, a place and a view to show before the
    // ending takes over.
    const bool isMoving = m_ball.Step();
    switch (m_ball.event) {
        case Ball::Event::BOUNCE: Sound(SeType::GPIN_SE10); break;
        case Ball::Event::FALLS: Sound(SeType::GPIN_SE06); break;
        case Ball::Event::LEAVES_GREEN: Sound(SeType::GPIN_SE06, 1, 20 / 60.0f); break;
        // The flag's picture now holds the ball, so the ball itself is hidden until the flag lets
        // go.
        case Ball::Event::FLAG:
            Sound(SeType::GPIN_SE08);
            m_cliffs.Pop("word_bofu", {course.pin - 130.0f * course.FlagSide(), 420}, 1.0f);
            m_cliffs.PoseFlag("catch");
            m_cliffs.HideBall(true);
            m_cliffs.RemoveTrail();
            break;
        case Ball::Event::FLAG_LETS_GO:
            m_cliffs.PoseFlag("drop");
            m_cliffs.HideBall(false);
            break;
        case Ball::Event::BIRD:
            PlayClimax(SeType::DEATHP_KICK, SeType::CLIMAX_SLAM);
            DeviceVibration();
            m_cliffs.Pop("word_bashi", m_ball.at + Vec2{120, -170}, 1.5f);
            // First the pose, then the fall: from here the bird drops by itself while FollowBall
            // keeps the ball in view.
            m_cliffs.PoseBird("ko");
            m_cliffs.FellBird();
            m_cliffs.camera.Shake(30, 0.6f);
            break;
        case Ball::Event::NONE: break;
    }
    // The trail is drawn for a fast ball; when it rolls slowly the dots would lie on top of each
    // other.
    m_cliffs.ShowBall(m_ball.at, m_ball.turn, std::abs(m_ball.speed.x) > 2.0f);
    FollowBall();
    if (isMoving) return;
    m_phase = Phase::SCENE;
    // Graded from the sent power and not from m_ball. The phase is SCENE by now, so the ending
    // starts once.
    Perform(Landed(Grade().inEva));
}

// From further and further away, until it comes down on the green.
void ToriGolf::FollowBall() {
    constexpr int32_t STAYS = 10;
    const Course course = TheCourse();
    const Vec2 at = m_ball.at;
    // Stays set once it is true. A ball that bounces up again or rolls over the edge would
    // otherwise send the camera back out.
    if (course.IsOnGreen(at.x) && m_ball.speed.y > 0.0f && at.y > GROUND_Y - 600.0f) m_isNearGreen = true;
    if (m_ball.hasHitBird) {  // they come down together
        m_viewSize = chuPos(m_viewSize, 760.0f, 0.1f);
        const Vec2 view = m_cliffs.camera.At();
        return m_cliffs.camera.Look(
            {chuPos(view.x, at.x, 0.2f), chuPos(view.y, std::min(at.y, 700.0f), 0.12f)}, m_viewSize);
    }
    if (m_isNearGreen) {  // now the pin must be seen, too
        // Closes in by 66.7 a step down to 580, while the view moves up to 230 ahead of the ball
        // towards the pin.
        m_viewSize = std::max(m_viewSize - 66.7f, 580.0f);
        m_ahead = chuPos(m_ahead, std::clamp(course.pin - at.x, 0.0f, 230.0f), 0.08f);
    } else if (m_step > STAYS) {
        m_viewSize = chuPos(m_viewSize, WIDEST, 0.05f);
    }
    // At the start the view is the tee's, which lies 70 to the right of the ball and 148 below the
    // flight's height. This difference fades over 30 steps, so the camera leaves without a jerk.
    const Vec2 lead = (Cliffs::TEE_VIEW - Vec2{TEE.x, FLIGHT_Y}) * std::max(1.0f - Part(m_step, 30), 0.0f);
    // The view rises by 0.54 of what its size grows, as in Glide, and does not follow the ball's
    // height. Its middle stops at FARTHEST_VIEW, so a ball that goes too far leaves it on the
    // right.
    m_cliffs.camera.Look({std::min(at.x + lead.x + m_ahead, FARTHEST_VIEW),
                          FLIGHT_Y + lead.y - (m_viewSize - Cliffs::AT_TEE) * 0.54f},
                         m_viewSize);
}

Score ToriGolf::createScore() {
    const Values play = ghostat();
    if (play[1] < 0.0f) return {.inEva = Eva::TIME};
    const Course course = TheCourse();
    // Flies the shot again without the bird, so the score depends on power and course alone. A
    // ball that hits the bird drops beyond the edge and would be OVER as well.
    return ScoreOf(Ball::Whole(static_cast<int32_t>(play[1]), course), course);
}

ToriGolf::Values ToriGolf::ValuesFor(GameResusltType grade) const {
    const Course course = TheCourse();
    const int32_t drawn = picNPCData(0, MOST_POWER);
    const auto play = [&](Eva wanted) {
        // The drawn number picks one of the powers that end in the wanted grade. If the course has
        // none, it is played as the power itself, and the grade may then differ.
        return Values{0.0f, static_cast<float>(PowerFor(wanted, course, drawn).value_or(drawn)), 1.0f};
    };
    switch (grade) {
        case GameResusltType::NONE: return {0.0f, static_cast<float>(drawn), 1.0f};
        case GameResusltType::CRAZY: return play(Eva::CRAZY);
        case GameResusltType::NICE: return play(Eva::NICE);
        case GameResusltType::CHICKEN: return play(Eva::CHICKEN);
        case GameResusltType::OVER: return play(Eva::OVER);
        // A play without a power, the same values that Kept gives for a negative one.
        default: return {0.0f, -2.0f, 0.0f};
    }
}

ToriGolf::Values ToriGolf::Kept(Values received) const {
    if (received[1] < 0.0f) return {0.0f, -2.0f, 0.0f};
    // Brings a received power to a whole number from 0 to 100: 57.8 becomes 57 and 130 becomes
    // 100. Stop needs this, for the gauge would never come near a power outside that range.
    return {0.0f, std::floor(std::clamp(received[1], 0.0f, static_cast<float>(MOST_POWER))), 1.0f};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void ToriGolf::ClearScreen() {
    // After the practice the music, the plates and the wind panel stay, as the real turn still
    // needs them.
    if (IsPractice()) return;
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.5f, 0.4f);
    HidePlates(0.5f, false);
    if (m_info) m_info->Destroy();
    WindBlows();
}

Routine ToriGolf::Landed(Eva grade) {
    ClearScreen();
    switch (grade) {
        case Eva::CRAZY: co_await InCup(); break;
        case Eva::NICE: co_await OnGreen(); break;
        case Eva::CHICKEN: co_await TooShort(); break;
        default: co_await TooFar(); break;
    }
    // Reached from all four endings, also when one returns early, so they must not close the game
    // themselves.
    closeGame();
}

Routine ToriGolf::InCup() {
    const Course course = TheCourse();
    m_cliffs.PoseFlag("wave");
    m_cliffs.Pop("word_karan", {course.pin - 120, 800}, 1.0f);
    m_cliffs.RemoveTrail();
    Vec2 at = m_ball.at;
    // It sinks 1, 2, 3 and so on. From the height of the grass, eight steps make 36, which is past
    // the 32 that end it, while it is drawn to the middle of the cup.
    for (float speed = 1.0f; at.y < GROUND_Y + 32.0f; speed += 1.0f) {
        at = {chuPos(at.x, course.pin, 0.3f), at.y + speed};
        m_cliffs.ShowBall(at, m_ball.turn, false);
        co_await NextFrame();
    }
    m_cliffs.HideBall(true);
    Sound(SeType::GPIN_SE09);
    // He may have left his place during the flight, and the rocket of HoleInOne aims at exactly
    // this one.
    m_cliffs.SendBird(course.bird, 0.1f);
    m_cliffs.PoseBird("shock");
    if (IsPractice())
        co_return co_await JudgePractice(course.bird, "ほほう、やるな？\nだが本番ではどうかな？", 80);
    co_await LookAtPin(course.bird);
    m_cliffs.RemovePop();
    co_await HoleInOne();
    co_await BirdSays("みごとだ！\n" + Nickname(activePlayerInfo()->m_userName) + "！", 80);
}

// Large letters, fireworks, and one rocket that finds the bird.
Routine ToriGolf::HoleInOne() {
    const float pin = TheCourse().pin;
    const auto firework = [this](Vec2 at, float scale) {
        constexpr float RISES = 0.7f;
        makeModel(m_stage->game(), "Legacy/firework", {.at = at, .scale = {scale, scale}, .order = 6});
        Sound(SeType::ZUJULI_HANABI1);
        Sound(SeType::ZUJULI_HANABI2, 1.0f, RISES);
    };
    Sound(SeType::GPIN_SE11);
    // Runs beside the fireworks. It moves the letters for 177 steps, and the waits below take 235
    // until the title is destroyed; shorten them and it would still be moving letters that are
    // gone.
    StartRoutine(ShowTitle());
    firework({pin - 360, 520}, 1.3f);
    co_await Steps(39);
    firework({pin + 60, 430}, 1.5f);
    co_await Steps(60);
    firework({pin - 180, 350}, 1.8f);
    co_await Steps(11);
    co_await RocketComes();
    co_await Steps(65);
    m_title->Destroy();
    WindBlows();
    co_await Steps(55);
}

Routine ToriGolf::ShowTitle() {
    struct Letter {
        std::string_view picture;
        float x;
    };
    constexpr Letter LETTERS[] = {{"letter_h", -320}, {"letter_o", -237}, {"letter_l", -158},
                                  {"letter_e", -84},  {"letter_i", -8},   {"letter_n", 52},
                                  {"letter_o", 160},  {"letter_n", 242},  {"letter_e", 320}};
    constexpr int32_t APART = 3, COMES = 30, TURNS = 80, HOPS = 40;
    // The longest way is the last letter's, which starts 24 steps after the first. The sum gives
    // it time to finish its hop.
    constexpr int32_t STEPS = COMES + TURNS + HOPS + APART * static_cast<int32_t>(std::size(LETTERS));
    m_title = makeGameObject(m_stage->ui(), "title");
    std::vector<Ref<SpriteRenderer>> letters;
    for (const Letter& letter : LETTERS) {
        // Starts far out on the right, so no letter is seen before its turn comes.
        letters.push_back(drawZoomImage(*m_title, "AtlasToriGolf/" + std::string(letter.picture),
                                        {.at = {2000, 367}, .order = 76}));
        if (letter.picture == "letter_o")  // the hero looks out of his own title
            drawFace(letters.back()->gameObject(), PlayerHead(), {.size = {84, 84}, .order = 77});
    }
    for (int32_t step = 0; step < STEPS; ++step) {
        for (size_t i = 0; i < letters.size(); ++i) {
            // Negative until this letter may start. The clamps below then keep it outside and
            // turned.
            const int32_t now = step - APART * static_cast<int32_t>(i);
            const float away = 1.0f - std::clamp(Part(now, COMES), 0.0f, 1.0f);
            const float turned = 1.0f - std::clamp(Part(now - COMES, TURNS), 0.0f, 1.0f);
            // Counts down from 40 to 0 after the turning. The sine gives a large swing to -40 in
            // the first half and a small one to 10 in the second, and is zero at both ends.
            const int32_t hop = COMES + TURNS + HOPS - now;
            const float lift =
                hop < 0 || hop > HOPS
                    ? 0.0f
                    : std::sin(static_cast<float>(hop) * 9.0f * PI / 180.0f) * (hop >= 20 ? 40.0f : 10.0f);
            setObjectPos(letters[i]->gameObject(),
                         {375 + LETTERS[i].x + 1200 * away * away, 250 + 100 * away * away + lift, 0});
            // One and a half turns that slow down to rest, so the letter ends facing the front.
            letters[i]->transform().SetLocalAngles({0, 540.0f * turned * turned, 0});
        }
        co_await NextFrame();
    }
}

// Up out of the cup, and round the flag's top.
Routine ToriGolf::RocketComes() {
    constexpr int32_t FLIES = 60;
    const Vec2 bird = TheCourse().bird;
    const Vec2 cup{TheCourse().pin, GROUND_Y - 40.0f}, top{cup.x + 60.0f, bird.y - 560.0f};
    Ref<SpriteRenderer> rocket = drawZoomImage(m_stage->game(), "AtlasToriGolf/rocket", {.order = 79});
    Sound(SeType::ZUJULI_FLY);
    for (int32_t step = 0; step < FLIES; ++step) {
        const float way = Part(step, FLIES);
        // Blends two straight lines into a curve that bends towards `top` without reaching it.
        // Halfway it is a quarter cup, half top and a quarter bird; the line from `up` to `down`
        // is also the direction of flight.
        const Vec2 up = Lerp(cup, top, way), down = Lerp(top, bird, way);
        setObjectPos(rocket->gameObject(), Vec3(Lerp(up, down, way)));
        rocket->transform().SetLocalAngles({0, 0, -90.0f - setDIR(up, down)});
        // Full size after a fifth of the way, so it seems to come out of the cup.
        const float size = 1.5f * std::min(way * 5.0f, 1.0f);
        rocket->transform().SetLocalScale({size, size, 1});
        if (step == FLIES - 25) m_cliffs.PoseBird("shock");
        co_await NextFrame();
    }
    Remove(rocket);
    PlayClimax(SeType::ZUJULI_HANABI2, SeType::CLIMAX_BLAST);
    DeviceVibration();
    m_cliffs.camera.Shake(30, 0.6f);
    makeModel(m_stage->game(), "effect_bomb", {.at = bird, .scale = {1.2f, 1.2f}, .order = 80});
    m_cliffs.PoseBird("burnt");
}

// Good enough to sit on: the bird takes the ball for an egg, and is right.
Routine ToriGolf::OnGreen() {
    const Vec2 ball = m_ball.at;
    m_cliffs.RemoveTrail();
    const Vec2 bird = ball - Vec2{0, 270};
    m_cliffs.SendBird(bird, 0.07f);
    // To the right of the ball if there is room; SendMole holds him back from the edge.
    m_cliffs.SendMole(ball.x + 190.0f);
    if (IsPractice()) co_return co_await JudgePractice(bird, "のせてきたか。\nさて本番ではどうかな？", 80);
    co_await Glide({ball.x + 35.0f, 770.0f}, Cliffs::CLOSE, 60);
    m_cliffs.PoseBird("look");
    co_await Steps(30);
    m_cliffs.SendBird(ball - Vec2{0, 112}, 0.15f);
    // In 22 steps the bird covers about 97 percent of the way down, so the sitting pose does not
    // make it jump.
    co_await Steps(22);
    m_cliffs.PoseBird("brood", false);
    Sound(SeType::GPIN_SE10);
    co_await Steps(50);
    Sound(SeType::BRAKE_EGG_1);
    for (int32_t step = 0; step < 40; ++step) {
        // Shakes it by 5 to each side, three steps at a time. PutBird is used because a glide
        // would smooth the shaking away.
        m_cliffs.PutBird(ball - Vec2{step % 6 < 3 ? -5.0f : 5.0f, 112});
        co_await NextFrame();
    }
    m_cliffs.PoseBird("shock");
    m_cliffs.SendBird(ball + Vec2{-20, -330}, 0.15f);
    // The ball goes in the same step as the hatched egg appears in its place.
    m_cliffs.HideBall(true);
    m_cliffs.Pop("hatched", ball - Vec2{0, 52}, 1.0f);
    Sound(SeType::BRAKE_EGG_2);
    co_await Steps(60);
    co_await BirdSays("まあまあだな。\n" + Nickname(activePlayerInfo()->m_userName) + "。", 120);
}

// The bird comes all the way back to show him what he is.
Routine ToriGolf::TooShort() {
    constexpr int32_t DANCES = 150, HOPS = 25;
    constexpr Vec2 STAGE{-50.0f, 818.0f};
    m_cliffs.RemoveTrail();
    m_cliffs.HideBall(true);
    m_cliffs.PoseBird("look");
    if (IsPractice()) {
        const Vec2 bird{m_cliffs.Bird().x, 760};
        m_cliffs.SendBird(bird, 0.07f);
        co_return co_await JudgePractice(bird, "ビビったか？\n本番で取り戻せるか？", 80);
    }
    m_cliffs.PoseGolfer("sad");
    m_cliffs.SendBird(STAGE - Vec2{0, 60}, 0.08f);
    co_await Glide({-165.0f, 790.0f}, 430.0f, 55);
    m_cliffs.PoseBird("cluck", false);
    Sound(SeType::GIRI2_NORMAL_YAJI_1);
    m_cliffs.Pop("word_fa", {-150, 560}, 0.7f);
    for (int32_t step = 0; step < DANCES; ++step) {
        const float hop = Part(step, HOPS) * PI;
        // Six hops of 25 steps, 50 high. The sideways swing takes four hops to come round, so he
        // dances to one side and then to the other.
        m_cliffs.PutBird(STAGE + Vec2{28.0f * std::sin(hop * 0.5f), -50.0f * std::abs(std::sin(hop))});
        // One tap at the start of each hop, in turn from two sounds.
        if (step % HOPS == 0) Sound(step % (2 * HOPS) == 0 ? SeType::CHOCO_TAP1 : SeType::CHOCO_TAP2);
        co_await NextFrame();
    }
    m_cliffs.PutBird(STAGE);
    m_cliffs.RemovePop();
    // Said when the ball seemed sure to reach the green by its foreseen landing and still fell
    // short.
    if (m_ball.landing >= TheCourse().green) co_await BirdSays("ビビったな？\n失望したよ。", 80);
}

Routine ToriGolf::TooFar() {
    const Course course = TheCourse();
    m_cliffs.RemoveTrail();
    m_cliffs.RemovePop();
    // Cannot happen in the practice, as Swing lets no bird be met there, so this branch needs no
    // judging of its own.
    if (m_ball.hasHitBird) {  // one bird less
        m_cliffs.camera.Follow({m_cliffs.Bird().x + 60.0f, 860.0f}, Cliffs::CLOSE, 0.08f);
        co_await Until([this] { return m_cliffs.Bird().y > BELOW_CLOUDS; });
        // PutBird also ends the fall. Without it the angel would go on dropping and turning.
        m_cliffs.PutBird({m_cliffs.Bird().x, BELOW_CLOUDS});
        m_cliffs.PoseBird("angel");
        const Vec2 heaven{m_cliffs.Bird().x, 690};
        m_cliffs.camera.Follow(heaven + Vec2{0, 60}, Cliffs::CLOSE, 0.08f);
        Sound(SeType::BURA_SE13);
        m_cliffs.SendBird(heaven, 0.035f);
        // At 0.035 a step the 690 up to heaven shrink to about 3 in this time, so he has arrived
        // when the scene ends.
        co_await Steps(150);
        co_return;
    }
    const Vec2 bird = course.bird + Vec2{-30, 110};
    m_cliffs.SendBird(bird, 0.1f);
    m_cliffs.PoseBird("card");
    if (IsPractice()) co_return co_await JudgePractice(bird, "OVERだぞ？\n本番は大丈夫かね？", 120);
    co_await LookAtPin(bird);
    co_await BirdSays("OVERだな。\n失望したよ。", 120);
    co_await ClubComes();
}

// The golfer takes it badly.
Routine ToriGolf::ClubComes() {
    constexpr int32_t FLIES = 45;
    const Vec2 bird = m_cliffs.Bird();
    Ref<SpriteRenderer> club =
        drawZoomImage(m_stage->game(), "AtlasToriGolf/club", {.scale = {1.6f, 1.6f}, .order = 79});
    Sound(SeType::ZUJULI_FLY);
    // Includes the last step, so the club ends exactly 60 beside the bird. At 24 degrees a step
    // that makes three whole turns.
    for (int32_t step = 0; step <= FLIES; ++step) {
        const float way = Part(step, FLIES);
        setObjectPos(club->gameObject(), {Lerp(bird.x - 380.0f, bird.x - 60.0f, way),
                                          bird.y + 200.0f * (1.0f - way) - 300.0f * std::sin(way * PI), 0});
        club->transform().SetLocalAngles({0, 0, -24.0f * static_cast<float>(step)});
        if (step == FLIES - 14) m_cliffs.PoseBird("shock");
        co_await NextFrame();
    }
    PlayClimax(SeType::DEATHP_KICK, SeType::CLIMAX_SLAM);
    DeviceVibration();
    club->gameObject().Destroy();
    m_cliffs.Pop("word_bashi", bird + Vec2{0, -190}, 1.0f);
    m_cliffs.PoseBird("ko");
    m_cliffs.camera.Shake(30, 0.6f);
    co_await Steps(35);
    m_cliffs.RemovePop();
    // He hangs there stunned for 35 steps before he falls, and the word is removed first so that
    // it does not stay behind alone.
    m_cliffs.FellBird();
    co_await Steps(50);
}

Routine ToriGolf::TimeIsUp() {
    ClearScreen();
    ShowGauge(false);
    enableTimeBomb();
    // An ended bomb counts as well, so that the routine cannot wait for a zero that is already
    // past.
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    co_await Steps(14);
    m_cliffs.PoseGolfer("burnt");
    co_await Steps(45);
    co_await Until([this] { return endTimeBomb(); });
    m_cliffs.camera.Follow({-225, 815}, 330.0f, 0.08f);
    co_await Steps(70);
    // Landed is handed its grade, but on this path nothing has been graded yet, and it must happen
    // before the game closes.
    Grade();
    closeGame();
}

// Low on the screen, so that his words stand below the list of players and the wind.
Routine ToriGolf::JudgePractice(Vec2 bird, std::string words, int32_t steps) {
    co_await Glide(bird + Vec2{75, -183}, Cliffs::NORMAL, 60);
    // Comes after the glide, so the word of the ending can still be read on the way.
    m_cliffs.RemovePop();
    co_await BirdSays(std::move(words), steps);
}

Routine ToriGolf::BirdSays(std::string words, int32_t steps) {
    constexpr float TAIL = 175.0f;  // how far beside it the balloon's middle is
    // Taken once, when the words begin, so the camera should have come to rest before. The balloon
    // does not follow the bird afterwards.
    const Vec2 head = m_cliffs.camera.OnScreen(m_cliffs.Bird() - Vec2{0, 150});
    const bool isLeft = head.x < 375.0f;
    Sound(SeType::NERA_SE03);
    m_fuki.migAllFuki(
        m_stage->ui(), std::move(words),
        {.at = {std::clamp(head.x + (isLeft ? TAIL : -TAIL), 285.0f, 465.0f), std::max(head.y, 380.0f)},
         .steps = steps,
         .scale = 1.15f,
         .size = 38,
         .isTyped = true,
         .isFlipped = isLeft,
         .isWide = true,
         .breathes = true,
         .voice = BalloonVoice::BEAR});
    co_await Steps(20);
    // Returns when the balloon has closed, so a scene can put its next step right after the words.
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> ToriGolf::Finger() {
    auto* game = GetSceneController<ToriGolf>();
    // Nothing to touch unless this phone is the one that plays and the gauge is running.
    if (!game || !game->MeasuresHere() || game->m_phase != Phase::AIM) return {};
    // What the gauge will show when the finger is seen.
    const Course course = game->TheCourse();
    const int32_t next = game->m_power;
    // Waits until the power now shown would go in. If the course has no such power, it never
    // touches and the time runs out.
    if (ScoreOf(Ball::Whole(next, course), course).inEva != Eva::CRAZY) return {};
    // The place does not matter, since HasTouched accepts a finger anywhere.
    return Vec2{375, 500};
}

}  // namespace game::torigolf

namespace game {
extern constinit const MiniGame ToriGolfGame{.scene = {"ToriGolf", MakeMiniGame<torigolf::ToriGolf>},
                                             .finger = &torigolf::ToriGolf::Finger};
}  // namespace game
