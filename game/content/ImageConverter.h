#pragma once
// Pictures as text, for players' portraits in messages and files.
#include "engine/graphics/Picture.h"

struct ImageConverter {
    static constexpr int ProfilePicScale = 168; // pixels

    static std::string SetTextureToByteArray(const engine::Picture& aTexture); // a PNG as base64
    // The lower left square of a portrait's size; none for a text that is no picture, or a smaller one.
    static engine::PictureRef GetTextureFromByteArray(const std::string& aImageData);
};
