// How an arrow flies, and what it is worth. Places are the meadow's: x to the right, y down. A pull to the
// left is 180 degrees; below that it goes down, and the arrow up.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::voskarn {

inline constexpr int32_t NEAREST = 1, FARTHEST = 2525;  // the drawn heights of both pillars, in one number
inline constexpr float MOST_DRAW = 160.0f, LEAST_DRAW = 6.0f;
inline constexpr float LEAST_ANGLE = 160.0f, MOST_ANGLE = 200.0f;
inline constexpr float ARCHER_X = 360.0f, TARGET_X = 2360.0f, TIP_LINE = 2375.0f, FLOOR_Y = 1264.0f;
inline constexpr float HEAD = 406.0f;  // from the soles to the top of the head

struct Course {
    explicit Course(int32_t drawn);
    Vec2 Shoulder() const { return {ARCHER_X, archerY - 305.0f}; }  // the line of every arrow begins here

    float archerY, targetY;  // where both stand
};

enum class Hit { GROUND, SKY, PILLAR, DRESS, FACE, APPLE, TRUNK, CROWN };

Hit HitAt(float height,
          float floorY);  // how high above the target's soles, and where it would meet the floor

struct Shot {
    Shot(const Course& course, float angle);
    float YAt(float x) const;

    Vec2 from, way;  // one unit
    float height;    // above the target's soles
    Hit hit;
};

float SpeedOf(float draw);
float AngleFor(const Course& course, float height);  // above the target's soles
Score ScoreOf(const Shot& shot);

// The pull that television and meadow show: from the grip, y up. Whoever does the same hits the apple, or the
// tree right above it.
Vec2 ShownPull(const Course& course);

}  // namespace game::voskarn
