/*
 * Reads named colours, looks and icons from a JSON file and answers lookups by name. Colours are
 * registered first, because the looks refer to them. Loading is strict and throws with the file
 * and entry at fault, while a lookup of an unknown name is logged and gets a substitute or null.
 */
#include "Theme.h"

#include "IconPieces.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <stdexcept>

namespace engine {

namespace {

// A look as the file has it. What is left out comes from the look named in `like`.
struct LookEntry {
    std::string like, top, bottom, edge;
    // Optional, so that a value left out differs from zero or false: a shadow of false switches
    // off an inherited one.
    std::optional<float> edgeWidth, radius, slant, lip, light;
    std::optional<bool> shadow, disc, sideways, veil;
    FIELDS(like, top, bottom, edge, edgeWidth, radius, slant, lip, light, shadow, disc, sideways, veil)
};

struct ThemeFile {
    Table<std::string> colours;
    Table<LookEntry> looks;
    Table<std::vector<std::string>> icons;
    FIELDS(colours, looks, icons)
};

// Empty text leaves the colour as it was, which is how an inherited one survives.
void ReadColour(const std::string& text, Colour& colour) {
    if (!text.empty() && !FindColour(text, colour)) throw std::runtime_error("no colour is called " + text);
}

template <class T>
void Take(const std::optional<T>& from, T& to) {
    if (from) to = *from;
}

Look MakeLook(const LookEntry& entry, Look look) {
    ReadColour(entry.top, look.top);
    // With only `top` given the face is flat, even if the look it builds on has a gradient. With
    // neither given, both inherited colours stay.
    ReadColour(entry.bottom.empty() ? entry.top : entry.bottom, look.bottom);
    ReadColour(entry.edge, look.edge);
    Take(entry.edgeWidth, look.edgeWidth);
    Take(entry.radius, look.radius);
    Take(entry.slant, look.slant);
    Take(entry.lip, look.lip);
    Take(entry.light, look.light);
    Take(entry.shadow, look.hasShadow);
    Take(entry.disc, look.isDisc);
    Take(entry.sideways, look.isSideways);
    Take(entry.veil, look.isVeil);
    return look;
}

} // namespace

Theme& Theme::Get() {
    static Theme theme;
    return theme;
}

Theme::Theme() { Load(GameFolder() + "assets/theme.json"); }

void Theme::Load(const std::string& file) {
    std::string error, entry;
    const auto read = FromJson<ThemeFile>(ReadFile(file), &error, UnknownKeys::Refuse);
    if (!read) throw std::runtime_error(file + ": " + error);
    try {
        for (const auto& [name, text] : read->colours) {
            entry = "colour " + name;
            Colour colour;
            ReadColour(text, colour);
            // Takes effect at once: entries before a faulty one remain when the load throws.
            NameColour(name, colour);
        }
        for (const auto& [name, look] : read->looks) {
            entry = "look " + name;
            // Looks build on those already stored, from this file or one loaded before, so their
            // order in the table matters.
            if (!look.like.empty() && !m_looks.contains(look.like))
                throw std::runtime_error("no look above it is called " + look.like);
            m_looks[name] = MakeLook(look, look.like.empty() ? Look{} : m_looks[look.like]);
        }
        for (const auto& [name, lines] : read->icons) {
            entry = "icon " + name;
            IconShape shape;
            // Lives through all lines of one icon and starts anew with the next.
            IconPiece brush;
            for (const std::string& line : lines) AddIconPieces(line, shape, brush);
            m_icons[name] = std::move(shape);
        }
    } catch (const std::exception& problem) {
        throw std::runtime_error(file + ", " + entry + ": " + problem.what());
    }
}

// The reference stays valid when further looks are added, since a map does not move its entries.
// Loading the same name again changes what it shows.
const Look& Theme::FindLook(const std::string& name) const {
    if (const auto it = m_looks.find(name); it != m_looks.end()) return it->second;
    if (!m_looks.empty()) LogOnce("the theme has no look called " + name);
    static const Look plain{Hex(0x443780), Hex(0x2A2150)};
    const auto panel = m_looks.find("panel");
    return panel == m_looks.end() ? plain : panel->second;
}

const IconShape* Theme::FindIcon(const std::string& name) const {
    if (const auto it = m_icons.find(name); it != m_icons.end()) return &it->second;
    // An empty name means that no icon is wanted, so it is not logged.
    if (!name.empty() && !m_icons.empty()) LogOnce("the theme has no icon called " + name);
    return nullptr;
}

} // namespace engine
