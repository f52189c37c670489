/*
 * Sets up the game server's database and gives the calls their common tools. The constructor of
 * Desk creates tables, adds columns that older files lack and then installs triggers, in that
 * order, and can do so again on a file that is set up already. Settings and counters live in that
 * database, while TransferGuard keeps its tries in memory, so a restart forgets them. Call reads
 * the form fields of a single request, with fallbacks for absent or malformed ones.
 */
#include "services/game/Desk.h"

#include "engine/base/Digest.h"
#include "engine/base/Text.h"

namespace services {

namespace {

// IF NOT EXISTS leaves a table of an older file as it is, so a new column has to be in
// LATER_COLUMNS to arrive there. A new file goes through that list too, which is how it gets
// name_status and icon_status.
constexpr const char* TABLES = R"sql(
CREATE TABLE IF NOT EXISTS settings (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS numbers (name TEXT PRIMARY KEY, next INTEGER NOT NULL) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS users (
    id INTEGER PRIMARY KEY,
    device TEXT UNIQUE,                 -- SHA-256 of the phone's id
    name TEXT NOT NULL,
    name_ver INTEGER NOT NULL DEFAULT 1,
    name_day TEXT, name_changes INTEGER NOT NULL DEFAULT 0,
    friend_code INTEGER NOT NULL UNIQUE,
    token TEXT,
    transfer_code TEXT NOT NULL UNIQUE,
    transfer_count INTEGER NOT NULL DEFAULT 0,
    created INTEGER NOT NULL,
    twoname_1 INTEGER, twoname_2 INTEGER,
    gender INTEGER, age INTEGER, area INTEGER, food INTEGER, animal INTEGER,
    season INTEGER, answer INTEGER,
    icon BLOB, icon_ver INTEGER NOT NULL DEFAULT 0,
    face INTEGER,                       -- an icon that is drawn when somebody asks for it
    lives INTEGER NOT NULL, life_start INTEGER NOT NULL,
    life_pay INTEGER NOT NULL DEFAULT 0, life_case INTEGER NOT NULL DEFAULT 0,
    diamond INTEGER NOT NULL DEFAULT 0, retry_ticket INTEGER NOT NULL DEFAULT 0,
    film_started INTEGER NOT NULL DEFAULT 0,
    savedata TEXT,
    best_all_rank INTEGER, best_all_score INTEGER, best_all_season INTEGER,
    best_area_rank INTEGER, best_area_score INTEGER, best_area_season INTEGER, best_area_area INTEGER,
    best_answer_rank INTEGER, best_answer_score INTEGER, best_answer_season INTEGER, best_answer_answer INTEGER,
    bot INTEGER NOT NULL DEFAULT 0      -- 1 takes every friend request, 2 asks every new player
);
CREATE INDEX IF NOT EXISTS users_name ON users (name);
CREATE TABLE IF NOT EXISTS former_devices (user INTEGER, device TEXT, PRIMARY KEY (user, device)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS used_codes (code TEXT PRIMARY KEY, user INTEGER, device TEXT) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS relations (
    user INTEGER, other INTEGER, state INTEGER NOT NULL DEFAULT 0, block INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (user, other)) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS owned (     -- kind: 1 avatar set, 2 title word, 3 cleared challenge
    user INTEGER, kind INTEGER, item INTEGER, date INTEGER NOT NULL,
    PRIMARY KEY (user, kind, item)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS triggers (
    user INTEGER, id INTEGER, enable INTEGER NOT NULL, result INTEGER NOT NULL, date INTEGER NOT NULL,
    PRIMARY KEY (user, id)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS days (
    user INTEGER, date TEXT, score INTEGER, point INTEGER, info TEXT, streak INTEGER, fix INTEGER,
    rewarded INTEGER NOT NULL, removed INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (user, date)) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS rooms (id INTEGER PRIMARY KEY, type INTEGER NOT NULL, creator INTEGER NOT NULL, games TEXT);
CREATE TABLE IF NOT EXISTS room_players (room INTEGER, user INTEGER, PRIMARY KEY (room, user)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS room_lives (room INTEGER, user INTEGER, PRIMARY KEY (room, user)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS game_results (
    room INTEGER, number INTEGER, user INTEGER, game INTEGER, place INTEGER, score INTEGER,
    PRIMARY KEY (room, number, user)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS match_results (
    room INTEGER, user INTEGER, place INTEGER NOT NULL, score INTEGER NOT NULL, season INTEGER NOT NULL,
    PRIMARY KEY (room, user)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS match_results_season ON match_results (season, user, score);

CREATE TABLE IF NOT EXISTS gifts (
    id INTEGER PRIMARY KEY, user INTEGER NOT NULL, date INTEGER NOT NULL, body TEXT NOT NULL, param TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS gifts_user ON gifts (user);
CREATE TABLE IF NOT EXISTS notices (   -- without a user: for everybody
    id INTEGER PRIMARY KEY, user INTEGER, date INTEGER NOT NULL, title TEXT NOT NULL, body TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS notices_read (user INTEGER, notice INTEGER, PRIMARY KEY (user, notice)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS warnings (id INTEGER PRIMARY KEY, user INTEGER NOT NULL, body TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS warnings_user ON warnings (user);
CREATE TABLE IF NOT EXISTS ad_results (
    kind TEXT, code TEXT, type INTEGER, count INTEGER NOT NULL, PRIMARY KEY (kind, code, type)) WITHOUT ROWID;
)sql";

// What tables of an older server lack.
struct ColumnRow {
    const char *table, *column, *type;
};
// SQLite adds a NOT NULL column only with a default other than NULL, since the rows already there
// need a value.
constexpr ColumnRow LATER_COLUMNS[] = {
    {"used_codes", "user", "INTEGER"},
    {"used_codes", "device", "TEXT"},
    {"users", "name_status", "INTEGER NOT NULL DEFAULT 10"},
    {"users", "icon_status", "INTEGER NOT NULL DEFAULT 10"},
};

// A refusal by hand is news to the phone that sent the name or picture only with a new version.
constexpr const char* REVIEWS = R"sql(
CREATE TRIGGER IF NOT EXISTS name_refused AFTER UPDATE OF name_status ON users
    WHEN new.name_status = 11 AND old.name_status <> 11
    BEGIN UPDATE users SET name_ver = name_ver + 1 WHERE id = new.id; END;
CREATE TRIGGER IF NOT EXISTS icon_refused AFTER UPDATE OF icon_status ON users
    WHEN new.icon_status = 11 AND old.icon_status <> 11
    BEGIN UPDATE users SET icon_ver = icon_ver % 255 + 1 WHERE id = new.id; END;
)sql";

void AddLaterColumns(Database& db) {
    for (const ColumnRow& row : LATER_COLUMNS) {
        // The query gives 1 for a column that exists and nothing otherwise, so a second start
        // skips them all. Without this check ALTER TABLE would fail on a column that is there.
        if (db.Number("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", row.table, row.column)) continue;
        db.Script(
            ("ALTER TABLE " + std::string(row.table) + " ADD COLUMN " + row.column + " " + row.type).c_str());
    }
}

}  // namespace

bool TransferGuard::Allow(engine::DateTime now, const std::string& from) {
    constexpr std::size_t TRIES = 5;
    const auto isOld = [&](engine::DateTime time) {
        // A time later than now counts as old too; otherwise a clock set back would keep an
        // address locked out until it had caught up.
        return time.ticks <= now.ticks - engine::DateTime::MINUTE || time > now;
    };
    // Forgets addresses whose latest try is old, so the map doesn't keep each one that ever asked.
    // back() needs a list that isn't empty: Allow leaves none behind, since it either adds a try
    // or refuses with five present.
    std::erase_if(m_tries, [&](const auto& entry) { return isOld(entry.second.back()); });
    std::vector<engine::DateTime>& tries = m_tries[from];
    std::erase_if(tries, isOld);
    // A refused try isn't noted and so doesn't lengthen the wait: after tries at 0, 10, 20, 30 and
    // 40 seconds one at 50 is refused, and one at 60 is allowed, the first being a minute old.
    if (tries.size() >= TRIES) return false;
    tries.push_back(now);
    return true;
}

Desk::Desk(const std::string& file, std::shared_ptr<engine::Clock> clock)
    : db(file), m_clock(clock ? std::move(clock) : engine::MakeSystemClock()) {
    db.Script(TABLES);
    AddLaterColumns(db);
    // Last, as the triggers watch columns that AddLaterColumns adds. On a refusal the icon's
    // version goes up to 255 and then starts again at 1, so it doesn't return to 0, the default of
    // a new user.
    db.Script(REVIEWS);
}

int Desk::Setting(std::string_view name, int otherwise) {
    return engine::ParseInt(SettingText(name)).value_or(otherwise);
}

std::string Desk::SettingText(std::string_view name) {
    return db.Text("SELECT value FROM settings WHERE name = ?", name).value_or(std::string());
}

void Desk::SetSetting(std::string_view name, std::string_view value) {
    db.Run("INSERT OR REPLACE INTO settings (name, value) VALUES (?, ?)", name, value);
}

// `first` matters only while the name has no row: with 100, the row goes in as 100, the update
// makes it 101 and 100 is returned. The next call gives 101, whatever `first` is.
std::int64_t Desk::NextNumber(std::string_view name, std::int64_t first) {
    db.Run("INSERT OR IGNORE INTO numbers (name, next) VALUES (?, ?)", name, first);
    db.Run("UPDATE numbers SET next = next + 1 WHERE name = ?", name);
    return *db.Number("SELECT next - 1 FROM numbers WHERE name = ?", name);
}

const std::string& Call::Text(std::string_view name) const {
    // Static, because a reference is returned and has to outlive the function.
    static const std::string NONE;
    for (const engine::FormField& field : m_fields) {
        if (field.name == name) return field.value;
    }
    return NONE;
}

int Call::Int(std::string_view name, int otherwise) const {
    return engine::ParseInt(Text(name)).value_or(otherwise);
}

bool Call::Has(std::string_view name) const {
    for (const engine::FormField& field : m_fields) {
        if (field.name == name) return true;
    }
    return false;
}

std::vector<int> Call::Ids(std::string_view name) const {
    constexpr std::size_t MOST = 200;
    std::vector<int> ids;
    for (const std::string& piece : engine::Split(Text(name), ",")) {
        // Order and duplicates stay; "3,x,7" gives 3 and 7. Past 200 numbers the rest is dropped
        // without an error.
        if (const auto id = engine::ParseInt(piece); id && ids.size() < MOST) ids.push_back(*id);
    }
    return ids;
}

std::uint32_t RandomNumber() {
    const engine::Bytes bytes = engine::RandomBytes(4);
    return engine::ByteReader(bytes).UInt32();
}

std::string RandomCode(std::size_t length) {
    constexpr std::string_view SIGNS = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
    std::string code;
    // The 32 signs divide the 256 values of a byte evenly, so each sign comes up equally often: 37
    // % 32 = 5 gives '7'. With 30 signs the first ones would be favoured.
    for (const std::uint8_t byte : engine::RandomBytes(length)) code += SIGNS[byte % SIGNS.size()];
    return code;
}

}  // namespace services
