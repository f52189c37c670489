// What is left of the chocolate stick, and what that is worth. Distances are units from her lips to the
// player's eyes.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::brindlegame {

inline constexpr int32_t FARTHEST = 420;  // from here on a tap stops her
inline constexpr int32_t NEAREST = 130;   // nearer, and it is too late
inline constexpr int32_t KISS = 120;

Score ScoreOf(int32_t distance);

}  // namespace game::brindlegame
