// How high the bullet flies, and how high the man is who bends under it. In design units above his feet, and
// reckoned, not measured on the screen: all phones must find the same.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"

namespace game::zovazudov {

// The figures' bones.
inline constexpr float SHIN = 90.0f, THIGH = 90.0f, SHOULDER = 125.0f, NECK = 150.0f, HEAD = 140.0f;
inline constexpr float ARM = 110.0f;

inline constexpr float KNEE_HEIGHT = SHIN;
inline constexpr float CROWN_HEIGHT = SHIN + THIGH + NECK + HEAD;
inline constexpr float HEAD_OFFSET = 0.315f * HEAD;  // half as thick as his head: he can't lie lower
inline constexpr float LOWEST = KNEE_HEIGHT + HEAD_OFFSET;
inline constexpr float TRAVEL = CROWN_HEIGHT - LOWEST;

// 1: upright. 0: bent as far as it goes.
inline float DodgeRatioOf(float height) { return std::clamp((height - LOWEST) / TRAVEL, 0.0f, 1.0f); }
inline float HeightOf(float ratio) { return LOWEST + std::clamp(ratio, 0.0f, 1.0f) * TRAVEL; }

struct Stance {
    float arm = 0.0f;      // so low he holds the gun
    float crouch = 0.75f;  // so deep he sits
};
inline constexpr float STANCE_ANGLE = 20.0f;                        // of his arms, at 1
inline constexpr float CROUCH_SHIN = 15.0f, CROUCH_THIGH = -90.0f;  // of his joints, at 1
inline constexpr float MUZZLE_UP = 26.0f;                           // above his hands
inline constexpr float BULLET_SCALE_RATE[] = {1.0f, 1.5f, 2.0f};
inline constexpr float BULLET_HEIGHT = 44.0f;

inline float MuzzleHeight(Stance stance) {
    const float shin = CROUCH_SHIN * stance.crouch, thigh = shin + CROUCH_THIGH * stance.crouch;
    return SHIN * engine::CosDegrees(shin) + THIGH * engine::CosDegrees(thigh) + SHOULDER -
           ARM * engine::SinDegrees(STANCE_ANGLE * stance.arm) + MUZZLE_UP;
}
// The bullet's lower edge.
inline float TargetHeight(Stance stance, float bulletScale) {
    return MuzzleHeight(stance) - 0.5f * BULLET_HEIGHT * bulletScale;
}

}  // namespace game::zovazudov
