// Texts: UTF-8 outside, UTF-16 units where something is counted; numbers as texts that no locale changes.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

// Counts and cuts in UTF-16 units. A character of two units is taken whole or not at all.
int Utf16Length(std::string_view text);
std::string Utf16Prefix(std::string_view text, int units);
std::string Utf16Substring(std::string_view text, int start, int units = INT32_MAX);

// The character at `position`, which moves behind it; a bad byte gives U+FFFD and counts as one.
char32_t DecodeUtf8(std::string_view text, size_t& position);
void AppendUtf8(std::string& text, char32_t character);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u32string_view text);
std::string ValidUtf8(std::string_view text);  // with U+FFFD in the place of bad bytes

std::vector<std::string> Split(std::string_view text, std::string_view separator);  // keeps empty pieces
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string_view Trim(std::string_view text);  // blanks, tabs, line ends and the wide blank
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string ToLower(std::string_view text);  // ASCII letters only
std::string ToUpper(std::string_view text);

std::string ToText(int32_t value);
std::string ToText(uint32_t value);
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);   // at most 7 digits: 0.1, 1234568, 1.5E+10
std::string ToText(double value);  // at most 15
std::string ToText(bool value);    // "True", "False"

// The whole text, blanks around it apart, or nothing. Reals are finite.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// A number or text that Format puts in.
class FormatValue {
public:
    template <class T>
        requires std::is_arithmetic_v<T>
    FormatValue(T value) {
        if constexpr (std::is_same_v<T, bool>) {
            m_text = value ? "True" : "False";
        } else if constexpr (std::is_floating_point_v<T>) {
            m_kind = sizeof(T) == 4 ? Kind::FLOAT : Kind::DOUBLE;
            m_real = static_cast<double>(value);
        } else {
            m_kind = Kind::WHOLE;
            m_whole = static_cast<int64_t>(value);
        }
    }
    FormatValue(std::string_view text) : m_text(text) {}
    FormatValue(const std::string& text) : m_text(text) {}
    FormatValue(const char* text) : m_text(text) {}

    std::string ToText(std::string_view pattern = {}) const;

private:
    enum class Kind { TEXT, WHOLE, FLOAT, DOUBLE };
    Kind m_kind = Kind::TEXT;
    int64_t m_whole = 0;
    double m_real = 0.0;
    std::string_view m_text;
};

// Fills "{0}", "{1:00}" ... with the values. Patterns: places of 0 and # with "," for thousands and "." for
// decimals, other characters as they stand; or D, F, N, X with a count. Halves are rounded away from zero.
// "{{" and "}}" are braces. A place without a value stays as it is written.
std::string FormatWith(std::string_view format, std::initializer_list<FormatValue> values);
template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
    return FormatWith(format, {FormatValue(values)...});
}

}  // namespace engine
