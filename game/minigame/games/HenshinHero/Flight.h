// How far a flick carries the hero, and what his kick is worth. He flies along a tower that leans away from
// the viewer; `height` counts along it, `depth` is how far he has drifted off it. Speeds are a step's.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::henshinhero {

inline constexpr float REST = 40.0f, WAITS = -20.0f;        // with a finger near, and without
inline constexpr float LOWEST = -180.0f, HIGHEST = 180.0f;  // of a finger on the tower
inline constexpr float SLOWEST = 1.6f, FASTEST = 50.0f;
inline constexpr float BEST_FLICK = 38.4f, FLICK_SHARE = 3.0f;  // the finger is so much faster than he
inline constexpr float TRANSFORMS = 180.0f, TOP = 1000.0f, LOST = 1000.0f;
inline constexpr float WEAK_SPOT = 623.0f;  // its upper edge on the screen; the monster's mouth is above it

struct Seen {
    Vec2 at;      // on the screen, x from the tower's foot
    float scale;  // 1 at the screen
};
Seen SeenOf(float height, float depth);
float HeightAt(float y);  // on the tower, of a finger on the screen

struct Flight {
    float height = REST, speed = 0.0f, depth = 0.0f, drift = 0.0f;
    bool hasTransformed = false;

    bool Step();  // false: he has hit the monster, or is lost behind it
    static Flight Whole(float height, float speed);
    bool HasArrived() const { return height >= TOP; }
    float StrikeY() const;
};

Score ScoreOf(const Flight& flight);
Score ScoreAt(float strikeY);

}  // namespace game::henshinhero
