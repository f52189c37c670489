/*
 * Picks a default user name from a fixed table by the id, on request shifted by the server's date
 * and hour.
 */
#include "game/core/Constants.h"

#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/kernel/Time.h"

namespace game {

// The position decides who gets which name, so reordering changes the result for the same id. A
// shorter list would leave empty names at the end.
constexpr std::array<std::string_view, 100> Constants::USER_NAEM_TEMPLATE{
    "ぶるぶる",   "びくびく",   "そわそわ",   "どきどき",   "ひやひや",   "こわがり",   "ぷるりん",
    "もちすけ",   "ぽんすけ",   "たまごろう", "ひよこ丸",   "とさか",     "ぴよすけ",   "こけっこ",
    "からあげ",   "おむれつ",   "めだまやき", "だしまき",   "ぷりん王",   "みかん箱",   "こたつむし",
    "ねぼすけ",   "うたたね",   "くしゃみ",   "あくび姫",   "なみだめ",   "はなぢ",     "へっぴり",
    "あしぶるい", "ひざがくん", "かくれんぼ", "だるまさん", "けんけんぱ", "おにごっこ", "かげふみ",
    "さかなの目", "たこやき",   "いかすみ",   "えびせん",   "かにかま",   "わかめ",     "こんぶ",
    "うにまる",   "くらげ",     "ふぐちゃん", "まんぼう",   "ペンた",     "アザラシ",   "ラッコ",
    "カワウソ",   "モグモグ",   "ハムりん",   "ネズ公",     "ウサ吉",     "カメ太郎",   "ヘビくん",
    "トカゲ男",   "カエルン",   "オタマ",     "ナマズ",     "ドジョウ",   "ゾウさん",   "キリン丸",
    "パンダ子",   "コアラン",   "ナマケモノ", "アルパカ",   "ヒツジ雲",   "ヤギ先生",   "ウシ助",
    "イノシシ",   "タヌ吉",     "キツネ",     "ムササビ",   "フクロウ",   "カラス",     "スズメ",
    "ツバメ",     "ハト豆",     "アヒル",     "しっぽ",     "にくきゅう", "まつげ",     "おでこ",
    "ほっぺ",     "おへそ",     "つむじ",     "かかと",     "あかり",     "ほたる",     "ながれ星",
    "三日月",     "にわか雨",   "かみなり",   "つむじ風",   "こもれび",   "しもばしら", "つらら",
    "かまくら",   "ゆきだるま"};

std::string Constants::DEFAULT_USER_NAME(int32_t id, bool flgTimeNoize) {
    // Widened before abs, because the smallest int32_t has no positive counterpart in 32 bits.
    int64_t n = std::abs(static_cast<int64_t>(id));
    if (flgTimeNoize) {
        DateTime now{Time::ServerTicks()};
        // On 3 May at 10 o'clock this adds 150, so id 7 gives index 57. In hour 0 it adds nothing.
        n += now.Month() * now.Day() * now.Hour();
    }
    return std::string(USER_NAEM_TEMPLATE[static_cast<size_t>(n) % USER_NAEM_TEMPLATE.size()]);
}

}  // namespace game
