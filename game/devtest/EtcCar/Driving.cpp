/*
 * Works out the car's speed from a finger, frame by frame, and grades a speed against a target.
 * TapUpdate ramps up a brake or accelerator power with time and applies its square to
 * vehicleSpeed, within SPEED_MIN and SPEED_MAX. GetResult keeps no state.
 */
#include "game/devtest/EtcCar/Driving.h"

#include <algorithm>
#include <cmath>

namespace game::etccar {
namespace {

constexpr float DECEL_RATE = 50.0f, ACCEL_RATE = 50.0f;  // km/h a second at power 1
constexpr float BRAKE_POWER_MIN = 1.0f, BRAKE_POWER_MAX = 2.5f;
constexpr float ACCEL_POWER_MIN = 0.1f, ACCEL_POWER_MAX = 1.0f, ACCEL_POWER_RATE = 4.0f;

}  // namespace

void Driving::Start() {
    ReleaseAction();
    accelPower = ACCEL_POWER_MAX;
    vehicleSpeed = START_SPEED;
}

void Driving::ReleaseAction() {
    brakePower = BRAKE_POWER_MIN;
    _isTap = false;
}

int32_t Driving::ShownSpeed() const { return static_cast<int32_t>(std::ceil(vehicleSpeed)); }

void Driving::TapUpdate(Finger finger, float delta) {
    if (!_isTap && finger.wentDown) {
        _isTap = true;
        brakePower = BRAKE_POWER_MIN;
        accelPower = ACCEL_POWER_MIN;
    }
    if (_isTap && finger.isHeld) {
        // From 1 the power reaches its cap of 2.5 after 1.5 seconds. Squared, that takes 50 km/h a
        // second at first and 312.5 at the cap.
        brakePower = std::min(brakePower + delta, BRAKE_POWER_MAX);
        SpeedDecel(delta);
    }
    // A touch that the phone takes away never goes up.
    if (_isTap && (finger.wentUp || !finger.isHeld)) ReleaseAction();
    if (_isTap) return;
    accelPower = std::min(accelPower + ACCEL_POWER_RATE * delta, ACCEL_POWER_MAX);
    SpeedAccel(delta);
}

void Driving::SpeedDecel(float delta) {
    vehicleSpeed = std::max(vehicleSpeed - DECEL_RATE * delta * brakePower * brakePower, SPEED_MIN);
}

void Driving::SpeedAccel(float delta) {
    vehicleSpeed = std::min(vehicleSpeed + ACCEL_RATE * delta * accelPower * accelPower, SPEED_MAX);
}

std::optional<ConstantsType::GameResusltType> GetResult(int32_t targetSpeed, int32_t speed) {
    using enum ConstantsType::GameResusltType;
    constexpr struct {
        int32_t below;  // the target, at most
        ConstantsType::GameResusltType grade;
    } GRADES[] = {{-1, OVER}, {2, CRAZY}, {5, NICE}, {100, CHICKEN}};
    // The first row that fits wins, so the limits must rise. For a target of 40, a speed of 41 or
    // more is OVER, 38 to 40 CRAZY, 35 to 37 NICE, and slower ones CHICKEN.
    for (const auto& step : GRADES)
        if (step.below >= targetSpeed - speed) return step.grade;
    return std::nullopt;
}

}  // namespace game::etccar
