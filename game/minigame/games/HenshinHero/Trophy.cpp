/*
 * Throws the head in an arc to the ground, lets it hop once, then brings the hero down on top. One
 * step counter drives it all, and Run works out each place afresh from it, so no error builds up.
 * Init comes first: it makes the head that Run moves.
 */
#include "game/minigame/games/HenshinHero/Trophy.h"

#include <algorithm>
#include <cmath>

#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/HenshinHero/City.h"
#include "game/minigame/legacy/Motion.h"

namespace game::henshinhero {
namespace {

constexpr Vec2 GROUND{565.0f, 1180.0f};
constexpr float RISE = 1500.0f, ASIDE = 520.0f, SIZE = 0.62f, HOP = 60.0f;
constexpr float MIDDLE = 190.0f;             // of the head, above the neck
constexpr int32_t FLIGHT = 92, HOPS = 20;    // steps
constexpr int32_t JUMPS = 104, LANDS = 122;  // the hero
constexpr Order HEAD = 60, HERO = 70;

// How flat something is that has come down `step` steps ago.
float Squash(int32_t step, float by) { return step < 0 ? 0.0f : by * Swinging(step, 7, 0.5f); }

}  // namespace

// The face's order lies between body and hood, so the hood covers its edge.
GameObject* DrawHero(GameObject& parent, std::shared_ptr<const Texture> face, Order order) {
    constexpr float HOOD = 0.44f, FACE = 118.0f;
    constexpr Vec3 NECK{0.0f, -232.0f, 0.0f};
    GameObject* hero = makeGameObject(parent, "hero");
    drawZoomImage(*hero, Picture("champion"), {.pivot = Pivot::BOTTOM, .order = order});
    drawFace(*hero, std::move(face), {.at = NECK, .size = {FACE, FACE}, .order = order + 1});
    drawZoomImage(*hero, Picture("card_front"), {.at = NECK, .scale = {HOOD, HOOD}, .order = order + 2});
    return hero;
}

void Trophy::Init(Vec2 neck, std::shared_ptr<const Texture> face) {
    m_from = neck;
    m_face = std::move(face);
    m_head = makeGameObject(gameObject(), "head");  // it turns round its middle
    drawZoomImage(*m_head, Picture("hollow"), {.at = {0, MIDDLE - 8}, .order = HEAD});
    drawZoomImage(*m_head, Picture("head"), {.at = {0, MIDDLE}, .pivot = Pivot::BOTTOM, .order = HEAD + 1});
    drawZoomImage(*m_head, Picture("face_ko"), {.at = {0, MIDDLE - 170}, .order = HEAD + 2});
    Sound(SeType::V3_HEAD_OFF);
    Run();
}

void Trophy::Run() {
    const int32_t step = m_step++;
    const float part = std::min(static_cast<float>(step) / FLIGHT, 1.0f);
    const float hop = std::clamp(static_cast<float>(step - FLIGHT) / HOPS, 0.0f, 1.0f);
    // part * (1 - part) is at most a quarter, so the throw's lift peaks at 375 on step 46. The 4
    // makes the hop's peak HOP itself, on step 102.
    const float lift = RISE * part * (1.0f - part) + HOP * 4.0f * hop * (1.0f - hop);
    const float aside = ASIDE * part * (1.0f - part);
    const float scale = Lerp(1.0f, SIZE, part),
                flat = Squash(step - FLIGHT, 0.16f) + Squash(step - LANDS, 0.14f);
    // The head is placed by its middle, so that is held above the neck's path. Taking flat off it
    // keeps the neck on the ground while the head is squashed.
    const float middle = MIDDLE * scale * (1.0f - flat);
    setObjectPos(*m_head, Vec3(Lerp(m_from, GROUND, part) + Vec2{aside, -lift - middle}));
    m_head->transform().SetLocalScale({scale * (1.0f + flat), scale * (1.0f - flat), 1.0f});
    // The flight turns it 8 degrees too far and the hop takes them back, so it ends upright at
    // -360.
    m_head->transform().SetLocalAngles({0, 0, -368.0f * part + 8.0f * hop});
    if (step == FLIGHT) Sound(SeType::V3_HEAD_DOWN);
    if (step == JUMPS) m_hero = DrawHero(gameObject(), m_face, HERO);
    if (!m_hero) return;
    const float left = 1.0f - Share(step, JUMPS, LANDS);
    const float low = Squash(step - LANDS, 0.2f);
    // Squaring left slows him towards the end: at left 0.5 he is 225 up, not 450. With (1 - flat)
    // he sinks as the head does.
    setObjectPos(*m_hero, {GROUND.x, GROUND.y - 345.0f * SIZE * (1.0f - flat) - 900.0f * left * left});
    m_hero->transform().SetLocalScale({1.0f + low, 1.0f - low, 1.0f});
    // He swings his fist as long as one looks.
    m_hero->transform().SetLocalAngles(
        {0, 0, 5.0f * std::sin(static_cast<float>(std::max(step - LANDS, 0)) * 0.2f)});
    if (step == LANDS) Sound(SeType::GATTAI_SE12);
}

}  // namespace game::henshinhero
