/*
 * Runs a test of nerve: a girl eats her way along a stick towards the player, faster with each
 * step, and a tap has to stop her as late as possible. Build sets the stage, Odem plays the
 * opening, and TurnGame starts the approach that Run then moves on step by step. m_distance is
 * both her depth on the stage and the value that is measured. A tap sends it off, and Run brings
 * her to the value that comes back in ghostat() before it grades. The grade picks SheKisses or
 * SheIsStopped, which play the ending and close the game.
 */
#include "game/minigame/games/BrindleGame/BrindleGame.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/legacy/Motion.h"

namespace game::brindlegame {
namespace {

constexpr std::string_view ATLAS = "AtlasBrindleGame/";
constexpr Vec3 MIDDLE{375, 667, 0};
// Her lips are 156 * 0.25 = 39 stage units above her place; PlaceStick and SheIsStopped both rely
// on this product.
constexpr float GIRL_SCALE = 0.25f, LIPS = 156.0f;  // above her own place, in her own units
// Added to her speed at each step. StepsLeft counts with the same value.
constexpr float FASTER = 0.1f;
constexpr float EAR_FROM = 240.0f;  // the nearer, the more
constexpr int32_t SNOW_AT_FIRST = 10, MOST_SNOW = 400;
// STICK and HAND may share 100 because they hang below different roots, battle() and ui(). The box
// takes three orders, BOX to BOX + 2.
constexpr Order GIRL = 0, STICK = 100, BOX = 70, HAND = 100, BALLOON = 120;

// The stick from the player's mouth, below the screen's edge, to where she takes its other end; y down.
constexpr Vec3 STICK_NEAR{0, 75, 62}, STICK_FAR{0, -77, 538};
constexpr float STICK_WIDTH = 6.72f, BISCUIT = 0.85f;  // from there on it has no chocolate

// A place relative to MIDDLE, where the trunk's foot stands. Trees with a scale below 0.9 are
// drawn paler.
struct Tree {
    Vec2 at;
    float scale;
    std::string_view picture;
};
constexpr Tree TREES[] = {
    {{400, -220}, 0.5f, "tree_s"},  {{330, -210}, 0.7f, "tree_s"},  {{220, -220}, 0.8f, "tree_s"},
    {{30, -170}, 1.0f, "tree_l"},   {{-290, -220}, 0.5f, "tree_s"}, {{-460, -180}, 0.7f, "tree_s"},
    {{-360, -170}, 0.8f, "tree_s"}, {{-190, -150}, 1.0f, "tree_s"}, {{500, -60}, 1.0f, "tree_m"},
    {{-500, 80}, 1.0f, "tree_m"},   {{-320, 180}, 1.1f, "tree_m"},  {{320, 0}, 0.9f, "tree_m"},
    {{200, 280}, 1.2f, "tree_m"}};
// Size of a mound at scale 1: one with {1.4, 1.2} becomes 400.4 by 82.8.
constexpr Vec2 MOUND{286, 69};
struct Mound {
    Vec2 at, scale;
};
constexpr Mound MOUNDS[] = {
    {{-280, -150}, {1, 1}},      {{100, -150}, {0.8f, 0.8f}}, {{330, -70}, {1.2f, 1.2f}},
    {{-360, -30}, {1, 1}},       {{-100, 40}, {1, 1}},        {{-220, 130}, {1.3f, 1.2f}},
    {{330, 150}, {1.3f, 1.2f}},  {{-310, 250}, {1, 1}},       {{120, 330}, {1.1f, 1.1f}},
    {{260, 440}, {1.2f, 1.2f}},  {{-120, 460}, {1.4f, 1.2f}}, {{380, 520}, {1.6f, 1.3f}},
    {{-340, 560}, {1.5f, 1.2f}}, {{-90, 640}, {1.6f, 1.1f}},  {{200, 770}, {1.8f, 1.4f}}};

std::string Picture(std::string_view name) { return std::string(ATLAS) + std::string(name); }
// Steps until she is so near that a tap is worth most.
int32_t StepsLeft(float distance, float speed) {
    // Plays the coming steps ahead in the order that Run uses, first the distance and then the
    // speed; if Run changes, this must too. With 1.0 to go and a speed of 0.4, the steps 0.4, 0.5
    // and 0.6 make 3. Already at BEST or nearer it returns 0.
    constexpr float BEST = static_cast<float>(NEAREST) + 13.0f;
    int32_t steps = 0;
    for (; distance > BEST; ++steps, speed += FASTER) distance -= speed;
    return steps;
}
// Up and down in `tall` steps, highest at `peak`: 0 to 1 and back.
float Throw(float step, float peak, float tall) {
    // Two half parabolas that meet at the peak, so rise and fall can take different times.
    // Throw(0, 10, 26) is 0, at step 10 it is 1, at 18 it is 0.75 and at 26 it is 0 again. Needs 0
    // < peak < tall; after tall the result turns negative.
    const float way = (step - peak) / (step < peak ? peak : tall - peak);
    return 1.0f - way * way;
}

constexpr CutinFacts CUTIN{
    .atlas = "AtlasBrindleGame",
    .at = {0, 130},
    .width = 560,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE,
                .at = {-50, -10},
                .angles = {0, 0, 5},
                .scale = 300 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {-44, 107}}},
    .bubble = {.words = "えええ！？", .wordsSize = 60, .at = {-200, 20}, .size = {429, 286}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasBrindleGame",
                               .pictures = {"op_brindy_game01", "op_brindy_game03", "op_brindy_game02"},
                               .text = "キッスギリギリで\nタップして止めろ！",
                               .fingerPos = {40, -50},
                               .changes = {{0.0f, 0, 0.0f}, {0.2f, 1, 0.1f}, {0.41f, 2, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void BrindleGame::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::CENTI_METER_F1, false);
}

// One pair for each player: the speed in hundredths, which TurnGame divides by 100, and a distance
// at which to stop. The ranges go with dataMinig(40, 260) and picNPCData(160, 230) below, with an
// upper bound one higher here.
std::vector<BrindleGame::FirstData> BrindleGame::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        const int32_t speed = random.Int(40, 261);
        data.push_back({speed, random.Int(160, 231)});
    }
    return data;
}

void BrindleGame::Build() {
    m_isComing = false;
    m_distance = FIRST_DISTANCE;
    m_stage->SetBase({0, 0, 500});
    m_stage->btCamZoom(260);
    m_stage->scamOn(1, Stage::BACKGROUND);
    BuildScenery();
    GameObject* snow = makeModel(m_stage->ui(), "BrindleGame/eff_snow", {.at = {375, -60}, .order = -10});
    // SetSnow drives this emitter and does nothing to it while it is unset, so it is fetched
    // before the first call.
    m_blizzard = snow->FindBelow("emit_blizzard")->GetComponent<ParticleSystem>();
    SetSnow(SNOW_AT_FIRST);
    m_girl = makeModel(m_stage->battle(), "BrindleGame/lilian",
                       {.scale = {GIRL_SCALE, GIRL_SCALE}, .order = GIRL});
    PlaceGirl(FIRST_DISTANCE);
    const Vec2 margins = m_stage->margins();
    // Glowing edges, invisible until BeatHeart gives them alpha. The second is mirrored by its
    // scale of -1, so from the right edge it also reaches inwards. The margins carry both out to
    // the real edges of a screen larger than 750 by 1334.
    for (size_t i = 0; i < m_pulses.size(); ++i)
        m_pulses[i] = drawZoomImage(m_stage->ui(), Picture("pulse"),
                                    {.at = {i == 0 ? -margins.x : 750 + margins.x, 667},
                                     .pivot = Pivot::LEFT,
                                     .size = {160, 1334 + 2 * margins.y},
                                     .scale = {i == 0 ? 1.0f : -1.0f, 1},
                                     .color = {1, 1, 1, 0},
                                     .order = -5});
}

void BrindleGame::BuildScenery() {
    GameObject& far = m_stage->clipped();
    const Color sky[] = {Color::Rgb(0x7D8FA8), Color::Rgb(0x7D8FA8), Color::Rgb(0xE1E0DF)};
    const Color field[] = {Color::Rgb(0xEFF4FB), Color::Rgb(0xCAD3E1), Color::Rgb(0xCAD3E1)};
    // The sky ends at 430 and the field begins at 429: one unit of overlap, so no gap shows at the
    // horizon.
    makeGrad(far, sky, false, {.at = {375, 430}, .pivot = Pivot::BOTTOM, .size = {1100, 900}});
    makeGrad(far, field, false, {.at = {375, 429}, .pivot = Pivot::TOP, .size = {1100, 1300}});
    // All mounds go into one mesh and share order 2, below the trees' 3.
    std::vector<FreeQuad> mounds;
    for (const Mound& mound : MOUNDS) mounds.push_back({Vec3(mound.at), MOUND * mound.scale});
    drawFreeMesh(far, Picture("mound"), mounds, {.at = MIDDLE, .order = 2});
    for (const Tree& tree : TREES)
        drawZoomImage(far, Picture(tree.picture),
                      {.at = MIDDLE + Vec3(tree.at),
                       .pivot = Pivot::BOTTOM,
                       .scale = {tree.scale, tree.scale},
                       .color = {1, 1, 1, tree.scale < 0.9f ? 0.65f : 1.0f},  // in the haze
                       .order = 3});
}

// More snow up to 150, and faster snow from 120 on: level 240 means a rate of 150 at double speed.
// At 120 the speed is exactly 1, so there is no jump. Above 320 nothing changes any more.
void BrindleGame::SetSnow(int32_t level) {
    m_snow = level;
    if (!m_blizzard) return;
    m_blizzard->settings.rate = static_cast<float>(std::min(level, 150));
    m_blizzard->settings.simulationSpeed =
        level < 120 ? 1.0f : static_cast<float>(std::min(level, 320)) / 120.0f;
}

void BrindleGame::BeatHeart() {
    constexpr int32_t BEATS[] = {60, 45, 30, 15};
    // Beats fall 60, 45, 30 and 15 steps before the best moment. Comparing for equality is enough,
    // as StepsLeft sinks by one with each step of the approach.
    const auto beat = std::ranges::find(BEATS, StepsLeft(m_distance, m_speed));
    if (beat != std::end(BEATS)) {
        // The four beats grow from 0.55 through 0.7 and 0.85 to 1, and the sound's volume with
        // them.
        m_pulse = 0.55f + 0.15f * static_cast<float>(beat - BEATS);
        Sound(SeType::CHOCO_BEAT, 1.4f * m_pulse);
    }
    // After 15 steps about 15 percent of a beat is left, so the edges have nearly faded when the
    // next one comes.
    m_pulse *= 0.88f;
    for (const Ref<SpriteRenderer>& edge : m_pulses) edge->SetColor({1, 1, 1, m_pulse});
}

// What hides below her hood.
void BrindleGame::ShowEar(float part) {
    // Grows in height only; at 0 it is switched off instead of being drawn flat.
    GameObject* ear = m_girl->FindBelow("ear_l");
    ear->SetActive(part > 0.0f);
    ear->transform().SetLocalScale({1, part, 1});
}

void BrindleGame::Act(int32_t act) {
    auto* animator = m_girl->GetComponent<Animator>();
    // SheIsStopped and SheKisses switch the animator off to freeze her. Switched on here again, it
    // can follow the act that is asked for.
    animator->SetEnabled(true);
    animator->SetInteger("act", act);
}
void BrindleGame::Next() { m_girl->GetComponent<Animator>()->SetTrigger("next"); }

void BrindleGame::PlaceGirl(float distance) {
    // Held at KISS even if the distance runs below it. Nearer also means lower on the screen: 100
    // units closer move her down by 19.
    const float near = std::max(distance, static_cast<float>(KISS));
    setObjectPos(*m_girl, {375, 577 + 0.19f * (FIRST_DISTANCE - near), near});
}

// What is farther than her lips, she has eaten.
void BrindleGame::PlaceStick() {
    if (!m_stick) return;
    const Vec3 girl = objectPos(*m_girl);
    // While she is farther away than the stick's end it keeps its full length; once nearer, its
    // end is at her lips. The places are relative to MIDDLE, where HoldStick puts the holder.
    const Vec3 end =
        girl.z < STICK_FAR.z ? Vec3(0, girl.y - MIDDLE.y - LIPS * GIRL_SCALE, girl.z) : STICK_FAR;
    const Vec3 way = STICK_FAR - STICK_NEAR;
    // The part of the stick that is left, never less than the bare 0.15 at the player's end. That
    // also keeps the division in the next line away from zero.
    const float left = std::max((end.z - STICK_NEAR.z) / way.z, 1.0f - BISCUIT);
    // The chocolate's border stays where it is while the stick gets shorter. With her at z = 300
    // half is left, and 0.15 / 0.5 = 0.3 of that half ends at z = 133.4, just as on the whole
    // stick.
    const Vec3 places[] = {end, Lerp(STICK_NEAR, end, (1.0f - BISCUIT) / left), STICK_NEAR};
    // From her end to the player's, one place for each of the three CUTS in HoldStick.
    for (size_t i = 0; i < std::size(places); ++i) {
        m_stick->sections[i].along = places[i].y;
        m_stick->sections[i].z = places[i].z;
    }
    m_stick->Changed();
}

void BrindleGame::HoldStick(float shift) {
    constexpr float CUTS[] = {0.0f, BISCUIT, 1.0f};
    // Made at the first call. OdemEnd and TurnGame call with 0, so the stick is there and in its
    // place even if the opening didn't get that far. PlaceStick reads the girl's position, so
    // Build must have made her.
    if (!m_stickHolder) {
        m_stickHolder = makeGameObject(m_stage->battle(), "stick");
        m_stick = drawZaku(*m_stickHolder, Picture("stick_held"), 2, false,
                           {.size = {STICK_WIDTH, 400}, .order = STICK}, CUTS);
        PlaceStick();
    }
    setObjectPos(*m_stickHolder, MIDDLE + Vec3(0, shift, 0));
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine BrindleGame::Say(std::string text, float scale, bool shouts, int32_t steps) {
    // Awaited, it holds the scene until the balloon has closed; given to StartRoutine, it lets the
    // scene go on under the words. Shouting changes the frame and the height, shakes the balloon
    // and mutes its voice.
    m_fuki.migAllFuki(m_stage->ui(), std::move(text),
                      {.at = {375, shouts ? 385.0f : 400.0f},
                       .frame = shouts ? BalloonFrame::CUT : BalloonFrame::MARU,
                       .steps = steps,
                       .scale = scale,
                       .size = 42,
                       .isTyped = true,
                       .isWide = true,
                       .isMute = shouts,
                       .shakes = shouts,
                       .order = BALLOON});
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

Routine BrindleGame::Odem() {
    if (hitorime()) {
        co_await Steps(10);
        co_await Say("人狼が夜にコソコソ\n人を襲うのは\n臆病だからよ", 1.15f, false, 90);
        Sound(SeType::CHOCO_VS, 1.0f, 15 / 60.0f);
        co_await Say("このチョコ棒\nゲームで証明\nしてあげるわ！", 1.2f, true, 90);
    }
    co_await waitCutin();
    co_await Steps(30);
    co_await BoxComes();
    ShowWatching(false);                          // it would lie on the stick, and on her lips
    for (int32_t step = 1; step <= 60; ++step) {  // the stick slides between the player's lips
        const auto rest = static_cast<float>(60 - step);
        // Starts about 209 units too low and slows down until it reaches 0 at step 60.
        HoldStick(0.06f * rest * rest);
        co_await NextFrame();
    }
    co_await Steps(30);
    Sound(SeType::CHOCO_KAZE1);
}

void BrindleGame::OdemEnd() { HoldStick(0.0f); }

// A box pops up, one stick flies out of it and into the player's mouth.
Routine BrindleGame::BoxComes() {
    struct Place {
        Vec2 at;
        float angle;
    };
    constexpr Place STICKS[] = {{{-96, 46}, 13}, {{-54, 61}, 16}, {{-18, 87}, 14}, {{31, 116}, 18}};
    // Below the screen; the first step of the loop already moves it.
    Ref<GameObject> box = makeGameObject(m_stage->ui(), "box", {375, 2667});
    drawZoomImage(*box, Picture("box_back"), {.at = {0, -72}, .order = BOX});
    Ref<SpriteRenderer> stick;
    // After the loop `stick` holds the last one drawn, at angle -18, and that is the one that
    // flies. The sticks' order lies between the back and the front of the box.
    for (const Place& place : STICKS)
        stick = drawZoomImage(
            *box, Picture("stick"),
            {.at = Vec3(place.at - Vec2{0, 240}), .angles = {0, 0, -place.angle}, .order = BOX + 1});
    drawZoomImage(*box, Picture("box_front"), {.at = {0, 200}, .order = BOX + 2});
    for (int32_t step = 1; step <= 70; ++step) {
        const auto rest = static_cast<float>(std::max(40 - step, 0));
        // Rises from below, is back at 900 at step 20, overshoots to 750 at step 30 and settles at
        // 900 from step 40 on.
        setObjectPos(*box, {375, 900 + 30 * (0.05f * rest * rest - rest)});
        co_await NextFrame();
    }
    Sound(SeType::CHOCO_DASU);
    // Its place inside the box plus the box's own: (31, -124) and (375, 900) give (406, 776). Read
    // before the parent changes, since objectPos is added up here from both.
    const Vec3 from = objectPos(stick->gameObject()) + objectPos(*box);
    // Taken out of the box first, because the box is destroyed while the stick is still in the
    // air.
    stick->gameObject().SetParent(&m_stage->ui(), Keep::WORLD);
    for (int32_t step = 1; step <= 90; ++step) {
        const auto time = static_cast<float>(step);
        if (step <= 20) setObjectPos(*box, {375, 900 + 3 * time * time});
        if (step == 21) box->Destroy();
        // Highest near step 40. The drift of 14 a step brings it to 1260 below its start at step
        // 90, out of sight.
        setObjectPos(stick->gameObject(), {from.x, from.y - 420 * Throw(time, 40, 90) + 14 * time});
        // Starts from the -18 degrees at which it stood in the box.
        stick->transform().SetLocalAngles({0, 0, -18 + 10 * time});
        co_await NextFrame();
    }
    stick->gameObject().Destroy();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void BrindleGame::TurnGame() {
    HoldStick(0.0f);
    ShowWatching(false);  // also for who comes back
    // In hundredths: 40 becomes 0.4 units a step.
    m_speed = static_cast<float>(dataMinig(40, 260)) / 100.0f;
    m_distance = FIRST_DISTANCE;
    m_snow = SNOW_AT_FIRST;
    m_step = 0;
    // Opens Run, which returns at once until this is set.
    m_isComing = true;
    Act(1);
    Sound(SeType::CHOCO_SE11);
}

void BrindleGame::Run() {
    if (!m_isComing) return;
    ++m_step;
    const bool isEating = m_distance < LAST_DISTANCE + 100 && m_distance > static_cast<float>(NEAREST);
    // The crunching quickens from every 24th step to every 8th, reached at step 96. The lower
    // bound also keeps the divisor above zero.
    if (m_step % std::max(24 - m_step / 6, 8) == 0 && isEating) Sound(SeType::CHOCO_PORI);
    BeatHeart();
    // Begins at 240 and is fully out, at 0.6, from 204 on.
    ShowEar(std::clamp((EAR_FROM - m_distance) / 60.0f, 0.0f, 0.6f));
    m_distance -= m_speed;
    m_speed += FASTER;
    m_snow = std::min(m_snow + (m_snow < 150 ? 1 : 2), MOST_SNOW);
    const bool isTooLate = m_distance < static_cast<float>(NEAREST);
    // A tap counts only where this play is measured and before she has passed NEAREST. Beyond
    // FARTHEST it sends nothing and merely shows a hand that falls short, one at a time.
    if (MeasuresHere() && touch().hasDropped && !isTooLate) {
        if (m_distance < static_cast<float>(FARTHEST))
            sndParam({std::floor(m_distance), 0, 0});
        else if (!m_reaching)
            StartRoutine(ReachInVain());
    }
    const bool isPlayed = IsPlayed(isTooLate);
    if (!isPlayed) {
        // Holds her at NEAREST and takes back this step's gain, so she neither comes closer nor
        // grows faster while the value is awaited.
        if (isTooLate) {  // waits for what his phone tells
            m_distance = static_cast<float>(NEAREST);
            m_speed -= FASTER;
        }
    } else {
        const float stop = ghostat()[0];
        // Within one step of the value she is set exactly on it, so the distance shown is the one
        // that is graded. Farther away she simply keeps coming.
        if (std::abs(m_distance - stop) <= m_speed) {
            m_distance = stop;
            m_isComing = false;
        } else if (m_distance < stop) {
            // The next step subtracts the speed again, so she goes back by about one speed a step,
            // not two.
            m_distance += 2.0f * m_speed;  // his play came late: she goes back to it
        }
    }
    // She is placed before the stick, whose end is read from her position.
    PlaceGirl(m_distance);
    PlaceStick();
    // What follows runs once for a play: m_isComing is now false, and the next call returns at the
    // top.
    if (m_isComing) return;
    ShowEar(0.0f);
    for (const Ref<SpriteRenderer>& edge : m_pulses) edge->SetColor({1, 1, 1, 0});
    LeaveMusicFor(SeType::CHOCO_KAZE2, 0.5f, 0.4f);
    SoundManager::instance().StopSe(0.0f);
    m_score = Grade();
    Perform(m_score.inEva == Eva::OVER ? SheKisses() : SheIsStopped());
}

Score BrindleGame::createScore() { return ScoreOf(ToInt(ghostat()[0])); }

// A distance for each wanted grade, the smaller the bolder. NONE draws one at random, and the
// grades without a case of their own end in a kiss.
BrindleGame::Values BrindleGame::ValuesFor(GameResusltType grade) const {
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(picNPCData(160, 230)), 0, 0};
        case GameResusltType::CRAZY: return {145, 0, 0};
        case GameResusltType::NICE: return {175, 0, 0};
        case GameResusltType::CHICKEN: return {245, 0, 0};
        default: return {KISS, 0, 0};
    }
}

BrindleGame::Values BrindleGame::Kept(Values received) const {
    // Brings a received value into KISS to FARTHEST and to whole units, as Run does before it
    // sends. The two unused places become 0.
    return {std::floor(std::clamp(received[0], static_cast<float>(KISS), static_cast<float>(FARTHEST))), 0,
            0};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine BrindleGame::StormEnds() {
    // At most 20 steps, since the level is capped at MOST_SNOW, 400.
    while (m_snow > 0) {
        SetSnow(std::max(m_snow - 20, 0));
        co_await NextFrame();
    }
}

// A tap before she is near enough: his arm is too short.
Routine BrindleGame::ReachInVain() {
    constexpr int32_t STEPS = 26;
    Sound(SeType::ACTION, 0.5f);
    m_reaching = drawZoomImage(m_stage->ui(), Picture("hand"),
                               {.pivot = Pivot::TOP, .size = Vec2{549, 1085} * 0.6f, .order = HAND});
    const float below = 1340 + m_stage->margins().y;
    // Ends early when the approach is over, so the hand doesn't stay in the ending's picture. The
    // tip is highest, at 900, at step 10 and is gone again at step 26.
    for (int32_t step = 0; step <= STEPS && m_isComing; ++step) {
        const auto time = static_cast<float>(step);
        setObjectPos(m_reaching->gameObject(), {395, below - (below - 900) * Throw(time, 10, STEPS)});
        m_reaching->transform().SetLocalAngles({0, 0, 6 * std::sin(time * 0.8f)});
        co_await NextFrame();
    }
    m_reaching->gameObject().Destroy();
}

// The player's palm, right in her face.
Routine BrindleGame::SheIsStopped() {
    // Freezes her in the pose of the tap; Act in the ending's scene wakes her.
    m_girl->GetComponent<Animator>()->SetEnabled(false);
    // With a record of 0 there is no stick left to show.
    if (m_score.inRecord == 0 && m_stickHolder) m_stickHolder->Destroy();
    DeviceVibration();
    PlayClimax(SeType::CHOROCAR_DAN, SeType::CLIMAX_SLAM);
    const Vec3 girl = objectPos(*m_girl);
    const Vec2 lips = m_stage->transUIPos(girl - Vec3(0, LIPS * GIRL_SCALE));
    // The nearer she is, the larger the hand: at 250 it is 1.6, and from about 222 on it stays at
    // 1.8.
    const float size = std::min(1.8f, 400.0f / girl.z);
    Ref<SpriteRenderer> hand = drawZoomImage(m_stage->ui(), Picture("hand"),
                                             {.at = Vec3(lips) - Vec3(0, 130 * size),
                                              .pivot = Pivot::TOP,
                                              .size = Vec2{549, 1085} * size,
                                              .order = HAND});
    // Shake and retreat are added to these first places, not to the last ones, so they can't
    // drift.
    const Vec3 base = m_stage->Base(), place = objectPos(hand->gameObject());
    for (int32_t step = 1; step <= 120; ++step) {
        const auto time = static_cast<float>(step), rest = static_cast<float>(std::max(30 - step, 0));
        // A throb every five steps that dies away: 1.25 at step 5, and exactly 1 from step 30.
        const float pulse = 1.0f + std::cos(static_cast<float>(step % 5) * PI / 5.0f) * rest / 100.0f;
        if (step <= 30) {
            hand->transform().SetLocalScale({pulse, pulse, 1});
            // At step 30 the rest is 0, so the stage ends exactly on its base.
            m_stage->SetBase(base + Vec3(0, rest * std::sin(time * PI / 3.0f) * 0.4f));
        }
        // Twelve steps of 140 pull the hand 1680 down, out of the picture, before it is destroyed
        // at step 63.
        if (step > 50 && step <= 62) setObjectPos(hand->gameObject(), place + Vec3(0, (time - 50) * 140.0f));
        if (step == 50) m_girl->FindBelow("hirihiri_01")->SetActive(true);
        if (step == 63) hand->gameObject().Destroy();
        if (m_snow > 0) SetSnow(std::max(m_snow - 20, 0));
        co_await NextFrame();
    }
    HidePlates(0.5f, false);
    co_await SheBacksOff(m_score.inEva == Eva::CRAZY ? 30 : 60);
    co_await Steps(20);
    // OVER doesn't come here, as Run sends it to SheKisses; what remains after CRAZY and NICE is
    // the timid ending.
    if (m_score.inEva == Eva::CRAZY) {
        Sound(SeType::CHOCO_SE12);
        co_await CrazyScene();
    } else if (m_score.inEva == Eva::NICE) {
        co_await NiceScene();
    } else {
        co_await ChickenScene();
    }
    closeGame();
}

Routine BrindleGame::SheKisses() {
    m_girl->GetComponent<Animator>()->SetEnabled(false);
    PlayClimax(SeType::CHOCO_NG, SeType::CLIMAX_SLAM);
    if (m_stickHolder) m_stickHolder->Destroy();
    DeviceVibration();
    Ref<SpriteRenderer> mark =
        drawZoomImage(m_stage->ui(), Picture("kiss_mark"), {.at = {375, 640}, .order = HAND});
    for (int32_t step = 1; step <= 20; ++step) {
        // Swells to 1.225 at step 5, shrinks to 0.925 at step 15 and is back at 1 at step 20.
        const float size = 1.0f + 0.3f * std::sin(static_cast<float>(step) * PI / 10.0f) *
                                      static_cast<float>(20 - step) / 20.0f;
        mark->transform().SetLocalScale({size, size, 1});
        co_await NextFrame();
    }
    co_await StormEnds();
    co_await Steps(60);
    HidePlates(0.5f, false);
    co_await SheBacksOff(60);
    // The mark stays on the glass while she backs off, and fades over 20 steps afterwards.
    for (int32_t rest = 19; rest >= 0; --rest) {
        mark->SetColor({1, 1, 1, static_cast<float>(rest) / 20.0f});
        co_await NextFrame();
    }
    mark->gameObject().Destroy();
    co_await OverScene();
    closeGame();
}

Routine BrindleGame::SheBacksOff(int32_t steps) {
    // m_distance itself stays as graded; only her figure moves. She starts fast and slows down,
    // with three quarters of the way done at half time, and ends exactly at LAST_DISTANCE.
    const float from = m_distance;
    for (int32_t rest = steps - 1; rest >= 0; --rest) {
        const float way = static_cast<float>(rest) / static_cast<float>(steps);
        PlaceGirl(from + (LAST_DISTANCE - from) * (1.0f - way * way));
        co_await NextFrame();
    }
}

std::string BrindleGame::RecordText() const {
    // The record counts tenths: 123 reads "12.3cm" and 7 reads "0.7cm".
    return ToText(m_score.inRecord / 10) + "." + ToText(m_score.inRecord % 10) + "cm";
}

Routine BrindleGame::CrazyScene() {
    Act(10);
    co_await Steps(60);
    // Not awaited: she speaks while the steps below run.
    StartRoutine(
        Say((m_score.inRecord == 0 ? "残りゼロ" : RecordText()) + "なんて\nやるわね", 1.0f, false, 60));
    co_await Steps(100);
    // Tested because SheIsStopped has already removed the stick when the record is 0.
    if (m_stickHolder) m_stickHolder->Destroy();
    co_await TheyVote();
    Next();
    co_await Say("アゴは\n関係ないでしょ！", 1.1f, true, 60);
    co_await Steps(20);
}

// The villagers have seen something else, and it grows with each hand. One of them isn't sure at first.
Routine BrindleGame::TheyVote() {
    // Steps at which the hands go up. The third peeps out between 130 and 170 and goes down again
    // before it rises for good at 196; END leaves it its 14 steps.
    constexpr int32_t RISES[] = {50, 80, 196}, PEEPS = 130, PEEPED = 40, END = 210;
    Ref<GameObject> vote = makeGameObject(m_stage->ui(), "vote", {375, 1030});
    drawZoomImage(*vote, Picture("vote"), {.order = BALLOON});
    std::array<Ref<SpriteRenderer>, 3> arms;
    GameObject& chin = *m_girl->FindBelow("chin");
    for (size_t i = 0; i < arms.size(); ++i)
        arms[i] = drawZoomImage(*vote, Picture("vote_hand"),
                                {.at = {static_cast<float>(i) * 150 - 150, 150},
                                 .pivot = Pivot::BOTTOM,
                                 .scale = {1, 0},
                                 .order = BALLOON + 1});
    for (int32_t step = 1; step <= END; ++step) {
        const auto rest = static_cast<float>(std::max(20 - step, 0));
        // The board unfolds from flat to full height in 20 steps.
        vote->transform().SetLocalScale({1, 1 - rest * rest / 400.0f, 1});
        float votes = 0.0f;
        for (size_t i = 0; i < arms.size(); ++i) {
            const int32_t time = step - RISES[i];
            if (time == 0) Sound(i == 0 ? SeType::CHOCO_SE13 : SeType::CHOCO_DASU);
            const auto up = static_cast<float>(std::clamp(time, 0, 14));
            // The factor 1.24 drives the sine past 1, where it is cut off: a hand is up after 6
            // steps and stays there, since its time stops at 14.
            float rise = std::min(1.0f, std::sin(up * PI / 20.0f) * 1.24f);
            // Half a sine wave: up to 0.4 at step 150 and back to 0.
            if (i == 2 && step > PEEPS && step < PEEPS + PEEPED)
                rise = 0.4f * std::sin(static_cast<float>(step - PEEPS) * PI / PEEPED);
            arms[i]->transform().SetLocalScale({1, rise, 1});
            votes += rise;
        }
        chin.SetActive(votes > 0.0f);
        // The chin follows the sum of the hands: 0.8 of its size with one up, 1.25 with two and
        // 1.7 with all three.
        chin.transform().SetLocalScale({1, 0.35f + 0.45f * votes, 1});
        co_await NextFrame();
    }
}

Routine BrindleGame::NiceScene() {
    Act(11);
    co_await Steps(60);
    StartRoutine(
        Say(RecordText() + "、\nまあまあね^NPまあ私のチョコ\n棒占いでは\nあなたは白よ", 1.1f, false, 90));
    co_await Steps(100);
    if (m_stickHolder) m_stickHolder->Destroy();
    Next();
    Sound(SeType::CHOCO_SE14, 1.0f, 20 / 60.0f);
    co_await Steps(160);
}

Routine BrindleGame::ChickenScene() {
    Act(12);
    co_await Steps(60);
    StartRoutine(Say("フフフ、\n臆病なのね", 1.0f, false, 90));
    co_await Steps(140);
    if (m_stickHolder) m_stickHolder->Destroy();
    Sound(SeType::CHOCO_VS, 1.0f, 5 / 60.0f);
    StartRoutine(Say("つまりあなたが\n人狼よ！", 1.1f, true, 90));
    // Lets the balloon open before she changes her pose.
    co_await Steps(2);
    Next();
    Ref<ConcentrationLineObject> lines = ConcentrationLineObject::CreateObject(
        &m_panelUI->gameObject(), ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    lines->gameObject().SetActive(true);
    lines->SetSimulationSpeed(3.0f);
    Ref<SpriteRenderer> word =
        drawZoomImage(m_stage->ui(), Picture("txt_baan"), {.at = {375, 1130}, .order = HAND});
    for (int32_t step = 1; step <= 158; ++step) {
        const auto rest = static_cast<float>(std::max(12 - step, 0));
        // The word slams in from 3.2 times its size to 1 at step 12; the phone shakes shortly
        // after, at step 18.
        word->transform().SetLocalScale({1 + rest * 0.2f, 1 + rest * 0.2f, 1});
        if (step == 18) DeviceVibration();
        co_await NextFrame();
    }
    lines->gameObject().Destroy();
    word->gameObject().Destroy();
}

// She has been the werewolf all the time, and a butler brings the news.
Routine BrindleGame::OverScene() {
    Act(13);
    co_await Steps(60);
    StartRoutine(Say("ああー\n美味しかった", 1.0f, false, 90));
    co_await Steps(20);
    Next();
    Sound(SeType::CHOCO_SE15, 1.0f, 55 / 60.0f);
    co_await Steps(120);
    const float low = m_stage->margins().y;  // it stands on the screen's lower edge
    Ref<GameObject> panel = makeGameObject(m_stage->ui(), "panel", {375, 2967});
    drawZoomImage(*panel, Picture("panel"), {.order = HAND});
    // A child of the panel, so the butler rises with it.
    Ref<GameObject> butler =
        makeModel(*panel, "butler_zovuve", {.at = {-170, 60}, .scale = {1.5f, 1.5f}, .order = HAND + 1});
    for (int32_t rest = 39; rest >= 0; --rest) {
        // Comes up from about 913 below its final place, more slowly towards the end.
        setObjectPos(*panel, {375, 967 + low + static_cast<float>(rest * rest) * 0.6f});
        co_await NextFrame();
    }
    co_await Steps(20);
    butler->GetComponent<Animator>()->SetInteger("act", 1);
    m_fuki.migAllFuki(m_stage->ui(), "リリアンによる\n犠牲者が\n発見されました",
                      {.at = {530, 990 + low},
                       .steps = 90,
                       .scale = 1.1f,
                       .size = 38,
                       .isTyped = true,
                       .isFlipped = true,
                       .voice = BalloonVoice::BEAR,
                       .order = BALLOON});
    // His act 1 lasts as long as the balloon is open; then he returns to 0.
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    butler->GetComponent<Animator>()->SetInteger("act", 0);
    co_await Steps(20);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> BrindleGame::Finger() {
    auto* game = GetSceneController<BrindleGame>();
    // No finger until she is at 165 or nearer, nor where the play isn't measured here or she isn't
    // coming; an empty result means no touch.
    if (!game || !game->MeasuresHere() || !game->m_isComing || game->m_distance > 165.0f) return {};
    return Vec2{375, 667};
}

}  // namespace game::brindlegame

namespace game {
// A const object at namespace scope would be local to its file without extern. constinit has it
// filled in before any code runs, so start-up code elsewhere can read it.
extern constinit const MiniGame BrindleGameGame{
    .scene = {"BrindleGame", MakeMiniGame<brindlegame::BrindleGame>},
    .finger = &brindlegame::BrindleGame::Finger};
}  // namespace game
