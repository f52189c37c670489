// How the cannon is charged, and what a shot is worth. Charges are percent.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::spaceship {

constexpr float FULL = 100.0f, MOST = 120.0f;  // beyond the most it fires by itself
constexpr int32_t SLOWEST = 30, FASTEST = 60;  // 200ths of a percent a step
constexpr float TOO_LATE = -2.0f;              // in place of a charge

// The comet's way, a step at a time; nobody can fire once it has arrived.
constexpr float FIRST_DISTANCE = 950.0f, ARRIVED = 650.0f, DRIFT = 0.17f;

Score ScoreOf(float charge);

}  // namespace game::spaceship
