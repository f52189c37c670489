/*
 * Writes the table of animals that tell players how easily they are frightened, from the badger to
 * the chick. The rows are constant and go out in table order, numbered on the way, so every phone
 * gets the same list.
 */
#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// From 0, afraid of nothing, to 99, afraid of everything.
struct AnimalRow {
    // The last point that still counts for this animal; its range begins after the row before. A
    // 23 is above the lion's 19 and within the wolf's 29, so it is a wolf. The rows have to rise
    // and end at 99 to leave no gap.
    int highestPoint;
    std::string_view picture;
    std::string_view name;    // at most nine characters
    std::string_view text;    // four lines of 22 characters
    std::string_view advice;  // five lines of 13 characters
};
constexpr AnimalRow ANIMALS[] = {
    {9, "animal_badger", "ラーテル",
     "毒ヘビにかまれても昼寝のあとで続きを食べる。\nこわいという言葉を まだだれからも\n教わっていない。",
     "オマエ\n本当に生き物か？\n明日はちょっとだけ\nビビってみせろ！"},
    {19, "animal_lion", "ライオン",
     "ほえれば草原がだまる 百獣の王。\nただし歯医者の予約だけは\n三年前から先のばしにしている。",
     "王者のキモだな！\nあとは紙一重を\n楽しめるかどうかだ！"},
    {29, "animal_wolf", "オオカミ",
     "月に向かって遠ぼえするのは強さのしるし。\n本当は 返事がこないと\n少しさみしい。",
     "いい目をしてる！\nあと半歩の差を\n見きわめてみろ！"},
    {39, "animal_gorilla", "ゴリラ",
     "胸をたたけば だれもが道をあける。\n実は大きな音が苦手で\n自分のドラミングにも おどろいている。",
     "力みすぎだ！\n指の力をぬけば\nもっとギリギリまで\n行けるぞ！"},
    {49, "animal_cat", "ネコ",
     "高い所から下を見おろす余裕の持ち主。\nうしろにキュウリを置くと\n天井まで飛ぶ。",
     "だいたい半分！\n強気と弱気の\n真ん中で丸まって\n寝てるんじゃない！"},
    {59, "animal_kangaroo", "カンガルー",
     "前にしか進めない いさぎよい足を持つ。\nこわくなると お母さんの袋を\n目で探している。",
     "袋はもう卒業！\nとびだす時は\nお母さんに聞かず\n自分で決めろ！"},
    {69, "animal_penguin", "ペンギン",
     "海のふちまでは いつも一番乗り。\nそこから先は となりのヤツが\n飛びこむのを待っている。",
     "早くても遅くても\n海は冷たいぞ！\n明日はちょうどに\n飛びこめ！"},
    {79, "animal_rabbit", "ウサギ",
     "長い耳は 危ない音を早く聞くためのもの。\n最近は 自分の足音から\n逃げているらしい。",
     "耳をふさぐな！\nまず目を開けて\nそれから\n指を動かせ！"},
    {89, "animal_hamster", "ハムスター",
     "ほっぺに食べ物と不安をためこむ。\n回し車で遊んでいるのではなく\n本気で逃げているつもり。",
     "心臓の音が\n放送に入ってる！\nまずは深呼吸だ！"},
    {99, "animal_chick", "ヒヨコ",
     "カラを割ってみたものの\n外が思ったより広かったので\nカラのかけらを頭にかぶりなおした。",
     "ピヨピヨ言うな！\nだいじょうぶ\nほぼ底だから\nあとは上がるだけ！"},
};

}  // namespace

void WriteAnimals(JsonWriter& json) {
    json.Array("mst_zupperu_animal");
    // Ids are places in the table, from 1, so a row put in between gives new ids to all below it.
    int id = 0;
    for (const AnimalRow& row : ANIMALS) {
        json.Object()
            .Add("id", ++id)
            .Add("point_range", row.highestPoint)
            .Add("img", row.picture)
            .Add("name", row.name)
            .Add("text", row.text)
            .Add("advice", row.advice)
            .End();
    }
    json.End();
}

}  // namespace services
