// How well the claws fit. Gaps are how far each claw stands from the middle; one unit reads as 10 cm.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::gattairobo {

inline constexpr int32_t THINNEST = 40, THICKEST = 120;    // the post, as it is drawn for a turn
inline constexpr float NARROWEST = 25.0f, WIDEST = 85.0f;  // what fingers can set
inline constexpr float OPEN = 96.0f;                       // as the claws come
inline constexpr float CLAW = 22.0f;                       // from a claw's place to its inner edge

float GapFor(int32_t thickness);  // at which the claws touch the post
Score ScoreOf(float gap, int32_t thickness);

}  // namespace game::gattairobo
