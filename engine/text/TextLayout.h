// Breaks a text into lines and says where its characters go. Colours in the text: [E61A1A] opens a run, [-]
// closes it; anything else in brackets is text.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/asset/Atlas.h"
#include "engine/base/Vector.h"
#include "engine/text/Font.h"

namespace engine {

enum class Overflow { SHRINK_CONTENT, CLAMP_CONTENT, RESIZE_FREELY, RESIZE_HEIGHT };

struct TextStyle {
    std::shared_ptr<const Font> font;
    std::shared_ptr<const BitmapFont> bitmapFont;  // in the place of the other one
    float size = 32.0f;
    float spacingX = 0.0f;
    float spacingY = 0.0f;
    int maxLines = 0;  // 0: any number
    Overflow overflow = Overflow::SHRINK_CONTENT;
    float alignment = 0.5f;  // 0 left, 1 right
    bool markUp = true;
    bool vertical = false;  // for labels that stand turned by a quarter
};

struct PlacedGlyph {
    ShapedGlyph shape;
    const BitmapFont::Glyph* picture = nullptr;
    Vec2 pen;  // on the baseline, from the upper left corner of the text, y up
    int line = 0;
    std::optional<Color> color;  // its run's
};

struct TextLayout {
    std::vector<PlacedGlyph> glyphs;
    Vec2 size;           // as printed
    float scale = 1.0f;  // what shrinking left of the font size
    int lines = 0;
};

TextLayout LayOut(std::string_view text, const TextStyle& style, float width, float height);

// The text without its colour codes.
std::string WithoutMarkUp(std::string_view text);

}  // namespace engine
