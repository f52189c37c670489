/*
 * Turns an object towards a target by the direction between their world positions, then adds a
 * fixed offset to its local angles. The component does this each frame; the plain variant waits
 * for its owner to call Exec.
 */
#include "game/minigame/framework/effects/CommonBillboardY.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"

namespace game {

namespace {

float Degrees(float y, float x) {
    return static_cast<float>(Atan2(static_cast<double>(y), static_cast<double>(x))) * 180.0f / PI;
}

}  // namespace

void Billboard::Set(GameObject* newTarget, Vec3 angle) {
    if (!newTarget)
        if (Camera* camera = Camera::FindTagged("MainCamera")) newTarget = &camera->gameObject();
    target = newTarget;
    offsetAngle = angle;
    // Set overwrites lookDir, so a narrower choice has to be made after Init.
    lookDir = LookDir::Both;
}

void Billboard::Turn(GameObject& self) const {
    if (!target) return;
    Vec3 way = target->transform().Position() - self.transform().Position();
    if (lookDir == LookDir::Horizontal) way.y = 0.0f;
    if (lookDir == LookDir::Vertical) way.x = 0.0f;
    // Pitch is the height against the distance on the ground, yaw the direction there. A target at
    // (0, 5, 5) from here gives pitch -45 and yaw 0, one at (5, 0, 0) yaw 90.
    if (way != Vec3())
        self.transform().SetAngles(
            {-Degrees(way.y, Length(Vec2{way.x, way.z})), Degrees(way.x, way.z), 0.0f});
    Vec3 angles = self.transform().LocalAngles();
    if (!isAdjustAngleZ) angles.z = 0.0f;
    self.transform().SetLocalAngles(angles + offsetAngle);
}

void CommonBillboardY2::Init(GameObject* self_, GameObject* target, Vec3 offsetAngle) {
    if (!self_) return;
    self = self_;
    Set(target, offsetAngle);
}

void CommonBillboardY2::Exec() const {
    if (self) Turn(*self);
}

}  // namespace game
