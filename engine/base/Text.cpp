/*
 * Handles UTF-8 text and turns numbers into text and back. The functions that count or convert
 * characters walk the text with DecodeUtf8, which moves the position itself. For formatting,
 * FormatWith finds the places in braces and passes each pattern to FormatValue::ToText. That turns
 * the number into a Decimal and short patterns such as N2 into a longer pattern of digit places,
 * which ByPlaces fills in. Rounding thus happens on decimal digits, not on binary reals.
 */
#include "engine/base/Text.h"

#include <charconv>
#include <cmath>

namespace engine {

// For a bad sequence the position ends up just behind its first byte, so a loop over the text
// always gets ahead, and the bytes after it are tried afresh. At the end of the text the position
// stays.
char32_t DecodeUtf8(std::string_view text, size_t& position) {
    constexpr char32_t BAD = 0xFFFD;
    if (position >= text.size()) return BAD;
    auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    unsigned char first = byte(position++);
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // Bytes below 0xC2 are continuation bytes or could only start a form that is too long; those
    // above 0xF4 would go beyond U+10FFFF.
    if (first < 0xC2 || first > 0xF4) return BAD;
    if (text.size() - position < static_cast<size_t>(more)) return BAD;
    // Keeps the payload of the first byte: 5 bits with one byte to follow, 4 with two, 3 with
    // three.
    char32_t value = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        unsigned char next = byte(position + static_cast<size_t>(i));
        if ((next & 0xC0) != 0x80) return BAD;
        value = value << 6 | (next & 0x3F);
    }
    // E0 80 AF would decode to 2F, a slash that needs one byte. Too long forms of two bytes were
    // already refused by their first byte.
    bool tooLong = (more == 2 && value < 0x800) || (more == 3 && value < 0x10000);
    if (tooLong || value > 0x10FFFF || (value >= 0xD800 && value < 0xE000)) return BAD;
    position += static_cast<size_t>(more);
    return value;
}

void AppendUtf8(std::string& text, char32_t c) {
    // Surrogates and values out of range are replaced, so whatever is appended is valid UTF-8.
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = 0xFFFD;
    auto add = [&](char32_t byte) { text.push_back(static_cast<char>(byte)); };
    if (c < 0x80) {
        add(c);
    } else if (c < 0x800) {
        // U+00E9 becomes C3 A9: the upper bits go into the first byte, the lower six into the
        // second.
        add(0xC0 | c >> 6), add(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        add(0xE0 | c >> 12), add(0x80 | (c >> 6 & 0x3F)), add(0x80 | (c & 0x3F));
    } else {
        add(0xF0 | c >> 18), add(0x80 | (c >> 12 & 0x3F)), add(0x80 | (c >> 6 & 0x3F)),
            add(0x80 | (c & 0x3F));
    }
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string result;
    for (size_t at = 0; at < text.size();) result.push_back(DecodeUtf8(text, at));
    return result;
}

std::string ToUtf8(std::u32string_view text) {
    std::string result;
    for (char32_t c : text) AppendUtf8(result, c);
    return result;
}

std::string ValidUtf8(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    // A bad byte becomes U+FFFD, which takes three bytes, so the result can outgrow the reserved
    // size.
    for (size_t at = 0; at < text.size();) AppendUtf8(result, DecodeUtf8(text, at));
    return result;
}

int Utf16Length(std::string_view text) {
    int units = 0;
    // Characters above U+FFFF take a surrogate pair in UTF-16.
    for (size_t at = 0; at < text.size();) units += DecodeUtf8(text, at) > 0xFFFF ? 2 : 1;
    return units;
}

std::string Utf16Prefix(std::string_view text, int units) { return Utf16Substring(text, 0, units); }

std::string Utf16Substring(std::string_view text, int start, int units) {
    // Added in 64 bits, so a large `units` meaning "the rest" can't overflow.
    int64_t end = static_cast<int64_t>(start) + units, unit = 0;
    size_t from = text.size(), to = text.size();
    for (size_t at = 0; at < text.size();) {
        size_t before = at;
        int64_t next = unit + (DecodeUtf8(text, at) > 0xFFFF ? 2 : 1);
        // The text's size stands for "not found yet". A pair that begins before `start` is left
        // out whole.
        if (from == text.size() && unit >= start) from = before;
        // A pair that would reach over the end is left out too. In an "a" followed by an emoji,
        // start 1 with 1 unit gives nothing, with 2 units the emoji.
        if (next > end) {
            to = before;
            break;
        }
        unit = next;
    }
    return from < to ? std::string(text.substr(from, to - from)) : std::string();
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    // An empty separator would be found at 0 each time, and the loop would never end.
    if (separator.empty()) return {std::string(text)};
    for (;;) {
        size_t found = text.find(separator);
        // Without a further separator `found` is npos and this takes all the rest. There is always
        // one piece more than separators: "a," gives "a" and "", and an empty text gives one empty
        // piece.
        pieces.emplace_back(text.substr(0, found));
        if (found == std::string_view::npos) return pieces;
        text.remove_prefix(found + separator.size());
    }
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
    std::string result;
    for (size_t i = 0; i < pieces.size(); ++i) {
        if (i > 0) result += separator;
        result += pieces[i];
    }
    return result;
}

std::string_view Trim(std::string_view text) {
    // The ideographic space takes three bytes in UTF-8, so it is compared as a whole and not by
    // isBlank. The loop goes on until neither kind is at either end, as they can be mixed.
    constexpr std::string_view WIDE = "\u3000";
    auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    for (;;) {
        if (!text.empty() && isBlank(text.front())) {
            text.remove_prefix(1);
        } else if (!text.empty() && isBlank(text.back())) {
            text.remove_suffix(1);
        } else if (text.starts_with(WIDE)) {
            text.remove_prefix(WIDE.size());
        } else if (text.ends_with(WIDE)) {
            text.remove_suffix(WIDE.size());
        } else {
            return text;
        }
    }
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    // Matches are taken from the left and don't overlap, and the inserted text isn't searched
    // again: "aaa" with "aa" replaced by "b" gives "ba".
    return what.empty() ? std::string(text) : Join(Split(text, what), with);
}

std::string ToLower(std::string_view text) {
    std::string result(text);
    // Changes ASCII letters only, in any locale. The bytes of longer UTF-8 characters lie outside
    // this range.
    for (char& c : result)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
    return result;
}

std::string ToUpper(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 32);
    return result;
}

namespace {

template <class T>
std::string WholeText(T value) {
    // Enough for the 20 characters of the longest 64-bit number; to_chars writes no terminator.
    char buffer[24];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

// `digits` counts significant digits, not decimals. Negative zero also comes out as "0", and large
// or small values get an exponent, as in 1E+20.
std::string RealText(double value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0.0 ? "Infinity" : "-Infinity";
    if (value == 0.0) return "0";
    char buffer[40];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
    return ToUpper({buffer, static_cast<size_t>(end - buffer)});
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    // from_chars takes a minus but no plus. The plus stays in "+-5", so that this fails instead of
    // reading as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // All of the text must be used up: "12a" gives nothing, and neither does a number that T can't
    // hold.
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // from_chars also reads words such as "inf" and "nan", which are refused here.
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value)) return std::nullopt;
    return value;
}

// A number as its decimal digits: 0.DIGITS * 10^point.
struct Decimal {
    bool negative = false;
    std::string digits;
    // 123.45 has the digits 12345 and point 3; 0.05 has the digit 5 and point -1. Zero has no
    // digits at all.
    int point = 0;

    static Decimal Of(int64_t value) {
        Decimal d;
        d.negative = value < 0;
        // Negated as unsigned, because the lowest int64_t has no positive counterpart.
        d.digits = ToText(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value));
        if (value == 0) d.digits.clear();
        d.point = static_cast<int>(d.digits.size());
        return d;
    }

    static Decimal Of(double value, int precision) {
        Decimal d;
        if (value == 0.0) return d;
        char buffer[40];
        // The scientific form counts only the digits behind the point, hence one less. 123.45
        // gives 1.2345...e+02, and the exponent plus 1 is the point, 3.
        auto end = std::to_chars(buffer, buffer + sizeof buffer, std::abs(value),
                                 std::chars_format::scientific, precision - 1)
                       .ptr;
        std::string_view text(buffer, static_cast<size_t>(end - buffer));
        size_t e = text.find('e');
        for (char c : text.substr(0, e))
            if (c != '.') d.digits.push_back(c);
        d.point = ParseInt(text.substr(e + 1)).value_or(0) + 1;
        d.negative = value < 0.0;
        return d;
    }

    // Rounds half away from zero, as the sign is kept apart. 9.96 to one decimal keeps 99, the 6
    // rounds it up to 00 with a carry, and the inserted 1 moves the point: 10.0.
    void Round(int decimals) {
        int keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        // A negative `keep` means that the number is too small to reach even the last place kept.
        bool up = keep >= 0 && digits[static_cast<size_t>(keep)] >= '5';
        digits.resize(static_cast<size_t>(std::max(keep, 0)));
        if (up) {
            size_t i = digits.size();
            while (i > 0 && digits[i - 1] == '9') digits[--i] = '0';
            if (i > 0) {
                ++digits[i - 1];
            } else {
                digits.insert(digits.begin(), '1');
                ++point;
            }
        }
        // Drops the sign along with the digits, so -0.001 to two decimals gives 0.00 without a
        // minus.
        if (digits.find_first_not_of('0') == std::string::npos) *this = Decimal();
    }

    // The digit worth 10^place.
    char Digit(int place) const {
        // In 123.45, place 0 is the 3 and place -1 the 4. Places outside the stored digits read as
        // zeros.
        int i = point - 1 - place;
        return i >= 0 && i < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(i)] : '0';
    }
    // Places after the point that hold more than zeros.
    int Decimals() const {
        size_t last = digits.find_last_not_of('0');
        return last == std::string::npos ? 0 : std::max(0, static_cast<int>(last) + 1 - point);
    }
};

std::string ByPlaces(Decimal number, std::string_view pattern) {
    size_t pointAt = std::min(pattern.find('.'), pattern.size());
    int whole = 0, decimals = 0, leastDecimals = 0, places = 0;
    bool thousands = false;
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (i < pointAt) {
            thousands |= c == ',';
            // `whole` is the least number of digits before the point; a # counts only behind a 0.
            // "#,##0" has 4 places but needs just 1 digit.
            if (c == '0' || (c == '#' && whole > 0)) ++whole;
            if (c == '0' || c == '#') ++places;
        } else if (c == '0' || c == '#') {
            ++decimals;
            if (c == '0') leastDecimals = decimals;
        }
    }
    // Must come before the length is taken, since a carry can add a digit before the point.
    number.Round(decimals);
    int length = std::max(whole, std::max(number.point, 0));
    if (number.digits.empty()) length = whole;

    std::string result;
    if (number.negative) result.push_back('-');
    auto addWhole = [&](int from, int to) {  // the places below `from`, down to `to`
        for (int place = from - 1; place >= to; --place) {
            result.push_back(number.Digit(place));
            // The commas depend on the place of the digit, not on where the pattern has its comma.
            if (thousands && place > 0 && place % 3 == 0) result.push_back(',');
        }
    };
    int left = places, written = 0;
    bool pointWritten = false;
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (c == '0' || c == '#') {
            if (i < pointAt) {
                // The first place takes all the digits that the pattern has no place for.
                int from = left == places ? std::max(length, places) : left;
                // With "#,##0", 1234567 writes "1,234," at the first place and one digit at each
                // later one. For 12 the first two places write nothing, as `from` is cut to the
                // length.
                addWhole(std::min(from, length), --left);
            } else {
                ++written;
                // A # behind the point appears only while digits other than zero remain, and the
                // point comes with the first decimal: "0.##" gives 1.5 for 1.5 and 2 for 2.
                if (written <= std::max(leastDecimals, number.Decimals())) {
                    if (!pointWritten) result.push_back('.');
                    pointWritten = true;
                    result.push_back(number.Digit(-written));
                }
            }
        } else if (c != ',' && i != pointAt) {
            if (c != '\'') result.push_back(c);
        }
    }
    if (places == 0 && length > 0) {  // ".00" has no place before the point
        std::string rest = std::move(result);
        result.clear();
        // The minus must stay in front of the digits that are put in: -12.5 with ".00" goes from
        // "-.50" to "-12.50".
        if (rest.starts_with('-')) rest.erase(0, 1), result.push_back('-');
        addWhole(length, 0);
        result += rest;
    }
    return result;
}

}  // namespace

std::string ToText(int32_t value) { return WholeText(value); }
std::string ToText(uint32_t value) { return WholeText(value); }
std::string ToText(int64_t value) { return WholeText(value); }
std::string ToText(uint64_t value) { return WholeText(value); }
// Seven digits hide the noise of widening to double: 0.1f reads as 0.1.
std::string ToText(float value) { return RealText(static_cast<double>(value), 7); }
std::string ToText(double value) { return RealText(value, 15); }
std::string ToText(bool value) { return value ? "True" : "False"; }

std::optional<int32_t> ParseInt(std::string_view text) { return Parse<int32_t>(text); }
std::optional<int64_t> ParseLong(std::string_view text) { return Parse<int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return Parse<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text); }

std::string FormatValue::ToText(std::string_view pattern) const {
    if (m_kind == Kind::TEXT) return std::string(m_text);
    int precision = m_kind == Kind::FLOAT ? 7 : 15;
    bool finite = m_kind == Kind::WHOLE || std::isfinite(m_real);
    // NaN and infinity have no digits to place, so they ignore the pattern.
    if (pattern.empty() || !finite)
        return m_kind == Kind::WHOLE ? engine::ToText(m_whole) : RealText(m_real, precision);
    Decimal number = m_kind == Kind::WHOLE ? Decimal::Of(m_whole) : Decimal::Of(m_real, precision);

    std::optional<int32_t> count = pattern.size() > 1 ? ParseInt(pattern.substr(1)) : std::nullopt;
    // A letter alone or with a count up to 99 is a short form. "00" passes this test too, but
    // matches no case and reaches ByPlaces as it is.
    if (pattern.size() == 1 || (count && *count >= 0 && *count < 100)) {
        auto zeros = [](int n) { return std::string(static_cast<size_t>(n), '0'); };
        auto decimals = [&](int n) { return n > 0 ? "." + zeros(n) : std::string(); };
        switch (pattern[0]) {
            case 'D':
            // 42 with D5 uses the pattern 00000 and gives 00042.
            case 'd': return ByPlaces(std::move(number), zeros(std::max(count.value_or(1), 1)));
            case 'F':
            case 'f': return ByPlaces(std::move(number), "0" + decimals(count.value_or(2)));
            case 'N':
            case 'n': return ByPlaces(std::move(number), "#,##0" + decimals(count.value_or(2)));
            case 'X':
            case 'x': {
                char buffer[20];
                auto end =
                    std::to_chars(buffer, buffer + sizeof buffer, static_cast<uint64_t>(m_whole), 16).ptr;
                std::string hex(buffer, end);
                // The count is a least width: 255 with x4 gives 00ff.
                if (static_cast<int>(hex.size()) < count.value_or(0))
                    hex.insert(0, zeros(*count - static_cast<int>(hex.size())));
                return pattern[0] == 'X' ? ToUpper(hex) : hex;
            }
            default: break;
        }
    }
    return ByPlaces(std::move(number), pattern);
}

std::string FormatWith(std::string_view format, std::initializer_list<FormatValue> values) {
    std::string result;
    for (size_t i = 0; i < format.size(); ++i) {
        char c = format[i];
        // A doubled brace stands for a single one and is checked first, so "{{0}}" gives "{0}".
        if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
            result.push_back(c);
            ++i;
            continue;
        }
        size_t end = c == '{' ? format.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos) {
            std::string_view place = format.substr(i + 1, end - i - 1);
            size_t colon = std::min(place.find(':'), place.size());
            std::optional<int32_t> index = ParseInt(place.substr(0, colon));
            // If the index is no number or has no value, the brace is copied as plain text and the
            // loop goes on behind it.
            if (index && *index >= 0 && static_cast<size_t>(*index) < values.size()) {
                // Without a colon the pattern is empty. "{0:N2}" with 1234.5 gives 1,234.50. The
                // inserted text isn't scanned for braces, as the loop only walks `format`.
                result += values.begin()[*index].ToText(place.substr(std::min(colon + 1, place.size())));
                i = end;
                continue;
            }
        }
        result.push_back(c);
    }
    return result;
}

}  // namespace engine
