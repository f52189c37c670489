// How the penguin slides down the ramp, in steps of a sixtieth of a second, and what a jump is worth. Plain
// numbers without a scene. Places lie in the slope's frame, where z runs down the snow and y away from it.
#pragma once
#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::firstpenguin {

inline constexpr int32_t MAX_RECORD = 3000;  // of progress 0, in hundredths of a metre
inline constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.955f, THRESHOLD_GOOD = 0.89f;
inline constexpr float PROGRESS_ENABLE_TAP_THRESHOLD = 0.6f;  // of the slope; taps count from here on

// Of the frame in the ramp's world, and of the ramp's ends there. The slide is measured along the world's z.
inline constexpr Vec3 SLOPE_POS{0, 2400, -4200}, SLOPE_ANGLES{40, 0, 0};
inline constexpr Vec3 SLOPE_START{0, 4842.6f, -7111.0f}, SLOPE_END{0, 285.9f, -757.7f};
Vec3 ToSlope(Vec3 worldPos);

// He passes three arches, a beat apart; the fourth beat is the jump.
inline constexpr int32_t ARCHES = 3, BEAT = 24;  // steps

struct Slide {
    // Steps are equal everywhere, so without a start between two of them everybody could jump at the same few
    // places only, and nobody at the very edge.
    static constexpr float LATEST_START = 0.022f;
    explicit Slide(float started = 0.0f) : time(started) {}

    void Step();
    float SlopeRatio() const;         // 0 at the start, 1 at the edge
    float Progress() const;           // 0 where taps begin to count, 1 at the edge
    int32_t StepsToJump() const;      // to the first one in which it is crazy
    static Slide At(float progress);  // where he is then, on the straight way
    static float Accel(float part);   // of a step

    Vec3 place{0, 26, -3800};
    Vec3 hop;  // the snow isn't smooth

private:
    void Bound(float way);

    float time;
    bool isInCurve = false;
    Vec3 curveEntry;
    float moveRange = 0.0f, nextRange = 7.0f, moment = 0.0f;
};

int32_t RecordOf(float progress);
bool IsAtTheEdge(float progress);  // the last 30 units are as good as perfect

}  // namespace game::firstpenguin
