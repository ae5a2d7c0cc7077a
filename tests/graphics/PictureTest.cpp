#include "engine/graphics/Picture.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(PictureTest, ComesBackFromPng) {
    std::vector<std::uint32_t> pixels;
    for (std::uint32_t i = 0; i < 15; ++i) pixels.push_back(i * 0x11223344u);
    const PictureRef picture = DecodePicture(EncodePng(*MakePicture(5, 3, pixels)));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 5);
    EXPECT_EQ(picture->height, 3);
    EXPECT_EQ(picture->pixels, pixels);
}

// Downloaded pictures may contain anything.
TEST(PictureTest, BrokenBytesGiveNone) {
    const std::string png = EncodePng(*MakePicture(64, 64, std::vector<std::uint32_t>(64 * 64, 0xFF00FF00)));
    std::string huge = png;
    huge.replace(16, 8, std::string("\x7F\xFF\xFF\xFF\x7F\xFF\xFF\xFF", 8)); // its size
    const std::string large = EncodePng(*MakePicture(2100, 2100, std::vector<std::uint32_t>(2100 * 2100)));
    std::string full = EncodePng(*MakePicture(2000, 2000, std::vector<std::uint32_t>(2000 * 2000)));
    full.replace(16, 8, std::string("\0\0\0\x10\0\0\0\x10", 8)); // unpacks to much more than it shows
    for (const std::string& bytes : {std::string(), std::string("<html>not found</html>"),
                                     std::string("P6 1 1 255 rgb"), png.substr(0, png.size() / 2), huge, large, full})
        EXPECT_FALSE(DecodePicture(bytes));
}

} // namespace
