/*
 * Keeps the words that titles are made of, and hands them out as a span for other code and as a
 * JSON array. Both read the same constant rows, so the two can't drift apart. A row carries its
 * own id, its side, its text, the way to get it and its rarity, while its place in the list comes
 * from the order of the table.
 */
#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

using enum TitleWordRow::Side;
using enum TitleWordRow::Way;

// A title is a left word and a right word, and any two of them must make one.
constexpr TitleWordRow TITLE_WORDS[] = {
    // The four pairs that a new player chooses from.
    {9001, LEFT, "銀河いちの", FREE, 1},
    {9002, RIGHT, "ビビリ野郎", FREE, 1},
    {9011, LEFT, "ひざが笑う", FREE, 1},
    {9012, RIGHT, "挑戦者", FREE, 1},
    {9021, LEFT, "目をつぶった", FREE, 1},
    {9022, RIGHT, "勇者", FREE, 1},
    {9031, LEFT, "さけびすぎの", FREE, 1},
    {9032, RIGHT, "ニワトリ", FREE, 1},

    {101, LEFT, "寝ぐせの", FREE, 1},
    {102, LEFT, "逃げ足じまんの", FREE, 1},
    {103, LEFT, "生放送に弱い", FREE, 1},
    {111, LEFT, "がけっぷちの", DRAW, 1},
    {112, LEFT, "おやつ待ちの", DRAW, 1},
    {113, LEFT, "深呼吸する", DRAW, 1},
    {114, LEFT, "ブレーキなき", DRAW, 2},
    {115, LEFT, "心臓に毛の生えた", DRAW, 2},
    {116, LEFT, "隕石より速い", DRAW, 3},
    {121, LEFT, "紙一重の", CHALLENGE, 2},
    {122, LEFT, "全宇宙がふるえた", CHALLENGE, 3},
    {123, LEFT, "地元じゃ負けない", CHALLENGE, 2},

    {201, RIGHT, "ひよっこ", FREE, 1},
    {202, RIGHT, "お昼寝番長", FREE, 1},
    {203, RIGHT, "視聴者", FREE, 1},
    {211, RIGHT, "流れ星", DRAW, 1},
    {212, RIGHT, "ポンコツ", DRAW, 1},
    {213, RIGHT, "宇宙飛行士", DRAW, 1},
    {214, RIGHT, "切りこみ隊長", DRAW, 2},
    {215, RIGHT, "司会者キラー", DRAW, 2},
    {216, RIGHT, "黄金ニワトリ", DRAW, 3},
    {221, RIGHT, "ギリギリ職人", CHALLENGE, 2},
    {222, RIGHT, "大明神", CHALLENGE, 3},
    {223, RIGHT, "皆勤賞", CHALLENGE, 2},
};

}  // namespace

// Points into the constant table, so it stays valid while the program runs.
std::span<const TitleWordRow> TitleWordRows() { return TITLE_WORDS; }

void WriteTitleWords(JsonWriter& json) {
    json.Array("mst_twoname");
    int place = 0;
    for (const TitleWordRow& row : TITLE_WORDS) {
        // The place counts through both sides without a new start: the eight words of the first
        // pairs get 1 to 8, 101 gets 9 and 201 gets 21. Moving a row changes its place but not its
        // id.
        json.Object()
            .Add("id", row.id)
            .Add("view_id", ++place)
            .Add("param", row.side)
            .Add("text", row.text)
            .Add("t_get_type", row.way)
            .Add("get_param", 0)
            .Add("rare", row.rarity)
            .End();
    }
    json.End();
}

}  // namespace services
