/*
 * Runs a turn in which a glass is pulled back, pushed and slides along the bar, and where it stops
 * decides whose ending is played. Run acts by m_phase: PULL reads the hand or the values told,
 * SLIDE advances m_slide, and SCENE leaves the picture to the routines. A play is three values,
 * depth, speed and state; PullGlass sends them, and LetGo and createScore both read them back with
 * ghostat, so picture and score come from the same numbers. Every ending must reach closeGame, and
 * Grade must be called before it.
 */
#include "game/minigame/games/Cocktail/Cocktail.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Piece.h"

namespace game::cocktail {
namespace {

constexpr int32_t BOMB_SECONDS = 6;
constexpr Vec2 BOMB_AT{335, 834};
// FARTHEST_BACK limits the pull. A play slower than SLOWEST counts as time run out, in LetGo,
// createScore and Kept alike.
constexpr float FARTHEST_BACK = -100.0f, SLOWEST = 0.6f, FASTEST = 50.0f;
constexpr float FLICK = 2.0f;  // units a step from which a lift is a push
// Turns finger speed into glass speed: 30 becomes 10. The gentlest push, FLICK = 2, becomes 0.67,
// just above SLOWEST; lower either number and a real push could count as time run out.
constexpr float SPEED_OF_FLICK = 1.0f / 3.0f;
constexpr Pull::Pace PACE{.thinking = 120, .following = 10};
constexpr float FALLEN_Z = 1360.0f;
constexpr Order WINDOW_ORDER = 50;

// The words of the story as they lie in their picture.
struct StoryRow {
    // Each row holds letters of equal width LETTER, starting at left. The rows share a middle: 116
    // + 5 * 42 / 2 and 11 + 10 * 42 / 2 are both 221.
    int32_t top, height, left, letters;
};
constexpr int32_t LETTER = 42;
constexpr StoryRow STORY[] = {{0, 48, 116, 5}, {48, 48, 11, 10}, {96, 48, 11, 10}};

// What a guest does on getting the glass. NONE in sounds is skipped, and box is the room for the
// words in the window.
struct Reaction {
    SeType sounds[2];
    std::string_view words;
    Vec2 box{512, 128};
};
// Indexed by guest number, so the order must not change. Guest 3 has no words because Comment puts
// a picture in the window, guest 5 because no window opens.
constexpr Reaction REACTIONS[GUESTS] = {
    {{SeType::SETTAI_NG, SeType::NONE}, "いや、\nおかわりじゃなくて…"},
    {{SeType::ACHIRA_OTHER, SeType::NONE}, "おっさんじゃダメかな？", {512, 64}},
    {{SeType::KDON_SE06, SeType::ACHIRA_SE12}, "ぎゃーー！\nグラスが突然目の前にっ！"},
    {{SeType::ACHIRA_OTHER, SeType::NONE}, ""},  // hers is a picture
    {{SeType::KDON_SE05, SeType::NONE},
     "マスター、そのキザ男の\nおごりでジャンジャン\n持ってきて",
     {512, 160}},
    {{SeType::ACHIRA_HEROINE, SeType::NONE}, ""},
};
constexpr int32_t SHAKEN = 2, IN_LOVE = 3, HEROINE = 5;

// The player as a barman: at your service.
constexpr CutinFacts CUTIN{
    .atlas = "AtlasCocktail",
    .at = {-50, 110},
    .width = 550,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {120, 66}, .scale = 290 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {121, 186}}},
    .bubble = {.words = "かしこまり\nました。", .sound = SeType::ACHIRA_KASHIKOMARI}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasCocktail",
                               .pictures = {"op_cocktail01", "op_cocktail02"},
                               .text = "カクテルをフリックで\nすべらせろ！",
                               .operation = ConstantsType::GameOperationType::FLICK,
                               .fingerPos = {80, -50},
                               .changes = {{0.0f, 0, 0.0f}, {0.48f, 1, 0.1f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void Cocktail::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::METER_F2, true);
    CreateViewers(CUTIN, MONITOR);
}

// One pair of draws for each player, for the practice and for the real run. The upper bounds are
// one above those ValuesFor hands to picNPCData (1401 to 1400, 901 to 900), so change them
// together.
std::vector<Cocktail::FirstData> Cocktail::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        player.substitute = random.Int(700, 1401);
        player.productionSubstitute = random.Int(550, 901);
    }
    return data;
}

void Cocktail::Build() {
    // Keeps Run idle until TurnGame starts the pull.
    m_phase = Phase::SCENE;
    m_slide = {REST_Z, 0.0f};
    m_bar.Build(*m_stage);
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine Cocktail::Odem() {
    if (hitorime()) co_await Story();
    m_bar.DrawTarget(true);
    // Started, not awaited: the glass slides in while the cut-in is being waited for.
    StartRoutine(GlassComes(149));
    co_await waitCutin();
    OdemEnd();
}

// Sets mark, glass and camera to where play begins, without relying on how far Story or GlassComes
// has got.
void Cocktail::OdemEnd() {
    m_bar.DrawTarget(true);
    MoveTo(REST_Z);
    m_bar.DrawGlass(REST_Z, IsPractice());
}

// Takes steps 1 to 20 and swings past full height before it settles: step 1 gives 0.13, step 12
// gives 1, step 16 the peak of 1.07, and step 20 exactly 1.
void Cocktail::OpenWindow(SpriteRenderer& window, int32_t step) {
    const auto rest = static_cast<float>(20 - step);
    window.transform().SetLocalScale({1.0f, 1.0f - (rest * rest / 4.0f - 2.0f * rest) / 60.0f, 1.0f});
}

Routine Cocktail::Story() {
    co_await Seconds(40 / 60.0f);
    Sound(SeType::COMMON_TALK_2);
    // Begins with height 0 on a bottom pivot, so OpenWindow unfolds it from its foot.
    Ref<SpriteRenderer> window = drawZoomImage(m_stage->ui(), Picture("order_window"),
                                               {.at = {375, std::min(497.0f, m_bar.TopOf(0)) + 50},
                                                .pivot = Pivot::BOTTOM,
                                                .scale = {1, 0},
                                                .order = WINDOW_ORDER});
    for (int32_t step = 1; step <= 20; ++step) {
        OpenWindow(*window, step);
        co_await NextFrame();
    }
    co_await Seconds(40 / 60.0f);
    for (const StoryRow& row : STORY) {
        for (int32_t letter = 0; letter < row.letters; ++letter) {
            const Rect part{static_cast<float>(row.left + letter * LETTER), static_cast<float>(row.top),
                            LETTER, static_cast<float>(row.height)};
            // Each letter is cut from the picture and put where it lies there, shifted to the
            // window's origin. The fourth letter of the second row is cut at x = 11 + 3 * 42 = 137
            // and placed at -83.
            drawZoomImage(window->gameObject(), Picture("story_text"),
                          {.at = {part.x - 220, part.y - 366},
                           .pivot = Pivot::TOP_LEFT,
                           .order = WINDOW_ORDER + 1,
                           .part = part});
            co_await Seconds(3 / 60.0f);
        }
        co_await Seconds(10 / 60.0f);
    }
    co_await Seconds(50 / 60.0f);
    window->gameObject().Destroy();

    co_await Seconds(29 / 60.0f);
    m_bar.DrawTarget(false);
    // The mark shows for 40 steps of every 60, and the sound comes at steps 4, 64 and 124, so it
    // ticks once for each time the mark shows.
    for (int32_t step = 0; step < 130; ++step) {
        m_bar.SetTargetVisible(step % 60 < 40);
        if (step % 60 == 4) Sound(SeType::MINUT_WATCH);
        co_await NextFrame();
    }
    m_bar.SetTargetVisible(true);
    co_await Seconds(41 / 60.0f);
}

// The delay is in sixtieths of a second. Only the glass is moved, not m_slide.z, so callers set
// that themselves with MoveTo, before or after.
Routine Cocktail::GlassComes(int32_t delay) {
    co_await Seconds(static_cast<float>(delay) / 60.0f);
    m_bar.DrawGlass(100.0f, IsPractice());
    Sound(SeType::ACHIRA_C_STANDBY);
    for (int32_t rest = 39; rest >= 0; --rest) {
        // Slows down as it arrives: it starts 0.05 * 39 * 39 = 76 short of REST_Z, and the last
        // step, with rest 0, lands on it exactly.
        m_bar.MoveGlass(REST_Z - 0.05f * static_cast<float>(rest * rest));
        co_await NextFrame();
    }
}

// All phones have met after the practice: the camera comes back, and a new glass.
Routine Cocktail::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    m_bar.RemoveGlass();
    // z is a copy, as only the camera travels back. If the glass stopped at or before LINE_Z,
    // there is no way back to show and the loop is skipped.
    for (float z = m_slide.z; z > LINE_Z; z = chuPos(z, 100.0f, 0.05f)) {
        m_bar.Follow(z);
        co_await NextFrame();
    }
    MoveTo(REST_Z);
    co_await GlassComes(0);
    m_bar.DrawTarget(true);
}

// ---------------------------------------------------------------------------------------------------------
// The play

void Cocktail::TurnGame() {
    m_slide = {REST_Z, 0.0f};
    m_bar.DrawGlass(REST_Z, IsPractice());
    m_bar.Follow(0.0f);
    m_bar.DrawRun(m_turn.isOwn && !PlaysSubstitute());
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    // Finger times its push by this count, so it must restart with the turn.
    m_step = 0;
    m_pull = {};
    m_phase = Phase::PULL;
}

// Keeps m_slide.z, the glass, the camera and the guests' eyes at one depth. Calling MoveGlass
// alone lets them part, which the opening and the fall off the end make use of.
void Cocktail::MoveTo(float z) {
    m_slide.z = z;
    m_bar.MoveGlass(z);
    m_bar.Follow(z);
    m_bar.WatchGlass(z);
}

void Cocktail::Run() {
    ++m_step;
    switch (m_phase) {
        case Phase::PULL: return PullGlass();
        case Phase::SLIDE: return SlideOn();
        case Phase::SCENE: return;
    }
}

void Cocktail::PullGlass() {
    const Vec2 glass = m_bar.GlassOnScreen();
    // The area to touch is worked out anew each step because the glass moves: 100 to either side
    // of its point, 200 above it and 10 below.
    switch (m_pull.Next(*this, {glass.x - 100, glass.y - 200, 200, 210}, PACE)) {
        // m_grab keeps the height at which the finger took hold. Later pulls are measured from
        // there, so the glass doesn't jump to the finger.
        case Pull::TAKEN: m_grab = m_pull.At().y; return MoveTo(chuPos(m_slide.z, REST_Z, 0.1f));
        case Pull::WAITS:
            if (MeasuresHere() && isTouchDown()) {  // beside the glass: it calls him
                Sound(SeType::COMMON_CANCEL);
                // Jumps halfway to the line; in the following steps the easing below draws it
                // back, so the glass twitches.
                return MoveTo(std::lerp(REST_Z, LINE_Z, 0.5f));
            }
            return MoveTo(chuPos(m_slide.z, REST_Z, 0.1f));
        case Pull::HELD:
            // Holding can't carry the glass over LINE_Z; only a push gets it further.
            MoveTo(
                std::clamp(REST_Z + m_bar.DepthPerPixel() * (m_pull.At().y - m_grab), FARTHEST_BACK, LINE_Z));
            return m_pull.Show(*this, {m_slide.z, 0.0f});
        // Upward is negative y, so a push needs a speed of -2 or less. Anything else is sent as
        // GIVEN_UP without LetGo, and the phase stays PULL. For a push, sndParam must come first,
        // since LetGo reads the play from ghostat.
        case Pull::LIFTED: {
            const auto& touch = m_pull.Touch();
            const bool isPushed = touch.hasFlicked && touch.speed.y <= -FLICK;
            if (!isPushed) return sndParam({m_slide.z, 0.0f, GIVEN_UP});
            sndParam({m_slide.z, -touch.speed.y * SPEED_OF_FLICK, PLAYED});
            return LetGo();
        }
        case Pull::TOLD: m_bar.RemoveRun(); return MoveTo(chuPos(m_slide.z, ghostat()[0], 0.1f));
        // Both end in LetGo, which tells a push from time run out by the speed alone.
        case Pull::LET_GO:
        case Pull::TOO_LATE: return LetGo();
    }
}

// The phase becomes SCENE first, so that Run stays idle if time has run out; only a real push
// changes it to SLIDE.
void Cocktail::LetGo() {
    const Values play = ghostat();
    m_phase = Phase::SCENE;
    m_bar.RemoveRun();
    m_bar.RemoveTarget();
    if (play[1] < SLOWEST) return Perform(TimeIsUp());
    // Not before the check above, because TimeIsUp still waits for the bomb to end.
    closeTimeBomb();
    ShowWatching(false);  // it would lie on the glass
    // Starts from the depth in the play, not from the drawn one, which may still be easing there.
    // createScore hands the same two values to Slide::Whole.
    m_slide = {play[0], play[1]};
    Sound(SeType::ACHIRA_C_MOVE);
    m_phase = Phase::SLIDE;
}

// Counts the guests passed before and after the step, so a gasp comes only when the count rises,
// and just once even if two are passed together.
void Cocktail::SlideOn() {
    const int32_t passed = Bar::GuestsPassed(m_slide.z);
    const bool goesOn = m_slide.Step();
    MoveTo(m_slide.z);
    if (Bar::GuestsPassed(m_slide.z) > passed) PlayNote(SeType::FLYMOON_PIKU, passed);  // he gasps
    if (goesOn) return;
    m_phase = Phase::SCENE;
    SoundManager::instance().StopSe(0.1f);
    const Score score = Grade();
    // Checked before GuestAt is asked, since a glass over the end belongs to no guest. OverTheEnd
    // handles practice itself.
    if (m_slide.isOver) return Perform(OverTheEnd());
    Perform(IsPractice() ? EndRun(score.inEva) : GuestGetsIt(GuestAt(LeftOf(m_slide.z))));
}

// Works out the whole slide at once from the play, without m_slide. Its test against SLOWEST must
// match the one in LetGo, or the score would contradict the ending shown.
Score Cocktail::createScore() {
    const Values play = ghostat();
    if (play[1] < SLOWEST) return {.inEva = Eva::TIME};
    return ScoreOf(Slide::Whole(play[0], play[1]));
}

// Makes up a play that should earn the wanted grade. These speeds only fit the way Slide slows the
// glass, so they must be tuned again if that changes. With NONE the draw is the speed in
// hundredths: 700 gives 7.0. With CHICKEN it picks a guest: 702 % 4 = 2 gives 5.7. The default has
// speed 0 and so counts as time run out.
Cocktail::Values Cocktail::ValuesFor(GameResusltType grade) const {
    // Each of the four who don't matter gets it sometimes.
    constexpr float TOO_SHORT[] = {3.0f, 4.0f, 5.7f, 7.5f};
    const int32_t drawn = picNPCData(IsPractice() ? 700 : 550, IsPractice() ? 1400 : 900);
    switch (grade) {
        case GameResusltType::NONE: return {REST_Z + 10.0f, static_cast<float>(drawn) / 100.0f, PLAYED};
        case GameResusltType::CRAZY: return {LINE_Z, 9.9f, PLAYED};
        case GameResusltType::NICE: return {LINE_Z, 8.8f, PLAYED};
        case GameResusltType::CHICKEN: return {LINE_Z, TOO_SHORT[drawn % 4], PLAYED};
        case GameResusltType::OVER: return {LINE_Z, 12.0f, PLAYED};
        default: return {-2.0f, 0.0f, PLAYED};
    }
}

// Brings received values into the range the rest of the code expects. Before PLAYED the speed is
// dropped, and a negative state becomes GIVEN_UP, any other GLIMPSE. A play that is too slow
// becomes the same time-out values as in ValuesFor; a speed of 80 is cut to 50.
Cocktail::Values Cocktail::Kept(Values received) const {
    const float z = std::clamp(received[0], FARTHEST_BACK, LINE_Z);
    if (received[2] < PLAYED) return {z, 0.0f, received[2] < 0.0f ? GIVEN_UP : GLIMPSE};
    if (received[1] < SLOWEST) return {-2.0f, 0.0f, PLAYED};
    return {z, std::min(received[1], FASTEST), PLAYED};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine Cocktail::EndRun(Eva grade) {
    // TIME is left out because BearSays has no words for it and would give those for OVER.
    if (IsPractice() && grade != Eva::TIME) co_await BearSays(grade);
    closeGame();
}

Routine Cocktail::GuestGetsIt(int32_t guest) {
    LeaveMusicFor(SeType::GIRISIEN_SE01, 0.5f, 0.35f);
    HidePlates(0.5f, false);
    co_await Dim(guest);
    co_await Comment(guest);
    closeGame();
}

// Those whom it has passed fade away, those behind him darken.
Routine Cocktail::Dim(int32_t guest) {
    // part falls from 0.95 to 0, so passed guests end invisible and the others at a grey of 0.25.
    // The loop stops before HEROINE, who keeps her colour throughout; when she gets the glass, all
    // five others fade.
    for (int32_t rest = 19; rest >= 0; --rest) {
        const float part = static_cast<float>(rest) / 20.0f, grey = Lerp(0.25f, 1.0f, part);
        for (int32_t other = 0; other < HEROINE; ++other) {
            if (other == guest) continue;
            m_bar.ColorGuest(other, other < guest ? Color{1, 1, 1, part} : Color{grey, grey, grey});
        }
        if (guest != HEROINE) m_bar.ApproachGuest(guest);
        co_await NextFrame();
    }
}

Routine Cocktail::Comment(int32_t guest) {
    const Reaction& reaction = REACTIONS[guest];
    co_await Seconds(29 / 60.0f);
    m_bar.RemoveGlass();  // it is in the picture
    m_bar.DrawGuest(guest, Bar::Pose::REACTS);
    for (const SeType sound : reaction.sounds)
        if (sound != SeType::NONE) Sound(sound);
    Ref<ConcentrationLineObject> lines;
    if (guest == IN_LOVE) {
        lines = ConcentrationLineObject::CreateObject(&m_panelUI->gameObject(),
                                                      ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
        lines->gameObject().SetActive(true);
        lines->SetSimulationSpeed(2.0f);
    }
    if (guest == HEROINE) m_bar.Spotlight(HEROINE);

    // Kept because the shaking below is set relative to it, not added up step by step.
    const Vec3 base = m_stage->Base();
    const bool talks = guest != HEROINE;
    Ref<SpriteRenderer> window;
    if (talks)
        window = drawZoomImage(m_stage->ui(), Picture("story_window"),
                               {.at = {375, std::min(guest == IN_LOVE ? 337.0f : 377.0f, m_bar.TopOf(guest))},
                                .pivot = Pivot::BOTTOM,
                                .scale = {1, 0},
                                .order = WINDOW_ORDER});
    // Starts at 30 because the wait above took the first 29 steps. Without a window it ends at 90,
    // as there is nothing to read.
    for (int32_t step = 30; step < (talks ? 180 : 90); ++step) {
        if (guest == SHAKEN && step < 90) {
            const auto rest = static_cast<float>(89 - step);
            // A swing of ten steps that dies away, from a reach of about 15. At step 89 rest is 0,
            // which puts the stage back exactly on base.
            m_stage->SetBase(base + Vec3(0, std::sin(rest * PI / 5.0f) * rest * 0.25f));
        } else if (guest != 0 && guest != 4 && step < 50) {
            // Guests 1, 3 and 5 swell to 1.1 at step 39 and are back at 1 at step 49.
            m_bar.ScaleGuest(guest, 1.0f + 0.1f * std::sin(static_cast<float>(step - 29) * PI / 20.0f));
        }
        if (window && step >= 40 && step < 60) OpenWindow(*window, step - 39);
        // The contents come at step 59, together with OpenWindow's step 20, when the window has
        // reached its full height.
        if (window && step == 59 && guest == IN_LOVE) {
            drawZoomImage(window->gameObject(), Picture("in_love"),
                          {.at = {0, -147}, .order = WINDOW_ORDER + 1});
        } else if (window && step == 59) {
            mountText(window->gameObject(), reaction.words,
                      {.at = {0, -147}, .size = 36, .box = reaction.box, .order = WINDOW_ORDER + 1});
        }
        co_await NextFrame();
    }
    if (lines) lines->gameObject().Destroy();
    if (window) window->gameObject().Destroy();
}

Routine Cocktail::OverTheEnd() {
    m_bar.RemoveShadow();
    if (!IsPractice()) {
        LeaveMusicFor(SeType::GIRISIEN_SE01, 0.5f, 0.35f);
        HidePlates(0.5f, false);
    }
    // Only the glass moves on, while camera and eyes stay. The min makes it end exactly at
    // FALLEN_Z, the depth at which BreakGlass then puts the shards.
    while (m_slide.z < FALLEN_Z) {
        m_slide.z = std::min(m_slide.z + 8.0f, FALLEN_Z);
        m_bar.MoveGlass(m_slide.z);
        co_await NextFrame();
    }
    if (IsPractice()) {
        co_await BearSays(Eva::OVER);
    } else {
        co_await SheDucks();
    }
    closeGame();
}

// size enlarges offsets, speeds and pictures alike, but not GRAVITY. The shards take their depth
// from m_slide.z, so that must still be where the glass was.
void Cocktail::BreakGlass(Order order, float size) {
    constexpr struct {
        std::string_view picture;
        Vec2 at;
        float angle, speed;
    } SHARDS[] = {{"shard_0", {3, 0}, 340, 2},   {"shard_1", {-5, 0}, 200, 2},
                  {"shard_2", {0, -6}, 270, 3},  {"shard_3", {0, -10}, 290, 2},
                  {"shard_4", {0, -24}, 270, 3}, {"shard_5", {-7, -24}, 250, 2}};
    constexpr float SMALLER = 0.2f, GRAVITY = 0.3f, SPIN = 8;
    m_bar.RemoveGlass();
    Random& chance = Chance();
    for (const auto& shard : SHARDS) {
        // In degrees, give or take 10; 270 points towards smaller y. Shard 2 thus leaves at 3 to 4
        // a step, or at 12 to 16 with size 4.
        const float angle = (shard.angle + chance.Float(-10, 10)) * PI / 180.0f;
        const Vec2 speed =
            Vec2{std::cos(angle), std::sin(angle)} * ((shard.speed + chance.Float(0, 1)) * size);
        const Vec2 at = Vec2{Bar::GLASS_X, Bar::GLASS_Y} + shard.at * size;
        makeAct<Piece>(m_stage->battle(), "shard")
            ->Init(Picture(shard.picture),
                   {.at = {at.x, at.y, m_slide.z},
                    .pivot = Pivot::BOTTOM,
                    .scale = Vec2{SMALLER, SMALLER} * size,
                    .order = order},
                   {speed, GRAVITY, SPIN * speed.x}, 60);
    }
}

Routine Cocktail::SheDucks() {
    constexpr Order SHARDS = 61;  // before her face
    DeviceVibration();
    PlayClimax(SeType::ACHIRA_FAILED, SeType::CLIMAX_WRECK);
    BreakGlass(SHARDS, 4.0f);
    m_bar.DrawGuest(HEROINE, Bar::Pose::CRUSHED);
    Ref<GameObject> ko;
    // One countdown times it all: the close-up grows from 0.1 to 1 over the first ten steps and
    // goes at 12, guest 4 has faded out by 61, and the lights go out at 41, behind the close-up.
    for (int32_t rest = 80; rest > 0; --rest) {
        if (rest > 70) m_bar.ShowCloseUp(static_cast<float>(81 - rest) / 10.0f);
        if (rest == 12) m_bar.ShowCloseUp(0.0f);
        if (rest > 60) m_bar.ColorGuest(4, {1, 1, 1, static_cast<float>(rest - 61) / 20.0f});
        if (rest == 41) {
            m_bar.LightsOut();
            ko = makeModel(m_stage->ui(), "Legacy/ko", {.at = {375, 1067}, .order = 65});
        }
        if (rest == 31) Sound(SeType::ACHIRA_KO);
        co_await NextFrame();
    }
    for (int32_t rest = 29; rest >= 0; --rest) {
        // Nothing moves for 20 steps, then ten steps bring her from 898 to 947, slowing down.
        if (rest < 10) m_bar.SetHeroineHeight(947 - 0.6f * static_cast<float>(rest * rest));
        co_await NextFrame();
    }
    co_await Seconds(40 / 60.0f);
    for (int32_t rest = 59; rest >= 0; --rest) {
        // Goes on from 950, just past the 947 reached above, at an even 3 a step to 1127, so there
        // is no visible jump.
        m_bar.SetHeroineHeight(1127 - 3.0f * static_cast<float>(rest));
        if (rest == 30) Sound(SeType::CHANBA_BATA);
        co_await NextFrame();
    }
    co_await Seconds(0.5f);
    if (ko) ko->Destroy();
}

Routine Cocktail::TimeIsUp() {
    if (!IsPractice()) {
        LeaveMusicFor(SeType::GIRISIEN_SE01, 0.5f, 0.35f);
        HidePlates(0.5f, false);
    }
    enableTimeBomb();
    co_await Seconds(15 / 60.0f);
    BreakGlass(40, 1.0f);
    co_await Seconds(45 / 60.0f);
    co_await Until([this] { return endTimeBomb(); });
    // SlideOn, which grades the other endings, is never reached when time runs out, so it is done
    // here.
    Grade();
    closeGame();
}

Routine Cocktail::BearSays(Eva grade) {
    m_bear = BearStrip::cutinZovuve(m_stage->ui(), {.bear = "AtlasCocktail/bear", .at = {575, -9}});
    co_await Seconds(19 / 60.0f);
    // Any grade but the first three gets the words for OVER.
    const std::string_view words = grade == Eva::CRAZY     ? "これなら\nCOOLですよ！\nマスター"
                                   : grade == Eva::NICE    ? "そこなら\nGoodですね。\nマスター"
                                   : grade == Eva::CHICKEN ? "そこは\nZUZUBELですよ…\nマスター"
                                                           : "それは\nOVERですよ！\nマスター";
    m_fuki.migAllFuki(m_stage->ui(), std::string(words),
                      {.at = {205, 1267}, .steps = 80, .scale = 1.1f, .isTyped = true});
    co_await Seconds(80 / 60.0f);
    // The bear stays until the bubble has closed, so closing him must come after this.
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
    co_await Seconds(31 / 60.0f);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> Cocktail::Finger() {
    constexpr int32_t REACTION = 30, PUSH = 10;
    constexpr float SPEED = 29.4f;
    auto* game = GetSceneController<Cocktail>();
    // No finger is given outside steps 30 to 40, so the touch begins at 30 and the lift after 40
    // makes the push. A missing game also gives none.
    if (!game || !game->MeasuresHere() || game->m_step < REACTION || game->m_step > REACTION + PUSH)
        return {};
    // The finger's y counts from the bottom, the glass's from the top. The 29.4 added each step
    // would by itself become a glass speed of 9.8, close to the 9.9 ValuesFor uses for CRAZY.
    const float foot = Stage::HEIGHT - game->m_bar.GlassOnScreen().y;
    return Vec2{300, foot + SPEED * static_cast<float>(game->m_step - REACTION)};
}

}  // namespace game::cocktail

namespace game {
// A const at namespace scope is private to its source file unless it is declared extern; constinit
// has it ready before any code runs.
extern constinit const MiniGame CocktailGame{.scene = {"Cocktail", MakeMiniGame<cocktail::Cocktail>},
                                             .finger = &cocktail::Cocktail::Finger};
}  // namespace game
