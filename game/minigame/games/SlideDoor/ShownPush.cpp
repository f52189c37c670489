#include "game/minigame/games/SlideDoor/ShownPush.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Time.h"
#include "game/core/MyTween.h"
#include "game/minigame/games/SlideDoor/Doors.h"

namespace game::slidedoor::shownpush {
namespace {

constexpr float PULL = 200.0f, PUSH = 180.0f, SPEED = 9.1f;  // design pixels, and in a step
constexpr float PULLS = 0.6f, PULLED = 1.35f, PUSHES = UP - PUSH / SPEED * Time::STEP, RETURNS = 2.3f;

// On the television. The hand goes as far as in the room, and the door along with it, so that one sees it.
constexpr float DOOR_X = -175.0f, DOOR_UNIT = 1.44f, DOOR_IN_HAND = 0.24f;
constexpr Vec3 AWAY{0, 1000};
constexpr float HURRIES = 2.2f;  // it has to stand when the loop ends

}  // namespace

float HandAt(float time) {
    const auto glide = [time](float from, float to, float since, float until) {
        return MyTween::EaseSineInOut(from, to, std::clamp((time - since) / (until - since), 0.0f, 1.0f));
    };
    if (time < PUSHES) return glide(0.0f, -PULL, PULLS, PULLED);
    const float way = (time - PUSHES) * SPEED / Time::STEP - PULL;
    return std::min(way, 60.0f) * glide(1.0f, 0.0f, RETURNS, LOOP);
}

bool PullsAt(float time) { return time < PULLED || time > RETURNS; }

float SlidAt(float sinceUp) {
    Glide door(SPEED, std::max((PUSH - PULL) * DRAG_GAIN, MOVE_LIMIT_L));
    for (float time = 0.0f; time < sinceUp && door.Next(); time += Doors::STEP_TIME) {
    }
    return door.x;
}

MonitorFacts::Act Act(float loops) {
    const float time = std::fmod(loops, 1.0f) * LOOP, hand = HandAt(time);
    const auto doorAt = [](float x) { return Vec3(DOOR_X + x, 0); };
    if (time < UP) return {{hand, 0}, loops > 1.0f && time < DOWN ? AWAY : doorAt(hand * DOOR_IN_HAND)};
    return {{hand, 0}, doorAt(SlidAt((time - UP) * HURRIES) * DOOR_UNIT)};
}

}  // namespace game::slidedoor::shownpush
