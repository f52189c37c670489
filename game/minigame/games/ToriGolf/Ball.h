// How the ball flies from one cliff to the other, where that ends, and what it is worth. Places are the
// course's: x to the right, y down; speeds are a step's.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Vector.h"
#include "game/minigame/legacy/Score.h"

namespace game::torigolf {

inline constexpr int32_t NEAREST = 2000, FARTHEST = 3000, PIN_EVERY = 25;  // the pin's distances
inline constexpr int32_t WINDS = 18;
inline constexpr int32_t MOST_POWER = 100;
inline constexpr float GROUND_Y = 949.5f;  // the middle of a ball that lies there
inline constexpr float TEE_END = 65.0f;
inline constexpr Vec2 TEE{-225.0f, GROUND_Y};

// What was drawn for a turn.
struct Course {
    explicit Course(int32_t drawn);

    bool IsOnGreen(float x) const { return x >= green && x <= edge; }
    float FlagSide() const { return wind > 0.0f ? 1.0f : -1.0f; }

    int32_t distance;  // to the pin, as it is shown: 25 a yard
    float wind;        // -9 to -1 against him, 1 to 9 with him
    float green, pin, edge;
    Vec2 bird;  // where it watches
};

enum class Lie { MOVES, CUP_FROM_FLAG, CUP_AT_ONCE, CUP_AFTER_BOUNCE, CUP_ROLLED, GREEN, SHORT, OVER };

class Ball {
public:
    enum class Event { NONE, BOUNCE, FALLS, LEAVES_GREEN, FLAG, FLAG_LETS_GO, BIRD };

    // A bird that has left its place meets balls that go too far.
    Ball(int32_t power, const Course& course, bool meetsBird = false);
    static Ball Whole(int32_t power, const Course& course);

    bool Step();  // false: it has come to an end, see `lie`

    Vec2 at = TEE, speed;
    float turn = 0.0f;  // degrees
    Lie lie = Lie::MOVES;
    Event event = Event::NONE;  // of the last step
    float landing = 0.0f;       // where it will come down, as far as one can tell when it is hit
    std::optional<Vec2> bird;   // where the bird has to be to see it close by, or to be hit
    bool hasHitBird = false;

private:
    enum class Way { AIR, GREEN, IN_FLAG, DOWN_THE_POLE };
    void Foresee(bool meetsBird);
    void Fly();
    void Touch();
    void Roll();
    void HangInFlag();
    void DropFromFlag();

    Course m_course;
    Way m_way = Way::AIR;
    int32_t m_contacts = 4;  // that are left
    int32_t m_flagSteps = 0;
};

// The powers that end there, from the weakest on, and one of them.
std::optional<int32_t> PowerFor(Eva grade, const Course& course, int32_t chance);
// Where a gauge must stop for the cup, from the weakest on: rolled in, and further on straight or by the
// flag. Powers side by side are one place, their middle.
std::vector<float> CupPowers(const Course& course);
Score ScoreOf(const Ball& ball, const Course& course);
// How a computer plays: on the green, far from the pin.
int32_t ComputersPower(const Course& course, float before);

}  // namespace game::torigolf
