/*
 * Works out a shot from numbers alone, with no state between calls. CalProgress turns the line of
 * the kick into a progress along the goal, OutcomeOf sorts that into an outcome, and PlanFlight
 * picks the target, arc and time for it. CalFlickDirFromProg goes the other way, from a progress
 * to a direction.
 */
#include "game/minigame/games/FreeKick/Shot.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"

namespace game::freekick {

Outcome OutcomeOf(float progress, bool isShootFailure) {
    if (isShootFailure) return Outcome::TOO_SLOW;
    struct Row {
        float from;
        Outcome outcome;
    };
    // The first row reached wins, so the thresholds have to fall from row to row; below the last
    // one the shot goes wide right.
    constexpr Row ROWS[] = {{THRESHOLD_OVER, Outcome::WIDE_LEFT},   {THRESHOLD_COOL_POST, Outcome::POST},
                            {THRESHOLD_COOL, Outcome::NET},         {THRESHOLD_GOOD, Outcome::PAST_KEEPER},
                            {THRESHOLD_ZUZUBELL1, Outcome::CAUGHT}, {THRESHOLD_ZUZUBELL2, Outcome::WALL}};
    for (const Row& row : ROWS)
        if (progress >= row.from) return row.outcome;
    return Outcome::WIDE_RIGHT;
}

BallPlace PlaceBall(float parallel, float vertical) {
    constexpr float BEHIND = -200.0f, IN_FRONT = 290.0f, TO_THE_RIGHT = 30.0f;
    Vec3 pos =
        CAMERA_INIT_POS + CamDirParallel * (BEHIND + parallel) + CamDirVertical * (TO_THE_RIGHT + vertical);
    pos.y = BALL_RADIUS;
    // The second point lies 490 further along the view than the first.
    return {pos, pos + CamDirParallel * (IN_FRONT - BEHIND)};
}

float CalProgress(Vec3 kickPos, Vec3 direction) {
    // Follows the line to the depth of the goal: 400 away with a direction of (0.6, 0, 0.8), it
    // moves 300 aside. The direction needs a z other than zero.
    const float x = kickPos.x + (GOAL_LINE - kickPos.z) * direction.x / direction.z;
    // Held at 0 below, but open above, so wide shots can pass 1.
    return std::max((x - PROGRESS_POS_MIN) / (PROGRESS_POS_MAX - PROGRESS_POS_MIN), 0.0f);
}

Vec3 CalFlickDirFromProg(Vec3 kickPos, float progress) {
    return Normalized(
        Vec3(CalPosFromProg(std::clamp(progress, 0.0f, 1.3f)) - kickPos.x, 0, GOAL_LINE - kickPos.z));
}

float AngleOf(Vec3 direction) { return static_cast<float>(Atan2(direction.z, direction.x)) * 180.0f / PI; }

Flight PlanFlight(Vec3 kickPos, Vec3 direction, float progress, bool isShootFailure, float chance, Vec3 wall,
                  float faceHeight) {
    constexpr float BEHIND_GOAL = -10.0f, IN_NET = POST_X - 40.0f, ROLLS = 450.0f;
    // Where the line along the ground meets a depth or a side.
    const auto toDepth = [&](float z) { return (z - kickPos.z) / direction.z; };
    struct Row {
        float length, height, arc, time;
    };
    const auto row = [&]() -> Row {
        switch (OutcomeOf(progress, isShootFailure)) {
            case Outcome::TOO_SLOW: return {ROLLS, kickPos.y, 70, 0.85f};
            case Outcome::WIDE_RIGHT: return {toDepth(BEHIND_GOAL), 100 + 50 * chance, 130, 1};
            case Outcome::WALL: return {toDepth(wall.z), faceHeight, 80, 0.65f};
            case Outcome::CAUGHT:
                return {toDepth(GOAL_LINE), IsMiddleCatch(progress) ? 112.0f : 39.5f, 200, 1};
            case Outcome::PAST_KEEPER: return {toDepth(GOAL_LINE), 89.5f + 10 * chance, 200, 1};
            // Ends at a side, 40 short of POST_X, and not at a depth, so it divides by
            // direction.x, which mustn't be zero here.
            case Outcome::NET: return {(IN_NET - kickPos.x) / direction.x, 140 + 40 * chance, 150, 1};
            case Outcome::POST: return {toDepth(POST_Z), 160 + 50 * chance, 130, 1};
            case Outcome::WIDE_LEFT: return {toDepth(BEHIND_GOAL), 100 + 50 * chance, 200, 1};
        }
        return {};
    }();
    Vec3 target = kickPos + direction * row.length;
    // The length counts along the ground; the height comes from the row alone.
    target.y = row.height;
    return {target, row.arc, row.time, row.length};
}

}  // namespace game::freekick
