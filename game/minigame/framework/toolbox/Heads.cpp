/*
 * Makes a free-standing head from a square photo by writing an oval into the alpha of a copy,
 * finds a skin colour in five places of a face, and wraps a picture as a sprite of a given width.
 * The three functions keep no state and can be called in any order.
 */
#include "game/minigame/framework/toolbox/Heads.h"

#include <algorithm>
#include <array>

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr Color INK = Color::Rgb(0x2B1740), PALE = Color::Rgb(0xF9DDBB);
// In parts of the picture.
constexpr Vec2 OVAL{0.39f, 0.43f};
constexpr float OUTLINE = 0.027f, CORNER = 0.03f;
constexpr Vec2 CHEEKS[] = {{0.5f, 0.2f}, {0.36f, 0.3f}, {0.64f, 0.3f}, {0.3f, 0.42f}, {0.7f, 0.42f}};

// Both parts must stay below 1: in a picture 256 wide, 0.5 is column 128, but 1 would be 256, one
// past the last.
Rgba At(const Texture& face, Vec2 part) {
    return face.GetPixel(static_cast<int>(part.x * static_cast<float>(face.Width())),
                         static_cast<int>(part.y * static_cast<float>(face.Height())));
}

// One corner that is less than half opaque is enough to take the face for cut out.
bool FillsItsSquare(const Texture& face) {
    for (float x : {CORNER, 1.0f - CORNER})
        for (float y : {CORNER, 1.0f - CORNER})
            if (At(face, {x, y}).a < 128) return false;
    return true;
}

}  // namespace

std::shared_ptr<const Texture> HeadOf(std::shared_ptr<const Texture> face) {
    // What a camera draws can't be read, and is no photo.
    if (!face || face->IsTarget() || !FillsItsSquare(*face)) return face;
    std::shared_ptr<Texture> head = Util::CopyTexture2D(face.get(), true);
    const auto width = static_cast<float>(head->Width()), height = static_cast<float>(head->Height());
    for (int y = 0; y < head->Height(); ++y) {
        for (int x = 0; x < head->Width(); ++x) {
            // The middle of the pixel, measured from the middle of the picture: x 0 of 100 gives
            // -0.495.
            const Vec2 place{(static_cast<float>(x) + 0.5f) / width - 0.5f,
                             (static_cast<float>(y) + 0.5f) / height - 0.5f};
            // Pixels beyond the oval's edge; the outline lies within it.
            const float outside = (Length(Vec2{place.x / OVAL.x, place.y / OVAL.y}) - 1.0f) * OVAL.x * width;
            // Ink sets in over one pixel. At width 200 the outline is 5.4 pixels, so outside -5.9
            // gives 0, -5.4 gives half and -4.9 gives full ink.
            const float ink = std::clamp(outside + OUTLINE * width + 0.5f, 0.0f, 1.0f);
            Color color = Lerp(head->GetPixel(x, y).ToColor(), INK, ink);
            color.a = std::clamp(0.5f - outside, 0.0f, 1.0f);
            head->SetPixel(x, y, Rgba(color));
        }
    }
    return head;
}

// Hair, beards and shadows are darker than skin: the second lightest of these places is bare.
Color SkinOf(const Texture& face) {
    if (face.IsTarget()) return PALE;
    std::array<Color, std::size(CHEEKS)> colors;
    std::ranges::transform(CHEEKS, colors.begin(), [&face](Vec2 part) { return At(face, part).ToColor(); });
    std::ranges::sort(colors, {}, [](Color color) { return color.r + color.g + color.b; });
    // Sums of 0.9, 1.2, 1.8, 2.0 and 2.9 give the colour with 2.0.
    Color skin = colors[colors.size() - 2];
    if (skin.a < 0.5f) return PALE;
    skin.a = 1.0f;
    return skin;
}

std::shared_ptr<const Sprite> HeadSprite(std::shared_ptr<const Texture> head, float width) {
    const Vec2 size{static_cast<float>(head->Width()), static_cast<float>(head->Height())};
    // The last argument is pixels a unit: 256 pixels at width 2 make 128, and the height follows.
    // The size is read above because head is moved away here.
    return Sprite::FromTexture(std::move(head), {0, 0, size.x, size.y}, {0.5f, 0.5f}, size.x / width);
}

}  // namespace game
