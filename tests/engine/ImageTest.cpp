/*
 * Checks that pictures survive being written as PNG and read back, that broken data gives nothing,
 * and that scaling weighs colours by their alpha.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "engine/asset/Image.h"

using namespace engine;

TEST(Image, ComesBackAsItWasSaved) {
    Image image(37, 5);
    // Cut to a byte, multiples of 31 run through all 256 values.
    for (size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = static_cast<uint8_t>(i * 31);
    const std::optional<Image> back = DecodePng(EncodePng(image));
    ASSERT_TRUE(back);
    EXPECT_EQ(back->width, 37);
    EXPECT_EQ(back->pixels, image.pixels);
}

TEST(Image, DamagedFilesGiveNothing) {
    const std::vector<uint8_t> good = EncodePng(Image(64, 64));
    std::string error;
    // A PNG ends with a 12-byte chunk without picture data, so each cut loses something before it.
    for (size_t length = 0; length + 12 < good.size(); length += 7)
        EXPECT_FALSE(DecodePng(std::span(good).first(length), &error)) << length;
    for (size_t i = 0; i < good.size(); i += 3) {
        std::vector<uint8_t> damaged = good;
        damaged[i] ^= 0x55;
        DecodePng(damaged);  // whatever comes of it, the process stands
    }
    std::vector<uint8_t> huge = good;  // promises 8000 x 8000 pixels in a few bytes
    huge[18] = 0x1F, huge[19] = 0x40, huge[22] = 0x1F, huge[23] = 0x40;
    // The checksum covers the header chunk's type and 13 bytes of data. It has to fit the new
    // size, or the header would be refused before its size is looked at.
    const auto sum = static_cast<uint32_t>(crc32(0, &huge[12], 17));
    for (size_t i = 0; i < 4; ++i) huge[29 + i] = static_cast<uint8_t>(sum >> (24 - 8 * i));
    EXPECT_FALSE(DecodePng(huge, &error));
    EXPECT_EQ(error, "the picture is larger than its data");
}

TEST(Image, ScalesBetweenPixelsWithoutBleeding) {
    Image image(4, 2);
    for (int y = 0; y < 2; ++y) {
        for (int x = 0; x < 4; ++x) {
            const uint8_t clear[4] = {0, 255, 0, 0},
                          red[4] = {static_cast<uint8_t>(100 * (y + 1)), 0, 0, 255};
            std::copy_n(x < 1 ? clear : red, 4, image.at(x, y));
        }
    }
    // Rows of 100 and 200 give 150. The clear column halves the alpha to 128 but lends none of its
    // green.
    const Image half = Scaled(image, 2, 1);
    EXPECT_EQ(std::vector<uint8_t>(half.pixels), (std::vector<uint8_t>{150, 0, 0, 128, 150, 0, 0, 255}));
    EXPECT_EQ(Scaled(image, 4, 2).at(3, 1)[0], 200);
    EXPECT_TRUE(Scaled(image, 0, 5).empty());
}
