/*
 * Switches the effect on for the given seconds, then off; zero or less does nothing.
 */
#include "game/effect/ReverseRGBOnRenderImage.h"

namespace game {

Routine ReverseRGBOnRenderImage::ReverseMoment(float duration) {
    if (duration <= 0.0f) co_return;
    SetEnabled(true);
    co_await Seconds(duration);
    SetEnabled(false);
}

}  // namespace game
