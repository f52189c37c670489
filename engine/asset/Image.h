// Plain pixels, and PNG both ways.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

// Red, green, blue, alpha; 8 bits each, colours not multiplied by alpha; the top row comes first.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width_, int height_)
        : width(width_), height(height_), pixels(static_cast<size_t>(width_) * height_ * 4) {}
    uint8_t* at(int x, int y) { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
    const uint8_t* at(int x, int y) const { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
    bool empty() const { return width <= 0 || height <= 0; }
};

inline constexpr int MAX_IMAGE_SIDE = 8192;

// Anything that is no sound PNG of up to MAX_IMAGE_SIDE on each side gives nothing, and says why in `error`.
std::optional<Image> DecodePng(std::span<const uint8_t> file, std::string* error = nullptr);
// In another size, each pixel between the four nearest ones. Clear pixels give no colour to their neighbours.
Image Scaled(const Image& image, int width, int height);
std::vector<uint8_t> EncodePng(const Image& image, int compression = 6);  // 0 (none) to 9 (slow and small)

}  // namespace engine
