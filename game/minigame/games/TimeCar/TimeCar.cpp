/*
 * Runs a round from the opening to the wire and then hands over to the scenes that follow. Run is
 * the step of the rules and goes by m_phase: it waits for the pedal, moves the car, and starts the
 * effects as the wire comes near. The car is moved by Steer when it is driven here, by Follow
 * while another's play is still coming in, and by Replay once the final speed is known. Idle only
 * shows what m_car holds. Plays travel as three values, speed, pedal and a final flag, which
 * sndParam sends and ghostat returns.
 */
#include "game/minigame/games/TimeCar/TimeCar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/RestingFinger.h"
#include "game/ui/CommonLabel.h"

namespace game::timecar {
namespace {

constexpr int32_t BOMB_SECONDS = 6, THINKING = 45;
constexpr Vec2 BOMB_AT{375, 534};
constexpr int32_t TELL_EVERY = 10;     // steps
constexpr float LAST_STRETCH = 7000;   // on which a replay finds its speed
constexpr float LEFT_FOR_LATE = 3000;  // of the way, for who comes back after it was driven

// The last steps before the wire.
constexpr float CAT_REACHES = 60, CHARGES = 42, HOLDS_BREATH = 12, STRIKES = 6;
struct LoopRow {
    SeType sound;
    float volume;
};
constexpr LoopRow LOOPS[] = {{SeType::TOKAKE_SE01, 0.45f},
                             {SeType::TOKAKE_SE02, 0.6f},
                             {SeType::TOKAKE_SE06, 0.8f},
                             {SeType::CHOROCAR_ENGINE_IDOL, 0.6f},
                             {SeType::GIRI2_CRAZY_APPLAUSE_2, 0.8f},
                             {SeType::ZUZUCURE_WIND, 0.5f}};

constexpr CutinFacts CUTIN{
    .atlas = "AtlasTimeCar",
    .at = {0, 112},
    .width = 600,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 90}, .scale = 240 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, 120}}},
    .bubble = {.words = "誰にも\nチキン野郎とは\n呼ばせない！", .at = {-190, -30}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasTimeCar",
                               .pictures = {"op_tokikake01", "op_tokikake02"},
                               .text = "タップでアクセルオン！\n速度のギリギリを狙え！",
                               .operation = ConstantsType::GameOperationType::PRESS,
                               .fingerPos = {180, -160},
                               .changes = {{0.12f, 1, 0.05f}, {0.77f, 0, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void TimeCar::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::KIRO_METER_H, true);
}

std::vector<TimeCar::FirstData> TimeCar::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    // It is packed into the same number as the target, 256 above it: target 120 in a nimble car is
    // 376. That works because HIGHEST_TARGET is below 256.
    const int32_t isNimble = random.Int(0, 2);  // the same car for everybody
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        // The second number below is the target less 9 and less a draw, but at least 80: target
        // 120 with a draw of 5 gives 106.
        const int32_t above = random.Int(0, HIGHEST_TARGET - LOWEST_TARGET + 1);
        data.push_back(
            {LOWEST_TARGET + above + isNimble * 256, std::max(above - random.Int(0, 18) + 91, 80)});
    }
    return data;
}

int32_t TimeCar::Target() const {
    // The mask takes off the 256 of a nimble car, 376 becoming 120 again; the clamp keeps whatever
    // else arrives within the range of targets.
    return std::clamp(dataMinig(LOWEST_TARGET, HIGHEST_TARGET + 256) & 255, LOWEST_TARGET, HIGHEST_TARGET);
}
bool TimeCar::IsNimble() const { return dataMinig(LOWEST_TARGET, HIGHEST_TARGET + 256) >= 256; }

void TimeCar::Build() {
    for (const LoopRow& row : LOOPS) {
        CreateSeControll(row.sound);
        SetLoopSeControll(row.sound);
    }
    for (const SeType sound : {SeType::DEATHP_PICO, SeType::DIVING_WIND, SeType::ZUZUCURE_SPARK})
        CreateSeControll(sound);
    m_phase = Phase::STORY;
    m_signsLeft = 0;
    // Speed and distance fall back to 0 here, so the place on the way has to be set after this.
    m_car = {.isNimble = IsNimble()};
    m_told = {};
    m_isDown = m_hasChanged = m_hasCracked = false;
    m_time = m_waited = m_bannerStep = 0;
    m_loop = SeType::NONE;
    m_era = Era();
    m_cockpit = Cockpit();
    m_road.Build(*m_stage);
    m_rush.Build(*m_stage);
    if (hitorime()) {
        // The story plays within sight of the wire; TakeSeat puts the car back to the start
        // afterwards.
        m_car.distance = Road::BEFORE_WIRE;
    } else {
        TakeSeat();
    }
    m_road.Place(m_car.distance);
}

void TimeCar::Loop(SeType sound) {
    // Asking for the loop that already runs must not start it afresh.
    if (m_loop == sound) return;
    StopAllSeControll();
    m_loop = sound;
    // NONE has no row, so asking for it leaves silence.
    for (const LoopRow& row : LOOPS)
        if (row.sound == sound) PlaySeControll(sound, row.volume);
}

void TimeCar::Idle() {
    ++m_time;
    m_road.Idle();
    // The rush sets the road's width for this step, so it goes before Place. The fire starts at a
    // whole km/h above the target, just where ScoreOf says OVER: for 120 that is 121, not 120.5.
    m_rush.Idle(m_road, m_car.speed,
                m_phase == Phase::DRIVE && m_car.speed >= static_cast<float>(Target() + 1));
    m_road.Place(m_car.distance);
    m_era.Idle();
    m_cockpit.Idle(m_car.speed);
    if (m_loop == SeType::TOKAKE_SE01) {
        // From 0.6 at rest over 1.4 at 80 to 2.1 at 150. The wind grows with the square of the
        // speed and reaches 0.7 at 150.
        SetPitchSeControll(m_loop, (m_car.speed + 60) / 100);
        SetVolumeSeControll(SeType::DIVING_WIND, 0.7f * m_car.speed / FASTEST * m_car.speed / FASTEST);
    }
    // Half a sine wave every 30 steps: the mark hops up to 30 pixels and comes back, without ever
    // dipping below its place.
    if (m_pointer)
        setObjectPos(*m_pointer, {objectPos(*m_pointer).x,
                                  947 - 30 * std::sin(static_cast<float>(m_time % 30) * PI / 30)});
    if (!m_banner) return;
    ++m_bannerStep;
    // It slides in for 20 steps, rests for 40 and leaves in 20. Start puts it at 1875, which is
    // this curve at step 0: 375 + 3.75 * 400. At step 80 it is at -1125 and goes.
    const auto in = static_cast<float>(std::max(20 - m_bannerStep, 0)),
               out = static_cast<float>(std::max(m_bannerStep - 60, 0));
    setObjectPos(m_banner->gameObject(), {375 + 3.75f * (in * in - out * out), 567});
    if (m_bannerStep >= 80) m_banner->gameObject().Destroy();
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine TimeCar::Odem() {
    Loop(SeType::TOKAKE_SE02);
    if (hitorime()) co_await Story();
    Loop(SeType::CHOROCAR_ENGINE_IDOL);
    co_await waitCutin();
    OdemEnd();
}

void TimeCar::TakeSeat() {
    m_road.Strike();
    m_car.distance = 0;
    // Build, the opening and the turn may each come by here, but there is one cockpit for the
    // round.
    if (!m_cockpit.IsBuilt()) m_cockpit.Build(*m_stage, Target());
}

void TimeCar::OdemEnd() {
    TakeSeat();
    m_cockpit.AddPedal();
    m_cockpit.AddPlate();
}

// ---------------------------------------------------------------------------------------------------------
// The way to the wire

void TimeCar::TurnGame() {
    // Called again although the opening ends with it, so that a turn has seat, pedal and plate
    // without relying on the opening.
    OdemEnd();
    initTimeBomb(BOMB_SECONDS, BOMB_AT, true);
    if (m_turn.isOwn && !PlaysSubstitute()) ShowHint();
    m_phase = Phase::WAIT;
}

void TimeCar::ShowHint() {
    // Takes away an earlier pair first, since the new ones overwrite the only references to them.
    HideHint();
    m_hint = &mountText(m_stage->game(), "アクセルを踏んで加速しろ！",
                        {.at = {375, 667},
                         .size = 50,
                         .box = {720, 128},
                         .color = Color::Rgb(0xFF4040),
                         .outlineColor = {1, 1, 1},
                         .outline = 5,
                         .order = HINT})
                  ->gameObject();
    m_pointer = &drawZoomImage(m_stage->game(), Picture("mark"),
                               {.at = {645 + m_stage->margins().x / 2, 947}, .order = HINT})
                     ->gameObject();
}

void TimeCar::HideHint() {
    if (m_hint) m_hint->Destroy();
    if (m_pointer) m_pointer->Destroy();
}

void TimeCar::Start() {
    m_phase = Phase::DRIVE;
    HideHint();
    closeTimeBomb();
    if (!ContainPlayData()) ResetWaitSync();  // his first word was late; the wire has a wait of its own
    Sound(SeType::CHOROCAR_DAN);
    // Loop stops the other sounds when it changes, so the wind has to be started after it. The
    // wind begins silent, and Idle raises it with the speed.
    Loop(SeType::TOKAKE_SE01);
    m_cockpit.AddMirror(PlayerHead());
    PlayLoopSeControll(SeType::DIVING_WIND, 0);
    if (isSelfReconnected && ContainPlayData()) return;  // he sees no more than the end of it
    m_banner = drawZoomImage(m_stage->game(), Picture("start"), {.at = {1875, 567}, .order = HINT});
    m_bannerStep = 0;
}

void TimeCar::Press(bool isDown) {
    // The cockpit hears only of changes, as Steer, Follow and Replay call this again and again
    // with the same state.
    if (m_isDown == isDown) return;
    m_isDown = isDown;
    m_cockpit.Press(isDown);
}

void TimeCar::Steer() {
    const bool wasDown = m_isDown;
    const Vec3 pedal = objectPos(*m_cockpit.Pedal());
    const Rect area{pedal.x - 120, pedal.y - 350, 240, 400};
    // A new touch must land in the area, but a finger that already holds the pedal may slide out
    // of it without letting go.
    Press((m_isDown && m_finger.Holds(gameObject())) || m_finger.Takes(gameObject(), area));
    m_cockpit.Shake(!m_isDown && HasFingerOn(gameObject(), area));
    // Before the pedal is applied, so the step of the first touch already gathers speed.
    if (m_isDown && m_phase == Phase::WAIT) Start();
    // Stays set until it has been told, so a change between two messages goes out with the next
    // one, at most 10 steps later.
    m_hasChanged |= wasDown != m_isDown;
    m_car.Pedal(m_isDown);
    m_car.Roll();
    const float isDown = m_isDown ? 1.0f : 0.0f;
    if (m_car.distance >= WIRE) {
        // The 1 at the end makes it the final play, with the speed that carried the car over the
        // wire.
        sndParam({m_car.speed, isDown, 1});
    } else if (m_hasChanged && m_waited % TELL_EVERY == 0) {
        sndParam({m_car.speed, isDown, 0});
        m_hasChanged = false;
    }
}

// This phone may be some steps behind, so what he tells of his speed counts for more than its own sums.
void TimeCar::Follow() {
    const Values told = ghostat();
    // Only news resets his car; in between it runs on by the same pedal rules as a car driven
    // here.
    if (told != m_told) {
        m_told = told;
        m_his = {.speed = told[0], .isNimble = m_car.isNimble};
        Press(told[1] > 0);
    }
    m_his.Pedal(m_isDown);
    // The shown speed is drawn towards his instead of jumping with each message. Only m_car covers
    // the way; the distance in m_his is not used.
    m_car.speed = chuPos(m_car.speed, m_his.speed, 0.2f);
    m_car.Roll();
}

void TimeCar::Replay() {
    // Whatever he tells, nobody stops on the way.
    const float goal = std::max(ghostat()[0], ROLLING), left = WIRE - m_car.distance;
    // At 150 a step covers 100, so even the fastest car has 70 steps left in which to find its
    // speed.
    if (left < LAST_STRETCH) {
        m_car.speed = chuPos(m_car.speed, goal, 0.1f);
        // Closes the last small gap, so that the shown speed comes to rest on the goal itself.
        if (std::abs(m_car.speed - goal) < 0.05f) m_car.speed = goal;
    } else {  // nobody knows yet how it will end
        // Rises from 0 to 30 and back over 360 steps: with a goal of 120 the wanted speed wanders
        // between 115 and 145, over and under most likely targets. The car follows by at most 1 a
        // step.
        const float swing = 30 * std::sin(static_cast<float>(m_time % 360) * PI / 360);
        const float now = std::clamp(goal - 5 + swing, ROLLING, FASTEST);
        m_car.speed += std::clamp((now - m_car.speed) * 0.1f, -1.0f, 1.0f);
        // The pedal is shown down unless the car is more than about 2 too fast, so it seems to be
        // let go when the speed falls.
        Press(now > m_car.speed - 2);
    }
    m_car.Roll();
}

void TimeCar::Run() {
    if (m_phase == Phase::STORY || m_phase == Phase::SCENE) return;
    ++m_waited;
    const bool isMine = MeasuresHere();
    if (isMine) Steer();
    // For a play made here, the time running out or the wire being reached ends it. A negative
    // speed is TOO_LATE and leads past the wire, straight to its own scene.
    const bool isPlayed = IsPlayed(zeroTimeBomb() || m_car.distance >= WIRE);
    if (isPlayed && ghostat()[0] < 0) {
        m_phase = Phase::SCENE;
        m_cockpit.Shake(false);
        return Perform(TimeIsUp());
    }
    if (m_phase == Phase::WAIT) {
        // Somebody who is still driving is followed at once. If his play is already final, the car
        // first stands for THINKING steps, as if he were making up his mind, except for who has
        // just come back.
        const bool hasThought = m_waited >= THINKING || isSelfReconnected;
        if (!isMine && HasGhost() && (!isPlayed || hasThought)) Start();
        return;
    }
    if (!isMine && m_phase == Phase::DRIVE && m_car.distance < WIRE) {
        // Sets the car at 52000, which is past CAT_COMES, so the cat is shown in this same step.
        if (isPlayed && isSelfReconnected && m_car.distance < WIRE - LEFT_FOR_LATE)
            m_car = {ghostat()[0], WIRE - LEFT_FOR_LATE, m_car.isNimble};
        isPlayed ? Replay() : Follow();
    }
    CountSigns();
    if (m_car.distance >= CAT_COMES && !m_cockpit.HasCat()) {
        m_cockpit.ShowCat(isSelfReconnected);
        if (m_turn.isOwn) HidePlates(0.0f, false);  // it would lie on her face
        ShowWatching(false);
    }
    // Also on the step that crosses the wire, so crack and bolt come even if a fast car skips
    // their last steps.
    if (m_phase == Phase::DRIVE) ApproachWire();
    if (m_car.distance < WIRE) return;
    if (m_phase == Phase::DRIVE) ReachWire();
    // If the final play is not there yet, the car stays in WIRE, where it no longer moves, until
    // it comes.
    if (isPlayed) Arrive();
}

void TimeCar::CountSigns() {
    const int32_t left = Road::SignsAhead(m_car.distance);
    // Sounds only when the count has fallen, and only for 2, 1 and 0 left, at pitches 0.74, 0.87
    // and 1. The first call of a round merely stores the count, as m_signsLeft starts at 0.
    if (left >= std::exchange(m_signsLeft, left) || left >= Road::RED_SIGNS) return;
    SetPitchSeControll(SeType::DEATHP_PICO, 1.0f - 0.13f * static_cast<float>(left));
    PlaySeControll(SeType::DEATHP_PICO, 0.7f);
}

// The wire is above the picture by now: its light pours in, and everything holds its breath for the bolt.
void TimeCar::ApproachWire() {
    // Counted in steps, not in way, so that the climax takes equally long at any steady speed: at
    // 120 a step is 80, and charging begins 3360 before the wire. It turns negative once the wire
    // is passed, hence the limits at 0 below.
    const float steps = (WIRE - m_car.distance) / WayAt(m_car.speed);
    if (steps < CAT_REACHES) m_cockpit.ReachForDigits();
    if (steps < CHARGES) {
        m_cockpit.Feel("sweat");
        // Starts silent and only once; its volume then rises with the light.
        if (!IsPlaySeControll(SeType::ZUZUCURE_SPARK)) PlayLoopSeControll(SeType::ZUZUCURE_SPARK, 0);
        const float share = 1 - std::max(steps, 0.0f) / CHARGES;
        SetVolumeSeControll(SeType::ZUZUCURE_SPARK, share);
        m_rush.Charge(share);
    }
    // The exchange is reached only within the last 12 steps and lets the climax be ordered once,
    // with the steps still left as its delay: 6 steps give 0.1.
    if (steps < HOLDS_BREATH && !std::exchange(m_hasCracked, true))
        PlayClimax(SeType::TOKAKE_SE03, SeType::CLIMAX_BLAST, std::max(steps, 0.0f) / 60);
    if (steps < STRIKES) m_rush.Strike();
}

void TimeCar::ReachWire() {
    // Leaving DRIVE first is what keeps this to a single call, and it ends ApproachWire, which
    // would otherwise go on charging a rush that is removed.
    m_phase = Phase::WIRE;
    m_rush.Remove();
    m_cockpit.RemovePedal();
    m_cockpit.FreeDigits();
    m_flash = makeShadow(m_stage->ui(), {1, 1, 1}, FLASH);
    StopSeControll(SeType::ZUZUCURE_SPARK);
    m_cockpit.DropPlate();
    DeviceVibration();
}

void TimeCar::Arrive() {
    m_phase = Phase::SCENE;
    // The shown speed may differ from the one that counts: Replay never aims below 80, so a play
    // of 60 is put right here, before the scene.
    m_car.speed = ghostat()[0];
    const Score score = Grade();
    Loop(SeType::NONE);
    if (score.inEva != Eva::CHICKEN) Sound(SeType::TOKAKE_SE04);
    HidePlates(0.0f, false);
    Perform(Travel(score.inEva));
}

TimeCar::Values TimeCar::ValuesFor(GameResusltType grade) const {
    // The speeds are chosen to come out of ScoreOf as the wanted grade: 0 below is CRAZY, 11 is
    // NICE, 31 is CHICKEN, and 1 above is OVER.
    const auto target = static_cast<float>(Target());
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(picNPCData(80, 131)), 1, 1};
        case GameResusltType::CRAZY: return {target, 1, 1};
        case GameResusltType::NICE: return {target - 11, 1, 1};
        case GameResusltType::CHICKEN: return {target - 31, 1, 1};
        case GameResusltType::TIME_OVER:
            // Who has seen the car drive doesn't believe that it never started.
            if (m_phase == Phase::WIRE) return {target + 1 + static_cast<float>(Chance().Int(0, 8)), 1, 1};
            // The car has not been driven to the wire, so it may count as never started.
            return {TOO_LATE, 0, 1};
        default: return {target + 1, 1, 1};
    }
}

TimeCar::Values TimeCar::Kept(Values received) const {
    const float pedal = received[1] > 0 ? 1.0f : 0.0f, isFinal = IsFinal(received) ? 1.0f : 0.0f;
    // Being late is accepted only as a final word; a negative speed on the way is raised to the
    // slowest one below.
    if (received[0] < 0 && isFinal > 0) return {TOO_LATE, pedal, isFinal};
    // With the pedal up, Car::Pedal leaves a car at 0 standing for good, while from 0.2 it rolls
    // on.
    const float slowest = isFinal > 0 ? 0.0f : 0.2f;  // he who tells has started
    return {std::clamp(received[0], slowest, FASTEST), pedal, isFinal};
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> TimeCar::Finger() {
    auto* game = GetSceneController<TimeCar>();
    if (!game || !game->MeasuresHere() || !game->m_cockpit.Pedal()) return {};
    // Lets go above 118 for a target of 120. A step adds at most 1, so the speed stays at 119 or
    // less, and the pedal is pressed again once it has dropped.
    const bool isFast = game->m_car.speed > static_cast<float>(game->Target()) - 2;
    // Before the drive it waits THINKING steps and then presses, which starts the car.
    if (game->m_phase != Phase::DRIVE ? game->m_waited < THINKING : isFast) return {};
    return Vec2{645, Stage::HEIGHT - 1180};
}

}  // namespace game::timecar

namespace game {
extern constinit const MiniGame TimeCarGame{.scene = {"TimeCar", MakeMiniGame<timecar::TimeCar>},
                                            .finger = &timecar::TimeCar::Finger};
}  // namespace game
