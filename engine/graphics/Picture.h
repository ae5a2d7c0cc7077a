#pragma once
// Flat pictures: for the interface, sprites and signs.
#include "engine/core/Colour.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Object;
class Upload; // what the renderer keeps in the graphics memory

struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels; // 0xAABBGGRR, rows from the top; empty for one that the renderer made
    bool isComing = false;             // see DrawSoon
    mutable std::shared_ptr<Upload> uploaded, greyUploaded; // once it was drawn
};
using PictureRef = std::shared_ptr<const Picture>;

// An empty one for a camera to draw into.
std::shared_ptr<Picture> MakeTarget(int width, int height);
PictureRef MakePicture(int width, int height, std::vector<std::uint32_t> pixels);
// PNG and JPEG; none for anything else.
PictureRef DecodePicture(std::string_view bytes);
std::string EncodePng(const Picture& picture);
// One below assets/, by its path without the ending: for layouts.
bool ReadValue(const std::string& path, PictureRef& picture);

// Draws an object with all below it once, on a transparent background, in studio light: portraits and item pictures.
// Without a window an empty picture of that size.
struct Portrait {
    float distance = 3, height = 1.2f, aimHeight = 1.2f, degrees = 20, fieldOfView = 30;
    int pixelsWide = 512, pixelsHigh = 512;
};
PictureRef RenderPicture(Object& object, const Portrait& portrait);

// A picture that is drawn later, one a frame, so that a screen full of them doesn't stop the game. Until then it shows
// nothing. Without a window it is there at once.
PictureRef DrawSoon(std::function<PictureRef()> draw);
bool DrawNextPicture(); // false when all are done

} // namespace engine
