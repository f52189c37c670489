/*
 * Works out from one angle where an arrow ends and what that is worth. A Course places archer and
 * target, a Shot lays a straight line from the archer's shoulder, and HitAt names what that line
 * meets at the target. ScoreOf turns this into grade, record and points. AngleFor goes the other
 * way, from a wanted height to the angle.
 */
#include "game/minigame/games/Voskarn/Shot.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"

namespace game::voskarn {
namespace {

constexpr float RADIANS = PI / 180.0f;
constexpr float LOWEST_Y = 1094.0f;
constexpr float APPLE = 50.0f, FACE_FROM = 176.0f, SKY_FROM = HEAD + 500.0f;
constexpr int32_t EXACT = 5;  // less isn't seen
constexpr int32_t MISSED_MESSAGE = 6, DRESS_MESSAGE = 7;
constexpr PointBand BANDS[] = {
    {49, 1080, 120, 49}, {99, 960, 120, 49}, {299, 500, 299, 199}, {999, 1, 248, 699}};

}  // namespace

Hit HitAt(float height, float floorY) {
    if (floorY > FLOOR_Y) return Hit::GROUND;
    if (height > SKY_FROM) return Hit::SKY;
    if (height < 0.0f) return Hit::PILLAR;
    if (height < FACE_FROM) return Hit::DRESS;
    if (height < HEAD) return Hit::FACE;
    return height < HEAD + APPLE ? Hit::APPLE : height < HEAD + 3 * APPLE ? Hit::TRUNK : Hit::CROWN;
}

// 2525 puts both at 844. 1 leaves the archer at 1094 and lifts the target to 1084, as the last two
// digits count at least 1.
Course::Course(int32_t drawn)
    : archerY(LOWEST_Y - static_cast<float>(drawn / 100 * 10)),
      targetY(LOWEST_Y - static_cast<float>(std::clamp(drawn % 100, 1, 25) * 10)) {}

// Relies on the order of the members: height needs from and way, and hit needs height. 170 degrees
// gives a negative way.y, so the arrow rises.
Shot::Shot(const Course& course, float angle)
    : from(course.Shoulder()),
      way{std::cos((angle - 180.0f) * RADIANS), std::sin((angle - 180.0f) * RADIANS)},
      height(course.targetY - YAt(TARGET_X)),
      hit(HitAt(height, YAt(TIP_LINE))) {}

float Shot::YAt(float x) const { return from.y + (x - from.x) * way.y / way.x; }

float SpeedOf(float draw) { return std::min(draw * 60.0f / 150.0f, 60.0f) + 50.0f; }

float AngleFor(const Course& course, float height) {
    const Vec2 from = course.Shoulder();
    const float angle = 180.0f + std::atan2(course.targetY - height - from.y, TARGET_X - from.x) / RADIANS;
    // The clamp wins over the wanted height: a steeper line than 20 degrees from level isn't
    // given.
    return std::clamp(std::round(angle * 100.0f) / 100.0f, LEAST_ANGLE, MOST_ANGLE);
}

Score ScoreOf(const Shot& shot) {
    switch (shot.hit) {
        case Hit::GROUND:
        case Hit::PILLAR:
        case Hit::SKY: return {.inEva = Eva::OVER, .inDetail = 9998, .resoptmes = MISSED_MESSAGE};
        case Hit::DRESS: return {.inEva = Eva::OVER, .inDetail = 9996, .resoptmes = DRESS_MESSAGE};
        case Hit::FACE: return {.inEva = Eva::OVER, .inDetail = 9996};
        default: break;
    }
    // In hundredths of an apple: a height of 431 gives 50. Less than 2.5 units above the head
    // counts as 0.
    const auto above = static_cast<int32_t>((shot.height - HEAD) / APPLE * 100.0f);
    const int32_t record = above < EXACT ? 0 : above;
    return {.inEva = shot.hit == Hit::APPLE   ? Eva::CRAZY
                     : shot.hit == Hit::TRUNK ? Eva::NICE
                                              : Eva::CHICKEN,
            .inRecord = record,
            .inScore = record == 0 ? 1200 : PointsOf(std::min(record, 999), BANDS),
            .inDetail = record};
}

Vec2 ShownPull(const Course& course) {
    constexpr float LENGTH = 180.0f, ABOVE = 60.0f;
    const float angle = AngleFor(course, HEAD + ABOVE) * RADIANS;
    return Vec2{std::cos(angle), -std::sin(angle)} * LENGTH;
}

}  // namespace game::voskarn
