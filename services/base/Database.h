// SQLite for the servers: one file, statements with bound values, transactions.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace services {

class JsonWriter;

// Bytes, as opposed to text, in a column.
struct Blob {
    std::string bytes;
};

// What can be bound to a "?" of a statement. SQL is only ever written by us; values are only ever bound.
using SqlValue = std::variant<std::int64_t, std::string, Blob>;

class DatabaseError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One row of a result, read by column number. A NULL reads as 0 or as an empty text.
class Row {
public:
    explicit Row(sqlite3_stmt* statement) : m_statement(statement) {}

    bool IsNull(int column) const;
    std::int32_t Int(int column) const;
    std::int64_t Long(int column) const;
    std::string Text(int column) const;
    void AddTo(JsonWriter& json) const;  // each column as a field of its name; a NULL is left out

private:
    sqlite3_stmt* m_statement;
};

// One SQLite file. Statements are prepared once and kept. Not for several threads at a time.
// date_text(column) is a moment as phones read it.
class Database {
public:
    explicit Database(const std::string& file);  // ":memory:" keeps nothing
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    void Script(const char* statements);  // several statements without values

    // Runs a statement and gives every row to `visit`, until that returns false.
    template <typename Visit, typename... Values>
    void Each(std::string_view sql, Visit&& visit, Values&&... values) {
        Running running(*this, sql, {ToValue(std::forward<Values>(values))...});
        while (running.Step()) {
            Row row(running.statement);
            if constexpr (std::is_same_v<decltype(visit(row)), bool>) {
                if (!visit(row)) break;
            } else {
                visit(row);
            }
        }
    }

    // Runs a statement that gives no rows; the number of rows that it changed.
    template <typename... Values>
    int Run(std::string_view sql, Values&&... values) {
        Each(sql, [](const Row&) {}, std::forward<Values>(values)...);
        return ChangedRows();
    }

    // The first column of the first row.
    template <typename... Values>
    std::optional<std::int64_t> Number(std::string_view sql, Values&&... values) {
        return First(&Row::Long, sql, std::forward<Values>(values)...);
    }
    template <typename... Values>
    std::optional<std::string> Text(std::string_view sql, Values&&... values) {
        return First(&Row::Text, sql, std::forward<Values>(values)...);
    }

private:
    // A statement in use; handed back when it goes, whatever happened.
    struct Running {
        Running(Database& database, std::string_view sql, const std::vector<SqlValue>& values);
        ~Running();
        bool Step();
        Database& database;
        sqlite3_stmt* statement;
    };

    template <typename T>
    static SqlValue ToValue(T&& value) {
        using Plain = std::decay_t<T>;
        if constexpr (std::is_same_v<Plain, Blob>) {
            return std::forward<T>(value);
        } else if constexpr (std::is_integral_v<Plain> || std::is_enum_v<Plain>) {
            return static_cast<std::int64_t>(value);
        } else {
            return std::string(std::forward<T>(value));
        }
    }

    template <typename Result, typename... Values>
    std::optional<Result> First(Result (Row::*read)(int) const, std::string_view sql, Values&&... values) {
        std::optional<Result> result;
        Each(
            sql,
            [&](const Row& row) {
                if (!row.IsNull(0)) result = (row.*read)(0);
                return false;
            },
            std::forward<Values>(values)...);
        return result;
    }

    int ChangedRows() const;  // by the last statement
    sqlite3_stmt* Take(std::string_view sql);
    [[noreturn]] void Fail(std::string_view what) const;

    sqlite3* m_database = nullptr;
    std::map<std::string, std::vector<sqlite3_stmt*>, std::less<>> m_idle;
};

// Everything between its making and `Commit` is kept as a whole or not at all.
class Transaction {
public:
    explicit Transaction(Database& database);
    ~Transaction();
    void Commit();

private:
    Database& m_database;
    bool m_open = true;
};

}  // namespace services
