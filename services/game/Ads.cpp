#include "services/game/Ads.h"

#include <algorithm>

#include "engine/asset/Image.h"
#include "engine/base/Bytes.h"
#include "engine/base/Vector.h"

namespace services {

namespace {

// Maps, lists and texts are all that the ad library accepts.
class PackWriter {
public:
    PackWriter& Map(int size) { return Byte(0x80 | size); }
    PackWriter& List(int size) { return Byte(0x90 | size); }
    PackWriter& Text(std::string_view text) {
        if (text.size() < 32) {
            Byte(0xa0 | static_cast<int>(text.size()));
        } else {
            Byte(0xda).Byte(static_cast<int>(text.size() >> 8)).Byte(static_cast<int>(text.size() & 255));
        }
        m_bytes += text;
        return *this;
    }
    const std::string& Bytes() const { return m_bytes; }

private:
    PackWriter& Byte(int value) {
        m_bytes += static_cast<char>(value);
        return *this;
    }
    std::string m_bytes;
};

}  // namespace

std::string WriteAdNetworks(const std::string& site) {
    PackWriter pack;
    pack.Map(2).Text("reload_time").Text("60");
    pack.Text("adnetwork").List(1).Map(3);
    pack.Text("ad_code").Text("orvane").Text("priority").Text("1");
    pack.Text("orvane_ads").List(1).Map(4);
    pack.Text("image_url").Text(site + "/banner.png");
    pack.Text("click_url").Text(site + "/pages/news");
    pack.Text("url_scheme").Text("");
    pack.Text("priority").Text("1");
    return pack.Bytes();
}

std::string WriteEmptyMap() { return PackWriter().Map(0).Bytes(); }

// Slanted stripes in the house's colours, with a row of chicks on their way to the edge.
std::string PaintBanner() {
    constexpr int WIDTH = 640, HEIGHT = 100;
    engine::Image picture(WIDTH, HEIGHT);
    const auto mix = [](engine::Color a, engine::Color b, float cover) {
        return engine::Lerp(a, b, std::clamp(cover, 0.0f, 1.0f));
    };
    for (int y = 0; y < HEIGHT; ++y) {
        for (int x = 0; x < WIDTH; ++x) {
            const float height = static_cast<float>(HEIGHT - y);
            const bool stripe = (x + HEIGHT - y) / 40 % 2 == 0;
            engine::Color color = engine::Color::Rgb(stripe ? 0xFFD93B : 0xFFB300);
            for (int i = 0; i < 6; ++i) {
                const float size = 26.0f;
                const engine::Vec2 middle{70.0f + 100.0f * static_cast<float>(i),
                                          46.0f + (i % 2 == 0 ? 8.0f : 0.0f)};
                const engine::Vec2 p = engine::Vec2{static_cast<float>(x), height} - middle;
                const float body = engine::Length(p) - size;
                color = mix(color, engine::Color::Rgb(0x2B1740), 4.0f - body);
                color = mix(color, engine::Color::Rgb(0xFFF7E8), 0.5f - body);
                color = mix(color, engine::Color::Rgb(0xFF3B6B),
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
