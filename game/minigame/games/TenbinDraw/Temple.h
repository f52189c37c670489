// Where the temple's things lie, and how its rocks fall.
#pragma once
#include <string_view>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game::tenbindraw {

inline constexpr Vec3 DOOR_POS{0, 285};
inline constexpr float DOOR_WIDTH = 200.0f;
inline constexpr float DOOR_WAY = 1000.0f;  // of each front door, until both meet
inline constexpr float ROCK_WAY = 4000.0f;

inline constexpr Vec3 GLITTERS[] = {{-93, 17}, {118, -48}, {60, 87}, {251, -157}, {46, -160}, {-255, -129}};

struct Rock {
    std::string_view picture;
    Vec3 pos;  // where it lands, over the lower edge of the screen
    float scale, angle, delay;
    bool IsNear() const { return pos.y > -500.0f; }  // it stays in the picture, dark before the rest
};
inline constexpr Rock ROCKS[] = {
    {"rock_01", {150, -1000}, 0.5f, 0, 0.0f},  {"rock_01", {-300, -1000}, 0.6f, 5, 0.15f},
    {"rock_02", {-100, -1000}, 0.5f, 8, 0.2f}, {"rock_02", {-550, 50}, 1.0f, -5, 0.2f},
    {"rock_01", {400, -1000}, 0.2f, -4, 0.3f}, {"rock_01", {350, -1000}, 0.2f, 1, 1.0f},
    {"rock_02", {-500, 50}, 0.7f, 18, 1.4f},   {"rock_01", {150, 150}, 1.3f, -30, 1.45f},
    {"rock_02", {50, 10}, 0.7f, 0, 1.7f},      {"rock_02", {-250, 100}, 2.3f, 9, 1.8f},
    {"rock_01", {0, 400}, 3.0f, 0, 2.3f},
};

}  // namespace game::tenbindraw
