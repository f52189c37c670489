// The sheet on which a stone is drawn, with a round brush of 34 pixels. Strokes are kept as points, the same
// for a finger, for what comes from the active player's phone, and for the computer; so every phone paints
// the same stone.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Texture.h"
#include "game/Game.h"

namespace game::tenbindraw {

class Canvas {
public:
    static constexpr int32_t WIDTH = 300, HEIGHT = 500;
    static constexpr int32_t FARTHEST = 500000;  // a finger leaves the sheet, but not the screen

    static constexpr size_t MOST_POINTS = 2000;  // twice as many as eight seconds have

    // In hundredths of a pixel, from the lower left corner.
    struct Point {
        int32_t x = 0, y = 0;
        friend bool operator==(const Point&, const Point&) = default;
    };
    static constexpr Point RELEASE{999900, 999900};  // the finger has left the glass
    static bool CanBe(Point point);                  // of one from another phone

    void Clear();
    void Add(Point point) {
        if (m_strokes.size() < MOST_POINTS) m_strokes.push_back(point);
    }
    bool PaintNew();  // what was added since the last time; false when that leaves no paint
    void Paint(std::vector<Point> strokes);  // a whole stone at once

    const std::vector<Point>& Strokes() const { return m_strokes; }
    bool IsDrawing() const { return !m_strokes.empty() && m_strokes.back() != RELEASE; }
    int32_t CountPixel() const { return m_count; }
    // Of the rows with paint, from the lower edge; both 0 when there are none.
    int32_t CalcDrawStoneBottomPos() const;
    int32_t CalcDrawStoneTopPos() const;

    const std::shared_ptr<Texture>& GetTexture() const { return m_texture; }  // white where it is painted

private:
    void Draw(Vec2 from, Vec2 to);
    void Dot(Vec2 at);
    void Set(Vec2 at);
    bool HasPaint(int32_t row) const;

    std::shared_ptr<Texture> m_texture = Texture::CreateAlpha(WIDTH, HEIGHT);
    uint8_t* m_pixels = nullptr;  // of the texture, while it is painted
    std::vector<Point> m_strokes;
    size_t m_next = 0;  // of them to paint
    int32_t m_count = 0;
};

}  // namespace game::tenbindraw
