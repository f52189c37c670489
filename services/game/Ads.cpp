#include "services/game/Ads.h"

#include <algorithm>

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
    unsigned stripe, otherStripe, body, beak;
    int priority;
};
constexpr BannerRow BANNERS[] = {
    {0xFFD93B, 0xFFB300, 0xFFF7E8, 0xFF3B6B, 3},  // chicks by day
    {0x3A2A78, 0x2B1740, 0xFFD93B, 0xFF8A1F, 2},  // by night
    {0xFF6F91, 0xFF3B6B, 0x5BE0D0, 0xFFD93B, 2},  // in costume
    {0x5BE0D0, 0x2BB8C4, 0xFF8A1F, 0xFFF7E8, 1},  // after too much sun
};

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

std::string CountAdResults(Desk& desk, std::string_view kind, std::string_view body) {
    constexpr std::size_t MOST_ROWS = 1000;  // codes and types are few; strangers could think up more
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

// Slanted stripes in the house's colours, with a row of chicks on their way to the edge.
std::optional<std::string> PaintBanner(std::string_view path) {
    constexpr int WIDTH = 750, HEIGHT = 100;
    const BannerRow* row = nullptr;
    for (const BannerRow& banner : BANNERS) {
        if (path == "banners/" + std::to_string(&banner - BANNERS + 1) + ".png") row = &banner;
    }
    if (!row) return std::nullopt;
    engine::Image picture(WIDTH, HEIGHT);
    const auto mix = [](engine::Color a, engine::Color b, float cover) {
        return engine::Lerp(a, b, std::clamp(cover, 0.0f, 1.0f));
    };
    for (int y = 0; y < HEIGHT; ++y) {
        for (int x = 0; x < WIDTH; ++x) {
            const float height = static_cast<float>(HEIGHT - y);
            const bool stripe = (x + HEIGHT - y) / 40 % 2 == 0;
            engine::Color color = engine::Color::Rgb(stripe ? row->stripe : row->otherStripe);
            for (int i = 0; i < 7; ++i) {
                const float size = 26.0f;
                const engine::Vec2 middle{70.0f + 100.0f * static_cast<float>(i),
                                          46.0f + (i % 2 == 0 ? 8.0f : 0.0f)};
                const engine::Vec2 p = engine::Vec2{static_cast<float>(x), height} - middle;
                const float body = engine::Length(p) - size;
                color = mix(color, engine::Color::Rgb(0x2B1740), 4.0f - body);
                color = mix(color, engine::Color::Rgb(row->body), 0.5f - body);
                color = mix(color, engine::Color::Rgb(row->beak),
                            8.0f - engine::Length(p - engine::Vec2{size + 2.0f, 0.0f}));
                color = mix(color, engine::Color::Rgb(0x2B1740),
                            4.0f - engine::Length(p - engine::Vec2{10.0f, 8.0f}));
            }
            std::uint8_t* pixel = picture.at(x, y);
            const float channels[] = {color.r, color.g, color.b};
            for (int c = 0; c < 3; ++c) pixel[c] = static_cast<std::uint8_t>(channels[c] * 255.0f + 0.5f);
            pixel[3] = 255;
        }
    }
    const std::vector<std::uint8_t> file = engine::EncodePng(picture);
    return std::string(engine::AsText(file));
}

}  // namespace services
