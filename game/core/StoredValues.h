// How the fields of a record are stored, whatever they are: numbers, texts, dates, lists, maps.
//
//     WriteValue(w, m_versions);   ReadValue(r, m_versions);
//
// Some records have values of several kinds, each with its key. OnSetDefault() gives every key a value, which
// says what kind it has:
//
//     KeyedValues<SaveType, bool, std::string> m_values;
//     WriteValue(w, m_values);   ReadKeyed(r, m_values);   ValueAs<bool>(m_values, SaveType::SOUND);
#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "game/Game.h"

namespace game {

template <class T>
concept StoresItself = requires(const T& value, T& read, ByteWriter& w, ByteReader& r) {
    value.OnWrite(w);
    read.OnRead(r);
};

template <class T>
void WriteValue(ByteWriter& w, const T& value);

template <class... Kinds>
void WriteValue(ByteWriter& w, const std::variant<Kinds...>& value) {
    std::visit([&](const auto& held) { WriteValue(w, held); }, value);
}

template <class Key, class Value>
void WriteValue(ByteWriter& w, const std::pair<Key, Value>& entry) {
    WriteValue(w, entry.first);
    WriteValue(w, entry.second);
}

template <class T>
void WriteValue(ByteWriter& w, const T& value) {
    if constexpr (StoresItself<T>) {
        value.OnWrite(w);
    } else if constexpr (std::is_same_v<T, bool>) {
        w.Bool(value);
    } else if constexpr (std::is_same_v<T, int64_t>) {
        w.Int64(value);
    } else if constexpr (std::is_same_v<T, int32_t> || Enumeration<T>) {
        w.Int32(static_cast<int32_t>(value));
    } else if constexpr (std::is_same_v<T, std::string>) {
        w.Text(value);
    } else if constexpr (std::is_same_v<T, DateTime>) {
        w.Int64(value.ticks);
    } else {
        w.Int32(static_cast<int32_t>(value.end() - value.begin()));
        for (const auto& entry : value) WriteValue(w, entry);
    }
}

template <class T>
std::size_t LeastSize() {  // what the store takes for an empty one
    ByteWriter w;
    WriteValue(w, T());
    return w.Written().size();
}

template <class T>
void ReadValue(ByteReader& r, T& value) {
    if constexpr (StoresItself<T>) {
        value.OnRead(r);
    } else if constexpr (std::is_same_v<T, bool>) {
        value = r.Bool();
    } else if constexpr (std::is_same_v<T, int64_t>) {
        value = r.Int64();
    } else if constexpr (std::is_same_v<T, int32_t>) {
        value = r.Int32();
    } else if constexpr (Enumeration<T>) {
        value = EnumFrom<T>(r.Int32()).value_or(value);
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = r.Text();
    } else {
        static_assert(std::is_same_v<T, DateTime>);
        value.ticks = r.Int64();
    }
}

template <class T>
void ReadValue(ByteReader& r, std::vector<T>& list) {
    list.clear();
    for (int32_t left = r.Count(LeastSize<T>()); left > 0 && r.Ok(); --left)
        ReadValue(r, list.emplace_back());
}

// Without the entries whose key this version doesn't know.
template <class Key, class Value>
void ReadValue(ByteReader& r, OrderedMap<Key, Value>& map) {
    map.Clear();
    for (int32_t left = r.Count(LeastSize<std::pair<Key, Value>>()); left > 0 && r.Ok(); --left) {
        std::optional<Key> key = Key();
        if constexpr (Enumeration<Key>) {
            key = EnumFrom<Key>(r.Int32());
        } else {
            ReadValue(r, *key);
        }
        Value value{};
        ReadValue(r, value);
        if (key) map.Set(*key, std::move(value));
    }
}

template <class Key, class... Kinds>
using KeyedValues = OrderedMap<Key, std::variant<Kinds...>>;

// `emptyOf` gives an empty value of the key's kind. An unknown key ends it: nobody knows the size of its
// value.
template <class Key, class... Kinds>
void ReadKeyed(ByteReader& r, KeyedValues<Key, Kinds...>& values, auto emptyOf) {
    for (int32_t left = r.Count(5); left > 0 && r.Ok(); --left) {
        const std::optional<Key> key = EnumFrom<Key>(r.Int32());
        if (!key) return;
        std::variant<Kinds...> value = emptyOf(*key);
        std::visit([&](auto& held) { ReadValue(r, held); }, value);
        values.Set(*key, std::move(value));
    }
}

// What the store lacks keeps its default.
template <class Key, class... Kinds>
void ReadKeyed(ByteReader& r, KeyedValues<Key, Kinds...>& values) {
    ReadKeyed(r, values, [&](Key key) { return values.Get(key); });
}

// `otherwise` where the key has no value of this kind.
template <class T, class Key, class... Kinds>
T ValueAs(const KeyedValues<Key, Kinds...>& values, Key key, T otherwise = {}) {
    const auto* value = values.Find(key);
    const T* held = value ? std::get_if<T>(value) : nullptr;
    return held ? *held : otherwise;
}

}  // namespace game
