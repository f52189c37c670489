/*
 * Moves a glass along the bar step by step and turns the place where it stops into a guest and a
 * score. Step does one step, Whole repeats it until the glass stands or falls, and ScoreOf reads
 * the resulting Slide through LeftOf and GuestAt.
 */
#include "game/minigame/games/Cocktail/Slide.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::cocktail {
namespace {

constexpr float BRAKE = 0.05f;
constexpr int32_t BAR_LENGTH = 700;
constexpr int32_t EXACT = 15;                            // less isn't seen
constexpr int32_t LIMITS[] = {633, 567, 433, 247, 100};  // from here on the next guest gets it
constexpr PointBand BANDS[] = {
    {29, 1080, 120, 29}, {99, 960, 120, 69}, {247, 500, 299, 147}, {700, 1, 248, 452}};
// What the show says when one of the first four got it.
constexpr int32_t MESSAGES[] = {8, 7, 6, 3};

}  // namespace

bool Slide::Step() {
    z += speed;
    speed = std::max(speed - BRAKE, 0.0f);
    // Tested before z is capped at GOAL_Z, or no glass could go over; one exactly at the end still
    // counts as on the bar.
    isOver = z > GOAL_Z;
    z = std::min(z, GOAL_Z);
    return !isOver && speed > 0.0f;
}

Slide Slide::Whole(float z, float speed) {
    Slide slide{z, speed};
    while (slide.Step()) {
    }
    return slide;
}

int32_t LeftOf(float z) {
    return std::clamp(ToInt((GOAL_Z - z) * static_cast<float>(BAR_LENGTH) / (GOAL_Z - LINE_Z)), 0,
                      BAR_LENGTH);
}

// Counts the limits reached, so left = 300 meets 633, 567 and 433 and gives guest 3, while 100
// gives 5.
int32_t GuestAt(int32_t left) {
    return static_cast<int32_t>(
        std::ranges::count_if(LIMITS, [left](int32_t limit) { return left <= limit; }));
}

Score ScoreOf(const Slide& slide) {
    if (slide.isOver) return {.inEva = Eva::OVER};
    const int32_t left = LeftOf(slide.z), guest = GuestAt(left);
    if (left < EXACT) return {.inEva = Eva::CRAZY, .inRecord = 0, .inScore = 1200, .inDetail = 0};
    Score score{.inEva = guest == GUESTS - 1   ? Eva::CRAZY
                         : guest == GUESTS - 2 ? Eva::NICE
                                               : Eva::CHICKEN,
                .inRecord = left,
                .inScore = PointsOf(left, BANDS),
                .inDetail = left};
    // MESSAGES has four entries; CHICKEN means guest 0 to 3 here, which keeps the index inside.
    if (score.inEva == Eva::CHICKEN) score.resoptmes = MESSAGES[guest];
    if (guest == GUESTS - 3) score.resoptSE = Score::RESULT_SE_ZUZUBELL_LITTLE;
    return score;
}

}  // namespace game::cocktail
