/*
 * Moves the car's speed by one step of the pedal and turns the speed at the wire into a grade and
 * points. Without the pedal a rolling car drifts to ROLLING from either side, while one at 0 stays
 * there.
 */
#include "game/minigame/games/TimeCar/Rules.h"

#include <algorithm>

namespace game::timecar {

void Car::Pedal(bool isDown) {
    if (isDown) {
        speed = std::min(speed + (isNimble ? 1.0f : 0.3f), FASTEST);
    } else if (speed > ROLLING) {
        speed = std::max(speed - (isNimble ? 0.2f : 0.4f), ROLLING);
    } else if (speed > 0.0f) {
        speed = std::min(speed + 0.2f, ROLLING);
    }
}

Score ScoreOf(int32_t target, float speed) {
    if (speed < 0.0f) return {.inEva = Eva::TIME, .resoptmes = 5};
    // The fraction is dropped before comparing: with target 120, 120.9 leaves 0 below and is
    // CRAZY, 121 leaves -1 and is OVER.
    const int32_t below = target - static_cast<int32_t>(speed);
    if (below < 0) return {.inEva = Eva::OVER};
    static constexpr PointBand BANDS[] = {
        {2, 1080, 120, 2}, {5, 960, 120, 2}, {19, 500, 299, 13}, {59, 1, 248, 39}};
    const int32_t points = PointsOf(below, BANDS);
    return {.inEva = below <= 5    ? Eva::CRAZY
                     : below <= 19 ? Eva::NICE
                                   : Eva::CHICKEN,
            .inRecord = below,
            .inScore = points,
            .inDetail = below,
            .resoptSE = below > 19 && points > 239 ? Score::RESULT_SE_ZUZUBELL_LITTLE : 0};
}

}  // namespace game::timecar
