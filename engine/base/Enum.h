// Enumerations that know their values in order and the names of these.
//
//     ENUM(Fruit, NONE = 0, APPLE, PEAR = 10);
//
// declares `enum class Fruit : int32_t`, in a namespace or in a class. Values are written as numbers, as
// earlier names of the same list, or as 1 << n. OPEN_ENUM, in a namespace only, can be declared ahead by who
// needs no value of it: `enum class Fruit : int32_t;`.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

#include "engine/base/Numbers.h"

#define ENUM(Name, ...)                                                                              \
    struct Name##Enumeration {                                                                       \
        enum class Type : int32_t { __VA_ARGS__ };                                                   \
        [[maybe_unused]] friend constexpr std::string_view EnumSource(Type) { return #__VA_ARGS__; } \
    };                                                                                               \
    using Name = Name##Enumeration::Type

#define OPEN_ENUM(Name, ...)                   \
    enum class Name : int32_t { __VA_ARGS__ }; \
    [[maybe_unused]] constexpr std::string_view EnumSource(Name) { return #__VA_ARGS__; }

namespace engine {

template <class E>
concept Enumeration = requires(E e) { EnumSource(e); };

namespace detail {

constexpr std::string_view TrimSource(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || text.front() == '\n')) text.remove_prefix(1);
    while (!text.empty() && (text.back() == ' ' || text.back() == '\n')) text.remove_suffix(1);
    return text;
}

constexpr size_t CountNames(std::string_view source) {
    size_t count = 0;
    bool hasText = false;
    for (char c : source) {
        if (c == ',') {
            hasText = false;
        } else if (c != ' ' && !hasText) {
            hasText = true;
            ++count;
        }
    }
    return count;
}

template <class E>
struct EnumTable {
    static constexpr size_t SIZE = CountNames(EnumSource(E{}));
    std::array<E, SIZE> values{};
    std::array<std::string_view, SIZE> names{};

    constexpr EnumTable() {
        std::string_view source = EnumSource(E{});
        int64_t next = 0;
        for (size_t i = 0; i < SIZE; ++i) {
            size_t comma = source.find(',');
            std::string_view entry = source.substr(0, comma);
            source.remove_prefix(comma == std::string_view::npos ? source.size() : comma + 1);
            size_t equals = entry.find('=');
            names[i] = TrimSource(entry.substr(0, equals));
            if (equals != std::string_view::npos) next = Value(TrimSource(entry.substr(equals + 1)), i);
            values[i] = static_cast<E>(next++);
        }
    }

    constexpr int64_t Value(std::string_view text, size_t known) const {
        if (size_t shift = text.find("<<"); shift != std::string_view::npos)
            return Value(TrimSource(text.substr(0, shift)), known)
                   << Value(TrimSource(text.substr(shift + 2)), known);
        for (size_t i = 0; i < known; ++i)
            if (names[i] == text) return static_cast<int64_t>(values[i]);
        bool negative = text.starts_with('-');
        if (negative) text.remove_prefix(1);
        int base = text.starts_with("0x") ? 16 : 10;
        if (base == 16) text.remove_prefix(2);
        int64_t value = 0;
        for (char c : text) {
            const int digit = HexDigit(static_cast<unsigned char>(c));
            if (digit < 0 || digit >= base) throw "an enumerator's value must be a number or an earlier name";
            value = value * base + digit;
        }
        return negative ? -value : value;
    }
};

template <class E>
inline constexpr EnumTable<E> ENUM_TABLE{};

}  // namespace detail

// In the order in which they are declared.
template <Enumeration E>
constexpr std::span<const E> EnumValues() {
    return detail::ENUM_TABLE<E>.values;
}

template <Enumeration E>
constexpr std::string_view EnumName(E value) {  // empty for a value without a name
    const auto& table = detail::ENUM_TABLE<E>;
    for (size_t i = 0; i < table.SIZE; ++i)
        if (table.values[i] == value) return table.names[i];
    return {};
}

// A number from outside becomes an enumerator only here.
template <Enumeration E>
constexpr std::optional<E> EnumFrom(int64_t number) {
    for (E value : EnumValues<E>())
        if (static_cast<int64_t>(value) == number) return value;
    return std::nullopt;
}

template <Enumeration E>
constexpr std::optional<E> EnumParse(std::string_view name) {
    const auto& table = detail::ENUM_TABLE<E>;
    for (size_t i = 0; i < table.SIZE; ++i)
        if (table.names[i] == name) return table.values[i];
    return std::nullopt;
}

}  // namespace engine
