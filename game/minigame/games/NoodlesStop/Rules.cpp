/*
 * Judges a stopped watch and moves the arm that dodges the cat, with no state beyond a constant
 * table. Exactly lifts a tap just short of the target onto it, ScoreOf grades the hundredths left,
 * and DodgeOf looks up the arm's movement for one step.
 */
#include "game/minigame/games/NoodlesStop/Rules.h"

namespace game::noodlesstop {
namespace {

struct Dodge {
    int32_t from, until;  // steps of the play
    Vec2 speeds[PATHS];
};
// Speeds are per step and both ends count: the first row moves 20 steps by 4, so 80 to the right,
// and the second takes those 80 back.
constexpr Dodge DODGES[] = {
    {110, 129, {{4, 0}, {4, 0}, {4, 0}, {4, 0}, {4, 0}, {4, 0}}},
    {150, 169, {{-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}}},
    {200, 219, {{0, -4}, {0, -4}, {0, 2}, {0, -4}, {0, -4}, {0, 2}}},
    {230, 249, {{-4, 2}, {0, 2}, {-2, 2}, {-4, 2}, {0, 2}, {-2, 2}}},
    {260, 309, {{4, 2}, {4, 2}, {4, 0}, {4, 2}, {4, 2}, {4, 0}}},
    {350, 369, {{}, {}, {}, {}, {-4, -2}, {}}},
    {390, 409, {{}, {0, -2}, {}, {}, {}, {}}},
    {400, 409, {{}, {}, {}, {}, {-4, 0}, {}}},
    {410, 419, {{-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}}},
    {420, 429, {{4, 4}, {-4, 0}, {4, 0}, {4, 4}, {}, {}}},
    {430, 449, {{4, 4}, {}, {4, 0}, {4, 4}, {}, {}}},
    {450, 469, {{4, 4}, {-4, 2}, {4, 0}, {4, 4}, {}, {4, 0}}},
    {470, 489, {{-4, -4}, {}, {-4, -4}, {-4, -4}, {4, -4}, {0, -2}}},
    {520, 559, {{}, {}, {}, {}, {-4, 0}, {}}},
    {560, 579, {{-4, 0}, {4, 0}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}}},
    {600, 619, {{4, -4}, {}, {4, 0}, {4, -4}, {6, 0}, {4, 0}}},
    {620, 639, {{4, -4}, {4, 0}, {4, 0}, {4, -4}, {6, 0}, {4, 0}}},
    {640, 659, {{-4, 0}, {-4, -2}, {-4, 0}, {-4, 0}, {-4, 0}, {-4, 0}}},
    {660, 679, {{}, {4, -4}, {}, {}, {4, 0}, {}}},
    {680, 699, {{-4, 0}, {-4, 2}, {-4, 0}, {-6, 0}, {-6, 2}, {-4, 2}}},
};

}  // namespace

int32_t Exactly(int32_t stopped, int32_t target) {
    const int32_t left = target * 100 - stopped;
    // For a target of 7, 695 to 699 become 700, while 694 and 701 stay as they are.
    return left > 0 && left <= EXACT ? target * 100 : stopped;
}

Score ScoreOf(int32_t stopped, int32_t target) {
    const int32_t left = target * 100 - stopped;
    if (left < 0) return {.inEva = Eva::OVER};
    // For a target of 7 the rows end at 13, 34, 104 and 699 hundredths left. The grades below
    // change at 35 and 105, so move both together.
    const PointBand bands[] = {{2 * target - 1, 1080, 120, 2 * target - 1},
                               {5 * target - 1, 960, 120, 3 * target - 1},
                               {15 * target - 1, 500, 299, 10 * target - 1},
                               {699, 1, 248, 699 - 15 * target}};
    return {.inEva = left < 5 * target    ? Eva::CRAZY
                     : left < 15 * target ? Eva::NICE
                                          : Eva::CHICKEN,
            .inRecord = stopped,
            .inScore = PointsOf(left, bands),
            .inDetail = left};
}

Vec2 DodgeOf(int32_t path, int32_t step) {
    Vec2 moved;
    // Rows may overlap, as from 400 to 409, so the matches are summed. The path isn't checked and
    // must be 0 to PATHS - 1.
    for (const Dodge& dodge : DODGES)
        if (step >= dodge.from && step <= dodge.until) moved += dodge.speeds[path];
    return moved;
}

}  // namespace game::noodlesstop
