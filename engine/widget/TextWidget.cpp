/*
 * Lays a text out when somebody needs the result, and turns the placed glyphs into coloured quads.
 * Changes that can affect the layout discard it through Change(); Layout() makes it again and
 * keeps it for measuring, for caret places and for drawing. FillGeometry() draws either from the
 * shared page of font glyphs or from a bitmap font's atlas, effects first and the letters over
 * them. The texture used is remembered, and the widget is listed anew when it differs from the one
 * before.
 */
#include "engine/widget/TextWidget.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Changes.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/kernel/Members.h"

namespace engine {
namespace {

// These lie along a column of vertical writing; all others stand upright in it.
bool IsUnturned(char32_t c) {
    // FillGlyphs() leaves out the quarter turn for these, so they turn with the label and run down
    // the column.
    constexpr std::u32string_view LIST = U"-=_…()[]{}ー＿－＝「」（）｛｝";
    return LIST.find(c) != std::u32string_view::npos;
}

// In parts of the font size, along the line and across it.
Vec2 VerticalShift(char32_t c) {
    // At size 40 a '、' moves 20 units back along the line and 10 across it.
    switch (c) {
        case U'-':
        case U'=': return {0.25f, 0.0f};
        case U'、':
        case U'。': return {-0.5f, 0.25f};
        case U'ー': return {0.0f, -0.1f};
        default: return {};
    }
}

}  // namespace

void TextWidget::Change() {
    // Must come before Layout() below, which would otherwise return the size of the old text.
    m_laidOut = false;
    MarkChanged();
    // A widget that takes the size of its text must have it before somebody asks.
    if (m_overflow == Overflow::RESIZE_FREELY || m_overflow == Overflow::RESIZE_HEIGHT) {
        Vec2 size = Layout().size;
        // RESIZE_HEIGHT keeps the width and follows only the height. Rounding up leaves room for
        // the whole text: 120.2 becomes 121.
        int width = m_overflow == Overflow::RESIZE_FREELY ? static_cast<int>(std::ceil(size.x)) : Width();
        int height = static_cast<int>(std::ceil(size.y));
        if (width != Width() || height != Height()) {
            m_laidOut = true;  // the size follows the text, not the other way round
            SetSize(width, height);
        }
    }
}

// Setting an equal value does nothing, so a text may be set every frame without a new layout.
#define SETTER(Name, Type, field)                       \
    void TextWidget::Name(Type value) {                 \
        if (Changes(field, std::move(value))) Change(); \
    }
SETTER(SetText, std::string, m_text)
SETTER(SetBitmapFont, std::shared_ptr<const BitmapFont>, m_bitmapFont)
SETTER(SetFontSize, int, m_fontSize)
SETTER(SetFontStyle, FontStyle, m_fontStyle)
SETTER(SetMaxLines, int, m_maxLines)
SETTER(SetOverflow, Overflow, m_overflow)
SETTER(SetEffect, Effect, m_effect)
SETTER(SetEffectColor, Color, m_effectColor)
SETTER(SetEffectDistance, Vec2, m_effectDistance)
SETTER(SetMarkUp, bool, m_markUp)
SETTER(SetVertical, bool, m_vertical)
#undef SETTER

void TextWidget::SetFont(std::string_view name) {
    // Style() prefers a bitmap font, so the new font would have no effect while one is set.
    m_bitmapFont = nullptr;
    m_fontName = name;
    Change();
}

void TextWidget::SetSpacing(int x, int y) {
    if (x == m_spacingX && y == m_spacingY) return;
    m_spacingX = x, m_spacingY = y;
    Change();
}

void TextWidget::SetGradient(bool apply, Color top, Color bottom) {
    // Colours don't move glyphs, so the layout is kept and only the geometry is marked.
    m_gradient = apply, m_gradientTop = top, m_gradientBottom = bottom;
    MarkChanged();
}

TextStyle TextWidget::Style() const {
    TextStyle style;
    style.bitmapFont = m_bitmapFont;
    if (!m_bitmapFont) style.font = Fonts::instance().Get(m_fontName);
    style.size = static_cast<float>(m_fontSize);
    style.spacingX = static_cast<float>(m_spacingX), style.spacingY = static_cast<float>(m_spacingY);
    style.maxLines = m_maxLines;
    style.overflow = m_overflow;
    // The same share of the pivot that TopLeft() uses for the whole block, so the lines align to
    // the side on which the block lies.
    style.alignment = PivotPoint(GetPivot()).x;
    style.markUp = m_markUp;
    style.vertical = m_vertical && !m_bitmapFont;
    return style;
}

const TextLayout& TextWidget::Layout() const {
    // Callers get a reference to the kept layout; after a change, the next call overwrites what it
    // refers to.
    if (!m_laidOut) {
        m_layout = LayOut(m_text, Style(), static_cast<float>(Width()), static_cast<float>(Height()));
        m_laidOut = true;
    }
    return m_layout;
}

Vec2 TextWidget::PrintedSize() const { return Layout().size; }

Vec2 TextWidget::TopLeft(const TextLayout& layout) const {
    // Spare room is shared out by the pivot, with y upwards. In a rect from -50 to 50, a text 40
    // high with a pivot of 0.5 has its top at 50 - 60 * 0.5 = 20.
    Rect rect = LocalRect();
    Vec2 pivot = PivotPoint(GetPivot());
    return {rect.x + (rect.width - layout.size.x) * pivot.x,
            rect.y + rect.height - (rect.height - layout.size.y) * (1.0f - pivot.y)};
}

Vec2 TextWidget::PlaceOf(int unit) const {
    const TextLayout& layout = Layout();
    Vec2 corner = TopLeft(layout);
    float size = static_cast<float>(m_fontSize) * layout.scale;
    int at = 0;
    std::u32string all = ToUtf32(m_text);
    // Steps over whole characters, so a unit inside a pair moves on to the pair's end: for "a", a
    // pair and "b", unit 2 becomes 3. The first glyph whose cluster is there or later gives the
    // place.
    for (std::size_t i = 0; i < all.size() && at < unit; ++i) at += all[i] > 0xFFFF ? 2 : 1;
    for (const PlacedGlyph& glyph : layout.glyphs)
        if (static_cast<int>(glyph.shape.cluster) >= at) return corner + Vec2{glyph.pen.x, glyph.pen.y};
    if (layout.glyphs.empty()) {
        Rect rect = LocalRect();
        // An empty text has no glyph to ask: the pivot gives x, and y lies 0.38 of the size below
        // the middle, 19 units at size 50.
        return {rect.x + rect.width * PivotPoint(GetPivot()).x, rect.y + rect.height * 0.5f - size * 0.38f};
    }
    // Past the last glyph, the place is its pen plus its advance.
    const PlacedGlyph& last = layout.glyphs.back();
    return corner + Vec2{last.pen.x + last.shape.advance * size, last.pen.y};
}

void TextWidget::FillGeometry(Geometry& geometry) {
    const TextLayout& layout = Layout();
    std::shared_ptr<const Texture> before = m_texture;
    if (m_bitmapFont) {
        FillPictures(geometry, layout);
    } else if (!layout.glyphs.empty()) {
        // When the page of glyphs is full, a new one is begun, and then all of this text must lie there.
        for (int attempt = 0; attempt < 3 && !FillGlyphs(geometry, layout); ++attempt) geometry.Clear();
        // Asked for after the filling, since that may have begun a new page.
        m_texture = Fonts::instance().Page();
    }
    if (m_texture != before) MarkListed();
}

bool TextWidget::FillGlyphs(Geometry& geometry, const TextLayout& layout) {
    Fonts& fonts = Fonts::instance();
    std::shared_ptr<const Font> font = fonts.Get(m_fontName);
    // Counts as done, because another attempt wouldn't bring a font.
    if (!font) return true;
    Vec2 corner = TopLeft(layout);
    float size = static_cast<float>(m_fontSize) * layout.scale;
    bool bold = m_fontStyle == FontStyle::BOLD || m_fontStyle == FontStyle::BOLD_AND_ITALIC;
    bool italic = m_fontStyle == FontStyle::ITALIC || m_fontStyle == FontStyle::BOLD_AND_ITALIC;
    // Prints the whole text once, shifted and with the given outline. With an effect colour all
    // glyphs take it; without one they have their own colours.
    auto print = [&](Vec2 shift, float outline, const Color* effect) {
        for (const PlacedGlyph& placed : layout.glyphs) {
            const FontGlyph* glyph = fonts.Find(*placed.shape.font, placed.shape.glyph, size, outline, bold);
            // Makes FillGeometry() clear the quads and begin again, so that none from a broken
            // attempt remain.
            if (!glyph) return false;
            if (glyph->box.width <= 0.0f) continue;
            Vec2 pen = corner + placed.pen + placed.shape.offset * size + shift;
            Rect box = glyph->box;
            auto colorAt = [&](float y) {
                if (effect) return Rgba(*effect);
                // A colour from the mark-up goes before the widget's. The gradient multiplies it
                // and runs over each glyph's own box, from the bottom colour at its lower edge to
                // the top colour at its upper one.
                Color color = placed.color.value_or(GetColor());
                if (m_gradient)
                    color = color * Lerp(m_gradientBottom, m_gradientTop,
                                         std::clamp((y - box.y) / box.height, 0.0f, 1.0f));
                // Letters are written with full alpha; an effect colour keeps its own.
                color.a = 1.0f;
                return Rgba(color);
            };
            Rect uv = glyph->uv;
            if (m_vertical) {
                Vec2 moved = VerticalShift(placed.shape.code) * size;
                float advance = placed.shape.advance * size;
                if (!IsUnturned(placed.shape.code)) {
                    // Brings narrow and wide letters to the same middle of the column: at size 40
                    // an advance of 40 gives -20, and an advance of 20 gives -10 - 10 = -20.
                    float middle = -advance * 0.5f - (advance < size ? size * 0.25f : 0.0f);
                    // A quarter turn, so that the label's own turn sets the letter upright: its foot lies
                    // further on.
                    float foot = pen.x + font->Ascent() * size - box.y + moved.x, head = foot - box.height;
                    float right = pen.y + middle + box.width * 0.5f + moved.y, left = right - box.width;
                    // Named after the letter's own corners, so the picture turns together with the
                    // quad.
                    Vec2 bottomRight{uv.x + uv.width, uv.y}, bottomLeft{uv.x, uv.y};
                    Vec2 topLeft{uv.x, uv.y + uv.height}, topRight{uv.x + uv.width, uv.y + uv.height};
                    geometry.AddQuad({{foot, right, 0}, bottomRight, colorAt(box.y)},
                                     {{foot, left, 0}, bottomLeft, colorAt(box.y)},
                                     {{head, left, 0}, topLeft, colorAt(box.y + box.height)},
                                     {{head, right, 0}, topRight, colorAt(box.y + box.height)});
                    continue;
                }
                // In a column the pen lies at the edge from which the middle is measured too, not
                // on the baseline, so the baseline is moved away from it by the ascent.
                pen += moved + Vec2{0.0f, -font->Ascent() * size};
            }
            float slant = italic ? 0.2f : 0.0f;
            float low = pen.y + box.y, high = low + box.height, left = pen.x + box.x,
                  right = left + box.width;
            // The shift grows with the height above the baseline: a box from -5 to 25 moves its
            // lower edge by -1 and its upper one by 5, so the baseline stays in place.
            float lowShift = box.y * slant, highShift = (box.y + box.height) * slant;
            geometry.AddQuad(
                {{left + lowShift, low, 0}, {uv.x, uv.y}, colorAt(box.y)},
                {{left + highShift, high, 0}, {uv.x, uv.y + uv.height}, colorAt(box.y + box.height)},
                {{right + highShift, high, 0},
                 {uv.x + uv.width, uv.y + uv.height},
                 colorAt(box.y + box.height)},
                {{right + lowShift, low, 0}, {uv.x + uv.width, uv.y}, colorAt(box.y)});
        }
        return true;
    };
    // Shrinks with the text when the layout has scaled it down.
    Vec2 d = m_effectDistance * layout.scale;
    bool done = true;
    if (m_effect == Effect::SHADOW) {
        // The y is negated, so positive distances throw the shadow to the right and down.
        done = print({d.x, -d.y}, 0.0f, &m_effectColor);
    } else if (m_effect != Effect::NONE && std::abs(d.x) == std::abs(d.y)) {
        done = print({}, std::abs(d.x), &m_effectColor);  // an even edge is drawn in one piece
    } else if (m_effect != Effect::NONE) {
        // Uneven distances are made of shifted copies, four on the diagonals and for OUTLINE_8
        // four more along the axes. After a failure no further copy is printed.
        for (Vec2 way : {Vec2{1, -1}, Vec2{-1, 1}, Vec2{1, 1}, Vec2{-1, -1}})
            done = done && print(way * d, 0.0f, &m_effectColor);
        if (m_effect == Effect::OUTLINE_8)
            for (Vec2 way : {Vec2{-1, 0}, Vec2{1, 0}, Vec2{0, 1}, Vec2{0, -1}})
                done = done && print(way * d, 0.0f, &m_effectColor);
    }
    // The letters come last, so they lie over their effect.
    return done && print({}, 0.0f, nullptr);
}

void TextWidget::FillPictures(Geometry& geometry, const TextLayout& layout) {
    Vec2 corner = TopLeft(layout);
    // A font 60 high at font size 30 is drawn at half its size. The lower bound of 1 keeps a
    // height of 0 from dividing.
    float scale = static_cast<float>(m_fontSize) * layout.scale / std::max(m_bitmapFont->height, 1.0f);
    // Stays null when no picture can be drawn. Otherwise the last drawn sprite decides, so the
    // pictures of a font have to share one texture.
    m_texture = nullptr;
    auto print = [&](Vec2 shift, const Color* effect) {
        for (const PlacedGlyph& placed : layout.glyphs) {
            if (!placed.picture || !placed.picture->sprite) continue;
            std::shared_ptr<const Sprite> sprite =
                Sprite::FromAtlas(m_bitmapFont->atlas, placed.picture->sprite->name);
            if (!sprite) continue;
            m_texture = sprite->texture;
            Color color = effect ? *effect : placed.color.value_or(GetColor());
            if (!effect) color.a = 1.0f;
            Vec2 pen = corner + placed.pen + shift;
            float top = pen.y;
            // Here the pen is at the picture's top. Of a sprite 20 high whose drawn part begins 4
            // above its foot, at scale 0.5 the quad's lower edge lies 8 below the pen.
            Rect at{pen.x + sprite->drawn.x * scale, top - (sprite->size.y - sprite->drawn.y) * scale,
                    sprite->drawn.width * scale, sprite->drawn.height * scale};
            geometry.AddQuad(at, sprite->uv, Rgba(color));
        }
    };
    Vec2 d = m_effectDistance * layout.scale;
    if (m_effect == Effect::SHADOW) print({d.x, -d.y}, &m_effectColor);
    // Even distances are copied here too, as pictures have no outlined form.
    if (m_effect == Effect::OUTLINE || m_effect == Effect::OUTLINE_8)
        for (Vec2 way : {Vec2{1, -1}, Vec2{-1, 1}, Vec2{1, 1}, Vec2{-1, -1}}) print(way * d, &m_effectColor);
    if (m_effect == Effect::OUTLINE_8)
        for (Vec2 way : {Vec2{-1, 0}, Vec2{1, 0}, Vec2{0, 1}, Vec2{0, -1}}) print(way * d, &m_effectColor);
    print({}, nullptr);
}

void TextWidget::Members(MemberTable& table) const {
    Widget::Members(table);
    table.Property("text", &TextWidget::Text, &TextWidget::SetText);
    table.Property("fontSize", &TextWidget::FontSize, &TextWidget::SetFontSize);
    // Fields are written past their setters, so each names Change() to renew the layout. Unlike
    // SetFont(), a name written here leaves a bitmap font in place, and Style() goes on using that
    // one.
    table.Field("fontName", &TextWidget::m_fontName, &TextWidget::Change);
    table.Field("bitmapFont", &TextWidget::m_bitmapFont, &TextWidget::Change);
    table.Field("fontStyle", &TextWidget::m_fontStyle, &TextWidget::Change);
    table.Field("spacingX", &TextWidget::m_spacingX, &TextWidget::Change);
    table.Field("spacingY", &TextWidget::m_spacingY, &TextWidget::Change);
    table.Field("maxLines", &TextWidget::m_maxLines, &TextWidget::Change);
    table.Field("overflow", &TextWidget::m_overflow, &TextWidget::Change);
    table.Field("effect", &TextWidget::m_effect, &TextWidget::Change);
    table.Field("effectColor", &TextWidget::m_effectColor, &TextWidget::Change);
    table.Field("effectDistance", &TextWidget::m_effectDistance, &TextWidget::Change);
    table.Field("applyGradient", &TextWidget::m_gradient, &TextWidget::Change);
    table.Field("gradientTop", &TextWidget::m_gradientTop, &TextWidget::Change);
    table.Field("gradientBottom", &TextWidget::m_gradientBottom, &TextWidget::Change);
    table.Field("markUp", &TextWidget::m_markUp, &TextWidget::Change);
    table.Field("vertical", &TextWidget::m_vertical, &TextWidget::Change);
}

}  // namespace engine
