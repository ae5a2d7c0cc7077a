#pragma once
// The interface's colours, faces of panels and buttons, and icons made of polygons, all by name.
#include "engine/core/Maths.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

// Vertical gradient, edge and light of a panel, button or disc.
struct Look {
    Colour top{1, 1, 1, 0}, bottom{1, 1, 1, 0}, edge{0, 0, 0, 0};
    float edgeWidth = 3, radius = 18;
    float slant = 0; // how far the top leans right
    float lip = 0;   // a darker face below, which a press closes
    float light = 0; // on the upper edge, 0..1
    bool hasShadow = false, isDisc = false;
    bool isSideways = false; // the gradient runs from left to right
    bool isVeil = false;     // only an edge, which fades inward
};

struct IconPiece {
    std::vector<Vec2> points; // convex, in the square -1..1, y down
    float tone = 0;           // of its colour: -1 is ink, 1 is white
    Colour paint{1, 1, 1, 0}; // of its own; clear = the icon's
    float overlap = 0;        // of a ring's piece, from 0 to 1: lies under the next one
};
using IconShape = std::vector<IconPiece>;

class Theme {
public:
    static Theme& Get();                // with assets/theme.json
    void Load(const std::string& file); // adds to it; the colours serve FindColour too. Errors name file and entry
    const Look& FindLook(const std::string& name) const; // unknown: "panel", logged once
    const IconShape* FindIcon(const std::string& name) const;
    const std::map<std::string, IconShape>& GetIcons() const { return m_icons; }

private:
    Theme();
    std::map<std::string, Look> m_looks;
    std::map<std::string, IconShape> m_icons;
};

} // namespace engine
