// A drawing by somebody who can't draw: an outline, features, and then hasty shading until it is as heavy as
// he wants it. The computer's stones are made so, and those of a finger that plays by itself.
#pragma once
#include <cstdint>
#include <vector>

#include "game/minigame/games/TenbinDraw/Canvas.h"

namespace game::tenbindraw {

class Doodle {
public:
    static constexpr int32_t COUNT = 8;

    // Any number is one of them. The weight is in hundredths of a kilogram.
    Doodle(int32_t number, int32_t weight);

    // The pen's way, a point for each step of the game; Canvas::RELEASE while it is lifted.
    const std::vector<Canvas::Point>& Steps() const { return m_steps; }

private:
    using Stroke = std::vector<Vec2>;

    void Outline(int32_t number, Vec2 scale);
    void Shade(Canvas& sheet, int32_t pixels);
    void Walk();

    std::vector<Stroke> m_strokes;
    size_t m_lines = 0;  // of them, before the shading
    std::vector<Canvas::Point> m_steps;
};

}  // namespace game::tenbindraw
