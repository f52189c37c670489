/*
 * Draws the inside of a car and moves it one step at a time. Build comes first, since it stores
 * the stage and the target speed that the other calls rely on. Separate calls then add, loosen or
 * remove parts, and Idle moves whatever is there. The panel leaves its shown speed, sideways
 * tremble and bob in fields that the plate and the mirror read, so they shake along with it. Times
 * are counted in steps of Idle, not in seconds.
 */
#include "game/minigame/games/TimeCar/Cockpit.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/minigame/games/TimeCar/Road.h"
#include "game/minigame/games/TimeCar/Rules.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/RestingFinger.h"
#include "game/sound/SoundManager.h"

namespace game::timecar {
namespace {

constexpr float PANEL_Y = 1485.0f, COVERED = 150.0f;  // so much of a longer screen the panel covers
constexpr Vec2 DIAL{275, 1165}, WHEEL{275, 1505}, DIGITS{352, 966}, SMALL_DIAL{478, 1085};
constexpr Vec2 PEDAL{645, 1329}, PLATE_AT{168, 792}, CORNER{150, -85};
constexpr Vec2 CAT_AT{225, 1272};
constexpr int32_t CAT_RISES = 40, PAW_RISES = 14;
constexpr Vec2 PAW_AT{94, -362};  // on the last digit, from her middle
constexpr Vec2 MIRROR{608, 118};
constexpr int32_t MIRROR_COMES = 24;
constexpr float FACE = 138.0f, MOOD = 240.0f;
constexpr Color TOO_FAST{1.0f, 0.4f, 0.45f};

void Turn(const Ref<GameObject>& object, float degrees) {
    if (object) object->transform().SetLocalAngles({0, 0, degrees});
}
// Degrees of the big needle: 112 at a standstill, 15 at a speed of 100. The limit mark is turned
// by the same formula, so the needle meets it exactly at the target speed.
float NeedleAngle(float speed) { return 112.0f - speed * 0.97f; }

// The middle of something that hangs by a corner.
Vec2 Hanging(Vec2 at, Vec2 corner, float degrees) {
    // The arm leads from the corner back to the middle and is turned with y pointing down. At 0
    // degrees the result is `at` itself; with the plate's numbers, 90 degrees takes the middle
    // from (168, 792) to (403, 857) while the corner stays at (318, 707).
    const float c = std::cos(degrees * PI / 180), s = std::sin(degrees * PI / 180);
    const Vec2 arm = corner * -1.0f;
    return at + corner + Vec2{arm.x * c + arm.y * s, arm.y * c - arm.x * s};
}

}  // namespace

// The assignment of a fresh Cockpit puts flags, counters and references back to their defaults, so
// anything set before it would be lost.
void Cockpit::Build(Stage& stage, int32_t target) {
    *this = Cockpit();
    m_stage = &stage;
    m_target = target;
    // How far things move down on a longer screen: a margin of 100 gives 0, one of 200 gives 50.
    // The pedal and the cat add it too, to stay in line with the panel.
    m_low = std::max(stage.margins().y - COVERED, 0.0f);
    m_panel = &drawZoomImage(stage.game(), Picture("dashboard"),
                             {.at = {375, PANEL_Y + m_low}, .pivot = Pivot::BOTTOM, .order = DASHBOARD})
                   ->gameObject();
    // An empty holder on the middle of the dial, with the mark 112 away from it: turning the
    // holder carries the mark round the dial.
    GameObject* limit = makeGameObject(*m_panel, "limit", OnPanel(DIAL));
    drawZoomImage(*limit, Picture("limit"), {.at = {0, -112}, .order = DASHBOARD + 1});
    limit->transform().SetLocalAngles({0, 0, NeedleAngle(static_cast<float>(target))});
    const auto needle = [&](std::string_view picture, Vec2 at) {
        return &drawZoomImage(*m_panel, Picture(picture),
                              {.at = OnPanel(at), .pivot = Pivot::BOTTOM, .order = DASHBOARD + 2})
                    ->gameObject();
    };
    m_speedNeedle = needle("needle", DIAL);
    m_smallNeedle = needle("needle_small", SMALL_DIAL);
    m_wheel = &drawZoomImage(*m_panel, Picture("wheel"), {.at = OnPanel(WHEEL), .order = DASHBOARD + 4})
                   ->gameObject();
    ShowSpeed(0);
}

// Redraws the digits only when the whole number changes, as Idle passes the speed at each step.
// The fraction is cut off before the comparison: with a target of 60, 60.9 still shows 60 in the
// normal colour, and 61 gets the warning colour.
void Cockpit::ShowSpeed(float speed) {
    const auto whole = static_cast<int32_t>(speed);
    if (whole == m_shown) return;
    m_shown = whole;
    Remove(m_digits);
    m_digits = drawImageNumber(*m_panel, Picture("number_"), whole, {.count = 3, .zeroFill = false, .gap = 2},
                               {.at = OnPanel(DIGITS),
                                .pivot = Pivot::RIGHT,
                                .size = {68, 92},
                                .color = whole > m_target ? TOO_FAST : Color(),
                                .order = DASHBOARD + 1});
}

// ---------------------------------------------------------------------------------------------------------
// The pedal

void Cockpit::AddPedal() {
    if (m_pedal) return;
    const float x = PEDAL.x + m_stage->margins().x / 2;
    m_recess =
        &drawZoomImage(m_stage->game(), Picture("recess"),
                       {.at = {x, PEDAL.y + 160 + m_low}, .pivot = Pivot::BOTTOM, .order = DASHBOARD + 5})
             ->gameObject();
    const auto pedal = [&](std::string_view picture) {
        return &drawZoomImage(m_stage->game(), Picture(picture),
                              {.at = {x, PEDAL.y + m_low}, .pivot = Pivot::BOTTOM, .order = DASHBOARD + 6})
                    ->gameObject();
    };
    m_pedal = pedal("pedal");
    m_pressed = pedal("pedal_down");
    // Comes last because it needs both pictures. They lie on the same spot, and this leaves just
    // one of them visible.
    Press(false);
}

void Cockpit::RemovePedal() {
    Remove(m_recess);
    Remove(m_pedal);
    Remove(m_pressed);
}

void Cockpit::Press(bool isDown) {
    if (!m_pedal) return;
    m_pedal->GetComponent<SpriteRenderer>()->SetEnabled(!isDown);  // its place is asked for, too
    m_pressed->SetActive(isDown);
}

// ---------------------------------------------------------------------------------------------------------
// What moves by itself

void Cockpit::Idle(float speed) {
    ++m_time;
    // Ahead of the others; after them, the plate and the mirror would lag one step behind the
    // panel.
    if (m_panel) MovePanel(speed);
    if (m_plate) MovePlate();
    if (m_pedal) Turn(m_pedal, m_isShaking ? 5 * Wobble(m_time) : 0);
    if (m_cat) MoveCat();
    if (m_mirror) MoveMirror();
}

void Cockpit::MovePanel(float speed) {
    ShowSpeed(speed);
    // The phase covers only half a circle, so the sine does not go below zero and the panel only
    // dips, by up to 5. At speed 60 it gains 30 degrees a step, which makes one dip in six steps;
    // at a standstill it rests.
    m_phase = speed > 0 ? std::fmod(m_phase + (speed + 120) / 6, 180.0f) : 0.0f;
    m_bob = 5 * std::sin(m_phase * PI / 180);
    // Zero up to ROLLING; above it the swing widens by 1 for each 12 of speed.
    m_tremble = std::max(speed - ROLLING, 0.0f) / 12 * std::sin(static_cast<float>(m_time) * 2.3f);
    setObjectPos(*m_panel, {375 + m_tremble, PANEL_Y + m_low + m_bob});
    Turn(m_speedNeedle, NeedleAngle(speed));
    // Just below 50 this is almost 80 and drops to 40; just below 100 it is almost 100 and drops
    // to 60. At 80 the small needle stands at 90 - 128 = -38 degrees.
    const float turns = speed < 50    ? speed * 1.6f  // it falls at each change of gear
                        : speed < 100 ? (speed - 50) * 1.2f + 40
                                      : (speed - 100) * 0.6f + 60;
    Turn(m_smallNeedle, 90 - turns * 1.6f);
    if (m_hasWheel) {
        const float shake = speed > 50 ? std::min((speed - 50) / 10, 5.0f) : 0.0f;
        // The whole-number division holds each of 15 positions for four steps, so one sway takes
        // 60 steps. It begins above 50 and reaches its full 5 degrees at 100.
        Turn(m_wheel, shake * std::sin(static_cast<float>(m_time / 4 % 15) * 4 * PI / 30));
    } else if (m_wheel) {
        // From -22 the speed gains 0.9 a step, so the loose wheel hops up for 24 steps before it
        // falls, drifting sideways by 5 each step.
        m_wheelSpeed += 0.9f;
        const Vec3 at = objectPos(*m_wheel);
        setObjectPos(*m_wheel, {at.x + 5, at.y + m_wheelSpeed});
        Turn(m_wheel, -3 * (m_wheelSpeed + 22));
        if (at.y > 700) Remove(m_wheel);
    }
}

void Cockpit::DropWheel() {
    m_hasWheel = false;
    m_wheelSpeed = -22;
}

void Cockpit::AddPlate() {
    if (m_plate) return;
    m_plate = &drawZoomImage(m_stage->game(), Picture("plate"), {.at = Vec3(PLATE_AT), .order = PLATE})
                   ->gameObject();
    drawImageNumber(*m_plate, Picture("number_"), m_target, {.count = 3, .gap = 2},
                    {.at = {46, 24}, .pivot = Pivot::RIGHT, .size = {56, 76}, .order = PLATE + 1});
    m_plateState = Plate::STICKS;
    m_plateStep = 0;
}

void Cockpit::DropPlate() {
    // Only a plate that still sticks can be dropped; a repeated call would otherwise begin the
    // swing again.
    if (!m_plate || m_plateState != Plate::STICKS) return;
    m_plateState = Plate::SWINGS;
    m_plateStep = 0;
}

// Its left corner comes off first, then it dangles by the right one, then it falls.
void Cockpit::MovePlate() {
    const auto step = static_cast<float>(++m_plateStep);
    switch (m_plateState) {
        case Plate::STICKS: {
            // A pop on arrival: the first step enlarges the plate by about 15 percent, and the
            // effect has faded out by step 19.
            const float wobble =
                std::max(19 - step, 0.0f) / 100 * std::cos(static_cast<float>(m_plateStep % 5) * PI / 5);
            m_plate->transform().SetLocalScale({1 + wobble, 1 + wobble, 1});
            const bool isTooFast = m_shown > m_target;  // it warns him
            Turn(m_plate, isTooFast ? 5 + 4 * std::sin(step * 1.3f) : 5);
            // Sideways it moves against the panel, up and down it moves with it.
            setObjectPos(*m_plate, {PLATE_AT.x - m_tremble, PLATE_AT.y + m_bob});
            return;
        }
        case Plate::SWINGS:
        case Plate::HANGS: {
            const bool isSwinging = m_plateState == Plate::SWINGS;
            // The phases join without a jump. The swing goes from the sticking angle of 5 to 5 +
            // 80 = 85 at step 30. The dangling sways between 85 and 55 once in 25 steps and is
            // back at 85 at step 50, where the fall takes over with 85 - step.
            const float angle =
                isSwinging ? 5 + 80 * step * step / 900 : 70 + 15 * std::cos(step * PI / 12.5f);
            const Vec2 at = Hanging(PLATE_AT, CORNER, angle);
            setObjectPos(*m_plate, Vec3(at));
            Turn(m_plate, angle);
            if (m_plateStep < (isSwinging ? 30 : 50)) return;
            m_plateState = isSwinging ? Plate::HANGS : Plate::FALLS;
            m_plateStep = 0;
            m_plateSpeed = 1;
            return;
        }
        case Plate::FALLS: {
            const Vec3 at = objectPos(*m_plate);
            setObjectPos(*m_plate, {at.x, at.y + m_plateSpeed});
            m_plateSpeed += 0.5f;
            Turn(m_plate, 85 - step);
            // The position is that of the middle, so the plate sinks another 200 past the lower
            // margin before it goes.
            if (at.y > Stage::HEIGHT + m_stage->margins().y + 200) Remove(m_plate);
        }
    }
}

// ---------------------------------------------------------------------------------------------------------
// The cat

void Cockpit::ShowCat(bool atOnce) {
    if (m_cat) return;
    m_cat =
        &drawZoomImage(m_stage->game(), Picture("cat"), {.at = {CAT_AT.x, 2400}, .order = CAT})->gameObject();
    RestPaw();
    // With the counter at its end she is in place at the next step, and the sound tied to step 30
    // is skipped.
    m_catStep = atOnce ? CAT_RISES : 0;
    m_isCatLeaving = false;
}

void Cockpit::HideCat() {
    if (!m_cat || m_isCatLeaving) return;
    m_isCatLeaving = true;
    m_catStep = 0;
}

// Swaps the resting paw for the raised arm, and FreeDigits swaps them back. The arm is made
// without a position; MoveCat gives it one.
void Cockpit::ReachForDigits() {
    if (!m_cat || m_paw) return;
    Remove(m_restingPaw);
    m_paw = &drawZoomImage(*m_cat, Picture("cat_arm"), {.pivot = Pivot::TOP, .order = CAT - 1})->gameObject();
    m_pawStep = 0;
}

void Cockpit::FreeDigits() {
    if (!m_paw) return;
    Remove(m_paw);
    RestPaw();
}

void Cockpit::RestPaw() {
    m_restingPaw =
        &drawZoomImage(*m_cat, Picture("cat_paw"), {.at = {79, 98}, .order = CAT + 1})->gameObject();
}

void Cockpit::MoveCat() {
    ++m_catStep;
    // Steps away from her resting place. Squared below, they make her slow down on arrival and
    // speed up when leaving: 40 steps are 1600 * 0.375 = 600 lower.
    const auto away = static_cast<float>(m_isCatLeaving ? m_catStep : std::max(CAT_RISES - m_catStep, 0));
    const float y = CAT_AT.y + m_low + away * away * 0.375f;
    if (!m_isCatLeaving && m_catStep == 30) Sound(SeType::MINUT_CAT_1);
    if (m_paw) {
        // The arm takes 14 steps to reach up; at its first it is still 1.2 * 13 * 13, about 203,
        // too low.
        const auto rest = static_cast<float>(std::max(PAW_RISES - ++m_pawStep, 0));
        setObjectPos(*m_paw, {PAW_AT.x, PAW_AT.y + 1.2f * rest * rest});
    }
    setObjectPos(*m_cat, {CAT_AT.x, y});
    // She gets narrower as she gets taller, by at most 1.2 percent, with one breath in 80 steps.
    const float breath = 1 + 0.012f * std::sin(static_cast<float>(m_time) * PI / 40);
    m_cat->transform().SetLocalScale({2 - breath, breath, 1});
    if (m_isCatLeaving && m_catStep > CAT_RISES) Remove(m_cat);
}

// ---------------------------------------------------------------------------------------------------------
// The mirror

void Cockpit::AddMirror(std::shared_ptr<const Texture> face) {
    if (m_mirror) return;
    m_mirror = &drawZoomImage(m_stage->game(), Picture("mirror"), {.order = REAR_MIRROR})->gameObject();
    drawFace(*m_mirror, std::move(face), {.at = {0, 4}, .size = {FACE, FACE}, .order = REAR_MIRROR + 1});
    m_feeling = drawZoomImage(*m_mirror, "Legacy/mood_sweat",
                              {.at = {0, 4}, .scale = {FACE / MOOD, FACE / MOOD}, .order = REAR_MIRROR + 2});
    m_mirrorStep = 0;
    m_isMirrorLoose = false;
    // Has to name the picture just drawn, because MoveMirror swaps it only when the name differs.
    m_shownMood = "sweat";
    // Gives the mirror its first position at once, at a y of about -199, instead of leaving it at
    // the default until the next Idle.
    MoveMirror();
}

void Cockpit::LoosenMirror() {
    m_isMirrorLoose = true;
    m_mirrorStep = 0;
}

void Cockpit::MoveMirror() {
    const auto step = static_cast<float>(++m_mirrorStep);
    // A mood in m_mood wins. Without one, a shown speed above the target brings the sweat, and
    // otherwise the picture is hidden.
    const std::string mood = m_mood.empty() && m_shown > m_target ? "sweat" : m_mood;
    m_feeling->gameObject().SetActive(!mood.empty());
    if (!mood.empty() && mood != m_shownMood) swapSRSprite(*m_feeling, "Legacy/mood_" + (m_shownMood = mood));
    if (m_isMirrorLoose) {  // by one screw
        // It drops by the square of the step and stops 40 lower, from step 7 on.
        setObjectPos(*m_mirror, {MIRROR.x, MIRROR.y + std::min(step * step, 40.0f)});
        Turn(m_mirror, 24 * (Swinging(m_mirrorStep, 30, 0.2f) - 1));
        return;
    }
    // It comes from above and slows down: at step 12 it is still 0.6 * 144, about 86, too high,
    // and at step 24 it is in place.
    const float rest = std::max(MIRROR_COMES - step, 0.0f);
    setObjectPos(*m_mirror, {MIRROR.x + m_tremble, MIRROR.y - 0.6f * rest * rest + m_bob});
    Turn(m_mirror, m_tremble * 0.4f);
}

}  // namespace game::timecar
