/*
 * Moves the slider in fixed steps and turns his place into progress and a score. Step advances
 * place, SlopeRatio and Progress measure it, and RecordOf and IsAtTheEdge judge the result. A
 * Slide is a plain value, so StepsToJump and At run Step on a slide of their own and leave the
 * caller's alone.
 */
#include "game/minigame/games/FirstPenguin/Slide.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::firstpenguin {
namespace {

constexpr float SIN = 0.64278764f, COS = 0.76604444f;  // of the slope's 40 degrees
constexpr float REST_Y = 26.0f, STEP = 1.0f / 60.0f;
constexpr float MAX_ACCEL_TIME = 1.2f, START_ACCEL = 20.0f, END_ACCEL = 80.0f;
constexpr Vec3 CURVE_START{0, 640.0f, -2109.0f};  // of the ramp, in the world
constexpr float CURVE_DEPTH = 130.0f, CURVE_END_Y = 10.0f;
constexpr float BOUND_MOMENT = 1.5f, BOUND_GRAVITY = 1.3414872f, BOUNDRANGE_A = 5.0f, BOUNDRANGE_B = 7.0f;
constexpr float EDGE = 30.0f;

}  // namespace

Vec3 ToSlope(Vec3 worldPos) {
    const Vec3 d = worldPos - SLOPE_POS;
    // Undoes the frame's turn of 40 degrees. SLOPE_END comes out at about y 593, z 3996.
    return {d.x, d.y * COS + d.z * SIN, d.z * COS - d.y * SIN};
}

float Slide::Accel(float part) {
    const float t = std::clamp(part, 0.0f, 1.0f);
    // Half the time gives 20 + 0.25 * 60 = 35 units a step; from 1.2 seconds on it stays at 80.
    return START_ACCEL + t * t * (END_ACCEL - START_ACCEL);
}

void Slide::Step() {
    const float curveZ = ToSlope(CURVE_START).z, from = place.z;
    const Vec3 end = ToSlope(SLOPE_END) + Vec3(0, CURVE_END_Y);
    if (!isInCurve && from >= curveZ) isInCurve = true, curveEntry = place;
    Vec3 direction(0, 0, 1);
    if (isInCurve) {
        const float ratio = (from - curveZ) / (end.z - curveZ);
        direction = Normalized(end - curveEntry);
        // In the curve z alone carries over. y is found anew from it, as a sine dip below the
        // straight line, 130 deep at ratio 0.5.
        place = curveEntry + (end - curveEntry) * ratio - Vec3(0, CURVE_DEPTH * SinDegrees(ratio * 180.0f));
    }
    time += STEP;
    const float way = Accel(time / MAX_ACCEL_TIME);
    const Vec3 next = Vec3(0, place.y, from) + direction * way;
    place = isInCurve ? next : Vec3(0, REST_Y, next.z);
    if (isInCurve) {
        hop = {};
    } else {
        Bound(STEP * way);
    }
}

void Slide::Bound(float way) {
    moveRange += way;
    if (moveRange > nextRange) {
        // Bumps come after 7 and 5 in turn. One lifts hop.y to 1.5, 1.66 and 0.48, then it is back
        // at 0.
        nextRange = nextRange == BOUNDRANGE_A ? BOUNDRANGE_B : BOUNDRANGE_A;
        moveRange = 0.0f;
        moment = BOUND_MOMENT;
    }
    hop.y += moment;
    if (hop.y < 0.0f) {
        hop.y = moment = 0.0f;
    } else {
        moment -= BOUND_GRAVITY;
    }
}

float Slide::SlopeRatio() const {
    const float z = place.y * SIN + place.z * COS + SLOPE_POS.z;
    return (z - SLOPE_START.z) / (SLOPE_END.z - SLOPE_START.z);
}

float Slide::Progress() const {
    return (SlopeRatio() - PROGRESS_ENABLE_TAP_THRESHOLD) / (1.0f - PROGRESS_ENABLE_TAP_THRESHOLD);
}

int32_t Slide::StepsToJump() const {
    int32_t steps = 0;
    for (Slide ahead = *this; ahead.Progress() < THRESHOLD_COOL; ++steps) ahead.Step();
    return steps;
}

Slide Slide::At(float progress) {
    Slide slide;
    while (slide.Progress() < progress) slide.Step();
    return slide;
}

int32_t RecordOf(float progress) {
    // Lower is better: 0.5 gives 1500. A miss gives 0 just as the very edge does, so callers must
    // tell them apart by progress.
    return progress < 0.0f || progress > 1.0f
               ? 0
               : ToInt((1.0f - progress + 0.00000001f) * static_cast<float>(MAX_RECORD));
}

bool IsAtTheEdge(float progress) {
    // 30 of 6353.3 units are 0.0118 of progress, so a record below 35 counts.
    constexpr float PART = EDGE / (SLOPE_END.z - SLOPE_START.z) / (1.0f - PROGRESS_ENABLE_TAP_THRESHOLD);
    return progress >= 0.0f && progress <= 1.0f && RecordOf(progress) < RecordOf(1.0f - PART);
}

}  // namespace game::firstpenguin
