/*
 * Turns stroke points into a picture of one byte a pixel and counts the pixels painted. Points
 * wait in m_strokes until PaintNew takes those from m_next on and hands each, with its
 * predecessor, to Draw, which reaches the texture through Dot and Set. The count holds because Set
 * alone paints and Clear resets texture, strokes and count together.
 */
#include "game/minigame/games/TenbinDraw/Canvas.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::tenbindraw {
namespace {

constexpr int32_t RADIUS = 17;
// On a grid of 0.7 no spot is farther from a sample than half the grid's diagonal, 0.495. That is
// less than the half pixel from a pixel's middle to its edge, so a slanting band gets no holes.
constexpr float STEP = 0.7f;  // between samples of a stroke, along and across

Vec2 PlaceOf(Canvas::Point point) {
    return {static_cast<float>(point.x) / 100.0f, static_cast<float>(point.y) / 100.0f};
}

}  // namespace

bool Canvas::CanBe(Point point) {
    // RELEASE lies beyond FARTHEST, 999900 against 500000, so it needs a test of its own.
    const auto isNear = [](int32_t way) { return way >= -FARTHEST && way <= FARTHEST; };
    return point == RELEASE || (isNear(point.x) && isNear(point.y));
}

void Canvas::Clear() {
    m_strokes.clear();
    m_next = 0;
    m_count = 0;
    std::fill_n(m_texture->EditPixels(), WIDTH * HEIGHT, uint8_t{0});
}

void Canvas::Paint(std::vector<Point> strokes) {
    Clear();
    m_strokes = std::move(strokes);
    PaintNew();
}

bool Canvas::PaintNew() {
    if (m_next >= m_strokes.size()) return false;
    bool hasPainted = false;
    m_pixels = m_texture->EditPixels();
    for (; m_next < m_strokes.size(); ++m_next) {
        const Point to = m_strokes[m_next];
        if (to == RELEASE) continue;
        // The point before may have been painted in an earlier call, so a stroke goes on from one
        // call to the next. The first point after a RELEASE is joined to itself and leaves just a
        // dot.
        const bool goesOn = m_next > 0 && m_strokes[m_next - 1] != RELEASE;
        Draw(PlaceOf(goesOn ? m_strokes[m_next - 1] : to), PlaceOf(to));
        hasPainted = true;
    }
    return hasPainted;
}

// A disk at the end, and a band from the beginning to it.
void Canvas::Draw(Vec2 from, Vec2 to) {
    Dot(to);
    const Vec2 way = to - from;
    const float squared = way.x * way.x + way.y * way.y;
    if (squared <= 0.0f) return;
    const double angle = Atan2(way.y, way.x);
    const Vec2 along{static_cast<float>(Cos(angle)), static_cast<float>(Sin(angle))};
    const Vec2 across{-along.y, along.x};
    for (float passed = 0.0f; passed * passed < squared; passed += STEP) {
        const Vec2 middle = from + along * passed;
        if (middle.x < -RADIUS || middle.x > WIDTH + RADIUS || middle.y < -RADIUS ||
            middle.y > HEIGHT + RADIUS)
            continue;
        for (float side = -RADIUS; side < RADIUS; side += STEP) Set(middle + across * side);
    }
}

void Canvas::Dot(Vec2 at) {
    for (int32_t x = -RADIUS; x < RADIUS; ++x)
        for (int32_t y = -RADIUS; y < RADIUS; ++y)
            if (x * x + y * y < RADIUS * RADIUS) Set(at + Vec2{static_cast<float>(x), static_cast<float>(y)});
}

void Canvas::Set(Vec2 at) {
    // Tested before the cast, which cuts towards zero and would bring -0.5 into column 0.
    if (at.x < 0.0f || at.x >= WIDTH || at.y < 0.0f || at.y >= HEIGHT) return;
    uint8_t& pixel = m_pixels[static_cast<int32_t>(at.x) + static_cast<int32_t>(at.y) * WIDTH];
    if (!pixel) ++m_count;
    pixel = 255;
}

bool Canvas::HasPaint(int32_t row) const {
    const auto begin = m_texture->Pixels().begin() + row * WIDTH;
    return std::any_of(begin, begin + WIDTH, [](uint8_t pixel) { return pixel != 0; });
}

int32_t Canvas::CalcDrawStoneBottomPos() const {
    for (int32_t row = 0; row < HEIGHT; ++row)
        if (HasPaint(row)) return row;
    return 0;
}

int32_t Canvas::CalcDrawStoneTopPos() const {
    for (int32_t row = HEIGHT - 1; row >= 0; --row)
        if (HasPaint(row)) return row;
    return 0;
}

}  // namespace game::tenbindraw
