// Values to bytes and back: numbers, texts, lists, maps, and types that list their fields once for both:
//
//     struct Name {
//         std::string first, last;
//         int32_t age = 0;
//         void Fields(auto& with) { with(first, last, age); }
//     };
//     const std::string bytes = ToBytes(names);
//     std::optional<std::vector<Name>> names = FromBytes<std::vector<Name>>(bytes);
//
// A number takes the bytes that it has, little-endian; enumerators and counts take four. A text has its size
// before it. What is written in another way says so in OnWrite(ByteWriter&) and OnRead(ByteReader&).
#pragma once
#include <array>
#include <bit>
#include <cstring>
#include <optional>
#include <type_traits>
#include <variant>

#include "engine/base/Bytes.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace engine {

static_assert(std::endian::native == std::endian::little);

template <class T>
void WriteValue(ByteWriter& writer, const T& value) {
    if constexpr (requires { value.OnWrite(writer); }) {
        value.OnWrite(writer);
    } else if constexpr (std::is_same_v<T, std::string>) {
        writer.Text(value);
    } else if constexpr (std::is_enum_v<T>) {
        writer.Int32(static_cast<int32_t>(value));
    } else if constexpr (std::is_arithmetic_v<T>) {
        writer.Add(std::bit_cast<std::array<uint8_t, sizeof value>>(value));
    } else if constexpr (requires { value.begin(); }) {
        writer.Int32(static_cast<int32_t>(value.end() - value.begin()));
        for (const auto& entry : value) WriteValue(writer, entry);
    } else if constexpr (requires { value.first; }) {
        WriteValue(writer, value.first);
        WriteValue(writer, value.second);
    } else if constexpr (requires { value.index(); }) {  // a variant, whose reader knows what it holds
        std::visit([&](const auto& held) { WriteValue(writer, held); }, value);
    } else {
        auto with = [&](const auto&... fields) { (WriteValue(writer, fields), ...); };
        const_cast<T&>(value).Fields(with);  // which only reads them
    }
}

// An enumerator that ENUM doesn't know leaves the value as it is. Whoever reads looks at reader.Ok() at the
// end.
template <class T>
void ReadValue(ByteReader& reader, T& value) {
    if constexpr (requires { value.OnRead(reader); }) {
        value.OnRead(reader);
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = reader.Text();
    } else if constexpr (std::is_same_v<T, bool>) {
        value = reader.Bool();
    } else if constexpr (Enumeration<T>) {
        value = EnumFrom<T>(reader.Int32()).value_or(value);
    } else if constexpr (std::is_enum_v<T>) {
        value = static_cast<T>(reader.Int32());
    } else if constexpr (std::is_arithmetic_v<T>) {
        value = {};
        const std::span<const uint8_t> bytes = reader.Take(sizeof value);
        std::memcpy(&value, bytes.data(), bytes.size());
    } else if constexpr (requires { value.emplace_back(); }) {
        value.clear();
        for (int32_t left = reader.Count(); left > 0 && reader.Ok(); --left)
            ReadValue(reader, value.emplace_back());
    } else {
        auto with = [&](auto&... fields) { (ReadValue(reader, fields), ...); };
        value.Fields(with);
    }
}

// Without the entries whose key this version doesn't know.
template <class Key, class Value>
void ReadValue(ByteReader& reader, OrderedMap<Key, Value>& map) {
    map.Clear();
    for (int32_t left = reader.Count(); left > 0 && reader.Ok(); --left) {
        std::optional<Key> key = Key();
        if constexpr (Enumeration<Key>) {
            key = EnumFrom<Key>(reader.Int32());
        } else {
            ReadValue(reader, *key);
        }
        Value value{};
        ReadValue(reader, value);
        if (key) map.Set(*key, std::move(value));
    }
}

std::string ToBytes(const auto&... values) {
    ByteWriter writer;
    (WriteValue(writer, values), ...);
    return std::string(AsText(writer.Written()));
}

// Nothing unless the bytes are one whole T.
template <class T>
std::optional<T> FromBytes(std::string_view bytes) {
    ByteReader reader(AsBytes(bytes));
    std::optional<T> value(std::in_place);
    ReadValue(reader, *value);
    if (!reader.Ok() || reader.Left() > 0) value.reset();
    return value;
}

}  // namespace engine
