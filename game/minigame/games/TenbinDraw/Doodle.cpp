#include "game/minigame/games/TenbinDraw/Doodle.h"

#include <algorithm>
#include <cstdlib>
#include <span>

#include "engine/base/Numbers.h"

namespace game::tenbindraw {
namespace {

constexpr float DRAWING_TIME = 6.6f, STEPS_A_SECOND = 60.0f;
constexpr int32_t PAUSE = 7;  // steps between two strokes
constexpr Vec2 MIDDLE{150, 235};

// Strokes through these points, from the drawing's middle; UP lifts the pen.
struct Knot {
    int16_t x, y;
};
constexpr Knot UP{999, 999};
constexpr bool IsUp(Knot knot) { return knot.x == UP.x; }

constexpr Knot RICE_BALL[] = {{0, 130},   {-62, 60},  {-115, -55}, {-88, -112}, {0, -120},
                              {88, -112}, {115, -55}, {62, 60},    {0, 130},    UP,
                              {-34, -60}, {34, -60},  {34, -86},   {-34, -86},  UP,
                              {-38, 12},  {-38, 8},   UP,          {38, 12},    {38, 8}};
constexpr Knot SULKING_CAT[] = {{-100, 60}, {-100, 145}, {-42, 98},  {42, 98},    {100, 145}, {100, 60},
                                {108, -20}, {62, -92},   {-62, -92}, {-108, -20}, {-100, 60}, UP,
                                {-64, 34},  {-32, 18},   UP,         {64, 34},    {32, 18},   UP,
                                {-34, -48}, {0, -28},    {34, -48}};
constexpr Knot STONE_HEAD[] = {{-84, 165}, {84, 165}, {92, 20},   {78, -160}, {-78, -160}, {-92, 20},
                               {-84, 165}, UP,        {-44, 84},  {44, 84},   UP,          {4, 70},
                               {-6, -20},  UP,        {-30, -92}, {34, -92}};
constexpr Knot HEAP[] = {{-100, -112}, {96, -112}, {108, -62}, {-66, -56}, {-84, -8}, {70, 0},
                         {66, 46},     {-42, 52},  {-36, 96},  {18, 102},  {34, 150}};
constexpr Knot FISH[] = {{-118, 0}, {-44, 78}, {48, 56},   {84, 0}, {48, -56}, {-44, -78}, {-118, 0}, UP,
                         {84, 0},   {122, 62}, {116, -62}, {84, 0}, UP,        {-58, 14},  {-56, 12}};
constexpr Knot SNAIL[] = {{14, 6},  {34, 30}, {2, 56}, {-46, 26},    {-40, -32}, {22, -54},  {84, -4},
                          {74, 76}, {6, 116}, UP,      {-118, -108}, {60, -112}, {116, -84}, {124, -20}};
constexpr Knot BEAR[] = {{0, 84},   {-80, 54}, {-104, -20}, {-62, -92}, {62, -92},  {104, -20}, {80, 54},
                         {0, 84},   UP,        {-104, 74},  {-92, 128}, {-44, 112}, UP,         {104, 74},
                         {92, 128}, {44, 112}, UP,          {-42, 12},  {-42, 8},   UP,         {42, 12},
                         {42, 8},   UP,        {-28, -42},  {0, -54},   {28, -42}};
constexpr Knot OCTOPUS[] = {{-74, 6},  {-92, 86},   {0, 150}, {92, 86},   {74, 6}, UP,          {-116, -112},
                            {-78, 0},  {-44, -116}, {-4, -8}, {34, -116}, {70, 0}, {116, -108}, UP,
                            {-34, 74}, {-34, 70},   UP,       {34, 74},   {34, 70}};
constexpr std::span<const Knot> DOODLES[Doodle::COUNT] = {RICE_BALL, SULKING_CAT, STONE_HEAD, HEAP,
                                                          FISH,      SNAIL,       BEAR,       OCTOPUS};

Vec2 PlaceOf(Knot knot) { return {static_cast<float>(knot.x), static_cast<float>(knot.y)}; }

// A curve from b to c that comes from a and goes on to d.
Vec2 Between(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float part) {
    const float square = part * part, cube = square * part;
    return (b * 2.0f + (c - a) * part + (a * 2.0f - b * 5.0f + c * 4.0f - d) * square +
            (b * 3.0f - a - c * 3.0f + d) * cube) *
           0.5f;
}

Canvas::Point PointOf(Vec2 place) { return {ToInt(place.x * 100.0f), ToInt(place.y * 100.0f)}; }

}  // namespace

// As large as the sheet allows, while its lines alone don't weigh too much. Small ones have no room for
// faces.
Doodle::Doodle(int32_t number, int32_t weight) {
    constexpr float LARGEST = 1.1f, SMALLEST = 0.55f, STEP = 0.05f;
    const int32_t pixels = weight * 100;
    Canvas sheet;
    const auto weigh = [&] {
        std::vector<Canvas::Point> points;
        for (const Stroke& stroke : m_strokes) {
            for (Vec2 place : stroke) points.push_back(PointOf(place));
            points.push_back(Canvas::RELEASE);
        }
        sheet.Paint(std::move(points));
        return sheet.CountPixel();
    };
    float scale = LARGEST;
    Outline(std::abs(number % COUNT), scale);
    while (weigh() > pixels && scale > STEP) {
        if (scale > SMALLEST || m_strokes.size() == 1) {
            Outline(std::abs(number % COUNT), scale -= STEP);
            if (scale < SMALLEST) m_strokes.resize(1);
        } else {
            m_strokes.pop_back();
        }
    }
    Shade(sheet, pixels);
    Walk();
}

void Doodle::Outline(int32_t number, float scale) {
    constexpr int32_t PARTS = 8;  // of a curve between two knots
    const std::span<const Knot> knots = DOODLES[number];
    m_strokes.assign(1, {});
    for (size_t i = 0; i < knots.size(); ++i) {
        if (IsUp(knots[i])) {
            m_strokes.emplace_back();
            continue;
        }
        const bool isFirst = i == 0 || IsUp(knots[i - 1]),
                   isLast = i + 1 == knots.size() || IsUp(knots[i + 1]);
        const Vec2 here = PlaceOf(knots[i]);
        if (isLast) {
            m_strokes.back().push_back(MIDDLE + here * scale);
            continue;
        }
        const bool isLastButOne = i + 2 == knots.size() || IsUp(knots[i + 2]);
        const Vec2 next = PlaceOf(knots[i + 1]);
        const Vec2 before = isFirst ? here : PlaceOf(knots[i - 1]);
        const Vec2 after = isLastButOne ? next : PlaceOf(knots[i + 2]);
        for (int32_t part = 0; part < PARTS; ++part)
            m_strokes.back().push_back(
                MIDDLE + Between(before, here, next, after, static_cast<float>(part) / PARTS) * scale);
    }
}

// To and fro between its outer lines, from the lower edge up, and when that isn't enough, over them.
void Doodle::Shade(Canvas& sheet, int32_t pixels) {
    constexpr float LINE = 22.0f, STEP = 8.0f, BEYOND = 30.0f;
    const std::vector<Stroke> outline = m_strokes;
    const auto endsAt = [&outline](float y, float beyond) {
        Vec2 ends{Canvas::WIDTH, 0};
        for (const Stroke& stroke : outline)
            for (Vec2 place : stroke)
                if (std::abs(place.y - y) < LINE + beyond)
                    ends = {std::min(ends.x, place.x - beyond), std::max(ends.y, place.x + beyond)};
        return ends;
    };
    bool toRight = true;
    for (float beyond = 0.0f; sheet.CountPixel() < pixels && beyond < Canvas::WIDTH; beyond += BEYOND) {
        Stroke shading;
        for (float y = 0.0f; y < Canvas::HEIGHT; y += LINE) {
            const auto [left, right] = endsAt(y, beyond);
            for (float x = 0.0f; x <= right - left && sheet.CountPixel() < pixels; x += STEP) {
                shading.push_back({toRight ? left + x : right - x, y});
                sheet.Add(PointOf(shading.back()));
                sheet.PaintNew();
            }
            toRight = !toRight;
        }
        sheet.Add(Canvas::RELEASE);
        if (!shading.empty()) m_strokes.push_back(std::move(shading));
    }
}

// At one pace, so that it is done in time.
void Doodle::Walk() {
    float length = 0.0f;
    for (const Stroke& stroke : m_strokes)
        for (size_t i = 1; i < stroke.size(); ++i) length += Length(stroke[i] - stroke[i - 1]);
    const float pauses = static_cast<float>(PAUSE * static_cast<int32_t>(m_strokes.size()));
    const float pace = length / (DRAWING_TIME * STEPS_A_SECOND - pauses);
    for (const Stroke& stroke : m_strokes) {
        float walked = 0.0f;  // since the last step
        m_steps.push_back(PointOf(stroke.front()));
        for (size_t i = 1; i < stroke.size(); ++i) {
            const Vec2 way = stroke[i] - stroke[i - 1];
            const float wayLength = Length(way);
            float at = pace - walked;
            for (; at <= wayLength; at += pace)
                m_steps.push_back(PointOf(stroke[i - 1] + way * (at / wayLength)));
            walked = wayLength - (at - pace);
        }
        m_steps.push_back(PointOf(stroke.back()));
        m_steps.insert(m_steps.end(), PAUSE, Canvas::RELEASE);
    }
}

}  // namespace game::tenbindraw
