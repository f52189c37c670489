// A small constant map: rows of a key and a value, walked in order, looked up by key.
//
//     constexpr auto PRICES = MakeTable<Item, int32_t>({{Item::LIFE, 120}, {Item::CASE, 480}});
#pragma once
#include <array>
#include <cstddef>

namespace game {

template <class Key, class Value>
struct TableRow {
    Key key;
    Value value;
};

template <class Key, class Value, std::size_t N>
struct ConstantTable {
    using Row = TableRow<Key, Value>;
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

template <class Key, class Value, std::size_t N>
constexpr ConstantTable<Key, Value, N> MakeTable(const TableRow<Key, Value> (&rows)[N]) {
    return {std::to_array(rows)};
}

}  // namespace game
