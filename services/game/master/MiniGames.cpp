/*
 * Holds the list of mini-games and the lines that comment on a result, and writes both for the
 * phones. MiniGameRows hands the games to other code, while WriteMiniGames sends the same rows,
 * closed games included, together with their flags. Result lines belong to a game's id and not to
 * its place, so moving a game within the list changes the menus but not its messages.
 */
#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// A player's first check plays 1, 2, 4, 8 and 14. Phones keep no tables at all, and ask for them with every call,
// until one game is open.
constexpr MiniGameRow MINI_GAMES[] = {
    // id, name, title, scene, open, open online
    {1, "chicken_race", "崖っぷちレース", "ChickenRace", true, true},
    {2, "densyado", "ぴったり停車", "Densyado", true, true},
    {3, "etc_car", "料金所まっしぐら", "EtcCar", false, false},  // ends without a result: never open it
    {4, "vuz_oder", "スパイ宙づり", "VuzOder", false, false},
    {5, "first_penguin", "いちばん乗りペンギン", "FirstPenguin", false, false},
    {6, "slide_door", "殿がお休みです", "SlideDoor", false, false},
    {7, "naname_tower", "ななめってタワー", "NanameTower", false, false},
    {8, "fly_moon", "月まで風船", "FlyMoon", true, true},
    {9, "tyorocar", "つくえ爆走カー", "Tyorocar", false, false},
    {10, "tenbin_draw", "落書きてんびん", "TenbinDraw", false, false},
    {11, "biribiri_charge", "下じきサンダー", "BiriBiriCharge", false, false},
    {12, "sky_diving", "まだ引くなヒモ", "SkyDiving", false, false},
    {13, "giri2_chop", "首の皮いちまい", "Giri2Chop", false, false},
    {14, "free_kick", "ポストすれすれ", "FreeKick", false, false},
    {15, "cafe_au_lait", "カフェオレ道場", "CafeAuLait", false, false},
    {16, "vezu_hige", "海賊グマのヒゲ", "VezuHige", false, false},
    {17, "grenade", "ピンはまだ抜くな", "Grenade", false, false},
    {18, "zovazudov", "弾丸のけぞり", "Zovazudov", false, false},
    {19, "zazavuz_oredu", "サムライ大工", "ZazavuzOredu", false, false},
    {20, "cocktail", "すべるカクテル", "Cocktail", false, false},
    {21, "noodles_stop", "三分ジャスト", "NoodlesStop", false, false},
    {22, "beer_pour", "泡があふれる前に", "BeerPour", false, false},
    {23, "pocky_game", "チョコ棒ラブゲーム", "PockyGame", false, false},
    {24, "slingshot", "ゴムは切れる", "Slingshot", false, false},
    {25, "kabedon", "壁ドン寸止め", "Kabedon", false, false},
    {26, "death_propose", "命がけプロポーズ", "DeathPropose", false, false},
    {27, "tori_golf", "がけっぷちゴルフ", "ToriGolf", false, false},
    {28, "zubayoushi", "前髪あと一ミリ", "Zubayoushi", false, false},
    {29, "voskarn", "頭の上のリンゴ", "Voskarn", false, false},
    {30, "henshin_hero", "落ちてから変身", "HenshinHero", false, false},
    {31, "gattai_robo", "合体まだですか", "GattaiRobo", false, false},
    {32, "time_car", "時をこえる車", "TimeCar", false, false},
    {33, "space_ship", "宇宙船ニアミス", "SpaceShip", false, false},
    {34, "buranko_fly", "ブランコ大ジャンプ", "BurankoFly", false, false},
};

struct ResultMessageRow {
    // A game without rows of its own, such as 3 or 20 to 34, has just the five general lines.
    int miniGameId;  // 0: every game; its own messages come below these
    // Sent as "msg_id", which therefore isn't unique: it takes game and grade together to tell a
    // line. Game 1 with grade 4 is the one about the fish.
    int grade;       // 1 crazy, 2 nice, 3 chicken, 4 over, 5 time over
    std::string_view text;
};
// Each game listed here has one row for each of the five grades. Lines of closed games are sent as
// well, so games 4 to 19 already have theirs when they open, while a game from 20 on needs five
// new rows to say anything of its own.
constexpr ResultMessageRow RESULT_MESSAGES[] = {
    {0, 1, "イカれた度胸だ！"},
    {0, 2, "なかなかやるじゃん！"},
    {0, 3, "ビビったな？"},
    {0, 4, "いきすぎー！"},
    {0, 5, "放送時間終了！"},

    {1, 1, "タイヤ半分が空の上"},
    {1, 2, "海風が気持ちいい距離"},
    {1, 3, "そこ まだ駐車場だよ"},
    {1, 4, "魚たちに大人気"},
    {1, 5, "エンジンかけた？"},

    {2, 1, "駅長が泣いている"},
    {2, 2, "ドアは開けてよし"},
    {2, 3, "お客さまがホームまで走った"},
    {2, 4, "次の駅でお待ちください"},
    {2, 5, "ただいま大幅に遅れています"},

    {4, 1, "鼻の先にホコリがついた"},
    {4, 2, "床の木目まで読めた"},
    {4, 3, "天井のほうが近いスパイ"},
    {4, 4, "床と熱いキス"},
    {4, 5, "警備員と世間話をした"},

    {5, 1, "海が一瞬止まって見えた"},
    {5, 2, "仲間が拍手している"},
    {5, 3, "まだ坂の途中だったのに"},
    {5, 4, "飛ばずに落ちた第一号"},
    {5, 5, "氷になる前に飛ぼう"},

    {6, 1, "殿はよい夢を見ている"},
    {6, 2, "すきま風もほぼ無し"},
    {6, 3, "猫が通れるすきま"},
    {6, 4, "殿が起きた 逃げろ"},
    {6, 5, "朝になった"},

    {7, 1, "学者もさじを投げる角度"},
    {7, 2, "観光客が写真をとりだした"},
    {7, 3, "ただのまっすぐな塔"},
    {7, 4, "工事やりなおし"},
    {7, 5, "塔にも寿命がある"},

    {8, 1, "月のウサギと握手した"},
    {8, 2, "雲を見おろす高さ"},
    {8, 3, "屋根のほうが高い"},
    {8, 4, "パンッ 以上です"},
    {8, 5, "ボタンが待ちくたびれた"},

    {9, 1, "前輪が教室の床を見た"},
    {9, 2, "先生の机まであと少し"},
    {9, 3, "消しゴムにも抜かれた"},
    {9, 4, "給食のスープに着水"},
    {9, 5, "チャイムが鳴った"},

    {10, 1, "石か像か見分けがつかない"},
    {10, 2, "てんびんがうなずいた"},
    {10, 3, "それは石ではなく砂"},
    {10, 4, "てんびんの寿命がちぢんだ"},
    {10, 5, "芸術には時間がかかる"},

    {11, 1, "髪がぜんぶ立った"},
    {11, 2, "悪の手先がしびれた"},
    {11, 3, "冬のドアノブくらい"},
    {11, 4, "味方までこげた"},
    {11, 5, "下じきが冷えている"},

    {12, 1, "草の名前まで読めた"},
    {12, 2, "鳥とならんで着地"},
    {12, 3, "飛行機から出てすぐ開いた"},
    {12, 4, "人型の穴がひとつ"},
    {12, 5, "ネコが先に降りた"},

    {13, 1, "えり足だけ散髪完了"},
    {13, 2, "首すじがひんやり"},
    {13, 3, "刃はまだ雲の上"},
    {13, 4, "背がちぢんだ"},
    {13, 5, "昼休みに入ります"},

    {14, 1, "ポストが塗りなおし"},
    {14, 2, "キーパーが土をけった"},
    {14, 3, "ど真ん中でいらっしゃいませ"},
    {14, 4, "ボールは売店へ"},
    {14, 5, "ロスタイムも終わった"},

    {15, 1, "お客さまが故郷を思い出した"},
    {15, 2, "おかわりの声がかかった"},
    {15, 3, "ほぼ牛乳です"},
    {15, 4, "カップが海になった"},
    {15, 5, "ぬるくなりました"},

    {16, 1, "ヒゲがそよいだ"},
    {16, 2, "クマがくしゃみをした"},
    {16, 3, "タルをなでただけ"},
    {16, 4, "クマ発射 よい空の旅を"},
    {16, 5, "クマが昼寝をはじめた"},

    {17, 1, "あとまばたき一回ぶん"},
    {17, 2, "教官のヒゲがふるえた"},
    {17, 3, "ピンにさわった気がするだけ"},
    {17, 4, "教官ごとさようなら"},
    {17, 5, "戦争が終わっていた"},

    {18, 1, "鼻毛が一本へった"},
    {18, 2, "背骨がいい音を出した"},
    {18, 3, "弾が来る前に寝ていた"},
    {18, 4, "おでこで受け取りました"},
    {18, 5, "弾が待ちくたびれた"},

    {19, 1, "柱が切られたことに気づかない"},
    {19, 2, "棟梁がうなった"},
    {19, 3, "早起きしすぎの刀"},
    {19, 4, "屋根がついてきた"},
    {19, 5, "家はもう建っている"},
};

}  // namespace

// Gives closed games too, so the caller has to look at `open` or `openOnline` before it picks one.
// The span points at a constant array and stays valid as long as the program runs.
std::span<const MiniGameRow> MiniGameRows() { return MINI_GAMES; }

// Adds two arrays to the object that the caller has open, and leaves that object open for the next
// table.
void WriteMiniGames(JsonWriter& json) {
    json.Array("mst_minigame");
    // Counts closed games too, so the open ones needn't be numbered without gaps: with 1, 2 and 8
    // open, their places are 1, 2 and 8. Ids and places agree only because the rows stand in the
    // order of their ids; a row that moves keeps its id and gets a new place.
    int place = 0;
    for (const MiniGameRow& row : MINI_GAMES) {
        json.Object()
            .Add("id", row.id)
            .Add("name", row.name)
            .Add("title", row.title)
            .Add("scene_name", row.sceneName)
            .Add("view_no", ++place)
            .Add("open", row.open)
            .Add("open_online", row.openOnline)
            .End();
    }
    json.End();

    json.Array("mst_result_msg");
    // The general lines go out like all others, under game 0. That id has no row in
    // "mst_minigame", so whoever joins the two tables has to expect it.
    for (const ResultMessageRow& row : RESULT_MESSAGES) {
        json.Object().Add("minigame_id", row.miniGameId).Add("msg_id", row.grade).Add("msg", row.text).End();
    }
    json.End();
}

}  // namespace services
