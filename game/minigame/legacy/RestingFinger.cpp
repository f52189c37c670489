/*
 * Looks for any finger that is still down inside an area, by where it is now in the design's
 * coordinates, and gives the swing for things that shake.
 */
#include "game/minigame/legacy/RestingFinger.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Touch.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/TouchState.h"

namespace game {

bool HasFingerOn(const GameObject& scene, Rect area) {
    return std::ranges::any_of(Touches::All(), [&](const engine::Touch& finger) {
        return finger.phase != TouchPhase::ENDED && finger.phase != TouchPhase::CANCELLED &&
               TouchState{.at = Stage::FromPixels(scene, finger.position)}.touchArea(area);
    });
}

// A full swing takes about 7 steps.
float Wobble(int32_t step) { return std::sin(static_cast<float>(step) * 0.9f); }

}  // namespace game
