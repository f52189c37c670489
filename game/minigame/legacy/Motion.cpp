/*
 * Plain sums over step counts and vectors that keep no state, so the same step gives the same
 * result. PullHint alone also looks at the fingers that are down; it is built from Brake and
 * Wobble.
 */
#include "game/minigame/legacy/Motion.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Touch.h"
#include "game/minigame/legacy/RestingFinger.h"

namespace game {

float setDIR(Vec2 from, Vec2 to) { return setDIR(to.x - from.x, to.y - from.y); }

float setDIR(float width, float height) {
    const auto degrees =
        static_cast<float>(Atan2(static_cast<double>(height), static_cast<double>(width))) * 57.29578f;
    // A negative angle is lifted by a full turn: width 0 and height -1 give -90, so 270.
    return degrees < 0.0f ? degrees + 360.0f : degrees;
}

int32_t qzveOut(int32_t step, int32_t width, int32_t every) {
    if (width == 0 || every == 0) return 0;
    // With width 3 and every 2, steps 0 to 11 give 0 0 1 1 2 2 3 3 2 2 1 1, then it begins again.
    const int32_t place = step / every % (2 * width);
    return place > width ? 2 * width - place : place;
}

float Share(int32_t step, int32_t from, int32_t until) {
    return std::clamp(static_cast<float>(step - from) / static_cast<float>(until - from), 0.0f, 1.0f);
}

float Brake(int32_t step, int32_t from, int32_t until) {
    const float left = 1.0f - Share(step, from, until);
    return left * left;
}

float Swinging(int32_t step, float calms, float pace) {
    const auto time = static_cast<float>(std::max(step, 0));
    return std::exp(-time / calms) * std::cos(time * pace);
}

// A way shorter than `reach` stays as it is, a longer one is cut to `reach`. Dividing by the
// larger of the two also keeps a zero way from dividing by zero, as long as `reach` is above 0.
Vec2 Gaze(Vec2 way, float reach) { return way * (reach / std::max(Length(way), reach)); }

Vec3 PullHint(int32_t step, Vec2 way) {
    const float shake = Touches::All().empty() ? 0.0f : 22.0f * Wobble(step);
    // It gets there by step 45 of each 60, slowing down, and rests for the last 15. The tremble
    // goes across the way, so it doesn't look like progress.
    return way * (1.0f - Brake(step % 60, 0, 45)) + Normalized(Vec2{-way.y, way.x}) * shake;
}

}  // namespace game
