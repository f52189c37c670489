/*
 * Keeps the accounts of players: it makes them, finds them again by phone, changes name, title,
 * profile and icon, hands out items and moves an account to another phone. A handler reads its
 * fields from the Call, checks them, updates the tables, writes blocks of the reply and returns
 * SUCCESS or the code of a refusal. Identify, Restore, CreateUser and Transfer set call.user from
 * the device hash; the handlers that change a player need it set before. Since replies can get
 * lost, several handlers accept the same request twice without charging twice.
 */
#include "services/game/Users.h"

#include <algorithm>

#include "engine/asset/Image.h"
#include "engine/asset/PngSize.h"
#include "engine/base/Bytes.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "services/game/master/MasterTables.h"

namespace services {

using engine::DateTime;
using engine::Json;

namespace {

// Lower ids are left to the house's own players, 101 to 110. Identify makes no user outside this
// range.
constexpr int FIRST_USER = 1001;
constexpr int LAST_USER = 2'000'000'000;
constexpr int NAME_LENGTH = 6;
constexpr std::size_t BIGGEST_ICON = 512 * 1024;
constexpr int LONGEST_ICON_SIDE = 512;
constexpr std::size_t BIGGEST_SAVEDATA = 1u << 20;

constexpr std::string_view FIRST_NAMES[] = {
    "腰ぬけ丸",   "紙一重太郎", "うわの空",     "見切り発車",
    "石橋たたき", "三日坊主",   "仮免ロケット", "ぬれせんべ",
};

const TitleWordRow* FindWord(int id) {
    for (const TitleWordRow& row : TitleWordRows()) {
        if (row.id == id) return &row;
    }
    return nullptr;
}

const AnswerRow* FindAnswer(int id) {
    for (const AnswerRow& row : AnswerRows()) {
        if (row.id == id) return &row;
    }
    return nullptr;
}

// Spaces alone count as empty, but spaces around a name are kept and counted. The length is in
// UTF-16 units, so a character outside the basic plane takes two of the six.
int CheckName(std::string_view name) {
    if (engine::Trim(name).empty()) return NAME_EMPTY;
    if (engine::Utf16Length(name) > NAME_LENGTH) return NAME_TOO_LONG;
    // Looking at single bytes is enough: in UTF-8 the bytes of longer characters are all 0x80 or
    // above and can't be taken for these signs.
    const bool plain = std::none_of(name.begin(), name.end(), [](char c) {
        return static_cast<unsigned char>(c) < 0x20 || c == 0x7f ||
               std::string_view("\"\\[]{}").find(c) != std::string_view::npos;
    });
    return plain && engine::ValidUtf8(name) == name ? SUCCESS : NAME_REFUSED;
}

// Expects that `id` is unused and leaves call.user at it, which the callers rely on for what they
// do next.
void InsertUser(Call& call, int id, std::string_view name) {
    Database& db = call.db;
    const DateTime now = call.desk.Now();
    int friendCode = 0;
    do {
        // Gives 100'000'000 to 999'999'999, so a code has nine digits and is never the 0 that
        // SearchUser falls back to.
        friendCode = 100'000'000 + static_cast<int>(RandomNumber() % 900'000'000u);
    } while (db.Number("SELECT 1 FROM users WHERE friend_code = ?", friendCode));
    db.Run(
        "INSERT INTO users (id, device, name, friend_code, transfer_code, created, lives, life_start)"
        " VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        id, call.deviceHash, name, friendCode, RandomCode(12), now.ticks, LIVES_MAX, now.ticks);
    call.user = id;
    for (const int trigger : {1, 4}) {
        db.Run("INSERT INTO triggers (user, id, enable, result, date) VALUES (?, ?, 1, 0, 0)", id, trigger);
    }
    // A request is held as two rows, one from either side, because WriteTargets reads just the row
    // of the user who asks. Here the new player gets state 6 and the house player state 5.
    db.Run("INSERT INTO relations (user, other, state) SELECT ?, id, 6 FROM users WHERE bot = 2", id);
    db.Run("INSERT INTO relations (user, other, state) SELECT id, ?, 5 FROM users WHERE bot = 2", id);
    db.Run("INSERT INTO gifts (user, date, body, param) VALUES (?, ?, ?, ?)", id, now.ticks,
           "初出演のお祝いだ！\nダイア10個とライフ1個を\n楽屋に置いといたぞ！\n\n"
           "ダイアはアバターの着がえに、\nライフは度胸だめしに使うんだ！\n\n"
           "本番で泣いてもいいけど、\n楽屋のおべんとうは\nひとり1個までだゾ！",
           "1=1,2=10");
}

void NewUser(Call& call, std::string_view name) {
    int id = 0;
    do {
        // Identify can make a user under an id that the phone brings, ahead of the counter, so a
        // number may be taken already.
        id = static_cast<int>(call.desk.NextNumber("user", FIRST_USER));
    } while (call.db.Number("SELECT 1 FROM users WHERE id = ?", id));
    InsertUser(call, id, name);
}

// A whole user with title, answers and icon. 0: the next free number.
void MakeFinishedUser(Call& call, int id = 0) {
    engine::Random dice(RandomNumber());
    const std::string_view name = FIRST_NAMES[dice.Int(0, static_cast<int>(std::size(FIRST_NAMES)))];
    if (id > 0) {
        InsertUser(call, id, name);
    } else {
        NewUser(call, name);
    }
    // A draw of 2 gives 20 and the words 9021 and 9022. Both come from one draw, so the two halves
    // belong to the same pair.
    const int pair = dice.Int(0, 4) * 10;
    call.db.Run(
        "UPDATE users SET twoname_1 = ?, twoname_2 = ?, gender = 199, age = 299, area = 308, food = 401,"
        " animal = 505, face = ?, icon_ver = 1 WHERE id = ?",
        9001 + pair, 9002 + pair, dice.Next(), call.user);
}

// Callers refuse an empty hash first. Transfer empties the device of the former owner, so that
// this finds a single user.
std::optional<std::int64_t> OwnerOfDevice(Call& call) {
    return call.db.Number("SELECT id FROM users WHERE device = ?", call.deviceHash);
}

// The numbers are stored in `owned`, so changing one would turn saved items into another kind.
enum Owned { OWNED_AVATAR_SET = 1, OWNED_TITLE_WORD = 2, OWNED_CHALLENGE = 3 };

bool Owns(Call& call, Owned kind, int item) {
    return call.db
        .Number("SELECT 1 FROM owned WHERE user = ? AND kind = ? AND item = ?", call.user, kind, item)
        .has_value();
}

// False when he owns it already.
bool GiveItem(Call& call, Owned kind, int item) {
    return call.db.Run("INSERT OR IGNORE INTO owned (user, kind, item, date) VALUES (?, ?, ?, ?)", call.user,
                       kind, item, call.desk.Now().ticks) > 0;
}

// The play records are objects of numbers and short plain texts, some levels deep. Anything else would break
// the reply that carries them.
bool IsPlain(std::string_view text) {
    constexpr std::string_view SIGNS = "0123456789abcdefghijklmnopqrstuvwxyz-:/ ";
    return text.size() <= 32 && text.find_first_not_of(SIGNS) == std::string_view::npos;
}

// `levels` counts the maps that may still open: four nested ones pass and a fifth fails. In
// {"mg":{"1":{"1":5}}} three are used. Lists, true, false and null are refused, while an empty map
// passes.
bool IsRecord(const Json& value, int levels = 4) {
    if (!value.IsMap()) return value.IsNumber() || (value.IsText() && IsPlain(value.Text()));
    return levels > 0 && std::ranges::all_of(value.Entries(), [&](const Json::Entry& entry) {
               return !entry.first.empty() && IsPlain(entry.first) && IsRecord(entry.second, levels - 1);
           });
}

// Judges the text itself as well as its parsed value, because SaveRecords stores the text as it
// came and AddRecords puts that into replies.
bool AreRecords(std::string_view text) {
    constexpr std::string_view PARTS[] = {"ol", "pw", "fr", "ck", "mg", "fp"};
    bool isQuoted = false;  // nothing escaped, and no space between the values
    for (const char c : text) {
        // Toggles at each quote. This holds because a backslash ends the check, so no quote can be
        // an escaped one.
        isQuoted ^= c == '"';
        if (c == '\\' || (c <= ' ' && !isQuoted)) return false;
    }
    const std::optional<Json> records = Json::Parse(text);
    return records && records->IsMap() && IsRecord(*records) &&
           std::ranges::all_of(records->Entries(), [&](const Json::Entry& part) {
               return std::ranges::find(PARTS, part.first) != std::end(PARTS);
           });
}

void AddRecords(Call& call, int id) {
    if (const auto records = call.db.Text("SELECT savedata FROM users WHERE id = ?", id))
        call.blocks.AddEmbedded("savedata", *records);
}

}  // namespace

bool IsDeviceId(std::string_view appid) {
    return !engine::Trim(appid).empty() && appid.size() <= 256 && !engine::IsSharedDeviceId(appid);
}

// Sets call.user on success. A known id needs the device that it's bound to; an earlier device
// gets MOVED_AWAY. An unknown id in range becomes a finished user if the setting allows it and the
// device has no user yet.
int Identify(Call& call) {
    const int id = call.Int("userid");
    if (id <= 0 || call.deviceHash.empty()) return NO_USER;
    std::string device;
    // Kept apart from `device`, because a user whose phone was taken over by a transfer exists
    // without one.
    bool exists = false;
    call.db.Each(
        "SELECT device FROM users WHERE id = ?",
        [&](const Row& row) {
            exists = true;
            device = row.Text(0);
        },
        id);
    if (!exists) {
        if (id < FIRST_USER || id > LAST_USER || OwnerOfDevice(call)) return NO_USER;
        if (call.desk.Setting("finished_users") != 1) return NO_USER;
        MakeFinishedUser(call, id);
        return SUCCESS;
    }
    if (device == call.deviceHash) {
        call.user = id;
        return SUCCESS;
    }
    const bool moved =
        call.db.Number("SELECT 1 FROM former_devices WHERE user = ? AND device = ?", id, call.deviceHash)
            .has_value();
    return moved ? MOVED_AWAY : NO_USER;
}

// Handlers call this after their update, so the phone gets the new values. The block stays open
// until the end, which places the three bests and the records inside it.
void WriteUser(Call& call, bool withSaveData) {
    call.blocks.Object("user_data");
    // A phone keeps what a reply leaves out, but the season's answer can be taken back.
    call.AddFields(R"(SELECT id, name, 0 AS status, friend_code AS friend_id, 1 AS name_exist, name_status,
                             name_ver, icon IS NOT NULL OR face IS NOT NULL AS icon_exist, icon_status,
                             icon_ver, twoname_1, twoname_2, gender, age, area, food, animal,
                             ifnull(season, -1) AS season, ifnull(answer, -1) AS answer
                      FROM users WHERE id = ?)",
                   call.user);
    call.WriteObject("rankmax_all", R"(SELECT best_all_rank AS rank, best_all_score AS score,
                                              best_all_season AS season
                                       FROM users WHERE id = ?)",
                     call.user);
    call.WriteObject("rankmax_area", R"(SELECT best_area_rank AS rank, best_area_score AS score,
                                               best_area_season AS season, best_area_area AS area
                                        FROM users WHERE id = ?)",
                     call.user);
    call.WriteObject("rankmax_answer", R"(SELECT best_answer_rank AS rank, best_answer_score AS score,
                                                 best_answer_season AS season, best_answer_answer AS answer
                                          FROM users WHERE id = ?)",
                     call.user);
    if (withSaveData) AddRecords(call, call.user);
    call.blocks.End();
}

void WriteItems(Call& call) {
    call.WriteObject("user_item", "SELECT life_pay, life_case, diamond, retry_ticket FROM users WHERE id = ?",
                     call.user);
}

void WriteOwned(Call& call) {
    struct BlockRow {
        std::string_view block, key;
        Owned kind;
    };
    constexpr BlockRow BLOCKS[] = {{"user_avatar", "avatar_id", OWNED_AVATAR_SET},
                                   {"user_twoname", "twoname_id", OWNED_TITLE_WORD},
                                   {"user_challenge", "challenge_id", OWNED_CHALLENGE}};
    for (const BlockRow& row : BLOCKS) {
        const std::string sql = "SELECT item AS " + std::string(row.key) +
                                ", date_text(date) AS get_date FROM owned WHERE user = ? AND kind = ?";
        call.WriteList(row.block, sql, call.user, row.kind);
    }
}

void WriteTransferCode(Call& call) {
    call.WriteObject("transcode",
                     "SELECT transfer_code AS code, transfer_count AS count FROM users WHERE id = ?",
                     call.user);
}

// The size is looked at before a user's records go in, so the text can pass the limit by one set
// of records. Users after that still appear, without theirs.
void WriteTargets(Call& call, const std::vector<int>& ids, bool withSaveData) {
    call.blocks.Array("target_user");
    for (const int id : ids) {
        if (id <= 0) continue;
        call.blocks.Object();
        // The left join keeps players with no relation to the asking user; their status and block
        // come out as 0.
        call.AddFields(R"(SELECT id AS uid, 0 AS status, friend_code AS friend_id, 1 AS name_exist, name,
                                 name_status, name_ver, ifnull(state, 0) AS friend_status,
                                 ifnull(block, 0) AS friend_block, twoname_1, twoname_2, gender, age, area,
                                 food, animal, season, answer
                          FROM users LEFT JOIN relations ON relations.user = ? AND relations.other = id
                          WHERE id = ?)",
                       call.user, id);
        // Ordinary records are a few thousand characters; a list of giants would stop all others.
        if (withSaveData && call.blocks.Text().size() < BIGGEST_SAVEDATA) AddRecords(call, id);
        call.blocks.End();
    }
    call.blocks.End();
}

int Restore(Call& call) {
    if (call.deviceHash.empty()) return NO_USER;
    if (const auto owner = OwnerOfDevice(call)) {
        call.user = static_cast<int>(*owner);
    } else if (call.desk.Setting("finished_users") == 1) {
        MakeFinishedUser(call);
    } else {
        return NO_USER;
    }
    const auto count = call.db.Number("SELECT transfer_count FROM users WHERE id = ?", call.user);
    call.blocks.Object("restore").Add("user_id", call.user).Add("tc", count.value_or(0)).End();
    return SUCCESS;
}

int CreateUser(Call& call) {
    if (call.deviceHash.empty()) return NO_USER;
    const std::string& name = call.Text("name");
    if (const int code = CheckName(name); code != SUCCESS) return code;
    // The reply to an earlier try may have been lost: the same phone then only names its user anew.
    if (const auto owner = OwnerOfDevice(call)) {
        call.user = static_cast<int>(*owner);
        // Leaves name_day and name_changes alone, so this doesn't use up the day's change in
        // ChangeName.
        call.db.Run("UPDATE users SET name = ? WHERE id = ?", name, call.user);
    } else {
        NewUser(call, name);
    }
    return SUCCESS;
}

int ChangeName(Call& call) {
    const std::string& name = call.Text("name");
    if (const int code = CheckName(name); code != SUCCESS) return code;
    // Again after a lost reply; and who was refused may try another name on the same day.
    const auto status =
        call.db.Number("SELECT name_status FROM users WHERE id = ? AND name = ?", call.user, name);
    // True just when the user already bears this very name and it wasn't refused; the repeat then
    // costs no change.
    if (status == NAME_OK) {
        WriteUser(call, false);
        return SUCCESS;
    }
    const bool wasRefused =
        call.db.Number("SELECT 1 FROM users WHERE id = ? AND name_status <> ?", call.user, NAME_OK)
            .has_value();
    const std::string today = call.desk.Now().Format("yyyy-MM-dd");
    const int allowed = call.desk.Setting("names_a_day", 1);
    const auto changes =
        call.db.Number("SELECT name_changes FROM users WHERE id = ? AND name_day = ?", call.user, today);
    // With one change a day the first finds 0 and stores 1, and the second finds 1 and is turned
    // down. A count from another day isn't found and stands for 0. A setting of 0 or less lifts
    // the limit.
    if (!wasRefused && allowed > 0 && changes.value_or(0) >= allowed) return NAME_CHANGED_TODAY;
    call.db.Run(
        "UPDATE users SET name = ?, name_status = ?, name_ver = name_ver + 1, name_day = ?, name_changes = ?"
        " WHERE id = ?",
        name, NAME_OK, today, changes.value_or(0) + (wasRefused ? 0 : 1), call.user);
    WriteUser(call, false);
    return SUCCESS;
}

int ChangeTitle(Call& call) {
    const int ids[] = {call.Int("param1"), call.Int("param2")};
    const TitleWordRow::Side sides[] = {TitleWordRow::LEFT, TitleWordRow::RIGHT};
    // Both words are checked before anything is written, so a bad second word leaves the old title
    // whole.
    for (int i = 0; i < 2; ++i) {
        const TitleWordRow* word = FindWord(ids[i]);
        if (!word) return WORD_NOT_OWNED;
        if (word->side != sides[i]) return WORD_ON_WRONG_SIDE;
        if (word->way != TitleWordRow::FREE && !Owns(call, OWNED_TITLE_WORD, word->id)) return WORD_NOT_OWNED;
    }
    call.db.Run("UPDATE users SET twoname_1 = ?, twoname_2 = ? WHERE id = ?", ids[0], ids[1], call.user);
    WriteUser(call, false);
    return SUCCESS;
}

int ChangeProfile(Call& call) {
    struct FieldRow {
        int questionId;
        const char *field, *sql;
    };
    constexpr FieldRow FIELDS[] = {{1, "gender", "UPDATE users SET gender = ? WHERE id = ?"},
                                   {2, "age", "UPDATE users SET age = ? WHERE id = ?"},
                                   {3, "area", "UPDATE users SET area = ? WHERE id = ?"},
                                   {4, "food", "UPDATE users SET food = ? WHERE id = ?"},
                                   {5, "animal", "UPDATE users SET animal = ? WHERE id = ?"}};
    // A field that is absent or holds an answer to another question is passed over, and the others
    // are still stored. The reply then shows what was kept.
    for (const FieldRow& row : FIELDS) {
        const AnswerRow* answer = FindAnswer(call.Int(row.field));
        if (answer && answer->questionId == row.questionId) call.db.Run(row.sql, answer->id, call.user);
    }
    WriteUser(call, false);
    return SUCCESS;
}

int ChangeIcon(Call& call) {
    const std::string& icon = call.Text("icon");
    const auto bytes = engine::AsBytes(icon);
    // The checks run from cheap to costly: length, then the sides, and the full decoding last, so
    // an oversized picture is never unpacked.
    if (icon.size() > BIGGEST_ICON || !engine::IsPngWithin(bytes, LONGEST_ICON_SIDE) ||
        !engine::DecodePng(bytes))
        return BAD_ICON;
    // Versions run from 1 to 255 and then begin again at 1: 254 gives 255, and 255 gives 1. A new
    // icon thus never gets 0.
    call.db.Run("UPDATE users SET icon = ?, icon_status = ?, icon_ver = icon_ver % 255 + 1 WHERE id = ?",
                Blob{icon}, ICON_OK, call.user);
    WriteUser(call, false);
    return SUCCESS;
}

int GetUsers(Call& call) {
    std::vector<int> ids;
    for (const int id : call.Ids("targetid")) {
        if (std::find(ids.begin(), ids.end(), id) == ids.end()) ids.push_back(id);
    }
    WriteTargets(call, ids, call.Int("svflg") == 1);
    return SUCCESS;
}

int SearchUser(Call& call) {
    // Takes out full-width and plain spaces, so "123 456 789" is found as 123456789. Text that is
    // no number becomes 0, which no friend code is.
    std::string code = engine::Replace(call.Text("fcode"), "　", "");
    std::erase(code, ' ');
    const auto number = engine::ParseInt(code);
    const auto id = call.db.Number("SELECT id FROM users WHERE friend_code = ?", number.value_or(0));
    if (!id) return NO_SUCH_PLAYER;
    WriteTargets(call, {static_cast<int>(*id)}, false);
    return SUCCESS;
}

int SaveRecords(Call& call) {
    const std::string& records = call.Text("savedata");
    if (records.size() > BIGGEST_SAVEDATA || !AreRecords(records)) return BAD_REQUEST;
    call.db.Run("UPDATE users SET savedata = ? WHERE id = ?", records, call.user);
    return SUCCESS;
}

int BuyAvatarSet(Call& call) {
    const int id = call.Int("target");
    for (const AvatarSetRow& set : AvatarSetRows()) {
        if (set.id != id || set.way != AvatarSetRow::DIAMONDS) continue;
        // Who owns it asks again because the reply got lost.
        if (!Owns(call, OWNED_AVATAR_SET, id) &&
            call.db.Run("UPDATE users SET diamond = diamond - ?1 WHERE id = ?2 AND diamond >= ?1", set.price,
                        call.user) == 0) {
            // The update checks and pays in one statement: with 50 diamonds and a price of 80 it
            // changes no row, so a purchase can't push the balance below 0.
            return TOO_FEW_DIAMONDS;
        }
        GiveItem(call, OWNED_AVATAR_SET, id);
        WriteItems(call);
        WriteOwned(call);
        return SUCCESS;
    }
    return NO_SUCH_ITEM;
}

int ClearChallenges(Call& call) {
    for (const int id : call.Ids("ids")) {
        for (const ChallengeRow& row : ChallengeRows()) {
            // GiveItem is false for a challenge cleared before, so a repeated id brings no second
            // reward.
            if (row.id != id || !GiveItem(call, OWNED_CHALLENGE, id)) continue;
            GiveItem(call, row.reward == ChallengeRow::AVATAR_SET ? OWNED_AVATAR_SET : OWNED_TITLE_WORD,
                     row.rewardId);
        }
    }
    WriteOwned(call);
    return SUCCESS;
}

// An answer holds for the season: sending the same one again succeeds, a different one is refused.
// One stored for an earlier season isn't found and gets overwritten.
int AnswerSeasonQuestion(Call& call) {
    const DateTime now = call.desk.Now();
    const Season season = SeasonAt(now);
    if (now > season.end) return SEASON_OVER;
    const int answer = call.Int("answer");
    if (const auto given =
            call.db.Number("SELECT answer FROM users WHERE id = ? AND season = ?", call.user, season.id)) {
        if (given != answer) return ALREADY_ANSWERED;
        WriteUser(call, false);
        return SUCCESS;
    }
    const auto answers = SeasonAnswerRows();
    const bool fits = std::any_of(answers.begin(), answers.end(), [&](const SeasonAnswerRow& row) {
        return row.id == answer && row.questionId == season.questionId;
    });
    if (!fits) return NO_SUCH_ANSWER;
    call.db.Run("UPDATE users SET season = ?, answer = ? WHERE id = ?", season.id, answer, call.user);
    WriteUser(call, false);
    return SUCCESS;
}

int Transfer(Call& call) {
    const std::string& name = call.Text("name");
    const std::string code = engine::ToUpper(engine::Trim(call.Text("code")));
    if (call.deviceHash.empty()) return NO_USER;
    if (CheckName(name) != SUCCESS) return TRANSFER_NAME_UNKNOWN;
    // A sender turned down here gets the answer for a wrong code, before any code is looked up.
    if (!call.desk.transfers.Allow(call.desk.Now(), call.from)) return TRANSFER_CODE_WRONG;
    // Bots are left out, so a house player can't be moved to a phone.
    const auto id =
        call.db.Number("SELECT id FROM users WHERE name = ? AND transfer_code = ? AND bot = 0", name, code);
    if (!id) {
        // The reply to the first try may have been lost: this phone has the account already.
        const auto taken = call.db.Number(
            "SELECT id FROM users JOIN used_codes ON user = id AND used_codes.device = users.device"
            " WHERE code = ? AND name = ? AND users.device = ?",
            code, name, call.deviceHash);
        // The join asks that the account is still on the phone that used the code. Once it has
        // moved on, the old phone gets TRANSFER_CODE_USED instead.
        if (taken) {
            call.user = static_cast<int>(*taken);
            return SUCCESS;
        }
        if (call.db.Number("SELECT 1 FROM used_codes WHERE code = ?", code)) return TRANSFER_CODE_USED;
        const bool known = call.db.Number("SELECT 1 FROM users WHERE name = ?", name).has_value();
        return known ? TRANSFER_CODE_WRONG : TRANSFER_NAME_UNKNOWN;
    }
    call.user = static_cast<int>(*id);
    // The phone that it leaves is told so; a user that was on this phone waits for its own transfer code.
    call.db.Run(
        "INSERT OR IGNORE INTO former_devices (user, device) SELECT id, device FROM users"
        " WHERE id = ? AND device IS NOT NULL",
        call.user);
    // Has to follow the insert: where the user is on this phone already, the insert has just
    // listed this phone as left.
    call.db.Run("DELETE FROM former_devices WHERE user = ? AND device = ?", call.user, call.deviceHash);
    // Has to come before the last update. After it, this would unbind the user that was just moved
    // here.
    call.db.Run("UPDATE users SET device = NULL WHERE device = ?", call.deviceHash);
    call.db.Run("INSERT INTO used_codes (code, user, device) VALUES (?, ?, ?)", code, call.user,
                call.deviceHash);
    // The new code replaces the used one, so a code works once. The used_codes row above keeps the
    // old one for a phone that asks again.
    call.db.Run(
        "UPDATE users SET device = ?, transfer_count = transfer_count + 1, transfer_code = ? WHERE id = ?",
        call.deviceHash, RandomCode(12), call.user);
    return SUCCESS;
}

}  // namespace services
