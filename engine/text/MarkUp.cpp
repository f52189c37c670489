/*
 * Recognises colour codes and counts a text's characters around them. MarkLength() decides what a
 * code is; VisibleBeginning() here and the layout's ReadMarkUp() both step by its result, so they
 * agree on what is shown.
 */
#include "engine/text/MarkUp.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

std::optional<Color> ParseColor(std::u32string_view digits) {
    uint32_t value = 0;
    for (char32_t c : digits) {
        const int digit = HexDigit(c);
        if (digit < 0) return std::nullopt;
        value = value << 4 | static_cast<uint32_t>(digit);
    }
    return Color::Rgb(value);
}

}  // namespace

std::size_t MarkLength(std::u32string_view rest, std::optional<Color>* color) {
    if (rest.starts_with(U"[-]")) return 3;
    if (rest.size() < 8 || rest[0] != U'[' || rest[7] != U']') return 0;
    std::optional<Color> parsed = ParseColor(rest.substr(1, 6));
    if (color) *color = parsed;
    return parsed ? 8 : 0;
}

std::string VisibleBeginning(std::string_view text, int characters) {
    std::u32string all = ToUtf32(text);
    std::size_t end = 0;
    while (end < all.size()) {
        std::size_t mark = MarkLength(std::u32string_view(all).substr(end));
        // Beyond U+FFFF a character takes two units; with one left it isn't shown.
        if (mark == 0 && all[end] != U'\r') characters -= all[end] > 0xFFFF ? 2 : 1;
        // Stops only below zero, so codes right behind the last visible character still come
        // along.
        if (characters < 0) break;
        end += std::max<std::size_t>(mark, 1);
    }
    return ToUtf8(all.substr(0, end));
}

int VisibleLength(std::string_view text) { return Utf16Length(WithoutMarkUp(text)); }

}  // namespace engine
