/*
 * Draws the scenery, the monster and the hero on the stage's flat view, and moves them when the
 * controller asks. Build has to come first, since the other methods use what it makes. Idle goes
 * on by one step a call and keeps the small motions alive. The hero is two pictures: ShowHero puts
 * them up, MoveHero places them from a Flight, and once that has transformed the costume is thrown
 * off and left to Idle. Positive y is down here.
 */
#include "game/minigame/games/HenshinHero/City.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/minigame/legacy/Draw.h"

namespace game::henshinhero {
namespace {

constexpr Vec2 MONSTER{375.0f, 767.0f}, NECK{0.0f, -150.0f};
constexpr Vec2 NECKTIE{-8.0f, -4.0f}, HERO_NECK{-32.0f, -4.0f};  // where his scarf is tied
constexpr float TOWER_SCALE = 1.7f;  // what is on it moves so much more than the far city

// What covers what.
enum Layers : int {
    SKY,
    FAR_CITY,
    // Below BODY, so that whoever was in the costume can come up from behind it.
    WEARER = 4,
    BODY = 5,
    SPOT = 6,
    HEAD = 10,
    FACE = 11,
    PLASTER = 12,
    NEAR_CITY = 20,
    FLAMES = 24,
    TOWER = 30,
    // The costume takes HERO + 1, so the scarf has to lie above that.
    HERO = 41,
    SCARF = 43
};

}  // namespace

void City::Build(Stage& stage, float scroll) {
    *this = City();
    m_stage = &stage;
    GameObject& view = stage.game();
    stage.setBackColor(Color::Rgb(0x2B1A5E));
    makeGrad(
        view,
        std::array{Color::Rgb(0x3A2A8C), Color::Rgb(0xB0489A), Color::Rgb(0xFF9A5C), Color::Rgb(0xFFE0A0)},
        false, {.at = {375, 1034}, .pivot = Pivot::BOTTOM, .size = {2200, 1500}, .order = SKY});
    m_far =
        drawFlatPanel(view, Picture("far_city"),
                      {.at = {375, 1060}, .pivot = Pivot::BOTTOM, .size = {2400, 360}, .order = FAR_CITY});
    m_near =
        drawFlatPanel(view, Picture("near_city"),
                      {.at = {375, 1430}, .pivot = Pivot::BOTTOM, .size = {2700, 560}, .order = NEAR_CITY});
    // The street, seen on long screens.
    drawZoomMono(view, {.at = {375, 1310},
                        .pivot = Pivot::TOP,
                        .size = {2700, 500},
                        .color = Color::Rgb(0x3A2F63),
                        .order = NEAR_CITY + 1});
    drawZoomMono(view, {.at = {375, 1310},
                        .pivot = Pivot::TOP,
                        .size = {2700, 26},
                        .color = Color::Rgb(0x8A7FB8),
                        .order = NEAR_CITY + 2});
    for (int32_t i = 0; i < 9; ++i)
        drawZoomMono(view, {.at = {-385.0f + 190.0f * static_cast<float>(i), 1412},
                            .size = {100, 14},
                            .color = Color::Rgb(0xFFD93B),
                            .order = NEAR_CITY + 2});
    m_flames = makeGameObject(view, "flames");
    // Body, head, plaster and wearer hang on this object, and the face on the head, so one shift
    // moves them together.
    m_monster = makeGameObject(view, "monster", Vec3(MONSTER));
    m_body =
        drawZoomImage(*m_monster, Picture("body"), {.at = {0, -190}, .pivot = Pivot::TOP, .order = BODY});
    m_head =
        drawZoomImage(*m_monster, Picture("head"), {.at = Vec3(NECK), .pivot = Pivot::BOTTOM, .order = HEAD});
    m_face = drawZoomImage(m_head->gameObject(), Picture("face_calm"), {.at = {0, -170}, .order = FACE});
    m_tower = drawZoomImage(view, Picture("tower"), {.at = {375, 775}, .pivot = Pivot::TOP, .order = TOWER});
    Scroll(scroll);
}

void City::Scroll(float scroll) {
    m_scroll = scroll;
    // The far city goes against the scroll, near city and tower go with it. From -210 to -60 the
    // far one moves 37.5 to the left, the near one 75 and the tower 255 to the right.
    setObjectPos(m_far->gameObject(), {375 - scroll * 0.25f, 1060, 0});
    setObjectPos(m_near->gameObject(), {375 + scroll * 0.5f, 1430, 0});
    setObjectPos(m_tower->gameObject(), {375 + scroll * TOWER_SCALE, 760, 0});
}

void City::Idle() {
    ++m_step;
    m_scarf.Wave();
    const auto step = static_cast<float>(m_step);
    m_body->transform().SetLocalScale({1.0f, 1.0f + 0.008f * std::sin(step * 0.06f), 1.0f});
    for (size_t i = 0; i < m_flames->Children().size(); ++i) {
        // The index shifts the phase, so that the flames don't flicker in step. One that gets
        // narrower gets taller by twice that share.
        const float flicker = 0.05f * std::sin(step * 0.19f + static_cast<float>(i) * 2.1f);
        m_flames->Children()[i]->transform().SetLocalScale({1.0f - flicker, 1.0f + 2.0f * flicker, 1.0f});
    }
    if (m_wearer) m_wearer->transform().SetLocalAngles({0, 0, 4.0f * std::sin(step * 0.3f)});  // his flag
    if (!m_isThrown || !m_costume) return;
    // Its speed starts between -16 and -8, so it goes up first; 0.9 more a step turns that into a
    // fall after 18 steps at the latest.
    m_thrown += m_thrownSpeed;
    m_thrownSpeed.y += 0.9f;
    setObjectPos(m_costume->gameObject(), Vec3(m_thrown));
    m_costume->transform().SetLocalAngles({0, 0, step * 11.0f});
    if (m_thrown.y > 1700.0f) Remove(m_costume);
}

void City::Burn(const Fire& fire) {
    drawZoomImage(*makeGameObject(*m_flames, "flame", Vec3(fire.at)), Picture("flame"),
                  {.pivot = Pivot::BOTTOM, .scale = {fire.scale, fire.scale}, .order = FLAMES});
}

// ---------------------------------------------------------------------------------------------------------
// The monster

void City::Face(std::string_view face) { swapSRSprite(*m_face, Picture("face_" + std::string(face))); }

void City::ShiftMonster(Vec2 shift) { setObjectPos(*m_monster, Vec3(MONSTER + shift)); }

void City::ShiftHead(Vec2 shift, float angle, float scale) {
    // Counted from NECK and not from where the head is now, so calls don't add up, and a shift of
    // zero puts it back.
    setObjectPos(m_head->gameObject(), Vec3(NECK + shift));
    m_head->transform().SetLocalAngles({0, 0, angle});
    m_head->transform().SetLocalScale({scale, scale, 1.0f});
}

Vec2 City::LoseHead() {
    m_head->gameObject().SetActive(false);
    // The place at rest, (375, 617), without a shift that may be on at the moment.
    return MONSTER + NECK;
}

void City::Patch(std::optional<Vec2> at) {
    Remove(m_plaster);
    if (!at) return;
    // The place comes in as one on the screen, but the plaster hangs on the monster, so his own is
    // taken off. From then on it shakes with him.
    const Vec3 monster = objectPos(*m_monster);
    m_plaster =
        drawZoomImage(*m_monster, Picture("plaster"),
                      {.at = {at->x - monster.x, at->y - monster.y}, .angles = {0, 0, 12}, .order = PLASTER});
}

void City::ShowWearer(float lift) {
    if (!m_wearer)
        m_wearer = drawZoomImage(*m_monster, Picture("wearer"),
                                 {.pivot = Pivot::BOTTOM, .scale = {1.3f, 1.3f}, .order = WEARER});
    setObjectPos(m_wearer->gameObject(), {0, 130.0f - 250.0f * lift, 0});
}

// ---------------------------------------------------------------------------------------------------------
// The hero

void City::ShowHero(bool isPractice) {
    // This also clears m_isThrown; otherwise MoveHero would leave the new costume where it is.
    RemoveHero();
    const Color color{1, 1, 1, isPractice ? 0.85f : 1.0f};
    m_isPractice = isPractice;
    m_hero = drawZoomImage(m_stage->game(), Picture("hero_kick"), {.color = color, .order = HERO});
    m_hero->gameObject().SetActive(false);  // he would shine through
    m_costume = drawZoomImage(m_stage->game(), Picture("costume"), {.color = color, .order = HERO + 1});
    m_scarf.Draw(m_stage->game(), SCARF);
    MoveHero({.height = WAITS});
}

void City::MoveHero(const Flight& flight) {
    if (!m_hero) return;
    const Seen seen = SeenOf(flight.height, flight.depth);
    const Vec2 at{375.0f + m_scroll * seen.scale + seen.at.x, seen.at.y};
    // He shrinks with the distance, but not below 0.8. At REST he has 1.61 * 0.6, about 0.97; at
    // TOP it would be 0.47.
    const float scale = std::max(seen.scale * 0.6f, 0.8f);
    const Vec3 before = objectPos(m_hero->gameObject());
    setObjectPos(m_hero->gameObject(), Vec3(at));
    m_hero->transform().SetLocalScale({scale, scale, 1.0f});
    m_scarf.Follow(at + (flight.hasTransformed ? HERO_NECK : NECKTIE) * scale, scale);
    // Hero and scarf have been moved by now. The rest is about the costume, which follows him
    // until it is thrown.
    if (!m_costume || m_isThrown) return;
    if (!flight.hasTransformed) {
        setObjectPos(m_costume->gameObject(), Vec3(at));
        m_costume->transform().SetLocalScale({scale, scale, 1.0f});
        return;
    }
    m_hero->gameObject().SetActive(true);
    m_isThrown = true;
    m_thrown = at;
    // Half his own speed on the screen, kept between -16 and -8 so that it flies up: if he rose by
    // 20 in this step, it gets -10.
    m_thrownSpeed = {7.0f, std::clamp((at.y - before.y) * 0.5f, -16.0f, -8.0f)};
}

void City::TumbleHero() {
    if (!m_hero) return;
    m_scarf.Remove();
    m_hero->transform().SetLocalAngles(m_hero->transform().LocalAngles() + Vec3{0, 0, 7});
}

void City::RemoveHero() {
    Remove(m_hero);
    Remove(m_costume);
    m_scarf.Remove();
    m_isThrown = false;
}

Vec2 City::HeroAt() const {
    if (!m_hero) return {};
    const Vec3 at = objectPos(m_hero->gameObject());
    return {at.x, at.y};
}

}  // namespace game::henshinhero
