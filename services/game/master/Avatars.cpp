#include <array>

#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// A face is 512 by 512 around its middle. Every genre has three pictures and the choice of none; a pair is
// drawn twice, the second time mirrored.
struct GenreRow {
    int genre;
    std::string_view name;  // of its pictures: name_1 to name_3, and of its tab
    int front;              // 1 is nearest to the viewer
    int moveType;           // 1 rectangle, 2 oval, 3 within the face
    int rangeWidth, rangeHeight;
    int slots;  // pictures of it that a face wears at once; 0 until they are drawn
    int x, y;
    bool pair;
    std::array<std::string_view, 3> setNames;
};
constexpr GenreRow GENRES[] = {
    {1, "face", 12, 1, 0, 0, 0, 0, 0, false, {"まんまる星人", "おむすび星人", "ながネギ星人"}},
    {2, "eye", 9, 1, 160, 120, 0, 82, 20, true, {"つぶら", "ギラギラ", "ねむい"}},
    {3, "eye_brow", 6, 1, 160, 100, 0, 84, 92, true, {"キリッ", "ハの字", "ゲジゲジ"}},
    {4, "nose", 8, 2, 120, 120, 0, 0, -24, false, {"ちょこん", "だんご", "トナカイ"}},
    {5, "mouth", 10, 1, 200, 120, 0, 0, -96, false, {"ニカッ", "へのじ", "ガクガク"}},
    {6, "beard", 7, 2, 200, 140, 0, 0, -150, false, {"ちょびヒゲ", "仙人", "もみあげ"}},
    {7, "skin", 11, 3, 0, 0, 0, 96, -40, true, {"ほっぺ赤", "そばかす", "ばんそうこう"}},
    {8, "eye_wear", 3, 1, 200, 120, 0, 0, 20, false, {"黒ぶち", "サングラス", "飛行ゴーグル"}},
    {9, "mask", 4, 1, 120, 120, 0, 0, -80, false, {"カゼぎみ", "ヒーロー", "くちばし"}},
    {10, "paint", 5, 3, 0, 0, 0, 0, 60, false, {"必勝", "ネコひげ", "すみ一滴"}},
    {11, "effect", 1, 1, 400, 400, 0, 150, 150, false, {"冷や汗", "怒りマーク", "キラキラ"}},
    {12, "bangs", 2, 1, 120, 80, 0, 0, 160, false, {"ぱっつん", "七三わけ", "寝ぐせ"}},
};

// Ids: genre * 100, plus 1 to 3 for a picture and 0 for none.
constexpr int PartId(int genre, int number) { return genre * 100 + number; }

// Placements are eight numbers: part, place on the set's button, place on the face, offset, mirrored.
std::string Placement(int part, int iconX, int iconY, int x, int y, bool mirrored) {
    std::string text;
    for (const int number : {part, iconX, iconY, x, y, 0, 0}) text += std::to_string(number) + ",";
    return text + (mirrored ? "1" : "0");
}

std::string Placements(const GenreRow& genre, int number, int spread = 0, int lift = 0) {
    const int part = PartId(genre.genre, number);
    if (!genre.pair || number == 0) return Placement(part, 0, 0, genre.x, genre.y + lift, false);
    return Placement(part, -24, 0, -genre.x - spread, genre.y + lift, false) + "," +
           Placement(part, 24, 0, genre.x + spread, genre.y + lift, true);
}

// What isn't free: other placements of the same pictures.
struct SpecialRow {
    int genre;
    int picture;
    std::string_view name;
    int spread, lift;
    AvatarSetRow::Way way;
    int price;
};
constexpr SpecialRow SPECIALS[] = {
    {2, 1, "深海魚", 60, 0, AvatarSetRow::DIAMONDS, 10},
    {2, 2, "より目", -50, 0, AvatarSetRow::DIAMONDS, 5},
    {3, 2, "天まで困った", 0, 60, AvatarSetRow::DIAMONDS, 10},
    {5, 3, "アゴが落ちた", 0, -50, AvatarSetRow::DIAMONDS, 15},
    {12, 3, "静電気", 0, 60, AvatarSetRow::DIAMONDS, 20},
    {8, 3, "おでこにゴーグル", 0, 110, AvatarSetRow::CHALLENGE, 4},
    {7, 1, "ビンタのあと", 20, 20, AvatarSetRow::CHALLENGE, 6},
    {10, 1, "必勝ハチマキ", 0, 40, AvatarSetRow::CHALLENGE, 7},
    {6, 2, "目かくし仙人", 0, 170, AvatarSetRow::CHALLENGE, 9},
    {11, 3, "後光", -150, 60, AvatarSetRow::CHALLENGE, 11},
};

}  // namespace

std::vector<AvatarSetRow> AvatarSetRows() {
    std::vector<AvatarSetRow> rows;
    for (const GenreRow& genre : GENRES) {
        for (int number = 0; number <= 3; ++number) {
            rows.push_back(
                {genre.genre * 1000 + number + 1, genre.genre, number + 1,
                 std::string(number ? genre.setNames[static_cast<std::size_t>(number - 1)] : "なし"),
                 Placements(genre, number), AvatarSetRow::FREE, 0, true});
        }
        int number = 4;
        for (const SpecialRow& special : SPECIALS) {
            if (special.genre != genre.genre) continue;
            ++number;
            rows.push_back({genre.genre * 1000 + number, genre.genre, number, std::string(special.name),
                            Placements(genre, special.picture, special.spread, special.lift), special.way,
                            special.price, true});
        }
    }
    return rows;
}

void WriteAvatarTables(JsonWriter& json) {
    json.Array("mst_avatar_genre");
    for (const GenreRow& row : GENRES) {
        json.Object()
            .Add("id", row.genre)
            .Add("genre", row.genre)
            .Add("icon_name", row.name)
            .Add("view_order", row.front)
            .Add("move_type", row.moveType)
            .Add("range_w", row.rangeWidth)
            .Add("range_h", row.rangeHeight)
            .Add("view_num", row.slots)
            .End();
    }
    json.End();

    json.Array("mst_avatar_part");
    for (const GenreRow& row : GENRES) {
        for (int number = 0; number <= 3; ++number) {
            const std::string picture = std::string(row.name) + "_" + std::to_string(number);
            json.Object()
                .Add("id", PartId(row.genre, number))
                .Add("genre", row.genre)
                .Add("atlas_no", 1)
                .Add("file_name", number ? std::string_view(picture) : "txt_nasi")
                .End();
        }
    }
    json.End();

    json.Array("mst_avatar_set");
    for (const AvatarSetRow& row : AvatarSetRows()) {
        json.Object()
            .Add("id", row.id)
            .Add("genre", row.genre)
            .Add("genre_set_id", row.numberInGenre)
            .Add("name", row.name)
            .Add("part_infos", row.parts)
            .Add("get_type", row.way)
            .Add("get_type_param", row.price)
            .Add("ramdom", row.random)
            .Add("open", 1)
            .End();
    }
    json.End();
}

}  // namespace services
