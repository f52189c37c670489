// How far a toy car comes that was pulled back, and how it gets there. Plain numbers without a scene; a unit
// is a centimetre, the road begins at 0.
#pragma once
#include <cstdint>

#include "game/Game.h"

namespace game::tyorocarolder {

struct Pull {
    static constexpr float PARTS_LENGTH = 310.0f;  // of road
    static constexpr int32_t FEWEST_PARTS = 40, MOST_PARTS = 59;
    static constexpr float RANGE_MAX = 700.0f;  // the pull that would come to the end of the longest road
    static constexpr float LONGEST = RANGE_MAX + 100.0f;

    explicit Pull(int32_t parts = FEWEST_PARTS) : goal(PARTS_LENGTH * (static_cast<float>(parts) + 0.5f)) {}

    float goal;  // the fence

    // The last tenth of the way takes half of the pulls, so that they can be measured out.
    float StopOf(float pull) const;
    float PullOf(float stop) const;  // the other way round
};

// On its way it gathers speed over the first quarter and loses it over the rest.
class Run {
public:
    Run() = default;
    Run(float start, float stop, float pull);
    void Step();
    bool IsOver() const { return m_phase >= 1.0f; }
    bool IsAccelerating() const { return m_phase < 0.5f; }
    float Part() const { return m_phase; }
    float z = 0.0f;

private:
    float m_start = 0.0f, m_stop = 0.0f, m_rate = 0.0f, m_brake = 0.0f, m_phase = 1.0f;
};

}  // namespace game::tyorocarolder
