// What a frame looks like, as plain data: one pass a camera, in it batches of quads. Made by Drawing without
// any graphics driver, drawn by a Display.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/ImagePass.h"
#include "engine/draw/Look.h"
#include "engine/draw/Texture.h"

namespace engine {

class Renderer;

inline constexpr int BATCH_TEXTURES = 8;
inline constexpr int BATCH_CLIPS = 16;
inline constexpr int CLIP_ROWS = 6;

struct StreamVertex {
    Vec3 position;
    Vec2 uv;
    Rgba color;
    uint8_t texture, clip, add, doubled;
};

// Two rectangles whose space a point is brought into: inside, both coordinates lie between -1 and 1.
struct ClipRecord {
    std::array<Vec4, CLIP_ROWS> rows;  // x, y of the first, x, y of the second, edges, unused
};

struct DrawBatch {
    enum class Depth : uint8_t { IGNORE, TEST, WRITE };

    const Look* look = nullptr;
    std::string_view file;  // of its shader
    int firstQuad = 0, quadCount = 0;
    int textureCount = 0, clipCount = 0;  // no clips: nothing is cut off
    std::array<std::shared_ptr<const Texture>, BATCH_TEXTURES> textures;
    std::array<std::shared_ptr<const Texture>, MAX_EXTRA_TEXTURES> extraTextures;
    std::array<float, MAX_LOOK_VALUES> values{};
    int firstClip = 0;  // in the list's clips
    std::shared_ptr<const Texture> clipMask;
    std::array<Vec4, 2> clipMaskRows;
    Depth depth = Depth::IGNORE;
    // Sprite masks: this batch draws into `stencilWrite` bits, or where `stencilTest` bits are set or not.
    uint8_t stencilWrite = 0, stencilTest = 0, stencilClear = 0;
    bool outside = false;
};

struct DrawPass {
    std::shared_ptr<const Texture> target;  // null: the screen
    Rect viewport;                          // in pixels
    bool clearsColor = false, clearsDepth = false;
    Color background;
    Mat4 matrix;  // from the stream's space to the picture
    std::vector<DrawBatch> batches;

    // After that: the picture is copied to `captured`, the steps follow, and `shown` replaces the picture.
    std::shared_ptr<const Texture> captured, shown;
    std::vector<ImageStep> images;
    std::shared_ptr<const Texture> finalCopy;

    std::string camera;                  // names, for tests and the error view
    std::vector<const Renderer*> items;  // in drawing order; valid until the objects change
};

struct DrawList {
    int width = 0, height = 0;
    float time = 0.0f;
    std::vector<DrawPass> passes;
    std::vector<StreamVertex> vertices;  // the first `vertexCount` count
    size_t vertexCount = 0;
    std::vector<ClipRecord> clips;
    uint64_t vertexVersion = 0;  // the same number: the same vertices as in the list before
    int rebuiltQuads = 0;        // how many had to be written for this frame

    int CallCount() const;
    std::vector<std::string> Names(std::string_view camera) const;  // of the objects drawn, in order
};

}  // namespace engine
