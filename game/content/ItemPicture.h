#pragma once
// What an item looks like: a face or a symbol of the theme, or a picture.
#include "engine/core/Fields.h"
#include "engine/graphics/Picture.h"

struct ItemPicture {
    std::string look{}, icon{}, colour = "white";
    engine::PictureRef picture{};
    FIELDS(look, icon, colour)

    explicit operator bool() const { return picture || !look.empty() || !icon.empty(); }
    // The object is the place of a picture and has nothing else to show.
    void ShowIn(engine::Object& place) const;
};
