/*
 * Runs the sling game from the opening to the grade. Run does one step of the current phase: PULL
 * follows the finger, CONTRACT plays the rubber, FLY moves the flyer, and SCENE leaves the course
 * to a routine started with Perform. HopOn ends by opening the PULL phase, and the end of a flight
 * or of the time starts the closing routine, which must end in closeGame. The throw depends only
 * on the pull in ghostat() and on Place(), so what is shown and what is scored agree.
 */
#include "game/minigame/games/Slingshot/Slingshot.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Motion.h"

namespace game::slingshot {
namespace {

constexpr int32_t BOMB_SECONDS = 6;
constexpr Vec2 BOMB_AT{375, 474};
constexpr Pull::Pace PACE{.thinking = 210, .following = 60};
constexpr Vec2 GRIP{100, 200};  // how near to the flyer a finger must go down
constexpr int32_t SHORTEST_DRAWN = 374, LONGEST_DRAWN = 630;
constexpr int32_t KICKS = 45;  // steps until who sticks in the ground has lost a shoe
// Figures are placed by their middle, so one that stands on the floor at 91 is at 201.
constexpr float ON_FLOOR = FLOOR_Y + Course::SOLES;

// Speeds up, then slows down: a quarter of the steps covers 0.125 of the way, half covers 0.5.
// Past the last step it stays at 1, so a loop may run on while the camera rests.
float Eased(int32_t step, int32_t steps) {
    const float part = std::clamp(static_cast<float>(step) / static_cast<float>(steps), 0.0f, 1.0f);
    return part < 0.5f ? 2.0f * part * part : 1.0f - 2.0f * (1.0f - part) * (1.0f - part);
}
// Measures the longest line in characters, not bytes, as a Japanese one takes several bytes. Eight
// of them at size 40 make 320 and need the wide balloon; five at 44 make 220 and don't.
bool NeedsWide(std::string_view words, int32_t size) {
    constexpr int32_t ROOM = 285;  // in a balloon that isn't
    size_t longest = 0;
    for (size_t from = 0; from <= words.size();) {
        const size_t to = std::min(words.find('\n', from), words.size());
        longest = std::max(longest, ToUtf32(words.substr(from, to - from)).size());
        // After the last line this is past the end, which stops the loop; an empty text still goes
        // through once.
        from = to + 1;
    }
    return static_cast<int32_t>(longest) * size > ROOM;
}
// A parabola: 0 at the first and last step, 1 in the middle, 0.75 after a quarter. Beyond the last
// step it turns negative, so callers must stop using it there.
float Hop(int32_t step, int32_t steps) {
    const float part = 2.0f * static_cast<float>(step) / static_cast<float>(steps) - 1.0f;
    return 1.0f - part * part;
}

// The player as Juliet, on her way.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasSlingshot",
    .at = {0, 110},
    .width = 500,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {-20, 85}, .scale = 270 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {-20, 203}}},
    .bubble = {.words = "おおロミオ！\n今会いに行きますわ！", .wordsSize = 36, .at = {-150, 150}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasSlingshot",
                               .pictures = {"op_juliet01", "op_juliet02", "op_juliet03"},
                               .text = "パチンコを後ろにドラッグ\n離して飛ばせ！",
                               .operation = ConstantsType::GameOperationType::DRAG,
                               .fingerPos = {30, -70},
                               .fingerAngle = 33,
                               .changes = {{0.0f, 0, 0.0f}, {0.25f, 1, 1.04f}, {0.77f, 2, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void Slingshot::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::METER_F1, true);
    CreateViewers(CUTIN, MONITOR);
}

std::vector<Slingshot::FirstData> Slingshot::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        const int32_t way = random.Int(0, FARTHEST - NEAREST + 1);
        // Grows with the distance: 0 for the nearest place, 57 for 1000 farther, 110 for 2000
        // farther. With the 520 below that makes 630 at most there, the same as LONGEST_DRAWN.
        const auto pull = static_cast<int32_t>((30.0f - static_cast<float>(way) / 800.0f) *
                                               static_cast<float>(way) / 500.0f);
        player.dataMinig = NEAREST + way;
        player.substitute = pull + 520 - random.Int(0, 140);
        player.productionSubstitute = pull + 453 - random.Int(0, 80);
    }
    return data;
}

void Slingshot::Build() {
    m_phase = Phase::SCENE;
    m_course.Build(*m_stage, Place(), PlayerHead());
    // The opening starts from this view; Odem reads it back as the start of its camera moves.
    if (hitorime()) m_course.Look({m_course.Romeo().x - 43.0f, 0});
}

void Slingshot::Idle() { m_course.Idle(); }

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine Slingshot::Odem() {
    if (hitorime()) {
        const Vec2 from = m_course.View();
        constexpr Vec2 NEARER{0, 130};
        const std::string_view words = "おおー、ジュリエット。\nキミは今、どこで何をして\nいるんだい？";
        // The camera has arrived at step 30. The balloon opens only then, because its place on the
        // screen is worked out once and wouldn't follow a moving view.
        for (int32_t step = 0; step < 150; ++step) {
            const float part = Eased(step, 30);
            m_course.Look(from + NEARER * part, Lerp(Course::WIDE, 560.0f, part));
            if (step == 30)
                OpenBalloon(m_course.OnScreen(m_course.Romeo() + Vec2{0, 125}), std::string(words), 34, 0);
            if (step == 95) m_course.PoseRomeo("happy");
            co_await NextFrame();
        }
        m_course.PoseRomeo("stand");
        m_fuki.Close(0);
        // The view widens in the first 30 steps but travels for all 90, so most of the way is seen
        // at full width.
        for (int32_t step = 1; step <= 90; ++step) {
            const float part = Eased(step, 90);
            m_course.Look(
                {Lerp(from.x, Course::SLING_VIEW.x, part), Lerp(NEARER.y, Course::SLING_VIEW.y, part)},
                Lerp(560.0f, Course::WIDE, Eased(step, 30)));
            co_await NextFrame();
        }
    }
    // Needed without the scene too, as nothing above has turned the camera to the sling then.
    OdemEnd();
    co_await waitCutin();
}

void Slingshot::OdemEnd() { m_course.Look(Course::SLING_VIEW); }

// ---------------------------------------------------------------------------------------------------------
// The play

void Slingshot::TurnGame() {
    // Keeps Run from reading a finger while HopOn still moves the flyer; HopOn itself switches to
    // PULL when all is ready.
    m_phase = Phase::SCENE;
    m_course.ResetSling();
    m_course.SetFlyer(IsPractice());
    m_course.ShowMap(false);
    m_pull = {};
    m_at = REST;
    Perform(HopOn());
}

// From beside the sling into it, and a little too far at first.
Routine Slingshot::HopOn() {
    m_course.ShowFlyer("stand", REST + Vec2{200, -330});
    m_course.OrderFlyer(false);
    for (int32_t step = 0; step < 40; ++step) {
        const auto rest = static_cast<float>(39 - step);
        // Rises ever more slowly to a point 150 to the right of the sling and 150 above it: at the
        // first step 456 below that point, at the last one exactly there. On the way up it changes
        // to the front.
        m_course.MoveFlyer(REST + Vec2{150 + rest * 1.25f, 150 - 0.3f * rest * rest});
        if (step == 29) m_course.OrderFlyer(true);
        co_await NextFrame();
    }
    const Vec2 from = REST + Vec2{150, 150}, way = REST - from;
    ShowWatching(false);  // it would lie on the sling
    m_course.ShowFlyer("sling", from);
    for (int32_t step = 0; step < 40; ++step) {
        if (step == 9) Sound(SeType::ZUJULI_PULL);
        const auto now = static_cast<float>(step + 1), rest = static_cast<float>(39 - step);
        // The first half speeds up, the second swings out. With 20 steps left the flyer is
        // halfway, with 10 at the rest point, with 5 a sixteenth of the way beyond it, and with 0
        // back at rest. The bands are drawn from the second half on.
        const Vec2 at = step < 19 ? from + way * (now * now / 800.0f)
                                  : REST - way * ((0.1f * rest * rest - rest) / 40.0f);
        m_course.MoveFlyer(at);
        if (step >= 19) m_course.DrawBands(at);
        co_await NextFrame();
    }
    PullTo(REST);
    if (IsPractice()) OpenBalloon({410, 527}, "じいやにお任せを", 40, 90);
    m_course.ShowMap(true);
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    // Run has been counting during the hop as well. The hint's movement and Finger's timing both
    // start from zero here.
    m_step = 0;
    m_phase = Phase::PULL;
    ShowHint(m_turn.isOwn && !PlaysSubstitute());
}

void Slingshot::ShowHint(bool isShown) {
    // The old one goes first, so showing it twice doesn't leave two, and hiding it when there is
    // none does no harm.
    if (m_hint) m_hint->Destroy();
    m_hint = nullptr;
    if (!isShown) return;
    m_hint = makeGameObject(m_stage->ui(), "hint");
    drawZoomImage(*m_hint, "AtlasSlingshot/arrow", {.at = {405, 667}, .angles = {0, 0, 55}, .order = 10});
}

// Keeps m_at, the figure and the bands together. Whatever moves the flyer in the sling should go
// through here, or the bands lose her.
void Slingshot::PullTo(Vec2 pull) {
    m_at = pull;
    m_course.MoveFlyer(pull);
    m_course.DrawBands(pull);
}

void Slingshot::Run() {
    ++m_step;
    if (m_hint) setObjectPos(*m_hint, PullHint(m_step, {-68, 98}));
    switch (m_phase) {
        case Phase::PULL: return PullFlyer();
        case Phase::CONTRACT:
            // Until the rubber is slack the flyer stays in it. The step that returns false has
            // already set the speed, which LetGo needs for the pad.
            if (m_flight.Contract()) return PullTo(m_flight.at);
            m_course.ShowFlyer("fly_1", m_flight.at);
            m_course.LetGo(m_flight.speed);
            // How far the view is ahead of the flyer. FlyOn starts from this difference, so the
            // camera doesn't jump at the release: a view at 887 and a flyer at 975 give -88.
            m_lag = m_course.View().x - m_flight.at.x;
            m_step = 0;
            m_phase = Phase::FLY;
            return;
        case Phase::FLY: return FlyOn();
        case Phase::SCENE: return;
    }
}

void Slingshot::PullFlyer() {
    // The upper left corner of the grip: y goes up on the course but down on the screen, hence the
    // plus here and the minus for the opposite corner.
    const Vec2 corner = m_course.OnScreen(REST + Vec2{-GRIP.x, GRIP.y});
    const Vec2 size = m_course.OnScreen(REST + Vec2{GRIP.x, -GRIP.y}) - corner;
    switch (m_pull.Next(*this, {corner.x, corner.y, size.x, size.y}, PACE)) {
        case Pull::WAITS: return;
        case Pull::TAKEN:
            Sound(SeType::ZUJULI_PULL);
            ShowHint(false);
            m_fuki.Close(0);
            // Remembers where she was gripped. Without it her middle would jump to the finger at
            // the first movement; with it a finger that hasn't moved leaves her at the rest point.
            m_grab = REST - m_course.FromScreen(m_pull.At());
            return;
        case Pull::HELD:
            // The finger may go anywhere; the flyer stays behind the sling and within the rubber's
            // length.
            PullTo(KeptPull(m_course.FromScreen(m_pull.At()) + m_grab));
            return m_pull.Show(*this, m_at, 11);
        // The pull goes out before LetGo, which throws from ghostat() and not from m_at.
        case Pull::LIFTED: sndParam({m_at.x, m_at.y, PLAYED}); return LetGo();
        case Pull::TOLD:
            return PullTo({chuPos(m_at.x, ghostat()[0], 0.05f), chuPos(m_at.y, ghostat()[1], 0.05f)});
        case Pull::LET_GO: return LetGo();
        // The phase changes first, so that Run takes no more pulls while the bomb's routine plays.
        case Pull::TOO_LATE: m_phase = Phase::SCENE; return Perform(TimeIsUp());
    }
}

void Slingshot::LetGo() {
    closeTimeBomb();
    Sound(SeType::ZUJULI_GO);
    // The same values and place as in createScore, so the flight on the screen ends where the
    // scored one does.
    m_flight = Flight({ghostat()[0], ghostat()[1]}, Place());
    PullTo(m_flight.at);
    if (IsPractice()) m_course.LeaveTrace(m_flight.at);
    m_phase = Phase::CONTRACT;
}

void Slingshot::FlyOn() {
    const bool goesOn = m_flight.Fly();
    const Vec2 at = m_flight.at;
    m_course.Flap();
    // The picture stands upright, so a flight straight up, at 90 degrees, needs no turn, and a
    // level one to the right needs -90.
    m_course.MoveFlyer(at, m_flight.angle - 90.0f);
    m_course.MarkFlyer(at, m_flight.angle - 90.0f);
    if (m_step == 10) Sound(SeType::ZUJULI_FLY);
    // Fades over 60 steps: a lag of -88 is -44 after 30 and 0 from 60 on, when the flyer is in the
    // middle.
    const float lag = m_lag * static_cast<float>(std::max(60 - m_step, 0)) / 60.0f;
    constexpr float SEES_LAST = 2200.0f, LOW = 500.0f, HIGH = 1300.0f, ALOFT = 760.0f;
    // The camera stops 2200 past Romeo while a flyer who goes too far flies on, and it never sinks
    // below the sling's view. Between heights of 500 and 1300 it moves closer: at 900 the size is
    // halfway, 880.
    m_course.Look({std::min(at.x + lag, static_cast<float>(Place()) + SEES_LAST),
                   std::max(at.y - 100.0f, Course::SLING_VIEW.y)},
                  Lerp(Course::WIDE, ALOFT, std::clamp((at.y - LOW) / (HIGH - LOW), 0.0f, 1.0f)));
    if (goesOn) return;

    // From here on the ending's routine has the course; another Fly after the landing would move
    // the flyer on.
    m_phase = Phase::SCENE;
    m_course.RemoveMarker();
    if (IsPractice()) {
        m_course.MarkLanding(at);
    } else {
        SoundManager::instance().StopBgm(0.5f);
        PlayLoopSeControll(SeType::ZUZUCURE_WIND, 0.5f);
        HidePlates(0.5f, false);
        m_course.ShowMap(false);
    }
    Perform(Landed(Grade().inEva));
}

Score Slingshot::createScore() {
    const Values play = ghostat();
    // Stands for no throw at all. A kept pull can't be mistaken for it, since its x lies between
    // 375 and 975.
    if (play[0] < 0.0f) return {.inEva = Eva::TIME};
    return ScoreOf(Flight::Whole({play[0], play[1]}, Place()));
}

// Finds a pull that earns the wanted grade by trying real flights from the given place, so the
// values play back like a finger's. Without a wanted grade a drawn length is used as it comes, cut
// to 600 by KeptPull.
Slingshot::Values Slingshot::ValuesFor(GameResusltType grade) const {
    const auto play = [](Vec2 pull) { return Values{pull.x, pull.y, PLAYED}; };
    const int32_t place = Place(), drawn = picNPCData(SHORTEST_DRAWN, LONGEST_DRAWN);
    switch (grade) {
        case GameResusltType::NONE: return play(KeptPull(PullOf(static_cast<float>(drawn))));
        case GameResusltType::CRAZY: return play(PullFor(Eva::CRAZY, Landing::BALCONY, place));
        case GameResusltType::NICE: return play(PullFor(Eva::NICE, Landing::BALCONY, place));
        case GameResusltType::CHICKEN: return play(PullFor(Eva::CHICKEN, Landing::GROUND, place));
        case GameResusltType::OVER: {
            // The drawn number picks the kind of failure: 375 gives Romeo, 376 the wall, 377 out.
            // Not each of them can be reached from every place, so the rest point as an answer
            // leads to a second search, for Romeo.
            constexpr Landing ENDS[] = {Landing::ROMEO, Landing::WALL, Landing::OUT};
            const Vec2 pull = PullFor(Eva::OVER, ENDS[drawn % 3], place);
            return play(pull == REST ? PullFor(Eva::OVER, Landing::ROMEO, place) : pull);
        }
        // A negative x, which createScore grades as TIME.
        default: return {-2.0f, 0.0f, PLAYED};
    }
}

// Brings received values into the form that the rest expects: a pull within the sling's reach, and
// a third value that is either PLAYED or GLIMPSE. A play with a negative x is kept as the mark for
// no throw; KeptPull would change it into an ordinary pull.
Slingshot::Values Slingshot::Kept(Values received) const {
    const bool isPlay = received[2] >= PLAYED;
    if (isPlay && received[0] < 0.0f) return {-2.0f, 0.0f, PLAYED};
    const Vec2 pull = KeptPull({received[0], received[1]});
    return {pull.x, pull.y, isPlay ? PLAYED : GLIMPSE};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void Slingshot::OpenBalloon(Vec2 at, std::string words, int32_t size, int32_t steps) {
    // Has to be asked before the words are moved away below.
    const bool isWide = NeedsWide(words, size);
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {std::clamp(at.x, 275.0f, 475.0f), at.y},
                       .steps = steps,
                       .size = size,
                       .color = Color::Rgb(0x404040),
                       .isTyped = true,
                       .isWide = isWide});
}

Routine Slingshot::Say(Speaker speaker, std::string words, int32_t size, int32_t steps) {
    // Over what sticks out of the wall beside him.
    const float above = m_flight.landing == Landing::WALL ? 140.0f : 0.0f;
    // The screen place is taken once, so the camera should have come to rest before. For the flyer
    // m_speaks must be set by the ending that is playing.
    const Vec2 head =
        m_course.OnScreen(speaker == Speaker::ROMEO ? m_course.Romeo() + Vec2{0, 110 + above} : m_speaks);
    OpenBalloon({head.x, head.y - 20.0f}, std::move(words), size, steps);
    // Even a balloon that closes at once holds the scene for these steps.
    co_await Steps(20);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

void Slingshot::Firework(Vec2 at, float scale) {
    makeModel(
        m_stage->game(), "Legacy/firework",
        {.at = {at.x + 375.0f, 667.0f - at.y}, .scale = {scale, scale}, .order = 10});  // before the clouds
}

Routine Slingshot::Landed(Eva grade) {
    // A first guess above the place of the hit; OnBalcony and HitsRomeo replace it when the flyer
    // stands somewhere else.
    m_speaks = m_flight.stop + Vec2{0, 130};
    switch (m_flight.landing) {
        case Landing::BALCONY: co_await OnBalcony(grade); break;
        case Landing::ROMEO: co_await HitsRomeo(); break;
        // Ground, wall and out share one ending, which tells them apart itself.
        default: co_await Stuck(); break;
    }
    if (IsPractice()) co_await ButlerReports(grade);
    StopAllSeControll();
    closeGame();
}

Routine Slingshot::OnBalcony(Eva grade) {
    const Vec2 romeo = m_course.Romeo();
    // The landing counts anywhere between heights of 5 and 155, but she stands at one height, so
    // only x is taken from the flight.
    Vec2 at{m_flight.at.x, ON_FLOOR};
    Sound(SeType::V3_SE04);
    m_course.ShowFlyer("happy", at);
    for (int32_t step = 0; step < 60; ++step) {
        m_course.MoveFlyer({at.x, ON_FLOOR + 100.0f * Hop(step, 60)});
        co_await NextFrame();
    }
    m_course.ShowFlyer("stand", at);
    m_speaks = at + Vec2{0, 110};
    if (IsPractice()) co_return;

    // Both have to fit into the view: 600 apart gives 750, while 384 or less stays at CLOSE and
    // 720 or more at 900.
    const float apart = romeo.x - at.x, size = std::clamp(apart * 1.25f, Course::CLOSE, 900.0f);
    m_course.Follow({(at.x + romeo.x) * 0.5f, ROMEO_Y + 60.0f}, size);
    co_await Steps(40);
    const bool isNear = grade == Eva::CRAZY;
    m_course.ShowFlyer(isNear ? "happy" : "reach", at);
    if (!isNear) m_course.ReachOut(false, 1.0f);
    co_await Say(Speaker::FLYER, "ロミオー！", 44, 30);
    m_course.PoseRomeo(isNear ? "happy" : "reach");
    if (!isNear) m_course.ReachOut(true, 1.0f);
    co_await Say(Speaker::ROMEO, "おお、ジュリエットー！", 36, 30);
    if (!isNear) co_return co_await AlmostTouch(at);
    // He can't wait either.
    Sound(SeType::ZUJULI_OK_CAT);
    const Vec2 goal = at + Vec2{0, 160};
    for (int32_t step = 1; step <= 30; ++step) {
        const float part = static_cast<float>(step) / 30.0f;
        // A leap with one somersault: 26 turning steps of 13.85 degrees make 360, so he arrives
        // upright at step 30.
        m_course.MoveRomeo(romeo + (goal - romeo) * part + Vec2{0, 90.0f * Hop(step, 30)},
                           step > 4 ? static_cast<float>(step - 4) * 13.85f : 0.0f);
        co_await NextFrame();
    }
    // One picture of both takes over; the single figures would show beside it.
    m_course.RemoveRomeo();
    m_course.RemoveFlyer();
    m_course.Follow({at.x, ROMEO_Y + 80.0f}, 430.0f);
    makeModel(m_stage->game(), "Legacy/effect_heart_1",
              {.at = {at.x + 375.0f, 667.0f - at.y - 130.0f}, .scale = {1.2f, 1.2f}, .order = 60});
    for (int32_t step = 0; step < 160; ++step) {
        const auto now = static_cast<float>(step);
        // One bounce every 20 steps, 50 high, and the size swells in the same rhythm.
        m_course.ShowCouple({at.x, at.y + 20.0f + 50.0f * std::abs(std::sin(now * PI / 20))},
                            1.0f + 0.06f * std::sin(now * PI / 10));
        if (step == 29 || step == 50 || step == 79)
            Firework({at.x + (step == 50 ? 150.0f : -140.0f), 470}, 1.6f);
        if (step == 29 || step == 79) Sound(SeType::ZUJULI_HANABI1);
        if (step == 69 || step == 119) {
            Sound(SeType::ZUJULI_HANABI2);
            DeviceVibration();
        }
        co_await NextFrame();
    }
}

// Near, but not near enough: a heart bounces from hand to hand until it falls into the gap, and the sky
// celebrates without them.
Routine Slingshot::AlmostTouch(Vec2 at) {
    // Four crossings of 15 steps each, then 31 steps for the fall.
    constexpr int32_t BOUNCE = 15, BREAKS = 4 * BOUNCE, END = 91;
    const Vec2 romeo = m_course.Romeo(), gap{(at.x + romeo.x) * 0.5f, ON_FLOOR + 50.0f};
    Sound(SeType::ZUJULI_HANABI1);
    Firework({gap.x, 620}, 2.0f);
    for (int32_t step = 0; step < END; ++step) {
        const auto now = static_cast<float>(step);
        const float bounce = now * PI / static_cast<float>(BOUNCE);
        if (step == 10) Firework({gap.x + 160, 520}, 1.6f);
        if (step == 40) {
            Sound(SeType::ZUJULI_HANABI2);
            DeviceVibration();
        }
        if (step < BREAKS) {
            if (step % BOUNCE == 0) Sound(SeType::GPIN_SE10);
            // The cosine carries the heart from 70 left of the gap to 70 right of it and back, and
            // the sine lifts it to 110 in between. At steps 0, 15, 30 and 45 it is in a hand,
            // which is when the sound plays.
            m_course.ShowHeart(gap + Vec2{-70.0f * std::cos(bounce), 110.0f * std::abs(std::sin(bounce))},
                               false, std::min(now / 8.0f, 1.0f));
        } else {
            const float fallen = now - static_cast<float>(BREAKS);
            // The broken heart hops up by about 23 first and then falls; from 19 steps after the
            // break the floor holds it.
            m_course.ShowHeart(
                {gap.x, std::max(gap.y + 8.0f * fallen - 0.7f * fallen * fallen, FLOOR_Y + 62.0f)}, true,
                1.2f);
        }
        if (step == BREAKS) {
            Sound(SeType::SETTAI_NG);
            m_course.ShowFlyer("shock", at);
            m_course.PoseRomeo("shock");
            for (const bool isRomeo : {false, true}) m_course.ReachOut(isRomeo, 0.0f);
        }
        const float lean = step < BREAKS ? 9.0f + 3.0f * std::sin(bounce) : 0.0f;
        // Opposite signs let the two lean toward each other; after the break both stand straight.
        m_course.MoveFlyer(at, -lean);
        m_course.MoveRomeo(romeo, lean);
        co_await NextFrame();
    }
}

// In the ground, in the wall, or gone.
Routine Slingshot::Stuck() {
    const bool isInWall = m_flight.landing == Landing::WALL, isOut = m_flight.landing == Landing::OUT;
    const Vec2 at = m_flight.stop;
    const bool losesShoe = m_flight.landing == Landing::GROUND && !IsPractice();
    // Out in the air: nothing was hit, so there is no crash. Who comes down too far away is out as
    // well, but Judge has set that stop to GROUND_Y exactly, and the crash below is played.
    if (isOut && at.y > GROUND_Y) {
        m_course.RemoveFlyer();
        co_await Steps(20);
    } else {
        const SeType hit = isInWall ? SeType::ZUJULI_NG_WALL : SeType::ZUJULI_NG_EARTH;
        IsPractice() ? Sound(hit) : PlayClimax(hit, SeType::CLIMAX_SLAM);
        DeviceVibration();
        m_course.Shake();
        m_course.RemoveFlyer();
        m_course.Follow(at + Vec2{isInWall ? -60.0f : 0.0f, 90}, Course::CLOSE);
        for (int32_t step = 0; step < 75; ++step) {
            m_course.ShowDust(at + Vec2{isInWall ? -40.0f : 0.0f, isInWall ? 0.0f : 30.0f}, step);
            // The legs appear once the dust has had 8 steps to cover the change.
            if (step >= 8)
                m_course.ShowStuck("", at, isInWall, 9.0f * std::sin(static_cast<float>(step) * 0.45f));
            if (losesShoe && step >= KICKS) {
                if (step == KICKS) Sound(SeType::ZUJULI_FLY, 0.6f);
                // Counted from the kick, so the shoe starts beside the legs and gains 13 to the
                // right and 17 upward a step, turning as it goes.
                const auto flown = static_cast<float>(step - KICKS);
                m_course.ShowShoe(at + Vec2{38.0f + 13.0f * flown, 130.0f + 17.0f * flown}, flown * 17.0f);
            }
            co_await NextFrame();
        }
        m_course.RemoveShoe();  // it is on its way
    }
    if (IsPractice()) co_return;
    if (m_flight.landing == Landing::GROUND) co_await Say(Speaker::FLYER, "ロミオー！", 44, 90);
    co_await LookAtRomeo(isInWall ? "なにこれ？" : isOut ? "流れ星？" : "？", isInWall || isOut ? 50 : 90);
}

// At least that reaches him.
Routine Slingshot::ShoeArrives() {
    constexpr int32_t FLIGHT = 24, FALL = 26;
    const Vec2 romeo = m_course.Romeo(), head = romeo + Vec2{-45, 62};
    // The shoe comes from the left, meets his head after 24 steps and needs 26 more to the floor
    // in front of him.
    const Vec2 from = head + Vec2{-380, 20}, floor{romeo.x - 140.0f, FLOOR_Y + 24.0f};
    co_await Steps(52);
    for (int32_t step = 0; step <= FLIGHT + FALL; ++step) {
        const bool flies = step < FLIGHT;
        const float part =
            flies ? static_cast<float>(step) / FLIGHT : static_cast<float>(step - FLIGHT) / FALL;
        const Vec2 way = flies ? Lerp(from, head, part) : Lerp(head, floor, part);
        // An arc on top of the straight way, 0 at both ends and highest in the middle: 40 on the
        // way in, 70 when it bounces off.
        const float lift = (flies ? 40.0f : 70.0f) * 4.0f * part * (1.0f - part);
        m_course.ShowShoe(way + Vec2{0, lift}, flies ? 360.0f * part : -360.0f * part);
        if (step == FLIGHT) {
            Sound(SeType::DEATHP_PICO);
            m_course.PoseRomeo("shock");
            m_course.Shake();
        }
        co_await NextFrame();
    }
}

Routine Slingshot::LookAtRomeo(std::string words, int32_t size) {
    const Vec2 from = m_course.View(), to = m_course.Romeo() + Vec2{-20, 60};
    // A long way gets twice the time, so the scenery doesn't rush by.
    const int32_t steps = std::abs(to.x - from.x) >= 2000.0f ? 80 : 40;
    for (int32_t step = 1; step <= steps; ++step) {
        m_course.Look(from + (to - from) * Eased(step, steps), Course::CLOSE);
        co_await NextFrame();
    }
    if (m_flight.landing == Landing::WALL) m_course.PoseRomeo("shock");
    if (m_flight.landing == Landing::OUT) {
        Sound(SeType::ZUJULI_FLY);
        for (int32_t step = 0; step <= 45; ++step) {
            const float part = static_cast<float>(step) / 45.0f;
            // Passes above him from left to right and shrinks faster and faster: size 3 at first,
            // 2.25 halfway, nothing at step 45.
            m_course.ShowStar(to + Vec2{-450 + 670 * part, 250 + 120 * part}, 3.0f * (1.0f - part * part),
                              static_cast<float>(step) * -2.0f);
            co_await NextFrame();
        }
    }
    if (m_flight.landing == Landing::OUT) m_course.PoseRomeo("happy");  // a wish!
    // Not awaited, so the shoe hits him while his balloon is open.
    if (m_flight.landing == Landing::GROUND) StartRoutine(ShoeArrives());
    co_await Say(Speaker::ROMEO, std::move(words), size, 90);
}

// She is there; he isn't any more.
Routine Slingshot::HitsRomeo() {
    const Vec2 romeo = m_course.Romeo(), hit = m_flight.at;
    DeviceVibration();
    m_course.Shake();
    if (!IsPractice()) {
        PlayClimax(SeType::ZUJULI_NG_ROMIO, SeType::CLIMAX_SLAM);
        m_course.PoseRomeo("shock");
        m_course.Follow({romeo.x + 10, ROMEO_Y + 70}, Course::CLOSE);
    }
    m_course.ShowFlyer("happy", hit);
    // Two movements share this loop: he is knocked to the right, while she bounces back to 130
    // left of his place. In the practice only hers is played and he stays where he is.
    for (int32_t step = 0; step < 90; ++step) {
        if (!IsPractice()) {
            if (step <= 18)
                m_course.MoveRomeo(romeo + Vec2{static_cast<float>(step) * 8.0f, 0}, step * -5.0f);
            if (step >= 18) m_course.ShowDust(m_flight.stop, step - 18);
            if (step == 24) m_course.RemoveRomeo();
            if (step >= 24)
                m_course.ShowStuck("romeo_", m_flight.stop, true,
                                   9.0f * std::sin(static_cast<float>(step) * 0.45f));
        }
        const float part = Eased(step, 59);
        m_course.MoveFlyer({Lerp(hit.x, romeo.x - 130.0f, part),
                            Lerp(hit.y, ON_FLOOR, part) + (step < 60 ? 100.0f * Hop(step, 60) : 0.0f)});
        co_await NextFrame();
    }
    m_course.ShowFlyer("stand", {romeo.x - 130.0f, ON_FLOOR});
    m_speaks = {romeo.x - 130.0f, ON_FLOOR + 110.0f};
    if (IsPractice()) co_return;
    co_await Steps(20);
    m_course.ShowFlyer("shock", {romeo.x - 130.0f, ON_FLOOR});
    co_await Say(Speaker::FLYER, "あれ？ ロミオ？", 42, 90);
}

Routine Slingshot::ButlerReports(Eva grade) {
    const std::string_view words = grade == Eva::CRAZY     ? "COOLでございます。\nお嬢様。"
                                   : grade == Eva::NICE    ? "GOODでございます。\nお嬢様。"
                                   : grade == Eva::CHICKEN ? "ビビってございます。\nお嬢様。"
                                                           : "OVERでございます。\nお嬢様。";
    if (!m_turn.isOwn) {  // the others have their list above him
        constexpr float LOWER = 0.12f;
        // Raising the view puts the butler lower on the screen: at a size of 480 it goes up by
        // 115. Follow is smooth, so the wait comes before Say takes his place for the balloon.
        m_course.Follow(m_course.View() + Vec2{0, 2.0f * LOWER * m_course.ViewSize()}, m_course.ViewSize());
        co_await Steps(30);
    }
    co_await Say(Speaker::FLYER, std::string(words), 38, 90);
}

Routine Slingshot::TimeIsUp() {
    ShowHint(false);
    m_fuki.Close(0);
    if (!IsPractice()) {
        LeaveMusicFor(SeType::ZUZUCURE_WIND);
        HidePlates(0.5f, false);
        m_course.ShowMap(false);
    }
    enableTimeBomb();
    // Either sign is enough to go on; the second wait below holds the scene until the bomb is
    // really over.
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    co_await Steps(14);
    m_course.ResetSling();
    m_course.ShowFlyer("burnt", REST + Vec2{80, 20});
    m_course.Follow(REST + Vec2{80, 60}, 560.0f);
    co_await Steps(106);
    co_await Until([this] { return endTimeBomb(); });
    Grade();
    closeGame();
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> Slingshot::Finger() {
    constexpr int32_t REACTION = 30, PULLING = 60;
    auto* game = GetSceneController<Slingshot>();
    // No finger means that it isn't down: it touches at step 30 and is lifted after step 90.
    if (!game || !game->MeasuresHere() || game->m_step < REACTION || game->m_step > REACTION + PULLING)
        return {};
    const Vec2 goal = PullFor(Eva::CRAZY, Landing::BALCONY, game->Place());
    // Reaches the goal at step 70 and holds it for the last 20 steps, so the release comes from a
    // pull at rest. At step 50 it is halfway.
    const float part = std::min(static_cast<float>(game->m_step - REACTION) / 40.0f, 1.0f);
    const Vec2 at = game->m_course.OnScreen(REST + (goal - REST) * part);
    return Vec2{at.x, Stage::HEIGHT - at.y};  // a finger is counted from the lower edge
}

}  // namespace game::slingshot

namespace game {
extern constinit const MiniGame SlingshotGame{.scene = {"Slingshot", MakeMiniGame<slingshot::Slingshot>},
                                              .finger = &slingshot::Slingshot::Finger};
}  // namespace game
