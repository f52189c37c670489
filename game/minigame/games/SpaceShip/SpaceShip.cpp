/*
 * Runs one turn at the cannon, from the story to the call of an ending. Build resets the state,
 * Odem tells the story, and TurnGame sets up the console and opens the WAIT phase, from which Run
 * leads through CHARGE to SHOT. Run decides and Idle animates: they share m_phase, m_charge and
 * m_distance, and Idle's drift of the comet is also Run's clock. The player's own press is not
 * acted out directly: its charge goes out through sndParam, and Run plays towards the value that
 * ghostat() gives, so a player's shot and a watched one take the same path.
 */
#include "game/minigame/games/SpaceShip/SpaceShip.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/RestingFinger.h"
#include "game/minigame/legacy/Stage.h"
#include "game/ui/CommonLabel.h"

namespace game::spaceship {
namespace {

constexpr Order MOON = 1, RABBITS = 2, GLOBE = 4, DAMAGE = 5, SHIP = 20, COMET = 36, CONSOLE = 70, GAUGE = 72,
                CAT = 80, HINT = 100;
constexpr Vec2 SHIP_AT{605, 517}, MUZZLE{495, 457}, BUTTON{470, 1097};
// BUTTON is the console's place {450, 1057} plus the button's {20, 40} on it, so all three must
// move together. The area is centred on it and stays put while the button sinks.
constexpr Rect BUTTON_AREA{BUTTON.x - 100, BUTTON.y - 75, 200, 150};
constexpr Vec2 DIAL{13, -75};                          // the needle's axis on the console
constexpr int32_t THINKING = 45;                       // steps before the computer presses
constexpr float CAT_COMES = 40;                        // percent
constexpr int32_t ALARM = 600;                         // metres
constexpr float ROSY = 75, SWEATS = 90, SMOKES = 105;  // percent that one reads from the cat
constexpr float TONE_FROM = 40, OCTAVE = 60;           // percent, of the tone that rises with the charge

std::string Picture(std::string_view name) { return "AtlasSpaceShip/" + std::string(name); }

void SetAct(const Ref<GameObject>& figure, int32_t act) {
    if (figure) figure->GetComponent<Animator>()->SetInteger("act", act);
}

constexpr CutinFacts CUTIN{
    .atlas = "AtlasSpaceShip",
    .at = {0, 70},
    .width = 700,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {0, 75}, .scale = 240 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {0, 150}}},
    .bubble = {.words = "一発で破壊\nしてやります！", .at = {-190, -40}}};
constexpr MonitorFacts MONITOR{
    .atlas = "AtlasSpaceShip",
    .pictures = {"op_zubato_01", "op_zubato_02", "op_zubato_03", "op_zubato_04", "op_zubato_05"},
    .text = "タップでビームを充填！\n離して撃て！",
    .operation = ConstantsType::GameOperationType::PRESS,
    .fingerPos = {30, -140},
    .changes = {{0.0f, 0, 0.1f}, {0.2f, 1, 0.1f}, {0.35f, 3, 0.1f}, {0.5f, 4, 0.1f}, {0.78f, 2, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void SpaceShip::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::PERCENT_F1, false);
}

std::vector<SpaceShip::FirstData> SpaceShip::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        // The rate and the second number use the same ranges that Run and ValuesFor pass when they
        // read such data, so change them in both places. Run divides the rate by 200: 30 fills
        // 0.15 % a step, 60 fills 0.3 %, which makes about 667 or 334 steps to 100 %.
        const int32_t rate = random.Int(SLOWEST, FASTEST + 1);
        data.push_back({rate, random.Int(75, 93)});
    }
    return data;
}

void SpaceShip::Build() {
    GameObject& game = m_stage->game();
    drawFlatPanel(game, Picture("stars"), {.at = {375, 667}, .size = {2048, 2560}});
    drawZoomImage(game, Picture("moon"), {.at = {375, 960}, .pivot = Pivot::TOP, .order = MOON});
    m_rabbits = drawZoomImage(game, Picture("rabbits_1"),
                              {.at = {590, 1010}, .pivot = Pivot::BOTTOM, .order = RABBITS});
    // While this is empty, Idle keeps swapping the two pounding pictures; RabbitsLook ends that by
    // filling it.
    m_rabbitsLook = {};
    m_earth = &drawZoomImage(game, Picture("earth"), {.at = EARTH, .order = GLOBE})->gameObject();
    m_damage = drawZoomImage(*m_earth, Picture("damage"), {.color = {1, 1, 1, 0}, .order = DAMAGE});
    m_comet = &drawZoomImage(game, Picture("comet"), {.order = COMET})->gameObject();
    m_ship = &drawZoomImage(game, Picture("ship"), {.at = SHIP_AT, .order = SHIP})->gameObject();
    ShowPilot(*m_ship, SHIP + 1);
    m_phase = Phase::STORY;
    m_distance = FIRST_DISTANCE;
    m_spin = m_charge = m_shake = 0;
    m_time = m_waited = m_pressed = m_catStep = m_hits = 0;
    // No charge is ever -1, so the first ShowCharge draws its number.
    m_shown = -1;
    m_damageFull = 12;
    m_isDrifting = true;
    m_isHit = m_catLeaves = m_isDropping = false;
    m_dropped = 0;
}

void SpaceShip::ShowPilot(GameObject& ship, Order order) {
    constexpr Vec3 WINDOW{-6, 5, 0};
    drawFace(ship, PlayerHead(), {.at = WINDOW, .size = {84, 84}, .order = order});
    drawZoomImage(ship, Picture("porthole"), {.at = WINDOW, .order = order + 1});
}

void SpaceShip::BuildConsole() {
    m_console = &drawZoomImage(m_stage->game(), Picture("console"), {.at = {450, 1057}, .order = CONSOLE})
                     ->gameObject();
    // It goes on below the picture, down to the edge of a long screen.
    for (const auto& [width, color] :
         {std::pair{850.0f, 0x2B1740}, {832.0f, 0xA79DC6}, {797.0f, 0x2B1740}, {783.0f, 0x6B2FD6}})
        drawZoomMono(*m_console,
                     {.at = {0, 590}, .size = {width, 400}, .color = Color::Rgb(color), .order = CONSOLE});
    // The needle is a plain rectangle held at its right edge on the dial's axis, so that turning
    // it in ShowCharge sweeps it across the gauge. Its mask material works together with the one
    // on the gauge.
    SpriteRenderer* mask = drawZoomMono(
        *m_console, {.at = DIAL, .pivot = Pivot::RIGHT, .size = {240, 450}, .order = CONSOLE + 1});
    mask->SetMaterial(Material::Create("Custom/MaskSten"));
    m_needle = &mask->gameObject();
    drawZoomImage(*m_console, Picture("gauge"), {.at = {13, -161}, .order = GAUGE})
        ->SetMaterial(Material::Create("Custom/TransparentMask"));
    m_button = &drawZoomImage(*m_console, Picture("button"), {.at = {20, 40}, .order = GAUGE})->gameObject();
    drawZoomImage(*m_console, Picture("plate"), {.at = {20, 125}, .order = GAUGE + 3});
    // Sets needle and number for the charge so far, or they would stay as built until charging
    // starts.
    ShowCharge();
}

void SpaceShip::RemoveConsole() {
    Remove(m_console);
    Remove(m_cat);
}

// Brings tone, glow, needle and number into line with m_charge, so call it after each change. Run
// may let the charge go to 121, but nothing here shows more than 120.
void SpaceShip::ShowCharge() {
    const float charge = std::min(m_charge, MOST);
    // The pitch is 1 at 40 % and doubles every 60 %: about 0.63 at 0 % and 2 at 100 %.
    SetPitchSeControll(SeType::ZUZUTO_CHARGE, std::exp2((charge - TONE_FROM) / OCTAVE));
    if (m_glow) {
        // Grows from a sixth at 0 % to full size at 75 % and stays there.
        const float size = (std::min(charge, 75.0f) / 15 + 1) / 6;
        m_glow->transform().SetLocalScale({size, size, 1});
    }
    // The needle is a part of the console and has no check of its own, so this one must come
    // first.
    if (!m_console) return;
    // 78 degrees at 0 %, -53 at 100 %; it stops at -78, just past 119 %.
    m_needle->transform().SetLocalAngles({0, 0, std::max(78 - 1.31f * charge, -78.0f)});
    const auto whole = static_cast<int32_t>(charge);
    // The number is built anew only when the whole percent changes, or when it is missing.
    if (whole == m_shown && m_number) return;
    m_shown = whole;
    Remove(m_number);
    m_number =
        drawImageNumber(*m_console, Picture("number_"), whole, {.count = 3, .zeroFill = false, .gap = -4},
                        {.at = {13, -105}, .size = {48, 66}, .order = GAUGE + 1});
}

// ---------------------------------------------------------------------------------------------------------
// What moves by itself

Vec2 SpaceShip::Comet() const { return {EARTH.x - m_distance, 437}; }
// About 1.36 at the first distance and 1.09 on arrival.
float SpaceShip::CometScale() const { return (m_distance / 550 + 1) * 0.5f; }

void SpaceShip::Idle() {
    ++m_time;
    if (m_isDrifting) {
        // The 300 units to go take about 1765 steps of drift. The last step may overshoot a
        // little, which is why others compare with <= or cut off at zero.
        if (m_distance > ARRIVED) m_distance -= DRIFT;
        m_spin -= 0.02f;
    }
    if (m_comet) {
        const Vec2 at = Comet();
        // Once hit, it shakes 10 up for two steps and 10 down for two.
        setObjectPos(*m_comet, {at.x, !m_isHit ? at.y : (m_time & 2) != 0 ? at.y - 10 : at.y + 10});
        m_comet->transform().SetLocalAngles({0, 0, m_spin});
        m_comet->transform().SetLocalScale({CometScale(), CometScale(), 1});
    }
    ShowDistance();
    if (m_rabbitsLook.empty() && m_time % 30 == 0)
        swapSRSprite(*m_rabbits, Picture(m_time % 60 == 0 ? "rabbits_1" : "rabbits_2"));
    if (m_mark) setObjectPos(*m_mark, {470, 947 - 30 * std::sin(static_cast<float>(m_time % 30) * PI / 30)});
    // Runs up to 20 while charging and back down in every other phase, so the button also eases
    // out again after the shot.
    m_pressed = std::clamp(m_pressed + (m_phase == Phase::CHARGE ? 1 : -1), 0, 20);
    if (m_button) {
        const auto up = static_cast<float>(20 - m_pressed);
        // At rest up is 20 and gives 70 - 30 = 40, the place it was built at; fully pressed it is
        // 70.
        setObjectPos(*m_button, {20, 70 - 0.075f * up * up});
        const bool isInVain =
            m_phase == Phase::WAIT && MeasuresHere() && touch().isDown;  // early, or beside it
        const float wobble = isInVain ? Wobble(m_time) : 0;
        m_button->transform().SetLocalAngles({0, 0, 9 * wobble});
        if (m_mark) m_mark->transform().SetLocalAngles({0, 0, 15 * wobble});
    }
    StepCat();
    // The damage fades in with the hits: 3 of 12 give a quarter. m_damageFull must not be 0.
    m_damage->SetColor(
        {1, 1, 1, std::min(static_cast<float>(m_hits) / static_cast<float>(m_damageFull), 1.0f)});
    // A shake of 2 dies down in about 20 steps. The step that reaches 0 still sets the camera, and
    // so leaves it centred.
    if (m_shake > 0) {
        m_shake = std::max(m_shake - 0.1f, 0.0f);
        m_stage->setCamera({0, m_shake * std::sin(static_cast<float>(m_time) * PI / 4)});
    }
    if (m_beam) {
        BurnComet();
    }
    if (m_isDropping && m_console) {
        const auto gone = static_cast<float>(++m_dropped);
        setObjectPos(*m_console, {450, 1057 + 9 * gone * gone});
    }
}

// A thread at 1 %, as thick as the ship at 100.
void SpaceShip::BurnComet() {
    const Vec2 way = MUZZLE - Comet();
    // Below 5 % the beam gets no thinner, so that even the weakest shot can be seen.
    const float charge = std::max(m_charge / FULL, 0.05f);
    const float thick = 1.9f * charge * (1 + 0.15f * std::sin(static_cast<float>(m_time) * 0.9f));
    // The length is stretched anew each step, since the comet end may still move while the muzzle
    // stands still.
    m_beam->transform().SetLocalScale({way.x / 600, thick, 1});
    if (!m_melt) return;
    const float size = 0.3f + 0.7f * charge;
    // The glow sits on the comet's side towards the muzzle, at the height of the beam; the offset
    // shrinks with the comet.
    setObjectPos(*m_melt, {Comet().x + 318 * CometScale(), MUZZLE.y});
    m_melt->transform().SetLocalScale({size, size, 1});
}

void SpaceShip::RabbitsLook(std::string_view look) {
    m_rabbitsLook = look;
    swapSRSprite(*m_rabbits, Picture("rabbits_" + std::string(look)));
}

void SpaceShip::StepCat() {
    if (!m_cat) return;
    ++m_catStep;
    HeatCat();
    if (m_catStep == 30) Sound(SeType::MINUT_CAT_1);
    if (m_catStep == 160) Sound(SeType::MINUT_CAT_2);
    const Vec3 at = objectPos(*m_cat);
    if (m_catLeaves) {
        // The way out is 475 + 1.0667 n², and n is worked back from where the cat is now. So it
        // needs no counter and can start in the middle of the entrance; from rest it passes 1435
        // after about 30 steps. The max keeps the root from a negative number.
        const float x = at.x + 1.0667f * (2 * std::sqrt(std::max(at.x - 475, 0.0f) / 1.0667f) + 1);
        setObjectPos(*m_cat, {x, at.y});
        if (x > 1435) Remove(m_cat);
    } else if (m_catStep <= 50) {
        const auto rest = static_cast<float>(50 - m_catStep);
        // Slows down to a halt: 50 steps from the end it is 960 to the right, at 1435, where Run
        // builds it, and at step 50 it is at 475.
        setObjectPos(*m_cat, {475 + 0.384f * rest * rest, 797});
    } else {
        // The sine starts at 0, so the hovering joins the entrance without a jump; one round takes
        // 200 steps.
        setObjectPos(*m_cat, {475, 797 + 20 * std::sin(static_cast<float>(m_catStep - 50) * PI / 100)});
    }
}

// Needs the cat and its cheeks, eye and sweat, which Run builds together before the first call.
void SpaceShip::HeatCat() {
    // Fades in over 8 percent: the cheeks begin at 75 %, are half there at 79 and full at 83.
    const auto above = [this](float from) { return std::clamp((m_charge - from) / 8, 0.0f, 1.0f); };
    m_cheeks->SetColor({1, 1, 1, above(ROSY)});
    m_sweat->SetColor({1, 1, 1, above(SWEATS)});
    setObjectPos(m_sweat->gameObject(), {-206, -60 + 1.5f * static_cast<float>(m_catStep % 30)});
    m_wideEye->gameObject().SetActive(m_charge >= SMOKES);
    // The steam's own Ref makes this happen once, though the charge stays above the limit for many
    // steps.
    if (m_charge >= SMOKES && !m_steam) {
        m_steam = makeModel(*m_cat, "SpaceShip/steam", {.at = {-206, -150}, .order = CAT + 4});
        Sound(SeType::CAFE_MACHINE, 0.7f);
        RabbitsLook("scared");
    }
}

void SpaceShip::ShowDistance() {
    // To those who watch, what he has done in the last moment is still on its way.
    if (!m_turn.isOwn && m_distance - ARRIVED < 10) RemoveDistance();
    if (!m_window) return;
    // One unit is ten metres: 950 shows 3000, and 710.5 shows 600. Below zero it stays at 0.
    const int32_t metres = std::max(static_cast<int32_t>(m_distance - ARRIVED), 0) * 10;
    m_distanceText->textLabel->SetText("あと " + ToText(metres) + "メートル");
    // The alarm runs for the last 60 units, about 353 steps, and ends with the shot.
    if (metres >= ALARM || m_phase == Phase::SHOT) return;
    const bool isRed = m_time % 40 < 20;
    m_distanceText->textLabel->SetColor(isRed ? Color::Rgb(0xFF4040) : Color{0, 0, 0});
    m_window->transform().SetLocalScale(isRed ? Vec3{1.12f, 1.12f, 1} : Vec3{1, 1, 1});
    if (m_time % 40 == 0) Sound(SeType::MINUT_WATCH);
}

void SpaceShip::RemoveDistance() { Remove(m_window); }

// ---------------------------------------------------------------------------------------------------------
// Up to the shot

Routine SpaceShip::Odem() {
    if (hitorime()) {
        co_await Pass(30);
        PilotComes();
        co_await Pass(20);
        PilotSays("目標の巨大\n彗星が射程に\n入りました！", 60, 1);
        co_await Pass(70);
        co_await CaptainComes(30, 0.889f);
        co_await Pass(10);
        CaptainSays("レーザー砲\n発射準備！^NPエネルギーを\n100%ギリギリまで\n充填して放て！", 1, 60, 36);
        co_await Pass(160);
        // The balloon must have closed before the captain goes, hence the wait between the two.
        m_pilot->Close();
        co_await Silence();
        SetAct(m_captain, 0);
        co_await CaptainGoes(30, 0.889f);
    }
    // With the drift off, the cut-in costs none of the time to fire, however long it takes.
    m_isDrifting = false;  // he can't fire yet
    co_await waitCutin();
    co_await Pass(2);  // "Watching" comes up only now, and can be taken down then
    m_isDrifting = true;
}

void SpaceShip::TurnGame() {
    ShowWatching(false);  // the comet's mouth is there
    m_isDrifting = true;
    BuildConsole();
    GameObject& ui = m_stage->ui();
    m_window = makeGameObject(ui, "distance", {500, 50});
    makeFreeWindow(*m_window, "Legacy/window_maru", {.size = {450, 90}, .order = HINT});
    m_distanceText =
        mountText(*m_window, "", {.size = 40, .box = {410, 80}, .outline = 2, .order = HINT + 1});
    // Hint and mark are only for one who plays here himself; StartCharging removes them.
    if (m_turn.isOwn && !PlaysSubstitute()) {
        m_hint = &mountText(m_stage->game(), "ボタンを押して充填しろ！",
                            {.at = {375, 690},
                             .size = 50,
                             .box = {720, 128},
                             .color = {1, 0.25f, 0.25f},
                             .outlineColor = {1, 1, 1},
                             .outline = 5,
                             .order = HINT})
                      ->gameObject();
        m_mark =
            &drawZoomImage(m_stage->game(), Picture("mark"), {.at = {470, 947}, .order = HINT})->gameObject();
    }
    // Run does nothing before this, so it comes last, when everything it works on is there.
    m_phase = Phase::WAIT;
}

// Reached by the finger on the button or, for a ghost, by Run's waiting time.
void SpaceShip::StartCharging() {
    m_phase = Phase::CHARGE;
    Remove(m_hint);
    Remove(m_mark);
    Sound(SeType::FLYMOON_BUTTON);
    Sound(SeType::ZUZUTO_SE01);
    _PlaySe(SeType::ZUZUTO_SE02, 0, 1.0f, 1.0f, 2.0f);
    PlayLoopSeControll(SeType::ZUZUTO_CHARGE, 0.22f);
    m_glow = makeModel(m_stage->game(), "SpaceShip/charge", {.at = MUZZLE, .order = SHIP - 1});
    // Comes last because it tunes the loop and sizes the glow that have just been started.
    ShowCharge();
}

// With m_beam gone, Idle also stops calling BurnComet.
void SpaceShip::HushCannon() {
    StopSe(SeType::ZUZUTO_SE02, true);
    Remove(m_glow);
    Remove(m_beam);
    Remove(m_melt);
}

// Does one step of the turn: first it reports what the finger here does, then it plays towards the
// reported value. Both ways into SHOT start an ending, and the check below then keeps Run from
// starting a second.
void SpaceShip::Run() {
    if (m_phase != Phase::WAIT && m_phase != Phase::CHARGE) return;
    ++m_waited;
    const bool hasArrived = m_distance <= ARRIVED;
    if (MeasuresHere() && !hasArrived) {
        if (m_phase == Phase::WAIT) {
            if (m_finger.Takes(gameObject(), BUTTON_AREA)) {
                StartCharging();
                // The last number is 0, so by IsFinal this is not yet a result.
                sndParam({0, 0, 0});
            }
        } else if (!m_finger.Holds(gameObject()) || m_charge >= MOST) {
            // This is the charge the dial showed last, before this step adds to it. Letting go
            // sends it, and so does reaching 120 % with the finger still down.
            sndParam({m_charge, 0, 1});
        }
    }
    // The others see it all a little later, so what he has done may be known before its time.
    const bool isPlayed = IsPlayed(hasArrived || (!m_turn.isOwn && m_charge >= MOST));
    const float goal = ghostat()[0], speed = static_cast<float>(dataMinig(SLOWEST, FASTEST)) / 200;
    if (isPlayed && goal < 0) {
        // A negative goal means too late. Until the comet is there or the charge is full, the
        // watched turn just goes on, so that the ending doesn't come early; after a reconnect it
        // comes at once.
        if (!hasArrived && m_charge < MOST && !isSelfReconnected) {
            if (m_phase == Phase::CHARGE) {
                m_charge = std::min(m_charge + speed, MOST);
                ShowCharge();
            }
            return;
        }
        m_phase = Phase::SHOT;
        return Perform(TooLate());
    }
    if (m_phase == Phase::WAIT) {
        // Filling begins with the next step, as this one returns either way.
        if (HasGhost() && (m_waited >= THINKING || isSelfReconnected)) StartCharging();
        return;
    }
    // The cap is one above MOST because Kept lets goals up to 121 through; with a cap of 120 such
    // a goal would never be reached.
    m_charge = std::min(m_charge + speed, MOST + 1);
    if (isPlayed && (m_charge >= goal || isSelfReconnected)) {
        // A step can overshoot the goal, say 95.3 for 95.1. Setting it back makes the dial and the
        // ending agree with the charge that createScore grades.
        m_charge = goal;
        m_phase = Phase::SHOT;
    }
    ShowCharge();
    // A shot below 40 % never brings the cat, so whoever uses m_cat must check it.
    if (!m_cat && m_charge >= CAT_COMES && m_phase == Phase::CHARGE) {
        m_cat =
            &drawZoomImage(m_stage->game(), Picture("cat"), {.at = {1435, 797}, .order = CAT})->gameObject();
        m_cheeks = drawZoomImage(*m_cat, Picture("cat_cheeks"), {.at = {-206, 62}, .order = CAT + 1});
        m_wideEye = drawZoomImage(*m_cat, Picture("cat_eye"), {.at = {-280, 10}, .order = CAT + 2});
        m_sweat = drawZoomImage(*m_cat, Picture("cat_sweat"), {.order = CAT + 3});
        m_catStep = 0;
        // Sets the parts to the present charge at once; otherwise cheeks and sweat would show in
        // full until the next StepCat.
        HeatCat();
    }
    if (m_phase == Phase::SHOT) Perform(Fire());
}

// The charges must fall into the matching grades of ScoreOf: 100 gives 1000 and CRAZY, 90 gives
// 900, the least for NICE, 80 is CHICKEN, -2 is TIME and 120 is OVER. The 1 at the end makes each
// of them final.
SpaceShip::Values SpaceShip::ValuesFor(GameResusltType grade) const {
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(picNPCData(75, 92)), 0, 1};
        case GameResusltType::CRAZY: return {FULL, 0, 1};
        case GameResusltType::NICE: return {90, 0, 1};
        case GameResusltType::CHICKEN: return {80, 0, 1};
        case GameResusltType::TIME_OVER: return {TOO_LATE, 0, 1};
        default: return {MOST, 0, 1};
    }
}

// Brings a result into the range Run can play: 300 becomes 121, 0.2 becomes 1, and anything
// negative becomes TOO_LATE. What isn't final comes back empty.
SpaceShip::Values SpaceShip::Kept(Values received) const {
    if (!IsFinal(received)) return {};
    if (received[0] < 0) return {TOO_LATE, 0, 1};
    return {std::clamp(received[0], 1.0f, MOST + 1), 0, 1};
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> SpaceShip::Finger() {
    auto* game = GetSceneController<SpaceShip>();
    // No value means no finger on the screen, so at 97 % this lets go. That is still CRAZY by
    // ScoreOf, with room for a few more steps below 101.
    if (!game || !game->MeasuresHere() || game->m_charge >= 97) return {};
    // m_waited counts only from WAIT on, so the press comes 45 steps after the console is ready.
    if (game->m_phase != Phase::CHARGE && game->m_waited < THINKING) return {};
    // Turned over, because this point counts its height from the other edge than BUTTON does.
    return Vec2{BUTTON.x, Stage::HEIGHT - BUTTON.y};
}

}  // namespace game::spaceship

namespace game {

// A const at namespace level would be visible only in here without the extern.
extern constinit const MiniGame SpaceShipGame{.scene = {"SpaceShip", MakeMiniGame<spaceship::SpaceShip>},
                                              .finger = &spaceship::SpaceShip::Finger};

}  // namespace game
