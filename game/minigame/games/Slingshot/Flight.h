// How the sling throws, where the flight ends, and what that is worth. Places are the course's: x to the
// right, y UP; speeds are a step's.
#pragma once
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::slingshot {

inline constexpr Vec2 REST{975.0f, 10.0f};  // the middle of the sling
inline constexpr float LONGEST_PULL = 600.0f;
inline constexpr int32_t NEAREST = 5500, FARTHEST = 7500;  // where Romeo stands
inline constexpr float ROMEO_Y = 191.0f, FLOOR_Y = 91.0f, GROUND_Y = -500.0f;
inline constexpr float CASTLE = 460.0f, CASTLE_Y = -620.0f;  // from Romeo on

enum class Landing { NONE, BALCONY, GROUND, ROMEO, WALL, OUT };

class Flight {
public:
    Flight(Vec2 pull, int32_t place);

    bool Contract();  // a step of the sling; false: it has let go
    bool Fly();       // a step in the air; false: it is over
    static Flight Whole(Vec2 pull, int32_t place);

    Vec2 at, speed;
    float angle = 0.0f;  // of the flight: 0 to 360 degrees, to the left from flying to the right
    Landing landing = Landing::NONE;
    Vec2 stop;  // where it has hit something
    float place;

private:
    Landing Judge();

    Vec2 m_way;
    float m_pull, m_spring = 0.0f;
    bool m_isPastBalcony = false, m_isPastWall = false;
};

// Behind the sling, and no farther than the rubber allows.
Vec2 KeptPull(Vec2 pull);
// As somebody pulls who doesn't think about the direction.
Vec2 PullOf(float length);
// One that ends so, in the middle of all that do; the rest point when there is none.
Vec2 PullFor(Eva grade, Landing landing, int32_t place);
Score ScoreOf(const Flight& flight);

}  // namespace game::slingshot
