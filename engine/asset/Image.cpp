/*
 * Decodes and encodes PNG with libpng, and scales pictures. DecodePng and EncodePng own all
 * buffers and libpng's structures, while ReadPixels and WritePixels do the work between setjmp and
 * a possible jump back. OnRead and OnWrite connect libpng to memory instead of a file. An error
 * goes through OnError, which stores the text in Failure and jumps, so that the worker returns
 * false and its caller cleans up.
 */
#include "engine/asset/Image.h"

#include <png.h>

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

struct Reader {
    std::span<const uint8_t> rest;
};

struct Failure {
    std::string text;
};

void OnError(png_structp png, png_const_charp text) {
    // libpng wants a jump out of here; the message is kept for the caller.
    static_cast<Failure*>(png_get_error_ptr(png))->text = text;
    png_longjmp(png, 1);
}

// Given to libpng so that it doesn't print warnings to stderr, as it does by default.
void OnWarning(png_structp, png_const_charp) {}

void OnRead(png_structp png, png_bytep out, size_t count) {
    auto& reader = *static_cast<Reader*>(png_get_io_ptr(png));
    // png_error doesn't return, so the copy below always has `count` bytes to take.
    if (count > reader.rest.size()) png_error(png, "the file ends too early");
    std::memcpy(out, reader.rest.data(), count);
    reader.rest = reader.rest.subspan(count);
}

void OnWrite(png_structp png, png_bytep data, size_t count) {
    auto& file = *static_cast<std::vector<uint8_t>*>(png_get_io_ptr(png));
    file.insert(file.end(), data, data + count);
}

// No object with a destructor may live in the functions that libpng jumps out of.
bool ReadPixels(png_structp png, png_infop info, Reader& reader, Image& image, std::vector<png_bytep>& rows) {
    // setjmp gives 0 when it is first passed and something else after a jump from OnError, so
    // every failure further down ends here.
    if (setjmp(png_jmpbuf(png))) return false;
    // The limits must be set before png_read_info, which checks the header against them.
    png_set_user_limits(png, MAX_IMAGE_SIDE, MAX_IMAGE_SIDE);
    png_set_chunk_malloc_max(png, 8 << 20);
    png_set_read_fn(png, &reader, OnRead);
    png_read_info(png, info);
    // This and the next three calls turn every kind of PNG into four bytes a pixel: palettes and
    // small grays are widened, 16 bits become 8, gray becomes three colours, and a missing alpha
    // is filled with 255.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
    png_set_interlace_handling(png);
    // From here on png_get_rowbytes tells the size of a converted row, which the check below
    // depends on.
    png_read_update_info(png, info);
    const int width = static_cast<int>(png_get_image_width(png, info));
    // The smallest PNG pixel is one bit, hence the division by 8. A picture of 8192 by 8192 comes
    // to 8388608 bytes and needs at least 7623 bytes left after the header part.
    const int height = static_cast<int>(png_get_image_height(png, info));
    // A row of pixels can't be packed into less than a thousandth of its size: a short file that promises a
    // huge picture is refused before any memory is taken for it.
    if (static_cast<uint64_t>(width) * height / 8 > reader.rest.size() * 1100 + 4096)
        png_error(png, "the picture is larger than its data");
    // libpng writes through bare row pointers, so a longer row would run over the end of the
    // image.
    if (png_get_rowbytes(png, info) != static_cast<size_t>(width) * 4) png_error(png, "unknown pixel layout");
    image = Image(width, height);
    rows.resize(static_cast<size_t>(height));
    for (int y = 0; y < height; ++y) rows[static_cast<size_t>(y)] = image.at(0, y);
    png_read_image(png, rows.data());
    // Reads up to the closing block, so a file cut off after its pixels counts as damaged too.
    png_read_end(png, nullptr);
    return true;
}

bool WritePixels(png_structp png, png_infop info, const Image& image, int compression,
                 std::vector<uint8_t>& file) {
    if (setjmp(png_jmpbuf(png))) return false;
    png_set_write_fn(png, &file, OnWrite, nullptr);
    png_set_IHDR(png, info, static_cast<png_uint_32>(image.width), static_cast<png_uint_32>(image.height), 8,
                 PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                 PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, compression);
    // One fixed filter spares libpng from trying several on each row, which suits the fast levels.
    if (compression <= 2) png_set_filter(png, 0, PNG_FILTER_UP);
    png_write_info(png, info);
    for (int y = 0; y < image.height; ++y) png_write_row(png, image.at(0, y));
    png_write_end(png, info);
    return true;
}

}  // namespace

std::optional<Image> DecodePng(std::span<const uint8_t> file, std::string* error) {
    Failure failure;
    Reader reader{file};
    Image image;
    std::vector<png_bytep> rows;
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, &failure, OnError, OnWarning);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    const bool good = info && ReadPixels(png, info, reader, image, rows);
    // Runs after success and failure alike, and accepts structures that were never created.
    png_destroy_read_struct(&png, &info, nullptr);
    if (good) return image;
    // The text is empty when libpng's structures could not be made and no message came.
    if (error) *error = failure.text.empty() ? "out of memory" : failure.text;
    return std::nullopt;
}

Image Scaled(const Image& image, int width, int height) {
    if (image.empty() || width <= 0 || height <= 0) return {};
    Image scaled(width, height);
    struct Place {
        int low, high;
        float part;  // of the higher one
    };
    auto between = [](int i, int size, int from) -> Place {
        // Maps pixel centres, not corners. From 4 pixels to 2, i = 0 gives at = 1.0 and place =
        // 0.5, halfway between pixels 0 and 1.
        const float at = (static_cast<float>(i) + 0.5f) * static_cast<float>(from) / static_cast<float>(size);
        const float place = std::clamp(at - 0.5f, 0.0f, static_cast<float>(from - 1));
        const int low = static_cast<int>(place);
        // At the last pixel `high` stays on it instead of stepping outside; `part` is 0 there.
        return {low, std::min(low + 1, from - 1), place - static_cast<float>(low)};
    };
    for (int y = 0; y < height; ++y) {
        const Place row = between(y, height, image.height);
        for (int x = 0; x < width; ++x) {
            const Place column = between(x, width, image.width);
            float color[3] = {}, alpha = 0.0f;
            for (int corner = 0; corner < 4; ++corner) {
                const bool right = corner & 1, lower = corner & 2;
                const uint8_t* pixel = image.at(right ? column.high : column.low, lower ? row.high : row.low);
                // The weight includes alpha, so a clear pixel adds no colour. Half opaque red and
                // half clear give alpha 127.5 and a red sum of 255 * 127.5; the division below
                // brings back the full 255, and alpha is rounded to 128.
                const float share = (right ? column.part : 1.0f - column.part) *
                                    (lower ? row.part : 1.0f - row.part) * pixel[3];
                for (int i = 0; i < 3; ++i) color[i] += share * pixel[i];
                alpha += share;
            }
            uint8_t* out = scaled.at(x, y);
            for (int i = 0; i < 3; ++i)
                out[i] = alpha > 0.0f ? static_cast<uint8_t>(color[i] / alpha + 0.5f) : uint8_t{0};
            out[3] = static_cast<uint8_t>(alpha + 0.5f);
        }
    }
    return scaled;
}

std::vector<uint8_t> EncodePng(const Image& image, int compression) {
    std::vector<uint8_t> file;
    if (image.empty()) return file;
    Failure failure;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, &failure, OnError, OnWarning);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    const bool good = info && WritePixels(png, info, image, compression, file);
    png_destroy_write_struct(&png, &info);
    // Part of the file may already be written when an error comes; it is dropped so that empty
    // means failure.
    if (!good) file.clear();
    return file;
}

}  // namespace engine
