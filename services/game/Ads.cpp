/*
 * Answers the ad library from two constant tables, one of banners and one of goods, and keeps
 * count of what phones report. WriteAdNetworks hands out banner addresses that carry a row's
 * position in BANNERS, and ReadBanner turns the same position back into a picture, read from the
 * assets or else painted. CountAdResults is the only function here that touches the database; it
 * does its counting in one transaction and answers with a setting.
 */
#include "services/game/Ads.h"

#include <algorithm>
#include <array>

#include "engine/AssetStore.h"
#include "engine/asset/Atlas.h"
#include "engine/asset/Image.h"
#include "engine/base/Bytes.h"
#include "engine/base/MessagePack.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"

namespace services {

using engine::PackList;
using engine::PackMap;
using engine::PackValue;

namespace {

struct BannerRow {
    std::string_view texture;  // its picture among the assets; the colours are those of PaintBanner
    unsigned stripe, otherStripe, body, beak;
    int priority;
};
// A row's place is its public number: the first is banners/1.png. Reordering the rows changes the
// picture behind an address that was already handed out.
constexpr BannerRow BANNERS[] = {
    {"HouseAds/slippers", 0xFFD93B, 0xFFB300, 0xFFF7E8, 0xFF3B6B, 3},  // chicks by day
    {"HouseAds/futon", 0x3A2A78, 0x2B1740, 0xFFD93B, 0xFF8A1F, 2},     // by night
    {"HouseAds/can", 0xFF6F91, 0xFF3B6B, 0x5BE0D0, 0xFFD93B, 2},       // in costume
    {"HouseAds/delivery", 0x5BE0D0, 0x2BB8C4, 0xFF8A1F, 0xFFF7E8, 1},  // after too much sun
};

// The hostess says the first line, the host the second, and so on. "goods" names a picture of the phone's.
struct GoodsRow {
    std::string_view path, goods, name, price, note;
    // Unused places stay empty and WriteAdContent skips them, so the pictures, with one line each,
    // send a list of one.
    std::array<std::string_view, 4> lines;
};
constexpr GoodsRow GOODS[] = {
    {"ads/films",
     "spray",
     "勇気スプレー",
     "たったの\n３ビビリ",
     "※勇気には個人差があります",
     {"ビビリなアナタに\n勇気スプレー！", "ひと吹きすると…\nなにも起きないぞ！", "お値段たったの\n３ビビリ！",
      "中身か？\nただの空気よ！"}},
    {"ads/films",
     "bell",
     "鳴らないベル",
     "２個で\n２倍しずか",
     "※寝坊の責任は負いかねます",
     {"ドキドキして眠れない？\nそんな夜に鳴らないベル！", "朝まで鳴らない！\n昼になっても鳴らない！",
      "いまなら２個で\n２倍しずか！", "アタシはこれで\n３日寝すごしたわ！"}},
    {"ads/films",
     "pillow",
     "さけぶまくら",
     "さけび\n５回ぶん",
     "※よく眠れません",
     {"こわくてさけびたい！\nでもご近所が気になる…", "まくらが代わりに\nさけんでくれるぞ！",
      "お値段なんと\nさけび５回ぶん！", "ギャアアアアア！\n…あと４回だ！"}},
    {"ads/pictures",
     "helmet",
     "ひよこヘルメット",
     "タマゴ\nつき",
     "※タマゴは落とすと割れます",
     {"落ちてもピヨっと安心！\n頭の上でヒヨコにかえる！"}},
    {"ads/pictures",
     "shoes",
     "逃げ足シューズ",
     "片足だけ\n無料",
     "※もう片足は非売品です",
     {"ビビったら、逃げろ！\n逃げ足だけは世界一！"}},
};

// For a server without asset packs: slanted stripes in the house's colours, with a row of chicks on their way
// to the edge.
std::string PaintBanner(const BannerRow& row) {
    constexpr int WIDTH = 750, HEIGHT = 100;
    engine::Image picture(WIDTH, HEIGHT);
    const auto mix = [](engine::Color a, engine::Color b, float cover) {
        return engine::Lerp(a, b, std::clamp(cover, 0.0f, 1.0f));
    };
    for (int y = 0; y < HEIGHT; ++y) {
        for (int x = 0; x < WIDTH; ++x) {
            // Counted upwards, from 100 in the top row to 1 in the bottom one, so that a larger y
            // in the vectors below is higher in the picture.
            const float height = static_cast<float>(HEIGHT - y);
            // Bands are 40 pixels wide and slant because x and y share one sum: in the top row x =
            // 0 gives 100 / 40 = 2, an even band, and x = 20 gives 3, an odd one. One row down,
            // the same edge lies one pixel further right.
            const bool stripe = (x + HEIGHT - y) / 40 % 2 == 0;
            engine::Color color = engine::Color::Rgb(stripe ? row.stripe : row.otherStripe);
            for (int i = 0; i < 7; ++i) {
                const float size = 26.0f;
                const engine::Vec2 middle{70.0f + 100.0f * static_cast<float>(i),
                                          46.0f + (i % 2 == 0 ? 8.0f : 0.0f)};
                const engine::Vec2 p = engine::Vec2{static_cast<float>(x), height} - middle;
                const float body = engine::Length(p) - size;
                // The order makes the outline: a dark disc reaching 4 pixels past the body goes
                // first, then the body covers all but its rim. Beak and eye follow, or the body
                // would hide the eye and part of the beak.
                color = mix(color, engine::Color::Rgb(0x2B1740), 4.0f - body);
                color = mix(color, engine::Color::Rgb(row.body), 0.5f - body);
                color = mix(color, engine::Color::Rgb(row.beak),
                            8.0f - engine::Length(p - engine::Vec2{size + 2.0f, 0.0f}));
                color = mix(color, engine::Color::Rgb(0x2B1740),
                            4.0f - engine::Length(p - engine::Vec2{10.0f, 8.0f}));
            }
            std::uint8_t* pixel = picture.at(x, y);
            const float channels[] = {color.r, color.g, color.b};
            // Adding a half rounds to the nearest step; the cast alone would cut 127.5 down to
            // 127.
            for (int c = 0; c < 3; ++c) pixel[c] = static_cast<std::uint8_t>(channels[c] * 255.0f + 0.5f);
            pixel[3] = 255;
        }
    }
    const std::vector<std::uint8_t> file = engine::EncodePng(picture);
    return std::string(engine::AsText(file));
}

}  // namespace

// The ad library takes maps, lists and texts only; numbers travel as texts.
std::string WriteAdNetworks(const std::string& site) {
    PackList banners;
    for (const BannerRow& row : BANNERS) {
        banners.push_back(
            PackMap{{"image_url", site + "/banners/" + std::to_string(banners.size() + 1) + ".png"},
                    {"click_url", site + "/pages/news"},
                    {"url_scheme", ""},
                    {"priority", std::to_string(row.priority)}});
    }
    return engine::EncodePack(PackMap{
        {"reload_time", "60"},
        {"adnetwork",
         PackList{PackMap{{"ad_code", "orvane"}, {"priority", "1"}, {"orvane_ads", std::move(banners)}}}},
        {"movie", PackList{PackMap{{"movie_code", "west"}, {"priority", "1"}, {"game_id", "house"}}}},
        {"interstitial", PackList{PackMap{{"ad_code", "east"}, {"priority", "1"}}}},
    });
}

std::optional<std::string> WriteAdContent(std::string_view path, const std::string& site) {
    PackList all;
    for (const GoodsRow& row : GOODS) {
        if (row.path != path) continue;
        PackList lines;
        for (std::string_view line : row.lines)
            if (!line.empty()) lines.push_back(std::string(line));
        all.push_back(PackMap{{"goods", std::string(row.goods)},
                              {"name", std::string(row.name)},
                              {"price", std::string(row.price)},
                              {"note", std::string(row.note)},
                              {"lines", std::move(lines)},
                              {"url", site + "/pages/news"}});
    }
    // No goods under this path means that there is nothing to serve, which the caller can tell
    // apart from an empty list.
    if (all.empty()) return std::nullopt;
    return engine::EncodePack(std::move(all));
}

std::string CountAdResults(Desk& desk, std::string_view kind, std::string_view body) {
    constexpr std::size_t MOST_ROWS = 1000;  // codes and types are few; strangers could think up more
    // A body that can't be decoded, or has no list of results, counts nothing but still gets the
    // normal reply.
    const std::optional<PackValue> request = engine::DecodePack(body);
    const PackValue* results = request ? request->Find("result") : nullptr;
    Transaction transaction(desk.db);
    if (const PackList* list = results ? results->List() : nullptr) {
        for (const PackValue& result : *list) {
            const PackValue* type = result.Find("result_type");
            const PackValue* code = result.Find("ad_code");
            if (!type || !type->Number() || !code || !code->Text() || code->Text()->size() > 32) continue;
            const int changed = desk.db.Run(
                "UPDATE ad_results SET count = count + 1 WHERE kind = ? AND code = ? AND type = ?", kind,
                *code->Text(), *type->Number());
            // Only a pair without a row needs room, and the rows are counted only then. With 1000
            // rows, known pairs go on counting while new ones are dropped.
            const bool hasRoom =
                changed == 0 && desk.db.Number("SELECT count(*) FROM ad_results") < MOST_ROWS;
            if (hasRoom) {
                desk.db.Run("INSERT INTO ad_results (kind, code, type, count) VALUES (?, ?, ?, 1)", kind,
                            *code->Text(), *type->Number());
            }
        }
    }
    transaction.Commit();
    PackMap reply;
    if (const std::string mode = desk.SettingText("ad_send_mode"); engine::ParseInt(mode))
        reply.emplace_back("result_send_mode", mode);
    return engine::EncodePack(std::move(reply));
}

std::optional<std::string> ReadBanner(std::string_view path) {
    for (const BannerRow& banner : BANNERS) {
        // The number comes from the row's place in the array, so the loop must go by reference: a
        // copy would have an address outside BANNERS.
        if (path != "banners/" + std::to_string(&banner - BANNERS + 1) + ".png") continue;
        // Made on the first request for a known banner and kept until the process ends.
        static engine::AssetStore store(engine::AssetStore::PackFolder());
        const auto texture = store.Load<engine::TextureAsset>(banner.texture);
        const auto file =
            texture ? texture->files->Read(texture->pack, texture->file) : std::vector<std::uint8_t>();
        // A missing texture and a file without bytes both end up here as empty, and then the
        // banner is painted anew on each request.
        return file.empty() ? PaintBanner(banner) : std::string(engine::AsText(file));
    }
    return std::nullopt;
}

}  // namespace services
