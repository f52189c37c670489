#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

// The sports paper that reports a match. `kind` says where on the page a text stands, the number before it
// for which story: a first win, a win in a row, a tie (81) and so on. Any two who share a place make a tie,
// whoever they are: its texts must hold for a lone winner above them and a lone last below.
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
    {WINNER_COPY, "81,同点騒動"},
    {WINNER_COPY, "81,点かぶり"},
    {WINNER_COPY, "81,点が分身"},
    {WINNER_COPY, "99,堂々勝利"},
    {WINNER_COPY, "99,いい度胸"},

    // First win ever, several in a row, second or third last time, worse last time, back after a week, a tie.
    {WINNER_HEADLINE, "1,銀河に新星誕生,初勝利"},
    {WINNER_HEADLINE, "1,弱虫よさらば,覚醒"},
    {WINNER_HEADLINE, "2,もう止まらない,連勝"},
    {WINNER_HEADLINE, "2,ブレーキ故障か,暴走"},
    {WINNER_HEADLINE, "3,あと一歩を越え,戴冠"},
    {WINNER_HEADLINE, "3,惜敗にサヨナラ,頂点"},
    {WINNER_HEADLINE, "4,圏外からの生還,奇跡"},
    {WINNER_HEADLINE, "4,ノーマークだぞ,激走"},
    {WINNER_HEADLINE, "5,久しぶりに登場,復活"},
    {WINNER_HEADLINE, "5,休んでも強いぞ,帰還"},
    {WINNER_HEADLINE, "81,点数コピペ疑惑,騒然"},
    {WINNER_HEADLINE, "81,電卓も二度見だ,珍事"},
    {WINNER_HEADLINE, "81,同じ点が大行列,渋滞"},

    {WINNER_TEXT, "1,1,{1un}が初めての一位。"},
    {WINNER_TEXT, "1,2,第{1sh}戦の度胸に会場が凍り、司会も黙った。"},
    {WINNER_TEXT, "1,3,{1t}の家族も泣いて赤飯を炊いたらしい。"},
    {WINNER_TEXT, "2,1,{1un}がまたしても勝利。"},
    {WINNER_TEXT, "2,2,次の者に{d1-2}点差。本人は数えていない。"},
    {WINNER_TEXT, "2,3,{1s}の敵はもう、退屈と寝坊だけになった。"},
    {WINNER_TEXT, "3,1,涙をのんだ{1un}が雪辱。"},
    {WINNER_TEXT, "3,2,第{1sh}戦で限界の先を見て、すぐに帰ってきた。"},
    {WINNER_TEXT, "3,3,祝いの{1f}は独り占め。分ける気はない。"},
    {WINNER_TEXT, "4,1,前回は圏外の{1un}が激走。"},
    {WINNER_TEXT, "4,2,ビリに{d1-w}点差。うち一点は運だ。"},
    {WINNER_TEXT, "4,3,{1a}も腰をぬかし、まだ立てずにいる。"},
    {WINNER_TEXT, "5,1,行方不明の{1un}が帰ってきた。"},
    {WINNER_TEXT, "5,2,休んだ分だけ第{1sh}戦で大暴れ、柵も逃げた。"},
    {WINNER_TEXT, "5,3,{1ag}とは思えぬ落ち着きで、お茶まで飲んだ。"},
    {WINNER_TEXT, "81,1,同じ点が並ぶ前代未聞の珍事。"},
    {WINNER_TEXT, "81,1,集計係が同じ点を二度読んだ。"},
    {WINNER_TEXT, "81,1,点数表に、そっくりさん出現。"},
    {WINNER_TEXT, "81,2,写真判定のカメラもふるえ、全部ピンぼけだ。"},
    {WINNER_TEXT, "81,2,計算機は三回たたかれ、三回とも同じ答えだ。"},
    {WINNER_TEXT, "81,2,ズズは指で数え直し、途中で足まで使った。"},
    {WINNER_TEXT, "81,3,決着は次の放送で。逃げた者が自動でビリだ。"},
    {WINNER_TEXT, "81,3,本紙は点数の親子鑑定を、急いで申しこんだ。"},
    {WINNER_TEXT, "81,3,真相を知るのは柵だけだが、柵は黙っている。"},

    // As usual, nobody there, a tie.
    {RUNNERS_UP_HEADLINE, "1,表彰台の下の段"},
    {RUNNERS_UP_HEADLINE, "1,背中は見えた"},
    {RUNNERS_UP_HEADLINE, "1,度胸あと一さじ"},
    {RUNNERS_UP_HEADLINE, "2,二位も三位も欠席"},
    {RUNNERS_UP_HEADLINE, "81,同点組で大混雑"},
    {RUNNERS_UP_HEADLINE, "81,代役が表彰台へ"},
    {RUNNERS_UP_HEADLINE, "81,順位係が行方不明"},

    // Second, third, no third, neither, a tie.
    {RUNNERS_UP_TEXT, "1,{2un}は二位。一位の写真に指だけ写った。"},
    {RUNNERS_UP_TEXT, "1,二位の{2un}は無言でマイクを握りつぶした。"},
    {RUNNERS_UP_TEXT, "2,{3un}は三位で胸をはった。理由は不明。"},
    {RUNNERS_UP_TEXT, "2,三位の{3un}は表彰台がせまいと文句。"},
    {RUNNERS_UP_TEXT, "3,三位は空席。司会の二人がちゃっかり立った。"},
    {RUNNERS_UP_TEXT, "4,二位も三位もいない。司会の二人が台に立ってみたが、だれも拍手しなかった。"},
    {RUNNERS_UP_TEXT, "81,順位を決める係が逃げた。会場では全員が自分の勝ちだと言いはっている。"},
    {RUNNERS_UP_TEXT, "81,同じ点の者が台に殺到するのを見こして、司会の二人が先に立った。譲る気はない。"},
    {RUNNERS_UP_TEXT, "81,記者は目を疑い、目薬をさした。よく見えるようになったが、点はやはり同じだった。"},

    // First last place ever, several in a row, second or third last time, first last time, back after a week,
    // a tie, anything else.
    {LOSER_COPY, "1,はじめての,ビリ体験"},
    {LOSER_COPY, "2,またしても,指定席！"},
    {LOSER_COPY, "3,先日の栄光は,まぼろし"},
    {LOSER_COPY, "4,王者まさかの,大転落！"},
    {LOSER_COPY, "5,久々に来たら,このザマ"},
    {LOSER_COPY, "81,本日のビリは,ニワトリ"},
    {LOSER_COPY, "81,ビリの正体は,黙秘権！"},
    {LOSER_COPY, "81,ビリの写真は,撮影失敗"},
    {LOSER_COPY, "99,宇宙が認めた,ビリ王！"},

    {LOSER_HEADLINE, "足がガクガク"},
    {LOSER_HEADLINE, "ひざが大爆笑"},
    {LOSER_HEADLINE, "悲鳴は新記録"},
    {LOSER_HEADLINE, "勇気は売切れ"},
    {LOSER_HEADLINE, "犯人は調査中", 999},  // for ties

    {LOSER_TEXT, "1,1,{wun}が人生初のビリ。"},
    {LOSER_TEXT, "1,2,第{wsl}戦で記憶が途切れた。"},
    {LOSER_TEXT, "1,3,景色は良かったと強がった。"},
    {LOSER_TEXT, "2,1,{wun}がビリの座を守った。"},
    {LOSER_TEXT, "2,2,一位とは{d1-w}点差。"},
    {LOSER_TEXT, "2,3,座布団も{ws}の形にへこんだ。"},
    {LOSER_TEXT, "3,1,前回上位の{wun}が急降下。"},
    {LOSER_TEXT, "3,2,第{wsl}戦で何かを見たらしい。"},
    {LOSER_TEXT, "3,3,{wf}ものどを通らない。"},
    {LOSER_TEXT, "4,1,王者{wun}が玉座から転落。"},
    {LOSER_TEXT, "4,2,第{wsl}戦の悲鳴は隣の星へ。"},
    {LOSER_TEXT, "4,3,味方はもう{wa}だけだ。"},
    {LOSER_TEXT, "5,1,久々の{wun}はサビていた。"},
    {LOSER_TEXT, "5,2,第{wsl}戦で関節が鳴った。"},
    {LOSER_TEXT, "5,3,明日も来いと司会は笑う。"},
    {LOSER_TEXT, "81,1,ビリの席にニワトリが座った。"},
    {LOSER_TEXT, "81,1,ビリの名は黒くぬられていた。"},
    {LOSER_TEXT, "81,1,点が重なりビリが見えない。"},
    {LOSER_TEXT, "81,2,責任をゆずりあう美しい光景。"},
    {LOSER_TEXT, "81,2,関係者は風のせいだと主張。"},
    {LOSER_TEXT, "81,2,目撃者は全員、目を閉じていた。"},
    {LOSER_TEXT, "81,3,本紙は次号で必ず実名を出す。"},
    {LOSER_TEXT, "81,3,心当たりのある者は早く寝よ。"},
    {LOSER_TEXT, "81,3,賞品のタマゴは、だれも取りに来ない。"},
    {LOSER_TEXT, "99,1,{wun}が今日もやらかした。"},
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
