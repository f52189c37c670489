// The truck's way, and what it is worth to stop it late. It drives in hundredths of a road unit, whole
// numbers, so that all phones stop it at the same place.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::deathpropose {

inline constexpr int32_t START = 90000;  // where it drives off
inline constexpr int32_t LINE = 14000;   // where the man jumps to
inline constexpr int32_t BRAKE = 15, HARD_BRAKE = 100;
inline constexpr int32_t SLOWEST = 80, FASTEST = 89;  // tenths of a unit a step

struct Truck {
    int32_t distance = START, speed = 0;

    void Roll() { distance -= speed; }
    void Brake(int32_t by = BRAKE) { speed = speed > by ? speed - by : 0; }
    bool IsOverLine() const { return distance < LINE; }
};

// At a step of the play, with the speed in tenths.
Truck TruckAt(int32_t speed, int32_t step);
int32_t StepAt(int32_t speed, int32_t distance);  // the first one at which it has come so near
int32_t LastStep(int32_t speed);                  // the last one at which a jump stops it in time
int32_t BrakingWay(int32_t speed);                // in whole units

// Of a jump at this step; below 0 he hasn't jumped.
Score ScoreOf(int32_t speed, int32_t step);

}  // namespace game::deathpropose
