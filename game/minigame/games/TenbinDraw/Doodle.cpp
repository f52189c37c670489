/*
 * Works out the pen's way for a scribbled figure of a given weight. The constructor fits the
 * outline and features of one knot table to the weight, Shade fills up what is missing, and Walk
 * turns the finished strokes into points at an even pace. m_strokes goes through all three, and
 * its first stroke has to stay the outline, because Shade takes the edges from it. A local Canvas
 * is painted along the way, so weight is counted in real pixels.
 */
#include "game/minigame/games/TenbinDraw/Doodle.h"

#include <algorithm>
#include <cstdlib>
#include <span>
#include <utility>

#include "engine/base/Numbers.h"

namespace game::tenbindraw {
namespace {

// 6.6 * 60 = 396 steps for the strokes and the pauses after them; the 40 of THINKING come before
// and aren't part of it.
constexpr float DRAWING_TIME = 6.6f, STEPS_A_SECOND = 60.0f;
constexpr size_t THINKING = 40;  // steps
constexpr Vec2 MIDDLE{150, 235};

// Strokes through these points, from the drawing's middle; UP lifts the pen.
struct Knot {
    int16_t x, y;
};
constexpr Knot UP{999, 999};
constexpr bool IsUp(Knot knot) { return knot.x == UP.x; }

// Each table begins with the outline, and an UP stands only between two knots: at an end or
// doubled it would give an empty stroke, and Walk takes the front of every stroke.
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
                         {84, 0},   {116, 62}, {112, -62}, {84, 0}, UP,        {-58, 14},  {-56, 12}};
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
    // Part 0 gives b and part 1 gives c, so the curve goes through the knots. At b it heads along
    // c - a, which lets neighbouring pieces join without a corner.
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
    constexpr float LARGEST = 1.05f, SMALLEST = 0.55f, STEP = 0.05f;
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
    // A heavy one is tall, too.
    const float tall = std::clamp(static_cast<float>(weight) / 400.0f, 1.0f, 1.45f);
    float scale = LARGEST;
    Outline(std::abs(number % COUNT), {scale, scale * tall});
    // The weighing comes first in the condition, since it also repaints the sheet: however the
    // loop ends, the sheet holds the strokes as they now are, and Shade counts on from there.
    while (weigh() > pixels && scale > STEP) {
        // Above SMALLEST the whole figure shrinks, at it the last feature goes, and below it the
        // outline shrinks alone. The test for a single stroke keeps pop_back from taking the
        // outline too.
        if (scale > SMALLEST || m_strokes.size() == 1) {
            scale -= STEP;
            Outline(std::abs(number % COUNT), {scale, scale * tall});
            if (scale < SMALLEST) m_strokes.resize(1);
        } else {
            m_strokes.pop_back();
        }
    }
    m_lines = m_strokes.size();
    Shade(sheet, pixels);
    Walk();
}

void Doodle::Outline(int32_t number, Vec2 scale) {
    constexpr int32_t PARTS = 8;  // of a curve between two knots
    constexpr float HIGHEST = 215.0f;
    const std::span<const Knot> knots = DOODLES[number];
    // Keeps the knots within 215 of the middle, from 20 to 450 on the sheet. STONE_HEAD reaches
    // 165, so its height scale stops at 215 / 165 = 1.30, even where the weight asks for 1.05 *
    // 1.45 = 1.52.
    for (Knot knot : knots)
        if (!IsUp(knot))
            scale.y = std::min(scale.y, HIGHEST / static_cast<float>(std::max(std::abs(knot.y), 1)));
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
        // Stops short of the next knot, which is part 0 of the next piece or is added as the last
        // one; a line of nine knots gives 8 * 8 + 1 = 65 points.
        for (int32_t part = 0; part < PARTS; ++part)
            m_strokes.back().push_back(
                MIDDLE + Between(before, here, next, after, static_cast<float>(part) / PARTS) * scale);
    }
}

// To and fro inside the first line, from its lower edge up and round the face. When that isn't enough, over
// all of it and beyond.
void Doodle::Shade(Canvas& sheet, int32_t pixels) {
    constexpr float LINE = 22.0f, STEP = 8.0f, BEYOND = 30.0f, ROUND_FACE = 42.0f;
    // Copies, because lift adds to m_strokes and may move its contents.
    const Stroke outline = m_strokes[0];
    const std::vector<Stroke> face(m_strokes.begin() + 1, m_strokes.end());
    const auto endsAt = [&outline](float y, float beyond) {
        // Left starts at the right edge and right at 0, so a row with no outline point near it
        // gets a width of -300 and its loop doesn't run.
        Vec2 ends{Canvas::WIDTH, 0};
        for (Vec2 place : outline)
            if (std::abs(place.y - y) < LINE * 0.6f + beyond)
                ends = {std::min(ends.x, place.x - beyond), std::max(ends.y, place.x + beyond)};
        return ends;
    };
    const auto isFace = [&face](Vec2 at) {
        return std::ranges::any_of(face, [at](const Stroke& stroke) {
            return std::ranges::any_of(stroke, [at](Vec2 place) { return Length(place - at) < ROUND_FACE; });
        });
    };
    Stroke shading;
    const auto lift = [&] {
        if (shading.empty()) return;
        m_strokes.push_back(std::exchange(shading, {}));
        sheet.Add(Canvas::RELEASE);
    };
    bool toRight = true, sparesFace = true;
    for (float beyond = 0.0f; sheet.CountPixel() < pixels && beyond < Canvas::WIDTH;) {
        // Rows are 22 apart and the brush is 34 wide, so they overlap. Turning round after each
        // row lets the pen go on from the side where it stopped.
        for (float y = 0.0f; y < Canvas::HEIGHT; y += LINE, toRight = !toRight) {
            const auto [left, right] = endsAt(y, beyond);
            for (float x = 0.0f; x <= right - left && sheet.CountPixel() < pixels; x += STEP) {
                const Vec2 at{toRight ? left + x : right - x, y};
                if (sparesFace && isFace(at)) {
                    lift();
                    continue;
                }
                shading.push_back(at);
                sheet.Add(PointOf(at));
                sheet.PaintNew();
            }
        }
        lift();
        // The first round only gives up sparing the face, the second covers it at the same width,
        // and from then on each is 30 wider. At 300 it ends even if the weight isn't reached.
        if (!std::exchange(sparesFace, false)) beyond += BEYOND;
    }
}

// At one pace, so that it is done in time.
void Doodle::Walk() {
    const auto pauseAfter = [this](size_t stroke) { return stroke < m_lines ? 7 : 1; };  // steps
    float length = 0.0f, pauses = 0.0f;
    for (size_t number = 0; number < m_strokes.size(); ++number) {
        const Stroke& stroke = m_strokes[number];
        for (size_t i = 1; i < stroke.size(); ++i) length += Length(stroke[i] - stroke[i - 1]);
        pauses += static_cast<float>(pauseAfter(number) + 2);
    }
    m_steps.assign(THINKING, Canvas::RELEASE);
    // Each stroke costs its pause and 2 steps for its end points: four lines and one stroke of
    // shading take 4 * 9 + 3 = 39, which leaves 357 for the length. The floor of 60 keeps many
    // pauses from making the pace infinite or negative.
    const float pace = length / std::max(DRAWING_TIME * STEPS_A_SECOND - pauses, 60.0f);
    for (size_t number = 0; number < m_strokes.size(); ++number) {
        const Stroke& stroke = m_strokes[number];
        float walked = 0.0f;  // since the last step
        m_steps.push_back(PointOf(stroke.front()));
        for (size_t i = 1; i < stroke.size(); ++i) {
            const Vec2 way = stroke[i] - stroke[i - 1];
            const float wayLength = Length(way);
            float at = pace - walked;
            for (; at <= wayLength; at += pace)
                m_steps.push_back(PointOf(stroke[i - 1] + way * (at / wayLength)));
            // What is left over counts towards the next piece: at pace 5, pieces of 7 and 4 give a
            // step at 5 with 2 left, then one at 5 - 2 = 3 with 1 left.
            walked = wayLength - (at - pace);
        }
        m_steps.push_back(PointOf(stroke.back()));
        m_steps.insert(m_steps.end(), static_cast<size_t>(pauseAfter(number)), Canvas::RELEASE);
    }
}

}  // namespace game::tenbindraw
