// Typefaces whose glyphs are drawn when a text first needs them, into a texture that all texts share.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Phone.h"

namespace engine {

class Font;

// A shaped character. Lengths are in parts of the font size.
struct ShapedGlyph {
    const Font* font = nullptr;  // whose glyph it is: another one's where a font lacks the character
    uint32_t glyph = 0;
    char32_t code = 0;     // the first character that it shows
    uint32_t cluster = 0;  // that character's place in the text
    float advance = 0.0f;
    Vec2 offset;
};

struct FontGlyph {
    Rect box;  // from the pen on the baseline, in units of the size asked for
    Rect uv;
};

class Font {
public:
    ~Font();
    const std::string& Name() const { return m_name; }
    std::vector<ShapedGlyph> Shape(std::u32string_view text) const;
    float Ascent() const { return m_ascent; }  // of the square that a full-width character fills

private:
    friend class Fonts;
    Font() = default;
    struct Face;
    std::string m_name;
    float m_ascent = 0.88f;
    std::unique_ptr<Face> m_face;
    std::shared_ptr<const Font> m_substitute;  // for what this one lacks
};

class Fonts : public Singleton<Fonts> {
public:
    Fonts();
    ~Fonts();
    void OnInit();

    // By file name without extension: "Mplus1-Black". One that is missing is a warning and gives the first
    // that can be had; null when there is none at all.
    std::shared_ptr<const Font> Get(std::string_view name);

    // Glyphs that are drawn together lie in one texture. When it is full, Find() gives null, the next page is
    // begun, and the caller starts over; texts made before keep theirs.
    const std::shared_ptr<Texture>& Page() const { return m_page; }
    // `outline` is the width of an edge around the letter, which is drawn in its place.
    const FontGlyph* Find(const Font& font, uint32_t glyph, float size, float outline = 0.0f,
                          bool bold = false);

private:
    struct Library;
    struct Key;
    struct Cache;
    void NewPage();
    std::shared_ptr<const Font> Open(std::string_view name);
    std::unique_ptr<Library> m_library;
    std::unique_ptr<Cache> m_cache;
    std::vector<std::shared_ptr<Font>> m_fonts;
    std::shared_ptr<Texture> m_page;
    int m_x = 0, m_y = 0, m_row = 0;  // where the next glyph goes
    std::string m_folder;
};

}  // namespace engine
