// A picture to show: a part of a texture, with its size, pivot and slice borders.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/asset/Atlas.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Sprite {
    std::string name;
    std::shared_ptr<const Texture> texture;
    Vec2 size;                                                   // in units, with the empty edges
    Rect drawn;                                                  // the part of it that has pixels
    Rect uv;                                                     // where that lies in the texture
    Vec2 pivot;                                                  // from the lower left corner
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;  // slice borders

    // What the atlas doesn't have is a warning, and a marked box in development builds; others show nothing.
    static std::shared_ptr<const Sprite> FromAtlas(const std::shared_ptr<const Atlas>& atlas,
                                                   std::string_view name);
    // One pixel is one unit, the pivot is the centre.
    static std::shared_ptr<const Sprite> FromTexture(std::shared_ptr<const Texture> texture);
    static std::shared_ptr<const Sprite> FromTexture(std::shared_ptr<const Texture> texture, Rect pixels,
                                                     Vec2 pivot,  // in parts of the size
                                                     float pixelsPerUnit = 1.0f);
};

// The texture of an atlas page; the same one for everybody on this phone while somebody holds it.
std::shared_ptr<const Texture> AtlasTexture(const std::shared_ptr<const Atlas>& atlas, int page);

// A picture of its own from the assets: "Textures/wall". Null when there is none.
std::shared_ptr<const Texture> LoadTexture(std::string_view path);

// Quads for a rectangle of any size: simple, with whole borders, or filled with tiles of native size.
enum class SpriteFill : uint8_t { SIMPLE, SLICED, TILED };
class Geometry;
void AddSprite(Geometry& geometry, const Sprite& sprite, SpriteFill fill, Rect place, Rgba color);

}  // namespace engine
