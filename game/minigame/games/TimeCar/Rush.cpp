/*
 * Draws the effects that grow with speed, all as children of one object, so that destroying it
 * clears them together. Idle drives them each step: it moves the shared clock and way, heats or
 * cools the fire, widens the road and then places streaks and flames with the road's own scale.
 * Charge and Strike come on top near the wire and lean on the clock that Idle counts. Before Build
 * and after Remove the calls do nothing.
 */
#include "game/minigame/games/TimeCar/Rush.h"

#include <algorithm>
#include <cmath>

#include "game/core/Chance.h"
#include "game/minigame/games/TimeCar/Rules.h"

namespace game::timecar {
namespace {

constexpr float MIDDLE = 375.0f;
constexpr float WIDER = 0.15f;  // so much more one sees at full speed
constexpr float STREAK_SEEN = 3600.0f, LONGEST_STREAK = 1500.0f;
constexpr float FLAME_SIDE = 190.0f, FIRST_FLAME = 560.0f, BETWEEN_FLAMES = 260.0f, FLAME_SIZE = 1.5f;
constexpr float HEATS_IN = 20.0f;  // steps
constexpr float SPARK_WAY = 1100.0f, SPARK_SPEED = 46.0f;
constexpr Vec2 BONNET{375, 900};
constexpr Color EMBERS = Color::Rgb(0xE0183C), BLAZE = Color::Rgb(0xFF8A2A), GLARE = Color::Rgb(0xFFC800);

// 0 up to ROLLING, 1 at FASTEST: 115 lies halfway between 80 and 150 and gives 0.5.
float Urge(float speed) { return std::clamp((speed - ROLLING) / (FASTEST - ROLLING), 0.0f, 1.0f); }

void Glow(Strip& strip, Color top, float atTop, Color bottom, float atBottom) {
    top.a = atTop;
    bottom.a = atBottom;
    strip.sections.front().color = top;
    strip.sections.back().color = bottom;
    strip.Changed();
}

}  // namespace

void Rush::Build(Stage& stage) {
    *this = Rush();
    m_all = makeGameObject(stage.game(), "rush");
    // Both sheets start fully clear; Glow gives them their colours later, so nothing shows until
    // there is heat or charge.
    const std::array<Color, 2> clear{Color{1, 1, 1, 0}, Color{1, 1, 1, 0}};
    const auto sheet = [&](float until, Order order) {
        return makeGrad(
            *m_all, clear, false,
            {.at = {MIDDLE, until}, .pivot = Pivot::BOTTOM, .size = {1200, 1000}, .order = order});
    };
    m_redSky = sheet(HORIZON + 4, SKY + 1);
    m_light = sheet(760, DASHBOARD - 2);
    m_light->gameObject().GetComponent<MeshRenderer>()->SetMaterial(
        Material::Create("Mobile/Particles/Additive"));
    Random& random = Chance();
    for (size_t i = 0; i < m_streaks.size(); ++i) {
        const float toSide = i % 2 == 0 ? 1.0f : -1.0f;
        // Every third one is high. As sides alternate by twos, the 18 streaks give three high ones
        // on each side.
        const bool isHigh = i % 3 == 0;  // over the roofs, else along the kerb
        m_streaks[i] = {makeGrad(*m_all, clear, false,
                                 {.at = {MIDDLE, HORIZON}, .size = {10, 10}, .order = ROADSIDE + 2}),
                        toSide * (isHigh ? random.Float(500, 1000) : random.Float(370, 460)),
                        isHigh ? random.Float(900, 1500) : random.Float(0, 60), random.Float(0, STREAK_SEEN)};
    }
    for (Ref<GameObject>& flame : m_flames) {
        flame = &drawZoomImage(*m_all, Picture("flame"), {.pivot = Pivot::BOTTOM, .order = ROADSIDE + 1})
                     ->gameObject();
        flame->SetActive(false);
    }
    for (Ref<GameObject>& spark : m_sparks) {
        spark = &drawZoomImage(*m_all, Picture("bolt_1"), {.scale = {0.6f, 0.35f}, .order = DASHBOARD - 1})
                     ->gameObject();
        spark->SetActive(false);
    }
}

void Rush::Remove() {
    if (m_all) m_all->Destroy();
    *this = Rush();
}

void Rush::Idle(Road& road, float speed, bool isTooFast) {
    if (!m_all) return;
    ++m_time;
    m_way += WayAt(speed);
    // A twentieth a step, so the fire needs 20 steps to grow fully and as many to die down, and a
    // short slip over the limit shows only a little of it.
    m_heat = std::clamp(m_heat + (isTooFast ? 1 : -1) / HEATS_IN, 0.0f, 1.0f);
    road.Widen(1 + WIDER * Urge(speed));
    Blow(road, speed);
    Burn(road, m_way);
    Glow(*m_redSky, EMBERS, 0.85f * m_heat, BLAZE, 0.9f * m_heat);
}

// The faster, the longer; thin and clear at the far end.
void Rush::Blow(const Road& road, float speed) {
    const float urge = Urge(speed), length = LONGEST_STREAK * urge;
    for (Streak& streak : m_streaks) {
        // The full speed, not WayAt of it, so streaks rush by 1.5 times as fast as the road: at
        // 150 they move 150 while the car moves 100.
        streak.ahead -= speed;
        // It goes back only when its far end too has passed the nearest visible point, else a long
        // streak would vanish in full view.
        if (streak.ahead + length < Road::NEAREST) streak.ahead += STREAK_SEEN;
        const auto end = [&](Strip::Section& section, float ahead, float half, float alpha) {
            // Sizes and places are measured from the horizon, where the strip hangs. What is
            // higher than EYE gets a negative offset and so lies above it.
            const float part = road.SizeAt(ahead), x = streak.side * part;
            section = {
                (Road::EYE - streak.height) * part, x - half * part, x + half * part, 0.0f, {1, 1, 1, alpha}};
        };
        end(streak.strip->sections[0], streak.ahead + length, 6, 0.1f);
        // The near end is at its strongest from an urge of 0.3 on, which is 101 km/h.
        end(streak.strip->sections[1], streak.ahead, 24, std::min(urge * 3, 0.9f));
        streak.strip->Changed();
    }
}

// Two trails, from the bonnet on towards the horizon, as long as it is too fast.
void Rush::Burn(const Road& road, float way) {
    // Counted in pairs, nearest first. At heat 0.3 this is 2.4: pairs 0 and 1 stand at full
    // height, pair 2 at 0.4 of it, the rest are hidden.
    const float drawn = m_heat * static_cast<float>(m_flames.size()) / 2;
    for (size_t i = 0; i < m_flames.size(); ++i) {
        const auto place = static_cast<float>(i / 2);
        GameObject& flame = *m_flames[i];
        const float rises = std::clamp(drawn - place, 0.0f, 1.0f);
        flame.SetActive(rises > 0);
        if (rises <= 0) continue;
        // Each pair slides nearer by one gap and then jumps back by it, to where the pair behind
        // it has just been, so the trail seems to stream without end.
        const float ahead =
            FIRST_FLAME + place * BETWEEN_FLAMES + BETWEEN_FLAMES - std::fmod(way * 0.35f, BETWEEN_FLAMES);
        const float part = road.SizeAt(ahead), side = i % 2 == 0 ? FLAME_SIDE : -FLAME_SIDE;
        const float flicker = std::sin(static_cast<float>(m_time) * 0.7f + static_cast<float>(i) * 2.1f);
        setObjectPos(flame, {MIDDLE + side * part, HORIZON + Road::EYE * part, ahead * Road::DEPTH});
        // The negative width mirrors the left row; only the height flickers and grows.
        flame.transform().SetLocalScale(
            {(side < 0 ? -1 : 1) * part * FLAME_SIZE, part * FLAME_SIZE * rises * (1 + 0.2f * flicker), 1});
    }
}

void Rush::Charge(float share) {
    if (!m_all) return;
    Glow(*m_light, GLARE, share, GLARE, 0.0f);
    for (size_t i = 0; i < m_sparks.size(); ++i) {
        GameObject& spark = *m_sparks[i];
        const auto number = static_cast<float>(i);
        // They join one after another: none at 0, the first just above it, the sixth above 0.625.
        spark.SetActive(share > number / 8);
        // The offset for each number spreads them over the fall, so that they don't come down in
        // one line.
        const float fallen =
            std::fmod(static_cast<float>(m_time) * SPARK_SPEED + number * SPARK_WAY * 0.37f, SPARK_WAY);
        const float edge = 30 + 40 * std::sin(number * 2.3f);
        setObjectPos(spark, {i % 2 == 0 ? edge : Stage::WIDTH - edge, fallen - 100});
        spark.transform().SetLocalAngles({0, 0, i % 2 == 0 ? -8.0f : 8.0f});
    }
}

void Rush::Strike() {
    // It is asked for again in each of the last steps; the bolt that is already there keeps it to
    // one.
    if (!m_all || m_bolt) return;
    m_bolt =
        &drawZoomImage(*m_all, Picture("bolt_2"),
                       {.at = Vec3(BONNET), .pivot = Pivot::BOTTOM, .scale = {2.4f, 1.9f}, .order = CAT + 1})
             ->gameObject();
    drawZoomImage(*m_all, "MiniGameEffect/blast_star", {.at = Vec3(BONNET), .order = CAT + 2});
}

}  // namespace game::timecar
