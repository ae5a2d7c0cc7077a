#include "engine/graphics/Picture.h"

#include <gtest/gtest.h>
#include <stb/stb_image_write.h>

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

TEST(PictureTest, AJpegTakesFewSteps) {
    std::string jpeg;
    const auto append = [](void* text, void* data, int size) {
        static_cast<std::string*>(text)->append(static_cast<const char*>(data), static_cast<std::size_t>(size));
    };
    const std::vector<std::uint32_t> pixels(16 * 16);
    stbi_write_jpg_to_func(append, &jpeg, 16, 16, 4, pixels.data(), 90);
    EXPECT_TRUE(DecodePicture(jpeg));
    const std::size_t start = jpeg.find("\xFF\xDA"), end = jpeg.size() - 2;
    const std::string step = jpeg.substr(start, end - start);
    for (int i = 0; i < 200; ++i) jpeg.insert(start, step);
    EXPECT_FALSE(DecodePicture(jpeg));
}

} // namespace
