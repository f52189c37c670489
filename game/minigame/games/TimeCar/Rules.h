// How the time car gathers speed on its way to the wire, and what its speed there is worth. Speeds are km/h.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::timecar {

constexpr int32_t LOWEST_TARGET = 100, HIGHEST_TARGET = 140;
constexpr float FASTEST = 150.0f, ROLLING = 80.0f;  // ROLLING: what it settles at without the pedal
constexpr float TOO_LATE = -1.0f;                   // in place of a speed
constexpr float WIRE = 55000.0f;                    // the way there
constexpr float CAT_COMES = 47000.0f;

constexpr float WayAt(float speed) { return speed / 1.5f; }  // in a step

struct Car {
    float speed = 0.0f, distance = 0.0f;
    bool isNimble = false;  // gathers speed fast and loses it slowly; else the other way round

    void Pedal(bool isDown);  // a step; before the first one it stands
    void Roll() { distance += WayAt(speed); }
};

Score ScoreOf(int32_t target, float speed);

}  // namespace game::timecar
