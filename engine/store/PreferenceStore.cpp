/*
 * Keeps text entries in one SQLite table and changes them in single transactions. Set and Delete
 * only note a change in m_changes, where Get looks first; Flush writes the changes out and forgets
 * them after the commit. The constructor checks the file and, when it is damaged, carries the
 * readable entries into a fresh store that takes its place. m_isUnread is set when a read fails
 * for another reason than damage or a missing table, or when the rescue can't be written, and
 * makes Flush refuse.
 */
#include "engine/store/PreferenceStore.h"

#include <sqlite3.h>

#include <filesystem>
#include <system_error>

namespace engine {

namespace {

struct StatementEnd {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, StatementEnd>;

}  // namespace

struct PreferenceStore::File {
    sqlite3* database = nullptr;
    std::string damage;  // what was found to be wrong with the file

    explicit File(const std::string& path) {
        // The result is not needed here: SQLite reads the file only with the first statements, so
        // a file that is no database shows up in Prepare.
        sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &database);
        sqlite3_busy_timeout(database, 2000);
    }
    ~File() { sqlite3_close(database); }

    // Without a forced write to the disk after each change: a killed game loses nothing, a phone whose
    // battery drops out may go back to an earlier state, whole as well.
    bool Prepare() {
        // The chain ends at the first failure, so that the connection's error code still tells
        // IsDamaged what went wrong.
        return Run("PRAGMA journal_mode = WAL") && Run("PRAGMA synchronous = NORMAL") && MakeTable() &&
               IsWhole();
    }
    bool MakeTable() {
        return Run("CREATE TABLE IF NOT EXISTS entry (key TEXT PRIMARY KEY, text TEXT NOT NULL)");
    }
    bool HasNoTable() const { return (sqlite3_errcode(database) & 0xFF) == SQLITE_ERROR; }  // nor entries
    bool IsWhole() {
        Statement check = Make("PRAGMA quick_check(1)");
        if (!check || sqlite3_step(check.get()) != SQLITE_ROW) return false;
        std::string found = Column(check, 0);
        if (found != "ok") damage = found;
        return damage.empty();
    }
    bool Run(const char* sql) { return sqlite3_exec(database, sql, nullptr, nullptr, nullptr) == SQLITE_OK; }
    bool IsDamaged() const {
        if (!damage.empty()) return true;
        // The low byte of an extended code is the basic one: 267 & 0xFF is 11, SQLITE_CORRUPT.
        int code = sqlite3_errcode(database) & 0xFF;
        return code == SQLITE_NOTADB || code == SQLITE_CORRUPT;
    }
    Statement Make(const char* sql) const {
        sqlite3_stmt* statement = nullptr;
        sqlite3_prepare_v2(database, sql, -1, &statement, nullptr);
        return Statement(statement);
    }
    // Of a damaged file: every entry that can still be read, by its key or from either end.
    std::map<std::string, std::string> Rest() const {
        std::map<std::string, std::string> rest;
        Statement keys = Make("SELECT key FROM entry ORDER BY key");
        // Each text is fetched by a statement of its own, so an unreadable one costs that entry
        // and the walk over the keys goes on.
        while (keys && sqlite3_step(keys.get()) == SQLITE_ROW) {
            std::string key = Column(keys, 0);
            Statement text = Make("SELECT text FROM entry WHERE key = ?");
            Bind(text, 1, key);
            if (text && sqlite3_step(text.get()) == SQLITE_ROW) rest.emplace(key, Column(text, 0));
        }
        // A scan ends at the first page it can't read, and the one from the other end gets what
        // lies behind it: with rows 5 and 6 of 9 broken, they give 1 to 4 and 9 to 7. An entry
        // already found stays, as emplace doesn't replace it.
        for (const char* order : {"", " DESC"}) {
            Statement all =
                Make((std::string("SELECT key, text FROM entry NOT INDEXED ORDER BY rowid") + order).c_str());
            while (all && sqlite3_step(all.get()) == SQLITE_ROW) rest.emplace(Column(all, 0), Column(all, 1));
        }
        return rest;
    }
    static void Bind(const Statement& statement, int place, std::string_view text) {
        // SQLITE_STATIC means that SQLite makes no copy: the text must stay alive and unchanged
        // until the statement has been stepped.
        sqlite3_bind_text(statement.get(), place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    }
    static std::string Column(const Statement& statement, int column) {
        const unsigned char* text = sqlite3_column_text(statement.get(), column);
        size_t size = static_cast<size_t>(sqlite3_column_bytes(statement.get(), column));
        return text ? std::string(reinterpret_cast<const char*>(text), size) : std::string();
    }
};

PreferenceStore::PreferenceStore(const std::string& path) : m_file(std::make_unique<File>(path)) {
    if (m_file->Prepare()) return;
    if (!m_file->IsDamaged()) {
        // A full disk, mostly: what tells several readers of each other needs room. One alone needs none.
        m_file = nullptr;
        m_file = std::make_unique<File>(path);
        // Exclusive locking has to come before Prepare turns to the WAL, as only then SQLite does
        // without the shared memory file.
        if (m_file->Run("PRAGMA locking_mode = EXCLUSIVE") && m_file->Prepare()) return;
    }
    // Copied now, because the statements in Rest replace the message and closing the connection
    // frees it.
    m_problem = m_file->damage.empty() ? sqlite3_errmsg(m_file->database) : m_file->damage;
    if (!m_file->IsDamaged()) return;

    std::map<std::string, std::string> rest = m_file->Rest();
    m_file = nullptr;
    std::string fresh = path + ".new";
    std::error_code error;
    std::filesystem::remove(fresh, error);
    {
        // The inner block closes this store before the rename; closing moves its log into the main
        // file, which is then complete by itself.
        PreferenceStore store(fresh);
        for (auto& [key, text] : rest) store.Set(key, std::move(text));
        m_isUnread = !store.Flush();
    }
    if (m_isUnread) {  // no room for it now: the next start tries again
        // The damaged file stays where it is and still answers Get as far as it can, while
        // m_isUnread keeps Flush from writing to it.
        m_file = std::make_unique<File>(path);
        return;
    }
    // A file of this name is there all the time, in case the game is killed just now.
    std::filesystem::copy_file(path, path + ".damaged", std::filesystem::copy_options::overwrite_existing,
                               error);
    // They belong to the old file and must be gone before the rename, or SQLite could take them
    // for the fresh one's.
    for (const char* end : {"-wal", "-shm"}) std::filesystem::remove(path + end, error);
    std::filesystem::rename(fresh, path, error);
    m_file = std::make_unique<File>(path);
    m_file->Prepare();
}

PreferenceStore::~PreferenceStore() = default;

std::string PreferenceStore::Get(std::string_view key) const {
    if (auto change = m_changes.find(key); change != m_changes.end()) return change->second.value_or("");
    Statement statement = m_file->Make("SELECT text FROM entry WHERE key = ?");
    int result = SQLITE_ERROR;
    if (statement) {
        File::Bind(statement, 1, key);
        result = sqlite3_step(statement.get());
    }
    if (result == SQLITE_ROW) return File::Column(statement, 0);
    // SQLITE_DONE means that there is no such entry; everything else is a failed read.
    if (result != SQLITE_DONE) {
        m_problem = sqlite3_errmsg(m_file->database);
        m_isUnread = m_isUnread || !(m_file->IsDamaged() || m_file->HasNoTable());
    }
    return {};
}

void PreferenceStore::Set(std::string_view key, std::string text) {
    m_changes[std::string(key)] = std::move(text);
}

void PreferenceStore::Delete(std::string_view key) { m_changes[std::string(key)] = std::nullopt; }

bool PreferenceStore::Flush() {
    // Inside Together this reports success without writing; the outermost call does the writing
    // when its work is done.
    if (m_together > 0 || m_changes.empty()) return true;
    if (m_isUnread) return false;
    // IMMEDIATE takes the write lock at the start, so waiting for another writer happens here and
    // not halfway through the changes.
    bool done = m_file->Run("BEGIN IMMEDIATE") && m_file->MakeTable();
    if (done) {
        Statement set = m_file->Make(
            "INSERT INTO entry VALUES (?, ?) "
            "ON CONFLICT (key) DO UPDATE SET text = excluded.text");
        Statement remove = m_file->Make("DELETE FROM entry WHERE key = ?");
        done = set && remove;
        for (auto change = m_changes.begin(); done && change != m_changes.end(); ++change) {
            const Statement& statement = change->second ? set : remove;
            File::Bind(statement, 1, change->first);
            if (change->second) File::Bind(statement, 2, *change->second);
            done = sqlite3_step(statement.get()) == SQLITE_DONE;
            sqlite3_reset(statement.get());
        }
        done = done && m_file->Run("COMMIT");
    }
    if (done) {
        m_changes.clear();
        return true;
    }
    m_problem = sqlite3_errmsg(m_file->database);
    // Some errors, such as a full disk, may have ended the transaction already, and a failed BEGIN
    // opened none. The message is taken before, since ROLLBACK would replace it.
    if (sqlite3_get_autocommit(m_file->database) == 0) m_file->Run("ROLLBACK");
    return false;
}

bool PreferenceStore::Together(const std::function<void()>& work) {
    struct Hold {
        int& count;
        explicit Hold(int& c) : count(c) { ++count; }
        // Lowers the count even when the work throws; the changes then stay in m_changes for a
        // later Flush.
        ~Hold() { --count; }
    };
    {
        Hold hold(m_together);
        work();
    }
    return Flush();
}

std::vector<std::string> PreferenceStore::Keys() const {
    std::vector<std::string> keys;
    Statement statement = m_file->Make("SELECT key FROM entry ORDER BY key");
    while (statement && sqlite3_step(statement.get()) == SQLITE_ROW)
        keys.push_back(File::Column(statement, 0));
    return keys;
}

}  // namespace engine
