/*
 * Wraps an SQLite connection so that errors become DatabaseError and prepared statements are used
 * again. A Running borrows a statement for its SQL text through Take, binds the values, steps
 * through the rows, and puts the statement back into m_idle when it is destroyed. Row reads the
 * columns of the current row, and Transaction rolls back whatever was not committed by the end of
 * its scope.
 */
#include "services/base/Database.h"

#include <sqlite3.h>

#include "engine/base/DateTime.h"
#include "services/base/JsonWriter.h"

namespace services {

namespace {

// Makes date_text(x) available in SQL. SQLITE_TRANSIENT has SQLite copy the text, which is gone
// once this function returns. A NULL argument reads as 0 and is formatted as that time.
void DateText(sqlite3_context* context, int, sqlite3_value** values) {
    const std::string text = engine::DateTime{sqlite3_value_int64(values[0])}.Format();
    sqlite3_result_text(context, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
}

}  // namespace

bool Row::IsNull(int column) const { return sqlite3_column_type(m_statement, column) == SQLITE_NULL; }
std::int32_t Row::Int(int column) const { return sqlite3_column_int(m_statement, column); }
std::int64_t Row::Long(int column) const { return sqlite3_column_int64(m_statement, column); }

// The length comes from SQLite and not from a closing zero, so text with zero bytes inside stays
// whole. It is asked for after the blob call, since that call may convert the value. NULL gives an
// empty string; IsNull() tells the two apart.
std::string Row::Text(int column) const {
    const void* bytes = sqlite3_column_blob(m_statement, column);
    const int size = sqlite3_column_bytes(m_statement, column);
    return bytes ? std::string(static_cast<const char*>(bytes), static_cast<std::size_t>(size))
                 : std::string();
}

// Only text and whole numbers are written. A column that is NULL, a real number or a blob leaves
// no key at all in the JSON.
void Row::AddTo(JsonWriter& json) const {
    for (int i = 0; i < sqlite3_column_count(m_statement); ++i) {
        const char* name = sqlite3_column_name(m_statement, i);
        const int type = sqlite3_column_type(m_statement, i);
        if (type == SQLITE_TEXT) json.Add(name, Text(i));
        if (type == SQLITE_INTEGER) json.Add(name, Long(i));
    }
}

Database::Database(const std::string& file) {
    if (sqlite3_open(file.c_str(), &m_database) != SQLITE_OK) {
        // SQLite usually hands out a connection even when opening fails, and the reason is kept in
        // it. The text must be copied before the close, and the close must happen here because no
        // destructor runs after a throwing constructor.
        const std::string reason = m_database ? sqlite3_errmsg(m_database) : "out of memory";
        sqlite3_close(m_database);
        throw DatabaseError("cannot open " + file + ": " + reason);
    }
    // While another connection holds a lock, a statement retries for up to 5 seconds before it
    // fails as busy.
    sqlite3_busy_timeout(m_database, 5000);
    sqlite3_create_function(m_database, "date_text", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, DateText,
                            nullptr, nullptr);
    // With a log beside the file, a commit survives the end of the program at any moment.
    Script("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;");
}

// sqlite3_close refuses while prepared statements remain, so the idle ones are finalized first.
// Each Running must have ended by then, as its statement is not in m_idle.
Database::~Database() {
    for (auto& [sql, statements] : m_idle) {
        for (sqlite3_stmt* statement : statements) sqlite3_finalize(statement);
    }
    sqlite3_close(m_database);
}

void Database::Script(const char* statements) {
    char* message = nullptr;
    if (sqlite3_exec(m_database, statements, nullptr, nullptr, &message) != SQLITE_OK) {
        const std::string reason = message ? message : "unknown";
        // SQLite allocated the message, so it is freed here, after the copy and before the throw.
        sqlite3_free(message);
        throw DatabaseError("script failed: " + reason);
    }
}

// Counts the rows of the latest INSERT, UPDATE or DELETE. A SELECT in between doesn't reset it, so
// ask right after the change.
int Database::ChangedRows() const { return sqlite3_changes(m_database); }

void Database::Fail(std::string_view what) const {
    throw DatabaseError(std::string(what) + ": " + sqlite3_errmsg(m_database));
}

// The statement leaves the idle list while in use. A second query with the same SQL inside the
// first one's loop thus gets its own statement and can't disturb the outer rows.
sqlite3_stmt* Database::Take(std::string_view sql) {
    if (const auto found = m_idle.find(sql); found != m_idle.end() && !found->second.empty()) {
        sqlite3_stmt* statement = found->second.back();
        found->second.pop_back();
        return statement;
    }
    sqlite3_stmt* statement = nullptr;
    // Only the first statement in the text is compiled and the rest is ignored; several at once
    // are for Script().
    if (sqlite3_prepare_v3(m_database, sql.data(), static_cast<int>(sql.size()), SQLITE_PREPARE_PERSISTENT,
                           &statement, nullptr) != SQLITE_OK) {
        Fail(sql);
    }
    return statement;
}

Database::Running::Running(Database& owner, std::string_view sql, const std::vector<SqlValue>& values)
    : database(owner), statement(owner.Take(sql)) {
    int place = 0;
    for (const SqlValue& value : values) {
        // SQLite numbers parameters from 1, so the values {7, "a"} go to places 1 and 2. A
        // parameter without a value stays NULL.
        ++place;
        if (const auto* number = std::get_if<std::int64_t>(&value)) {
            sqlite3_bind_int64(statement, place, *number);
        } else if (const auto* text = std::get_if<std::string>(&value)) {
            sqlite3_bind_text(statement, place, text->data(), static_cast<int>(text->size()),
                              SQLITE_TRANSIENT);
        } else {
            const std::string& bytes = std::get<Blob>(value).bytes;
            sqlite3_bind_blob(statement, place, bytes.data(), static_cast<int>(bytes.size()),
                              SQLITE_TRANSIENT);
        }
    }
}

// The reset ends the query and its hold on the database, even when not all rows were read.
// Clearing the bindings keeps old values out of the next use. The key is the statement's own copy
// of the SQL, so it doesn't depend on the caller's string still being there.
Database::Running::~Running() {
    const std::string_view sql = sqlite3_sql(statement);
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    const auto found = database.m_idle.find(sql);
    auto& idle = found != database.m_idle.end() ? found->second : database.m_idle[std::string(sql)];
    idle.push_back(statement);
}

// True while there is a row to read, false at the end; anything else throws with the SQL in the
// message.
bool Database::Running::Step() {
    const int result = sqlite3_step(statement);
    if (result == SQLITE_ROW) return true;
    if (result != SQLITE_DONE) database.Fail(sqlite3_sql(statement));
    return false;
}

// IMMEDIATE takes the write lock at once, so waiting for another writer happens here and not
// halfway, between a read and the write that depends on it.
Transaction::Transaction(Database& database) : m_database(database) { m_database.Run("BEGIN IMMEDIATE"); }

Transaction::~Transaction() {
    if (!m_open) return;
    try {
        m_database.Run("ROLLBACK");
    } catch (const DatabaseError&) {  // SQLite has already rolled back by itself
    }
}

void Transaction::Commit() {
    m_database.Run("COMMIT");
    // Reached only when COMMIT succeeded; if it throws, m_open stays true and the destructor rolls
    // back.
    m_open = false;
}

}  // namespace services
