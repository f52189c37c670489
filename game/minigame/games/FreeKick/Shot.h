// The rules of a free kick as plain numbers: where the ball may lie, where a shot crosses the goal line, and
// what becomes of it. Places are the pitch's: x to the kicker's right, y up, z towards the goal.
#pragma once
#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::freekick {

inline constexpr Vec3 CAMERA_INIT_POS{1080, 160, -2600}, CAMERA_INIT_ANGLE{10, -25, 0};
// On the ground, as the camera looks at first, and to its right.
inline constexpr Vec3 CamDirParallel{-0.42261826f, 0, 0.90630779f},
    CamDirVertical{0.90630779f, 0, 0.42261826f};

inline constexpr Vec3 GOAL_NET_OFFSET{0, 150, -200};  // the middle of the goal
inline constexpr Vec3 GOAL_SIZE{900, 300, 300};
inline constexpr float GOAL_LINE = -350.0f, POST_X = -450.0f, POST_Z = -354.5f;  // the left one
inline constexpr float PROGRESS_POS_MIN = 800.0f, PROGRESS_POS_MAX = -435.0f;    // x of progress 0 and 1
inline constexpr float BALL_RADIUS = 20.0f;

// Progress from which on a shot is wide, hits the post, is in, gets past the keeper, ends in his arms, or in
// the wall.
inline constexpr float THRESHOLD_OVER = 1.026f, THRESHOLD_COOL_POST = 0.982f, THRESHOLD_COOL = 0.955f;
inline constexpr float THRESHOLD_GOOD = 0.89f, THRESHOLD_ZUZUBELL1 = 0.51f, THRESHOLD_ZUZUBELL2 = 0.13f;
// Between these the keeper needn't dive.
inline constexpr float MIDDLE_CATCH_FROM = 0.54f, MIDDLE_CATCH_TO = 0.72f;
inline constexpr bool IsMiddleCatch(float p) { return p >= MIDDLE_CATCH_FROM && p <= MIDDLE_CATCH_TO; }

inline constexpr float FLICK_AMOUNT_BORDER = 200.0f;       // design pixels
inline constexpr float FLICK_SPEED_SHOOT_BORDER = 500.0f;  // a second, from the touch on; slower ones fail
inline constexpr float FLICK_ANGLE_MIN = 85.0f, FLICK_ANGLE_MAX = 140.0f;  // degrees on the ground

// What happens at the end of the flight.
enum class Outcome { TOO_SLOW, WIDE_RIGHT, WALL, CAUGHT, PAST_KEEPER, NET, POST, WIDE_LEFT };
Outcome OutcomeOf(float progress, bool isShootFailure);

// Where the ball waits for the kick; it comes from behind the camera.
struct BallPlace {
    Vec3 initPos, kickPos;
};
BallPlace PlaceBall(float parallel, float vertical);

inline constexpr float CalPosFromProg(float progress) {
    return PROGRESS_POS_MIN + (PROGRESS_POS_MAX - PROGRESS_POS_MIN) * progress;
}
float CalProgress(Vec3 kickPos, Vec3 direction);  // at least 0
Vec3 CalFlickDirFromProg(Vec3 kickPos, float progress);
float AngleOf(Vec3 direction);  // degrees on the ground, 90 is straight towards the goal line

// How far along its direction a shot flies, and over what height.
struct Flight {
    Vec3 target;
    float arc = 0.0f, time = 1.0f;
    float length = 0.0f;  // on the ground
};
// `chance` is 0 to 1; the wall has its middle man there, and the ball meets him at `faceHeight`.
Flight PlanFlight(Vec3 kickPos, Vec3 direction, float progress, bool isShootFailure, float chance, Vec3 wall,
                  float faceHeight);

}  // namespace game::freekick
