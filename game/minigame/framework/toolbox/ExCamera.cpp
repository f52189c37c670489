/*
 * Works out one position per Exec() in a fixed order: jump or follow, clamp to the limits, add the
 * shake, write it to the object. SetPos(), SetLimitPos() and Shake() only store what Exec() will
 * use, except that an immediate SetPos() runs a step itself. pos and the limits are in the space
 * of the object's parent.
 */
#include "game/minigame/framework/toolbox/ExCamera.h"

#include <algorithm>

#include "game/core/Chance.h"

namespace game {

namespace {

constexpr float NEAR = 1e-10f;          // squared
constexpr float FOLLOW_SHIFT = 0.001f;  // of every following step; scenes are laid out with it

constexpr float Vec3::*PARTS[] = {&Vec3::x, &Vec3::y, &Vec3::z};

}  // namespace

void ExCamera::Exec() {
    Vec3 place = obj->transform().LocalPosition();
    const Vec3 way = pos - place;
    if (_posForceSet) {
        // A jump happens even when active is false, and the limits below still apply to it.
        place = pos;
        _posForceSet = false;
    } else if (active && Dot(way, way) >= NEAR) {
        // At 1/60 s and a ratio of 0.05, a step covers 5 of 100 units. FOLLOW_SHIFT is added on
        // each axis, so the object settles about 0.02 past pos there.
        place += way * (trackingRatio * 60.0f * averageDeltaTime) + Scale(FOLLOW_SHIFT);
    }
    for (size_t i = 0; i < 3; ++i)
        if (_isSetLimit[i])
            place.*PARTS[i] = std::min(std::max(place.*PARTS[i], limitLower.*PARTS[i]), limitUpper.*PARTS[i]);
    if (_shake) {
        Random& dice = Chance();
        // Comes after the clamp, so a shake may reach beyond the limits.
        for (const auto part : PARTS) place.*part += dice.Float(-1.0f, 1.0f) * _shakeStrength.*part;
        for (const auto part : PARTS)
            _shakeStrength.*part = std::max(_shakeStrength.*part - _shakeDampPower.*part, 0.0f);
        // Ends only when all three strengths are 0; an axis with strength but no damping shakes
        // on.
        _shake = _shakeStrength != Vec3();
    }
    obj->transform().SetLocalPosition(place);
}

void ExCamera::SetPos(Vec3 to, bool immediate, bool isWorldPos) {
    const GameObject* parent = obj->Parent();
    if (isWorldPos && parent) to = parent->transform().ToLocal(to);
    if (immediate) Exec();
    pos = to;
    _posForceSet = true;
}

void ExCamera::SetLimitPos(Axis axis, Limit limit, float val) {
    const size_t index = static_cast<size_t>(axis);
    (limit == Limit::Upper ? limitUpper : limitLower).*PARTS[index] = val;
    _isSetLimit[index] = true;
}

void ExCamera::Shake(Vec3 strength, Vec3 dumpPower) {
    _shakeStrength = strength;
    _shakeDampPower = dumpPower;
    _shake = true;
}

}  // namespace game
