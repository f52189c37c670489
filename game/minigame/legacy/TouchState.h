// The finger of this step, for games that drag, flick and pinch. A touch between two steps isn't lost.
// Places are on the design screen: 750 x 1334 from the upper left corner, y down.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace engine {
class GameObject;
}

namespace game {

struct TouchState {
    Vec2 at;  // stays where the finger was lifted; between two fingers
    bool isDown = false;
    bool hasDropped = false;      // in this step; one more finger, too
    bool hasTapped = false;       // lifted in this step, and had stayed in its place
    bool hasFlicked = false;      // lifted in this step, and was moving
    Vec2 speed;                   // units a step, the mean of the last eight; of the flick, once lifted
    Vec2 moved;                   // since the last step, at most 150 each way
    float time = 0.0f;            // seconds that this touch has lasted
    std::optional<float> spread;  // distance of two fingers; none with fewer
    float pinched = 0.0f;         // its change in three steps; games act from 50 on

    bool touchArea(Rect area) const;  // the edges count
    // A box of this size round the object, whose place is one of the stage.
    bool touchObject(const GameObject& object, Vec2 size, Vec2 shift = {}) const;
};

// Makes one from the fingers of each step.
class TouchReader {
public:
    void Refresh(std::span<const Vec2> fingers);
    const TouchState& State() const { return m_state; }

private:
    static constexpr size_t SHOWN = 8;  // a flick's speed is the mean of so many steps

    Vec2 Speed() const;
    void LiftOff();

    TouchState m_state;
    std::array<Vec2, SHOWN> m_steps{};  // the last movements, the newest at the end
    size_t m_count = 0, m_fingers = 0;
    std::array<float, 4> m_spreads{};
    size_t m_spreadCount = 0;
    Vec2 m_strayed;
    bool m_hasStrayed = false, m_hadTwo = false;
};

}  // namespace game
