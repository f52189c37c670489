/*
 * Moves a swing and the boy on it step by step, and turns the place where he lands into a grade
 * and points. Fall is called until it returns false, which sets the place and speed of the throw;
 * only then does Fly carry him to the ground or the wall. Whole runs both loops at once, PullFor
 * searches with it, and ScoreOf reads the finished jump.
 */
#include "game/minigame/games/BurankoFly/Jump.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Numbers.h"

namespace game::burankofly {
namespace {

constexpr float RADIANS = PI / 180.0f;
constexpr float THROWN_AT = -30.0f;
// The same as Swing::Seat at -30 degrees: 375 + 450 * 0.5 = 600 and 517 + 500 * 0.8660254 =
// 950.0127.
constexpr Vec2 THROWN_FROM{600.0f, 950.0127f};
constexpr float ROPE = 1413.7167f / 240.0f;  // units that the seat moves for a degree
constexpr int32_t EXACT = 20;                // less isn't seen
constexpr int32_t FARTHEST_RECORD = 1000;
constexpr int32_t INTO_THE_GARDEN = -130;
constexpr int32_t TOO_NEAR_MESSAGE = 6;
constexpr PointBand BANDS[] = {
    {50, 1080, 120, 50}, {100, 960, 120, 49}, {400, 500, 300, 300}, {1600, 1, 248, 1199}};

}  // namespace

void Swing::Hang() {
    if (angle == 0.0f && speed == 0.0f) return;
    speed -= angle / 400.0f;
    angle += speed;
    speed *= 0.99f;
    if (std::abs(angle) < 0.1f && std::abs(speed) < 0.01f) angle = speed = 0.0f;
}

Vec2 Swing::Seat() const {
    return {375.0f - 450.0f * std::sin(angle * RADIANS), 517.0f + 500.0f * std::cos(angle * RADIANS)};
}

bool Jump::Fall() {
    const float before = swing.angle;
    if (before > 0.0f) swing.speed -= m_growth += 0.01f;
    swing.angle += swing.speed;
    // Below the middle nothing speeds him up any more, so the part of the last growth that lies
    // beyond it is given back: for a step from 1 to -3 that is three quarters.
    if (before > 0.0f && swing.angle < 0.0f) swing.speed += m_growth * swing.angle / swing.speed;
    if (swing.angle > THROWN_AT) return true;
    const float thrown = -swing.speed * ROPE;
    at = THROWN_FROM;
    speed = {0.8660254f * thrown, -0.5f * thrown};
    return false;
}

bool Jump::Fly() {
    const Vec2 before = at;
    at += speed;
    const float wall = m_place + static_cast<float>(WALL);
    hasHitWall = at.x > wall;
    if (hasHitWall) {
        at = {wall, std::min(at.y, GROUND_Y)};
        return false;
    }
    if (at.y >= GROUND_Y) {
        // Goes back to where the step met the ground: 4 units too deep at a downward speed of 10,
        // he keeps 6 tenths of the step's x.
        at = {before.x + speed.x * (speed.y - (at.y - GROUND_Y)) / speed.y, GROUND_Y};
        return false;
    }
    speed.y += GRAVITY;
    return true;
}

Jump Jump::Whole(float pull, int32_t place) {
    // Without the clamp a pull of 0 would hang still, and the first loop would never end.
    Jump jump(std::clamp(pull, LEAST_PULL, MOST_PULL), place);
    while (jump.Fall()) {
    }
    while (jump.Fly()) {
    }
    return jump;
}

int32_t Jump::Left() const { return static_cast<int32_t>(m_place + static_cast<float>(DOG) - at.x); }

float PullFor(float beforeLine, int32_t place) {
    const float goal = static_cast<float>(place + LIMIT) - beforeLine;
    float best = LEAST_PULL, bestMiss = std::numeric_limits<float>::max();
    for (float pull = LEAST_PULL; pull <= MOST_PULL; pull += 0.125f) {
        const float miss = std::abs(Jump::Whole(pull, place).at.x - goal);
        if (miss >= bestMiss) continue;
        best = pull;
        bestMiss = miss;
    }
    return best;
}

Score ScoreOf(const Jump& jump) {
    if (jump.hasHitWall) return {.inEva = Eva::OVER};
    // Counted from the line: if he lands 120 units before it, Left gives 370 and 120 remain, which
    // is NICE with a record of 480.
    const int32_t before = jump.Left() - (DOG - LIMIT);
    if (before < 0) {
        if (jump.Left() < INTO_THE_GARDEN) return {.inEva = Eva::OVER, .inDetail = 9998};
        return {.inEva = Eva::OVER, .inDetail = 9999, .resoptmes = TOO_NEAR_MESSAGE};
    }
    const int32_t left = before < EXACT ? 0 : std::min(before, FARTHEST_RECORD);
    return {.inEva = left <= 100   ? Eva::CRAZY
                     : left <= 400 ? Eva::NICE
                                   : Eva::CHICKEN,
            .inRecord = 4 * left,
            .inScore = PointsOf(left, BANDS),
            .inDetail = FARTHEST_RECORD - left};
}

}  // namespace game::burankofly
