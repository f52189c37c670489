/*
 * Draws a face as a PNG, the same one each time for the same number, which seeds the dice. Paint
 * first rolls the features and then lays the parts over each other from back to front, ending with
 * the mouth and a drop of sweat. A part is given as a function for the distance to its edge; Spot
 * and Shape try it on each pixel, and Blend mixes in the colour by how far the pixel is covered.
 * Points count from the middle of the picture, with y upwards.
 */
#include "services/game/FacePainter.h"

#include <algorithm>
#include <cmath>

#include "engine/asset/Image.h"
#include "engine/base/Bytes.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"

namespace services {

using engine::Color;
using engine::Vec2;

namespace {

// Each has the middle written out as 127.5, which is (256 - 1) / 2, so a new size needs a change
// there too.
constexpr int SIZE = 256;
constexpr float OUTLINE = 7.0f;
constexpr Color INK = Color::Rgb(0x2B1740);

// Distances to an edge in pixels, negative inside.
float Oval(Vec2 p, Vec2 radii) {
    const float length = engine::Length(Vec2{p.x / radii.x, p.y / radii.y});
    // Scaled by the smaller radius, this is exact for circles and otherwise an estimate that is
    // still 0 on the edge. With radii 10 and 14, a point 21 above the middle gives 0.5 * 10 = 5
    // instead of 7.
    return (length - 1.0f) * std::min(radii.x, radii.y);
}
float Line(Vec2 p, Vec2 a, Vec2 b, float halfWidth) {
    const Vec2 along = b - a;
    // The clamp keeps the nearest point between the ends, which makes them round. a and b must
    // differ, or this divides 0 by 0.
    const float t = std::clamp(engine::Dot(p - a, along) / engine::Dot(along, along), 0.0f, 1.0f);
    return engine::Length(p - (a + along * t)) - halfWidth;
}

class Painter {
public:
    explicit Painter(std::uint32_t kind) : m_dice(kind), m_picture(SIZE, SIZE) {}

    std::string Paint() {
        struct SkinRow {
            std::uint32_t top, bottom;
        };
        constexpr SkinRow SKINS[] = {{0xFFE9CF, 0xF0C79C}, {0xC98A52, 0xA9683A}, {0xFFE45C, 0xFFC21F},
                                     {0x8FE3FF, 0x4DB8E8}, {0xB7F0A0, 0x6BCB6A}, {0xFFB3C9, 0xF0809F}};
        constexpr std::uint32_t SKIES[] = {0x2D1197, 0xFF3B6B, 0x085FAC, 0x3CCB6C, 0xFFB300, 0x5B1FB8};
        // New rolls belong after the existing ones: a roll in between would shift those behind it
        // and change the faces of known numbers.
        const SkinRow skin = SKINS[m_dice.Int(0, 6)];
        const Color sky = Color::Rgb(SKIES[m_dice.Int(0, 6)]);
        const float width = m_dice.Float(78.0f, 94.0f);
        const float height = m_dice.Float(74.0f, 90.0f);
        const float eyes = m_dice.Float(34.0f, 46.0f);
        const int brows = m_dice.Int(0, 3);
        const int mouth = m_dice.Int(0, 4);
        const int top = m_dice.Int(0, 4);

        Fill([&](Vec2 p) {
            // The circle is 24 units around, giving 24 rays of 15 degrees that alternate. Adding
            // 24 keeps the value between 12 and 36, since fmod of a negative number would be
            // negative or zero and so below 1 throughout.
            const float turn = std::atan2(p.y, p.x) * 12.0f / engine::PI;
            return std::fmod(turn + 24.0f, 2.0f) < 1.0f ? sky : engine::Lerp(sky, Color{1, 1, 1, 1}, 0.18f);
        });

        // Tops come before the head, which then hides their lower ends: the antenna starts at
        // height - 14, 6 below the head's upper edge at height - 8.
        const Vec2 head{0.0f, -8.0f};
        if (top == 1) {  // ears of a bear
            for (const float side : {-1.0f, 1.0f}) {
                Shape([&](Vec2 p) { return Oval(p - Vec2{side * width * 0.74f, 62.0f}, {26.0f, 26.0f}); },
                      Color::Rgb(skin.bottom));
            }
        } else if (top == 2) {  // an antenna
            Stroke({0.0f, height - 14.0f}, {10.0f, 100.0f}, 4.0f);
            Shape([](Vec2 p) { return Oval(p - Vec2{10.0f, 104.0f}, {11.0f, 11.0f}); }, Color::Rgb(0xFFD93B));
        } else if (top == 3) {  // a comb
            for (const float x : {-18.0f, 18.0f, 0.0f}) {
                Shape(
                    [&](Vec2 p) {
                        return Oval(p - Vec2{x, height - 6.0f + (x == 0.0f ? 10.0f : 0.0f)}, {15.0f, 20.0f});
                    },
                    Color::Rgb(0xFF3B6B));
            }
        }
        Shape([&](Vec2 p) { return Oval(p - head, {width, height}); }, Color::Rgb(skin.top),
              Color::Rgb(skin.bottom));
        Spot([&](Vec2 p) { return Line(p, {-width * 0.62f, 30.0f}, {-width * 0.4f, 47.0f}, 4.0f); },
             Color{1, 1, 1, 0.7f});

        for (const float side : {-1.0f, 1.0f}) {
            const Vec2 eye{side * eyes, -16.0f};
            Spot([&](Vec2 p) { return Oval(p - Vec2{side * (eyes + 18.0f), -38.0f}, {14.0f, 9.0f}); },
                 Color::Rgb(0xFF8F7A, 0.6f));
            Spot([&](Vec2 p) { return Oval(p - eye, {10.0f, 14.0f}); }, INK);
            Spot([&](Vec2 p) { return Oval(p - eye - Vec2{-3.0f, 5.0f}, {4.0f, 4.0f}); }, Color{1, 1, 1, 1});
            const float tilt = brows == 0 ? -8.0f : brows == 1 ? 8.0f : 0.0f;  // brave, scared, calm
            Stroke({side * (eyes - 13.0f), 14.0f + tilt}, {side * (eyes + 13.0f), 14.0f - tilt}, 4.0f);
        }
        const float y = -46.0f;
        if (mouth == 0) {  // a grin
            // The larger of two distances is negative only where both are, which leaves the lower
            // half of the oval with a flat upper edge.
            Shape([&](Vec2 p) { return std::max(Oval(p - Vec2{0.0f, y}, {24.0f, 20.0f}), p.y - y); },
                  Color::Rgb(0xFF3B6B));
        } else if (mouth == 1) {  // teeth that chatter
            for (int i = -3; i < 3; ++i) {
                const float x = static_cast<float>(i) * 9.0f;
                Stroke({x, y + (i % 2 == 0 ? 4.0f : -4.0f)}, {x + 9.0f, y + (i % 2 == 0 ? -4.0f : 4.0f)},
                       3.0f);
            }
        } else if (mouth == 2) {  // a beak
            Shape([&](Vec2 p) { return Oval(p - Vec2{0.0f, y + 6.0f}, {20.0f, 12.0f}); },
                  Color::Rgb(0xFFB300));
            Stroke({-18.0f, y + 6.0f}, {18.0f, y + 6.0f}, 2.5f);
        } else {  // a scream
            Shape([&](Vec2 p) { return Oval(p - Vec2{0.0f, y - 4.0f}, {12.0f, 17.0f}); },
                  Color::Rgb(0x5B1FB8));
        }
        if (brows == 1) {  // a drop of sweat
            Shape([&](Vec2 p) { return Oval(p - Vec2{width * 0.78f, 40.0f}, {9.0f, 13.0f}); },
                  Color::Rgb(0x8FE3FF));
        }
        const std::vector<std::uint8_t> file = engine::EncodePng(m_picture);
        return std::string(engine::AsText(file));
    }

private:
    void Blend(int x, int y, Color color, float cover) {
        if (cover <= 0.0f) return;
        std::uint8_t* pixel = m_picture.at(x, y);
        const float alpha = color.a * std::clamp(cover, 0.0f, 1.0f);
        const float channels[] = {color.r, color.g, color.b};
        for (int i = 0; i < 3; ++i) {
            const float old = static_cast<float>(pixel[i]);
            pixel[i] = static_cast<std::uint8_t>(old + (channels[i] * 255.0f - old) * alpha + 0.5f);
        }
        pixel[3] = 255;
    }
    template <class Visit>
    void Each(Visit visit) {
        for (int y = 0; y < SIZE; ++y) {
            for (int x = 0; x < SIZE; ++x) {
                visit(x, y, Vec2{static_cast<float>(x) - 127.5f, 127.5f - static_cast<float>(y)});
            }
        }
    }
    template <class Colour>
    void Fill(Colour colour) {
        Each([&](int x, int y, Vec2 p) { Blend(x, y, colour(p), 1.0f); });
    }
    template <class Distance>
    void Spot(Distance distance, Color color) {
        // The edge is one pixel soft: cover is 1 from half a pixel inside, 0.5 on the edge and 0
        // from half a pixel outside.
        Each([&](int x, int y, Vec2 p) { Blend(x, y, color, 0.5f - distance(p)); });
    }
    template <class Distance>
    void Shape(Distance distance, Color top, Color bottom) {
        // The ink reaches 3.5 pixels past the edge, and the colour on top stops 3.5 short of it,
        // which leaves a rim of 7.
        Spot([&](Vec2 p) { return distance(p) - OUTLINE * 0.5f; }, INK);
        Each([&](int x, int y, Vec2 p) {
            // Goes by the height in the picture, not in the shape: `top` from y = 90 up, an even
            // mix at 0, `bottom` from -90 down.
            const float shade = std::clamp(0.5f - p.y / 180.0f, 0.0f, 1.0f);
            Blend(x, y, engine::Lerp(top, bottom, shade), 0.5f - distance(p) - OUTLINE * 0.5f);
        });
    }
    template <class Distance>
    void Shape(Distance distance, Color color) {
        Shape(distance, color, color);
    }
    void Stroke(Vec2 a, Vec2 b, float halfWidth) {
        Spot([=](Vec2 p) { return Line(p, a, b, halfWidth); }, INK);
    }

    engine::Random m_dice;
    engine::Image m_picture;
};

}  // namespace

std::string PaintFace(std::uint32_t kind) { return Painter(kind).Paint(); }

}  // namespace services
