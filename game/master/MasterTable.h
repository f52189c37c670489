// What the tables of the server's master data have in common.
#pragma once
#include <memory>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/MyJsonObject.h"

namespace game {

// A row outlives the table's next version: whoever holds one keeps what it said.
template <class T>
using Row = std::shared_ptr<const T>;

// The reader of a reply's array. An empty array comes with one empty child, which is no row.
template <class Visit>
void EachRow(const MyJsonObject* responseData, Visit visit) {
    if (!responseData) return;
    for (const MyJsonObject& row : responseData->list) {
        if (row.type != MyJsonObject::Type::NULL_) visit(row);
    }
}

// An id that comes twice makes the reply fail.
template <class Key, class Value>
void AddUnique(OrderedMap<Key, Value>& map, const Key& key, Value value) {
    if (map.Contains(key))
        throw JsonFormatError("an id comes twice: " + std::to_string(static_cast<int>(key)));
    map.Set(key, std::move(value));
}

// "2024-01-31 12:34:56"; anything else makes the reply fail.
DateTime ReadDate(const MyJsonObject& row, std::string_view key);
int32_t ReadNumber(std::string_view text);

// The server writes a line break as a backslash and "n", sometimes with a backslash and "r" before it, which
// becomes a carriage return or goes.
std::string ReadLines(const MyJsonObject& row, std::string_view key);
std::string ReadPlainLines(const MyJsonObject& row, std::string_view key);

template <class E>
E EnumOr(int32_t number, E otherwise) {
    return EnumFrom<E>(number).value_or(otherwise);
}

template <class Key, class Value>
std::vector<Value> ValuesOf(const OrderedMap<Key, Value>& map) {
    std::vector<Value> values;
    for (const auto& [key, value] : map) values.push_back(value);
    return values;
}

}  // namespace game
