// Moves a camera's object, or any other, softly after a place, within limits, and shakes it.
//
//     m_camera = ExCamera(&rig);
//     m_camera.SetLimitPos(ExCamera::Axis::X, ExCamera::Limit::Lower, 0.0f);
//     m_camera.pos = car;                       // where to go
//     m_camera.Exec();                          // once a frame, after everything else has moved
//     m_camera.Shake({10, 10, 0}, {1, 1, 0});   // ten frames long
#pragma once
#include <array>
#include <limits>

#include "engine/base/Enum.h"
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace game {

class ExCamera {
public:
    ENUM(Axis, X = 0, Y = 1, Z = 2);
    ENUM(Limit, Upper = 0, Lower = 1);

    ExCamera() = default;
    explicit ExCamera(GameObject* obj_) : obj(obj_) {}

    void Exec();
    // The next step stands exactly there. `immediate` makes one step towards the old place first.
    void SetPos(Vec3 pos, bool immediate = false, bool isWorldPos = false);
    void SetLimitPos(Axis axis, Limit limit, float val);
    void Shake(Vec3 strength, Vec3 dumpPower);  // the strength sinks by dumpPower every step

    bool active = true;  // follows
    Ref<GameObject> obj;
    Vec3 pos;
    Vec3 limitUpper = Scale(std::numeric_limits<float>::infinity());
    Vec3 limitLower = Scale(-std::numeric_limits<float>::infinity());
    float trackingRatio = 0.05f;    // part of the way that a step goes
    float averageDeltaTime = 1.0f;  // seconds a step; give it AverageDeltaTime's average, or 1 / 60

private:
    bool _posForceSet = false;
    bool _shake = false;
    Vec3 _shakeStrength;
    Vec3 _shakeDampPower = Scale(1.0f);
    std::array<bool, 3> _isSetLimit{};
};

}  // namespace game
