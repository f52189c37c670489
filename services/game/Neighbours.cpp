/*
 * Puts ten fixed players into the database, renames them, plays season matches for them and turns
 * them into room guests. All four entry points walk the same table, so a row's id links its user,
 * its results and its guest. MoveIn has to run before the other two database functions, which
 * update the users that it inserts. The draws behind records and results are seeded from the row
 * or the season, so they repeat on a new database.
 */
#include "services/game/Neighbours.h"

#include <algorithm>
#include <random>

#include "engine/base/Bytes.h"
#include "engine/base/Digest.h"
#include "engine/base/Random.h"

namespace services {

namespace {

// The ids stay below 1000, which PlaySeason uses to tell these players from others. `skill` has to
// stay below 3500, or a count in Records turns negative.
struct NeighbourRow {
    int id;
    std::string_view name;
    int left, right;  // title words
    int gender, age, area, food, animal;
    int skill;  // points of an ordinary match
    int bot;    // 1 takes every friend request, 2 asks every new player
    std::uint32_t face;
};
constexpr NeighbourRow NEIGHBOURS[] = {
    {101, "ヒザガクン", 9011, 9012, 101, 203, 303, 401, 505, 1450, 1, 3},
    {102, "うちゅう猫", 102, 202, 102, 299, 309, 403, 502, 2100, 2, 18},
    {103, "コケ子", 9031, 9032, 102, 202, 306, 405, 505, 1200, 1, 27},
    {104, "隕石じいさん", 116, 222, 101, 206, 301, 407, 507, 3050, 1, 41},
    {105, "ビビ山", 9001, 9002, 101, 204, 304, 402, 506, 900, 2, 55},
    {106, "紙一重姉さん", 121, 221, 102, 203, 305, 404, 503, 2800, 1, 64},
    {107, "落下傘", 115, 214, 103, 204, 307, 406, 504, 2450, 1, 72},
    {108, "プルプル", 9021, 9022, 103, 201, 302, 405, 506, 650, 1, 86},
    {109, "無口なクマ", 112, 212, 101, 205, 301, 403, 503, 1750, 1, 97},
    {110, "夜勤明け", 103, 203, 199, 203, 303, 401, 501, 1600, 1, 113},
};

// The play records that a player's card shows.
std::string Records(const NeighbourRow& row, engine::Random& dice) {
    JsonWriter json;
    json.Object();
    constexpr const char* MODES[] = {"ol", "pw", "fr", "ck"};
    constexpr int MODE_IDS[] = {1, 2, 3, 0};
    for (int i = 0; i < 4; ++i) {
        const int plays = dice.Int(20, 200);
        json.Object(MODES[i]).Add("1", MODE_IDS[i]).Add("2", 1).Add("3", 1).Add("4", 0).Add("5", 0);
        json.Add("6", dice.Int(1, 5))
            .Add("7", "2018-04-30")
            .Add("8", row.skill * 3 / 2)
            .Add("9", row.skill * plays);
        // With a skill of 1450 and 100 plays, 10 becomes 725 and 12 becomes 100 * 1450 / 3000 =
        // 48. The division comes last, since in whole numbers 1450 / 3000 would be 0.
        json.Add("10", row.skill / 2).Add("11", plays).Add("12", plays * row.skill / 3000).Add("13", plays);
        json.Add("14", plays * (3500 - row.skill) / 3000).Add("15", plays / 20).End();
    }
    json.Object("mg");
    for (const MiniGameRow& game : MiniGameRows()) {
        if (game.id > 19 || game.id == 3) continue;
        const int plays = dice.Int(3, 30);
        // A skill of 1450 and a draw of 100 give a score of 483, stored doubled as 966. From a
        // score of 600 on, the limit of 1200 holds.
        const int score = row.skill * dice.Int(60, 140) / 300;
        json.Object(std::to_string(game.id)).Add("1", game.id).Add("2", std::min(1200, score * 2));
        json.Add("3", score * plays)
            .Add("4", score / 2)
            .Add("5", plays)
            .Add("6", plays / 5)
            .Add("7", plays / 3);
        json.Add("8", plays / 3).Add("9", 0).End();
    }
    return json.End().End().Text();
}

}  // namespace

void MoveIn(Desk& desk) {
    Database& db = desk.db;
    const engine::DateTime now = desk.Now();
    for (const NeighbourRow& row : NEIGHBOURS) {
        engine::Random dice(row.face);
        // Friend codes are spread out by the factor yet fixed: id 101 gets 873'086'421. Up to id
        // 117 they keep nine digits, like those that InsertUser draws.
        db.Run(
            "INSERT INTO users (id, name, friend_code, transfer_code, created, lives, life_start, twoname_1,"
            " twoname_2, gender, age, area, food, animal, face, icon_ver, savedata, bot)"
            " VALUES (?, ?, ?, ?, ?, 5, ?, ?, ?, ?, ?, ?, ?, ?, ?, 1, ?, ?)",
            row.id, row.name, 100'000'000 + row.id * 7'654'321, RandomCode(12), now.ticks, now.ticks,
            row.left, row.right, row.gender, row.age, row.area, row.food, row.animal, row.face,
            Records(row, dice), row.bot);
    }
    db.Run("INSERT INTO notices (date, title, body) VALUES (?, ?, ?)", now.ticks, "放送開始のお知らせ",
           "全宇宙のビビリども 待たせたな！\n\n"
           "度胸だめし番組『ズズベル』が\n今日からオマエの手の中で生放送だ！\n\n"
           "ルールはひとつ。\nギリギリまで行って ギリギリで止まれ！\n"
           "早すぎればチキン 行きすぎればドカンだ！\n\n"
           "毎日のビビリチェックで度胸をみがいたら\n全国のビビリ野郎を 泣かせてこい！\n\n"
           "司会 ズズ ＆ vud");
}

void TakeNewNames(Desk& desk) {
    for (const NeighbourRow& row : NEIGHBOURS) {
        // The condition on the name keeps name_ver still where nothing changed, so running this
        // again does no harm to it.
        desk.db.Run("UPDATE users SET name = ?1, name_ver = name_ver + 1 WHERE id = ?2 AND name <> ?1",
                    row.name, row.id);
    }
}

void PlaySeason(Desk& desk, const Season& season) {
    constexpr int MATCHES = 12;
    Database& db = desk.db;
    // One result of a house player is enough to skip the season, so a second call adds no matches.
    if (db.Number("SELECT 1 FROM match_results WHERE season = ? AND user < 1000", season.id)) return;
    engine::Random dice(static_cast<std::uint64_t>(season.id));
    std::vector<int> answers;
    // The question needs at least one answer row, since the draw below takes an index into this
    // list.
    for (const SeasonAnswerRow& answer : SeasonAnswerRows()) {
        if (answer.questionId == season.questionId) answers.push_back(answer.id);
    }
    for (const NeighbourRow& row : NEIGHBOURS) {
        const int answer = answers[static_cast<std::size_t>(dice.Int(0, static_cast<int>(answers.size())))];
        db.Run("UPDATE users SET season = ?, answer = ? WHERE id = ?", season.id, answer, row.id);
        // Season 3 uses the rooms -300 to -311, the same for all ten players. MATCHES has to stay
        // at 100 or less, or the rooms of two seasons overlap.
        for (int match = 0; match < MATCHES; ++match) {
            // Rooms below 0 are nobody else's.
            db.Run("INSERT INTO match_results (room, user, place, score, season) VALUES (?, ?, ?, ?, ?)",
                   -(season.id * 100 + match), row.id, dice.Int(1, 5), row.skill * dice.Int(50, 150) / 100,
                   season.id);
        }
    }
}

std::vector<HouseGuest> NeighboursAsGuests() {
    // For 101 the answers go in as 5, 1, 101, 2, 203, 3, 303, 4, 401, 5, 505 and come out as text.
    const auto pack = [](std::initializer_list<std::int32_t> numbers) {
        engine::ByteWriter writer;
        for (std::int32_t number : numbers) writer.Int32(number);
        return engine::Base64Encode(writer.Written());
    };
    std::vector<HouseGuest> guests;
    for (const NeighbourRow& row : NEIGHBOURS) {
        HouseGuest guest{row.id, {std::string(row.name), {}}};
        // What phones tell of themselves: five answers behind the numbers of their questions, and the title.
        guest.visitor.properties.Set(
            "2", pack({5, 1, row.gender, 2, row.age, 3, row.area, 4, row.food, 5, row.animal}));
        guest.visitor.properties.Set("4", pack({row.left, row.right}));
        guests.push_back(std::move(guest));
    }
    // Not seeded from the table, unlike the draws above, so the order of guests differs between
    // calls.
    std::ranges::shuffle(guests, std::mt19937(std::random_device()()));
    return guests;
}

}  // namespace services
