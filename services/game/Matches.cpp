/*
 * Keeps lives, rooms, results, rankings, film rewards and daily entries, all in the database, with
 * nothing remembered between calls. CreateRoom() hands out a number, StartRoom() enters the
 * players, UseLife() charges each of them once, and ReportGame() and ReportMatch() accept results
 * only from and about players entered in the room. Match results carry a season, from which
 * GetRanking() and the best places are worked out. Lives are stored as a count and the start of an
 * interval and go through CurrentLives() before each use or change.
 */
#include "services/game/Matches.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "services/game/Users.h"
#include "services/game/master/MasterTables.h"

namespace services {

using engine::DateTime;

namespace {

constexpr int MOST_LIVES = 99;
constexpr int MOST_SCORE = 100'000;  // more than nine games can give
// Also the most diamonds that a day can bring in StoreDay().
constexpr int GAMES_A_DAY = 5;
// The only type of room whose matches count for a season.
constexpr int ONLINE_ROOM = 1;

struct Lives {
    int current;
    DateTime start;  // of the running interval
};

// Lives come back over time, also while nobody asks.
Lives CurrentLives(Call& call) {
    Lives lives{};
    call.db.Each(
        "SELECT lives, life_start FROM users WHERE id = ?",
        [&](const Row& row) { lives = {row.Int(0), DateTime{row.Long(1)}}; }, call.user);
    // Whole intervals become lives and move the start on by just as much. Were an interval 10
    // minutes, 25 minutes would give 2 lives and move the start by 20, so that the 5 left over
    // count towards the next. The minimum is taken in 64 bits, before the cast, so a long absence
    // can't overflow.
    const DateTime now = call.desk.Now();
    const std::int64_t interval = LIFE_SECONDS * DateTime::SECOND;
    const std::int64_t healed = now > lives.start ? (now.ticks - lives.start.ticks) / interval : 0;
    if (lives.current < LIVES_MAX) {
        lives.current = static_cast<int>(std::min<std::int64_t>(LIVES_MAX, lives.current + healed));
        lives.start.ticks += healed * interval;
    }
    // With full lives no interval runs, so the next one begins when a life is spent. A start in
    // the future, as after the clock was set back, would stop the healing until then. Nothing is
    // stored here; that is up to the caller.
    if (lives.current >= LIVES_MAX || lives.start > now) lives.start = now;
    return lives;
}

// Count and start belong together: a new count with the old start would heal the same intervals
// again.
void StoreLives(Call& call, Lives lives) {
    call.db.Run("UPDATE users SET lives = ?, life_start = ? WHERE id = ?", lives.current, lives.start.ticks,
                call.user);
}

bool IsPlayerOf(Call& call, int room, int user) {
    return call.db.Number("SELECT 1 FROM room_players WHERE room = ? AND user = ?", room, user).has_value();
}

struct Result {
    int user, place, score;
};

// "1001_1_2400,-2_2_1800": players of the room only; computer players have no ranking.
std::vector<Result> ReadResults(Call& call, int room) {
    std::vector<Result> results;
    for (const std::string& entry : engine::Split(call.Text("result"), ",")) {
        const std::vector<std::string> pieces = engine::Split(entry, "_");
        if (pieces.size() != 3) continue;
        const int user = engine::ParseInt(pieces[0]).value_or(0);
        if (!IsPlayerOf(call, room, user)) continue;
        results.push_back({user, std::clamp(engine::ParseInt(pieces[1]).value_or(0), 0, 10),
                           std::clamp(engine::ParseInt(pieces[2]).value_or(0), 0, MOST_SCORE)});
    }
    return results;
}

// A player's points of a season; lists ask for the sum or for the best match.
constexpr const char* SEASON_SCORES = R"(
    WITH scores AS (SELECT user, CASE ?1 WHEN 1 THEN max(score) ELSE sum(score) END AS score
                    FROM match_results WHERE season = ?2 GROUP BY user))";

// Whether one's places in the rankings of this season are better than any before.
void UpdateBestPlaces(Call& call, int user, const Season& season) {
    // Rank, score and the group in which they count; then where they are kept.
    struct BestRow {
        // `find` takes the season and the user. `keep` takes rank, score, season, group and user
        // as ?1 to ?5, with gaps where a row has no use for the group.
        std::string_view find, keep;
    };
    // A rank is one more than the number of better scores: with 300, 200 and 200, both of the
    // latter are second. The rows rank the player among all, among those of the same area, and the
    // player's answer among the answers of the season. `>= ?1` also accepts an equal rank, so the
    // newest season in which it was reached is kept; a missing rank counts as 999999.
    static constexpr BestRow ROWS[] = {
        {R"(WITH scores AS (SELECT user, sum(score) AS score FROM match_results
                            WHERE season = ?1 GROUP BY user)
            SELECT 1 + count(*), (SELECT score FROM scores WHERE user = ?2), 0
            FROM scores WHERE score > (SELECT score FROM scores WHERE user = ?2))",
         R"(UPDATE users SET best_all_rank = ?1, best_all_score = ?2, best_all_season = ?3
            WHERE id = ?5 AND ifnull(best_all_rank, 999999) >= ?1)"},
        {R"(WITH scores AS (SELECT user, sum(match_results.score) AS score
                            FROM match_results JOIN users ON users.id = user
                            WHERE match_results.season = ?1 AND area = (SELECT area FROM users WHERE id = ?2)
                            GROUP BY user)
            SELECT 1 + count(*), (SELECT score FROM scores WHERE user = ?2),
                   (SELECT area FROM users WHERE id = ?2)
            FROM scores WHERE score > (SELECT score FROM scores WHERE user = ?2))",
         R"(UPDATE users SET best_area_rank = ?1, best_area_score = ?2, best_area_season = ?3,
                             best_area_area = ?4
            WHERE id = ?5 AND ifnull(best_area_rank, 999999) >= ?1)"},
        {R"(WITH scores AS (SELECT answer, sum(match_results.score) AS score
                            FROM match_results JOIN users ON users.id = user
                            WHERE match_results.season = ?1 AND users.season = ?1 GROUP BY answer),
                 own AS (SELECT answer FROM users WHERE id = ?2 AND season = ?1)
            SELECT 1 + count(*), (SELECT score FROM scores WHERE answer = (SELECT answer FROM own)),
                   (SELECT answer FROM own)
            FROM scores WHERE score > (SELECT score FROM scores WHERE answer = (SELECT answer FROM own)))",
         R"(UPDATE users SET best_answer_rank = ?1, best_answer_score = ?2, best_answer_season = ?3,
                             best_answer_answer = ?4
            WHERE id = ?5 AND ifnull(best_answer_rank, 999999) >= ?1)"},
    };
    for (const BestRow& row : ROWS) {
        std::optional<std::array<int, 3>> best;
        call.db.Each(
            row.find,
            [&](const Row& result) {
                // Without a score, an area or an answer for this season, the count still gives
                // rank 1, since comparing with NULL matches no row. The NULLs beside it tell that
                // this rank means nothing. The first query has a constant 0 as its group to get
                // past this check.
                if (!result.IsNull(1) && !result.IsNull(2))
                    best = {result.Int(0), result.Int(1), result.Int(2)};
            },
            season.id, user);
        if (best) call.db.Run(row.keep, (*best)[0], (*best)[1], season.id, (*best)[2], user);
    }
}

}  // namespace

// The lives healed so far are worked out for the reply only; no row is changed.
void WriteLives(Call& call) {
    const Lives lives = CurrentLives(call);
    call.blocks.Object("life_data")
        .Add("life_current", lives.current)
        .Add("life_max", LIVES_MAX)
        .Add("life_time", lives.current >= LIVES_MAX ? std::string("0") : lives.start.Format())
        .Add("check_time", 0)
        .Add("free_play", 0)
        .End();
}

// Heals first, so that lives due by now aren't lost when the gift fills them up. Gifts may go
// beyond LIVES_MAX, where time alone stops, but not beyond MOST_LIVES: 98 and 3 make 99.
void AddLives(Call& call, int count) {
    Lives lives = CurrentLives(call);
    lives.current = std::clamp(lives.current + count, 0, MOST_LIVES);
    StoreLives(call, lives);
}

int CreateRoom(Call& call) {
    const int type = call.Int("gametype");
    if (type < 1 || type > 3) return NO_SUCH_GAME_TYPE;
    // Whoever knows a room's number can start it, so it can't be guessed from another's.
    int id = 0;
    do {
        // 31 bits, so the cast can't give a negative number. Zero and numbers already in use are
        // drawn again.
        id = static_cast<int>(RandomNumber() & 0x7fffffffu);
    } while (id == 0 || call.db.Number("SELECT 1 FROM rooms WHERE id = ?", id));
    call.db.Run("INSERT INTO rooms (id, type, creator) VALUES (?, ?, ?)", id, type, call.user);
    call.blocks.Object("room_data").Add("create_room_id", id).End();
    return SUCCESS;
}

// Can be called again for the same room. Until a game has been reported, each call may add
// players, and the creator's call starts the list afresh; afterwards the list stands and only the
// games change.
int StartRoom(Call& call) {
    const int room = call.Int("roomid");
    const std::vector<int> players = call.Ids("joinuser");
    const auto creator = call.db.Number("SELECT creator FROM rooms WHERE id = ?", room);
    bool started = call.db.Number("SELECT 1 FROM room_players WHERE room = ?", room).has_value();
    // In a lobby the number can be seen. Who made the room has the last word until a game has been played.
    if (started && creator == call.user &&
        !call.db.Number("SELECT 1 FROM game_results WHERE room = ?", room)) {
        call.db.Run("DELETE FROM room_players WHERE room = ?", room);
        started = false;
    }
    const bool listed = std::find(players.begin(), players.end(), call.user) != players.end();
    // The room must exist, the caller must be in the list sent, and once players are entered, only
    // one of them may go on.
    if (!creator || !listed || (started && !IsPlayerOf(call, room, call.user))) return BAD_REQUEST;
    std::string games;
    for (const int game : call.Ids("playgame")) games += (games.empty() ? "" : ",") + std::to_string(game);
    call.db.Run("UPDATE rooms SET games = ? WHERE id = ?", games, room);
    if (!call.db.Number("SELECT 1 FROM game_results WHERE room = ?", room)) {
        for (const int player : players) {
            // Selecting from users drops computer players and unknown ids without an error.
            call.db.Run(R"(INSERT OR IGNORE INTO room_players (room, user)
                           SELECT ?, id FROM users WHERE id = ? AND bot = 0)",
                        room, player);
        }
    }
    return SUCCESS;
}

int UseLife(Call& call) {
    const int room = call.Int("roomid");
    // A row in room_lives says that this player has paid for this room, so a repeated call costs
    // nothing more.
    if (!call.db.Number("SELECT 1 FROM room_lives WHERE room = ? AND user = ?", room, call.user)) {
        Lives lives = CurrentLives(call);
        if (lives.current < 1) return NO_LIFE_LEFT;
        --lives.current;
        StoreLives(call, lives);
        call.db.Run("INSERT INTO room_lives (room, user) VALUES (?, ?)", room, call.user);
    }
    WriteLives(call);
    return SUCCESS;
}

// One player reports for the whole room, and a later report of the same game takes the place of
// the earlier. The rows written here also close the list of players in StartRoom().
int ReportGame(Call& call) {
    const int room = call.Int("roomid");
    if (!IsPlayerOf(call, room, call.user)) return BAD_REQUEST;
    const int number = std::clamp(call.Int("gameno"), 0, 100);
    for (const Result& result : ReadResults(call, room)) {
        call.db.Run(
            "INSERT OR REPLACE INTO game_results (room, number, user, game, place, score)"
            " VALUES (?, ?, ?, ?, ?, ?)",
            room, number, result.user, call.Int("gameid"), result.place, result.score);
    }
    return SUCCESS;
}

int ReportMatch(Call& call) {
    const int room = call.Int("roomid");
    if (!IsPlayerOf(call, room, call.user)) return BAD_REQUEST;
    const DateTime now = call.desk.Now();
    const Season season = SeasonAt(now);
    const auto type = call.db.Number("SELECT type FROM rooms WHERE id = ?", room);
    // SeasonAt() may give a season that is over already. Matches played then, or in another type
    // of room, are kept under season 0 and change no best places.
    const bool counts = type == ONLINE_ROOM && now <= season.end;
    const std::vector<Result> results = ReadResults(call, room);
    for (const Result& result : results) {
        // Reported again, perhaps weeks later, it still belongs to the season in which it was first heard of.
        call.db.Run(
            "INSERT INTO match_results (room, user, place, score, season) VALUES (?, ?, ?, ?, ?)"
            " ON CONFLICT DO UPDATE SET place = excluded.place, score = excluded.score",
            room, result.user, result.place, result.score, counts ? season.id : 0);
    }
    if (!counts) return SUCCESS;
    // A loop of its own, because a rank depends on the scores of all players in the match, which
    // must be stored first.
    for (const Result& result : results) UpdateBestPlaces(call, result.user, season);
    return SUCCESS;
}

int GetRanking(Call& call) {
    constexpr int AREA = 41, GROUPS = 42, FRIENDS_ONLY = 2;
    const int type = call.Int("rtype", 4);
    const int category = call.Int("stype", 11);
    const int season = call.Int("seasonid");
    // Only two lengths exist: asking for 20 gives 100, asking for 3 gives 5.
    const int rows = call.Int("rnum", 5) > 5 ? 100 : 5;
    const bool friendsOnly = call.Int("vtype") == FRIENDS_ONLY;
    JsonWriter& json = call.blocks;

    // The place, the score, and whose they are. Equal scores share a place.
    std::string sql = SEASON_SCORES;
    if (type == GROUPS) {
        // `?3 = ?3` is there for the count of parameters: both statements are run with the same
        // three values, and this one has no other use for the player.
        sql += R"(
            SELECT rank() OVER (ORDER BY sum(scores.score) DESC) AS rank,
                   min(sum(scores.score), 999999999) AS score, answer, count(*) AS num
            FROM scores JOIN users ON users.id = user
            WHERE users.season = ?2 AND answer IS NOT NULL AND ?3 = ?3 GROUP BY answer)";
    } else {
        // Rank, score and owner must stay the first three columns, since the ORDER BY and the
        // reading below go by position. The LEFT JOIN keeps players without a relation to the
        // caller, and `WHERE 1` gives the conditions below something to attach to.
        sql += R"(
            SELECT rank() OVER (ORDER BY score DESC) AS rank, min(score, 999999999) AS score,
                   users.id AS user_id, name AS user_name, ifnull(area, -1) AS area,
                   ifnull(twoname_1, -1) AS twoname_1, ifnull(twoname_2, -1) AS twoname_2, icon_status,
                   name_status, ifnull(state, 0) AS friend_status, ifnull(block, 0) AS block_status
            FROM scores JOIN users ON users.id = scores.user
            LEFT JOIN relations ON relations.user = ?3 AND relations.other = users.id WHERE 1)";
        // rank() counts after the filter, so these are places within the area or among the
        // friends, not in the whole ranking. Equal scores leave a gap: 500, 400, 400, 300 give 1,
        // 2, 2, 4.
        if (type == AREA) sql += " AND area = (SELECT area FROM users WHERE id = ?3)";
        if (friendsOnly) sql += " AND (state = 10 OR users.id = ?3)";
    }
    sql += " ORDER BY 1, 3";

    const auto ownGroup =
        call.db.Number("SELECT answer FROM users WHERE id = ? AND season = ?", call.user, season)
            .value_or(-1);
    int selfRank = -1;
    int selfScore = 0;
    int count = 0;
    // Written apart, because the fields that precede the list are known only after the last row.
    JsonWriter list;
    list.Array();
    call.db.Each(
        sql,
        [&](const Row& row) {
            if (row.Long(2) == (type == GROUPS ? ownGroup : call.user)) {
                selfRank = row.Int(0);
                selfScore = row.Int(1);
            }
            // Rows beyond the limit are still counted, and looked at for the caller's own place,
            // which may lie far below the list.
            if (++count <= rows) row.AddTo(list.Object()), list.End();
        },
        category, season, call.user);
    list.End();

    json.Object("ranking")
        .Add("self_rank", selfRank)
        .Add("self_score", selfScore)
        .Add("exec_date", call.desk.Now().Format())
        .Add("exec_usernum", count);
    call.AddFields(R"(SELECT ifnull(area, -1) AS area, ifnull(twoname_1, -1) AS twoname_1,
                             ifnull(twoname_2, -1) AS twoname_2 FROM users WHERE id = ?)",
                   call.user);
    if (count > 0) json.AddRaw("list", list.Text());
    json.End();
    return SUCCESS;
}

int StartFilm(Call& call) {
    call.db.Run("UPDATE users SET film_started = 1 WHERE id = ?", call.user);
    WriteLives(call);
    return SUCCESS;
}

int EndFilm(Call& call) {
    constexpr int RUNS = 1, ENDED = 2;
    const auto film = call.db.Number("SELECT film_started FROM users WHERE id = ?", call.user);
    // Only a running film pays. Ended again, as when the phone repeats its call, it succeeds
    // without a second life; a film that was never started is refused.
    if (film == RUNS) {
        AddLives(call, 1);
        call.db.Run("UPDATE users SET film_started = ? WHERE id = ?", ENDED, call.user);
    } else if (film != ENDED) {
        return NO_FILM;
    }
    WriteLives(call);
    return SUCCESS;
}

void WriteDays(Call& call) {
    call.WriteList("daily", R"(SELECT date, point, info, fix, streak AS rencoolnum FROM days
                               WHERE user = ? AND removed = 0 ORDER BY date)",
                   call.user);
}

// At three in the afternoon of the 10th, the 11th is still accepted and the 12th is not, so a
// phone may be ahead of the server's clock. `info` may hold only digits, colons, commas and minus
// signs, and at most 1000 of them.
int StoreDay(Call& call) {
    const auto date = DateTime::Parse(call.Text("date"));
    const std::string& info = call.Text("info");
    const bool plain = std::all_of(info.begin(), info.end(), [](char c) {
        return (c >= '0' && c <= '9') || c == ':' || c == ',' || c == '-';
    });
    // A phone that was off for long may still have old days; days to come it can't have.
    if (!date || date->Date() > call.desk.Now().AddDays(1) || !plain || info.size() > 1000)
        return BAD_REQUEST;
    const std::string day = date->Format("yyyy-MM-dd");
    const int reward = std::clamp(call.Int("reward"), 0, GAMES_A_DAY);
    // Read before the row is replaced, which would wipe it out. A first report with reward 3 pays
    // 3 diamonds; a second with 5 rewrites the day but keeps 3 and pays nothing. That holds for a
    // removed day too, as its row is still there.
    const auto rewarded =
        call.db.Number("SELECT rewarded FROM days WHERE user = ? AND date = ?", call.user, day);
    call.db.Run(
        "INSERT OR REPLACE INTO days (user, date, score, point, info, streak, fix, rewarded)"
        " VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        call.user, day, call.Int("score"), std::clamp(call.Int("point"), 0, 99), info,
        std::max(0, call.Int("rencoolnum")), call.Int("fix") != 0, rewarded.value_or(reward));
    if (!rewarded) call.db.Run("UPDATE users SET diamond = diamond + ? WHERE id = ?", reward, call.user);
    WriteItems(call);
    return SUCCESS;
}

// A date that can't be read matches no row, as StoreDay() stores only the yyyy-MM-dd form.
// Removing a day twice succeeds both times.
int RemoveDay(Call& call) {
    const auto date = DateTime::Parse(call.Text("date"));
    const std::string day = date ? date->Format("yyyy-MM-dd") : std::string();
    // The row stays, so that the day's diamonds can't be had twice.
    const int removed =
        call.db.Run("UPDATE days SET removed = 1 WHERE user = ? AND date = ?", call.user, day);
    return removed > 0 ? SUCCESS : NO_SUCH_DAY;
}

}  // namespace services
