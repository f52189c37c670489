/*
 * Works on game objects, numbers, texts, links and textures for the rest of the game. The
 * functions are static and keep nothing between calls; beyond their arguments they use the device,
 * the phone's settings and the random source. Texts meant for a link pass through EscapeDataString
 * before the device opens the address. The object and texture helpers that test for null do
 * nothing or return nullptr, so callers have to check a returned texture.
 */
#include "game/core/Util.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>

#include "engine/asset/Atlas.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Log.h"
#include "engine/net/HttpMessage.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"

namespace game {

GameObject* Util::CreateGameObject(GameObject* parent, std::string name) {
    return GameObject::Create(std::move(name), parent);
}

// Walks the whole tree below the object by calling itself for each child; a null object ends the
// walk.
void Util::SetLayer(GameObject* go, int32_t layer) {
    if (!go) return;
    go->SetLayer(layer);
    for (GameObject* child : go->Children()) SetLayer(child, layer);
}

// Does nothing for a null object or one that has no MyTween.
void Util::ClearMyTween(GameObject* obj) {
    if (MyTween* tween = obj ? obj->GetComponent<MyTween>() : nullptr) tween->Clear();
}

// Both names must parse as numbers to be compared by value: "2" then comes before "10", while as
// texts "10" would come first. A number beside a word is compared as text. Different names of
// equal value, such as "1" and "01", give 0.
int32_t Util::SortByNumericNameAsc(const GameObject& a, const GameObject& b) {
    auto numberA = ParseDouble(a.Name()), numberB = ParseDouble(b.Name());
    // Compared instead of subtracted, because a difference such as 0.3 would become 0 as an
    // integer.
    if (numberA && numberB) return *numberA < *numberB ? -1 : *numberA > *numberB ? 1 : 0;
    int order = a.Name().compare(b.Name());
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

int32_t Util::SortByNumericNameDesc(const GameObject& a, const GameObject& b) {
    // Swapping the arguments reverses the order and still gives 0 for equal names.
    return SortByNumericNameAsc(b, a);
}

void Util::SetRectTransformAnchor(RectTransform* rectTransform, ANCHOR_TYPE anchorPos,
                                  ANCHOR_TYPE anchorPivot) {
    // Three columns (centre, left, right) of three rows (top, middle, bottom).
    constexpr std::array X{0.5f, 0.0f, 1.0f}, Y{1.0f, 0.5f, 0.0f};
    // The number divided by 3 picks the column and the remainder picks the row: LEFT_BOTTOM is 5,
    // so column 1 gives x = 0 and row 2 gives y = 0. A negative number turns into a huge size_t
    // and so also falls back to `otherwise`.
    auto point = [&](ANCHOR_TYPE type, Vec2 otherwise) {
        auto place = static_cast<size_t>(type);
        return place < 9 ? Vec2{X[place / 3], Y[place % 3]} : otherwise;
    };
    if (!rectTransform) return;
    rectTransform->anchorMin = point(anchorPos, rectTransform->anchorMin);
    rectTransform->anchorMax = point(anchorPos, rectTransform->anchorMax);
    rectTransform->pivot = point(anchorPivot, rectTransform->pivot);
}

void Util::SetFullScreenEnable(bool enabled) {
    Device& device = Device::instance();
    // The device is only asked to switch when the mode really changes.
    if (device.IsFullScreen() != enabled) device.SetFullScreen(enabled);
}

int32_t Util::AddValueWithCap(int32_t value, int32_t add, int32_t cap) {
    // The comparison is made in 64 bits, so a sum too large for int32_t is capped and never
    // computed. With value 90, add 20 and cap 100, 90 > 80 gives 100.
    return value > static_cast<int64_t>(cap) - add ? cap : value + add;
}

// The oval is centred on the origin, so px and py are relative to its centre. With rx = 4 and ry =
// 2, the point (0, 2) is stretched to (0, 4), and 16 >= 16 counts the edge as inside.
bool Util::CheckCollisionOvalAndPoint(float rx, float ry, float px, float py) {
    float radius = std::max(rx, ry);  // the ellipse is stretched to a circle of the larger radius
    if (rx > ry) {
        py *= rx / ry;
    } else {
        px *= ry / rx;
    }
    return radius * radius >= px * px + py * py;
}

// Relies on the gap between UTF-8 bytes and UTF-16 units: a kana or kanji of three bytes is one
// unit and leaves 2, an ASCII letter leaves 0. One letter and one kana are 4 bytes and 2 units, so
// each count is 1.
void Util::CalcStringUTF8EmHalfNum(std::string_view str, int32_t& numEm, int32_t& numHalf) {
    int32_t characters = Utf16Length(str);
    numEm = (static_cast<int32_t>(str.size()) - characters) / 2;
    numHalf = characters - numEm;
}

std::string Util::ReplaceNewLineStr(std::string_view str) {
    // The longer sign has to go first; otherwise its \n part would be replaced alone and a visible
    // \r would stay in the text.
    return Replace(Replace(str, "\\r\\n", "\n"), "\\n", "\n");
}

std::string Util::GetRandomString(int32_t length) {
    constexpr std::string_view RANDAM_STRING = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    std::string text;
    // The 36 must match the number of characters in the set. A length of 0 or less gives an empty
    // text.
    for (int32_t i = 0; i < length; ++i) text += RANDAM_STRING[static_cast<size_t>(Chance().Int(0, 36))];
    return text;
}

std::string Util::UserAgent() {
    const Device& device = Device::instance();
    return device.System() + "; " + device.Model() + "; " + device.Version();
}

void Util::SetUserAgent(HttpRequest& request) { request.userAgent = UserAgent(); }

std::string Util::EscapeDataString(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
                     std::string_view("-_.~").find(c) != std::string_view::npos;
        if (plain) {
            escaped += c;
        } else {
            // The cast keeps bytes above 127 from being negative where char is signed, so each
            // gives exactly two hex digits.
            escaped += Format("%{0:X2}", static_cast<unsigned char>(c));
        }
    }
    return escaped;
}

void Util::MailTo(std::string_view address, std::string_view subject, std::string_view body) {
    // The @ between name and host is put back after escaping, so that mail apps see an ordinary
    // address.
    std::string to = Replace(EscapeDataString(address), "%40", "@");
    Device::instance().OpenUrl(
        Format("mailto:{0}?subject={1}&body={2}", to, EscapeDataString(subject), EscapeDataString(body)));
}

void Util::OpenLine(std::string_view text) {
    // The path added below starts with a slash, so a base taken from the settings should end
    // without one.
    std::string base = Phone::Current().Setting("share.line", "https://line.me");
    Device::instance().OpenUrl(base + "/R/msg/text/?" + EscapeDataString(text));
}

void Util::OpenTwitter(std::string_view text) {
    std::string base = Phone::Current().Setting("share.twitter", "https://twitter.com");
    Device::instance().OpenUrl(base + "/intent/tweet?text=" + EscapeDataString(text));
}

void Util::OpenFacebook(std::string_view text) { LogInfo("TODO OpenFacebook"); }

// Returns a new texture with its own pixels, so later changes to either one do not reach the
// other.
std::shared_ptr<Texture> Util::CopyTexture2D(const Texture* tex2d, bool mipChain) {
    if (!tex2d) return nullptr;
    // The bytes are copied unconverted, so an alpha texture needs a copy that is also alpha only.
    auto copy = tex2d->GetFormat() == Texture::Format::ALPHA
                    ? Texture::CreateAlpha(tex2d->Width(), tex2d->Height())
                    : Texture::Create(tex2d->Width(), tex2d->Height());
    const std::vector<uint8_t>& pixels = tex2d->Pixels();
    std::copy(pixels.begin(), pixels.end(), copy->EditPixels());
    if (mipChain)
        copy->SetMipmaps(std::bit_width(static_cast<unsigned>(std::max(copy->Width(), copy->Height()))) - 1);
    return copy;
}

std::shared_ptr<Texture> Util::TexturToTextur2D(const Texture* tex) { return CopyTexture2D(tex, false); }

void Util::AlphaBlendTexture2D(const Texture* src, Texture* dest, int32_t offsetX, int32_t offsetY) {
    if (!src || !dest || offsetX > dest->Width() || offsetY > dest->Height()) return;
    for (int y = 0; y < src->Height(); ++y) {
        for (int x = 0; x < src->Width(); ++x) {
            Color above = src->GetPixel(x, y).ToColor();
            Color below = dest->GetPixel(x + offsetX, y + offsetY).ToColor();
            // An alpha of 1 replaces the pixel below and an alpha of 0 leaves it as it was.
            dest->SetPixel(x + offsetX, y + offsetY, Rgba(Lerp(below, above, above.a)));  // nothing outside
        }
    }
}

// A null atlas gives nullptr silently, an unknown sprite name gives nullptr with a warning.
std::shared_ptr<Texture> Util::GetTexture2dFromAtlasTexture(const Atlas* atlas, std::string_view spName) {
    if (!atlas) return nullptr;
    Image image = atlas->CopySprite(spName);
    if (image.empty()) {
        LogWarning("no sprite " + std::string(spName) + " in the atlas " + atlas->name());
        return nullptr;
    }
    return Texture::FromImage(image);
}

}  // namespace game
