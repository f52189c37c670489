/*
 * Finds upright frontal faces with a cascade read from an XML file. Load fetches the text and
 * Parse turns it into stages of stumps, each pointing by number at a feature made of weighted
 * rectangles. Find makes the picture gray, shrinks it step by step and moves a window of fixed
 * size over every version, asking IsFace at each place. IsFace takes its rectangle totals from
 * Sums, and the places that pass go through Group, which gives the final faces.
 */
#include "engine/device/FaceFinder.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <numeric>

#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/store/WholeFile.h"

namespace engine {
namespace {

constexpr std::string_view FILE_PATH = "/usr/share/opencv4/haarcascades/haarcascade_frontalface_alt.xml";
constexpr int WINDOW = 20;            // side of a face as the cascade knows it
// With a window of 20 the sizes tried are 20, 22, 24, 27 and so on.
constexpr double SCALE_FACTOR = 1.1;  // from one size to the next
// A group must have more places than this, so three are the least that make a face.
constexpr int NEIGHBOURS = 2;
constexpr double ALIKE = 0.2;  // by which part of their size neighbours may differ

struct Gray {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
    Gray(int width_, int height_)
        : width(width_), height(height_), pixels(static_cast<std::size_t>(width_) * height_) {}
    uint8_t& at(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }
    uint8_t at(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }
};

// With the contrast spread over all levels.
Gray ToGray(const Image& image) {
    Gray gray(image.width, image.height);
    int counts[256] = {};
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            const uint8_t* p = image.at(x, y);
            // The weights add up to 1000, so white stays 255 and fits the byte; the 500 rounds to
            // the nearest level.
            gray.at(x, y) = static_cast<uint8_t>((p[0] * 299 + p[1] * 587 + p[2] * 114 + 500) / 1000);
            ++counts[gray.at(x, y)];
        }
    }
    const int darkest =
        static_cast<int>(std::find_if(counts, counts + 256, [](int n) { return n > 0; }) - counts);
    const int others = image.width * image.height - counts[darkest & 255];
    // A picture of one single level has no contrast to spread, and would divide by zero below.
    if (others <= 0) return gray;
    uint8_t levels[256] = {};
    int sum = 0;
    // A level becomes the share of pixels, the darkest left out, that are no brighter. With 40
    // pixels at 50, 30 at 80 and 30 at 200, level 50 turns into 0, 80 into 128 and 200 into 255.
    for (int i = darkest + 1; i < 256; ++i) {
        sum += counts[i];
        levels[i] = static_cast<uint8_t>(std::lround(255.0 * sum / others));
    }
    for (uint8_t& pixel : gray.pixels) pixel = levels[pixel];
    return gray;
}

// Mixes the four nearest pixels, measured between pixel centres. From 40 columns to 20, column 0
// lies at 0.5 * 2 - 0.5 = 0.5, halfway between the old columns 0 and 1. The clamps keep places at
// the border inside the picture.
Gray Shrunk(const Gray& from, int width, int height) {
    Gray to(width, height);
    const double stepX = static_cast<double>(from.width) / width,
                 stepY = static_cast<double>(from.height) / height;
    for (int y = 0; y < height; ++y) {
        const double atY = std::clamp((y + 0.5) * stepY - 0.5, 0.0, from.height - 1.0);
        const int top = static_cast<int>(atY), bottom = std::min(top + 1, from.height - 1);
        for (int x = 0; x < width; ++x) {
            const double atX = std::clamp((x + 0.5) * stepX - 0.5, 0.0, from.width - 1.0);
            const int left = static_cast<int>(atX), right = std::min(left + 1, from.width - 1);
            const double partX = atX - left, partY = atY - top;
            const double above = from.at(left, top) * (1.0 - partX) + from.at(right, top) * partX;
            const double below = from.at(left, bottom) * (1.0 - partX) + from.at(right, bottom) * partX;
            to.at(x, y) = static_cast<uint8_t>(above * (1.0 - partY) + below * partY + 0.5);
        }
    }
    return to;
}

// The next number behind the blanks.
template <class T>
bool Take(std::string_view& text, T& number) {
    // from_chars doesn't skip leading blanks itself. When it fails, the number keeps its value and
    // the caller gives up.
    while (!text.empty() && (text.front() == ' ' || text.front() == '\n' || text.front() == '\r'))
        text.remove_prefix(1);
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    if (result.ec != std::errc()) return false;
    text.remove_prefix(static_cast<std::size_t>(result.ptr - text.data()));
    if (!text.empty() && text.front() == '.') text.remove_prefix(1);  // "-1."
    return true;
}

bool AreNeighbours(const FaceFinder::Face& a, const FaceFinder::Face& b) {
    // All four edges must be close, measured by the smaller face. Sizes 20 and 22 at the same
    // corner differ by 2 where 4 is allowed; 20 and 27 differ by 7 and stay apart.
    const double limit = ALIKE * std::min(a.size, b.size);
    return std::abs(a.x - b.x) <= limit && std::abs(a.y - b.y) <= limit &&
           std::abs(a.x + a.size - b.x - b.size) <= limit && std::abs(a.y + a.size - b.y - b.size) <= limit;
}

// One face for each group of neighbours that is large enough, in the order of their first places.
std::vector<FaceFinder::Face> Group(const std::vector<FaceFinder::Face>& places) {
    std::vector<std::size_t> group(places.size());
    std::iota(group.begin(), group.end(), std::size_t{0});
    // Follows the entries up to one that points to itself, which stands for the group, and
    // shortens the path on the way so that later calls are quicker.
    const auto first = [&](std::size_t i) {
        while (group[i] != i) i = group[i] = group[group[i]];
        return i;
    };
    for (std::size_t i = 0; i < places.size(); ++i) {
        for (std::size_t j = 0; j < i; ++j) {
            if (!AreNeighbours(places[i], places[j])) continue;
            const auto [low, high] = std::minmax(first(i), first(j));
            group[high] = low;
        }
    }
    std::vector<FaceFinder::Face> faces;
    for (std::size_t i = 0; i < places.size(); ++i) {
        if (first(i) != i) continue;
        int count = 0;
        FaceFinder::Face sum;
        for (std::size_t j = i; j < places.size(); ++j) {
            if (first(j) != i) continue;
            ++count;
            sum.x += places[j].x, sum.y += places[j].y, sum.size += places[j].size;
        }
        // The mean place and size, with fractions cut off: x of 10, 12 and 13 gives 11.
        if (count > NEIGHBOURS) faces.push_back({sum.x / count, sum.y / count, sum.size / count});
    }
    return faces;
}

}  // namespace

// Of all pixels above and to the left; one row and one column more than the picture has.
struct FaceFinder::Sums {
    // Row 0 and column 0 stay zero, so Of needs no special case for rectangles that touch the
    // border.
    explicit Sums(const Gray& gray)
        : stride(gray.width + 1),
          light(static_cast<std::size_t>(stride) * (gray.height + 1)),
          squares(light.size()) {
        for (int y = 0; y < gray.height; ++y) {
            // 64 bits, because a white pixel adds 65025 to the squares, and some 66,000 of them
            // would pass 32 bits.
            int64_t row = 0, squareRow = 0;
            for (int x = 0; x < gray.width; ++x) {
                const int64_t pixel = gray.at(x, y);
                const std::size_t at = Index(x + 1, y + 1);
                light[at] = light[at - static_cast<std::size_t>(stride)] + (row += pixel);
                squares[at] = squares[at - static_cast<std::size_t>(stride)] + (squareRow += pixel * pixel);
            }
        }
    }
    std::size_t Index(int x, int y) const { return static_cast<std::size_t>(y) * stride + x; }
    // Four look-ups, whatever the size of the rectangle. For rows 1 2 and 3 4, the lower right
    // pixel alone is 1 - 3 - 4 + 10 = 4.
    int64_t Of(const std::vector<int64_t>& sums, int x, int y, int width, int height) const {
        return sums[Index(x, y)] - sums[Index(x + width, y)] - sums[Index(x, y + height)] +
               sums[Index(x + width, y + height)];
    }
    // Must be declared before the vectors: members are initialised in this order, and their
    // lengths are worked out from it.
    int stride;
    std::vector<int64_t> light, squares;
};

std::shared_ptr<const FaceFinder> FaceFinder::Load() {
    const std::string path = Phone::Current().Setting("faces", FILE_PATH);
    // A file that can't be read becomes empty text, which has no stages, so Parse gives null for
    // it as well.
    auto finder = Parse(ReadFile(path).value_or(""));
    if (!finder) LogWarning("no faces can be found without \"" + path + "\"");
    return finder;
}

std::shared_ptr<const FaceFinder> FaceFinder::Parse(std::string_view xml) {
    auto finder = std::make_shared<FaceFinder>();
    bool inFeature = false;
    // Goes from tag to tag without building a tree; what a tag means depends on the stage, stump
    // or feature begun last. The search ends when find gives npos, which is never below the size.
    for (std::size_t at = xml.find("<cascade"); at < xml.size(); at = xml.find('<', at + 1)) {
        std::string_view rest = xml.substr(at);
        const std::string_view tag = rest.substr(0, rest.find('>') + 1);
        rest.remove_prefix(tag.size());
        int number = 0;
        if (tag == "<stageThreshold>") {
            Stage& stage = finder->m_stages.emplace_back();
            if (!Take(rest, stage.threshold)) return nullptr;
            // A hair lower, so that votes which miss the threshold merely by rounding still pass.
            stage.threshold -= 1e-5f;
        } else if (tag == "<internalNodes>") {
            // The first two numbers are read over, as a stump has a single comparison and no
            // further nodes to go to.
            Stump stump{};
            if (finder->m_stages.empty() || !Take(rest, number) || !Take(rest, number) ||
                !Take(rest, stump.feature) || !Take(rest, stump.threshold))
                return nullptr;
            finder->m_stages.back().stumps.push_back(stump);
        } else if (tag == "<leafValues>") {
            if (finder->m_stages.empty() || finder->m_stages.back().stumps.empty()) return nullptr;
            Stump& stump = finder->m_stages.back().stumps.back();
            if (!Take(rest, stump.below) || !Take(rest, stump.above)) return nullptr;
        } else if (tag == "<rects>") {
            finder->m_features.emplace_back();
            // The tag "<_>" also marks list entries elsewhere, so it is read as a rectangle only
            // between these two tags.
            inFeature = true;
        } else if (tag == "</rects>") {
            inFeature = false;
        } else if (tag == "<_>" && inFeature) {
            Feature& feature = finder->m_features.back();
            Corner corner{};
            if (feature.count == 3 || !Take(rest, corner.x) || !Take(rest, corner.y) ||
                !Take(rest, corner.width) || !Take(rest, corner.height) || !Take(rest, corner.weight))
                return nullptr;
            // IsFace reads the sums without checking, so each rectangle must lie within the
            // window. Subtracting from WINDOW can't overflow, as negative widths and heights are
            // already refused.
            if (std::min({corner.x, corner.y, corner.width, corner.height}) < 0 ||
                corner.x > WINDOW - corner.width || corner.y > WINDOW - corner.height)
                return nullptr;
            feature.corners[feature.count++] = corner;
        } else if (tag == "<tilted>" && Take(rest, number) && number != 0) {
            // Sums holds only totals of upright rectangles, so a tilted feature can't be worked
            // out.
            return nullptr;
        }
    }
    // Checked at the end, because stumps may name features that come later in the text. After this
    // IsFace can use the numbers as they are.
    for (const Stage& stage : finder->m_stages)
        for (const Stump& stump : stage.stumps)
            if (stump.feature < 0 || stump.feature >= static_cast<int>(finder->m_features.size()))
                return nullptr;
    return finder->m_stages.empty() ? nullptr : finder;
}

bool FaceFinder::IsFace(const Sums& sums, int x, int y) const {
    constexpr int INNER = WINDOW - 2;  // the edge doesn't count for the contrast
    const auto light = static_cast<double>(sums.Of(sums.light, x + 1, y + 1, INNER, INNER));
    const auto squares = static_cast<double>(sums.Of(sums.squares, x + 1, y + 1, INNER, INNER));
    // This is the variance times the square of the pixel count, so its root is 324 times the
    // standard deviation. Half the pixels at 100 and half at 120 deviate by 10, which gives 3240.
    // Scaling the thresholds by it makes a dim picture count like a bright one; a flat patch takes
    // 1.
    const double spread = INNER * INNER * squares - light * light;
    const double contrast = spread > 0.0 ? std::sqrt(spread) : 1.0;
    for (const Stage& stage : m_stages) {
        float votes = 0.0f;
        for (const Stump& stump : stage.stumps) {
            const Feature& feature = m_features[static_cast<std::size_t>(stump.feature)];
            double value = 0.0;
            for (int i = 0; i < feature.count; ++i) {
                const Corner& c = feature.corners[i];
                value +=
                    c.weight * static_cast<double>(sums.Of(sums.light, x + c.x, y + c.y, c.width, c.height));
            }
            votes += value < stump.threshold * contrast ? stump.below : stump.above;
        }
        // One failed stage settles it, which spares most places the later stages.
        if (votes < stage.threshold) return false;
    }
    return true;
}

std::vector<FaceFinder::Face> FaceFinder::Find(const Image& image, float smallest) const {
    if (image.empty()) return {};
    const Gray gray = ToGray(image);
    std::vector<Face> places;
    for (double factor = 1.0;; factor *= SCALE_FACTOR) {
        const int size = static_cast<int>(std::lround(WINDOW * factor));
        if (size > std::min(image.width, image.height)) break;
        // Still goes on to the next factor; only sizes below the wanted one are passed over.
        if (static_cast<float>(size) < smallest) continue;
        // The picture shrinks and the window keeps its 20 pixels. At factor 1.1 a width of 220
        // becomes 200, and a hit at x 50 is noted as x 55 with size 22.
        const int width = static_cast<int>(std::lround(image.width / factor));
        const int height = static_cast<int>(std::lround(image.height / factor));
        const Sums sums(Shrunk(gray, width, height));
        // Above factor 2 one pixel here spans more than two of the original, so a step of two
        // would be too coarse.
        const int step = factor > 2.0 ? 1 : 2;
        for (int y = 0; y + WINDOW <= height; y += step)
            for (int x = 0; x + WINDOW <= width; x += step)
                if (IsFace(sums, x, y))
                    places.push_back({static_cast<int>(std::lround(x * factor)),
                                      static_cast<int>(std::lround(y * factor)), size});
    }
    return Group(places);
}

}  // namespace engine
