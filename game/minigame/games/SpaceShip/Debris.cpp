/*
 * Moves what remains after the shot, one step per Run: twelve small fragments, two large halves,
 * the departing ship and the shouted words. Each actor gets its start from Init, which must come
 * before the first Run, and then follows its own step counter. Fragments and halves also hold a
 * pointer to a hit counter shared with the game; they raise it as they strike, and the ending
 * routines wait on that number. Curves are computed afresh from the share of the way done, so the
 * landing point is met exactly.
 */
#include "game/minigame/games/SpaceShip/Debris.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/core/Chance.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/sound/SoundManager.h"

namespace game::spaceship {
namespace {

constexpr int32_t GONE = 150;  // steps after it has hit
// Drawing orders: a far fragment starts at NEAR and drops to FAR late in its fall, while a flame
// lies FIRE_BELOW under its rock.
constexpr Order FAR = 3, IMPACT = 10, NEAR = 25, FIRE_BELOW = 1;

// The two halves
constexpr Vec3 EYES{110, 10, 0};
constexpr int32_t SEE_EARTH = 110;  // steps after they have stopped
constexpr float NEARER = 240;       // so much they come back into the picture for that

void Scale(const Ref<GameObject>& object, float scale) {
    if (object) object->transform().SetLocalScale({scale, scale, 1});
}

}  // namespace

// The index must lie in 0 to 11, as it picks from FAR_SIDE unchecked. Indices 0 to 7 form the
// outer ring and 8 to 11 the inner one.
void Fragment::Init(int32_t index, Vec2 comet, int32_t* hits) {
    static constexpr std::array<bool, 12> FAR_SIDE{1, 1, 0, 0, 0, 0, 1, 1, 1, 0, 0, 1};
    setObjectPos(gameObject(), {});
    m_hits = hits;
    m_isFar = FAR_SIDE[static_cast<size_t>(index)];
    const auto i = static_cast<float>(index);
    const bool isInner = index >= 8;
    // Outer pieces stand 45 degrees apart, inner ones 90, each with some scatter. Index 1 lies
    // between 12.5 and 32.5 degrees, index 8 between -65 and -25.
    const float angle =
        (isInner ? 90 * i - 785 + Chance().Float(0, 40) : 45 * i - 32.5f + Chance().Float(0, 20)) * PI / 180;
    const float radius = isInner ? 150 + Chance().Float(0, 20) : 280 + Chance().Float(0, 40);
    m_from = comet + Vec2{std::cos(angle), std::sin(angle)} * radius;
    // The way is target minus start, so m_from must be set first. The target's height scatters by
    // 200 to either side of EARTH's 517.
    m_way = Vec2{725 + Chance().Float(0, 300) - (m_isFar ? 100.0f : 200.0f), 317 + Chance().Float(0, 400)} -
            m_from;
    m_spin = Chance().Float(2, 4) * (Chance().Int(0, 2) == 0 ? -1.0f : 1.0f);
    m_wait = 15 + Chance().Int(0, 25);
    m_steps = (m_isFar ? 360 : 240) + Chance().Int(0, 60);
    m_rock = &drawZoomImage(gameObject(), "AtlasSpaceShip/fragment_" + ToText(index % 3 + 1),
                            {.at = m_from, .order = m_isFar ? NEAR : IMPACT})
                  ->gameObject();
}

void Fragment::Run() {
    if (m_rock) m_rock->transform().SetLocalAngles({0, 0, m_angle -= m_spin});
    if (m_wait > 0) {
        --m_wait;
        return;
    }
    // Counts only once the wait is over. Past m_steps the rock is gone, but the actor stays GONE
    // steps longer because the impact model hangs on its object.
    ++m_step;
    if (m_step > m_steps) {
        if (m_step > m_steps + GONE) End();
        return;
    }
    // The square makes the fall gather speed. The sine bends the path sideways yet is zero at both
    // ends, so the piece still lands at m_from + m_way.
    const float part = static_cast<float>(m_step) / static_cast<float>(m_steps), fallen = part * part;
    const Vec2 arc = m_isFar ? Vec2{500, 100} : Vec2{-50, -150};
    const Vec2 at = m_from + m_way * fallen + arc * std::sin(part * PI);
    const int32_t left = m_steps - m_step;
    // Met exactly once, since a fall takes at least 240 steps. From here the flame fades in over
    // the last 90, and a far piece slips behind.
    if (left == 90) {
        Sound(SeType::ZUZUTO_SE08);
        if (m_isFar) m_rock->GetComponent<SpriteRenderer>()->SetSortingOrder(FAR);
        m_fire = &drawZoomImage(gameObject(), "AtlasSpaceShip/flame",
                                {.at = at, .order = (m_isFar ? FAR : IMPACT) - FIRE_BELOW})
                      ->gameObject();
    }
    setObjectPos(*m_rock, at);
    Scale(m_rock, 1 - 0.7f * fallen);
    if (m_fire) {
        setObjectPos(*m_fire, at);
        // m_at still holds the place of the step before, which gives the direction of flight; it
        // may be updated only after this.
        m_fire->transform().SetLocalAngles({0, 0, -setDIR(at, m_at)});  // it trails
        Scale(m_fire, 0.7f * (1 - 0.7f * fallen));
        sprendAlpha(*m_fire, static_cast<float>(90 - left) / 90);
    }
    m_at = at;
    if (left > 0) return;
    Sound(SeType::ZUZUTO_SE09);
    makeModel(gameObject(), "SpaceShip/impact", {.at = at, .scale = {0.4f, 0.4f}, .order = IMPACT});
    // Reached once per fragment, at left == 0; later steps return further up.
    ++*m_hits;
    m_rock->Destroy();
    m_fire->Destroy();
}

void Half::Init(int32_t index, Vec2 comet, float scale, int32_t* hits) {
    setObjectPos(gameObject(), {});
    m_hits = hits;
    m_index = index;
    m_scale = scale;
    // The comet's scale also stretches the gap between the halves, so that they start where its
    // two parts were.
    m_at = m_from = comet + Vec2{30, scale * (index == 0 ? -180.0f : 120.0f)};
    m_way = Vec2{-125, index == 0 ? 67.0f : 667.0f} - m_from;
    m_steps = index == 0 ? 80 : 120;
    m_rock = &drawZoomImage(gameObject(), "AtlasSpaceShip/half_" + ToText(index + 1),
                            {.at = m_at, .scale = {scale, scale}, .order = NEAR})
                  ->gameObject();
    if (index == 0)
        m_pupils =
            &drawZoomImage(*m_rock, "AtlasSpaceShip/pupils", {.at = EYES, .order = NEAR + 1})->gameObject();
}

// Out there they look at each other, see the Earth, and lean towards it.
void Half::Look() {
    const bool isAway = m_phase == Phase::BACK && m_step < SEE_EARTH;
    // Swells to 1 in the first 40 steps and sinks back to 0 between steps 160 and 260. The shift
    // must be gone before the landing at step 360 or 440, because the impact is placed at m_at
    // without it.
    const float comes = m_phase == Phase::BACK
                            ? 1 - Brake(m_step, 0, 40) - Share(m_step, SEE_EARTH + 50, SEE_EARTH + 150)
                            : 0;
    const float nod = isAway ? 10 * std::sin(static_cast<float>(m_step) * 0.12f) : 0;
    const float hop = 40 * std::sin(PI * Share(m_step, SEE_EARTH, SEE_EARTH + 20));
    setObjectPos(*m_rock, m_at + Vec2{NEARER * comes, m_phase == Phase::BACK ? -hop : 0});
    m_rock->transform().SetLocalAngles({0, 0, (m_index == 0 ? -12 : 12) * (isAway ? comes : 0) + nod});
    // The pupils hang on the rock, so these are offsets within it: one glance for the other half,
    // another for the Earth.
    if (m_pupils) setObjectPos(*m_pupils, EYES + (isAway ? Vec3{-12, 24, 0} : Vec3{14, 2, 0}));
}

void Half::Run() {
    ++m_step;
    const float part = std::min(static_cast<float>(m_step) / static_cast<float>(m_steps), 1.0f);
    switch (m_phase) {
        case Phase::AWAY:
            // Slows to a halt at x -125; the way back then starts from that very point.
            m_at = m_from + m_way * (1 - (1 - part) * (1 - part));
            if (part < 1) break;
            m_from = m_at;
            m_way = (m_index == 0 ? Vec2{525, 367} : Vec2{575, 647}) - m_from;
            m_phase = Phase::BACK;
            m_steps = m_index == 0 ? 440 : 360;
            m_step = 0;
            break;
        case Phase::BACK: {
            m_at = m_from + m_way * part * part;
            // Shrinks from the starting scale to 0.3 at the landing, with the same square as the
            // path.
            Scale(m_rock, m_scale - part * part * (m_scale - 0.3f));
            const int32_t left = m_steps - m_step;
            if (left == 60) {
                Sound(SeType::ZUZUTO_SE08);
                m_fire = &drawZoomImage(*m_rock, "AtlasSpaceShip/flame",
                                        {.at = {-30, 0}, .scale = {-2, 2}, .order = NEAR - FIRE_BELOW})
                              ->gameObject();
            }
            if (m_fire) sprendAlpha(*m_fire, static_cast<float>(60 - left) / 60);
            if (left > 0) break;
            makeModel(gameObject(), "SpaceShip/impact", {.at = m_at, .order = IMPACT + 20});
            m_phase = Phase::DOWN;
            m_step = 0;
            break;
        }
        case Phase::DOWN:
            // Steps 20, 40, 60 and 80 count one hit each, so a half is worth four and both
            // together the eight that Split waits for.
            if (m_step % 20 == 0 && m_step <= 80) ++*m_hits;
            if (m_step == 20) m_rock->Destroy();
            if (m_step == GONE) End();
    }
    // The rock is destroyed at step 20 of DOWN while the actor lives on, hence the test.
    if (m_rock) Look();
}

void Departure::Init(GameObject& ship) {
    m_ship = &ship;
    const Vec3 at = objectPos(ship);
    m_at = {at.x, at.y};
    m_flame =
        &drawZoomImage(ship, "AtlasSpaceShip/flame", {.at = {140, 20}, .scale = {0.3f, 0.3f}, .order = 19})
             ->gameObject();
    Sound(SeType::ZUZUTO_SE06);
}

void Departure::Run() {
    // Ends only when the ship is gone; being far does not stop it.
    if (!m_ship) return End();
    ++m_step;
    sprendAlpha(*m_flame, std::min(static_cast<float>(m_step) / 120, 1.0f));
    if (m_step == 158) {
        Sound(SeType::GATTAI_SE01);
        m_flame->transform().SetLocalScale({0.7f, 0.6f, 1});
    }
    if (m_step < 160) return;
    // Speed starts at 0 and falls by 0.05 a step to -5, reached after 100 steps. The ship creeps
    // off to the left and grows by 0.2 meanwhile.
    m_at = m_at + Vec2{m_speed, m_speed / 3};
    m_speed = std::max(m_speed - 0.05f, -5.0f);
    m_scale += 0.002f;
    setObjectPos(*m_ship, m_at);
    Scale(m_ship, m_scale);
}

bool Departure::IsFar() const { return m_at.x <= 220; }

void Shout::Init(std::string_view sprite, Vec2 at, float angle, int32_t delay) {
    setObjectPos(gameObject(), {});
    m_words = &drawZoomImage(gameObject(), sprite,
                             {.at = at, .scale = {0, 0}, .angles = {0, 0, angle}, .order = 60})
                   ->gameObject();
    // Counting from below zero makes the delay: with 60, the words stay at scale 0 until the 60th
    // Run.
    m_step = -delay;
}

void Shout::Run() {
    if (++m_step < 0) return;
    const float rest = 1 - std::min(static_cast<float>(m_step) / 15, 1.0f);
    // Grows to full size in 15 steps; bit 4 of the counter adds 0.05 in every other group of four
    // steps, which makes the words tremble.
    Scale(m_words, 1 - rest * rest + ((m_step & 4) != 0 ? 0.05f : 0.0f));
    if (m_step == 180) End();
}

}  // namespace game::spaceship
