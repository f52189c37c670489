/*
 * Draws the road to the wire in perspective. Build makes the pictures once, without final places;
 * Place then takes the distance driven and sets ground, arrow, roadside things, signs, leaves,
 * gate and lightning by how far ahead each is, with SizeAt giving the scale for that distance.
 * Idle moves what doesn't depend on the car, the clouds and the town, and counts the time that
 * Place uses for flicker and leaves. Strike and Calm only switch the lightning, which shows at the
 * next Place. Before Build and after Remove, Place and Idle do nothing.
 */
#include "game/minigame/games/TimeCar/Road.h"

#include <algorithm>
#include <cmath>

#include "game/core/Chance.h"
#include "game/minigame/games/TimeCar/Rules.h"

namespace game::timecar {
namespace {

// With m_wide at 1, a thing 700 ahead is drawn at scale 1 and one at 1400 at one half.
constexpr float MIDDLE = 375.0f, SIGHT = 700.0f;  // how large things look
constexpr float STRIPE = 900.0f;
constexpr int32_t STRIPES = 18;
// The gate stands 700 beyond WIRE. Its picture is enlarged threefold, 3000 units of way for 1000
// of the picture.
constexpr float GATE_AT = WIRE + 700.0f, GATE_HEIGHT = 3000.0f, GATE_PICTURE = 1000.0f;
constexpr float BOLT_LENGTH = 700.0f, SKY_TOP = -420.0f;
constexpr float TOWN_WIDTH = 800.0f;

struct ThingRow {
    std::string_view picture;
    float side, ahead, size;  // size: units of way a unit of the picture
};
// Every ahead must stay below ROUND, since the row repeats after that length.
constexpr ThingRow THINGS[] = {
    {"tree_1", 900, 500, 2.2f},    {"tree_2", -900, 1300, 2.2f},   {"bush", 520, 1900, 1.6f},
    {"pole", -480, 3400, 2.0f},    {"house_1", 1250, 3100, 2.6f},  {"tree_1", -860, 3900, 2.4f},
    {"bush", -520, 4700, 1.8f},    {"tree_2", 930, 5200, 2.4f},    {"house_2", -1300, 5900, 2.6f},
    {"pole", -480, 6700, 2.0f},    {"tree_1", 1050, 7300, 2.8f},   {"bush", 540, 8000, 1.6f},
    {"tree_2", -1000, 8700, 2.6f}, {"house_1", -1500, 9600, 2.6f}, {"tree_1", 880, 10200, 2.2f},
    {"pole", -480, 10800, 2.0f},   {"bush", -560, 11500, 1.9f},    {"house_2", 1400, 12100, 2.6f}};
constexpr float ROUND = 12300.0f;  // after so much of the way they stand there again

// How far it still is, on signs beside the road: the last ones are red and stand on both sides.
constexpr int32_t SIGNS = 10;
constexpr float BETWEEN_SIGNS = 5000.0f, SIGN_SIDE = 600.0f, SIGN_SIZE = 2.2f, SIGN_SEEN = 16000.0f;

// Arrows painted on the road, between the dashes.
constexpr float FIRST_ARROW = 1250.0f, BETWEEN_ARROWS = 5400.0f, ARROW_LENGTH = 500.0f;
// Listed from the tip to the tail, the first number as a part of ARROW_LENGTH. Two points share
// 0.4: there the head, 100 to each side, narrows at once to the shaft of 36.
constexpr std::array<Vec2, 4> ARROW{{{1, 0}, {0.4f, 100}, {0.4f, 36}, {0, 36}}};  // how far, half its width

constexpr int32_t LEAVES = 30;
constexpr float LEAF_SEEN = 4500.0f, LEAF_PASSES = 450.0f, LEAF_SIZE = 1.3f;
// The scale falls as the distance grows, so the two cancel out: with m_wide at 1 the leaves spread
// 560 to each side of the middle at any distance.
constexpr float LEAF_SPREAD = 0.8f;  // they fill the screen's width, however far they are

struct CloudRow {
    Vec2 at;
    float scale;
};
// Needs a row for each entry of m_clouds, because Build counts by that array and not by this one.
constexpr CloudRow CLOUDS[] = {
    {{140, 60}, 1.1f}, {{640, 110}, 0.9f}, {{330, 230}, 0.8f}, {{-60, 270}, 0.7f}, {{790, 290}, 0.7f}};

}  // namespace

void Road::Build(Stage& stage) {
    *this = Road();
    m_all = makeGameObject(stage.game(), "road");
    makeGrad(
        *m_all,
        std::array{Color::Rgb(0x160A3E), Color::Rgb(0x2D1197), Color::Rgb(0x8A4BE0), Color::Rgb(0xFFB07A)},
        false, {.at = {MIDDLE, HORIZON + 4}, .pivot = Pivot::BOTTOM, .size = {1200, 900}, .order = SKY},
        std::array{0.0f, 0.45f, 0.85f, 1.0f});
    for (size_t i = 0; i < m_clouds.size(); ++i) {
        const CloudRow& row = CLOUDS[i];
        SpriteRenderer* cloud =
            drawZoomImage(*m_all, Picture("cloud"),
                          {.at = Vec3(row.at), .scale = {row.scale, row.scale}, .order = FAR_AWAY + 1});
        // The lit picture hangs on the dark one and so shares its place and scale. It starts
        // invisible; Idle raises its alpha.
        m_clouds[i].lit = drawZoomImage(cloud->gameObject(), Picture("cloud_lit"),
                                        {.color = {1, 1, 1, 0}, .order = FAR_AWAY + 2});
    }
    m_town = makeGameObject(*m_all, "town");
    // Three pieces lie 800 apart, so while Idle shifts the row left by up to one width, the next
    // piece follows.
    for (int32_t i = 0; i < 3; ++i)
        drawZoomImage(*m_town, Picture("town"),
                      {.at = {static_cast<float>(i) * TOWN_WIDTH - 240, HORIZON + 6},
                       .pivot = Pivot::BOTTOM_LEFT,
                       .order = FAR_AWAY + 4});
    // Each layer covers the middle of the one before. The red and white one reaches 350 to each
    // side and the road 316, leaving an edge of 34. A half width of 0 stands for ground across the
    // whole screen, and the transparent second colour makes the gaps between the dashes.
    AddStripes(0, Color::Rgb(0x2C7A63), Color::Rgb(0x256B5C), GROUND);
    AddStripes(350, Color::Rgb(0xFF3B6B), Color::Rgb(0xFFF7E8), GROUND + 1);
    AddStripes(316, Color::Rgb(0x584A86), Color::Rgb(0x50427C), GROUND + 2);
    AddStripes(13, Color::Rgb(0xFFD93B), {1, 1, 1, 0}, GROUND + 3);
    // One colour for each point of ARROW, as PlaceArrow writes one section for each and leaves its
    // colour alone.
    const std::vector<Color> white(ARROW.size(), Color::Rgb(0xFFF7E8, 0.9f));
    m_arrow =
        makeGrad(*m_all, white, false, {.at = {MIDDLE, HORIZON}, .size = {10, 10}, .order = GROUND + 4});
    for (const ThingRow& row : THINGS)
        m_things.push_back(
            {&drawZoomImage(*m_all, Picture(row.picture), {.pivot = Pivot::BOTTOM, .order = ROADSIDE})
                  ->gameObject(),
             row.side, row.ahead, row.size});
    AddSigns();
    AddLeaves();
    m_gate =
        &drawZoomImage(*m_all, Picture("gate"), {.pivot = Pivot::BOTTOM, .order = ROADSIDE})->gameObject();
    m_glow = &drawZoomImage(*m_all, "MiniGameEffect/blast_star", {.order = ROADSIDE + 1})->gameObject();
    for (size_t i = 0; i < m_bolts.size(); ++i)
        m_bolts[i] = drawZoomImage(*m_all, Picture(i == 0 ? "bolt_1" : "bolt_2"),
                                   {.pivot = Pivot::BOTTOM, .order = ROADSIDE + 1});
}

// The lower limit keeps the divisor above zero for things at or behind the viewer and caps how
// large they get.
float Road::SizeAt(float ahead) const { return SIGHT / m_wide / std::max(ahead, NEAREST); }

// The pictures all hang on m_all and go with it. The reset empties the references too, so later
// calls of Place find nothing to move.
void Road::Remove() {
    if (m_all) m_all->Destroy();
    *this = Road();
}

void Road::AddSigns() {
    for (int32_t left = SIGNS; left > 0; --left) {
        const bool isRed = left <= RED_SIGNS;
        for (const float side : {SIGN_SIDE, -SIGN_SIDE}) {
            if (side < 0 && !isRed) continue;
            GameObject& sign = drawZoomImage(*m_all, Picture(isRed ? "sign_red" : "sign"),
                                             {.pivot = Pivot::BOTTOM, .order = ROADSIDE})
                                   ->gameObject();
            drawImageNumber(sign, Picture("number_"), left, {.gap = -4},
                            {.at = {0, -222}, .size = {68, 92}, .order = ROADSIDE});
            // Counted back from WIRE: number 10 stands 50000 before it, number 1 stands 5000
            // before it. The digits hang on the sign and shrink with it.
            m_signs.push_back({&sign, side, WIRE - static_cast<float>(left) * BETWEEN_SIGNS, SIGN_SIZE});
        }
    }
}

int32_t Road::SignsAhead(float distance) {
    // Rounds down and counts a red pair as one: 12000 before WIRE gives 2. Beyond WIRE it stays 0,
    // and far before the first sign 10.
    return std::clamp(static_cast<int32_t>((WIRE - distance) / BETWEEN_SIGNS), 0, SIGNS);
}

void Road::AddLeaves() {
    Random& random = Chance();
    for (int32_t i = 0; i < LEAVES; ++i) {
        const float ahead = random.Float(LEAF_PASSES, LEAF_SEEN);
        m_leaves.push_back({&drawZoomImage(*m_all, Picture("leaf"), {.order = ROADSIDE})->gameObject(),
                            random.Float(-1, 1) * ahead * LEAF_SPREAD, random.Float(0, 900), ahead,
                            random.Float(4, 16), random.Float(-12, 12)});
    }
}

// The storm drives them across the road, and the car drives into them.
void Road::BlowLeaves(float way) {
    Random& random = Chance();
    for (Leaf& leaf : m_leaves) {
        leaf.side += leaf.wind;
        leaf.ahead -= way;
        // A leaf the car has passed returns at the far end. When the distance shrinks, leaves run
        // out at the far end instead and return close by. The side is drawn anew because the
        // spread depends on the distance.
        if (leaf.ahead < LEAF_PASSES || leaf.ahead > LEAF_SEEN) {
            leaf.ahead = way < 0 ? LEAF_PASSES + random.Float(0, 600) : LEAF_SEEN - random.Float(0, 600);
            leaf.side = random.Float(-1, 1) * leaf.ahead * LEAF_SPREAD;
        }
        // The wind only blows to the right, so only that edge needs a test. Coming nearer also
        // narrows the spread and can push a leaf over it.
        if (leaf.side > leaf.ahead * LEAF_SPREAD) leaf.side = -leaf.ahead * LEAF_SPREAD;
        const float part = SizeAt(leaf.ahead), turn = static_cast<float>(m_time) * leaf.spin;
        const float flutter = 60 * std::sin(turn * 0.02f);
        // A leaf at the height of the eye lies on the horizon, lower ones beneath it. The third
        // coordinate carries the distance, as leaves, things, signs and gate share one order.
        setObjectPos(*leaf.picture, {MIDDLE + leaf.side * part,
                                     HORIZON + (EYE - leaf.height + flutter) * part, leaf.ahead * DEPTH});
        leaf.picture->transform().SetLocalScale({part * LEAF_SIZE, part * LEAF_SIZE, 1});
        leaf.picture->transform().SetLocalAngles({0, 0, turn});
    }
}

void Road::AddStripes(float half, Color first, Color second, Order order) {
    // Two sections for each band, its far and its near edge. PlaceStripes replaces the provisional
    // size and colours.
    const std::vector<Color> colors(STRIPES * 2);
    Strip* strip =
        makeGrad(*m_all, colors, false, {.at = {MIDDLE, HORIZON}, .size = {10, 10}, .order = order});
    m_stripes.push_back({strip, half, {first, second}});
}

// From the horizon to the viewer; between two sections of one place the colour changes at once.
void Road::PlaceStripes(const Stripes& stripes, float distance) {
    // The number of the band at the viewer's feet; the loop below runs from 17 bands farther on
    // back to this one.
    const float first = std::floor((distance + NEAREST) / STRIPE);
    const auto see = [&](Strip::Section& section, float ahead, Color color) {
        const float part = SizeAt(ahead);
        const float half = stripes.half == 0.0f ? 700.0f : stripes.half * part;
        section = {EYE * part, -half, half, 0.0f, color};
    };
    for (int32_t i = 0; i < STRIPES; ++i) {
        const float number = first + static_cast<float>(STRIPES - 1 - i);
        const float near = number * STRIPE - distance;
        // The colour follows the band's number on the whole way, not its index on the screen, so
        // the bands move with the road and don't flicker.
        const Color color = stripes.colors[std::fmod(number, 2.0f) == 0.0f ? 0 : 1];
        const auto at = static_cast<size_t>(i) * 2;
        // The farthest edge is pushed out to a million, which puts it practically on the horizon
        // and leaves no gap there.
        see(stripes.strip->sections[at], i == 0 ? 1e6f : near + STRIPE, color);
        see(stripes.strip->sections[at + 1], near, color);
    }
    stripes.strip->Changed();
}

// The next one that isn't behind the viewer.
void Road::PlaceArrow(float distance) {
    // Positive once the tail end of the way, the tip included, lies behind the viewer. If distance
    // + NEAREST is 3000, this is 1250, which rounds up to one interval, and the arrow starts at
    // 6650. A negative value keeps the first arrow.
    const float behind = distance + NEAREST - FIRST_ARROW - ARROW_LENGTH;
    const float start = FIRST_ARROW + std::max(std::ceil(behind / BETWEEN_ARROWS), 0.0f) * BETWEEN_ARROWS;
    for (size_t i = 0; i < ARROW.size(); ++i) {
        const float part = SizeAt(start + ARROW[i].x * ARROW_LENGTH - distance);
        Strip::Section& section = m_arrow->sections[i];
        section = {EYE * part, -ARROW[i].y * part, ARROW[i].y * part, 0.0f, section.color};
    }
    m_arrow->Changed();
}

void Road::Place(float distance) {
    if (!m_all) return;
    for (const Stripes& stripes : m_stripes) PlaceStripes(stripes, distance);
    PlaceArrow(distance);
    const auto stand = [this](GameObject& picture, float side, float ahead, float size) {
        const float part = SizeAt(ahead);
        setObjectPos(picture, {MIDDLE + side * part, HORIZON + EYE * part, ahead * DEPTH});
        picture.transform().SetLocalScale({part * size, part * size, 1});
    };
    for (const Thing& thing : m_things) {
        // The 20 rounds added keep the remainder positive, as fmod takes the sign of its first
        // number. A thing at 500 seen from a distance of 1000 appears 11800 beyond NEAREST.
        const float ahead = NEAREST + std::fmod(thing.ahead + 20 * ROUND - distance, ROUND);
        stand(*thing.picture, thing.side, ahead, thing.size);
    }
    for (const Thing& sign : m_signs) {
        const float ahead = sign.ahead - distance;
        const bool isSeen = ahead > NEAREST && ahead < SIGN_SEEN;
        sign.picture->SetActive(isSeen);
        if (isSeen) stand(*sign.picture, sign.side, ahead, sign.size);
    }
    // Needs the distance of the last call, so m_distance is updated only afterwards.
    BlowLeaves(distance - m_distance);
    m_distance = distance;
    const float toGate = GATE_AT - distance;
    const bool isAhead = toGate > NEAREST;
    m_gate->SetActive(isAhead);
    if (isAhead) stand(*m_gate, 0, toGate, GATE_HEIGHT / GATE_PICTURE);
    // From the top of the sky to the wire, never so thin that one misses it.
    const float wire = HORIZON - (GATE_HEIGHT * 0.93f - EYE) * SizeAt(toGate);
    const bool isLit = m_isStruck && isAhead && wire > SKY_TOP;
    m_glow->SetActive(isLit);
    const float glow = std::clamp(2000.0f / toGate, 0.12f, 0.9f) * (m_time / 4 % 2 == 0 ? 1.0f : 0.8f);
    setObjectPos(*m_glow, {MIDDLE, wire, toGate * DEPTH});
    m_glow->transform().SetLocalScale({glow, glow, 1});
    for (size_t i = 0; i < m_bolts.size(); ++i) {
        GameObject& bolt = m_bolts[i]->gameObject();
        // The two bolts take turns every 4 steps, in time with the glow. This relies on Idle to
        // advance the time.
        const bool isSeen = isLit && m_time / 4 % 2 == static_cast<int32_t>(i);
        bolt.SetActive(isSeen);
        if (!isSeen) continue;
        const float width = std::clamp(6000.0f / toGate, 0.35f, 1.6f);
        setObjectPos(bolt, {MIDDLE, wire, toGate * DEPTH});
        // The bolt stands on the wire and is stretched up to SKY_TOP: with the wire at 280 its
        // scale is exactly 1. The width is limited separately, so a distant bolt stays visible.
        bolt.transform().SetLocalScale({width, (wire - SKY_TOP) / BOLT_LENGTH, 1});
    }
}

void Road::Strike() { m_isStruck = true; }
void Road::Calm() { m_isStruck = false; }

void Road::Idle() {
    if (!m_all) return;
    ++m_time;
    // A fifth of a unit each step; after 4000 steps the row jumps back by one width.
    setObjectPos(*m_town, {-std::fmod(static_cast<float>(m_time) * 0.2f, TOWN_WIDTH), 0});
    Random& random = Chance();
    if (--m_nextFlash <= 0) {
        m_nextFlash = 10 + random.Int(0, 60);
        // Relies on Int leaving out its upper bound; otherwise the index could run past the last
        // cloud.
        m_clouds[static_cast<size_t>(random.Int(0, static_cast<int32_t>(m_clouds.size())))].steps = 20;
    }
    for (Cloud& cloud : m_clouds) {
        if (cloud.steps <= 0) continue;
        --cloud.steps;
        // From 20 the count gives 3 bright steps, 4 dark ones, then a second flash that fades from
        // 12 down to 1. At 0 the alpha is set to 0 once more, after which the cloud is skipped.
        const bool isLit = cloud.steps > 16 || (cloud.steps > 0 && cloud.steps < 13);
        cloud.lit->SetColor(
            {1, 1, 1, isLit ? std::min(static_cast<float>(cloud.steps) / 12.0f, 1.0f) : 0.0f});
    }
}

}  // namespace game::timecar
