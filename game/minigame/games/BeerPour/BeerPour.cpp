/*
 * Runs a turn in which beer flows into one of three mugs until a tap stops it, and what still runs
 * out of the bottle counts too. Bring() makes bottle and stream and sets m_isPouring last; from
 * then on Run() adds volume until the stop is known and reached. RunOut() follows, waits for
 * Settled() unless the mug ran over, and hands on to Judge(), which picks the ending and closes
 * the game. m_volume is what has been poured, m_level what the Mug makes of it, with anything
 * above 1000 spilling. SetZoom(), Lean() and ShowLevel() set the picture outright from their
 * arguments instead of moving it on from the last step.
 */
#include "game/minigame/games/BeerPour/BeerPour.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/RestingFinger.h"
#include "game/minigame/legacy/Stage.h"

namespace game::beerpour {
namespace {

// The gaps are in use: the stream takes MUG - 1, and WearMug() takes THROWN to THROWN + 3.
constexpr Order TABLE = 50, PUDDLE = 60, THROWN = 70, MUG = 80, BOTTLE = 100;
constexpr Vec2 TABLE_AT{375, 1327}, MUG_AT{375, 1217};
constexpr Vec2 STREAM_AT{398, 148};  // the tilted bottle's mouth

struct Size {
    float top, height;  // of the inside, from the pivot upwards; as in the figures
    float head;         // the level from which foam stands above the brim
    float lower;        // how far the close view goes down to a low mug
};
// Indexed by Kind() - 1, as kinds count from 1.
constexpr Size SIZES[MUGS] = {{388, 684, 860, 0}, {100, 448, 800, 250}, {500, 804, 910, 0}};

// Screen heights count downwards, so the top is subtracted: 1217 - 388 = 829 for the first mug,
// 1217 - 100 - 250 = 867 for the second.
float Brim(const Size& size) { return MUG_AT.y - size.top - size.lower; }  // in the close view
// Brim plus inner height is the bottom, less the height of the bottle's mouth: 829 + 684 - 148 =
// 1365 for the first mug.
float StreamLength(const Size& size) {                                     // down to the mug's bottom
    return MUG_AT.y - size.top + size.height - size.lower - STREAM_AT.y;
}

// Belongs to the boss as SetZoom(1) places him, at {855, 247}. If that changes, Lean() misses the
// mug unless this changes too.
constexpr Vec2 BOSS_CLOSE{855, -73};  // his head in the close view, when he sits upright
constexpr float FACE_X = 430, FACE_OVER_BRIM = 400, LOWEST_FACE = 570;  // or the table hides his mouth
constexpr Vec2 HAND{344, 725};                                          // that takes the mug
constexpr float HELD = 0.34f;                                           // of the mug's pictures
constexpr int32_t LIFT = 18;

// The hair comes after the face so that it lies over it. Dividing by FACE_SIZE gives the face's
// size directly, here 310.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasBeerPour",
    .at = {0, 100},
    .width = 780,
    .layers = {{.picture = "waiter"},
               {.picture = CutinFacts::FACE, .at = {70, 45}, .scale = 310 / CutinFacts::FACE_SIZE},
               {.picture = "waiter_hair", .at = {72, 148}}},
    .bubble = {.words = "まあそういわずに！\nグイッと！グイッと！", .at = {-110, 130}, .size = {572, 350}}};
// The changes count places in `pictures`, not the digits in the names: picture 1 is "op_beer03"
// and picture 2 is "op_beer02".
constexpr MonitorFacts MONITOR{.atlas = "AtlasBeerPour",
                               .pictures = {"op_beer01", "op_beer03", "op_beer02"},
                               .text = "ビールがあふれるギリギリで\nタップして止めろ！",
                               .fingerPos = {40, -50},
                               .changes = {{0.0f, 0, 0.0f}, {0.2f, 1, 0.1f}, {0.41f, 2, 0.2f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void BeerPour::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::PERCENT_F1, false);
}

// The kind is drawn once, before the loop, so that all players get the same mug; a draw of 250
// gives 250 / 100 + 1 = 3. Only the second number differs from player to player, within the range
// of that kind.
std::vector<BeerPour::FirstData> BeerPour::getFirstData(int32_t players) const {
    static constexpr struct {
        int32_t least, below;
    } SUBSTITUTES[MUGS] = {{720, 821}, {750, 831}, {570, 721}};  // thousandths of the capacity
    Random& random = Phone::Current().GameRandom();
    const int32_t kind = random.Int(0, 300) / 100 + 1;
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        const auto& range = SUBSTITUTES[kind - 1];
        data.push_back({kind, random.Int(range.least, range.below)});
    }
    return data;
}

// The order matters at the end: ShowLevel() needs the mug's parts, and SetZoom() needs table, boss
// and place, so both come after everything is made. The mug hangs below m_place so that it can be
// scaled, moved and hidden together with its puddle.
void BeerPour::Build() {
    GameObject& game = m_stage->game();
    drawZoomImage(game, "AtlasBeerPour/pub", {.at = {375, 367}, .size = {1000, 1320}});
    m_table =
        &drawZoomImage(game, "AtlasBeerPour/pub_table", {.at = TABLE_AT, .size = {1000, 709}, .order = TABLE})
             ->gameObject();
    m_boss = makeModel(game, "BeerPour/ch_butyou", {.at = {375, 667}});
    m_lean = m_boss->FindBelow("lean");
    // Lean() counts from this position, so it has to be read before the first lean.
    m_upright = m_lean->transform().LocalPosition();
    m_pupils = m_boss->FindBelow("pupils");
    m_tongue = m_boss->FindBelow("tongue");
    m_place = makeGameObject(game, "Place");
    const std::string kind = ToText(Kind());
    m_mug = makeModel(*m_place, "BeerPour/mug_" + kind, {.at = MUG_AT, .order = MUG});
    m_beer = m_mug->FindBelow("beer");
    m_foam = m_mug->FindBelow("foam");
    m_head = m_mug->FindBelow("head");
    m_spilled = m_mug->FindBelow("bubble_afure");
    if (GameObject* held = m_boss->FindBelow("held_" + kind)) held->SetActive(true);

    m_measure = Mug(Kind());
    m_volume = m_level = m_spillStep = m_early = 0;
    m_isPouring = false;
    m_score = {};
    ShowLevel(0);
    SetZoom(0.0f);
}

// 0 is the view of the whole table, 1 the close view. The table doubles in size on the way and
// goes from {375, 1327} to {855, 1567}.
void BeerPour::SetZoom(float close) {
    m_table->transform().SetLocalScale({1 + close, 1 + close, 1});
    setObjectPos(*m_table, {TABLE_AT.x + 480 * close, TABLE_AT.y + 240 * close});
    // The boss stays where he sits at the table.
    m_boss->transform().SetLocalScale({1 + close, 1 + close, 1});
    // The distance of 660 to the table grows with the scale. He sits at 1327 - 660 = 667 from
    // afar, where Build() put him, and at 1567 - 1320 = 247 from close by.
    setObjectPos(*m_boss, {TABLE_AT.x + 480 * close, TABLE_AT.y + 240 * close - 660 * (1 + close)});
    m_stage->setCamera({0, SIZES[Kind() - 1].lower * close});
    // The mug is drawn for the close view: there far is 1, and m_place has full size at {0, 0}.
    // From afar far is 2, which halves the mug and puts m_place at {-52.5, 543.5}.
    const float far = 2 / (1 + close);
    m_place->transform().SetLocalScale({1 / far, 1 / far, 1});
    setObjectPos(*m_place, {375 - (375 + (far - 1) * 480) / far, 667 - (667 - (far - 1) * 420) / far});
}

// An `over` of 0 leaves him upright, 1 brings his face over the mug. The face keeps 400 above the
// brim unless that is too low for the table: the first mug gives min(429, 570) = 429, the low
// second one min(467, 320) = 320.
void BeerPour::Lean(float over, float nearer) {
    const Size& size = SIZES[Kind() - 1];
    const float face = std::min(Brim(size) - FACE_OVER_BRIM, LOWEST_FACE - size.lower);
    const Vec2 way{FACE_X - BOSS_CLOSE.x, face - (BOSS_CLOSE.y - size.lower)};
    // The way is measured on the screen in the close view, where the figure has double size, hence
    // the half. The sign of y turns because local positions count upwards.
    m_lean->transform().SetLocalPosition(m_upright + Vec3(way.x, -way.y) * (over / 2));
    m_lean->transform().SetLocalScale({nearer, nearer, 1});
}

// Changes only the picture, not m_level, so EmptyMug() can show an empty mug without touching the
// result. At level 500 the beer has half its height, the tongue 0.5 * 1.6 - 0.5 = 0.3 and the foam
// 600 / 1100 of its own. The head of the first mug starts at 860 and is half up at 930. Above 1000
// nothing here grows further; Idle() shows the spill.
void BeerPour::ShowLevel(int32_t level) {
    const Size& size = SIZES[Kind() - 1];
    const float full = static_cast<float>(std::clamp(level, 0, 1000)) / 1000;
    // The boss can't take his eyes off it, and his mouth waters.
    m_pupils->transform().SetLocalPosition({0, -10 + 10 * full});
    m_tongue->transform().SetLocalScale({1, std::clamp(full * 1.6f - 0.5f, 0.0f, 1.0f), 1});
    m_beer->transform().SetLocalScale({1, std::max(full, 0.001f), 1});
    m_foam->transform().SetLocalPosition({0, size.top - size.height * (1 - full), 0});
    m_foam->transform().SetLocalScale({1, (full * 1000 + 100) / 1100, 1});
    m_foam->SetActive(level > 0);
    // The head rises above the brim before anything runs over.
    const float head = std::clamp((static_cast<float>(level) - size.head) / (1000 - size.head), 0.0f, 1.0f);
    m_head->SetActive(head > 0);
    m_head->transform().SetLocalScale({1, head, 1});
}

// ---------------------------------------------------------------------------------------------------------
// Up to the first drop

Routine BeerPour::Odem() {
    // The speech comes only if hitorime() holds, and it has to be closed before the wait for the
    // cut-in begins.
    if (hitorime()) {
        co_await Seconds(10 / 60.0f);
        m_fuki.migAllFuki(m_stage->ui(), "何度接待されても\n私の答えは変わらん。\n帰ってもらおう。",
                          {.at = {315, 367},
                           .frame = BalloonFrame::MARU,
                           .steps = 120,
                           .scale = 1.2f,
                           .size = 42,
                           .offset = {0, -28},
                           .isWide = true});
        co_await Until([this] { return !m_fuki.IsOpen(0); });
    }
    co_await waitCutin();
    co_await Seconds(0.5f);
}

void BeerPour::TurnGame() { Perform(Bring()); }

Routine BeerPour::Bring() {
    // The zoom itself takes the last 40 frames. The 40 before them hold the far view, and a player
    // who has reconnected skips them.
    for (int32_t left = isSelfReconnected ? 40 : 80; left > 0; --left) {
        SetZoom(1 - Share(left - 1, 0, 40));
        co_await NextFrame();
    }
    // Moved by as much as the camera, so bottle and stream keep their places on the screen for the
    // low mug as well.
    GameObject& view = *makeGameObject(m_stage->game(), "close view", {0, SIZES[Kind() - 1].lower});
    m_bottle =
        &drawZoomImage(view, "AtlasBeerPour/bottle",
                       {.at = {1075, 567}, .pivot = Pivot::BOTTOM, .size = {326, 849}, .order = BOTTLE})
             ->gameObject();
    m_boss->GetComponent<Animator>()->SetTrigger("peek");
    for (int32_t k = 0; k < 110; ++k) {
        Lean(MyTween::EaseSineInOut(0, 1, Share(k, 0, 60)));
        // Counts down to 0, and its square makes the bottle slow to a stop. It ends at 80 degrees
        // and at {1235, 287}, which are the values RunOut() starts from.
        const auto t = static_cast<float>(std::max(0, 109 - k));
        if (k >= 30) m_bottle->transform().SetLocalAngles({0, 0, 80 - t * t / 2 / 3200 * 70});
        const float s = t * t / 2 / 2450;
        if (k >= 40) setObjectPos(*m_bottle, {1235 - 160 * s, 287 + 280 * s});
        co_await NextFrame();
    }
    ShowWatching(false);  // it would lie on the foam
    // Lies just behind the mug. It gets height 0 before the first frame is shown and starts to
    // grow at k = 30.
    m_stream =
        &drawZoomImage(view, "AtlasBeerPour/beer_stream",
                       {.at = STREAM_AT, .size = {60, StreamLength(SIZES[Kind() - 1])}, .order = MUG - 1})
             ->gameObject();
    for (int32_t k = 0; k < 54; ++k) {
        m_stream->transform().SetLocalScale({1, Share(k, 30, 54), 1});
        co_await NextFrame();
    }
    Sound(SeType::SETTAI_COP);
    _PlaySe(SeType::SETTAI_BEER, 0, 1.0f, 1.2f);
    // Has to come last: it lets Run() in, which takes bottle and stream as ready.
    m_isPouring = true;
}

// ---------------------------------------------------------------------------------------------------------
// The pour

void BeerPour::Run() {
    if (!m_isPouring) return;
    // Once there is play data nothing more is poured here; the volume then goes to the reported
    // stop.
    if (!ContainPlayData()) {
        m_volume += POUR;
        // Another player's mug is held at its capacity while the stop isn't known, so it doesn't
        // spill before he has let it.
        if (!m_turn.isOwn) m_volume = std::min(m_volume, m_measure.Capacity());
        m_level = m_measure.Level(m_volume);
    }
    // A tap or an overflow ends the pour, and both report the volume reached. The stop is sent,
    // not the grade.
    if (MeasuresHere() && (touch().hasDropped || m_level > 1000))
        sndParam({static_cast<float>(m_volume), 1, 0});
    if (IsPlayed(!m_turn.isOwn && m_volume >= m_measure.Capacity())) {
        const auto stopped = static_cast<int32_t>(ghostat()[0]);
        // Settle() is called again in each step until the volume equals the stop exactly; RunOut()
        // has to begin from that very number. After a reconnection there is no pour to continue
        // smoothly, so it jumps.
        m_volume = isSelfReconnected ? stopped : Settle(m_volume, stopped);
        m_level = m_measure.Level(m_volume);
        if (m_volume == stopped) {
            // Cleared first, so that Run() doesn't start RunOut() a second time.
            m_isPouring = false;
            Perform(RunOut());
        }
    }
    ShowLevel(m_level);
}

void BeerPour::Idle() {
    m_boss->GetComponent<Animator>()->SetInteger("mug", Kind());
    // The bottle exists from Bring() until the last step of the run-out, so the mug answers to
    // touches only in between.
    if (m_bottle && MeasuresHere()) {
        const bool isEarly = !m_isPouring && touch().isDown;  // there is nothing to stop yet
        m_mug->transform().SetLocalAngles({0, 0, isEarly ? 4 * Wobble(++m_early) : 0});
        if (isEarly && touch().hasDropped) Sound(SeType::SETTAI_COP, 0.5f);
    }
    if (m_level <= 1000) return;
    // Only the first step above 1000 makes the puddle. It lies 60 above the mug's inner bottom and
    // hangs below m_place, so it shrinks and disappears with the mug.
    if (m_spillStep == 0) {
        const Size& size = SIZES[Kind() - 1];
        const float sole = MUG_AT.y - size.top + size.height;
        m_spilled->SetActive(true);
        m_puddle =
            &drawZoomImage(
                 *m_place, "AtlasBeerPour/puddle",
                 {.at = {375, sole - 60}, .size = {419, 155}, .color = {1, 1, 1, 0.8f}, .order = PUDDLE})
                 ->gameObject();
    }
    ++m_spillStep;
    // The spill needs time to run down, so nothing lies on the table before step 60. Then the
    // puddle appears at 20 / 40 * 1.8 = 0.9 and grows to 1.8 at step 80.
    const float wide =
        m_spillStep < 60 ? 0.0f : static_cast<float>(std::min(m_spillStep, 80) - 40) / 40 * 1.8f;
    if (m_puddle) m_puddle->transform().SetLocalScale({wide, wide, 1});
}

// Adds at once what RunOut() adds step by step. The score therefore depends on the reported stop
// alone and not on how far the animation has come.
int32_t BeerPour::FinalLevel() const {
    return m_measure.Level(static_cast<int32_t>(ghostat()[0]) + RUN_OUT * RUN_OUT_STEPS);
}

Score BeerPour::createScore() { return ScoreOf(FinalLevel()); }

// Finds a stop that leads to the wanted grade. For a level to end at, the run-out has to be taken
// off first, as FinalLevel() adds it again; a mug too small for that gives 0.
BeerPour::Values BeerPour::ValuesFor(GameResusltType grade) const {
    const Mug mug(Kind());
    const auto stop = [&](int32_t level) {
        return Values{static_cast<float>(std::max(0, mug.VolumeAt(level) - RUN_OUT * RUN_OUT_STEPS)), 1, 0};
    };
    switch (grade) {
        case GameResusltType::NONE: {
            // Thousandths of the capacity, in 64 bits so that the product has room: a capacity of
            // 2000 and a part of 700 give 1400. The run-out still comes on top.
            const int64_t part = picNPCData(570, 830);
            return {static_cast<float>(mug.Capacity() * part / 1000), 1, 0};
        }
        case GameResusltType::CRAZY: return stop(985);
        case GameResusltType::NICE: return stop(930);
        case GameResusltType::CHICKEN: return stop(600);
        // Already over the capacity when it stops.
        default: return {static_cast<float>(mug.Capacity() + 100), 1, 0};
    }
}

// Brings a received stop into the range from 0 to MOST_OVER above the capacity and cuts it to a
// whole number, as volumes are counted in whole numbers. The other two values are replaced
// whatever they were.
BeerPour::Values BeerPour::Kept(Values received) const {
    const auto most = static_cast<float>(Mug(Kind()).Capacity() + MOST_OVER);
    return {std::floor(std::clamp(received[0], 0.0f, most)), 1, 0};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine BeerPour::RunOut() {
    m_score = Grade();
    StopSe(true);
    // Judged by the level at the stop, before the run-out is added, so a mug that only runs over
    // afterwards still gets this sound.
    if (m_level <= 1000) Sound(SeType::ACTION);
    for (int32_t n = 1; n <= 90; ++n) {
        if (n == 10) Sound(SeType::SETTAI_AWA);
        if (n <= RUN_OUT_STEPS) {
            m_volume += RUN_OUT;
            m_level = m_measure.Level(m_volume);
            ShowLevel(m_level);
            // As the stream's top falls its length shrinks by as much, so the lower end stays at
            // the mug's bottom. Halfway through the steps gone is 0.25: a quarter fallen, three
            // quarters left.
            const float fallen = Share(n, 0, RUN_OUT_STEPS);  // the last of it leaves the bottle's neck
            const float gone = fallen * fallen;
            setObjectPos(*m_stream, {STREAM_AT.x, STREAM_AT.y + gone * StreamLength(SIZES[Kind() - 1])});
            m_stream->transform().SetLocalScale({1, 1 - gone, 1});
            m_bottle->transform().SetLocalAngles({0, 0, 80 - 2 * static_cast<float>(std::min(n, 30))});
            setObjectPos(*m_bottle, {1235 + 4 * static_cast<float>(n), 287 + 4 * static_cast<float>(n)});
        }
        // RUN_OUT_STEPS has to stay within the loop's 90 steps, or this is not reached. Idle()
        // tests m_bottle and leaves the mug alone from here on.
        if (n == RUN_OUT_STEPS) m_bottle->Destroy(), m_stream->Destroy();
        co_await NextFrame();
    }
    HidePlates(0.0f, false);
    LeaveMusicFor(SeType::GIRISIEN_SE01, 0.5f, 0.35f);  // the other tables
    // After an overflow there is nothing to keep in suspense, so the sinking foam is left out.
    if (m_score.inEva == Eva::OVER) {
        co_await Seconds(0.5f);
    } else {
        co_await Settled();
    }
    Perform(Judge());
}

// The head sinks, then the foam on the beer, and one sees how much there is.
Routine BeerPour::Settled() {
    constexpr float SINKING = 0.01f;  // a step
    m_boss->GetComponent<Animator>()->SetTrigger("squint");
    RoutineHandle looking = StartRoutine(LookCloser());
    if (m_head->ActiveSelf()) {
        float head = m_head->transform().LocalScale().y;
        // Takes at least 40 steps even for a low head: one of 0.2 is gone after about 20 and the
        // rest is waiting, while a full one needs about 100.
        for (int32_t step = 0; step < 40 || head > 0; ++step) {
            head = std::max(head - SINKING, 0.0f);
            m_head->transform().SetLocalScale({1, head, 1});
            co_await NextFrame();
        }
        co_await Seconds(20 / 60.0f);
        m_head->SetActive(false);
    }
    float foam = m_foam->transform().LocalScale().y;
    for (int32_t step = 0; step < 20 || foam > 0; ++step) {
        foam = std::max(foam - SINKING, 0.0f);
        // A tenth of the foam remains to be seen, though the count goes on to 0.
        m_foam->transform().SetLocalScale({1, std::max(foam, 0.1f), 1});
        co_await NextFrame();
    }
    // LookCloser() has no end of its own; left running, it would pull the boss forward while
    // Judge() leans him back.
    looking.Stop();
}

Routine BeerPour::LookCloser() {
    for (int32_t step = 0;; ++step) {
        if (step % 40 == 0) Sound(SeType::PENGUIN_DRUM, 0.5f);
        // Grows to 1.12 in 150 steps and stays there until Settled() stops it.
        Lean(1, 1 + 0.12f * Share(step, 0, 150));
        co_await NextFrame();
    }
}

Routine BeerPour::Judge() {
    m_boss->GetComponent<Animator>()->SetTrigger("sit");
    // The boss is upright after 30 frames and the far view reached after 40; the other 40 are a
    // pause. Drink() and Throw() both build on the far view.
    for (int32_t k = 1; k <= 80; ++k) {
        SetZoom(1 - Share(k, 0, 40));
        Lean(1 - Share(k, 0, 30));
        co_await NextFrame();
    }
    co_await Seconds(0.5f);
    StopSe(true);
    switch (m_score.inEva) {
        case Eva::CRAZY: co_await Drink(3); break;
        case Eva::NICE: co_await Drink(2); break;
        case Eva::CHICKEN: co_await Drink(1); break;
        default: co_await Throw();
    }
    // Comes after the awaited ending, so the game stays open until that is over.
    closeGame();
}

// The level tells the figure which ending to play: 1 for CHICKEN, 2 for NICE, 3 for CRAZY. Up to
// the swap of mugs the three go alike; the step counts after it are tied to the figure's movement.
Routine BeerPour::Drink(int32_t level) {
    if (level == 1) {  // there is next to nothing in it
        m_boss->FindBelow("held_" + ToText(Kind()))->SetActive(false);
        m_boss->FindBelow("held_dry")->SetActive(true);
    }
    auto* boss = m_boss->GetComponent<Animator>();
    boss->SetInteger("level", level);
    boss->SetTrigger("step1");
    Sound(SeType::SETTAI_NOMU);
    for (int32_t n = 1; n <= LIFT; ++n) {
        LiftMug(Share(n, 0, LIFT));
        co_await NextFrame();
    }
    // From here the figure shows the mug in his hand, and two would be seen otherwise.
    m_mug->SetActive(false);
    if (level == 1) {
        co_await Steps(116);
        Sound(SeType::SETTAI_NG);
    } else if (level == 2) {
        co_await Steps(104);
        // Not awaited: the splash goes on while the closing sound and the last second run.
        StartRoutine(SplashFoam());
        co_await Steps(12);
        Sound(SeType::MINUT_RES_BAD);
    } else {
        co_await EmptyMug();
    }
    co_await Seconds(1.0f);
}

// At one draught; it slams on the table, he has his say once that is over, and the table joins the party.
Routine BeerPour::EmptyMug() {
    co_await Steps(42);
    PlayClimax(SeType::CAFE_DON, SeType::CLIMAX_SLAM, 0.1f);
    co_await Steps(6);
    // LiftMug() has left m_place small and in his hand. It is put back and emptied before the mug
    // is shown again.
    SetZoom(0);
    ShowLevel(0);
    m_mug->SetActive(true);
    for (int32_t n = 0; n <= 20; ++n) {
        // Two hops that die away: 26 * 0.75 = 19.5 at n = 5, and 0 at n = 10 and n = 20, so table
        // and mug end at rest.
        const float jump = 26 * std::abs(SinDegrees(static_cast<float>(n) * 18)) * (1 - Share(n, 0, 20));
        setObjectPos(*m_table, {TABLE_AT.x, TABLE_AT.y - jump});
        m_mug->transform().SetLocalAngles({0, 0, jump / 3});
        co_await NextFrame();
    }
    co_await Steps(13);
    Sound(SeType::SETTAI_OK);
    co_await Steps(79);
    StartRoutine(ShakeTable());
    co_await Steps(5);
    Sound(SeType::SETTAI_OK2);
    co_await Steps(5);
    DeviceVibration();
    co_await Steps(110);
    Sound(SeType::MINUT_RES_BAD);
    co_await Steps(18);
}

// One swing takes 8 frames. The last frame is at 4500 degrees, twelve and a half turns, where the
// sine is 0 and the table is back in place. EmptyMug() doesn't await this but goes on for longer.
Routine BeerPour::ShakeTable() {
    for (int32_t n = 0; n <= 100; ++n) {
        setObjectPos(*m_table, {TABLE_AT.x, TABLE_AT.y + 6 * SinDegrees(static_cast<float>(n) * 45)});
        co_await NextFrame();
    }
}

// Off his lip, on to the screen, and down it.
Routine BeerPour::SplashFoam() {
    constexpr int32_t FLIES = 10, STICKS = 24, GONE = 70;
    Sound(SeType::DENSHA_VO01);
    Sound(SeType::SETTAI_AWA, 1.0f, FLIES / 60.0f);
    Ref<SpriteRenderer> foam = drawZoomImage(m_stage->ui(), "AtlasBeerPour/foam_splat", {.order = BOTTLE});
    for (int32_t n = 1; n <= GONE; ++n) {
        const float near = Share(n, 0, FLIES), slides = Share(n, STICKS, GONE);
        // Added to the width and taken from the height, so the foam quivers; it has died away by
        // STICKS, when the slide starts.
        const float wobble = 0.15f * SinDegrees(static_cast<float>(n) * 40) * (1 - Share(n, FLIES, STICKS));
        setObjectPos(foam->gameObject(), {375, 560 - 120 * near + 1500 * slides * slides});
        foam->transform().SetLocalScale(
            {0.3f + 1.6f * near + wobble, 0.1f + 1.8f * near - wobble + 0.6f * slides, 1});
        co_await NextFrame();
    }
    foam->gameObject().Destroy();
}

// From the table into his hand; there the figure goes on with a mug of its own.
void BeerPour::LiftMug(float way) {
    const Size& size = SIZES[Kind() - 1];
    const float middle = MUG_AT.y - size.top + size.height / 2;
    // Each call starts again from the table. Without this `from` would be the place of the last
    // call, and the way would be added up.
    SetZoom(0);
    const Vec3 from = m_place->transform().LocalPosition();
    const float scale = std::lerp(m_place->transform().LocalScale().x, HELD, way);
    // Sets the goal only to read it back as a local position; the last line then goes `way` of the
    // distance. At 1 the scale is 0.34 and the mug's middle lies on HAND.
    setObjectPos(*m_place, {HAND.x - MUG_AT.x * scale, HAND.y - middle * scale});
    m_place->transform().SetLocalScale({scale, scale, 1});
    m_place->transform().SetLocalPosition(Lerp(from, m_place->transform().LocalPosition(), way));
}

Routine BeerPour::Throw() {
    // Hides the mug on the table with all that was spilled; a second model flies in its place.
    m_place->SetActive(false);
    GameObject& thrown = *makeModel(m_stage->game(), "BeerPour/mug_" + ToText(Kind()),
                                    {.at = {75, 867}, .scale = {0.5f, 0.5f}, .order = THROWN});
    const Size& size = SIZES[Kind() - 1];
    // The new model has not been through ShowLevel(), so it is filled by hand: foam at the brim,
    // head on.
    thrown.FindBelow("foam")->transform().SetLocalPosition({0, size.top, 0});
    thrown.FindBelow("head")->SetActive(true);
    Ref<GameObject> mug = &thrown;
    GameObject& ui = m_stage->ui();
    Ref<ConcentrationLineObject> lines =
        ConcentrationLineObject::CreateObject(&ui, ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    lines->SetLayer(ui.Layer());
    setObjectPos(lines->gameObject(), {Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f});
    lines->gameObject().SetActive(true);
    lines->SetSimulationSpeed(10.0f);
    Sound(SeType::SETTAI_OVER);
    DeviceVibration();
    auto* boss = m_boss->GetComponent<Animator>();
    boss->SetInteger("level", 0);
    boss->SetTrigger("step1");
    for (int32_t f = 1; f <= 170; ++f) {
        const float near = Share(f, 5, 15);
        m_table->transform().SetLocalScale({1 + 0.5f * near, 1 + 0.5f * near, 1});
        setObjectPos(*m_table, {TABLE_AT.x, TABLE_AT.y});
        if (f == 64) PlayClimax(SeType::SETTAI_COP, SeType::CLIMAX_WRECK);  // behind you
        if (f == 65) {
            mug->Destroy();
            // Runs beside this loop, which lasts over 100 frames more, enough for the mug to rise
            // and the foam to run down.
            StartRoutine(WearMug());
        }
        // After frame 65 the Ref is empty and the flight is skipped. In the last frame before
        // that, flown is 59: scale 3.45 at {783, -313}, beyond the upper edge.
        if (f >= 5 && mug) {  // at you, and past your ears
            const auto flown = static_cast<float>(f - 5);
            const float scale = 0.5f + flown * 0.05f;
            mug->transform().SetLocalScale({scale, scale, 1});
            setObjectPos(*mug, {75 + flown * 12, 867 - flown * 20});
            mug->transform().SetLocalAngles({0, 0, flown * 20});
        }
        co_await NextFrame();
    }
    lines->gameObject().SetActive(false);
}

// Whoever has poured looks out of it.
Routine BeerPour::WearMug() {
    constexpr int32_t RISES = 14, DRIPS = 40, CALM = 120;
    constexpr float FACE = 250;
    constexpr Vec2 AT{205, 1190}, BELOW{0, 800};
    constexpr struct {
        Vec2 scale;  // the boss is seen behind tall ones, too
        float foam;  // the width of what runs out round the brim
    } FITS[MUGS] = {{{0.92f, 0.64f}, 0.84f}, {{0.74f, 0.82f}, 0.86f}, {{0.94f, 0.56f}, 0.8f}};
    const auto& fit = FITS[Kind() - 1];
    Ref<GameObject> waiter = makeGameObject(m_stage->game(), "under the mug");
    drawZoomImage(*waiter, "AtlasBeerPour/waiter_wet", {.at = {0, -20}, .order = THROWN});
    drawFace(*waiter, PlayerHead(), {.at = {0, -118}, .size = {FACE, FACE}, .order = THROWN + 1});
    // Turned by 180 degrees the brim hangs below the pivot. Raising the mug by its scaled top, 388
    // * 0.64 = 248 for the first one, brings the brim to 0, where the foam lies.
    GameObject& mug = *makeModel(*waiter, "BeerPour/mug_" + ToText(Kind()),
                                 {.at = {0, -SIZES[Kind() - 1].top * fit.scale.y},
                                  .scale = fit.scale,
                                  .angles = {0, 0, 180},
                                  .order = THROWN + 2});
    mug.FindBelow("beer")->SetActive(false);
    mug.FindBelow("foam")->SetActive(false);
    Ref<SpriteRenderer> foam =
        drawZoomImage(*waiter, "AtlasBeerPour/foam_over", {.at = {0, 0}, .order = THROWN + 3});
    for (int32_t n = 0; n <= CALM; ++n) {
        const float up = MyTween::EaseBackOut(0, 1, Share(n, 0, RISES));
        setObjectPos(*waiter, Vec3(AT + BELOW * (1 - up)));
        // Two full swings in 120 steps, so he ends upright.
        waiter->transform().SetLocalAngles({0, 0, 5 * SinDegrees(static_cast<float>(n) * 6)});
        foam->transform().SetLocalScale({fit.foam, 0.3f + 0.35f * Share(n, RISES, DRIPS), 1});
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------

std::optional<Vec2> BeerPour::Finger() {
    auto* game = GetSceneController<BeerPour>();
    if (!game || !game->m_isPouring || !game->MeasuresHere()) return {};
    // Looks one step ahead: if pouring once more and the run-out would still end below 970, it
    // waits. The controller may not exist yet, which gives no point either.
    if (game->m_measure.Level(game->m_volume + POUR + RUN_OUT * RUN_OUT_STEPS) < 970) return {};
    return Vec2{375, 667};
}

}  // namespace game::beerpour

namespace game {

// A const object is private to its file unless declared extern, so the word is needed for others
// to reach the entry.
extern constinit const MiniGame BeerPourGame{.scene = {"BeerPour", MakeMiniGame<beerpour::BeerPour>},
                                             .finger = &beerpour::BeerPour::Finger};

}  // namespace game
