// Small sums of the older games. Their speeds are units a step, 60 steps a second.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "engine/kernel/Routine.h"
#include "game/Game.h"

namespace game {

// Degrees from one point to another, 0 to 360; with y down they go clockwise.
float setDIR(Vec2 from, Vec2 to);
float setDIR(float width, float height);

// To be waited for.
inline Wait Steps(int32_t steps) { return Seconds(static_cast<float>(steps) / 60.0f); }

// How far a motion from one step to another has come, 0 to 1; and what is left of one that brakes, 1 to 0.
float Share(int32_t step, int32_t from, int32_t until);
float Brake(int32_t step, int32_t from, int32_t until);

// What has landed or been hit still swings: 1 at first, then to and fro, and less and less. `calms`: steps
// until a third is left.
float Swinging(int32_t step, float calms, float pace);

// Where a pupil lies that looks there, from its eye's middle.
Vec2 Gaze(Vec2 way, float reach);

// Where the hint is that shows a pull: as far as one should drag, each second from the beginning.
// It trembles while a finger is down that has taken hold of nothing.
Vec3 PullHint(int32_t step, Vec2 way);

constexpr float chuPos(float now, float goal, float part) { return now + (goal - now) * part; }

// A triangle wave over steps: 0, 1 ... width ... 1, 0, one unit each `every` steps.
int32_t qzveOut(int32_t step, int32_t width, int32_t every);

}  // namespace game
