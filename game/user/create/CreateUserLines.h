// What the hosts say in the first run.
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "game/master/SerifData.h"

namespace game::CreateUserLines {

// A pose of -1 is the usual one, a size of 0 the usual size.
struct Line {
    SerifData::Who who;
    // Only a view: the text must live until Read has copied it, as the local string in ToName
    // does.
    std::string_view text;
    int32_t dirovu = -1, zovuve = -1, size = 0;
};
using Who = SerifData::Who;

// The numbers after the text are Dirovu's pose, Zovuve's pose and the size, in that order. To
// change only the size, both poses must be written as -1, as in the second line with its 55.
inline constexpr Line SERIF_DATA_INTRO_1[] = {
    {Who::DIROVU, "全宇宙のビビっちゃってる\nビビリ野郎ども！こんにちは!"},
    {Who::DIROVU, "ズズベルTVへようこそ！", -1, -1, 55},
    {Who::DIROVU, "この番組は宇宙の新たな惑星を訪れ"},
    {Who::DIROVU, "現地の生物の「臆病度合い＝ビビリ度」\nを調査する情報系バラエティ番組！"},
    {Who::ZOVUVE, "番組の司会進行を務めるのは\nおなじみのアタシたち！"},
    {Who::DIROVU, "ビビったヤツには容赦しない系女子の\n『ズズ』と！", 8},
    {Who::ZOVUVE, "チキンは頭からマルカジリ系メスグマの\n『vud』よ", -1, 8},
    {Who::DIROVU, "今日アタシ達がやってきたのは\n天の川銀河のド田舎惑星「地球」だよ", 9},
    {Who::ZOVUVE, "まだ核兵器を使ってるなんて、\n文明レベルが原始時代並ね", 7, 5},
    {Who::DIROVU, "そして捕まえてきました！\nこちらが第一地球人です！", 8},
};
// An array even for one line, so that Read gives a list.
inline constexpr Line SERIF_DATA_INTRO_2[] = {{Who::ZOVUVE, "なかなか活きが良いじゃない？", -1, 5}};
// A single Line, for which Read gives one SerifData and no list.
inline constexpr Line SERIF_DATA_INTRO_3{Who::DIROVU, "ではまず、こちらにサインを（笑）", 9};
inline constexpr Line SERIF_DATA_INTRO_4[] = {
    {Who::ZOVUVE, "これで悪さは出来ないぜ！", -1, 5},
    {Who::DIROVU, "それじゃあこのゲスト様が\nどんなゲストなのか聞いてみましょう！"},
};
// The talk about the face is in two parts: this one announces it, the next one remarks on the
// result.
inline constexpr Line SERIF_DATA_AVATAR_1[] = {
    {Who::DIROVU, "それでは、みなさんお待ちかねの\n顔出しターイム！"}};
inline constexpr Line SERIF_DATA_AVATAR_2[] = {
    {Who::ZOVUVE, "なかなか良い面構えだ（笑）", 7, 7},
    {Who::DIROVU, "アナタにはこれから\n我々が独自に開発した・・・・"},
    {Who::DIROVU, "ビビリ度測定シミュレーションを\nやってもらいます！"},
    {Who::ZOVUVE, "せいぜいお茶の間を楽しませなさいよ！", -1, 5},
};

// Where the guest's name means "I am a coward".
inline constexpr std::string_view PLANETS[] = {
    "ヘケトッシュ", "メケトポポ",   "トトンガ",       "モルメチャ",   "イルルポポヤ",
    "グーデレ",     "タスラ",       "ヘブー",         "ザベスブブラ", "エムールゥ",
    "ベルシーヌ",   "タンガダンガ", "ゾゾンガ",       "ンボコ",       "ワルダーン",
    "モスフス",     "ママトリリン", "ナクス",         "ハーマンシャ", "ヤェル",
    "ヨルンデルト", "スパーシヌゥ", "ショルンディア", "キルキルメ",   "コロロック",
};

SerifData Read(const Line& line);
// Keeps the order, one entry for each line; an empty span gives an empty list.
std::vector<SerifData> Read(std::span<const Line> lines);
// The planet is drawn anew at each call, so the same name may get another answer.
std::vector<SerifData> ToName(const std::string& name);  // how they take it
std::vector<SerifData> ToTitle(const std::string& title);

}  // namespace game::CreateUserLines
