// Records that have values of several kinds, each with its key. OnSetDefault() gives every key a value, which
// says what kind it has:
//
//     KeyedValues<SaveType, bool, std::string> m_values;
//     WriteValue(w, m_values);   ReadKeyed(r, m_values);   ValueAs<bool>(m_values, SaveType::SOUND);
#pragma once
#include <variant>

#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "game/Game.h"

namespace game {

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
