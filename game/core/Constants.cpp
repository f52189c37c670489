#include "game/core/Constants.h"

#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"

namespace game {

constexpr std::array<std::string_view, 100> Constants::USER_NAEM_TEMPLATE{
    "ぶるぶる",   "びくびく",   "そわそわ",   "どきどき",   "ひやひや",   "こわがり",   "ぷるりん",
    "もちまる",   "ぽんた",     "たまごろう", "ひよこ丸",   "とさか",     "ぴよすけ",   "こけっこ",
    "からあげ",   "おむれつ",   "めだまやき", "だしまき",   "ぷりん王",   "みかん箱",   "こたつむし",
    "ねぼすけ",   "うたたね",   "くしゃみ",   "あくび姫",   "なみだめ",   "はなぢ",     "へっぴり",
    "あしぶるい", "ひざがくん", "かくれんぼ", "だるまさん", "けんけんぱ", "おにごっこ", "かげふみ",
    "さかなの目", "たこやき",   "いかすみ",   "えびせん",   "かにかま",   "わかめ",     "こんぶ",
    "うにまる",   "くらげ",     "ふぐちゃん", "まんぼう",   "ペンペン",   "アザラシ",   "ラッコ",
    "カワウソ",   "モグモグ",   "ハムりん",   "ネズ公",     "ウサ吉",     "カメ太郎",   "ヘビーくん",
    "トカゲ男",   "カエルン",   "オタマ",     "ナマズ",     "ドジョウ",   "ゾウさん",   "キリン丸",
    "パンダ子",   "コアラン",   "ナマケモノ", "アルパカ",   "ヒツジ雲",   "ヤギ先生",   "ウシ助",
    "イノシシ",   "タヌ吉",     "キツネ",     "ムササビ",   "フクロウ",   "カラス",     "スズメ",
    "ツバメ",     "ハト豆",     "アヒル",     "しっぽ",     "にくきゅう", "まつげ",     "おでこ",
    "ほっぺ",     "おへそ",     "つむじ",     "かかと",     "あかり",     "ほたる",     "ながれ星",
    "三日月",     "にわか雨",   "かみなり",   "つむじ風",   "こもれび",   "しもばしら", "つらら",
    "かまくら",   "ゆきだるま"};

std::string Constants::DEFAULT_USER_NAME(int32_t id, bool flgTimeNoize) {
    int64_t n = std::abs(static_cast<int64_t>(id));
    if (flgTimeNoize) {
        DateTime now{Time::ServerTicks()};
        n += now.Month() * now.Day() * now.Hour();
    }
    return std::string(USER_NAEM_TEMPLATE[static_cast<size_t>(n) % USER_NAEM_TEMPLATE.size()]);
}

namespace {

std::string Address(std::string_view setting) { return Phone::Current().Setting(setting); }

// "page.help" is "pages/help" on the game's server unless it is set.
std::string Page(std::string_view name) {
    std::string set = Address("page." + std::string(name));
    return set.empty() ? Constants::CONNECT_URL_BASE() + "pages/" + std::string(name) : set;
}

std::string Concat(std::string_view a, std::string_view b, std::string_view c) {
    std::string path(a);
    path += b;
    path += c;
    return path;
}

}  // namespace

std::string Constants::CONNECT_URL_BASE() {
    std::string url = Phone::Current().Setting("server", "http://127.0.0.1:8480/");
    return url.ends_with('/') ? url : url + "/";
}
std::string Constants::CONNECT_URL_HELP() { return Page("help"); }
std::string Constants::CONNECT_URL_NEWS() { return Page("news"); }
std::string Constants::CONNECT_URL_TERMS_OF_SERVICE() { return Page("terms"); }
std::string Constants::CONNECT_URL_PRIVACY_POLICY() { return Page("privacy"); }
std::string Constants::CONNECT_URL_FOND_SETTLEMENT() { return Page("settlement"); }
std::string Constants::CONNECT_URL_SPECIFIED_COMMERICIAL_TRANSACTION_LAW() { return Page("trade"); }
std::string Constants::CONNECT_ORVANE_HP_URL() { return Page("maker"); }
std::string Constants::CONNECT_URL_DL_PAGE() { return Page("download"); }
std::string Constants::REVIEW_URL() { return Page("store"); }
std::string Constants::UPDATE_URL() { return Page("store"); }
std::string Constants::PROJECT_MAIL_ADRESS() { return Address("mail.project"); }
std::string Constants::SUPPORT_MAIL_ADDRESS() { return Address("mail.support"); }

std::string Constants::LoadResAtlasPath(Text fileName) { return Concat("Atlas/", fileName, ""); }
std::string Constants::LoadResPrefabPath(Text dirPath, Text fileName) {
    return Concat("Prefabs/", dirPath, fileName);
}
std::string Constants::LoadResMaterialPath(Text dirPath, Text fileName) {
    return Concat("Materials/", dirPath, fileName);
}
std::string Constants::LoadResAnimationPath(Text dirPath, Text fileName) {
    return Concat("Animations/", dirPath, fileName);
}
std::string Constants::LoadResTexture2dPath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}
std::string Constants::LoadResSpritePath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}
std::string Constants::LoadResSpriteAtlasPath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}

}  // namespace game
