#pragma once
// Words painted into a picture: boards, banners, number plates.
#include "Picture.h"
#include "engine/interface/Elements.h"

namespace engine {

void PaintBox(Picture& picture, int left, int top, int width, int height, const Colour& colour);

class Lettering {
public:
    explicit Lettering(Face face);
    ~Lettering();
    // As large as the height allows, squeezed where the width is too small; pixels from the upper left.
    void Write(Picture& picture, const std::string& words, int left, int top, int width, int height,
               const Colour& ink) const;

private:
    struct Font;
    std::unique_ptr<Font> m_font;
};

} // namespace engine
