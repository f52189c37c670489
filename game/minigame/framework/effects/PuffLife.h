// How every puff of smoke lives: it grows, stays opaque, and shrinks away in the last third of its time.
// Puffs that fade would show each other's outlines.
#pragma once
#include <algorithm>

namespace game {

class PuffLife {
public:
    // `left` is 1 for a whole life; it is given in the alpha that a fading puff would begin with.
    void Begin(float size, float left = 1.0f) { m_size = size, m_left = left; }

    void Step(float growth, float fading) { m_size += growth, m_left -= fading; }
    bool IsOver() const { return m_left <= 0.0f; }
    float Size() const {
        const float gone = 1.0f - std::clamp(3.0f * m_left, 0.0f, 1.0f);
        return m_size * (1.0f - gone * gone);
    }

private:
    float m_size = 1.0f, m_left = 1.0f;
};

}  // namespace game
