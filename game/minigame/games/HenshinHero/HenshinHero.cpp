/*
 * Runs a game in which the player flicks a hero up a tower at a monster's throat. The phase steers
 * Run: in PULL it follows the finger, in FLY it moves the hero, and in SCENE it leaves the stage
 * to the routines. A flick is sent as height and speed; LetGo starts the flight from those values
 * and FlyOn ends it. Then Advise, after a practice, or Ending plays on to closeGame. Preview,
 * flight and score use the same Flight sums, so they agree. Without a flick LetGo goes to TimeIsUp
 * instead.
 */
#include "game/minigame/games/HenshinHero/HenshinHero.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/minigame/games/HenshinHero/Trophy.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Stage.h"
#include "game/ui/CommonLabel.h"

namespace game::henshinhero {
namespace {

constexpr int32_t BOMB_SECONDS = 9;
constexpr Vec2 BOMB_AT{375, 534};
constexpr Vec3 ARROW{175, 850, 0};
// The hand that shows the flick: its tip goes down on him and on in the same go, as fast as it should.
constexpr Vec2 HINTED{283, 860}, FINGERTIP{-44, -152}, LIFTED_BY{34, 30};
constexpr float HINTED_FLICK = 32, TRAIL = 240;  // in a step; and its picture's length
// The hand comes down until step 30 and flicks until step 36, which is 6 * 32 = 192 on the screen;
// the rest of the 75 steps is for lifting it and a pause.
constexpr int32_t HINT_LOOP = 75, TOUCHES = 30, FLICKED = TOUCHES + 6, HINT_COMES = 15;  // steps
constexpr Pull::Pace PACE{.thinking = 120, .following = 10};
constexpr float FLICK = 5.0f, GRAB = 80.0f, EDGE = 60.0f;
// 38.4 / 20 = 1.92: a finger that had the best speed and then rests has lost it after 20 steps.
constexpr float FORGOTTEN = BEST_FLICK / 20;  // of the finger's speed in a step
constexpr int32_t RINGS = 4;                  // steps that the right one must last
constexpr Vec2 SKY{450, -300}, MOUTH{375, 560};
// Eaten counts to this only while its balloon is open, and that is given 90 steps. With a later
// step here he might not be spat out.
constexpr int32_t SPITS = 80;      // steps after the first bite
constexpr int32_t SILENT = 9;      // steps before the blow
constexpr float BEHIND = 1300.0f;  // where he is out of sight
constexpr City::Fire FIRES[] = {{{95, 1140}, 1.0f}, {{575, 1160}, 0.9f}, {{425, 1240}, 1.2f}};  // the story's
constexpr int32_t SLOWEST_DRAWN = 82, FASTEST_DRAWN = 164;

// An explosion, or the star of a hit: it bursts and fades.
class Burst : public Actor {
public:
    void Init(std::string_view picture, Vec2 at, float scale, Order order, int32_t steps = 40) {
        m_scale = scale;
        m_steps = steps;
        m_picture = drawZoomImage(gameObject(), Picture(picture), {.order = order});
        setObjectPos(gameObject(), Vec3(at));
        // Run once at once, so that the first picture has its small size already and not the full
        // one.
        Run();
    }
    void Run() override {
        if (++m_step > m_steps) return End();
        const float part = static_cast<float>(m_step) / static_cast<float>(m_steps);
        // Grows from 0.3 to 1.1 of its scale, most of it at the start.
        const float scale = m_scale * (1.1f - 0.8f * std::pow(1.0f - part, 4.0f));
        transform().SetLocalScale({scale, scale, 1.0f});
        // Opaque for the first 60 percent of its steps, then it fades to nothing: of 40 steps the
        // last 16 are the fading.
        m_picture->SetColor({1, 1, 1, std::min(1.0f, 2.5f * (1.0f - part))});
    }

private:
    Ref<SpriteRenderer> m_picture;
    float m_scale = 1.0f;
    int32_t m_step = 0, m_steps = 40;
};

// The player comes down head first, and stays stuck in the street.
class HeadFirst : public Actor {
public:
    void Init(std::shared_ptr<const Texture> face, Vec2 from) {
        m_from = from;
        GameObject* hero = DrawHero(gameObject(), std::move(face), 44);
        // He is put 300 above the object's own place and turned upside down. So the object's place
        // is where he sticks in the street, and squashing and swinging turn about it.
        setObjectPos(*hero, {0, -HEIGHT});
        hero->transform().SetLocalAngles({0, 0, 180});
        drawZoomImage(gameObject(), Picture("plaster"),
                      {.at = {44, -24}, .scale = {0.7f, 0.7f}, .angles = {0, 0, 130}, .order = 48});
        Sound(SeType::DIVING_SLIP);
        Run();
    }
    void Run() override {
        // Negative while he falls. He reaches the street with the 16th call, and the thud comes
        // with the 17th, where this is 0.
        const int32_t since = m_step++ - FALLS;
        const float part = std::min(static_cast<float>(m_step) / FALLS, 1.0f);
        setObjectPos(gameObject(), Vec3(Lerp(m_from, {450, 1280}, part)));
        if (since == 0) Sound(SeType::V3_HEAD_DOWN);
        const float flat = since < 0 ? 0.0f : 0.2f * Swinging(since, 20, 0.5f), scale = 0.3f + 0.9f * part;
        const float kicks = 6 + 12 * Swinging(since, 20, 0.0f);
        // The sine is held at 0 until he has landed, so he falls straight and kicks only
        // afterwards. Nothing here calls End, as he is to stay.
        transform().SetLocalAngles({0, 0, kicks * std::sin(static_cast<float>(std::max(since, 0)) * 0.35f)});
        transform().SetLocalScale({scale * (1 + flat), scale * (1 - flat), 1});
    }

private:
    static constexpr int32_t FALLS = 16;  // steps
    static constexpr float HEIGHT = 300.0f;
    Vec2 m_from;
    int32_t m_step = 0;
};

// What somebody in the streets cries: a column of letters that rises and stands.
class Cry : public Actor {
public:
    void Init(std::string_view words, Vec2 at, int32_t steps) {
        const bool isLong = words.size() >= 18;  // six letters
        const float height = isLong ? 640.0f : 300.0f, gap = isLong ? 64.0f : 54.0f;
        m_at = at;
        m_steps = steps;
        CommonLabel* text = mountText(gameObject(), words,
                                      {.size = 68,
                                       .box = {height, 90},
                                       .color = {1, 1, 1},
                                       .outlineColor = Color::Rgb(0xD11FB8),
                                       .outline = 6.0f,
                                       .order = 31,
                                       .vertical = true});
        // A label set vertically, in a box that lies on its side: the turn stands it up, which is
        // why the height is given as the box's width.
        text->transform().SetLocalAngles({0, 0, -90});
        for (const float side : {-1.0f, 1.0f})
            drawZoomMono(
                gameObject(),
                {.at = {side * gap, 0}, .size = {7, height}, .angles = {0, 0, side * -4}, .order = 30});
        setObjectPos(gameObject(), Vec3(m_at));
    }
    void Run() override {
        if (--m_steps < 0) return End();
        m_at.y -= 10.0f * m_speed;
        // From 12 a step down to a stop after 60 steps, having risen by 366. What is left of its
        // steps it stands still.
        m_speed = std::max(m_speed - 0.02f, 0.0f);
        setObjectPos(gameObject(), Vec3(m_at));
    }

private:
    Vec2 m_at;
    float m_speed = 1.2f;
    int32_t m_steps = 0;
};

// Points at the monster's throat, blinking.
class WeakSpot : public Actor {
public:
    void Run() override {
        constexpr int32_t PERIOD = 50;
        // Zero or less during the delay, when there is no sign yet; the return below keeps m_sign
        // from being used before it is made.
        const int32_t step = ++m_step - DELAY;
        if (step == 1)
            m_sign =
                drawZoomImage(gameObject(), Picture("weak_spot"), {.at = {205, WEAK_SPOT + 40}, .order = 5});
        if (step < 1) return;
        // Seen for 30 steps out of 50. At the last step, 130, it is in the dark part, so it goes
        // without a visible jump.
        m_sign->gameObject().SetActive(step % PERIOD < 30);
        if (step % PERIOD == 5) Sound(SeType::MINUT_WATCH);
        if (step >= STEPS) End();
    }

private:
    static constexpr int32_t DELAY = 20, STEPS = 130;
    Ref<SpriteRenderer> m_sign;
    int32_t m_step = 0;
};

// The player as a hero, before he changes.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasHenshinHero",
    .at = {20, 109},
    .width = 700,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 40}, .scale = 270 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, 40}}},
    .bubble = {.words = "そこまでだ！\n怪獣！！",
               .at = {-190, 130},
               .size = {429, 286},
               .sound = SeType::ACHIRA_KASHIKOMARI}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasHenshinHero",
                               .pictures = {"op_hero_01", "op_hero_02"},
                               .text = "フリックでヒーローを\nジャンプさせて\n弱点の首を狙え！",
                               .operation = ConstantsType::GameOperationType::FLICK,
                               .fingerPos = {20, -100},
                               .fingerAngle = -10,
                               .fingerHaste = {0.26f, 0.39f, 8.0f},  // it doesn't rest on him
                               .changes = {{0.0f, 0, 0.0f}, {0.5f, 1, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void HenshinHero::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::METER_F1, true);
    CreateViewers(CUTIN, MONITOR);
}

std::vector<HenshinHero::FirstData> HenshinHero::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        player.dataMinig = 100;
        // A drawn 0 gives (-5.5 + 15) * 10 = 95, a drawn 50 gives 82.5, cut to 82, which is also
        // SLOWEST_DRAWN.
        player.productionSubstitute =
            static_cast<int32_t>((static_cast<float>(-random.Int(0, 51) - 220) / 40.0f + 15.0f) * 10.0f);
        player.substitute = player.productionSubstitute + random.Int(0, 70);
    }
    return data;
}

void HenshinHero::Build() {
    // Keeps Run from touching a hero who isn't there yet; TurnGame opens the play.
    m_phase = Phase::SCENE;
    m_plates.practice->showPosOffset = {0, -165, 0};  // the bomb hangs where it would be
    m_flight = {};
    // The old hint is only forgotten here, not destroyed, so that ShowHint doesn't reach for an
    // object of an earlier build.
    m_hint = nullptr;
    // Who comes back after a lost connection gets no story and so no scrolling in Odem; his view
    // has to be the near one from the start.
    m_city.Build(*m_stage, isSelfReconnected ? City::NEAR : City::FAR);
}

// ---------------------------------------------------------------------------------------------------------
// The opening

void HenshinHero::Shout(std::string_view words, Vec2 at, int32_t steps) {
    makeAct<Cry>(m_stage->ui(), "cry")->Init(words, at, steps);
}

// Everybody is shown where to hit before his own turn.
Routine HenshinHero::Odem() {
    const bool hasStory = !isSelfReconnected;
    if (hasStory) co_await Story();
    m_city.Face("see");
    co_await waitCutin();
    if (hasStory) {
        makeAct<WeakSpot>(m_stage->ui(), "weak spot");
        for (int32_t step = 0; step < 120; ++step) {
            if (step == 10) ShowWatching(false);  // it would lie on the weak spot
            // 50 steps of scrolling. The share runs from 1/50 to 50/50, so it ends exactly on
            // NEAR, where the play expects the tower.
            if (step >= 40 && step < 90)
                m_city.Scroll(Lerp(City::FAR, City::NEAR, static_cast<float>(step - 39) / 50));
            co_await NextFrame();
        }
    }
    co_await HeroComes();
    if (hasStory) ShowWatching(true);
}

void HenshinHero::OdemEnd() {
    // Sets up at once what the story leaves behind: the face, the near view and the three fires.
    m_city.Face("see");
    m_city.Scroll(City::NEAR);
    for (const City::Fire& fire : FIRES) m_city.Burn(fire);
}

Routine HenshinHero::Story() {
    const auto explode = [this](Vec2 at, float scale) {
        makeAct<Burst>(m_stage->game(), "boom")->Init("boom", at, scale, 25);
        Sound(SeType::V3_SE01);
    };
    // Hop has no end of its own, so the handle is needed to stop it. The story lasts 240 steps,
    // six hops of 40.
    RoutineHandle trampling = StartRoutine(Hop(14, 40));
    co_await Steps(10);
    explode({95, 1047}, 0.7f);
    co_await Steps(10);
    m_city.Burn(FIRES[0]);
    co_await Steps(60);
    explode({575, 1067}, 0.8f);
    co_await Steps(5);
    Shout("ぎゃあ", {175, 1217}, 100);
    Sound(SeType::ZUZUTO_SE10);
    co_await Steps(5);
    m_city.Burn(FIRES[1]);
    co_await Steps(10);
    m_city.Burn(FIRES[2]);
    co_await Steps(20);
    explode({300, 1100}, 0.6f);
    co_await Steps(20);
    Shout("助けて", {455, 1117}, 100);
    co_await Steps(60);
    m_city.Face("see");
    co_await Steps(40);
    trampling.Stop();
    // A stopped hop leaves the monster at the height it had, so he is put back on the ground.
    m_city.ShiftMonster({});
}

Routine HenshinHero::Hop(float height, int32_t steps) {
    for (int32_t step = 0;; ++step) {
        const float part = static_cast<float>(step % steps) / static_cast<float>(steps);
        // Half a sine wave per hop: up by the full height in the middle, on the ground at both
        // ends. The minus is for up.
        m_city.ShiftMonster({0, -std::sin(part * PI) * height});
        co_await NextFrame();
    }
}

Routine HenshinHero::HeroComes() {
    m_city.ShowHero(IsPractice());
    for (int32_t step = 1; step <= 60; ++step) {
        // A quarter of a sine wave, so he slows down as he climbs and is exactly at REST with step
        // 60. Speed, drift and the change are reset along with the height.
        m_flight = {.height = Lerp(-160.0f, REST, std::sin(static_cast<float>(step) / 60.0f * PI * 0.5f))};
        m_city.MoveHero(m_flight);
        co_await NextFrame();
    }
}

// All phones have met after the practice.
Routine HenshinHero::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    OdemEnd();
    // The hero of the practice goes; TurnGame puts up a new one with his costume on.
    m_city.RemoveHero();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void HenshinHero::TurnGame() {
    // For the run that counts he comes up the tower anew.
    m_flight = {.height = IsPractice() ? REST : LOWEST};
    // Before TellSpeed, which blows the scarf that is drawn here. The hum too has to be running
    // before its pitch and volume are set.
    m_city.ShowHero(IsPractice());
    m_city.MoveHero(m_flight);
    PlayLoopSeControll(SeType::V3_SE06, 0.5f);
    initTimeBomb(BOMB_SECONDS, BOMB_AT, true);
    m_step = m_rightFor = 0;
    m_felt = 0.0f;
    TellSpeed(0.0f);
    m_pull = {};
    m_phase = Phase::PULL;
    // Only for a player who has to do it himself, not for those who watch or a turn played by a
    // substitute.
    ShowHint(m_turn.isOwn && !PlaysSubstitute());
}

void HenshinHero::ShowHint(bool isShown) {
    // Also clears a hint that is still up, so that showing it twice leaves one.
    if (m_hint) m_hint->Destroy();
    m_hint = nullptr;
    if (!isShown) return;
    m_hint = makeGameObject(m_stage->ui(), "hint");
    m_hinted = 0;
    // On both sides of him: the throat, which he aims at, stays in sight.
    CommonLabel* text = mountText(*m_hint, "←ヒーローを\nフリックしろ！",
                                  {.at = {545, 850},
                                   .size = 52,
                                   .box = {400, 180},
                                   .color = Color::Rgb(0xE81038),
                                   .outline = 8.0f,
                                   .order = 10});
    m_arrow = &drawZoomImage(*m_hint, Picture("arrow"), {.at = ARROW, .order = 10})->gameObject();
    text->SetAlpha(0.0f);
    text->Fade(1.0f, HINT_COMES / 60.0f);
    m_trail = drawZoomImage(*m_hint, "Finger/yubi_trail", {.angles = {0, 0, 90}, .order = 11});
    m_hand = makeGameObject(*m_hint, "hand");
    drawZoomImage(*m_hand, "Finger/yubi_index", {.at = {-28, -52}, .angles = {0, 0, 9}, .order = 12});
    drawZoomImage(*m_hand, "Finger/yubi_hand", {.order = 13});
    // Places hand, arrow and trail before they are first seen.
    MoveHint();
}

void HenshinHero::MoveHint() {
    const int32_t step = m_hinted++ % HINT_LOOP;
    setObjectPos(*m_arrow, ARROW - Vec3(0, static_cast<float>(m_hinted % 60) * 0.6f, 0));
    // The step is held between 30 and 36, so the way is 0 before the flick, grows by 32 a step,
    // and stays at 192 after it.
    const float way = HINTED_FLICK * static_cast<float>(std::clamp(step, TOUCHES, FLICKED) - TOUCHES);
    const float lifted =
        step < TOUCHES ? 1 - Share(step, TOUCHES - 8, TOUCHES) : Share(step, FLICKED, FLICKED + 20);
    // The hand hangs on its fingertip: the picture is set off by FINGERTIP so that the tip is at
    // this point when nothing is lifted.
    const Vec2 tip{HINTED.x, HINTED.y - way};
    setObjectPos(*m_hand, Vec3(tip - FINGERTIP + LIFTED_BY * lifted));
    m_hand->transform().SetLocalAngles({0, 0, -10 * lifted});
    setObjectPos(m_trail->gameObject(), Vec3(tip));
    // Stretched to the way the tip has gone: 192 / 240 = 0.8 at the end, and 0, so unseen, before
    // the flick.
    m_trail->transform().SetLocalScale({way / TRAIL, 1, 1});
    // The whole hint first, then hand and trail, whose own fading in each loop has to have the
    // last word.
    sprendAlpha(*m_hint, Share(m_hinted, 0, HINT_COMES));
    const float gone = Share(step, FLICKED, FLICKED + 20);
    sprendAlpha(*m_hand, std::min(Share(step, 0, HINT_COMES), 1 - gone));
    m_trail->SetColor({1, 1, 1, 1 - gone});
}

void HenshinHero::Ease(float goal, float part) {
    m_flight.height = chuPos(m_flight.height, goal, part);
    m_city.MoveHero(m_flight);
}

void HenshinHero::Run() {
    ++m_step;
    if (m_hint) MoveHint();
    switch (m_phase) {
        case Phase::PULL: return PushHero();
        case Phase::FLY: return FlyOn();
        case Phase::SCENE: return;
    }
}

void HenshinHero::PushHero() {
    // Anywhere beside him will do, but not the edge, where a thumb rests.
    const float top = SeenOf(m_flight.height + GRAB, 0).at.y, bottom = SeenOf(m_flight.height - GRAB, 0).at.y;
    switch (m_pull.Next(*this, {EDGE, top, Stage::WIDTH - 2 * EDGE, bottom - top}, PACE)) {
        // Once he is taken the hint has done its work. In this step he still eases to his place,
        // as the finger is followed from HELD on.
        case Pull::TAKEN: ShowHint(false); [[fallthrough]];
        case Pull::WAITS: return Ease(m_turn.isOwn ? REST : WAITS, 0.1f);
        case Pull::HELD: Feel(std::abs(m_pull.Touch().speed.y)); return Ease(HeightAt(m_pull.At().y), 0.4f);
        case Pull::LIFTED: {
            const auto& touch = m_pull.Touch();
            // Up is negative, so this asks for at least 5 a step upwards. Otherwise nothing is
            // sent, the hint comes back and the player can try again.
            if (!touch.hasFlicked || touch.speed.y > -FLICK) {  // that was no flick
                TellSpeed(0.0f);
                return ShowHint(true);
            }
            // The slowest flick let through gives 5 / 3 = 1.67, just above SLOWEST with 1.6, so
            // LetGo doesn't take it for a turn without a play. Change FLICK, FLICK_SHARE and
            // SLOWEST together.
            sndParam({m_flight.height, -touch.speed.y / FLICK_SHARE, PLAYED});
            return LetGo();
        }
        // The play is known but he isn't off yet; he eases to the height from which it will start.
        case Pull::TOLD: return Ease(ghostat()[0], 0.1f);
        case Pull::LET_GO:
        case Pull::TOO_LATE: return LetGo();
    }
}

// While he is held, up or down. A finger that rests loses what it had, and one sees it go.
void HenshinHero::Feel(float finger) {
    // Uses what TellSpeed found in the step before. The equals sign makes it ring once for each
    // stretch, at the fourth step; TellSpeed sets the count back when the speed is no longer
    // right.
    if (m_isRight && ++m_rightFor == RINGS) Sound(SeType::KUMAHIGE_KIRARI);
    m_felt = std::max(finger, m_felt - FORGOTTEN);
    TellSpeed(m_felt);
}

// By scarf and hum, both right where the flick would be; and the monster sees what is coming.
void HenshinHero::TellSpeed(float finger) {
    // Flies the whole flight ahead from where he is now, in each step he is held. Whole raises a
    // speed of 0 to SLOWEST, so a resting finger can be judged too.
    const Eva worth = ScoreOf(Flight::Whole(m_flight.height, finger / FLICK_SHARE)).inEva;
    m_city.HerosScarf().Blow(finger, worth);
    m_city.Face(worth == Eva::CRAZY ? "afraid" : worth == Eva::OVER ? "hungry" : "see");
    const float share = finger / BEST_FLICK;
    // The best flick doubles the pitch, 2 to the power of 1. The limit of 1.6 keeps faster ones at
    // about three times.
    SetPitchSeControll(SeType::V3_SE06, std::exp2(std::min(share, 1.6f)));  // an octave higher
    SetVolumeSeControll(SeType::V3_SE06, std::min(0.5f + 0.4f * share, 1.0f));
    m_isRight = worth == Eva::CRAZY;
    if (!m_isRight) m_rightFor = 0;
}

void HenshinHero::LetGo() {
    const Values play = ghostat();
    ShowHint(false);
    StopSeControll(SeType::V3_SE06);
    // Set first, so that Run leaves the play alone if it ends below with the time up.
    m_phase = Phase::SCENE;
    // A speed below SLOWEST stands for no flick at all. The bomb isn't closed on this way, since
    // TimeIsUp still needs it.
    if (play[1] < SLOWEST) return Perform(TimeIsUp());
    closeTimeBomb();
    ShowWatching(false);
    // Started from the values sent and not from where the finger had him, so that the flight is
    // the one createScore works out. TellSpeed reads this height, so it comes after.
    m_flight = {.height = play[0], .speed = play[1]};
    TellSpeed(play[1] * FLICK_SHARE);
    Sound(SeType::V3_SE03);
    m_phase = Phase::FLY;
}

void HenshinHero::FlyOn() {
    const bool goesOn = m_flight.Step();
    // Drawn before the test, so that he is seen at his last place, which Step has cut to TOP.
    // HeroAt then gives the star and the plaster that place.
    m_city.MoveHero(m_flight);
    if (goesOn) return;
    m_phase = Phase::SCENE;
    const Score score = Grade();
    // In a run that counts there is no star for OVER: he flies into the mouth, and Eaten makes the
    // sound. In practice he always gets his star, and a plaster marks the spot.
    if (IsPractice() || score.inEva != Eva::OVER) {
        makeAct<Burst>(m_stage->game(), "hit")->Init("hit", m_city.HeroAt(), 1.0f, 50, 30);
        if (!IsPractice() && score.inEva == Eva::NICE) {
            PlayClimax(SeType::DEATHP_KICK, SeType::CLIMAX_SLAM);
        } else {
            Sound(IsPractice()                ? SeType::DEATHP_SE09
                  : score.inEva == Eva::CRAZY ? SeType::V3_SE07
                                              : SeType::DEATHP_KICK);
        }
    }
    if (IsPractice()) m_city.Patch(m_city.HeroAt());
    Perform(IsPractice() ? Advise(score.inEva) : Ending(score.inEva));
}

Score HenshinHero::createScore() {
    const Values play = ghostat();
    // The same test as in LetGo, so the score and the scene agree on what is no play.
    if (play[1] < SLOWEST) return {.inEva = Eva::TIME};
    // Worked out anew from the values sent, not from m_flight, so it doesn't depend on how far the
    // picture has come.
    return ScoreOf(Flight::Whole(play[0], play[1]));
}

HenshinHero::Values HenshinHero::ValuesFor(GameResusltType grade) const {
    switch (grade) {
        case GameResusltType::NONE:
            // Drawn in tenths: speeds from 8.2, which strikes far too low, to 16.4, which ends in
            // the mouth.
            return {REST, static_cast<float>(picNPCData(SLOWEST_DRAWN, FASTEST_DRAWN)) / 10.0f, 1.0f};
        // From REST this strikes at about y 656, 33 below the upper edge and within the 60 of
        // CRAZY. The next one comes to 97 and the one after to 297; 20.0 goes over the edge. Check
        // these again when the numbers of Flight change.
        case GameResusltType::CRAZY: return {REST, 12.8f, 1.0f};
        case GameResusltType::NICE: return {REST, 11.25f, 1.0f};
        case GameResusltType::CHICKEN: return {REST, 8.5f, 1.0f};
        case GameResusltType::OVER: return {REST, 20.0f, 1.0f};
        default: return {-1.0f, 0.0f, 1.0f};
    }
}

HenshinHero::Values HenshinHero::Kept(Values received) const {
    // Written with a not, so that a value that is no number, for which each comparison fails, also
    // counts as no play.
    if (!(received[1] >= SLOWEST)) return {-1.0f, 0.0f, 1.0f};
    return {std::clamp(received[0], LOWEST, HIGHEST), std::min(received[1], FASTEST), 1.0f};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine HenshinHero::Advise(Eva grade) {
    const std::string_view words = grade == Eva::CRAZY     ? "いいぞ！\n赤いところほど\n得点が高いぞ！"
                                   : grade == Eva::NICE    ? "弱点は\nもう少し上だ！"
                                   : grade == Eva::CHICKEN ? "びびるな！\nもっと上だ！"
                                                           : "おいおい\nそこじゃ\n食べられるぞ！";
    const bool isShort = grade == Eva::NICE || grade == Eva::CHICKEN;
    // The balloon opens beside the place he struck, but stays between 520 and 800 however far off
    // that was.
    const float y = std::clamp(m_flight.StrikeY(), 520.0f, 800.0f);
    co_await Steps(60);
    m_fuki.migAllFuki(m_stage->ui(), std::string(words),
                      {.at = {275, y},
                       .frame = BalloonFrame::CUT,
                       .steps = 90,
                       .scale = isShort ? 1.1f : 1.2f,
                       .size = 42,
                       .offset = {0, -40},
                       .isTyped = true,
                       .isMute = true});
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    closeGame();
}

Routine HenshinHero::Ending(Eva grade) {
    SoundManager::instance().StopBgm(0.5f);
    HidePlates(0.5f, false);
    PlayLoopSeControll(SeType::ZUZUCURE_WIND, 0.5f);  // from the burning city
    switch (grade) {
        case Eva::CRAZY: co_await HeadComesOff(); break;
        case Eva::NICE: co_await DidItHurt(); break;
        case Eva::CHICKEN: co_await CityBurnsOn(); break;
        default: co_await Eaten();
    }
    co_await Steps(60);
    // The endings leave their loops running, the wind from above among them; they stop here in one
    // go.
    StopAllSeControll();
    closeGame();
}

Routine HenshinHero::Reel(int32_t steps, float width, float pace) {
    m_city.Face("hurt");
    for (int32_t left = steps; left >= 0; --left) {
        const auto rest = static_cast<float>(left);
        // Counts down, so the swing gets smaller and ends on 0 with the monster in his place. A
        // pace of 3 makes a full swing in 6 steps.
        m_city.ShiftMonster({std::sin(rest * PI / pace) * rest * width, 0});
        co_await NextFrame();
    }
}

// It was a costume: whoever is in it gives up.
Routine HenshinHero::HeadComesOff() {
    // Runs beside the lines below: 21 steps, then 9 of silence, and the explosion comes as the
    // reeling dies down.
    StartRoutine(Reel(30, 2.5f, 3));
    co_await Steps(30 - SILENT);
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST, SILENT / 60.0f);
    co_await Steps(SILENT);
    makeAct<Burst>(m_stage->game(), "boom")->Init("boom", {375, 640}, 1.9f, 50);
    DeviceVibration();
    co_await Steps(5);
    m_city.RemoveHero();
    // LoseHead hides the head and tells where it was, and the trophy takes over from there.
    makeAct<Trophy>(m_stage->game(), "trophy")->Init(m_city.LoseHead(), PlayerHead());
    co_await Steps(45);
    for (int32_t step = 0; step <= 20; ++step) {
        // Up after 14 of the 20 steps: the sine goes a little beyond the lift of 1 and is cut
        // there.
        m_city.ShowWearer(std::min(std::sin(Share(step, 0, 20) * PI * 0.6f) * 1.05f, 1.0f));
        co_await NextFrame();
    }
    co_await Steps(28);
    PlayLoopSeControll(SeType::FLYMOON_FLAG);
    PlayLoopSeControll(SeType::FLYMOON_SWIMMING);
    co_await Steps(20);
    m_fuki.migAllFuki(m_stage->ui(), "あわわわわわわ！\n降参、降参っす！",
                      {.at = {215, 400}, .steps = 120, .scale = 1.1f, .size = 42, .isTyped = true});
    // As long as the balloon is open, however long that takes; one tremble is 8 steps.
    for (int32_t step = 0; m_fuki.IsOpen(0); ++step) {
        m_city.ShiftMonster({std::sin(static_cast<float>(step) * PI / 4) * 4.0f, 0});  // he trembles
        co_await NextFrame();
    }
    m_city.ShiftMonster({});
}

Routine HenshinHero::TumbleAway() {
    // Drift starts anew from 0 and grows by 0.1 a step. From a NICE strike at depth 511 he is
    // behind 1300 after 127 steps, before DidItHurt lets him fall from the sky at step 180.
    for (m_flight.drift = 0.0f; m_flight.depth < BEHIND; m_flight.drift += 0.1f) {
        m_flight.depth += m_flight.drift;
        m_city.MoveHero(m_flight);
        m_city.TumbleHero();
        co_await NextFrame();
    }
    m_city.RemoveHero();
}

void HenshinHero::Land(Vec2 from) {
    makeAct<HeadFirst>(m_stage->game(), "head first")->Init(PlayerHead(), from);
}

Routine HenshinHero::DidItHurt() {
    co_await Reel(60, 0.5f, 6);
    StartRoutine(TumbleAway());
    // Head and hero go on at the same time as the cries. The head takes 120 steps, two full
    // swings, so the 29 and 91 steps below end with it, and the calm face comes when it is still.
    StartRoutine(RollHead());
    Sound(SeType::GPIN_SE06);
    PlayLoopSeControll(SeType::V3_SE02);
    co_await Steps(29);
    Shout("　効いてる！", {125, 1217}, 150);
    Sound(SeType::V3_SE09);
    co_await Steps(91);
    m_city.Face("calm");  // it was nothing
    co_await Steps(9);
    Shout("き　効いてる・・？", {625, 1217}, 150);
    Sound(SeType::V3_SE10);
    co_await Steps(51);
    Land(SKY);
    co_await Steps(10);
    m_city.Face("laugh");
    co_await Steps(60);
}

Routine HenshinHero::RollHead() {
    for (int32_t step = 0; step <= 120; ++step) {
        const float way = std::sin(static_cast<float>(step) * PI / 30);
        m_city.ShiftHead({way * 26, 0}, way * 14);
        co_await NextFrame();
    }
}

Routine HenshinHero::CityBurnsOn() {
    const auto explode = [this](Vec2 at, float scale) {
        makeAct<Burst>(m_stage->game(), "boom")->Init("boom", at, scale, 50);
        // The flame stands 90 below the middle of its explosion, with the same scale.
        m_city.Burn({at + Vec2{0, 90}, scale});
    };
    co_await Steps(60);
    StartRoutine(TumbleAway());
    // Endless like the trampling in the story, so it is stopped and the monster put back at the
    // end.
    RoutineHandle laughing = StartRoutine(Hop(22, 24));
    m_city.Face("laugh");
    Sound(SeType::ACHIRA_BOMB_3);
    Sound(SeType::V3_SE01);
    co_await Steps(9);
    explode({135, 1027}, 1.2f);
    co_await Steps(40);
    explode({635, 1067}, 1.5f);
    co_await Steps(10);
    Sound(SeType::ZUZUTO_SE10);
    co_await Steps(20);
    explode({380, 1100}, 1.7f);
    PlayClimax(SeType::V3_SE01, SeType::CLIMAX_BLAST);
    co_await Steps(40);
    Shout("おしまいだあっ！", {125, 1217}, 100);
    co_await Steps(20);
    Shout("もうダメだあっ！", {625, 1217}, 150);
    co_await Steps(26);
    // 165 steps after the tumbling began, so that the hero has gone behind the monster before he
    // falls from the sky.
    Land(SKY);
    co_await Steps(55);
    laughing.Stop();
    m_city.ShiftMonster({});
}

Routine HenshinHero::Eaten() {
    SoundManager::instance().StopSe();
    m_city.RemoveHero();
    // The plaster hangs on the monster and not on his head, so it would stay in place while the
    // head chews.
    m_city.Patch({});  // with the plaster
    m_city.Face("eat");
    DeviceVibration();
    PlayClimax(SeType::CHANBA_DON, SeType::CLIMAX_SLAM);  // its jaws
    for (int32_t step = 0; step < 100; ++step) {
        // The absolute value gives one bite every 16 steps: the head goes down by 16 and shrinks
        // from 1.15 to 1.10.
        const float chew = std::abs(std::sin(static_cast<float>(step) * PI / 16));
        m_city.ShiftHead({0, chew * 16}, 0, 1.15f - chew * 0.05f);
        if (step == 19) Sound(SeType::V3_SE08);
        if (step == 70) m_city.Face("chew");
        co_await NextFrame();
    }
    m_city.Face("yuck");
    m_fuki.migAllFuki(m_stage->ui(), "うん！\nまずい！",
                      {.at = {190, 330}, .steps = 90, .scale = 1.1f, .size = 60, .isTyped = true});
    for (int32_t step = 0; m_fuki.IsOpen(0); ++step) {
        if (step == SPITS) Land(MOUTH);
        // 0 until he is spat out; then the head thrusts down by up to 50 and grows from 1.15 to
        // 1.30 within 20 steps.
        const float spit = step < SPITS ? 0 : Brake(step, SPITS, SPITS + 20);
        m_city.ShiftHead({std::sin(static_cast<float>(step) * PI / 5) * 5, 50 * spit}, 0,
                         1.15f + 0.15f * spit);
        co_await NextFrame();
    }
}

Routine HenshinHero::TimeIsUp() {
    if (!IsPractice()) {
        SoundManager::instance().StopBgm(0.5f);
        HidePlates(0.5f, false);
    }
    // LetGo has left the bomb open for this. The hero goes 15 steps later, and the routine waits
    // until endTimeBomb says that it is over.
    enableTimeBomb();
    co_await Steps(15);
    m_city.RemoveHero();
    m_city.Face("laugh");
    co_await Steps(45);
    co_await Until([this] { return endTimeBomb(); });
    // FlyOn, which grades a flight, isn't reached on this way, so the turn gets its TIME here.
    Grade();
    if (!IsPractice()) co_await Steps(60);
    closeGame();
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> HenshinHero::Finger() {
    constexpr int32_t REACTION = 30, PUSH = 10;
    constexpr float SPEED = 38.2f;
    auto* game = GetSceneController<HenshinHero>();
    // Down from step 30 to step 40 of the turn and up again after it, which ends the flick. The
    // wait is needed in a run that counts, where he first has to climb from LOWEST to where the
    // finger touches.
    if (!game || !game->MeasuresHere() || game->m_step < REACTION || game->m_step > REACTION + PUSH)
        return {};
    const Vec2 foot = {375.0f + City::NEAR * 1.6f, SeenOf(REST, 0).at.y};
    // The finger's y counts upwards, so the screen's is turned round and a growing y is a flick
    // up. 38.2 a step is 12.7 for the hero, close to the 12.8 of the best flick.
    return Vec2{foot.x, Stage::HEIGHT - foot.y + SPEED * static_cast<float>(game->m_step - REACTION)};
}

}  // namespace game::henshinhero

namespace game {
// A const would be known in this file alone; extern lets others name it.
extern constinit const MiniGame HenshinHeroGame{
    .scene = {"HenshinHero", MakeMiniGame<henshinhero::HenshinHero>},
    .finger = &henshinhero::HenshinHero::Finger};
}  // namespace game
