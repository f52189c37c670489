/*
 * Works out the flight and its score from numbers alone, without drawing. Step moves the hero on
 * by one step, and Whole repeats it to the end at once, so that a flight can be judged before it
 * is seen. A faster hero has less time to drift and so strikes higher on the screen.
 */
#include "game/minigame/games/HenshinHero/Flight.h"

#include <algorithm>

namespace game::henshinhero {
namespace {

// The tower: its middle, from the screen's, and its slope of 60 degrees.
constexpr float TOWER_Y = -150.0f, TOWER_Z = 260.0f, RISE = 0.5f, AWAY = 0.8660254f, TILT = 0.0523f;
constexpr float EYE = 500.0f, SCREEN = 667.0f, SIZE = SCREEN / 260.0f * EYE;
constexpr float HEAD = 15.0f;  // his foot hits a little above his middle

constexpr int32_t EXACT = 10;  // less isn't seen
constexpr PointBand BANDS[] = {
    {20, 1080, 120, 20}, {60, 960, 120, 39}, {240, 500, 299, 179}, {1000, 1, 248, 759}};

float ScaleOf(float height, float depth) { return SIZE / (EYE + TOWER_Z + height * AWAY + depth * RISE); }
float LiftOf(float height, float depth) { return TOWER_Y + height * RISE - depth * AWAY; }

}  // namespace

Seen SeenOf(float height, float depth) {
    const float scale = ScaleOf(height, depth);
    return {{height * TILT * scale, SCREEN - LiftOf(height, depth) * scale}, scale};
}

float HeightAt(float y) {
    const float slope = (SCREEN - y) / SIZE;
    // The y of SeenOf, solved for the height at depth 0. The divisor shrinks towards the top of
    // the screen, but at y = 0 it still is 0.5 - 0.52 * 0.866, about 0.05.
    return std::clamp((slope * (EYE + TOWER_Z) - TOWER_Y) / (RISE - slope * AWAY), LOWEST, HIGHEST);
}

bool Flight::Step() {
    height += speed;
    depth += drift;
    if (height >= TRANSFORMS) {
        // Depth now grows with the square of the steps: n steps after the change it is 0.1 * n *
        // (n + 1), so he is past LOST after 100.
        drift += 0.2f;
        if (!hasTransformed) height += 20.0f;
        hasTransformed = true;
    }
    if (height < TOP && depth < LOST) return true;
    height = std::min(height, TOP);
    return false;
}

Flight Flight::Whole(float height, float speed) {
    Flight flight{.height = std::clamp(height, LOWEST, HIGHEST),
                  .speed = std::clamp(speed, SLOWEST, FASTEST)};
    while (flight.Step()) {
    }
    return flight;
}

float Flight::StrikeY() const { return SCREEN - (LiftOf(height, depth) + HEAD) * ScaleOf(height, depth); }

Score ScoreOf(const Flight& flight) {
    if (!flight.HasArrived()) return {.inEva = Eva::CHICKEN, .inScore = 1, .inDetail = 9998};
    return ScoreAt(flight.StrikeY());
}

Score ScoreAt(float strikeY) {
    // Adds 0.4 and cuts towards zero: 32.9 becomes 33, and a strike less than 1.4 above the edge
    // still counts as 0.
    int32_t below = static_cast<int32_t>(((strikeY - WEAK_SPOT) * 10.0f + 4.0f) / 10.0f);
    if (below < 0) return {.inEva = Eva::OVER};
    if (below < EXACT) below = 0;
    Score score{.inEva = below <= 60    ? Eva::CRAZY
                         : below <= 240 ? Eva::NICE
                                        : Eva::CHICKEN,
                .inRecord = below,
                .inScore = PointsOf(below, BANDS),
                .inDetail = below};
    if (score.inEva == Eva::CHICKEN && score.inScore > 239) score.resoptSE = Score::RESULT_SE_ZUZUBELL_LITTLE;
    return score;
}

}  // namespace game::henshinhero
