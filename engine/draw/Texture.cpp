/*
 * Keeps a picture's pixels in memory only while they are needed and notes which parts of them
 * changed. Readers and writers go through Fetch, which loads, takes over a prefetched image or
 * makes clear pixels. Writers go on through EditPixels, which raises the version and records a
 * rectangle; after the driver has copied, WasCopied forgets these and frees what can be loaded
 * again. Rows lie bottom first here and top first in an Image, so each way between the two turns
 * them over.
 */
#include "engine/draw/Texture.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <future>
#include <utility>

namespace engine {
namespace {

uint8_t ToByte(float part) {
    // The comparison also turns NaN into 0, which clamp would let through to the cast. Adding a
    // half rounds to the nearest: 0.5 gives 127.5 + 0.5 = 128.
    return static_cast<uint8_t>(std::clamp(part > 0.0f ? part : 0.0f, 0.0f, 1.0f) * 255.0f + 0.5f);
}

}  // namespace

Rgba::Rgba(Color color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

Color Rgba::ToColor() const {
    constexpr float PART = 1.0f / 255.0f;
    return {static_cast<float>(r) * PART, static_cast<float>(g) * PART, static_cast<float>(b) * PART,
            static_cast<float>(a) * PART};
}

// The size may differ from what was asked: 0 becomes 1. An empty image given to FromImage
// therefore doesn't match its texture, and SetImage leaves that clear.
Texture::Texture(int width, int height, Format format)
    : m_width(std::clamp(width, 1, MAX_IMAGE_SIDE)),
      m_height(std::clamp(height, 1, MAX_IMAGE_SIDE)),
      m_format(format) {}

std::shared_ptr<Texture> Texture::Create(int width, int height, Rgba fill) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Format::RGBA));
    // A clear texture needs no memory yet; Fetch makes its zeros when somebody asks.
    if (fill != Rgba(0, 0, 0, 0)) {
        texture->Fetch();
        for (size_t i = 0; i < texture->m_pixels.size(); i += 4) std::memcpy(&texture->m_pixels[i], &fill, 4);
    }
    return texture;
}

std::shared_ptr<Texture> Texture::CreateAlpha(int width, int height) {
    return std::shared_ptr<Texture>(new Texture(width, height, Format::ALPHA));
}

std::shared_ptr<Texture> Texture::FromImage(const Image& image) {
    std::shared_ptr<Texture> texture = Create(image.width, image.height);
    texture->SetImage(image);
    return texture;
}

// The size must be known beforehand. If the loaded image has another one, Fetch drops it and the
// texture is clear.
std::shared_ptr<Texture> Texture::Later(int width, int height, std::function<Image()> load) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Format::RGBA));
    texture->m_load = std::move(load);
    return texture;
}

std::shared_ptr<Texture> Texture::CreateTarget(int width, int height, TargetOptions options) {
    std::shared_ptr<Texture> texture(new Texture(width, height, Format::RGBA));
    texture->m_target = true;
    texture->m_targetOptions = options;
    texture->m_smooth = options.smooth;
    return texture;
}

struct Texture::Fetching {
    std::future<Image> image;  // not valid once it was taken: who has been fetched needs no prefetching
};

void Texture::Prefetch() const {
    if (!m_load || m_fetching || !m_pixels.empty()) return;
    // The thread gets its own copy of m_load, so EditPixels may drop the member. A future from
    // std::async waits in its destructor: releasing the texture early blocks until the load has
    // ended.
    m_fetching = std::make_shared<Fetching>(std::async(std::launch::async, m_load));
}

// True means that Fetch won't wait for a thread, not that the pixels are there: it also holds when
// no prefetch was begun.
bool Texture::IsFetched() const {
    return !m_fetching || !m_fetching->image.valid() ||
           m_fetching->image.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void Texture::Fetch() const {
    if (!m_pixels.empty()) return;
    const size_t pixel = m_format == Format::RGBA ? 4 : 1;
    const size_t row = static_cast<size_t>(m_width) * pixel;
    if (m_load) {
        // An empty Fetching marks the texture as fetched once, which keeps Prefetch from starting
        // a thread for it later.
        if (!m_fetching) m_fetching = std::make_shared<Fetching>();
        // The result can be taken only once. After WasCopied has freed the pixels, the next Fetch
        // calls m_load on its own thread.
        Image image = m_fetching->image.valid() ? m_fetching->image.get() : m_load();
        if (image.width == m_width && image.height == m_height) {
            m_pixels = std::move(image.pixels);
            // Rows change places in pairs: with 5 rows, 0 and 4, then 1 and 3, while 2 stays.
            for (int y = 0; y < m_height / 2; ++y)
                std::swap_ranges(&m_pixels[y * row], &m_pixels[y * row] + row,
                                 &m_pixels[(m_height - 1 - y) * row]);
            return;
        }
    }
    m_pixels.assign(row * static_cast<size_t>(m_height), 0);
}

const std::vector<uint8_t>& Texture::Pixels() const {
    Fetch();
    return m_pixels;
}

Rgba Texture::GetPixel(int x, int y) const {
    if (x < 0 || y < 0 || x >= m_width || y >= m_height) return {0, 0, 0, 0};
    Fetch();
    const size_t at = static_cast<size_t>(y) * m_width + x;
    if (m_format == Format::ALPHA) return {255, 255, 255, m_pixels[at]};
    const uint8_t* p = &m_pixels[at * 4];
    return {p[0], p[1], p[2], p[3]};
}

void Texture::SetPixel(int x, int y, Rgba color) {
    if (x < 0 || y < 0 || x >= m_width || y >= m_height) return;
    uint8_t* pixels = EditPixels(x, y, 1, 1);
    const size_t at = static_cast<size_t>(y) * m_width + x;
    if (m_format == Format::ALPHA) {
        pixels[at] = color.a;
    } else {
        std::memcpy(&pixels[at * 4], &color, 4);
    }
}

// The result points to the first pixel of the whole texture, not of the given part. Write before
// the next copy, since WasCopied forgets the rectangle noted here.
uint8_t* Texture::EditPixels(int x, int y, int width, int height) {
    Fetch();
    // Must follow Fetch, which still needs the loader. Without one, WasCopied keeps the pixels;
    // otherwise the edits would be lost to a fresh load.
    m_load = nullptr;
    const int left = std::clamp(x, 0, m_width), bottom = std::clamp(y, 0, m_height);
    // The right edge comes from the unclamped x: -2 with width 5 gives 0 to 3.
    const int right = std::clamp(x + width, left, m_width), top = std::clamp(y + height, bottom, m_height);
    ++m_version;
    // Strokes write many pixels one by one: neighbours since the last copy grow into one rectangle.
    if (m_changes.size() >= 8) {
        // From the ninth change on, the last rectangle grows to hold the new one: 10 to 12 and 20
        // to 21 become 10 to 21. Too much may be copied, but no change is missed.
        Change& last = m_changes.back();
        const int oldRight = last.x + last.width, oldTop = last.y + last.height;
        last.x = std::min(last.x, left), last.y = std::min(last.y, bottom);
        last.width = std::max(oldRight, right) - last.x, last.height = std::max(oldTop, top) - last.y;
        last.version = m_version;
    } else {
        m_changes.push_back({m_version, left, bottom, right - left, top - bottom});
    }
    return m_pixels.data();
}

Image Texture::ToImage() const {
    Fetch();
    Image image(m_width, m_height);
    const size_t row = static_cast<size_t>(m_width) * 4;
    for (int y = 0; y < m_height; ++y) {
        uint8_t* to = image.at(0, m_height - 1 - y);
        if (m_format == Format::RGBA) {
            std::memcpy(to, &m_pixels[y * row], row);
            continue;
        }
        for (int x = 0; x < m_width; ++x) {
            to[x * 4] = to[x * 4 + 1] = to[x * 4 + 2] = 255;
            to[x * 4 + 3] = m_pixels[static_cast<size_t>(y) * m_width + x];
        }
    }
    return image;
}

void Texture::SetImage(const Image& image) {
    if (image.width != m_width || image.height != m_height || m_format != Format::RGBA) return;
    uint8_t* pixels = EditPixels();
    const size_t row = static_cast<size_t>(m_width) * 4;
    for (int y = 0; y < m_height; ++y) std::memcpy(pixels + y * row, image.at(0, m_height - 1 - y), row);
}

void Texture::WasCopied() const {
    m_changes.clear();
    // Swapping gives the memory back, where clear() would keep the capacity.
    if (m_load) std::vector<uint8_t>().swap(m_pixels);
}

void Texture::TakeReadBack(std::vector<uint8_t> pixels) {
    // The version stays as it is, so these pixels aren't listed for another copy to the driver.
    if (pixels.size() == static_cast<size_t>(m_width) * m_height * 4) m_pixels = std::move(pixels);
}

// Has to be called again and again, as it also starts the loads. Of the first two waiting, a
// finished second one passes a slow first.
std::shared_ptr<const Texture> PrefetchQueue::Take() {
    std::erase_if(m_waiting, [](const auto& texture) { return texture.expired(); });
    constexpr int AT_ONCE = 2;  // while a new scene's pages are decoded, the old one's are still there
    const auto end = m_waiting.begin() + std::min<std::ptrdiff_t>(AT_ONCE, std::ssize(m_waiting));
    for (auto it = m_waiting.begin(); it != end; ++it) {
        std::shared_ptr<const Texture> texture = it->lock();
        texture->Prefetch();
        if (!texture->IsFetched()) continue;
        // Erasing makes `it` and `end` invalid, so the loop must be left at once.
        m_waiting.erase(it);
        return texture;
    }
    return nullptr;
}

}  // namespace engine
