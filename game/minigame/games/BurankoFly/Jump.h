// How the swing moves, how far it throws the boy, and what that is worth. Places are the yard's: x to the
// right, y down; speeds are a step's. Angles are degrees from hanging straight down, above 0 pulled back.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::burankofly {

inline constexpr float GROUND_Y = 1027.0f;  // of a boy who stands
inline constexpr float GRAVITY = 0.4f;
inline constexpr int32_t LIMIT = 125;  // how far behind the drawn place the limit line lies,
inline constexpr int32_t DOG = 375;    // the bulldog,
inline constexpr int32_t WALL = 1175;  // and the wall
inline constexpr int32_t NEAREST = 1900, FARTHEST = 3000;  // the drawn place
inline constexpr float LEAST_PULL = 20.0f, MOST_PULL = 120.0f, MOST_FORWARD = -30.0f;

struct Swing {
    float angle = 0.0f, speed = 0.0f;

    void Hang();  // a step of swinging freely, until it rests
    Vec2 Seat() const;
};

class Jump {
public:
    Jump(float pull, int32_t place) : swing{pull, 0.0f}, m_place(static_cast<float>(place)) {}

    bool Fall();  // a step on the swing; false: he has been thrown off
    bool Fly();   // a step in the air; false: he has landed, or hit the wall
    static Jump Whole(float pull, int32_t place);
    int32_t Left() const;  // to the bulldog; below DOG - LIMIT he is past the line

    Swing swing;
    Vec2 at, speed;
    bool hasHitWall = false;

private:
    float m_place, m_growth = 0.0f;
};

// The pull that lands nearest to so many units before the line.
float PullFor(float beforeLine, int32_t place);
Score ScoreOf(const Jump& jump);

}  // namespace game::burankofly
