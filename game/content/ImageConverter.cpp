#include "ImageConverter.h"

#include "engine/storage/Files.h"

using namespace engine;

std::string ImageConverter::SetTextureToByteArray(const Picture& aTexture) { return ToBase64(EncodePng(aTexture)); }

PictureRef ImageConverter::GetTextureFromByteArray(const std::string& aImageData) {
    constexpr int side = ProfilePicScale;
    const PictureRef whole = DecodePicture(FromBase64(aImageData));
    if (!whole || whole->width < side || whole->height < side) return nullptr;
    std::vector<std::uint32_t> pixels;
    for (int row = whole->height - side; row < whole->height; ++row) {
        const auto start = whole->pixels.begin() + static_cast<std::ptrdiff_t>(row) * whole->width;
        pixels.insert(pixels.end(), start, start + side);
    }
    return MakePicture(side, side, std::move(pixels));
}
