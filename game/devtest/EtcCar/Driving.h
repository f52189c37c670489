// How the car at the toll gate brakes and gathers speed, and what its speed at the gate is worth.
#pragma once
#include <cstdint>
#include <optional>

#include "game/Game.h"
#include "game/core/ConstantsType.h"

namespace game::etccar {

constexpr float START_SPEED = 80.0f, SPEED_MIN = 15.0f, SPEED_MAX = 80.0f;  // km/h

struct Finger {
    bool wentDown = false, isHeld = false, wentUp = false;
};

class Driving {
public:
    // One frame. The longer the brake is held the harder it bites; a finger that was down before the run
    // began presses nothing.
    void TapUpdate(Finger finger, float delta);
    void ReleaseAction();
    void Start();  // at full speed, with the foot off the brake

    bool IsBraking() const { return _isTap; }
    int32_t ShownSpeed() const;  // rounded up, as the speedometer and the police do

    float vehicleSpeed = START_SPEED;

private:
    void SpeedDecel(float delta);
    void SpeedAccel(float delta);

    bool _isTap = false;
    float brakePower = 1.0f, accelPower = 1.0f;
};

// None when it is slower than any grade.
std::optional<ConstantsType::GameResusltType> GetResult(int32_t targetSpeed, int32_t speed);

}  // namespace game::etccar
