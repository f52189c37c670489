/*
 * Plays a turn in which a hand has to slap the wall close beside Miki while a row of girls walks
 * past. Build draws looks and queue from one seed, Odem plays the opening, and TurnGame sets the
 * girls on their way. From then on m_step is the clock: every place follows from the queue and
 * that number, and a slap is nothing but the step it fell on, so it can be sent and replayed. Run
 * counts up to that step, judges it and hands over to Slam or NoSlap, whose routines play an
 * ending and close the game.
 */
#include "game/minigame/games/Kabedon/Kabedon.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Piece.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::kabedon {
namespace {

constexpr float CENTER = 375.0f, WALL_WIDTH = 453.0f, SKYLINE_WIDTH = 765.0f;
constexpr float FAR_AWAY = 3200.0f;  // where on the street Miki is shown first
constexpr Vec2 SLAP{205, 427};
constexpr float REST = 767.0f;
constexpr Vec2 SIGN{595, 700};
// In hundredths, as the queue's At counts. 2000 is place 20, which ShowGirl draws at x 395 while
// the street stands at 0, 190 to the right of the slap.
constexpr int32_t BEAT = 2000;    // where she is when a slap is at its best
constexpr float PUSHED = 400.0f;  // where the wind of it sends another girl, if she was nearer
constexpr float CLOSE = 1.5f, BAR = 250.0f;
constexpr Vec2 OVER_PANEL{CENTER, 190};  // a sound in letters breaks out of its panel, and hides no face
constexpr int32_t SLAM_STEPS = 10;
constexpr int32_t FIRST_LOOKS = 123, LOOKS = 65000;  // what a turn's girls are drawn from

// SKY to HAND are used under the stage's game object, BARS to BALLOON under its ui. A girl gets
// GIRL plus GIRL_ORDERS times her nearness, and the aim's upper lines lie at HAND - 1 = 299:
// nearness 13 starts at 280 and still fits below them, 14 would reach the hand.
constexpr Order SKY = 0, SKYLINE = 3, WALL = 4, PAVEMENT = 5, SIGN_ORDER = 6, AIM = 8, CRACK = 9, DUST = 10,
                DEBRIS = 11, GIRL = 20, GIRL_ORDERS = 20, HAND = 300, BARS = 10, WORD = 20, PANEL = 30,
                BLURB = 40, BALLOON = 120;
constexpr Order HERO = 20;

// Picked by index: 0 and 1 in BesideMiki, 2 in HitsMiki, 3 in Nobody, 4 in WrongGirl, 5 in NoSlap.
// LastPanel drops one leading line break and counts the others, so the breaks decide the height of
// the strip and the size of the letters.
constexpr std::string_view BLURBS[] = {
    "\n　壁ドンは恋のはじまり！？\n　　　次回、怒涛の急展開！",
    "\n　　　微妙な距離の壁ドン！\n　　想いはミキに届くのか！？",
    "\n　　　炸裂する必殺拳!\n果たしてミキに勝機はあるのか!?",
    "\n　　　　早すぎた壁ドン！\n　　ミキの目にはどう映る!?",
    "\n　ぶっちゃけ誰でもいいの!?\n　　次回、ミキの鉄拳が唸る!!",
    "　　そしてミキの青春は終わり\n　　この漫画の連載も終わる。\n　先生の次回作にご期待ください!"};

std::string Blurb(size_t ending) { return std::string(BLURBS[ending]); }
std::string Picture(std::string_view name) { return "AtlasKabedon/" + std::string(name); }
// Stays from 0 up to length for negative values too, where a plain remainder would turn negative:
// -2825 with length 453 gives 346.
float Wrapped(float value, float length) { return value - std::floor(value / length) * length; }
float Eased(int32_t step, int32_t steps) {  // in and out by squares
    // Clamped, so callers may pass a step before the start or past the end and get 0 or 1; several
    // overlap their movements that way. A quarter of the way gives 0.125, three quarters give
    // 0.875. Steps must not be 0.
    const float part = std::clamp(static_cast<float>(step) / static_cast<float>(steps), 0.0f, 1.0f);
    return part < 0.5f ? 2 * part * part : 1 - 2 * (1 - part) * (1 - part);
}

// The same three layers as in ShowHero: card, face, card front. The scale brings the face to 320
// units, the size it has there.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasKabedon",
    .at = {20, 70},
    .width = 700,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 40}, .scale = 320 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, -130}}},
    .bubble = {
        .words = "俺の壁ドンで\nイチコロさ！", .wordsSize = 36, .at = {-130, 170}, .size = {400, 270}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasKabedon",
                               .pictures = {"op_koidon01", "op_koidon02"},
                               .text = "あの娘の顔ギリギリに\nタップで壁ドンしろ！",
                               .fingerPos = {130, -170},
                               .changes = {{0.0f, 0, 0.0f}, {0.44f, 1, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void Kabedon::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::CENTI_METER_F1, false);
}

std::vector<Kabedon::FirstData> Kabedon::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data;
    // Two numbers for each player. Their bounds return in Build, where the looks are seeded, and
    // in ValuesFor, where a place is picked; change them together.
    for (int32_t i = 0; i < players; ++i)
        data.push_back({FIRST_LOOKS + random.Int(0, LOOKS), 160 + random.Int(0, 441)});
    return data;
}

void Kabedon::Build() {
    // ShowHero hangs it under m_panelUI, not under the stage, and destroys it only at its own end,
    // so a rebuild in the middle would leave it standing.
    if (m_hero) m_hero->Destroy();
    m_isWaiting = m_isComing = m_walksOn = false;
    m_step = 0;
    m_outcome = {};
    // All three draws below share these dice. The same seed gives the same girls and queue only
    // while their order and number stay as they are.
    Dice chance(dataMinig(FIRST_LOOKS, FIRST_LOOKS + LOOKS - 1), 0);
    // The copy in m_firstLooks is taken before DressLookAlikes changes m_looks. Remember shows the
    // copy, TurnGame the changed looks.
    m_firstLooks = m_looks = FirstLooks(chance);
    DressLookAlikes(m_looks, chance);
    m_queue = MakeQueue(chance);
    BuildStreet();
    Scroll(FAR_AWAY);
}

void Kabedon::BuildStreet() {
    GameObject& view = m_stage->game();
    const Color sky[] = {Color::Rgb(0x3FC3F5), Color::Rgb(0xD6FBFF)};
    makeGrad(view, sky, false,
             {.at = {CENTER, 200}, .pivot = Pivot::BOTTOM, .size = {3200, 620}, .order = SKY});
    m_skyline = &drawFlatPanel(view, Picture("skyline"),
                               {.at = {CENTER, 180},
                                .pivot = Pivot::BOTTOM,
                                .size = {SKYLINE_WIDTH * 3, 172},
                                .order = SKYLINE})
                     ->gameObject();
    // Both panels hang centred from this object and are four tiles wide, 906 to each side. Scroll
    // shifts it by less than one tile, so they still reach from -453 to 906 at the worst.
    m_wall = makeGameObject(view, "wall");
    drawFlatPanel(*m_wall, Picture("wall"),
                  {.at = {0, 175}, .pivot = Pivot::TOP, .size = {WALL_WIDTH * 4, 1150}, .order = WALL});
    drawFlatPanel(*m_wall, Picture("pavement"),
                  {.at = {0, 1320}, .pivot = Pivot::TOP, .size = {WALL_WIDTH * 4, 238}, .order = PAVEMENT});
    // All along the way
    m_signs = makeGameObject(view, "signs");
    // Counts down so that m_sign ends as the sign with i = 0, the one in view when the street
    // stands at 0. Impact lets that one fall.
    for (int32_t i = 3; i-- > 0;)
        m_sign = &drawZoomImage(*m_signs, Picture("sign"),
                                {.at = {SIGN.x + 750 * static_cast<float>(i), SIGN.y},
                                 .pivot = Pivot::TOP,
                                 .order = SIGN_ORDER})
                      ->gameObject();
}

void Kabedon::Scroll(float street) {
    m_street = street;
    // Wall and skyline jump back by whole tiles instead of running out; the signs really move. The
    // skyline goes at nine tenths of the speed and so seems farther off. The girls aren't moved
    // here: place them after scrolling, since ShowGirl reads m_street.
    setObjectPos(*m_wall, {Wrapped(CENTER - street, WALL_WIDTH), 0});
    setObjectPos(*m_skyline, {Wrapped(CENTER - street * 0.9f, SKYLINE_WIDTH), 180});
    setObjectPos(*m_signs, {-street, 0});
}

void Kabedon::ShowGirl(size_t girl, float place) {
    // Her screen position depends on the street, her stride only on her place, so scrolling alone
    // never moves her legs.
    if (m_girls[girl]) m_girls[girl]->Place(place + CENTER - m_street, place);
}

void Kabedon::PlaceGirls() {
    // Nothing is carried over from the last frame. Setting m_step and calling this shows any
    // moment of the walk, which is how Run can go back in time.
    for (size_t girl = 0; girl < GIRLS; ++girl)
        ShowGirl(girl, static_cast<float>(m_queue[girl].At(m_step)) / 100.0f);
}

void Kabedon::FadeOthers(float alpha, size_t kept) {
    // Miki is spared in any case, and kept spares one more. Empty slots are skipped, because the
    // opening fills only four.
    for (size_t girl = 0; girl < GIRLS; ++girl)
        if (m_girls[girl] && girl != MIKI && girl != kept) sprendAlpha(m_girls[girl]->gameObject(), alpha);
}

void Kabedon::ShowAim(bool isOn) {
    // Called again for an aim that is already there, so the old one goes first. The mark lies
    // behind the girls, its lines in front of them just below the hand, so the goal stays visible
    // when somebody walks through it.
    if (m_aim) m_aim->Destroy();
    if (!isOn) return;
    m_aim = makeGameObject(m_stage->game(), "aim", Vec3(SLAP));
    drawZoomImage(*m_aim, Picture("mark"), {.order = AIM});
    m_aimAbove = drawZoomImage(*m_aim, Picture("mark_line"), {.color = {1, 1, 1, 0.5f}, .order = HAND - 1});
}

// They come at a steady pace: whoever feels the beat slaps on it. For Miki there is none.
void Kabedon::Flare() {
    // Fades over 20 steps: the aim is 1.3 times its size on the beat and back to 1 after that.
    m_flare = std::max(m_flare - 0.05f, 0.0f);
    for (size_t girl = 0; girl < GIRLS; ++girl) {
        // True for the one step on which she crosses the beat: 2040 before and 1990 now flares,
        // 1990 and 1940 no longer does. Run must have set m_step already.
        if (girl == MIKI || m_queue[girl].At(m_step) > BEAT || m_queue[girl].At(m_step - 1) <= BEAT) continue;
        m_flare = 1;
        Sound(SeType::KDON_SE16, 0.5f);
    }
    if (!m_aim) return;
    const float size = 1 + 0.3f * m_flare;
    m_aim->transform().SetLocalScale({size, size, 1});
    m_aimAbove->SetColor({1, 1, 1, 0.5f + 0.5f * m_flare});
}

// Somebody sits down before the girls come, just where the slap ought to land.
void Kabedon::LureMosquito() {
    constexpr int32_t FLIES = 90;
    if (!m_aim || m_step > FLIES) return;
    if (!m_lured) {
        m_lured = &drawZoomImage(*m_aim, Picture("mosquito"), {.order = AIM + 1})->gameObject();
        PlayLoopSeControll(SeType::KDON_MOSQUITO, 0.25f);
    }
    // The rest shrinks from 1 to 0 over the 90 steps and scales both the distance and the loops,
    // so the flight narrows until it ends at {0, 10} from the aim.
    const float rest = 1 - Eased(m_step, FLIES), angle = static_cast<float>(m_step) * 0.16f;
    setObjectPos(*m_lured, {rest * (600 + 70 * std::cos(angle)), 10 - rest * (170 + 90 * std::sin(angle))});
    // The wings beat at full strength until the rest falls below 1/9, about step 69, and then die
    // away as it settles. As a child of the aim it also grows with each flare and vanishes with
    // it.
    m_lured->transform().SetLocalScale(
        {0.75f, 0.75f + 0.06f * std::sin(angle * 14) * std::min(rest * 9, 1.0f), 1});
    if (m_step == FLIES) StopSeControll(SeType::KDON_MOSQUITO);
}

void Kabedon::ZoomIn(float part, float x) {
    m_center = x;
    // Part 0 is the whole street, part 1 the close view at 1.5 times the size, centred on x.
    // FindMiki plays it backwards and takes x from m_center.
    const float closeness = 1 + (CLOSE - 1) * part;
    m_stage->setOrtho(Stage::HEIGHT / 2 / closeness);
    m_stage->setCamera({(x - CENTER) * part, -140 * part});
    const Vec2 size = m_stage->fullSize();
    const Vec2 beyond = m_stage->margins();
    for (size_t i = 0; i < m_bars.size(); ++i) {
        if (!m_bars[i]) {
            m_bars[i] = drawZoomMono(m_stage->ui(), {.pivot = i == 0 ? Pivot::BOTTOM : Pivot::TOP,
                                                     .size = {size.x + 20, beyond.y + BAR + 50},
                                                     .color = Color::Rgb(0x170A2E),
                                                     .order = BARS});
            // The rest of the page: it is a comic.
            drawZoomImage(m_bars[i]->gameObject(), Picture(i == 0 ? "page_above" : "page_below"),
                          {.order = BARS + 1});
        }
        // At part 0 the edge of the bar lies on the outer margin, out of sight; at part 1 it
        // reaches 250 into the picture. The bars are made once, with 50 to spare, and then only
        // moved.
        const float way = (beyond.y + BAR) * part - beyond.y;
        setObjectPos(m_bars[i]->gameObject(), {CENTER, i == 0 ? way : Stage::HEIGHT - way});
    }
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine Kabedon::Blink(std::string text) {
    m_hint = makeGameObject(m_stage->ui(), "hint", {CENTER, 1040});
    mountText(*m_hint, text,
              {.size = 64, .box = {700, 180}, .color = Color::Rgb(0xFF4040), .outline = 5, .order = BALLOON});
    // Three blinks of 60 steps, each 40 on and 20 off, with one tick at the start of each.
    for (int32_t step = 0; step < 180; ++step) {
        if (step % 60 == 0) Sound(SeType::MINUT_WATCH);
        m_hint->SetActive(step % 60 < 40);
        co_await NextFrame();
    }
    m_hint->Destroy();
}

Routine Kabedon::BeginStory() {
    Ref<GameObject> first = Narrate("毎朝、あの娘とすれちがう。", {700, 400}, 560);
    co_await Steps(60);
    Ref<GameObject> second = Narrate("名前はミキ。それしか知らない。", {612, 500}, 640);
    co_await Steps(100);
    first->Destroy();
    second->Destroy();
    co_await Steps(20);
    co_await BearSays(
        {"またミキのこと\n見てるの？^NP男なら告りなさ\nいよ！^NP壁ドンならどんな\n女もイチコロよ！", 42, 80,
         Mood::TALKS});
}

// Here she comes, with three others; only she stays.
Routine Kabedon::Remember() {
    constexpr size_t SHOWN = 4;
    constexpr std::array<float, SHOWN> SPEEDS{4.0f, 3.6f, 3.85f, 4.6f};
    // With the street at 3200, place 3950 is drawn at x 1125, beyond the right edge. After 180
    // steps at speed 4 the first girl has come to 3230, x 405, near the middle, where she stops to
    // be looked at.
    std::array<float, SHOWN> places{3950, 4400, 4190, 4350};
    Scroll(FAR_AWAY);
    for (size_t girl = 0; girl < SHOWN; ++girl)
        m_girls[girl] = Girl::Create(m_stage->game(), m_firstLooks[girl],
                                     GIRL + GIRL_ORDERS * static_cast<Order>(SHOWN - girl));
    const auto walk = [&] {
        for (size_t girl = 0; girl < SHOWN; ++girl) ShowGirl(girl, places[girl] -= SPEEDS[girl]);
    };
    PlayLoopSeControll(SeType::KDON_SE01);
    for (int32_t step = 0; step < 180; ++step) {
        walk();
        co_await NextFrame();
    }
    StopSeControll(SeType::KDON_SE01);
    for (int32_t step = 1; step <= 20; ++step) {
        FadeOthers(static_cast<float>(20 - step) / 20);
        co_await NextFrame();
    }
    co_await Steps(20);
    if (hitorime()) co_await BeginStory();
    co_await waitCutin();
    co_await Steps(10);
    ShowWatching(false);  // it would lie on her
    co_await Blink("この娘を覚えろ！");
    co_await Steps(40);
    for (int32_t step = 1; step <= 20; ++step) {
        FadeOthers(static_cast<float>(step) / 20);
        co_await NextFrame();
    }
    PlayLoopSeControll(SeType::KDON_SE01);  // until the hand comes
    for (int32_t step = 1; step <= 340; ++step) {
        walk();
        // The view runs ahead along the street to 0, where the slap will be. The first girl ends
        // at place 1870, drawn at x 2245; the others are farther right still, so none is in sight
        // when they are destroyed.
        if (step > 160) Scroll(FAR_AWAY * (1 - Eased(step - 160, 180)));
        co_await NextFrame();
    }
    for (size_t girl = 0; girl < SHOWN; ++girl) m_girls[girl]->gameObject().Destroy();
}

// Two offsets that don't know of each other: RaiseHand changes m_lowered, Swat changes m_reach. A
// swat can therefore start while the hand is still coming up.
void Kabedon::PlaceHand() { setObjectPos(*m_hand, {SLAP.x, REST + m_lowered - m_reach}); }

Routine Kabedon::RaiseHand() {
    m_reach = 0;
    // From here on Idle lets a touch swat and places the hand every frame, so m_reach is cleared
    // before.
    m_isWaiting = true;
    for (int32_t step = 40; step >= 0; --step) {
        const auto rest = static_cast<float>(step);
        // Starts 900 below its rest and slows down on the way: 225 are left at step 20, none at
        // step 0.
        m_lowered = rest * rest / 1600 * 900;
        PlaceHand();
        co_await NextFrame();
    }
    ShowAim(true);
}

// It sat below the palm, and is faster.
Routine Kabedon::Swat() {
    constexpr int32_t UP = 8, DOWN = 14, AWAY = 40;
    constexpr float WAY = 290;
    m_fly = &drawZoomImage(m_stage->game(), Picture("mosquito"), {.order = HAND - 1})->gameObject();
    PlayLoopSeControll(SeType::KDON_MOSQUITO, 0.35f);
    for (int32_t step = 1; step <= AWAY; ++step) {
        const auto time = static_cast<float>(step);
        // Up with growing speed, 72.5 at step 4 and 290 at step 8, then back down by step 22. Only
        // m_reach changes here; Idle moves the hand. The other steps are for the fly, which ends
        // at x 805, beyond the edge.
        m_reach = step <= UP ? WAY * time * time / (UP * UP) : WAY * (1 - Eased(step - UP, DOWN));
        if (step == UP) Sound(SeType::ZUJULI_NG_WALL, 0.35f);
        setObjectPos(*m_fly, {SLAP.x + 15 * time, REST - 60 - 12 * time + 40 * std::sin(time * 0.35f)});
        m_fly->transform().SetLocalScale({0.75f, 0.75f + 0.06f * std::sin(time * 2.2f), 1});
        co_await NextFrame();
    }
    StopSwatting();
}

void Kabedon::StopSwatting() {
    // Reached at the end of Swat and from TurnGame in the middle of it. Without a fly there is
    // nothing to stop, and the sound is left alone.
    if (!m_fly) return;
    m_swat.Stop();
    StopSeControll(SeType::KDON_MOSQUITO);
    Remove(m_fly);
}

Routine Kabedon::Odem() {
    co_await Remember();
    // The street must stand at 0 and the hand must exist before RaiseHand, which moves m_hand
    // without asking.
    OdemEnd();
    ShowWatching(true);
    co_await RaiseHand();
    co_await Steps(40);
    if (!hitorime()) co_return;
    co_await Blink("さっきの娘に\nギリギリで壁ドンしろ！");
    co_await Steps(40);
}

void Kabedon::OdemEnd() {
    // Sets the state in which the opening ends. TurnGame calls it again, so a turn starts from the
    // same picture even if Odem did not get this far; the hand is kept if it is there.
    Scroll(0);
    if (!m_hand)
        m_hand = &drawZoomImage(m_stage->game(), Picture("hand"), {.at = {SLAP.x, REST}, .order = HAND})
                      ->gameObject();
    ShowAim(true);
}

// ---------------------------------------------------------------------------------------------------------
// The play

void Kabedon::TurnGame() {
    OdemEnd();
    m_isWaiting = false;
    // Has to come before the first Run: LureMosquito uses the same looped sound, and stopping it
    // later would silence the new one.
    StopSwatting();
    ShowWatching(false);
    for (size_t girl = 0; girl < GIRLS; ++girl) {
        if (m_girls[girl]) m_girls[girl]->gameObject().Destroy();
        // These wear m_looks and are layered by their place in the queue; any girl left from the
        // opening is replaced. The nearer ones are also slightly larger: nearness 9 gives 1.05.
        m_girls[girl] = Girl::Create(m_stage->game(), m_looks[girl],
                                     GIRL + GIRL_ORDERS * static_cast<Order>(m_queue[girl].nearness));
        const float scale = 1 + static_cast<float>(m_queue[girl].nearness) / 180;
        m_girls[girl]->transform().SetLocalScale({scale, scale, 1});
    }
    m_step = 0;
    PlaceGirls();
    m_isComing = true;
    if (!IsPlaySeControll(SeType::KDON_SE01)) PlayLoopSeControll(SeType::KDON_SE01);
}

void Kabedon::Run() {
    if (!m_isComing) return;
    ++m_step;
    // She has passed the last place that counts. A touch from now on is no longer sent.
    const bool isTooLate = m_queue[MIKI].At(m_step) < GONE;
    if (MeasuresHere() && touch().hasDropped && !isTooLate) sndParam({static_cast<float>(m_step), 0, 0});
    if (!IsPlayed(isTooLate)) {
        // The clock is held on this step until the result arrives; the picture below goes on being
        // drawn.
        if (isTooLate) --m_step;  // waits for what his phone tells
    } else {
        const auto slap = static_cast<int32_t>(ghostat()[0]);
        // A negative value means no slap, and then the turn lasts until Miki is gone. Otherwise it
        // ends exactly on the step of the slap, so the girls stand as they did for the one who
        // played.
        if (slap < 0 ? isTooLate : m_step == slap) {
            m_isComing = false;
        } else if (slap >= 0 && m_step > slap) {
            // A slap at step 200 that arrives at step 260 sets the clock to 170, and the end comes
            // 30 steps later.
            m_step = std::max(slap - 30, 0);  // his play came late: once more, from shortly before it
        }
    }
    PlaceGirls();
    Flare();
    LureMosquito();
    // He is nervous.
    const float nervous = m_isComing ? std::sin(static_cast<float>(m_step) * 0.13f) : 0.0f;
    // On the last step nervous is 0, so the hand is straight and on its spot. Slam moves it from
    // there but doesn't touch its angle.
    setObjectPos(*m_hand, {SLAP.x, REST + 9 * nervous});
    m_hand->transform().SetLocalAngles({0, 0, 3 * nervous});
    if (m_isComing) return;
    // Score and outcome must both be set before the routine starts: Slam chooses its ending by
    // m_outcome, and BesideMiki and ShowHero look at m_score.
    m_score = Grade();
    m_outcome = Judge(m_queue, ToInt(ghostat()[0]));
    HidePlates(0.0f, false);
    SoundManager::instance().StopBgm(0.5f);
    PlayLoopSeControll(SeType::ZUZUCURE_WIND, 0.5f);  // nobody knows what to say
    Perform(m_outcome.slap == Slap::NONE ? NoSlap() : Slam());
}

// She whom nobody has stopped goes her way.
void Kabedon::Idle() {
    if (m_isWaiting) {
        // One swat at a time; a touch during the flight is ignored.
        if (m_turn.isOwn && isTouchDown() && !m_swat.IsRunning()) m_swat = StartRoutine(Swat());
        PlaceHand();
    }
    if (!m_walksOn) return;
    ++m_step;
    // With m_followed at 1 the street moves exactly as she does, and she stays at x 375. At 0 the
    // street stands still. NoSlap raises it in between, so the view catches up with her without a
    // jump.
    Scroll(static_cast<float>(m_queue[MIKI].At(m_step)) / 100.0f * m_followed);
    PlaceGirls();
}

Score Kabedon::createScore() { return ScoreOf(m_queue, ToInt(ghostat()[0])); }

Kabedon::Values Kabedon::ValuesFor(GameResusltType grade) const {
    // Works backwards: given where Miki should be, in hundredths, it finds the step for it. 12000
    // is place 120, drawn at x 495 with the street at 0.
    const auto before = [this](int32_t place) {
        return Values{static_cast<float>(StepAt(m_queue[MIKI], place)), 0, 0};
    };
    switch (grade) {
        // Picked in whole places from 160 to 600, hence the factor of 100.
        case GameResusltType::NONE: return before(picNPCData(160, 600) * 100);
        case GameResusltType::CRAZY: return before(BEAT);
        case GameResusltType::NICE: return before(12000);
        case GameResusltType::CHICKEN: return before(26000);
        case GameResusltType::OVER: return before(-3000);
        default: return {-1, 0, 0};
    }
}

Kabedon::Values Kabedon::Kept(Values received) const {
    if (received[0] < 0) return {-1, 0, 0};
    // The slap has to lie on a step that Run can meet. Run adds 1 before it compares, so a 0 would
    // be missed and set the clock back to 0 for ever; it becomes 1. The upper end is the step
    // before she is gone. Fractions are dropped, 57.8 to 57, as Run compares whole steps.
    const auto last = static_cast<float>(StepAt(m_queue[MIKI], GONE) - 1);
    return {std::floor(std::clamp(received[0], 1.0f, last)), 0, 0};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void Kabedon::Boom(std::string_view word) {
    // Only one word stands at a time. An older one may still be popping up, but its PopUp holds a
    // Ref and ends when the object is gone.
    if (m_word) m_word->Destroy();
    m_word = makeGameObject(m_stage->ui(), "word", Vec3(OVER_PANEL));
    m_word->transform().SetLocalAngles({0, 0, 8});
    drawZoomImage(*m_word, Picture(word), {.order = WORD});
    StartRoutine(PopUp(m_word));
}

Routine Kabedon::PopUp(Ref<GameObject> word) {
    for (int32_t step = 0; step <= 20 && word; ++step) {
        const float part = static_cast<float>(step) / 20;
        // From 0.4 it passes its full size, 1.12 at the halfway step, and settles at exactly 1.
        const float scale = std::min(1.0f, 0.4f + 2 * part) + 0.12f * std::sin(part * PI);
        word->transform().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
}

// A caption of the comic, from top to bottom.
GameObject* Kabedon::Narrate(std::string_view words, Vec2 at, float length) {
    GameObject* caption = makeGameObject(m_stage->ui(), "caption", Vec3(at));
    drawZoomMono(*caption, {.size = {84, length}, .color = Color::Rgb(0x2B1740), .order = PANEL});
    drawZoomMono(*caption, {.size = {72, length - 12}, .color = Color::Rgb(0xFFF7E8), .order = PANEL + 1});
    // The box lies on its side and is then turned by -90 degrees, so its width runs down the
    // caption: length 560 gives a line of 530. The caller destroys the caption.
    mountText(*caption, words,
              {.size = 40, .box = {length - 30, 72}, .outline = 0, .order = PANEL + 2, .vertical = true})
        ->transform()
        .SetLocalAngles({0, 0, -90});
    return caption;
}

void Kabedon::Panel(std::string_view words) {
    m_panel = makeGameObject(m_stage->ui(), "panel", {140, 560});
    drawZoomImage(*m_panel, Picture("panel"), {.order = PANEL});
    mountText(*m_panel, words, {.size = 50, .box = {150, 340}, .spacing = 0, .order = PANEL + 1});
    StartRoutine(PopUp(m_panel));
}

void Kabedon::ThrowDebris(Vec2 from) {
    constexpr int32_t PIECES = 8, STEPS = 41;
    constexpr float GRAVITY = 0.2f, FROM_HAND = 14;  // steps of the way
    Random& random = Chance();
    for (int32_t i = 0; i < PIECES; ++i) {
        // Each piece has its own eighth of the circle, blurred by up to 60 degrees so that the
        // ring looks uneven. They start 14 steps along their way, 42 to 84 from the blow, and so
        // come out from behind the hand.
        const float angle = static_cast<float>(45 * i + random.Int(0, 60)) * PI / 180;
        const Vec2 speed = Vec2{std::cos(angle), std::sin(angle)} * random.Float(3, 6);
        const float size = random.Float(0.5f, 1.1f);
        makeAct<Piece>(m_stage->game(), "debris")
            ->Init(Picture("debris"),
                   {.at = Vec3(from + speed * FROM_HAND), .scale = {size, size}, .order = DEBRIS},
                   {speed, GRAVITY, random.Float(-15, 15)}, STEPS);
    }
}

Routine Kabedon::RaiseDust(Vec2 from) {
    constexpr size_t PUFFS = 6;
    constexpr int32_t STEPS = 36;
    std::array<Ref<SpriteRenderer>, PUFFS> puffs;
    for (Ref<SpriteRenderer>& puff : puffs)
        puff = drawZoomImage(m_stage->game(), Picture("smoke"), {.order = DUST});
    PuffLife life;
    life.Begin(0.5f);
    for (float rest = 1; !life.IsOver(); rest -= 1.0f / STEPS) {
        life.Step(2 * rest / STEPS, 1.0f / STEPS);
        for (size_t i = 0; i < PUFFS; ++i) {
            // The puffs can be destroyed while this routine runs; then there is nothing left to
            // move or to remove.
            if (!puffs[i]) co_return;
            const float angle = (60.0f * static_cast<float>(i) + 15) * PI / 180;
            setObjectPos(puffs[i]->gameObject(),
                         Vec3(from + Vec2{std::cos(angle), std::sin(angle)} * (230 - 170 * rest * rest)));
            puffs[i]->transform().SetLocalScale({life.Size(), life.Size(), 1});
        }
        co_await NextFrame();
    }
    for (Ref<SpriteRenderer>& puff : puffs) puff->gameObject().Destroy();
}

Routine Kabedon::Slam() {
    const float miki = m_girls[MIKI]->X();
    const bool isHit = m_outcome.slap == Slap::HITS_MIKI;
    const float goal = isHit ? miki : SLAP.x;
    // The view takes in the hand and the girl who matters. With Miki at x 395 it centres on 300;
    // for another girl it uses where the wind will send her, and if nobody is near it stays close
    // to the hand.
    float center = (goal + miki) / 2;
    if (m_outcome.slap == Slap::WRONG_GIRL) center = (goal + PUSHED) / 2;
    if (m_outcome.slap == Slap::NOBODY) center = goal + 60;
    Sound(SeType::ACTION);
    // The mosquito that sat on the aim goes with it. Mosquito makes a new one under the palm.
    m_aim->Destroy();
    GameObject& ui = m_stage->ui();
    Ref<ConcentrationLineObject> lines =
        ConcentrationLineObject::CreateObject(&ui, ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    lines->SetLayer(ui.Layer());
    setObjectPos(lines->gameObject(), {Stage::WIDTH / 2, Stage::HEIGHT / 2});
    lines->gameObject().SetActive(true);
    lines->SetSimulationSpeed(10.0f);
    for (int32_t step = 1; step <= SLAM_STEPS; ++step) {
        const float part = static_cast<float>(step) / SLAM_STEPS;
        // Sideways evenly, upwards faster and faster: halfway the hand has done only 85 of the 340
        // to the wall.
        setObjectPos(*m_hand, {SLAP.x + (goal - SLAP.x) * part, REST + (SLAP.y - REST) * part * part});
        ZoomIn(part, center);
        co_await NextFrame();
    }
    // The steps have run since the opening, and a slap in the first 90 steps also finds the
    // mosquito still humming.
    for (SeType sound : {SeType::KDON_SE01, SeType::KDON_MOSQUITO}) StopSeControll(sound);
    DeviceVibration();
    const bool isWrong = m_outcome.slap == Slap::WRONG_GIRL;
    PlayClimax(isHit     ? SeType::ACHIRA_FAILED
               : isWrong ? SeType::DEATHP_KICK
                         : SeType::ZUJULI_NG_EARTH,
               SeType::CLIMAX_SLAM);
    Sound(SeType::ZUJULI_NG_WALL, isWrong ? 0.5f : 1.0f);
    if (isWrong) Sound(SeType::ZUJULI_NG_EARTH);
    m_crack = &drawZoomImage(m_stage->game(), Picture("crack"), {.at = {goal, SLAP.y}, .order = CRACK})
                   ->gameObject();
    StartRoutine(RaiseDust({goal, SLAP.y}));
    ThrowDebris({goal, SLAP.y});
    if (isHit)
        Boom("word_crack");
    else
        Boom("word_don");
    // Boom above must come before Impact, which destroys m_word at its end.
    m_girls[isWrong ? m_outcome.girl : MIKI]->Feel(isHit ? "over" : "odo");
    co_await Impact(center);
    lines->gameObject().Destroy();
    switch (m_outcome.slap) {
        case Slap::BESIDE_MIKI: co_await BesideMiki(); break;
        case Slap::HITS_MIKI: co_await HitsMiki(); break;
        case Slap::WRONG_GIRL: co_await WrongGirl(); break;
        default: co_await Nobody(); break;
    }
    StopAllSeControll();
    closeGame();
}

Routine Kabedon::Impact(float x) {
    const size_t kept = m_outcome.girl;
    for (int32_t step = 1; step <= 20; ++step) {
        const auto rest = static_cast<float>(20 - step);
        // Shakes around the spot where ZoomIn left the camera. The swing shrinks to 0 on step 20,
        // so it comes to rest there without a jump.
        m_stage->setCamera({x - CENTER, -140 + std::sin(static_cast<float>(step) * PI / 3) * rest * 3});
        FadeOthers(rest / 20, kept);
        // Whoever forbids it falls off the wall.
        const auto fallen = static_cast<float>(step);
        setObjectPos(*m_sign, {SIGN.x, SIGN.y + 2 * fallen * fallen});
        m_sign->transform().SetLocalAngles({0, 0, 2.5f * fallen});
        if (kept != MIKI) {
            const float now = m_girls[kept]->X();
            // Each step takes her 30 percent of the way that is left: from 200 to 260, then 302.
            // If she is already beyond 400 she isn't moved. The street is at 0, so her screen
            // position also serves as her way.
            const float next = now + std::max(PUSHED - now, 0.0f) * 0.3f;
            m_girls[kept]->Place(next, next);
        }
        co_await NextFrame();
    }
    Remove(m_sign);  // below the picture
    co_await Steps(40);
    m_word->Destroy();
}

// Back to the whole street, and along it to Miki, however far she still is.
Routine Kabedon::FindMiki() {
    constexpr int32_t STEPS = 40;
    // All positions are read before the loop, because Place overwrites X. With the street at 0, X
    // less CENTER is Miki's place.
    const float center = m_center, miki = m_girls[MIKI]->X() - CENTER;
    const float slap = objectPos(*m_hand).x;
    Ref<Girl> other = m_outcome.girl == MIKI ? Ref<Girl>() : m_girls[m_outcome.girl];
    const float place = other ? other->X() : 0.0f;
    for (int32_t step = 1; step <= STEPS; ++step) {
        const float part = Eased(step, STEPS);
        ZoomIn(1 - part, center);
        // Before everything that reads m_street. At the end it equals her place, so a Miki first
        // drawn at x 975 is passed along 600 of street and stands at 375.
        Scroll(miki * part);
        ShowGirl(MIKI, miki);
        if (other) other->Place(place - m_street, place);
        setObjectPos(*m_crack, {slap - m_street, SLAP.y});
        // The hand slides off half as fast again as the wall and fades, being nearer to the eye
        // than the crack.
        setObjectPos(*m_hand, {slap - m_street * 1.5f, SLAP.y});
        sprendAlpha(*m_hand, 1 - part);
        co_await NextFrame();
    }
    // Not awaited: the ending goes on while she skips out of the picture.
    if (other) StartRoutine(SkipOff(other));
}

Routine Kabedon::SkipOff(Ref<Girl> girl) {
    constexpr float SPEED = 7, AWAY = -300;
    makeModel(girl->gameObject(), "Legacy/effect_heart_1_2", {.at = {0, -330}, .order = 19});
    // Her way grows by 9 while she moves 7, so her legs go quicker than her pace. The Ref is
    // tested each time, as she may be destroyed on the way.
    for (float x = girl->X(), way = 0; girl && x > AWAY; x -= SPEED, way += 9) {
        girl->Place(x, way);
        const Vec3 at = objectPos(girl->gameObject());
        // Place has just set her height, so the hop is added to it afterwards; the other way round
        // it would be lost.
        setObjectPos(girl->gameObject(), {at.x, at.y - 70 * std::abs(std::sin(way / 60))});
        co_await NextFrame();
    }
    if (girl) girl->gameObject().Destroy();
}

// His own face fills a panel of the comic.
Routine Kabedon::ShowHero() {
    m_hero = makeGameObject(m_panelUI->gameObject(), "hero");
    setObjectPos(*m_hero, {0, 0});
    CommonSprite* card = CommonSprite::Create(*m_hero, "AtlasKabedon", "card", {0, 0});
    card->SetDepth(HERO);
    auto* face = Util::CreateObject<TextureWidget>(m_hero.get(), "Avatar");
    face->SetSize(320, 320);
    face->transform().SetLocalPosition({0, 40, 0});
    face->SetTexture(PlayerHead());
    face->SetDepth(HERO + 1);
    CommonSprite* front = CommonSprite::Create(*m_hero, "AtlasKabedon", "card_front", {0, -130});
    front->SetDepth(HERO + 2);
    Sound(m_score.inEva == Eva::CRAZY ? SeType::GIRI2_KIRAN : SeType::KDON_SE05);
    for (int32_t step = 1; step <= 90; ++step) {
        // In from the right by step 16, still until step 76, out to the left by step 90. Eased
        // returns 0 for the negative steps before that, so the second movement needs no test of
        // its own.
        const float in = 1 - Eased(step, 16), out = Eased(step - 76, 14);
        m_hero->transform().SetLocalPosition({900 * in - 900 * out, 0, 0});
        const float scale = 1.15f + 0.002f * static_cast<float>(step);
        m_hero->transform().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
    m_hero->Destroy();
}

// From under his palm and once round her nose, again and again, until the bear has judged.
Routine Kabedon::Mosquito() {
    constexpr int32_t CRAWLS = 60, FLIES = 30, ROUND = 70, JUDGED = 44;
    const Vec2 palm{SLAP.x + 20, SLAP.y + 60}, edge{SLAP.x + 105, SLAP.y + 30};
    const Vec2 nose{m_girls[MIKI]->X(), 490};
    Ref<GameObject> fly =
        &drawZoomImage(m_stage->game(), Picture("mosquito"), {.order = HAND - 1})->gameObject();
    PlayLoopSeControll(SeType::KDON_MOSQUITO, 0.35f);
    Vec2 at = palm;
    int32_t heard = 0;
    for (int32_t n = 0; fly && heard < JUDGED; ++n) {
        const auto time = static_cast<float>(n);
        // Counted so that the angle is half a turn when the flight ends at n = 90: it joins the
        // circle on the left of her nose, and a round takes 70 steps. Until then the aim point is
        // already moving, so there is no kink.
        const float angle = PI + static_cast<float>(n - CRAWLS - FLIES) * 2 * PI / ROUND;
        const Vec2 orbit = nose + Vec2{120 * std::cos(angle), 70 * std::sin(angle)};
        at = n < CRAWLS ? Lerp(palm, edge, Eased(n, CRAWLS)) : Lerp(edge, orbit, Eased(n - CRAWLS, FLIES));
        setObjectPos(*fly, Vec3(at + Vec2{0, 5 * std::sin(time * 0.7f)}));
        // On the circle it moves right while the sine is negative, which is the upper half. The
        // sprite is mirrored for that.
        const bool goesRight = n < CRAWLS + FLIES || std::sin(angle) < 0;
        fly->transform().SetLocalScale(
            {goesRight ? -0.75f : 0.75f, 0.75f + 0.06f * std::sin(time * 2.2f), 1});
        // Starts when the bear's balloon opens and then counts on even if that is closed early.
        // Until a balloon opens the circling has no end, so whoever starts this must let the bear
        // speak.
        if (heard > 0 || m_fuki.IsOpen(0)) ++heard;
        co_await NextFrame();
    }
    if (!fly) co_return;
    StopSeControll(SeType::KDON_MOSQUITO);
    Sound(SeType::FLYMOON_PIKU);
    for (int32_t n = 0; fly && n < 70; ++n) {
        const auto time = static_cast<float>(n);
        // It jerks up by 18, is back at its height after 12 steps and then drops out of the
        // picture, on its back from step 15.
        setObjectPos(*fly, {at.x, at.y - 6 * time + 0.5f * time * time});
        fly->transform().SetLocalAngles({0, 0, std::min(time * 12, 180.0f)});
        co_await NextFrame();
    }
    Remove(fly);
}

Routine Kabedon::BesideMiki() {
    const bool isCrazy = m_score.inEva == Eva::CRAZY;
    co_await ShowHero();
    if (isCrazy) {
        m_girls[MIKI]->Feel("love");
        Sound(SeType::KDON_SE02);
        PlayLoopSeControll(SeType::KDON_SE03);
        makeModel(m_stage->game(), "Legacy/effect_heart_1_2",
                  {.at = {m_girls[MIKI]->X(), 400}, .scale = {1.5f, 1.5f}, .order = GIRL - 1});
        Boom("word_love");
    } else {
        // Runs beside the panels below; the balloon in LastPanel is what ends its circling.
        StartRoutine(Mosquito());
    }
    co_await Steps(90);
    Panel(isCrazy ? "好\nき\n！" : "蚊\nが\nい\nた\n？");
    co_await Steps(30);
    if (isCrazy)
        co_await LastPanel(Blurb(0), {"ほら見ろ\nイチコロだぁー！", 40, 120, Mood::CHEERS});
    else
        co_await LastPanel(Blurb(1), {"蚊は無理があるな。\nうん。", 36, 120, Mood::TALKS});
}

Routine Kabedon::HitsMiki() {
    // Set while the hand still covers her face, so that it comes to light as the hand fades.
    m_girls[MIKI]->SetPrint();
    for (int32_t step = 20; step >= 0; --step) {
        sprendAlpha(*m_hand, static_cast<float>(step) / 20);
        co_await NextFrame();
    }
    co_await Steps(30);
    PlayLoopSeControll(SeType::JONES_FALLROCK, 0.5f);
    Boom("word_rumble");
    co_await Steps(40);
    co_await LastPanel(Blurb(2),
                       {"いやこれ\nバトル漫画じゃ\nねーから！！", 42, 90, Mood::SCOLDS, SeType::SETTAI_NG});
}

Routine Kabedon::Nobody() {
    co_await FindMiki();
    Panel("何\nし\nて\nん\nの\n？");
    co_await Steps(40);
    co_await LastPanel(Blurb(3), {"それじゃあタダの\n壁パンだよ！", 42, 120, Mood::TALKS});
}

Routine Kabedon::WrongGirl() {
    Sound(SeType::KDON_MAZI);
    Boom("word_really");
    m_girls[m_outcome.girl]->Feel("love");
    m_hint = makeGameObject(m_stage->ui(), "label", {CENTER, 1000});
    mountText(*m_hint, "ドンした娘",
              {.size = 60, .box = {512, 80}, .color = Color::Rgb(0xFF4040), .outline = 5, .order = WORD});
    co_await Steps(100);
    // The word and the label belong to the close view and have to go before FindMiki draws back.
    m_word->Destroy();
    m_hint->Destroy();
    m_girls[MIKI]->Feel("odo");
    co_await FindMiki();
    Panel("誰\nで\nも\nい\nい\nの\n？");
    co_await Steps(40);
    co_await LastPanel(
        Blurb(4), {"ナンパの為に奥義を\n授けたんじゃねーぞ！", 36, 120, Mood::SCOLDS, SeType::SETTAI_NG});
}

// She walks on, and the series ends.
Routine Kabedon::NoSlap() {
    StopSeControll(SeType::KDON_SE01);
    m_aim->Destroy();
    // Before m_walksOn, so that Idle begins with the street at 0. It reaches 1 at step 40, and
    // Idle keeps her walking during the last panel. The hand sinks by 900 in the meantime.
    m_followed = 0;
    m_walksOn = true;
    for (int32_t step = 1; step <= 60; ++step) {
        m_followed = Eased(step, 40);
        const auto way = static_cast<float>(step);
        setObjectPos(*m_hand, {SLAP.x, REST + way * way / 4});
        if (step > 40) FadeOthers(static_cast<float>(60 - step) / 20);
        co_await NextFrame();
    }
    co_await LastPanel(Blurb(5), {"えええ！？\n連載終了！？^NPってこれ漫画\nだったの？", 42, 90,
                                  Mood::SHOCKED, SeType::KDON_SE06});
    // This ending doesn't pass through Slam, so it silences the loops and closes the game itself.
    StopAllSeControll();
    closeGame();
}

Routine Kabedon::LastPanel(std::string blurb, Comment comment) {
    constexpr float TILT = 8, WIDTH = 1200;
    Sound(SeType::KDON_SE04);
    m_blurb = makeGameObject(m_stage->ui(), "blurb", {CENTER, 790});
    if (blurb.starts_with('\n')) blurb.erase(0, 1);  // two lines stand in the middle, too
    const auto lines = 1 + static_cast<int32_t>(std::ranges::count(blurb, '\n'));
    // Two lines give a strip 156 high, three give 214 with smaller letters.
    const float height = 40 + 58 * static_cast<float>(lines);
    // On a strip of its own: one reads it at arm's length.
    drawZoomMono(*m_blurb, {.size = {WIDTH, height + 16}, .color = Color::Rgb(0xFFF7E8), .order = BLURB});
    drawZoomMono(*m_blurb, {.size = {WIDTH, height}, .color = Color::Rgb(0x170A2E), .order = BLURB + 1});
    mountText(*m_blurb, blurb,
              {.size = lines > 2 ? 44 : 48,
               .box = {730, 320},
               .color = Color::Rgb(0xF635EB),
               .outline = 3,
               .order = BLURB + 2});
    for (int32_t step = 1; step <= 120; ++step) {
        const float rest = 1 - Eased(step, 30);
        // Spins in with three full turns while growing from 0.3, and rests at a tilt of 8 degrees
        // from step 30. The other 90 steps are for reading.
        m_blurb->transform().SetLocalAngles({0, 0, TILT - 1080 * rest});
        m_blurb->transform().SetLocalScale({1 - 0.7f * rest, 1 - 0.7f * rest, 1});
        co_await NextFrame();
    }
    co_await BearSays(std::move(comment));
    m_blurb->Destroy();
}

Routine Kabedon::BearSays(Comment comment) {
    m_bear = BearStrip::cutinZovuve(
        m_stage->ui(), {.figure = "jk_zovuve", .at = {575, 92}, .scale = {0.8f, 0.8f}, .isCut = true});
    co_await Steps(20);
    if (comment.sound != SeType::NONE) Sound(comment.sound);
    if (GameObject* bear = m_bear->Bear())
        bear->GetComponent<Animator>()->SetInteger("act", static_cast<int32_t>(comment.mood));
    const bool isLoud = comment.mood == Mood::SHOCKED || comment.mood == Mood::SCOLDS;
    m_fuki.migAllFuki(m_stage->ui(), comment.words,
                      {.at = {205, 1267},
                       .frame = isLoud ? BalloonFrame::TOGE : BalloonFrame::MARU,
                       .steps = comment.steps,
                       .scale = 1.1f,
                       .size = comment.size,
                       .isTyped = true,
                       .voice = BalloonVoice::BEAR});
    // Waits for the balloon to be closed, however long that takes. The steps after Close let the
    // bear leave before the caller goes on.
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
    co_await Steps(21);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> Kabedon::Finger() {
    auto* game = GetSceneController<Kabedon>();
    if (!game || !game->MeasuresHere() || !game->m_isComing) return {};
    // Holds off until Miki is nearer than place 30, shortly before the beat at 20. Where the
    // finger lands doesn't matter, as Run only asks whether a touch has dropped.
    if (game->m_queue[MIKI].At(game->m_step) >= 3000) return {};
    return Vec2{375, 667};
}

}  // namespace game::kabedon

namespace game {
// A const at namespace level would be visible in this file alone; extern lets others refer to it.
// With constinit it is ready before any code runs, whatever the order of start-up.
extern constinit const MiniGame KabedonGame{.scene = {"Kabedon", MakeMiniGame<kabedon::Kabedon>},
                                            .finger = &kabedon::Kabedon::Finger};
}  // namespace game
