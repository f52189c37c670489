// What the tables of the server's master data have in common. A row says its fields once, in the order in
// which they are stored; that serves the server's reply, the phone's store and the way back:
//
//     struct Data {
//         void Fields(auto& field) { field("id", m_id)("charenge_type", m_type).Lines("msg", m_text); }
//
//     m_data = UniqueBy(&Data::m_id, ReadRows<Data>(reply));
//     WriteRows(w, m_data);
//     m_data = UniqueBy(&Data::m_id, LoadRows<Data>(r));
//
// The rows come as a whole: where one makes the reply fail, the table stays as it was.
//
// Of an enumeration a number that it doesn't know leaves the field as it is; after Known() it fails the
// reply. Own() takes what a reply writes in a way of its own, and stores it by its OnWrite and OnRead.
#pragma once
#include <memory>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/MyJsonObject.h"

namespace game {

// A row outlives the table's next version: whoever holds one keeps what it said.
template <class T>
using Row = std::shared_ptr<const T>;
template <class T>
using NewRows = std::vector<std::shared_ptr<T>>;

// The rows of a reply's array; anything else in it is left out, such as the empty child of an empty array.
template <class Visit>
void EachRow(const MyJsonObject* responseData, Visit visit) {
    if (!responseData) return;
    for (const MyJsonObject& row : responseData->list) {
        if (row.type == MyJsonObject::Type::OBJECT) visit(row);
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
std::string ToLines(std::string_view text);
std::string ReadLines(const MyJsonObject& row, std::string_view key);
std::string ReadPlainLines(const MyJsonObject& row, std::string_view key);

template <class E>
E EnumOr(int32_t number, E otherwise) {
    return EnumFrom<E>(number).value_or(otherwise);
}

template <Enumeration E>
E KnownEnum(int32_t number, std::string_view field) {
    const std::optional<E> value = EnumFrom<E>(number);
    if (!value) throw JsonFormatError("no such " + std::string(field) + ": " + std::to_string(number));
    return *value;
}

class ReplyFields {
public:
    explicit ReplyFields(const MyJsonObject& row) : m_row(row) {}

    template <class T>
    ReplyFields& operator()(std::string_view key, T& value) {
        if constexpr (Enumeration<T>) {
            value = EnumOr(m_row.GetFieldInt(key, static_cast<int32_t>(value)), value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            value = m_row.GetFieldString(key);
        } else if constexpr (std::is_same_v<T, DateTime>) {
            value = ReadDate(m_row, key);
        } else {
            value = static_cast<T>(m_row.GetFieldInt(key));
        }
        return *this;
    }
    template <Enumeration E>
    ReplyFields& Known(std::string_view key, E& value) {
        value = KnownEnum<E>(m_row.GetFieldInt(key), key);
        return *this;
    }
    ReplyFields& Lines(std::string_view key, std::string& value) {
        value = ReadLines(m_row, key);
        return *this;
    }
    ReplyFields& PlainLines(std::string_view key, std::string& value) {
        value = ReadPlainLines(m_row, key);
        return *this;
    }
    ReplyFields& Own(auto& value, auto read) {
        value = read(m_row);
        return *this;
    }

private:
    const MyJsonObject& m_row;
};

// Into the phone's store and back.
template <class Stream>
class StoredFields {
public:
    explicit StoredFields(Stream& stream) : m_stream(stream) {}

    StoredFields& operator()(std::string_view, auto& value) {
        if constexpr (std::is_same_v<Stream, ByteWriter>) {
            WriteValue(m_stream, value);
        } else {
            ReadValue(m_stream, value);
        }
        return *this;
    }
    template <Enumeration E>
    StoredFields& Known(std::string_view key, E& value) {
        if constexpr (std::is_same_v<Stream, ByteWriter>) {
            WriteValue(m_stream, value);
        } else {
            value = KnownEnum<E>(m_stream.Int32(), key);
        }
        return *this;
    }
    StoredFields& Lines(std::string_view key, std::string& value) { return (*this)(key, value); }
    StoredFields& PlainLines(std::string_view key, std::string& value) { return (*this)(key, value); }
    StoredFields& Own(auto& value, auto) { return (*this)({}, value); }

private:
    Stream& m_stream;
};

template <class T>
NewRows<T> ReadRows(const MyJsonObject* responseData) {
    NewRows<T> rows;
    EachRow(responseData, [&](const MyJsonObject& row) {
        ReplyFields fields(row);
        rows.emplace_back(std::make_shared<T>())->Fields(fields);
    });
    return rows;
}

template <class T>
void WriteRow(ByteWriter& w, const T& row) {
    StoredFields fields(w);
    const_cast<T&>(row).Fields(fields);  // which changes nothing
}

template <class T>
void WriteRows(ByteWriter& w, const std::vector<Row<T>>& rows) {
    w.Int32(static_cast<int32_t>(rows.size()));
    for (const Row<T>& row : rows) WriteRow(w, *row);
}

template <class Key, class T>
void WriteRows(ByteWriter& w, const OrderedMap<Key, Row<T>>& rows) {
    w.Int32(static_cast<int32_t>(rows.Size()));
    for (const auto& [key, row] : rows) WriteRow(w, *row);
}

template <class T>
NewRows<T> LoadRows(ByteReader& r) {
    NewRows<T> rows;
    ByteWriter least;
    WriteRow(least, T());
    for (int32_t left = r.Count(least.Written().size()); left > 0 && r.Ok(); --left) {
        StoredFields fields(r);
        rows.emplace_back(std::make_shared<T>())->Fields(fields);
    }
    return rows;
}

// Of rows with the same id the last one counts.
template <class T, class Id>
OrderedMap<Id, Row<T>> By(Id T::* id, const NewRows<T>& rows) {
    OrderedMap<Id, Row<T>> map;
    for (const auto& row : rows) map.Set((*row).*id, row);
    return map;
}

template <class T, class Id>
OrderedMap<Id, Row<T>> UniqueBy(Id T::* id, const NewRows<T>& rows) {
    OrderedMap<Id, Row<T>> map;
    for (const auto& row : rows) AddUnique(map, (*row).*id, Row<T>(row));
    return map;
}

template <class T, class Id>
OrderedMap<Id, std::vector<Row<T>>> GroupBy(Id T::* id, const NewRows<T>& rows) {
    OrderedMap<Id, std::vector<Row<T>>> map;
    for (const auto& row : rows) map[(*row).*id].push_back(row);
    return map;
}

template <class Key, class Value>
std::vector<Value> ValuesOf(const OrderedMap<Key, Value>& map) {
    std::vector<Value> values;
    for (const auto& [key, value] : map) values.push_back(value);
    return values;
}

}  // namespace game
