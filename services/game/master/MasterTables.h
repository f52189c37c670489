// The tables that the server owns and every phone keeps a copy of: games, title words, questions, avatar
// pieces, newspaper texts, seasons, challenges. Change a row and all phones get the tables anew.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"

namespace services {

class JsonWriter;

struct MiniGameRow {
    int id;
    std::string_view name;
    std::string_view title;  // at most 11 characters
    std::string_view sceneName;
    bool open;        // only games that are in the build; 5 make a daily check, 9 the longest match
    bool openOnline;  // may be drawn for a match against strangers
};
std::span<const MiniGameRow> MiniGameRows();  // their place in the list is their place in the game's menus

struct TitleWordRow {
    enum Side { LEFT = 1, RIGHT = 2 };
    enum Way { FREE = 1, CHALLENGE = 2, DRAW = 3 };
    int id;
    Side side;
    std::string_view text;
    Way way;
    int rarity;  // 1 bronze, 2 silver, 3 gold
};
std::span<const TitleWordRow> TitleWordRows();

struct QuestionRow {
    int id;
    std::string_view name;
    int speaker;  // 1 the hostess, 2 the bear, 3 both
    std::string_view line;
};
struct AnswerRow {
    int id;
    int questionId;
    std::string_view name;
    std::string_view replies;  // text,speaker pairs
};
std::span<const QuestionRow> QuestionRows();
std::span<const AnswerRow> AnswerRows();

struct AvatarSetRow {
    enum Way { FREE = 1, CHALLENGE = 2, DIAMONDS = 3 };
    int id;
    int genre;
    int numberInGenre;
    std::string name;
    std::string parts;
    Way way;
    int price;  // diamonds, or the id of the challenge that rewards it
    bool random;
};
std::vector<AvatarSetRow> AvatarSetRows();

struct ChallengeRow {
    enum Reward { AVATAR_SET = 1, TITLE_WORD = 2 };
    int id;
    int type;
    int goal;
    int miniGameId;
    Reward reward;
    int rewardId;
};
std::span<const ChallengeRow> ChallengeRows();

// A month of rankings with its question; a day before the next one begins the results stand still.
struct Season {
    int id;  // year and month: 202401
    engine::DateTime start, end, off;
    int questionId;
};
Season SeasonAt(engine::DateTime time);
struct SeasonAnswerRow {
    int id;
    int questionId;
    int icon;
    std::string_view name;
};
std::span<const SeasonAnswerRow> SeasonAnswerRows();

struct PackRow {
    int id;
    int type;  // 1 common, 2 a mini-game's, 3 avatar, 4 music, 99 other
    std::string name;
    int miniGameId;  // for type 2
    int version;
    std::int64_t size;  // 0 while there is no file to offer
};

// All tables as the inside of the reply's "mst_data" block, "ver_mst" apart.
std::string WriteMasterTables(engine::DateTime time, std::span<const PackRow> packs);

void WriteMiniGames(JsonWriter& json);
void WriteTitleWords(JsonWriter& json);
void WriteQuestions(JsonWriter& json);
void WriteAvatarTables(JsonWriter& json);
void WriteAnimals(JsonWriter& json);
void WriteNewspaper(JsonWriter& json);
void WriteSeasons(JsonWriter& json, engine::DateTime time);
void WriteChallenges(JsonWriter& json);

}  // namespace services
