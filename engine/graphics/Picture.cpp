#include "Picture.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include <algorithm>
#include <cstring>
#include <map>

namespace engine {

namespace {
// A picture from outside may have any size. No layout shows more, and the game stands still while it is decoded.
constexpr int MostPixelsAcross = 4096, MostPixels = 2048 * 2048;

// A PNG of 2 MB and a few pixels may unpack to gigabytes. The library would unpack all of it first.
bool IsPngTooFull(std::string_view bytes, int width, int height) {
    constexpr std::size_t Harmless = 1 << 16, Start = 8, Frame = 12; // bytes
    if (bytes.size() < Harmless || !bytes.starts_with("\x89PNG")) return false;
    std::string packed;
    for (std::size_t place = Start, size = 0; place + Frame <= bytes.size(); place += size + Frame) {
        size = 0;
        for (const char byte : bytes.substr(place, 4)) size = size << 8 | static_cast<unsigned char>(byte);
        if (bytes.substr(place + 4, 4) == "IDAT") packed += bytes.substr(place + 8, size);
    }
    // Up to 8 bytes a pixel, and one a row in each of the seven passes.
    std::string rows(static_cast<std::size_t>(8 * width + 7) * static_cast<std::size_t>(height + 7), '\0');
    return stbi_zlib_decode_buffer(rows.data(), static_cast<int>(rows.size()), packed.data(),
                                   static_cast<int>(packed.size())) < 0;
}

// A JPEG may be drawn in steps. Ordinary ones take about ten; 300 KB hold 20,000, which stop the game for seconds.
bool HasTooManySteps(std::string_view bytes) {
    constexpr int Most = 100;
    constexpr std::string_view Step = "\xFF\xDA";
    int steps = 0;
    for (auto place = bytes.find(Step); place != bytes.npos && steps <= Most; place = bytes.find(Step, place + 2))
        ++steps;
    return bytes.starts_with("\xFF\xD8") && steps > Most;
}
} // namespace

std::shared_ptr<Picture> MakeTarget(int width, int height) {
    auto picture = std::make_shared<Picture>();
    picture->width = width;
    picture->height = height;
    return picture;
}

PictureRef MakePicture(int width, int height, std::vector<std::uint32_t> pixels) {
    const auto picture = MakeTarget(width, height);
    picture->pixels = std::move(pixels);
    return picture;
}

PictureRef DecodePicture(std::string_view bytes) {
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    const int size = static_cast<int>(bytes.size());
    int width = 0, height = 0, parts = 0;
    // The library takes other kinds, too, and reads beyond the end of damaged ones.
    if (!bytes.starts_with("\x89PNG") && !bytes.starts_with("\xFF\xD8")) return nullptr;
    if (!stbi_info_from_memory(data, size, &width, &height, &parts)) return nullptr;
    if (std::max(width, height) > MostPixelsAcross || width * height > MostPixels) {
        LogWarning("A picture of " + std::to_string(width) + " x " + std::to_string(height) +
                   " is too large and not shown");
        return nullptr;
    }
    if (IsPngTooFull(bytes, width, height) || HasTooManySteps(bytes)) return nullptr;
    const std::unique_ptr<stbi_uc, void (*)(void*)> decoded(
        stbi_load_from_memory(data, size, &width, &height, &parts, 4), stbi_image_free);
    if (!decoded) return nullptr;
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    std::memcpy(pixels.data(), decoded.get(), pixels.size() * 4);
    return MakePicture(width, height, std::move(pixels));
}

std::string EncodePng(const Picture& picture) {
    std::string png;
    if (picture.pixels.empty()) return png;
    const auto append = [](void* context, void* data, int size) {
        static_cast<std::string*>(context)->append(static_cast<const char*>(data), static_cast<std::size_t>(size));
    };
    stbi_write_png_to_func(append, &png, picture.width, picture.height, 4, picture.pixels.data(), picture.width * 4);
    return png;
}

bool ReadValue(const std::string& path, PictureRef& picture) {
    static std::map<std::string, PictureRef> pictures;
    PictureRef& known = pictures[path];
    if (!known) known = DecodePicture(ReadFile(GameFolder() + "assets/" + path + ".png"));
    picture = known;
    return picture != nullptr;
}

} // namespace engine
