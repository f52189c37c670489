// What opens a turn.
#pragma once
#include "game/minigame/framework/viewers/ViewerFacts.h"

namespace game::slidedoor {

// Snore takes its pictures from this atlas too. In CUTIN the front layer's place is the offset
// (105, 84) turned by -1.5 degrees: 105 * 0.99966 + 84 * 0.02618 = 107.163 and 84 * 0.99966 - 105
// * 0.02618 = 81.223.
inline constexpr std::string_view ATLAS = "AtlasSlideDoor";

// A ninja with the player's face.
inline constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {0, -120},
    .angle = 1.5f,
    .width = 660,
    .layers = {{.picture = "cutin_ninja_01", .pivot = Pivot::BOTTOM, .isMirrored = true},
               {.picture = CutinFacts::FACE, .at = {115, 400}, .scale = 0.9f},
               {.picture = "cutin_ninja_02",
                .at = {107.1629f, 81.2226f},
                .pivot = Pivot::BOTTOM,
                .isMirrored = true}},
    .balloon = {.words = "拙者に\nお任せくだされ!",
                .wordsSize = 55,
                .at = {-130, 170},
                .size = {400, 200},
                .wordsAt = {0, 10},
                .arrowAt = {190, -10},
                .arrowAngle = 75}};

}  // namespace game::slidedoor
