/*
 * Finds where the truck comes to rest after a jump at a given step, by repeating Truck's own roll
 * and brake, and grades what is left before the line. It is all integer sums with no stored state,
 * so the same speed and step give the same Score.
 */
#include "game/minigame/games/DeathPropose/Rules.h"

namespace game::deathpropose {
namespace {

constexpr int32_t EXACT = 20;  // centimetres; less isn't seen
constexpr int32_t CRAZY_BELOW = 100, NICE_BELOW = 600;
constexpr int32_t HUNDREDTHS_A_CENTIMETRE = 20;
constexpr PointBand BANDS[] = {
    {39, 1080, 120, 39}, {99, 960, 120, 59}, {599, 500, 299, 499}, {1499, 1, 248, 899}};

// Where it stands in the end; nothing if it reaches him.
bool Stops(Truck& truck) {
    for (truck.Roll();; truck.Roll()) {
        truck.Brake();
        // Asked before the line is: a last roll that crosses it and ends at speed 0 still counts
        // as stopped, and ScoreOf then takes the way as 0.
        if (truck.speed == 0) return true;
        if (truck.IsOverLine()) return false;
    }
}

}  // namespace

Truck TruckAt(int32_t speed, int32_t step) { return {START - step * speed * 10, speed * 10}; }

int32_t StepAt(int32_t speed, int32_t distance) {
    int32_t step = 1;
    while (TruckAt(speed, step).distance > distance) ++step;
    return step;
}

int32_t LastStep(int32_t speed) {
    int32_t step = 1;
    // At speed 80 braking takes 21735, so step 67, at 36400, comes to rest at 14665, which is 33
    // centimetres short; step 68 would end at 13865, over the line.
    for (Truck next = TruckAt(speed, step + 1); Stops(next); next = TruckAt(speed, step + 1)) ++step;
    return step;
}

int32_t BrakingWay(int32_t speed) {
    Truck truck{0, speed * 10};
    for (; truck.speed > 0; truck.Brake()) truck.Roll();
    return -truck.distance / 100;
}

Score ScoreOf(int32_t speed, int32_t step) {
    if (step < 0) return {.inEva = Eva::TIME, .inDetail = 9999};
    Truck truck = TruckAt(speed, step);
    if (!Stops(truck)) return {.inEva = Eva::OVER, .inDetail = 9998};
    const int32_t way = truck.IsOverLine() ? 0 : (truck.distance - LINE) / HUNDREDTHS_A_CENTIMETRE;
    const int32_t left = way < EXACT ? 0 : way;
    return {.inEva = left < CRAZY_BELOW  ? Eva::CRAZY
                     : left < NICE_BELOW ? Eva::NICE
                                         : Eva::CHICKEN,
            .inRecord = left,
            .inScore = PointsOf(left, BANDS),
            .inDetail = way};
}

}  // namespace game::deathpropose
