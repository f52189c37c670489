/*
 * Builds the scenery of one of three eras and keeps it moving. Build picks the era by grade and
 * sorts its pictures into lists by kind of movement: drifting, swaying and hopping. Idle then
 * advances these lists each step, together with the tumbleweed and the plane, while Glide enlarges
 * the street as the car rolls on. Pictures an era lacks stay empty, and Idle, Glide and CloseIn
 * test for that. Build must come first, and StartPlane belongs to today alone.
 */
#include "game/minigame/games/TimeCar/Era.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "game/minigame/games/TimeCar/Road.h"

namespace game::timecar {
namespace {

// The skies are centred on MIDDLE and WIDEST across, so they reach from -225 to 975.
constexpr float MIDDLE = 375.0f, WIDEST = 1200.0f;

// Who stands at the road today, from the back to the front.
struct FanRow {
    std::string_view picture;
    Vec2 at;
    float scale;
};
// The row order is the drawing order, as BuildToday counts the order up row by row. A new row
// belongs where its height on the screen and its scale fit.
constexpr FanRow FANS[] = {{"fan_1", {228, 700}, 0.5f},  {"fan_2", {528, 702}, 0.5f},
                           {"fan_3", {150, 745}, 0.66f}, {"fan_1", {610, 748}, 0.68f},
                           {"fan_2", {60, 810}, 0.9f},   {"fan_3", {708, 815}, 0.92f},
                           {"fan_1", {-70, 890}, 1.15f}, {"fan_2", {830, 895}, 1.15f}};

struct TowerRow {
    // Angle is the lean the tower sways around and phase where in the swing it starts, both in
    // degrees. BuildFuture multiplies speed by 4 to get degrees a step.
    float x, scale, angle, speed, phase;
    Order order;
};
constexpr TowerRow TOWERS[] = {{215, 0.8f, 3, 0.2f, 30, 3},
                               {545, 0.72f, -4, 0.3f, 75, 3},
                               {90, 1.05f, -2, 0.8f, 140, 4},
                               {680, 1.0f, 3, 0.5f, 0, 4}};

struct SaucerRow {
    Vec2 at;
    // A negative speed flies to the left, and BuildFuture then mirrors the picture.
    float speed, scale;
    Order order;
};
constexpr SaucerRow SAUCERS[] = {
    {{-100, 500}, 5.5f, 1.5f, 8}, {{800, 250}, -3.1f, 0.9f, 7}, {{300, 120}, 1.7f, 0.7f, 5}};

}  // namespace

// Starts from an empty Era, so way, time and movers of an earlier one don't carry over. The margin
// is read after that, or it would be wiped again.
void Era::Build(Stage& stage, Eva grade) {
    *this = Era();
    m_edge = stage.margins().x;
    m_all = makeGameObject(stage.game(), "era");
    if (grade == Eva::CRAZY) return BuildToday(stage);
    if (grade == Eva::NICE) return BuildFuture(stage);
    BuildPast(stage);
}

void Era::BuildToday(Stage&) {
    makeGrad(
        *m_all, std::array{Color::Rgb(0x236BD7), Color::Rgb(0x6FC3F5), Color::Rgb(0xDEF8F8)}, false,
        {.at = {MIDDLE, HORIZON + 20}, .pivot = Pivot::BOTTOM, .size = {WIDEST, 1100}, .order = SCENERY});
    for (const auto& [at, speed] :
         {std::pair{Vec2{125, 110}, 0.3f}, {Vec2{675, 250}, 0.6f}, {Vec2{425, 360}, 0.5f}})
        m_drifting.push_back(
            {&drawZoomImage(*m_all, Picture("white_cloud"), {.at = Vec3(at), .order = SCENERY + 1})
                  ->gameObject(),
             at, speed});
    m_street = &drawZoomImage(*m_all, Picture("today"),
                              {.at = {MIDDLE, 1000}, .pivot = Pivot::BOTTOM, .order = SCENERY + 3})
                    ->gameObject();
    Order order = SCENERY + 4;
    // Hopping movers use two fields in their own way: speed holds the scale, which sets the height
    // of the hop, and phase holds the x, which keeps neighbours out of step.
    for (const FanRow& row : FANS)
        m_hopping.push_back({&drawZoomImage(*m_all, Picture(row.picture),
                                            {.at = Vec3(row.at),
                                             .pivot = Pivot::BOTTOM,
                                             .scale = {row.scale, row.scale},
                                             .order = order++})
                                  ->gameObject(),
                             row.at, row.scale, row.at.x});
    // Waits off the left side until StartPlane.
    m_plane =
        &drawZoomImage(*m_all, Picture("plane"), {.at = {-700, 150}, .order = SCENERY + 2})->gameObject();
}

void Era::BuildFuture(Stage&) {
    makeGrad(
        *m_all, std::array{Color::Rgb(0x140D73), Color::Rgb(0x5B1FB8), Color::Rgb(0xFF6FB5)}, false,
        {.at = {MIDDLE, HORIZON + 140}, .pivot = Pivot::BOTTOM, .size = {WIDEST, 1200}, .order = SCENERY});
    drawZoomImage(*m_all, Picture("planet"), {.at = {560, 170}, .order = SCENERY + 1});
    // The place in the mover stays empty because swaying only turns the picture. With 0.8 in the
    // table a tower turns 3.2 degrees of phase a step, a full swing in about 112 steps.
    for (const TowerRow& row : TOWERS)
        m_swaying.push_back({&drawZoomImage(*m_all, Picture("tower"),
                                            {.at = {row.x, HORIZON + 110},
                                             .pivot = Pivot::BOTTOM,
                                             .scale = {row.scale, row.scale},
                                             .order = SCENERY + row.order})
                                  ->gameObject(),
                             {},
                             row.speed * 4,
                             row.phase,
                             row.angle});
    m_street = &drawZoomImage(*m_all, Picture("future"),
                              {.at = {MIDDLE, 1000}, .pivot = Pivot::BOTTOM, .order = SCENERY + 6})
                    ->gameObject();
    for (const SaucerRow& row : SAUCERS)
        m_drifting.push_back({&drawZoomImage(*m_all, Picture("saucer"),
                                             {.at = Vec3(row.at),
                                              .scale = {row.speed < 0 ? -row.scale : row.scale, row.scale},
                                              .order = SCENERY + row.order})
                                   ->gameObject(),
                              row.at, row.speed});
}

// Six colours go with six stops. Those at 0.44 and 0.45 lie only 19 units apart on a height of
// 1900, which makes a nearly sharp edge between sky and ground.
void Era::BuildPast(Stage&) {
    makeGrad(*m_all,
             std::array{Color::Rgb(0x111889), Color::Rgb(0x111889), Color::Rgb(0x3DEAF8),
                        Color::Rgb(0xEDF4EF), Color::Rgb(0xB67957), Color::Rgb(0x6D3416)},
             false, {.at = {MIDDLE, 667}, .size = {WIDEST, 1900}, .order = SCENERY},
             std::array{0.0f, 0.1f, 0.36f, 0.44f, 0.45f, 1.0f});
    m_street = &drawZoomImage(*m_all, Picture("past"),
                              {.at = {MIDDLE, 1000}, .pivot = Pivot::BOTTOM, .order = SCENERY + 1})
                    ->gameObject();
    m_tumbleweed =
        &drawZoomImage(*m_all, Picture("tumbleweed"), {.at = {900, 800}, .order = SCENERY + 2})->gameObject();
    m_left = &drawZoomImage(*m_all, Picture("saloon"), {.pivot = Pivot::BOTTOM, .order = SCENERY + 20})
                  ->gameObject();
    m_right = &drawZoomImage(*m_all, Picture("bank"), {.pivot = Pivot::BOTTOM, .order = SCENERY + 20})
                   ->gameObject();
    // The two houses were made without a place; this puts them at -630 and 1380. Both must exist
    // by now, or CloseIn returns without moving either.
    CloseIn(1);
}

void Era::CloseIn(float rest) {
    if (!m_left || !m_right) return;
    setObjectPos(*m_left, {70 - 700 * rest, 1010});
    setObjectPos(*m_right, {680 + 700 * rest, 1010});
}

void Era::Glide(float way) {
    m_way += way;
    // Grows with the whole way since Build: after 150 the street is 1.1 times as large. The pivot
    // is at the bottom, so it spreads upwards and sideways.
    const float scale = 1 + m_way / 1500;
    if (m_street) m_street->transform().SetLocalScale({scale, scale, 1});
}

void Era::StartPlane() { m_isPlaneFlying = true; }

void Era::Idle() {
    if (!m_all) return;
    ++m_time;
    for (Mover& mover : m_drifting) {
        mover.at.x += mover.speed;
        // Leaving on one side brings a picture back at the other. The comparisons are strict, so
        // one set exactly to an end isn't thrown back at once.
        const float end = 200 + m_edge;
        if (mover.at.x > Stage::WIDTH + end) mover.at.x = -end;
        if (mover.at.x < -end) mover.at.x = Stage::WIDTH + end;
        setObjectPos(*mover.picture, Vec3(mover.at));
    }
    for (Mover& mover : m_swaying) {
        // The remainder keeps the phase small however long the scene runs. The tower then leans up
        // to 7 degrees to either side of its own angle.
        mover.phase = std::fmod(mover.phase + mover.speed, 360.0f);
        mover.picture->transform().SetLocalAngles({0, 0, mover.angle + 7 * std::sin(mover.phase * PI / 180)});
    }
    for (const Mover& mover : m_hopping) {
        // The absolute value turns the wave into bounces of about 26 steps that don't go below the
        // ground. A fan of scale 1.15 jumps some 53 units, one of 0.5 only 23.
        const float hop = std::abs(std::sin(static_cast<float>(m_time) * 0.12f + mover.phase));
        setObjectPos(*mover.picture, {mover.at.x, mover.at.y - 46 * mover.speed * hop});
    }
    if (m_tumbleweed) {
        const auto step = static_cast<float>(m_time);
        // Computed from the time since Build, so it crosses once and doesn't return: at step 100
        // it is at x = 100.
        setObjectPos(*m_tumbleweed, {900 - 8 * step, 810 - 90 * std::abs(std::sin(step * 0.07f))});
        m_tumbleweed->transform().SetLocalAngles({0, 0, 6 * step});
    }
    if (m_isPlaneFlying) {
        // The height is added to the last one, so the small sines sum up to a long, gentle wave.
        const Vec3 at = objectPos(*m_plane);
        setObjectPos(*m_plane, {at.x + 4, at.y + std::sin(static_cast<float>(m_time) * 0.05f)});
    }
}

}  // namespace game::timecar
