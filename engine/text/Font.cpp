/*
 * Shapes text with HarfBuzz and draws its glyphs with FreeType into a one-channel page that texts
 * share. Fonts::Open() loads a face, gives it a shaper and opens the font that helps it out.
 * Font::Shape() turns characters into glyph numbers and advances, and Fonts::Find() draws such a
 * glyph on first need and answers later calls from a cache. A glyph number means something only in
 * its own font, so Find() has to be given the font that the shaped glyph names. A full page
 * empties the cache, and the caller begins again.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ft.h>
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "engine/kernel/Log.h"

namespace engine {
namespace {

constexpr int PAGE = 2048;
constexpr int EDGE = 4;          // clear pixels around a glyph, so that its smaller copies stay apart
constexpr float DENSITY = 2.0f;  // pixels a unit, as pictures have it
constexpr int LARGEST = 320;     // pixels; larger letters are stretched
constexpr const char* FIRST_CHOICE[] = {"Mplus1-Medium", "Mplus1-Bold", "Mplus1-Regular"};

// Who helps out with signs such as ※, ～ and ★, and with whatever else players put into their names. Fonts
// that aren't listed are helped by the first choice.
constexpr const char* SUBSTITUTE_FOLDERS[] = {"/usr/share/fonts/truetype/migmix",
                                              "/usr/share/fonts/truetype/dejavu",
                                              "/usr/share/fonts/truetype/ancient-scripts"};
// Helpers form a chain: Mplus1-Medium, migmix-1p-regular, DejaVuSans, Symbola_hint. It has to end
// in an empty name: in a circle, Shape() would call itself without end for a character that no
// font in it has.
constexpr std::pair<std::string_view, std::string_view> SUBSTITUTES[] = {
    {"Mplus1-Black", "migmix-1p-bold"},     {"Mplus1-Bold", "migmix-1p-bold"},
    {"Mplus1-Medium", "migmix-1p-regular"}, {"migmix-1p-bold", "DejaVuSans-Bold"},
    {"migmix-1p-regular", "DejaVuSans"},    {"DejaVuSans-Bold", "Symbola_hint"},
    {"DejaVuSans", "Symbola_hint"},         {"Symbola_hint", ""},
};

// Close sizes share their glyphs.
int PixelSize(float size) {
    float pixels = size * DENSITY;
    // Rounds up, so that below the limit a glyph is shrunk rather than stretched. Size 33 makes 66
    // pixels, and with steps of 8 that becomes 72; from 160 units on it stays at 320.
    int step = pixels <= 64.0f ? 4 : pixels <= 128.0f ? 8 : 16;
    int rounded = static_cast<int>(std::ceil(pixels / static_cast<float>(step))) * step;
    return std::clamp(rounded, 8, LARGEST);
}

}  // namespace

struct Font::Face {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    ~Face() {
        if (shaper) hb_font_destroy(shaper);
        if (face) FT_Done_Face(face);
    }
};

Font::~Font() = default;

std::vector<ShapedGlyph> Font::Shape(std::u32string_view text) const {
    std::vector<ShapedGlyph> glyphs;
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()),
                        0, static_cast<int>(text.size()));
    hb_buffer_set_direction(buffer,
                            HB_DIRECTION_LTR);  // lines are laid out by the layout, always in one direction
    // Fills in script and language from the text; the direction set above stays.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(m_face->shaper, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    // The shaper's scale is units_per_EM, so with 1000 units an advance of 500 becomes 0.5, and
    // one result serves any size.
    float unit = 1.0f / static_cast<float>(m_face->face->units_per_EM);
    for (unsigned i = 0; i < count; ++i) {
        // With UTF-32 input this is an index into the text, by which LayOut() later finds the
        // glyph's colour.
        uint32_t cluster = infos[i].cluster;
        // Glyph 0 means that the font lacks the character. Control characters aren't passed on: a
        // line break stays here as glyph 0 with its code, which the layout needs.
        if (infos[i].codepoint == 0 && m_substitute && cluster < text.size() && text[cluster] >= U' ') {
            const std::u32string_view wanted = text.substr(cluster, 1);
            // A full-width yen sign is drawn with this font's own narrow one rather than a
            // stranger's. The font is asked first, so the inner Shape() finds the sign and goes no
            // further.
            const bool isYen =
                wanted == U"￥" && FT_Get_Char_Index(m_face->face, U'¥') != 0;  // has it narrow
            for (ShapedGlyph& glyph : isYen ? Shape(U"¥") : m_substitute->Shape(wanted)) {
                // The inner call saw a text of one character and counted from 0.
                glyph.cluster = cluster;
                glyphs.push_back(glyph);
            }
            continue;
        }
        glyphs.push_back(
            {this,
             infos[i].codepoint,
             cluster < text.size() ? text[cluster] : U' ',
             cluster,
             static_cast<float>(places[i].x_advance) * unit,
             {static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit}});
    }
    hb_buffer_destroy(buffer);
    return glyphs;
}

struct Fonts::Library {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    Library() {
        // Without a stroker Find() still works, but draws letters without their edge.
        if (FT_Init_FreeType(&library) == 0) FT_Stroker_New(library, &stroker);
    }
    ~Library() {
        if (stroker) FT_Stroker_Done(stroker);
        if (library) FT_Done_FreeType(library);
    }
};

// What tells one drawn glyph from another. Sizes 29 and 30 both round to 60 pixels and share an
// entry when there is no outline; an outline is measured against the exact size and may part them.
struct Fonts::Key {
    const Font* font;
    uint32_t glyph;
    int pixels;
    int outline;  // 64ths of a pixel
    bool bold;
    auto operator<=>(const Key&) const = default;
};

struct Fonts::Cache {
    struct Entry {
        Rect pixels;  // from the pen, at the size that was drawn
        Rect uv;
    };
    std::map<Key, Entry> glyphs;
    // Find() returns a pointer to this, so a result holds only until the next call.
    FontGlyph last;
};

Fonts::Fonts() : m_library(std::make_unique<Library>()), m_cache(std::make_unique<Cache>()) {}

Fonts::~Fonts() {
    m_fonts.clear();  // before the library
}

void Fonts::OnInit() {
    m_folder = Phone::Current().Setting("fonts", "/usr/share/fonts/opentype/mplus");
    NewPage();
}

// The cache goes with the page, because its uv places point into the old texture.
void Fonts::NewPage() {
    m_page = Texture::CreateAlpha(PAGE, PAGE);
    m_page->SetMipmaps(2);  // small signs on small phones stay whole
    m_cache->glyphs.clear();
    m_x = m_y = m_row = 0;
}

// Gives a loaded font again, or looks for its file; null when there is none, and the next request
// searches the folders anew.
std::shared_ptr<const Font> Fonts::Open(std::string_view name) {
    for (const std::shared_ptr<Font>& font : m_fonts)
        if (font->m_name == name) return font;
    auto face = std::make_unique<Font::Face>();
    auto load = [&](const std::string& folder, const char* kind) {
        const std::string path = folder + "/" + std::string(name) + kind;
        return FT_New_Face(m_library->library, path.c_str(), 0, &face->face) == 0;
    };
    bool found = load(m_folder, ".otf") || load(m_folder, ".ttf");
    // The first file that loads wins; the test of `found` keeps a later one from overwriting the
    // face.
    for (const char* folder : SUBSTITUTE_FOLDERS) found = found || load(folder, ".ttf");
    if (!found) return nullptr;
    // Shaping counts in the font's own units, whatever size is drawn meanwhile.
    hb_face_t* shape = hb_ft_face_create_referenced(face->face);
    face->shaper = hb_font_create(shape);
    // The shaper holds its own reference to this, so ours can go.
    hb_face_destroy(shape);
    hb_font_set_scale(face->shaper, face->face->units_per_EM, face->face->units_per_EM);
    // Metrics come from the font's tables and not from the FT_Face, whose pixel size Find() keeps
    // changing.
    hb_ot_font_set_funcs(face->shaper);
    std::shared_ptr<Font> font(new Font);
    font->m_name = name;
    font->m_face = std::move(face);
    m_fonts.push_back(font);
    std::string_view substitute = FIRST_CHOICE[0];
    for (auto [lacking, helper] : SUBSTITUTES)
        if (lacking == name) substitute = helper;
    if (!substitute.empty()) font->m_substitute = Open(substitute);
    return font;
}

std::shared_ptr<const Font> Fonts::Get(std::string_view name) {
    if (std::shared_ptr<const Font> font = Open(name)) return font;
    LogWarning("there is no font \"" + std::string(name) + "\" in " + m_folder);
    for (const char* other : FIRST_CHOICE)
        if (std::shared_ptr<const Font> font = Open(other)) return font;
    return nullptr;
}

// Null comes only from a change of page. A glyph without a picture, such as a space, or one that
// can't be loaded still gets an entry, so it isn't tried again while the page lasts.
const FontGlyph* Fonts::Find(const Font& font, uint32_t glyph, float size, float outline, bool bold) {
    int pixels = PixelSize(size);
    float scale = size / static_cast<float>(pixels);  // units a pixel
    // At size 30 the glyph is drawn with 60 pixels and scale is 0.5, so an outline of 2 units is 4
    // pixels, or 256.
    Key key{&font, glyph, pixels, static_cast<int>(std::lround(outline / scale * 64.0f)), bold};
    auto found = m_cache->glyphs.find(key);
    if (found == m_cache->glyphs.end()) {
        FT_Face face = font.m_face->face;
        FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixels));
        Cache::Entry entry;
        FT_Glyph picture = nullptr;
        if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0) {
            // A 24th of the size in 64ths of a pixel: 60 pixels give 160, which is 2.5 pixels.
            // This has to come before FT_Get_Glyph(), which copies the outline out of the slot.
            if (bold) FT_Outline_Embolden(&face->glyph->outline, pixels * 64 / 24);
            FT_Get_Glyph(face->glyph, &picture);
        }
        if (picture && key.outline > 0 && m_library->stroker) {
            FT_Stroker_Set(m_library->stroker, key.outline, FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            // Keeps the outer border alone, which filled is the letter made wider. The last
            // argument frees the former picture.
            FT_Glyph_StrokeBorder(&picture, m_library->stroker, 0, 1);
        }
        if (picture && FT_Glyph_To_Bitmap(&picture, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0) {
            auto* drawn = reinterpret_cast<FT_BitmapGlyph>(picture);
            int width = static_cast<int>(drawn->bitmap.width), height = static_cast<int>(drawn->bitmap.rows);
            // It wouldn't fit an empty page either. Taken as empty, it spares the caller from
            // starting over for ever.
            if (width + 2 * EDGE > PAGE || height + 2 * EDGE > PAGE) width = height = 0;
            // The row is full: the next one begins above its tallest cell.
            if (m_x + width + 2 * EDGE > PAGE) m_x = 0, m_y += m_row, m_row = 0;
            if (m_y + height + 2 * EDGE > PAGE) {
                FT_Done_Glyph(picture);
                // Nothing is cached for this glyph; it is drawn when the caller asks again.
                NewPage();
                return nullptr;
            }
            if (width > 0 && height > 0) {
                int x = m_x + EDGE, y = m_y + EDGE;
                uint8_t* page = m_page->EditPixels(m_x, m_y, width + 2 * EDGE, height + 2 * EDGE);
                for (int row = 0; row < height; ++row) {  // the page counts from below
                    // With y = 4 and a height of 10, the bitmap's top row goes to page row 13 and
                    // its last to row 4.
                    const uint8_t* from = drawn->bitmap.buffer + row * drawn->bitmap.pitch;
                    std::copy(from, from + width,
                              page + static_cast<std::ptrdiff_t>(y + height - 1 - row) * PAGE + x);
                }
                // `top` is the height of the upper edge above the baseline: 40 with a height of 50
                // puts the lower edge at -10.
                entry.pixels = {static_cast<float>(drawn->left), static_cast<float>(drawn->top - height),
                                static_cast<float>(width), static_cast<float>(height)};
                entry.uv = {static_cast<float>(x) / PAGE, static_cast<float>(y) / PAGE,
                            static_cast<float>(width) / PAGE, static_cast<float>(height) / PAGE};
                m_x += width + 2 * EDGE;
                m_row = std::max(m_row, height + 2 * EDGE);
            }
        }
        if (picture) FT_Done_Glyph(picture);
        found = m_cache->glyphs.emplace(key, entry).first;
    }
    const Cache::Entry& entry = found->second;
    m_cache->last = {{entry.pixels.x * scale, entry.pixels.y * scale, entry.pixels.width * scale,
                      entry.pixels.height * scale},
                     entry.uv};
    return &m_cache->last;
}

}  // namespace engine
