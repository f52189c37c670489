// The push that wins, as monitor and room show it: the hand pulls the door back, then pushes it gently and
// lets go, and the door slides on by itself. In seconds of the hand's loop, which lasts as long as its PRESS.
#pragma once
#include "game/minigame/framework/viewers/ViewerFacts.h"

namespace game::slidedoor::shownpush {

inline constexpr float LOOP = 2.6f, DOWN = 0.5f, UP = 2.0f;  // it touches the glass from DOWN to UP
inline constexpr float DRAG_GAIN = 0.231f;                   // door units a design pixel

float HandAt(float time);            // design pixels to the right of where it touches
bool PullsAt(float time);            // back to the left
float SlidAt(float sinceUp);         // where the door is that was let go
MonitorFacts::Act Act(float loops);  // on the television

}  // namespace game::slidedoor::shownpush
