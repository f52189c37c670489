// What all calls of the game server share: the database, the clock, the settings, and the call at hand.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/kernel/Time.h"
#include "engine/net/HttpForm.h"
#include "services/base/Database.h"
#include "services/base/JsonWriter.h"

namespace services {

// Results of a call, as the phones know them.
enum Code {
    SUCCESS = 200,
    NO_USER = 201,
    NAME_EMPTY = 202,
    NAME_TOO_LONG = 203,
    NAME_REFUSED = 204,
    TRANSFER_CODE_USED = 207,
    TRANSFER_CODE_WRONG = 208,
    TRANSFER_NAME_UNKNOWN = 209,
    MOVED_AWAY = 210,
    TOO_MANY_FRIENDS = 212,
    TARGET_HAS_TOO_MANY_FRIENDS = 213,
    NO_FILM = 216,
    NAME_CHANGED_TODAY = 217,
    TOO_MANY_BLOCKS = 222,
    WORD_NOT_OWNED = 251,
    WORD_ON_WRONG_SIDE = 252,
    ALREADY_ANSWERED = 253,
    SEASON_OVER = 254,
    NO_SUCH_ANSWER = 255,
    BAD_REQUEST = 400,
    NO_SUCH_GAME_TYPE = 401,
    DATABASE_FAILED = 410,
    BAD_ICON = 430,
    NO_SUCH_PLAYER = 513,
    NO_SUCH_ITEM = 515,
    TOO_FEW_DIAMONDS = 516,
    NO_SUCH_DAY = 519,
    NO_LIFE_LEFT = 521,
    MAINTENANCE = 900,
    UPDATE_NEEDED = 901,
};

// How names and pictures were judged: 10 at once. Somebody may refuse one by setting the column name_status
// or icon_status of "users" to 11, also while the server runs.
constexpr int NAME_OK = 10;
constexpr int ICON_OK = 10;

constexpr int FRIENDS_MAX = 99;
constexpr int BLOCKS_MAX = 99;
constexpr int LIVES_MAX = 5;
constexpr int LIFE_SECONDS = 900;
constexpr int SURVEY_LIVES = 1;

// Guesses of transfer codes are counted for every address. A count for names would only lock out their
// owners: the codes are too long to be guessed from many addresses.
class TransferGuard {
public:
    bool Allow(engine::DateTime now, const std::string& from);

private:
    std::map<std::string, std::vector<engine::DateTime>> m_tries;
};

class Desk {
public:
    Desk(const std::string& file, std::shared_ptr<engine::Clock> clock);

    engine::DateTime Now() const {
        return {m_clock->WallTicks() / engine::DateTime::SECOND * engine::DateTime::SECOND};
    }
    int Setting(std::string_view name, int otherwise = 0);
    std::string SettingText(std::string_view name);
    void SetSetting(std::string_view name, std::string_view value);
    // The next number of a row that never repeats one.
    std::int64_t NextNumber(std::string_view name, std::int64_t first);

    Database db;
    TransferGuard transfers;

private:
    std::shared_ptr<engine::Clock> m_clock;
};

// One call of one phone. What a handler writes into `blocks` is sent only with SUCCESS, and only then its
// changes are kept.
class Call {
public:
    Call(Desk& desk_, std::vector<engine::FormField> fields, std::string_view from_)
        : desk(desk_), db(desk_.db), from(from_), m_fields(std::move(fields)) {
        blocks.Object();
    }

    const std::string& Text(std::string_view name) const;  // empty when absent
    int Int(std::string_view name, int otherwise = 0) const;
    bool Has(std::string_view name) const;
    std::vector<int> Ids(std::string_view name) const;  // joined by ","; strangers to numbers are left out

    // A block that a query fills: its columns are named like the fields.
    template <typename... Values>
    void WriteObject(std::string_view block, std::string_view sql, const Values&... values) {
        blocks.Object(block);
        AddFields(sql, values...);
        blocks.End();
    }
    template <typename... Values>
    void WriteList(std::string_view block, std::string_view sql, const Values&... values) {
        blocks.Array(block);
        AddObjects(sql, values...);
        blocks.End();
    }
    // The same into a block that is open already.
    template <typename... Values>
    void AddFields(std::string_view sql, const Values&... values) {
        db.Each(sql, [this](const Row& row) { row.AddTo(blocks); }, values...);
    }
    template <typename... Values>
    void AddObjects(std::string_view sql, const Values&... values) {
        db.Each(sql, [this](const Row& row) { row.AddTo(blocks.Object()), blocks.End(); }, values...);
    }

    Desk& desk;
    Database& db;
    JsonWriter blocks;
    std::string from;
    std::string deviceHash;  // of "appid"
    int user = 0;
    std::string token;  // sent with the reply: lets the user into rooms

private:
    std::vector<engine::FormField> m_fields;
};

// From the system's own randomness, so that nobody guesses them.
std::uint32_t RandomNumber();
std::string RandomCode(std::size_t length);  // letters and digits that can't be mistaken for each other

}  // namespace services
