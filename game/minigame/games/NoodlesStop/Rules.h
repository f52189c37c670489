// What a stopped watch is worth, and how the arm that wears it dodges the cat. Times are hundredths of a
// second.
#pragma once
#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::noodlesstop {

constexpr int32_t SHORTEST_TARGET = 7, LONGEST_TARGET = 10;  // seconds that the noodles need
constexpr int32_t FIRST_STOP = 200;                          // earlier taps don't count
constexpr int32_t EXACT = 5;                                 // so little before the target is the target
constexpr int32_t LONGEST_OVER = 300;                        // then the watch stops by itself

int32_t Exactly(int32_t stopped, int32_t target);  // what a tap at this time counts as
Score ScoreOf(int32_t stopped, int32_t target);    // the target in seconds

constexpr int32_t PATHS = 6;
Vec2 DodgeOf(int32_t path, int32_t step);  // how far the arm moves in this step of the play, y down

}  // namespace game::noodlesstop
