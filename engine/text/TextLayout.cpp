/*
 * Turns a text into glyphs with places. LayOut() takes out the colour codes, shapes the rest or
 * looks it up in a bitmap font, lets Breaker divide the glyphs into lines, shrinks them where the
 * style asks for it, drops surplus lines and gives each remaining glyph its pen. Breaker refers to
 * the layout's own glyphs, so that list has to stay as it is until the placed ones replace it. A
 * line's length includes the spacing behind its last character, which has to be taken off before
 * it is compared with a width.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/text/MarkUp.h"

namespace engine {
namespace {

struct Run {
    std::u32string text;
    std::vector<std::optional<Color>> colors;  // one a character
};

Run ReadMarkUp(std::string_view source, bool markUp) {
    std::u32string all = ToUtf32(source);
    Run run;
    // Runs may be nested: [-] goes back to the colour around it, and one too many is dropped. In
    // [FF0000]a[00FF00]b[-]c the c is red again.
    std::vector<Color> open;
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i] == U'\r') {  // CR, LF and both are one line break
            if (i + 1 < all.size() && all[i + 1] == U'\n') continue;
            all[i] = U'\n';
        }
        std::optional<Color> color;
        if (std::size_t length = markUp ? MarkLength(std::u32string_view(all).substr(i), &color) : 0) {
            if (color) {
                open.push_back(*color);
            } else if (!open.empty()) {
                open.pop_back();
            }
            // The loop's own step adds the last one.
            i += length - 1;
            continue;
        }
        run.text += all[i];
        run.colors.push_back(open.empty() ? std::nullopt : std::optional(open.back()));
    }
    return run;
}

// Japanese may break anywhere but inside a katakana word, other scripts between words.
bool IsWordPart(char32_t c) { return c > U' ' && c < 0x2E80 && c != U'-'; }
bool IsKatakana(char32_t c) { return (c >= U'ァ' && c <= U'ヺ') || c == U'ー'; }
bool IsHiragana(char32_t c) { return c >= U'ぁ' && c <= U'ゟ'; }

// Never first in a line, and never last.
bool StaysBehind(char32_t c) {
    constexpr std::u32string_view LIST =
        U"、。，．・：；？！」』】〕）｝〉》”’ー…‥々ゝゞヽヾ〜～ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,"
        U".:;?!)]}";
    return LIST.find(c) != std::u32string_view::npos;
}
bool StaysBefore(char32_t c) {
    return std::u32string_view(U"「『【〔（｛〈《“‘([{").find(c) != std::u32string_view::npos;
}

struct Breaker {
    const TextStyle& style;
    const std::vector<PlacedGlyph>& glyphs;
    float width;  // 0: endless

    struct Line {
        std::size_t first, last;  // without the one behind it
        float length;
    };
    std::vector<Line> lines;
    bool brokeWord = false;

    float Advance(const PlacedGlyph& glyph, float size, float scale) const {
        if (glyph.shape.code == U'\n') return 0.0f;
        // A bitmap font's advances are in its own pixels, so they are scaled by the wanted size
        // over its height.
        float own = glyph.picture ? glyph.picture->advance * size / std::max(style.bitmapFont->height, 1.0f)
                                  : glyph.shape.advance * size;
        // Turned text gives each character at least a full square.
        if (style.vertical) own = std::max(own, size);
        return own + style.spacingX * scale;
    }

    // Whether a line may begin with glyph i, judged by it and the one before, so i must be at
    // least 1. A hyphen isn't part of a word: "a-b" can break on either side of it.
    bool CanBreakAt(std::size_t i) const {
        char32_t before = glyphs[i - 1].shape.code, code = glyphs[i].shape.code;
        return (!IsWordPart(code) || !IsWordPart(before)) && (!IsKatakana(code) || !IsKatakana(before)) &&
               !StaysBehind(code) && !StaysBefore(before);
    }

    // A paragraph doesn't end with one character alone: the phrase before it comes along.
    void KeepCompany(float size, float scale) {
        if (lines.size() < 2) return;
        Line &line = lines[lines.size() - 2], &last = lines.back();
        // Only a single glyph that follows straight on counts. Behind a line break or a dropped
        // space the last line begins one further on, so the two places differ and nothing is
        // moved.
        if (last.last != last.first + 1 || line.last != last.first) return;
        std::size_t cut = 0;
        // Searches backwards through the second half of the line: of glyphs 0 to 9 it tries 9 down
        // to 6. The nearest allowed break is kept in reserve, but a place where hiragana ends and
        // something else begins is preferred, as a phrase often starts there.
        for (std::size_t i = line.last - 1; i > (line.first + line.last) / 2; --i) {
            if (!CanBreakAt(i)) continue;
            if (cut == 0) cut = i;
            if (IsHiragana(glyphs[i - 1].shape.code) && !IsHiragana(glyphs[i].shape.code)) {
                cut = i;
                break;
            }
        }
        if (cut == 0) return;
        for (std::size_t i = cut; i < line.last; ++i) {
            float advance = Advance(glyphs[i], size, scale);
            line.length -= advance;
            last.length += advance;
        }
        line.last = last.first = cut;
    }

    // Starts afresh, so it can be called for one scale after another. wordStart is the last place
    // where a new line could begin, and beforeWord the line's length up to there.
    void Break(float scale) {
        lines.clear();
        brokeWord = false;
        float size = style.size * scale;
        std::size_t first = 0, wordStart = 0;
        float length = 0.0f, beforeWord = 0.0f;
        for (std::size_t i = 0; i < glyphs.size(); ++i) {
            char32_t code = glyphs[i].shape.code;
            if (code == U'\n') {
                lines.push_back({first, i, length});
                KeepCompany(size, scale);
                first = wordStart = i + 1;
                length = beforeWord = 0.0f;
                continue;
            }
            if (i == first || CanBreakAt(i)) wordStart = i, beforeWord = length;
            // The first glyph of a line is taken in even if it is too wide, so that every line
            // that overflows has at least one.
            float advance = Advance(glyphs[i], size, scale);
            // The space behind the last character doesn't count.
            if (width > 0.0f && i > first && length + advance - style.spacingX * scale > width + 0.01f) {
                if (code == U' ') {  // ends the line without standing in the next
                    lines.push_back({first, i, length});
                    first = wordStart = i + 1;
                    length = beforeWord = 0.0f;
                    continue;
                }
                if (wordStart > first) {
                    // The whole word moves down. With a width of 100 and 20 a glyph, "to there"
                    // overflows at the first e: the line ends with length 60, and the 40 of "th"
                    // begin the next.
                    lines.push_back({first, wordStart, beforeWord});
                    length -= beforeWord;
                    first = wordStart;
                } else {
                    // No break was possible since the line began, so it is cut right here. fits()
                    // refuses a cut inside a word, which makes shrinking go on to a smaller size.
                    brokeWord = brokeWord || IsWordPart(code);
                    lines.push_back({first, i, length});
                    length = 0.0f;
                    first = i;
                }
                wordStart = first;
                beforeWord = 0.0f;
            }
            length += advance;
        }
        // Added even when empty: a text that ends with a line break has one more line.
        lines.push_back({first, glyphs.size(), length});
        KeepCompany(size, scale);
    }
};

}  // namespace

std::string WithoutMarkUp(std::string_view text) { return ToUtf8(ReadMarkUp(text, true).text); }

TextLayout LayOut(std::string_view text, const TextStyle& style, float width, float height) {
    TextLayout layout;
    if (text.empty() || (!style.font && !style.bitmapFont) || style.size <= 0.0f) return layout;
    Run run = ReadMarkUp(text, style.markUp);
    if (style.bitmapFont) {
        for (uint32_t i = 0; i < run.text.size(); ++i) {
            auto found = style.bitmapFont->glyphs.find(run.text[i]);
            // What the picture font lacks is left out. The cluster still counts in the whole text,
            // so later characters keep their colours.
            if (found == style.bitmapFont->glyphs.end() && run.text[i] != U'\n') continue;
            PlacedGlyph glyph;
            glyph.shape.code = run.text[i];
            glyph.shape.cluster = i;
            glyph.picture = run.text[i] == U'\n' ? nullptr : &found->second;
            layout.glyphs.push_back(glyph);
        }
    } else {
        for (const ShapedGlyph& shape : style.font->Shape(run.text))
            layout.glyphs.push_back({.shape = shape});
    }
    for (PlacedGlyph& glyph : layout.glyphs)
        if (glyph.shape.cluster < run.colors.size()) glyph.color = run.colors[glyph.shape.cluster];

    Breaker breaker{
        style, layout.glyphs, style.overflow == Overflow::RESIZE_FREELY ? 0.0f : width, {}, false};
    float lineHeight = style.size + style.spacingY;
    // Judges the lines of the latest Break(), so layout.scale has to be the scale which that call
    // was given.
    auto fits = [&] {
        auto count = static_cast<float>(breaker.lines.size());
        if (breaker.brokeWord ||
            (style.maxLines > 0 && breaker.lines.size() > static_cast<std::size_t>(style.maxLines)))
            return false;
        if (width > 0.0f)
            for (const Breaker::Line& line : breaker.lines)
                if (line.length - style.spacingX * layout.scale > width + 0.01f) return false;
        return height <= 0.0f || count * lineHeight * layout.scale <= height + 0.01f;
    };
    breaker.Break(1.0f);
    if (style.overflow == Overflow::SHRINK_CONTENT && !fits()) {
        // The largest whole size at which everything stands inside.
        int low = 1, high = std::max(1, static_cast<int>(std::ceil(style.size)) - 1);
        while (low < high) {
            // Rounded up, because with low 4 and high 5 a middle of 4 that fits would leave low
            // where it is for ever.
            int middle = (low + high + 1) / 2;
            layout.scale = static_cast<float>(middle) / style.size;
            breaker.Break(layout.scale);
            if (fits()) {
                low = middle;
            } else {
                high = middle - 1;
            }
        }
        // The last size tried may have been too large, so the lines are made again for the one
        // chosen. If nothing fits, that is size 1.
        layout.scale = static_cast<float>(low) / style.size;
        breaker.Break(layout.scale);
    }
    std::size_t most = breaker.lines.size();
    if (style.maxLines > 0) most = std::min(most, static_cast<std::size_t>(style.maxLines));
    // A height of 70 has room for two lines of 32; one line stays even where none fits.
    if (style.overflow == Overflow::CLAMP_CONTENT && height > 0.0f)
        most = std::min(most, static_cast<std::size_t>(std::max(height / lineHeight + 0.01f, 1.0f)));
    breaker.lines.resize(most);

    float size = style.size * layout.scale, longest = 0.0f;
    for (const Breaker::Line& line : breaker.lines)
        longest = std::max(longest, line.length - style.spacingX * layout.scale);
    layout.size = {std::max(longest, 0.0f), static_cast<float>(most) * lineHeight * layout.scale};
    layout.lines = static_cast<int>(most);
    float ascent = style.font ? style.font->Ascent() : 0.0f;
    std::vector<PlacedGlyph> placed;
    for (std::size_t row = 0; row < most; ++row) {
        const Breaker::Line& line = breaker.lines[row];
        // With a longest line of 100, a line of 60 starts at 20 when centred and at 40 on the
        // right.
        float x = (longest - (line.length - style.spacingX * layout.scale)) * style.alignment;
        float top = -static_cast<float>(row) * lineHeight * layout.scale;
        for (std::size_t i = line.first; i < line.last; ++i) {
            PlacedGlyph glyph = layout.glyphs[i];
            // y falls from 0 at the upper edge. At size 32 without extra spacing, row 1 has its
            // top at -32 and, with an ascent of 0.88, its baseline at -60.16. A bitmap font has no
            // ascent here, so its pen stays at the top.
            glyph.pen = {x, style.vertical ? top : top - ascent * size};
            glyph.line = static_cast<int>(row);
            x += breaker.Advance(glyph, size, layout.scale);
            // Line breaks were needed up to here to divide the text, but have nothing to show.
            if (glyph.shape.code != U'\n') placed.push_back(glyph);
        }
    }
    layout.glyphs = std::move(placed);
    return layout;
}

}  // namespace engine
