/*
 * Holds the questions put to a player together with the possible answers, and gives them out in
 * two ways: as spans over constant tables for other code, and as two JSON arrays. Both ways read
 * the same rows, so a changed row shows in both. An answer points to its question by id, so that
 * id must match a row of the question table.
 */
#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// Lines fit a balloon of three lines with twelve characters each.
constexpr QuestionRow QUESTIONS[] = {
    {1, "性別", 1, "まずは基本だ！\nオマエは\nオス？ メス？"},
    {2, "年齢", 2, "で… 何年くらい\nビビって\n生きてきたの？"},
    {3, "出身地", 1, "さて どこで\nつかまえた\n地球人だっけ？"},
    {4, "好きな食べ物", 2, "最後の晩ごはん\n何が食べたい？"},
    {5, "好きな動物", 1, "となりにいると\n心強い動物は？"},
};

// Replies pack a text and a number in turn, split by commas: 102 has two such pairs, so the texts
// themselves hold no comma. An id is the question's id times 100 plus a number, with 99 for ？？？.
constexpr AnswerRow ANSWERS[] = {
    {101, 1, "オス", "オスらしく\n震えてもらおう！,1"},
    {102, 1, "メス", "メスは強いぞ！\nアタシが証拠だ！,1,たしかに\nこわいわ…,2"},
    {103, 1, "どちらでもない", "いいね！\nビビリに性別は\n関係ない！,1"},
    {199, 1, "？？？", "ヒミツの多い\nヤツだな！,1"},

    {201, 2, "ひとケタ", "若い！\nこわいものが\n山ほどあるぞ！,1"},
    {202, 2, "10代", "無茶ができるのは\n今だけよ！,2"},
    {203, 2, "20代", "ひざが笑う前に\n笑っておけ！,1"},
    {204, 2, "30代", "健康診断が\nこわくなる\nお年ごろね,2"},
    {205, 2, "40代", "度胸も貫禄も\nついてきたか？,1"},
    {206, 2, "50代以上", "大先輩だ！\n心臓だけは\n大事にな！,3"},
    {299, 2, "？？？", "年をきくのは\n失礼だったわね,2"},

    {301, 3, "北海道", "寒さでふるえた\nって言いわけは\nきかないぞ！,1"},
    {302, 3, "東北", "ねばり強さに\n期待してるわ！,2"},
    {303, 3, "関東", "満員電車より\nこわいものは\nないだろ？,1"},
    {304, 3, "中部", "山も海もある！\n落ちる場所には\n困らないな！,1"},
    {305, 3, "近畿", "ビビっても\nオチはつけろよ！,1"},
    {306, 3, "中四国", "うず潮に\nきたえられた\n足腰ね,2"},
    {307, 3, "九州沖縄", "火山育ちか！\n熱いねえ！,1"},
    {308, 3, "地球", "広すぎるわ！,2"},
    {309, 3, "宇宙", "おっ？\nご近所さん\nじゃないか！,3"},
    {399, 3, "？？？", "さては\n宇宙人だな？,1"},

    {401, 4, "ラーメン", "のびる前に\n勝ってこい！,1"},
    {402, 4, "カレー", "辛口でも\n泣くんじゃないわよ！,2"},
    {403, 4, "おすし", "勝ったら特上！\n負けたらガリ！,1"},
    {404, 4, "焼き肉", "クマの肉じゃ\nないでしょうね…,2"},
    {405, 4, "プリン", "オマエの足と\n同じゆれかただ！,1"},
    {406, 4, "からあげ", "番組のニワトリが\n今 楽屋に\n帰ったぞ,1"},
    {407, 4, "納豆", "ねばれ！\nねばるのよ！,2"},
    {499, 4, "？？？", "食べられれば\n何でもいい\nってことか？,1"},

    {501, 5, "イヌ", "しっぽを巻いて\n逃げるなよ！,1"},
    {502, 5, "ネコ", "気まぐれで\n勝てるほど\n甘くないぞ！,1"},
    {503, 5, "クマ", "照れるわ…,2,オマエじゃ\nないと思うぞ,1"},
    {504, 5, "ペンギン", "飛べないのに\n飛びこむ\n男前だ！,1"},
    {505, 5, "ニワトリ", "番組の\nマスコットだ！\n弱いけど！,1"},
    {506, 5, "ハムスター", "心拍数が\nオマエと同じだな！,1"},
    {507, 5, "恐竜", "もういないわ…\nビビりすぎて\n絶滅したのね,2"},
    {599, 5, "？？？", "名もなき動物が\n泣いてるぞ！,1"},
};

}  // namespace

// The span points into a table that lives as long as the program, so callers may keep it.
std::span<const QuestionRow> QuestionRows() { return QUESTIONS; }
std::span<const AnswerRow> AnswerRows() { return ANSWERS; }

void WriteQuestions(JsonWriter& json) {
    json.Array("mst_question");
    for (const QuestionRow& row : QUESTIONS) {
        json.Object()
            .Add("id", row.id)
            .Add("name", row.name)
            .Add("msg_type", row.speaker)
            .Add("msg", row.line)
            .End();
    }
    json.End();

    json.Array("mst_question_ans");
    int place = 0;
    int question = 0;
    for (const AnswerRow& row : ANSWERS) {
        // Counts from 1 within a question: 103 gets 3, 199 gets 4 and 201 gets 1 again. The rows
        // of a question must stand together, or two of its answers would share a place.
        place = row.questionId == question ? place + 1 : 1;
        question = row.questionId;
        json.Object()
            .Add("id", row.id)
            .Add("question_id", row.questionId)
            .Add("view_id", place)
            .Add("name", row.name)
            .Add("res_msgs", row.replies)
            .End();
    }
    json.End();
}

}  // namespace services
