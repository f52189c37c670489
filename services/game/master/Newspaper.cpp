#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// The sports paper that reports a match. `kind` says where on the page a text stands, the number before it
// for which story: a first win, a win in a row, a tie (81) and so on.
struct NewspaperRow {
    int kind;
    std::string_view param;
    int number = 0;  // within the kind; counted unless given
};
enum Kind {
    WINNER_COPY = 1,      // four characters
    WINNER_HEADLINE,      // seven characters, then two or three
    WINNER_TEXT,          // opening 1, middle 2, end 3; two or three columns of seven characters each
    RUNNERS_UP_HEADLINE,  // eight characters
    RUNNERS_UP_TEXT,      // two columns of thirteen characters
    LOSER_COPY,           // six characters, then four
    LOSER_HEADLINE,       // six characters
    LOSER_TEXT,           // as for the winner, two columns of ten characters each
};

constexpr NewspaperRow NEWSPAPER[] = {
    // All first places, far ahead, very close, turned at the last moment, a tie, anything else.
    {WINNER_COPY, "1,完全制覇"},
    {WINNER_COPY, "1,無敵か！"},
    {WINNER_COPY, "2,独走態勢"},
    {WINNER_COPY, "2,圧勝ッ！"},
    {WINNER_COPY, "3,紙一重！"},
    {WINNER_COPY, "3,鼻差ァ！"},
    {WINNER_COPY, "4,大逆転！"},
    {WINNER_COPY, "4,土壇場！"},
    {WINNER_COPY, "81,同着ッ！"},
    {WINNER_COPY, "99,堂々勝利"},
    {WINNER_COPY, "99,いい度胸"},

    // First win ever, several in a row, second or third last time, worse last time, back after a week, a tie.
    {WINNER_HEADLINE, "1,銀河に新星誕生,初勝利"},
    {WINNER_HEADLINE, "1,弱虫よさらば,覚醒"},
    {WINNER_HEADLINE, "2,もう止まらない,連勝"},
    {WINNER_HEADLINE, "2,ブレーキ故障か,独走"},
    {WINNER_HEADLINE, "3,あと一歩を越え,戴冠"},
    {WINNER_HEADLINE, "3,惜敗にサヨナラ,頂点"},
    {WINNER_HEADLINE, "4,どん底から生還,奇跡"},
    {WINNER_HEADLINE, "4,ノーマークだぞ,激走"},
    {WINNER_HEADLINE, "5,一週間ぶり登場,復活"},
    {WINNER_HEADLINE, "5,休んでも強いぞ,帰還"},
    {WINNER_HEADLINE, "81,審判もお手上げ,引分"},

    {WINNER_TEXT, "1,1,{1un}が初めての一位。"},
    {WINNER_TEXT, "1,2,第{1sh}戦の度胸に会場が凍り、司会も黙った。"},
    {WINNER_TEXT, "1,3,{1t}の家族も泣いて赤飯を炊いたらしい。"},
    {WINNER_TEXT, "2,1,{1un}がまたしても勝利。"},
    {WINNER_TEXT, "2,2,二位とは{d1-2}点差。足音さえ聞こえなかった。"},
    {WINNER_TEXT, "2,3,{1s}の敵はもう、退屈と寝坊だけになった。"},
    {WINNER_TEXT, "3,1,涙をのんだ{1un}が雪辱。"},
    {WINNER_TEXT, "3,2,第{1sh}戦で限界の先を見て、すぐに帰ってきた。"},
    {WINNER_TEXT, "3,3,祝いの{1f}は独り占め。分ける気はない。"},
    {WINNER_TEXT, "4,1,先日まで無名の{1un}が激走。"},
    {WINNER_TEXT, "4,2,ビリに{d1-w}点差。望遠鏡でも見えない。"},
    {WINNER_TEXT, "4,3,{1a}も腰をぬかし、まだ立てずにいる。"},
    {WINNER_TEXT, "5,1,行方不明の{1un}が帰ってきた。"},
    {WINNER_TEXT, "5,2,休んだ分だけ第{1sh}戦で大暴れ、柵も逃げた。"},
    {WINNER_TEXT, "5,3,{1ag}とは思えぬ落ち着きで、お茶まで飲んだ。"},
    {WINNER_TEXT, "81,1,一位が並ぶ前代未聞の珍事。"},
    {WINNER_TEXT, "81,2,写真判定のカメラもふるえ、全部ピンぼけだ。"},
    {WINNER_TEXT, "81,3,決着は次の放送で。逃げた者が自動でビリだ。"},

    // As usual, nobody there, a tie.
    {RUNNERS_UP_HEADLINE, "1,惜しい二人組"},
    {RUNNERS_UP_HEADLINE, "1,背中は見えた"},
    {RUNNERS_UP_HEADLINE, "1,度胸あと一さじ"},
    {RUNNERS_UP_HEADLINE, "2,二位も三位も欠席"},
    {RUNNERS_UP_HEADLINE, "81,横一線で大混雑"},

    // Second, third, no third, neither, a tie.
    {RUNNERS_UP_TEXT, "1,{2un}は二位。度胸があと一さじ足りない。"},
    {RUNNERS_UP_TEXT, "1,二位の{2un}は無言でマイクを握りつぶした。"},
    {RUNNERS_UP_TEXT, "2,{3un}は三位で胸をはった。理由は不明。"},
    {RUNNERS_UP_TEXT, "2,三位の{3un}は表彰台がせまいと文句。"},
    {RUNNERS_UP_TEXT, "3,三位は空席。ズズがちゃっかり座っていた。"},
    {RUNNERS_UP_TEXT, "4,二位も三位もいない。司会の二人が台に立ってみたが、だれも写真をとらなかった。"},
    {RUNNERS_UP_TEXT, "81,順位を決める係が逃げた。会場では全員が自分の勝ちだと言いはっている。"},

    // First last place ever, several in a row, second or third last time, first last time, back after a week,
    // a tie, anything else.
    {LOSER_COPY, "1,はじめての,ビリ体験"},
    {LOSER_COPY, "2,またしても,指定席！"},
    {LOSER_COPY, "3,先日の栄光は,まぼろし"},
    {LOSER_COPY, "4,王者まさかの,大転落！"},
    {LOSER_COPY, "5,久々に来たら,このザマ"},
    {LOSER_COPY, "81,ビリまでも,仲良しか"},
    {LOSER_COPY, "99,宇宙が認めた,ビビリ！"},

    {LOSER_HEADLINE, "足がガクガク"},
    {LOSER_HEADLINE, "ひざが大爆笑"},
    {LOSER_HEADLINE, "悲鳴は新記録"},
    {LOSER_HEADLINE, "勇気は売切れ"},
    {LOSER_HEADLINE, "犯人は全員だ", 999},  // for ties

    {LOSER_TEXT, "1,1,{wun}が人生初のビリ。"},
    {LOSER_TEXT, "1,2,第{wsl}戦で足が動かず。"},
    {LOSER_TEXT, "1,3,景色は良かったと強がった。"},
    {LOSER_TEXT, "2,1,{wun}がビリの座を守った。"},
    {LOSER_TEXT, "2,2,一位とは{d1-w}点差。"},
    {LOSER_TEXT, "2,3,もう{ws}の指定席である。"},
    {LOSER_TEXT, "3,1,前回上位の{wun}が急降下。"},
    {LOSER_TEXT, "3,2,第{wsl}戦で何かを見たらしい。"},
    {LOSER_TEXT, "3,3,{wf}ものどを通らない。"},
    {LOSER_TEXT, "4,1,王者{wun}が玉座から転落。"},
    {LOSER_TEXT, "4,2,第{wsl}戦の悲鳴は隣の星へ。"},
    {LOSER_TEXT, "4,3,味方はもう{wa}だけだ。"},
    {LOSER_TEXT, "5,1,久々の{wun}はサビていた。"},
    {LOSER_TEXT, "5,2,第{wsl}戦で関節が鳴った。"},
    {LOSER_TEXT, "5,3,明日も来いと司会は笑う。"},
    {LOSER_TEXT, "81,1,最下位も並んだ。"},
    {LOSER_TEXT, "81,2,責任をゆずりあう美しい光景。"},
    {LOSER_TEXT, "81,3,次こそ一人に決めてほしい。"},
    {LOSER_TEXT, "99,1,{wun}が今日もビビった。"},
    {LOSER_TEXT, "99,2,第{wsh}戦だけは目を開けていた。"},
    {LOSER_TEXT, "99,3,{wt}では英雄らしい。"},
};

}  // namespace

void WriteNewspaper(JsonWriter& json) {
    json.Array("mst_newspaper");
    int id = 0;
    int kind = 0;
    int number = 0;
    for (const NewspaperRow& row : NEWSPAPER) {
        number = row.kind == kind ? number + 1 : 1;
        kind = row.kind;
        json.Object()
            .Add("id", ++id)
            .Add("type", row.kind)
            .Add("type_id", row.number ? row.number : number)
            .Add("param", row.param)
            .End();
    }
    json.End();
}

}  // namespace services
