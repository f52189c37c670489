// A small constant map: rows of a key and a value, walked in order, looked up by key.
#pragma once
#include <array>
#include <cstddef>

namespace game {

template <class Key, class Value, std::size_t N>
struct ConstantTable {
    struct Row {
        Key key;
        Value value;
    };
    std::array<Row, N> rows;

    constexpr Value operator[](Key key) const { return Get(key); }
    constexpr Value Get(Key key, Value missing = Value{}) const {
        for (const Row& row : rows)
            if (row.key == key) return row.value;
        return missing;
    }
    constexpr bool Contains(Key key) const {
        for (const Row& row : rows)
            if (row.key == key) return true;
        return false;
    }
    constexpr auto begin() const { return rows.begin(); }
    constexpr auto end() const { return rows.end(); }
};

}  // namespace game
