#pragma once
// What looks and icons mean: colours by name, faces of panels and buttons, symbols as polygons.
#include "engine/core/Maths.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

// Upright gradient, edge and light of a panel, button or disc.
struct Look {
    Colour top, bottom, edge{0, 0, 0, 0};
    float edgeWidth = 3, radius = 18;
    float slant = 0;       // how far the top leans right
    float lip = 0;         // a darker face below, which a press closes
    bool hasShadow = true, isDisc = false;
};

using IconShape = std::vector<std::vector<Vec2>>; // convex pieces in the square -1..1, y down

class Theme {
public:
    static Theme& Get();
    void Load(const std::string& file); // assets/theme.json, its colours for FindColour too; errors name file and entry
    const Look& FindLook(const std::string& name) const; // unknown: "panel", logged once
    const IconShape* FindIcon(const std::string& name) const;
    void AddIcon(const std::string& name, IconShape shape);

private:
    std::map<std::string, Look> m_looks;
    std::map<std::string, IconShape> m_icons;
};

} // namespace engine
