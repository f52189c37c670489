/*
 * Makes sprites from atlases and textures and turns them into quads. Textures made of assets are
 * shared through a cache that doesn't keep them alive; the sprites do. A sprite has a full size, a
 * drawn part without its empty edges and the uv of that part. AddSprite() splits both axes into
 * stretches, trims them to the drawn part and adds a quad for each crossing of column and row.
 */
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

#include "Build.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Geometry.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Resources.h"

namespace engine {
namespace {

// The textures that this phone made of assets, as long as somebody shows them. Each holds its asset, so that
// no other one can lie at that address.
class AssetTextures : public Singleton<AssetTextures> {
public:
    // Calls `make` only when nobody holds the texture any more or it was never made.
    std::shared_ptr<const Texture> Get(const void* asset, int page,
                                       const std::function<std::shared_ptr<Texture>()>& make) {
        if (auto found = m_shown.find({asset, page}); found != m_shown.end())
            if (std::shared_ptr<const Texture> texture = found->second.lock()) return texture;
        // Dead entries go only when something new is made, so a few may linger until then. They do
        // no harm, as they can't be locked.
        std::erase_if(m_shown, [](const auto& entry) { return entry.second.expired(); });
        std::shared_ptr<Texture> texture = make();
        m_shown[{asset, page}] = texture;
        return texture;
    }
    std::shared_ptr<const Sprite> missing;

private:
    std::map<std::pair<const void*, int>, std::weak_ptr<const Texture>> m_shown;
};

// Stands where a picture is missing, so that somebody sees it.
std::shared_ptr<const Sprite> MarkedBox() {
    constexpr int SIZE = 64;
    // A reference, so that the assignment at the end keeps the box for later calls.
    std::shared_ptr<const Sprite>& box = AssetTextures::instance().missing;
    if (box) return box;
    std::shared_ptr<Texture> texture = Texture::Create(SIZE, SIZE);
    // Squares of 8 pixels: x = 8, y = 0 gives the bright colour, x = 8, y = 8 the dark one.
    for (int y = 0; y < SIZE; ++y)
        for (int x = 0; x < SIZE; ++x)
            texture->SetPixel(x, y, (x ^ y) & 8 ? Rgba{255, 0, 255} : Rgba{40, 0, 40});
    return box = Sprite::FromTexture(texture);
}

// One stretch of an axis: where it lies and which part of the sprite it shows.
struct Span {
    float from, to, uvFrom, uvTo;
};

// The nine-slice's three stretches, or tiles of native size, of an axis `length` long.
std::vector<Span> Spans(SpriteFill fill, float length, float size, float low, float high) {
    // One stretch shows the whole sprite. A sprite without size ends here too, before anything is
    // divided by it.
    if (fill == SpriteFill::SIMPLE || size <= 0.0f) return {{0.0f, length, 0.0f, size}};
    std::vector<Span> spans;
    if (fill == SpriteFill::TILED) {
        // A length of 25 with tiles of 10 gives three, and the last lies from 20 to 25 and shows
        // only 0 to 5 of the sprite. After 512 tiles the rest stays empty.
        const int count = static_cast<int>(std::min(std::ceil(length / size), 512.0f));
        for (int i = 0; i < count; ++i) {
            const float from = static_cast<float>(i) * size, to = std::min(from + size, length);
            spans.push_back({from, to, 0.0f, to - from});
        }
        return spans;
    }
    // Borders that don't fit shrink alike.
    const float scale =
        low + high > length && low + high > 0.0f ? std::max(length, 0.0f) / (low + high) : 1.0f;
    // Size 100 with borders of 10 on a length of 300: the middle lies from 10 to 290 and shows 10
    // to 90. Borders of 20 and 30 on a length of 25 are halved, meet at 10 and leave no middle.
    const float a = low * scale, b = length - high * scale;
    if (a > 0.0f) spans.push_back({0.0f, a, 0.0f, low});
    if (b > a) spans.push_back({a, b, low, size - high});
    if (length > b) spans.push_back({b, length, size - high, size});
    return spans;
}

// Leaves out what of a stretch lies in the sprite's empty edges; false when nothing stays.
bool Trim(Span& span, float drawnFrom, float drawnSize) {
    const float drawnTo = drawnFrom + drawnSize;
    const float length = span.uvTo - span.uvFrom;
    if (length <= 0.0f || span.uvFrom >= drawnTo || span.uvTo <= drawnFrom) return false;
    // Start and scale are kept from before the cut, because both new ends are worked out from
    // them. A sprite 10 wide, stretched to 100 and drawn from 2 to 8, ends up from 20 to 80.
    const float scale = (span.to - span.from) / length, start = span.from, uvStart = span.uvFrom;
    span.uvFrom = std::max(span.uvFrom, drawnFrom);
    span.uvTo = std::min(span.uvTo, drawnTo);
    span.from = start + (span.uvFrom - uvStart) * scale;
    span.to = start + (span.uvTo - uvStart) * scale;
    return true;
}

// Plates and tiles are drawn up to their edges, where smaller copies would mix them with their neighbours.
bool HasPlates(const Atlas& atlas) {
    // One such sprite settles it for all pages of the atlas.
    return std::ranges::any_of(atlas.sprites(), [](const AtlasSprite& sprite) {
        return sprite.sliced() ||
               (sprite.drawn.width >= sprite.size.x && sprite.drawn.height >= sprite.size.y);
    });
}

}  // namespace

// Null without an atlas or for a page that it doesn't have.
std::shared_ptr<const Texture> AtlasTexture(const std::shared_ptr<const Atlas>& atlas, int page) {
    if (!atlas || page < 0 || page >= static_cast<int>(atlas->pages().size())) return nullptr;
    return AssetTextures::instance().Get(atlas.get(), page, [&] {
        const Atlas::Page& size = atlas->pages()[static_cast<size_t>(page)];
        // The image is loaded by the function given here, which holds the atlas and so keeps its
        // address taken as long as the texture has it.
        std::shared_ptr<Texture> texture =
            Texture::Later(size.width, size.height, [atlas, page] { return atlas->LoadPage(page); });
        texture->SetMipmaps(HasPlates(*atlas) ? 1 : 3);
        if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Prefetch(texture);
        return texture;
    });
}

std::shared_ptr<const Texture> LoadTexture(std::string_view path) {
    const std::shared_ptr<const TextureAsset> asset = Resources::Load<TextureAsset>(path);
    if (!asset) return nullptr;
    // A texture asset has a single image, hence page 0.
    return AssetTextures::instance().Get(asset.get(), 0, [&] {
        std::shared_ptr<Texture> texture =
            Texture::Later(asset->width, asset->height, [asset] { return asset->LoadImage(); });
        texture->SetRepeat(asset->repeat);
        texture->SetSmooth(asset->smooth);
        return texture;
    });
}

// A name that isn't found gives a warning and then null, or the marked box in development if there
// is an atlas. Callers must be ready for null.
std::shared_ptr<const Sprite> Sprite::FromAtlas(const std::shared_ptr<const Atlas>& atlas,
                                                std::string_view name) {
    const AtlasSprite* found = atlas ? atlas->Find(name) : nullptr;
    if (!found) {
        LogWarning("no sprite \"" + std::string(name) + "\" in " + (atlas ? atlas->name() : "no atlas"));
        return DEVELOPMENT && atlas ? MarkedBox() : nullptr;
    }
    auto sprite = std::make_shared<Sprite>();
    sprite->name = found->name;
    sprite->texture = AtlasTexture(atlas, found->page);
    sprite->size = found->size;
    sprite->drawn = found->drawn;
    sprite->pivot = found->pivot;
    sprite->left = found->left, sprite->right = found->right;
    sprite->top = found->top, sprite->bottom = found->bottom;
    if (sprite->texture) {
        const float w = static_cast<float>(sprite->texture->Width());
        const float h = static_cast<float>(sprite->texture->Height());
        // The atlas counts y from the top, uv from the bottom. In a texture 100 high, y = 10 and
        // height 20 give 1 - 30 / 100 = 0.7, so the sprite covers 0.7 to 0.9.
        sprite->uv = {static_cast<float>(found->x) / w,
                      1.0f - static_cast<float>(found->y + found->height) / h,
                      static_cast<float>(found->width) / w, static_cast<float>(found->height) / h};
    }
    return sprite;
}

std::shared_ptr<const Sprite> Sprite::FromTexture(std::shared_ptr<const Texture> texture) {
    if (!texture) return nullptr;
    const Rect all{0.0f, 0.0f, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    return FromTexture(std::move(texture), all, {0.5f, 0.5f});
}

// The rectangle's y counts from the bottom, unlike in an atlas. The pivot comes as a fraction and
// is stored in units: 0.5 of a sprite 64 wide is 32.
std::shared_ptr<const Sprite> Sprite::FromTexture(std::shared_ptr<const Texture> texture, Rect pixels,
                                                  Vec2 pivot, float pixelsPerUnit) {
    if (!texture || pixelsPerUnit <= 0.0f) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    // Read before the texture is moved away on the next line.
    const float w = static_cast<float>(texture->Width()), h = static_cast<float>(texture->Height());
    sprite->texture = std::move(texture);
    sprite->size = Vec2{pixels.width, pixels.height} / pixelsPerUnit;
    // Nothing is known of empty edges here, so the whole rectangle counts as drawn.
    sprite->drawn = {0.0f, 0.0f, sprite->size.x, sprite->size.y};
    sprite->uv = {pixels.x / w, pixels.y / h, pixels.width / w, pixels.height / h};
    sprite->pivot = {pivot.x * sprite->size.x, pivot.y * sprite->size.y};
    return sprite;
}

void AddSprite(Geometry& geometry, const Sprite& sprite, SpriteFill fill, Rect place, Rgba color) {
    // How much uv one unit of the sprite covers; zero for a sprite with nothing drawn, instead of
    // a division by zero.
    const float unitU = sprite.drawn.width > 0.0f ? sprite.uv.width / sprite.drawn.width : 0.0f;
    const float unitV = sprite.drawn.height > 0.0f ? sprite.uv.height / sprite.drawn.height : 0.0f;
    const std::vector<Span> rows = Spans(fill, place.height, sprite.size.y, sprite.bottom, sprite.top);
    for (Span column : Spans(fill, place.width, sprite.size.x, sprite.left, sprite.right)) {
        if (!Trim(column, sprite.drawn.x, sprite.drawn.width)) continue;
        // Each row is a copy, because Trim() alters it and the next column needs it whole.
        for (Span row : rows) {
            if (!Trim(row, sprite.drawn.y, sprite.drawn.height)) continue;
            geometry.AddQuad(
                {place.x + column.from, place.y + row.from, column.to - column.from, row.to - row.from},
                {sprite.uv.x + (column.uvFrom - sprite.drawn.x) * unitU,
                 sprite.uv.y + (row.uvFrom - sprite.drawn.y) * unitV, (column.uvTo - column.uvFrom) * unitU,
                 (row.uvTo - row.uvFrom) * unitV},
                color);
        }
    }
}

}  // namespace engine
