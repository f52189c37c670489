/*
 * Builds the tables of the avatar editor from genres of face pieces, their pictures in several
 * colours, and special placements of those pictures. PicturesOf turns a genre's rows into numbered
 * pictures. From these AvatarSetRows makes the sets that a player can wear, each with a text that
 * says which parts go where. WriteAvatarTables sends genres, parts and sets, and takes the parts
 * from PicturesOf too, so the part ids inside a set match the part table. Nothing is kept between
 * calls.
 */
#include <algorithm>
#include <string>

#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// A face is 512 by 512 around its middle. A pair is drawn twice, the second time mirrored.
struct GenreRow {
    int genre;
    std::string_view icon;  // in the editor
    int front;              // 1 is nearest to the viewer
    int moveType;           // 1 rectangle, 2 oval, 3 within the face
    int rangeWidth, rangeHeight;
    int slots;  // sets of it that a face wears at once
    // The usual place of the genre's pictures, counted from the middle of the face with y growing
    // upwards: bangs sit at 160, the mouth at -96. For a pair, x is the distance of each copy from
    // the middle.
    int x, y;
    bool pair;
    std::string_view none;  // the name of the set that wears nothing
    // Chance may leave it out. Elsewhere it draws from what everybody has, since a locked set changes nothing.
    bool noneByChance;
};
constexpr GenreRow GENRES[] = {
    {1, "face", 12, 1, 0, 0, 1, 0, 0, false, "写真", false},
    {2, "eye", 9, 1, 160, 120, 1, 82, 20, true, "なし", false},
    {3, "eye_brow", 6, 1, 160, 100, 1, 84, 92, true, "なし", true},
    {4, "nose", 8, 2, 120, 120, 1, 0, -24, false, "なし", true},
    {5, "mouth", 10, 1, 200, 120, 1, 0, -96, false, "なし", false},
    {6, "beard", 7, 2, 200, 140, 1, 0, -150, false, "なし", true},
    {7, "skin", 11, 3, 512, 512, 2, 96, -40, true, "なし", true},
    {8, "eye_wear", 3, 1, 200, 120, 1, 0, 20, false, "なし", true},
    {9, "mask", 4, 1, 120, 120, 1, 0, -80, false, "なし", true},
    {10, "paint", 5, 3, 512, 512, 2, 0, 60, false, "なし", true},
    {11, "effect", 1, 1, 400, 400, 2, 125, 115, false, "なし", true},
    {12, "bangs", 2, 1, 120, 80, 1, 0, 160, false, "なし", true},
};

// Looked up by word, so the order of these rows doesn't matter. A colour without a row here would
// still get into the file name, but the set's name would lack it.
struct ColourRow {
    std::string_view picture, name;
};
constexpr ColourRow COLOURS[] = {
    {"black", "黒"}, {"brown", "茶"},   {"blond", "金"},  {"red", "赤"},   {"white", "白"},
    {"blue", "青"},  {"green", "緑"},   {"violet", "紫"}, {"pink", "桃"},  {"yellow", "黄"},
    {"gold", "金"},  {"silver", "銀"},  {"orange", "橙"}, {"ice", "水"},   {"milk", "白"},
    {"latte", "麦"}, {"caramel", "栗"}, {"choco", "茶"},  {"melon", "緑"}, {"soda", "青"},
};

// Phones save the sets' numbers, which follow from a row's place within its genre and a colour's place within
// its row: only add at the end.
struct PictureRow {
    int genre;
    std::string_view picture;  // with colours: picture_colour
    std::string_view name;
    // Separated by commas without spaces. At most ten, since the place in this list becomes the
    // last digit of the set's number.
    std::string_view colours = {};
    // Added before a pair is mirrored: the tear's -14 turns the skin genre's 96 into 82, which
    // moves both copies towards the middle.
    int x = 0, y = 0;  // away from the genre's place
    int price = 0;     // diamonds
};
constexpr std::string_view SKINS = "milk,latte,caramel,choco,melon,soda";
constexpr std::string_view HAIR = "black,brown,blond,red,white,blue";
constexpr PictureRow PICTURES[] = {
    {1, "round", "まんまる星人", SKINS},
    {1, "riceball", "おむすび星人", SKINS},
    {1, "leek", "ながネギ星人", SKINS},
    {1, "square", "まな板星人", SKINS},
    {1, "peach", "モモ尻星人", SKINS},
    {1, "potato", "ジャガイモ星人", SKINS},
    {1, "takoyaki", "たこ焼き星人"},
    {1, "moon", "クレーター星人"},
    {1, "onigiri", "ノリノリ星人"},
    {1, "pudding", "プルプル星人"},
    {1, "tin", "ブリキ星人"},
    {1, "patchwork", "つぎはぎ星人"},

    {2, "eye_1", "つぶら"},
    {2, "fierce", "ギラギラ", "red,blue,green"},
    {2, "sleepy", "ねむい", "violet,blue,green"},
    {2, "sparkle", "キラキラ", "violet,blue,green"},
    {2, "wide", "びっくり", "violet,blue,green"},
    {2, "aside", "よそ見", "violet,blue,green"},
    {2, "flat", "ジト目", "violet,blue,green"},
    {2, "lashes", "まつげ盛り", "pink,blue,green"},
    {2, "smile", "にっこり"},
    {2, "shut", "居ねむり"},
    {2, "squeezed", "ギュッ"},
    {2, "dizzy", "ぐるぐる"},
    {2, "teary", "うるうる"},
    {2, "blank", "白目"},
    {2, "cat", "ネコ目", "yellow,green,ice"},
    {2, "button", "ボタン", "red,blue"},
    {2, "robot", "ポンコツロボ", "red,green", 0, 0, 5},
    {2, "heart", "メロメロ", {}, 0, 0, 10},
    {2, "star", "スター気どり", {}, 0, 0, 10},
    {2, "money", "守銭奴", {}, 0, 0, 15},

    {3, "bold", "キリッ", HAIR},
    {3, "worried", "ハの字", HAIR},
    {3, "bushy", "ゲジゲジ", HAIR},
    {3, "thin", "ほそまゆ", HAIR},
    {3, "noble", "まろまゆ", HAIR},
    {3, "zigzag", "カクカク", HAIR},
    {3, "wavy", "ミミズ", HAIR},
    {3, "laver", "ノリまゆ", "black", 0, 0, 5},

    {4, "nose_1", "ちょこん"},
    {4, "nose_2", "だんご"},
    {4, "nose_3", "トナカイ"},
    {4, "pig", "ブー"},
    {4, "hook", "ワシばな"},
    {4, "triangle", "さんかく"},
    {4, "cat_nose", "ニャー"},
    {4, "runny", "はなたれ", {}, 0, -14},
    {4, "bubble", "はなちょうちん", {}, 26, -22, 10},
    {4, "carrot", "ニンジン", {}, 26, 0, 5},

    {5, "mouth_1", "ニカッ"},
    {5, "mouth_2", "へのじ"},
    {5, "mouth_3", "ガクガク"},
    {5, "tongue", "あっかんべー", {}, 0, -16},
    {5, "gape", "あんぐり", {}, 0, -16},
    {5, "tiny", "おちょぼ"},
    {5, "smirk", "ニヤリ"},
    {5, "cat_mouth", "ネコぐち"},
    {5, "pout", "ぶすっ"},
    {5, "buck", "出っ歯"},
    {5, "gap", "歯ぬけ"},
    {5, "kiss", "チュー"},
    {5, "drool", "よだれ", {}, 0, -16},
    {5, "jagged", "ギザギザ"},
    {5, "fangs", "キバ"},
    {5, "whistle", "口笛", {}, 12, 0},
    {5, "zipper", "お口チャック", {}, 0, 0, 5},
    {5, "gold_teeth", "入れ歯", "gold,silver", 0, 0, 15},

    {6, "stub", "ちょびヒゲ", HAIR, 0, 90},
    {6, "sage", "仙人", HAIR, 0, 10},
    {6, "full", "もみあげ大将", HAIR, 0, 44},
    {6, "kaiser", "カイゼル", HAIR, 0, 90},
    {6, "goatee", "ヤギ", HAIR, 0, -30},
    {6, "stubble", "剃りのこし", {}, 0, 20},

    {7, "blush", "ほっぺ", "red,pink,orange"},
    {7, "freckles", "そばかす"},
    {7, "plaster", "ばんそうこう"},
    {7, "tear", "なみだ", {}, -14, -10},
    {7, "mole", "ほくろ", {}, 0, -20},
    {7, "scar", "ふるキズ"},
    {7, "swirl", "ぐるぐるほっぺ", "red,blue"},
    {7, "cheek_heart", "ハートほっぺ", "red,violet"},
    {7, "cheek_star", "星ほっぺ", "yellow,blue"},
    {7, "kiss_mark", "キスマーク", {}, 0, 0, 10},

    {8, "glasses", "まるメガネ", "black,red,blue,gold"},
    {8, "shades", "サングラス", "black,red,blue"},
    {8, "goggles", "飛行ゴーグル"},
    {8, "thick", "ビン底メガネ"},
    {8, "monocle", "片メガネ", {}, -62, -34},
    {8, "paper3d", "とびだすメガネ"},
    {8, "diver", "水中メガネ"},
    {8, "sleep_mask", "アイマスク", "violet,pink"},
    {8, "hearts", "ハートメガネ", "red,blue", 0, 0, 5},
    {8, "stars", "スターメガネ", "gold,red", 0, 0, 5},
    {8, "censor", "匿名希望", {}, 0, 0, 10},

    {9, "flu", "カゼぎみ", "white,pink,black", 0, -20},
    {9, "hero", "ヒーロー", "red,blue,gold", 0, 100},
    {9, "beak", "くちばし"},
    {9, "bandana", "ドロボー", "red,blue,green", 0, -40},
    {9, "dummy", "おしゃぶり", {}, 0, -20},
    {9, "clown", "サーカス", {}, 0, 14},
    {9, "carton", "ダンボール", {}, 0, -26},
    {9, "gas", "ガスマスク", {}, 0, -26, 10},

    {10, "headband", "必勝", {}, 0, 80},
    {10, "cat_paint", "ネコひげ", {}, 0, -104},
    {10, "ink_drop", "すみ一滴", {}, -110, 40},
    {10, "stripes", "戦士", "white,green,red", 0, -96},
    {10, "kumadori", "かぶき者", {}, 0, -50},
    {10, "bolt", "イナズマ", "yellow,blue", -110, -50},
    {10, "flower_mark", "はなまる", {}, 110, -110},
    {10, "target", "まと", {}, 0, 80},
    {10, "bibiri", "ビビリ", {}, 0, 90},
    {10, "sorry", "ごめん", {}, 0, 90},
    {10, "daikichi", "大吉", {}, 0, 90, 5},

    {11, "sweat", "冷や汗"},
    {11, "anger", "怒りマーク"},
    {11, "glitter", "キラキラ"},
    {11, "question", "はてな"},
    {11, "shock", "びっくり"},
    {11, "snore", "グーグー"},
    {11, "note", "おんぷ", "pink,green"},
    {11, "effect_heart", "ハート", "red,blue"},
    {11, "bulb", "ひらめき"},
    {11, "flame", "もえてる"},
    {11, "chick", "ピヨピヨ", {}, 0, 0, 5},
    {11, "soul", "たましい", {}, 0, 0, 10},
    {11, "crown", "王さま", {}, -125, 70, 20},

    {12, "straight", "ぱっつん", HAIR},
    {12, "parted", "七三わけ", HAIR},
    {12, "bedhead", "寝ぐせ", HAIR},
    {12, "curtain", "センターわけ", HAIR, 0, -20},
    {12, "curls", "もこもこ", HAIR, 0, 6},
    {12, "pompadour", "リーゼント", HAIR, 0, 10},
    {12, "topknot", "おだんご", HAIR, 0, 10},
    {12, "bald_tuft", "三本毛", HAIR, 0, 44},
    {12, "one_eye", "片目かくし", HAIR, 0, -60},
    {12, "octopus", "タコがのってる", {}, 0, -10},
    {12, "ramen", "のびたラーメン", {}, 0, -10},
    {12, "fried_egg", "目玉やき"},
};

// What isn't free besides: other placements of a genre's first pictures.
struct SpecialRow {
    int genre;
    // Counts the genre's rows, not their colours; the set takes that row's first colour. The row
    // has to exist, since this goes straight into an index.
    int picture;  // 1 is the first
    std::string_view name;
    // Added to the picture's usual place. In a pair, spread moves the copies apart or, below 0,
    // together: eyes stand at 82, so 60 puts them at 142 and -30 at 52. A single picture just
    // shifts sideways, as in the last row, where -125 brings the effect from 125 to the middle.
    int spread, lift;
    AvatarSetRow::Way way;
    // For CHALLENGE, that challenge has to name this set as its reward in turn: challenge 4
    // rewards 8005, the first special set of genre 8.
    int price;
};
constexpr SpecialRow SPECIALS[] = {
    {2, 1, "深海魚", 60, 0, AvatarSetRow::DIAMONDS, 10},
    {2, 2, "より目", -30, 0, AvatarSetRow::DIAMONDS, 5},
    {3, 2, "天まで困った", 0, 60, AvatarSetRow::DIAMONDS, 10},
    {5, 3, "アゴが落ちた", 0, -50, AvatarSetRow::DIAMONDS, 15},
    {12, 3, "静電気", 0, 60, AvatarSetRow::DIAMONDS, 20},
    {8, 3, "おでこにゴーグル", 0, 110, AvatarSetRow::CHALLENGE, 4},
    {7, 1, "ビンタのあと", 20, 20, AvatarSetRow::CHALLENGE, 6},
    {10, 1, "必勝ハチマキ", 0, 20, AvatarSetRow::CHALLENGE, 7},
    {6, 2, "目かくし仙人", 0, 170, AvatarSetRow::CHALLENGE, 9},
    {11, 3, "後光", -125, 60, AvatarSetRow::CHALLENGE, 11},
};

// One picture as the tables know it. Number 1 of a genre wears nothing, 2 to 4 are its first three pictures,
// 5 to 9 the special placements; then every row has ten numbers for its colours.
struct Picture {
    const PictureRow* row;
    int number;
    std::string file, name;
};

// Makes one picture for each colour of each row in the genre; `place` counts only the genre's own
// rows, from 1. The first colours of all rows come first, in table order, and AvatarSetRows relies
// on that to find the picture of a special set.
std::vector<Picture> PicturesOf(const GenreRow& genre) {
    std::vector<Picture> pictures;
    int place = 0;
    for (const PictureRow& row : PICTURES) {
        if (row.genre != genre.genre) continue;
        ++place;
        std::string_view rest = row.colours;
        int colour = 0;
        // Runs at least once, so a row without colours still gives its picture, with an empty word
        // that adds nothing to file or name.
        do {
            const std::string_view word = rest.substr(0, rest.find(','));
            // Drops the word and its comma. The last word has no comma behind it, so min keeps the
            // cut within what is left.
            rest.remove_prefix(std::min(rest.size(), word.size() + 1));
            // The first colour of the first three rows gets place + 1, all others place * 10 +
            // colour, with colours counted from 0. The round face has 2 for milk, 11 for latte and
            // 15 for soda; the square one, fourth in its genre, has 40 for milk.
            Picture picture{&row, colour || place > 3 ? place * 10 + colour : place + 1,
                            std::string(row.picture), std::string(row.name)};
            if (!word.empty()) picture.file += "_" + std::string(word);
            for (const ColourRow& known : COLOURS) {
                if (known.picture == word) picture.name = std::string(known.name) + picture.name;
            }
            pictures.push_back(std::move(picture));
            ++colour;
        } while (!rest.empty());
    }
    // All shapes come before the second colour of the first one.
    std::stable_sort(pictures.begin(), pictures.end(), [](const Picture& a, const Picture& b) {
        // Numbers below 5 are first colours although they don't end in 0; by its last digit, 3
        // would pass for a fourth colour. The sort has to be stable to keep the rows in order
        // within a colour.
        const auto colour = [](const Picture& p) { return p.number < 5 ? 0 : p.number % 10; };
        return colour(a) < colour(b);
    });
    return pictures;
}

// Serves sets and parts alike. Numbers have to stay below 1000 or they run into the next genre,
// which at ten numbers a row leaves room for 99 rows.
int IdOf(const GenreRow& genre, int number) { return genre.genre * 1000 + number; }

// Placements are eight numbers: part, place on the set's button, place on the face, offset, mirrored. What
// moves within the face has its place in the offset, since the mask is cut out around it.
std::string Placement(const GenreRow& genre, int part, int iconX, int x, int y, bool mirrored) {
    // Move type 3 fills the sixth and seventh numbers and leaves the fourth and fifth at 0. The
    // mirrored copy of the red blush, at 96 and -40, becomes 7002,28,0,0,0,96,-40,1.
    const bool inFace = genre.moveType == 3;
    std::string text;
    for (const int number :
         {part, iconX, 0, inFace ? 0 : x, inFace ? 0 : y, inFace ? x : 0, inFace ? y : 0}) {
        text += std::to_string(number) + ",";
    }
    return text + (mirrored ? "1" : "0");
}

// Spread and lift are for special sets. The goggles on the forehead add 110 to the genre's 20 and
// give 8004,0,0,0,130,0,0,0.
std::string Placements(const GenreRow& genre, const Picture& picture, int spread = 0, int lift = 0) {
    const int part = IdOf(genre, picture.number);
    const int x = genre.x + picture.row->x + spread, y = genre.y + picture.row->y + lift;
    if (!genre.pair) return Placement(genre, part, 0, x, y, false);
    // A pair is sixteen numbers, to be read in eights. On the button the copies stand 28 to either
    // side, wherever they are on the face.
    return Placement(genre, part, -28, -x, y, false) + "," + Placement(genre, part, 28, x, y, true);
}

}  // namespace

// Lists each genre's empty set, then its pictures, then its special sets. That isn't the order of
// the numbers, as 40 comes before 11 and 5 comes last, so look for a set by its id and not by its
// position.
std::vector<AvatarSetRow> AvatarSetRows() {
    std::vector<AvatarSetRow> rows;
    for (const GenreRow& genre : GENRES) {
        const std::vector<Picture> pictures = PicturesOf(genre);
        // Wearing nothing still takes a part, number 1, which WriteAvatarTables lists for each
        // genre. It is placed once, in the middle, even where the genre is a pair.
        rows.push_back({IdOf(genre, 1), genre.genre, 1, std::string(genre.none),
                        Placement(genre, IdOf(genre, 1), 0, 0, 0, false), AvatarSetRow::FREE, 0,
                        genre.noneByChance});
        for (const Picture& picture : pictures) {
            const int price = picture.row->price;
            // A priced set is left to chance only in genres that may go without: the zipper mouth
            // for 5 is not, the nose bubble for 10 is.
            rows.push_back({IdOf(genre, picture.number), genre.genre, picture.number, picture.name,
                            Placements(genre, picture), price ? AvatarSetRow::DIAMONDS : AvatarSetRow::FREE,
                            price, !price || genre.noneByChance});
        }
        // The first special set becomes 5, and there is room for five before the numbers of the
        // colours. Their order within a genre matters, since challenges name the resulting ids.
        int number = 4;
        for (const SpecialRow& special : SPECIALS) {
            if (special.genre != genre.genre) continue;
            ++number;
            rows.push_back({IdOf(genre, number), genre.genre, number, std::string(special.name),
                            Placements(genre, pictures[static_cast<std::size_t>(special.picture - 1)],
                                       special.spread, special.lift),
                            special.way, special.price, genre.noneByChance});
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
            .Add("icon_name", row.icon)
            .Add("view_order", row.front)
            .Add("move_type", row.moveType)
            .Add("range_w", row.rangeWidth)
            .Add("range_h", row.rangeHeight)
            .Add("view_num", row.slots)
            .End();
    }
    json.End();

    json.Array("mst_avatar_part");
    const auto addPart = [&](const GenreRow& genre, int number, std::string_view file) {
        json.Object()
            .Add("id", IdOf(genre, number))
            .Add("genre", genre.genre)
            .Add("atlas_no", 1)
            .Add("file_name", file)
            .End();
    };
    // Special sets add no parts, because they place those of ordinary pictures: set 8005 uses part
    // 8004. So numbers 5 to 9 don't occur in this table.
    for (const GenreRow& genre : GENRES) {
        addPart(genre, 1, "txt_nasi");
        for (const Picture& picture : PicturesOf(genre)) addPart(genre, picture.number, picture.file);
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
