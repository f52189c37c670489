// What Component::OnContact() is told: two boxes begin to touch, go on touching, or part.
#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class GameObject;

struct Contact {
    enum class Phase { BEGIN, STAY, END };

    Phase phase;
    GameObject& other;         // whose box it is
    std::vector<Vec3> points;  // in the world; none at the end
    Vec3 normal;               // away from the other
    float speed = 0.0f;        // against each other, world units a second, before either gives way
};

}  // namespace engine
