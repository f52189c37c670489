// A picture that can be drawn. Its pixels lie in memory and are copied to the graphics driver when they are
// next needed there; a target is drawn into by cameras. Pixels count from the lower left corner.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/asset/Image.h"
#include "engine/base/Vector.h"

namespace engine {

// A colour of 8 bits a channel.
struct Rgba {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr Rgba() = default;
    constexpr Rgba(uint8_t r_, uint8_t g_, uint8_t b_, uint8_t a_ = 255) : r(r_), g(g_), b(b_), a(a_) {}
    Rgba(Color color);  // clamped to 0..1
    Color ToColor() const;
    friend bool operator==(const Rgba&, const Rgba&) = default;
};

struct TargetOptions {
    bool smooth = true;
    bool depth = true;  // depth and stencil
    int samples = 1;    // above 1: edges are smoothed
};

class Texture : public std::enable_shared_from_this<Texture> {
public:
    enum class Format : uint8_t { RGBA, ALPHA };  // ALPHA: white, a byte a pixel; for glyphs and shapes

    static std::shared_ptr<Texture> Create(int width, int height, Rgba fill = {0, 0, 0, 0});
    static std::shared_ptr<Texture> CreateAlpha(int width, int height);  // clear
    static std::shared_ptr<Texture> FromImage(const Image& image);
    // The pixels are fetched when they are first drawn or read; a phone without a screen never needs them.
    static std::shared_ptr<Texture> Later(int width, int height, std::function<Image()> load);
    // Begins to fetch them beside the game, so that the first frame that shows them doesn't wait as long.
    void Prefetch() const;
    bool IsFetched() const;
    static std::shared_ptr<Texture> CreateTarget(int width, int height, TargetOptions options = {});

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    // In units: a picture drawn at twice the design's density is half as large as its pixels say.
    Vec2 Size() const {
        return m_size == Vec2() ? Vec2{static_cast<float>(m_width), static_cast<float>(m_height)} : m_size;
    }
    void SetSize(Vec2 units) { m_size = units; }
    Format GetFormat() const { return m_format; }
    bool IsTarget() const { return m_target; }
    const TargetOptions& Target() const { return m_targetOptions; }

    // Reading outside gives a clear pixel, writing there does nothing.
    Rgba GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Rgba color);
    // Rows from the bottom, 4 bytes a pixel, or 1 for ALPHA.
    const std::vector<uint8_t>& Pixels() const;
    // The same for writing; only the given part is copied to the driver again.
    uint8_t* EditPixels(int x, int y, int width, int height);
    uint8_t* EditPixels() { return EditPixels(0, 0, m_width, m_height); }
    Image ToImage() const;
    void SetImage(const Image& image);  // of the same size; anything else does nothing

    bool IsSmooth() const { return m_smooth; }
    void SetSmooth(bool smooth) { m_smooth = smooth; }  // off: point filter
    bool Repeats() const { return m_repeat; }
    void SetRepeat(bool repeat) { m_repeat = repeat; }  // off: clamped at the edges
    // Halved copies for pictures that are drawn smaller than they are: 0 at first; 1 suits atlases, whose
    // sprites would run into each other in smaller ones.
    int Mipmaps() const { return m_mipmaps; }
    void SetMipmaps(int count) { m_mipmaps = count; }

    // For the driver's copy: what changed since it was made.
    struct Change {
        uint32_t version;
        int x, y, width, height;
    };
    uint32_t Version() const { return m_version; }
    const std::vector<Change>& Changes() const { return m_changes; }  // since the last copy, older ones first
    void WasCopied() const;  // forgets the changes, and pixels that can be fetched again
    void TakeReadBack(std::vector<uint8_t> pixels);  // of a target

private:
    Texture(int width, int height, Format format);
    void Fetch() const;
    struct Fetching;

    int m_width, m_height;
    Vec2 m_size;  // 0: as many units as pixels
    Format m_format;
    bool m_target = false, m_smooth = true, m_repeat = false;
    int m_mipmaps = 0;
    TargetOptions m_targetOptions;
    mutable std::vector<uint8_t> m_pixels;  // empty until it is needed
    std::function<Image()> m_load;          // until somebody writes; may run on another thread
    mutable std::shared_ptr<Fetching> m_fetching;
    uint32_t m_version = 1;
    mutable std::vector<Change> m_changes;
};

// Textures that are fetched beside the game, a few at a time.
class PrefetchQueue {
public:
    void Add(const std::shared_ptr<const Texture>& texture) { m_waiting.push_back(texture); }
    std::shared_ptr<const Texture> Take();  // one whose pixels have come; null when none has

private:
    std::vector<std::weak_ptr<const Texture>> m_waiting;
};

}  // namespace engine
