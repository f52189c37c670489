// How far a glass slides along the bar, and what that is worth. Depths are units along the bar, away from the
// barman; speeds are units a step.
#pragma once
#include <cstdint>

#include "game/minigame/legacy/Score.h"

namespace game::cocktail {

inline constexpr float REST_Z = 180.0f;   // where the glass waits
inline constexpr float LINE_Z = 240.0f;   // and can be pushed before it must be let go
inline constexpr float GOAL_Z = 1268.0f;  // the end of the bar

struct Slide {
    float z, speed;
    bool isOver = false;  // off the end

    bool Step();  // false once it stands, or is over
    static Slide Whole(float z, float speed);
};

inline constexpr int32_t GUESTS = 6;  // the last one is she for whom the glass is meant
int32_t LeftOf(float z);              // hundredths of a metre to the end: the bar is 7 m long
int32_t GuestAt(int32_t left);        // in front of whom it stands then
Score ScoreOf(const Slide& slide);

}  // namespace game::cocktail
